// The server and the texts of the hall of games. SmallGamesArt.cpp and ArcheryArt.cpp have the pictures.

#include "TestWorld/Subjects/SmallGames.h"

#include "Support/At.h"
#include "Support/Format.h"
#include "TestWorld/Sections.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Servers/Wares.h"
#include "TestWorld/Subject.h"

using namespace std::chrono_literals;

namespace {

constexpr int Main = 181;
// These numbers travel in the packets. They start at 1 because 0 in the player's books means that
// no game is paid for.
enum Kind { Bow = 1, Boxes, Hands, Bonus };
// Whole is a full bonus, which opens the board of prizes. Stages is the number of opponents, Cells
// that of the board's cells.
constexpr int Whole = 100, Stages = 7, Cells = 14;

// For each bow: the price, the chance to hit that is shown, and how much it trembles.
constexpr std::array<std::array<int, 3>, 3> Bows = {{{100, 30, 80}, {200, 40, 40}, {300, 50, 20}}};
constexpr int BoxPrice = 150, HandPrice = 100;
// What a coin costs, in one of the hero's powers and in gold.
struct Rate {
    unsigned power, gold;
};
constexpr Rate KiRate{1, 1}, SpiritRate{1, 2};
// The index is the Kind, so the bow adds 20, the boxes 25 and the hands 15. There is no entry for
// Bonus.
constexpr int BonusOf[] = {0, 20, 25, 15}; // added after each game

std::uint32_t Prize(int number) { return At(GamePrizes(), number); }
// The client has no pictures for the last four cells, and shows those of the four before them.
std::uint32_t PrizeInCell(int cell) { return Prize(cell <= PrizeKinds ? cell - 1 : cell - 5); }

struct GameBooks {
    std::int64_t coins = 500, points = 0;
    // One game with the bow or the boxes fills it from 80; a round of hands brings it to 95.
    int bonus = 80;                   // high enough that the board of prizes opens soon
    // The bow counts from 1 to 3, so one is taken off where it becomes an index.
    int bow = 1, score = 0;           // points of the last shot
    bool golden = false;              // the next arrow counts more
    int wins = 0;                     // consecutive wins against the seven opponents
    bool lost = false, drew = false;  // result of the last round
    std::vector<std::uint32_t> boxes; // their contents
    // Play draws it and Reward uses it again, so that the prize is the one that was shown.
    int cell = 0;                     // the cell on the board of prizes
    // Start sets it, Play and Reward compare it with the kind that the client names, and Reward
    // clears it.
    int plays = 0;                    // the game that was paid for; 0: none
};

// What a game brought in. Ware 0 means nothing.
struct Found {
    std::uint32_t ware = 0;
    int amount = 1;
};

class Hall {
public:
    // Connects the hall's packets. Some of the handlers hold this hall and the game by reference,
    // so both must stay where they are as long as packets arrive.
    explicit Hall(Game& game) : m_game{game} {
        // Wraps a handler so that it gets the player's own books along with the packet. The
        // handler itself is copied into the wrapper.
        const auto on = [&game](int sub, auto does) {
            game.InWorld(Main, sub, [does](Player& player, PacketReader in) {
                does(player, player.character->Its<GameBooks>(), in);
            });
        };
        on(1, [](Player& player, GameBooks& books, PacketReader) {
            player.Send(PacketWriter{Main, 2}
                            .u8(1)
                            .u64(books.points)
                            .u64(books.coins)
                            .u16(KiRate.power)
                            .u16(KiRate.gold)
                            .u16(SpiritRate.power)
                            .u16(SpiritRate.gold)
                            .u32(0));
        });
        on(3, [](Player& player, GameBooks& books, PacketReader in) { Exchange(player, books, in); });
        on(5, [](Player& player, GameBooks& books, PacketReader in) {
            // A number out of range becomes the nearest bow, 0 the first and 200 the third, so
            // PriceOf can use it as an index.
            books.bow = std::clamp<int>(in.u8(), 1, 3);
            player.Send(PacketWriter{Main, 6}.u8(1));
        });
        on(7, [this](Player& player, GameBooks& books, PacketReader in) { Start(player, books, in.u8()); });
        on(11, [](Player& player, GameBooks&, PacketReader) {
            PacketWriter bows{Main, 12};
            bows.u8(1).u8(Bows.size());
            // The packet has another order than the table: the price comes last.
            for (int number = 1; const auto& [price, shown, difficulty] : Bows)
                bows.u8(number++).u8(shown).u8(difficulty).u64(price);
            player.Send(bows);
        });
        on(13, [](Player& player, GameBooks&, PacketReader in) { List(player, in.u8()); });
        // The shot is only noted here, without an answer. Play sends the score back, so this
        // packet has to come before packet 19.
        on(17, [](Player&, GameBooks& books, PacketReader in) {
            const int inner = in.i32(), outer = in.i32();
            constexpr int gold = 15;
            // The outer part counts two thirds, rounded towards zero. With inner 30, outer 10 and
            // a golden arrow, the score is 30 + 6 + 15 = 51.
            books.score = std::clamp(inner + outer * 2 / 3 + (books.golden ? gold : 0), 0, 60);
        });
        on(19, [this](Player& player, GameBooks& books, PacketReader in) { Play(player, books, in.u8()); });
        on(21, [](Player& player, GameBooks& books, PacketReader in) {
            // The first byte is passed over. In the second, 1 means stop and anything else means
            // go on.
            GoOrStop(player, books, in.skip(1).u8() == 1);
        });
        on(23, [this](Player& player, GameBooks& books, PacketReader in) { Reward(player, books, in.u8()); });
        on(25, [](Player& player, GameBooks& books, PacketReader) {
            player.Send(PacketWriter{Main, 26}.u32(books.points));
        });
        on(27, [](Player& player, GameBooks&, PacketReader) {
            player.Send(PacketWriter{Main, 28}.u32(BoxPrice));
        });
        on(29, [](Player& player, GameBooks&, PacketReader) {
            player.Send(PacketWriter{Main, 30}.u32(HandPrice));
        });
        on(32, [](Player& player, GameBooks& books, PacketReader in) {
            player.Send(PacketWriter{Main, 33}.u8(1).u8(in.u8()).u8(books.bonus));
        });
        on(34, [](Player& player, GameBooks&, PacketReader) {
            // The chances written beside the cells add up to 100: four times 10 and ten times 6.
            for (int cell = 1; cell <= Cells; ++cell)
                player.Send(PacketWriter{Main, 35}
                                .u8(1)
                                .u8(cell)
                                .text(FindWare(PrizeInCell(cell)).name, 20)
                                .text(Sprintf("%d%%", cell < 5 ? 10 : 6), 8));
        });
        LocalsOf(game).OnWish("/coins", [](Local&, Player& player) { // for those who play for long
            auto& books = player.character->Its<GameBooks>();
            books.coins += 50'000;
            player.Send(PacketWriter{Main, 37}.u32(static_cast<std::uint64_t>(books.coins)));
        });
    }

private:
    // The player has agreed to the price that the client has shown, so only that one counts.
    static void Exchange(Player& player, GameBooks& books, PacketReader in) {
        Wallet& wallet = player.character->Its<Wallet>();
        const bool isSpirit = in.u8() == 2;
        // Three reads in one declaration, so they follow the order in the packet.
        const auto coins = in.u64(), price = in.u64(), gold = in.u64();
        const Rate& rate = isSpirit ? SpiritRate : KiRate;
        // A reference, so the subtraction below changes the wallet itself.
        std::uint32_t& power = isSpirit ? wallet.spirit : wallet.ki;
        // The client's price and gold must be exactly what the rate gives. Ten coins for spirit
        // cost 10 spirit and 20 gold. The price is at most the power, which has 32 bits, so the
        // cast below loses nothing.
        const bool pays =
            gold <= wallet.gold && price <= power && price == coins * rate.power && gold == coins * rate.gold;
        if (pays) {
            wallet.gold -= gold;
            power -= static_cast<std::uint32_t>(price);
            books.coins += static_cast<std::int64_t>(coins);
            TellWallet(player);
        }
        // The answer goes out in both cases. After a refusal it carries the unchanged number of
        // coins.
        player.Send(
            PacketWriter{Main, 4}.u8(pays).u8(pays).upTo(16).u32(static_cast<std::uint64_t>(books.coins)));
    }

