#pragma once
// What launchers pass on. Without a word the client sends the player to the launcher; one word means that he
// logs in himself; more of them log him in.

#include "Places/ClientState.h"

#include <optional>
#include <string_view>

// A path that ends in ".txt": the developers want their tables converted.
bool IsConverterCommandLine(std::string_view commandLine);
std::optional<AutoLogin> ReadAutoLogin(std::string_view commandLine);
