// Masters who make things from items, a healer and a herbalist. Their work alternately succeeds and fails.

#include "Support/Format.h"
#include "Support/TextCode.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Fights.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

#include <algorithm>

namespace {

// Builds the corner of the crafting masters and the healers. One table gives each master the ware
// he needs, its amount and the results, and its rows feed the window he opens, the counter he
// sells from and the checks on the player's request. Masters() describes the people, texts and
// items, and its serve step puts a Workbench into the game to answer the packets. A request is
// read into Offers and compared with the bag before goods change hands. Make and Improve then go
// through Decide, where a counter kept per character settles the outcome; Boil and Heal don't
// consult it.
enum : std::uint32_t {
    Pelt = 40001,
    Leaf = 40006,
    Ore,
    Copper,
    Jade,
    Fungus,
    Root = 31000,
    FirstHerb = 30900
};
// Herbs is also the size of the name and colour arrays further down, so a tenth herb needs an
// entry in both, or its name would be null. The herbs have consecutive item numbers, 30900 to
// 30908. Roots is how many pieces of the one root item a treatment uses up.
constexpr int Herbs = 9, Roots = 9;

struct Craft {
    int who;  // number of the inhabitant
    int face; // portrait in quests; with some of them the client asks for confirmation
    // Goes to the client with the workshop window. On this side only the value 5 has an effect:
    // Master then adds TellSockets to the meeting.
    int kind;
    const char* title;
    const char* text;
    const char* message;
    std::uint32_t ware; // the needed item
    int count;
    std::vector<std::uint32_t> makes; // possible results, by the player's choice
    // Above 0, Make only quotes the price and Boil does the work. Both use the first element of
    // makes, so a craft with a price needs at least one result.
    int price = 0;                    // if it isn't 0, several portions can be made at once
};
// clang-format off
const Craft Crafts[] = {
    {361, 13, 0, "铸甲师",   "铁甲要用\n好铁来打。",   "三块铁矿石，打一顶铁盔。\n成不成，看火候。", Ore, 3, {10052}},
    {362, 13, 1, "兵器师",   "", "五块铁矿石，\n选一样兵器。",                      Ore, 5, {20002, 20052, 20102}},
    {363, 71, 2, "裁缝",     "", "四张狼皮，\n帽衣手套鞋，\n任选一件。",             Pelt, 4, {10051, 10101, 10401, 10501}},
    {364, 28, 3, "玉匠",     "", "两块玉石，\n\r项链或戒指。",                       Jade, 2, {10301, 10302, 10701, 10702}},
    {365, 10, 5, "镶嵌师",   "", "看着要镶的护甲，\n放入玉石。",                     Jade, 1, {}},
    {366, 21, 6, "炼丹师",   "", "",                                                 Fungus, 2, {30003}},
    {367, 18, 7, "古法师傅", "古法打造，\n不急不躁。",  "四块铜矿石，\n换一枚铜戒指。", Copper, 4, {10701}},
    {368, 44, 0, "宝刀师",   "动手之前，\n我先问一句。", "六块铁矿石，一把青锋剑。",  Ore, 6, {20003}},
    {369, 83, 0, "宝甲师",   "旧的不去，\n新的不来。",   "六张狼皮，一件皮甲。",      Pelt, 6, {10102}},
    {370, 71, 0, "采药婆婆", "草药要慢慢熬，\n一锅接一锅。", "每两片竹叶，熬一颗小还丹。", Leaf, 2, {30001}, 5},
};
// clang-format on

const Craft* CraftOf(int who) {
    // Compares the who field of each row and gives null for a stranger. Make and Boil pass a
    // number from a packet and must test the result.
    const auto found = std::ranges::find(Crafts, who, &Craft::who);
    return found == std::end(Crafts) ? nullptr : found;
}
// The workshop window carries this number and Make demands it back, so both must use the same
// formula. Inhabitant 361 gives 2527 and 370 gives 2590, which fit into the 16 bits they are sent
// in.
int SecondKey(const Craft& craft) { return 7 * craft.who; }

// Kept per character and shared by Make and Improve, so an attempt at one moves the other along in
// the cycle too.
struct Luck {
    int tries = 0;
};

// The amount of one kind of item. Some items must be kept apart.
struct Offered {
    // An id of 0 means that any item of this ware will do. Make, Boil and Heal leave it at 0;
    // Improve fills in the item that the client named.
    std::uint32_t ware = 0, id = 0;
    int count = 0;
};
using Offers = std::vector<Offered>;

class Workbench {
public:
    // The handlers keep this, so the object must stay at its address for as long as the game can
    // call them.
    explicit Workbench(Game& game) : m_game{game} {
        game.InWorld(85, 5, [this](Player& player, PacketReader in) {
            // Two requests share one packet number and only the length tells them apart: 62 is a
            // weapon to improve, any other length is read as a craft.
            constexpr std::size_t smiths = 62;
            in.length() == smiths ? Improve(player, in) : Make(player, in);
        });
        game.InWorld(85, 253, [this](Player& player, PacketReader in) { Boil(player, in); });
        // Odd ways use the herbs and even ones the roots. Ways 3 and 4 do the same as 1 and 2,
        // because Heal restores hit and mana together.
        for (int way = 1; way <= 4; ++way)
            game.InWorld(98, way, [this, way](Player& player, PacketReader) { Heal(player, way % 2 == 0); });
    }

private:
    // These values leave the program: Make and Boil write them as a byte, and Improve uses them as
    // an index into its packet numbers. Their order must not change.
    enum Answer { Failure, Success, Gone };
    Belongings& BooksOf(Player& player) { return BelongingsOf(m_game, *player.character); }

