/*
 * Owns the parts of the running client and joins them by references and small functions. An
 * initialiser that reads another member at once needs it to be declared further up; a lambda may
 * name a later member if it is called only after construction. Files are read through
 * basics.folder into pictures, images and files, which world, ui and the painters use. The bundle
 * called game hands these parts to the features in contents, and features take part in frames and
 * input through places.
 */
#pragma once
// All parts of the client, in the order in which they are created. They are destroyed in reverse order.
// Contents.h lists the features of the game.

#include "Data/LoadingThread.h"
#include "Framework/Basics.h"
#include "Framework/Contents.h"
#include "Framework/Developers/DisplayModes.h"
#include "Framework/Developers/DroppedFiles.h"
#include "Framework/Developers/GameCommands.h"
#include "Framework/Developers/SceneEditor.h"
#include "Framework/DevelopersNetwork.h"
#include "Framework/GameFiles.h"
#include "Framework/MainFrame.h"
#include "Framework/PublicCommands.h"
#include "Framework/Reports/GameReports.h"
#include "Graphic/Screenshot.h"
#include "Places/FrameRate.h"
#include "Play/ExitMenu.h"
#include "Play/GameTools.h"
#include "Play/Input/InputRouter.h"
#include "Scenes/FrontEnd.h"
#include "Sound/BackgroundMusic.h"
#include "Sound/C_Sound.h"
#include "Support/Errands.h"
#include "Support/Version.h"
#include "World/AreaMusic.h"
#include "World/Effects/EffectPainter.h"
#include "World/Inhabitants.h"
#include "World/Sky/SkyPainter.h"
#include "World/TargetBar.h"

struct Client {
    Client(const Machine& itsMachine, const Settings& itsSettings, Logs& itsLogs, Basics& itsBasics,
           Reports& itsReports);
    // Many members hold references to their neighbours or functions that capture this, so a copy
    // would point into the old object.
    Client(const Client&) = delete;

    // These five belong to the caller and must outlive the client. The errors kept in basics are
    // still needed after it has gone.
    const Machine& machine;
    const Settings& settings;
    Logs& logs;
    Basics& basics;
    Reports& reports;
    // Both values are read by initialisers further down, for example those of areaMusic, frontEnd
    // and gameReports, so they have to stay above them.
    const bool inHouse = IsInHouseNetwork(machine.addresses, settings.Network);
    const std::string version = GetClientVersion(machine.gameFolder);

    // The player's options.
    IniFile optionFile{ResolvePath(machine.gameFolder, "GameOption.ini")};
    // Reads the file object above, which SaveOptions later writes back to.
    GameOption option = LoadGameOption(optionFile);
    GameOptionSwitches switches;

    // The places at which features take part in a frame.
    Places places;
    ClientState state;
    InputState input;
    // Game time, which sound, world and windows share. The main loop's pacing and the time stamps
    // of screenshots use machine.clock directly.
    FrameClock clock{machine.clock};
    FrameRate frameRate;
    Random random{machine.seed};

    // Picture and sound.
    std::unique_ptr<Display> display; // null until the window is open
    // Frames are painted here and then passed to the display. It doesn't depend on the window, so
    // parts below can be built before one is open.
    PixelBuffer picture{FullScreen.size(), static_cast<PixelDepth>(settings.Depth)};
    CFontMng fonts{LoadFontOptions(optionFile), settings.Font};
    // Takes the depth from picture, so that images and frame agree on it; picture must therefore
    // come first.
    ImageSource pictures{basics.folder, picture.depth()};
    CImageBox images{pictures};
    // Gets the list of loading places, so it must stay below places.
    GameFiles files{pictures, images, settings, places.loading};
    // May be null, so test it before use. The two members below get the bare pointer; as they are
    // declared later, they are destroyed before the device.
    std::unique_ptr<SoundDevice> soundDevice = machine.openSound();
    C_Sound sound{soundDevice.get(), basics.folder, clock, random, option, switches};
    BackgroundMusic music{soundDevice.get(), basics.folder, clock, option, switches};
    Screenshots screenshots{basics.messages, machine.desktop, settings.Name};

    // Connections to the servers.
    CryptTables cryptTables = ReadCryptTables();
    // The connection below gets a pointer to this log, so the log must be created first and
    // destroyed last. The constructor's body switches it on or off according to the settings.
    NetLogFile netLog{machine.clock, machine.gameFolder};
    CFenNetMngr net{{.mainLog = logs.main,
                     .networkLog = logs.network,
                     .cryptTables = cryptTables,
                     .openSocket = machine.openSocket,
                     .netLog = &netLog}};

