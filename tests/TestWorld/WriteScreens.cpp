// The screens before the game: each is a file of pictures and, where the player can do something, one that
// says where the buttons are.

#include "TestWorld/WriteImages.h"
#include "TestWorld/WritePictures.h"

#include "Support/Format.h"

#include <array>
#include <future>

namespace {

using Art::Backdrop;
using Art::DrawButton;
using Art::DrawPanel;
using Art::DrawPaper;
using Art::DrawWindow;
using Art::Picture;
using Art::Sign;

enum KeyBinding { NoKey, EnterKey, EscapeKey };

class Screen {
public:
    explicit Screen(Backdrop backdrop) { m_groups[0].push_back({Art::DrawBackdrop(backdrop)}); }

    // A picture's record; numbers begin at 1.
    int picture(Picture picture, Point at = {}) {
        picture.place = at;
        m_groups[1].push_back({std::move(picture)});
        return static_cast<int>(m_groups[1].size());
    }
    // A picture that is always there.
    void show(Picture drawn, Point at) { m_shown.push_back(picture(std::move(drawn), at)); }
    void show(int record) { m_shown.push_back(record); }
    // Fills records that are counted from a fixed one.
    void fillUpTo(int count) {
        while (static_cast<int>(m_groups[1].size()) < count) picture({{1, 1}, {}, {0}});
    }

    std::array<int, 4> faces(const Art::ButtonFaces& faces) {
        std::array<int, 4> records{};
        for (std::size_t i = 0; i < faces.size(); ++i) records[i] = picture(faces[i]);
        return records;
    }
    void button(Point at, const std::array<int, 4>& faces, int action, KeyBinding key = NoKey) {
        m_buttons.push_back({at, 0, faces, action, 1, key});
    }
    // Its length is negative for an upright one.
    void slider(Point at, int length, const std::array<int, 4>& faces, int action) {
        m_buttons.push_back({at, length, faces, action, 0, NoKey});
    }

