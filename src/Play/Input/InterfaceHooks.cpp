#include "Play/Input/InterfaceHooks.h"

#include "Interface/Dialogs/AgreeDialog.h"
#include "Interface/Dialogs/GameMessageBox.h"

namespace {

// F9 to F12 press the first buttons in the table.
bool PressByKey(Ui& ui, const KeyEvent& key) {
    if (key.key < Key::F9 || key.key > Key::F12 || key.repeated) return false;
    return ui.routing.click_button(static_cast<int>(key.key) - static_cast<int>(Key::F9), key.pressed);
}

} // namespace

std::vector<Hook> HangInInterface(Places& places, Ui& ui, CFontMng& fonts) {
    const auto overWindow = [&ui](const MouseInput& mouse) { return ui.hit_window_rects(mouse.at); };
    const auto hover = [&ui](const MouseInput& mouse) { return ui.routing.button_mouse_move(mouse.at); };
    const auto release = [&ui](const MouseInput& mouse) {
        return ui.hand.Drop(mouse.at) || ui.routing.button_mouse_up(mouse.at);
    };
    const auto closeMessages = [&ui] {
        const int open[] = {WindowId::GeneralMessageBox, GameMessageBox::Id, WindowId::GeneralConfirmWindow};
        return std::ranges::count_if(open, [&](int id) { return ui.windows.ShowWindow(0, id); }) > 0;
    };
    const auto closeMenus = [&ui](const MouseInput& mouse) {
        ui.windows.UpdateContextMenus(mouse.at, false);
        return false;
    };
    const auto openMenus = [&ui](const MouseInput& mouse) {
        ui.windows.UpdateContextMenus(mouse.at, true);
        return false;
    };
    const auto dropHeld = [&ui] {
        ui.hand.Reset();
        return false;
    };
    ui.hand.dropOutside = [&places](const Carried& what, Point at) {
        places.drops.Offer(All<DropPlace>, what, at);
    };
    return {
        places.reset.Add(ResetPlace::Questions, [&ui] { CloseDialogs(ui); }),
        places.reset.Add(ResetPlace::WindowRects, [&ui] { ui.rects.CloseAll(); }),
        places.transients.Add(TransientPlace::MessageBoxes, closeMessages),
        places.draw.Add(DrawPlace::Windows,
                        [&](const RenderTarget& screen) {
                            ui.windows.DrawWindows({screen, fonts});
                        }),
        places.draw.Add(DrawPlace::PopupWindows,
                        [&](const RenderTarget& screen) {
                            ui.windows.DrawPopupWindows({screen, fonts});
                        }),
        places.draw.Add(DrawPlace::Hints,
                        [&](const RenderTarget& screen) {
                            ui.windows.DrawHints({screen, fonts});
                        }),

        places.draw.Add(DrawPlace::HudOverlays,
                        [&](const RenderTarget& screen) {
                            ui.hand.Draw({screen, fonts});
                        }),
        places.reset.Add(ResetPlace::Questions, dropHeld),
        places.exitMenu.Add(ExitMenuPlace::HeldItem, [dropHeld](int) { return dropHeld(); }),

        places.buttonKeys.Add(ButtonKeyPlace::Windows,
                              [&ui](const ButtonKeyPress& press) {
                                  const auto key = press.key == ButtonKey::Escape ? Key::Escape : Key::Enter;
                                  ui.windows.DispatchKey(key, press.pressed);
                              }),
        places.keys.Add(KeyPlace::Buttons, [&ui](const KeyEvent& key) { return PressByKey(ui, key); }),

        places.leftPress.Add(LeftPressPlace::ContextMenus, closeMenus),
        places.leftRelease.Add(LeftReleasePlace::ContextMenus, closeMenus),
        places.rightPress.Add(RightPressPlace::ContextMenus, closeMenus),
        places.rightRelease.Add(RightReleasePlace::ContextMenus, openMenus),
        places.wheel.Add(WheelPlace::ContextMenus, closeMenus),

        places.hover.Add(HoverPlace::Buttons, hover),
        places.hover.Add(HoverPlace::WindowRects, overWindow),
        places.leftPress.Add(
            LeftPressPlace::Windows,
            [&ui](const MouseInput& mouse) {
                return ui.windows.DispatchMouse({mouse.at, MouseButton::Left, mouse.doubleClick});
            }),
        places.leftPress.Add(LeftPressPlace::Buttons,
                             [&ui](const MouseInput& mouse) {
                                 return ui.routing.button_mouse_down(mouse.at) ||
                                        ui.windows.DispatchEditClick(mouse.at);
                             }),
        places.leftPress.Add(LeftPressPlace::WindowRects, overWindow),
        places.lockedPress.Add(
            LockedPressPlace::EditBoxes,
            [&ui](const MouseInput& mouse) { return ui.windows.DispatchEditClick(mouse.at); }),
        places.lockedPress.Add(LockedPressPlace::WindowRects, overWindow),
        places.leftRelease.Add(LeftReleasePlace::Buttons, release),
        places.leftRelease.Add(LeftReleasePlace::WindowRects, overWindow),
        places.rightPress.Add(RightPressPlace::Windows,
                              [&ui](const MouseInput& mouse) {
                                  return ui.windows.DispatchMouse({mouse.at, MouseButton::Right});
                              }),
        places.rightPress.Add(RightPressPlace::WindowRects, overWindow),
        places.wheel.Add(
            WheelPlace::Interface,
            [&ui](const MouseInput& mouse) { return ui.windows.DispatchWheel(mouse.steps, mouse.at); }),

        places.frontMouse.Add(FrontMousePlace::Buttons,
                              [&ui, hover, release](const MouseInput& mouse) {
                                  switch (mouse.kind) {
                                  case MouseInput::Kind::Move:
                                      return hover(mouse);
                                  case MouseInput::Kind::Press:
                                      return ui.routing.press_button_at(mouse.at) ||
                                             ui.edits.click_edit(mouse.at);
                                  case MouseInput::Kind::Release:
                                      return release(mouse);
                                  case MouseInput::Kind::Wheel:
                                      break;
                                  }
                                  return false;
                              }),
        places.frontMouse.Add(FrontMousePlace::WindowRects, overWindow),
    };
}

void HandleInput(const InputEvent& event, Ui& ui, InputRouter& router) {
    if (const auto* key = std::get_if<KeyEvent>(&event)) {
        if (!ui.edits.OnKey(*key)) router.KeyProc(*key);
    } else if (const auto* text = std::get_if<TextEvent>(&event)) {
        ui.edits.OnText(*text);
    } else if (const auto* composition = std::get_if<CompositionEvent>(&event)) {
        ui.edits.OnComposition(*composition);
    } else if (const auto* activation = std::get_if<ActivationEvent>(&event)) {
        if (activation->active) return;
        router.ResetKeyState();
        ui.routing.input.Cancel(); // the button may be released outside of the window
        ui.hand.Reset();
    } else {
        if (const auto* move = std::get_if<MouseMoveEvent>(&event)) ui.pointer.at = move->at;
        router.MouseProc(event);
    }
}
