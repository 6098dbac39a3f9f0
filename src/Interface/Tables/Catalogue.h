#pragma once
// The windows that features share or the server opens, with their rules. Windows further down in the list are at
// first above the others.

#include "Interface/Tables/WindowId.h"

#include <span>
#include <string_view>

// Popups are above all other windows. While one is open the others don't get the mouse.
enum class WindowList { Main, Popup };

// Panels share the right side of the screen, so only one is open at a time. The values are the game's own.
enum class Panel {
    None,
    Status, // the hero's values, and divine protection
    Inventory,
    Skills,
    Options, // the options, and the windows that they open
    Cards = 20,
    Any
};

// Why a window closes without the player closing it. Causes are combined with |.
enum ClosedBy {
    ClosedByStep = 1,     // the hero walks away from the place where it was opened
    ClosedByTalk = 2,     // the conversation that opened it ends
    ClosedByExitMenu = 4, // the player may leave the game, so no purchase or sale stays open
    ClosedByGuild = 8     // the player turns to the guild or its castles, so no purchase or sale stays open
};

struct WindowRules {
    Panel panel = Panel::None;
    bool withPanels = false; // closes together with any panel
    int layer = 0;           // 1 to 5: closes windows of its own and higher layers; waits for lower ones
    int owner = 0;           // the window to which it belongs, with which it stays open and works
    bool modal = false;
    bool allClicks = false;   // while it is open, no click reaches the world
    bool buttonsOnly = false; // clicks beside its buttons reach what is below it
    bool stays = false;       // stays open when the windows without a panel are closed
    bool exempt = false;      // stays open when all windows are closed
    bool onDemand = false;    // is created when it is first needed
    int closedBy = 0;         // causes from ClosedBy
};

struct CatalogueEntry {
    int id = 0;
    std::string_view name = {};
    WindowList list = WindowList::Main;
    WindowRules rules = {};
};

std::span<const CatalogueEntry> WindowCatalogue();
const CatalogueEntry* FindInCatalogue(int id); // null for a window that only its feature knows
