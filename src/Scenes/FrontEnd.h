#pragma once
// Everything between the start of the client and the world: the loading screen, the login, the choice of a
// server, and the characters.

#include "Network/ConnectionLoss.h"
#include "Places/InputState.h"
#include "Places/Places.h"
#include "Play/ExitMenu.h"
#include "Scenes/CEnterGameNetwork.h"
#include "Scenes/LoadingSceneManager.h"
#include "Scenes/LoginActions.h"

struct FrontEndServices {
    Places& places;
    ClientState& state;
    const InputState& input;
    Ui& ui;
    CFontMng& fonts;
    ImageSource images;
    Random& random;
    CFenNetMngr& net;
    LoginSettings servers;
    LoadingProgress& progress;
    std::function<bool()> loaded;       // whether the loading thread has finished
    const c_refword& words;             // forbidden words in names
    const CImageData& worldEntryScreen; // valid once everything is loaded
    std::function<void()> createWindows = [] {};
    ClientExit& exit;
    bool inHouse = false;
    std::function<void()> saveOptions = [] {};
    std::function<void()> openHomePage = [] {};
    std::function<void()> playMusic = [] {}; // the same music as after the start
    std::function<void()> fadeMusic = [] {};
};

class FrontEnd : FrontEndServices, public ConnectionScreen {
public:
    explicit FrontEnd(FrontEndServices services);

    void SetupGameScreen(); // called when the server has opened the world
    LoginData& login() { return m_flow.data(); }

    int LoginMsgNumber() const override { return m_flow.message(); }
    void ShowConnectFailed() override;
    void ShowDisconnected() override;

private:
    void RecvAccountOk();
    void RecvRestart();

    LoginParts Parts();
    void HangIn();
    void CreateLoginScenes();
    void DrawLoadingPhase(const RenderTarget& target);
    void FinishLoadingPhase();
    void DrawFrontEnd(const RenderTarget& target);
    void DrawWorldEntry(const Canvas& screen) const;
    void DrawFadeIn(const RenderTarget& target);

    void OnButtonKey(const ButtonKeyPress& press);
    bool OnKey(const KeyEvent& key);
    bool OnMouse(const MouseInput& mouse);
    bool Shows(Screen screen) const { return state.ScreenState == screen; }

    std::optional<LoadingSceneManager> m_loading;
    LoginFlow m_flow;
    KtMsgProcLogin m_login;
    CharacterList m_characters;
    CSecondPassNet m_password;
    CEnterGameNetwork m_entering;
    ConnectionLoss m_loss{net, *this};
    CRecvRegistHandler<FrontEnd> m_packets{net.game(), *this};
    LoginActions m_actions;
    const SceneActions m_numbered;
    std::string m_player; // the account that was accepted last
    int m_darkness = 0;   // fades the world in after the hero has entered it
    std::vector<Hook> m_hooks;
};
