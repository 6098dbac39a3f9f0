#pragma once
// Draws the world: the ground, everything that stands on it, and what lies over both.
//
//     draw_zone_ground(view, zone.ground(), world.view.camera);
//     DrawSortObject(view, list, world, places.character);
//     DrawObjectPass3D(view, list, world, places.scene);
//     DrawOverheads(view, list, places.character);

#include "Places/ScenePlaces.h"
#include "World/DrawObjects.h"

void draw_zone_ground(const RenderTarget& target, const FENewZone& map, Point camera);

void DrawSortObject(const RenderTarget& target, const DrawObjectBuffer& list, World& world,
                    CharacterPlaces& places);

// Draws portals, the hero's outline behind objects, and the character under the pointer. Needs quads.
void DrawObjectPass3D(const RenderTarget& target, const DrawObjectBuffer& list, World& world,
                      ScenePlaces& places);

// Draws what is over the characters' heads. Nothing in the world hides it.
void DrawOverheads(const RenderTarget& target, const DrawObjectBuffer& list, CharacterPlaces& places);