    // Collects the amount from as many holdings as it needs: 3 out of stacks of 2 and 2 are taken
    // as 2 and then 1. A shortage isn't reported, so callers ask HasAll first.
    void Take(Player& player, const Offered& what) {
        Belongings& books = BooksOf(player);
        int left = what.count;
        // Walks over a copy, because books.Take changes the belongings during the loop.
        for (const Holding holding : std::vector{books.all()}) {
            // The id decides only for wares that aren't counted. Counted ones are matched by
            // number even if an id was given, so one offer can draw on several stacks.
            const bool meant = what.id != 0 && !holding.ware->counted() ? holding.id == what.id
                                                                        : holding.ware->number == what.ware;
            const int part = std::min(holding.amount, left);
            if (!meant || part <= 0 || !books.Take(holding.id, Holding::Inventory, part)) continue;
            // Reached only if the books really gave the part; a refused holding doesn't reduce
            // what is still to be taken.
            left -= part;
            if (what.id == 0 && !holding.ware->counted()) TellWhich(player, holding);
        }
    }
    // The client only says what kind of item it has laid down. It learns which one was taken, and gets the
    // others back.
    void TellWhich(Player& player, const Holding& taken) {
        TellSpent(m_game, player, taken);
        for (const Holding& other : BooksOf(player).all())
            if (other.place == Holding::Inventory && other.ware == taken.ware) player.Send(other.Record());
    }
    void Give(Player& player, std::uint32_t ware, int amount) {
        // Make and Boil pass what is left over, which may be 0.
        if (amount > 0) HandOver(m_game, player, FindWare(ware), amount);
    }
    int Count(Player& player, std::uint32_t ware) {
        int count = 0;
        for (const Holding& what : BooksOf(player).all())
            if (what.place == Holding::Inventory && what.ware->number == ware) count += what.amount;
        return count;
    }
    // An empty list passes, so Make and Improve also test for a minimum of their own.
    bool HasAll(Player& player, const Offers& offers) {
        return std::ranges::all_of(
            offers, [&](const Offered& what) { return Count(player, what.ware) >= what.count; });
    }

    // Every second work succeeds. After every second failure the hero gets the items back. 0 makes nothing.
    void Decide(Player& player, const Offers& offers, std::uint32_t makes,
                const std::function<void(Answer)>& answer) {
        // Turn 0 succeeds, 1 fails and costs the goods, 2 succeeds, 3 fails and leaves the goods
        // in the bag. Refused requests never get here and don't use up a turn.
        const int turn = player.character->Its<Luck>().tries++ % 4;
        const bool works = turn % 2 == 0, gone = works || turn == 1;
        if (gone)
            for (const Offered& what : offers) Take(player, what);
        if (works && makes != 0) Give(player, makes, 1);
        answer(works ? Success : Failure);
        if (gone) answer(Gone);
        // The weight goes last because the Gone answer can still hand goods back, as it does in
        // Make.
        TellWeight(player, BooksOf(player));
    }

