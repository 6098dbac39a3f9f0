// The season's board. A herald on the fairground hands out points, and lets the reels choose rewards.

#include "Support/At.h"
#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Boards.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

using Art::DrawButton, Art::Rgb;

namespace {

// Main stands first in nearly all of the board's packets, in and out. Groups must agree with the
// size of Grades, and a group number from the client is compared with it before it is used as an
// index.
constexpr int Main = 178, Groups = 3, PrizesEach = 3;
constexpr std::array Grades = {13, 5, 12}; // of each group
// PrizeOf goes round this list, so a change in its length or order changes the prizes of nearly
// all grades. It also limits which wares the client may ask about in packet 5.
constexpr std::uint32_t Wares[] = {30001, 30004, 30017, 30002, 30005, 42001, 30003, 42101, 10702, 31001};
constexpr std::uint32_t PausedWare = 42001; // can't be used twice within three seconds
constexpr int Pause = 3000;

// The points for this one grade alone, not the sum up to it. Group 0 needs 50 for grade 1 and 100
// more for grade 2; group 1 needs twice as much.
int Needed(int group, int grade) { return 50 * grade * (group + 1); }
// The prize is worked out and stored nowhere, so Introduce and Give agree as long as both ask
// here. Group 0, grade 1 has the places 3, 4 and 5 of Wares: 30002, 30005 and 42001.
std::uint32_t PrizeOf(int group, int grade, int number) {
    if (number == 1 && grade % 3 == 0) return 0; // there is none in the middle
    return At(Wares, (group + grade * PrizesEach + number) % std::size(Wares));
}

struct SeasonBook {
    // With 320 points group 1 starts at grade 2 (100 + 200) with 20 points left, so it has rewards
    // waiting from the beginning.
    std::array<int, Groups> points{0, 320, 0}; // all points of each group
    // The last grade whose prize was taken. One number is enough, because Give accepts only the
    // grade that follows it.
    std::array<int, Groups> rewarded{};
    struct Taken {
        int group, grade;
        std::string name;
    };
    // Oldest first; ShowHistory relies on that order to find the latest ones.
    std::vector<Taken> taken;

