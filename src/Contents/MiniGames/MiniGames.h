#pragma once
// The hall of games. The player buys coins, chooses a game and plays for prizes. This class keeps the coins,
// the current game, and the request that the server still has to answer. Only one request is open at a time,
// and the player can leave whatever the server does.

#include "MiniGames/MiniGame.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"

// Requests to the server, by their sub commands. The answer usually has the next number.
namespace HallRequest {
inline constexpr int Enter = 1, BuyCoins = 3, ChooseBow = 5, Start = 7, Bows = 11, Prizes = 13, Hit = 17,
                     Control = 19, GoOrStop = 21, Reward = 23, Points = 25, PriceOfBoxes = 27,
                     PriceOfHands = 29, Bonus = 32, BonusPrizes = 34;
}

class MiniGames {
public:
    using Kind = MiniGame::Kind;
    static constexpr int Main = 181, WholeBonus = 100;

    explicit MiniGames(const GameTools& game);
    ~MiniGames();

    // The price of one coin: an amount of the currency, and of gold.
    struct Rate {
        int currency = 0, gold = 0;
    };
    const Rate& rate(std::size_t currency) const { return m_rates.at(currency); }
    std::uint64_t CurrencyLeft(std::size_t currency) const;
    std::uint32_t coins() const { return m_coins - std::min(m_coins, m_stake); }
    std::uint32_t points() const { return m_points; } // points that the player has collected in the hall
    int bonus() const { return m_bonus; }             // at 100 the board of prizes opens

    // What the player can do.
    void Choose(Kind kind);
    void Start();
    void Back(); // closes a page, the store or the game, and finally asks whether the player wants to leave
    void AskLeave(); // asks whether the player wants to leave
    void ToggleStore();
    void BuyCoins(std::size_t currency, std::uint64_t coins);
    void ShowHelp(bool shown);

    MiniGame* game() const { return m_game; } // the current game; null while the player is choosing
    bool runs() const { return m_runs; }      // the game was paid for and goes on to its end
    // When the server seems to be silent, the player can leave even a game that was paid for.
    bool MayLeave() const { return waits() ? m_answer.IsMissing(now()) : !m_runs; }
    Kind before() const { return m_before; } // the game to which the board of prizes returns
    bool MayStart() const;
    bool MayBuy() const { return !m_exchange.IsOnItsWay(now()); }
    bool IsStoreOpen() const;
    bool IsOnTop(int window) const; // among the hall's own windows
    bool IsHelpShown() const { return m_help; }
    PictureId HelpPage() const;

    // For the games.
    const GameTools& tools() const { return m_tools; }
    Moment now() const { return m_tools.world.now(); }
    PacketWriter Request(int sub) const; // contains the number of the current game
    void Send(const PacketWriter& request);
    void AskPrizes() { Send(Request(HallRequest::Prizes)); } // asks for the possible prizes
    void AskBonus() { Send(Request(HallRequest::Bonus)); }
    bool waits() const { return m_answer.question() != nullptr; } // for an answer of the server
    // False while another answer is awaited. By default the answer's sub command is the request's plus one.
    bool Ask(const PacketWriter& request, int answer = 0);
    bool AskStart(std::uint32_t stake = 0); // the stake is returned when the start fails
    // Asks the server to go on.
    bool AskControl(int answer = 0) { return Ask(Request(HallRequest::Control), answer); }
    bool AskReward() { return Ask(Request(HallRequest::Reward)); }
    bool TakeAnswer(int answer); // false when the player doesn't wait for this one
    void SetCoins(std::int64_t coins);
    void SetBonus(int bonus);
    void End() { m_runs = false; }
    void OpenBonus(); // when the bonus is complete and no game is running
    bool MayOpenBonus() const { return m_bonus == WholeBonus && !m_runs && !waits(); }
    void Say(const std::string& text) const; // shows a text that the player has to confirm
    static constexpr int QuestionTop = 230;
    int GameTop() const; // some games ask at the height of their own window
    void AskPlayer(int top, const std::string& text, const std::function<void(bool yes)>& answer) const;
    void OfferCoins(int top, const std::string& text); // asks whether the store shall open
    void OpenStore();                                  // unless a game runs

    void Update(); // once a frame while the hall is open
    void OnClose();

    // Lets developers try games without a server: this function answers instead. False: the server is asked.
    std::function<bool(const PacketWriter& request)> standIn;

private:
    template <typename Window, typename Game>
    Game& Add();
    void AddToMainBar(Controls& bar);
    void EnterHall();
    void SetGame(MiniGame* game);
    void AskPoints() { Send({Main, HallRequest::Points}); }
    MiniGame* Find(Kind kind) const;
    bool HasPictures(std::span<const GamePictures> pictures) const; // otherwise tells the player
    bool IsAbout(int kind) const;
    void Refuse(int answer);
    void Fail(bool refused);

    void RecvUserInfo(PacketReader in);
    void RecvExchange(PacketReader in);
    void RecvStart(PacketReader in);
    void RecvAnswer(PacketReader in, void (MiniGame::*accepted)(PacketReader));
    void RecvPrize(PacketReader in);
    void RecvBonusPoint(PacketReader in);

    const GameTools& m_tools;
    std::array<Rate, 3> m_rates;
    std::uint32_t m_coins = 0, m_points = 0;
    std::uint32_t m_stake = 0; // already deducted on the screen; the server hasn't confirmed it yet
    int m_bonus = 0;
    bool m_runs = false, m_help = false;

    std::vector<std::unique_ptr<MiniGame>> m_games;
    MiniGame* m_game = nullptr;
    Kind m_before{};

    struct Asked {
        int request, answer;
    };
    Awaited<Asked> m_answer{10'000};
    Awaited<> m_entry;
    Awaited<> m_exchange{10'000}; // the coins that the player has bought

    std::unique_ptr<class Trials> m_trials;
    CRecvRegistHandler<MiniGames> m_packets;
    std::vector<Hook> m_hooks;
};
