// The merchant who accepts jade, feathers and badges instead of gold. Some goods can only be bought a few
// times.

#include "Support/At.h"
#include "Support/Format.h"
#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Boards.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

#include <numeric>

namespace {

// Runs a shop with six tabs, each with up to six kinds of payment, which are either balances in a
// purse or items from the bag. The tables of payments and offers drive both sides: StoreScript
// writes them out for the client, and Treasury uses them to answer its requests. A client can ask
// for limits, for what the hero has and for the sum of a shopping list, and then buy. Sell checks
// the whole list again before it changes anything. Purse and purchases are kept per character.
constexpr int Merchant = 910, Tabs = 6, Moneys = 6;
constexpr int StoreWindow = 228;

// The thing matters only for kind 2, where it is the number of the item to pay with. Other kinds
// are an index into the purse.
struct Money {
    int kind;
    std::uint32_t thing = 0;
};
constexpr int Thing = 2, Kinds = 11;
// One row per tab, one column per payment. A price belongs to the column in the same position,
// which is why tab 4 has empty columns: the prices 0, 2, 0, 0, 1 of 42305 mean two of item 46124
// and one of 45186. Kind 0 marks an unused column.
constexpr Money Pays[Tabs][Moneys] = {{{1}, {Thing, 40009}},
                                      {{3}, {4}, {5}},
                                      {{6}, {7}, {8}, {9}, {1}, {Thing, 40007}},
                                      {{0}, {Thing, 46124}, {0}, {0}, {Thing, 45186}},
                                      {{1}},
                                      {{3}}};

// The tab counts from 1, so its payments are in Pays[tab - 1]. most limits a single entry in a
// purchase, left the hero's purchases over time.
struct Offer {
    int tab;
    std::uint32_t ware;
    int most;
    // Empty means no limit, while 0 means sold out from the start, as with 30003.
    std::optional<int> left; // how many a hero can still buy
    std::array<int, Moneys> prices;
};
// Wishes and Dealings keep pointers to these elements, so the list must stay unchanged while the
// program runs.
const std::vector<Offer> Offers = {
    {1, 30001, 99, {}, {2}},
    {1, 30002, 5, {}, {3, 1}},
    {1, 42001, 10, 3, {10}},
    {1, 42101, 99, {}, {1}},
    {1, 14001, 1, 1, {60, 5}},
    {1, 30003, 20, 0, {4}},
    {1, 31001, 99, {}, {1}},
    {1, 31002, 99, {}, {2}},
    {1, 31003, 99, {}, {1, 1}},
    {2, 60001, 1, {}, {20, 5, 5}},
    {2, 43003, 9, {}, {0, 6}},
    {3, 10702, 1, 1, {11, 12, 13, 14, 15, 1}},
    {3, 42304, 20, {}, {0, 0, 3, 0, 2}},
    {4, 42305, 20, {}, {0, 2, 0, 0, 1}},
    {5, 20003, 1, {}, {900}},
    {6, 20153, 1, {}, {40}},
};

// Entry 0 must stay 0: it stands behind the unused columns, whose sum is 0 too, so they never
// count as missing. Entry 2 isn't read, because things are counted in the bag.
struct Dealings {
    // Amounts by kind of money.
    std::array<std::int64_t, Kinds + 1> purse{0, 120, 0, 80, 70, 60, 50, 40, 30, 20, 10, 5};
    std::map<const Offer*, int> bought;
};

struct Wish {
    const Offer* offer;
    int amount;
};

class Treasury {
public:
    // Each request has an answer with the next number: 70 brings 71, and so on up to 77. Three of
    // the handlers keep this, so the object must not move while the game can call them.
    explicit Treasury(Game& game) : m_game{game} {
        const auto on = [&game](int sub, auto does) { game.InWorld(140, sub, does); };
        on(70, [](Player& player, PacketReader) { TellLimits(player); });
        on(72, [this](Player& player, PacketReader in) { Reckon(player, in); });
        on(74, [this](Player& player, PacketReader in) { Sell(player, in); });
        on(76, [this](Player& player, PacketReader in) {
            const int tab = in.skip(4).u8();
            // Must stand before the table is used, since the tab comes from the packet. A wrong
            // one gets no answer.
            if (tab < 1 || tab > Tabs) return;
            PacketWriter held{140, 77};
            held.u32(Merchant).u8(static_cast<unsigned>(tab)).u8(0);
            for (const Money& money : Pays[tab - 1]) held.u64(static_cast<std::uint64_t>(Has(player, money)));
            player.Send(held);
        });
    }

private:
    static Dealings& Its(Player& player) { return player.character->Its<Dealings>(); }
    // May be called only for an offer with a limit, because left is read untested. The first look
    // at an offer creates its entry with 0 bought.
    static int Left(Player& player, const Offer& offer) { return *offer.left - Its(player).bought[&offer]; }

