// Cards. A new player has two sets, one of which lacks a card. Beasts in the forest have more, and so has a
// person in the village.

#include "Support/TextCode.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Servers/Wallet.h"
#include "TestWorld/Subject.h"

#include <algorithm>

namespace {

// Runs the card game on the server: it keeps each character's cards, answers the client's packets
// of family 16 and sets up the card master. A CardAlbum holds the cards and knows which of two
// sets is active. The CardKeeper registers its methods with the game; they look cards up by
// serial, change the album and then tell the client. On entering, the player first gets the
// designs and set bonuses, then the cards, which refer to the designs by code. Changes that can
// complete or break the active set mostly end in TellAura, which works the set out anew from the
// worn cards.
constexpr int SetSize = 8, Highest = 5, Room = 200, MostCards = 316;
// StoneTable repeats the first two numbers as text, so they must be changed together.
constexpr std::uint32_t Stone = 46587, GreatStone = 46588, Wood = 43001;

// One card of a player. The code is 1000 times the colour plus 10 times the series plus the beast,
// so 2013 is colour 2, series 1, beast 3; codes 11 and 12 stand outside this scheme. The serial
// tells apart cards with the same code.
struct CardHeld {
    std::uint32_t serial;
    int code, level;
    int place = 0; // 0: the bag; 1 to 8 and 9 to 16: the places of both sets
    int plus = 0;
};

// The cards of one character. Find and At return pointers into the vector, and Add returns a
// reference; adding or removing a card can make them invalid, so copy what is needed before that.
struct CardAlbum {
    std::vector<CardHeld> cards;
    // The next serial only grows, so a removed card's serial is not given out again.
    std::uint32_t next = 5001;
    int active = 1;
    int aura = 0;
    bool hasStones = false;

    CardHeld* Find(std::uint32_t serial) {
        const auto found = std::ranges::find(cards, serial, &CardHeld::serial);
        return found == cards.end() ? nullptr : &*found;
    }
    CardHeld* At(int place) {
        const auto found = std::ranges::find(cards, place, &CardHeld::place);
        // Place 0 is shared by the whole bag, so it never counts as occupied and yields null. Move
        // relies on this to put cards back into the bag.
        return place == 0 || found == cards.end() ? nullptr : &*found;
    }
    CardHeld& Add(int code, int level, int plus = 0) {
        return cards.emplace_back(CardHeld{next++, code, level, 0, plus});
    }
    void Remove(std::uint32_t serial) {
        std::erase_if(cards, [=](const CardHeld& card) { return card.serial == serial; });
    }
    // The active set covers eight places from here: 1 to 8 or 9 to 16.
    int First() const { return active == 1 ? 1 : 9; }

