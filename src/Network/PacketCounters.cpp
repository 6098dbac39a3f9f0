/*
 * Formats packet keys and the counts of sent and received packets as text, with rows ordered by
 * main, then sub command.
 */
#include "Network/PacketCounters.h"

#include "Support/Format.h"

std::string CPacketKey::ToString() const { return Sprintf("Cmd = %3d, Sub = %3d", main, sub); }

std::string PacketCounters::PacketRateText() const {
    std::string text;
    for (const auto& [title, counts] : {std::pair{"[ Send ]\n", &sent}, {"[ Recv ]\n", &received}}) {
        text += title;
        for (auto [key, count] : *counts) text += Sprintf(" [ %s ] = %d\n", key.ToString(), count);
    }
    return text;
}