    // Only the bow's price depends on an earlier choice. The board of prizes costs no coins, so
    // its price is 0.
    static int PriceOf(const GameBooks& books, int kind) {
        if (kind == Bow) return At(Bows, books.bow - 1)[0];
        return kind == Boxes ? BoxPrice : kind == Hands ? HandPrice : 0;
    }

    void Start(Player& player, GameBooks& books, int kind) {
        const int price = PriceOf(books, kind);
        // The board of prizes is paid for with a full bonus instead of coins.
        const bool may = kind == Bonus ? books.bonus == Whole : books.coins >= price;
        if (!may) return player.Send(PacketWriter{Main, 8}.u8(0).u8(kind));
        // A new game replaces one whose reward wasn't collected. The wins must go back to 0,
        // because Reward leaves them as they are.
        books.plays = kind;
        books.wins = 0;
        if (kind == Boxes) FillBoxes(player, books);
        // Must come before the answer, which reports the coins and the bonus that are left.
        Pay(books, kind, price);
        player.Send(PacketWriter{Main, 8}
                        .u8(1)
                        .u8(kind)
                        .u64(static_cast<std::uint64_t>(books.coins))
                        .u8(books.bonus));
        // Set anew at each start, so a golden arrow never passes to a later game. About one bow
        // game in three has it.
        books.golden = kind == Bow && m_game.chance.Below(3) == 0;
        if (books.golden) player.Send(PacketWriter{Main, 9}.u8(1).u8(1));
    }

