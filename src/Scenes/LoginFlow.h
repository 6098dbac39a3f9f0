#pragma once
// Which screen follows which, before the game.

#include "Network/KtMsgDispatch.h"
#include "Places/ClientState.h"
#include "Scenes/LoginMessages.h"
#include "Scenes/LoginScreens.h"

// A handler of packets that lead to these screens: they are refused while somebody plays.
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

    // The screens exist outside of the world only.
    void SetScreens(std::unique_ptr<LoginScreens> screens) { m_screens = std::move(screens); }
    LoginScreens* screens() const { return m_screens.get(); }
    LoginData& data() { return m_data; }
    int message() const { return m_data.message; }
    void SetMessageActions(MessageActions act) { m_act = std::move(act); }

    void ShowLoginScreen();
    void ShowNotice() { Show(Screen::Notice); }
    void ShowServerList(); // after the notice, when there is one
    void enter_select_hero();
    void ShowMakeHero(bool keepChoice);
    void ShowSecondPassword(int page);
    void HideSecondPassword(); // while the server looks at it

    // One of the numbered messages in front of the screen. 0 closes it: the caller shows what comes next.
    void show_login_msgbox(int number);
    void DrawMessageText(const Canvas& screen) const;

    // Which boxes to type into a screen has, and no others.
    void ShowEdits(std::initializer_list<int> edits);

private:
    void Show(Screen screen, int page = 1);
    void SetMsgBoxButtons(const LoginMessage& message);

    ClientState& m_state;
    Ui& m_ui;
    Random& m_random;
    LoginData m_data;
    std::unique_ptr<LoginScreens> m_screens;
    MessageActions m_act = [](MessageAct) {};
};

// The boxes to type into.
namespace LoginEdit {
inline constexpr int Account = 0, Password = 1, HeroName = 2, SecondPassword = 88;
inline constexpr std::array All = {Account, Password, HeroName, SecondPassword};
} // namespace LoginEdit
