/*
 * Feeds key and mouse events to an InputRouter and checks which places are offered each event, in
 * which order, and what is left in InputState. Hang puts a recording function at a place, and Told
 * returns the recorded names and empties the list, so each check covers only the events since the
 * last one. A recording function can also take an event, which often ends the round. The router
 * reads the state, the hero and the clock anew as it handles events, so a test changes those
 * members between two events to reach another case.
 */
#include "Play/Input/InputRouter.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Records which places were offered an event, and in which order.
struct InputRouterTest : testing::Test {
    Places places;
    ClientState state{.app = AppState::InGame, .ScreenState = Screen::InGame};
    InputState input;
    ManualClock time;
    FrameClock clock{time};
    // Handed over through a function and not as a copy, so a test can change the hero after the
    // router was built.
    HeroView hero;
    bool overWindow = false;
    int closed = 0;
    // Built from the members above, which therefore have to stay declared before it.
    InputRouter router{places,
                       state,
                       input,
                       {.clock = clock,
                        .inHouse = true,
                        .hero = [this] { return hero; },
                        .overWindow = [this](Point) { return overWindow; },
                        .close = [this] { ++closed; }}};

    std::vector<std::string> told;
    // Keeps the functions in place until the test ends. As the last member it is destroyed first,
    // while the lists and told still exist.
    std::vector<Hook> hooks;

    // Fits lists with different arguments and results, as the types are taken from the list
    // itself. The arguments are ignored and only the name is recorded.
    template <typename Place, typename Result, typename... Arguments>
    void Hang(PlaceList<Place, Result(Arguments...)>& list, Place place, std::string name,
              bool takes = false) {
        hooks.push_back(list.Add(place, [this, name, takes](Arguments...) -> Result {
            told.push_back(name);
            // The cast also works where the result is void: the value is then dropped, so one
            // function serves both sorts of lists.
            return static_cast<Result>(takes);
        }));
    }

    std::vector<std::string> Told() { return std::exchange(told, {}); }

    // The type needs its leading colons here, because this function has the same name and hides
    // it. In Key::Control the function doesn't disturb, since only types and namespaces count
    // before the colons.
    void Key(::Key key, bool pressed = true) { router.KeyProc({key, pressed, false, {}}); }
    void Mouse(MouseButton button, bool pressed, Point at = {10, 20}, bool twice = false) {
        router.MouseProc(MouseButtonEvent{button, pressed, twice, at, {}});
    }
};

} // namespace

TEST_F(InputRouterTest, RemembersWhatIsHeld) {
    Key(Key::Control);
    EXPECT_TRUE(input.key_ctrl);
    Mouse(MouseButton::Left, true);
    EXPECT_TRUE(input.lbutton_held);
    EXPECT_TRUE(input.world_click);
    // Forgets keys and buttons without a release event for them, and the open click with them.
    router.ResetKeyState();
    EXPECT_FALSE(input.key_ctrl);
    EXPECT_FALSE(input.lbutton_held);
    EXPECT_FALSE(input.world_click) << "otherwise the hero would turn to the pointer without a click";

    // The first move only sets the position, before anything listens. The second goes to the same
    // point and must not be passed on.
    router.MouseProc(MouseMoveEvent{{5, 6}});
    Hang(places.hover, HoverPlace::Buttons, "hover");
    router.MouseProc(MouseMoveEvent{{5, 6}});
    EXPECT_THAT(Told(), ElementsAre()) << "it didn't move";
}

TEST_F(InputRouterTest, AltHomeSwitchesQuadsOffAndOn) {
    // Presses and releases Home, so a switch that acted on both would be noticed, too.
    const auto press = [&] {
        Key(Key::Home);
        Key(Key::Home, false);
        return input.quads;
    };
    EXPECT_TRUE(press());
    // Alt stays down for both following presses: the first switches quads off, the second on
    // again.
    Key(Key::Alt);
    EXPECT_FALSE(press());
    EXPECT_TRUE(press());
}

