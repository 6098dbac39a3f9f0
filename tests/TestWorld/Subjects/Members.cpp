// The premium membership. Each player has the middle grade for a quarter of an hour. "/member" ends it or
// starts a new one.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Boards.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

using namespace std::chrono_literals;

namespace {

// Runs a timed membership that belongs to the account, with a shop that takes points. On entering,
// a player gets a first term if there was none, then the description of the grades and the state
// of the fee. Begin sets the end of a term and a timer that reports it, while other code compares
// until with the game's clock to see whether the term still runs. Serve connects the packets and
// the chat command to these functions, and Members() adds the seller, the texts and the pictures
// that the client's pages need.
constexpr int Main = 179, Grades = 3, Blessings = 11, Benefits = 11;
constexpr int Middle = 2;
constexpr Milliseconds Lasts = 15 * 60'000;

// Reached through the account, so its characters share the term, the points and the chosen
// blessings.
struct Fee {
    Milliseconds until = 0; // 0: the player is here for the first time
    std::array<std::uint8_t, Blessings> blessings{1, 0, 0, 0, 1};
    std::uint32_t points = 20'000;
    int terms = 0; // memberships so far
};

void TellGrades(Player& player) {
    for (const int grade : {1, 3, Middle}) { // the client takes the last one for the member's own grade
        // Grade 1 is the best: grades 1, 2 and 3 give 2, 1 and 0, and the benefits below grow with
        // that. The first blessing, for example, is worth 6, 4 and 2.
        const auto better = static_cast<unsigned>(Grades - grade);
        PacketWriter data{Main, 1};
        data.u8(static_cast<unsigned>(grade)).u32(0).u32(3 + 2 * better);
        for (unsigned blessing = 0; blessing < Blessings; ++blessing) data.u32((blessing + 2) * (better + 1));
        data.u32(5 * (better + 1)).u32(20 * (better + 1)).u32(0).u32(2 + 2 * better).u32(3 + better);
        constexpr unsigned rings = 2; // the hunting grounds' names follow theirs
        // The first two are positions in text 490, counted from 1, with 0 for none. Grade 1 gets
        // ring 2 and ground 4, grade 2 gets ring 1 and ground 3, and grade 3 gets neither. The
        // last value is set for grade 1 alone.
        data.u32(better).u32(better == 0 ? 0 : rings + better).u32(grade == 1);
        player.Send(data);
    }
}

void TellFee(Game& game, Player& player) {
    const Fee& fee = player.account->Its<Fee>();
    const Milliseconds now = game.loop.Now();
    const bool isMember = fee.until > now;
    PacketWriter licence{Main, 2};
    licence.u8(isMember ? Middle : 0);
    for (const int upgrade : {0, 1, 0, 0, 0, 0, 0, 1, 0, 0}) licence.u8(static_cast<unsigned>(upgrade));
    // The client gets whole seconds, 900 for a fresh term. Without the test, an expired term would
    // give a negative difference.
    player.Send(licence.u32(isMember ? (fee.until - now) / 1000 : 0).u32(fee.points));
}

void Dress(Game& game, Player& player, bool on) {
    Character& hero = *player.character;
    hero.costume = on ? 1 : 0;
    const auto look = PacketWriter{212, 15}.u32(hero.id).u16(0).u8(0).u8(0).u8(0).u8(hero.costume);
    player.Send(look);
    game.Tell(hero, look);
}

void Begin(Game& game, Account& account) {
    Fee& fee = account.Its<Fee>();
    fee.until = game.loop.Now() + Lasts;
    // Each timer remembers the number of its term. If a term is ended after 5 minutes and a new
    // one begins at 6, the first timer fires at 15, sees a newer number and stays silent; the
    // second reports at 21. The account is held by reference and must outlive the timer.
    game.loop.After(std::chrono::milliseconds{Lasts}, [&game, &account, term = ++fee.terms] {
        // The players are looked up when the timer fires, since whoever started the term may have
        // left by then.
        for (Player* player : game.players())
            if (player->account == &account && account.Its<Fee>().terms == term) TellFee(game, *player);
    });
}

// The market of members takes their points.
constexpr int Seller = 911, ShopWindow = 23, MarketPage = 55, Market = 2, MarketCoin = 65;
// Used both for the seller's counter and for the charge in Sell, so the shown price and the paid
// one agree.
const std::vector<Price> Wares = {{30003, 40}, {42001, 60}, {60008, 700}, {10702, 1'500}, {14002, 9'000}};

void OpenMarket(Game&, Player& player) {
    player.Send(PacketWriter{175, 1}.u16(ShopWindow).u16(MarketPage).u32(Market));
}

void Sell(Game& game, Player& player, PacketReader in) {
    Fee& fee = player.account->Its<Fee>();
    const auto number = in.skip(2).u32();
    const auto units = in.skip(1).u32();
    const auto price = std::ranges::find(Wares, number, &Price::ware);
    // These refusals send no answer. Membership is tested here because OpenMarket opens the window
    // for everybody.
    if (price == Wares.end() || units == 0 || units > 999 || fee.until <= game.loop.Now()) return;
    const Ware& ware = FindWare(number);
    const std::uint64_t sum = std::uint64_t{price->price} * units;
    const int count = static_cast<int>(units);
    if (sum > fee.points || !CanCarry(game, player, {{.ware = &ware, .amount = count}})) return;
    // Paid only after the points and the room in the bag have been checked. The sum is no larger
    // than the points, so narrowing it loses nothing. Two wares at 9,000 leave 2,000 of the first
    // 20,000.
    fee.points -= static_cast<std::uint32_t>(sum);
    player.Send(PacketWriter{Main, 6}.u32(fee.points));
    HandOver(game, player, ware, count);
}

void Serve(Game& game) {
    game.InWorld(140, MarketCoin, [&game](Player& player, PacketReader in) { Sell(game, player, in); });
    game.entered.push_back([&game](Player& player) {
        // Comes before TellFee, so that the first report already shows the new term. A term that
        // has run out keeps its old time and isn't renewed by entering again.
        if (player.account->Its<Fee>().until == 0) Begin(game, *player.account);
        TellGrades(player);
        TellFee(game, player);
    });
    game.InWorld(Main, 3, [](Player& player, PacketReader in) {
        for (auto& blessing : player.account->Its<Fee>().blessings) blessing = in.u8();
    });
    game.InWorld(Main, 4, [&game](Player& player, PacketReader in) { Dress(game, player, in.u8() != 0); });
    game.InWorld(Main, 7, [](Player& player, PacketReader) {
        PacketWriter chosen{Main, 8};
        for (const auto blessing : player.account->Its<Fee>().blessings) chosen.u8(blessing);
        player.Send(chosen);
    });
    LocalsOf(game).OnWish("/member", [&game](Local&, Player& player) {
        Fee& fee = player.account->Its<Fee>();
        // Ending sets 1 and not 0: it lies in the past, but it isn't the mark of a first visit, so
        // entering again doesn't start a free term.
        if (fee.until > game.loop.Now())
            fee.until = 1;
        else
            Begin(game, *player.account);
        TellFee(game, player);
    });
}

Image Stored32(Art::Picture picture) { return {std::move(picture), Stored::Blended}; }

// The three pages, the members' costumes, and the check boxes for blessings.
ByteWriter Pages() {
    constexpr Size page{300, 460};
    const ImageGroup boards{Board(page, {{19, 116, 281, 144}, {17, 197, 272, 444}}, {}),
                            Board(page, {{19, 140, 281, 176}, {17, 188, 272, 394}}, {}),
                            Board(page, {{40, 170, 260, 396}}, {})};
    // The costumes lie in pairs by grade, the man's before the woman's, which makes six pictures.
    ImageGroup members, boxes;
    for (int grade = 0; grade < Grades; ++grade)
        for (const bool woman : {false, true})
            members.push_back(Stored32(Art::DrawFestivePortrait(woman, {110, 220})));
    const auto empty = Art::DrawCheckBox(16, false), ticked = Art::DrawCheckBox(16, true);
    for (const auto& box : {empty[0], empty[1], ticked[2]}) boxes.push_back(Stored32(box));
    return GroupedImages(std::array{boards, members, boxes});
}

ByteWriter BenefitPictures() {
    using enum Art::ItemShape;
    // In the order of the eleven benefits in texts 489 and 492. Each grade repeats all the shapes
    // in its own metal.
    constexpr Art::ItemShape shapes[Benefits] = {Charm, Coins, Book, Pouch, Token, Heart,
                                                 Spear, Bun,   Ring, Drop,  Gem};
    constexpr std::uint32_t metals[Grades] = {0x9AD0E0, 0xB070D0, 0xE0B040};
    std::vector<ImageGroup> grades;
    for (const std::uint32_t metal : metals) {
        // The reference is good only until the next emplace_back, which may move the groups.
        ImageGroup& group = grades.emplace_back();
        for (const auto shape : shapes)
            group.push_back(Stored32(Art::DrawItemPortrait({shape, metal, 0xFFF0C0})));
    }
    return GroupedImages(grades);
}

} // namespace