    CardAlbum() {
        constexpr int red = 1010, blue = 2020;
        // Stops before the eighth beast, so the red set has 1011 to 1017 and lacks 1018, which
        // CardKeeper::Find supplies. The place only serves to form the code here; the cards
        // themselves start in the bag.
        for (int place = 1; place < SetSize; ++place) Add(red + place, 2, place % 3);
        for (int place = 1; place <= SetSize; ++place) Add(blue + place, 5, 1);
        Add(11, 1);
        Add(12, 2);
        for (int i = 0; i < 9; ++i) Add(1021 + i % 4, 1 + i % 3);
        // Three pairs with the same code and level, already at the highest plus. Two cards are
        // what Advance takes.
        for (const int level : {2, 2, 5, 5, 8, 8}) Add(2011, level, Highest);
        Add(1023, 9, 4);
    }
};

// Mixing adds 0, 1 or 2 to FirstMixed, so enhanced, advanced and exchanged cards arrive with 2, 3
// and 4.
enum Origin { Known = 0, New = 1, FirstMixed = 2 };
// The values are sent to the client as numbers, so the order must stay.
enum Reason { Gone, Mixed, Sold, TakenAway, TakenSilently };

// Serves for new and for changed cards alike: after an enhancement the same serial is sent again
// with its new plus.
void TellCard(Player& player, const CardHeld& card, int origin = Known) {
    player.Send(PacketWriter{16, 4}
                    .u32(card.serial)
                    .u16(card.code)
                    .u8(card.level)
                    .u8(card.place)
                    .u32(card.serial)
                    .u8(origin)
                    .u8(card.plus));
}

// Callers pass at most five serials for one packet; SellCards splits longer lists for this reason.
void TellGone(Player& player, Reason reason, const std::vector<std::uint32_t>& serials) {
    PacketWriter packet{16, 11};
    packet.u32(reason);
    for (const auto serial : serials) packet.u32(serial);
    player.Send(packet.upTo(30));
}

// The names of the sets. Each has eight beasts, whose values grow with the level.
constexpr std::string_view Beasts[] = {"狼", "猪", "熊", "虎", "蛇", "猿", "蛛", "蟾"};

void TellDesigns(Player& player) {
    constexpr std::string_view kinds[2][2] = {{"火", "山"}, {"冰", "水"}};
    for (int colour = 1; colour <= 2; ++colour)
        for (int series = 1; series <= 2; ++series)
            for (int beast = 1; beast <= SetSize; ++beast) {
                const int code = 1000 * colour + 10 * series + beast;
                const std::string name{std::string{kinds[colour - 1][series - 1]} +
                                       std::string{Beasts[beast - 1]}};
                PacketWriter design{16, 1};
                design.u32(code).u16(code).u8(1 + (beast + 3 * series) % 16).text(FromUtf8(name), 13);
                design.u32(40).u32(30);
                const bool percent = beast == 4;
                // Ten values for each of two properties. The first grows by 4 for each level, the
                // second by 16: for beast 1 they run from 15 to 51 and from 27 to 171. Beast 4 has
                // them multiplied by 25 and marked as percent.
                for (const int more : {1, 4})
                    for (int level = 1; level <= 10; ++level)
                        design.u32((10 + 4 * level * more + beast) * (percent ? 25 : 1));
                player.Send(design.u8(percent));
            }
    // The two special cards get a packet for each variant and level, twelve in all. At level 3 the
    // eight values run from 15 to 22.
    for (const int code : {11, 12})
        for (int variant = 1; variant <= 2; ++variant)
            for (int level = 1; level <= 3; ++level) {
                PacketWriter design{16, 1};
                design.u32(1000 + code).u16(code).u8(255).text(FromUtf8(code == 11 ? "太极" : "无极"), 13);
                design.u32(200).u32(50).u32(variant).u32(level);
                for (int value = 0; value < SetSize; ++value) design.u32(5 * level + value);
                player.Send(design.upTo(82));
            }
}

// A set is named by its code without the beast, such as 1010. Each of the four gets bonuses at
// levels 4, 7 and 10; at level 7 the two values are 210 and 875.
void TellSets(Player& player) {
    for (int colour = 1; colour <= 2; ++colour)
        for (int series = 1; series <= 2; ++series)
            for (const int level : {4, 7, 10})
                player.Send(PacketWriter{16, 2}
                                .u16(1000 * colour + 10 * series)
                                .u8(level)
                                .u8(1)
                                .u8(3)
                                .u32(30 * level)
                                .u8(0)
                                .u8(4)
                                .u32(125 * level)
                                .u8(1)
                                .upTo(34));
    PacketWriter further{16, 20};
    for (const int grade : {1, 2, 3}) further.u8(1).u16(50 * grade).u8(0).u8(2).u16(150 * grade).u8(1);
    player.Send(further);
    PacketWriter costs{16, 19};
    // Mix charges the same 20 for each level when it enhances, so the two formulas must agree.
    for (int level = 1; level <= 10; ++level) costs.u32(20 * level);
    player.Send(costs);
}

// Holds the rules of the card game; the cards themselves stay with the characters. The handlers
// registered by the constructor capture this object, so it must keep its address and live as long
// as the game may call them.
class CardKeeper {
public:
    explicit CardKeeper(Game& game) : m_game{game} {
        // Binds a packet's sub-number to a method, so that a new request needs only one more line
        // below.
        const auto on = [&](int sub, void (CardKeeper::*does)(Player&, PacketReader)) {
            game.InWorld(16, sub,
                         [this, does](Player& player, PacketReader in) { (this->*does)(player, in); });
        };
        on(5, &CardKeeper::Move);
        on(7, &CardKeeper::TellEffect);
        on(9, &CardKeeper::Switch);
        on(12, &CardKeeper::Mix);
        on(13, &CardKeeper::Sell);
        on(14, &CardKeeper::SellOne);
        on(16, &CardKeeper::Release);
        // Both requests share a method, which tells them apart by the sub-number.
        on(17, &CardKeeper::Release);
        on(21, &CardKeeper::TellChance);
        game.entered.push_back([this](Player& player) { Enter(player); });
        game.moved.push_back([this](Player& player) { TellAura(player); });
        game.defeated.push_back([this](Player& player, const Being& beast) {
            // The dice are thrown last, so only an inhabitant of zone 1 uses up a draw. One defeat
            // in three brings a card.
            if (beast.place.zone == 1 && InhabitantOf(m_game, beast) != 0 && m_game.chance.Below(3) == 0)
                Find(player);
        });
    }

