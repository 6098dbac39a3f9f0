#include "ScreenshotReports/ScreenshotReports.h"

namespace {

constexpr int ScreenshotTexts = 4;
constexpr Colour Purple = Argb(0xFF800080);

} // namespace

ScreenshotReports::ScreenshotReports(const GameTools& game)
    : m_screenshots{game.screenshots}, m_net{game.net}, m_notices{game.world.notices}, m_texts{game.ui.texts},
      m_packets{game.net.game(), *this} {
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
    m_notices.add_notice_line(
        Sprintf(m_texts.GetGameText(ScreenshotTexts, 2), FromUtf8(m_screenshots.lastName())), Purple);
}

void ScreenshotReports::RecvScreenshotFail() {
    m_notices.add_notice_line(m_texts.GetGameText(ScreenshotTexts, 3), Purple);
}
