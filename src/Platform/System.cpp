/*
 * Answers questions about the machine from Linux system calls, environment variables and the
 * desktop's settings. The functions keep no state between calls. Where a system call fails, the
 * answer is a low one: a single core, no disk space or no addresses.
 */
#include "Platform/System.h"

#include "Platform/SystemFacts.h"

#include <SDL.h>

#include <cstdlib>
#include <cstring>
#include <fstream>
#include <ifaddrs.h>
#include <memory>
#include <netinet/in.h>
#include <sched.h>
#include <string>
#include <string_view>

int UsableCores() {
    cpu_set_t cores;
    // The call also fails when the system has more cores than cpu_set_t can hold.
    return sched_getaffinity(0, sizeof cores, &cores) == 0 ? CPU_COUNT(&cores) : 1;
}

std::uint64_t AvailableMemory() {
    const auto facts = ReadMemoryFacts();
    return facts.freePhysical + facts.freePageFile;
}

std::uint64_t AvailableDiskSpace(const std::filesystem::path& folder) {
    std::error_code error;
    auto space = std::filesystem::space(folder, error);
    return error ? 0 : space.available;
}

namespace {

// The desktop lists its folders, whose names are in the player's language, in a file of shell
// variables.
std::filesystem::path OwnFolder(std::string_view variable, const char* usually) {
    const auto path = [](const char* name) {
        const char* value = std::getenv(name);
        // An unset variable becomes an empty path, as a path can't be made from null.
        return std::filesystem::path{value ? value : ""};
    };
    const auto home = path("HOME");
    const auto settings = path("XDG_CONFIG_HOME");
    std::ifstream file{(settings.empty() ? home / ".config" : settings) / "user-dirs.dirs"};
    std::filesystem::path folder = home / usually;
    const auto key = std::string{variable} + "=\"";
    for (std::string line; std::getline(file, line);) {
        // With the home folder /home/me, the line XDG_DESKTOP_DIR="$HOME/Bureau" gives
        // /home/me/Bureau. A value without $HOME in front is taken as it stands. The loop runs on
        // after a match, so the last such line counts, as it would in a shell.
        if (!line.starts_with(key) || line.back() != '"') continue;
        constexpr std::string_view below = "$HOME";
        const auto value = line.substr(key.size(), line.size() - key.size() - 1);
        folder = value.starts_with(below) ? home.string() + value.substr(below.size()) : value;
    }
    std::error_code error;
    // With the error code a folder that can't be examined doesn't throw, but leads to the home
    // folder.
    return std::filesystem::is_directory(folder, error) ? folder : home;
}

} // namespace

std::filesystem::path DesktopFolder() { return OwnFolder("XDG_DESKTOP_DIR", "Desktop"); }
std::filesystem::path PicturesFolder() { return OwnFolder("XDG_PICTURES_DIR", "Pictures"); }

bool HasScreen() {
    const char* driver = SDL_GetCurrentVideoDriver(); // null before a window is open
    if (!driver) driver = std::getenv("SDL_VIDEODRIVER");
    // Comes before the display variables, which can be set even when SDL draws nowhere.
    if (driver && std::string_view{driver} == "dummy") return false;
    return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
}

std::vector<NetworkAddress> OwnAddresses() {
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return {};
    const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> all{first, &freeifaddrs};
    std::vector<NetworkAddress> found;
    for (auto* entry = first; entry; entry = entry->ifa_next) {
        // An adapter can be listed without an address, so null is tested before the family.
        if (!entry->ifa_addr || entry->ifa_addr->sa_family != AF_INET) continue;
        const auto& address = reinterpret_cast<const sockaddr_in*>(entry->ifa_addr)->sin_addr;
        // The address is stored in network order, so its bytes already stand as they are written:
        // 192, 168, 0, 1.
        std::memcpy(found.emplace_back().data(), &address, 4);
    }
    return found;
}
