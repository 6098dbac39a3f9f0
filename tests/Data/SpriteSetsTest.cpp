/*
 * Checks how SpriteSets finds the files of heroes, characters, objects and costumes, what it gives
 * when they are missing or damaged, and how long it keeps them. Set writes a tiny file whose
 * anchor names it, so a test can tell from the anchor which file a returned set came from. Sets
 * are shared pointers: who holds one decides what a release may drop. Once a send function is set,
 * reading is put off as errands, which the test runs itself.
 */
#include "Data/SpriteSets.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;

namespace {

constexpr std::uint32_t Offset = 500;

// A set with one action of one pixel. Its anchor identifies it.
ByteWriter Set(int anchor, const ByteWriter& header = ByteWriter{}.u8(0xFF).zeros(32)) {
    // The anchor is the first of the six layout numbers and the 10 zero bytes are the other five.
    // Then come slot 0, one direction, one frame and a sequence with the single step 0.
    ByteWriter file = header;
    file.u32(1).i16(anchor).zeros(10).u8(0).u8(1).u8(1).u8(1).u8(0);
    // The size 4 counts units of two bytes and matches the 8 bytes after it.
    return file.u8(1).u16(1).u16(1).zeros(4).u32(4).u16(1).u16(0).u16(1).u16(0xFFFF);
}
// Costume 2015 is stored as 2015 + 500 = 2515.
ByteWriter Costume(int number) { return Set(number, ByteWriter{}.u32(number + Offset).zeros(32)); }

// -1 means there is no set, so no test file should use it as its anchor.
int Anchor(const SpriteSets::Set& set) { return set ? set->layout[0] : -1; }

struct SpriteSetsTest : testing::Test {
    TestFolder test;
    SpriteSets sets{{test.folder, PixelDepth::Rgb565}, Offset};

