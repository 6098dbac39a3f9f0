/*
 * Drives the training centre windows the way a player and a server would. A test plays packets of
 * group 177, or 176 for the auction, into the game, clicks or types in the windows that open, and
 * compares the packets sent back byte for byte. The fixture's helpers carry this cycle; what they
 * share is one TestGame, whose record of sent packets is emptied by each look at it. Time matters
 * too: a window has to be read for a moment before a click in it may spend money, so the order of
 * packets, frames and clicks is part of each case.
 */
#include "TrainingCentre/TrainingCentre.h"
#include "Platform/FileSystem.h"
#include "Play/NpcServices.h"
#include "Support/At.h"
#include "Support/ByteWriter.h"
#include "TestScreen/TestGame.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using namespace WindowId;

// Of group 308 just entry 7 has words, so a test that finds the notice "too little" knows which
// message was shown.
const TestScreen::Texts Said{{308, {"", "", "", "", "", "", "", "too little"}},
                             {462, {"a", "b", "c", "d", "e", "charm", "one", "two", "three", "four", "five"}},
                             {464, {}}};

struct TrainingCentreTest : testing::Test {
    TestGame game{Said};
    // Members are built in the order of declaration, and this one takes game.tools, so it has to
    // stay below game.
    TrainingCentre centres{game.tools};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override { game.Start(); }

    // Sends what a guest learns about a centre, and changes the record if the number is already
    // known. The fee is for one hour. The auction tests pass an empty owner.
    void Describe(int number, int level, std::uint64_t fee, const std::string& owner = "Li") {
        game.server.Says(PacketWriter{177, 28}.u8(number).u8(level).u64(fee).text(owner, 13).u8(0));
    }
    void MakeCurrent(int number) { game.server.Says(PacketWriter{177, 24}.u8(number)); }
    // Opens the admission window and lets the player read it. Without Read a click on Pay would
    // come too early and send nothing, so a test that expects silence could pass for the wrong
    // reason.
    void OpenFor(int number) {
        game.server.Says(PacketWriter{177, 20}.u8(number));
        game.screen.Read();
    }
    // The frame after the click gives the windows a turn to act on it before the test looks at the
    // result.
    void Click(int window, const std::string& button, int number = 0) {
        game.screen.Click(window, button, number);
        game.screen.Frame();
    }
    // Hands over what was sent since the last call and forgets it. A test that doesn't care about
    // earlier packets calls it once to drop them.
    std::vector<PacketWriter> Heard() { return game.server.Heard(); }
};

// Entering and extending share the way hours are chosen. Less can't go below 1, and More starts
// again at 1 after 12: of 14 clicks, 11 lead to 12, the next to 1 and the last two to 3. Three
// hours at 3000 make 9000.
TEST_F(TrainingCentreTest, AGuestPaysForHours) {
    Describe(7, 2, 3000);
    game.server.Says(PacketWriter{177, 20}.u8(6));
    EXPECT_FALSE(windows.IsShown(UxPTCAdmissionUI)) << "nobody knows that one";
    for (const auto& [opens, window] :
         {std::pair{20, UxPTCAdmissionUI + 0}, {46, UxPTC_TimeExtend_Entry + 0}}) {
        game.server.Says(PacketWriter{177, opens}.u8(7));
        ASSERT_TRUE(windows.IsShown(window));
        game.screen.Read();
        Click(window, "Less");
        for (int i = 0; i < 14; ++i) Click(window, "More");
        Click(window, "Pay");
        EXPECT_FALSE(windows.IsShown(window));
        PacketWriter paid{177, opens == 20 ? 3 : 47};
        paid.u8(7);
        // Only the packet for entering has a zero between the number of the centre and the hours;
        // the one for more time goes without it.
        if (opens == 20) paid.u8(0);
        EXPECT_THAT(Heard(), ElementsAre(paid.u8(3).u64(9000)));
    }
}

