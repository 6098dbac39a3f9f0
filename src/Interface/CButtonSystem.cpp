/*
 * Keeps the named buttons in a map and hands out shared references to them. Deleting a button only
 * takes it out of the map; it lives on until the last holder lets go.
 */
#include "Interface/CButtonSystem.h"

#include "Interface/StaticButtonTable.h"

ButtonRef CButtonSystem::CreateButton(std::string name, button_type button) {
    // A taken name gets apostrophes until it is free: if A and A' exist, the new button becomes
    // A''.
    if (Exists(name)) {
        m_log.Print("There already is a button %s", name);
        while (Exists(name)) name += '\'';
    }
    button.index = button_type::Named;
    button.name = name;
    // The size must be settled first, as the default click sound depends on it.
    if (button.size.empty()) button.size = button.images.size();
    if (button.clickSound == button_type::DefaultSound)
        button.clickSound = ClickSound(button_type::Named, button.size);
    return m_buttons[std::move(name)] = std::make_shared<button_type>(std::move(button));
}

ButtonRef CButtonSystem::GetButton(std::string_view name) const {
    auto found = m_buttons.find(name);
    if (found != m_buttons.end()) return found->second;
    m_log.Print("There is no button %s", name);
    // A fresh object for each failed search, so changes made to it affect no real button.
    return std::make_shared<button_type>();
}

void CButtonSystem::ShowButton(std::string_view name, bool visible) const {
    GetButton(name)->Show(visible, m_pointer.at);
}

void CButtonSystem::DeleteButton(std::string_view name) {
    if (auto found = m_buttons.find(name); found != m_buttons.end()) m_buttons.erase(found);
}

void CButtonSystem::ClearGroupChecks(const button_type& keep) const {
    // Group 0 stands for no group, so its buttons don't uncheck each other.
    if (keep.group == 0) return;
    for (auto& [name, button] : m_buttons)
        if (button.get() != &keep && button->kind == ButtonKind::Radio && button->group == keep.group &&
            button->checked)
            button->checked = false, button->state = ButtonState::Normal;
}
