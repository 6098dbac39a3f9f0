#pragma once
// The hero's cards: the packets of the server, and what the player does. Cards only move when the server has
// answered, except into the mixer and out of it.

#include "Cards/CardLights.h"
#include "Cards/CardMixer.h"

namespace CardSound {
enum : int {
    Turned = 284,
    ThingLaid = 286,
    Chosen = 287,
    Closed = 296,
    Sent = 308,
    CardTaken = 312,
    CardLaid
};
}

class Cards {
public:
    enum Source { InBag = 2000, InSet, InMixer }; // Carried::source for cards

    explicit Cards(const GameTools& game);
    Cards(const Cards&) = delete;

    const CardBook& book() const { return m_book; }
    const Card* selected() const { return m_book.Find(m_selected); } // the card whose details are shown
    void Select(std::int32_t serial);
    void Sort(int order);
    int order() const { return m_order; }

    // Windows.
    void Open(int window);     // with the sound of a turned page
    void ShowPage(int window); // the bag, the book or selling
    void ToggleAll();          // the bag and the cards that the hero wears
    void Use(std::int32_t serial);
    void Drop(const Carried& what, Source to);
    void SendUse(int sub, std::int32_t serial); // for the entries in the bag's menu

    // The two sets that the hero can wear.
    int activeSet() const { return m_activeSet; }
    void SwitchSet(int set);
    // The effect of the complete set, once the server has sent it.
    const std::optional<std::vector<CardStat>>& effect() const { return m_effect; }

    // Selling.
    void MarkForSale(std::int32_t serial);
    void UnmarkAll() { m_book.UnmarkAll(); }
    bool canSell() const;
    void Sell();

private:
    void Wear(const Card& card);
    void TakeOff(const Card& card);
    void SendMove(const Card& card, int place);
    void AddSetSwitch(Controls& bar);
    void AddOpener(Controls& bar);
    void Changed();
    void AskForEffect(int place); // when the set at this place is complete
    void Clear();

    void RecvProto(PacketReader in);
    void RecvSetEffectInfo(PacketReader in);
    void RecvCharStatus(PacketReader in);
    void RecvCharPossess(PacketReader in);
    void RecvMoveRes(PacketReader in);
    void RecvSetEffectRes(PacketReader in);
    void RecvBlackWhiteStatus(PacketReader in);
    void RecvRemove(PacketReader in);
    void RecvInventoryCountRes(PacketReader in);
    void RecvEnhanceSetEffectData(PacketReader in);
    void RecvItemDataView(PacketReader in);

    const GameTools& m_game;
    CardBook m_book;

public:
    CardMixer mixer{m_game, m_book};

private:
    std::int32_t m_selected = 0;
    int m_order = 0;

    int m_activeSet = 1;
    std::optional<Milliseconds> m_switched;
    std::optional<std::vector<CardStat>> m_effect;
    std::array<std::vector<CardStat>, 3> m_furtherEffects; // additional effects of enhanced sets, by grade
    bool m_enhanced = false;                               // the worn set has such an effect

    Awaited<> m_sells;
    CardLights m_lights{m_game};
    CRecvRegistHandler<Cards> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Cards> m_places;
};
