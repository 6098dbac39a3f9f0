/*
 * Plays conversations with NPCs in a simulated world and checks the packets sent and the windows
 * shown. Running the reached hook starts a talk: the hero greets with 85/2, the server lists
 * quests with 85/101, and the menu opens once 85/102 has ended the list. A service row ends in a
 * handler that the fixture has registered, a quest row goes back to the server as 85/3. The last
 * test needs no game and checks FindOffer alone.
 */
#include "Talk/Talk.h"
#include "Play/Items/ShopFrontWin.h"
#include "Talk/NpcMenu.h"
#include "Talk/ServiceTable.h"
#include "TestScreen/HeroWorld.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// These pictures are matched with the first number of the questMenus rows. A person's further rows
// add 10'000 each, so 9 and 10'009 both belong to Smith.
constexpr std::uint32_t Smith = 9, Guide = 1, Keeper = 3, Stranger = 5555;

// The order of the members matters. Talk takes the tools of game, so game is built first; hooks is
// destroyed first, while served, which its handlers write to, still exists.
struct TalkTest : testing::Test {
    HeroWorld game{0, {16, 21}};
    Talk talk{game.tools};
    std::vector<NpcCall> served;
    std::vector<Hook> hooks;

    void SetUp() override {
        game.data.profile.questMenus = {
            {9, 0, 0, "Buy"}, {10'009, 0, 0, "Forge"}, {20'009, 7, 0, "Only for seven"}, {3, 0, 0, "Store"}};
        game.data.profile.teleportTexts = {{4, 0, "Village"}, {7, 500, "Forest"}};
        // Each handler only records the call, so a test can read from served which choice and
        // picture arrived.
        for (const auto service : {NpcService::Shop, NpcService::Crafting, NpcService::Storage})
            hooks.push_back(
                game.services.Provide(service, [this](const NpcCall& call) { served.push_back(call); }));
        game.Start();
        // Button 451 starts out visible, because later tests read from its live() whether a talk
        // has switched it off.
        game.ui.table.set_button(451, {.size = {9, 9}});
        game.ui.table.show_button(451, true);
    }

    // Puts a person with this picture beside the hero.
    std::uint32_t Meet(std::uint32_t picture, bool quests = false) {
        // Reach looks up the same number, so the two have to change together.
        constexpr std::uint32_t id = 5001;
        game.server.Says(HeroWorld::Npc(id, static_cast<int>(picture), false, {17, 21}));
        // Characters are found by the id with NpcBit set, while the packets carry the bare 5001.
        char_type* npc = game.world.characters.find_char_index(id | NpcBit);
        // Picture and quests have to be in place before Reach, which starts the talk with this
        // character.
        npc->identity.pos = picture;
        npc->identity.agi = quests;
        Reach();
        return id;
    }
    // Runs the hook for an arrival at 5001 without any walking, then plays a frame. The character
    // must exist, since the result of the search is dereferenced at once.
    void Reach() {
        game.places.reached.Run(ReachedPlace::Npc, *game.world.characters.find_char_index(5001 | NpcBit));
        game.Frame();
    }
    void ListEnds() {
        game.server.Says({85, 102});
        game.Frame();
    }
    // The number is what the hero sends back in 85/3 when this row is clicked.
    static PacketWriter Quest(std::uint32_t number, const char* text) {
        return PacketWriter{85, 101}.u32(number).chars(text, 20);
    }
    bool MenuIsOpen() { return game.ui.windows.GetWindow(NpcMenu::Id) != nullptr; }
    // Rows count from 0 and are 16 high, and the 8 aims at the middle: row 2 is clicked 8 + 32 =
    // 40 below the menu's top. A failed ASSERT_TRUE leaves only this helper, and the calling test
    // goes on.
    void ClickRow(int row) {
        const auto menu = game.ui.windows.GetWindow(NpcMenu::Id);
        ASSERT_TRUE(menu);
        game.screen.Click(menu->area().origin() + Point{10, 8 + 16 * row});
    }
};

