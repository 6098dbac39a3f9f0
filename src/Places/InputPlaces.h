#pragma once
// The order in which keys and clicks are offered to features. The first that answers true has taken it, where
// nothing else is said.

#include "Places/Carried.h"
#include "Places/PlaceList.h"
#include "Platform/Display.h"

// Enter and Escape press the default and the cancel button of whatever is open; they come down, then up.
// Enter can be the middle mouse button too.
enum class ButtonKey { Enter, Escape, MiddleButton };
struct ButtonKeyPress {
    ButtonKey key;
    bool pressed;
};
enum class ButtonKeyPlace { FrontEnd, Windows, Count };
using ButtonKeyPlaces = PlaceList<ButtonKeyPlace, void(const ButtonKeyPress&)>; // all are told
namespace ButtonKeyStretch {
constexpr Stretch FrontEnd{ButtonKeyPlace::FrontEnd, ButtonKeyPlace::Windows};
constexpr Stretch Game{ButtonKeyPlace::Windows};
} // namespace ButtonKeyStretch
static_assert(HoldAll({ButtonKeyStretch::FrontEnd, ButtonKeyStretch::Game}));

// Other keys in the game, down and up.
enum class KeyPlace {
    // While they hold a key back nobody else sees it.
    HelpMode,
    TreasureChest,
    // Each knows its own keys; nobody takes another's.
    Modes,            // Ctrl, Alt, Shift
    Buttons,          // F9 to F12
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
    // While the exit menu is open: Escape
    Lottery,
    HeldItem,
    Count
};
using KeyPlaces = PlaceList<KeyPlace, bool(const KeyEvent&)>;
namespace KeyStretch {
constexpr Stretch Holders{KeyPlace::HelpMode, KeyPlace::TreasureChest};
constexpr Stretch Game{KeyPlace::Modes, KeyPlace::Shortcuts};
constexpr Stretch MenuEscape{KeyPlace::Lottery, KeyPlace::HeldItem};
} // namespace KeyStretch
static_assert(HoldAll({KeyStretch::Holders, KeyStretch::Game, KeyStretch::MenuEscape}));

// What Escape closes in the game when it comes up.
enum class EscapePlace {
    // Only the first that has something to close, and not while the exit menu is open.
    QuestDialogue,
    QuestFrame,
    Minimap,
    // Always told, also not while the exit menu is open.
    Dialogue,
    // And these always.
    TrainingCentre,
    AttendanceBook,
    Evolution,
    MiniGameCentre,
    QuestWindow,
    Count
};
using EscapePlaces = PlaceList<EscapePlace, bool()>;
namespace EscapeStretch {
constexpr Stretch FirstOne{EscapePlace::QuestDialogue, EscapePlace::Minimap};
constexpr Stretch WithoutMenu{EscapePlace::Dialogue};
constexpr Stretch Always{EscapePlace::TrainingCentre, EscapePlace::QuestWindow};
} // namespace EscapeStretch
static_assert(HoldAll({EscapeStretch::FirstOne, EscapeStretch::WithoutMenu, EscapeStretch::Always}));

struct MouseInput {
    enum class Kind { Move, Press, Release, Wheel };
    Kind kind;
    Point at;
    bool doubleClick = false;
    int steps = 0; // of the wheel; positive: away from the player
};
using MouseFunction = bool(const MouseInput&);

// Before the game: the left button, moves and the wheel.
enum class FrontMousePlace { SceneEditor, Scene, Buttons, WindowRects, Count };
using FrontMousePlaces = PlaceList<FrontMousePlace, MouseFunction>;
namespace FrontMouseStretch {
constexpr Stretch Interface{FrontMousePlace::Buttons, FrontMousePlace::WindowRects};
} // namespace FrontMouseStretch
static_assert(HoldAll<FrontMousePlace>({FrontMouseStretch::Interface, FrontMousePlace::SceneEditor,
                                        FrontMousePlace::Scene}));
enum class FrontKeyPlace { SceneEditor, Scene, Count };
using FrontKeyPlaces = PlaceList<FrontKeyPlace, bool(const KeyEvent&)>;

