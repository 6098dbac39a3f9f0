#pragma once
// Where features take part in the client's life. Start-up hands this to each of them; see PlaceList.h for how
// they hang themselves in, and each list for its order.

#include "Places/FramePlaces.h"
#include "Places/InputPlaces.h"
#include "Places/LoadingPlaces.h"
#include "Places/ResetPlaces.h"
#include "Places/ZonePlaces.h"

struct Places {
    MovePlaces move;
    DrawPlaces draw;
    ResetPlaces reset;
    LoadingPlaces loading;
    ZonePlaces zone;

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

    FrontKeyPlaces frontKeys;
    FrontMousePlaces frontMouse;
};
