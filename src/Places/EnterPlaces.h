#pragma once
// What features do when the player enters the world. The game's screen is there, and the player hasn't done
// anything yet.

#include "Places/PlaceList.h"

enum class EnterPlace { ChatLine, MainBar, AttendanceBook, Count };
using EnterPlaces = PlaceList<EnterPlace, void()>;

inline void enter_world(EnterPlaces& places) { places.Run(All<EnterPlace>); }
