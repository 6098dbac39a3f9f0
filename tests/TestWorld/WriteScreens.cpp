// The screens before the game. Each has a file with pictures and, if the player can click something, a second
// one with the layout.

#include "TestWorld/WriteImages.h"
#include "TestWorld/WritePictures.h"

#include "Support/At.h"
#include "Support/Format.h"

#include <array>
#include <future>
#include <utility>

namespace {

using Art::Backdrop;
using Art::DrawButton;
using Art::DrawPanel;
using Art::DrawWindow;
using Art::Picture;
using Art::Sign;

constexpr int Titles = 552; // group of texts

// The values go into the layout as numbers, so their order matters.
enum KeyBinding { NoKey, EnterKey, EscapeKey };

// Collects the pictures and elements of one screen, then writes them separately: the pictures with
// images() or list(), the elements with layout(). Elements refer to pictures by the number that
// picture() returned, so the order in which pictures are added is part of the result. The first
// group holds the backdrop and stays empty for a box, the second holds all numbered pictures.
class Screen {
public:
    Screen() = default; // for a box in front of a screen
    explicit Screen(Backdrop backdrop) { m_groups[0].push_back({Art::DrawBackdrop(backdrop)}); }

    // Copied into each element when it is added, so it has to be set before that. Pictures belong
    // to no page.
    int page = 0; // the page to which all following elements belong

    // Adds a picture, and returns its number, which starts at 1.
    int picture(Picture picture, Point at = {}) {
        // Loading and Title write no layout, so this is the only position that they give for their
        // pictures.
        picture.place = at;
        m_groups[1].push_back({std::move(picture)});
        return static_cast<int>(m_groups[1].size());
    }
    // Adds a picture that is always visible.
    void show(Picture drawn, Point at) { show(picture(std::move(drawn), at), at); }
    // Shows a picture that was added before. The same number can be shown more than once, as
    // Keypad does on its pages.
    void show(int record, Point at) { m_shown.push_back({page, at, record}); }
    void text(Point at, int group, int index) { m_texts.push_back({page, at, group, index}); }
    // Adds empty records up to this number.
    void fillUpTo(int count) {
        while (static_cast<int>(m_groups[1].size()) < count) picture({{1, 1}, {}, {0}});
    }

    // Adds new pictures at every call. Buttons that look the same can share one result, as the
    // rows in Servers do.
    std::array<int, 4> faces(const Art::ButtonFaces& faces) {
        std::array<int, 4> records{};
        for (std::size_t i = 0; i < faces.size(); ++i) records[i] = picture(faces[i]);
        return records;
    }
    void button(Point at, const std::array<int, 4>& faces, int action, KeyBinding key = NoKey) {
        m_buttons.push_back({page, at, 0, faces, action, 1, key});
    }
    // A vertical slider has a negative length.
    void slider(Point at, int length, const std::array<int, 4>& faces, int action) {
        // The kind is 0 here and 1 for a button, which also has no length.
        m_buttons.push_back({page, at, length, faces, action, 0, NoKey});
    }

