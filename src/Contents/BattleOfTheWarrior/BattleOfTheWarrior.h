#pragma once
// The Battle of the Warrior: the player chooses one of two battles, waits, and fights with companions in an
// arena where all players look the same. It begins with a truce; at the end the result is shown.

#include "FightItems/FightItems.h"
#include "InfinityGym/ArenaBoard.h"
#include "Party/Party.h"
#include "Play/Invitations.h"
#include "Shop/Shopping.h"
#include "Support/At.h"

class BattleOfTheWarrior {
public:
    // The two battles from which the player can choose.
    struct Offer {
        int kind = 0, firstKind = 0; // the two kinds have consecutive numbers
        int picture = 0;
        bool entered = false;
        std::array<int, 2> fames{}; // the lowest and the highest fame that are allowed
        std::array<int, 2> numbers{};
        std::uint32_t amount = 0;
        std::array<std::string, 3> told{};
    };
    struct Companion {
        std::uint32_t id = 0;
        std::string name = {};
        int first = 0, second = 0;
    };

    BattleOfTheWarrior(const GameTools& game, FightItems& items, const Party& party, Shopping& shopping);

    bool runs() const { return m_stage == Stage::Runs; }
    bool truce() const { return m_truce; }           // nobody can be hurt
    bool isBarLocked() const { return m_barLocked; } // the items of the shortcut bar can't be used
    int kind() const { return m_kind; }              // the battle that the hero has entered
    const std::array<int, 3>& figures() const { return m_figures; }
    struct Outcome {
        std::array<int, 3> figures{};
        int points = 0;
    };
    const Outcome& result() const { return m_result; } // of the last battle; it outlives the battle's figures
    const Offer& offer() const { return m_offer; }
    const std::vector<Companion>& companions() const { return m_companions; }
    const Party& party() const { return m_party; }
    const Ranking& ranking() const { return m_ranking; }
    const std::string& headline(int line) const { return At(m_headlines, line); }
    int score() const { return m_score; } // the player's, from the last ranking

    void Choose(int number); // one of the two battles
    void Enter();
    void Leave();
    void ToggleCompanions();
    void AskForScore();
    void AskForRanking();

private:
    enum class Stage { Before, Runs, Over }; // what still comes about a battle that is over is ignored

    void Open(int window);
    void Answer(int window); // opens it, unless the hero has begun something else meanwhile
    void Begin();
    void CountDown(int seconds, bool lower);
    void End();
    void Forget();
    void OnZone();
    void DrawMark(const RenderTarget& view, const DrawObject& who) const;

    void RecvEnterInfo(PacketReader in);
    void RecvEnter(PacketReader in);
    void RecvProcessInfo(PacketReader in);
    void RecvInvitation();
    void RecvCompanions();
    void RecvCompanion(PacketReader in);
    void RecvRankStart(PacketReader in);
    void RecvRankInfo(PacketReader in);
    void RecvEnterMessage(PacketReader in);
    void RecvScoreRank(PacketReader in);

    const GameTools& m_game;
    const Party& m_party;
    Offer m_offer;
    int m_kind = 0;
    bool m_truce = false, m_barLocked = false;
    Stage m_stage = Stage::Before;
    bool m_there = false;
    std::array<int, 3> m_figures{};
    Outcome m_result;
    std::vector<Companion> m_companions;
    bool m_invited = false;
    Invitation m_invitation;

    Ranking m_ranking;
    std::array<std::string, 2> m_headlines;
    int m_rows = 0, m_expected = 0;
    int m_score = 0;
    std::uint32_t m_points = 0; // points that the player can spend

    CRecvRegistHandler<BattleOfTheWarrior> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<BattleOfTheWarrior> m_places;
};
