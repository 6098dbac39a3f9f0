#pragma once
// Bosses, which are far larger than the hero. The zone loads a boss, and the server says what it does.

#include "Bosses/BossTable.h"
#include "Data/SpriteSet.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/HeroAttack.h"

#include <map>

class Bosses {
public:
    explicit Bosses(const GameTools& game);
    Bosses(const Bosses&) = delete;

private:
    struct Boss {
        int kind = 0;
        std::shared_ptr<SpriteSet> looks;
        std::vector<BossPhase> phases;
        std::uint32_t id = NoCharacter; // NoCharacter until the boss has appeared
        bool fallen = false;
        BossPhase phase = {}; // the current one
        int sound = 0;        // the next sound; 0: none
        Milliseconds due = 0;
    };
    bool isBossZone() const { return !m_bosses.empty() && !IsCastleBoss(m_bosses.front().kind); }

    void Enter(int zone);
    void Meet(const char_type& boss);
    void Begin(Boss& boss, char_type& body, const BossPhase& phase);
    void Cry(Boss& boss) const;
    void CryLast(Boss& boss) const;
    void CallBrood(PacketReader& cells, int count);
    void Scatter(const char_type& body, const BossPhase& phase);
    void Update(); // once a frame
    void DrawGauge(const RenderTarget& view) const;
    bool AttackBoss(AttackWish& wish);            // true when the attack has been sent
    char_type* TakePart(const char_type& target); // the struck part, only once for each attack
    const std::string& NameOf(const Boss& boss) const;

    void RecvAttack(PacketReader in);
    void RecvBlow(PacketReader struck);
    void RecvGauge(PacketReader in);
    void RecvScore(PacketReader in);
    void RecvProgress(PacketReader in);

    const GameTools& m_game;
    std::vector<Boss> m_bosses;
    std::uint32_t m_aimedAt = NoCharacter; // the part that the hero has attacked last
    int m_phase = 0;
    int m_health = 100;                 // in per cent
    std::vector<std::uint32_t> m_brood; // the boss's helpers, which disappear when new ones are called

    std::map<int, std::vector<std::uint32_t>> m_scattered; // phase -> its last effects

    CRecvRegistHandler<Bosses> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Bosses> m_places;
};
