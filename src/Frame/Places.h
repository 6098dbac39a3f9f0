#pragma once
// Where features take part in the client's life. Start-up hands this to each of them; see PlaceList.h for how
// they hang themselves in, and each list for its order.

#include "Frame/FramePlaces.h"
#include "Frame/InputPlaces.h"
#include "Frame/LoadingPlaces.h"
#include "Frame/ResetPlaces.h"
#include "Frame/ZonePlaces.h"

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
