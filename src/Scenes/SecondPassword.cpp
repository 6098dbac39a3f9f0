/*
 * Runs the dialogue about the second password between the keypad, the game server and the login
 * flow. A server packet or a button leads to Ask, which sets the page, clears the digits and shows
 * the keypad; confirming either goes on to a repeated entry or sends the digest. The server's
 * answer may open a message, whose buttons ask again or leave for the choice of characters. m_page
 * outlives the sending, since the message handlers need it to know what to ask again.
 */
#include "Scenes/SecondPassword.h"

#include "Scenes/CharacterScenes.h"

#include <nettle/md5.h>

namespace {

constexpr int Main = 15;
constexpr std::size_t Length = 6;
constexpr int Top = 240; // of the keypad

enum Sub {
    AskRegister = 1,
    RegisterResult = 3,
    CheckResult = 5,
    ChangeResult = 7,
    InformLock = 8,
    AskSelectInput = 9,
    SelectInputWrong = 11,
    AskDeleteInput = 12,
    DeleteInputWrong = 14,
    NotUse = 15,
    NotUseResult = 16
};

// Register and NewOne have no number of their own, because they lead to a repeated entry before
// anything is sent. The answer comes with the next number: Change goes out as 4, and CheckResult
// is 5.
int SubOf(PasswordPage page) {
    switch (page) {
    case PasswordPage::Play:
        return 10;
    case PasswordPage::RegisterAgain:
        return 2;
    case PasswordPage::Change:
        return 4;
    case PasswordPage::NewOneAgain:
        return 6;
    case PasswordPage::Delete:
        return 13;
    default:
        return 0;
    }
}

} // namespace

std::string Md5Hex(std::string_view text) {
    md5_ctx context;
    std::array<std::uint8_t, MD5_DIGEST_SIZE> digest;
    md5_init(&context);
    md5_update(&context, text.size(), reinterpret_cast<const std::uint8_t*>(text.data()));
    md5_digest(&context, digest.size(), digest.data());
    std::string hex;
    // Two digits for each byte, so 10 becomes 0a and the 16 bytes of the digest always give the 32
    // characters that SendPw2nd writes.
    for (auto byte : digest) hex += Sprintf("%02x", byte);
    return hex;
}

CSecondPassUI::CSecondPassUI(const SceneTools& tools, const LoginData& data, Random& random)
    : CInterface{tools,
                 {"data\\inter\\2ndPass.dat", "data\\inter\\2ndPass_data.dat"},
                 {.buttons = 10, .texts = 2}},
      m_data{data} {
    constexpr int digits = 10;
    // Shuffles the ten digit buttons from the last one down: button 9 changes places with one of 0
    // to 9, button 8 with one of 0 to 8, and so on. Buttons from 10 on stay where they are.
    if (buttons().count() > digits)
        for (int i = digits - 1; i > 0; --i) SwapPlaces(i, random.Below(i + 1));
    m_ui.edits.Create(
        {.slot = LoginEdit::SecondPassword, .size = {170, 21}, .maxBytes = 7, .kind = {.password = true}});
    m_ui.edits[LoginEdit::SecondPassword].readOnly = true;
}

void CSecondPassUI::SetPage(int page) {
    CInterface::SetPage(page);
    const auto which = static_cast<PasswordPage>(page);
    const bool registers = which == PasswordPage::Register || which == PasswordPage::RegisterAgain;
    const int left = CSelectHeroScene::SlotArea(registers ? 0 : m_data.selected).left;
    PlacePage({left, Top});
    // 170 by 21, the size given to the edit in the constructor; with Top at 240 it reaches from y
    // 280 to 301.
    m_ui.edits.set_edit_rect(LoginEdit::SecondPassword, {left + 14, Top + 40, left + 184, Top + 61});
}

CSecondPassNet::CSecondPassNet(CFenNetMngr& net, LoginFlow& flow, ClientState& state, Ui& ui)
    : m_net{net}, m_flow{flow}, m_data{flow.data()}, m_state{state}, m_ui{ui}, m_packets{net.game(), *this} {
    const auto early = [&state](auto handler) { return BeforeTheGame(state, handler); };
    m_packets.Attach({
        {Main, {AskRegister, AskSelectInput, AskDeleteInput}, early(&CSecondPassNet::RecvAsk)},
        {Main, {RegisterResult, CheckResult, ChangeResult, NotUseResult}, early(&CSecondPassNet::RecvResult)},
        {Main, {SelectInputWrong, DeleteInputWrong}, early(&CSecondPassNet::RecvWrong)},
        {Main, InformLock, early(&CSecondPassNet::RecvInformLock)},
    });
}

void CSecondPassNet::Ask(PasswordPage page) {
    m_page = page;
    // The two repeated pages still need the first entry for the comparison. On the others it is
    // wiped, so that a later repetition can't be compared with an old one.
    if (page != PasswordPage::RegisterAgain && page != PasswordPage::NewOneAgain) Wipe(m_firstEntry);
    ClearSecondPassInput();
    m_flow.ShowSecondPassword(static_cast<int>(page));
}

void CSecondPassNet::RecvAsk(PacketReader in) {
    const bool deletes = in.sub() == AskDeleteInput;
    if (deletes && m_data.entering) return; // the player has started another character meanwhile
    // Selects the character to be deleted before the keypad is shown, since SetPage places the
    // keypad by the selected one.
    if (const auto* request = m_data.deletion.question(); request && deletes) m_data.Select(request->id);
    Ask(in.sub() == AskRegister      ? PasswordPage::Register
        : in.sub() == AskSelectInput ? PasswordPage::Play
                                     : PasswordPage::Delete);
}

