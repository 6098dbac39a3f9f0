#pragma once
// Sends texts that are longer than a packet. They are split into pieces, with one packet before the first
// piece and one after the last:
//
//     const auto packet = [=](int sub) { return PacketWriter{76, sub}.u32(hero); };
//     LongText::Send(game.net.game(), packet(8), packet(9), packet(10), text);

#include "Interface/TextLines.h"
#include "Network/KtNetwork.h"
#include "Support/TextCode.h"

class LongText {
public:
    static constexpr std::size_t Piece = 80, Most = 512;

    // When the last piece is completely full, an empty one follows.
    static void Send(KtNetwork& to, const PacketWriter& begin, const PacketWriter& piece,
                     const PacketWriter& end, std::string_view text) {
        to.Send(begin);
        for (std::size_t at = 0; at <= text.size(); at += Piece) {
            PacketWriter packet = piece;
            packet.bytes(std::as_bytes(std::span{text.substr(at, Piece)}));
            to.Send(packet.upTo(piece.packet().size() + Piece));
        }
        to.Send(end);
    }

    void Begin() { m_arriving.clear(), m_text.clear(); }
    void Add(PacketReader in) {
        const auto end = m_arriving.size() + Piece;
        if (end > Most) return;
        for (const std::byte one : in.bytes(Piece)) m_arriving.push_back(static_cast<char>(one));
        m_arriving.resize(end);
    }
    void End(std::size_t most = Most) {
        m_text = CutText(std::string_view{m_arriving}.substr(0, m_arriving.find('\0')), most);
        m_arriving.clear();
    }
    const std::string& text() const { return m_text; }

private:
    std::string m_arriving, m_text;
};

// Breaks a text into a window's lines, but at most `most`: a text can consist of line breaks only.
inline std::string InLines(std::string_view text, int columns, int most) {
    std::string lines;
    for (int line = 0; const auto& [first, last] : BreakLines(text, columns)) {
        if (line == most) break;
        if (line++ > 0) lines += '\n';
        lines += text.substr(first, last - first);
    }
    return lines;
}
