#pragma once
// All buttons with names such as "Lottery::Slot3". Windows create and remove them.

#include "Interface/Button.h"
#include "Interface/Pointer.h"
#include "Support/Log.h"

#include <map>
#include <string_view>

class CButtonSystem {
public:
    using Map = std::map<std::string, ButtonRef, std::less<>>;

    CButtonSystem(const Pointer& pointer, XLog& log) : m_pointer{pointer}, m_log{log} {}

    // The new button is hidden. If the name exists already, the old button stays and the log reports it.
    ButtonRef CreateButton(std::string name, button_type button);
    bool Exists(std::string_view name) const { return !name.empty() && m_buttons.contains(name); }
    // When there is no such button, returns an invisible one and logs it.
    ButtonRef GetButton(std::string_view name) const;
    void ShowButton(std::string_view name, bool visible) const; // nothing in the game uses it
    void DeleteButton(std::string_view name);

    void ClearGroupChecks(const button_type& keep) const;

    const Map& all() const { return m_buttons; }

private:
    const Pointer& m_pointer;
    XLog& m_log;
    Map m_buttons;
};