    int Level(int group) const {
        // The sum grows inside the condition. The last grade is tested first, so nothing beyond it
        // is read or added. For 320 points in group 1 the sums are 100, 300 and 600, and the third
        // stops the loop at level 2.
        int level = 0, sum = 0;
        while (level < Grades[group] && points[group] >= (sum += Needed(group, level + 1))) ++level;
        return level;
    }
    int Rest(int group) const { // points beyond the last grade
        // For group 1 at the start: 320 - 100 - 200 = 20. After the last grade, further points
        // simply pile up here.
        int rest = points[group];
        for (int grade = 1; grade <= Level(group); ++grade) rest -= Needed(group, grade);
        return rest;
    }
    bool Owes(int group) const { return rewarded[group] < Level(group); }
};

// Tells whether a reward waits in group 0; the other groups don't count here. It has to be sent
// again whenever points or rewarded change.
void TellNews(Player& player) {
    player.Send(PacketWriter{Main, 14}.u8(player.character->Its<SeasonBook>().Owes(0)));
}

// Runs for each player who enters. A group's own packet, with its number of grades, goes out
// before the packets of these grades.
void Introduce(Player& player) {
    player.Send(PacketWriter{183, 1}.u8(1));
    for (int group = 0; group < Groups; ++group) {
        player.Send(
            PacketWriter{Main, 1}.u8(group).u8(Grades[group]).u32(PausedWare).u32(PausedWare).u32(Pause));
        for (int grade = 1; grade <= Grades[group]; ++grade) {
            PacketWriter about{Main, 2};
            about.u8(group).u8(grade).u32(Needed(group, grade));
            // A missing middle prize is sent as 0, so each grade has three numbers here.
            for (int number = 0; number < PrizesEach; ++number) about.u32(PrizeOf(group, grade, number));
            player.Send(about);
        }
    }
    TellNews(player);
}

void ShowPage(Player& player, int group) {
    const auto& book = player.character->Its<SeasonBook>();
    // The group comes straight from the client's byte, so this must stand before the first use as
    // an index.
    if (group >= Groups) return;
    player.Send(
        PacketWriter{Main, 4}.u8(group).u8(book.Level(group)).u8(book.rewarded[group]).u32(book.Rest(group)));
    // Group 0 also names the grade whose prize is next, which is the one that Give will accept.
    if (group == 0 && book.Owes(0)) player.Send(PacketWriter{Main, 13}.u8(book.rewarded[0] + 1));
}

// The client has already turned to the next grade. When it can't have the prize, it gets the page again.
void Give(Game& game, Player& player, int group, int grade, std::uint32_t ware) {
    if (group >= Groups) return;
    auto& book = player.character->Its<SeasonBook>();
    auto& bag = BelongingsOf(game, *player.character);
    // The ware must not be 0, because PrizeOf returns 0 for a missing prize and the comparison
    // below would then match. A full bag is refused here, before anything is noted as taken.
    bool offered = ware != 0 && book.Owes(group) && grade == book.rewarded[group] + 1 && !bag.IsFull();
    if (offered) {
        // From here on only a match with one of the grade's own prizes counts. For group 0, grade
        // 3 these are 30001 and 30004, with none between them.
        offered = false;
        for (int number = 0; number < PrizesEach; ++number) offered |= ware == PrizeOf(group, grade, number);
    }
    if (!offered) return ShowPage(player, group);
    const Ware& prize = FindWare(ware);
    // The grade is noted before TellNews, which compares it with the level. A second request for
    // the same grade then fails the test above.
    book.rewarded[group] = grade;
    book.taken.push_back({group, grade, prize.name});
    HandOver(game, player, prize);
    TellNews(player);
}

void ShowWinners(Player& player) {
    constexpr std::string_view names[] = {"Bamboo", "Plum", "Crane", "OldPineTree", "Swallow12345"};
    // The list is made up from the grade numbers. After a multiple of four, one grade is left out,
    // so the rows are 13, 12, 10, 9, 8, 6, 5, 4, 2 and 1.
    for (int grade = Grades[0]; grade >= 1; grade -= 1 + (grade % 4 == 0))
        player.Send(
            PacketWriter{Main, 9}.u8(grade).u32(grade % 4).text(At(names, grade % std::size(names)), 13));
}

void ShowHistory(Player& player) {
    constexpr std::size_t most = 40;
    const auto& taken = player.character->Its<SeasonBook>().taken;
    // Taking the smaller number keeps the unsigned subtraction from going below zero. With 12
    // entries first is 0; with 45 it would be 5. The grades allow 30 prizes in all.
    const std::size_t first = taken.size() - std::min(most, taken.size());
    // The number of rows goes first, then the rows themselves.
    player.Send(PacketWriter{Main, 11}.u32(taken.size() - first));
    for (std::size_t i = first; i < taken.size(); ++i)
        player.Send(PacketWriter{Main, 12}.u8(taken[i].group).u8(taken[i].grade).text(taken[i].name, 19));
}

void GivePoints(Game&, Player& player) {
    // All groups get the same, but their grades cost different amounts. In a new book group 0
    // reaches grade 3 with 400 points (50 + 100 + 150) and keeps 100.
    for (int& points : player.character->Its<SeasonBook>().points) points += 400;
    TellNews(player);
    ShowPage(player, 0);
}

// Kind is a template parameter so that each kind is a function of its own with the signature that
// the errands take.
template <int Kind> // 2: for the player
void DrawReward(Game& game, Player& player) {
    PacketWriter draw{226, 8};
    // Each reel stops at 1 to 9, in step with the nine faces that RewardReels draws for it.
    for (int reel = 0; reel < 3; ++reel) draw.u16(1 + game.chance.Below(9));
    player.Send(draw.u8(4).u8(3).u32(1).u8(Kind));
}

void Serve(Game& game) {
    // Introduce is only put on the list here; it runs later, when a player enters.
    game.entered.push_back(Introduce);
    game.InWorld(Main, 3, [](Player& player, PacketReader in) { ShowPage(player, in.u8()); });
    game.InWorld(Main, 5, [](Player& player, PacketReader in) {
        const std::uint32_t asked = in.u32();
        // Only wares of this board are looked up. Any other number gets no answer.
        if (std::ranges::find(Wares, asked) == std::end(Wares)) return;
        player.Send(
            PacketWriter{Main, 6}
                .text(FindWare(asked).name, 20)
                .text(FromUtf8(
                          "本季的奖品。<br>每级只能选一件，<br>选好了再领。<br>领到的东西<br>放在物品栏里。"),
                      121));
    });
    game.InWorld(Main, 7, [&game](Player& player, PacketReader in) {
        // Two declarations in one line are read from left to right. As arguments of one call, the
        // reads would have no fixed order.
        const int group = in.u8(), grade = in.u8();
        Give(game, player, group, grade, in.u32());
    });
    game.InWorld(Main, 8, [](Player& player, PacketReader) { ShowWinners(player); });
    game.InWorld(Main, 10, [](Player& player, PacketReader) { ShowHistory(player); });
}

Image Packed(Art::Picture picture) { return {std::move(picture), Stored::Packed}; }
void Add(ImageGroup& images, const Art::ButtonFaces& faces) { // normal, under the pointer, pressed
    for (const std::size_t face : {0, 1, 2}) images.push_back(Packed(faces[face]));
}

ByteWriter OpenButton() {
    ImageGroup images;
    Add(images, DrawButton({32, 24}, Art::DrawItem({Art::ItemShape::Coins, 0xE3B660, 0xFFF0C0}, 18)));
    return GroupedImages(std::array{images});
}

// The order of the pictures matters, counted from 0: board 0, tab 1 to 3, gauge 4, lamp 5, button
// 6 to 8, grade 9 to 11, slots 12 and 13, rows 14 and 15, corner 16, fillers 17 to 20, arrows 21
// to 24, grip 25.
ByteWriter SeasonBoards() {
    constexpr Size page{700, 462}, list{310, 458}, prize{115, 115};
    const Art::Picture board = Art::DrawBoard(
        page, {{57, 95, 639, 113}, {20, 192, 680, 246}, {18, 286, 392, 430}, {415, 286, 680, 404}});
    ImageGroup images{Packed(board)};
    Add(images, Art::DrawTab({90, 24}));
    images.push_back(Packed(Art::DrawGauge({580, 16}, Rgb(0xE0A23A))));
    images.push_back(Packed(Art::DrawLamp(16, Rgb(0xC9402A))));
    Add(images, DrawButton({96, 24}));
    // The grades' numbers stand on the gauge above.
    const auto grade = DrawButton({64, 22});
    // Here the pressed face comes first and the normal one last, the reverse of Add.
    for (const std::size_t face : {2, 1, 0}) images.push_back(Packed(grade[face]));
    images.push_back(Packed(Art::DrawSlot(prize)));
    // The glow is drawn after the slot, so that it lies on top.
    Art::Canvas chosen{prize};
    chosen.draw(Art::DrawSlot(prize), {});
    chosen.draw(Art::DrawGlow(prize), {});
    images.push_back(Packed(chosen.picture()));
    const Image rows = Packed(Art::DrawBoard(list, {{14, 56, 276, 446}}));
    images.push_back(rows);
    images.push_back(rows);
    // The frame's lower right corner, which hides the lowered button.
    Art::Canvas corner{{250, 28}};
    // The shift is (-450, -434), so the board's point (450, 434) lands in the canvas's upper left
    // corner, and just the last 250 by 28 pixels remain.
    corner.draw(board, {250 - page.width, 28 - page.height});
    images.push_back(Packed(corner.picture()));
    // There are 17 pictures by now, so this adds four. If more are added above, the number 21
    // still keeps the arrows in their place, up to 21 pictures.
    images.resize(21, Packed(Art::DrawSlot({8, 8}))); // not used
    for (const auto sign : {Art::Sign::Up, Art::Sign::Down}) {
        const auto faces = DrawButton({16, 16}, sign);
        // The arrows have no picture for the pointer above them, only normal and pressed.
        for (const std::size_t face : {0, 2}) images.push_back(Packed(faces[face]));
    }
    images.push_back(Packed(DrawButton({16, 16}, Art::Sign::Grip)[0]));
    return GroupedImages(std::array{images});
}

// Nine amounts for the first two reels, and nine items for the last one.
ByteWriter RewardReels() {
    using enum Art::ItemShape;
    // Each window in the board is 128 by 98, one pixel more than a face on every side.
    constexpr Size board{472, 230}, face{126, 96};
    // Puts a picture in the middle of a slot. One of 64 by 64 would start at (31, 16).
    const auto inFrame = [&](const Art::Picture& picture) {
        Art::Canvas canvas{face};
        canvas.draw(Art::DrawSlot(face), {});
        canvas.draw(picture,
                    {(face.width - picture.size.width) / 2, (face.height - picture.size.height) / 2});
        return Image{canvas.picture(), Stored::Block};
    };
    ImageGroup faces;
    for (int number = 1; number <= 9; ++number)
        faces.push_back(inFrame(Art::DrawSign(std::to_string(number), 48, Art::Gold)));
    constexpr std::array shapes = {Coins, Heart, Sword};
    constexpr std::array colours = {0xE3B660u, 0xE0402Au, 0x5FA0D0u};
    // The shape changes with each item and the colour after every three. Number 4 is a heart in
    // the second colour.
    for (std::size_t number = 0; number < 9; ++number)
        faces.push_back(inFrame(Art::DrawItem({shapes[number % 3], colours[number / 3], 0xFFF0C0}, 64)));
    return InterfaceImages(std::array{
        ImageGroup{{Art::DrawBoard(board, {{27, 93, 155, 191}, {172, 93, 300, 191}, {317, 93, 445, 191}}),
                    Stored::Block}},
        faces});
}

} // namespace

