#pragma once
// Sends files to the makers' report server, all over one connection. Each exists in memory only.

#include "Support/Settings.h"

#include <chrono>
#include <functional>
#include <span>
#include <string>

struct ReportFile {
    std::string name;
    std::string content;
};

// False when the server can't be reached, not in the time given, or when somebody wants it to stop. A file
// that the server refuses is left out.
bool SendFiles(const Settings& server, std::span<const ReportFile> files, std::chrono::seconds longest,
               const std::function<bool()>& stopped);
