#pragma once
// Converts SDL's keys to the client's. Only Platform includes this.

#include "Platform/Display.h"

#include <SDL.h>

Key KeyOf(const SDL_Keysym& key);
Modifiers ModifiersOf(Uint16 state);