    // Also called by GoOrStop, so each further opponent adds to the points and the bonus as well.
    // A tenth of the price becomes points: 10 for the first bow, 15 for the boxes.
    static void Pay(GameBooks& books, int kind, int price) {
        books.coins -= price;
        books.points += price / 10;
        // Bonus has to be handled apart, since BonusOf ends before it. The others stop at Whole:
        // 80 + 25 becomes 100.
        books.bonus = kind == Bonus ? 0 : std::min(books.bonus + BonusOf[kind], Whole);
    }

    void FillBoxes(Player& player, GameBooks& books) {
        // FoundBy picks among the first nine entries, so the contents of an earlier game must go.
        books.boxes.clear();
        player.Send(PacketWriter{Main, 10}.u8(1).u8(m_game.chance.Below(2)));
        // Only the first box is left to chance. The others take the prizes that follow, starting
        // again at 0 after the last, so no prize comes twice while there are at least nine kinds.
        for (int box = 0, first = m_game.chance.Below(PrizeKinds); box < 9; ++box) {
            const std::uint32_t ware = Prize((first + box) % PrizeKinds);
            books.boxes.push_back(ware);
            player.Send(PacketWriter{Main, 16}.u8(1).u32(ware).text(FindWare(ware).name, 20));
        }
    }

    static void List(Player& player, int kind) {
        // The bow can win any of the first ten prizes in this list's range, the hands one for each
        // opponent beaten.
        const int count = kind == Bow ? 10 : Stages;
        for (int prize = 1; prize <= count; ++prize)
            player.Send(PacketWriter{Main, 14}
                            .u8(1)
                            .u8(kind)
                            .u8(prize)
                            .u32(Prize(prize - 1))
                            .text(FindWare(Prize(prize - 1)).name, 20));
    }

    void Play(Player& player, GameBooks& books, int kind) {
        // Nothing is played without payment for this very game. The refusal changes nothing in the
        // books.
        if (books.plays != kind) return player.Send(PacketWriter{Main, 20}.u8(0).u8(kind).u8(0));
        int outcome = 0;
        if (kind == Hands) {
            const int chance = m_game.chance.Below(10);
            // Of ten numbers, 0 to 5 win, 6 and 7 draw, and 8 and 9 lose. The client gets 1, 2 or
            // 0 for these.
            outcome = chance < 6 ? 1 : chance < 8 ? 2 : 0;
            books.lost = outcome == 0;
            books.drew = outcome == 2;
            // Adds one for a win only. A draw or a loss leaves the count as it was.
            books.wins += outcome == 1;
        }
        player.Send(PacketWriter{Main, 20}.u8(1).u8(kind).u8(outcome));
        if (kind == Bow) player.Send(PacketWriter{Main, 18}.u8(1).u8(books.score));
        if (kind == Bonus) {
            // The cell is kept, since the reward is asked for in a later packet.
            books.cell = 1 + m_game.chance.Below(Cells);
            player.Send(PacketWriter{Main, 36}.u8(books.cell).u64(AmountOf(books.cell)));
        }
    }

    // Counted wares grow with the cell, 15 pieces in cell 5 and 42 in cell 14. Of others there is
    // one.
    static int AmountOf(int cell) { return FindWare(PrizeInCell(cell)).counted() ? cell * 3 : 1; }

    // A player who can't pay for the next opponent gets the current prize.
    static void GoOrStop(Player& player, GameBooks& books, bool stops) {
        constexpr int tooPoor = 2;
        if (!stops && books.coins < HandPrice)
            return player.Send(PacketWriter{Main, 22}.u8(tooPoor).u8(Hands));
        // The next round is paid for here and not through Start, which would set the wins back to
        // 0.
        if (!stops) Pay(books, Hands, HandPrice);
        player.Send(PacketWriter{Main, 22}
                        .u8(1)
                        .u8(Hands)
                        .u64(static_cast<std::uint64_t>(books.coins))
                        .u8(books.bonus));
    }

    // Goes by the game that was paid for. It must be asked once for each reward, because the boxes
    // draw anew each time.
    Found FoundBy(const GameBooks& books) {
        switch (books.plays) {
        case Bow:
            // Below 20 points there is no prize. 20 gives prize 3 and 54 gives prize 9; 60 would
            // give 10 and is held at 9.
            return {books.score >= 20 ? Prize(std::min(books.score / 6, 9)) : 0};
        case Boxes:
            // One time in five the box is empty. Otherwise the ware is drawn from the nine that
            // FillBoxes has shown.
            return {m_game.chance.Below(5) == 0 ? 0 : At(books.boxes, m_game.chance.Below(9))};
        case Hands:
            // One win gives prize 0 and seven give prize 6. Further wins bring nothing better.
            return {books.wins > 0 ? Prize(std::min(books.wins, Stages) - 1) : 0};
        case Bonus:
            return {PrizeInCell(books.cell), AmountOf(books.cell)};
        default:
            return {};
        }
    }

