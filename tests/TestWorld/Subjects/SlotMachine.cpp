// A slot machine on the fairground. WriteSlotMachine.cpp has the pictures of its window.

#include "Support/TextCode.h"
#include "TestWorld/ArtCarpenter.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

namespace {

// Nothing is also the number of entries in Prizes, one past the last index. Draw uses it as the
// limit for chance, so a new prize needs a higher Nothing.
constexpr int Main = 72, Nothing = 15;
constexpr std::uint64_t Stake = 50;
// The numbers are places in text 379, counted from 0: 1 is too little gold, 7 no more games today,
// and NoRoom becomes 8, the full bag.
enum Error { TooPoor = 1, UsedUp = 7, NoRoom };

struct Prize {
    std::uint32_t ware; // 0: gold
    int amount;
};
// A result is an index into this list, and the lines of text 378 follow the same order. Entry 0 is
// the greatest prize.
constexpr Prize Prizes[] = {{0, 2000},  {42001, 3}, {30003, 5}, {30002, 5}, {20002, 1},
                            {30005, 5}, {31003, 9}, {31001, 9}, {42101, 1}, {30017, 2},
                            {42201, 1}, {30006, 3}, {10702, 1}, {40006, 9}, {40002, 5}};

struct GambleBooks {
    // 0 means that no game has begun, and Turn then does nothing.
    int mode = 0;
    // Empty means that no turn is open. A lost turn holds Nothing instead, so it too must be
    // closed by Pay before the next one.
    std::optional<int> won; // what the turning reels will show
    int turns = 0;
};

void Begin(Player& player, int mode) {
    // Starts afresh: the turns count from 0 again, so the three fixed results come again, and a
    // prize not yet collected is dropped.
    player.character->Its<GambleBooks>() = {.mode = mode, .won = {}, .turns = 0};
    player.Send(PacketWriter{85, 152}.text(
        FromUtf8(mode == 1 ? "每次五十文，三个一样就赢。\n祝你好运！" : "今天过节，奖品加倍！\n每次五十文。"),
        122));
    player.Send(PacketWriter{Main, 1}.u8(mode));
}

// Everybody loses the first game, wins the second and gets the greatest prize in the third. After that chance
// decides.
int Draw(Game& game, int turn) {
    constexpr int first[] = {Nothing, 1, 0};
    // The turn counts from 0: turn 0 gives Nothing, turn 1 entry 1 and turn 2 entry 0, the gold.
    if (turn < static_cast<int>(std::size(first))) return first[turn];
    // Half of the turns lose. The others choose among all 15 prizes, so each one comes about once
    // in 30 turns.
    return game.chance.Below(2) == 0 ? Nothing : game.chance.Below(Nothing);
}

void Turn(Game& game, Player& player) {
    auto& books = player.character->Its<GambleBooks>();
    auto& wallet = player.character->Its<Wallet>();
    // While a result waits for Pay, another request is ignored, so it neither costs a stake nor
    // replaces the result.
    if (books.mode == 0 || books.won) return;
    const auto refuse = [&](Error why) { player.Send(PacketWriter{Main, 9}.u8(why)); };
    // Both refusals come before the stake is taken. The test of the gold also keeps the unsigned
    // subtraction below from wrapping round.
    if (BelongingsOf(game, *player.character).IsFull()) return refuse(NoRoom);
    if (wallet.gold < Stake) return refuse(TooPoor);
    wallet.gold -= Stake;
    TellWallet(player);
    // Draw gets the count from before this turn. The result is kept in the book as well, because
    // Pay hands out the prize only when the client asks for it.
    const int result = *(books.won = Draw(game, books.turns++));
    if (result != Nothing) {
        const auto& [ware, amount] = Prizes[result];
        const std::string name = ware == 0 ? FromUtf8("金币") : FindWare(ware).name;
        // The name and amount go out before the result. The line for gold counts bags, so 2000
        // gold is sent as 20; the full number wouldn't fit in a byte.
        player.Send(PacketWriter{Main, 8}.chars(name, name.size()).u8(0).u8(ware == 0 ? 20 : amount));
    }
    player.Send(PacketWriter{Main, 3}.u8(result));
}

void Pay(Game& game, Player& player) {
    auto& books = player.character->Its<GambleBooks>();
    // Taking the result out of the book closes the turn, so a second request finds nothing and
    // pays nothing. The client gets its answer in both cases.
    const int result = std::exchange(books.won, {}).value_or(Nothing);
    player.Send(PacketWriter{Main, 5}.u8(0));
    if (result == Nothing) return;
    const auto [ware, amount] = Prizes[result];
    if (ware == 0) {
        player.character->Its<Wallet>().gold += static_cast<std::uint64_t>(amount);
        return TellWallet(player);
    }
    const Ware& won = FindWare(ware);
    // A ware that isn't counted is handed over once, whatever its entry says.
    HandOver(game, player, won, won.counted() ? amount : 1);
}

void Serve(Game& game) {
    game.InWorld(Main, 2, [&game](Player& player, PacketReader) { Turn(game, player); });
    game.InWorld(Main, 4, [&game](Player& player, PacketReader) { Pay(game, player); });
    game.InWorld(Main, 6, [](Player& player, PacketReader) {
        // Leaving clears the whole book. The mode is 0 again, so no turn works until Begin, and an
        // open prize is lost, as text 440 warns.
        player.character->Its<GambleBooks>() = {};
        player.Send({Main, 7});
    });
}

// The pairs of numbers in a slab are its limits from side to side, from front to back and from
// bottom to top. The front has the negative numbers, and the body stands on the base at height 5.
Art::Figure Cabinet() {
    Art::Solid solid;
    Art::Carpenter make{solid};
    const auto glass = solid.look({.colour = Art::Rgb(0x1C0E0A), .shine = 0.6f});
    const auto lamp = solid.look({.colour = Art::Rgb(0xFFB040), .glow = 0.8f});
    constexpr std::uint32_t colours[] = {0xE3B660, 0xE0402A, 0x4FA6FF};
    make.slab(-21, 21, -12, 12, 0, 5, make.blocks);
    make.slab(-18, 18, -10, 10, 5, 58, make.red);
    make.slab(-15, 15, -11, -10, 30, 48, make.gilt);
    // The glass reaches 0.6 further forward than the gilt frame. Otherwise the frame would hide
    // it.
    make.slab(-13.5f, 13.5f, -11.6f, -10, 31.5f, 46.5f, glass);
    // The reels sit at -8.7, 0 and 8.7 from side to side, just in front of the glass.
    for (int reel = 0; reel < 3; ++reel)
        solid.ball(Art::Shift({-8.7f + 8.7f * static_cast<float>(reel), -12, 39}), {3.2f, 1, 3.2f},
                   solid.look({.colour = Art::Rgb(colours[reel]), .glow = 0.4f}));
    make.slab(-12, 12, -15, -10, 16, 20, make.gilt); // the tray
    solid.limb({18, 0, 30}, {25, -3, 44}, 1.2f, 1.2f, make.gilt);
    solid.ball(Art::Shift({25, -3, 46}), {3, 3, 3},
               solid.look({.colour = Art::Rgb(0xE0402A), .shine = 0.6f}));
    make.roof({0, 0, 58}, 25, 17, 14, Art::Rgb(0x2E6A58), 0.5f, false);
    solid.ball(Art::Shift({0, 0, 77}), {4, 4, 4}, lamp);
    // One direction with one picture: the machine never moves. The figure takes the same motion
    // twice.
    const Art::Motion still{.directions = 1, .sequence = {0}, .pictures = {solid.draw({.turn = -0.35f})}};
    return {{-24, -76, 24, 8}, {still, still}};
}

} // namespace

