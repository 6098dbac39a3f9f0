// The shared sets of buttons for the older windows. Those files only have groups and numbers; here is what
// each button shows.

#include "Support/At.h"
#include "TestWorld/WriteImages.h"
#include "TestWorld/WritePictures.h"

#include <array>
#include <map>

namespace {

using Art::DrawButton;
using Art::Sign;

// The pictures of one button, in the order of the letters: n normal, h under the pointer, p pressed, d
// disabled.
struct Strip {
    int group;
    int first;
    std::string_view states;
    Size size;
    std::u32string_view text;
    Sign sign = Sign::None;
    Point place = {}; // position on the screen, for buttons that are placed by their picture
};

// clang-format off
constexpr Strip LoginButtons[] = {
    {4, 0, "nhpd", {46, 35}, U"是"},
    {4, 4, "nhpd", {46, 35}, U"否"},
};

constexpr Strip GameButtons[] = {
    // The main bar.
    {0, 12, "nhp", {16, 18}, U"F2"},
    {0, 15, "nhp", {16, 18}, U"F3"},
    {0, 18, "nhp", {16, 18}, U"F4"},
    {0, 21, "np",  {10, 10}, {}, Sign::Up,   {606, 476}},
    {0, 23, "np",  {10, 10}, {}, Sign::Down, {606, 546}},
    {0, 25, "n",   {10, 10}, {}, Sign::Grip, {606, 488}},
    {0, 26, "nhp", {17, 17}, {}, Sign::Map,  {458, 462}},
    {0, 34, "nhp", {50, 22}, U"确定"},
    {0, 37, "nhp", {50, 22}, U"取消"},
    {0, 40, "nhp", {50, 22}, U"角色"}, // leads from the game to the characters
    {0, 45, "dn",  {22, 30}, U"包"},
    {0, 47, "np",  {22, 30}, U"饰"},
    {0, 49, "np",  {25, 28}, U"钱"},
    {0, 51, "np",  {20, 20}, U"点"},
    {0, 53, "nhp", {36, 21}, {}}, // windows draw their own text on this one and the next
    {0, 56, "nhp", {38, 24}, {}, Sign::Banner},
    {0, 60, "hpn", {24, 22}, U"人"}, // the tabs beside the status window
    {0, 63, "hpn", {24, 22}, U"福"},
    // Settings.
    {2, 0,  "nhp",  {100, 24}, {}, Sign::None, {685, 344}}, // the window draws its own texts on these
    {2, 3,  "nhp",  {100, 24}, {}, Sign::None, {685, 382}},
    {2, 6,  "nhp",  {100, 24}, {}, Sign::None, {685, 420}},
    {2, 9,  "nhpd", {29, 25}, {}, Sign::Minus, {629, 35}},
    {2, 13, "nhpd", {29, 25}, {}, Sign::Plus,  {762, 35}},
    {2, 17, "nhp",  {66, 30}, U"聊天"},
    {2, 20, "nhp",  {66, 30}, U"系统"},
    {2, 23, "nhp",  {66, 30}, U"战斗"},
    {2, 26, "n",    {19, 19}, {}, Sign::Grip, {665, 38}},
    {2, 27, "nhp",  {80, 24}, U"全屏", Sign::None, {600, 280}},
    {2, 30, "nhp",  {80, 24}, U"窗口", Sign::None, {690, 280}},
    // The shop.
    {3, 0,  "nhp", {50, 22}, {}}, // windows draw their own text on it
    {3, 3,  "nhp", {50, 22}, U"购买"},
    {3, 6,  "nhp", {50, 22}, U"出售"},
    {3, 9,  "np",  {10, 10}, {}, Sign::Minus},
    {3, 11, "np",  {10, 10}, {}, Sign::Plus},
    // Lists.
    {4, 15, "npd",  {12, 12}, {}, Sign::Up},
    {4, 18, "npd",  {12, 12}, {}, Sign::Down},
    {4, 21, "nhpd", {12, 28}, {}, Sign::Grip},
    {4, 25, "nhpd", {21, 21}, {}, Sign::Close},
    {4, 29, "nhpd", {102, 22}, {}}, // windows draw their own text on it
    // Questions.
    {5, 0,  "hpd", {21, 21}, {}, Sign::Close},
    {5, 3,  "nhp", {46, 35}, U"确定"},
    {5, 6,  "nhp", {46, 35}, U"取消"},
    {5, 9,  "nhp", {40, 20}, U"同意"},
    {5, 12, "nhp", {40, 20}, U"取消"},
    {5, 15, "n",   {37, 24}, {}, Sign::Grip},
    {5, 16, "n",   {37, 24}, {}, Sign::Grip},
    {5, 28, "nhp", {50, 20}, U"清除"},
    {7, 0,  "nh",  {118, 28}, {}}, // the healer's window draws its own text on it
    {7, 9,  "np",  {12, 12}, {}, Sign::Left},
    {7, 11, "np",  {12, 12}, {}, Sign::Right},
    {8, 0,  "hpd", {90, 26}, U"留言"},
    {9, 0,  "nhp", {50, 22}, U"摆摊"},
    {9, 3,  "nhp", {50, 22}, U"返回"},
    // Guilds and their union.
    {10, 0,   "nph", {100, 26}, U"投票"},
    {10, 3,   "nph", {100, 26}, U"完成"},
    {10, 6,   "nph", {100, 26}, U"提交"},
    {10, 9,   "nph", {100, 26}, U"返回"},
    {10, 12,  "nph", {100, 26}, U"提交"},
    {10, 15,  "nph", {100, 26}, U"下一步"},
    {10, 18,  "nph", {100, 26}, U"活动"},
    {10, 24,  "nph", {46, 20},  U"活动"},
    {10, 27,  "nph", {46, 20},  U"演练"},
    {10, 30,  "nph", {46, 20},  U"练功"},
    {10, 34,  "n",   {36, 20},  {}, Sign::Banner},
    {10, 36,  "nph", {50, 20},  U"设定"},
    {10, 39,  "nph", {100, 26}, U"发送"},
    {10, 42,  "nph", {100, 26}, U"演练"},
    {10, 45,  "nph", {100, 26}, U"练功房"},
    {10, 48,  "nph", {46, 46},  {}}, // windows draw their own text on it
    {10, 51,  "nph", {50, 22},  U"登记"},
    {10, 54,  "nph", {90, 24},  U"出价"},
    {10, 57,  "nph", {90, 24},  U"撤回"},
    {10, 60,  "nph", {56, 24},  U"频道"},
    {10, 63,  "nph", {56, 24},  U"创建"},
    {10, 66,  "nph", {56, 24},  U"邀请"},
    {10, 69,  "nph", {56, 24},  U"退出"},
    {10, 89,  "phn", {56, 24},  U"查看"},
    {10, 92,  "phn", {50, 24},  U"申请"},
    {10, 95,  "phn", {50, 24},  U"关闭"},
    {10, 98,  "phn", {50, 24},  U"接纳"},
    {10, 101, "phn", {50, 24},  U"拒绝"},
    {10, 104, "nhpd", {90, 30}, U"转动"},
    {10, 108, "nhpd", {90, 30}, U"离开"},
    {10, 112, "nhpd", {50, 22}, U"炼制"},
    {10, 116, "nhpd", {50, 22}, U"取消"},
    // The lottery's results.
    {10, 186, "nhp", {110, 24}, U"中奖名单"},
    {10, 189, "nhp", {110, 24}, U"历期号码"},
    {10, 246, "nhp", {17, 17},  {}, Sign::Plus, {500, 462}},
    // Cards.
    {11, 0,   "nhp",  {17, 17}, {}, Sign::Close},
    // The old chest.
    {11, 8,   "nhpd", {102, 34}, U"转动"},
    {11, 12,  "nhpd", {102, 34}, U"关闭"},
};

constexpr Strip MoreGameButtons[] = {
    {0, 0,  "nhp", {17, 17}, {}, Sign::Talk},
    {0, 3,  "nhp", {17, 17}, {}, Sign::Banner},
    {0, 6,  "nhp", {17, 17}, {}, Sign::People},
    {0, 9,  "nhp", {17, 17}, {}, Sign::Letter},
    {0, 12, "nhp", {17, 17}, {}, Sign::Talk},
    {0, 22, "np",  {17, 17}, {}, Sign::Up},
    {0, 24, "nhp", {17, 17}, {}, Sign::Gate},
    {1, 0,  "nhp", {90, 26}, U"写信"},
    {1, 3,  "nhp", {90, 26}, U"发送"},
    {1, 6,  "nhp", {90, 26}, U"返回"},
    {1, 9,  "nhp", {90, 26}, U"删除"},
    {1, 12, "nhpd", {15, 15}, {}, Sign::Left},
    {1, 16, "nhpd", {15, 15}, {}, Sign::Right},
};

constexpr Strip MessageButtons[] = {
    {0, 21, "np", {12, 12}, {}, Sign::Up},
    {0, 23, "np", {12, 12}, {}, Sign::Down},
    {0, 25, "n",  {12, 20}, {}, Sign::Grip},
};

// The menu on another player.
constexpr Strip PersonMenu[] = {
    {0, 0,  "nhpd", {90, 22}, U"交易"},
    {0, 4,  "nhpd", {90, 22}, U"组队"},
    {0, 8,  "nhpd", {90, 22}, U"查看装备"},
    {0, 12, "nhpd", {90, 22}, U"邀请猎会"},
    {0, 16, "nhpd", {90, 22}, U"斗兽"},
};
// clang-format on

// A number without a row gets a plain button.
class Sheet {
public:
    explicit Sheet(int groups) : m_groups(static_cast<std::size_t>(groups), {m_plain}) {}
    Sheet(int groups, std::span<const Strip> strips) : Sheet{groups} {
        Art::Lettering letters;
        for (const auto& strip : strips) {
            auto height = std::min(strip.size.height - 8, 14);
            put(strip, strip.text.empty() ? DrawButton(strip.size, strip.sign)
                                          : DrawButton(strip.size, letters.draw(strip.text, height)));
        }
    }

