// The arenas, which are small and lie behind a herald. Characters of the server wait there for the player,
// and are listed in the rankings.

#include "TestWorld/Subjects/Arenas.h"

#include "Support/Format.h"
#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

#include <algorithm>

using namespace std::chrono_literals;

namespace {

// Runs the infinity gym, where a single player fights beasts against the clock, and sets up the
// herald who leads to all arenas. The state of a match lies in the GymBooks of the character,
// while Gym holds only the game. A match goes from Wait, which grants a turn, over Begin to Count,
// which replaces every beaten beast, and ends in End or, when the player leaves, in Clear. A
// nonzero ends is the one sign that a match is running. GoToHerald and BringToMatch also serve the
// other battles.
constexpr int HallZone = 98;
constexpr std::uint8_t Hall = 92;
constexpr Point HallMiddle{10, 24};

// Rank lists all of them below the player. With 13 names the last score is 990 - 60 * 13 = 210.
// From 17 names on it would be negative and wrap around in the cast.
const char* const Champions[] = {"小梅",   "阿龙",   "老钱",   "燕十三", "花无缺", "石破天",      "沈浪",
                                 "白飞飞", "江小鱼", "铁心兰", "杨过",   "小昭",   "一二三四五六"};

// The infinity gym.

struct GymBooks {
    // Begin takes one away for each match and stops at 0.
    int entries = 5;
    int best = 0, lists = 1; // each result changes the number of the ranking
    // Wait sets it when a room is ready, and accepting the room uses it up.
    bool turn = false;
    // Beasts of the running match, which the gym does not own. Count removes the beaten ones, and
    // Clear dismisses the rest.
    std::vector<Being*> beasts = {};
    int point = 0;
    Milliseconds ends = 0; // 0: no match is running
};

class Gym {
public:
    explicit Gym(Game& game) : m_game{game} {
        // Spares every handler the search for the player's books. The packets are heard only from
        // players in the world.
        const auto on = [&game](int sub, auto does) {
            game.InWorld(10, sub, [does](Player& player, PacketReader in) {
                does(player, player.character->Its<GymBooks>(), in);
            });
        };
        on(2, [](Player& player, GymBooks&, PacketReader) { ListRooms(player); });
        for (const int sub : {3, 4})
            on(sub, [](Player& player, GymBooks& books, PacketReader in) {
                Rank(player, books, in.sub() == 4, in.u32());
            });
        on(5, [this](Player& player, GymBooks& books, PacketReader) { End(player, books); });
        on(6, [this](Player& player, GymBooks&, PacketReader) { Wait(player); });
        on(7, [this](Player& player, GymBooks& books, PacketReader in) {
            // A 0 declines the room and leaves the turn as it is. A match that is already running
            // cannot be started again.
            if (in.u8() == 0 || books.ends != 0) return;
            // The exchange takes the turn and tests it in one step, so one wait opens the room
            // only once.
            if (!std::exchange(books.turn, false)) return player.Send(PacketWriter{10, 30}.u32(2));
            Begin(player, books);
        });
        game.defeated.push_back([this](Player& player, const Being& beast) { Count(player, beast); });
        // The callbacks keep a pointer to this Gym, so it must not move or vanish while the game
        // uses them. That is why Arenas stores it in the game.
        game.laid.push_back(
            [this](Player& player, std::uint32_t item, Point at) { return Lay(player, item, at); });
        // Someone who leaves gets no result: only the beasts go, and the best score stays as it
        // was.
        game.leaves.push_back([this](Player& player) { Clear(player.character->Its<GymBooks>()); });
        // Looks twice a second whether time is up or the hero is dead, so a match can last up to
        // half a second longer than ends says.
        game.loop.Every(500ms, [this] {
            for (auto* player : m_game.players()) {
                auto& books = player->character->Its<GymBooks>();
                if (books.ends != 0 &&
                    (m_game.loop.Now() >= books.ends || player->character->fighter->dead()))
                    End(*player, books);
            }
        });
    }

