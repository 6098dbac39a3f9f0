#pragma once
// Draws the world: its ground, everything that stands there, and what lies over both.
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

// Portals, the hero through what hides him, and who is under the pointer. None of it without quads.
void DrawObjectPass3D(const RenderTarget& target, const DrawObjectBuffer& list, World& world,
                      ScenePlaces& places);

// What is over everybody's head, and hidden by nobody.
void DrawOverheads(const RenderTarget& target, const DrawObjectBuffer& list, CharacterPlaces& places);