    // Gives a new card: the missing one first, then any.
    void Find(Player& player) {
        CardAlbum& album = Of(player);
        const bool lacksLast =
            std::ranges::none_of(album.cards, [](auto& card) { return card.code == 1018; });
        if (std::ssize(album.cards) >= MostCards) return;
        // Missing is judged by the whole album, so a player who loses the last 1018 gets it again
        // next time. Otherwise draws of 1, 0 and 2 give 2000 + 10 + 1 + 2 = 2013.
        const int code = lacksLast ? 1018
                                   : 1000 * (1 + m_game.chance.Below(2)) + 10 * (1 + m_game.chance.Below(2)) +
                                         1 + m_game.chance.Below(SetSize);
        // The missing card comes at level 2 like the seven others of its set; the rest come at
        // levels 1 to 4.
        TellCard(player, album.Add(code, lacksLast ? 2 : 1 + m_game.chance.Below(4)), New);
    }
    void GiveStones(Player& player) { // only once
        // The exchange sets the mark and returns its former value in one step, so later meetings
        // end here.
        if (std::exchange(Of(player).hasStones, true)) return;
        for (const auto ware : {Stone, GreatStone}) HandOver(m_game, player, FindWare(ware), 5);
    }
    void Take(Player& player) { // takes away a card, if possible a worn one
        CardAlbum& album = Of(player);
        if (album.cards.empty()) return;
        const CardHeld* worn = album.At(album.First());
        // Prefers the card in the first place of the active set, else the oldest in the list. The
        // serial is copied because the pointer does not survive the removal.
        const auto serial = (worn ? *worn : album.cards.front()).serial;
        album.Remove(serial);
        TellGone(player, TakenAway, {serial});
        TellAura(player);
    }

private:
    static CardAlbum& Of(Player& player) { return player.character->Its<CardAlbum>(); }

    // Designs and bonuses go out before the cards, as a card's packet carries only its code. The
    // aura comes last and needs nothing but the album.
    void Enter(Player& player) {
        TellDesigns(player);
        TellSets(player);
        CardAlbum& album = Of(player);
        player.Send(PacketWriter{16, 18}.u32(Room));
        player.Send(PacketWriter{16, 3}.u8(SetSize).u8(album.active));
        for (const CardHeld& card : album.cards) TellCard(player, card);
        TellAura(player);
    }

    void Move(Player& player, PacketReader in) {
        CardAlbum& album = Of(player);
        const auto serial = in.u32();
        // The two are read in the order they are declared; as arguments of one call, their order
        // would not be fixed.
        const int from = in.u8(), to = in.u8();
        CardHeld* card = album.Find(serial);
        // A move must start where the card really is and end in a free place up to 16. Place 0 is
        // free at any time. A refused move gets no answer.
        if (!card || card->place != from || to > 2 * SetSize || album.At(to)) return;
        card->place = to;
        player.Send(PacketWriter{16, 6}.u32(serial).u8(from).u8(to));
        TellAura(player);
    }

