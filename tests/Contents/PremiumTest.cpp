/*
 * Plays the server's side of a premium membership and checks what the client makes of it: the list
 * of benefits, the chosen blessings, the time left and the shop that takes members' points. The
 * fixture sends a grade's values, the licence and the chosen blessings as separate packets, and
 * benefits appear once the values and a matching licence are there. Heard() hands over what the
 * client has sent and empties the record, so an expectation covers the packets since the call
 * before it.
 */
#include "Premium/Premium.h"
#include "Play/MainBar/MainBar.h"
#include "Premium/PremiumPages.h"
#include "Shop/Shopping.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using namespace BenefitKind;

struct PremiumTest : testing::Test {
    // Text 493 names the grades from the best down: grade 1 is Platinum, grade 3 is Gold.
    TestGame game{{{489, {"%d blessings", "%d%%", "More experience", "", "", "", "", "", "%s"}},
                   {490, {"Jade ring", "Gold ring"}},
                   {492, {"", "", "%s: %d%%"}},
                   {493, {"Platinum", "Premium", "Gold"}}}};
    MainBar bar{game.tools};
    Shopping shopping{game.tools};
    Premium premium{game.tools, shopping};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override {
        game.Start();
        enter_world(game.places.enter);
        game.server.Heard();
    }
    // Experience and blessings are derived from the grade, so a test can tell whose value it sees:
    // experience is 100 / grade, thus 100, 50 or 33, and the first blessing of grade 1 is 1 * 10 +
    // 1 = 11. The grade must not be 0 because of the division. A ring of 0 means that the grade
    // has none.
    void Grade(int grade, int blessings, int ring) {
        PacketWriter data{179, 1};
        data.u8(static_cast<unsigned>(grade)).u32(0).u32(static_cast<unsigned>(blessings));
        for (unsigned i = 1; i <= Blessings; ++i) data.u32(i * 10 + static_cast<unsigned>(grade));
        data.u32(5).u32(static_cast<unsigned>(100 / grade)).u32(0).u32(1).u32(2);
        game.server.Says(data.u32(static_cast<unsigned>(ring)).u32(0).u32(0));
    }
    // Each upgrade has its own flag byte, set if its index is listed. The 700 points are what the
    // shop test spends.
    void Licence(int grade, int seconds, std::initializer_list<int> upgrades = {}) {
        PacketWriter licence{179, 2};
        licence.u8(static_cast<unsigned>(grade));
        for (int i = 0; i < Upgrades; ++i) licence.u8(std::ranges::count(upgrades, i) > 0);
        game.server.Says(licence.u32(static_cast<unsigned>(seconds)).u32(700));
    }
    // Null if the benefit isn't listed.
    const Benefit* Find(int kind) const {
        const auto found = std::ranges::find(premium.benefits(), kind, &Benefit::kind);
        return found == premium.benefits().end() ? nullptr : &*found;
    }
    void Choose(std::initializer_list<int> blessings) {
        PacketWriter chosen{179, 8};
        for (int i = 0; i < Blessings; ++i) chosen.u8(std::ranges::count(blessings, i) > 0);
        game.server.Says(chosen);
    }
    std::vector<int> chosen() const {
        std::vector<int> all;
        for (int i = 0; i < Blessings; ++i)
            if (premium.HasChosen(i)) all.push_back(i);
        return all;
    }
};

TEST_F(PremiumTest, AnUpgradeBringsWhatABetterGradeHas) {
    Grade(1, 7, 2);
    Grade(3, 3, 0);
    Licence(3, 60);
    EXPECT_EQ(Find(Ring), nullptr);
    EXPECT_EQ(Find(Experience)->Title(game.texts), "$1More experience");
    EXPECT_EQ(Find(Experience)->Description(game.texts, 3), "Gold: 33%");
    // The upgraded benefits take the values of grade 1: experience 100 / 1, ring 2 and 7
    // blessings.
    Licence(3, 60, {1, 4, 6});
    ASSERT_NE(Find(Ring), nullptr);
    EXPECT_EQ(Find(Ring)->Title(game.texts), "$5Gold ring");
    EXPECT_EQ(Find(Experience)->Description(game.texts, 3), "Platinum: 100%");
    EXPECT_EQ(Find(ChosenBlessings)->value, 7U);
    EXPECT_EQ(premium.BlessingData()->blessings[0], 11U) << "the better grade's blessings come with it";
    // Grade 2 was never sent, so experience stays at 100 / 3 = 33.
    Licence(3, 60, {0, 3});
    EXPECT_EQ(Find(Experience)->value, 33U) << "the second grade isn't known";
    EXPECT_EQ(premium.BlessingData(), nullptr);
}