    static void Open(Game&, Player& player) {
        constexpr int eachDay = 5;
        player.Send(PacketWriter{10, 21}.u8(player.character->Its<GymBooks>().entries).u8(eachDay));
    }

private:
    // Four beasts at 15 points reach the 60 that are needed.
    static constexpr int Need = 60, Each = 15, Seconds = 90;
    static constexpr std::uint32_t First = 47'101, Weapons = 3;

    static void ListRooms(Player& player) {
        constexpr int count = 14, nobody = 0xFFFF;
        PacketWriter rooms{10, 22};
        rooms.u8(count).u8(0);
        for (int room = 0; room < count; ++room)
            rooms.u16(room % 3 == 2 ? nobody : 100 * (room % 4) + 4 * room);
        player.Send(rooms);
    }

    // The client names the ranking it already knows. If that is still the current one, it gets the
    // header with 0 rows and nothing else. Otherwise 14 rows follow in packets of 4, 4, 4 and 2.
    static void Rank(Player& player, const GymBooks& books, bool overall, std::uint32_t known) {
        constexpr int inPacket = 4;
        const auto number = static_cast<std::uint32_t>(books.lists);
        const int others = static_cast<int>(std::size(Champions)), count = others + 1;
        player.Send(PacketWriter{10, overall ? 25 : 23}
                        .u32(number)
                        .u8(overall ? 3 : 1)
                        .u8(12)
                        .u8(overall ? 0 : 25)
                        .u8(1)
                        .u8(30)
                        .u8(known == number ? 0 : count));
        if (known == number) return;
        for (int first = 0; first < count; first += inPacket) {
            PacketWriter rows{10, overall ? 26 : 24};
            for (int row = first; row < std::min(first + inPacket, count); ++row) {
                const bool own = row == 0;
                const int fame = row % 13, grade = row % 14;
                // Row 0 is the player, who is shown in place 7 once he has a score and in place 0
                // before. The overall list swaps grade and fame.
                rows.u8(own ? (books.best > 0 ? 7 : 0) : row).u8(overall ? grade : fame);
                rows.u8(overall ? fame : own).u8(own);
                rows.name(own ? player.character->name : FromUtf8(Champions[row - 1]));
                rows.u32(static_cast<unsigned>(own ? books.best : 990 - 60 * row));
            }
            player.Send(rows);
        }
    }

    void Wait(Player& player) {
        // Keeps the character and not the Player, because the player may be gone after four
        // seconds. PlayerOf then finds nobody, and no turn is granted.
        m_game.loop.After(4s, [this, hero = player.character] {
            Player* there = PlayerOf(m_game, *hero);
            if (!there) return;
            hero->Its<GymBooks>().turn = true;
            there->Send({10, 31});
        });
    }

    void Begin(Player& player, GymBooks& books) {
        constexpr int room = 3;
        auto& bag = BelongingsOf(m_game, *player.character);
        // Three of each weapon, but a kind is left out when the bag is full.
        for (std::uint32_t item = First; item < First + Weapons; ++item)
            if (!bag.IsFull()) HandOver(m_game, player, FindWare(item), 3);
        BringToMatch(m_game, *player.character, {HallZone, HallMiddle},
                     [](Character& hero) { return hero.Its<GymBooks>().ends != 0; });
        books.entries = std::max(books.entries - 1, 0);
        books.point = 0;
        // BringToMatch may ask only after its pause whether the match still runs. By then this
        // line has set ends, so the hero is let in.
        books.ends = m_game.loop.Now() + 1000 * Seconds;
        player.Send(PacketWriter{10, 27}.u32(250).u32(Need).u32(0).u16(Seconds).u8(room));
        // Two beasts are there from the start, and Count calls a new one for each that falls, so
        // there are always two.
        for (int beast = 0; beast < 2; ++beast) Call(player, books);
    }

