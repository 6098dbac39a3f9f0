#include "Graphic/Screenshot.h"

#include "Graphic/Jpeg.h"
#include "Support/TextCode.h"

#include <nettle/md5.h>

namespace {

constexpr int ScreenshotTexts = 4;

// The name patterns are texts of the game. If the table doesn't have them, `otherwise` is used.
std::string Pattern(const TextDeal& texts, int index, const char* otherwise) {
    return texts.GetGameTextCount(ScreenshotTexts) < 1 ? otherwise
                                                       : ToUtf8(texts.GetGameText(ScreenshotTexts, index));
}

} // namespace

bool Screenshots::TakeScreenshot(const PixelBuffer& picture, const LocalTime& now) {
    auto folder = Sprintf(Pattern(m_texts, 0, "%s/%s"), m_desktop.string(), m_appName);
    std::ranges::replace(folder, '\\', '/');

    const auto pattern = Pattern(m_texts, 1, "%s_%s%s%s_%03d.jpg");
    auto twoDigits = [](int number) { return Sprintf("%02d", number % 100); };
    std::filesystem::path file;
    std::string name;
    for (int number = 1;; ++number) {
        auto next = Sprintf(pattern, m_appName, twoDigits(now.year), twoDigits(now.month), twoDigits(now.day),
                            number);
        if (next == name) break; // a pattern without a number always gives the same file
        name = std::move(next);
        file = std::filesystem::path{folder} / name;
        if (std::error_code error; !std::filesystem::exists(file, error)) break;
    }
    m_lastName = name;

    auto jpeg = WriteJpeg(picture);
    if (!jpeg || !WriteWholeFile(file, *jpeg)) return false;
    if (m_report) {
        ScreenshotInfo info{{}, FromUtf8(name), static_cast<std::uint32_t>(jpeg->size())};
        md5_ctx digest;
        md5_init(&digest);
        md5_update(&digest, jpeg->size(), reinterpret_cast<const std::uint8_t*>(jpeg->data()));
        md5_digest(&digest, info.md5.size(), info.md5.data());
        m_report(info);
    }
    return true;
}