TEST_F(InputRouterTest, AClickGoesDownTheLayers) {
    using enum LeftPressPlace;
    struct Row {
        LeftPressPlace place;
        const char* name;
    };
    // clang-format off
    const Row rows[] = {
        {TrainingDialogue, "training"}, {PrivateShop, "shop"},   {SecondButtons, "second"},
        {RivalTarget, "rival"},         {Windows, "windows"},    {ContextMenus, "menus"},   {Buttons, "buttons"},
        {Listeners, "listener"},        {WindowRects, "rects"},  {TargetInReach, "target"},
    };
    // clang-format on
    for (const auto& row : rows) Hang(places.leftPress, row.place, row.name);
    Hang(places.transients, TransientPlace::Storage, "storage closes");
    Hang(places.transients, TransientPlace::QuestFrame, "quest frame closes");

    Mouse(MouseButton::Left, true);
    // Nobody takes this click, so it passes through all ten layers and reaches the field. The
    // storage closes on the way, but the quest frame doesn't.
    EXPECT_THAT(Told(), ElementsAre("training", "shop", "second", "rival", "windows", "menus", "buttons",
                                    "listener", "rects", "target", "storage closes"));
    EXPECT_EQ(input.world_click, (Point{10, 20}));
    EXPECT_EQ(input.world_target, (Point{10, 20}));
    Mouse(MouseButton::Left, false);
    EXPECT_FALSE(input.world_click);

    // With the exit menu open, the private shop and the second buttons are left out. The other
    // layers are still asked.
    state.exitMenu = 1;
    Mouse(MouseButton::Left, true);
    EXPECT_THAT(Told(), ElementsAre("training", "rival", "windows", "menus", "buttons", "listener", "rects",
                                    "target", "storage closes"));
    state.exitMenu = 0;

    // When a function takes the click, the rest isn't called. A quest frame that was opened by a click
    // closes.
    input.world_click.reset();
    Hang(places.leftPress, Windows, "a window", true);
    Mouse(MouseButton::Left, true);
    EXPECT_EQ(Told().back(), "quest frame closes");
    EXPECT_FALSE(input.world_click);
}

TEST_F(InputRouterTest, ADoubleClickOnSomebodyDoesntSendTheHeroPast) {
    // Clears the target first, so the result tells whether this very click has sent the hero
    // somewhere.
    const auto clicks = [this](Point at, bool twice) {
        input.world_target.reset();
        Mouse(MouseButton::Left, true, at, twice);
        Mouse(MouseButton::Left, false, at);
        return input.world_target.has_value();
    };
    hero.pointsAtSomebody = true;
    EXPECT_TRUE(clicks({10, 20}, false));
    hero.pointsAtSomebody = false; // the view has moved
    // One pixel beside the first click still counts as the same place. That click was on somebody,
    // so its double click must not become an order to walk to the ground.
    EXPECT_FALSE(clicks({11, 20}, true));
    EXPECT_TRUE(clicks({30, 20}, true)) << "another place";
    // The click before it at this place was on the ground, so nothing is held back.
    EXPECT_TRUE(clicks({30, 20}, true)) << "the ground";
}

TEST_F(InputRouterTest, ALockedHeroHearsLittle) {
    // A locked hero leaves the windows and the right button without a call. A single left press
    // goes to the places for locked presses instead, and a double click goes nowhere.
    hero.locked = true;
    Hang(places.leftPress, LeftPressPlace::Windows, "windows");
    Hang(places.lockedPress, LockedPressPlace::EditBoxes, "edit");
    Hang(places.rightPress, RightPressPlace::ContextMenus, "right");
    Hang(places.keys, KeyPlace::Minimap, "minimap");
    Hang(places.keys, KeyPlace::Chat, "chat");
    Mouse(MouseButton::Left, true, {10, 20}, true);
    EXPECT_THAT(Told(), ElementsAre()) << "double clicks";
    Mouse(MouseButton::Left, true);
    Mouse(MouseButton::Right, true);
    Key(Key::Tab);
    Key(Key::Up);
    Key(Key::Down);
    Key(Key::Down, false);
    // Of the four key events only two reach the chat, and none reaches the minimap.
    EXPECT_THAT(Told(), ElementsAre("edit", "chat", "chat"));
    EXPECT_TRUE(input.world_click);
}

TEST_F(InputRouterTest, DropsPressesBeyondTheCorner) {
    // A press is dropped only when both limits are passed: 801, 600 is lost, while 801, 599 and
    // 800, 700 each pass one limit and count.
    for (auto [at, held] : {std::pair{Point{801, 600}, false}, {{801, 599}, true}, {{800, 700}, true}}) {
        Mouse(MouseButton::Left, true, at);
        EXPECT_EQ(input.lbutton_held, held) << at.x << ' ' << at.y;
        Mouse(MouseButton::Left, false, at);
    }
}

