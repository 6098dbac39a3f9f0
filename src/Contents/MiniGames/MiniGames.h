#pragma once
// The hall of games. The player buys coins, chooses a game and plays for prizes. The hall keeps his coins, which game
// he plays, and what the server still has to answer: it is asked one thing at a time, and whatever it does or doesn't
// say, the player can leave.

#include "MiniGames/MiniGame.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"

class MiniGames {
public:
    using Kind = MiniGame::Kind;
    static constexpr int Main = 181, WholeBonus = 100;

    explicit MiniGames(const GameTools& game);
    ~MiniGames();

    // What one coin costs: of the currency with the same number, and of gold.
    struct Rate {
        int currency = 0, gold = 0;
    };
    const Rate& rate(std::size_t currency) const { return m_rates.at(currency); }
    std::uint64_t CurrencyLeft(std::size_t currency) const;
    std::uint32_t coins() const { return m_coins - std::min(m_coins, m_stake); }
    std::uint32_t points() const { return m_points; } // that he has collected in the hall
    int bonus() const { return m_bonus; }             // 100 opens the board of prizes

    // What the player does here.
    void Choose(Kind kind);
    void Start();
    void Back(); // closes one thing: a page, the store, his game. In the end he is asked whether he leaves
    void AskLeave(); // the same question at once
    void ToggleStore();
    void BuyCoins(std::size_t currency, std::uint64_t coins);
    void ShowHelp(bool shown);

    MiniGame* game() const { return m_game; } // that he plays; null while he has to choose
    bool runs() const { return m_runs; }      // he has paid: it goes on to its end
    Kind before() const { return m_before; }  // the board of prizes leads back to this one
    bool MayStart() const;
    bool IsStoreOpen() const;
    bool IsOnTop(int window) const; // of the hall's own windows
    bool IsHelpShown() const { return m_help; }
    PictureId HelpPage() const;

    // For the games.
    const GameTools& tools() const { return m_tools; }
    Milliseconds now() const { return m_tools.world.now(); }
    PacketWriter Request(int sub) const; // with the number of the game that he plays
    void Send(const PacketWriter& request);
    void AskPrizes() { Send(Request(13)); } // what can be won
    void AskBonus() { Send(Request(32)); }
    // False while another answer is on its way. It is the next sub command, if nothing else is said.
    bool Ask(const PacketWriter& request, int answer = 0);
    bool AskStart(std::uint32_t stake = 0); // which he has back when nothing comes of it
    // How it goes on is the server's affair.
    bool AskControl(int answer = 0) { return Ask(Request(19), answer); }
    bool AskReward() { return Ask(Request(23)); }
    bool Takes(int answer); // it was awaited
    void SetCoins(std::int64_t coins);
    void SetBonus(int bonus);
    void End() { m_runs = false; }
    void OpenBonus(); // with a whole bonus, when nothing runs
    bool MayOpenBonus() const { return m_bonus == WholeBonus && !m_runs; }
    void Say(const std::string& text) const; // lines, which he confirms
    void AskPlayer(const std::string& text, const std::function<void(bool yes)>& answer) const;

    void Update(); // with each frame while the hall is open
    void OnClose();

    // Answers in the server's place, for who tries a game without one. False: it is asked all the same.
    std::function<bool(const PacketWriter& request)> standIn;

private:
    template <typename Window, typename Game>
    Game& Add();
    void AddToMainBar(Controls& bar);
    void EnterHall();
    void SetGame(MiniGame* game);
    void AskPoints() { Send({Main, 25}); }
    MiniGame* Find(Kind kind) const;
    bool HasPictures(std::span<const GamePictures> pictures) const; // else the player is told
    int BoxTop() const;                                             // of what he is asked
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
    std::uint32_t m_stake = 0; // paid, as far as the player sees; the server hasn't said so yet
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

    std::unique_ptr<class Trials> m_trials;
    CRecvRegistHandler<MiniGames> m_packets;
    std::vector<Hook> m_hooks;
};
