/*
 * Turns short notes from the game server into something the player or the log can see. The
 * constructor binds packet numbers to handlers; those defined here read their fields in order and
 * pass them on to the connection, the timer box or a message box.
 */
#include "Play/ServerNotes.h"

#include "Interface/Dialogs/CTimerBox.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "Support/GameText.h"

ServerNotes::ServerNotes(const GameTools& game) : m_game{game}, m_packets{game.net.game(), *this} {
    m_packets.Attach({
        {124, 1, &ServerNotes::RecvErrorCodeFlag},
        {201, 101, &ServerNotes::RecvReturnError},
        {201, 102, &ServerNotes::RecvWarpError},
        {226, 2, &ServerNotes::RecvNameCharm},
        {226, 7, &ServerNotes::RecvTimeCountdown},
        {226, 12, &ServerNotes::RecvMessagePopup},
    });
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
    constexpr int Siege = 1, Maintenance = 2;
    constexpr Milliseconds Minute = 60'000;
    // Separate declarators are evaluated in turn, which keeps the three bytes in packet order.
    // Kinds other than these two show nothing.
    const int kind = in.u8(), count = in.u8(), value = in.u8();
    const auto text = [this](int group, int index) { return m_game.ui.texts.GetGameText(group, index); };
    auto& windows = m_game.ui.windows;
    if (kind == Siege) {
        // Count 1 with value 0 takes body 0 and title 1. Count 2 with value 3 takes body 4, filled
        // with text 6 of group 227, and title 3.
        const auto body =
            value == 0 ? text(437, 2 * count - 2) : Sprintf(text(437, 2 * count), text(227, value + 3));
        m_game.world.log.Print("RECV::P_MESSAGE_POPUP %s %d", GameText{body}, value);
        windows.ShowMessageBox(GameMessageBox::Notice, {.lines = {text(437, 2 * count - 1), body}});
    } else if (kind == Maintenance) {
        // Here count is in minutes: 5 closes the box after 300000 ms.
        windows.ShowMessageBox(
            GameMessageBox::Confirm,
            {.lines = SplitStringMulti(Sprintf(text(441, 14), count), {"<BR>", "<br>"}, true),
             .closeAfter = static_cast<Milliseconds>(count) * Minute});
    }
}
