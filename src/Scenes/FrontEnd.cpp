#include "Scenes/FrontEnd.h"

#include "Scenes/CGameLoginScene.h"

namespace {

enum Edit { AccountName, Password };
constexpr int EnteringWorld = 9; // as a screen's number

} // namespace

FrontEnd::FrontEnd(Services services) : m_services{std::move(services)} {
    FillActions();
    HangIn();
}

void FrontEnd::HangIn() {
    auto& places = m_services.places;
    m_hooks = {
        places.draw.Add(DrawPlace::LoadingScreen,
                        [this](const RenderTarget& target) { DrawLoadingPhase(target); }),
        places.draw.Add(DrawPlace::FrontEnd, [this](const RenderTarget& target) { DrawFrontEnd(target); }),
        places.frontMouse.Add(FrontMousePlace::Scene,
                              [this](const MouseInput& mouse) { return OnMouse(mouse); }),
        places.buttonKeys.Add(ButtonKeyPlace::FrontEnd,
                              [this](const ButtonKeyPress& press) {
                                  if (!m_screens) return;
                                  if (press.key == ButtonKey::Escape)
                                      m_screens->PressEscapeButton(press.pressed);
                                  else
                                      m_screens->PressEnterButton(press.pressed);
                              }),
    };
}

void FrontEnd::FillActions() {
    m_actions = {
        {3, [this] { m_services.exit.PostCloseMessage(1277, "lbtn_end"); }},
    };
}

void FrontEnd::CreateLoginScenes() {
    const SceneTools tools{m_services.ui, m_services.images, m_actions};
    LoginScreens::Parts parts;
    parts.scenes[Screen::Login] =
        std::make_unique<CGameLoginScene>(tools, m_services.inHouse, m_services.input.help_overlay);
    m_screens = std::make_unique<LoginScreens>(std::move(parts));
}

void FrontEnd::DrawLoadingPhase(const RenderTarget& target) {
    if (!m_loading) m_loading.emplace(m_services.images, m_services.ui.clock, m_services.progress);
    m_loading->Draw({target, m_services.fonts});
    if (!m_loading->finished() || !m_services.loaded()) return;
    m_loading.reset();
    CreateLoginScenes();
    ShowLoginScreen();
}

void FrontEnd::DrawFrontEnd(const RenderTarget& target) {
    const Canvas screen{target, m_services.fonts};
    if (m_services.state.ScreenState == EnteringWorld || m_services.state.ScreenState < 0)
        return DrawWorldEntry(screen);
    m_screens->DrawLoginScreen(screen);
    for (int edit : {AccountName, Password}) m_services.ui.edits.draw_edit_control(edit, screen);
}

void FrontEnd::DrawWorldEntry(const Canvas& screen) const {
    constexpr int barLength = 620;
    const auto picture = [&](int group, int number) {
        const auto& images = m_services.worldEntryScreen;
        const bool there = group < images.count() && number < images.Getimgdata(group).count();
        return there ? images.GetImgRecord(group, number) : ImgRecord{};
    };
    screen.Picture({}, picture(0, 0));
    screen.Picture({84, 578}, picture(1, 0));
    const int length = std::min(m_services.state.WorldEntryProgress, barLength);
    screen.Clipped(Rect::at({90, 582}, {length, 10})).Picture({90, 582}, picture(1, 1));
    const auto& texts = m_services.ui.texts;
    screen.Text({400, 546}, texts.GetGameText(487, 0), Align::Centre);
    screen.Text({400, 562}, texts.GetGameText(487, 1), Align::Centre);
}

void FrontEnd::Show(Screen screen) {
    m_services.state.ScreenState = static_cast<int>(screen);
    m_services.state.app = AppState::FrontEnd;
    m_screens->ChangeLoginScene(screen);
}

void FrontEnd::ShowLoginScreen() {
    for (int edit : {AccountName, Password}) m_services.ui.edits.set_edit_state(edit, EditState::Active);
    Show(Screen::Login);
}

bool FrontEnd::OnMouse(const MouseInput& mouse) {
    if (!m_screens) return false;
    m_services.ui.pointer.at = mouse.at;
    switch (mouse.kind) {
    case MouseInput::Kind::Move:
        return m_screens->MouseMove(mouse.at);
    case MouseInput::Kind::Press:
        return m_screens->MouseDown(mouse.at);
    case MouseInput::Kind::Release:
        return m_screens->MouseUp(mouse.at);
    case MouseInput::Kind::Wheel:
        break;
    }
    return false;
}
