#pragma once
// Describes the computer and the client's process for reports.

#include "Framework/Machine.h"
#include "Platform/SystemFacts.h"
#include "Support/LogFile.h"

#include <string>

std::string GetLocalTimeStamp(const Clock& clock); // "20240131-235959"
std::string GetExeFileDate();                      // "20240131"; empty when the program's file was deleted

std::string SystemInfoText();
std::string MemoryStatusText(const MemoryFacts& facts);
std::string ProcessMemoryText(const MemoryFacts& facts);
std::string PcReport(const Machine& machine);
void LogSystem(CXLogImplement& log); // logs the first three texts

// The memory that the client uses, compared with `baseline`, which was measured before the game was loaded.
std::string ClientMemoryText(const MemoryFacts& facts, std::uint64_t baseline);
