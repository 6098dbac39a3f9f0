/*
 * Runs a frame by calling the movers and painters held in Places, chosen by the app's state; the
 * world's steps also wait for WorldReady.
 */
#include "Framework/MainFrame.h"

#include "Graphic/Quads.h"

void MainFrame::FrameMove() {
    auto& move = m_places.move;
    m_clock.BeginFrame();
    // These run before the state is read, so a change they make to it counts in this same frame.
    move.Run(MoveStretch::Always);
    switch (m_state.app) {
    case AppState::Loading:
    case AppState::FrontEnd:
    case AppState::RestartQuestion:
        return;
    default:
        break;
    }
    if (m_state.WorldReady) move.Run(MoveStretch::InWorld);
}

void MainFrame::Render(const RenderTarget& screen) {
    auto& draw = m_places.draw;
    // The scene editor takes the whole frame: neither the clearing nor the OverAll stretch runs.
    if (draw.Has(DrawPlace::SceneEditor)) return draw.Run(DrawPlace::SceneEditor, screen);

    screen.picture().clear();
    switch (m_state.app) {
    case AppState::Loading:
        draw_solid_quad(screen, {0, 0, 800, 600}, White);
        draw.Run(DrawStretch::Loading, screen);
        break;
    case AppState::FrontEnd:
    case AppState::RestartQuestion:
        draw.Run(DrawPlace::FrontEnd, screen);
        break;
    default:
        if (m_state.WorldReady) RenderWorld(screen);
    }
    draw.Run(DrawStretch::OverAll, screen);
}

void MainFrame::RenderWorld(const RenderTarget& screen) {
    m_places.draw.Run(DrawStretch::World, screen.Clipped(GameView));
    m_places.draw.Run(DrawStretch::Interface, screen);
}
