/*
 * Builds sprite set files in both formats and checks what load_object and LoadPremiumFile make of
 * them, damaged files included. SetFile chains the parts of the second format in the order in
 * which they are stored: header, then each action followed by its frames. Its counts are written
 * as given and not compared with what follows, which is how the tests make files that promise too
 * much. Frames are told apart by their widths.
 */
#include "Data/SpriteSet.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

namespace {

constexpr auto Name = "data\\char\\npc_001.npc";
// These are 8 bytes. The second format states the length in units of two bytes, as 4, and the
// first format in bytes, as 8.
const ByteWriter OneRun = ByteWriter{}.u16(1).u16(2).u16(1).u16(0x1234);

// Writes the file of a sprite set, one action after the other. It begins with 0xFF and a header of 37 bytes,
// or with 40 bytes for a costume.
struct SetFile {
    ByteWriter out;

    // 1 + 32 bytes and the 4 of the action count make the 37. A costume has a 4-byte identifier in
    // place of the 0xFF, hence 40.
    explicit SetFile(std::uint32_t actions) { Actions(out.u8(0xFF).zeros(32), actions); }
    SetFile(std::uint32_t identifier, std::uint32_t actions) {
        Actions(out.u32(identifier).zeros(32), actions);
    }
    static void Actions(ByteWriter& to, std::uint32_t actions) {
        to.u32(actions);
        for (int value : {30, 15, -1, -2, 3, 4}) to.i16(value);
    }
    // The caller has to add directions x frames frames after this, unless the file is meant to be
    // short.
    SetFile& Action(int slot, int directions, int frames, std::initializer_list<int> sequence) {
        out.u8(slot).u8(directions).u8(frames).u8(sequence.size());
        for (int step : sequence) out.u8(step);
        return *this;
    }
    SetFile& Frame(int kind, Size size, Point offset, const ByteWriter& data) {
        out.u8(kind).u16(size.width).u16(size.height).i16(offset.x).i16(offset.y);
        out.u32(data.size() / 2).bytes(data.data());
        return *this;
    }
    SetFile& Frames(int count) {
        // The widths count up from 10 in each call, so a width tells which stored frame was
        // chosen.
        for (int i = 0; i < count; ++i) Frame(1, {10 + i, 1}, {5, 7}, OneRun);
        return *this;
    }
};

struct SpriteSetTest : testing::Test {
    TestFolder test;
    ImageSource source{test.folder, PixelDepth::Rgb565};

