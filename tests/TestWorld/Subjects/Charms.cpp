// Charms and avatars, with their pictures. In the test world an hour of a charm lasts a minute.

#include "Support/Format.h"
#include "TestWorld/Boards.h"
#include "TestWorld/Subject.h"

#include <algorithm>

namespace {

// Sells charms and avatars for points and tells the client what a character has of them.
// CharmServer hooks into the game when it is made and answers requests from then on; the state
// lies with the character, in CharmCase and FigureWorn, which have separate points. Buy and Change
// spend those points, and the Tell methods send what is there, TellCharms after throwing out what
// has run out. The tables, texts and boards for the client's windows come along in the Subject.
constexpr int Kinds = 3, Effects = 6;
// Buy chooses by the hours: 1 to 4, 5 to 8, 9 to 12.
constexpr int Rates[] = {15, 14, 13}; // in tenths; longer times are cheaper

struct CharmHeld {
    int kind;
    std::array<int, Effects> effects;
    int strength;
    // Measured on the clock of the game's loop.
    Milliseconds ends;
};
struct CharmCase {
    std::vector<CharmHeld> charms;
    int points = 900;
};
// Type 0 means that no avatar is worn; then neither its looks nor its time are sent.
struct FigureWorn {
    int type = 0, amount = 0, points = 60;
    std::array<int, 5> gifts{};
};

class CharmServer {
public:
    // Some handlers hold on to this, so the server must stay at its address as long as the game
    // can call them.
    explicit CharmServer(Game& game) : m_game{game} {
        game.entered.push_back([](Player& player) {
            for (int kind = 1; kind <= Kinds; ++kind) {
                PacketWriter data{180, 7};
                // 4, 8 and 12 are the last hours of Buy's three tiers, with their rates behind
                // them; change these together with the formula there.
                for (const int value : {kind, 2, 6, 1, 5, 9, 4, 8, 12, Rates[0], Rates[1], Rates[2], 1, 1, 1})
                    data.u32(value);
                player.Send(data);
            }
            TellLooks(player, *player.character);
        });
        game.met.push_back([](Player& player, Being& being) {
            // Only characters can wear an avatar, so other beings are passed over.
            if (auto* who = dynamic_cast<Character*>(&being)) TellLooks(player, *who);
        });
        game.InWorld(180, 1, [this](Player& player, PacketReader) { TellCharms(player); });
        game.InWorld(180, 3, [](Player& player, PacketReader) {
            player.Send(PacketWriter{180, 4}.u32(player.character->Its<CharmCase>().points));
        });
        game.InWorld(180, 5, [this](Player& player, PacketReader in) { Buy(player, in); });
        game.InWorld(128, 3, [](Player& player, PacketReader) { TellFigure(player); });
        game.InWorld(128, 1, [this](Player& player, PacketReader in) { Change(player, in); });
    }

private:
    void TellCharms(Player& player) {
        auto& own = player.character->Its<CharmCase>();
        const auto now = m_game.loop.Now();
        // No timer ends a charm. The expired ones go when the list is asked for, before the time
        // left is worked out, so it can't be negative.
        std::erase_if(own.charms, [now](const CharmHeld& charm) { return charm.ends <= now; });
        for (const CharmHeld& charm : own.charms) {
            PacketWriter info{180, 2};
            info.u32(charm.kind);
            for (const int effect : charm.effects) info.u8(effect);
            // Milliseconds become seconds: a charm just bought for 12 hours sends 720.
            player.Send(info.u16(0).u32(charm.strength).u32((charm.ends - now) / 1000));
        }
        const auto& figure = player.character->Its<FigureWorn>();
        // The avatar goes out as kind 0, which no charm has because Buy demands at least 1. Each
        // unit of amount makes 60 seconds.
        if (figure.type != 0) player.Send(PacketWriter{180, 2}.u32(0).upTo(22).u32(60 * figure.amount));
    }
    void Buy(Player& player, PacketReader in) {
        auto& own = player.character->Its<CharmCase>();
        // The fields must be read in the order in which they arrive: kind, six effects, two
        // skipped bytes, strength, hours. TellCharms writes them in the same order.
        CharmHeld charm{.kind = in.i32(), .effects = {}, .strength = 0, .ends = 0};
        for (int& effect : charm.effects) effect = in.u8();
        charm.strength = in.skip(2).i32();
        const int hours = in.i32();
        const auto count = std::ranges::count(charm.effects, 1);
        // The price is worked out before the hours are checked, so the clamp has to keep the index
        // inside Rates: 40 hours would give 9 and become 2.
        const int tier = std::clamp((hours - 1) / 4, 0, 2);
        // Two effects of strength 2 for 6 hours are in tier 1 and cost 14 * 2 * 2 * 7 / 10 = 39,
        // rounded down.
        const int price = Rates[tier] * charm.strength * static_cast<int>(count) * (hours + 1) / 10;
        const bool fits = charm.kind >= 1 && charm.kind <= Kinds && hours >= 1 && hours <= 12 && count > 0;
        if (fits && price <= own.points) {
            own.points -= price;
            charm.ends = m_game.loop.Now() + static_cast<Milliseconds>(hours) * 60'000;
            // A new charm replaces the one of its kind, and the time left on the old one is lost.
            std::erase_if(own.charms, [&](const CharmHeld& old) { return old.kind == charm.kind; });
            own.charms.push_back(charm);
        }
        // This goes out after a refusal too, then with the points unchanged.
        player.Send(PacketWriter{180, 6}.u32(own.points));
    }