    void Call(Player& player, GymBooks& books) {
        constexpr int kinds[] = {26, 3, 25, 5};
        // The beast appears three cells to the left or right and up to three cells up or down, so
        // never on the hero's own cell.
        const Point side{m_game.chance.Below(2) ? 3 : -3, m_game.chance.Below(7) - 3};
        const Spot& hero = player.character->place;
        // During the pause of BringToMatch the hero is still elsewhere. Then the beasts gather
        // around the middle of the hall, where he will arrive.
        const Point near = hero.zone == HallZone ? hero.cell : HallMiddle;
        books.beasts.push_back(&Summon(m_game, kinds[m_game.chance.Below(4)], {HallZone, near + side}));
    }

    void Count(Player& player, const Being& beast) {
        auto& books = player.character->Its<GymBooks>();
        // Only beasts that belong to this match count. Erasing the beast here also makes sure that
        // it scores once.
        if (books.ends == 0 || std::erase(books.beasts, &beast) == 0) return;
        books.point += Each;
        player.Send(PacketWriter{10, 28}.u32(books.point));
        // Tells the client whether half of the needed points, 30, is reached.
        player.Send(PacketWriter{10, 29}.u8(books.point >= Need / 2));
        // The kind of attack changes with the points: 15 gives 2, 30 gives 3, 45 gives 1, and then
        // it starts over.
        player.Send(PacketWriter{86, 4}.u8(1 + books.point / Each % 3).u16(5)); // the beasts strike back
        Call(player, books);
    }

    // A weapon on the ground hurts all beasts around it.
    bool Lay(Player& player, std::uint32_t id, Point at) {
        constexpr int strength = 80, near = 2, firstEffect = 15, pause = 6;
        auto& bag = BelongingsOf(m_game, *player.character);
        const Holding* known = bag.Find(id);
        const std::uint32_t ware = known ? known->ware->number : 0;
        // False means that the item is none of the gym's weapons. True below means that the gym
        // has dealt with it, even if nothing happened.
        if (ware < First || ware >= First + Weapons) return false;
        const auto& books = player.character->Its<GymBooks>();
        // Without a match the weapon stays in the bag, because Take is not even called then.
        if (books.ends == 0 || !bag.Take(id, Holding::Inventory, 1)) return true;
        const std::uint32_t kind = ware - First;
        player.Send(WeaponOnGround(*player.character, ware, firstEffect + kind, at));
        player.Send(PacketWriter{86, 3}.u32(pause).u8(1 + kind));
        // Goes through a copy, since a beast that dies from Hurt can lead to Count, which erases
        // from the list and adds to it.
        for (Being* beast : std::vector{books.beasts})
            if (beast->place.DistanceTo({HallZone, at}) <= near)
                Hurt(m_game, *player.character, *beast, strength);
        return true;
    }

    void Clear(GymBooks& books) {
        // With ends at 0 first, Count ignores whatever happens to the beasts while they are
        // dismissed. The list is emptied before the loop for the same reason.
        books.ends = 0;
        for (const Being* beast : std::exchange(books.beasts, {})) Dismiss(m_game, *beast);
    }

    void End(Player& player, GymBooks& books) {
        // The clock and the player can both ask for the end, and the second request does nothing.
        if (books.ends == 0) return;
        // Only a better result renumbers the ranking, which makes Rank send the rows again.
        if (books.point > books.best) books.best = books.point, ++books.lists;
        Clear(books);
        player.Send({10, 32});
        m_game.loop.After(6s, [this, hero = player.character] { // the player can first read the result
            // In these six seconds the player may have left the game or the hall, and then he must
            // not be moved.
            if (PlayerOf(m_game, *hero) && hero->place.zone == HallZone) GoToHerald(m_game, *hero);
        });
    }

    Game& m_game;
};

// A round floor with trees behind it.
ZonePlan PlanHall() {
    ZonePlan plan{{48, 48}, Hall};
    plan.Paint(Art::Terrain::Paving, Art::Disc(21, 25, 12));
    // One wider than the paving, so that no tree touches its edge. It has to be said before the
    // trees are scattered.
    plan.KeepFree(Art::Disc(21, 25, 13));
    plan.Scatter({Thing::Bamboo, Thing::Maple}, 4, Art::Everywhere());
    plan.Scatter({Thing::Bush, Thing::Flowers}, 4, Art::Everywhere());
    return plan;
}

// The numbers must agree with First and Weapons in Gym, and with the pictures of the items in
// Arenas.
constexpr auto Items = R"(
#item_proto
47101 藤网 4 11 1 0 1 0 0 10 0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
47102 迷烟 4 11 1 0 1 0 0 10 0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
47103 火油 4 11 1 0 1 0 0 10 0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
)";

