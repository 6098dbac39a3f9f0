// The lottery on the fairground. There is a draw every minute.

#include "Support/At.h"
#include "Support/Format.h"
#include "Support/TextCode.h"
#include "TestWorld/Boards.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

#include <numeric>

using namespace std::chrono_literals;

namespace {

// Sells tickets of four numbers, draws four balls every minute and pays the tickets that match. A
// sale stores the ticket under the hero's name until the next draw, which compares all tickets,
// adds the winners to the list and then empties the store. The history of draws also gives each
// draw its number, on which the prizes depend. Players who ask for the results get the newest
// winners, the latest draws and a summary.
constexpr int Main = 115, Balls = 24, Year = 2027;
constexpr std::uint64_t Price = 100;
using Ticket = std::array<int, 4>;

// Other winners, who only appear in the list.
constexpr std::array Strangers = {"Crane", "OldPineTree1", "Willow",    "Magpie",  "RedLantern", "Heron",
                                  "Plum",  "SilverCarp",   "Bamboo",    "Cricket", "TeaMaster",  "Swallow",
                                  "Lotus", "IronBell",     "MistyPeak", "Orchid"};

// Two prizes: for all four numbers, and for the last three.
class LotteryHouse {
public:
    explicit LotteryHouse(Game& game) : m_game{game} {
        // The draws made in advance fill the lists from the start. Tell also relies on them, as it
        // reads the newest draw without checking that there is one.
        for (int draw = 0; draw < 18; ++draw) Draw();
        game.loop.Every(60s, [this] { Hold(); });
        game.InWorld(Main, 2, [this](Player& player, PacketReader in) { Sell(player, in); });
        game.InWorld(Main, 3, [this](Player& player, PacketReader) { Tell(player); });
    }

private:
    struct Won {
        int rank;
        std::string name;
    };
    // Prizes grow by 1,000 with each draw: draw 19 pays 1,269,000 for rank 1 and 49,000 for rank
    // 2. The lists work the amounts out again from the number, so a change here also alters the
    // prizes shown for past draws.
    static std::uint64_t AmountOf(int draw, int rank) {
        return (rank == 1 ? 1'250'000ull : 30'000ull) + 1000ull * static_cast<std::uint64_t>(draw);
    }

    Ticket Choose() {
        std::array<int, Balls> balls{};
        std::iota(balls.begin(), balls.end(), 1);
        // Shuffles only the first four places. Each is swapped with itself or a later one, so no
        // ball can be drawn twice: for i = 3 the partner lies between 3 and 23.
        for (int i = 0; i < 4; ++i) std::swap(At(balls, i), At(balls, i + m_game.chance.Below(Balls - i)));
        Ticket drawn{balls[0], balls[1], balls[2], balls[3]};
        std::ranges::sort(drawn);
        return drawn;
    }

    // The ticket is stored before the price is taken. A hero who already has one for this draw
    // fails at emplace, gets answer 2 and pays nothing; too little gold gives answer 1.
    void Sell(Player& player, PacketReader in) {
        Ticket ticket{};
        for (int& number : ticket) number = in.u8();
        auto& wallet = player.character->Its<Wallet>();
        if (wallet.gold < Price) return player.Send(PacketWriter{Main, 8}.u8(1));
        if (!m_tickets.emplace(player.character->name, ticket).second)
            return player.Send(PacketWriter{Main, 8}.u8(2));
        wallet.gold -= Price;
        TellWallet(player);
    }

    // Numbers start at 1, so draw n is at index n - 1.
    int last() const { return static_cast<int>(m_draws.size()); } // number of the newest draw

    // One of the strangers has all numbers.
    void Draw() {
        m_draws.push_back(Choose());
        // Drops the winners of the draw before, heroes included.
        m_won.clear();
        // The size already counts the new draw, so the lucky place moves on by one each time: draw
        // 18 gives 18 % 16 = 2, which is Willow, and draw 32 begins again at Crane.
        const auto luckiest = m_draws.size() % Strangers.size();
        for (std::size_t who = 0; who < Strangers.size(); ++who)
            m_won.push_back({who == luckiest ? 1 : 2, Strangers[who]});
    }

    void Hold() {
        // The draw must come before any payment. It clears the winners, to which Pay then adds,
        // and it raises the number from which Pay takes the amount.
        Draw();
        for (const auto& [name, ticket] : m_tickets) {
            // Places don't matter, only whether a number was drawn. The ticket 3, 8, 15, 20
            // against the draw 3, 9, 15, 24 has two right and wins rank 2; all four are needed for
            // rank 1.
            const auto right = std::ranges::count_if(
                ticket, [&](int ball) { return std::ranges::count(m_draws.back(), ball) > 0; });
            // Few people would ever win otherwise.
            if (right >= 1) Pay(name, right == 4 ? 1 : 2);
        }
        // A ticket is good for one draw, and clearing the store lets each hero buy again.
        m_tickets.clear();
    }

    // Tickets hold only a name, so the character is looked up at payment. A hero whose player is
    // away still gets the gold and a place in the list; just the messages are left out.
    void Pay(const std::string& name, int rank) {
        Character* winner = m_game.accounts.FindCharacter(name);
        if (!winner) return; // deleted since
        m_won.push_back({rank, name});
        const auto amount = AmountOf(last(), rank);
        winner->Its<Wallet>().gold += amount;
        Player* player = PlayerOf(m_game, *winner);
        if (!player) return;
        TellWallet(*player);
        TellLine(m_game, *winner, Sprintf(FromUtf8("你的彩票中了！得到 %llu 文钱。"), amount));
    }

    static void Add(PacketWriter& row, int draw, int rank) {
        row.u16(Year).u16(draw).u8(rank).u64(AmountOf(draw, rank));
    }

    // Sends the winners first, then the draws, a closing message and the summary.
    void Tell(Player& player) {
        for (const auto& [rank, name] : m_won) {
            PacketWriter row{Main, 4};
            Add(row, last(), rank);
            player.Send(row.text(name, 13));
        }
        // Shows at most twenty draws, oldest first: with 18 made these are 1 to 18, with 25 they
        // are 6 to 25.
        for (int draw = std::max(1, last() - 19); draw <= last(); ++draw) {
            PacketWriter row{Main, 6};
            Add(row, draw, 1);
            for (const int ball : At(m_draws, draw - 1)) row.u8(ball);
            player.Send(row);
        }
        player.Send({Main, 7});

        const Ticket& numbers = m_draws.back();
        PacketWriter end{Main, 5};
        end.u64(AmountOf(last(), 1)).u64(AmountOf(last() - 1, 1)).u16(last());
        for (const int ball : numbers) end.u8(ball);
        // Starts at 1 to repeat the last three numbers after the full four: 3, 9, 15, 24 is
        // followed by 9, 15, 24.
        for (int i = 1; i < 4; ++i) end.u8(At(numbers, i));
        player.Send(end);
    }

    Game& m_game;
    // Old draws can't be removed from the front, as the position is the number and the size is the
    // newest one.
    std::vector<Ticket> m_draws;
    std::map<std::string, Ticket> m_tickets; // for the next draw, one for each hero
    std::vector<Won> m_won; // the client shows the newest numbers with each winner, so only theirs are kept
};

// Only names the price. Nothing is taken until the player sends the chosen numbers, which Sell
// handles.
void Offer(Game&, Player& player) { player.Send(PacketWriter{Main, 1}.u64(Price)); }

// The board for a ticket, and those of the two lists.
ByteWriter LotteryBoards() {
    const auto packed = [](Art::Picture picture) { return Image{std::move(picture), Stored::Packed}; };
    std::vector<Rect> winners{{20, 64, 252, 112}, {340, 64, 508, 112}, {16, 134, 512, 392}},
        draws{{16, 88, 512, 384}};
    // The order is the ticket's board, the winners, then the draws.
    return GroupedImages(std::array{ImageGroup{packed(Art::DrawBoard({400, 290}, {{18, 20, 382, 208}})),
                                               packed(Art::DrawBoard({528, 428}, winners)),
                                               packed(Art::DrawBoard({528, 428}, draws))}});
}

} // namespace

Subject Lottery() {
    return {.ground = Corner::FairEast,
            .people = {{.looks = {316, 316, Art::Dweller::Villageress, "彩票婆婆"},
                        .at = {{0, 21}},
                        .greeting = "四个号码，一夜暴富！",
                        .services = {"看开奖结果"},
                        .errands = {{2211, "买一张彩票", Offer}}}},
            .texts = {{391, {"买这张彩票吗？", "价格：%s", "选好了就不能改。", "请选四个号码。", "%d年%d期"}},
                      {392, {"金币不够。", "这一期你已经有彩票了。"}},
                      {393, {"%s", "第%d期", "%02d %02d %02d %02d"}}},
            .pictures = {{"data\\inter\\LottoUI.dat", LotteryBoards}},
            .serve = [](Game& game) { game.Its<LotteryHouse>(game); }};
}
