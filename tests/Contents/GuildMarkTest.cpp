/*
 * Checks how a bitmap file becomes a guild's mark of 12 by 12 pixels and how that mark travels.
 * Bitmaps are built in memory with various depths, sizes and flawed headers and then read back.
 * The last test goes the whole way: a chat command names the file, the server allows the upload,
 * four pieces leave, and the same pieces coming back give the guild its mark.
 */
#include "Guild/MarkUpload.h"
#include "Platform/FileSystem.h"
#include "Play/MarkFile.h"
#include "Support/At.h"
#include "Support/ByteWriter.h"
#include "TestScreen/TestGame.h"

using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::optional<MarkPixels> ReadMark(std::span<const std::byte> file) {
    // The leading :: is needed, since this function hides the global one of the same name.
    return ::ReadMark(file, GuildMarks::Picture);
}

// A bitmap file of a single colour with this colour depth.
ByteWriter Bitmap(int bits, Size size, std::uint32_t pixel, int height = 0, std::uint32_t packing = 0) {
    // Rows are padded to whole groups of four bytes: 12 pixels of 24 bits are 288 bits, and 319 /
    // 32 * 4 gives 36 bytes.
    const auto pitch = static_cast<std::size_t>((size.width * bits + 31) / 32 * 4);
    const std::uint32_t palette = bits <= 8 ? 1u << bits : 0;
    ByteWriter file;
    file.u16(0x4D42)
        .zeros(8)
        .u32(54 + palette * 4)
        .u32(40)
        .i32(size.width)
        .i32(height ? height : size.height);
    file.u16(1).u16(static_cast<std::uint16_t>(bits)).u32(packing).zeros(20);
    // Only the entry that the pixels use is orange and the others are blue, so a wrong index shows
    // in the result.
    for (std::uint32_t i = 0; i < palette; ++i) file.u32(i == pixel ? 0x00FF8000 : 0x000000FF);
    for (int y = 0; y < size.height; ++y) {
        ByteWriter row;
        while (row.data().size() < pitch) {
            std::uint32_t value = pixel;
            // Pixels narrower than a byte are repeated until they fill it: 9 at four bits becomes
            // 0x99.
            for (int i = bits; i < 8; i += bits) value = value << bits | pixel;
            for (int i = 0; i < std::max(1, bits / 8); ++i) row.u8(static_cast<std::uint8_t>(value >> 8 * i));
        }
        // Whole pixels may overshoot the row. One pixel of 24 bits has a pitch of 4, but two
        // pixels, 6 bytes, were written.
        file.bytes(std::span{row.data()}.first(pitch));
    }
    return file;
}

TEST(GuildMarkTest, AnyPictureBecomesAMark) {
    // Green keeps five bits like the other colours and sits above an unused bit: 0x80 and 0x84
    // both become 16.
    constexpr std::uint16_t orange = 31 << 11 | 16 << 6;
    const struct {
        int bits;
        std::uint32_t pixel;
    } cases[] = {{1, 1}, {4, 9}, {8, 200}, {16, 31 << 10 | 16 << 5}, {24, 0xFF8400}, {32, 0xFF8400}};
    for (const auto& [bits, pixel] : cases)
        for (const Size size : {Size{12, 12}, Size{1, 1}, Size{40, 7}}) {
            const auto mark = ReadMark(Bitmap(bits, size, pixel).data());
            ASSERT_TRUE(mark) << bits;
            EXPECT_THAT(*mark, Each(orange)) << bits << " bits, " << size.width << " wide";
        }
}

TEST(GuildMarkTest, TheFirstRowIsOnTop) {
    for (const bool fromTop : {false, true}) {
        auto file = Bitmap(24, {12, 12}, 0, fromTop ? -12 : 12).data();
        // Paints the first row stored in the file white, 12 pixels of 3 bytes. With a positive
        // height that is the bottom row, with a negative one the top.
        std::fill_n(file.begin() + 54, 36, std::byte{255});
        const auto mark = ReadMark(file);
        ASSERT_TRUE(mark);
        EXPECT_EQ((*mark)[fromTop ? 0 : 143], 31 << 11 | 31 << 6 | 31);
        EXPECT_EQ((*mark)[fromTop ? 143 : 0], 0);
    }
}

