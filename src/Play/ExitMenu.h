#pragma once
// The box that blocks the whole interface: return to the characters, a lost connection, notices, and the
// choice of a dead hero. While it is open only its own buttons work.
//
//     menu.toggle_exit_menu(ExitMenu::Restart);
//     menu.toggle_exit_menu(ExitMenu::Closed);

#include "Interface/Ui.h"
#include "Network/CFenNetMngr.h"
#include "Places/ClientState.h"
#include "Places/Places.h"
#include "Support/Deadline.h"

// Chooses where the dead hero revives: here, or at home.
void SendCharResurrection(Ui& ui, CFenNetMngr& net, bool here);
// Asks the game server to return to the choice of characters.
void SendRestart(CFenNetMngr& net);
void SendRestartWait(CFenNetMngr& net, int sub); // 1: soon; 2: the client is ready for the characters

struct ExitMenuServices {
    Places& places;
    ClientState& state;
    Ui& ui;
    CFontMng& fonts;
    CFenNetMngr& net;
    ClientExit& exit;
    std::function<void()> connectionLost = [] {}; // the connection was lost; its details are still available
};

class ExitMenu : ExitMenuServices {
public:
    // Keys and packets use these values.
    enum Kind {
        Closed = 0,
        Restart = 1,
        Disconnected = 2,
        Notice = 3,
        OtherNotice = 4,
        Resurrection = 5,
        NoRetry = 18
    };

    explicit ExitMenu(const ExitMenuServices& services);

    void toggle_exit_menu(int kind);

private:
    void Open(int kind);
    void Close();
    void WatchServer();
    void draw_disconnect_box(const RenderTarget& target);
    void CreateButtons(); // their pictures are loaded later than this object
    void ShowBoxButtons();

    void btn_close_ok();
    void btn_close_cancel();
    void start_restart_countdown();
    void CountDown();
    void return_to_char_select();

    Hook m_held;      // blocks the interface while the menu is open
    ImgRecord m_page; // the background of the question to a dead hero

    static constexpr int Idle = 11;
    int m_seconds = Idle; // seconds until the hero leaves
    Milliseconds m_lastSecond = 0;
    Deadline m_patience; // when a silent server counts as lost
    int m_heard = 0;     // how many packets had come on the way into the world
    std::vector<Hook> m_hooks;
};