    static void TellLimits(Player& player) {
        for (int tab = 1; tab <= Tabs; ++tab) {
            // Collected first because the packet states the number of entries before the entries.
            // Tabs without limits send nothing, so there are two packets: three wares for tab 1
            // and one for tab 3.
            std::vector<const Offer*> limited;
            for (const Offer& offer : Offers)
                if (offer.tab == tab && offer.left) limited.push_back(&offer);
            if (limited.empty()) continue;
            PacketWriter limits{140, 71};
            limits.u32(Merchant).u8(static_cast<unsigned>(tab)).u8(0).u8(limited.size());
            for (const Offer* offer : limited)
                limits.u32(offer->ware).u16(static_cast<unsigned>(Left(player, *offer)));
            player.Send(limits);
        }
    }

    std::int64_t Has(Player& player, const Money& money) {
        if (money.kind != Thing) return At(Its(player).purse, money.kind);
        std::int64_t things = 0;
        // Adds up all stacks in the bag; goods kept elsewhere can't pay.
        for (const Holding& what : BelongingsOf(m_game, *player.character).all())
            if (what.place == Holding::Inventory && what.ware->number == money.thing) things += what.amount;
        return things;
    }

    // Gets its own copy of the reader and returns the tab through the reference. A ware that isn't
    // on that tab is dropped, so the list may be shorter than the request, and it is empty for a
    // tab that doesn't exist.
    static std::vector<Wish> Read(PacketReader in, int& tab) {
        std::vector<Wish> wishes;
        tab = in.skip(4).u8();
        for (auto entry : in.entries(in.u8(), 6)) {
            const auto ware = entry.u32();
            const int amount = entry.u16();
            for (const Offer& offer : Offers)
                if (offer.tab == tab && offer.ware == ware) wishes.push_back({&offer, amount});
        }
        return wishes;
    }
    // Sums one column in 64 bits, because amounts aren't limited yet when Reckon asks. 255 entries
    // of 65,535 pieces at 900 would come to about 15 billion.
    static std::int64_t Sum(const std::vector<Wish>& wishes, std::size_t money) {
        return std::accumulate(wishes.begin(), wishes.end(), std::int64_t{}, [=](auto sum, const Wish& wish) {
            return sum + std::int64_t{wish.offer->prices[money]} * wish.amount;
        });
    }

    void Reckon(Player& player, PacketReader in) {
        int tab = 0;
        const auto wishes = Read(in, tab);
        // Read doesn't refuse a wrong tab, so it must be caught before Pays is indexed.
        if (tab < 1 || tab > Tabs) return;
        unsigned missing = 0;
        PacketWriter sums{140, 73};
        // Holds the pairs back until the loop is done, as the byte with the missing columns goes
        // out before them.
        std::vector<std::int64_t> values;
        for (std::size_t i = 0; i < Moneys; ++i) {
            const auto sum = Sum(wishes, i), has = Has(player, Pays[tab - 1][i]);
            // One bit per column. A single 14001 costs 60 of kind 1 and 5 pieces of 40009; a hero
            // with 120 in the purse and none of the items gets 2, the bit of the second column.
            if (sum > has) missing |= 1U << i;
            values.insert(values.end(), {sum, has});
        }
        sums.u32(Merchant).u8(static_cast<unsigned>(tab)).u8(missing);
        for (const auto value : values) sums.u64(static_cast<std::uint64_t>(value));
        player.Send(sums);
    }

    void Sell(Player& player, PacketReader in) {
        int tab = 0;
        const auto wishes = Read(in, tab);
        std::vector<Holding> goods;
        // An empty list is refused, and this also protects the table: a wrong tab has no wishes,
        // so the loop below doesn't run and Pays isn't indexed with it.
        bool sells = !wishes.empty();
        for (std::size_t i = 0; sells && i < Moneys; ++i)
            sells = Sum(wishes, i) <= Has(player, Pays[tab - 1][i]);
        for (const auto& [offer, amount] : wishes) {
            // Left is asked only if there is a limit, as it needs one.
            sells = sells && amount <= offer->most && (!offer->left || amount <= Left(player, *offer));
            goods.push_back({.ware = &FindWare(offer->ware), .amount = amount});
        }
        // All goods are tested together, while the payment is still in the bag. Room that the
        // payment would free isn't counted.
        sells = sells && CanCarry(m_game, player, goods);
        // The last byte is 0 for a sale and 1 for a refusal. The answer goes out before any of the
        // changes.
        player.Send(PacketWriter{140, 75}.u32(Merchant).u8(static_cast<unsigned>(tab)).u8(!sells));
        if (!sells) return;
        for (std::size_t i = 0; i < Moneys; ++i) Take(player, Pays[tab - 1][i], Sum(wishes, i));
        for (const auto& [offer, amount] : wishes) {
            // Counted for offers without a limit too, though only Left reads it.
            Its(player).bought[offer] += amount;
            HandOver(m_game, player, FindWare(offer->ware), amount);
        }
    }