    // The game itself.
    World world{{.files = pictures,
                 .data = files.data,
                 .sprites = files.sprites,
                 .sound = sound,
                 .clock = clock,
                 .random = random,
                 .log = logs.main,
                 .texts = basics.messages}};
    // The display is passed as a function because the window opens only after the client has been
    // built and goes away again in Application::Close. A pointer taken here would stay null.
    Ui ui{{.texts = basics.messages,
           .images = images,
           .fonts = fonts,
           .clock = clock,
           .log = logs.main,
           .ask = world.ask,
           .playSound = [this](int effect) { sound.RestartSound(effect); },
           .display = [this] { return display.get(); },
           .hearsServer = [this] { return net.isPolling(); }}};
    // The bundle that features receive. Saving options and opening the shop page are passed as
    // functions, so that features can ask for them without knowing the client.
    GameTools game{{.places = places,
                    .state = state,
                    .input = input,
                    .option = option,
                    .switches = switches,
                    .screenshots = screenshots,
                    .fonts = fonts,
                    .textures = files.textures,
                    .net = net,
                    .world = world,
                    .ui = ui,
                    .exit = basics.exit,
                    .calendar = machine.clock,
                    .inHouse = inHouse,
                    .saveOptions = [this] { SaveOptions(); },
                    .openShopPage = [this] { LeaveForShopPage(); }}};
    // The area log is opened only in the in-house network; elsewhere the pointer is null.
    AreaMusic areaMusic{world, music, inHouse ? &logs.OpenAreaLog() : nullptr, places};
    Sky sky{world, option};
    SkyPainter skyPainter{world, sky, files.textures, places};
    EffectPainter effectPainter{world, files.textures, files.particles, places};
    TargetBar targetBar{world, files.textures, fonts, places};
    PublicCommands publicCommands{{.chat = game.chat, .logs = logs, .fonts = fonts, .option = option}};
    // Features get their access to the client through game, so the parts named in that bundle must
    // be declared above this line.
    Contents contents{game};

    // A lost connection calls back into reports, which writes the dump of the game's log.
    ExitMenu exitMenu{{.places = places,
                       .state = state,
                       .ui = ui,
                       .fonts = fonts,
                       .net = net,
                       .exit = basics.exit,
                       .connectionLost = [this] { reports.WriteGameLogDump("Log\\GameLog.dat"); }}};

    // The main loop's parts.
    MainFrame frame{places, state, clock};
    // Hero and windows are looked up by functions at the moment of the input, not once at
    // construction.
    InputRouter router{places,
                       state,
                       input,
                       {.clock = clock,
                        .inHouse = inHouse,
                        .hero = [this] { return LookAtHero(world); },
                        .overWindow = [this](Point at) { return ui.hit_window_rects(at); },
                        .close = [this] { basics.exit.PostCloseMessage(1508, "KeyProc"); }}};
    // Filled by the constructor's body. It is declared below places, so the hooks are released
    // while the lists still exist.
    std::vector<Hook> hooks;

    // Shared by the front end, which gets it here, and the loading thread at the end, so it has to
    // be declared before both.
    LoadingProgress progress;
    // The function for "loaded" asks the loading thread, which is declared further down, so the
    // front end must not call it in its constructor. The servers, in contrast, are looked up at
    // once, which needs settings, version and inHouse.
    FrontEnd frontEnd{{.places = places,
                       .state = state,
                       .input = input,
                       .ui = ui,
                       .fonts = fonts,
                       .images = pictures,
                       .random = random,
                       .net = net,
                       .servers = LookForServers(),
                       .progress = progress,
                       .loaded = [this] { return loading.result() == LoadingThread::Result::Done; },
                       .words = files.data.words,
                       .worldEntryScreen = files.worldEntryScreen,
                       .createWindows = [this] { CreateWindows(); },
                       .exit = basics.exit,
                       .inHouse = inHouse,
                       .saveOptions = [this] { SaveOptions(); },
                       .openHomePage = [this] { OpenHomePage(); },
                       .playMusic = [this] { PlayTitleMusic(); },
                       .fadeMusic = [this] { music.StopBgm(true); }}};
    // login() and drawn() are called during construction, so frontEnd and game must be complete by
    // then.
    GameReports gameReports{{.reports = reports,
                             .machine = machine,
                             .settings = settings,
                             .logs = logs,
                             .chat = game.chat,
                             .login = frontEnd.login(),
                             .drawn = game.landscape.drawn(),
                             .version = version}};

    // Tools for developers.
    SceneEditor sceneEditor{{.places = places,
                             .ui = ui,
                             .state = state,
                             .machine = machine,
                             .files = pictures,
                             .inHouse = inHouse}};
    // Gets a reference to the scene editor, which must therefore stay above it.
    DroppedFiles droppedFiles{{.game = game,
                               .landscape = game.landscape,
                               .sceneEditor = sceneEditor,
                               .machine = machine,
                               .inHouse = inHouse}};
    DisplayModes displayModes{{.game = game,
                               .drawn = game.landscape.drawn(),
                               .frameRate = frameRate,
                               .picture = picture,
                               .inHouse = inHouse}};
    GameCommands gameCommands{{.game = game, .landscape = game.landscape, .machine = machine}};
    // The last members, because their threads use the members above.
    Errands errands{[this] { logs.main.Print("Pictures or sounds can't be read: %s", WhatWasThrown()); }};
    // The function must be called from a catch block, because WhatWasThrown needs the current
    // exception. It reports the failure and posts a request to close, instead of letting the
    // exception leave the thread.
    LoadingThread loading{progress, machine.gameFolder, [this] {
                              basics.exit.ErrorMsg("The game can't be loaded: " + WhatWasThrown());
                              basics.exit.PostCloseMessage(263, "Loading_Thread_TryExcept");
                          }};

    void SaveOptions();
    // Needs an open window, as it uses display without a test.
    void SwitchScreenMode();
    void PlayTitleMusic(bool atOnce = false);

private:
    void OpenHomePage();
    void LeaveForShopPage(); // leaves full screen, so that the browser is visible
    // Also creates their buttons. Call it once the pictures are loaded, but not on the loading thread,
    // because the mouse already uses the windows.
    void CreateWindows();
    // Runs in the initialiser of cryptTables, when later members don't exist yet. It may use only
    // what is declared above that one, as it does with settings and basics.
    CryptTables ReadCryptTables() const;
    // Runs in the initialiser of frontEnd, with the same restriction.
    LoginSettings LookForServers() const;
    void DrawVersionText(const RenderTarget& screen);
};
