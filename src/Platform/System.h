#pragma once
// A few facts about the player's computer.

#include <array>
#include <cstdint>
#include <filesystem>
#include <vector>

std::uint64_t AvailableMemory(); // bytes that programs can still use, including swap
int UsableCores();               // those that this process may run on
std::uint64_t AvailableDiskSpace(const std::filesystem::path& folder); // free bytes for this user

// Both are the player's own. If there is no such folder, it is the home folder.
std::filesystem::path DesktopFolder(); // the files on the player's desktop
std::filesystem::path PicturesFolder();

// Whether the player can see a window. Windows can be opened even without a display server.
bool HasScreen();

using NetworkAddress = std::array<std::uint8_t, 4>; // 192.168.0.1 as four numbers
std::vector<NetworkAddress> OwnAddresses();