TEST_F(PremiumTest, NoMoreBlessingsThanTheGradeAllows) {
    Choose({0, 1, 2});
    EXPECT_THAT(chosen(), IsEmpty()) << "nothing is known of them yet";
    Grade(2, 3, 0);
    Licence(2, 60);
    // Four are flagged but grade 2 allows three, so the last one, 7, is dropped.
    Choose({1, 4, 6, 7});
    EXPECT_THAT(chosen(), ElementsAre(1, 4, 6));
    premium.Toggle(0);
    EXPECT_THAT(chosen(), ElementsAre(1, 4, 6));
    premium.ShowPage(1);
    premium.ShowPage(0);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{179, 7}));
    premium.Toggle(0);
    EXPECT_THAT(chosen(), ElementsAre(1, 4, 6)) << "they are still counted";
    // Giving up 4 makes room for 0, which leaves 0, 1 and 6 in the packet.
    premium.Toggle(4);
    premium.Toggle(0);
    premium.SendBlessings();
    EXPECT_THAT(game.server.Heard(),
                ElementsAre(PacketWriter{179, 3}.u8(1).u8(1).u8(0).u8(0).u8(0).u8(0).u8(1).upTo(17)));
}

TEST_F(PremiumTest, OnlyTheServerEndsTheMembership) {
    EXPECT_TRUE(game.world.ask.isMember()) << "nobody knows yet, so the costume stays on";
    EXPECT_FALSE(premium.IsMember());
    Grade(2, 3, 0);
    Licence(2, 3600);
    EXPECT_EQ(premium.TimeLeft(), "1");
    // One second later 3599 are left, which is 59 full minutes.
    game.Frame(1000);
    EXPECT_EQ(premium.TimeLeft(), "0(59 min)");
    // The clock stops at zero, and running out alone doesn't end the membership.
    game.Frame(3'600'000);
    EXPECT_EQ(premium.TimeLeft(), "0(00 min)");
    EXPECT_TRUE(game.world.ask.isMember());

    premium.ShowPage(0);
    ASSERT_TRUE(windows.IsShown(PremiumMainInfoUI::Id));
    game.world.hero().animation.avatar = 1;
    Licence(2, 0);
    // Two frames show that the packet goes out once and isn't repeated.
    game.screen.Frame();
    game.screen.Frame(1000);
    EXPECT_THAT(game.server.Heard(), testing::Contains(PacketWriter{179, 4}.u8(0)).Times(1));
    EXPECT_FALSE(windows.IsShown(PremiumMainInfoUI::Id));
    EXPECT_FALSE(game.world.ask.isMember());
    premium.ShowPage(0);
    EXPECT_FALSE(windows.IsShown(PremiumMainInfoUI::Id));
}

TEST_F(PremiumTest, AnotherAccountsHeroKeepsTheCostumeUntilTheServerSpeaks) {
    Licence(0, 0);
    EXPECT_FALSE(game.world.ask.isMember());
    // The reset forgets the refusal, and not knowing counts as being a member.
    game.places.reset.Run(ResetStretch::PlayersKnowledge);
    EXPECT_TRUE(game.world.ask.isMember());
}

TEST_F(PremiumTest, TheMarketOfMembersTakesTheirPoints) {
    constexpr int page = 55, list = 56;
    Licence(2, 60); // 700 points
    const auto shop = windows.GetWindow(WindowId::Shop);
    shop->message = 3;
    ASSERT_TRUE(windows.ShowWindow(page, WindowId::Shop));
    shopping.AskWhatThereIs();
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{140, 1}.u16(0).u8(3).u8(0)));
    game.server.Says(PacketWriter{140, 2}.u32(30003).u8(3).u8(0).u32(300).upTo(60));
    game.server.Says({140, 3});
    EXPECT_EQ(shop->mode(), list);
    game.world.own.own_max_weight = 100;
    // Five are wanted, but 700 / 300 pays for two, and two are what the order names.
    shopping.SetCount(0, 5);
    EXPECT_EQ(shopping.goods().at(0).unitsChosen, 2) << "for 700 points";
    shopping.ConfirmBasket(list);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{140, 66}.u16(0).u32(30003).u8(3).u32(2).u8(0)));
}

TEST_F(PremiumTest, AnUnknownGradeIsNone) {
    Grade(2, 3, 0);
    // The grade is out of range, so the known values of grade 2 don't help.
    Licence(200, 60);
    EXPECT_FALSE(premium.IsMember());
    EXPECT_THAT(premium.benefits(), IsEmpty());
    Licence(2, 60);
    EXPECT_FALSE(premium.benefits().empty());
    premium.ShowPage(0);
    // Grade 0 withdraws everything at once: the benefits, the open page and the membership.
    game.server.Says(PacketWriter{179, 1}.u8(0));
    EXPECT_THAT(premium.benefits(), IsEmpty());
    EXPECT_FALSE(windows.IsShown(PremiumMainInfoUI::Id));
    EXPECT_FALSE(premium.IsMember());
}

} // namespace
