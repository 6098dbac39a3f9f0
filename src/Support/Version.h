#pragma once
// The client's version, as servers, players and developers see it.

#include <filesystem>
#include <string>

// Like "1.2345", from version.dat in the game's folder; "0.9999" when that is missing.
std::string GetClientVersion(const std::filesystem::path& gameFolder);
std::string GetRevisionNumber();

// The system's text for an error number; "NoneText" when there is none.
std::string GetErrorMessageText(int code);