TEST_F(TalkTest, APersonsServicesStandBeforeTheQuests) {
    Meet(Smith);
    // Heard hands over what was sent since the last call and forgets it, so each check sees only
    // the newest packets.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{85, 2}.u32(5001)));
    Reach();
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "the conversation goes on";
    game.server.Says(Quest(454, "A wolf"));
    ListEnds();
    ASSERT_TRUE(MenuIsOpen());
    // Reaching her again with the menu open must neither greet her anew nor disturb the rows; the
    // check after the click would show a second 85/2.
    Reach();
    // Buy is row 0 and Forge row 1, so the quest is row 2. The entry 20'009 with its 7 gets no row
    // here.
    ClickRow(2);
    EXPECT_FALSE(MenuIsOpen());
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{85, 3}.u32(454)));

    Reach();
    ListEnds();
    // Without quests row 1 is still Forge. The handler receives choice 2, because choices count
    // from 1.
    ClickRow(1);
    ASSERT_EQ(served.size(), 1u);
    EXPECT_EQ(served[0].choice, 2);
    EXPECT_EQ(served[0].picture, Smith);
}

TEST_F(TalkTest, EscapeLeavesTheMenuAndTheServerHearsOfIt) {
    Meet(Keeper);
    ListEnds();
    game.server.Heard();
    game.screen.Press(Key::Escape);
    EXPECT_FALSE(MenuIsOpen());
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{85, 1}));
    // A list that was under way when the player pressed Escape must not bring the menu back.
    game.server.Says(Quest(1, "Too late"));
    ListEnds();
    EXPECT_FALSE(MenuIsOpen());
}

TEST_F(TalkTest, MenusHaveTenRowsAndEveryoneMayVanish) {
    Meet(Smith);
    // Thirty quests and Smith's two services would make 32 rows. The menu stops at ten, which
    // gives a height of 10 * 16 + 2 = 162.
    for (int quest = 0; quest < 30; ++quest) game.server.Says(Quest(100, "Again"));
    ListEnds();
    ASSERT_TRUE(MenuIsOpen());
    EXPECT_EQ(game.ui.windows.GetWindow(NpcMenu::Id)->area().height(), 10 * 16 + 2);
    game.server.Says({85, 122});
    EXPECT_FALSE(MenuIsOpen());

    Reach();
    // The character disappears between the greeting and the end of the list, so the menu has
    // nobody to belong to when it is due.
    game.world.characters.reset_char(*game.world.characters.find_char_index(5001 | NpcBit));
    ListEnds();
    EXPECT_FALSE(MenuIsOpen()) << "nobody is there to talk to";
}

// A menu doesn't say whose it is.
TEST_F(TalkTest, OnASlowLineTheSecondPersonIsAskedWhenTheFirstHasAnswered) {
    constexpr std::uint32_t other = 5002;
    const auto reachOther = [this] {
        game.places.reached.Run(ReachedPlace::Npc, *game.world.characters.find_char_index(other | NpcBit));
        game.Frame();
    };
    game.server.Says(HeroWorld::Npc(other, Keeper, false, {16, 22}));
    game.world.characters.find_char_index(other | NpcBit)->identity.pos = Keeper;
    Meet(Smith);
    reachOther();
    // The second greeting is held back while the first list is outstanding, as neither 85/101 nor
    // 85/102 carries a person's id.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{85, 2}.u32(5001)));
    game.server.Says(Quest(454, "A wolf"));
    ListEnds();
    // The first list is complete but is dropped, because the hero has turned to somebody else. Its
    // end releases the waiting greeting.
    EXPECT_FALSE(MenuIsOpen());
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{85, 2}.u32(other)));
    ListEnds();
    ASSERT_TRUE(MenuIsOpen());
    EXPECT_EQ(game.ui.windows.GetWindow(NpcMenu::Id)->area().height(), 16 + 2) << "only what she offers";

    Reach();
    reachOther();
    game.server.Heard();
    game.Play(130); // the first one is silent
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{85, 2}.u32(other)));
    // After the silence this list could come from either person. It is dropped and 5002 is asked a
    // second time; only the next list opens her menu, with the single row Store and a height of
    // 18.
    game.server.Says(Quest(454, "A wolf"));
    ListEnds();
    EXPECT_FALSE(MenuIsOpen()) << "that was his answer";
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{85, 2}.u32(other)))
        << "but it may also have been hers, if his was lost";
    ListEnds();
    ASSERT_TRUE(MenuIsOpen());
    EXPECT_EQ(game.ui.windows.GetWindow(NpcMenu::Id)->area().height(), 16 + 2);
}

