#pragma once
// The steps of one frame: first everything moves, then the picture is drawn.

#include "Graphic/RenderTarget.h"
#include "Places/PlaceList.h"

enum class MovePlace {
    // Everywhere, also on the screens before the game.
    Network,
    NamedTimers,
    // Only in the world.
    Picking, // finds what is under the pointer
    Hero,
    OtherCharacters,
    Portals,
    SiegeItems,
    Siege,
    DrawList, // collects what the picture of this frame shows
    TriggeredSounds,
    Bosses,
    LifeSkills,
    HeroDone,
    Items,
    ChatMacros,
    InstanceDungeon,
    PeriodicNotice,
    Reminder,
    Count
};
using MovePlaces = PlaceList<MovePlace, void()>;
namespace MoveStretch {
constexpr Stretch Always{MovePlace::Network, MovePlace::NamedTimers};
constexpr Stretch InWorld{MovePlace::Picking, MovePlace::Reminder};
} // namespace MoveStretch
static_assert(HoldAll({MoveStretch::Always, MoveStretch::InWorld}));

enum class DrawPlace {
    // Screens that replace the world's picture.
    SceneEditor,
    LoadingScreen,
    Version, // drawn over the loading screen
    FrontEnd,
    // The world, drawn into the game view.
    TownOnMinimap,
    Ground,
    PointerShape,
    Characters, // with everything else that stands on the map, sorted by depth
    Objects3D,
    // The screen: the interface from the bottom up.
    ClassicHud,
    Windows,
    PopupWindows,
    ButtonSets,
    ScreenEffects,
    DimOverlays,
    HudOverlays,
    InterfaceOverlays,
    SiegeOverlay,
    Minimap,
    Quests,
    Hints, // hover texts for what is under the pointer
    // Also drawn on the screens before the game.
    DisconnectBox,
    Pointer,
    Count
};
using DrawPlaces = PlaceList<DrawPlace, void(const RenderTarget&)>;
namespace DrawStretch {
constexpr Stretch Editor{DrawPlace::SceneEditor};
constexpr Stretch Loading{DrawPlace::LoadingScreen, DrawPlace::Version};
constexpr Stretch FrontEnd{DrawPlace::FrontEnd};
constexpr Stretch World{DrawPlace::TownOnMinimap, DrawPlace::Objects3D};
constexpr Stretch Interface{DrawPlace::ClassicHud, DrawPlace::Hints};
constexpr Stretch OverAll{DrawPlace::DisconnectBox, DrawPlace::Pointer};
} // namespace DrawStretch
static_assert(HoldAll({DrawStretch::Editor, DrawStretch::Loading, DrawStretch::FrontEnd, DrawStretch::World,
                       DrawStretch::Interface, DrawStretch::OverAll}));