    // The common properties of the eight cards in a set.
    struct Set {
        int code = 0, level = 0, grade = 0;
    };
    // Walks the eight places of the active set and gives up with an empty Set at the first gap or
    // foreign card. Code 0 therefore means that there is no complete set.
    static Set FindSet(Player& player) {
        CardAlbum& album = Of(player);
        Set set;
        // Starts at the highest plus so that the minimum is decided by the cards.
        int plus = Highest;
        for (int place = album.First(); place < album.First() + SetSize; ++place) {
            const CardHeld* card = album.At(place);
            // Dividing by 10 drops the beast: 1011 and 1018 both give 101 and match, while 1021
            // gives 102 and does not.
            if (!card || (set.code != 0 && set.code / 10 != card->code / 10)) return {};
            // Overwritten at each place, so in the end the code and level are those of the card in
            // the last place.
            set.code = card->code;
            set.level = card->level;
            plus = std::min(plus, card->plus);
        }
        // The grade stays 0 as long as one of the eight cards has no plus.
        if (plus > 0) set.grade = set.level;
        return set;
    }
    void TellEffect(Player& player, PacketReader) {
        const Set set = FindSet(player);
        player.Send(PacketWriter{16, 8}.u16(set.code).u8(set.level).u8(set.grade));
    }
    // Also tells the players nearby.
    void TellAura(Player& player) {
        const int aura = FindSet(player).code == 0 ? 0 : 1;
        CardAlbum& album = Of(player);
        // Stores the new state and looks at the old one. Without an aura before and now, nothing
        // is sent; a lost aura is told once; a lasting one is repeated at each call, so that
        // players met on the way learn of it too.
        if (std::exchange(album.aura, aura) == 0 && aura == 0) return;
        const auto packet = PacketWriter{16, 15}.u32(player.character->id).u8(aura).u8(aura);
        player.Send(packet);
        m_game.Tell(*player.character, packet);
    }
    void Switch(Player& player, PacketReader in) {
        // Everything but 1 counts as 2, so First has just two cases to tell apart.
        Of(player).active = in.u8() == 1 ? 1 : 2;
        player.Send(PacketWriter{16, 10}.u8(Of(player).active));
        TellAura(player);
    }

    void TellChance(Player& player, PacketReader in) {
        const int level = in.u8();
        // Levels above 8 get 0. The answer is only information: Mix throws its own dice and does
        // not look at it.
        player.Send(PacketWriter{16, 22}.u16(level > 8 ? 0 : 5));
    }

