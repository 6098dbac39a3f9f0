#pragma once
// Every window's number and what goes with it. The order is that in which they lie on each other at first.

#include "Interface/Tables/WindowId.h"

#include <span>
#include <string_view>

// Popups lie over all others, and while one is open the others don't get the mouse.
enum class WindowList { Main, Popup };

struct WindowRules {
    int layer = 0; // 1 to 5: it closes those of its own layer and above, and waits for those below
    int owner = 0; // it may be used while its owner is modal
    bool modal = false;
    bool exempt = false;   // stays open when all windows are closed
    bool onDemand = false; // made when it is first needed
};

struct CatalogueEntry {
    int id = 0;
    std::string_view name = {};
    WindowList list = WindowList::Main;
    int row = -1; // of the WindowRectTable; -1: none before it is shown
    WindowRules rules = {};
};

std::span<const CatalogueEntry> WindowCatalogue();
const CatalogueEntry* FindInCatalogue(int id); // null for a window that only its feature knows
