#pragma once
// The marks of guilds: small pictures over their members' heads, beside names and in lists. Ask for a mark in
// each frame in which you draw it. Marks that the client doesn't have yet are fetched from the server, a few
// at a time; until then the picture is empty.
//
//     canvas.Picture(at, marks.Of(character.identity.guild));

#include "Data/ImageBox.h"
#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Support/Awaited.h"
#include "World/World.h"

#include <deque>
#include <unordered_map>

// The number of a guild in packets. The highest bit means that the guild has no mark.
struct GuildNumber {
    static constexpr std::uint16_t Markless = 0x8000;
    static constexpr std::uint16_t Bare(std::uint16_t guild) { return guild & 0x7FFF; } // 0: no guild
};

class GuildMarks {
public:
    static constexpr Size Picture{12, 12};
    static constexpr std::size_t PieceCount = 4, PieceSize = 72; // a mark is sent in this many pieces

    GuildMarks(World& world, CFenNetMngr& net, const CImageBox& images, Places& places);
    GuildMarks(const GuildMarks&) = delete;

    const ImgRecord& Of(std::uint16_t guild); // empty when the guild has no mark
    void AskAgain(std::uint16_t guild);       // call it when the guild may have a new mark

    Event<void(std::uint16_t guild)> OnFirst; // a guild without a mark has got its first one

private:
    struct Mark {
        ImgRecord picture; // the old mark until the new one is complete
        std::array<std::byte, PieceCount * PieceSize> arriving{};
        unsigned pieces = 0; // one bit for each piece that has arrived
    };

    void Ask();
    void Clear();
    void RecvMarkData(PacketReader in);
    void RecvMarkUpdate(PacketReader in);

    World& m_world;
    CFenNetMngr& m_net;
    const CImageBox& m_images;
    std::shared_ptr<const CImageData> m_dummies; // for guilds without a mark
    std::unordered_map<std::uint16_t, Mark> m_marks;
    std::deque<std::uint16_t> m_wanted;
    Awaited<std::uint16_t> m_asked{10'000};

    CRecvRegistHandler<GuildMarks> m_packets;
    PlaceHooks<GuildMarks> m_places;
};