    // A smith makes a better weapon from a weapon and three ores.
    void Improve(Player& player, PacketReader in) {
        constexpr int ores = 3;
        const auto answer = [&](Answer what) {
            constexpr int subs[] = {101, 100, 102};
            player.Send({135, subs[what]});
        };
        if (InhabitantNear(m_game, player, in.u16()) == 0) return answer(Failure);
        Offers offers;
        int ore = 0;
        const Ware* weapon = nullptr;
        for (auto entry : in.entries(6)) {
            const auto id = entry.u32();
            const int count = entry.u16();
            // An empty slot or an id that the books don't know is passed over without refusing the
            // whole request.
            const Holding* what = id == 0 ? nullptr : BooksOf(player).Find(id);
            if (!what) continue;
            offers.push_back({what->ware->number, id, count});
            if (what->ware->number == Ore) ore += count;
            if (what->ware->kind == WareKind::Weapon) weapon = what->ware;
        }
        // Only remainders 0 to 2 can be raised. 20002 leaves 2 and becomes 20003; that leaves 3
        // and is refused, so the number never climbs past the fourth of its block of fifty.
        const bool canBeBetter = weapon && weapon->number % 50 < 3;
        if (!canBeBetter || ore < ores || !HasAll(player, offers)) return answer(Failure);
        Decide(player, offers, weapon->number + 1, answer);
    }

    static int CountOf(const Offers& offers, std::uint32_t ware) {
        int count = 0;
        for (const Offered& what : offers)
            if (what.ware == ware) count += what.count;
        return count;
    }
    // Takes the reader by reference, since Make and Boil go on reading behind the nine entries.
    // Each entry has the count before the ware, and a ware of 0 marks an empty slot.
    static Offers ReadMaterials(PacketReader& in) {
        Offers offers;
        for (auto entry : in.entries(9, 8)) {
            const int count = static_cast<int>(entry.u32());
            if (const auto ware = entry.u32(); ware != 0) offers.push_back({ware, 0, count});
        }
        return offers;
    }

    void Make(Player& player, PacketReader in) {
        const auto answer = [&](Answer what) { player.Send(PacketWriter{85, 154}.u8(what)); };
        const Craft* craft = CraftOf(static_cast<int>(in.u32()));
        const int second = in.u16();
        const Offers offers = ReadMaterials(in);
        in.u16(); // skip the kind
        // The client counts choices from 1. Both 0 and 1 become index 0, so the subtraction can't
        // wrap around; for master 362 a 2 becomes index 1, which is 20052.
        const auto choice = static_cast<std::size_t>(std::max(1, int{in.u16()})) - 1;
        const int brought = craft ? CountOf(offers, craft->ware) : 0;
        if (!craft || second != SecondKey(*craft) || brought < craft->count || !HasAll(player, offers))
            return answer(Failure);
        // Nothing is taken yet: this only tells the client how many portions are possible and what
        // one costs. With 7 leaves at 2 a portion it offers 3. The work follows when the client
        // sends the packet that Boil handles.
        if (craft->price > 0)
            return player.Send(PacketWriter{85, 254}
                                   .u32(1)
                                   .u32(static_cast<unsigned>(brought / craft->count))
                                   .u32(static_cast<unsigned>(craft->price))
                                   .text(FindWare(craft->makes.front()).name, 26));
        // A choice past the end, or a master without results such as 365, gives 0. Decide still
        // plays its turn but hands out nothing.
        const std::uint32_t makes = choice < craft->makes.size() ? craft->makes[choice] : 0;
        Decide(player, offers, makes, [&](Answer what) {
            answer(what);
            // Decide takes everything that was offered, so the surplus is returned here: of 5 ores
            // for a helmet that needs 3, the player gets 2 back. If the goods weren't taken, Gone
            // doesn't come and there is nothing to return.
            if (what == Gone) Give(player, craft->ware, brought - craft->count); // what wasn't needed
        });
    }