// When a guest's time is over, the server asks for more while he is still fighting with one click after the other.
TEST_F(TrainingCentreTest, AClickIntoTheWorldPaysForNothing) {
    Describe(7, 2, 3000);
    game.screen.Click({300, 425});
    // The window opens 300 ms after a click into the world, and Pay is pressed 200 ms later, still
    // within the protected moment. The click is lost but the window stays, so the same click sends
    // one packet after Read.
    game.screen.Frame(300);
    game.server.Says(PacketWriter{177, 46}.u8(7));
    game.screen.Frame(200);
    Click(UxPTC_TimeExtend_Entry, "Pay");
    EXPECT_THAT(Heard(), IsEmpty());
    game.screen.Read();
    Click(UxPTC_TimeExtend_Entry, "Pay");
    EXPECT_EQ(Heard().size(), 1u);
}

// The first moment protects only the player's money.
TEST_F(TrainingCentreTest, HoursCanBeTypedAtOnce) {
    Describe(7, 2, 3000);
    game.server.Says(PacketWriter{177, 20}.u8(7));
    game.screen.Frame(300);
    // The point lies on the field for the hours. It is clicked 300 ms after the window opened and
    // both digits have to arrive: 12 hours at 3000 make 36'000.
    game.screen.Click(windows.GetWindow(UxPTCAdmissionUI)->area().origin() + Point{160, 335});
    game.screen.Type("12");
    game.screen.Frame();
    Click(UxPTCAdmissionUI, "Pay");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{177, 3}.u8(7).u8(0).u8(12).u64(36'000)));
}

TEST_F(TrainingCentreTest, NobodyPaysAFeeThatHasJustRisen) {
    Describe(7, 2, 3000);
    OpenFor(7);
    // The fee rises between reading and clicking. The click must send nothing and also close the
    // window, because a second click in the same place would otherwise agree to the new fee
    // unseen. Opened again, the window shows 990'000'000, and that may be paid.
    Describe(7, 2, 990'000'000);
    Click(UxPTCAdmissionUI, "Pay");
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_FALSE(game.ui.windows.IsShown(UxPTCAdmissionUI)) << "who clicks again would pay it";
    OpenFor(7);
    Click(UxPTCAdmissionUI, "Pay");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{177, 3}.u8(7).u8(0).u8(1).u64(990'000'000)));

    OpenFor(7);
    // The fee falls, is drawn once and rises to the old amount again. Comparing only with the fee
    // at opening would let this pass, but the player has seen 3000 in between.
    Describe(7, 2, 3000);
    game.screen.Frame();
    Describe(7, 2, 990'000'000);
    Click(UxPTCAdmissionUI, "Pay");
    EXPECT_THAT(Heard(), IsEmpty()) << "the player has read a lower fee meanwhile";

    Describe(5, 1, 10);
    OpenFor(7);
    // The window was opened for 7 while the current centre changes to 5. Paying must follow
    // neither of them blindly, so nothing goes out.
    MakeCurrent(5);
    Click(UxPTCAdmissionUI, "Pay");
    EXPECT_THAT(Heard(), IsEmpty()) << "this isn't the centre that the player wants to enter";

    // This packet ends after the number, so centre 9 is known while its fee isn't. The first fee
    // that arrives isn't a rise, and the player may pay it once it has been drawn.
    game.server.Says(PacketWriter{177, 1}.u8(9));
    OpenFor(9);
    Describe(9, 1, 10);
    game.screen.Frame();
    Click(UxPTCAdmissionUI, "Pay");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{177, 3}.u8(9).u8(0).u8(1).u64(10)))
        << "the server has only told the fee late";

    // The counterpart of the case before: a fee of 0 that was really told counts as a fee, so a
    // later amount is a rise and blocks the payment. An unknown fee and a fee of 0 must therefore
    // stay distinguishable.
    Describe(8, 1, 0);
    OpenFor(8);
    Describe(8, 1, 990'000'000);
    game.screen.Frame();
    Click(UxPTCAdmissionUI, "Pay");
    EXPECT_THAT(Heard(), IsEmpty()) << "the centre was free of charge";
}

