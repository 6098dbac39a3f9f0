/*
 * Joins the interface to the input router in both directions. HandleInput first lets presses
 * accept or refuse an event, then Pass gives text and keys to the edit boxes, and unused keys and
 * all mouse events to the router. The router calls its places in its own order, and these lead
 * back to InterfaceFeature, whose handlers ask the windows, buttons, edit boxes and the carried
 * item. The feature lives in the Hook that HangInInterface returns, so the caller must keep it.
 */
#include "Play/Input/InterfaceHooks.h"

#include "Interface/Dialogs/AgreeDialog.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "Places/PlaceHooks.h"

namespace {

// Lets windows and buttons take part in frames, input and resets.
class InterfaceFeature {
public:
    InterfaceFeature(Places& places, Ui& ui, CFontMng& fonts)
        : m_ui{ui}, m_fonts{fonts}, m_places{places, *this} {
        using Own = InterfaceFeature;
        // The hand keeps a reference to places here, so places must live as long as the hand can
        // call this.
        ui.hand.dropOutside = [&places](const Carried& what, Point at) {
            places.drops.Offer(All<DropPlace>, what, at);
        };
        // The bool handlers report whether they took the event. Those for ContextMenus return
        // nothing, so closing a menu doesn't use up the click.
        m_places.Attach({
            {ResetPlace::Questions, [](Own& own) { CloseDialogs(own.m_ui), own.m_ui.hand.Reset(); }},
            {ResetPlace::WindowRects, [](Own& own) { own.m_ui.rects.CloseAll(); }},
            {TransientPlace::MessageBoxes, &Own::CloseMessages},
            {ExitMenuPlace::HeldItem, [](Own& own) { own.m_ui.hand.Reset(); }},

            {DrawPlace::Windows, [](Own& own, auto& to) { own.m_ui.windows.DrawWindows(own.On(to)); }},
            {DrawPlace::PopupWindows,
             [](Own& own, auto& to) { own.m_ui.windows.DrawPopupWindows(own.On(to)); }},
            {DrawPlace::HudOverlays, [](Own& own, auto& to) { own.m_ui.hand.Draw(own.On(to)); }},
            {DrawPlace::Hints, [](Own& own, auto& to) { own.m_ui.windows.DrawHints(own.On(to)); }},

            {ButtonKeyPlace::Windows, &Own::PressButtonKey},
            {KeyPlace::Buttons, &Own::PressByKey},

            {HoverPlace::Buttons, &Own::Hover},
            {LeftPressPlace::Windows, &Own::PressWindow},
            {LeftPressPlace::ContextMenus, &Own::CloseMenus},
            {LeftPressPlace::Buttons, &Own::PressButton},
            {LockedPressPlace::EditBoxes, &Own::PressEdit},
            {LeftReleasePlace::Buttons, &Own::Release},
            {LeftReleasePlace::ContextMenus, &Own::CloseMenus},
            {RightPressPlace::ContextMenus, &Own::CloseMenus},
            {RightPressPlace::Windows, &Own::RightPressWindow},
            {RightReleasePlace::ContextMenus, &Own::OpenMenus},
            {WheelPlace::ContextMenus, &Own::CloseMenus},
            {WheelPlace::Interface, &Own::Scroll},
            {FrontMousePlace::Buttons, &Own::OnFrontMouse},

            // No click on the interface reaches the world.
            {HoverPlace::WindowRects, &Own::IsOverWindow},
            {LeftPressPlace::WindowRects, &Own::IsOverWindow},
            {LockedPressPlace::WindowRects, &Own::IsOverWindow},
            {LeftReleasePlace::WindowRects, &Own::IsOverWindow},
            {RightPressPlace::WindowRects, &Own::IsOverWindow},
            {FrontMousePlace::WindowRects, &Own::IsOverWindow},
        });
    }

private:
    Canvas On(const RenderTarget& screen) const { return {screen, m_fonts}; }

    bool CloseMessages() {
        if (m_ui.presses.IsQuestionNew()) return false;
        const int open[] = {WindowId::GeneralMessageBox, GameMessageBox::Id, WindowId::GeneralConfirmWindow};
        // count_if visits all three boxes; any_of would stop at the first one that closed and
        // leave the others open.
        return std::ranges::count_if(open, [this](int id) { return m_ui.windows.ShowWindow(0, id); }) > 0;
    }

