#pragma once
// The places at which features take part in the client's life. Start-up hands this to each feature.
// PlaceList.h shows how a feature uses it; each list shows its order.

#include "Places/EnterPlaces.h"
#include "Places/FramePlaces.h"
#include "Places/InputPlaces.h"
#include "Places/LoadingPlaces.h"
#include "Places/ReachedPlaces.h"
#include "Places/ResetPlaces.h"
#include "Places/ScenePlaces.h"
#include "Places/ZonePlaces.h"

struct Places {
    MovePlaces move;
    DrawPlaces draw;
    CharacterPlaces character;
    ScenePlaces scene;
    EnterPlaces enter;
    ResetPlaces reset;
    LoadingPlaces loading;
    ZonePlaces zone;
    ReachedPlaces reached;

    ButtonKeyPlaces buttonKeys;
    KeyPlaces keys;
    EscapePlaces escape;
    HoverPlaces hover;
    LeftPressPlaces leftPress;
    LockedPressPlaces lockedPress;
    LeftReleasePlaces leftRelease;
    RightPressPlaces rightPress;
    RightReleasePlaces rightRelease;
    WheelPlaces wheel;
    TransientPlaces transients;
    ExitMenuPlaces exitMenu;
    AttackRulePlaces attackRules;
    FileDropPlaces fileDrops;
    DropPlaces drops;

    FrontKeyPlaces frontKeys;
    FrontMousePlaces frontMouse;

    // The list that a place belongs to.
    template <typename Place>
    auto& Of() {
        return Find<Place>(move, draw, character, scene, reached, enter, reset, loading, zone, buttonKeys,
                           keys, escape, hover, leftPress, lockedPress, leftRelease, rightPress, rightRelease,
                           wheel, transients, exitMenu, attackRules, fileDrops, drops, frontKeys, frontMouse);
    }

private:
    template <typename Place, typename List, typename... More>
    static auto& Find(List& list, More&... more) {
        if constexpr (std::is_same_v<Place, typename List::Name>)
            return list;
        else
            return Find<Place>(more...);
    }
};