TEST_F(TrainingCentreTest, TypedHoursBecomePossibleWhenTheyAreTaken) {
    Describe(1, 1, 10);
    // Hours are brought into the range 1 to 12 when Pay takes them, not refused: "0" becomes 1 and
    // "15" becomes 12, which costs 12 * 10 = 120. The price has to be computed from the corrected
    // hours.
    for (const auto& [typed, hours] : {std::pair{"0", 1}, {"12", 12}, {"15", 12}, {"7", 7}}) {
        OpenFor(1);
        game.screen.Frame();
        game.screen.Click(windows.GetWindow(UxPTCAdmissionUI)->area().origin() + Point{160, 335});
        game.screen.Type(typed);
        Click(UxPTCAdmissionUI, "Pay");
        EXPECT_THAT(Heard(), ElementsAre(PacketWriter{177, 3}.u8(1).u8(0).u8(hours).u64(10u * hours)));
    }
}

TEST_F(TrainingCentreTest, EveryCentreCanBeReachedOnTheBoard) {
    // The numbers run from 3 to 3 + 2 * 32 = 67. The gaps show whether the board sends the number
    // of a centre or merely its position in the list.
    for (int i = 0; i < 33; ++i) Describe(3 + 2 * i, 1, 5); // numbers with gaps
    // With argument 1 the service asks for the board; without an argument the same service leads
    // to the auction, as WhoeverBidsMostPays shows.
    game.services.Serve(NpcService::TrainingCentre, {.argument = 1});
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{177, 26}));
    game.screen.Frame();
    const Point corner = windows.GetWindow(UxPTCMemoBoard)->area().origin();
    game.screen.Wheel(corner + Point{100, 200}, -1);
    game.screen.Frame();
    // Rows start 67 pixels below the corner and are 20 high, so this is 5 pixels into the
    // sixteenth visible row. After scrolling, the last of the 33 centres stands there alone on the
    // left, and the right half must not choose anything.
    game.screen.Click(corner + Point{400, 67 + 15 * 20 + 5});
    Click(UxPTCMemoBoard, "Ask");
    EXPECT_THAT(Heard(), IsEmpty()) << "beside the last one is nothing";
    game.screen.Click(corner + Point{100, 67 + 15 * 20 + 5});
    Click(UxPTCMemoBoard, "Ask");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{177, 25}.u8(67)));
}

// Each question from the server needs exactly one answer, however it ends: by yes, by no, by a
// change of zone or by leaving the game. The last part covers silence and a second question.
TEST_F(TrainingCentreTest, WhoeverAsksAlwaysGetsAnAnswer) {
    const PacketWriter buys = PacketWriter{177, 38}.text("Li", 13).u64(30'000'000),
                       sells = PacketWriter{177, 40}.u8(4).u64(20'000'000),
                       invites = PacketWriter{177, 35}.u8(9).text("Li", 13);
    const struct {
        PacketWriter asks, yes, no;
    } cases[] = {{buys, PacketWriter{177, 39}.u32(1), PacketWriter{177, 39}.u32(0)},
                 {sells, PacketWriter{177, 41}.u8(4).u32(1), PacketWriter{177, 41}.u8(4).u32(0)},
                 {invites, PacketWriter{177, 36}.u8(9).u8(1), PacketWriter{177, 36}.u8(9).u8(0)}};
    // The long frame gets the previous question out of the way before the next one comes. Nothing
    // may be sent while the player is still deciding.
    const auto asked = [&](const PacketWriter& packet) {
        game.screen.Frame(100'000);
        game.server.Says(packet);
        EXPECT_TRUE(windows.IsShown(UxPTC_Trade));
        EXPECT_THAT(Heard(), IsEmpty());
    };
    for (const auto& [asks, yes, no] : cases) {
        asked(asks);
        game.screen.Answer(UxPTC_Trade, true);
        EXPECT_THAT(Heard(), ElementsAre(yes));
        asked(asks);
        game.screen.Answer(UxPTC_Trade, false);
        EXPECT_THAT(Heard(), ElementsAre(no));
        asked(asks);
        game.world.OnArrived();
        EXPECT_THAT(Heard(), ElementsAre(no)) << "the hero leaves the zone";
        asked(asks);
        // The refusal has to be sent as part of the reset itself, for no frame follows before the
        // check.
        reset_game_state(game.places.reset);
        EXPECT_THAT(Heard(), ElementsAre(no)) << "the player leaves the game";
    }
    asked(sells);
    // An offer to sell is refused by itself within 11 seconds, whereas the offer to buy below is
    // still open after 60.
    for (int second = 0; second < 11; ++second) game.screen.Frame(1000);
    EXPECT_THAT(Heard(), ElementsAre(cases[1].no));
    asked(buys);
    for (int second = 0; second < 60; ++second) game.screen.Frame(1000);
    EXPECT_THAT(Heard(), IsEmpty()) << "who buys is patient";
    // The question of the buyer is still on the screen, so the invitation is turned down at once
    // instead of replacing it.
    game.server.Says(invites);
    EXPECT_THAT(Heard(), ElementsAre(cases[2].no)) << "the player is busy";
}

// Of the three reported entries, 2 and 9 lie in zone 30 and are sent back on departure with their
// last byte, 40 + 2 = 42 and 40 + 9 = 49. Number 5 belongs to zone 31 and stays out.
TEST_F(TrainingCentreTest, TheServerHearsWhatLiesWhereTheHeroGoes) {
    for (const auto& [number, zone] : {std::pair{2, 30}, {5, 31}, {9, 30}})
        game.server.Says(PacketWriter{177, 30}.u8(number).u16(zone).u8(40 + number));
    // A centre that is known but was never given a zone must not be reported either.
    Describe(1, 1, 1);
    game.inhabitants.travel.OnDeparture(30);
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{177, 29}.u8(2).u16(30).u8(42),
                                     PacketWriter{177, 29}.u8(9).u16(30).u8(49)));
}

