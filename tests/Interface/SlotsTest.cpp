/*
 * Checks how slots light up, answer clicks and let things be carried between windows or to the
 * ground. Two purses stand side by side and log what their slots report as short texts, while a
 * hook collects what is dropped outside the windows. The purses don't move anything themselves
 * when something is dropped, so a test can carry the same thing several times. Where a thing is
 * sorted away, used up or loses its window, the test changes the numbers or the window in the
 * middle of a pull.
 */
#include "Graphic/Blocks.h"
#include "Interface/Window.h"
#include "Support/At.h"
#include "TestScreen/TestScreen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Shows two of four lines, with two slots each.
struct Purse final : window {
    std::vector<std::int64_t> ids = std::vector<std::int64_t>(8); // 0: an empty slot
    ScrollModel scroll{.visible = 2, .count = 4};
    bool open = true;
    int amount = 1;
    ImgRecord icon;
    std::vector<std::string> done;
    int source;

    Purse(Ui& ui, int id, int x)
        : window{ui, {.id = id, .name = "Purse" + std::to_string(id), .at = {x, 0}, .size = {100, 100}}},
          source{id} {
        // Returns a function that logs its text and the index. It holds the pointer to the text
        // and not a copy, so it should be given literals.
        auto note = [this](const char* what) {
            return [this, what](int i) { done.push_back(what + std::to_string(i)); };
        };
        Slots({.at = {10, 10},
               .content = [this](int i) -> std::optional<SlotContent> {
                   if (At(i) == 0) return {};
                   return SlotContent{.id = At(i), .icon = icon, .name = "Thing", .amount = amount};
               },
               .source = source,
               .onClick = note("look "),
               .onUse = note("use "),
               .onDrop =
                   [this](const Carried& what, int to) {
                       done.push_back(Sprintf("%d from %d/%d to %d", what.id, what.source, what.index, to));
                   },
               .scroll = &scroll,
               .options = {.count = 4,
                           .step = {38, 38},
                           .columns = 2,
                           .enabled = [this] { return open; },
                           .onTwice = note("use ")}});
    }
    std::int64_t& At(int i) { return ::At(ids, i); }
    // Covers the whole window, so a thing drawn before this would disappear under it.
    void DrawContent(const Canvas& canvas) override { canvas.Fill({0, 0, 100, 100}, {128, 128, 128}); }
};

struct SlotsTest : testing::Test {
    // The slots begin at 10 and are 38 pixels apart. There is the first slot of the other purse,
    // which stands at x = 300; Nowhere is outside both windows.
    static constexpr Point First{20, 20}, Second{58, 20}, Third{20, 58}, There{320, 20}, Nowhere{500, 300};

    // The order of the fields matters: Add needs screen, and the hook writes to outside, which
    // must be there before it and go after it.
    TestScreen screen;
    std::shared_ptr<Purse> mine = Add(3, 0);
    std::shared_ptr<Purse> other = Add(52, 300);
    std::vector<Carried> outside;
    Hook ground = screen.places.drops.Add(DropPlace::Ground, [this](const Carried& what, Point) {
        outside.push_back(what);
        return true;
    });

    std::shared_ptr<Purse> Add(int id, int x) {
        screen.ui.windows.CreateWindows();
        auto purse = std::make_shared<Purse>(screen.ui, id, x);
        screen.ui.windows.AddWindow(purse);
        screen.ui.windows.ShowWindow(1, id);
        return purse;
    }
    void SetUp() override {
        mine->ids = {7, 8, 0, 9, 0, 0, 5, 0};
        screen.Frame();
    }
};