TEST_F(TalkTest, WhoeverDoesntAnswerCanBeAskedAgain) {
    const PacketWriter asks = PacketWriter{85, 2}.u32(Meet(Smith));
    // After 1900 a second greeting is still held back, after 2100 it goes out. The single packet
    // in the first check is the one from Meet.
    game.Pass(1900);
    Reach();
    EXPECT_THAT(game.server.Heard(), ElementsAre(asks)) << "the answer may still come";
    game.Pass(200);
    Reach();
    EXPECT_THAT(game.server.Heard(), ElementsAre(asks));
    // Two greetings can bring two answers. The second has to replace the first: Buy, Forge and one
    // wolf make 50, and a list that was appended to would be higher.
    for (int answer = 0; answer < 2; ++answer) {
        game.server.Says(Quest(454, "A wolf"));
        ListEnds();
        ASSERT_TRUE(MenuIsOpen());
        EXPECT_EQ(game.ui.windows.GetWindow(NpcMenu::Id)->area().height(), 3 * 16 + 2);
    }
}

TEST_F(TalkTest, WhoeverHasBegunToAnswerIsNotInterrupted) {
    Meet(Smith);
    game.server.Says(Quest(454, "A wolf"));
    // This is longer than the wait after which a silent person is greeted again, but a quest has
    // already arrived and has to be in the menu.
    game.Pass(2100);
    Reach();
    ListEnds();
    ASSERT_TRUE(MenuIsOpen());
    EXPECT_EQ(game.ui.windows.GetWindow(NpcMenu::Id)->area().height(), 3 * 16 + 2);
}

TEST_F(TalkTest, TheMenuOfSomebodyWhoHasGoneCloses) {
    Meet(Smith);
    ListEnds();
    ASSERT_TRUE(MenuIsOpen());
    game.world.characters.reset_char(*game.world.characters.find_char_index(5001 | NpcBit));
    game.Frame();
    EXPECT_FALSE(MenuIsOpen());
}

TEST_F(TalkTest, TheTalkEndsWhenTheHeroSetsOut) {
    // A bare window under this id is enough to show that the end of the talk also closes what was
    // opened beside it.
    const auto party = std::make_shared<window>(game.ui, WindowData{.id = WindowId::PartySystem});
    game.ui.windows.AddWindow(party);
    Meet(Guide);
    game.ui.windows.ShowWindow(1, WindowId::PartySystem);
    // The guide's travel window opens on arrival, without a list from the server.
    const auto travel = game.ui.windows.GetWindow(WindowId::Teleport);
    ASSERT_TRUE(travel->IsOpenFlag());
    const auto& information = *game.ui.table.at(451);
    EXPECT_FALSE(information.live());
    EXPECT_TRUE(game.screen.Press(Point{600, 300})) << "no click reaches the world";
    game.screen.Release({600, 300});

    game.server.Heard();
    // The hero stands at {16, 21}, so this click sends him four fields away, and Play gives him
    // time to set out.
    game.Click({16, 25});
    game.Play(30);
    EXPECT_FALSE(travel->IsOpenFlag());
    EXPECT_FALSE(party->IsOpenFlag());
    EXPECT_TRUE(information.live());

    Meet(Guide);
    ASSERT_TRUE(travel->IsOpenFlag());
    game.services.OnLeave(); // a game fills the screen
    EXPECT_FALSE(travel->IsOpenFlag());
}

// The server may answer the hero's greeting with a window in place of a menu.
TEST_F(TalkTest, WhatTheServerOpensClosesWhenTheHeroLeaves) {
    Meet(Smith);
    // The packet names the window and the 1 opens it. Smith has no travel window of his own, yet
    // this one counts as part of his talk.
    game.server.Says(PacketWriter{175, 1}.u16(WindowId::Teleport).u16(1).u32(0));
    const auto travel = game.ui.windows.GetWindow(WindowId::Teleport);
    ASSERT_TRUE(travel->IsOpenFlag());
    game.Click({16, 25});
    game.Play(30);
    EXPECT_FALSE(travel->IsOpenFlag());
}

TEST_F(TalkTest, TheBagStaysAsItIsWhileACharmIsChosen) {
    // Offers a press straight to the TrainingDialogue place and returns whether it was taken
    // there.
    const auto holds = [this] {
        return game.places.leftPress.Offer(LeftPressPlace::TrainingDialogue,
                                           {.kind = MouseInput::Kind::Press, .at = {600, 300}});
    };
    game.ui.windows.AddWindow(
        std::make_shared<window>(game.ui, WindowData{.id = WindowId::CharmsEffectManagementUI}));
    game.ui.windows.ShowWindow(1, WindowId::CharmsEffectManagementUI);
    // The open window alone holds nothing back; a conversation has to be going on as well.
    EXPECT_FALSE(holds()) << "nobody talks to the hero";
    Meet(Keeper);
    EXPECT_TRUE(holds());
}

