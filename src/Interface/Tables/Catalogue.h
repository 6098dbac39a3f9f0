#pragma once
// Every window's number and what goes with it. The order is that in which they lie on each other at first.

#include "Interface/Tables/WindowId.h"

#include <span>
#include <string_view>

// Popups lie over all others, and while one is open the others don't get the mouse.
enum class WindowList { Main, Popup };

// Those that share the right side of the screen, one at a time. The numbers are the game's own.
enum class Panel {
    None,
    Status, // the hero himself, and who protects him
    Inventory,
    Skills,
    Options, // and what is reached from there
    Cards = 20,
    Any
};

// What else closes a window than the player. Several causes are joined with |.
enum ClosedBy {
    ClosedByStep = 1,    // the hero walks away from where he opened it
    ClosedByTalk = 2,    // the talk that led to it ends
    ClosedByExitMenu = 4 // the player may leave: nothing stays half bought or half sold
};

struct WindowRules {
    Panel panel = Panel::None;
    bool withPanels = false; // closes with each of them
    int layer = 0;           // 1 to 5: it closes those of its own layer and above, and waits for those below
    int owner = 0;           // it stays open with this one, and may be used while that is modal
    bool modal = false;
    bool allClicks = false; // while it is open none goes to the world
    bool stays = false;     // when the windows of no panel are closed
    bool exempt = false;    // when all windows are
    bool onDemand = false;  // made when it is first needed
    int closedBy = 0;       // of ClosedBy
};

struct CatalogueEntry {
    int id = 0;
    std::string_view name = {};
    WindowList list = WindowList::Main;
    WindowRules rules = {};
};

std::span<const CatalogueEntry> WindowCatalogue();
const CatalogueEntry* FindInCatalogue(int id); // null for a window that only its feature knows