    ByteWriter images() const { return SceneImages(m_groups); }
    ByteWriter layout() const {
        ByteWriter out;
        out.zeros(33).u32(m_buttons.size()).u32(0).u32(m_shown.size()).u32(0);
        for (const auto& b : m_buttons) {
            out.i32(0).i32(b.at.x).i32(b.at.y).i32(b.track).i32(0);
            for (int face : b.faces) out.i32(face);
            out.i32(b.action).i32(b.kind).i32(b.key).i32(0);
        }
        for (int record : m_shown) out.i32(0).i32(0).i32(0).i32(record).i32(255).i32(0).i32(1);
        return out;
    }

private:
    struct Button {
        Point at;
        int track;
        std::array<int, 4> faces;
        int action;
        int kind;
        KeyBinding key;
    };
    std::array<ImageGroup, 2> m_groups;
    std::vector<int> m_shown;
    std::vector<Button> m_buttons;
};

Screen Loading() {
    Screen screen{Backdrop::Night};
    screen.picture(Art::DrawTrack({640, 18}), {80, 566});
    screen.picture(Art::DrawGauge({632, 10}, Art::Rgb(0xD9A63C)), {84, 570});
    screen.picture(Art::DrawEmblem(96), {20, 18});
    return screen;
}

Screen Title() {
    Screen screen{Backdrop::Silk};
    screen.picture(Art::DrawEmblem(320), {240, 120});
    return screen;
}

// The boxes for name and password lie at (378, 285) and (378, 310), 120 x 14.
Screen Login() {
    Screen screen{Backdrop::Gate};
    screen.show(DrawWindow({238, 138}), {281, 260});
    screen.show(DrawPanel({130, 20}), {373, 282});
    screen.show(DrawPanel({130, 20}), {373, 307});
    screen.show(Art::DrawMark(Art::Mark::Person, 22), {340, 280});
    screen.show(Art::DrawMark(Art::Mark::Key, 22), {340, 305});
    screen.button({310, 346}, screen.faces(DrawButton({86, 28}, Sign::Check)), 1, EnterKey);
    screen.button({404, 346}, screen.faces(DrawButton({86, 28}, Sign::Close)), 3, EscapeKey);
    return screen;
}

// The notice begins 30 right of the window's corner and 71 below it.
Screen Notice() {
    Screen screen{Backdrop::Morning};
    constexpr Point corner{155, 110};
    screen.show(DrawWindow({490, 372}), corner);
    screen.show(Art::DrawTitleBar({476, 28}), corner + Point{7, 9});
    screen.show(DrawPanel({446, 240}), corner + Point{20, 62});
    screen.show(Art::DrawTrack({14, 200}), corner + Point{468, 82});
    screen.button(corner + Point{202, 326}, screen.faces(DrawButton({86, 28}, Sign::Check)), 4, EnterKey);
    screen.button(corner + Point{467, 64}, screen.faces(DrawButton({16, 16}, Sign::Up)), 5);
    screen.button(corner + Point{467, 284}, screen.faces(DrawButton({16, 16}, Sign::Down)), 6);
    screen.slider(corner + Point{468, 82}, -172, screen.faces(DrawButton({14, 28}, Sign::Grip)), 7);
    return screen;
}

Screen Servers() {
    Screen screen{Backdrop::Morning};
    constexpr Point corner{260, 96};
    constexpr int shown = 10;
    constexpr int servers = 16;
    screen.show(DrawWindow({280, 400}), corner);
    screen.show(Art::DrawTitleBar({266, 28}), corner + Point{7, 9});
    auto rows = screen.faces(Art::DrawRow({224, 28}));
    screen.button(corner + Point{97, 356}, screen.faces(DrawButton({86, 28}, Sign::Close)), 11, EscapeKey);
    screen.button(corner + Point{250, 56}, screen.faces(DrawButton({16, 16}, Sign::Up)), 18);
    screen.button(corner + Point{250, 56 + shown * 28 - 16}, screen.faces(DrawButton({16, 16}, Sign::Down)),
                  19);
    screen.slider(corner + Point{251, 74}, -216, screen.faces(DrawButton({14, 28}, Sign::Grip)), 20);
    for (int i = 0; i < servers; ++i) screen.button(corner + Point{20, 56 + 28 * i}, rows, 8);
    // The last five say how a server is: quiet, new (three frames), busy.
    for (auto colour : {0x6FC06Au, 0xFFD75Au, 0xFFEDB0u, 0xF0B03Au, 0xE0432Au})
        screen.picture(Art::DrawLamp(18, Art::Rgb(colour)));
    return screen;
}

// The look of the hero in a slot: 14 places for men, then 14 for women.
Screen Heroes() {
    Screen screen{Backdrop::Hall};
    auto faces = screen.faces(DrawButton({104, 28}));
    for (int x : {86, 337, 588}) screen.show(DrawPaper({152, 22}), {x - 6, 468});
    screen.fillUpTo(9);
    for (bool woman : {false, true}) {
        std::array<Picture, 4> callings;
        for (int i = 0; i < 4; ++i) callings[static_cast<std::size_t>(i)] = Art::DrawPortrait(i, woman);
        for (std::size_t look = 0; look < 14; ++look) screen.picture(callings[look % 4]);
    }
    screen.button({90, 540}, faces, 9);             // a new one
    screen.button({348, 540}, faces, 10, EnterKey); // into the game
    screen.button({606, 540}, faces, 11, EscapeKey);
    screen.button({219, 540}, faces, 12); // delete
    screen.button({219, 540}, faces, 13); // and back again
    return screen;
}

Screen Creation() {
    Screen screen{Backdrop::Hall};
    auto left = screen.faces(DrawButton({18, 18}, Sign::Left));
    auto right = screen.faces(DrawButton({18, 18}, Sign::Right));
    screen.fillUpTo(11);
    for (bool woman : {false, true})
        for (int look = 0; look < 4; ++look) screen.picture(Art::DrawPortrait(look, woman));
    screen.show(DrawWindow({290, 300}), {270, 214});
    for (int y : {342, 367, 392}) screen.show(DrawPanel({88, 22}), {386, y});
    screen.show(DrawPanel({92, 22}), {383, 416});
    screen.show(DrawPaper({152, 22}), {65, 468});
    for (int y : {344, 369, 394}) {
        screen.button({362, y}, left, 14);
        screen.button({480, y}, right, 15);
    }
    screen.button({312, 462}, screen.faces(DrawButton({96, 28}, Sign::Check)), 16, EnterKey);
    screen.button({420, 462}, screen.faces(DrawButton({96, 28}, Sign::Close)), 17, EscapeKey);
    return screen;
}

// Both files come from one drawing, made when the first of them is written.
void Add(std::vector<PictureFile>& files, std::string_view number, Screen (*draw)(),
         std::string_view layout) {
    auto screen = std::async(std::launch::deferred, draw).share();
    files.push_back(
        {Sprintf("data\\inter\\Loading%s.dat", number), [screen] { return screen.get().images(); }});
    files.push_back(
        {Sprintf("data\\inter\\%sUIData.dat", layout), [screen] { return screen.get().layout(); }});
}

} // namespace

std::vector<PictureFile> ScreenFiles() {
    std::vector<PictureFile> files;
    Add(files, "005", Login, "Login");
    Add(files, "006", Notice, "Notice");
    Add(files, "007", Servers, "SelSvr");
    Add(files, "008", Heroes, "SelHero");
    Add(files, "009", Creation, "MakeHero");
    files.push_back({"data\\inter\\Loading002.dat", [] { return Screen{Backdrop::Silk}.images(); }});
    files.push_back({"data\\inter\\Loading003.dat", [] { return Loading().images(); }});
    files.push_back(
        {"data\\inter\\Loading004.dat",
         [] { return Title().images(); },
         {"data\\inter\\Loading000.dat", "data\\inter\\Loading000_1.dat", "data\\inter\\Loading001.dat"}});
    return files;
}
