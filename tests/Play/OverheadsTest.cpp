/*
 * Checks what is drawn over a character's head by comparing pixels. Look renders the village and
 * copies the area above Li. A test then changes one thing, such as the party, the pointer, a team
 * or a stall, and expects the copy to differ or to be the same again. So the tests tell whether
 * something is seen, not what it looks like.
 */
#include "World/Overheads.h"
#include "TestScreen/HeroWorld.h"

namespace {

struct OverheadsTest : testing::Test {
    static constexpr std::uint32_t Li = 7;

    HeroWorld village{0, {16, 21}};
    // Meet needs village while the members are being initialised, so li has to stay below it.
    char_type& li = Meet();

    char_type& Meet() {
        village.server.Says(HeroWorld::Player(Li, {14, 19}));
        village.Play(60);
        return *village.world.characters.find_char_index(Li);
    }
    // Gives Li a picture with a single red pixel and everybody else an empty record, so only Li
    // has a team.
    ImgRecord RedFor(const char_type& who) const {
        const auto red = std::make_shared<PixelBuffer>(Size{12, 12}, PixelDepth::Rgb888);
        red->row<std::uint32_t>(6)[6] = 0xFF0000;
        return &who == &li ? ImgRecord{.size = red->size(), .pixels = red} : ImgRecord{};
    }
    // What is seen over Li's head.
    std::vector<std::uint32_t> Look() {
        village.Render();
        std::vector<std::uint32_t> pixels;
        // The area is 120 pixels wide and 36 high. It ends four rows above the character's box, so
        // that only what floats over the head is compared.
        const Point head = li.screen() + Point{0, li.box.top};
        for (int y = head.y - 40; y < head.y - 4; ++y)
            for (int x = head.x - 60; x < head.x + 60; ++x)
                pixels.push_back(village.screen.picture.row<std::uint32_t>(y)[static_cast<std::size_t>(x)]);
        return pixels;
    }
};

TEST_F(OverheadsTest, PartyMembersHaveALightBehindTheirMarks) {
    li.identity.guild = 5;
    const auto before = Look();
    li.identity.party = true;
    EXPECT_NE(Look(), before);
    // Getting exactly the first picture back also shows that rendering twice changes nothing by
    // itself.
    li.identity.party = false;
    EXPECT_EQ(Look(), before);

    village.world.view.pointed = &li;
    const auto name = Look();
    EXPECT_NE(name, before);
    li.identity.party = true;
    EXPECT_NE(Look(), name);
}

TEST_F(OverheadsTest, InAFightTheNamesShowTheTeams) {
    village.world.view.pointed = &li;
    const auto name = Look();
    const Hook team = village.world.ask.teamMark.Add([this](const char_type& who) { return RedFor(who); });
    EXPECT_NE(Look(), name);
}

// Both marks have the same place.
TEST_F(OverheadsTest, InAFightNoGuildsMarkLiesOverTheTeams) {
    const auto bare = Look();
    li.identity.guild = 5;
    // The mark arrives in four packets of 36 pixels, together 144 or 12 by 12.
    for (int piece = 0; piece < 4; ++piece) {
        PacketWriter mark{75, 88 + piece};
        mark.u16(5);
        for (int pixel = 0; pixel < 36; ++pixel) mark.u16(0x07E0);
        village.server.Says(mark);
    }
    ASSERT_NE(Look(), bare);
    const Hook team = village.world.ask.teamMark.Add([this](const char_type& who) { return RedFor(who); });
    // Li isn't pointed at, so no team's mark appears either, and the place is as bare as at the
    // start.
    EXPECT_EQ(Look(), bare);
}

TEST_F(OverheadsTest, SomeZonesHideWhomThePointerShows) {
    auto& zones = village.data.zones.zones;
    // Makes index 645 valid without cutting a table that is longer already.
    zones.resize(std::max<std::size_t>(zones.size(), 646));
    // Both zones are copies of zone 0, so a difference between them can only come from their
    // numbers.
    zones[645] = zones[412] = zones[0];
    for (const int zone : {412, 645}) {
        village.landscape.ChangeZone(zone);
        village.server.Says(HeroWorld::Player(Li, {14, 19}));
        village.Play(60);
        village.world.view.pointed = nullptr;
        const auto before = Look();
        village.world.view.pointed = &li;
        // In zone 645 pointing at Li changes nothing, in 412 it shows the name.
        EXPECT_EQ(Look() == before, zone == 645) << zone;
    }
}

TEST_F(OverheadsTest, AStallWithoutWordsHasNoBoard) {
    const auto before = Look();
    const auto writes = [this](const std::string& words) {
        village.server.Says(PacketWriter{23, 8}.u32(Li).chars(words, words.size()));
    };
    // Blanks and line breaks count as no words, just like an empty text.
    for (const char* nothing : {"", "  \r\n"}) {
        writes(nothing);
        EXPECT_EQ(Look(), before);
        EXPECT_TRUE(village.overheads.boards.Find(li)) << "the place is taken all the same";
    }
    writes("Tea");
    EXPECT_NE(Look(), before);
}

TEST_F(OverheadsTest, ADeadHeroHasNoStall) {
    const auto& hero = village.hero();
    village.server.Says(PacketWriter{23, 8}.u32(hero.id()).chars("Tea", 3));
    ASSERT_TRUE(village.overheads.boards.Find(hero));
    // This message makes the hero die, which takes the board away without a further packet about
    // the stall.
    village.server.Says(PacketWriter{246, 0}.u32(1));
    EXPECT_FALSE(village.overheads.boards.Find(hero));
}

} // namespace