    void Reward(Player& player, GameBooks& books, int kind) {
        if (books.plays != kind) return player.Send(PacketWriter{Main, 24}.u8(0).u8(kind));
        const auto [ware, amount] = FoundBy(books);
        // Only after FoundBy, which still needs the game. From now on another request is refused,
        // so one payment gives one reward.
        books.plays = 0;
        PacketWriter answer{Main, 24};
        answer.u8(1).u8(kind).u32(ware);
        // Without a ware the answer ends after the 0 and has no name.
        if (ware != 0) {
            const Ware& won = FindWare(ware);
            HandOver(m_game, player, won, amount);
            answer.text(won.name, 24);
        }
        player.Send(answer);
    }

    Game& m_game;
};

// The seven opponents: people of the village, with their portraits.
void WriteOpponents(const DataFolder& folder) {
    Sections file{folder, {1, 7}};
    constexpr std::pair<int, int> people[] = {{10, 12}, {11, 15}, {12, 16}, {13, 13},
                                              {14, 14}, {15, 35}, {16, 11}};
    // Each row has the seat, counted from 0, then the person and the portrait. The first row is 0,
    // 10, 12.
    for (int seat = 0; const auto& [npc, portrait] : people) file.Ints({seat++, npc, portrait});
    file.Write("data\\ext\\RPSRes.dat");
}

} // namespace

// The hall has no person or place here. Asking the game for its Hall creates it, and the
// constructor connects the packets.
Subject SmallGames() {
    return {.texts = {{323, {"小游戏"}, 27},
                      {504,
                       {"买游戏币", "游戏大厅", "奖池", "返回", "游戏币", "说明", "离开", "", "", "", "",
                        "要离开游戏大厅吗？", "归你了！", "游戏币不够。", "要去买一些吗？",
                        "再玩就按“开始”。", "开始", "箱子是空的。"}},
                      {505,
                       {"真气", "斗志", "金币", "买", "剩余%s", "剩余金币", "兑换", "购买", "关闭", "",
                        "枚游戏币", "点这里"}},
                      {506, {"射箭", "猜箱子", "猜拳", "大奖盘"}},
                      {507, {"选一个箱子吧。", "里面是什么呢？", "可能的奖品", "每局%d枚游戏币"}},
                      {508, {"年轻人，出拳吧。", "老夫可不会让你。", "慢慢来。"}},
                      {509, {"我的拳头像铁锤！", "来，痛快点！"}},
                      {510, {"输了可没有药吃。", "嗯，让我想想。"}},
                      {511, {"赢了我就给你打折。", "做生意我没输过。"}},
                      {512, {"站住！先赢我一局。", "守门也要消遣。"}},
                      {513, {"我昨天赢了三局。", "看好了！"}},
                      {514, {"别小看我。", "出什么好呢？"}},
                      {515, {"我要出石头了。", "石头最硬。"}},
                      {516, {"布什么都能包住。", "我喜欢布。"}},
                      {517, {"剪刀很快的！", "小心剪刀。"}},
                      {518,
                       {"这一关", "下一关", "%d胜",
                        "一共七个对手。\n赢了可以继续，也可以收手。\n输了就到此为止。", "每局%d枚游戏币",
                        "赢了！继续还是收手？", "平手，再来！", "准备出拳……",
                        "现在收手，你会得到\n%s。\n要收手吗？", "你得到了\n%s！", "七关的奖品",
                        "游戏币不够继续了。\n要带着奖品收手吗？"}},
                      {519, {"收手", "奖品", "开始", "停！", "继续"}},
                      {520,
                       {"",
                        "北风",
                        "东北风",
                        "西风",
                        "西北风",
                        "南风",
                        "西南风",
                        "东南风",
                        "东风",
                        "竹弓",
                        "角弓",
                        "铁弓",
                        "每箭%d枚",
                        "命中%d%%",
                        "得到%s",
                        "你射中了%s！",
                        "游戏币不够。\n要去买一些吗？",
                        "再来",
                        "收手",
                        "去买",
                        "算了",
                        "射箭",
                        "%d分"}},
                      {521, {"", "奖品（槽满了才能转）", "%s转到了\n%s！", "恭喜！", "出了差错：\n%s"}}},
            .write = WriteOpponents,
            .serve = [](Game& game) { game.Its<Hall>(game); }};
}