TEST_F(TrainingCentreTest, TheEffectForAllIsUsedInTheCurrentCentre) {
    Describe(3, 1, 1);
    Describe(8, 1, 1);
    // Two centres are known, so the 8 in the answer can only come from the choice of the current
    // one, not from the first in the book.
    MakeCurrent(8);
    game.server.Says(PacketWriter{177, 42}.u8(0).u8(1).u8(0));
    Click(UxPTC_ThreeFlowerEffect, "Use");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{177, 43}.u8(8)));
    // The use is confirmed twice, and the count must still end at 0 instead of running below it.
    for (int i = 0; i < 2; ++i) game.server.Says(PacketWriter{177, 44}.u8(8).u8(0));
    EXPECT_EQ(centres.book.Find(8)->flowers, 0);
    Click(UxPTC_ThreeFlowerEffect, "Use");
    EXPECT_THAT(Heard(), IsEmpty()) << "it still lasts";
    game.server.Says(PacketWriter{177, 45}.u8(8));
    EXPECT_FALSE(centres.book.Find(8)->blooms);
}

// The owner.

TEST_F(TrainingCentreTest, APictureWaitsForThePermissionAndComesBackAsItWent) {
    Describe(4, 1, 1);
    MakeCurrent(4);
    ByteWriter file; // 16 x 16 pixels of 24 bits; each row has another shade of blue
    // A bitmap header of 14 + 40 = 54 bytes, after which the pixels begin. The negative height
    // puts the top row first, and a row of 16 * 3 = 48 bytes needs no padding as it is a multiple
    // of 4.
    file.u16(0x4D42).zeros(8).u32(54).u32(40).i32(16).i32(-16).u16(1).u16(24).zeros(24);
    for (int i = 0; i < 256; ++i) file.u8(static_cast<std::uint8_t>(i / 16 * 16)).u8(255).u8(0);
    const auto path = game.files.place.path() / "Sign.BMP";
    WriteWholeFile(path, file.data());

    windows.ShowWindow(1, UxPTCTitleSetupUI);
    Click(UxPTCTitleSetupUI, "Choose");
    // Field 91 holds the path and field 90 the title. A path that can't be opened has to leave the
    // window open, so the player can correct it.
    game.ui.edits[91].SetText("/nowhere/a.bmp");
    Click(UxPTCTitleRegImageUI, "Ok");
    EXPECT_TRUE(windows.IsShown(UxPTCTitleRegImageUI)) << "there is no such file";
    game.ui.edits[91].SetText(FromUtf8(path.string()));
    Click(UxPTCTitleRegImageUI, "Ok");
    ASSERT_TRUE(windows.IsShown(UxPTCTitleSetupUI));
    EXPECT_EQ(game.option.DoorplatePath, path.string());
    game.ui.edits[90].SetText("Come in");
    Click(UxPTCTitleSetupUI, "Confirm");
    // Confirm sends the title and a request, but no piece of the picture yet. The pieces wait
    // until packet 15 brings the permission.
    EXPECT_THAT(Heard(),
                ElementsAre(PacketWriter{177, 7}.u8(4).chars("Come in", 120), PacketWriter{177, 14}.u8(4)));
    Click(UxPTCTitleSetupUI, "Close");
    game.server.Says(PacketWriter{177, 8}.u32(0));
    EXPECT_EQ(centres.book.Find(4)->title, "Come in");

    game.server.Says(PacketWriter{177, 15}.u32(0));
    const auto sent = Heard();
    ASSERT_EQ(sent.size(), 5u);
    EXPECT_EQ(sent[4], PacketWriter(177, 18).u8(4));
    const auto& mark = centres.book.Find(4)->mark;
    // Numbers of a million in the head of a piece must be turned down before a picture is made
    // from them.
    game.server.Says(PacketWriter{177, 16}.u8(4).u32(1'000'000).u32(1'000'000).u32(0));
    EXPECT_TRUE(mark.picture.empty());
    // The second piece alone must not start a picture. Afterwards all five packets are played in
    // order, and the last one, number 18, closes the transfer.
    game.server.Says(sent[1]);
    EXPECT_TRUE(mark.picture.empty()) << "it begins with its first piece";
    for (int i = 0; i < 5; ++i) game.server.Says(At(sent, i));
    EXPECT_TRUE(mark.complete);
    // Green left as 255 and comes back as 0xF8, so the low three bits of a colour are lost. The
    // blues are multiples of 16 and survive: row 15 has 240. Checking each row also shows that the
    // picture isn't upside down.
    for (int row = 0; row < 16; ++row)
        EXPECT_EQ(mark.picture.pixels->row<std::uint32_t>(row)[5],
                  0xFF00F800u | static_cast<unsigned>(row / 1 * 16 & 0xF8));
    // The permission is used up by one transfer, so a repeated one must not send the picture
    // again.
    game.server.Says(PacketWriter{177, 15}.u32(0));
    EXPECT_THAT(Heard(), IsEmpty()) << "nobody has asked again";
}

