// An old man in the village owns a chest that nobody could open yet. He gives a few keys to everybody who
// asks.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Boards.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

using Art::DrawButton, Art::Ink, Art::Rgb;

namespace {

// Plays a game of three reels for keys and pays out wares, and draws the pictures of its window.
// Open sends the client the number of keys, and each turn the client then asks for runs Turn,
// which settles the outcome here, reports it and hands over the ware. Both work on the ChestBooks
// kept with the character, which carry an upgrade or a kept reel into the next turn. The kind of
// turn follows from these books and not from the sub-number of the request.
constexpr std::uint32_t Treasures[] = {30017, 42001, 42101, 31001}, GreatPrize = 10702; // a jade ring
constexpr Size Symbol{118, 110};

// upgraded and a kept other than 0 never occur together: Turn sets one and clears the other.
struct ChestBooks {
    int keys = 0;
    bool upgraded = false; // for the next turn
    int kept = 0;          // what the third reel still shows; not 0: the next turn is free
};

void Open(Game&, Player& player) {
    constexpr int given = 3;
    auto& books = player.character->Its<ChestBooks>();
    // A new set comes only when the last key is gone, so opening the chest again with one key left
    // still shows one.
    if (books.keys == 0) books.keys = given;
    books.kept = 0;
    player.Send(PacketWriter{85, 164}.u8(books.upgraded).u32(static_cast<std::uint64_t>(books.keys)));
}

// After a successful first turn the next one is for the great prize. After a failure the third reel stays,
// and the player can try again without a key, for the great prize as well.
void Turn(Game& game, Player& player, int slots) {
    constexpr int jackpot = 11;
    auto& books = player.character->Its<ChestBooks>();
    auto& bag = BelongingsOf(game, *player.character);
    // Each set bit is a slot with a key in it: slots 5 is binary 101 and costs two keys.
    const int used = std::popcount(static_cast<unsigned>(slots));
    // Must be read before upgraded is overwritten below, since the reply belongs to the turn that
    // was asked for.
    const int sub = books.upgraded ? 4 : 2;
    const bool isFree = books.kept > 0;
    // Refused before anything changes, so a full bag costs no key. A free turn skips the test of
    // the keys.
    if ((!isFree && (used == 0 || used > books.keys)) || bag.IsFull())
        return player.Send(PacketWriter{173, sub}.u8(255).upTo(16));
    if (!isFree) books.keys -= used;

    const bool wins = (books.upgraded || isFree) && game.chance.Below(2) == 0;
    const bool succeeds = !wins && !books.upgraded && used == 3;
    // With fewer than three keys the third reel shows 0, and a kept of 0 gives no free turn.
    const int luck = used < 3 ? 0 : game.chance.Below(succeeds ? 6 : 4);
    const int third = wins ? jackpot : isFree ? books.kept : luck;
    const std::uint32_t treasure = Treasures[game.chance.Below(static_cast<int>(std::size(Treasures)))];
    const Ware& ware = FindWare(wins ? GreatPrize : treasure);
    // Three keys on a plain paid turn always succeed and set upgraded. If the upgraded turn then
    // loses with a luck of 2, kept becomes 2 and the next turn is free.
    books.kept = succeeds || wins ? 0 : third;
    books.upgraded = succeeds;
    player.Send(PacketWriter{173, sub}
                    .u8(succeeds)
                    .u8(game.chance.Below(5))
                    .u8(game.chance.Below(5))
                    .u8(third)
                    .u32(ware.number)
                    .text(wins ? FromUtf8("黄金宝箱") : FromUtf8("青铜宝箱"), 32));
    HandOver(game, player, ware);
}

// A symbol on the reels.
Image Sign(const Art::Item& thing, std::uint32_t ground) {
    Art::Canvas canvas{Symbol};
    canvas.fill(Art::Everywhere(), [ground](float, float y) {
        const float middle = 1 - std::abs(y / Art::Height(Symbol) * 2 - 1);
        return Rgb(ground) * (0.55f + 0.5f * middle);
    });
    canvas.draw(Art::DrawItem(thing, 84), {17, 13});
    return {canvas.picture(), Stored::Blended};
}

Image Keyhole(std::uint32_t colour) {
    Art::Canvas canvas{Symbol};
    canvas.fill(Art::Everywhere(), Rgb(0x1A100C));
    canvas.fill(Art::Both(Art::Disc(59, 44, 18), Art::Outline({{50, 50}, {68, 50}, {76, 90}, {42, 90}})),
                Rgb(colour));
    return {canvas.picture(), Stored::Blended};
}

// A picture's place is its number: 0 to 10 the things, 11 to 13 the keyholes, 14 to 18 the worn
// things, 19 the great prize, 20 the board.
ByteWriter ChestPictures() {
    using enum Art::ItemShape;
    constexpr Art::ItemShape things[] = {Heart, Coins, Pills, Gourd, Gem, Bun, Tea, Charm, Book, Token, Fang};
    ImageGroup images;
    for (std::uint32_t colour = 0xD8432E; const auto thing : things) {
        images.push_back(Sign({thing, colour, 0xFFF0C0}, 0x4A3020));
        // The mask keeps the colour within 24 bits: 0xD8432E is followed by 0x63AF57.
        colour = (colour * 5 + 0x2A5F71) & 0xFFFFFF;
    }
    for (const std::uint32_t colour : {0xE3B660u, 0xA9AFBBu, 0xB9703Au}) images.push_back(Keyhole(colour));
    for (const auto thing : {Pouch, Ring, Necklace, Pendant, Cape})
        images.push_back(Sign({thing, 0x4F9B7E, 0xFFF0C0}, 0x203A4A));
    images.push_back(Sign({Ore, 0xF2B632, 0xFFF0B0}, 0x8A5A10)); // the great prize
    std::vector<Rect> hollows{{112, 26, 330, 48}, {336, 26, 446, 48}};
    // The hollows start at x 24, 169 and 314, each 6 larger than a symbol both ways.
    for (int reel = 0; reel < 3; ++reel)
        hollows.push_back(Rect::at({24 + 145 * reel, 93}, {Symbol.width + 6, Symbol.height + 6}));
    images.push_back(Board({472, 330}, hollows, {{U"旧箱子", {22, 28}, 16}}));
    return InterfaceImages(std::array{images});
}

ByteWriter Locks() {
    ImageGroup images;
    const auto key = DrawButton({44, 34}, Art::DrawMark(Art::Mark::Key, 22));
    for (const std::size_t face : {0, 2, 3}) images.push_back({key[face], Stored::Blended});
    return GroupedImages(std::array{images});
}

} // namespace

Subject OldChest() {
    return {.ground = Corner::SmallGames,
            .people = {{.looks = {821, 821, Art::Dweller::Elder, "守箱老人"},
                        .greeting = "这口箱子，谁也打不开。",
                        .errands = {{8'210, "打开旧箱子", Open}},
                        .onMap = true}},
            .texts = {{448,
                       {"第一锁", "第二锁", "第三锁", "金锁", "钥匙", "一口旧箱子", "里面有%d件宝物。",
                        "请先选第一把锁。", "请先选第二把锁。", "钥匙不够了。", "", "！是最大的宝物！"}}},
            .pictures = {{"data\\inter\\TreasureChestInter.dat", ChestPictures},
                         {"data\\inter\\TreasureChestBtn.dat", Locks}},
            .serve = [](Game& game) {
                for (const int sub : {1, 3})
                    game.InWorld(173, sub,
                                 [&game](Player& player, PacketReader in) { Turn(game, player, in.u8()); });
            }};
}
