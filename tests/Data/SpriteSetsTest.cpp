#include "Data/SpriteSets.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

constexpr std::uint32_t Offset = 500;

// An empty set; the anchor tells whose it is.
ByteWriter Set(int anchor) { return ByteWriter{}.u8(0xFF).zeros(36).i16(anchor).zeros(10); }
ByteWriter Costume(int number) { return ByteWriter{}.u32(number + Offset).zeros(36).i16(number).zeros(10); }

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
        if (hero.attack) Write(hero.attack, Set(hero.number + 1000));
    }
    for (auto& hero : cases) {
        auto set = sets.get_hero_image(hero.number);
        EXPECT_EQ(Anchor(set), hero.number);
        EXPECT_EQ(set->id, 10001 + hero.number);
        EXPECT_EQ(Anchor(set->attack), hero.attack ? hero.number + 1000 : -1);
    }
    for (int none : {84, 91, 98, -1}) EXPECT_EQ(Anchor(sets.get_hero_image(none)), 0) << none;
    EXPECT_THAT(test.log.lines, IsEmpty());
}

TEST_F(SpriteSetsTest, GivesAnNpcWithoutFilesTheLooksOfAnother) {
    Write("npc_000.npc", Set(7));
    Write("npc_000.attack.npc", Set(8));
    Write("npc_012.npc", Set(12));
    EXPECT_EQ(Anchor(sets.get_npc_image(12)), 12);
    EXPECT_FALSE(sets.get_npc_image(12)->attack);

    auto stranger = sets.get_npc_image(1234);
    EXPECT_EQ(Anchor(stranger), 7);
    EXPECT_EQ(Anchor(stranger->attack), 8);
    EXPECT_EQ(stranger->id, 1234);
    EXPECT_EQ(sets.get_npc_image(1234), stranger);
    EXPECT_THAT(test.log.lines, ElementsAre("File does not exist. [data\\char\\npc_1234.npc]"));
}

TEST_F(SpriteSetsTest, NeedsBothFilesOfAnAvatar) {
    sets.SetAvatarCount(2);
    Write("ava001_nrm.dat", Set(1));
    Write("ava001_atk.dat", Set(2));
    Write("ava002_nrm.dat", Set(3));
    EXPECT_EQ(Anchor(sets.load_avatar_image(0)->attack), 2);
    EXPECT_THAT(test.log.lines, IsEmpty());
    EXPECT_FALSE(sets.load_avatar_image(1));
    EXPECT_FALSE(sets.load_avatar_image(2));
    EXPECT_THAT(test.log.lines,
                ElementsAre("load_object1 File Load Fail data\\char\\ava002_atk.dat",
                            "load Failed data\\char\\ava002_atk.dat", "avatar img number over 2"));
}

TEST_F(SpriteSetsTest, KeepsWhatIsDrawnAndTriesAgainAfterARelease) {
    std::vector<std::pair<SpriteFamily, int>> loaded;
    sets.SetLoaded([&](SpriteFamily family, int number) { loaded.emplace_back(family, number); });
    Write("obj_021.obj", Set(21));
    Write("obj_022.obj", Set(22));
    auto drawn = sets.get_obj_image(21);
    std::weak_ptr<const SpriteSet> idle = sets.get_obj_image(22);
    EXPECT_FALSE(idle.expired());
    EXPECT_FALSE(sets.get_obj_image(5));
    EXPECT_EQ(test.errors.texts.size(), 1u);
    Write("obj_005.obj", Set(5));
    EXPECT_FALSE(sets.get_obj_image(5)) << "not before the release";
    EXPECT_EQ(test.errors.texts.size(), 1u);

    loaded.clear();
    sets.ReleaseUnused();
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
    EXPECT_FALSE(costume.expired());
    second.reset();
    sets.get_premium_image(2, 17);
    EXPECT_TRUE(costume.expired());
}

} // namespace
