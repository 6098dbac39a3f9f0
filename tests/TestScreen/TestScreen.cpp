/*
 * Builds a screen without a window and turns a test's calls into the input events that the client
 * handles. The constructor writes the given texts into a masked file and loads it back, so they
 * take the path of real texts. Input functions are built from Handle, mostly through Move, Press
 * and Release, and Frame advances the clock and paints the windows. The pictures are shared by all
 * screens, while texts, input and sounds belong to one.
 */
#include "TestScreen/TestScreen.h"

#include "Interface/Tables/SharedImages.h"
#include "Interface/Window.h"
#include "TestWorld/Png.h"
#include "TestWorld/WritePictures.h"

#include <stdexcept>

namespace {

// Are read once for all tests.
struct Pictures {
    // The order of the members matters: the folder is given the log and the errors, and the images
    // are given the folder, so each has to be built before its user.
    RecordedLog log;
    RecordedErrors errors;
    DataFolder folder{DrawnWorld(), TestFolder::TextMask, log, errors};
    CImageBox images{{folder, PixelDepth::Rgb888}};

    Pictures() {
        if (!LoadSharedImages(images)) throw std::runtime_error{"The shared pictures can't be read"};
    }
};
Pictures& SharedPictures() {
    // Built by the first call and kept until the program ends. If the constructor throws, the next
    // call tries again.
    static Pictures pictures;
    return pictures;
}

std::string Masked(std::string text) {
    // XOR with the same mask undoes itself, so masking a text twice gives the text again.
    for (char& c : text) c = static_cast<char>(c ^ TestFolder::TextMask);
    return text;
}

} // namespace

TestScreen::TestScreen(const Texts& said, Display* real, EmptyWorld* world)
    : time{(world ? world : &ownTime)->time}, clock{(world ? world : &ownTime)->clock},
      ui{{.texts = texts,
          .images = SharedPictures().images,
          .fonts = fonts,
          .clock = clock,
          .log = log,
          .ask = world ? world->world.ask : ownAnswers,
          .playSound = [this](int effect) { sounds.push_back(effect); },
          .display = [this, real] { return real ? real : &display; }}} {
    ByteWriter entries;
    std::size_t count = 0;
    for (auto& [group, lines] : said)
        for (auto& line : lines) {
            // The first line of a group carries the number of lines after it, and the others carry
            // 0. A group with three lines gets 2, 0, 0.
            bool first = &line == &lines.front();
            entries.i32(group).i32(first ? static_cast<int>(lines.size()) - 1 : 0).shortText(Masked(line));
            ++count;
        }
    TestFolder test;
    // The count stands before the entries but is known only after the loop, so the entries are
    // collected in a writer of their own.
    test.Write("texts.dat", ByteWriter{}.zeros(33).u32(count).bytes(entries.data()));
    if (count > 0 && !texts.LoadFile(test.folder, "texts.dat")) throw std::runtime_error{"No texts"};
}

void TestScreen::Move(Point to) { Handle(MouseMoveEvent{to}); }

bool TestScreen::Press(Point at) {
    Move(at);
    // Cleared before the press, so that a click found afterwards can only come from this press and
    // not from an earlier one.
    input.world_click.reset();
    Handle(MouseButtonEvent{MouseButton::Left, true, false, at, {}});
    return !input.world_click;
}

void TestScreen::Release(Point at) {
    Move(at);
    Handle(MouseButtonEvent{MouseButton::Left, false, false, at, {}});
}

bool TestScreen::Click(Point at) {
    const bool taken = Press(at);
    Release(at);
    return taken;
}

void TestScreen::Click(int id, const ButtonId& button, int number) {
    // Draws first, so that the button is looked up as it stands after a frame and not as an
    // earlier event left it.
    Frame();
    const auto& found = ui.windows.GetWindow(id)->Button(button, number);
    if (!found.shown) {
        const auto* name = std::get_if<std::string>(&button);
        throw std::logic_error{Sprintf("A test clicks on an invisible button of window %d: %s", id,
                                       name ? *name : std::to_string(std::get<int>(button)))};
    }
    // The middle is rounded down: a button of 41 x 20 at (100, 50) is clicked at (120, 60).
    Click(found.at + Point{found.size.width / 2, found.size.height / 2});
}

void TestScreen::DoubleClick(Point at) {
    Click(at);
    // Sent directly because Press never sets the flag for a double click. The whole order is
    // press, release, double press, release.
    Handle(MouseButtonEvent{MouseButton::Left, true, true, at, {}});
    Release(at);
}

void TestScreen::RightClick(Point at) {
    Move(at);
    for (bool pressed : {true, false}) Handle(MouseButtonEvent{MouseButton::Right, pressed, false, at, {}});
}

void TestScreen::Drag(Point from, Point to) {
    Press(from);
    Move(to);
    Release(to);
}

void TestScreen::Wheel(Point at, int steps) { Handle(MouseWheelEvent{steps, at}); }

void TestScreen::Type(const std::string& utf8) { Handle(TextEvent{utf8}); }

void TestScreen::Press(Key key, Modifiers modifiers) {
    for (bool pressed : {true, false}) Handle(KeyEvent{key, pressed, false, modifiers});
}

void TestScreen::Answer(int dialog, bool yes) {
    // Lets the reaction time pass first, since a question that has just opened could ignore the
    // click.
    Read();
    Click(dialog, yes ? "Yes" : "No");
}

void TestScreen::Frame(Milliseconds passed) {
    // The time moves before the frame begins, so this frame already sees it. What is drawn later
    // covers what came before: windows, popups, the hand, then hints.
    time.Advance(passed);
    clock.BeginFrame();
    picture.clear();
    Canvas canvas{RenderTarget{picture}, fonts};
    ui.windows.DrawWindows(canvas);
    ui.windows.DrawPopupWindows(canvas);
    ui.hand.Draw(canvas);
    ui.windows.DrawHints(canvas);
}

void TestScreen::Save(const std::string& name) const { WritePng("/tmp/" + name + ".png", picture); }