// In the game.
enum class HoverPlace {
    SecondButtons, // told of every move, but not while the exit menu is open
    // The first that reacts.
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
    TrainingDialogue, // only told
    // Not while the exit menu is open.
    PrivateShop,
    SecondButtons,
    Collections,
    // Always.
    RivalTarget,
    Windows,
    ContextMenus, // only told
    Buttons,
    Listeners, // all of them are told
    WindowRects,
    TreasureChest,
    TargetInReach,
    HeroBusy,
    Count
};
using LeftPressPlaces = PlaceList<LeftPressPlace, MouseFunction>;
namespace LeftPressStretch {
constexpr Stretch Panels{LeftPressPlace::PrivateShop, LeftPressPlace::Collections};
constexpr Stretch World{LeftPressPlace::WindowRects, LeftPressPlace::HeroBusy};
} // namespace LeftPressStretch
static_assert(HoldAll<LeftPressPlace>({LeftPressPlace::TrainingDialogue, LeftPressStretch::Panels,
                                       LeftPressPlace::RivalTarget, LeftPressPlace::Windows,
                                       LeftPressPlace::ContextMenus, LeftPressPlace::Buttons,
                                       LeftPressPlace::Listeners, LeftPressStretch::World}));

// A hero who can't act still has these.
enum class LockedPressPlace { EditBoxes, WindowRects, TargetInReach, Count };
using LockedPressPlaces = PlaceList<LockedPressPlace, MouseFunction>;

enum class LeftReleasePlace {
    SecondButtons, // not while the exit menu is open
    Buttons,
    Listeners, // all of them are told
    WindowRects,
    ContextMenus, // only told
    Count
};
using LeftReleasePlaces = PlaceList<LeftReleasePlace, MouseFunction>;

enum class RightPressPlace {
    TreasureChest,
    ContextMenus, // this and the next two are only told
    Charms,
    Crafting,
    Windows,
    WindowRects,
    Shortcuts,
    // A right click on the world.
    CharacterMenu, // only told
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

enum class RightReleasePlace { ContextMenus, Charms, Count }; // all are only told
using RightReleasePlaces = PlaceList<RightReleasePlace, MouseFunction>;

enum class WheelPlace { ContextMenus, Interface, Count };
using WheelPlaces = PlaceList<WheelPlace, MouseFunction>;

// What a click on the world closes; true when there was something to close.
enum class TransientPlace {
    Storage,
    CharacterMenu,
    Trade,
    Crafting,
    BattleTower,
    UnionPanels,
    MessageBoxes,
    UnionHouseAuction,
    QuestMessage,
    UnionHouseNotice,
    QuestFrame, // only by a click that a window takes, when a click has opened it
    Count
};
using TransientPlaces = PlaceList<TransientPlace, bool()>;
namespace TransientStretch {
constexpr Stretch OfHero{TransientPlace::Storage, TransientPlace::Trade};
constexpr Stretch OfPlayer{TransientPlace::Storage, TransientPlace::MessageBoxes};
constexpr Stretch Notices{TransientPlace::QuestMessage, TransientPlace::UnionHouseNotice};
} // namespace TransientStretch
static_assert(HoldAll<TransientPlace>({TransientStretch::OfHero, TransientStretch::OfPlayer,
                                       TransientStretch::Notices, TransientPlace::UnionHouseAuction,
                                       TransientPlace::QuestFrame}));

// Opening the menu that ends the game. The first two can refuse with true; the others make room for it.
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

// Whether the hero may attack the one under the pointer: forbidden even when he insists, or free without
// that.
enum class AttackRulePlace { Forbidden, Arena, Count };
using AttackRulePlaces = PlaceList<AttackRulePlace, bool()>;

// Who gets what the player carries and lets go over the world.
enum class DropPlace { SiegeItems, Ground, Count };
using DropPlaces = PlaceList<DropPlace, bool(const Carried&, Point at)>;

// Files that the player drops on the window, by their path.
enum class FileDropPlace { PatchFolder, ChatMacros, DataFile, Count };
using FileDropPlaces = PlaceList<FileDropPlace, bool(const std::string&)>;
