#pragma once
// The client from its first check to its last log line.

#include "Framework/Machine.h"

#include <string>

// Returns what the process ends with: launchers know these numbers.
int RunClient(const Machine& machine, const std::string& commandLine);
