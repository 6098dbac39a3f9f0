/*
 * Checks the message box without a person in front of it. One test calls ShowMessageBox where no
 * window can be seen, and expects the text on standard error and a cautious answer. The others use
 * a MessageBox object directly: they hand it events, or draw it and examine the pixels.
 */
#include "Framework/MessageBox.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <set>

namespace {

TEST(MessageBoxTest, AnswersItselfWhenNobodySeesIt) {
    // SDL's dummy driver shows no window. The variable stays set for the tests that follow in this
    // process.
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    testing::internal::CaptureStderr();
    // The percent signs have to come out unchanged, so the text must never serve as a format.
    EXPECT_EQ(ShowMessageBox(BoxKind::Error, "알림", "100% %s"), BoxAnswer::Ok);
    EXPECT_EQ(ShowMessageBox(BoxKind::YesNo, "Client", "Delete everything?"), BoxAnswer::No);
    EXPECT_EQ(ShowMessageBox(BoxKind::OkCancel, "Client", "Go on?"), BoxAnswer::Cancel);
    EXPECT_EQ(testing::internal::GetCapturedStderr(),
              "알림: 100% %s\nClient: Delete everything?\nClient: Go on?\n");
}

TEST(MessageBoxTest, IsAnsweredWithKeysAndClicks) {
    CFontMng fonts;
    const auto press = [](Key key) { return KeyEvent{key, true, false, {}}; };
    // Has the same kind and text as the boxes below, so its buttons lie where theirs do.
    const MessageBox places{fonts, BoxKind::YesNo, "?"};
    const auto click = [&](int on, bool pressed) {
        const auto at = places.ButtonArea(on).origin();
        return MouseButtonEvent{MouseButton::Left, pressed, false, at, {}};
    };
    struct Case {
        std::vector<InputEvent> events;
        // Empty while the box still waits for an answer.
        std::optional<BoxAnswer> answer;
    };
    // The first button is chosen at the start, so Enter alone means Yes, and Right moves on to No.
    // A click counts only if the button is pressed and released at the same place.
    const Case cases[] = {
        {{press(Key::Enter)}, BoxAnswer::Yes},
        {{press(Key::Right), press(Key::Enter)}, BoxAnswer::No},
        {{press(Key::Escape)}, BoxAnswer::No},
        {{CloseEvent{}}, BoxAnswer::No},              // a termination signal causes this event, too
        {{KeyEvent{Key::Enter, true, true, {}}}, {}}, // the key was already held when the box opened
        {{click(0, true), click(0, false)}, BoxAnswer::Yes},
        {{click(1, true), click(1, false)}, BoxAnswer::No},
        {{click(1, true), click(0, false)}, {}},
    };
    for (const auto& [events, expected] : cases) {
        // A new box for each case, so no chosen or pressed button is left over from the last one.
        MessageBox box{fonts, BoxKind::YesNo, "?"};
        std::optional<BoxAnswer> answer;
        for (const auto& event : events) answer = box.Handle(event);
        EXPECT_EQ(answer, expected);
    }
}

TEST(MessageBoxTest, ALongTextLeavesTheButtonReadable) {
    CFontMng fonts;
    std::string text;
    for (int line = 0; line < 40; ++line) text += "line\n";
    const MessageBox box{fonts, BoxKind::Information, text};
    const auto picture = box.Draw();
    const Rect button = box.ButtonArea(0);
    // A single colour would mean that nothing of the label can be seen on the button.
    std::set<std::uint32_t> colours;
    for (int y = button.top; y < button.bottom; ++y)
        for (int x = button.left; x < button.right; ++x) colours.insert(picture.row<std::uint32_t>(y)[x]);
    EXPECT_GT(colours.size(), 1u);
}

TEST(MessageBoxTest, ReadsInEveryLanguageOfTheGame) {
    CFontMng fonts;
    const auto pixels = [&](const char* text) {
        const auto picture = MessageBox{fonts, BoxKind::Error, text}.Draw();
        const auto* first = picture.pixels<std::uint32_t>();
        return std::vector(first, first + picture.size().width * picture.size().height);
    };
    const auto unknown = pixels("\uE5E5"); // shown for a character that no font has
    EXPECT_NE(pixels("读"), unknown);
    EXPECT_NE(pixels("한"), unknown);
    // Two different characters without a glyph look the same. Only this makes the comparisons
    // above meaningful: a picture that differs from the unknown one shows a real glyph.
    EXPECT_EQ(pixels("\uE5E4"), unknown);
}

} // namespace
