// An answer of the server opens no window any more once the hero has begun something else.

#include "Blessing/CDivineProtectionMainUI.h"
#include "DragonBoard/CLegendOfDragon.h"
#include "EventGames/BeetleRace.h"
#include "Framework/Contents.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "Play/Invitations.h"
#include "Play/NpcServices.h"
#include "TestScreen/HeroWorld.h"

#include <gmock/gmock.h>

namespace {

struct Village : HeroWorld {
    // Start runs in the body of the constructor, when contents already exists, so the village
    // begins with all its features in place.
    Village() : HeroWorld{0, {16, 21}} { Start(); }
    Contents contents{tools};

    // Sends the packets in the given order. Some answers take several, and the window appears only
    // after the last part has come.
    void Say(const std::vector<PacketWriter>& packets) {
        for (const PacketWriter& packet : packets) server.Says(packet);
    }
    // The argument comes before the choice here, since more of the cases need only the argument.
    void Serve(NpcService service, int argument = 0, int choice = 0) {
        services.Serve(service, {.choice = choice, .argument = argument});
    }
    // The check ends only this helper when it fails; the calling test goes on, so the failure has
    // to be read together with what follows it.
    void BeginTrade() {
        server.Says(PacketWriter{50, 2}.chars("Mei", 3));
        ASSERT_TRUE(ui.windows.IsShown(WindowId::ItemTrade));
    }
    // The time that passes lets everything still waiting run out, so that the next case begins
    // without leftovers.
    void EndTrade() {
        server.Says({50, 7});
        Pass(20'000);
    }
    // The serial and the id have to agree with the packet that later reports this item as used up.
    void UseItem() { itemRequests.SendCharItemSub31({.serial = 40'000, .id = 7}); }
};

// One way to ask the server for something, the packets it answers with and the window they open.
// The cases are asked several times in the same village, so ask must work repeatedly.
struct Case {
    const char* what;
    std::function<void(Village&)> ask;
    std::vector<PacketWriter> answer;
    int window;
    // Set where the hero asks a person standing near him. A single step away then makes the answer
    // void, while other questions survive it.
    bool ofPerson = false;
};

std::vector<Case> Cases() {
    using enum NpcService;
    // Returns the question as a function that is called much later. It copies the service and its
    // numbers, because the parameters are gone by then.
    const auto at = [](NpcService service, int argument = 0, int choice = 0) {
        return [=](Village& game) { game.Serve(service, argument, choice); };
    };
    return {
        {"letters",
         [](Village& game) { game.contents.letters.Toggle(); },
         {{191, 11}, {192, 4}},
         WindowId::Letter},
        {"the post box", at(PostBox), {{114, 3}}, WindowId::Mail, true},
        {"the storage",
         at(Storage, 1),
         {{125, 11}, PacketWriter{125, 12}.u32(20)},
         WindowId::CStorageUI,
         true},
        {"a journey to friends", &Village::UseItem, {{90, 1}, {90, 3}}, WindowId::BudyWarp},
        {"chat rooms",
         [](Village& game) { game.contents.chatRooms.Refresh(); },
         {{60, 6}},
         WindowId::ChannelChatting},
        {"dungeons",
         [](Village& game) { game.contents.dungeons.list.Ask(); },
         {{225, 115}},
         WindowId::CInstDungeonUI},
        {"rewards",
         [](Village& game) { game.contents.pointReward.AskForPage(0); },
         {PacketWriter{178, 1}.u8(0).u8(1).upTo(20), PacketWriter{178, 2}.u8(0).u8(1).u32(9).upTo(24),
          PacketWriter{178, 4}.upTo(20)},
         WindowId::CTotalPointReward_UIView},
        {"the candidates",
         at(UnionCandidates),
         {PacketWriter{76, 2}.u8(1).upTo(60), PacketWriter{76, 5}.u8(0)},
         WindowId::TheLeaderCandidate,
         true},
        {"the union's board",
         at(UnionSide),
         {PacketWriter{76, 20}.upTo(40), {76, 92}, {76, 94}},
         WindowId::TheLeaderEvent,
         true},
        {"a house's notice", at(UnionHouse, 1, 3), {PacketWriter{45, 99}.u8(1)}, WindowId::Manor, true},
        {"the chest",
         [](Village& game) { game.contents.talk.AwaitAnswer(); },
         {PacketWriter{85, 164}.u8(0).u32(3)},
         WindowId::TreasureChest},
        {"the shop for points",
         [](Village& game) { game.contents.cashShop.ToggleShop(); },
         {PacketWriter{7, 2}.u8(1)},
         WindowId::CashShop},
        {"an order of the shop for points",
         [](Village& game) { game.contents.cashShop.AskOrder(); },
         {PacketWriter{7, 18}.u8(1).u8(13).u8(0)},
         WindowId::CashShopFront},
        {"recruits",
         at(GuildRecruits),
         {PacketWriter{74, 2}.u8(0), PacketWriter{74, 3}.upTo(40)},
         WindowId::GuildRecruit,
         true},
        {"the hall of games",
         [](Village& game) {
             // Goes through the button's own handler, so the question is asked just as it is when
             // the player clicks on the bar.
             auto& button = *game.ui.table.at(BarButtonId::MiniGames);
             button.onClick(button);
         },
         {PacketWriter{181, 2}.u8(1).upTo(60)},
         WindowId::MiniGameCenter},
        {"the blessing",
         [](Village& game) { game.contents.blessing.Open(); },
         {PacketWriter{18, 2}.upTo(40)},
         CDivineProtectionMainUI::Id},
        {"any window that a person offers",
         [](Village& game) { game.contents.talk.AwaitAnswer(); },
         {PacketWriter{175, 1}.u16(WindowId::WorldBattleTower).u16(1).u32(0)},
         WindowId::WorldBattleTower},
        {"any window that an item opens",
         &Village::UseItem,
         {PacketWriter{175, 2}.u16(WindowId::WorldBattleTower).u16(1)},
         WindowId::WorldBattleTower},
        {"the meridians",
         &Village::UseItem,
         {PacketWriter{8, 2}.u8(1).upTo(40)},
         WindowId::HardPulseInterface},
        {"the lottery's winners", at(Lottery), {PacketWriter{115, 5}.upTo(60)}, WindowId::LotteryInfo, true},
        {"deeds of old", at(Archives, 0, 1), {PacketWriter{193, 2}.u32(1).u32(1)}, WindowId::Archives, true},
        {"an invitation to the beetles",
         at(EventGame, 1),
         {PacketWriter{200, 1}.u8(1).u32(5)},
         BeetleRace::Id,
         true},
        {"the choice of a battle",
         [](Village& game) { game.contents.battleOfTheWarrior.Choose(0); },
         {PacketWriter{174, 2}.upTo(28), PacketWriter{174, 15}.u8(0).text("Come!", 6)},
         WindowId::CBOTW_UIEnter},
        {"a battle's best players",
         [](Village& game) { game.contents.battleOfTheWarrior.AskForRanking(); },
         {PacketWriter{174, 12}.u32(0).upTo(120), PacketWriter{174, 13}.name("Mei").upTo(30)},
         WindowId::CBOTW_UIRank},
        {"the beasts' tournament",
         at(BeastFight, 0, 3),
         {PacketWriter{209, 6}.upTo(11), PacketWriter{209, 5}.upTo(76)},
         WindowId::BeastWar,
         true},
        {"a centre's effect for all",
         [](Village& game) { game.contents.talk.AwaitAnswer(); },
         {PacketWriter{177, 28}.u8(7).upTo(40), PacketWriter{177, 24}.u8(7), PacketWriter{177, 42}.upTo(9)},
         WindowId::UxPTC_ThreeFlowerEffect},
        {"the centres' auction", at(TrainingCentre), {{176, 3}}, WindowId::UxPTCAuctionMainUI, true},
        {"the sale of a centre",
         [](Village& game) { game.contents.talk.AwaitAnswer(); },
         {PacketWriter{177, 28}.u8(7).upTo(40), PacketWriter{176, 13}.u8(7)},
         WindowId::UxPTCAuctionSellUI},
        {"a centre that was chosen on the board",
         [](Village& game) { game.contents.trainingCentre.SendPtcMemoRequest(7); },
         {PacketWriter{177, 28}.u8(7).upTo(40), PacketWriter{177, 20}.u8(7)},
         WindowId::UxPTCAdmissionUI},
        {"the way to other places",
         [](Village& game) { game.contents.talk.AwaitAnswer(); },
         {{85, 250}},
         WindowId::Teleport},
        {"the dragon's call",
         [](Village& game) {
             // The call first brings a message box, and only agreeing to it asks the server. Both
             // belong to the question, so the answer holds just the packet that comes afterwards.
             game.server.Says(PacketWriter{226, 12}.u8(2).u8(5).u8(0));
             game.screen.Answer(GameMessageBox::Id, true);
         },
         {PacketWriter{226, 21}.upTo(80)},
         CLegendOfDragon::Id},
        {"an entry for the siege",
         at(Guild),
         {PacketWriter{75, 183}.u8(1).upTo(60)},
         WindowId::BangpaSiege,
         true},
        {"a siege's guilds",
         at(Siege, 0, 1),
         {PacketWriter{75, 199}.upTo(10)},
         WindowId::BangpaSiegeView,
         true},
        {"a castle's growth",
         at(Siege, 0, 2),
         {PacketWriter{75, 191}.upTo(60)},
         WindowId::BangpaCastleDev,
         true},
    };
}

} // namespace

// Each case goes through three rounds with the same answer. Asked before the trade began, it opens
// nothing. Asked again during the trade, it opens its window. Asked once more and followed by a
// step, it opens only if it wasn't put to a person: the letters still come, the storage doesn't.
TEST(LateAnswersTest, NoWindowOpensOverATradeThatHasBegunMeanwhile) {
    Village game;
    for (const auto& [what, ask, answer, window, ofPerson] : Cases()) {
        SCOPED_TRACE(what);
        // Plays the answer and tells whether the window was shown. It then closes the window and
        // lets 20 seconds pass, so that each call starts from the same state.
        const auto opens = [&game, &says = answer, id = window] {
            game.Say(says);
            const bool shown = game.ui.windows.IsShown(id);
            game.ui.windows.ShowWindow(0, id);
            game.Pass(20'000);
            return shown;
        };
        ask(game);
        game.BeginTrade();
        EXPECT_FALSE(opens());
        // This question gets no answer and is still open when the case asks again. It must not
        // keep the window closed.
        game.UseItem();
        game.world.BeginTurn();
        ask(game);
        EXPECT_TRUE(opens()) << "the player has asked again, and only something else was never answered";
        ask(game);
        game.world.CountStep();
        // The expected value is the opposite of ofPerson, so one line covers both kinds of cases.
        EXPECT_NE(opens(), ofPerson) << "the hero has walked on";
        game.EndTrade();
    }
}

// On a slow line the player has clicked twice, and both answers come after the usual patience.
TEST(LateAnswersTest, TheSecondAnswerOpensNoWindowEither) {
    // In milliseconds. The first answer comes 7000 after its click and the second 3500 after its
    // own.
    constexpr Milliseconds late = 3500;
    Village game;
    for (const auto& [what, ask, answer, window, ofPerson] : Cases()) {
        for (int click = 0; click < 2; ++click) {
            ask(game);
            game.Pass(late);
        }
        game.world.BeginTurn();
        // Both answers come at once, after a new turn has begun. Checking only after the second
        // one makes sure that the first hasn't left the window open either.
        for (int click = 0; click < 2; ++click) game.Say(answer);
        EXPECT_FALSE(game.ui.windows.IsShown(window)) << what;
        // Closes the window even though it shouldn't be open, so that one failed case doesn't
        // spoil those after it.
        game.ui.windows.ShowWindow(0, window);
        game.Pass(20'000);
    }
}

// Each of these begins something new, but a hero who is thrown back in a fight only goes on fighting.
TEST(LateAnswersTest, AMatchAndAJourneyEndWhatWasAskedBefore) {
    const PacketWriter journey = PacketWriter{12, 0}.u16(17).u16(22).u16(0).u32(0);
    const struct {
        const char* what;
        PacketWriter packet;
        int action;
        bool opens;
    } cases[] = {{"a match in the gym", PacketWriter{10, 27}.upTo(40), Action::Standing, false},
                 {"a battle", PacketWriter{174, 4}.upTo(20), Action::Standing, false},
                 {"a journey", journey, Action::Standing, false},
                 {"a blow", journey, Action::Flinching, true}};
    for (const auto& [what, packet, action, opens] : cases) {
        // A new village for each case, since a match or a journey changes the hero's state for
        // good.
        Village game;
        game.contents.letters.Toggle();
        // Has to be set before the packet arrives. The last two cases send the same journey, and
        // only the action tells a real journey from a blow that throws the hero back.
        game.hero().animation.action = action;
        game.server.Says(packet);
        // The letters were asked for before the packet, and their answer comes after it.
        game.Say({{191, 11}, {192, 4}});
        EXPECT_EQ(game.ui.windows.IsShown(WindowId::Letter), opens) << what;
    }
}

// A charm or a person can answer with a journey, at whose end a window opens. It stays closed when the hero has set
// out by himself meanwhile.
TEST(LateAnswersTest, TheWindowAtAJourneysEndOpens) {
    // Only counts a step, as when the hero moves within his place. This ends a question to a
    // person but not the use of a charm.
    const auto walks = [](Village& game) { game.world.CountStep(); };
    // Takes a step and also asks to change the zone himself. The journey that follows is then his
    // own and no longer the charm's, so the window has to stay closed.
    const auto leaves = [](Village& game) {
        game.world.CountStep();
        game.travel.SendCharMoveZone({16, 21}, 0);
    };
    // Asks a person, so in the last case the step that follows makes the answer void, although the
    // journey and the window arrive just as before.
    const auto talks = [](Village& game) { game.Serve(NpcService::Siege, 0, 1); };
    const struct {
        const char* what;
        std::function<void(Village&)> asks, then;
        bool opens;
    } cases[] = {{"a charm", &Village::UseItem, [](Village&) {}, true},
                 {"a charm of a hero who walks", &Village::UseItem, walks, true},
                 {"an exit", &Village::UseItem, leaves, false},
                 {"a person's coach", talks, [](Village&) {}, true},
                 {"somebody else's coach", talks, walks, false}};
    for (const auto& [what, asks, then, opens] : cases) {
        Village game;
        asks(game);
        then(game);
        // The journey comes first and the window after it, as at the end of a real one. Both
        // packets are the same in all cases; only what the hero did before differs.
        game.server.Says(PacketWriter{12, 0}.u16(17).u16(22).u16(0).u32(0));
        game.server.Says(PacketWriter{175, 2}.u16(WindowId::WorldBattleTower).u16(1));
        EXPECT_EQ(game.ui.windows.IsShown(WindowId::WorldBattleTower), opens) << what;
    }
}

// Otherwise a potion would keep the next place's window closed.
TEST(LateAnswersTest, WhatIsUsedUpHasItsAnswer) {
    // Both kinds of packet report the item from UseItem as used, with the same serial and id. That
    // settles the question, so after the new turn the offered window may open without anything
    // being asked again.
    Village game;
    for (const int sub : {14, 32}) {
        game.UseItem();
        game.server.Says(PacketWriter{130, sub}.u32(40'000).u32(7).u32(1));
        game.world.BeginTurn();
        game.server.Says(PacketWriter{175, 2}.u16(WindowId::WorldBattleTower).u16(1));
        EXPECT_TRUE(game.ui.windows.IsShown(WindowId::WorldBattleTower)) << sub;
        // Both rounds share one village, and a window left open would let the second pass without
        // having opened it.
        game.ui.windows.ShowWindow(0, WindowId::WorldBattleTower);
    }
}
