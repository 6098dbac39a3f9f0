#pragma once
// Machine and process as the makers' reports describe them.

#include "Framework/Machine.h"
#include "Platform/SystemFacts.h"
#include "Support/LogFile.h"

#include <string>

std::string GetLocalTimeStamp(const Clock& clock); // "20240131-235959"
std::string GetExeFileDate();                      // "20240131"; empty when the program has been removed

std::string SystemInfoText();
std::string MemoryStatusText(const MemoryFacts& facts);
std::string ProcessMemoryText(const MemoryFacts& facts);
std::string PcReport(const Machine& machine);
void LogSystem(CXLogImplement& log); // the first three

// What the client needs of the machine, against what it needed before the game was loaded.
std::string ClientMemoryText(const MemoryFacts& facts, std::uint64_t baseline);
