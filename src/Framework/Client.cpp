#include "Framework/Client.h"

#include "Framework/DevelopersNetwork.h"
#include "Framework/InterfaceInput.h"
#include "Framework/LoadingSteps.h"
#include "Interface/SharedImages.h"
#include "Support/Version.h"

namespace {

CryptTables ReadCryptTables(const Basics& basics, const std::string& file) {
    if (file.empty()) return CryptTables::Default();
    if (const auto bytes = ReadWholeFile(basics.folder.Resolve(file)))
        if (const auto tables = CryptTables::Read(*bytes)) return *tables;
    basics.folder.FileLoadFail("CryptTables::Read", 1, file);
    return CryptTables::Default();
}

} // namespace

Client::Client(const Machine& machine, const Settings& settings, Logs& logs, Basics& basics,
               std::optional<AutoLogin> autoLogin)
    : m_machine{machine}, m_settings{settings}, m_log{logs.main}, m_basics{basics},
      m_optionFile{ResolvePath(machine.gameFolder, "GameOption.ini")}, m_option{LoadGameOption(m_optionFile)},
      m_clock{machine.clock}, m_random{machine.seed}, m_timers{m_clock}, m_picture{FullScreen.size(),
                                                                                   static_cast<PixelDepth>(
                                                                                       settings.Depth)},
      m_fonts{LoadFontOptions(m_optionFile), settings.Font}, m_images{{basics.folder, m_picture.depth()}},
      m_files{{basics.folder, m_picture.depth()}, settings, m_places.loading},
      m_soundDevice{machine.openSound()},
      m_sound{m_soundDevice.get(), basics.folder, m_clock, m_random, m_option, m_switches},
      m_music{m_soundDevice.get(), basics.folder, m_clock, m_option, m_switches},
      m_cryptTables{ReadCryptTables(basics, settings.CipherTables)}, m_net{{.mainLog = logs.main,
                                                                            .networkLog = logs.network,
                                                                            .cryptTables = m_cryptTables,
                                                                            .openSocket =
                                                                                machine.openSocket}},
      m_ui{{.texts = basics.messages,
            .images = m_images,
            .fonts = m_fonts,
            .clock = m_clock,
            .log = logs.main,
            .playSound = [this](int effect) { m_sound.RestartSound(effect); },
            .display = [this] { return m_display.get(); }}},
      m_world{{m_files.data, m_files.sprites, m_sound, m_clock, m_random, m_log}}, m_inhabitants{m_world,
                                                                                                 m_net,
                                                                                                 m_state,
                                                                                                 m_places},
      m_router{m_places,
               m_state,
               m_input,
               {.clock = m_clock,
                .inHouse = IsInHouseNetwork(machine.addresses, settings.Network),
                .overWindow = [this](Point at) { return m_ui.hit_window_rects(at); },
                .close = [this] { m_basics.exit.PostCloseMessage(1508, "KeyProc"); }}},
      m_frame{m_places, m_state, m_clock}, m_screenshots{basics.messages, machine.desktop, settings.Name},
      m_loading{m_progress, machine.gameFolder,
                [this] { m_basics.exit.PostCloseMessage(263, "Loading_Thread_TryExcept"); }} {
    m_state.autoLogin = std::move(autoLogin);
    m_basics.stopLoading = [this] { m_loading.RequestStop(); };
    m_hooks = HangInInterface(m_places, m_ui);
    HangIn();
}

void Client::HangIn() {
    const auto add = [&](auto& places, auto place, auto function) {
        m_hooks.push_back(places.Add(place, function));
    };
    add(m_places.move, MovePlace::Network,
        [this] { m_state.WorldEntryProgress += m_net.Poll([this] { return m_state.ScreenState == 9; }); });
    add(m_places.move, MovePlace::NamedTimers, [this] { m_timers.UpdateNamedTimers(); });
    add(m_places.move, MovePlace::TriggeredSounds, [this] { m_sound.PlayTriggeredSounds(); });
    add(m_places.draw, DrawPlace::Windows, [this](const RenderTarget& screen) {
        m_ui.windows.DrawWindows({screen, m_fonts});
    });
    add(m_places.draw, DrawPlace::PopupWindows, [this](const RenderTarget& screen) {
        m_ui.windows.DrawPopupWindows({screen, m_fonts});
    });
    add(m_places.draw, DrawPlace::Version, [this](const RenderTarget& screen) {
        const TextPainter text{m_fonts, screen};
        const TextStyle style{.align = Align::Centre, .font = FontSlot::Small9};
        text.Draw({50, 20}, "$0QX_Ver " + GetClientVersion(m_machine.gameFolder), style);
        text.Draw({120, 20}, "$0(" + GetRevisionNumber() + ")", style);
    });
    m_files.sprites.SetLoaded([this](SpriteFamily family, int number) {
        const auto kind = static_cast<std::uint32_t>(number);
        if (family == SpriteFamily::Npc) m_sound.LoadNpcSounds(m_files.data.npcs, kind);
        if (family == SpriteFamily::Object) m_sound.LoadObjectSounds(m_files.data.profile, kind);
        if (family == SpriteFamily::Avatar) m_sound.LoadAvatarSounds(m_files.data.avatars, kind);
    });
    add(m_places.loading, LoadingPlace::ButtonSets, [this] { LoadSharedImages(m_images); });
    add(m_places.loading, LoadingPlace::Buttons, [this] { m_mayChangeScreenMode = true; });
}

