// A girl on the fairground sells lucky bags. Whoever opens one finds one of its treasures.

#include "Support/At.h"
#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Boards.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Servers/Wares.h"
#include "TestWorld/Subject.h"

namespace {

// Sells three kinds of bag and turns an opened one into a random ware. Serve hooks Open into the
// game's list of use handlers; Open draws from the treasures listed under the bag's number, hands
// the ware over and reports the gain. Boards paints the pictures, and BoxSale ties seller, texts,
// item table, pictures and handler together. The bag numbers link these parts, and the table in
// BoxSale repeats them as plain digits, so a change must be made in both places.
constexpr std::uint32_t SmallBag = 43021, LargeBag = 43022, GoldenBag = 43023;
// WithBags draws entries from the front of this list, so their order decides which bags are seen,
// and its count must not exceed three.
const std::vector<ItemLook> Bags = {{SmallBag, {Art::ItemShape::Pouch, 0xC8352B, 0xE3B660}},
                                    {LargeBag, {Art::ItemShape::Pouch, 0x35548A, 0xE8E8F0}},
                                    {GoldenBag, {Art::ItemShape::Pouch, 0xE0A030, 0xD8432E}}};

struct Treasure {
    std::uint32_t bag, ware;
    int amount = 1;
};
constexpr Treasure Treasures[] = {
    {SmallBag, 30017},  {SmallBag, 42001},      {SmallBag, 31002, 4},   // a charm, a drink, roast chickens
    {LargeBag, 60001},  {LargeBag, 10601},      {LargeBag, 30003, 4},   // a lucky button, a cape, great pills
    {GoldenBag, 20004}, {GoldenBag, 40012, 10}, {GoldenBag, 30003, 60}, // a sword, apes' hearts, great pills
};

void Open(Game& game, Player& player, const Ware& bag) {
    std::vector<Treasure> inside;
    std::ranges::copy_if(Treasures, std::back_inserter(inside),
                         [&bag](const Treasure& treasure) { return treasure.bag == bag.number; });
    if (inside.empty()) return; // it is no lucky bag
    // Each entry is equally likely, whatever its amount; listing one twice would double its
    // chance. A golden bag leaves three entries, and a draw of 1 gives ten of ware 40012.
    const Treasure& treasure = At(inside, game.chance.Below(static_cast<int>(inside.size())));
    const Ware& found = FindWare(treasure.ware);
    HandOver(game, player, found, treasure.amount);
    TellGain(game, *player.character, found, treasure.amount);
}

void Serve(Game& game) {
    // The handler holds a reference to the game that stores it, so the game must stay at the same
    // address.
    game.used.push_back([&game](Player& player, const Ware& ware) { Open(game, player, ware); });
}

Image WithBags(Size size, const std::vector<Rect>& hollows, const std::vector<Caption>& captions, Point at,
               int side, std::size_t count) {
    Art::Canvas canvas{size};
    canvas.draw(Board(size, hollows, captions).picture, {});
    // With side 60 and a start at x 38, the bags stand at x 38, 112 and 186.
    for (std::size_t bag = 0; bag < count; ++bag)
        canvas.draw(Art::DrawItem(Bags[bag].item, side), at + Point{static_cast<int>(bag) * (side + 14), 0});
    return {canvas.picture()};
}

ByteWriter Boards() {
    std::vector<Rect> hollows{{64, 112, 186, 134}, {196, 112, 244, 134}};
    for (int row = 0; row < 3; ++row) {
        // The rows start at 136, 185 and 234; each is 46 high, which leaves a gap of 3.
        const int top = 136 + 49 * row;
        hollows.push_back(Rect::at({8, top}, {244, 46}));
        hollows.push_back(Rect::at({212, top + 5}, {36, 18}));
    }
    ImageGroup images{
        WithBags({250, 335}, {{14, 92, 236, 286}}, {}, {16, 24}, 56, 1),
        WithBags(
            {284, 374}, hollows,
            {{U"福袋", {122, 10}, 18}, {U"价钱", {20, 116}, 12}, {U"每种最多九百九十九个", {60, 300}, 12}},
            {38, 40}, 60, 3)};
    Art::Lettering letters;
    // Each face becomes an image of its own, so a button inserted earlier shifts the positions of
    // those after it.
    const auto add = [&images](const Art::ButtonFaces& faces) {
        for (const auto& face : faces) images.push_back({face});
    };
    add(Art::DrawButton({18, 18}, Art::Sign::Close));
    for (const auto* word : {U"看看", U"购买", U"算了"})
        add(Art::DrawButton({46, 24}, letters.draw(word, 14)));
    return ImageList(images);
}

} // namespace

Subject BoxSale() {
    // The prices 20, 100 and 1500 stand both in the seller's goods and in the table rows.
    return {
        .ground = Corner::Fair,
        .people = {{.looks = {318, 318, Art::Dweller::Villageress, "福袋姑娘"},
                    .at = {{6, 18}},
                    .greeting = "福袋！福袋！猜猜里面有什么？",
                    .sells = {{0, Pays::Gold, {{SmallBag, 20}, {LargeBag, 100}, {GoldenBag, 1'500}}}}}},
        .texts = {{296,
                   {"新年的福袋到了！", "只在庙会上卖。", "每个福袋里都有一件宝物，", "谁也不知道是哪一件。",
                    "袋子越贵，宝物越好。", "想买几个，就写几个。", "金币要带够，", "背包也要有空位。",
                    "放进 F7 那一格，按 F7 打开。", "要不要看看？", "客官，手气怎么样？"}}},
        .tables = R"(
#item_proto
43021 红福袋     4 28  1  0    1  0   0   20  0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
43022 蓝福袋     4 28  1  0    1  0   0  100  0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
43023 金福袋     4 28  1  0    1  0   0 1500  0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
)",
        .pictures = {{"data\\Event\\event_box_main.dat", Boards}},
        .items = Bags,
        .serve = Serve};
}