    // Unused items are returned.
    void Boil(Player& player, PacketReader in) {
        const auto answer = [&](Answer what) { player.Send(PacketWriter{85, 154}.u8(what)); };
        const Craft* craft = CraftOf(static_cast<int>(in.skip(1).u32()));
        in.u16();
        const Offers offers = ReadMaterials(in);
        // The cap comes before the multiplications and keeps them small: 999 portions cost 4995
        // and need 1998 leaves.
        const int count = static_cast<int>(std::min(in.u32(), 999u));
        auto& gold = player.character->Its<Wallet>().gold;
        const auto cost = static_cast<std::uint64_t>(craft ? count * craft->price : 0);
        // With 7 leaves and 3 portions of 2, the rest is 1. A negative rest means that too little
        // was laid down.
        const int rest = craft ? CountOf(offers, craft->ware) - count * craft->count : 0;
        if (!craft || count == 0 || rest < 0 || gold < cost || !HasAll(player, offers))
            return answer(Failure);
        // All refusals are behind us here. gold is a reference into the wallet, so this is the
        // payment itself, and TellWallet reports it below.
        gold -= cost;
        for (const Offered& what : offers) Take(player, what);
        // Must follow the taking. Leaves handed back earlier would be in the bag when Take looks
        // for the same ware.
        Give(player, craft->ware, rest);
        Give(player, craft->makes.front(), count);
        TellWallet(player);
        TellWeight(player, BooksOf(player));
        answer(Gone);
        answer(Success);
    }

    // The client itself removes the items that the healer has used.
    void Heal(Player& player, bool withRoots) {
        // The herbs are nine offers of one piece each, so a single missing kind refuses the
        // treatment however many there are of the others. The roots are one offer of nine.
        Offers offers;
        if (withRoots)
            offers.push_back({Root, 0, Roots});
        else
            for (int herb = 0; herb < Herbs; ++herb)
                offers.push_back({FirstHerb + static_cast<unsigned>(herb), 0, 1});
        if (!HasAll(player, offers)) return player.Send({98, withRoots ? 202 : 201});
        for (const Offered& what : offers) Take(player, what);
        Fighter& hero = *player.character->fighter;
        hero.hit = hero.mostHit;
        hero.mana = hero.mostMana;
        player.Send(PacketWriter{185, 0}.u32(hero.hit));
        player.Send(PacketWriter{186, 0}.u32(hero.mana));
        player.Send({98, withRoots ? 102 : 101});
        TellWeight(player, BooksOf(player));
    }

    Game& m_game;
};

// As a template argument, Who gives each master a plain function of his own for the errand. It
// must be in Crafts, because the pointer from CraftOf is used untested; the same goes for Master.
template <int Who>
void OpenWorkshop(Game&, Player& player) {
    const Craft& craft = *CraftOf(Who);
    const std::string title = FromUtf8(craft.title), text = FromUtf8(craft.text);
    player.Send(PacketWriter{85, 152}.text(FromUtf8(craft.message), 128));
    player.Send(PacketWriter{85, 151}
                    .u16(craft.who)
                    .u16(SecondKey(craft))
                    .u16(craft.face)
                    .u16(craft.kind)
                    .text(title, 15)
                    .text(text, 61));
}

void OpenShop(Game&, Player& player) {
    constexpr int shop = 23, usual = 2;
    OpenWindow(player, shop, usual);
}

// Sends how many jewels each piece of armour in the hero's bag can have.
void TellSockets(Game& game, Player& player) {
    // Counts the pieces so that their numbers of jewels differ: the first gets 1, the sixth 6, and
    // the seventh starts again at 1.
    int sockets = 0;
    for (const Holding& what : BelongingsOf(game, *player.character).all())
        if (what.place == Holding::Inventory && what.ware->kind == WareKind::Worn)
            player.Send(PacketWriter{130, 41}.u8(1 + sockets++ % 6).upTo(19).u32(what.id).u32(0));
}

// Each master sells the very ware his craft uses, so materials can be bought on the spot. For 361,
// three ores at 3 apiece come to 9.
template <int Who>
Person Master(Point at, Art::Dweller looks, const char* greeting, std::uint32_t price) {
    const Craft& craft = *CraftOf(Who);
    return {.looks = {Who, Who, looks, craft.title},
            .at = {at},
            .greeting = greeting,
            .errands = {{3601, "打造", OpenWorkshop<Who>}, {3602, "买材料", OpenShop}},
            .meet = craft.kind == 5 ? TellSockets : nullptr,
            .sells = {{.goods = {{craft.ware, price}}}}};
}

std::string HerbTable() {
    std::string rows = "#item_proto\n";
    constexpr const char* names[Herbs] = {"当归", "黄芪", "川芎", "白术", "茯苓",
                                          "甘草", "熟地", "白芍", "桂枝"};
    const auto add = [&](std::uint32_t number, const char* name) {
        rows += Sprintf("%d %s 4 11 1 0 1 0 0 2 0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0\n", number, name);
    };
    // The position in names decides the item number, and HerbLooks colours the herbs by the same
    // position. Reordering one array alone would mix them up.
    for (unsigned herb = 0; herb < Herbs; ++herb) add(FirstHerb + herb, names[herb]);
    add(Root, "老山参");
    return rows;
}

// Sells everything Heal asks for: nine herbs at 2 make 18, nine roots at 4 make 36.
Person Physician() {
    Counter counter;
    for (unsigned herb = 0; herb < Herbs; ++herb) counter.goods.push_back({FirstHerb + herb, 2});
    counter.goods.push_back({Root, 4});
    return {.looks = {371, 7, Art::Dweller::Herbalist, "坐堂大夫"},
            .at = {{3, 9}},
            .greeting = "九味草药，或者九支老山参，我就能治好你。",
            .services = {"疗伤", "调息"},
            .errands = {{3602, "买药材", OpenShop}},
            .sells = {counter}};
}

std::vector<ItemLook> HerbLooks() {
    constexpr std::uint32_t colours[Herbs] = {0xB08A50, 0xD8C070, 0x9A6A3A, 0xE0D8B0, 0xF0E8D8,
                                              0xC09040, 0x3A2A24, 0xF0D0C8, 0xA0582A};
    std::vector<ItemLook> looks;
    for (unsigned herb = 0; herb < Herbs; ++herb)
        looks.push_back(
            {static_cast<int>(FirstHerb + herb), {Art::ItemShape::Leaf, colours[herb], 0x5A7A3A}});
    looks.push_back({Root, {Art::ItemShape::Mushroom, 0xE8C890, 0xB08A50}});
    return looks;
}

} // namespace

