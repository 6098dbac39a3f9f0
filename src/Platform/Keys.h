#pragma once
// SDL's keys in the client's words. Only Platform includes this.

#include "Platform/Display.h"

#include <SDL.h>

Key KeyOf(const SDL_Keysym& key);
Modifiers ModifiersOf(Uint16 state);