    // For items it goes from stack to stack until the sum is used up: 5 out of stacks of 3 and 4
    // are taken as 3 and then 2. Sell has already made sure that there is enough.
    void Take(Player& player, const Money& money, std::int64_t sum) {
        if (money.kind != Thing) {
            At(Its(player).purse, money.kind) -= sum;
            return;
        }
        Belongings& books = BelongingsOf(m_game, *player.character);
        // A copy, because books.Take changes the belongings during the loop.
        for (const Holding what : std::vector{books.all()}) {
            if (sum == 0 || what.place != Holding::Inventory || what.ware->number != money.thing) continue;
            const int part = static_cast<int>(std::min<std::int64_t>(sum, what.amount));
            const auto spent = books.Take(what.id, Holding::Inventory, part);
            // If the books refuse, the sum stays as it was and the next stack is tried.
            if (!spent) continue;
            sum -= part;
            TellSpent(m_game, player, *spent);
        }
    }

    Game& m_game;
};

std::string StoreScript() {
    std::string script = "#secret_money\n";
    for (const auto& [kind, name] : std::initializer_list<std::pair<int, const char*>>{{1, "玉佩"},
                                                                                       {2, "物品"},
                                                                                       {3, "青羽"},
                                                                                       {4, "赤羽"},
                                                                                       {5, "白羽"},
                                                                                       {6, "木牌"},
                                                                                       {7, "铜牌"},
                                                                                       {8, "银牌"},
                                                                                       {9, "金牌"},
                                                                                       {10, "虎符"},
                                                                                       {11, "龙符"}})
        script += Sprintf("%d %s %s\n", kind, name, name);
    script += "#secret_shop_money\n";
    for (int tab = 0; tab < Tabs; ++tab) {
        script += Sprintf("%d %d", Merchant, tab + 1);
        // All six columns are written, the unused ones as 0 0, so that the positions keep matching
        // the prices.
        for (const auto& [kind, thing] : Pays[tab]) script += Sprintf(" %d %d", kind, thing);
        script += "\n";
    }
    script += "#secret_shop_item\n";
    for (const Offer& offer : Offers) {
        // The flag before the limit tells no limit from sold out: 30001 gets 0 0, but 30003 gets 1
        // 0.
        script += Sprintf("%d %d %d %d %d %d", Merchant, offer.tab, offer.ware, offer.left ? 1 : 0,
                          offer.left.value_or(0), offer.most);
        for (const int price : offer.prices) script += Sprintf(" %d", price);
        script += "\n";
    }
    script += "#secret_shop_name\n";
    // This section counts the tabs from 0, unlike the two above, which count from 1.
    for (int tab = 0; const char* name : {"药品", "珍宝", "盔甲", "经脉", "名剑", "宝刀"})
        script += Sprintf("%d %d %s\n", Merchant, tab++, name);
    script += "#secret_item_info\n30001 - 行走江湖的常备良药。<br>每次恢复一点体力。\n"
              "14001 - 庆典时穿的衣裳。<br><br>谁见了都要多看两眼。\n";
    return script;
}

Image Stored32(Art::Picture picture) { return {std::move(picture), Stored::Blended}; }

// Backgrounds, buttons and boxes, then the icons for money.
ByteWriter StorePictures() {
    using Art::Sign;
    // Fills all 42 places with a small panel first. Numbers that aren't set below, such as 1 and
    // 5, keep it, so the later ones stay in position.
    ImageGroup sheet(42, Stored32(Art::DrawPanel({8, 8})));
    // Puts the drawn faces into the listed places, the first face into the first number. {7, 6, 4}
    // therefore runs backwards, and a list of two leaves the other faces out.
    const auto faces = [&sheet](std::initializer_list<std::size_t> numbers, const Art::ButtonFaces& drawn) {
        for (std::size_t face = 0; const std::size_t number : numbers)
            sheet[number] = Stored32(drawn[face++]);
    };
    faces({7, 6, 4}, Art::DrawButton({18, 18}, Sign::Left));
    faces({3, 2, 0}, Art::DrawButton({18, 18}, Sign::Right));
    faces({8, 9, 10}, Art::DrawButton({100, 30}));
    faces({12, 13, 14}, Art::DrawButton({138, 24}));
    faces({20, 21, 22}, Art::DrawTab({120, 26}));
    faces({23, 24, 25}, Art::DrawButton({52, 24}));
    faces({35, 36, 37}, Art::DrawButton({18, 18}, Sign::Close));
    faces({38, 39}, Art::DrawButton({12, 12}, Sign::Minus));
    faces({40, 41}, Art::DrawButton({12, 12}, Sign::Plus));
    sheet[26] = Board({300, 376}, {{14, 82, 274, 358}}, {});
    sheet[27] = Board({462, 252}, {{36, 90, 146, 200}, {166, 82, 446, 236}}, {});
    sheet[28] = Board({800, 460}, {{202, 50, 336, 73}, {366, 424, 434, 444}}, {});
    sheet[29] = Board({550, 290}, {{14, 70, 216, 208}, {224, 70, 536, 208}}, {});
    sheet[30] = Board({260, 122}, {}, {});
    sheet[31] = Stored32(Art::DrawCheckBox(15, true)[2]);
    sheet[32] = Stored32(Art::DrawCheckBox(15, false)[0]);
    sheet[33] = Stored32(Art::DrawPanel({130, 162}));
    sheet[34] = Stored32(Art::DrawPanel({118, 48}));
    ImageGroup moneys;
    using enum Art::ItemShape;
    // In the order of the kinds, so kind 1 is the first icon. The names in StoreScript and in text
    // 556 follow the same order.
    constexpr Art::Item shapes[Kinds] = {
        {Pendant, 0x58B070, 0xE8E0C0}, {Pouch, 0x8A5A2C, 0xD8B060}, {Leaf, 0x4098A0, 0xC0F0F0},
        {Leaf, 0xB03028, 0xF0C0A0},    {Leaf, 0xD8D8D0, 0xFFFFFF},  {Token, 0x8A5A2C, 0xD8B060},
        {Token, 0xA86838, 0xE8B080},   {Token, 0xA0A8B0, 0xE0E8F0}, {Token, 0xD0A030, 0xFFE890},
        {Charm, 0xC07828, 0xF0D080},   {Charm, 0x3050A0, 0xA0C0F0}};
    for (const Art::Item& shape : shapes) moneys.push_back(Stored32(Art::DrawItem(shape, 34)));
    return GroupedImages(std::array{sheet, moneys});
}

} // namespace

