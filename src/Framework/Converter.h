#pragma once
// The developers start the client with the path of their script. It then writes the game's tables from it and
// opens no window. Elsewhere such a start does nothing.

#include "Framework/Machine.h"
#include "Support/Settings.h"

#include <string>

void RunConverter(const Machine& machine, const Settings& settings, const std::string& script);
