/*
 * Saves a picture as JPEG under a name that isn't taken yet and reports its name, size and MD5.
 * TakeScreenshot first tries the folder and name from the game's texts, then a built-in pattern;
 * for each, NewFile looks for a free name and Save writes the file.
 */
#include "Graphic/Screenshot.h"

#include "Graphic/Jpeg.h"
#include "Platform/LetterCase.h"
#include "Support/TextCode.h"

#include <nettle/md5.h>

namespace fs = std::filesystem;

namespace {

constexpr int ScreenshotTexts = 4;

// Compares only the text of the paths, so the file needn't exist yet. NewFile's empty path has no
// extension and fails here.
bool IsPictureIn(const fs::path& folder, const fs::path& file) {
    return LowerCase(file.extension().string()) == ".jpg" &&
           StaysInside(file.lexically_relative(folder).string());
}

} // namespace

bool Screenshots::TakeScreenshot(const PixelBuffer& picture, const LocalTime& now) {
    const auto text = [this](int index) { return ToUtf8(m_texts.GetGameText(ScreenshotTexts, index)); };
    const auto jpeg = WriteJpeg(picture);
    // The game's texts need no signature, so they may only name a new picture on the desktop.
    const auto file = NewFile(text(0), text(1), now);
    return (IsPictureIn(m_desktop, file) && Save(file, jpeg)) ||
           Save(NewFile("%s/%s", "%s_%s%s%s_%03d.jpg", now), jpeg);
}

// The first name of this day that doesn't exist yet, not even as a link. Empty when the patterns know no more.
fs::path Screenshots::NewFile(std::string folder, const std::string& name, const LocalTime& now) const {
    constexpr int most = 9999;
    std::ranges::replace(folder, '\\', '/');
    const fs::path place{Sprintf(folder, m_desktop.string(), m_appName)};
    const auto twoDigits = [](int number) { return Sprintf("%02d", number % 100); };
    for (int number = 1; number <= most; ++number) {
        // For an app named Demo, the year 2024, month 3 and day 7, the built-in pattern gives
        // Demo_240307_001.jpg, then 002 and so on.
        auto file = place / Sprintf(name, m_appName, twoDigits(now.year), twoDigits(now.month),
                                    twoDigits(now.day), number);
        if (std::error_code error; !fs::exists(fs::symlink_status(file, error))) return file;
    }
    return {};
}

bool Screenshots::Save(const fs::path& file, const std::optional<Bytes>& jpeg) {
    // Set before anything can fail, so it also names a picture that couldn't be written.
    m_lastName = file.filename().string();
    if (!jpeg || m_lastName.empty() || !WriteWholeFile(file, *jpeg)) return false;
    if (m_report) {
        ScreenshotInfo info{{}, FromUtf8(m_lastName), static_cast<std::uint32_t>(jpeg->size())};
        md5_ctx digest;
        md5_init(&digest);
        md5_update(&digest, jpeg->size(), reinterpret_cast<const std::uint8_t*>(jpeg->data()));
        md5_digest(&digest, info.md5.size(), info.md5.data());
        m_report(info);
    }
    return true;
}
