/*
 * Leads the client from the loading screen through login and character choice into the world, and
 * back again after a restart. It owns the parts that do the work and connects them to the program
 * through hooks for drawing, mouse and keys. Which screen is drawn and which input counts depends
 * on the shared state.ScreenState. The login screens exist from the end of loading until the world
 * opens and are made anew when the hero comes back, so handlers must cope with there being none.
 */
#include "Scenes/FrontEnd.h"

#include "Graphic/Quads.h"
#include "Scenes/CGameLoginScene.h"
#include "Scenes/CGameNoticeScene.h"
#include "Scenes/CSelectServerScene.h"
#include "Scenes/CharacterScenes.h"

// The services are a base class, so they are in place before the members that take references to
// them. Among the members the order in the class counts: m_actions comes after the flow, login,
// characters and password that Parts() hands to it, and m_numbered after m_actions.
FrontEnd::FrontEnd(FrontEndServices services)
    : FrontEndServices{std::move(services)}, m_flow{state, ui, random}, m_login{net, m_flow, servers},
      m_characters{net, m_flow, state, ui.clock}, m_password{net, m_flow, state, ui},
      m_entering{net, state}, m_actions{Parts()}, m_numbered{m_actions.ByNumber()} {
    // The callbacks here and in HangIn keep this pointer, so the object must not move while they
    // are registered.
    m_flow.SetMessageActions([this](MessageAct act) { m_actions.OnMessageButton(act); });
    m_flow.SetMusic(playMusic);
    HangIn();
}

LoginParts FrontEnd::Parts() {
    return {.state = state,
            .ui = ui,
            .exit = exit,
            .flow = m_flow,
            .login = m_login,
            .characters = m_characters,
            .password = m_password,
            .words = words,
            .saveOptions = saveOptions,
            .openHomePage = openHomePage,
            .forgetWorld = [this] {
                // Game state goes first, then what is known of other players; the music fades
                // last.
                reset_game_state(places.reset);
                places.reset.Run(ResetStretch::PlayersKnowledge);
                fadeMusic();
            }};
}

void FrontEnd::HangIn() {
    m_packets.Attach({{199, 0, &FrontEnd::RecvRestart}});
    // Both packets lead to the same handler. A second one for the same account does no harm, since
    // RecvAccountOk compares it with the account remembered.
    m_packets.ReadAlong({{233, 0, &FrontEnd::RecvAccountOk}, {238, 0, &FrontEnd::RecvAccountOk}});
    // m_hooks is the last member, so the hooks are destroyed before the members that their
    // callbacks use.
    m_hooks = {
        places.draw.Add(DrawPlace::LoadingScreen,
                        [this](const RenderTarget& target) { DrawLoadingPhase(target); }),
        places.draw.Add(DrawPlace::FrontEnd, [this](const RenderTarget& target) { DrawFrontEnd(target); }),
        places.draw.Add(DrawPlace::ScreenEffects, [this](const RenderTarget& target) { DrawFadeIn(target); }),
        places.frontMouse.Add(FrontMousePlace::Scene,
                              [this](const MouseInput& mouse) { return OnMouse(mouse); }),
        places.frontKeys.Add(FrontKeyPlace::Scene, [this](const KeyEvent& key) { return OnKey(key); }),
        places.buttonKeys.Add(ButtonKeyPlace::FrontEnd,
                              [this](const ButtonKeyPress& press) { OnButtonKey(press); }),
    };
}

void FrontEnd::CreateLoginScenes() {
    // All screens share one LoginData and the numbered actions, through which the buttons of the
    // layout files find their functions.
    const SceneTools tools{ui, images, m_numbered};
    auto& data = m_flow.data();
    LoginScreens::Parts parts;
    parts.scenes[Screen::Login] = std::make_unique<CGameLoginScene>(tools, inHouse, input.help_overlay);
    parts.scenes[Screen::Notice] = std::make_unique<CGameNoticeScene>(tools, data);
    parts.scenes[Screen::Servers] = std::make_unique<CSelectServerScene>(tools, data);
    parts.scenes[Screen::Heroes] = std::make_unique<CSelectHeroScene>(tools, data);
    parts.scenes[Screen::MakeHero] = std::make_unique<CMakeHeroScene>(tools, data);
    parts.boxes[Screen::Message] = std::make_unique<CInterface>(
        tools, CGameScene::Files{"data\\inter\\message.dat", "data\\inter\\message_data.dat"});
    parts.boxes[Screen::SecondPassword] = std::make_unique<CSecondPassUI>(tools, data, random);
    m_flow.SetScreens(std::make_unique<LoginScreens>(std::move(parts)));
}

