#pragma once
// Writes packets about a war to the log.
//
//     WriteSiegeLine(war.openLog(), in, war.guild(), [&](int castle) { return war.NameOf(castle); });

#include "Network/PacketReader.h"
#include "Support/Log.h"

#include <functional>

void WriteSiegeLine(XLog& log, PacketReader in, std::uint16_t own,
                    const std::function<std::string(int castle)>& nameOf);
