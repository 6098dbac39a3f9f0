#pragma once
// Inside of a dungeon: how everybody fares, what is left of the boss, and the cards at the end.

#include "Dungeons/RewardCards.h"
#include "HunterClub/HunterClub.h"
#include "World/PerCharacter.h"

// What is dealt.
struct RewardOffer {
    std::array<Reward, RewardCards::Bonus> rewards = {};
    Reward ticket = {}; // who has one draws twice
    int ticketCount = 0;
    int sources = 0; // of the last card, up to 3; 0: there is none
    bool fromEvent = false;
};

class DungeonRun {
public:
    DungeonRun(const GameTools& game, HunterClub& club);

    bool running() const { return m_running; }
    Event<void()> OnStart;
    void End(); // the hero has left

    const std::array<int, 4>& health() const { return m_health; } // in per cent; below 0: nobody knows
    bool ofEvent = false;

    const RewardOffer& offer() const { return m_offer; }
    const RewardCards& cards() const { return m_cards; }
    int tickets() const; // that he has
    void Draw(std::size_t card) { m_cards.Pick(card); }
    void TurnBonus() { m_cards.TurnBonus(); }
    void PutAwayCards() { m_cards.Stop(); }

private:
    void Update();
    void DrawMark(const RenderTarget& view, const DrawObject& who);

    void RecvStart(PacketReader in);
    void RecvMemberStatus(PacketReader in);
    void RecvBossTime(PacketReader in);
    void RecvHeadUpStatus(PacketReader in);
    void RecvRewardInfo(PacketReader in);
    void RecvRewardSelectRes(PacketReader in);

    const GameTools& m_game;
    HunterClub& m_club;

    struct Boss {
        std::uint32_t id;
        std::string name;
    };
    struct Mark {}; // over who is in a dungeon
    bool m_running = false;
    std::vector<Boss> m_bosses;
    std::array<int, 4> m_health{};
    PerCharacter<Mark> m_marks;
    RewardOffer m_offer;
    RewardCards m_cards;

    CRecvRegistHandler<DungeonRun> m_packets;
    PlaceHooks<DungeonRun> m_places;
};
