#pragma once
// A few facts about the computer, as far as the client cares.

#include <array>
#include <cstdint>
#include <filesystem>
#include <vector>

std::uint64_t AvailableMemory(); // bytes that programs may still take, with what can be swapped out
int UsableCores();               // those that this process may run on
std::uint64_t AvailableDiskSpace(const std::filesystem::path& folder); // bytes, for this user

// Of the player; his home folder without one.
std::filesystem::path DesktopFolder(); // what lies on his desktop
std::filesystem::path PicturesFolder();

// Whether somebody can see a window. Without a display server they open all the same.
bool HasScreen();

using NetworkAddress = std::array<std::uint8_t, 4>; // 192.168.0.1 as its four numbers
std::vector<NetworkAddress> OwnAddresses();
