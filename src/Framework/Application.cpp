/*
 * Opens the window, starts loading, and then takes turns between input events and frames until the
 * client is to end. Run uses the display that Create opens, so it may only follow a successful
 * Create. Two flags in Basics stop the loop: closeRequested leads on to Close, while quitRequested
 * alone skips it. The pace object says how long the loop may wait for an event before a frame is
 * due.
 */
#include "Framework/Application.h"

#include "Framework/LoadingSteps.h"
#include "Interface/Cursors.h"
#include "Interface/OwnText.h"
#include "Play/Input/InterfaceHooks.h"

// The second step sets its flag from the loading thread while Handle reads it in the main loop,
// which is why the flag is atomic. It is declared before the hooks, so it exists before a step can
// set it.
Application::Application(Client& client)
    : m_client{client},
      // Started first, while the logos are shown: on an old disk it takes seconds to find hundreds of files.
      m_sounds{
          client.places.loading.Add(LoadingPlace::BlendTables, [&client] { client.sound.LoadSounds(); })},
      m_buttonsCreated{
          client.places.loading.Add(LoadingPlace::Buttons, [this] { m_mayChangeScreenMode = true; })} {
    // Until here Basics holds an empty function, as it is built before the loading thread. From
    // now on an error that ends the client can stop loading too.
    client.basics.stopLoading = [&client] { client.loading.RequestStop(); };
}

// Stop loading first, as its thread calls functions of this object.
Application::~Application() { m_client.loading.AbortLoadingThread(); }

// The thread starts last, so that the display and the loading state are set before a loading step
// runs.
bool Application::Create() {
    auto& c = m_client;
    c.files.LoadFirst();
    c.game.cursors.load_cursor(c.pictures);
    if (c.basics.closeRequested) return false; // the player will be told why
    std::string reason;
    c.display = c.machine.openDisplay({.title = c.settings.Name,
                                       .fullScreen = !c.option.StartWindowMode,
                                       .withoutGraphicsCard = c.option.EmulationOnly},
                                      reason);
    if (!c.display) {
        c.machine.showBox(BoxKind::Error, c.settings.Name, "The window can't be opened: " + reason);
        return false;
    }

    c.display->ShowSystemPointer(!c.places.draw.Has(DrawPlace::Pointer)); // the game draws its own pointer
    c.state.app = AppState::Loading;
    c.PlayTitleMusic(true);
    if (!c.loading.StartLoadingThread(LoadingSteps(c.places.loading)))
        c.basics.exit.ErrorMsg("The system has no thread left to load the game with.");
    return true;
}

void Application::Run() {
    auto& basics = m_client.basics;
    try {
        PlayFrames();
    } catch (...) { // end normally: options are saved, and the server gets a goodbye
        // Must stay inside the catch block, because WhatWasThrown throws the current exception
        // again to read it.
        const auto why = WhatWasThrown();
        basics.exit.ErrorMsg("The game can't go on: " + why);
        m_client.reports.WriteCrashDump("[ C++ Throw ]\n" + why);
    }
    // Also reached after an exception.
    if (basics.closeRequested) Close();
}

// A turn handles one event or draws at most one frame. The wait is computed again after NextEvent,
// because time has passed meanwhile; if some is left, the loop goes round without drawing.
void Application::PlayFrames() {
    const auto& basics = m_client.basics;
    const auto wait = [this] { return m_pace.WaitMs(m_client.machine.clock.Now()); };
    while (!basics.closeRequested && !basics.quitRequested) {
        if (const auto event = m_client.display->NextEvent(wait()))
            Handle(*event);
        else if (wait() == 0)
            DrawFrame();
    }
}

void Application::Handle(const InputEvent& event) {
    auto& c = m_client;
    if (const auto* key = std::get_if<KeyEvent>(&event)) {
        // Alt+Enter is swallowed even when it is a repeat or comes too early, so the game doesn't
        // take it for a plain Enter. Its release does go on to the game.
        if (key->key == Key::Enter && key->pressed && key->modifiers.alt) {
            if (!key->repeated && m_mayChangeScreenMode) c.SwitchScreenMode();
        } else {
            HandleInput(event, c.ui, c.router);
        }
    } else if (const auto* drop = std::get_if<FileDropEvent>(&event)) {
        c.places.fileDrops.Offer(All<FileDropPlace>, drop->path);
    } else if (const auto* activation = std::get_if<ActivationEvent>(&event)) {
        m_pace.active = activation->active;
        if (c.soundDevice) c.soundDevice->SetActive(activation->active);
        HandleInput(event, c.ui, c.router);
    } else if (const auto* visibility = std::get_if<VisibilityEvent>(&event)) {
        // A minimised game still moves and paints its frames; only Present is left out.
        m_pace.minimised = visibility->minimised;
    } else if (std::holds_alternative<CloseEvent>(event)) {
        // Only sets the flag: the loop ends after this event, and Run then does the closing.
        c.basics.closeRequested = true;
    } else {
        HandleInput(event, c.ui, c.router);
    }
}

void Application::DrawFrame() {
    auto& c = m_client;
    m_pace.BeginFrame(c.machine.clock.Now());
    c.frame.FrameMove();
    const RenderTarget screen{c.picture, FullScreen, c.input.quads};
    c.frame.Render(screen);
    c.frameRate.FrameRateTick(c.clock.GetElapsedMs());
    // Set after painting, so the measured rate affects the next frame at the earliest.
    c.world.view.slowness = c.frameRate.GetFrameRateLevel();
    c.sound.PlayQueuedSound();
    c.music.Update();
    if (c.soundDevice && m_soundCheck.Tick(c.clock.GetElapsedMs())) c.soundDevice->Reconnect();
    // The exchange clears the request, so one request gives one picture. The frame rate is painted
    // into the picture before it is saved, so the screenshot shows it.
    if (std::exchange(c.input.screenshot_requested, false)) {
        TextPainter{c.fonts, screen}.Draw({0, 9}, Sprintf("%7.02f fps", c.frameRate.GetFrameRate()),
                                          {.colour = Argb(0xFF7FFF00)});
        if (!c.screenshots.TakeScreenshot(c.picture, c.machine.clock.GetLocalTime()))
            c.world.notices.add_notice_line(OwnText("截图无法保存到桌面。")(), NoticeColour::Red);
    }
    if (!m_pace.minimised) c.display->Present(c.picture);
}

// Closes the window at once. Slower work, like stopping the loading thread, follows.
void Application::Close() {
    auto& c = m_client;
    c.loading.RequestStop();
    // Skipped when loading failed or was cut short, since the game's state was never complete
    // then.
    if (c.loading.result() == LoadingThread::Result::Done) reset_game_state(c.places.reset);
    c.SaveOptions();
    c.net.game().Close();
    c.display.reset();
}
