/*
 * Runs a blocking box from its draw hook: each frame draw_disconnect_box first checks whether the
 * server has gone silent, then moves the countdown, then paints the kind held in state.exitMenu.
 * Open and Close are reached only through toggle_exit_menu, which closes the old kind before it
 * opens a new one, so buttons, the hold on the interface and the countdown start afresh. As both
 * timers are checked only while drawing, they stand still when the DisconnectBox place isn't
 * drawn.
 */
#include "Play/ExitMenu.h"

#include "Graphic/Quads.h"

namespace {

// The numbers must stay consecutive, because Close and draw_disconnect_box loop from Accept, 89,
// to Stay, 94.
enum BoxButton { Accept = 89, Refuse, Ok, Leave, End, Stay };
struct {
    BoxButton number;
    Point at;
    ButtonLook look;
} constexpr Buttons[] = {
    {Accept, {415, 278}, YesButton}, {Refuse, {468, 278}, NoButton},
    {Ok, {415, 278}, YesButton},     {Leave, {317, 282}, {"btn_game", 0, {40, 41, 42, 40}, {50, 22}}},
    {End, {376, 282}, OkButton},     {Stay, {435, 282}, CancelButton}};

constexpr int Middle = 403;
constexpr int SecondsLeft = 88; // group of the text
constexpr PictureId Frame{"gamein", 5, 0};
constexpr Point FrameAt{285, 177};
constexpr Rect WidePage{157, 110, 643, 397};

struct Text {
    int kind;
    int group;
    Point at;
    Align align = Align::Centre;
};
// clang-format off
constexpr Text Texts[] = {
    {ExitMenu::Restart,      71, {Middle, 225}},
    {ExitMenu::Disconnected, 72, {Middle, 225}},
    {ExitMenu::Notice,       73, {Middle, 203}}, {ExitMenu::Notice,      74, {Middle, 223}},
    {ExitMenu::Notice,       75, {Middle, 243}},
    {ExitMenu::OtherNotice,  76, {Middle, 191}}, {ExitMenu::OtherNotice, 77, {Middle, 209}},
    {ExitMenu::OtherNotice,  78, {Middle, 237}}, {ExitMenu::OtherNotice, 79, {Middle, 255}},
    {ExitMenu::Resurrection, 80, {270, 140}, Align::Left}, {ExitMenu::Resurrection, 81, {270, 158}, Align::Left},
    {ExitMenu::Resurrection, 82, {270, 176}, Align::Left}, {ExitMenu::Resurrection, 83, {176, 215}, Align::Left},
    {ExitMenu::Resurrection, 84, {176, 236}, Align::Left}, {ExitMenu::Resurrection, 85, {176, 257}, Align::Left},
    {ExitMenu::Resurrection, 86, {176, 272}, Align::Left}, {ExitMenu::Resurrection, 87, {176, 293}, Align::Left},
};
// clang-format on

// Only its size tells which one it is; an empty one when the data have none.
ImgRecord FindPage(const Ui& ui) {
    // The search goes group by group and takes the first picture of the right size, so another of
    // that size in an earlier group would win.
    const auto set = ui.images.GetImage(Frame.set);
    for (int group = 0; set && group < set->count(); ++group)
        for (int number = 0; number < set->Getimgdata(group).count(); ++number)
            if (const ImgRecord& picture = set->GetImgRecord(group, number); picture.size == WidePage.size())
                return picture;
    return {};
}

} // namespace

void SendCharResurrection(Ui& ui, CFenNetMngr& net, bool here) {
    ui.windows.ShowWindow(0, WindowId::UxThirdSuninHuntPoint);
    net.log().Print("SEND::P_CHAR_RESURRECTION result %d", here);
    // The byte is 1 to revive here and 0 to revive at home.
    net.game().Send(PacketWriter{248, 0}.u8(here));
}

void SendRestart(CFenNetMngr& net) {
    net.log().Print("SEND::P_RESTART");
    net.game().Send(PacketWriter{199, 0});
}

// The same packet as in SendRestart, told apart by its second number: 1 goes out when the
// countdown starts, 2 when the old world has been cleared away.
void SendRestartWait(CFenNetMngr& net, int sub) {
    net.log().Print("SEND::P_RESTART wait");
    net.game().Send(PacketWriter{199, sub});
}

