#pragma once
// The steps of one frame: first everything moves, then the picture is drawn.

#include "Graphic/RenderTarget.h"
#include "Places/PlaceList.h"

enum class MovePlace {
    // Always.
    DraggedButton,
    Network,
    NamedTimers,
    // Without a world.
    NothingSelected,
    // In the world.
    AutoHunt,
    Picking, // what is under the pointer
    Hero,
    OtherCharacters,
    Portals,
    SiegeItems,
    Siege,
    Minimap,
    DrawList, // what stands where, for this frame's picture
    TriggeredSounds,
    Bosses,
    LifeSkills,
    HeroDone,
    Items,
    ChatMacros,
    ArenaWindow,
    PremiumClock,
    InstanceDungeon,
    PeriodicNotice,
    Reminder,
    AttendanceBook,
    Storage,
    Count
};
using MovePlaces = PlaceList<MovePlace, void()>;

enum class DrawPlace {
    // Screens of their own.
    SceneEditor,
    LoadingScreen,
    Version, // over the one above
    FrontEnd,
    // The world: its target is the game view.
    TownOnMinimap,
    Ground,
    PointerShape,
    Characters, // and everything else that stands on the map, sorted
    Objects3D,
    // The screen: the interface from the bottom up.
    ClassicHud,
    Windows,
    PopupWindows,
    Party,
    HelpBook,
    ButtonSets,
    InterfaceTexts,
    ScreenEffects,
    DimOverlays,
    EventGame,
    HudOverlays,
    InterfaceOverlays,
    AutoHunt,
    InterfaceTop,
    PartyHud,
    SiegeOverlay,
    Minimap,
    Quests,
    HelpTexts,
    PartyNames,
    Hints, // of what lies under the pointer
    // Also on the screens before the game.
    DisconnectBox,
    Pointer,
    Count
};
using DrawPlaces = PlaceList<DrawPlace, void(const RenderTarget&)>;
