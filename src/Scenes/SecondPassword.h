#pragma once
// The second password: six digits on keys that change their places, asked for by the game server before a
// character is played or deleted. Only their digest is ever sent.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Scenes/LoginFlow.h"

std::string Md5Hex(std::string_view text);

// What the keypad is shown for.
enum class PasswordPage { Hidden, Play, Register, RegisterAgain, Change, NewOne, NewOneAgain, Delete };

class CSecondPassUI : public CInterface {
public:
    CSecondPassUI(const SceneTools& tools, const LoginData& data, Random& random);

    void SetPage(int page) override;

private:
    const LoginData& m_data;
};

class CSecondPassNet {
public:
    CSecondPassNet(CFenNetMngr& net, LoginFlow& flow, ClientState& state, Ui& ui);

    // What the keys of the keypad do.
    void OnSecondPassDigit(int digit);
    void OnSecondPassConfirm();
    void OnSecondPassBack();
    void ClearSecondPassInput();
    void OnSecondPassChange();

    void OnSecondPassMsgOk();
    void OnSecondPassMsgCancel();

    void SecondPassLockTick(); // once a frame

private:
    void RecvAsk(PacketReader in);
    void RecvResult(PacketReader in);
    void RecvWrong(PacketReader in);
    void RecvInformLock(PacketReader in);
    void Ask(PasswordPage page);
    void SendPw2nd();

    CFenNetMngr& m_net;
    LoginFlow& m_flow;
    LoginData& m_data;
    ClientState& m_state;
    Ui& m_ui;
    PasswordPage m_page = PasswordPage::Hidden;
    std::string m_input;
    std::string m_firstEntry; // of two that must be the same
    Milliseconds m_lastTick = 0;
    CRecvRegistHandler<CSecondPassNet> m_packets;
};
