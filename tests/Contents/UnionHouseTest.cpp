/*
 * Plays visits to a union house against a scripted server: its auction, information page, written
 * notice and storeroom. A test asks through an NPC service or clicks a button, feeds in the
 * server's packets with Says, then checks the window's page, the notices and the packets in Heard.
 * Reading Heard or TakeNotice also empties it, so a check covers what has happened since the last
 * reading, and some calls stand there just to clear the way.
 */
#include "UnionHouse/UnionHouse.h"
#include "Play/NpcServices.h"
#include "Storage/Storage.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int Window = WindowId::Manor;

struct UnionHouseTest : testing::Test {
    // Declared first, because members are built in order and the house and the storage below take
    // its tools.
    TestGame game{{{361, {"", "Write", "Written"}}, {366, {"Only hosts"}}, {370, {"Sure?", ""}}}};
    UnionHouse house{game.tools};
    ::Storage storage{game.tools};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override {
        game.world.own.guild_name = "Wolves";
        game.Start();
    }
    void Asks(int choice, int which = 3) {
        game.tools.services.Serve(NpcService::UnionHouse, {.choice = choice, .argument = which});
    }
    int Page() const { return windows.GetWindow(Window)->mode(); }
    void Click(int button) { game.screen.Click(Window, "Game" + std::to_string(button)); }
    static PacketWriter To(int sub, int which = 3) { return PacketWriter{45, sub}.u16(which); }
    // Sends a whole list: 102 announces the number of bids and the seconds left, one packet
    // follows for each bid, and 104 completes it. The announced number may differ from the bids
    // sent, which lets a test send too many.
    void Lists(int announced, std::initializer_list<std::pair<const char*, int>> bids, int sub = 103) {
        game.server.Says(PacketWriter{45, 102}.u16(announced).u8(0).u32(3725));
        for (const auto& [guild, bid] : bids)
            game.server.Says(PacketWriter{45, sub}.upTo(12).text(guild, 13).u32(bid));
        game.server.Says({45, 104});
    }
};

TEST_F(UnionHouseTest, TheServerHearsThatThePlayerHasLeftTheAuction) {
    Asks(1);
    EXPECT_EQ(Page(), UnionHouse::Auction);
    EXPECT_THAT(game.server.Heard(), ElementsAre(To(109)));
    // The first offer closes the auction and makes the client report it with 110. The second finds
    // nothing left to close and returns false.
    EXPECT_TRUE(game.places.transients.Offer(TransientPlace::UnionHouseAuction)) << "by a step";
    EXPECT_THAT(game.server.Heard(), ElementsAre(To(110)));
    EXPECT_FALSE(game.places.transients.Offer(TransientPlace::UnionHouseAuction));
    // This list comes after the player has left, so it must not show up in the next auction.
    Lists(1, {{"Late", 1}});
    Asks(1);
    EXPECT_THAT(house.bids(), IsEmpty());
    Asks(2);
    EXPECT_EQ(Page(), UnionHouse::Information);
    EXPECT_THAT(game.server.Heard(), ElementsAre(To(109), To(114), To(110)));
}

TEST_F(UnionHouseTest, BidsStandInTheOppositeOrder) {
    Asks(1);
    // Three bids are announced, so the fourth is dropped. The kept ones arrive as A, Wolves, C and
    // are stored as C, Wolves, A. The own bid is 2, because SetUp names the hero's guild Wolves.
    Lists(3, {{"A", 1}, {"Wolves", 2}, {"C", 3}, {"too many", 4}});
    game.server.Says(PacketWriter{45, 113}.u8(UnionHouse::Running).u32(3725).chars("Bid!", 80));
    ASSERT_EQ(house.bids().size(), 3u);
    EXPECT_EQ(house.bids()[0].guild, "C");
    EXPECT_EQ(house.bids()[2].guild, "A");
    EXPECT_EQ(house.ownBid(), 2u);
    EXPECT_EQ(house.secondsLeft(), 3725);
    game.Pass(5000);
    EXPECT_EQ(house.secondsLeft(), 3720);
    game.server.Says(PacketWriter{45, 102}.u16(1).u8(0).u32(10));
    EXPECT_EQ(house.bids().size(), 3u) << "as long as the next list is on its way";
    game.server.Says({45, 112});
    EXPECT_EQ(house.secondsLeft(), 0);
    Lists(1, {{"Wolves", 9}}, 117);
    EXPECT_THAT(house.bids(), IsEmpty()) << "the bid is hidden";
    EXPECT_EQ(house.ownBid(), 9u);
}