    static void TellFigure(Player& player) {
        const auto& own = player.character->Its<FigureWorn>();
        PacketWriter info{128, 4};
        info.u8(own.type);
        for (const int gift : own.gifts) info.u8(gift);
        player.Send(info.u8(own.type != 0).u32(own.amount).u16(own.points));
    }
    void Change(Player& player, PacketReader in) {
        enum { Done, Refused, TooPoor = 4 };
        auto& own = player.character->Its<FigureWorn>();
        const int type = in.u8();
        std::array<int, 5> gifts{};
        for (int& gift : gifts) gift = in.u8();
        // Keeping the type costs the amount alone, another type 5 * type on top. Type 2 with an
        // amount of 10 costs 20 + 10 = 30 of the first 60 points; 10 more of the same type cost
        // 20.
        const int amount = in.u8(), price = 2 * amount + (type == own.type ? 0 : 5 * type);
        if (type < 1 || type > 2) return player.Send(PacketWriter{128, 2}.u8(Refused));
        if (price > own.points) return player.Send(PacketWriter{128, 2}.u8(TooPoor));
        // The amount adds up, even when the type changes, while the gifts are replaced.
        own = {type, own.amount + amount, own.points - price, gifts};
        player.Send(PacketWriter{128, 2}.u8(Done));
        const auto looks = Looks(*player.character);
        player.Send(looks);
        m_game.Tell(*player.character, looks);
    }
    // Expects a type other than 0: TellLooks checks it, and Change has just set 1 or 2. Type 2 is
    // sent as 0x8002.
    static PacketWriter Looks(Character& who) {
        constexpr int figure = 0x8000; // is added to an avatar's number
        return PacketWriter{212, 15}.u32(who.id).u16(figure | who.Its<FigureWorn>().type).u8(0).u8(1).u16(0);
    }
    static void TellLooks(Player& player, Character& who) {
        if (who.Its<FigureWorn>().type != 0) player.Send(Looks(who));
    }

