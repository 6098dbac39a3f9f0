#pragma once
// What the client calls itself to its servers, its players and its makers.

#include <filesystem>
#include <string>

// "1.2345", from the game folder's version.dat; "0.9999" without it.
std::string GetClientVersion(const std::filesystem::path& gameFolder);
std::string GetRevisionNumber();

// The system's words for an error number; "NoneText" when it has none.
std::string GetErrorMessageText(int code);
