/*
 * Moves between the screens before the game and keeps the client state, the boxes for typing and
 * the message box in step. Show records the screen in the client state and then calls Change,
 * which only switches what is displayed. Closing a message goes through Change alone, so the
 * recorded screen stays Message until the caller shows the next one. Without m_screens the state
 * is still updated.
 */
#include "Scenes/LoginFlow.h"

void LoginFlow::Show(Screen screen, int page) {
    m_state.app = AppState::FrontEnd;
    m_state.ScreenState = screen;
    Change(screen, page);
}

void LoginFlow::Change(Screen screen, int page) {
    // Assigning null drops the hook of an earlier message as soon as another screen is shown.
    m_asks = screen == Screen::Message ? m_ui.presses.Question() : nullptr;
    m_ui.presses.Changed();
    if (m_screens) m_screens->ChangeLoginScene(screen, page);
}

// Boxes missing from the list lose their text, so read it before calling this. The first box in
// the list gets the focus; an empty list just hides the boxes.
void LoginFlow::ShowEdits(std::initializer_list<int> edits) {
    for (int edit : LoginEdit::All)
        if (std::ranges::count(edits, edit) == 0) {
            auto& box = m_ui.edits[edit];
            box.SetText(std::string(box.text().size(), '*')); // overwrites a password in memory
            m_ui.edits.set_edit_state(edit, EditState::Hidden);
        }
    for (int edit : edits) m_ui.edits.set_edit_state(edit, EditState::Active);
    if (edits.size() > 0) m_ui.edits.focus_edit(*edits.begin());
}

// On the way into the world the music fades. Who doesn't get there hears it again.
void LoginFlow::Return() {
    // The flag is cleared in the same step, so a second call doesn't start the music again.
    if (std::exchange(m_data.entering, false)) m_playMusic();
}

void LoginFlow::ShowLoginScreen() {
    m_data.message = LoginMsg::None;
    Return();
    m_ui.edits[LoginEdit::Account].SetText(m_data.account);
    m_ui.edits[LoginEdit::Password].SetText("");
    ShowEdits({LoginEdit::Account, LoginEdit::Password});
    // ShowEdits has just put the focus on the account box, so this must come after it.
    if (!m_data.account.empty())
        m_ui.edits.focus_edit(LoginEdit::Password); // or it would be typed for all to read
    Show(Screen::Login);
}

void LoginFlow::ShowServerList() {
    show_login_msgbox(LoginMsg::None);
    ShowEdits({});
    // A notice shown again starts at its first line.
    m_data.noticeLines = {};
    Show(m_data.notice.empty() ? Screen::Servers : Screen::Notice);
}

void LoginFlow::enter_select_hero() {
    Return();
    show_login_msgbox(LoginMsg::None);
    ShowEdits({});
    Show(Screen::Heroes);
    // Comes after Show, which would otherwise replace the message with the screen of heroes.
    if (m_data.penalty.seconds != 0) show_login_msgbox(LoginMsg::Punished);
}

void LoginFlow::ShowMakeHero(bool keepChoice) {
    show_login_msgbox(LoginMsg::None);
    if (!keepChoice) {
        m_ui.edits[LoginEdit::HeroName].SetText("");
        m_data.choice = {m_random.Below(2), m_random.Below(2), m_random.Below(4)};
    }
    ShowEdits({LoginEdit::HeroName});
    Show(Screen::MakeHero);
}

void LoginFlow::ShowSecondPassword(int page) {
    show_login_msgbox(LoginMsg::None);
    // The password page belongs in front of the heroes, so they are shown first if another screen
    // is current.
    if (m_screens && m_screens->current() != Screen::Heroes) Show(Screen::Heroes);
    Show(Screen::SecondPassword, page);
    m_ui.edits.set_edit_state(LoginEdit::SecondPassword, EditState::Active);
}

void LoginFlow::HideSecondPassword() {
    ShowEdits({});
    Change(Screen::None);
    // Change doesn't touch the recorded screen, so it is set by hand.
    m_state.ScreenState = Screen::Heroes;
}

void LoginFlow::show_login_msgbox(int number) {
    m_data.message = number;
    if (number == LoginMsg::None) return Change(Screen::None);
    // Hidden without ShowEdits, so the other boxes keep their text and state.
    m_ui.edits.set_edit_state(LoginEdit::SecondPassword, EditState::Hidden);
    Show(Screen::Message);
    SetMsgBoxButtons(FindLoginMessage(number));
}

// Shows, enables and connects the buttons that the message wants and turns the others off; a
// button that the box lacks is skipped.
void LoginFlow::SetMsgBoxButtons(const LoginMessage& message) {
    if (!m_screens || !m_screens->box()) return;
    auto& buttons = m_screens->box()->buttons();
    enum { Ok, Cancel, Third };
    constexpr int middle = 400;
    const auto set = [&](int number, bool wanted, MessageAct act) {
        if (number >= buttons.count()) return;
        buttons.show_button(number, wanted);
        buttons.enable_button(number, wanted);
        // m_act is looked up when the button is pressed, so actions set later still apply.
        buttons[number].onClick = [this, act] { m_act(act); };
    };
    const auto place = [&](int number, int left) {
        if (number < buttons.count()) buttons[number].SetPosition({left, buttons[number].at.y});
    };
    const auto width = [&](int number) { return number < buttons.count() ? buttons[number].size.width : 0; };

    const bool both = message.buttons == MessageButtons::Both;
    set(Ok, both || message.buttons == MessageButtons::Ok, message.ok);
    set(Cancel, both || message.buttons == MessageButtons::Cancel, message.cancel);
    set(Third, message.buttons == MessageButtons::Third, message.ok);
    // Two buttons stand on either side of the middle: with a width of 80, Ok starts at 319 and
    // Cancel at 401. One alone is centred and starts at 360. The third keeps its own place.
    place(Ok, both ? middle - 1 - width(Ok) : middle - width(Ok) / 2);
    place(Cancel, both ? middle + 1 : middle - width(Cancel) / 2);

    switch (message.buttons) {
    case MessageButtons::Ok:
        buttons.defaultButton = buttons.cancelButton = Ok;
        break;
    case MessageButtons::Cancel:
        buttons.defaultButton = -1;
        buttons.cancelButton = Cancel;
        break;
    case MessageButtons::Both:
        // With MessageKeys::Cancel, as for deleting or restoring a character, the default button
        // is Cancel too, so confirming takes a deliberate press of Ok.
        buttons.defaultButton = message.keys == MessageKeys::Each ? Ok : Cancel;
        buttons.cancelButton = Cancel;
        break;
    case MessageButtons::Third:
        buttons.defaultButton = buttons.cancelButton = Third;
        break;
    }
}

void LoginFlow::DrawMessageText(const Canvas& screen) const {
    if (m_data.message == LoginMsg::None) return;
    for (const auto& line : LoginMessageText(m_data, m_ui.texts)) screen.Text(line.at, line.text, line.align);
}
