/*
 * Ties the client's parts together and holds the actions that concern several of them, such as
 * saving options or switching the screen mode. The constructor's body runs when the members exist;
 * it hangs functions into the lists of places, which call them later during frames or loading.
 * CreateWindows follows separately, once the pictures are there.
 */
#include "Framework/Client.h"

#include "Graphic/FontPackages.h"
#include "Interface/Cursors.h"
#include "Interface/Dialogs/AgreeDialog.h"
#include "Options/GameSetting.h"
#include "Play/Chat/EventWords.h"
#include "Play/Input/InterfaceHooks.h"

Client::Client(const Machine& itsMachine, const Settings& itsSettings, Logs& itsLogs, Basics& itsBasics,
               Reports& itsReports)
    : machine{itsMachine}, settings{itsSettings}, logs{itsLogs}, basics{itsBasics}, reports{itsReports} {
    netLog.SwitchOn(settings.NetLog != 0);
    hooks.push_back(HangInInterface(places, ui, fonts));
    // Adds a function to a list and keeps the hook that comes back for as long as the client
    // lives.
    const auto at = [&](auto& list, auto place, auto function) {
        hooks.push_back(list.Add(place, function));
    };

    // The condition is passed as a function, so Poll can ask for the current screen while it works
    // instead of relying on the one from before.
    at(places.move, MovePlace::Network, [this] {
        state.WorldEntryProgress += net.Poll([this] { return state.ScreenState == Screen::EnteringWorld; });
    });
    at(places.move, MovePlace::Network, [this] { errands.TakeHome(); });
    at(places.move, MovePlace::TriggeredSounds, [this] { sound.PlayTriggeredSounds(); });
    at(places.draw, DrawPlace::Version, [this](const RenderTarget& screen) { DrawVersionText(screen); });
    at(places.draw, DrawPlace::PointerShape, [this](const RenderTarget& view) {
        if (input.shift_mode) game.cursors.draw_direction_arrow(view, world.hero().screen(), input.mouse);
    });
    at(places.draw, DrawPlace::Pointer, [this](const RenderTarget& screen) {
        game.cursors.set_pointer_kind(ui.ask.pointer());
        game.cursors.draw_cursor(screen, input.mouse);
    });

    // Missing packages are only logged; loading goes on.
    at(places.loading, LoadingPlace::GameInterface, [this] {
        if (const auto missing = MissingFontPackages(); !missing.empty())
            logs.main.Print("Texts would be sharper with these packages: %s", missing);
    });

    // These features need data that is complete only when loading has ended.
    at(places.loading, LoadingPlace::WorldEntryScreen, [this] {
        if (machine.sendsErrands)
            files.sprites.SetSend([this](Errands::Errand errand) { errands.Send(std::move(errand)); });
    });

    game.chat.log.OpenChatLog();
    hooks.push_back(world.OnEntered.Add([this] { frontEnd.SetupGameScreen(); }));
    contents.help.version = version;
    // Functions are passed instead of logs, so neither log is opened here.
    if (inHouse)
        contents.siege.WriteTo([this]() -> XLog& { return logs.OpenSiegeLog(); },
                               [this]() -> XLog& { return logs.OpenPointsLog(); });
    game.inhabitants.travel.ChangeZone = [this](int zone) { return game.landscape.ChangeZone(zone); };
    // The sounds of an NPC, object or avatar are loaded along with its sprite. The number is
    // looked up in the table that belongs to the family; other families load no sounds here.
    files.sprites.SetLoaded([this](SpriteFamily family, int number) {
        const auto kind = static_cast<std::uint32_t>(number);
        if (family == SpriteFamily::Npc) sound.LoadNpcSounds(files.data.npcs, kind);
        if (family == SpriteFamily::Object) sound.LoadObjectSounds(files.data.profile, kind);
        if (family == SpriteFamily::Avatar) sound.LoadAvatarSounds(files.data.avatars, kind);
    });
}

void Client::CreateWindows() {
    constexpr int light = 99; // a texture
    // Index 99 needs at least 100 textures. With fewer, ui.light stays as it was.
    if (light < files.textures.count()) ui.light = files.textures.Getdata(light);
    ui.windows.CreateWindows();
    // Has to follow CreateWindows, which creates the buttons; one that isn't in the table is
    // passed over. Both buttons get the same function, which toggles the mode.
    for (const int button : {GameSetting::WholeScreen, GameSetting::InWindow})
        if (const auto mode = ui.table.at(button)) mode->onClick = [this] { SwitchScreenMode(); };
    AddDialogs(ui);
}

// No file name means the built-in tables. When a named file can't be read, the error is reported
// and the default tables are returned nevertheless, because the connection can't be built without
// any.
CryptTables Client::ReadCryptTables() const {
    const auto& file = settings.CipherTables;
    if (file.empty()) return CryptTables::Default();
    if (const auto bytes = ReadWholeFile(basics.folder.Resolve(file)))
        if (const auto tables = CryptTables::Read(*bytes)) return *tables;
    basics.exit.ErrorMsg("The cipher tables can't be read: " + file);
    return CryptTables::Default();
}

LoginSettings Client::LookForServers() const {
    // With an error code, file_size reports a failure without throwing, and the size is then sent
    // as 0. On Linux this path leads to the running program.
    std::error_code noSize;
    const auto size = std::filesystem::file_size("/proc/self/exe", noSize);
    return {.address = settings.Address,
            .port = static_cast<std::uint16_t>(settings.Port),
            .gamePort = static_cast<std::uint16_t>(settings.GamePort),
            .clientVersion = version,
            .programSize = noSize ? 0 : static_cast<std::uint32_t>(size),
            .anyVersion = inHouse};
}

// Both groups of options go into the same file object before it is saved once. A failure is logged
// and doesn't disturb the game.
void Client::SaveOptions() {
    SaveGameOption(option, optionFile);
    SaveFontOptions(fonts.options(), optionFile);
    if (!optionFile.Save()) logs.main.Write("GameOption.ini can't be written");
}

// StartWindowMode also tells the current mode: when it is true, the game is in a window and full
// screen is requested. It changes only after the display has agreed, so option and window stay in
// step. The display must exist.
void Client::SwitchScreenMode() {
    if (!display->SetFullScreen(option.StartWindowMode)) return;
    option.StartWindowMode = !option.StartWindowMode;
    SaveOptions();
}

void Client::PlayTitleMusic(bool atOnce) { music.PlayBgm("data\\sound\\bgm-02.dat", BgmEnd::Repeat, atOnce); }

// Shrinks the game to a window, so that the browser is visible.
void Client::OpenHomePage() {
    if (display) display->Minimise();
    machine.openWebPage(settings.HomePage);
}

void Client::LeaveForShopPage() {
    // Switching also saves the option, so the next start will be in a window too.
    if (display && !option.StartWindowMode) SwitchScreenMode();
    if (display) display->Minimise();
    // The page from the settings is used when there is no automatic login or when its third value
    // is empty.
    const bool isGiven = state.autoLogin && !state.autoLogin->AutoLoginValue3.empty();
    machine.openWebPage(isGiven ? state.autoLogin->AutoLoginValue3 : settings.ShopPage);
}

void Client::DrawVersionText(const RenderTarget& screen) {
    const TextPainter text{fonts, screen};
    const TextStyle style{.align = Align::Centre, .font = FontSlot::Small9};
    text.Draw({50, 20}, "$0QX_Ver " + version, style);
    text.Draw({120, 20}, "$0(" + GetRevisionNumber() + ")", style);
}
