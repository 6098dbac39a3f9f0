#pragma once
// The hero has reached the target that the player chose. What happens then depends on the kind of target.
//
//     {ReachedPlace::Item, &FieldItems::PickUp}

#include "Places/PlaceList.h"

class char_type; // declared in World

enum class ReachedPlace {
    Player,
    Npc,
    Monster,
    Item,   // lies on the ground
    Object, // exists only in this client, not on the server
    Count
};
using ReachedPlaces = PlaceList<ReachedPlace, void(char_type& target)>;