    Game& m_game;
};

// The last number in the rows of avatar types 1 and 2 is what Change charges for the type, 5 and
// 10; the two places have to agree.
constexpr std::string_view Tables = R"(
#avatar_type
1 1 0 猛虎 5
2 2 0 幽魂 10
3 0 0 无形 15

#avatar_stat
1 10 2 1 力量_+%d
2 12 3 1 技巧_+%d
3 14 4 1 体质_+%d
4 20 5 1 攻击_+%d
5 25 6 1 防御_+%d
6 99 9 0 没有_+%d
7 50 8 1 生命_+%d
8 40 7 1 内力_+%d
9 5 1 1 速度_+%d
10 3 1 1 暴击_+%d
11 4 1 1 闪避_+%d
)";

// Makes two groups: four boards, then five small pictures, which are the check box empty and
// marked and three faces of one button.
ByteWriter CharmBoards() {
    constexpr Size page{300, 460};
    std::vector<Rect> lines;
    // Seven rows of 42 with gaps of 2; the last one ends at 98 + 264 + 42 = 404, well inside the
    // page.
    for (int line = 0; line < 7; ++line) lines.push_back(Rect::at({16, 98 + 44 * line}, {252, 42}));
    // Written out, a Rect is left, top, right and bottom, while Rect::at above takes a corner and
    // a size.
    const std::vector<Rect> wish{{44, 96, 202, 118},   {28, 144, 272, 190},  {160, 195, 240, 216},
                                 {160, 228, 240, 249}, {160, 257, 252, 278}, {160, 283, 252, 304}};
    const std::vector<Rect> figure{
        {44, 96, 208, 118}, {24, 184, 260, 364}, {170, 366, 256, 386}, {170, 392, 256, 412}};
    ImageGroup boards{Board(page, lines, {}), Board(page, wish, {}), Board(page, figure, {}),
                      Board({260, 380}, {{24, 56, 128, 104}, {140, 50, 236, 166}, {8, 178, 236, 344}}, {})};
    const auto plain = [](Art::Picture picture) { return Image{std::move(picture), Stored::Blended}; };
    ImageGroup buttons{plain(Art::DrawCheckBox(14, false)[0]), plain(Art::DrawCheckBox(14, true)[0])};
    const auto look = Art::DrawButton({30, 24}, Art::DrawMark(Art::Mark::Person, 18));
    for (std::size_t face = 0; face < 3; ++face) buttons.push_back(plain(look[face]));
    return GroupedImages(std::array{boards, buttons});
}

} // namespace

Subject Charms() {
    return {.texts = {{499, {"符咒",     "正在生效的符咒",
                             "强度%d",   "还有%d分钟",
                             "效果",     "选择一种符咒",
                             "选择效果", "强度",
                             "(%d到%d)", "时间",
                             "",         "点数",
                             "价格",     "每种符咒只有一张有效。\n时间越长，越是便宜。",
                             "攻击",     "防御",
                             "生命",     "内力",
                             "速度",     "经验"}},
                      {500, {"生效", "制符", "确定", "制作", "取消", "化身"}},
                      {501, {"化身", "青龙符", "白虎符", "朱雀符"}},
                      {502, {"-", "攻", "防", "命", "气", "速", "验", "", ""}},
                      {503, {"化身", "青龙符", "白虎符", "朱雀符"}},
                      {563,
                       {"生效",
                        "制符",
                        "化身",
                        "化身一览",
                        "化身",
                        "选择化身",
                        "还有%d小时",
                        "购买时间（最多%d）",
                        "20",
                        "选择%d种能力",
                        "3",
                        "点数",
                        "价格",
                        "变化",
                        "取消",
                        "变化费：%d",
                        "（%d）",
                        "选定",
                        "2",
                        "",
                        "",
                        "（变化中）",
                        "请选择时间。",
                        "要选%d种能力。",
                        "点数不够。",
                        "没有成功。",
                        "没有这种化身。",
                        "你变了模样！",
                        "请稍等。",
                        "最多选%d种能力。",
                        "这里不能变化。"}}},
            .tables = std::string{Tables},
            .pictures = {{"data\\inter\\CharmsEffectMainUI.dat", CharmBoards}},
            .serve = [](Game& game) { game.Its<CharmServer>(game); }};
}
