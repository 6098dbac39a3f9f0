#include "ScreenshotReports/ScreenshotReports.h"

#include "Graphic/Screenshot.h"

namespace {

constexpr TextId Arrived{4, 2}, Refused{4, 3};

} // namespace

ScreenshotReports::ScreenshotReports(const GameTools& game)
    : m_screenshots{game.screenshots}, m_net{game.net}, m_world{game.world}, m_packets{game.net.game(),
                                                                                       *this} {
    m_screenshots.SetReport([this](const ScreenshotInfo& info) { SendScreenshot(info); });
    m_packets.Attach({
        {214, 2, &ScreenshotReports::RecvScreenshotSucess},
        {214, 4, &ScreenshotReports::RecvScreenshotFail},
    });
}

void ScreenshotReports::SendScreenshot(const ScreenshotInfo& info) {
    if (&m_net.current() != &m_net.game()) return;
    m_net.game().Send(
        PacketWriter{214, 1}.bytes(std::as_bytes(std::span{info.md5})).text(info.name, 40).u32(info.size));
}

void ScreenshotReports::RecvScreenshotSucess() {
    m_world.Tell(Arrived, NoticeColour::Purple, FromUtf8(m_screenshots.lastName()));
}

void ScreenshotReports::RecvScreenshotFail() { m_world.Tell(Refused, NoticeColour::Purple); }
