/*
 * Turns presses of buttons and clicks on character slots into calls to the flow, the login
 * connection, the character list and the second password. ByNumber serves the buttons of the
 * screens, OnMessageButton those of the message box, and both work on the LoginData that the flow
 * owns. Many actions end by asking the flow for another screen or message.
 */
#include "Scenes/LoginActions.h"

#include "Scenes/CSelectServerScene.h"
#include "Scenes/CharacterScenes.h"

namespace {

constexpr Milliseconds DoubleClick = 800;

// Maps the thumb's position on its track to a first line, rounding down: with last = 20, a thumb
// halfway gives 10 and one at the end gives 20.
int LineAt(const ScrolledList& list, const button_type& thumb) {
    return list.last * thumb.GetScrollValue() / Track::Whole;
}

} // namespace

// The functions keep `this` and references to the lists in m_data, so the map must not be used
// after this object or the flow is gone.
SceneActions LoginActions::ByNumber() {
    auto& notice = m_data.noticeLines;
    auto& servers = m_data.serverLines;
    SceneActions actions{
        {1, [this] { OnLoginOk(); }},
        {2, openHomePage},
        {3, [this] { exit.PostCloseMessage(1277, "lbtn_end"); }},
        {4,
         [this] {
             // ShowServerList would show the notice again if its text were still there.
             m_data.notice.clear();
             flow.ShowServerList();
         }},
        {5, [&notice] { notice.Scroll(-1); }},
        {6, [&notice] { notice.Scroll(1); }},
        {7, [&notice](button_type& thumb) { notice.ScrollTo(LineAt(notice, thumb)); }},
        {8, [this](int button) { SelectServer(button - CSelectServerScene::FirstRow); }},
        {9, [this] { flow.ShowMakeHero(false); }},
        {10, [this] { StartSelectedChar(); }},
        {11, [this] { Leave(1857, "lbtn_out"); }},
        {12, [this] { Ask(LoginMsg::ReallyDelete); }},
        {13, [this] { Ask(LoginMsg::ReallyRestore); }},
        {14, [this](int button) { OnArrow(button, -1); }},
        {15, [this](int button) { OnArrow(button, 1); }},
        {16, [this] { OnMakeHeroOk(); }},
        {17, [this] { flow.enter_select_hero(); }},
        {18, [&servers] { servers.Scroll(-1); }},
        {19, [&servers] { servers.Scroll(1); }},
        {20, [&servers](button_type& thumb) { servers.ScrollTo(LineAt(servers, thumb)); }},
        {40, [this] { password.OnSecondPassConfirm(); }},
        {41, [this] { password.OnSecondPassBack(); }},
        {42, [this] { password.ClearSecondPassInput(); }},
        {43, [this] { password.OnSecondPassChange(); }},
    };
    // Functions 30 to 39 do the same thing: they pass on the button's index, not the digit of the
    // function number.
    for (int digit = 0; digit < 10; ++digit)
        actions[30 + digit] = [this](int button) { password.OnSecondPassDigit(button); };
    return actions;
}

// Returns to the login screen. The client ends instead if the launcher has started it, or if it is outdated.
void LoginActions::Leave(int line, std::string_view caller) {
    login.CloseConnections();
    ui.log.Print("%s  close window End Connect Login Server", caller);
    // The message number must still be the one the player answered; ShowLoginScreen resets it.
    if (state.autoLogin || m_data.message == LoginMsg::OldVersion)
        exit.PostCloseMessage(line, caller);
    else
        flow.ShowLoginScreen();
}

void LoginActions::OnMessageButton(MessageAct act) {
    switch (act) {
    case MessageAct::None:
        break;
    case MessageAct::Leave:
        Leave(__LINE__,
              state.autoLogin || m_data.message == LoginMsg::OldVersion ? "lbtn_ok_2" : "lbtn_ok_1");
        break;
    case MessageAct::HangUp:
        Leave(__LINE__, "lbtn_cancel_1");
        break;
    case MessageAct::ToServers:
        m_data.serverChosen = false;
        flow.ShowServerList();
        break;
    case MessageAct::ToHeroes:
        flow.enter_select_hero();
        break;
    case MessageAct::Delete:
        characters.SendCharDelete();
        break;
    case MessageAct::Restore:
        characters.SendCharListSubDelrestore();
        break;
    case MessageAct::ToNewName:
        // ShowMakeHero(true) keeps the chosen look and leaves the name alone, so the refused name
        // is cleared here.
        ui.edits[LoginEdit::HeroName].SetText("");
        flow.ShowMakeHero(true);
        break;
    case MessageAct::PasswordOk:
        password.OnSecondPassMsgOk();
        break;
    case MessageAct::PasswordCancel:
        password.OnSecondPassMsgCancel();
        break;
    }
}

