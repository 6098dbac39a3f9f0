#pragma once
// A list of choices that opens under the pointer with the right mouse button, where its window says so.
//
//     Menu({{1117, Text(476, 0), [this] { ShowMembers(); }}}, [this](Point at) { return RowAt(at) >= 0; });

#include "Interface/Button.h"

#include <map>

class window;

struct MenuItem {
    int button; // of the table; the lowest number stands on top
    std::string text;
    ButtonAction action;
};

class UxContextMenu {
public:
    // Whether it opens for a click there. It may change the items first.
    using Opens = std::function<bool(Point)>;

    UxContextMenu(window& owner, const std::vector<MenuItem>& items, Opens opens);
    UxContextMenu(const UxContextMenu&) = delete;
    ~UxContextMenu();

    bool AddItem(const MenuItem& item); // in place of one with its number; false when there is no such button
    void RemoveItem(int button);

    bool WantsToOpen(Point at) const { return m_opens(at); }
    void ShowAt(Point at);
    void Hide();
    bool shown() const { return m_shown; }

private:
    window& m_owner;
    Opens m_opens;
    std::map<int, ButtonRef> m_items;
    bool m_shown = false;
};