// A window or a menu opens under a pointer that rests.
TEST_F(SlotsTest, OnlyWhatAClickWouldPressIsLit) {
    struct Shelf : window {
        explicit Shelf(Ui& ui) : window{ui, {.id = 4, .name = "Shelf", .at = {600, 0}, .size = {100, 100}}} {
            Slots({.at = {10, 10}, .content = [](int) { return SlotContent{.id = 1, .name = "Thing"}; }});
            Buttons({{"Buy", {10, 60}, Area(30, 20)}});
            Menu({{1117, "View", [] {}}}, [](Point) { return true; });
        }
    };
    const Point first{620, 20}, buy{620, 70};
    const auto shelf = std::make_shared<Shelf>(screen.ui);
    screen.ui.windows.AddWindow(shelf);
    screen.Move(first);
    screen.ui.windows.ShowWindow(1, 4);
    // Looks the slot up once and keeps it, then runs a frame at each call. The pointer doesn't
    // move between the first checks, so the light has to follow the windows and the menu.
    const auto isLit = [&, slot = shelf->ButtonAt(first)] {
        screen.Frame();
        return slot->state == ButtonState::Hover;
    };
    EXPECT_TRUE(isLit());
    screen.RightClick(first);
    EXPECT_FALSE(isLit()) << "it lies below the menu";
    screen.Press(Key::Escape);
    EXPECT_TRUE(isLit()) << "the menu has closed";
    screen.ui.windows.ShowWindow(0, 4);
    screen.ui.windows.ShowWindow(1, 4);
    EXPECT_TRUE(isLit());
    screen.Move(Nowhere);
    EXPECT_FALSE(isLit());

    screen.Press(buy);
    screen.Move(Nowhere);
    screen.Frame();
    EXPECT_EQ(shelf->Button("Buy").state, ButtonState::Hover) << "it is still held";
}

// The window has opened under a pointer that rests.
TEST_F(SlotsTest, AClickedSlotGoesOutAgain) {
    screen.ui.windows.ShowWindow(0, 3);
    screen.Move(First);
    screen.ui.windows.ShowWindow(1, 3);
    screen.Click(First);
    const auto slot = mine->ButtonAt(First);
    EXPECT_EQ(slot->state, ButtonState::Hover);
    screen.Move(Nowhere);
    // No frame is run after the move: the move itself must put the light out.
    EXPECT_EQ(slot->state, ButtonState::Normal);
}

TEST_F(SlotsTest, ClicksReadAndUseWhatIsThere) {
    screen.Drag(First, First + Point{2, 2}); // a tiny movement is still a click
    screen.RightClick(Second);
    screen.DoubleClick(Second);
    screen.Click(Second);
    // The press of a double click without its release. Since the pointer then leaves the slot,
    // "use 1" must not be logged for it.
    screen.Handle(MouseButtonEvent{MouseButton::Left, true, true, Second, {}});
    screen.Move(There); // the second click becomes a pull
    screen.Release(Nowhere);
    screen.Click(Third); // an empty slot
    screen.RightClick(Third);
    mine->scroll.MoveTo(2);
    screen.Frame();
    screen.Click(Third); // on the last line: thing 6
    EXPECT_THAT(mine->done, ElementsAre("look 0", "use 1", "look 1", "use 1", "look 1", "look 6"));
    mine->open = false;
    screen.Frame();
    screen.Click(Third);
    screen.RightClick(Third);
    screen.Drag(Third, There);
    // A closed purse answers neither clicks nor pulls, so the six entries from above remain.
    EXPECT_EQ(mine->done.size(), 6u);
    EXPECT_THAT(other->done, IsEmpty());
}

TEST_F(SlotsTest, ThingsLieOnWhatTheWindowDraws) {
    const auto look = [this] {
        screen.Frame();
        const auto row = screen.picture.row<std::uint32_t>(40);
        return std::vector<std::uint32_t>(row.begin() + 10, row.begin() + 46);
    };
    const auto one = look();
    mine->amount = 20;
    EXPECT_NE(look(), one);
}

