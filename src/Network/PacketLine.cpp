/*
 * Finds the PacketLine for a packet's key and fills its pattern from the packet. The placeholders
 * share one reader, so each continues where the previous one stopped.
 */
#include "Network/PacketLine.h"

namespace {

std::string Read(char what, PacketReader& in, int entry, const OwnPlaceholder& own) {
    switch (what) {
    case '1':
        return std::to_string(in.u8());
    case '2':
        return std::to_string(in.u16());
    case '4':
        return std::to_string(in.i32());
    case 'n':
        return ToUtf8(in.name());
    default:
        return own ? own(what, in, entry) : "";
    }
}

} // namespace

// Takes the reader by value, so the caller's position doesn't move. A packet without a line writes
// nothing.
void WritePacketLine(XLog& log, PacketReader in, std::span<const PacketLine> lines,
                     const OwnPlaceholder& own) {
    const CPacketKey packet{static_cast<std::uint8_t>(in.main()), static_cast<std::uint8_t>(in.sub())};
    const auto line = std::ranges::find(lines, packet, &PacketLine::packet);
    if (line == lines.end()) return;
    int entry = 0;
    const auto write = [&](std::string_view pattern) {
        std::string text;
        for (std::size_t i = 0; i < pattern.size(); ++i) {
            if (pattern[i] != '%') {
                text += pattern[i];
            } else if (const char what = pattern[++i]; what == '@') {
                // "%@18" gives tens = 1 and ones = 8, so reading continues at offset 18.
                const int tens = pattern[++i] - '0', ones = pattern[++i] - '0';
                in.at(static_cast<std::size_t>(10 * tens + ones));
            } else {
                text += Read(what, in, entry, own);
            }
        }
        log.Write(text);
    };
    write(line->text);
    // Each pass must move the reader forward, or left() never reaches 0 and the loop doesn't end.
    for (; line->entry && in.left() > 0; ++entry) write(line->entry);
}
