/*
 * Tests how guild marks are fetched. Asking for a mark only notes the wish; the question goes to
 * the server when a frame is run, and the answer comes back in four packets that together make the
 * picture. The tests call Colour to wish and to look, Frame to let the questions out, and Says to
 * answer, then compare the questions heard.
 */
#include "World/GuildMarks.h"

#include "TestWorld/EmptyWorld.h"
#include "TestWorld/ServerDouble.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct GuildMarksTest : testing::Test, EmptyWorld {
    static constexpr std::uint16_t Red = 0xF800, Green = 0x07E0;

    ServerDouble server;
    Places places;
    CImageBox images{world.files};
    GuildMarks marks{world, server.net, images, places};

    void Frame(Milliseconds passed = 17) {
        Pass(passed);
        places.move.Run(MovePlace::HeroDone);
    }
    static PacketWriter Question(int guild) { return PacketWriter{75, 87}.u16(guild); }
    // Four pieces of 36 pixels make 144, a mark of 12 by 12. The packet's second number tells the
    // piece, from 88 to 91.
    static PacketWriter Piece(int guild, int piece, std::uint16_t colour) {
        PacketWriter packet{75, 88 + piece};
        packet.u16(guild);
        for (int pixel = 0; pixel < 36; ++pixel) packet.u16(colour);
        return packet;
    }
    void Show(int guild, std::uint16_t colour) {
        for (int piece = 0; piece < 4; ++piece) server.Says(Piece(guild, piece, colour));
    }
    // The colour of the mark's last pixel; nothing when there is no mark.
    std::optional<int> Colour(int guild) {
        // This look is also the wish: for a guild without a mark it leads to a question in the
        // next frame.
        const auto& mark = marks.Of(static_cast<std::uint16_t>(guild));
        if (mark.empty()) return {};
        return mark.pixels->row<std::uint16_t>(11)[11];
    }
};

TEST_F(GuildMarksTest, AMarkIsAskedForOnceAndComesInFourPieces) {
    for (int i = 0; i < 3; ++i) {
        EXPECT_FALSE(Colour(7));
        Frame();
    }
    EXPECT_FALSE(Colour(0));
    EXPECT_THAT(server.Heard(), ElementsAre(Question(7)));

    server.Says(Piece(7, 2, Green)); // the first piece of this mark was lost
    // With the stray green piece, four pieces have now arrived, but they don't form a whole mark.
    // Counting packets alone would show it too early.
    for (int piece = 0; piece < 3; ++piece) server.Says(Piece(7, piece, Red));
    EXPECT_FALSE(Colour(7)) << "half a mark";
    server.Says(Piece(7, 3, Red));
    EXPECT_EQ(Colour(7), Red);
}

TEST_F(GuildMarksTest, ANewMarkTakesTheOldOnesPlace) {
    Show(7, Red);
    char_type& member = *world.characters.Enter(5);
    // The guild number carries a flag for having no mark. The news that guild 9 has one must
    // remove it, leaving the plain 9.
    member.identity.guild = 9 | GuildNumber::Markless;
    std::vector<int> first;
    const Hook hook = marks.OnFirst.Add([&](std::uint16_t guild) { first.push_back(guild); });
    for (const int guild : {7, 9}) server.Says(PacketWriter{75, 93}.u16(guild));
    Frame();
    EXPECT_THAT(server.Heard(), ElementsAre(Question(7), Question(9)));
    EXPECT_EQ(member.identity.guild, 9);
    EXPECT_THAT(first, ElementsAre(7, 9));
    EXPECT_EQ(Colour(7), Red) << "until the new one is here";
    Show(7, Green);
    EXPECT_EQ(Colour(7), Green);
}

// At most six marks are requested at a time. The next one follows when a guild has no mark, or when the
// server doesn't answer.
TEST_F(GuildMarksTest, ACrowdOfGuildsIsAskedForBitByBit) {
    for (int guild = 1; guild <= 9; ++guild) Colour(guild);
    Frame();
    EXPECT_EQ(server.Heard().size(), 6);
    // This answer names no guild. With it and the finished mark of guild 2, two of the six places
    // are free, so 7 and 8 are asked for next.
    server.Says({75, 92});
    Show(2, Red);
    Frame();
    EXPECT_THAT(server.Heard(), ElementsAre(Question(7), Question(8)));
    // After 11 seconds of silence the open questions are given up, which makes room for guild 9.
    Frame(11'000);
    EXPECT_THAT(server.Heard(), ElementsAre(Question(9)));
    // More refusals than open questions must do no harm.
    for (int i = 0; i < 5; ++i) server.Says({75, 92});
    places.reset.Run(ResetPlace::Guilds);
    EXPECT_FALSE(Colour(2));
}

} // namespace
