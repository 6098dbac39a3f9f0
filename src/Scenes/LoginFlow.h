#pragma once
// Decides which screen follows which before the game.

#include "Network/KtMsgDispatch.h"
#include "Places/ClientState.h"
#include "Scenes/LoginMessages.h"
#include "Scenes/LoginScreens.h"

// Wraps a packet handler for these screens: it refuses the packet while the hero is in the world.
template <typename Handler>
auto BeforeTheGame(const ClientState& state, Handler handler) {
    return [&state, handler](auto& owner, PacketReader in) {
        if (state.inGame()) throw KtMsgDispatch::E_Error::WrongState;
        if constexpr (std::is_invocable_v<Handler, decltype(owner), PacketReader>)
            std::invoke(handler, owner, in);
        else
            std::invoke(handler, owner);
    };
}

class LoginFlow {
public:
    using MessageActions = std::function<void(MessageAct)>;

    LoginFlow(ClientState& state, Ui& ui, Random& random) : m_state{state}, m_ui{ui}, m_random{random} {}

    // The screens only exist while the hero isn't in the world.
    void SetScreens(std::unique_ptr<LoginScreens> screens) { m_screens = std::move(screens); }
    LoginScreens* screens() const { return m_screens.get(); }
    LoginData& data() { return m_data; }
    int message() const { return m_data.message; }
    void SetMessageActions(MessageActions act) { m_act = std::move(act); }
    void SetMusic(std::function<void()> play) { m_playMusic = std::move(play); }

    void ShowLoginScreen();
    void ShowNotice() { Show(Screen::Notice); }
    void ShowServerList(); // shows the notice first, if there is one
    void enter_select_hero();
    void ShowMakeHero(bool keepChoice);
    void ShowSecondPassword(int page);
    void HideSecondPassword(); // while the server checks it

    // Shows a message in front of the screen. `None` closes it; the caller then shows the next screen.
    void show_login_msgbox(int number);
    void DrawMessageText(const Canvas& screen) const;

    // Shows exactly these boxes for typing.
    void ShowEdits(std::initializer_list<int> edits);

private:
    void Return();
    void Show(Screen screen, int page = 1);
    void Change(Screen screen, int page = 1);
    void SetMsgBoxButtons(const LoginMessage& message);

    ClientState& m_state;
    Ui& m_ui;
    Random& m_random;
    LoginData m_data;
    std::unique_ptr<LoginScreens> m_screens;
    Hook m_asks; // while a message is shown
    MessageActions m_act = [](MessageAct) {};
    std::function<void()> m_playMusic = [] {};
};

// Numbers of the boxes for typing.
namespace LoginEdit {
inline constexpr int Account = 0, Password = 1, HeroName = 2, SecondPassword = 88;
inline constexpr std::array All = {Account, Password, HeroName, SecondPassword};
} // namespace LoginEdit