TEST_F(SlotsTest, AThingIsCarriedToAnotherSlotOrToTheWorld) {
    screen.Drag(First, There);
    screen.Drag(First, Second);
    screen.Drag(First, Nowhere);
    screen.Drag(Third, There);                // nothing was in that slot
    // This is y = 1, inside the other window but above its slots. The window keeps the thing from
    // falling to the ground, so outside doesn't get it either.
    screen.Drag(First, There - Point{0, 19}); // dropped beside the slots
    screen.Press(First);
    screen.Move(Second);
    screen.Release(First); // dropped where it was picked up
    EXPECT_THAT(other->done, ElementsAre("7 from 3/0 to 0"));
    EXPECT_THAT(mine->done, ElementsAre("7 from 3/0 to 1"));
    EXPECT_THAT(outside, ElementsAre(Carried{3, 0, 7}));
}

TEST_F(SlotsTest, TheThingHangsWhereThePlayerTookHoldOfIt) {
    const auto white = std::make_shared<PixelBuffer>(Size{35, 35}, PixelDepth::Rgb888);
    fill_rect(RenderTarget{*white}, {0, 0, 35, 35}, White);
    mine->icon = {.size = white->size(), .pixels = white};
    screen.Press(First);  // 10 pixels from the slot's corner
    screen.Move(Nowhere); // far away at once
    screen.Frame();
    const auto isWhite = [this](Point at) {
        return (screen.picture.row<std::uint32_t>(at.y)[static_cast<std::size_t>(at.x)] & 0xFFFFFF) ==
               0xFFFFFF;
    };
    // The slot's corner is at {10, 10}, so the hold is 10 pixels into the picture. Its 35 pixels
    // then reach from -10 to +24 around the pointer, and -11 is just outside.
    EXPECT_TRUE(isWhite(Nowhere - Point{10, 10}));
    EXPECT_TRUE(isWhite(Nowhere + Point{24, 24}));
    EXPECT_FALSE(isWhite(Nowhere - Point{11, 11}));
}

TEST_F(SlotsTest, TheHandFindsItsThingAgainOrLetsGo) {
    auto pull = [this] {
        screen.Press(First);
        screen.Move(Second);
    };
    pull();
    std::swap(mine->ids[0], mine->ids[6]); // sorted into a slot that isn't visible
    // The frame lets the hand look for 7 again and find it at index 6, which the drop then reports
    // as its origin.
    screen.Frame();
    screen.Release(There);
    EXPECT_THAT(other->done, ElementsAre("7 from 3/6 to 0"));

    // After the swap the first slot holds 5, so this pull takes 5. It is gone before the release,
    // with no frame between, and the drop must come to nothing.
    pull();
    mine->ids[0] = 0; // the item was used up
    screen.Release(There);
    mine->ids[0] = 7;
    pull();
    screen.ui.windows.ShowWindow(0, 3);
    screen.Release(There);
    screen.ui.windows.ShowWindow(1, 3);
    pull();
    screen.ui.windows.RemoveWindow(3);
    // The last share of the window that the test holds. The hand still has a thing from it and
    // must cope with its absence in the next frame.
    mine.reset();
    screen.Frame();
    screen.Release(There);
    EXPECT_EQ(other->done.size(), 1u);
    EXPECT_FALSE(screen.ui.hand.carried());
}

// Otherwise it would fall to the ground where the window was, and anybody could take it.
TEST_F(SlotsTest, AThingGoesBackWhenAWindowClosesThatCouldTakeIt) {
    constexpr int plain = 4;
    screen.ui.windows.AddWindow(
        std::make_shared<window>(screen.ui, WindowData{.id = plain, .name = "Plain"}));
    // The other purse has slots and could have taken the thing, so closing it ends the pull and
    // nothing reaches the ground. The plain window has none, so the pull goes on and the release
    // at {320, 320} drops the thing: the count goes from 0 to 1.
    for (const int closed : {other->id(), plain}) {
        screen.ui.windows.ShowWindow(1, closed);
        screen.Press(First);
        screen.Move(There);
        screen.ui.windows.ShowWindow(0, closed);
        screen.Release(There + Point{0, 300});
        EXPECT_EQ(outside.size(), closed == plain ? 1u : 0u);
    }
}

} // namespace
