#pragma once
// Names over heads: of those under the pointer, and of all players if the player likes.

#include "World/World.h"

void draw_pointed_names(const TextPainter& text, const World& world);
void draw_hover_names(const TextPainter& text, const World& world);
