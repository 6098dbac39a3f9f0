#pragma once
// The war of the divine beasts. A player bets on one of eight beasts or on one of two, watches their
// battles, or sends a beast against that of a person or of another player. The server decides
// everything.

#include "BeastWar/Battle.h"
#include "BeastWar/Preparation.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"

class BeastWar {
public:
    // The modes of the window.
    enum Page {
        AboutTournament = 1, // explains the tournament before the player takes part
        AboutDuel,
        AboutFight,
        TournamentBets,
        DuelBets,
        DuelBetPlaced,
        FightPlan, // the values of the player's beast, against that of a person ...
        MatchPlan, // ... or of another player
        Agreed,    // the player has agreed to a match, which hasn't begun yet
        Arriving,  // the player comes to the arena as a spectator
        Tournament,
        Watching,
        Fighting,
        DuelOver,
        FightOver
    };

    struct Entrant {
        int beast = 0;
        int first = 0, second = 0; // the server's two numbers about it
    };
    struct Bets {
        std::vector<Entrant> entrants;
        int chosen = 0;          // the beast on which the player bets; 0: none yet
        std::uint32_t share = 0; // the stakes on the chosen beast
        Deadline end;
    };
    struct Ranked { // a beast in the tournament
        int beast = 0, placing = 0;
    };
    struct Result {
        int beast = 0;         // the winner of a duel
        std::string name = {}; // the winner of a fight between players' beasts
        std::uint32_t prize = 0;
    };

    explicit BeastWar(const GameTools& game);

    const Bets& bets() const { return m_bets; }
    const Preparation& preparation() const { return m_preparation; }
    Preparation& preparation() { return m_preparation; }
    const Battle& battle() const { return m_battle; }
    const std::vector<Ranked>& tournament() const { return m_tournament; }
    const Result& result() const { return m_result; }
    bool isReady() const { return m_isReady; } // the player has confirmed the plan and paid the stake
    Battle::Side ownSide() const { return m_side; }
    int move() const { return m_move; } // how the player's beast fights, 0 to 2
    Moment now() const { return m_game.world.now(); }

    // Functions for the buttons.
    void TakePart();
    void ChooseEntrant(int number);
    void Bet();
    void CancelBet();
    void Confirm();
    void ChooseMove(int move);
    bool MayLeave() const;
    void Leave();
    void Close();
    void OnClosed(); // called by the window

private:
    int page() const;
    bool IsOpen() const { return page() != 0; }
    bool Open(Page page);
    void Reset();
    void Expect(int seconds = 0); // the server has to say something within this time
    bool IsSilent() const;        // the server hasn't said anything within the expected time
    void Ask(int sub);
    void Start(int choice);
    void Challenge(const char_type& who);
    void RefuseMatch(); // when another player has asked for one
    void Tell(int text);
    bool OwnsBeast() const;

    void SendBattleGameCommand(int sub) { m_game.net.game().Send({Main, sub}); }
    void SendBattleGameCommandValue(int sub, std::uint32_t value);
    void SendNpccombatReq(int type, std::uint32_t id);
    void SendNpccombatReply(std::uint32_t combat, bool yes);
    void SendCombat(int sub) { SendBattleGameCommandValue(sub, m_combat); }

    void RecvNpcData(PacketReader in);
    void RecvIsBettingTime(PacketReader in);
    void RecvShare(PacketReader in);
    void RecvShareChange(PacketReader in);
    void RecvBuyTicket(PacketReader in);
    void RecvBetting(PacketReader in);
    void RecvBettingCancel(PacketReader in);
    void RecvList(PacketReader in);
    void RecvViewJoin(PacketReader in);
    void RecvViewLeave(PacketReader in);
    void RecvChallenge(PacketReader in);
    void RecvAnswer(PacketReader in);
    void RecvSet(PacketReader in);
    void RecvProgress(PacketReader in);
    void RecvDuelEnd(PacketReader in);
    void RecvFightEnd(PacketReader in);
    void RecvForceEnd();

    static constexpr int Main = 209;

    const GameTools& m_game;
    Bets m_bets;
    Preparation m_preparation;
    Battle m_battle;
    std::vector<Ranked> m_tournament;
    Result m_result;
    std::uint32_t m_combat = 0; // number of the player's fight; 0: none
    Battle::Side m_side = Battle::Left;
    int m_move = 0;
    bool m_isReady = false;
    bool m_isBound = false; // the player has bet on the duel, and so stays until its end
    bool m_leaves = false;  // the server knows that the player leaves

    Awaited<> m_wish{10'000}; // the next page that the player has asked for
    Awaited<> m_bet{10'000};
    Deadline m_due; // when the server counts as silent

    Invitation m_match;
    Hook m_news; // the other player has raised the stake, and this one has to read it before a click counts
    CRecvRegistHandler<BeastWar> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<BeastWar> m_places;
};
