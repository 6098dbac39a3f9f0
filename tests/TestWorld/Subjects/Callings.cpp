// The master who teaches classes, and the rankings.

#include "Support/TextCode.h"
#include "TestWorld/Boards.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Servers/Wallet.h"
#include "TestWorld/Subject.h"

#include <algorithm>

namespace {

// Lets a player change class and shows how the player ranks among a fixed list of famous fighters.
// Serve binds the two requests: 202 goes to ChangeCalling, which stores the class in the
// character, and 204 goes to ShowRanking, which builds a fresh list for each request and sends it
// row by row. ChangeJobs draws both windows, and Callings sets up the master whose errand opens
// the rankings.
struct Famous {
    std::string name;
    int calling, level, fame, merit, spirit, gold; // `gold` is in thousands
};
// Nobody is famous for fighting with fists yet.
const std::vector<Famous> Legends = {
    {"独孤云", 0, 92, 14, 4600, 900, 310}, {"白玉堂主", 0, 88, 12, 3900, 860, 540},
    {"沈无痕", 1, 87, 12, 4100, 990, 120}, {"铁面佛", 2, 85, 11, 3300, 700, 60},
    {"柳如烟", 0, 81, 13, 3000, 640, 880}, {"燕北飞", 1, 80, 10, 2700, 720, 90},
    {"雷霆", 2, 78, 9, 2500, 810, 150},    {"叶知秋", 0, 74, 10, 2600, 500, 410},
    {"石破天", 2, 70, 8, 1900, 650, 20},   {"苏小小", 1, 66, 11, 2100, 330, 990},
    {"老酒鬼", 1, 61, 7, 900, 870, 5},     {"温不语", 0, 58, 6, 1200, 410, 75},
    {"飞天猫", 1, 52, 6, 700, 390, 230},   {"顾长风", 2, 47, 5, 800, 300, 44},
    {"小石头", 0, 33, 3, 400, 210, 12},    {"阿福", 2, 21, 2, 150, 90, 8},
};

void ChangeCalling(Game& game, Player& player, int calling) {
    Character& hero = *player.character;
    // Classes run from 0 to 3. A higher number is dropped without an answer, before the character
    // is touched.
    if (calling > 3) return;
    hero.kind = static_cast<std::uint8_t>(calling);
    player.Send(PacketWriter{202, 0}.u8(calling).u8(hero.grade));
    // This packet carries the hero's id as well, since its receivers must know whose class has
    // changed.
    game.Tell(hero, PacketWriter{203, 0}.u8(calling).u8(hero.grade).u32(hero.id));
}

void ShowRanking(Player& player, int ranking) {
    constexpr std::size_t shown = 15;
    enum { Levels = 1, FirstCalling, Fame = 6, Merit, Spirit, Gold };
    const Character& hero = *player.character;
    const auto& wallet = player.character->Its<Wallet>();
    std::vector<Famous> all;
    for (Famous one : Legends) {
        // The list is kept in UTF-8, so each copy is converted before sending; the hero's own name
        // is added below as it is.
        one.name = FromUtf8(one.name);
        all.push_back(one);
    }
    all.push_back({hero.name, hero.kind, hero.level, hero.grade, wallet.merit,
                   static_cast<int>(wallet.spirit), static_cast<int>(wallet.gold / 1000)});
    // Rankings 2 to 5 stand for classes 0 to 3, so ranking 3 keeps class 1. The other rankings
    // compare everybody.
    if (ranking >= FirstCalling && ranking < Fame)
        std::erase_if(all, [=](const Famous& one) { return one.calling != ranking - FirstCalling; });
    const auto worth = [=](const Famous& one) {
        return ranking == Fame     ? one.fame
               : ranking == Merit  ? one.merit
               : ranking == Spirit ? one.spirit
               : ranking == Gold   ? one.gold
                                   : one.level;
    };
    // The sort is stable and the player was added last, so on a tie the player stands below the
    // famous.
    std::ranges::stable_sort(all, std::greater{}, worth);
    // Sixteen famous and the player make 17 entries for 15 rows. In the ranking by level, a player
    // needs more than 33 to be seen.
    for (std::size_t row = 0; row < std::min(all.size(), shown); ++row)
        player.Send(PacketWriter{204, 0}.u8(ranking).u8(row + 1).u16(worth(all[row])).name(all[row].name));
}

void Serve(Game& game) {
    game.InWorld(202, 0, [&game](Player& player, PacketReader in) { ChangeCalling(game, player, in.u8()); });
    game.InWorld(204, 0, [](Player& player, PacketReader in) { ShowRanking(player, in.u8()); });
}

// The window's pictures: four classes, nine rankings, and a list.
ByteWriter ChangeJobs() {
    constexpr Size panel{230, 460};
    std::vector<Rect> faces;
    for (const Point at : {Point{29, 89}, Point{133, 89}, Point{29, 259}, Point{133, 259}})
        faces.push_back(Rect::at(at, {69, 75}));

    std::vector<Rect> tabs{{12, 116, 218, 404}};
    std::vector<Caption> captions{{U"排行榜", {90, 13}, 16}};
    // The names follow the enum in ShowRanking: the name at index i belongs to ranking i + 1.
    constexpr std::u32string_view names[] = {U"等级", U"剑客", U"刀客", U"枪客", U"拳师",
                                             U"名望", U"功勋", U"斗志", U"财富"};
    for (int i = 0; i < 9; ++i) {
        // Tab 4 falls in column 1 of row 1, at 83, 66. The last row ends at y 110, just above the
        // list.
        const Point at{15 + 68 * (i % 3), 42 + 24 * (i / 3)};
        tabs.push_back(Rect::at(at, {64, 20}));
        captions.push_back({names[i], at + Point{19, 3}});
    }
    return GroupedImages(std::array{
        ImageGroup{Board(panel, faces, {{U"改学武艺", {82, 13}, 16}}), Board(panel, tabs, captions)}});
}

} // namespace

Subject Callings() {
    // Being constexpr, these can be used in the errand's lambda although it captures nothing.
    constexpr int window = 28, rankings = 3;
    return {.ground = {0, {19, 30}},
            .people = {{.looks = {38, 4, Art::Dweller::Monk, "传艺宗师"},
                        .greeting = "想学新的武艺吗？",
                        .services = {"改学"},
                        .errands = {{1811, "排行榜",
                                     [](Game&, Player& player) { OpenWindow(player, window, rankings); }}},
                        .meet = GiveScroll}},
            .texts = {{271, {"分数", "姓名"}}}, // column titles of the rankings
            .pictures = {{"data\\inter\\ChangeJobs.dat", ChangeJobs}},
            .serve = Serve};
}