void FrontEnd::DrawLoadingPhase(const RenderTarget& target) {
    // Made at the first draw, and dropped by FinishLoadingPhase.
    if (!m_loading) m_loading.emplace(images, ui.clock, progress);
    m_loading->Draw({target, fonts});
    // Both are needed: the loading screen must have run to its end, and the loading thread must be
    // done. Nothing may use m_loading after this call, which resets it.
    if (m_loading->finished() && loaded()) FinishLoadingPhase();
}

void FrontEnd::FinishLoadingPhase() {
    m_loading.reset();
    createWindows();
    CreateLoginScenes();
    // With login values supplied from outside, the login screen is skipped: the notice is shown
    // and the login starts at once.
    if (!state.autoLogin) return m_flow.ShowLoginScreen();
    m_flow.ShowNotice();
    m_actions.LogIn({state.autoLogin->AutoLoginValue1, state.autoLogin->AutoLoginValue2});
}

void FrontEnd::DrawFrontEnd(const RenderTarget& target) {
    const Canvas screen{target, fonts};
    // Runs once per drawn frame, before the return below, so it also ticks while the world is
    // being entered.
    m_password.SecondPassLockTick();
    if (state.ScreenState == Screen::EnteringWorld || state.ScreenState == Screen::InGame)
        return DrawWorldEntry(screen);
    if (auto* screens = m_flow.screens()) screens->DrawLoginScreen(screen);
    m_flow.DrawMessageText(screen);
    // Drawn last, so that the edit fields lie on top of the screens and the message text.
    for (int edit : LoginEdit::All) ui.edits.draw_edit_control(edit, screen);
}

void FrontEnd::DrawWorldEntry(const Canvas& screen) const {
    constexpr int barLength = 620, advice = 487;
    // A picture that isn't in the file becomes an empty record, so an index past the end is never
    // looked up.
    const auto picture = [&](int group, int number) {
        const bool there =
            group < worldEntryScreen.count() && number < worldEntryScreen.Getimgdata(group).count();
        return there ? worldEntryScreen.GetImgRecord(group, number) : ImgRecord{};
    };
    screen.Picture({}, picture(0, 0));
    screen.Picture({84, 578}, picture(1, 0));
    // Progress is counted in pixels of the bar: 310 uncovers half of it, and 700 is cut to 620.
    // The picture is clipped, not stretched.
    const int length = std::min(state.WorldEntryProgress, barLength);
    screen.Clipped(Rect::at({90, 582}, {length, 10})).Picture({90, 582}, picture(1, 1));
    screen.Text({400, 546}, ui.texts.GetGameText(advice, 0), Align::Centre);
    screen.Text({400, 562}, ui.texts.GetGameText(advice, 1), Align::Centre);
}

void FrontEnd::DrawFadeIn(const RenderTarget& target) {
    constexpr int step = 16; // per frame
    if (m_darkness <= 0) return;
    // Drawn before the step is taken, so the first frame has the full 255. The fade lasts 16
    // frames, the last one at 15.
    draw_screen_fade(target, m_darkness);
    m_darkness -= step;
}

void FrontEnd::OnButtonKey(const ButtonKeyPress& press) {
    auto* screens = m_flow.screens();
    if (!screens || state.exitMenu != 0 || state.ScreenState == Screen::EnteringWorld) return;
    if (places.draw.Has(DrawPlace::SceneEditor)) return; // it covers the buttons
    if (press.key == ButtonKey::Escape)
        screens->PressEscapeButton(press.pressed);
    else
        screens->PressEnterButton(press.pressed);
}