TEST_F(TrainingCentreTest, AFeeBelowTheLeastIsRaised) {
    Describe(4, 3, 70'000);
    MakeCurrent(4);
    windows.ShowWindow(1, UxPTCChargeSetupUI);
    auto& box = game.ui.edits[92];
    // The box counts in units of 10'000, so 70'000 reads "7". That is below the least fee of this
    // centre, but it is shown as it is until somebody confirms a new one.
    EXPECT_EQ(box.text(), "7");
    const auto type = [&](const char* fee) {
        box.SetText(fee);
        Click(UxPTCChargeSetupUI, "Confirm");
        return Heard();
    };
    // Zero isn't raised but ignored, while 2 becomes the least fee of 15. The box has to show the
    // raised value, so that the owner sees what was really asked for.
    EXPECT_THAT(type("0"), IsEmpty());
    EXPECT_THAT(type("2"), ElementsAre(PacketWriter{177, 9}.u8(4).u64(150'000)));
    EXPECT_EQ(box.text(), "15");
    EXPECT_THAT(type("20"), ElementsAre(PacketWriter{177, 9}.u8(4).u64(200'000)));
    // Two requests are open, and the answers come in the same order. The 5 in the refusal must not
    // reach the box; the accepted 210'000 does, as "21".
    game.server.Says(PacketWriter{177, 10}.u8(1).u64(5)); // the server has refused the first fee
    game.server.Says(PacketWriter{177, 10}.u8(0).u64(210'000));
    game.screen.Frame();
    EXPECT_EQ(box.text(), "21");
}

TEST_F(TrainingCentreTest, MoneyGoesIntoTheBoxAndOutOfIt) {
    game.server.Says(PacketWriter{177, 1}.u8(4).u8(3).u64(500).u64(0));
    MakeCurrent(4);
    game.world.own.gold = 80;
    windows.ShowWindow(1, UxPTCMoneyBoxSetupUI);
    Click(UxPTCMoneyBoxSetupUI, "PutIn");
    // The hero has 80, so the typed 95 is cut to 80. The byte before the amount is 1 for putting
    // in and 0 for taking out.
    game.screen.Type("95");
    Click(UxPTCMoneyBoxInOutUI, "Ok");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{177, 11}.u8(4).u8(1).u64(80)));
    game.server.Says(PacketWriter{177, 12}.u8(0).u64(580));
    EXPECT_EQ(centres.book.current()->balance, 580u);

    Click(UxPTCMoneyBoxSetupUI, "TakeOut");
    game.screen.Type("300");
    Click(UxPTCMoneyBoxInOutUI, "Ok");
    EXPECT_THAT(Heard(), IsEmpty()) << "the player has to confirm it";
    Click(UxPTCMoneyBoxCheckUI, "Ok");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{177, 11}.u8(4).u8(0).u64(300)));
    // A refusal carries an amount as well, here 0. It has to be ignored, or the balance would be
    // lost on the screen.
    game.server.Says(PacketWriter{177, 12}.u8(1).u64(0));
    EXPECT_EQ(centres.book.current()->balance, 580u) << "refused";
    EXPECT_TRUE(windows.IsShown(UxPTCMoneyBoxSetupUI));
}

TEST_F(TrainingCentreTest, CharmsKeepWithinTheirLimits) {
    for (int charm = 1; charm <= 6; ++charm)
        game.server.Says(
            PacketWriter{177, 2}.u8(charm).u8(2).u8(10 + charm).u8(1).u8(3).u64(100 * charm).u64(0));
    Describe(4, 3, 1);
    MakeCurrent(4);
    const auto buy = [&](int charm, int more) {
        // The first argument, 1 for other windows, names the charm here.
        windows.ShowWindow(charm, UxPTCSelCharmEffectUI);
        for (int i = 0; i < more; ++i) Click(UxPTCSelCharmEffectUI, "More0");
        Click(UxPTCSelCharmEffectUI, "Buy");
        return Heard();
    };
    // Starting at 2, nine clicks reach the limit of 11, which costs 11 * 100. A tenth click goes
    // back to 2 and costs 200.
    EXPECT_THAT(buy(1, 9), ElementsAre(PacketWriter{177, 5}.u8(4).u8(0).u8(1).u8(11).u8(1).u64(1100)));
    EXPECT_THAT(buy(1, 10), ElementsAre(PacketWriter{177, 5}.u8(4).u8(0).u8(1).u8(2).u8(1).u64(200)));
    // The limits and the price of the last charm come from different records.
    EXPECT_THAT(buy(5, 14), ElementsAre(PacketWriter{177, 5}.u8(4).u8(0).u8(5).u8(16).u8(1).u64(8000)));
    Describe(4, 9, 1);
    EXPECT_THAT(buy(5, 1), IsEmpty()) << "nobody sells it to such a centre";
}

// The question gives the price in tens of millions.
TEST(CentreForSaleTest, NobodyPaysMoreThanTheQuestionSays) {
    std::vector<std::string> words(55);
    // Entry 54 is the question. Reduced to its two values, it leaves the number as the thing that
    // changes in the picture.
    words[54] = "%s%d";
    TestGame game{{{464, words}}};
    // Never named again, but it has to live as long as the game runs, since it is what reacts to
    // packet 40.
    const TrainingCentre centres{game.tools};
    game.Start();
    // Returns a copy of the whole screen of 800 x 600 pixels. Comparing two copies tells whether
    // two prices are worded alike.
    const auto asks = [&game](std::uint64_t price) {
        for (int i = 0; i < 2; ++i) game.screen.Frame(100'000); // the last question closes and is forgotten
        game.server.Says(PacketWriter{177, 40}.u8(1).u64(price));
        game.screen.Frame();
        constexpr std::size_t size = std::size_t{800} * 600;
        const auto* drawn = game.screen.picture.pixels<std::uint32_t>();
        return std::vector(drawn, drawn + size);
    };
    const auto two = asks(20'000'000);
    // 19'999'999 must read as 2 like 20'000'000; cut down to 1 it would promise the player a lower
    // price than he pays. The last check proves that a different number is visible at all.
    EXPECT_TRUE(asks(19'999'999) == two);
    EXPECT_FALSE(asks(10'000'000) == two);
}

TEST_F(TrainingCentreTest, WhoIsShownOutIsTheOneWhoWasMeant) {
    Describe(4, 3, 1);
    MakeCurrent(4);
    // Packet 31 starts the list anew and each packet 33 adds one member, so a second call replaces
    // the first list.
    const auto list = [&](std::initializer_list<int> members) {
        game.server.Says(PacketWriter{177, 31}.u8(4).u8(1).u8(9).u8(0).u8(9));
        for (const int member : members)
            game.server.Says(PacketWriter{177, 33}.u8(4).u32(member).text("M", 13));
    };
    windows.ShowWindow(1, UxPTCChargeSetupUI);
    Click(UxPTCChargeSetupUI, "Members");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{177, 32}.u8(4)));
    list({70, 71});
    game.screen.Frame();
    game.screen.Frame();
    // Rows start at 172 and are 18 high, so this is the second row, member 71.
    game.screen.Click(windows.GetWindow(UxPTCMembership)->area().origin() + Point{200, 172 + 18 + 5});
    // The list is replaced while the question is open. The answer has to carry the member chosen
    // by the click.
    list({72, 71, 73});
    game.screen.Answer(GameMessageBox, true);
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{177, 37}.u8(4).u32(71)));
    game.ui.edits[94].SetText("Mei");
    Click(UxPTCMembership, "Invite");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{177, 34}.u8(4).name("Mei").u8(0)));
    Click(UxPTCMembership, "Close");
    EXPECT_TRUE(windows.IsShown(UxPTCChargeSetupUI));
}

