/*
 * Reports each new screenshot to the game server by checksum, name and size, not with the picture
 * itself, and tells the player whether the server accepted it.
 */
#include "ScreenshotReports/ScreenshotReports.h"

#include "Graphic/Screenshot.h"

namespace {

constexpr TextId Arrived{4, 2}, Refused{4, 3};

} // namespace

ScreenshotReports::ScreenshotReports(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this} {
    game.screenshots.SetReport([this](const ScreenshotInfo& info) { SendScreenshot(info); });
    m_packets.Attach({
        {214, 2, &ScreenshotReports::RecvScreenshotSucess},
        {214, 4, &ScreenshotReports::RecvScreenshotFail},
    });
}

void ScreenshotReports::SendScreenshot(const ScreenshotInfo& info) {
    auto& net = m_game.net;
    // A report is sent only while the game server is the current connection. Otherwise it is
    // dropped and not sent later.
    if (&net.current() != &net.game()) return;
    net.game().Send(
        PacketWriter{214, 1}.bytes(std::as_bytes(std::span{info.md5})).text(info.name, 40).u32(info.size));
}

void ScreenshotReports::RecvScreenshotSucess() {
    m_game.world.Tell(Arrived, NoticeColour::Purple, FromUtf8(m_game.screenshots.lastName()));
}

void ScreenshotReports::RecvScreenshotFail() { m_game.world.Tell(Refused, NoticeColour::Purple); }
