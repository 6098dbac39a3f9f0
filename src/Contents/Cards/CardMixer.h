#pragma once
// The mixer: the cards and things that the player puts in, and what the server makes of them.

#include "Cards/CardMix.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/Event.h"
#include "Play/GameTools.h"
#include "Play/Items/ItemMoves.h"
#include "Support/Awaited.h"

class CardMixer {
public:
    CardMixer(const GameTools& game, CardBook& book);

    Mix kind = Mix::None;  // the open page
    bool shines = false;   // lights up after cards were mixed
    Event<void()> OnStart; // the cards may soon be gone

    ItemContainer things() const { return m_things; }
    MixVerdict verdict() const;
    bool MayStart(const MixVerdict& now) const;
    void Start();

    void PutIn(const Card& card);
    void TakeOut(const Card& card);
    void Empty(); // returns all cards and things
    void Forget();

    // The server's answer.
    void UseThings();
    void End();

private:
    std::vector<ItemWay> Ways();
    void SendMix();
    void Update(); // once a frame

    void RecvEnhanceChargeRes(PacketReader in);
    void RecvGetRevisionRateAck(PacketReader in);
    void RecvFusionAck(PacketReader in);

    const GameTools& m_game;
    CardBook& m_book;
    CardSystemData m_excluded; // cards that can't be enhanced
    ItemContainer m_things;
    std::vector<int> m_costs;
    int m_bonus = 0;
    std::optional<MixState> m_outcome; // until the player changes something
    Awaited<> m_answer{10'000};
    // Two packets announce a used item, in any order. It must only be used once.
    struct UsedThing {
        std::int32_t id;
        Milliseconds due; // when to use it without the other packet
    };
    std::vector<std::int32_t> m_mixed;
    std::vector<UsedThing> m_used;

    CRecvRegistHandler<CardMixer> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<CardMixer> m_places;
};
