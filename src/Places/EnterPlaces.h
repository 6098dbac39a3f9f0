#pragma once
// What features do when the player comes into the world: its screen is there, and he hasn't done anything
// yet.

#include "Places/PlaceList.h"

enum class EnterPlace { ChatLine, MainBar, AttendanceBook, Count };
using EnterPlaces = PlaceList<EnterPlace, void()>;

inline void enter_world(EnterPlaces& places) { places.Run(All<EnterPlace>); }
