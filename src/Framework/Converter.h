#pragma once
// Developers can start the client with the path of their script. It then converts the script to the game's
// tables and opens no window. Outside of their network this does nothing.

#include "Framework/Machine.h"
#include "Support/Settings.h"

#include <string>

void RunConverter(const Machine& machine, const Settings& settings, const std::string& script);
