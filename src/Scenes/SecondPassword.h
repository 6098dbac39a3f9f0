#pragma once
// The second password: six digits, typed on a keypad whose keys change places. The game server asks for it
// before a character is played or deleted. Only its digest is sent.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Scenes/LoginFlow.h"

std::string Md5Hex(std::string_view text);

// Why the keypad is shown.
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

    // Functions of the keypad's buttons.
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
    void Leave();

    CFenNetMngr& m_net;
    LoginFlow& m_flow;
    LoginData& m_data;
    ClientState& m_state;
    Ui& m_ui;
    PasswordPage m_page = PasswordPage::Hidden;
    std::string m_input;
    std::string m_firstEntry; // the first of two entries that must be equal
    Milliseconds m_lastTick = 0;
    CRecvRegistHandler<CSecondPassNet> m_packets;
};