    void PressButtonKey(const ButtonKeyPress& press) {
        m_ui.windows.DispatchKey(press.key == ButtonKey::Escape ? Key::Escape : Key::Enter, press.pressed);
    }
    // F9 to F12 press the first buttons in the table.
    bool PressByKey(const KeyEvent& key) {
        // Repeats are refused, so a held key counts once, but its release is passed on. F9 gives
        // button 0 and F12 button 3, which needs the four keys to be consecutive in Key.
        if (key.key < Key::F9 || key.key > Key::F12 || key.repeated) return false;
        return m_ui.routing.click_button(static_cast<int>(key.key) - static_cast<int>(Key::F9), key.pressed);
    }

    bool IsOverWindow(const MouseInput& mouse) { return m_ui.hit_window_rects(mouse.at); }
    bool Hover(const MouseInput& mouse) { return m_ui.routing.button_mouse_move(mouse.at); }
    bool PressWindow(const MouseInput& mouse) {
        const bool twice = mouse.doubleClick || m_ui.presses.isAgain();
        return m_ui.windows.DispatchMouse({mouse.at, MouseButton::Left, twice});
    }
    bool RightPressWindow(const MouseInput& mouse) {
        return m_ui.windows.DispatchMouse({mouse.at, MouseButton::Right});
    }
    bool PressEdit(const MouseInput& mouse) { return m_ui.windows.DispatchEditClick(mouse.at); }
    bool PressButton(const MouseInput& mouse) {
        // A button that takes the press keeps it from an edit box at the same point.
        return m_ui.routing.button_mouse_down(mouse.at) || PressEdit(mouse);
    }
    bool Release(const MouseInput& mouse) {
        // Drop comes first: when it takes the release, the button under the pointer doesn't get
        // it.
        return m_ui.hand.Drop(mouse.at) || m_ui.routing.button_mouse_up(mouse.at);
    }
    bool Scroll(const MouseInput& mouse) { return m_ui.windows.DispatchWheel(mouse.steps, mouse.at); }
    void CloseMenus(const MouseInput& mouse) { m_ui.windows.UpdateContextMenus(mouse.at, false); }
    void OpenMenus(const MouseInput& mouse) { m_ui.windows.UpdateContextMenus(mouse.at, true); }

    // The screens before the game have no windows.
    bool OnFrontMouse(const MouseInput& mouse) {
        switch (mouse.kind) {
        case MouseInput::Kind::Move:
            return Hover(mouse);
        case MouseInput::Kind::Press:
            // Edit boxes are asked directly here, as PressEdit would go through the windows.
            return m_ui.routing.press_button_at(mouse.at) || m_ui.edits.click_edit(mouse.at);
        case MouseInput::Kind::Release:
            return Release(mouse);
        case MouseInput::Kind::Wheel:
            break;
        }
        return false;
    }

    Ui& m_ui;
    CFontMng& m_fonts;
    PlaceHooks<InterfaceFeature> m_places;
};

void Pass(const InputEvent& event, Ui& ui, InputRouter& router) {
    if (const auto* key = std::get_if<KeyEvent>(&event)) {
        // A key that the edit box uses doesn't reach KeyProc, so typing triggers no shortcut.
        if (!ui.edits.OnKey(*key)) router.KeyProc(*key);
    } else if (const auto* text = std::get_if<TextEvent>(&event)) {
        ui.edits.OnText(*text);
    } else if (const auto* composition = std::get_if<CompositionEvent>(&event)) {
        ui.edits.OnComposition(*composition);
    } else if (const auto* activation = std::get_if<ActivationEvent>(&event)) {
        if (activation->active) return;
        // Keys let go while another window is active send no release here and would seem held on
        // return.
        router.ResetKeyState();
        ui.routing.input.Cancel(); // the button may be released outside of the window
        ui.hand.Reset();
    } else {
        // Set before MouseProc, so the handlers it calls find the new position, and set even for
        // moves that it drops as repeats.
        if (const auto* move = std::get_if<MouseMoveEvent>(&event)) ui.pointer.at = move->at;
        router.MouseProc(event);
    }
}

} // namespace

Hook HangInInterface(Places& places, Ui& ui, CFontMng& fonts) {
    return std::make_shared<const InterfaceFeature>(places, ui, fonts);
}

void HandleInput(const InputEvent& event, Ui& ui, InputRouter& router) {
    // A refused event stops here, before the edit boxes or the router see it.
    if (!ui.presses.Accept(event)) return;
    const EditBox* before = ui.edits.focused();
    Pass(event, ui, router);
    // The old pointer is only compared and not followed, since handling the event may have
    // destroyed that box. Any change of focus, by mouse or by key, ends the word.
    if (ui.edits.focused() != before) ui.presses.EndWord();
}