TEST_F(InputRouterTest, KeysCanBeHeldBack) {
    Hang(places.keys, KeyPlace::HelpMode, "help mode");
    Hang(places.keys, KeyPlace::Minimap, "minimap");
    Hang(places.keys, KeyPlace::Shortcuts, "shortcuts");
    Key(Key::Tab);
    EXPECT_THAT(Told(), ElementsAre("help mode", "minimap", "shortcuts"));
    // Added last, but the place decides the order: the chest comes after the help mode and before
    // the minimap. As it takes the key, the minimap and the shortcuts aren't asked.
    Hang(places.keys, KeyPlace::TreasureChest, "chest", true);
    Key(Key::Tab);
    EXPECT_THAT(Told(), ElementsAre("help mode", "chest"));
}

TEST_F(InputRouterTest, EscapeClosesOneThingAtATime) {
    Hang(places.buttonKeys, ButtonKeyPlace::Windows, "cancel button");
    Hang(places.escape, EscapePlace::QuestDialogue, "quest");
    Hang(places.escape, EscapePlace::Minimap, "minimap", true);
    Hang(places.escape, EscapePlace::Dialogue, "dialogue");
    Hang(places.escape, EscapePlace::Evolution, "window");
    Hang(places.keys, KeyPlace::HeldItem, "drops it");
    Key(Key::Escape);
    // The press reaches only the buttons. The places for Escape wait for the release.
    EXPECT_THAT(Told(), ElementsAre("cancel button"));
    Key(Key::Escape, false);
    // The minimap returns true here, and the places after it are called all the same.
    EXPECT_THAT(Told(), ElementsAre("cancel button", "quest", "minimap", "dialogue", "window"));
    state.exitMenu = 1;
    Key(Key::Escape);
    Key(Key::Escape, false);
    // With the exit menu open, press and release together reach the buttons once, then the held
    // item and the Evolution place. The quest, the minimap and the dialogue are passed over.
    EXPECT_THAT(Told(), ElementsAre("cancel button", "drops it", "window"));
}

TEST_F(InputRouterTest, EnterPressesTheDefaultButton) {
    Hang(places.buttonKeys, ButtonKeyPlace::FrontEnd, "front end");
    Hang(places.buttonKeys, ButtonKeyPlace::Windows, "window");
    Key(Key::Enter);
    Key(Key::Enter, false);
    Mouse(MouseButton::Middle, true);
    // Press and release of Enter and a press of the middle button each count, which makes three.
    // The front end's place isn't asked during the game.
    EXPECT_THAT(Told(), ElementsAre("window", "window", "window"));
    // Stands in for the button at the next release and is used up by it, so the release after that
    // goes to the window again.
    input.enter_action = [this] { told.push_back("sends the line"); };
    Key(Key::Enter, false);
    Key(Key::Enter, false);
    EXPECT_THAT(Told(), ElementsAre("sends the line", "window")) << "once";
    state = {.app = AppState::FrontEnd, .ScreenState = Screen::Login};
    Key(Key::Enter);
    EXPECT_THAT(Told(), ElementsAre("front end", "window"));
}

TEST_F(InputRouterTest, AltF4AsksInTheGameAndClosesBefore) {
    Hang(places.exitMenu, ExitMenuPlace::Trade, "trade ends");
    Hang(places.exitMenu, ExitMenuPlace::Menu, "menu");
    // Alt is never released in this test, so each F4 below counts as Alt and F4 together.
    Key(Key::Alt);
    Key(Key::F4);
    EXPECT_THAT(Told(), ElementsAre("trade ends", "menu"));
    // This place comes before the other two. Since it takes the request, the trade goes on and no
    // menu opens.
    Hang(places.exitMenu, ExitMenuPlace::TreasureChest, "not now", true);
    Key(Key::F4);
    EXPECT_THAT(Told(), ElementsAre("not now"));
    EXPECT_EQ(closed, 0);
    // Outside the game there is no question: the close function is called at once.
    state.app = AppState::FrontEnd;
    Key(Key::F4);
    EXPECT_EQ(closed, 1);
}

