#pragma once
// The order in which keys and clicks are offered to features. The first feature that answers true takes the
// input, unless a comment here says otherwise.

#include "Places/Carried.h"
#include "Places/PlaceList.h"
#include "Platform/Display.h"

// Enter and Escape press the default and the cancel button of the open window, on the way down and up. The
// middle mouse button can stand in for Enter.
enum class ButtonKey { Enter, Escape, MiddleButton };
struct ButtonKeyPress {
    ButtonKey key;
    bool pressed;
};
enum class ButtonKeyPlace { FrontEnd, Windows, Count };
using ButtonKeyPlaces = PlaceList<ButtonKeyPlace, void(const ButtonKeyPress&)>; // all features are told
namespace ButtonKeyStretch {
constexpr Stretch FrontEnd{ButtonKeyPlace::FrontEnd, ButtonKeyPlace::Windows};
constexpr Stretch Game{ButtonKeyPlace::Windows};
} // namespace ButtonKeyStretch
static_assert(HoldAll({ButtonKeyStretch::FrontEnd, ButtonKeyStretch::Game}));

// Every key in the game, down and up.
enum class KeyPlace {
    // These two can hold a key back: then no other feature sees it.
    HelpMode,
    TreasureChest,
    // All of these are told of every key but Escape, whatever they answer.
    Modes,            // Ctrl, Alt, Shift
    Buttons,          // F9 to F12. A released key comes here even before HelpMode, and then once more.
    SiegeDisplay,     // Ctrl+`
    Minimap,          // Tab, F1
    Help,             // F1
    MainBar,          // F2 to F4
    QuickSlots,       // F5 to F7
    DeveloperDisplay, // F8
    Notices,          // Delete
    Chat,             // Up, Down
    PrivateShop,      // Page Up, Page Down
    SkillSets,        // Alt+1 to Alt+3
    Shortcuts,        // Ctrl+1 to Ctrl+0
    HeldItem,         // Escape, while the exit menu is open
    Count
};
using KeyPlaces = PlaceList<KeyPlace, bool(const KeyEvent&)>;
namespace KeyStretch {
constexpr Stretch Holders{KeyPlace::HelpMode, KeyPlace::TreasureChest};
constexpr Stretch Game{KeyPlace::Modes, KeyPlace::Shortcuts};
constexpr Stretch MenuEscape{KeyPlace::HeldItem};
} // namespace KeyStretch
static_assert(HoldAll({KeyStretch::Holders, KeyStretch::Game, KeyStretch::MenuEscape}));

// What Escape closes in the game, when the key is released.
enum class EscapePlace {
    // Only the first feature that has something to close, and not while the exit menu is open.
    QuestDialogue,
    Minimap,
    // Told in any case, except while the exit menu is open.
    Dialogue,
    // Told in any case, even while the exit menu is open.
    TrainingCentre,
    AttendanceBook,
    Evolution,
    Count
};
using EscapePlaces = PlaceList<EscapePlace, bool()>;
namespace EscapeStretch {
constexpr Stretch FirstOne{EscapePlace::QuestDialogue, EscapePlace::Minimap};
constexpr Stretch WithoutMenu{EscapePlace::Dialogue};
constexpr Stretch Always{EscapePlace::TrainingCentre, EscapePlace::Evolution};
} // namespace EscapeStretch
static_assert(HoldAll({EscapeStretch::FirstOne, EscapeStretch::WithoutMenu, EscapeStretch::Always}));

struct MouseInput {
    enum class Kind { Move, Press, Release, Wheel };
    Kind kind;
    Point at;
    bool doubleClick = false;
    int steps = 0; // of the mouse wheel; positive: away from the player
};
using MouseFunction = bool(const MouseInput&);

// On the screens before the game: the left button, moves and the wheel.
enum class FrontMousePlace { SceneEditor, Scene, Buttons, WindowRects, Count };
using FrontMousePlaces = PlaceList<FrontMousePlace, MouseFunction>;
namespace FrontMouseStretch {
constexpr Stretch Interface{FrontMousePlace::Buttons, FrontMousePlace::WindowRects};
} // namespace FrontMouseStretch
static_assert(HoldAll<FrontMousePlace>({FrontMouseStretch::Interface, FrontMousePlace::SceneEditor,
                                        FrontMousePlace::Scene}));
enum class FrontKeyPlace { SceneEditor, Scene, Count };
using FrontKeyPlaces = PlaceList<FrontKeyPlace, bool(const KeyEvent&)>;

// In the game: moves of the mouse.
enum class HoverPlace {
    SecondButtons, // told of every move, but not while the exit menu is open
    // Only the first feature that reacts.
    Buttons,
    WindowRects,
    Count
};
using HoverPlaces = PlaceList<HoverPlace, MouseFunction>;
namespace HoverStretch {
constexpr Stretch Reacting{HoverPlace::Buttons, HoverPlace::WindowRects};
} // namespace HoverStretch
static_assert(HoldAll<HoverPlace>({HoverPlace::SecondButtons, HoverStretch::Reacting}));

