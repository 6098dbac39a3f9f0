/*
 * Reads the version from a file of plain byte values, and gives the revision and the system's
 * error texts.
 */
#include "Support/Version.h"

#include "Platform/FileSystem.h"

#include <system_error>

std::string GetClientVersion(const std::filesystem::path& gameFolder) {
    auto digits = ReadWholeFile(ResolvePath(gameFolder, "version.dat"));
    if (!digits) return "0.9999";
    // A shorter file is filled up with zeros. The second byte gives way to the dot: 1, 0, 2, 3, 4,
    // 5 becomes "1.2345".
    digits->resize(6);
    std::string version;
    for (auto digit : *digits) version += static_cast<char>('0' + std::to_integer<int>(digit));
    version[1] = '.';
    return version;
}

std::string GetRevisionNumber() { return "10990"; }

std::string GetErrorMessageText(int code) {
    auto text = std::system_category().message(code);
    return text.starts_with("Unknown error") ? "NoneText" : text;
}
