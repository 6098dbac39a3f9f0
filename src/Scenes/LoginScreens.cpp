/*
 * Switches between the login scenes and lays boxes over them. A change either opens a box and
 * leaves the scene under it current, or makes another scene current; both ways first close the box
 * that was open. Input goes through buttons(), which prefers the box to the scene and is null when
 * there is neither.
 */
#include "Scenes/LoginScreens.h"

CGameScene* LoginScreens::scene() const {
    const auto found = m_parts.scenes.find(m_current);
    return found == m_parts.scenes.end() ? nullptr : found->second.get();
}

ButtonSet* LoginScreens::buttons() const {
    if (m_box) return &m_box->buttons();
    return scene() ? &scene()->buttons() : nullptr;
}

// A screen that is neither a box nor a scene only closes the open box.
void LoginScreens::ChangeLoginScene(Screen screen, int page) {
    if (buttons()) buttons()->cancel_press();
    m_box = nullptr;
    if (const auto box = m_parts.boxes.find(screen); box != m_parts.boxes.end()) {
        m_box = box->second.get();
        m_box->SetPage(page);
        if (scene()) scene()->buttons().mouse_move({-1, -1}); // no button stays highlighted behind the box
    } else if (m_parts.scenes.contains(screen)) {
        // The old buttons go inactive before m_current changes, as scene() looks up m_current each
        // time.
        if (auto* left = scene()) left->buttons().active = false;
        m_current = screen;
        scene()->buttons().active = true;
        scene()->Reset();
    }
}

void LoginScreens::DrawLoginScreen(const Canvas& canvas) {
    if (!scene()) return;
    if (scene()->loaded()) {
        scene()->Update();
        scene()->Render(canvas);
    }
    if (m_box) m_box->Draw(canvas);
}

bool LoginScreens::MouseMove(Point to) { return buttons() && buttons()->mouse_move(to); }
bool LoginScreens::MouseDown(Point at) { return buttons() && buttons()->mouse_down(at); }
bool LoginScreens::MouseUp(Point at) { return buttons() && buttons()->mouse_up(at); }

void LoginScreens::PressEnterButton(bool pressed) {
    if (buttons()) buttons()->press_default(pressed);
}
void LoginScreens::PressEscapeButton(bool pressed) {
    if (buttons()) buttons()->press_cancel(pressed);
}