bool FrontEnd::OnKey(const KeyEvent& key) {
    if (key.pressed && Shows(Screen::Heroes)) {
        // The arrows act when pressed, the server keys below when released.
        if (key.key == Key::Left) m_actions.StepSelectedSlot(-1);
        if (key.key == Key::Right) m_actions.StepSelectedSlot(1);
    }
    if (!key.pressed && Shows(Screen::Servers)) {
        constexpr Key keys[] = {Key::Digit1, Key::Digit2, Key::Digit3, Key::Digit4, Key::Digit5,
                                Key::Digit6, Key::Digit7, Key::Digit8, Key::Digit9, Key::Q,
                                Key::W,      Key::E,      Key::R};
        const auto* found = std::ranges::find(keys, key.key);
        // The place in the table is the server's index from 0: Digit1 gives 0, Digit9 gives 8, Q
        // gives 9 and R gives 12. The order of the table therefore matters.
        if (found != std::end(keys)) m_actions.SelectServer(static_cast<int>(found - std::begin(keys)));
    }
    return false;
}

bool FrontEnd::OnMouse(const MouseInput& mouse) {
    auto* screens = m_flow.screens();
    if (!screens || state.ScreenState == Screen::EnteringWorld) return false;
    // Stored before the screens are asked, because the buttons are built with a reference to this
    // pointer.
    ui.pointer.at = mouse.at;
    // Once the hero is entering the world, the slots no longer react.
    const bool picks = Shows(Screen::Heroes) && !m_flow.data().entering;
    switch (mouse.kind) {
    case MouseInput::Kind::Move:
        return screens->MouseMove(mouse.at);
    case MouseInput::Kind::Press:
        // Buttons and boxes come first; a slot gets the press only if none of them took it, and
        // the same goes for the release.
        if (screens->MouseDown(mouse.at)) return true;
        if (picks) m_actions.PressSlotAt(mouse.at);
        break;
    case MouseInput::Kind::Release:
        if (screens->MouseUp(mouse.at)) return true;
        if (picks) m_actions.ReleaseSlotAt(mouse.at);
        break;
    case MouseInput::Kind::Wheel:
        if (Shows(Screen::Notice)) m_flow.data().noticeLines.Scroll(-mouse.steps);
        if (Shows(Screen::Servers)) m_flow.data().serverLines.Scroll(-mouse.steps);
        break;
    }
    return false;
}

void FrontEnd::ShowConnectFailed() {
    m_login.CloseConnections();
    m_flow.show_login_msgbox(LoginMsg::LoginFailed);
}

void FrontEnd::ShowDisconnected() { places.exitMenu.Run(ExitMenuPlace::Menu, ExitMenu::Disconnected); }

void FrontEnd::SetupGameScreen() {
    // Has to be read before the menu is closed in the next step.
    const int menu = state.exitMenu; // is opened again on the new screen
    places.exitMenu.Run(ExitMenuPlace::Menu, ExitMenu::Closed);
    // From here on OnMouse and OnButtonKey return early, until RecvRestart creates the screens
    // again.
    m_flow.SetScreens(nullptr);
    m_flow.ShowEdits({});
    state.ScreenState = Screen::InGame;
    state.app = AppState::InGame;
    state.WorldReady = true;
    m_darkness = 255;

    enter_world(places.enter);
    places.exitMenu.Run(ExitMenuPlace::Menu, menu);
}

// The next player finds nothing of the last one. Whoever logs in again keeps what he had.
void FrontEnd::RecvAccountOk() {
    const auto& account = m_flow.data().account;
    // The exchange stores the new account and returns the former one in a single step, so the
    // reset runs only when the two differ.
    if (std::exchange(m_player, account) != account) places.reset.Run(ResetStretch::Player);
}

// The hero has left the world; the list of characters follows.
void FrontEnd::RecvRestart() {
    if (state.app == AppState::InGame) SendRestartWait(net, 1);
    places.exitMenu.Run(ExitMenuPlace::Menu, ExitMenu::Closed);
    state.WorldReady = false;
    ui.windows.CloseAllWindows();
    ui.edits.set_edit_state(EditControlTable::Chat, EditState::Hidden);
    // SetupGameScreen has dropped the screens if the hero was in the world, and the character list
    // needs them.
    if (!m_flow.screens()) CreateLoginScenes();
    m_flow.enter_select_hero();
}
