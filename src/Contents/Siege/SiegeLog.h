#pragma once
// What the server says of a war, for the log: each packet has a line whose placeholders read it.
//
//     WriteSiegeLine(*war.log, in, war.guild());

#include "Network/PacketReader.h"
#include "Support/Log.h"

void WriteSiegeLine(XLog& log, PacketReader in, std::uint16_t own);
