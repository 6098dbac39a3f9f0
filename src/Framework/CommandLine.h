#pragma once
// The arguments that the launcher passes. With none, the client sends the player to the launcher. With one,
// the player logs in on the login screen. With more, the client logs in by itself.

#include "Places/ClientState.h"

#include <optional>
#include <string_view>

// For developers: the path of a ".txt" file, whose tables are to be converted.
bool IsConverterCommandLine(std::string_view commandLine);
std::optional<AutoLogin> ReadAutoLogin(std::string_view commandLine);