    // Consumes cards and things and yields one better or different card. Enhance keeps the first
    // card and uses up three, Advance turns two into one and Exchange five into one, so the album
    // shrinks each time and needs no check of its size.
    void Mix(Player& player, PacketReader in) {
        enum { Enhance = 1, Advance, Exchange };
        CardAlbum& album = Of(player);
        const int kind = in.u8();
        std::vector<CardHeld> mixed;
        for (int i = 0; i < 5; ++i)
            if (const CardHeld* card = album.Find(in.u32())) mixed.push_back(*card);
        const std::size_t wanted = kind == Enhance ? 4 : kind == Advance ? 2 : 5;
        // Nothing has been changed up to here, so a wrong number of cards or an unknown kind costs
        // the player nothing.
        if (mixed.size() != wanted || kind < Enhance || kind > Exchange) return;
        // Only Enhance can fail, for one draw in three. The cards, things and gold are spent all
        // the same.
        const bool works = kind != Enhance || m_game.chance.Below(3) > 0;
        std::vector<std::uint32_t> used;
        // Enhance starts at 1 to spare the first card, which is the one to improve.
        for (std::size_t i = kind == Enhance ? 1 : 0; i < mixed.size(); ++i) used.push_back(mixed[i].serial);
        for (const auto serial : used) album.Remove(serial);
        UseThings(player, in);
        TellGone(player, Mixed, used);
        if (kind == Enhance) {
            Pay(player, 20 * mixed[0].level);
            CardHeld& card = *album.Find(mixed[0].serial);
            // Success counts as 1 and failure as 0; a card at 5 stays there.
            card.plus = std::min(card.plus + works, Highest);
            TellCard(player, card, FirstMixed);
        } else if (kind == Advance) {
            // The new card has its own serial, lies in the bag and starts without a plus.
            TellCard(player, album.Add(mixed[0].code, mixed[0].level + 1), FirstMixed + 1);
        } else {
            const int colour = 1 + m_game.chance.Below(2);
            // Gives a card of the first series in either colour, 1011 to 1018 or 2011 to 2018, at
            // the level of the first card.
            TellCard(player, album.Add(1000 * colour + 11 + m_game.chance.Below(SetSize), mixed[0].level),
                     FirstMixed + 2);
        }
        player.Send(PacketWriter{16, 23}.u8(works ? 1 : 0).u16(0));
    }
    // The reader is a copy that goes on where Mix stopped. Three serials are read, and those that
    // yield nothing are passed over.
    void UseThings(Player& player, PacketReader in) {
        Belongings& books = BelongingsOf(m_game, *player.character);
        for (int i = 0; i < 3; ++i)
            if (const auto spent = books.Take(in.u32(), Holding::Inventory, 1))
                TellSpent(m_game, player, *spent);
    }
    static void Pay(Player& player, int price) {
        auto& gold = player.character->Its<Wallet>().gold;
        // Gold is unsigned, so no more is taken than there is: a price of 100 with 60 in the purse
        // leaves 0, not a huge number.
        gold -= std::min<std::uint64_t>(gold, static_cast<std::uint64_t>(price));
        TellWallet(player);
    }

    void SellCards(Player& player, const std::vector<std::uint32_t>& serials) {
        CardAlbum& album = Of(player);
        std::vector<std::uint32_t> sold;
        for (const auto serial : serials)
            if (const CardHeld* card = album.Find(serial); card && card->place == 0) {
                player.character->Its<Wallet>().gold +=
                    static_cast<std::uint64_t>(40 + 12 * (card->level - 1));
                album.Remove(serial);
                sold.push_back(serial);
            }
        constexpr std::size_t atOnce = 5;
        // Twelve sold cards are told in packets of five, five and two. If none was sold, only the
        // wallet follows.
        for (std::size_t first = 0; first < sold.size(); first += atOnce)
            TellGone(player, Sold,
                     {sold.begin() + static_cast<std::ptrdiff_t>(first),
                      sold.begin() + static_cast<std::ptrdiff_t>(std::min(first + atOnce, sold.size()))});
        TellWallet(player);
    }
    void Sell(Player& player, PacketReader in) {
        std::vector<std::uint32_t> serials;
        // Eight bytes come before the count and are passed over; SellOne's packet starts with the
        // serial at once.
        in.skip(8);
        for (PacketReader entry : in.entries(in.i32(), 4)) serials.push_back(entry.u32());
        SellCards(player, serials);
    }
    void SellOne(Player& player, PacketReader in) { SellCards(player, {in.u32()}); }
    void Release(Player& player, PacketReader in) {
        const auto serial = in.u32();
        if (!Of(player).Find(serial)) return;
        Of(player).Remove(serial);
        // Sub-number 16 reports the loss and 17 uses the silent reason; the card is removed in
        // both cases.
        TellGone(player, in.sub() == 16 ? TakenAway : TakenSilently, {serial});
    }

