#pragma once
// What the buttons on the screens before the game do. The screens' files refer to most functions by number.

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
    std::function<void()> forgetWorld; // called before the player enters another world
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
    void ReleaseSlotAt(Point at); // a second click on the same slot within a short time starts the game
    void StartSelectedChar();

private:
    void OnLoginOk();
    void Leave(int line, std::string_view caller);
    void OnArrow(int button, int step);
    void OnMakeHeroOk();
    void Ask(int message); // asks a question about the selected character

    LoginData& m_data;
    std::optional<Milliseconds> m_lastClick; // on the selected slot
    std::optional<Milliseconds> m_lastStart;
};
