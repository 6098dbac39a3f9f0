#pragma once
// The marks of guilds: small pictures over the heads of their members, beside names and in lists. Whoever draws
// one asks for it here in each frame. What the client doesn't know yet the server is asked for, a few at a time,
// and until it comes there is nothing to draw.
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

// What the server calls a guild. With the highest bit it says that the guild has no mark.
struct GuildNumber {
    static constexpr std::uint16_t Markless = 0x8000;
    static constexpr std::uint16_t Bare(std::uint16_t guild) { return guild & 0x7FFF; } // 0: no guild
};

class GuildMarks {
public:
    static constexpr Size Picture{12, 12};
    static constexpr std::size_t PieceCount = 4, PieceSize = 72; // in which a mark travels

    GuildMarks(World& world, CFenNetMngr& net, const CImageBox& images, Places& places);
    GuildMarks(const GuildMarks&) = delete;

    const ImgRecord& Of(std::uint16_t guild); // an empty one when there is none
    void AskAgain(std::uint16_t guild);       // it may have a new one

    Event<void(std::uint16_t guild)> OnFirst; // a guild without a mark has got one

private:
    struct Mark {
        ImgRecord picture; // the old one until the new one is complete
        std::array<std::byte, PieceCount * PieceSize> arriving{};
        unsigned pieces = 0; // a bit for each that is there
    };

    void Ask();
    void Clear();
    void RecvMarkData(PacketReader in);
    void RecvMarkUpdate(PacketReader in);

    World& m_world;
    CFenNetMngr& m_net;
    const CImageBox& m_images;
    std::shared_ptr<const CImageData> m_dummies; // for guilds without one
    std::unordered_map<std::uint16_t, Mark> m_marks;
    std::deque<std::uint16_t> m_wanted;
    Awaited<std::uint16_t> m_asked{10'000};

    CRecvRegistHandler<GuildMarks> m_packets;
    PlaceHooks<GuildMarks> m_places;
};