TEST(GuildMarkTest, WhatIsNoPictureIsRefused) {
    const auto whole = Bitmap(24, {12, 12}, 1).data();
    EXPECT_FALSE(ReadMark({}));
    EXPECT_FALSE(ReadMark(std::span{whole}.first(whole.size() - 1)));
    EXPECT_FALSE(ReadMark(Bitmap(24, {12, 12}, 1, 1'000'000'000).data()));
    // This value has no positive counterpart in an int, so simply turning its sign would overflow.
    EXPECT_FALSE(ReadMark(Bitmap(24, {12, 12}, 1, std::numeric_limits<int>::min()).data()));
    EXPECT_FALSE(ReadMark(Bitmap(8, {12, 12}, 1, 0, 1).data())) << "packed";
}

// After the server has allowed the upload, the picture is sent in four pieces without any zero byte, and is
// received in the same way.
TEST(GuildMarkTest, AFileTravelsInFourPieces) {
    TestGame game{{{12, {"/emblem", "/mark"}},
                   {13, {"no file", "no bmp", "bad file", "not you", "busy", "sent", "%d s"}}}};
    MarkUpload upload{game.tools};
    game.Start();
    const auto file = game.files.place.path() / "my.guild" / "Mark.BMP";
    std::filesystem::create_directories(file.parent_path());
    WriteWholeFile(file, Bitmap(24, {12, 12}, 0x0000FF).data());
    const auto typed = FromUtf8(file.string());
    const auto type = [&](const std::string& path) {
        // The command has a pause between two uses, so time must pass before each new path.
        game.Pass(31'000);
        game.chat.SubmitChatLine("/Emblem  " + path);
        return game.server.Heard();
    };
    const auto answer = [&](int may) {
        game.server.Says(PacketWriter{75, 82}.u8(static_cast<unsigned>(may)));
        return game.server.Heard();
    };
    const auto said = [&] { return game.world.notices.lines().back(); };

    EXPECT_THAT(type(typed), ElementsAre(PacketWriter{75, 81}));
    game.chat.SubmitChatLine("/mark " + typed);
    EXPECT_EQ(said(), "31 s") << "a moment later";
    const auto pieces = answer(1);
    ASSERT_EQ(pieces.size(), 4);
    EXPECT_EQ(said(), "sent");
    for (int i = 0; i < 4; ++i) {
        PacketWriter piece{75, 83 + i};
        // Pure blue would be 0x001F, whose upper byte is zero. The unused bits of that byte carry
        // a 1 instead, giving 0x011F.
        for (int pixel = 0; pixel < 36; ++pixel) piece.u16(0x011F);
        EXPECT_EQ(At(pieces, i), piece);
        PacketWriter back{75, 88 + i};
        // The server puts the guild's number 7 in front and returns the pixels, without the first
        // 6 bytes of the packet that was sent.
        game.server.Says(back.u16(7).bytes(piece.packet().subspan(6)));
    }
    EXPECT_FALSE(game.marks.Of(7).empty());

    // A path serves for one upload only, so a second permission finds nothing to send.
    EXPECT_THAT(answer(1), IsEmpty()) << "the path is gone";
    EXPECT_EQ(said(), "no file");
    // Only the file's own name may not have a second dot; the folder my.guild above was accepted.
    const std::pair<std::string, const char*> refused[] = {
        {"/etc/passwd", "no bmp"}, {"a.b.bmp", "no bmp"}, {"/nowhere/x.bmp", "bad file"}, {"", "no file"}};
    for (const auto& [path, why] : refused) {
        type(path);
        EXPECT_THAT(answer(1), IsEmpty());
        EXPECT_EQ(said(), why) << path;
    }
    type(typed);
    answer(0);
    EXPECT_EQ(said(), "not you");
}

} // namespace