TEST_F(UnionHouseTest, ABidIsWhatWasTyped) {
    Asks(1);
    game.server.Heard();
    const auto offers = [this](const char* typed) {
        game.ui.edits[56].SetText(typed);
        Click(176);
        return game.server.Heard();
    };
    // The box counts in units of 10,000, so 12 becomes 120,000. 429496 gives 4,294,960,000, which
    // still fits below the 32-bit limit of 4,294,967,295, while 429497 would give 4,294,970,000.
    EXPECT_THAT(offers("12"), ElementsAre(To(105).u32(120'000), To(107)));
    EXPECT_THAT(offers("429496"), ElementsAre(To(105).u32(4'294'960'000), To(107)));
    EXPECT_THAT(offers(""), IsEmpty());
    // Removes any notice left by the empty box, so that the next check proves a notice for the
    // large amount.
    game.TakeNotice();
    EXPECT_THAT(offers("429497"), IsEmpty()) << "the packet has no room for this amount";
    EXPECT_NE(game.TakeNotice(), "");
    Click(177);
    EXPECT_THAT(game.server.Heard(), ElementsAre(To(111)));
}

TEST_F(UnionHouseTest, ThePlayerIsAskedBeforeConfirming) {
    Asks(2);
    game.server.Says(PacketWriter{45, 114}.text("Wolves", 13).u16(7).text("Mei", 13).u8(1).u8(2).u8(0).u8(3));
    game.server.Heard();
    Click(186);
    game.screen.Press(Key::Enter);
    EXPECT_EQ(Page(), UnionHouse::Information);
    EXPECT_THAT(game.server.Heard(), ElementsAre(To(115).u16(2)));
}

TEST_F(UnionHouseTest, TheHostWritesWhatVisitorsRead) {
    Asks(3);
    game.server.Says(PacketWriter{45, 99}.u8(0));
    EXPECT_EQ(Page(), 0);
    game.server.Says(PacketWriter{45, 99}.u8(1));
    EXPECT_EQ(Page(), UnionHouse::Writing);
    game.server.Heard();
    Click(174);
    EXPECT_EQ(game.TakeNotice(), "Write");
    game.ui.edits[54].SetText("Welcome");
    Click(174);
    EXPECT_THAT(game.server.Heard(), ElementsAre(To(96), To(97).chars("Welcome", 80), To(98)));
    EXPECT_EQ(game.TakeNotice(), "Written");
    EXPECT_EQ(Page(), 0);

    Asks(4);
    game.server.Says(PacketWriter{45, 118}.u8(1));
    EXPECT_THAT(game.server.Heard(), ElementsAre(To(118), To(100)));
    game.server.Says({45, 96});
    // Four pieces of 80 make 320 characters, of which the house keeps 237.
    for (int piece = 0; piece < 4; ++piece)
        game.server.Says(PacketWriter{45, 97}.chars(std::string(80, 'a'), 80));
    game.server.Says({45, 98});
    EXPECT_EQ(house.notice(), std::string(237, 'a'));
    game.server.Says(PacketWriter{45, 99}.u8(1));
    EXPECT_EQ(Page(), UnionHouse::Reading) << "the window doesn't change";
}

TEST_F(UnionHouseTest, OnlyItsHostsFillTheStoreroom) {
    game.world.own.own_max_weight = 1000;
    (void)game.world.items.Put(
        {ItemContainer::Inventory, 0},
        {.type = 2, .serial = 40001, .id = 9, .amount = 1, .flags = 6, .name = "Thing"});
    // The visitor's turn comes first: the refused move leaves the item in the inventory for the
    // host's turn.
    for (const bool host : {false, true}) {
        game.tools.services.Serve(NpcService::UnionHouseStorage, {.argument = 2});
        EXPECT_THAT(game.server.Heard(), ElementsAre(To(4, 2), To(3, 2)));
        game.server.Says(PacketWriter{45, 4}.u16(30).u8(0).u8(host).u8(0));
        game.server.Says({125, 11});
        game.server.Says(PacketWriter{125, 12}.u32(100));
        EXPECT_EQ(storage.kind().mode, StorageMode::Manor);
        EXPECT_EQ(windows.GetWindow(WindowId::CStorageUI)->mode(), 3);
        EXPECT_EQ(storage.size(), 30);
        game.tools.moves.Use({ItemContainer::Inventory, 0});
        if (host) {
            EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{45, 1}.u32(9).u32(1).u16(2)));
        } else {
            EXPECT_THAT(game.server.Heard(), IsEmpty());
            EXPECT_EQ(game.TakeNotice(), "Only hosts");
        }
        storage.Close();
    }
}

} // namespace
