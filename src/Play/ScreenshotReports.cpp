/*
 * Reports pictures to the game server and shows its verdict as a purple notice. The constructor
 * hooks SendScreenshot into Screenshots, and the two packet handlers answer later, independently
 * of the sending.
 */
#include "Play/ScreenshotReports.h"

namespace {

constexpr int ScreenshotTexts = 4;
constexpr Colour Purple = Argb(0xFF800080);

} // namespace

ScreenshotReports::ScreenshotReports(Screenshots& screenshots, CFenNetMngr& net, Notices& notices,
                                     const TextDeal& texts)
    : m_screenshots{screenshots}, m_net{net}, m_notices{notices}, m_texts{texts}, m_packets{net.game(),
                                                                                            *this} {
    screenshots.SetReport([this](const ScreenshotInfo& info) { SendScreenshot(info); });
    m_packets.Attach({
        {214, 2, &ScreenshotReports::RecvScreenshotSucess},
        {214, 4, &ScreenshotReports::RecvScreenshotFail},
    });
}

void ScreenshotReports::SendScreenshot(const ScreenshotInfo& info) {
    // Pictures taken while another connection is the current one aren't reported.
    if (&m_net.current() != &m_net.game()) return;
    m_net.game().Send(
        PacketWriter{214, 1}.bytes(std::as_bytes(std::span{info.md5})).text(info.name, 40).u32(info.size));
}

void ScreenshotReports::RecvScreenshotSucess() {
    // The reply carries no name, so the notice uses the last one that Screenshots knows, converted
    // from UTF-8 for the text.
    m_notices.add_notice_line(
        Sprintf(m_texts.GetGameText(ScreenshotTexts, 2), FromUtf8(m_screenshots.lastName())), Purple);
}

void ScreenshotReports::RecvScreenshotFail() {
    m_notices.add_notice_line(m_texts.GetGameText(ScreenshotTexts, 3), Purple);
}
