/*
 * Drives a whole village against a scripted server: a right click on another player and the first
 * menu entry send a request, and the answer opens a window with that player's name and things. The
 * answer comes as one packet for the person and further ones for the items, which land in the
 * Viewed container of the world. The tests send answers late, twice or after the situation has
 * changed, and look at what is open, what is worn and what was sent.
 */
#include "OthersEquipment/OthersEquipment.h"
#include "OthersEquipment/OthersEquipView.h"
#include "Play/CharacterMenu.h"
#include "Play/ServerOptions.h"
#include "TestScreen/HeroWorld.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::IsEmpty;

namespace {

constexpr std::uint32_t Friend = 200;

struct OthersEquipmentTest : testing::Test {
    HeroWorld village{0, {16, 44}};
    OthersEquipment others{village.tools};

    // The other player stands two fields beside the hero. Heard() hands over what was sent so far
    // and empties the list, so the call at the end keeps the packets of the start out of the
    // tests.
    void SetUp() override {
        village.Start();
        village.server.Says(HeroWorld::Player(Friend, {18, 44}));
        village.Play(60);
        village.server.Heard();
    }
    // Right click on the player, then a click on the menu's first entry.
    void LookAtPlayer(std::uint32_t whom = Friend) {
        const Point person = village.world.characters.find_char_index(whom)->screen() - Point{0, 20};
        village.screen.Move(person);
        village.input.mouse = person;
        village.Frame();
        village.screen.RightClick(person);
        ASSERT_TRUE(village.characterMenu.shown());
        // The character is looked up again because its place on the screen may have changed in the
        // frame between. A failed ASSERT leaves just this helper; the test that called it goes on.
        village.screen.Click(village.world.characters.find_char_index(whom)->screen() + Point{36, -56});
        EXPECT_FALSE(village.characterMenu.shown());
    }
    bool IsOpen() { return village.ui.windows.GetWindow(OthersEquipView::Id)->IsOpenFlag(); }
};

TEST_F(OthersEquipmentTest, TheMenuAsksAndTheAnswerShowsTheEquipment) {
    LookAtPlayer();
    EXPECT_THAT(village.server.Heard(), Contains(PacketWriter{62, 3}.u32(Friend)));
    EXPECT_FALSE(IsOpen());
    village.server.Says(PacketWriter{212, 10}.u8(0).u8(2).text("Li Wei", 13).text("Wanderer", 13).upTo(60));
    EXPECT_TRUE(IsOpen());
    EXPECT_EQ(others.person().name, "Li Wei");

    village.server.Says(PacketWriter{70, 1}.u32(10051).u32(77).u8(2).upTo(27).u8(1).text("Cap", 25).upTo(64));
    village.screen.Frame();
    village.screen.Click({70, 265});
    // The packet pairs the item's id 77 with the player's id 200. The answers hold no player id,
    // so it has to be kept from the request.
    EXPECT_THAT(village.server.Heard(), Contains(PacketWriter{189, 0}.u32(77).u8(4).u32(Friend)));
    village.screen.Press(Key::Escape);
    EXPECT_FALSE(IsOpen());
}

TEST_F(OthersEquipmentTest, TheAnswerOpensNothingOverATradeThatHasBegunMeanwhile) {
    const PacketWriter answer = PacketWriter{212, 10}.u8(0).u8(2).text("Li Wei", 13).upTo(60);
    LookAtPlayer();
    // The new turn outdates the request that is still under way, so its answer opens nothing. The
    // same packet opens the window once a request of the new turn has been made.
    village.world.BeginTurn();
    village.server.Says(answer);
    EXPECT_FALSE(IsOpen());
    LookAtPlayer();
    village.server.Says(answer);
    EXPECT_TRUE(IsOpen());
}

// The answers don't say to whom the items belong.
TEST_F(OthersEquipmentTest, OnASlowLineTheSecondPlayerWearsOnlyHerOwnThings) {
    constexpr std::uint32_t other = 201;
    // Plays both parts of an answer: the name first, then one item whose number also serves as its
    // id, so that two players' things differ.
    const auto answer = [this](const char* name, int item) {
        village.server.Says(PacketWriter{212, 10}.u8(0).u8(2).text(name, 13).upTo(60));
        village.server.Says(
            PacketWriter{70, 1}.u32(10051).u32(item).u8(2).upTo(27).u8(item).text("Thing", 25).upTo(64));
    };
    const auto worn = [this] {
        return std::ranges::count_if(village.world.items[ItemContainer::Viewed],
                                     [](const equip_data& item) { return !item.empty(); });
    };
    village.server.Says(HeroWorld::Player(other, {16, 40}));
    village.Play(60);
    LookAtPlayer();
    LookAtPlayer(other);
    EXPECT_THAT(village.server.Heard(), Contains(PacketWriter{62, 3}.u32(other)));
    answer("Li Wei", 1);
    // This is the answer to the first request, while the player has already asked about the second
    // one. It must be used up without showing anything.
    EXPECT_FALSE(IsOpen());
    village.Play(60);
    answer("Mei", 2);
    EXPECT_TRUE(IsOpen());
    EXPECT_EQ(others.person().name, "Mei");
    // Two items have been announced by now, but item 1 came with the first player's answer and
    // mustn't be counted here.
    EXPECT_EQ(worn(), 1);
    // Repeating the answer replaces the things instead of adding to them.
    answer("Mei", 2);
    EXPECT_EQ(worn(), 1);
}

TEST_F(OthersEquipmentTest, NothingIsAskedWhereItIsOff) {
    village.options.Set(ServerOption::Equipment, false);
    village.server.Heard();
    // The helper also checks that the menu opens and closes, so with the option off the entry can
    // still be clicked; it just sends nothing.
    LookAtPlayer();
    EXPECT_THAT(village.server.Heard(), IsEmpty());
}

} // namespace