    ByteWriter images() const { return SceneImages(m_groups); }
    ByteWriter list() const { return ImageList(m_groups[1]); } // for a box
    ByteWriter layout() const {
        constexpr int blended = 4; // how boxes draw their pictures
        ByteWriter out;
        // The counts have to stay in the order in which the lists follow: buttons, pictures,
        // texts.
        out.zeros(33).u32(m_buttons.size()).u32(0).u32(m_shown.size()).u32(m_texts.size());
        for (const auto& b : m_buttons) {
            out.i32(b.page).i32(b.at.x).i32(b.at.y).i32(b.track).i32(0);
            for (int face : b.faces) out.i32(face);
            out.i32(b.action).i32(b.kind).i32(b.key).i32(0);
        }
        for (const auto& p : m_shown)
            out.i32(p.page).i32(p.at.x).i32(p.at.y).i32(p.record).i32(255).i32(blended).i32(1);
        // The index comes before the group here, and the group is written as text, unlike the
        // other values.
        for (const auto& t : m_texts)
            out.i32(t.page).i32(t.at.x).i32(t.at.y).i32(t.index).shortText(std::to_string(t.group));
        return out;
    }

private:
    // Also holds the sliders: track is a slider's signed length, and 0 for a button.
    struct Button {
        int page;
        Point at;
        int track;
        std::array<int, 4> faces;
        int action;
        int kind;
        KeyBinding key;
    };
    struct Shown {
        int page;
        Point at;
        int record;
    };
    struct Text {
        int page;
        Point at;
        int group;
        int index;
    };
    std::array<ImageGroup, 2> m_groups;
    std::vector<Button> m_buttons;
    std::vector<Shown> m_shown;
    std::vector<Text> m_texts;
};

// The lettering gets 10 pixels less than the button's height, so 18 for the usual 28. A height of
// 10 or less would leave nothing for it.
Art::ButtonFaces Word(std::u32string_view word, Size size = {86, 28}) {
    return DrawButton(size, Art::Lettering{}.draw(word, size.height - 10));
}

// The pictures are numbered 1 to 3: track, gauge, emblem. The gauge lies 4 pixels inside the track
// on all sides: 80 + 4 = 84 and 640 - 8 = 632 across, 566 + 4 = 570 and 18 - 8 = 10 down.
Screen Loading() {
    Screen screen{Backdrop::Night};
    screen.picture(Art::DrawTrack({640, 18}), {80, 566});
    screen.picture(Art::DrawGauge({632, 10}, Art::Rgb(0xD9A63C)), {84, 570});
    screen.picture(Art::DrawEmblem(96), {20, 44});
    return screen;
}

Screen Title() {
    Screen screen{Backdrop::Silk};
    screen.picture(Art::DrawEmblem(320), {240, 120});
    return screen;
}

// The boxes for name and password are at (378, 285) and (378, 310), with 120 x 14 pixels.
Screen Login() {
    Screen screen{Backdrop::Gate};
    screen.show(DrawWindow({238, 138}), {281, 260});
    // Leaves a border around the box for the name: 373 + 5 = 378 and 282 + 3 = 285. If a box
    // moves, its panel has to move with it.
    screen.show(DrawPanel({130, 20}), {373, 282});
    screen.show(DrawPanel({130, 20}), {373, 307});
    screen.show(Art::DrawMark(Art::Mark::Person, 22), {340, 280});
    screen.show(Art::DrawMark(Art::Mark::Key, 22), {340, 305});
    screen.button({310, 346}, screen.faces(Word(U"登录")), 1, EnterKey);
    screen.button({404, 346}, screen.faces(Word(U"退出")), 3);
    return screen;
}

// The text of the notice starts 30 pixels right of the window's corner and 71 below it.
Screen Notice() {
    Screen screen{Backdrop::Morning};
    constexpr Point corner{155, 110};
    screen.show(DrawWindow({490, 372}), corner);
    screen.show(Art::DrawTitleBar({476, 28}), corner + Point{7, 9});
    screen.text(corner + Point{245, 17}, Titles, 0);
    screen.show(DrawPanel({446, 240}), corner + Point{20, 62});
    screen.show(Art::DrawTrack({14, 200}), corner + Point{468, 82});
    screen.button(corner + Point{202, 326}, screen.faces(Word(U"确定")), 4, EnterKey);
    screen.button(corner + Point{467, 64}, screen.faces(DrawButton({16, 16}, Sign::Up)), 5);
    screen.button(corner + Point{467, 284}, screen.faces(DrawButton({16, 16}, Sign::Down)), 6);
    // The grip is 28 pixels high, so it can move 200 - 28 = 172 pixels within the track.
    screen.slider(corner + Point{468, 82}, -172, screen.faces(DrawButton({14, 28}, Sign::Grip)), 7);
    return screen;
}

// The lamps have to be added last. With the pictures used now they get the numbers 23 to 27, and
// every picture added before them moves these.
Screen Servers() {
    Screen screen{Backdrop::Morning};
    constexpr Point corner{260, 96};
    constexpr int shown = 10;
    constexpr int servers = 16;
    screen.show(DrawWindow({280, 400}), corner);
    screen.show(Art::DrawTitleBar({266, 28}), corner + Point{7, 9});
    screen.text(corner + Point{140, 17}, Titles, 1);
    auto rows = screen.faces(Art::DrawRow({224, 28}));
    screen.button(corner + Point{97, 356}, screen.faces(Word(U"返回")), 11, EscapeKey);
    screen.button(corner + Point{250, 56}, screen.faces(DrawButton({16, 16}, Sign::Up)), 18);
    // The lower edge is level with the end of the tenth row: 56 + 10 * 28 = 336.
    screen.button(corner + Point{250, 56 + shown * 28 - 16}, screen.faces(DrawButton({16, 16}, Sign::Down)),
                  19);
    // The grip's way and its height, 216 + 28 = 244, fill the space between the two buttons except
    // for 2 pixels at each end.
    screen.slider(corner + Point{251, 74}, -216, screen.faces(DrawButton({14, 28}, Sign::Grip)), 20);
    // All rows share four pictures and one action, and differ only in their place.
    for (int i = 0; i < servers; ++i) screen.button(corner + Point{20, 56 + 28 * i}, rows, 8);
    // The last five pictures show a server's state: quiet, new (three frames), busy.
    for (auto colour : {0x6FC06Au, 0xFFD75Au, 0xFFEDB0u, 0xF0B03Au, 0xE0432Au})
        screen.picture(Art::DrawLamp(18, Art::Rgb(colour)));
    return screen;
}

// The character in a slot: 14 looks for men, then 14 for women.
Screen Heroes() {
    Screen screen{Backdrop::Hall};
    auto faces = screen.faces(DrawButton({104, 28}));
    for (int x : {86, 337, 588}) screen.show(DrawPanel({152, 22}), {x - 6, 468});
    // The buttons and panels take the numbers 1 to 7, and two empty records follow. So the men
    // always start at 10 and the women at 24, as long as no more than 9 pictures come before them.
    screen.fillUpTo(9);
    for (bool woman : {false, true}) {
        std::array<Picture, 4> callings;
        for (int i = 0; i < 4; ++i) At(callings, i) = Art::DrawPortrait(i, woman);
        // Only four portraits are drawn for each sex and repeated: look 5 gets portrait 5 % 4 = 1.
        for (std::size_t look = 0; look < 14; ++look) screen.picture(callings[look % 4]);
    }
    screen.button({90, 540}, faces, 9);             // create a character
    screen.button({348, 540}, faces, 10, EnterKey); // enter the game
    screen.button({606, 540}, faces, 11, EscapeKey);
    screen.button({219, 540}, faces, 12); // delete
    // At the same place as the button before it, with an action of its own.
    screen.button({219, 540}, faces, 13); // restore
    return screen;
}

Screen Creation() {
    Screen screen{Backdrop::Hall};
    auto left = screen.faces(DrawButton({18, 18}, Sign::Left));
    auto right = screen.faces(DrawButton({18, 18}, Sign::Right));
    // The arrows take the numbers 1 to 8, so the portraits start at 12 for men and at 16 for
    // women. The window and all other pictures have to come after them.
    screen.fillUpTo(11);
    for (bool woman : {false, true})
        for (int look = 0; look < 4; ++look) screen.picture(Art::DrawPortrait(look, woman));
    screen.show(DrawWindow({290, 300}), {252, 214});
    // std::exchange returns the old height and then moves on by one line, which gives 347, 372,
    // 397 and 422.
    for (int y = 347; const auto* title : {U"性别", U"阵营", U"职业", U"名字"})
        screen.show(Art::Lettering{}.draw(title, 13), {304, std::exchange(y, y + 25)});
    for (int y : {342, 367, 392}) screen.show(DrawPanel({88, 22}), {386, y});
    screen.show(DrawPanel({92, 22}), {383, 416});
    screen.show(DrawPanel({152, 22}), {65, 468});
    // Each pair of arrows is centred on its panel: 2 pixels below its top, as 22 - 18 = 4, and 6
    // pixels away on either side. All three pairs use the same two actions.
    for (int y : {344, 369, 394}) {
        screen.button({362, y}, left, 14);
        screen.button({480, y}, right, 15);
    }
    screen.button({295, 462}, screen.faces(Word(U"创建", {96, 28})), 16, EnterKey);
    screen.button({403, 462}, screen.faces(Word(U"取消", {96, 28})), 17, EscapeKey);
    return screen;
}

// The client positions the buttons: one in the middle, or two side by side.
Screen Message() {
    Screen box;
    // Has to come before the window and the buttons, which would otherwise land on page 0.
    box.page = 1;
    box.show(DrawWindow({380, 180}), {211, 222}); // covers the login window
    box.button({357, 350}, box.faces(Word(U"确定")), 0);
    box.button({357, 350}, box.faces(Word(U"取消")), 0);
    box.button({357, 350}, box.faces(Word(U"同意")), 0);
    return box;
}

// Positions are relative to the keypad's corner. The first ten buttons are the digits, which change places
// each time. The first two texts are on every page.
Screen Keypad() {
    // Counts on from the given values: the digits are 30 to 39, then Back is 41, Clear 42 and
    // Change 43.
    enum Action { FirstDigit = 30, Confirm = 40, Back, Clear, Change };
    constexpr int texts = 455;
    constexpr int firstHint = 8;
    Screen box;
    box.text({18, 5}, texts, 6);
    box.text({18, 187}, texts, 7);
    // Only adds the picture. It is shown on each page below, so the file contains it once.
    const auto frame = box.picture(DrawWindow({200, 224}));
    const auto field = box.picture(DrawPanel({174, 23}));
    for (int digit = 0; digit < 10; ++digit) {
        const auto sign = Art::DrawSign(std::to_string(digit), 16, {1, 0.85f, 0.5f});
        // Two rows of five: digit 7 is at 15 + 2 * 35 = 85 and 72 + 34 = 106. The page is still 0
        // here, so the digits are added once and not for each page.
        box.button({15 + digit % 5 * 35, 72 + digit / 5 * 34}, box.faces(DrawButton({32, 30}, sign)),
                   FirstDigit + digit);
    }
    const auto confirm = box.faces(Word(U"确定", {54, 26}));
    const auto clear = box.faces(Word(U"清除", {54, 26}));
    const auto back = box.faces(Word(U"返回", {54, 26}));
    const auto change = box.faces(Word(U"修改", {54, 20}));
    // The loop variable is the box's own page, so everything added in the body belongs to the
    // current page.
    for (box.page = 1; box.page <= 7; ++box.page) {
        box.show(frame, {0, -8});
        box.show(field, {12, 39});
        // Each page has a hint of its own: page 1 shows text 8, page 7 shows text 14.
        box.text({18, 22}, texts, firstHint + box.page - 1);
        box.button({15, 148}, confirm, Confirm, EnterKey);
        box.button({73, 148}, clear, Clear);
        box.button({131, 148}, back, Back, EscapeKey);
    }
    // The loop leaves the page at 8. The button for a change is on the first page only.
    box.page = 1;
    box.button({131, 12}, change, Change);
    return box;
}

// Both files are made from one drawing, when the first of them is written.
void Add(std::vector<PictureFile>& files, std::string_view pictures, Screen (*draw)(),
         std::string_view layout, ByteWriter (Screen::*images)() const = &Screen::images) {
    // Runs the drawing in the first thread that asks for it, while another one that asks waits for
    // the result. If both files are up to date, nothing is drawn. Each function holds its own copy
    // of the shared future, because the files can be written by different threads.
    auto screen = std::async(std::launch::deferred, draw).share();
    files.push_back(
        {Sprintf("data\\inter\\%s.dat", pictures), [screen, images] { return (screen.get().*images)(); }});
    files.push_back({Sprintf("data\\inter\\%s.dat", layout), [screen] { return screen.get().layout(); }});
}

} // namespace

std::vector<PictureFile> ScreenFiles() {
    std::vector<PictureFile> files;
    Add(files, "Loading005", Login, "LoginUIData");
    Add(files, "Loading006", Notice, "NoticeUIData");
    Add(files, "Loading007", Servers, "SelSvrUIData");
    Add(files, "Loading008", Heroes, "SelHeroUIData");
    Add(files, "Loading009", Creation, "MakeHeroUIData");
    // A box has no backdrop, so list() writes just its numbered pictures instead of both groups.
    Add(files, "message", Message, "message_data", &Screen::list);
    Add(files, "2ndPass", Keypad, "2ndPass_data", &Screen::list);
    files.push_back({"data\\inter\\Loading002.dat", [] { return Screen{Backdrop::Silk}.images(); }});
    files.push_back({"data\\inter\\Loading003.dat", [] { return Loading().images(); }});
    // One picture under four names. The other three become links to this file.
    files.push_back(
        {"data\\inter\\Loading004.dat",
         [] { return Title().images(); },
         {"data\\inter\\Loading000.dat", "data\\inter\\Loading000_1.dat", "data\\inter\\Loading001.dat"}});
    return files;
}