    void Write(const std::string& name, const ByteWriter& file) const {
        test.Write("data\\char\\" + name, file);
    }
};

TEST_F(SpriteSetsTest, FindsTheFilesOfHeroes) {
    struct Case {
        int number;
        const char* file;
        const char* attack;
    } cases[] = {
        {0, "char_001.hero", nullptr},
        {13, "char_016.hero", nullptr},
        {47, "char_058.hero", nullptr},
        {48, "char_0m1.hero", "char_0m3.hero"},
        {63, "char_1sw1_3.hero", "char_1sw2_3.hero"},
        {70, "char_3sm2_nrm.hero", "char_3sm2_atk.hero"},
        {83, "char_083_nrm.hero", "char_083_atk.hero"},
        {95, "char_hfw_nrm.hero", nullptr},
        {97, "ava014_nrm.dat", "ava014_atk.dat"},
    };
    for (auto& hero : cases) {
        Write(hero.file, Set(hero.number));
        // The attack file has an anchor 1000 higher, which shows that the two files weren't mixed
        // up.
        if (hero.attack) Write(hero.attack, Set(hero.number + 1000));
    }
    for (auto& hero : cases) {
        auto set = sets.get_hero_image(hero.number);
        EXPECT_EQ(Anchor(set), hero.number);
        EXPECT_EQ(set->id, 10001 + hero.number);
        EXPECT_EQ(Anchor(set->attack), hero.attack ? hero.number + 1000 : -1);
    }
    // These numbers have no pictures of their own and get hero 0's set. The empty log shows that
    // this isn't treated as a missing file.
    for (int none : {84, 91, 98, -1}) EXPECT_EQ(Anchor(sets.get_hero_image(none)), 0) << none;
    EXPECT_THAT(test.log.lines, IsEmpty());
}

// The pictures of any character can be missing.
TEST_F(SpriteSetsTest, GivesWhoeverLacksPicturesTheCommonLook) {
    // The file ends after 5 bytes, in the middle of its header.
    const ByteWriter damaged = ByteWriter{}.u8(0xFF).u32(7);
    // Figures 0 to 2 exist. Figure 1 has a damaged file, figure 2 lacks its attacks and figure 3
    // is beyond the count; an avatar needs both files, unlike a character such as 14.
    sets.SetAvatarCount(3);
    Write("char_001.hero", Set(1));
    Write("char_002.hero", damaged);
    Write("ava001_nrm.dat", Set(3));
    Write("ava001_atk.dat", Set(4));
    Write("ava002_nrm.dat", damaged);
    Write("ava002_atk.dat", Set(4));
    Write("ava003_nrm.dat", Set(3));
    Write("npc_000.npc", Set(7));
    Write("npc_000.attack.npc", Set(8));
    Write("npc_012.npc", Set(12));
    Write("npc_013.npc", damaged);
    Write("npc_014.npc", Set(14));
    Write("npc_014.attack.npc", damaged);
    Write("p2015.dat", damaged);

    EXPECT_EQ(Anchor(sets.get_npc_image(12)), 12);
    EXPECT_EQ(Anchor(sets.get_npc_image(14)), 14) << "without pictures of its attacks";
    const auto common = sets.get_npc_image(0);
    EXPECT_EQ(Anchor(common->attack), 8);
    for (int stranger = 1230; stranger < 1240; ++stranger)
        ASSERT_EQ(sets.get_npc_image(stranger), common) << "thousands of copies would fill the memory";
    EXPECT_EQ(sets.get_npc_image(13), common);
    // A header of the first format that promises nine actions and ends there.
    Write("char_003.hero", ByteWriter{}.zeros(18).u16(9).zeros(12));
    for (int image : {1, 2, 50}) EXPECT_EQ(Anchor(sets.get_hero_image(image)), 1) << image;
    EXPECT_EQ(Anchor(sets.load_avatar_image(0)->attack), 4);
    for (int figure : {1, 2, 3})
        EXPECT_FALSE(sets.load_avatar_image(figure)) << "the caller draws the character's own pictures";
    // Family 2 and number 15 make costume 2015, whose file is damaged; 2016 has none.
    EXPECT_FALSE(sets.get_premium_image(2, 15)) << "the caller draws the character without a costume";
    EXPECT_FALSE(sets.get_premium_image(2, 16));
    EXPECT_THAT(test.errors.files, IsEmpty());
    EXPECT_THAT(test.log.lines, Contains("File does not exist. [data\\char\\npc_1234.npc]"));
    EXPECT_THAT(test.log.lines, Contains("load_object22 File Load Fail data\\char\\npc_013.npc"));
}

TEST_F(SpriteSetsTest, ReportsAMissingCommonLookWhileTheGameLoads) {
    Write("npc_000.npc", Set(7));
    sets.LoadCommonLooks();
    // Here the loss goes to the error list, whereas a lookup during play only logs it.
    EXPECT_THAT(test.errors.files, ElementsAre(HasSubstr("char_001.hero")));
}

TEST_F(SpriteSetsTest, ACommonLookInWhichNothingCanBeSeenIsMissing) {
    ByteWriter damaged = Set(1);
    // Replaces the last 8 bytes, the frame's data, with 8 others. The stated size still fits, so
    // the file can be read to its end and only the picture is unusable.
    damaged = ByteWriter{}.bytes(std::span{damaged.data()}.first(damaged.data().size() - 8)).u16(9).zeros(6);
    Write("char_001.hero", damaged); // a run that leaves its picture
    Write("npc_000.npc", Set(7));
    sets.LoadCommonLooks();
    EXPECT_THAT(test.errors.files, ElementsAre(HasSubstr("char_001.hero")));
}

TEST_F(SpriteSetsTest, LetsAShadowStandInWhileASetIsRead) {
    std::vector<Errands::Errand> sent;
    const auto work = [&] {
        // An errand returns a second function, and both are run here at once. The list is swapped
        // for an empty one first, so errands sent meanwhile can't disturb the loop.
        for (auto& errand : std::exchange(sent, {})) errand()();
    };
    Write("char_001.hero", Set(1));
    Write("npc_000.npc", Set(7));
    // Done before SetSend, so the common looks are read at once and are ready to replace damaged
    // sets.
    sets.LoadCommonLooks();
    sets.SetSend([&](auto errand) { sent.push_back(std::move(errand)); });
    Write("npc_012.npc", Set(12));
    Write("npc_013.npc", ByteWriter{}.u8(0xFF).u32(7));

    const auto wolf = sets.get_npc_image(12), damaged = sets.get_npc_image(13);
    EXPECT_EQ(sets.get_npc_image(12), wolf);
    // The repeated request for 12 gets the same shadow and sends no second errand.
    EXPECT_EQ(sent.size(), 2u);
    EXPECT_TRUE(wolf->standIn);
    EXPECT_EQ(Anchor(wolf), 12) << "the shadow lies where the wolf will stand";
    // The file has a single action, but the shadow must answer for any action and direction asked
    // for.
    const ImgRecord& shadow = wolf->actions[9].Frame(3, 0);
    ASSERT_TRUE(shadow.sprite);
    const Point corner = shadow.sprite->offset();
    EXPECT_EQ(corner, (Point{-shadow.size.width / 2, -shadow.size.height / 2})) << "around the feet";
    work();
    // Whoever still holds the shadow gets to the finished set through Newest; for the damaged file
    // that is the common look.
    EXPECT_FALSE(Newest(wolf)->standIn);
    EXPECT_EQ(Newest(wolf), sets.get_npc_image(12));
    EXPECT_EQ(Newest(damaged), sets.get_npc_image(0));

    // The file isn't read when nobody needs the set any more.
    Write("npc_014.npc", Set(14));
    // The result is dropped, so the release finds no holder, while the errand is still waiting.
    sets.get_npc_image(14);
    sets.ReleaseUnused();
    const auto lines = test.log.lines.size();
    std::filesystem::remove(test.folder.Resolve("data\\char\\npc_014.npc"));
    work();
    // Trying to open the removed file would have added a log line.
    EXPECT_EQ(test.log.lines.size(), lines);
}

TEST_F(SpriteSetsTest, KeepsWhatIsDrawnAndTriesAgainAfterARelease) {
    std::vector<std::pair<SpriteFamily, int>> loaded;
    sets.SetLoaded([&](SpriteFamily family, int number) { loaded.emplace_back(family, number); });
    Write("obj_021.obj", Set(21));
    Write("obj_022.obj", Set(22));
    auto drawn = sets.get_obj_image(21);
    std::weak_ptr<const SpriteSet> idle = sets.get_obj_image(22);
    // Nobody holds set 22 but the cache, which keeps it until a release.
    EXPECT_FALSE(idle.expired());
    EXPECT_FALSE(sets.get_obj_image(5));
    Write("obj_005.obj", Set(5));
    // The failed attempt is remembered, so a missing file is looked for and logged once, not at
    // each drawing.
    EXPECT_FALSE(sets.get_obj_image(5)) << "not before the release";
    EXPECT_THAT(test.log.lines, ElementsAre("File does not exist. [data\\char\\obj_005.obj]"));

    loaded.clear();
    sets.ReleaseUnused();
    // The release announces the sets it keeps once more; 22 is gone and 5 was never loaded.
    EXPECT_THAT(loaded, ElementsAre(Pair(SpriteFamily::Object, 21)));
    EXPECT_TRUE(idle.expired());
    EXPECT_EQ(sets.get_obj_image(21), drawn);
    EXPECT_EQ(Anchor(sets.get_obj_image(5)), 5);
}

TEST_F(SpriteSetsTest, KeepsACostumeWhileSomebodyWearsIt) {
    for (int number : {2015, 2016, 2017}) Write("p" + std::to_string(number) + ".dat", Costume(number));
    auto first = sets.get_premium_image(2, 15);
    auto second = sets.get_premium_image(2, 15);
    EXPECT_EQ(Anchor(first), 2015);
    EXPECT_EQ(first, second);
    std::weak_ptr<const SpriteSet> costume = first;
    first.reset();
    sets.get_premium_image(2, 16);
    // The second wearer still holds the costume while another one is fetched.
    EXPECT_FALSE(costume.expired());
    second.reset();
    sets.get_premium_image(2, 17);
    // No ReleaseUnused is needed: a costume nobody wears is gone by the time the next one has been
    // fetched.
    EXPECT_TRUE(costume.expired());
}

} // namespace