TEST_F(TalkTest, TravelsToTheChosenPlace) {
    Meet(Guide);
    game.screen.Frame();
    game.screen.Click(WindowId::Teleport, "Ok");
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "nothing is chosen yet";
    // The 18 leads one row down, to Forest, whose number 7 then goes out in 97/2.
    game.screen.Click({100, 114 + 18 + 9});
    game.screen.Frame();
    game.screen.Click(WindowId::Teleport, "Ok");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{97, 2}.u8(7)));
    EXPECT_FALSE(game.ui.windows.GetWindow(WindowId::Teleport)->IsOpenFlag());
    game.server.Says({85, 250});
    EXPECT_TRUE(game.ui.windows.GetWindow(WindowId::Teleport)->IsOpenFlag());
}

TEST_F(TalkTest, WhatNeedsAYesIsAskedFirst) {
    const auto hero = game.world.hero().identity.serial;
    // The npc is 300 in all cases. Teleport sends it whole, Guild sends one byte of it, 300 - 256
    // = 44, and the two union questions send the hero's serial instead.
    const struct {
        NpcQuestion what;
        PacketWriter yes;
    } cases[] = {
        {NpcQuestion::Teleport, PacketWriter{97, 1}.u32(300)},
        {NpcQuestion::Guild, PacketWriter{75, 120}.u8(44)},
        {NpcQuestion::JoinUnion, PacketWriter{76, 11}.u32(hero).upTo(30)},
        {NpcQuestion::LeaveUnion, PacketWriter{76, 13}.u32(hero)},
    };
    // Each question is answered both ways: a no closes the popup as well, but sends nothing.
    for (const auto& [what, yes] : cases)
        for (const bool agrees : {true, false}) {
            game.services.Serve(NpcService::Ask, {.npc = 300, .argument = static_cast<int>(what)});
            game.screen.Answer(WindowId::Miscellaneous, agrees);
            EXPECT_FALSE(game.ui.windows.IsPopupActive());
            const auto heard = game.server.Heard();
            if (agrees)
                EXPECT_THAT(heard, ElementsAre(yes));
            else
                EXPECT_THAT(heard, IsEmpty());
        }
}

TEST_F(TalkTest, WhatNobodyHasBuiltOnlySaysSo) {
    game.server.log.lines.clear();
    // Neither 404 nor 5555 has a row in questMenus, so there is no greeting and the button stays
    // live.
    Meet(404);
    Meet(Stranger);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    EXPECT_TRUE(game.ui.table.at(451)->live());
}

TEST(ServiceTable, KnowsWhoOffersWhat) {
    // An empty offer stands for a choice beyond a person's last one, as with 3 and choice 3, or
    // for an unknown picture.
    const struct {
        std::uint32_t picture, type;
        int choice;
        std::optional<Offer> offer;
    } cases[] = {
        {3, 0, 1, Offer{NpcService::Storage, 1}},
        {3, 0, 2, Offer{NpcService::Storage, 4}},
        {3, 0, 3, {}},
        {9, 0, 1, Offer{NpcService::Shop, 1}},
        {9, 0, 2, Offer{NpcService::Crafting, 0}},
        {719, 0, 0, Offer{NpcService::Shop, 2}},
        {9, 744, 1, Offer{NpcService::UnionVote, 0}}, // the person's type counts before the picture
        {407, 806, 3, Offer{NpcService::UnionHouse, 2}},
        {415, 820, 1, Offer{NpcService::UnionHouseStorage, 2}},
        {7, 0, 4, Offer{NpcService::Medicine, 4}},
        {5555, 0, 1, {}},
    };
    for (const auto& [picture, type, choice, offer] : cases) {
        const auto found = FindOffer({.picture = picture, .type = type, .choice = choice});
        // Once this holds, both are empty or both are filled, so after the continue either may be
        // dereferenced.
        ASSERT_EQ(found.has_value(), offer.has_value()) << picture << " " << choice;
        if (!found) continue;
        EXPECT_EQ(found->service, offer->service) << picture << " " << choice;
        EXPECT_EQ(found->argument, offer->argument) << picture << " " << choice;
    }
}

} // namespace