// The texts are copied before ShowEdits, which overwrites the boxes it hides with asterisks. The
// account name is kept so that the login screen can fill it in again.
void LoginActions::OnLoginOk() {
    const Credentials typed{ui.edits[LoginEdit::Account].text(), ui.edits[LoginEdit::Password].text()};
    m_data.account = typed.account;
    flow.ShowEdits({});
    if (typed.account.empty() || typed.password.empty())
        return flow.show_login_msgbox(LoginMsg::NothingTyped);
    LogIn(typed);
}

void LoginActions::LogIn(const Credentials& typed) {
    flow.show_login_msgbox(LoginMsg::Connecting);
    saveOptions();
    login.ConnectLoginServer(typed);
}

// Stops at the first and the last of the three slots instead of wrapping round.
void LoginActions::StepSelectedSlot(int step) { m_data.selected = std::clamp(m_data.selected + step, 0, 2); }

// On the screen of heroes the arrows move the selection. Otherwise two neighbouring buttons form a
// row: 0 and 1 change the gender, 2 and 3 the look, 4 and 5 the kind. With two values the
// direction doesn't matter; the kind wraps, so 0 with step -1 gives (0 - 1 + 4) % 4 = 3.
void LoginActions::OnArrow(int button, int step) {
    enum { Gender, Look, Kind }; // the rows of arrows
    if (state.ScreenState == Screen::Heroes) return StepSelectedSlot(step);
    auto& [gender, look, kind] = m_data.choice;
    switch (button / 2) {
    case Gender:
        gender = 1 - gender;
        break;
    case Look:
        look = 1 - look;
        break;
    case Kind:
        kind = (kind + step + 4) % 4;
        break;
    }
}

void LoginActions::OnMakeHeroOk() {
    const auto name = ui.edits[LoginEdit::HeroName].text();
    // The box becomes active again through ShowMakeHero when the player goes back to choose
    // another name.
    ui.edits.set_edit_state(LoginEdit::HeroName, EditState::Disabled);
    if (words.check_char_name(name))
        characters.SendCharNew(name);
    else
        flow.show_login_msgbox(LoginMsg::NameRefused);
}

void LoginActions::Ask(int message) {
    if (!m_data.hero().empty()) flow.show_login_msgbox(message);
}

void LoginActions::PressSlotAt(Point at) {
    const auto slot = CSelectHeroScene::PickSlotAt(m_data, at);
    // Selecting another slot forgets the previous click, so that two quick clicks on different
    // slots don't count as a double click.
    if (slot && std::exchange(m_data.selected, *slot) != *slot) m_lastClick.reset();
}

void LoginActions::ReleaseSlotAt(Point at) {
    // A release outside the slots gives no value, which also differs from the selected index.
    if (CSelectHeroScene::PickSlotAt(m_data, at) != m_data.selected) return;
    const auto now = ui.clock.GetElapsedMs();
    // Even a late click is stored as the start of the next pair: after releases at 1000 and 1900
    // ms, one at 2500 ms starts the game.
    const auto before = std::exchange(m_lastClick, now);
    if (!before || now - *before > DoubleClick) return;
    if (m_data.hero().deletion_wait > 0) return Ask(LoginMsg::ReallyRestore);
    ui.playSound(button_type::DefaultSound);
    StartSelectedChar();
}

void LoginActions::StartSelectedChar() {
    const auto now = ui.clock.GetElapsedMs();
    // Ignores a repeated start, such as the one from a third quick click on the slot.
    if (m_lastStart && now - *m_lastStart < DoubleClick) return;
    m_lastStart = now;
    if (m_data.hero().empty()) return;
    forgetWorld();
    // Lets LoginFlow::Return know that the music has to be started again if the player comes back.
    m_data.entering = true;
    characters.SendSelectChar();
}
