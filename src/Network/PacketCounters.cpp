#include "Network/PacketCounters.h"

#include "Support/Format.h"

#include <fstream>

std::string CPacketKey::ToString() const { return Sprintf("Cmd = %3d, Sub = %3d", main, sub); }

std::string PacketCounters::PacketRateText() const {
    std::string text;
    for (const auto& [title, counts] : {std::pair{"[ Send ]\n", &sent}, {"[ Recv ]\n", &received}}) {
        text += title;
        for (auto [key, count] : *counts) text += Sprintf(" [ %s ] = %d\n", key.ToString(), count);
    }
    return text;
}

bool PacketCounters::WritePacketRateFile(const std::filesystem::path& path) const {
    std::ofstream file{path, std::ios::binary};
    // "[ 패킷 빈도 ]" as code page 949, which the report's readers expect.
    file << "[ \xC6\xD0\xC5\xB6 \xBA\xF3\xB5\xB5 ]\n" << PacketRateText();
    return static_cast<bool>(file.flush());
}
