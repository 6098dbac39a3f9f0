/*
 * Checks what edit boxes make of keys, typed text, the clipboard and clicks. Most tests open a box
 * by its number in the table of the test screen, which makes it active and gives it the focus, and
 * then send input to the screen and read the box. Limits, line counts and what may be copied
 * belong to the boxes in that table, so the numbers used here aren't interchangeable. Text is kept
 * in the code page and is converted to UTF-8 for comparing.
 */
#include "Interface/Window.h"
#include "Support/TextCode.h"
#include "TestScreen/TestScreen.h"

#include <gmock/gmock.h>

namespace {

constexpr Modifiers Shift{.shift = true};
constexpr Modifiers Control{.control = true};

struct Typing : testing::Test {
    TestScreen screen;
    EditControlTable& edits = screen.ui.edits;

    // Activates the box before it gets the focus, and returns a reference into the table, so the
    // box must exist already.
    EditBox& Open(int slot) {
        screen.Frame(Presses::LookingUp);
        edits.set_edit_state(slot, EditState::Active);
        edits.focus_edit(slot);
        return edits[slot];
    }
    // Needs a box with the focus.
    std::string Selected() { return std::string{edits.focused()->selected()}; }
};

TEST_F(Typing, TakesWhatTheCodePageHasUpToTheLimitInBytes) {
    auto& name = Open(2);    // its limit is 12 bytes
    screen.Type("勇士😀é한"); // only the first two characters have two bytes
    EXPECT_EQ(ToUtf8(name.text()), "勇士é");
    // Neither the last 勇 nor the x behind it goes in, and no half of a character is left at the
    // end.
    screen.Type("abcde勇x");
    EXPECT_EQ(ToUtf8(name.text()), "勇士éabcde");
}

TEST_F(Typing, MovesSelectsAndErasesWholeCharacters) {
    auto& name = Open(2);
    screen.Type("a勇b");
    screen.Press(Key::Left);
    screen.Press(Key::Left, Shift);
    EXPECT_EQ(ToUtf8(Selected()), "勇");
    // Typing replaces the selection, here the 勇 in the middle.
    screen.Type("c");
    EXPECT_EQ(name.text(), "acb");
    screen.Press(Key::Home);
    screen.Press(Key::Delete);
    screen.Press(Key::End, Shift);
    EXPECT_EQ(Selected(), "cb");
    screen.Press(Key::Backspace);
    EXPECT_EQ(name.text(), "");
}

TEST_F(Typing, TabFollowsTheTable) {
    for (int slot : {67, 68, 69, 70}) edits.set_edit_state(slot, EditState::Active);
    edits.focus_edit(67);
    // Nothing open comes before 67, so the focus stays there instead of jumping to the last box.
    screen.Press(Key::Tab, Shift);
    EXPECT_EQ(edits.focused()->slot(), 67);
    screen.Press(Key::Tab);
    screen.Press(Key::Tab);
    screen.Press(Key::Tab);
    // Three tabs lead from 67 to 70; this fourth one finds no further box and stays.
    screen.Press(Key::Tab);
    EXPECT_EQ(edits.focused()->slot(), 70);
    screen.Press(Key::Tab, Shift);
    EXPECT_EQ(edits.focused()->slot(), 69);
}

TEST_F(Typing, AnAmountReplacesItsZero) {
    constexpr int free = 92;
    edits.Create({.slot = free,
                  .size = {130, 20},
                  .kind = {.digits = true, .money = true, .times = 10'000},
                  .text = "0"});
    auto& amount = Open(free);
    EXPECT_EQ(amount.text(), "0");
    // The letter and the minus are dropped, and the first digit takes the place of the zero: "12",
    // not "012".
    screen.Type("a1-2");
    EXPECT_EQ(amount.text(), "12");
    EXPECT_TRUE(amount.ClampNumber(5));
    EXPECT_EQ(amount.text(), "5");
    // Leaves the box empty. The correction puts the zero back and reports a change, and the 3 then
    // replaces it again.
    screen.Press(Key::Backspace);
    EXPECT_TRUE(amount.ClampNumber(5)); // "0"
    screen.Type("3");
    EXPECT_EQ(amount.text(), "3");
}

// A player who sees only a tenth of his offer in a trade pays too much.
TEST_F(Typing, ANumberIsNeverCut) {
    const auto draw = [this](const char* number) {
        PixelBuffer picture{{800, 600}, PixelDepth::Rgb888};
        Open(5).SetText(number); // the money of a trade
        edits[5].Draw({RenderTarget{picture}, screen.fonts}, {});
        const auto* pixels = picture.pixels<std::uint32_t>();
        return std::vector(pixels, pixels + 800 * 600);
    };
    // The numbers differ in their last digit alone, so the pictures would be equal if that digit
    // were cut off.
    EXPECT_NE(draw("999999998"), draw("999999999"));
}

TEST_F(Typing, TheClipboardStaysAwayFromSecretsAndLetters) {
    Open(1);
    screen.Type("secret");
    screen.Press(Key::A, Control);
    screen.Press(Key::C, Control);
    // Cutting must also leave the text where it is, not merely keep it from the clipboard.
    screen.Press(Key::X, Control);
    EXPECT_EQ(screen.display.clipboard, "");
    EXPECT_EQ(edits[1].text(), "secret");

    Open(3);
    screen.Type("勇");
    screen.Press(Key::A, Control);
    screen.Press(Key::X, Control);
    EXPECT_EQ(screen.display.clipboard, "勇");
    screen.display.clipboard = "勇 1\n2";
    // A box with one line takes the text up to the line break.
    screen.Press(Key::V, Control);
    EXPECT_EQ(ToUtf8(edits[3].text()), "勇 1");

    Open(17);
    // The clipboard still holds the same text, but this box takes none of it.
    screen.Press(Key::V, Control);
    EXPECT_TRUE(edits[17].empty());
}

TEST_F(Typing, TheChatLineEndsBeforeItsBoxDoes) {
    auto& chat = Open(3);
    screen.Type(std::string(100, 'x'));
    screen.Type("y");
    // A copy, so that the size from before the Backspace is still there to compare. One key must
    // remove one letter, even after typing beyond the end.
    auto full = chat.text();
    screen.Press(Key::Backspace);
    EXPECT_EQ(chat.text().size(), full.size() - 1);
}

TEST_F(Typing, EnterBreaksLinesWhileThereIsRoom) {
    auto& title = Open(21); // has two lines with twenty columns
    screen.Type("a");
    screen.Press(Key::Enter);
    screen.Type("b");
    // Both lines are in use, so this Enter does nothing. The b and nineteen c then fill the twenty
    // columns of the second line, and the other eleven c are dropped.
    screen.Press(Key::Enter);
    screen.Type(std::string(30, 'c'));
    EXPECT_EQ(title.text(), "a\r\nb" + std::string(19, 'c'));
}

TEST_F(Typing, AClickPutsTheCaretWhereItIsSeen) {
    struct Letter final : window {
        Letter(Ui& ui, int id, int slot)
            : window{ui, {.id = id, .name = "", .at = {100, 100}, .size = {300, 200}}} {
            Edits({{slot, Rect::at({10, 10}, {120, 60})}});
        }
    };
    auto& windows = screen.ui.windows;
    // Both windows stand in the same place, and the one opened last lies on top.
    for (auto [id, slot] : {std::pair{1500, 17}, {1501, 67}}) {
        windows.AddWindow(std::make_shared<Letter>(screen.ui, id, slot));
        windows.ShowWindow(1, id);
    }
    edits[17].SetText(FromUtf8("勇士 and 勇士 and 勇士")); // breaks after the second "and"
    screen.Click({115, 115});
    EXPECT_EQ(edits.focused()->slot(), 67); // the other box is covered by this one
    windows.ShowWindow(0, 1501);
    // The box begins at {110, 110}, a line is 12 pixels high and 勇士 is 2 * 12 pixels wide. This
    // point is to the right of the last 勇士, on the second line, so the caret goes to the end of
    // the text.
    screen.Click({110 + 2 * 12 + 5, 115 + 12});
    screen.Type("!");
    EXPECT_EQ(ToUtf8(edits[17].text()), "勇士 and 勇士 and 勇士!");
    screen.Click({110 + 2 * 12 + 1, 115});
    screen.Type("!");
    EXPECT_EQ(ToUtf8(edits[17].text()), "勇士! and 勇士 and 勇士!");
}

TEST_F(Typing, TellsOfChangesAndOfEnter) {
    auto& search = Open(72);
    std::vector<std::string> told;
    search.onChange = [&](EditBox& box) { told.push_back(box.text()); };
    search.onEnter = [&](EditBox& box) { told.push_back(box.text() + "!"); };
    screen.Press(Key::Enter); // Enter is passed on, as the box is empty
    screen.Type("a");
    screen.Press(Key::Enter);
    // Text set by the program isn't reported, so "b" is missing from the list below. Escape then
    // empties the box, and that is reported as "".
    search.SetText("b");
    screen.Press(Key::Escape);
    EXPECT_THAT(told, testing::ElementsAre("!", "a", "a!", ""));
}

} // namespace
