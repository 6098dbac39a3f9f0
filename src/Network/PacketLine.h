#pragma once
// Writes packets to the log. Each has a line whose placeholders read its fields, one after the other:
//
//     %1 %2 %4  a number of that many bytes
//     %n        a name
//     %@18      continues at this offset, which always has two digits
//
//     constexpr PacketLine Lines[] = {{{75, 255}, "RECV::P_CHAR_BANGPA_HISTORY_ACK2 T:%4 N:%n V:%4 TIME:%4"}};
//     WritePacketLine(log, in, Lines);

#include "Network/PacketReader.h"
#include "Support/Log.h"

#include <functional>

struct PacketLine {
    CPacketKey packet;
    const char* text;
    const char* entry = nullptr; // repeated until the packet ends
};

// Reads a placeholder that only one feature has. `entry` counts the repeated lines.
using OwnPlaceholder = std::function<std::string(char what, PacketReader& in, int entry)>;

void WritePacketLine(XLog& log, PacketReader in, std::span<const PacketLine> lines,
                     const OwnPlaceholder& own = {});