// The question that follows the click doesn't name the member.
TEST_F(TrainingCentreTest, AMemberWhoHasJustMovedUpIsntShownOut) {
    Describe(4, 3, 1);
    MakeCurrent(4);
    const auto list = [&](std::initializer_list<int> members) {
        game.server.Says(PacketWriter{177, 31}.u8(4).upTo(11));
        for (const int member : members)
            game.server.Says(PacketWriter{177, 33}.u8(4).u32(member).text("M", 13));
        game.screen.Frame();
    };
    windows.ShowWindow(1, UxPTCMembership);
    list({70, 71});
    game.screen.Read();
    const Point first = windows.GetWindow(UxPTCMembership)->area().origin() + Point{200, 172 + 5};
    // Member 70 is gone and 71 has moved into the first row. A click right after that was probably
    // aimed at 70, so it must not even raise the question; after Read it counts again.
    list({71});
    game.screen.Click(first);
    EXPECT_FALSE(windows.IsShown(GameMessageBox));
    game.screen.Read();
    // Repeating the list, adding 72 behind and removing it again all leave 71 in the first row.
    // None of this may start the protected moment anew, or a list that is sent often would block
    // the click.
    for (const auto& members : {std::initializer_list<int>{71}, {71, 72}, {71}}) {
        list(members);
        game.screen.Click(first);
        EXPECT_TRUE(windows.IsShown(GameMessageBox)) << "a list that only came once more has moved nobody";
        game.screen.Answer(GameMessageBox, false);
        game.screen.Read();
    }
}