void CSecondPassNet::RecvResult(PacketReader in) {
    const int result = in.u8();
    if (in.sub() == CheckResult) {
        // Here 0 means that the old password was right, and anything else is stored as the number
        // of tries. In the other answers a nonzero result means that nothing was set.
        if (result == 0) return Ask(PasswordPage::NewOne);
        m_data.passwordTries = result;
        return m_flow.show_login_msgbox(LoginMsg::WrongEntry);
    }
    if (result != 0) return m_flow.show_login_msgbox(LoginMsg::PasswordNotSet);
    if (in.sub() != NotUseResult) m_flow.show_login_msgbox(LoginMsg::PasswordSet);
}

void CSecondPassNet::RecvWrong(PacketReader in) {
    const int tries = in.u8();
    if (tries == 0) return;
    m_data.passwordTries = tries;
    m_flow.show_login_msgbox(LoginMsg::WrongEntry);
}

void CSecondPassNet::RecvInformLock(PacketReader in) {
    constexpr int allTries = 5;
    m_data.passwordTries = allTries;
    const Milliseconds minutes = in.u8();
    const Milliseconds seconds = in.u8();
    // A repeated notice doesn't restart a lock that is running, but it shows the message again.
    // Bytes of 4 and 30 give 270000 ms.
    if (m_data.passwordLock == 0) {
        m_data.passwordLock = minutes * 60'000 + seconds * 1000;
        m_lastTick = m_ui.clock.GetElapsedMs();
    }
    m_flow.show_login_msgbox(LoginMsg::PasswordLocked);
}

void CSecondPassNet::SecondPassLockTick() {
    constexpr Milliseconds second = 1000;
    if (m_data.passwordLock == 0 || m_ui.clock.GetElapsedMs() - m_lastTick < second) return;
    // Moves on by exactly one second and not to the present time, so that the remainder isn't
    // lost: a call after 1016 ms leaves 16 ms that count towards the next second.
    m_lastTick += second;
    m_data.passwordLock -= std::min(m_data.passwordLock, second);
    if (m_data.passwordLock == 0) m_data.passwordTries = 0;
}

void CSecondPassNet::SendPw2nd() {
    m_net.game().Send(PacketWriter{Main, SubOf(m_page)}.chars(Md5Hex(m_input), 32));
    m_data.deletion.Continue(m_ui.clock.GetElapsedMs());
    ClearSecondPassInput();
}

void CSecondPassNet::ClearSecondPassInput() {
    Wipe(m_input);
    m_ui.edits[LoginEdit::SecondPassword].SetText("");
}

void CSecondPassNet::OnSecondPassDigit(int digit) {
    if (m_input.size() == Length) return;
    m_input += static_cast<char>('0' + digit);
    m_ui.edits[LoginEdit::SecondPassword].SetText(std::string(m_input.size(), '*'));
}

void CSecondPassNet::OnSecondPassConfirm() {
    if (m_input.size() != Length) return;
    switch (m_page) {
    case PasswordPage::Register:
    case PasswordPage::NewOne:
        // Copied before Ask, which wipes m_input.
        m_firstEntry = m_input;
        Ask(m_page == PasswordPage::Register ? PasswordPage::RegisterAgain : PasswordPage::NewOneAgain);
        break;
    case PasswordPage::RegisterAgain:
    case PasswordPage::NewOneAgain:
        // The first entry is kept when the two differ, so that only the repetition has to be typed
        // again.
        if (m_firstEntry != m_input) {
            ClearSecondPassInput();
            return m_flow.show_login_msgbox(LoginMsg::EntriesDiffer);
        }
        // Empty from here on, which tells OnSecondPassMsgCancel that the entries were equal and
        // have been sent.
        Wipe(m_firstEntry);
        SendPw2nd();
        break;
    default:
        SendPw2nd();
        m_flow.HideSecondPassword();
        // The password may still be wrong.
        if (m_page == PasswordPage::Play) m_state.ScreenState = Screen::EnteringWorld;
    }
}

void CSecondPassNet::OnSecondPassBack() {
    switch (m_page) {
    case PasswordPage::Register:
        return m_flow.show_login_msgbox(LoginMsg::ReallyNoPassword);
    case PasswordPage::RegisterAgain:
        return Ask(PasswordPage::Register);
    case PasswordPage::NewOneAgain:
        return Ask(PasswordPage::NewOne);
    default:
        Leave();
    }
}

// Whatever the digits were for doesn't happen.
void CSecondPassNet::Leave() {
    m_data.deletion.Forget();
    ClearSecondPassInput();
    m_flow.enter_select_hero();
}

void CSecondPassNet::OnSecondPassChange() { Ask(PasswordPage::Change); }

void CSecondPassNet::OnSecondPassMsgOk() {
    switch (m_data.message) {
    case LoginMsg::ReallyNoPassword:
        // The server is told first; then the keypad is left as in the cases below.
        m_net.game().Send(PacketWriter{Main, NotUse});
        [[fallthrough]];
    case LoginMsg::WrongEntry:
    case LoginMsg::PasswordLocked:
    case LoginMsg::PasswordSet:
        return Leave();
    default:
        OnSecondPassMsgCancel();
    }
}

// Asks again. After both entries were equal and have been sent, the player starts with the first one.
void CSecondPassNet::OnSecondPassMsgCancel() {
    if (m_firstEntry.empty() && m_page == PasswordPage::RegisterAgain) return Ask(PasswordPage::Register);
    if (m_firstEntry.empty() && m_page == PasswordPage::NewOneAgain) return Ask(PasswordPage::NewOne);
    Ask(m_page);
}