    void put(const Strip& strip, const Art::ButtonFaces& faces) {
        for (std::size_t i = 0; i < strip.states.size(); ++i) {
            auto picture = faces[std::string_view{"nhpd"}.find(strip.states[i])];
            picture.place = strip.place;
            set(strip.group, strip.first + static_cast<int>(i), std::move(picture));
        }
    }
    void set(int group, int number, Art::Picture picture) {
        auto& images = ::At(m_groups, group);
        auto at = static_cast<std::size_t>(number);
        if (images.size() <= at) images.resize(at + 1, m_plain);
        // Sprites are drawn at the button's position. Only other kinds of pictures can have a position of
        // their own.
        auto stored = picture.place == Point{} ? Stored::Blended : Stored::Argb;
        images[at] = {std::move(picture), stored};
    }
    const std::vector<ImageGroup>& groups() const { return m_groups; }

private:
    Image m_plain{DrawButton({50, 22})[0], Stored::Blended};
    std::vector<ImageGroup> m_groups;
};

ByteWriter GameSheet() {
    Sheet sheet{21, GameButtons};
    // The icons for the four main windows: the keeper's helmet, a bag, a book and others.
    constexpr Art::Item things[] = {{Art::ItemShape::Helmet, 0xA9AFBB, 0xC9A05A},
                                    {Art::ItemShape::Pouch, 0xA9784A, 0xD8432E},
                                    {Art::ItemShape::Book, 0x35548A, 0xE3B660}};
    constexpr Size size{30, 27};
    for (int i = 0; i < 3; ++i)
        sheet.put({0, i * 3, "nhp", size, {}}, DrawButton(size, Art::DrawItem(things[i], 23)));
    sheet.put({0, 9, "nhp", size, {}}, DrawButton(size, Sign::Gear));
    for (int i = 0; i < 3; ++i) {
        sheet.set(0, 29 + i, Art::DrawLamp(16, Art::Rgb(0xE0A23A)));
        auto lit = DrawButton({16, 18}, Art::Lettering{}.draw(U"F" + std::u32string(1, U'2' + i), 10))[1];
        for (auto& pixel : lit.pixels) // gold, while its skill is on
            pixel = (pixel & 0xFF000000) | ((pixel >> 1 & 0x7F7F7F) + 0x806000);
        sheet.set(0, 14 + 3 * i, std::move(lit));
    }
    sheet.set(0, 59, Art::DrawGlow({32, 32}));
    // The hunt: a point, and what fills.
    sheet.set(12, 0, Art::DrawLamp(24, Art::Rgb(0xE0A23A)));
    sheet.set(12, 1, Art::DrawLamp(58, Art::Rgb(0xB5402E)));
    // The lottery's numbers, each normal and chosen.
    Art::Lettering letters;
    for (int number = 1; number <= 24; ++number) {
        const std::string digits = std::to_string(number);
        sheet.put({10, 136 + 2 * number, "np", {52, 36}, {}},
                  DrawButton({52, 36}, letters.draw(std::u32string{digits.begin(), digits.end()}, 18)));
    }
    return GroupedImages(sheet.groups());
}

// Skills, each with a brighter picture for when it is ready.
ByteWriter SkillSheet() {
    ImageGroup skills;
    for (int i = 0; i < 64; ++i) {
        auto picture = Art::DrawSkill(i, 28);
        auto dark = picture;
        for (auto& pixel : dark.pixels) pixel = (pixel & 0xFF000000) | (pixel >> 1 & 0x7F7F7F);
        skills.push_back({std::move(dark), Stored::Blended});
        skills.push_back({std::move(picture), Stored::Blended});
    }
    return GroupedImages({&skills, 1});
}

// The main bar, the pictures that fill its gauges, and the frames for the longer chat.
ByteWriter MainBar() {
    using Art::DrawGauge;
    using Art::DrawVial;
    using Art::Rgb;
    ImageGroup images(13, {DrawGauge({12, 12}, Rgb(0xD9A63C)), Stored::Blended});
    auto set = [&](std::size_t number, Art::Picture picture) { images[number].picture = std::move(picture); };
    set(0, Art::DrawMainBar());
    set(1, DrawVial({37, 104}, Rgb(0xC22A22)));
    set(2, DrawVial({37, 104}, Rgb(0x2F6FC8)));
    set(3, DrawGauge({418, 12}, Rgb(0xD9A63C)));
    set(4, DrawGauge({113, 12}, Rgb(0x4A4438))); // also drawn below the gauge for mana
    set(8, Art::DrawPanel({410, 176}));          // completely covered by the chat's text
    set(9, Art::DrawPanel({410, 257}));
    set(11, DrawGauge({114, 12}, Rgb(0x9A5AC4)));
    set(12, DrawGauge({116, 12}, Rgb(0x4FA6B8)));
    return GroupedImages({&images, 1});
}

ByteWriter OneButton(Size size, std::u32string_view text) {
    ImageGroup images;
    for (auto& face : DrawButton(size, Art::Lettering{}.draw(text, size.height - 6)))
        images.push_back({std::move(face), Stored::Blended});
    return GroupedImages({&images, 1});
}

} // namespace

std::vector<PictureFile> ButtonFiles() {
    return {{"data\\ext\\btn_log.dat",
             [] {
                 return GroupedImages(Sheet{5, LoginButtons}.groups());
             }},
            {"data\\ext\\msgwin.dat",
             [] {
                 return GroupedImages(Sheet{1, MessageButtons}.groups());
             }},
            {"data\\ext\\btn_game.dat", GameSheet},
            {"data\\ext\\btn_game_ex2.dat",
             [] {
                 return GroupedImages(Sheet{2, MoreGameButtons}.groups());
             }},
            {"data\\ext\\btn_game_ex4.dat", SkillSheet},
            {"data\\ext\\btn_game_ex.dat",
             [] {
                 return ImageList(Sheet{1, PersonMenu}.groups()[0]);
             }},
            {"data\\inter\\MainUI.dat", MainBar},
            {"data\\inter\\PremiumServiceBtn.dat",
             [] {
                 return OneButton({58, 18}, U"贵宾");
             }},
            {"data\\inter\\CharmsEffectBtn.dat", [] {
                 return OneButton({17, 17}, U"符");
             }}};
}