ExitMenu::ExitMenu(const ExitMenuServices& services) : ExitMenuServices{services} {
    m_hooks = {
        places.exitMenu.Add(ExitMenuPlace::Menu,
                            [this](int kind) {
                                toggle_exit_menu(kind);
                                return true;
                            }),
        places.draw.Add(DrawPlace::DimOverlays,
                        [this](const RenderTarget& target) {
                            // Darkens the world behind the texts.
                            if (state.exitMenu == Restart && target.quads())
                                draw_solid_quad(target, {287, 178, 222, 100}, Argb(0x3C000000), Blend::Glow);
                        }),
        places.draw.Add(DrawPlace::DisconnectBox,
                        [this](const RenderTarget& target) { draw_disconnect_box(target); }),
    };
}

// Asking for the kind that is already open doesn't close it but opens it anew; only Closed leaves
// the box shut. m_held serves as the sign that a box is open.
void ExitMenu::toggle_exit_menu(int kind) {
    if (m_held) Close();
    if (kind != Closed) Open(kind);
}

void ExitMenu::Open(int kind) {
    if (kind == Restart) ui.windows.close_window_kind(Panel::Options); // the player has just come from there
    ui.routing.input.Cancel(); // otherwise the end of the press would be lost
    // Ok stands for all six buttons, since CreateButtons makes them together. This happens at the
    // first opening only.
    if (!ui.table.at(Ok)) CreateButtons();
    const std::vector<ButtonId> bags{532, 533, 534, 566};
    m_held = ui.held.Everything({.seen = bags});
    // Must be set before ShowBoxButtons, which chooses the buttons by it.
    state.exitMenu = kind;
    if (kind == Resurrection) m_page = FindPage(ui);
    ShowBoxButtons();
    if (kind == Disconnected) {
        // Must come before the two Close calls, because the callback may still read the details of
        // the lost connection.
        connectionLost();
        net.login().Close();
        net.current().Close();
    }
}

void ExitMenu::CreateButtons() {
    for (const auto& [number, at, look] : Buttons)
        ui.table.set_button(number, {.at = at, .size = look.size, .images = ui.Pictures(look)});
}

void ExitMenu::ShowBoxButtons() {
    const auto show = [this](int index, ButtonAction does) {
        // The action is set at each opening, since Ok, Accept and the others outlive the box and
        // keep their last one.
        ui.table.at(index)->onClick = std::move(does);
        ui.table.show_button(index, true);
    };
    switch (state.exitMenu) {
    case Restart:
        show(Leave, [this] { start_restart_countdown(); });
        show(End, [this] { btn_close_ok(); });
        show(Stay, [this] { btn_close_cancel(); });
        break;
    case Disconnected:
    case Notice:
    case OtherNotice:
        // These kinds have a single button, so it is centred: one that is 50 wide would start at
        // 378. Its height stays as it was created.
        ui.table.set_button_pos(Ok, {Middle - YesButton.size.width / 2, ui.table.at(Ok)->at.y});
        show(Ok, [this] { btn_close_ok(); });
        break;
    case Resurrection: {
        constexpr int y = 346;
        // Both buttons shift by the same half page, so they remain 50 apart.
        ui.table.set_button_pos(Accept, {776 - WidePage.width() / 2, y});
        ui.table.set_button_pos(Refuse, {826 - WidePage.width() / 2, y});
        show(Accept, [this] { btn_close_ok(); });
        show(Refuse, [this] { btn_close_cancel(); });
        break;
    }
    // NoRetry ends here: it gets no buttons, and goes away only by another call of
    // toggle_exit_menu.
    default:
        break;
    }
}

void ExitMenu::Close() {
    // Hides all six without asking which kind was open.
    for (int button = Accept; button <= Stay; ++button) ui.table.show_button(button, false);
    m_held.reset();
    state.exitMenu = Closed;
    // Stops a running countdown, so the next Restart box waits for its button again.
    m_seconds = Idle;
}

// The server counts as lost when the list of characters doesn't come on the way out of the world, or nothing at all on
// the way in.
void ExitMenu::WatchServer() {
    // True when the count differs from that of the previous frame; the exchange stores the new
    // count in the same step.
    const bool speaks = std::exchange(m_heard, state.WorldEntryProgress) != state.WorldEntryProgress;
    const bool entering = state.ScreenState == Screen::EnteringWorld && !speaks;
    // Outside the two waiting situations the deadline is renewed every frame, so it starts to run
    // only when a wait begins. During entry each new packet renews it too.
    if (state.app != AppState::RestartQuestion && !entering)
        m_patience = Deadline::In(30, ui.clock.GetElapsedMs());
    else if (state.exitMenu == Closed && m_patience.IsOver(ui.clock.GetElapsedMs()))
        toggle_exit_menu(Disconnected);
}