// Text 378 has the 15 prizes twice, first for the usual game and then for the festival, both in
// the order of Prizes. A change in that list needs a change in both halves.
Subject SlotMachine() {
    return {.ground = Corner::Fair,
            .people = {{.looks = {960, 960, Art::Dweller::Trunk, "财神机"},
                        .at = {{0, 15}},
                        .greeting = "叮叮当当！",
                        .errands = {{2'241, "玩一次", [](Game&, Player& player) { Begin(player, 1); }},
                                    {2'242, "节日大奖", [](Game&, Player& player) { Begin(player, 3); }}},
                        .draw = Cabinet}},
            .texts = {{378, {"财神到！你赢了%s，一共%d袋！", "三颗宝石！你得到%s %d个。",
                             "三颗红心！你得到%s %d个。",    "三个葫芦！你得到%s %d个。",
                             "三把宝剑！你得到%s %d把。",    "三颗仙丹！你得到%s %d个。",
                             "三杯清茶！你得到%s %d杯。",    "三个馒头！你得到%s %d个。",
                             "三本秘籍！你得到%s %d个。",    "三道灵符！你得到%s %d张。",
                             "三块令牌！你得到%s %d个。",    "三朵蘑菇！你得到%s %d个。",
                             "三枚戒指！你得到%s %d个。",    "三片竹叶！你得到%s %d片。",
                             "三颗兽牙！你得到%s %d颗。",    "节日大奖！你赢了%s，一共%d袋！",
                             "节日宝石：%s %d个。",          "节日红心：%s %d个。",
                             "节日葫芦：%s %d个。",          "节日宝剑：%s %d把。",
                             "节日仙丹：%s %d个。",          "节日清茶：%s %d杯。",
                             "节日馒头：%s %d个。",          "节日秘籍：%s %d个。",
                             "节日灵符：%s %d张。",          "节日令牌：%s %d个。",
                             "节日蘑菇：%s %d个。",          "节日戒指：%s %d个。",
                             "节日竹叶：%s %d片。",          "节日兽牙：%s %d颗。"}},
                      {379,
                       {"", "金币不够，转不动。", "", "", "", "", "", "今天不能再玩了。",
                        "背包满了，放不下奖品。"}},
                      {440, {"现在走，这一次的奖品就没有了。", "要离开吗？"}}},
            .serve = Serve};
}