enum class LeftPressPlace {
    TrainingDialogue, // can't take the click
    // Not while the exit menu is open.
    PrivateShop,
    SecondButtons,
    // Also while the exit menu is open.
    RivalTarget,
    Windows,
    ContextMenus, // can't take the click
    Buttons,
    Listeners, // all of them are told
    WindowRects,
    TargetInReach,
    HeroBusy,
    Count
};
using LeftPressPlaces = PlaceList<LeftPressPlace, MouseFunction>;
namespace LeftPressStretch {
constexpr Stretch Panels{LeftPressPlace::PrivateShop, LeftPressPlace::SecondButtons};
constexpr Stretch World{LeftPressPlace::WindowRects, LeftPressPlace::HeroBusy};
} // namespace LeftPressStretch
static_assert(HoldAll<LeftPressPlace>({LeftPressPlace::TrainingDialogue, LeftPressStretch::Panels,
                                       LeftPressPlace::RivalTarget, LeftPressPlace::Windows,
                                       LeftPressPlace::ContextMenus, LeftPressPlace::Buttons,
                                       LeftPressPlace::Listeners, LeftPressStretch::World}));

// What a press can still reach while the hero is unable to act.
enum class LockedPressPlace { EditBoxes, WindowRects, TargetInReach, Count };
using LockedPressPlaces = PlaceList<LockedPressPlace, MouseFunction>;

enum class LeftReleasePlace {
    SecondButtons, // not while the exit menu is open
    Buttons,
    Listeners, // all of them are told
    WindowRects,
    ContextMenus, // can't take the click
    Count
};
using LeftReleasePlaces = PlaceList<LeftReleasePlace, MouseFunction>;

enum class RightPressPlace {
    TreasureChest,
    ContextMenus, // can't take the click
    Crafting,     // can't take the click
    Windows,
    WindowRects,
    Shortcuts,
    // A right click on the world.
    CharacterMenu, // can't take the click
    TargetInReach,
    Count
};
using RightPressPlaces = PlaceList<RightPressPlace, MouseFunction>;
namespace RightPressStretch {
constexpr Stretch Told{RightPressPlace::ContextMenus, RightPressPlace::Crafting};
constexpr Stretch Interface{RightPressPlace::Windows, RightPressPlace::Shortcuts};
} // namespace RightPressStretch
static_assert(HoldAll<RightPressPlace>({RightPressPlace::TreasureChest, RightPressStretch::Told,
                                        RightPressStretch::Interface, RightPressPlace::CharacterMenu,
                                        RightPressPlace::TargetInReach}));

enum class RightReleasePlace { ContextMenus, Count }; // can't take the click
using RightReleasePlaces = PlaceList<RightReleasePlace, MouseFunction>;

enum class WheelPlace { ContextMenus, Interface, Count }; // both are told, whatever they answer
using WheelPlaces = PlaceList<WheelPlace, MouseFunction>;

// Things that a click on the world closes, some of them also each step of the hero. True when something was closed.
enum class TransientPlace {
    Storage,
    CharacterMenu,
    Match, // another player's question for a match of beasts
    Crafting,
    BattleTower,
    UnionPanels,
    MessageBoxes,
    UnionHouseAuction,
    UnionHouseNotice,
    QuestFrame, // a person's menu. A click on the world doesn't close it, but one on another window does.
    Count
};
using TransientPlaces = PlaceList<TransientPlace, bool()>;
namespace TransientStretch {
constexpr Stretch OfHero{TransientPlace::Storage, TransientPlace::Match};
constexpr Stretch OfPlayer{TransientPlace::Storage, TransientPlace::MessageBoxes};
} // namespace TransientStretch
static_assert(HoldAll<TransientPlace>({TransientStretch::OfHero, TransientStretch::OfPlayer,
                                       TransientPlace::UnionHouseNotice, TransientPlace::UnionHouseAuction,
                                       TransientPlace::QuestFrame}));

// The exit menu is about to open. The first two places can refuse with true; the others make room for it.
enum class ExitMenuPlace {
    TreasureChest,
    MiniGameCentre,
    Trade,
    Shop,
    Storage,
    Crafting,
    HeldItem,
    Menu,
    Count
};
using ExitMenuPlaces = PlaceList<ExitMenuPlace, bool(int kind)>;
namespace ExitMenuStretch {
constexpr Stretch Refusing{ExitMenuPlace::TreasureChest, ExitMenuPlace::MiniGameCentre};
constexpr Stretch MakingRoom{ExitMenuPlace::Trade, ExitMenuPlace::Menu};
} // namespace ExitMenuStretch
static_assert(HoldAll({ExitMenuStretch::Refusing, ExitMenuStretch::MakingRoom}));

// Whether the hero may attack the character under the pointer: never, or even without
// holding Ctrl.
enum class AttackRulePlace { Forbidden, Arena, Count };
using AttackRulePlaces = PlaceList<AttackRulePlace, bool()>;

// Where an item goes that the player carries and drops over the world.
enum class DropPlace { SiegeItems, Ground, Count };
using DropPlaces = PlaceList<DropPlace, bool(const Carried&, Point at)>;

// Files that the player drops onto the client's window, by their path.
enum class FileDropPlace { PatchFolder, ChatMacros, DataFile, Count };
using FileDropPlaces = PlaceList<FileDropPlace, bool(const std::string&)>;