// The auction.

TEST_F(TrainingCentreTest, WhoeverBidsMostPays) {
    Describe(2, 1, 1, "");
    game.world.own.gold = 100'000;
    game.services.Serve(NpcService::TrainingCentre, {});
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{176, 1}));
    // Packet 2 brings an entry and packet 3 ends the list. The click on the entry asks for its
    // details, and only the answer 5 opens the window that the rest of the test uses.
    const auto list = [&](int state) {
        game.server.Says(PacketWriter{176, 2}.u8(2).u8(0).u8(state).u8(5));
        game.server.Says({176, 3});
        game.screen.Frame();
        game.screen.Frame();
        game.screen.Click({60, 165});
        EXPECT_THAT(Heard(), ElementsAre(PacketWriter{176, 4}.u8(2)));
        game.server.Says(PacketWriter{176, 5}.u8(2).u8(0).u8(6).u16(0).name(""));
        EXPECT_TRUE(windows.IsShown(UxPTCAuctionInfoUI));
    };
    list(Centre::ForBids);
    game.screen.Frame();
    EXPECT_FALSE(windows.GetWindow(UxPTCAuctionInfoUI)->Button("Pay").shown);
    // The second click is ignored, as the answer is on its way.
    for (int i = 0; i < 2; ++i) Click(UxPTCAuctionInfoUI, "Bid");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{176, 6}.u8(2)));
    game.server.Says(PacketWriter{176, 7}.u64(50'000));
    const auto bid = [&](const char* amount) {
        game.ui.edits[95].SetText(amount);
        Click(UxPTCAuctionBuy, "Ok");
    };
    // The least bid is 50'000. Typing 4 means 40'000 and is refused at once; 11 means 110'000 and
    // passes here, but fails at the confirmation because the hero has 100'000.
    bid("4");
    EXPECT_EQ(game.TakeNotice(), "too little");
    bid("11");
    Click(UxPTCAuctionChecknPayment, "Ok");
    EXPECT_EQ(game.TakeNotice(), "too little") << "the hero has less money";
    EXPECT_THAT(Heard(), IsEmpty());
    // The confirmation stayed open after the refusal, so the same click works as soon as the gold
    // suffices. An amount equal to the gold is enough.
    game.world.own.gold = 110'000;
    Click(UxPTCAuctionChecknPayment, "Ok");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{176, 8}.u8(2).u64(110'000)));

    list(Centre::ToBePaid);
    Click(UxPTCAuctionInfoUI, "Pay");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{176, 9}.u8(2)));
    game.server.Says(PacketWriter{176, 10}.u64(110'000));
    Click(UxPTCAuctionChecknPayment, "Ok");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{176, 11}.u8(2)));

    game.server.Says(PacketWriter{176, 13}.u8(2));
    // Bidding and selling share field 95; 30 stands for 300'000.
    game.ui.edits[95].SetText("30");
    Click(UxPTCAuctionSellUI, "Ok");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{176, 14}.u8(2).u64(300'000)));
}

TEST_F(TrainingCentreTest, ABidIsForTheCentreThatWasMeant) {
    for (const int number : {2, 5}) Describe(number, 1, 1, "");
    game.world.own.gold = 200'000;
    MakeCurrent(5);
    centres.auction.SendPtcAuctionTenderRequest(); // the server never answers
    // The wait for an answer has to run out first, because a second request is ignored while one
    // is on its way.
    game.Pass(3000);
    MakeCurrent(2);
    centres.auction.SendPtcAuctionTenderRequest();
    game.server.Says(PacketWriter{176, 7}.u64(50'000));
    game.ui.edits[95].SetText("11");
    Click(UxPTCAuctionBuy, "Ok");
    Heard();
    // The answers 7 and 10 name no centre, so the bid belongs to the one that was current when the
    // request was sent. Changing the current centre before the confirmation must not redirect the
    // money.
    MakeCurrent(5);
    Click(UxPTCAuctionChecknPayment, "Ok");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{176, 8}.u8(2).u64(110'000)));

    MakeCurrent(2);
    centres.auction.SendPtcAuctionPayRequest();
    game.server.Says(PacketWriter{176, 10}.u64(110'000));
    Heard();
    MakeCurrent(5);
    Click(UxPTCAuctionChecknPayment, "Ok");
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{176, 11}.u8(2)));
}

TEST_F(TrainingCentreTest, EscapeClosesThePagesOfCentres) {
    Describe(2, 1, 1);
    MakeCurrent(2);
    // A page has to do both: report the key as used, so that nothing behind it reacts too, and
    // disappear.
    for (const int id : {UxPTCLevelSetupUI, UxPTCMembership, UxPTCMemoBoard, UxPTC_ThreeFlowerEffect,
                         UxPTC_TimeExtend_Entry}) {
        windows.ShowWindow(1, id);
        EXPECT_TRUE(game.places.escape.Offer(EscapePlace::TrainingCentre)) << id;
        EXPECT_FALSE(windows.IsShown(id)) << id;
    }
}

} // namespace
