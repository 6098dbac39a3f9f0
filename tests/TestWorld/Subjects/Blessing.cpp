// The blessing, with points for four effects. The server refuses the fourth effect, so that refusals can be
// tested.

#include "TestWorld/Boards.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Servers/Wallet.h"
#include "TestWorld/Subject.h"

#include <numeric>

namespace {

// The tables below repeat both limits: providence_set has rows for effects 1 to 4 with up to 5
// points each, so a change here needs matching rows there.
constexpr int Effects = 4, Most = 5;

struct BlessingHeld {
    int level = 7, experience = 640;
    std::array<int, Effects> points{2, 1, 0, 0};
    // Worked out on each call and not stored, so it can't drift from the points: at the start 7 -
    // (2 + 1) = 4. Spend compares the result as unsigned and so needs it to be zero or more.
    int Free() const { return level - std::accumulate(points.begin(), points.end(), 0); }
};

void Tell(Player& player) {
    const auto& own = player.character->Its<BlessingHeld>();
    PacketWriter info{18, 2};
    info.u32(own.level).u32(own.experience).u32(own.Free());
    for (const int points : own.points) info.u32(points);
    player.Send(info);
}

void Spend(Player& player, PacketReader in) {
    auto& own = player.character->Its<BlessingHeld>();
    const auto effect = in.u32(), points = in.u32();
    // The effect is checked before it serves as a 1-based index, so 0 never reaches the array.
    // With 2 points in effect 1 and 4 free, adding 3 gives 5 and passes, while adding 4 gives 6
    // and is refused.
    const bool may = effect >= 1 && effect < Effects && points <= static_cast<unsigned>(own.Free()) &&
                     own.points[effect - 1] + static_cast<int>(points) <= Most;
    if (may) own.points[effect - 1] += static_cast<int>(points);
    // The verdict goes back for refusals too. The new totals aren't part of it; they go out
    // through Tell.
    player.Send(PacketWriter{18, 4}.u32(may));
}

// Each point costs a piece of jade and some money.
void Reset(Game& game, Player& player) {
    constexpr std::uint32_t jadeWare = 40009, price = 100;
    auto& own = player.character->Its<BlessingHeld>();
    auto& gold = player.character->Its<Wallet>().gold;
    // Level less free points is the sum already given out: 3 at the start, so the price is 3 jade
    // and 300 money. It has to be taken before the points are cleared.
    const int spent = own.level - own.Free();
    Belongings& books = BelongingsOf(game, *player.character);
    const Holding* jade = books.FindLike(Holding::Inventory, {.ware = &FindWare(jadeWare)});
    // This one holding must cover the whole amount; other stacks aren't added up. A refusal
    // changes nothing and sends nothing.
    if (!jade || jade->amount < spent || gold < price * static_cast<unsigned>(spent)) return;
    if (const auto taken = books.Take(jade->id, Holding::Inventory, spent)) TellSpent(game, player, *taken);
    gold -= price * static_cast<unsigned>(spent);
    TellWallet(player);
    own.points = {};
    Tell(player);
}

// Rows of providence_set are effect, points and value. In providence_open_effect the last column
// picks a row of #message: effect 3 opens at level 3 with text 103.
constexpr std::string_view Tables = R"(
#message
3 你还太年轻，到了十级再来接受祝福。
101 第一级起可以加攻击。
102 第一级起可以加防御。
103 第三级起可以加生命。
104 第五级起可以加内力。

#providence_set
1 0 0
1 1 150
1 2 300
1 3 450
1 4 600
1 5 800
2 1 10
2 2 20
2 3 30
2 4 40
2 5 60
3 1 50
3 2 100
3 3 150
3 4 200
3 5 300
4 1 40
4 2 80
4 3 120
4 4 160
4 5 200

#providence_open_effect
1 1 1 101
2 1 1 102
3 3 1 103
4 5 1 104

#providence_exp
1 0
7 700
8 1000
9 1500
)";

ByteWriter Boards() {
    // These are edges, not sizes: 218 leaves a margin of 12 on a board 230 wide.
    std::vector<Rect> hollows{
        {70, 75, 218, 95}, {70, 97, 124, 115}, {12, 160, 218, 296}, {12, 326, 218, 410}};
    const auto plain = [](const Art::Picture& picture) { return Image{picture, Stored::Blended}; };
    ImageGroup buttons;
    // Each button adds three faces in a row, so the minus starts at index 3 and the plus at 6.
    for (const auto& faces : {Art::DrawButton({90, 24}), Art::DrawButton({24, 24}, Art::Sign::Minus),
                              Art::DrawButton({18, 18}, Art::Sign::Plus)})
        for (std::size_t face = 0; face < 3; ++face) buttons.push_back(plain(faces[face]));
    return GroupedImages(std::array{
        ImageGroup{Board({230, 460}, hollows, {}), Board({250, 230}, {{10, 60, 240, 196}}, {})}, buttons});
}

} // namespace

Subject Blessing() {
    return {.texts = {{323, {"收回点数", "人物", "祝福"}, 30},
                      {618,
                       {"祝福", "说明", "规则", "等级", "点数", "", "效果", "点数", "数值", "得到的祝福",
                        "收回点数需要%d个%s\n和%s文。", "收回点数需要%d个%s。", "收回点数需要%s文。",
                        "还不能选这个祝福。", "这个祝福已经满了。", "没有点数了。"}},
                      {622, {"", "攻击", "防御", "生命", "内力"}}},
            .tables = std::string{Tables},
            .pictures = {{"data\\inter\\DivineMain.dat", Boards}},
            .serve = [](Game& game) {
                game.InWorld(18, 1, [](Player& player, PacketReader) { Tell(player); });
                game.InWorld(18, 3, [](Player& player, PacketReader in) { Spend(player, in); });
                game.InWorld(18, 5, [&game](Player& player, PacketReader) { Reset(game, player); });
            }};
}
