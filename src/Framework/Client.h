#pragma once
// Everything that the client is made of, in the order in which it is built; it goes in reverse. A feature is
// one more member here, is handed what it needs, and takes part through the places.

#include "Data/LoadingThread.h"
#include "Framework/Basics.h"
#include "Framework/FramePace.h"
#include "Framework/GameFiles.h"
#include "Framework/InputRouter.h"
#include "Framework/MainFrame.h"
#include "Graphic/Screenshot.h"
#include "Interface/Ui.h"
#include "Network/CFenNetMngr.h"
#include "Sound/BackgroundMusic.h"
#include "Sound/C_Sound.h"
#include "Support/NamedTimers.h"
#include "World/Inhabitants.h"

class Client {
public:
    Client(const Machine& machine, const Settings& settings, Logs& logs, Basics& basics,
           std::optional<AutoLogin> autoLogin);

    bool Create(); // opens the window and begins to load; false when that isn't possible
    void Run();    // until the player or the client itself wants an end

private:
    void HangIn();
    void Handle(const InputEvent& event);
    void DrawFrame();
    void SwitchScreenMode();
    void Close();
    void SaveOptions();

    const Machine& m_machine;
    const Settings& m_settings;
    XLog& m_log;
    Basics& m_basics;

    IniFile m_optionFile;
    GameOption m_option;
    GameOptionSwitches m_switches;
    FrameClock m_clock;
    Random m_random;
    NamedTimers m_timers;

    Places m_places;
    ClientState m_state;
    InputState m_input;

    PixelBuffer m_picture;
    CFontMng m_fonts;
    CImageBox m_images;
    GameFiles m_files;
    std::unique_ptr<SoundDevice> m_soundDevice;
    C_Sound m_sound;
    BackgroundMusic m_music;
    CryptTables m_cryptTables;
    CFenNetMngr m_net;
    Ui m_ui;
    World m_world;
    Inhabitants m_inhabitants;

    InputRouter m_router;
    MainFrame m_frame;
    Screenshots m_screenshots;
    std::unique_ptr<Display> m_display;
    FramePace m_pace;
    std::atomic<bool> m_mayChangeScreenMode = false; // once the game's buttons are there
    std::vector<Hook> m_hooks;

    LoadingProgress m_progress;
    LoadingThread m_loading; // last: nothing that it fills may go before it
};