// The errand opens the window with tab-independent numbers only; the contents come from the script
// and from Treasury's answers.
Subject Merchants() {
    return {.ground = Corner::Merchant,
            .people = {{.looks = {Merchant, Merchant, Art::Dweller::Merchant, "珍宝商人"},
                        .greeting = "金子我不收，玉佩羽毛都行。",
                        .errands = {{9'101, "看看珍宝",
                                     [](Game&, Player& player) { OpenWindow(player, StoreWindow, 1); }}},
                        .onMap = true}},
            .texts = {{556,
                       {"名称",
                        "",
                        "我的货币",
                        "购买",
                        "确定要购买吗？",
                        "请核对清单。",
                        "按清单购买？",
                        "购物清单",
                        "物品",
                        "货币",
                        "需要",
                        "",
                        "确定",
                        "取消",
                        "拥有",
                        "图标",
                        "数量",
                        "详细说明",
                        "搜索",
                        "玉佩",
                        "",
                        "青羽",
                        "赤羽",
                        "白羽",
                        "木牌",
                        "铜牌",
                        "银牌",
                        "金牌",
                        "虎符",
                        "龙符",
                        "限购",
                        "请先选择物品。",
                        "已经没有更多了。",
                        "不够：%s",
                        "请减少数量。",
                        "一次最多买十种物品。",
                        "已售完",
                        "一次最多买%d件。",
                        "数量已改。"},
                       6}},
            .tables = StoreScript(),
            .pictures = {{"data\\inter\\new_store_ui.dat", StorePictures}},
            .serve = [](Game& game) {
                game.Its<Treasury>(game);
                // For players who don't want to walk there.
                LocalsOf(game).OnWish("/merchant", [&game](Local&, Player& player) {
                    const Spot his = Corner::Merchant;
                    // Puts the hero diagonally beside the corner's own cell and not onto it.
                    Bring(game, *player.character, {his.zone, his.cell + Point{-1, 1}});
                });
            }};
}