    // Each call overwrites the same file, so a test can load many variants under one name.
    std::shared_ptr<SpriteSet> Load(const ByteWriter& file, int id = 1) {
        test.Write(Name, file);
        return load_object(source, Name, id);
    }
};

TEST_F(SpriteSetTest, ReadsTheSecondFormat) {
    // The actions are stored as 2, 0, 1: the slot decides where an action goes, not its place in
    // the file.
    auto set = Load(SetFile{3}
                        .Action(2, 2, 3, {0, 1, 2, 0xFE})
                        .Frames(6)
                        .Action(0, 1, 0, {})
                        .Action(1, 1, 2, {0})
                        .Frame(0, {2, 1}, {1, 2}, ByteWriter{}.u16(5).u16(6))
                        .Frame(5, {10, 1}, {1, 2}, OneRun)
                        .out,
                    77);
    ASSERT_TRUE(set);
    EXPECT_EQ(set->id, 77);
    EXPECT_THAT(set->layout, ElementsAre(30, 15, -1, -2, 3, 4));
    ASSERT_EQ(set->actions.size(), 3u);

    auto& walk = set->actions[2];
    // Steps are signed bytes, so 0xFE becomes -2.
    EXPECT_THAT(walk.sequence, ElementsAre(0, 1, 2, -2));
    // The six frames have the widths 10 to 15, three for each direction: 10 to 12, then 13 to 15.
    // Direction 2 uses the first group and direction 0 the second. Step 3 of direction 0 would be
    // the seventh frame, so the very first one is given, not the 13 of its own direction.
    EXPECT_EQ(walk.Frame(2, 1).size.width, 11) << "the first stored direction";
    EXPECT_EQ(walk.Frame(0, 1).size.width, 14) << "the second one";
    EXPECT_EQ(walk.Frame(0, 3).size.width, 10) << "past the last frame";
    // Stored offsets change their sign: (5, 7) becomes (-5, -7).
    EXPECT_EQ(walk.Frame(0, 0).sprite->offset(), (Point{-5, -7}));

    // An action without frames gets one empty frame and the sequence 0, so callers find something
    // to draw and to step through.
    auto& nothing = set->actions[0];
    EXPECT_EQ(nothing.frames.size(), 1u);
    EXPECT_TRUE(nothing.Frame(5, 0).empty());
    EXPECT_THAT(nothing.sequence, ElementsAre(0));

    auto& tile = set->actions[1].Frame(0, 0);
    EXPECT_EQ(tile.offset, (Point{-1, -2}));
    // Kind 0 holds plain pixels that are read by row; kinds 1 and 5 become sprites, the latter
    // with blending.
    EXPECT_EQ(tile.pixels->row<std::uint16_t>(0)[1], 6);
    EXPECT_EQ(set->actions[1].Frame(0, 1).sprite->marks(), Sprite::Marks::Blended);
    EXPECT_THAT(test.log.lines, IsEmpty());
}

TEST_F(SpriteSetTest, ReadsTheFirstFormat) {
    ByteWriter file;
    file.zeros(18).u16(1);
    for (int value : {30, 15, -1, -2, 3, 4}) file.i16(value);
    // Two directions with one frame each, then a sequence of two steps.
    file.zeros(1).u8(2).u8(1).zeros(8).u8(2).u8(0).u8(240); // in this format marks are ordinary frame numbers
    for (int width : {20, 21})
        file.zeros(2).u16(width).u16(1).i16(5).i16(-7).u8(0).u32(OneRun.size()).bytes(OneRun.data());
    auto set = Load(file);
    ASSERT_TRUE(set);
    EXPECT_THAT(set->layout, ElementsAre(30, 15, -1, -2, 3, 4));
    auto& action = set->actions.at(0);
    EXPECT_EQ(action.marker, 0);
    // 240 as a signed byte is 240 - 256 = -16. It stays in the sequence, and the marker remains 0.
    EXPECT_THAT(action.sequence, ElementsAre(0, -16));
    EXPECT_EQ(action.Frame(0, 0).size.width, 20);
    // Direction 4 is the second stored one here, and direction 0 the first.
    EXPECT_EQ(action.Frame(4, 0).size.width, 21);
    EXPECT_EQ(action.Frame(4, 0).sprite->offset(), (Point{-5, 7}));
    EXPECT_EQ(action.Frame(4, 0).sprite->row(0).size(), 1u);
    EXPECT_THAT(test.log.lines, IsEmpty());
}

// Mark 240 is overwritten with the step after it, or with 0 at the end of the sequence; mark 241
// is taken out, which shortens the sequence. Only the first mark counts: in 0, 1, 241, 240 the 241
// goes and the 240 stays behind as -16. The position is where the mark stood.
TEST_F(SpriteSetTest, AppliesTheFirstMarkOfASequence) {
    struct Case {
        std::initializer_list<int> stored;
        std::vector<std::int8_t> sequence;
        int marker;
        int position;
    } cases[] = {
        {{3, 240, 7, 1}, {3, 7, 7, 1}, 240, 1},
        {{3, 241, 7, 1}, {3, 7, 1}, 241, 1},
        {{0, 1, 241, 240}, {0, 1, -16}, 241, 2},
        {{0, 240}, {0, 0}, 240, 1},
        {{0, 1}, {0, 1}, 0, 0},
    };
    for (auto& expected : cases) {
        auto set = Load(SetFile{1}.Action(0, 1, 1, expected.stored).Frames(1).out);
        ASSERT_TRUE(set);
        EXPECT_EQ(set->actions[0].sequence, expected.sequence);
        EXPECT_EQ(set->actions[0].marker, expected.marker);
        EXPECT_EQ(set->actions[0].markerPosition, expected.position);
    }
}

TEST_F(SpriteSetTest, MendsFiveMonsters) {
    SetFile file{5};
    for (int slot = 0; slot < 4; ++slot) file.Action(slot, 1, 1, {0}).Frames(1);
    // This action promises 9 frames and only 4 follow. For 354 and 356 it is cut to 4 without a
    // log line, whereas other sets report such a file as bad.
    file.Action(4, 1, 9, {0}).Frames(4);
    for (int id : {354, 356}) {
        auto set = Load(file.out, id);
        ASSERT_TRUE(set);
        EXPECT_EQ(set->actions[4].frames.size(), 4u);
    }
    for (int id : {355, 357}) {
        auto set = Load(SetFile{1}.Action(0, 1, 1, {0}).Frames(1).out, id);
        // The offset would be (-5, -7); these two are moved down by 12.
        EXPECT_EQ(set->actions[0].Frame(0, 0).sprite->offset(), (Point{-5, 5}));
    }
    EXPECT_THAT(Load(SetFile{1}.Action(0, 1, 3, {0, 1, 2}).Frames(3).out, 458)->actions[0].sequence,
                ElementsAre(0));
    EXPECT_THAT(test.log.lines, IsEmpty());
}

TEST_F(SpriteSetTest, LogsDamagedFiles) {
    // Writes the frame by hand, because Frame takes the length from its data. Here the stated size
    // is free, while 7680000 bytes follow, exactly enough for a size of 3840000.
    auto sized = [](std::uint32_t size) {
        return SetFile{1}
            .Action(0, 1, 1, {0})
            .out.u8(1)
            .u16(1)
            .u16(1)
            .zeros(4)
            .u32(size)
            .zeros(size_t{3840000} * 2);
    };
    struct Case {
        const char* what;
        ByteWriter file;
        const char* line;
    } cases[] = {
        {"a slot that isn't there", SetFile{1}.Action(1, 1, 1, {0}).Frames(1).out,
         "load_object2() File Load Fail data\\char\\npc_001.npc, Plz rePack"},
        {"no second action", SetFile{2}.Action(1, 1, 1, {0}).Frames(1).out,
         "load_object23 File Load Fail data\\char\\npc_001.npc"},
        {"a frame too large", sized(3840001),
         "load_object2() image data\\char\\npc_001.npc size overflow 3840001/max 3840000"},
        {"more actions than bytes", SetFile{0xFFFFFFFF}.out,
         "load_object22 File Load Fail data\\char\\npc_001.npc"},
    };
    for (auto& [what, file, line] : cases) {
        // The lists are emptied for each case, as front() has to be this case's own line.
        test.log.lines.clear();
        test.errors.files.clear();
        EXPECT_FALSE(Load(file)) << what;
        EXPECT_EQ(test.log.lines.front(), line);
        EXPECT_THAT(test.errors.files, IsEmpty()) << what << ": somebody in the world wears it";
    }
    test.log.lines.clear();
    // The limit itself is still allowed.
    EXPECT_TRUE(Load(sized(3840000)));
    EXPECT_THAT(test.log.lines, IsEmpty());

    // An incomplete last frame is kept as far as it goes.
    auto cut = Load(SetFile{1}.Action(0, 1, 2, {0}).Frames(1).out);
    ASSERT_TRUE(cut);
    EXPECT_FALSE(cut->actions[0].Frame(0, 0).empty());
    EXPECT_TRUE(cut->actions[0].Frame(0, 1).empty());
    EXPECT_THAT(test.log.lines, ElementsAre("load_object2() Bad File : data\\char\\npc_001.npc"));
}

TEST_F(SpriteSetTest, KnowsWhoseCostumeItReads) {
    // The file holds the costume's number plus the offset, 3015. Asking for 2016 expects 3016 and
    // is refused, although the file is intact.
    auto file = SetFile{2015 + 1000, 1}.Action(0, 1, 1, {0}).Frames(1).out;
    test.Write(Name, file);
    auto set = LoadPremiumFile(source, Name, 2015, 1000);
    ASSERT_TRUE(set);
    EXPECT_EQ(set->id, 2015);
    EXPECT_THAT(set->layout, ElementsAre(30, 15, -1, -2, 3, 4));
    EXPECT_EQ(set->actions[0].frames.size(), 1u);
    EXPECT_FALSE(LoadPremiumFile(source, Name, 2016, 1000));
    EXPECT_THAT(test.log.lines, ElementsAre("LoadPremiumFile1 File Load Fail data\\char\\npc_001.npc"));
}

} // namespace
