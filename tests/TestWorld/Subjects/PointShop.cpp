// The shop that takes points: its server, its texts, and the library that holds them.

#include "Support/Format.h"
#include "Support/TextCode.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"
#include "TestWorld/TextLibrary.h"

#include <numeric>

using namespace std::chrono_literals;

namespace {

// Serves a shop where a player first collects an order and then pays for all of it with points.
// Requests come in under the sub-numbers that Serve registers, and answers start with 1 or with a
// Refusal. Order tests a single line and stores it in the PointAccount; Sell tests the whole
// order, takes the points and hands over the goods. Orders, purchases and sold counts all point
// into the constant Offers, which also supply the descriptions that WriteFiles puts into the data
// folder.
constexpr int Main = 7;

struct Offer {
    int part; // the page: 1 main, 4 beside it, 5 to 8 the others
    std::uint32_t ware;
    int price;
    // Both stay -1 for an offer without a limit, and the code tells the two kinds apart by most.
    // left is the stock at the start and never changes; purchases are counted in
    // PointAccount::sold.
    int left = -1, most = -1; // limited
    std::uint32_t board = 0;
};
std::vector<Offer> MakeOffers() {
    std::vector<Offer> offers;
    const auto add = [&offers](int part, std::initializer_list<std::uint32_t> wares, int price) {
        // The price rises before it is used, so the first ware already costs 35 more than the
        // number given: page 1 starts at 95, then 130, up to 340 for the eighth.
        for (const std::uint32_t ware : wares) offers.push_back({part, ware, price += 35});
    };
    add(1, {14001, 30001, 30003, 42001, 42101, 60001, 42301, 31003}, 60);
    add(4, {42303, 42201, 45001, 10702, 43003, 40009}, 20);
    add(5, {10051, 10052, 10101, 10102, 10103, 10201, 10302, 10501, 10601, 24001}, 300);
    add(6, {20001, 20002, 20003, 20004, 20051, 20052, 20053, 20101, 20102, 20151}, 400);
    add(7, {30002, 30004, 30005, 30006, 30017, 31001, 31002}, 5);
    add(8, {42304, 42305, 42306, 43001}, 90);
    offers.push_back({1, 14002, 900, 3, 20});
    offers.push_back({5, 25001, 1'200, 1, 5});
    offers.push_back({8, 60005, 50, 0, 100}); // sold out
    // Boards are numbered by position, once all offers are in the list. The 45 plain offers get
    // 1001 to 1045 and the limited ones 1046 to 1048, so inserting an offer renumbers those after
    // it.
    for (std::uint32_t board = 1001; Offer & offer : offers) offer.board = board++;
    return offers;
}
// Accounts keep pointers to these elements. They stay valid because the vector is constant and
// never moves its contents.
const std::vector<Offer> Offers = MakeOffers();

struct Ordered {
    const Offer* offer;
    int amount;
    // Names this line when the player removes it, so two lines for the same offer can be told
    // apart.
    std::uint32_t number;
};
struct Bought {
    const Offer* offer;
    int amount;
};
// Belongs to the account and not to the character. As sold is kept here too, one player's
// purchases don't reduce what another sees as left.
struct PointAccount {
    std::int64_t points = 6'000;
    std::uint32_t next = 1;
    std::vector<Ordered> order;
    std::vector<Bought> bought;
    std::map<const Offer*, int> sold;
};
enum Refusal { NotHere = -2, TooMany = -3, SoldOut = -4, TooPoor = -5, Unknown = -6, Limit = -7 };

PointAccount& Its(Player& player) { return player.account->Its<PointAccount>(); }
PacketWriter Yes(int sub) { return PacketWriter{Main, sub}.u8(1); }
// The negative reason travels as a byte: TooPoor, -5, is sent as 251.
PacketWriter No(int sub, Refusal why) { return PacketWriter{Main, sub}.u8(static_cast<std::uint8_t>(why)); }
// Needs an amount of at least 1, because a negative one would turn into a huge unsigned number.
// Order refuses those before it calls this.
std::uint64_t Price(const Offer& offer, int amount) {
    return static_cast<std::uint64_t>(offer.price) * static_cast<unsigned>(amount);
}
void TellPoints(Player& player) {
    player.Send(Yes(4).u64(static_cast<std::uint64_t>(Its(player).points)).u64(0));
}
// Closes every list, also an empty one, which then consists of this packet alone.
void EndList(Player& player, int part, int category = 0) {
    player.Send(Yes(18).u8(static_cast<unsigned>(part)).u8(static_cast<unsigned>(category)));
}

void Show(Player& player, const Offer& offer) {
    const bool limited = offer.most >= 0;
    PacketWriter item = Yes(limited ? 7 : 6);
    item.u8(1).u8(static_cast<unsigned>(offer.part)).u32(offer.board).u32(offer.ware);
    item.text(FindWare(offer.ware).name, 19).u64(static_cast<unsigned>(offer.price));
    if (limited) {
        // Looking up an offer that was never bought adds a count of 0, which does no harm. With 3
        // at the start and 2 bought, 1 is left.
        const int left = std::max(0, offer.left - Its(player).sold[&offer]);
        item.u8(1).text("2027-01-01", 22).text("2027-12-31", 22);
        item.u16(static_cast<unsigned>(left)).u16(static_cast<unsigned>(offer.most));
    }
    player.Send(item);
}

void ShowPage(Player& player, int category) {
    const auto show = [&player](auto wanted) {
        for (const Offer& offer : Offers)
            if (wanted(offer)) Show(player, offer);
    };
    const auto onPage = [&](int part) {
        show([part](const Offer& offer) { return offer.part == part && offer.most < 0; });
        EndList(player, part);
    };
    // Categories 1 to 4 are the pages 5 to 8 and show nothing limited. Category 0 sends pages 1
    // and 4 and then the limited offers; a number above 4 brings the limited offers only.
    if (category >= 1 && category <= 4) return onPage(category + 4);
    if (category == 0)
        for (const int part : {1, 4}) onPage(part);
    // Limited offers are left out of their own pages and gathered under part 3, whatever their
    // part says. ShowOrder reports them under 3 as well.
    show([](const Offer& offer) { return offer.most >= 0; });
    EndList(player, 3, category);
}

void ShowOrder(Player& player) {
    for (const auto& [offer, amount, number] : Its(player).order)
        player.Send(Yes(13)
                        .u32(number)
                        .u8(static_cast<unsigned>(offer->most < 0 ? offer->part : 3))
                        .u16(static_cast<unsigned>(amount))
                        .u32(offer->board)
                        .u32(offer->ware)
                        .u64(static_cast<unsigned>(offer->price))
                        .text(FindWare(offer->ware).name, 20));
    EndList(player, 13);
}

void Order(Player& player, PacketReader in) {
    PointAccount& account = Its(player);
    // The two reads happen from left to right, so the board comes first in the packet.
    const auto board = in.u32(), ware = in.u32();
    const int amount = in.i16();
    const auto offer = std::ranges::find(Offers, board, &Offer::board);
    const auto refuse = [&](Refusal why) { player.Send(No(15, why).u32(board).u32(ware)); };
    constexpr std::size_t most = 16;
    // The test for the end must come first, since the next one reads the offer. Board and ware
    // have to agree, or the player would get something other than what was asked for.
    if (offer == Offers.end() || offer->ware != ware || amount < 1) return refuse(Unknown);
    if (account.order.size() >= most) return refuse(Limit);
    // Tested before TooMany, so that an empty stock isn't reported as too large an amount. With 3
    // at the start and 1 bought, an amount of 3 is TooMany.
    if (offer->most >= 0 && account.sold[&*offer] >= offer->left) return refuse(SoldOut);
    if (offer->most >= 0 && amount > offer->left - account.sold[&*offer]) return refuse(TooMany);
    // Looks at this line alone; Sell compares the sum of all lines with the points.
    if (Price(*offer, amount) > static_cast<std::uint64_t>(account.points)) return refuse(TooPoor);
    account.order.push_back({&*offer, amount, account.next++});
    player.Send(Yes(15).u32(board).u32(ware));
}

void Sell(Game& game, Player& player) {
    PointAccount& account = Its(player);
    // The start value fixes the type of the sum. A plain 0 would add up in int.
    const auto total = std::accumulate(
        account.order.begin(), account.order.end(), std::uint64_t{},
        [](std::uint64_t sum, const Ordered& line) { return sum + Price(*line.offer, line.amount); });
    const auto refuse = [&player](Refusal why) {
        player.Send(No(21, why));
        player.Send(Yes(11).u8(1)); // the order stays open
    };
    if (total > static_cast<std::uint64_t>(account.points)) return refuse(TooPoor);
    std::vector<Holding> goods;
    for (const Ordered& line : account.order)
        goods.push_back({.ware = &FindWare(line.offer->ware), .amount = line.amount});
    // All goods are tested together before any points are taken, so an order is carried out as a
    // whole or not at all.
    if (!CanCarry(game, player, goods)) return refuse(Limit);
    // The total was compared with the points above, so they can't fall below zero, and the casts
    // to unsigned elsewhere rely on that.
    account.points -= static_cast<std::int64_t>(total);
    // Empties the order before the goods are handed over, while the loop goes on with the old
    // lines.
    for (const auto& [offer, amount, number] : std::exchange(account.order, {})) {
        account.bought.push_back({offer, amount});
        account.sold[offer] += amount;
        HandOver(game, player, FindWare(offer->ware), amount);
    }
    TellPoints(player);
    player.Send(Yes(19));
}

void ShowBought(Player& player) {
    // The hours are made up from the position in the list: the first purchase shows 10:00, the
    // fourteenth 23:00, the fifteenth 0:00.
    for (int hour = 10; const auto& [offer, amount] : Its(player).bought)
        player.Send(Yes(10)
                        .u8(1)
                        .text(player.character->name, 13)
                        .u16(static_cast<unsigned>(amount))
                        .u32(offer->board)
                        .u32(offer->ware)
                        .u64(Price(*offer, amount))
                        .text(Sprintf("2027-01-01 %d:00", hour++ % 24), 20)
                        .text(FindWare(offer->ware).name, 20));
    EndList(player, 10);
}

void Serve(Game& game) {
    const auto on = [&game](int sub, auto does) { game.InWorld(Main, sub, does); };
    on(1, [](Player& player, PacketReader) {
        player.Send(Yes(2));
        player.Send(Yes(8).text(FromUtf8("新春庆典：限量时装正在热卖！\n每位玩家赠送六千点。"), 90));
    });
    on(3, [](Player& player, PacketReader) { TellPoints(player); });
    on(5, [](Player& player, PacketReader in) { ShowPage(player, in.u8()); });
    on(9, [](Player& player, PacketReader) { ShowBought(player); });
    on(12, [](Player& player, PacketReader) { ShowOrder(player); });
    on(14, [](Player& player, PacketReader in) { Order(player, in); });
    on(16, [&game](Player& player, PacketReader) { Sell(game, player); });
    on(17, [](Player& player, PacketReader) { Its(player).order.clear(); });
    on(20, [](Player& player, PacketReader in) {
        // The number is read once, when the lambda is made. Reading it inside the body would take
        // a new value from the packet for each line.
        std::erase_if(Its(player).order,
                      [number = in.u32()](const Ordered& line) { return line.number == number; });
        ShowOrder(player);
    });
    // The order outlives the visit because it lies with the account, so a player who comes back is
    // told again that it waits.
    game.entered.push_back([](Player& player) {
        if (!Its(player).order.empty()) player.Send(Yes(11).u8(1));
    });
}

// By their numbers.
const std::map<int, std::u16string> Words = {
    {1, u"点数"},
    {3, u"现有"},
    {5, u"合计"},
    {6, u"数量"},
    {7, u"剩余"},
    {8, u"点数不足。\n请先充值。"},
    {9, u"已放入购物车。"},
    {10, u"购物说明"},
    {11, u"在这里可以用点数购买物品。"},
    {12, u"先选择物品，再按“购买”。"},
    {13, u"下单之后，屏幕右上角会有标志闪动。\n请在五分钟内确认订单。"},
    {14, u"限量物品不能放入购物车。"},
    {18, u"价格"},
    {19, u"种类"},
    {20, u"效果"},
    {21, u"期限"},
    {22, u"说明"},
    {23, u"销售期"},
    {24, u"剩余"},
    {25, u"已售完"},
    {26, u"%d件"},
    {27, u"推荐"},
    {28, u"热卖"},
    {29, u"角色"},
    {30, u"道具"},
    {31, u"药品"},
    {32, u"杂货"},
    {33, u"限量"},
    {34, u"已购买"},
    {48, u"今日推荐"},
    {50, u"热卖排行"},
    {51, u"排序："},
    {52, u"价格从高到低"},
    {53, u"价格从低到高"},
    {54, u"名称"},
    {55, u"状态"},
    {56, u"数量"},
    {57, u"日期"},
    {58, u"种类"},
    {59, u"单价"},
    {60, u"小计"},
    {61, u"序号"},
    {62, u"物品"},
    {63, u"价格"},
    {64, u"订单等待确认：请点这里"},
    {65, u"物品"},
    {66, u"此处不能购物。"},
    {67, u"商城暂时关闭。\n请稍后再来。"},
    {68, u"已下单。\n请点右上角的标志\n确认。"},
    {69, u"剩余数量不足。"},
    {70, u"已售完。"},
    {71, u"点数不足。"},
    {72, u"没有这件物品。"},
    {73, u"购买成功！"},
    {74, u"订单已取消。"},
    {75, u"购物车已满。"},
    {76, u"已达购买上限。"},
};

// One line for each offer, its five fields separated by tabs. A line break within a field has to
// be written as <br>, because a real one would end the entry.
ByteWriter Descriptions() {
    std::string text;
    for (const Offer& offer : Offers)
        text += Sprintf("%d\t%s\t%s\t%s\t%s\n", offer.ware, FindWare(offer.ware).name,
                        FromUtf8("商城专卖<br>不可转让"), FromUtf8("永久"),
                        FromUtf8("购买之后会直接放入背包。<br>背包满时请先整理。"));
    ByteWriter file;
    return file.bytes(std::as_bytes(std::span{text}));
}

void WriteFiles(const DataFolder& folder) {
    WriteWholeFile(folder.Resolve("CashShopRes.dll"), TextLibrary(Words).data());
    WriteWholeFile(folder.Resolve("data\\ext\\CashShop.QX.tdat"), Descriptions().data());
}

} // namespace

Subject PointShop() { return {.write = WriteFiles, .serve = Serve}; }