// The eleven lines of text 495 name the blessings in the order in which TellGrades sends their
// values, so the two must change together.
Subject Members() {
    return {
        .ground = Corner::Merchant,
        .people = {{.looks = {Seller, Seller, Art::Dweller::Lady, "会员商人"},
                    .at = {{0, 3}},
                    .greeting = "只招待会员。",
                    .errands = {{9'111, "会员商店", OpenMarket}},
                    .sells = {{0, Pays::Points, Wares}}}},
        .texts = {{489,
                   {"同时%d种祝福", "积分返还%d%%", "更多经验", "会员商店", "免费摆摊", "死亡无惩罚",
                    "自动狩猎%d小时", "多做%d份食物", "可制作%s", "可进入%s", "可制作宝石"}},
                  {490, {"青玉戒指", "赤金戒指", "寒冰洞", "烈火洞"}},
                  {491,
                   {"会员服务", "权益", "祝福", "时装", "等级", "剩余", "积分", "会员权益", "可选%d种祝福",
                    "会员专属时装", "名称", "说明"}},
                  {492,
                   {"可以同时选择%d种祝福。", "购物后返还%d%%的积分。", "%s会员\n多得%d%%的经验。",
                    "可以在%s会员的\n商店购物。", "摆摊不收费用。", "死亡后不损失经验。",
                    "每天可以自动\n狩猎%d小时。", "每次多做%d份食物。", "工匠会为你制作\n会员戒指。",
                    "可以进入会员猎场。", "工匠会为你制作宝石。"}},
                  {493, {"白金", "尊贵", "黄金"}},
                  {494, {"白金会员", "尊贵会员", "黄金会员"}},
                  {495,
                   {"力量 +%d", "体质 +%d", "敏捷 +%d", "熟练 +%d", "体力 +%d", "内力 +%d", "力量经验 +%d%%",
                    "熟练经验 +%d%%", "体质经验 +%d%%", "敏捷经验 +%d%%", "等级经验 +%d%%"}},
                  {496, {"使用", "脱下"}}},
        .pictures = {{"data\\inter\\Premium_Main.dat", Pages},
                     {"data\\inter\\PremiumServiceImage.dat", BenefitPictures}},
        .serve = Serve};
}