// Every number given to Master here needs a row in Crafts. The Workbench is created through the
// game's Its, which gives it the lasting place that its handlers rely on.
Subject Masters() {
    using enum Art::Dweller;
    return {
        .ground = Corner::Workshop,
        .people = {Master<361>({0, 0}, Smith, "好铁才有好甲。", 3),
                   Master<362>({3, 0}, Smith, "刀枪剑戟，你选。", 3),
                   Master<363>({6, 0}, Villageress, "量身裁衣！", 2),
                   Master<364>({0, 3}, Elder, "玉不琢，不成器。", 15),
                   Master<365>({3, 3}, Monk, "护甲上镶几块玉吧。", 15),
                   Master<366>({6, 3}, Monk, "丹盘已经热了。", 12),
                   Master<367>({0, 6}, Smith, "照老规矩来。", 2),
                   Master<368>({3, 6}, Guard, "宝刀配英雄。", 3),
                   Master<369>({6, 6}, Merchant, "旧皮换新甲。", 2),
                   Master<370>({0, 9}, Lady, "要熬药吗？", 1), Physician()},
        .texts = {{283, {"加三块铁矿石，", "好了就点打造，", "成败看天意。"}, 13},
                  {261, {"大夫治好了你的伤。"}},
                  {262, {"老山参让你精神百倍。"}},
                  {263, {"九味草药还没有凑齐。"}},
                  {264, {"需要九支老山参。"}},
                  {266, {"请先选择一种疗法。"}},
                  {275, {"草药疗伤", "老参疗伤", "", "草药调息", "老参调息"}},
                  {279,
                   {"哪里不舒服？\n坐下说吧。", "用九味草药，\n各取一味，\n煎成一碗。",
                    "用九支老山参，\n慢火熬上半日。", "喝下去，\n伤就好了。", "药渣不要倒掉。", "", "", "",
                    "", "", "", "草药安神，\n各取一味。", "老参补气，\n要用九支。", "三日内不要饮酒。"}},
                  {280, {"27", "28", "29", "30", "33"}},
                  {326, {"", "", "", "宝刀一旦开炉，", "材料可能化为灰烬。", "要开始吗？"}},
                  {327, {"", "", "", "", "", "", "皮甲一旦下刀，", "就不能回头了。", "要开始吗？"}}},
        .tables = HerbTable(),
        .items = HerbLooks(),
        .serve = [](Game& game) { game.Its<Workbench>(game); }};
}
