#pragma once
// Saves screenshots as JPEGs on the player's desktop, numbered by day, and reports them to the game server.

#include "Data/TextDeal.h"
#include "Platform/PixelBuffer.h"
#include "Support/Clock.h"

#include <array>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <optional>
#include <string>

// What the server is told about a screenshot, so that it could detect a changed file.
struct ScreenshotInfo {
    std::array<std::uint8_t, 16> md5;
    std::string name; // name of the file without its folder
    std::uint32_t size;
};

class Screenshots {
public:
    using Report = std::function<void(const ScreenshotInfo&)>;

    // `texts` has the patterns for the names of the folder and the files.
    Screenshots(const TextDeal& texts, std::filesystem::path desktop, std::string appName)
        : m_texts{texts}, m_desktop{std::move(desktop)}, m_appName{std::move(appName)} {}

    void SetReport(Report report) { m_report = std::move(report); }

    // False when the file can't be written; then nothing is reported.
    bool TakeScreenshot(const PixelBuffer& picture, const LocalTime& now);
    const std::string& lastName() const { return m_lastName; }

private:
    std::filesystem::path NewFile(std::string folder, const std::string& name, const LocalTime& now) const;
    bool Save(const std::filesystem::path& file, const std::optional<Bytes>& jpeg);

    const TextDeal& m_texts;
    std::filesystem::path m_desktop;
    std::string m_appName;
    Report m_report;
    std::string m_lastName;
};
