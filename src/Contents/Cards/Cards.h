#pragma once
// The feature: what the server tells of the hero's cards, and what the player does with them. Nothing moves before
// the server has answered, except into the mixer and out of it.

#include "Cards/CardMix.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/Items/ItemMoves.h"
#include "Support/Awaited.h"
#include "World/PerCharacter.h"

class Cards {
public:
    enum Source { InBag = 2000, InSet, InMixer }; // of what the player carries

    explicit Cards(const GameTools& game);
    Cards(const Cards&) = delete;

    const CardBook& book() const { return m_book; }
    const Card* selected() const { return m_book.Find(m_selected); } // whose detail is shown
    void Select(std::int32_t serial);
    void Sort(int order);
    int order() const { return m_order; }

    // The windows.
    void ShowPage(int window); // of the bag, the book and the sale
    void ToggleAll();          // the bag and what he wears
    void Use(std::int32_t serial);
    void Drop(const Carried& what, Source to);
    void SendUse(int sub, std::int32_t serial); // what the bag's menu offers

    // What he wears: one of two sets.
    int activeSet() const { return m_activeSet; }
    void SwitchSet(int set);
    // Of the complete set, as soon as the server has told.
    const std::optional<std::vector<CardStat>>& effect() const { return m_effect; }

    // The mixer.
    Mix mix = Mix::None; // the page that is open
    ItemContainer things() const { return m_things; }
    MixVerdict verdict() const;
    bool canMix() const;
    void StartMix();
    void ClearMixer();   // everything is his again
    bool shines = false; // it has taken cards

    // The sale.
    void MarkForSale(std::int32_t serial);
    void UnmarkAll() { m_book.UnmarkAll(); }
    bool canSell() const;
    void Sell();

private:
    void Wear(const Card& card);
    void TakeOff(const Card& card);
    void LayInMixer(const Card& card);
    void SendMove(const Card& card, int place);
    void SendMix();
    std::vector<ItemWay> Ways();
    void AddToMainBar(Controls& bar);
    void Changed();
    void AskForEffect(int place); // when its set is complete
    void UseThings();
    void Update(); // with each frame
    void Clear();
    void DrawAura(const RenderTarget& view, const DrawObject& who);
    void DrawFlash(const RenderTarget& view, const DrawObject& hero);

    void RecvProto(PacketReader in);
    void RecvSetEffectInfo(PacketReader in);
    void RecvCharStatus(PacketReader in);
    void RecvCharPossess(PacketReader in);
    void RecvMoveRes(PacketReader in);
    void RecvSetEffectRes(PacketReader in);
    void RecvBlackWhiteStatus(PacketReader in);
    void RecvRemove(PacketReader in);
    void RecvLegendCardset(PacketReader in);
    void RecvInventoryCountRes(PacketReader in);
    void RecvEnhanceChargeRes(PacketReader in);
    void RecvEnhanceSetEffectData(PacketReader in);
    void RecvGetRevisionRateAck(PacketReader in);
    void RecvFusionAck(PacketReader in);
    void RecvItemDataView(PacketReader in);

    const GameTools& m_game;
    CardBook m_book;
    std::int32_t m_selected = 0;
    int m_order = 0;
    CardSystemData m_excluded; // from being enhanced

    int m_activeSet = 1;
    std::optional<Milliseconds> m_switched;
    std::optional<std::vector<CardStat>> m_effect;
    std::array<std::vector<CardStat>, 3> m_furtherEffects; // of enhanced sets, by their grade
    bool m_enhanced = false;                               // the set has one of them
    struct Flash {
        Milliseconds since;
        bool begins;
        bool heard = false;
    };
    std::optional<Flash> m_flash; // over the hero

    ItemContainer m_things;
    std::vector<int> m_costs;
    int m_bonus = 0;
    std::optional<MixState> m_outcome; // until the player changes something
    Awaited<> m_mixes, m_sells;
    // Two packets tell of a thing that was used, in either order; it is used once.
    struct UsedThing {
        std::int32_t id;
        Milliseconds due; // if the other packet doesn't come
    };
    std::vector<std::int32_t> m_mixed;
    std::vector<UsedThing> m_used;

    PerCharacter<int> m_auras; // of everybody with a legendary set
    CRecvRegistHandler<Cards> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Cards> m_places;
};