TEST_F(InputRouterTest, ClosingTheAuctionHoldsTheHeroBack) {
    Mouse(MouseButton::Left, true);
    // A click that closes no auction leaves the time at 0, so the hero may walk immediately.
    EXPECT_EQ(input.no_step_before, 0);
    Hang(places.transients, TransientPlace::UnionHouseAuction, "auction closes", true);
    Mouse(MouseButton::Left, true);
    // One second after now. The clock is moved by hand and stands still here, so the sum can be
    // compared exactly.
    EXPECT_EQ(input.no_step_before, clock.GetElapsedMs() + 1000);
}

TEST_F(InputRouterTest, ModesFollowKeysAndZones) {
    Key(Key::Alt);
    EXPECT_TRUE(input.alt_mode);
    // Both keys together make a mode of their own, which replaces the one for Alt alone.
    Key(Key::Control);
    EXPECT_TRUE(input.ctrl_alt_mode);
    EXPECT_FALSE(input.alt_mode);
    Key(Key::Control, false);
    EXPECT_FALSE(input.ctrl_alt_mode);
    Key(Key::Alt, false);
    Key(Key::Alt);
    Key(Key::Alt, false);
    EXPECT_FALSE(input.alt_mode); // otherwise the hero couldn't walk any more

    // In these zones Control with Alt has no effect. The keys are released before the click, so
    // only the zone decides about attacks there, and of these four only 41 allows them.
    for (int zone : {41, 412, 710, 769}) {
        hero.zone = zone;
        Key(Key::Control);
        Key(Key::Alt);
        EXPECT_FALSE(input.ctrl_alt_mode) << zone;
        Key(Key::Alt, false);
        Key(Key::Control, false);
        Mouse(MouseButton::Left, true);
        EXPECT_EQ(input.attack_allowed, zone == 41) << "elsewhere a contest says who is an enemy";
    }
    // A new value for the whole hero also sets his zone back to its default, so the last zone of
    // the loop has no influence on the rest.
    hero = {.phase = Phase::Fighting};
    Key(Key::Shift);
    EXPECT_FALSE(input.shift_mode);
    Mouse(MouseButton::Left, true);
    EXPECT_FALSE(input.attack_allowed);
    // In a fight it takes Control to allow an attack. The permission is worked out at the press,
    // so the key has to be down before the click.
    Key(Key::Control);
    Mouse(MouseButton::Left, true);
    EXPECT_TRUE(input.attack_allowed);
}

TEST_F(InputRouterTest, TheWheelScrollsAndSteps) {
    Hang(places.wheel, WheelPlace::Interface, "scrolls");
    router.MouseProc(MouseWheelEvent{2, {}});
    EXPECT_THAT(Told(), ElementsAre("scrolls"));
    // Only the sign of the wheel counts, and it is reversed: 2 becomes one step back.
    EXPECT_EQ(input.step_dir, -1);
    Key(Key::Right);
    EXPECT_EQ(input.step_dir, 1);
}

TEST_F(InputRouterTest, TheFrontEndHasItsOwnLayers) {
    state = {.app = AppState::FrontEnd, .ScreenState = Screen::Servers};
    Hang(places.frontMouse, FrontMousePlace::Scene, "scene");
    Hang(places.frontMouse, FrontMousePlace::Buttons, "buttons");
    Hang(places.frontKeys, FrontKeyPlace::Scene, "key");
    // Must stay silent, since the layers of the game aren't asked in the front end.
    Hang(places.leftPress, LeftPressPlace::Windows, "game");
    Mouse(MouseButton::Left, true);
    Mouse(MouseButton::Left, false);
    Key(Key::F1);
    // Press and release each pass through both mouse places. F1 is offered to the scene and still
    // switches the help on.
    EXPECT_THAT(Told(), ElementsAre("scene", "buttons", "scene", "buttons", "key"));
    EXPECT_TRUE(input.help_overlay);
    Hang(places.frontMouse, FrontMousePlace::Scene, "takes it", true);
    Mouse(MouseButton::Left, true);
    // Two functions at one place are called in the order in which they were added. The second
    // takes the press, so the buttons no longer hear of it.
    EXPECT_THAT(Told(), ElementsAre("scene", "takes it"));
}
