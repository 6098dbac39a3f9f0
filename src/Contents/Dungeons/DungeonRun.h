#pragma once
// Inside of a dungeon: the players' health, the boss's health, and the reward cards at the end.

#include "Dungeons/RewardCards.h"
#include "HunterClub/HunterClub.h"
#include "World/PerCharacter.h"

// The cards that the server offers.
struct RewardOffer {
    std::array<Reward, RewardCards::Bonus> rewards = {};
    Reward ticket = {}; // with this item the player can draw two cards
    int ticketCount = 0;
    int sources = 0; // how many reasons there are for the last card, 0 to 3
    bool fromEvent = false;
};

class DungeonRun {
public:
    DungeonRun(const GameTools& game, HunterClub& club);

    bool running() const { return m_running; }
    Event<void()> OnStart;
    void End(); // the hero has left the dungeon

    const std::array<int, 4>& health() const { return m_health; } // in per cent; below 0: unknown
    bool ofEvent = false;

    const RewardOffer& offer() const { return m_offer; }
    const RewardCards& cards() const { return m_cards; }
    int tickets() const; // number of tickets that the hero has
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
    struct Mark {}; // the sign over players in the dungeon
    bool m_running = false;
    std::vector<Boss> m_bosses;
    std::array<int, 4> m_health{};
    PerCharacter<Mark> m_marks;
    RewardOffer m_offer;
    RewardCards m_cards;

    CRecvRegistHandler<DungeonRun> m_packets;
    PlaceHooks<DungeonRun> m_places;
};
