/*
 * Turns messages of the server into boxes, countdowns, notices and hidden timers. RecvTimer fills
 * m_timers, and the places attached in the constructor then update or clear them. The name charm
 * and the dragon dungeon ask a question first, and a packet goes back only when the player agrees.
 */
#include "ServerNotes/ServerNotes.h"

#include "Interface/Dialogs/CTimerBox.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "Support/GameText.h"
#include "Support/TextCode.h"

namespace {

constexpr int SiegeTexts = 437, Castles = 227;
constexpr TextId DragonsCall{441, 14}; // with the minutes that are left
constexpr TextId BadName{116, 0}, BadNameAdvice{117, 0}, NewNameQuestion{371, 0};

// Await comes before the packet, so the wait has begun before any answer can come.
void SendDragonBoard(const GameTools& game) {
    game.world.choice.Await();
    game.net.game().Send({226, 25});
}

} // namespace

ServerNotes::ServerNotes(const GameTools& game)
    : m_game{game}, m_timers{game.ui.clock}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    // The empty function accepts packet 201/50 and does nothing with it.
    m_packets.Attach({
        {14, {1, 2, 3}, &ServerNotes::RecvTimer},
        {124, 1, &ServerNotes::RecvErrorCodeFlag},
        {201, 50, [](ServerNotes&) {}},
        {201, 101, &ServerNotes::RecvReturnError},
        {201, 102, &ServerNotes::RecvWarpError},
        {226, 2, &ServerNotes::RecvNameCharm},
        {226, 7, &ServerNotes::RecvTimeCountdown},
        {226, 12, &ServerNotes::RecvMessagePopup},
    });
    m_places.Attach({
        {MovePlace::NamedTimers, [](ServerNotes& notes) { notes.m_timers.UpdateNamedTimers(); }},
        {ResetPlace::InterfaceFlags, [](ServerNotes& notes) { notes.m_timers.ClearNamedTimers(); }},
    });
}

// The hero can get a new name. The box returns until the typed name is valid.
void ServerNotes::RecvNameCharm() {
    constexpr int box = WindowId::GeneralMessageBox, mode = 10;
    constexpr std::size_t longest = 12;
    // Runs when the player agrees, and first cuts the input to 12. An empty name ends the matter,
    // without a packet or another box. The text field of the packet is 13 wide, one more than the
    // longest name.
    const auto rename = [this] {
        const std::string name{CutText(m_game.ui.windows.Find<AgreeDialog>(box)->typed(), longest)};
        if (name.empty()) return;
        if (m_game.world.data.words.check_char_name(name)) {
            m_game.net.game().Send(PacketWriter{226, 3}.text(name, longest + 1));
        } else {
            for (const TextId line : {BadName, BadNameAdvice}) m_game.world.Tell(line);
            RecvNameCharm();
        }
    };
    m_game.ui.windows.Ask(box, {.lines = GameLines(m_game.ui, NewNameQuestion, 3), .yes = rename}, mode);
}

// The subtype picks the timer: 1 the zone, 2 the bomb, 3 the poison. All three send the time left
// and then the interval; the two reads in one declaration are sure to run from left to right.
void ServerNotes::RecvTimer(PacketReader in) {
    constexpr int zone = 1, bomb = 2;
    const Milliseconds remaining = in.u32(), interval = in.u32();
    if (in.sub() == zone) return m_timers.SetZoneTime(remaining, interval, [] {});
    m_timers.SetNamedTimer(
        in.sub() == bomb ? "BombTime" : "PoisonTime",
        {remaining, interval, NamedTimer::Mode::Countdown, [] {}, m_game.ui.clock.GetElapsedMs()});
}

void ServerNotes::RecvErrorCodeFlag(PacketReader in) {
    m_game.net.DisconnectionCode = in.u32();
    m_game.net.log().Print("[P_ERROR_CODE_FLAG] flag : %#08x", m_game.net.DisconnectionCode);
}

void ServerNotes::RecvTimeCountdown(PacketReader in) {
    const int seconds = in.i32(), style = in.u8();
    CTimerBox::ShowCountdown(m_game.ui, seconds, style);
}

void ServerNotes::RecvMessagePopup(PacketReader in) {
    constexpr int ofSiege = 1, dragonDungeon = 2;
    constexpr Milliseconds minute = 60'000;
    const int kind = in.u8(), count = in.u8(), value = in.u8();
    const TextDeal& texts = m_game.ui.texts;
    auto& windows = m_game.ui.windows;
    if (kind == ofSiege) {
        // Before each title stands the plain text, and behind it the text that names a castle.
        const auto siege = [&texts](int line) { return texts.GetGameText(SiegeTexts, line); };
        const auto body = value == 0 ? siege(2 * count - 2)
                                     : Sprintf(siege(2 * count), texts.GetGameText(Castles, value + 3));
        m_game.world.log.Print("RECV::P_MESSAGE_POPUP %s %d", GameText{body}, value);
        windows.ShowMessageBox(GameMessageBox::Notice, {.lines = {siege(2 * count - 1), body}});
    } else if (kind == dragonDungeon) {
        // `count` is in minutes here: 5 puts a 5 into the text and closes the box after 300,000
        // ms. Agreeing sends packet 226/25.
        windows.ShowMessageBox(GameMessageBox::Confirm,
                               {.lines = SplitStringMulti(Sprintf(texts.GetGameText(DragonsCall), count),
                                                          {"<BR>", "<br>"}, true),
                                .yes = [this] { SendDragonBoard(m_game); },
                                .closeAfter = static_cast<Milliseconds>(count) * minute});
    }
}