    Game& m_game;
};

// The keeper belongs to the game. Calling this once from serve is enough to construct it and so to
// register its handlers.
CardKeeper& KeeperOf(Game& game) { return game.Its<CardKeeper>(game); }

std::string StoneTable() {
    return "#item_proto\n"
           "46587 灵石 4 23 1 0 1 0 0 20 0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0\n"
           "46588 大灵石 4 23 1 0 1 0 0 60 0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0\n";
}

// Both the looks of the master and the call that shows the goods use this number, so they must
// stay the same.
constexpr int Master = 1160;

void Trade(Game&, Player& player) {
    constexpr int shop = 23, page = 1;
    // The window is opened first, then filled with the master's goods.
    OpenWindow(player, shop, page);
    ShowGoods(player, Master, 0);
}

// clang-format off
const std::vector<std::string_view> Words = {
    "无相", "赤", "青", "换上了赤色卡组。", "换上了青色卡组。", "可以换一张新卡。", "请看清选了哪些卡片。", "其中有高级卡片！",
    "合成成功！", "铁", "铜", "银", "金", "等级", "", "", "卡片%s不见了。", "双击使用卡片，", "卡组", "",
    "佩戴", "合成", "查看", "出售", "清除", "重放", "卡包", "图鉴", "出售", "排序",
    "最新", "等级从高", "等级从低", "系列从后", "能力", "套装效果", "卡片", "已选", "合计", "",
    "卡片", "材料", "", "颜色不合，不能佩戴。", "一套只能有一张无相卡。", "右键看更多。", "点一下选中，", "再点一下取消。", "系列从前", "按能力",
    "封存", "", "丢弃", "", "上卷", "下卷", "强化", "升级", "交换", "选一种合成方法",
    "可以升级了。", "请放入卡片。", "强化", "还缺卡片，", "一共要四张。", "费用：%s", "钱不够。", "", "", "",
    "两张强化到五的同样卡片，", "", "", "", "无相卡不能合成。", "两张卡片要一样。", "", "选择", "三张卡片让第一张更强。", "换成下一级的一张。", "五张换一张。",
    "这张卡已经最强。", "无相卡不能强化。", "等级差得太远。", "这种卡不能强化。", "已经是最高等级。", "这种卡不能升级。", "交换", "需要合适的灵石。", "只能放一种材料。",
    "按颜色", "会用掉强化过的卡片。", "真的要合成吗？", "", "强化失败……", "成功", "加成", "", "", "升级成功！",
    "", "请放入两张最强的卡片。", "没有成功的可能。", "成功的可能很小。"};
// clang-format on

} // namespace

Subject Cards() {
    // The errands and the meeting go through KeeperOf and so work on the same albums as the
    // packets. The prices 20 and 60 of the stones also stand in StoneTable.
    return {.ground = Corner::Cards,
            .people = {{.looks = {Master, Master, Art::Dweller::Elder, "卡师"},
                        .greeting = "想要哪张卡片？",
                        .errands = {{8'731, "给我一张卡片",
                                     [](Game& game, Player& player) { KeeperOf(game).Find(player); }},
                                    {8'732, "收走一张卡片",
                                     [](Game& game, Player& player) { KeeperOf(game).Take(player); }},
                                    {8'733, "买灵石", Trade}},
                        .meet = [](Game& game, Player& player) { KeeperOf(game).GiveStones(player); },
                        .sells = {{.goods = {{Stone, 20}, {GreatStone, 60}, {Wood, 5}}}}}},
            .texts = {{323, {"换卡组"}, 22},
                      {323, {"卡片"}, 24},
                      {323, {"物品", "卡片"}, 33},
                      {276, {"升级"}, 6},
                      {458,
                       {"", "力量 +%s", "技巧 +%s", "体质 +%s", "攻击 +%s%%", "防御 +%s", "生命 +%s",
                        "内力 +%s", "速度 +%s", "火攻 +%s", "冰攻 +%s", "毒攻 +%s", "火防 +%s", "冰防 +%s",
                        "毒防 +%s", "暴击 +%s", "闪避 +%s", "？？？"}},
                      {459, Words},
                      {460,
                       {"无相", "第一卷", "第二卷", "第三卷", "第四卷", "第五卷", "第六卷", "第七卷",
                        "第八卷", "第九卷"}}},
            .tables = StoneTable(),
            .items = {{static_cast<int>(Stone), {Art::ItemShape::Gem, 0x58B8FF, 0xFFFFFF}},
                      {static_cast<int>(GreatStone), {Art::ItemShape::Gem, 0xD58CFF, 0xFFFFFF}}},
            .serve = [](Game& game) { KeeperOf(game); }};
}