// The functions above are only handed over here: the errands run when a player chooses them, and
// Serve connects the packets.
Subject Season() {
    return {
        .ground = Corner::FairEast,
        .people = {{.looks = {890, 890, Art::Dweller::Lady, "报喜人"},
                    .at = {{3, 21}},
                    .greeting = "本季的奖品等着你！",
                    .errands = {{2201, "给我一些点数", GivePoints},
                                {2202, "给大家抽奖", DrawReward<1>},
                                {2203, "给我抽奖", DrawReward<2>}}}},
        .texts = {{425,
                   {"你的奖励", "全服奖励", "倍数", "数量", "奖品", "倍数", "数量", "奖品",
                    "抽中了%d个%s，%d倍！", "金币", "红药", "铁剑", "金锭", "仙丹", "宝剑", "银两", "灵药",
                    "神剑"}},
                  {486, {"总点数",   "第",       "本季总点数", "第",       "组：战斗", "组：游戏",
                         "",         "",         "",           "",         "",         "",
                         "",         "",         "",           "",         "",         "",
                         "",         "",         "级",         "我的奖品", "获奖名单", "选择等级（从左数起）",
                         "第%d级",   "%s的奖品", "奖品一",     "奖品二",   "奖品三",   "0",
                         "点数",     "奖品说明", "名称",       "说明",     "领取",     "我领到的奖品",
                         "获奖名单", "名次",     "等级",       "服务器",   "名字",     "分组",
                         "等级",     "",         "奖品",       "总点数",   "战斗",     "游戏",
                         "",         "",         "",           "",         "",         "",
                         "",         "",         "",           "青龙",     "白虎",     "朱雀",
                         "玄武"}}},
        .pictures = {{"data\\inter\\Day1111_Open.dat", OpenButton},
                     {"data\\inter\\Day1111.dat", SeasonBoards},
                     {"data\\inter\\ServerRewardInterface.dat", RewardReels}},
        .serve = Serve};
}
