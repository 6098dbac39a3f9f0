#pragma once
// The hero stands before the one to whom the player has sent him: what happens then, by what it is.
//
//     {ReachedPlace::Item, &FieldItems::PickUp}

#include "Places/PlaceList.h"

class char_type; // of World

enum class ReachedPlace {
    Player,
    Npc,
    Monster,
    Item,   // on the ground
    Object, // that only this client knows
    Count
};
using ReachedPlaces = PlaceList<ReachedPlace, void(char_type& target)>;
