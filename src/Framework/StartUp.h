#pragma once
// Runs the client, from the first check to the last line of the log.

#include "Framework/Machine.h"

#include <string>

// Returns the exit code. Launchers know these numbers.
int RunClient(const Machine& machine, const std::string& commandLine);
