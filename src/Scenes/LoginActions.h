#pragma once
// What the player can do on the screens before the game. Their files name most of it by numbers.

#include "Data/c_refword.h"
#include "Scenes/CharacterList.h"
#include "Scenes/KtMsgProcLogin.h"
#include "Scenes/SecondPassword.h"

struct LoginParts {
    ClientState& state;
    Ui& ui;
    ClientExit& exit;
    LoginFlow& flow;
    KtMsgProcLogin& login;
    CharacterList& characters;
    CSecondPassNet& password;
    const c_refword& words;
    std::function<void()> saveOptions;
    std::function<void()> openHomePage;
    std::function<void()> forgetWorld; // before another one is entered
};

class LoginActions : LoginParts {
public:
    explicit LoginActions(LoginParts parts) : LoginParts{std::move(parts)}, m_data{flow.data()} {}

    SceneActions ByNumber();
    void OnMessageButton(MessageAct act);

    void LogIn(const Credentials& typed);
    void SelectServer(int row) { login.SelectGameServer(m_data.serverLines.first + row); }
    void StepSelectedSlot(int step);
    void PressSlotAt(Point at);
    void ReleaseSlotAt(Point at); // twice in a short time is a wish to play
    void StartSelectedChar();

private:
    void OnLoginOk();
    void Leave(int line, std::string_view caller);
    void OnArrow(int button, int step);
    void OnMakeHeroOk();
    void Ask(int message); // about the selected character

    LoginData& m_data;
    std::optional<Milliseconds> m_lastClick;
    std::optional<Milliseconds> m_lastStart;
};
