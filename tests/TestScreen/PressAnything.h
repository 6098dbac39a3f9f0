#pragma once
// The random player of a noise (see PacketNoise.h) presses some button that can be pressed.

#include "Interface/Ui.h"

#include <span>

// A packet's body as a choice.
inline std::size_t ChoiceOf(std::span<const std::byte> body) {
    return body.empty() ? 0 : std::to_integer<std::size_t>(body[0]) * 7 + body.size();
}

inline void PressAnything(const Ui& ui, std::size_t choice) {
    std::vector<ButtonRef> buttons = ui.windows.AllButtons();
    std::erase_if(buttons, [](const ButtonRef& button) {
        return !button->live() || button->state == ButtonState::Disabled || !button->onClick;
    });
    if (buttons.empty()) return;
    const ButtonRef pressed = buttons[choice % buttons.size()];
    pressed->onClick(*pressed);
}