bool Client::Create() {
    if (!m_files.LoadFirst()) return false;
    std::string reason;
    m_display = m_machine.openDisplay({.title = m_settings.Name,
                                       .fullScreen = !m_option.StartWindowMode,
                                       .withoutGraphicsCard = m_settings.EmulationOnly == 1},
                                      reason);
    if (!m_display) {
        m_machine.showBox(BoxKind::Error, m_settings.Name, "The window can't be opened: " + reason);
        return false;
    }

    m_state.app = AppState::Loading;
    m_sound.LoadSounds();
    m_music.PlayBgm("data\\sound\\bgm-02.dat", BgmEnd::Repeat, true);
    if (!m_places.draw.Has(DrawPlace::LoadingScreen)) m_progress.ScreenShown(); // nobody to wait for
    if (!m_loading.StartLoadingThread(LoadingSteps(m_places.loading)))
        m_basics.exit.ErrorMsg("The system has no thread left to load the game with.");
    return true;
}

void Client::Run() {
    while (!m_basics.closeRequested && !m_basics.quitRequested) {
        const auto wait = [this] { return m_pace.WaitMs(m_machine.clock.Now()); };
        if (const auto event = m_display->NextEvent(wait()))
            Handle(*event);
        else if (wait() == 0)
            DrawFrame();
    }
    if (m_basics.closeRequested) Close();
}

void Client::Handle(const InputEvent& event) {
    if (const auto* key = std::get_if<KeyEvent>(&event)) {
        if (key->key == Key::Enter && key->pressed && key->modifiers.alt) {
            if (!key->repeated) SwitchScreenMode();
            return;
        }
        if (!m_ui.edits.OnKey(*key)) m_router.KeyProc(*key);
    } else if (const auto* drop = std::get_if<FileDropEvent>(&event)) {
        m_places.fileDrops.Offer(FileDropPlace::PatchFolder, FileDropPlace::DataFile, drop->path);
    } else if (const auto* activation = std::get_if<ActivationEvent>(&event)) {
        m_pace.rate = activation->active ? FramePace::Rate::Full : FramePace::Rate::Background;
        if (m_soundDevice) m_soundDevice->SetActive(activation->active);
        if (!activation->active) m_router.ResetKeyState();
    } else if (const auto* visibility = std::get_if<VisibilityEvent>(&event)) {
        m_pace.rate = visibility->minimised ? FramePace::Rate::Minimised : FramePace::Rate::Full;
    } else if (std::holds_alternative<CloseEvent>(event)) {
        m_basics.closeRequested = true;
    } else if (std::holds_alternative<TextEvent>(event) || std::holds_alternative<CompositionEvent>(event)) {
        m_ui.Handle(event);
    } else {
        m_router.MouseProc(event);
    }
}

void Client::DrawFrame() {
    m_pace.BeginFrame(m_machine.clock.Now());
    m_frame.FrameMove();
    m_frame.Render(RenderTarget{m_picture});
    m_sound.PlayQueuedSound();
    m_music.Update();
    if (std::exchange(m_input.screenshot_requested, false))
        m_screenshots.TakeScreenshot(m_picture, m_machine.clock.GetLocalTime());
    if (m_pace.rate != FramePace::Rate::Minimised) m_display->Present(m_picture);
}

void Client::SwitchScreenMode() {
    if (!m_mayChangeScreenMode || !m_display->SetFullScreen(m_option.StartWindowMode)) return;
    m_option.StartWindowMode = !m_option.StartWindowMode;
    SaveOptions();
}

void Client::SaveOptions() {
    SaveGameOption(m_option, m_optionFile);
    SaveFontOptions(m_fonts.options(), m_optionFile);
    if (!m_optionFile.Save()) m_log.Write("GameOption.ini can't be written");
}

// The player sees the window go at once. What takes longer, the end of loading, comes after it.
void Client::Close() {
    m_loading.RequestStop();
    if (m_loading.result() == LoadingThread::Result::Done)
        m_places.reset.Run(ResetPlace::SkillRegistration, ResetPlace::CurrentZone);
    SaveOptions();
    m_net.game().Close();
    m_display.reset();
}
