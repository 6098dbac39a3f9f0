#pragma once
// A menu that a right click opens at the pointer, in those parts of its window that allow it.
//
//     Menu({{1117, Text(476, 0), [this] { ShowMembers(); }}}, [this](Point at) { return RowAt(at) >= 0; });

#include "Interface/Button.h"

#include <map>

class window;

struct MenuItem {
    int button; // number in the table of buttons; the lowest number is at the top
    std::string text;
    ButtonAction action;
};

class UxContextMenu {
public:
    // Whether a click at this point opens the menu. The function can change the items first.
    using Opens = std::function<bool(Point)>;

    UxContextMenu(window& owner, const std::vector<MenuItem>& items, Opens opens);
    UxContextMenu(const UxContextMenu&) = delete;
    ~UxContextMenu();

    bool AddItem(const MenuItem& item); // replaces one with its number; false when there is no such button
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
