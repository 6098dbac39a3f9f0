#pragma once
// Sends files to the developers' report server over one connection. The files only exist in memory.

#include "Support/Settings.h"

#include <chrono>
#include <functional>
#include <span>
#include <string>

struct ReportFile {
    std::string name;
    std::string content;
};

// False when the server can't be reached, when the time is up, or when the caller wants to stop. A file that the
// server refuses is skipped.
bool SendFiles(const Settings& server, std::span<const ReportFile> files, std::chrono::seconds longest,
               const std::function<bool()>& stopped);
