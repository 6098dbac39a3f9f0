#pragma once
// The buttons with names: "Lottery::Slot3". Windows create them and take them away again.

#include "Interface/Button.h"
#include "Interface/Pointer.h"
#include "Support/Log.h"

#include <map>
#include <string_view>

class CButtonSystem {
public:
    using Map = std::map<std::string, ButtonRef, std::less<>>;

    CButtonSystem(const Pointer& pointer, XLog& log) : m_pointer{pointer}, m_log{log} {}

    // Hidden. A name that is already there stays with the first, and a line in the log tells of the second.
    ButtonRef CreateButton(std::string name, button_type button);
    bool Exists(std::string_view name) const { return !name.empty() && m_buttons.contains(name); }
    // One that nobody sees, and a line in the log, when there is none.
    ButtonRef GetButton(std::string_view name) const;
    void ShowButton(std::string_view name, bool visible) const;
    void DeleteButton(std::string_view name);

    void ClearGroupChecks(const button_type& keep) const;

    const Map& all() const { return m_buttons; }

private:
    const Pointer& m_pointer;
    XLog& m_log;
    Map m_buttons;
};
