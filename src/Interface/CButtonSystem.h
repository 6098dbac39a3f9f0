#pragma once
// The buttons with names: "Lottery::Slot3". Windows create them and take them away again.

#include "Interface/Button.h"
#include "Interface/Pointer.h"

#include <map>
#include <string_view>

class CButtonSystem {
public:
    enum class E_ErrorButton { NotCreated, Exists, Missing }; // thrown

    using Map = std::map<std::string, ButtonRef, std::less<>>;

    explicit CButtonSystem(const Pointer& pointer) : m_pointer{pointer} {}

    ButtonRef CreateButton(std::string name, button_type button); // hidden; a name can't be there twice
    bool Exists(std::string_view name) const { return !name.empty() && m_buttons.contains(name); }
    ButtonRef GetButton(std::string_view name) const; // throws when there is none
    void ShowButton(std::string_view name, bool visible) const;
    void DeleteButton(std::string_view name);

    void ClearGroupChecks(const button_type& keep) const;

    const Map& all() const { return m_buttons; }

private:
    const Pointer& m_pointer;
    Map m_buttons;
};