void ExitMenu::draw_disconnect_box(const RenderTarget& target) {
    // Must come before the test for Closed, because it opens the box when none is open.
    WatchServer();
    if (state.exitMenu == Closed) return;
    CountDown();
    // Asked again because the countdown may just have reached 0 and closed the box.
    if (state.exitMenu == Closed) return;

    const Canvas screen{target, fonts};
    constexpr int half = 128;
    draw_screen_fade(target, half);
    const bool asks = state.exitMenu == Resurrection || state.exitMenu == NoRetry;
    // m_page is looked up only when Resurrection opens. NoRetry uses what an earlier question left
    // there, or this plain fill.
    if (asks && m_page.size.empty())
        screen.Fill(WidePage, Argb(0xE0100C0A));
    else if (asks)
        screen.Picture(WidePage.origin(), m_page);
    else
        screen.Picture(FrameAt, ui.Picture(Frame));
    for (int button = Stay; button >= Accept; --button) ui.table.draw_static_button(button, screen);

    const auto text = [this](int group) { return ui.texts.GetGameText(group, 0); };
    for (const auto& line : Texts)
        if (line.kind == (asks ? Resurrection : state.exitMenu))
            screen.Text(line.at, text(line.group), line.align);
    if (state.exitMenu == Disconnected && net.DisconnectionCode != 0)
        screen.Text({Middle, 245}, Sprintf("Disconnection Code : %#08x", net.DisconnectionCode),
                    Align::Centre);
    if (state.exitMenu == Restart && m_seconds < Idle)
        screen.Text({418, 245}, Sprintf(text(SecondsLeft), m_seconds), Align::Centre);
}

void ExitMenu::btn_close_ok() {
    // A dead hero's yes is sent and then closes the box, as OtherNotice does without sending. For
    // the other kinds, among them Restart with its End button, the press asks the client to exit.
    switch (state.exitMenu) {
    case Resurrection:
        SendCharResurrection(ui, net, true);
        [[fallthrough]];
    case OtherNotice:
        return toggle_exit_menu(Closed);
    default:
        exit.PostCloseMessage(106, "btn_close_ok");
    }
}

void ExitMenu::btn_close_cancel() {
    // Must come before the toggle, which sets state.exitMenu to Closed and so would hide that a
    // dead hero was asked.
    if (state.exitMenu == Resurrection) SendCharResurrection(ui, net, false);
    toggle_exit_menu(Closed);
    m_seconds = Idle;
}

void ExitMenu::start_restart_countdown() {
    // A second press during the countdown changes nothing: the request is sent once and the
    // seconds don't start over.
    if (m_seconds < Idle) return;
    SendRestartWait(net, 1);
    m_seconds = Idle - 1;
    m_lastSecond = ui.clock.GetElapsedMs();
}

void ExitMenu::CountDown() {
    constexpr Milliseconds second = 1000;
    // A step needs more than 1000 ms, and the current time becomes the new start. A pause of five
    // seconds therefore takes off one second, not five. From 10, the tenth step reaches 0 and
    // leaves the world.
    if (state.exitMenu != Restart || m_seconds == Idle || ui.clock.GetElapsedMs() - m_lastSecond <= second)
        return;
    m_lastSecond = ui.clock.GetElapsedMs();
    if (--m_seconds == 0) return_to_char_select();
}

// The server answers with the list of characters.
void ExitMenu::return_to_char_select() {
    m_seconds = Idle;
    places.reset.Run(ResetStretch::PlayersWork);
    SendRestart(net);
    toggle_exit_menu(Closed);
    reset_game_state(places.reset);
    places.reset.Run(ResetStretch::PlayersKnowledge);
    state.WorldReady = false;
    // From the next frame on WatchServer no longer renews m_patience, so a server that stays
    // silent leads to the Disconnected box.
    state.app = AppState::RestartQuestion;
    // Goes last because it tells the server that the client is ready; sent earlier, the list could
    // arrive before the old state is cleared.
    SendRestartWait(net, 2);
}