// clang-format off
const std::vector<TextGroup> Texts{
    {434, {"天人", "至圣"}, 13},
    {451, {"规则", "房间", "本周", "总榜",
           "无限武馆", "今天还可以进%d次，每天%d次。",
           "一个人进去，野兽一只接一只地来。", "时间结束以前，得分要到60分。\n打倒的越多，得分越高。",
           "手边的三样东西只能在馆里用，\n先点一下，再点要放的地方。", "打不动了，可以放弃。",
           "房间", "有人在练功的房间，\n旁边是剩下的时间。", "房间", "情况", "时间", "%d号", "有人", "空着", "%d:%02d", "--",
           "本周最强", "%s结算，第%d周\n还有%d小时%d分", "名次", "姓名", "身份", "得分", "还有%d秒", "已经结束",
           "周日", "周一", "周二", "周三", "周四", "周五", "周六",
           // Only the first players have names.
           "", "", "", "", "", "", "琴师", "棋士", "画师", "铁匠", "猎人", "渔夫", "僧人", "商人", "游侠",
           "天下第一", "品级",
           "无", "一品", "二品", "三品", "四品", "五品", "六品", "七品", "八品", "九品", "十品", "仙品", "圣品", "神品", "",
           "比赛结果", "你的得分", "%d分", "奖励", "真的要放弃吗？", "房间都有人。\n前面还有%d个人。\n要等吗？",
           "轮到你了！\n现在进去吗？", "放弃", "得分 %d"}},
};
// clang-format on

} // namespace

void GoToHerald(Game& game, Character& hero) {
    Bring(game, hero, {Corner::Arenas.zone, Corner::Arenas.cell + Point{0, 2}});
}

void BringToMatch(Game& game, Character& hero, const Spot& to, bool (*stillFights)(Character&)) {
    const auto pause = game.loop.habits.pause;
    // Without a pause the hero travels within this call, and stillFights is not asked.
    if (pause.count() == 0) return Bring(game, hero, to);
    game.loop.After(pause, [&game, &hero, to, stillFights] {
        // The hero may have left or given up during the pause. He is held by reference, so the
        // character must outlive it.
        if (PlayerOf(game, hero) && stillFights(hero)) Bring(game, hero, to);
    });
}

Subject Arenas() {
    using enum Art::ItemShape;
    return {.ground = Corner::Arenas,
            .people = {{.looks = {873, 873, Art::Dweller::Guard, "擂台司仪"},
                        .greeting = "谁是天下第一？",
                        .errands = {{8'301, "无限武馆", Gym::Open},
                                    {8'302, "武者之战", ShowBattle},
                                    {8'303, "武者排名", ShowBattleRanking},
                                    {8'304, "群雄逐鹿", JoinWar}},
                        .onMap = true}},
            .texts = Texts,
            .tables = Items,
            .items = {{47'101, {Leaf, 0x5F8A3A, 0xD0C070}},
                      {47'102, {Powder, 0xB0A0C8, 0x5A4A7A}},
                      {47'103, {Gourd, 0xC0502A, 0xF2CF5A}}},
            .zones = {{HallZone, "无限武馆", "data\\zone\\arena_hall.dat", {48, 48}, 91, 0, PlanHall}},
            .areas = {{HallZone, Hall, "无限武馆"}},
            .serve = [](Game& game) {
                // Creates the Gym, whose constructor registers all its handlers. Without this line
                // the server would not answer the packets of the gym.
                game.Its<Gym>(game);
                // For players who don't want to walk there.
                LocalsOf(game).OnWish(
                    "/arenas", [&game](Local&, Player& player) { GoToHerald(game, *player.character); });
            }};
}
