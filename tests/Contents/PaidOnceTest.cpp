// One press on a button that pays is one order, whether the server answers at once or late.

#include "Charms/CharmPages.h"
#include "Siege/CastleWindows.h"
#include "Siege/Siege.h"
#include "TestScreen/HeroWorld.h"
#include "TrainingCentre/GuestWindows.h"
#include "TrainingCentre/TrainingCentre.h"

#include <gmock/gmock.h>

using testing::Contains;

namespace {

// The siege is built from the minimap, the talk and the fight items, so these have to be declared
// before it: members are constructed in the order of their declaration.
struct PaidOnceTest : testing::Test {
    HeroWorld game{0, {16, 21}};
    Minimap minimap{game.tools};
    Talk talk{game.tools};
    FightItems fightItems{game.tools};
    Siege siege{game.tools, minimap, talk, fightItems};
    CharmWindows charms{game.tools};
    TrainingCentre centres{game.tools};

    void SetUp() override {
        LoadServerTables(game.data, game.files.folder);
        game.Start();
        enter_world(game.places.enter);
    }
    void Says(const std::vector<PacketWriter>& packets) {
        for (const auto& packet : packets) game.server.Says(packet);
    }
    // The second half of a double click.
    void ClickAgain() {
        // The event goes to wherever the pointer was left, so this has to follow a Click on the
        // button in question.
        const Point at = game.ui.pointer.at;
        game.screen.Handle(MouseButtonEvent{MouseButton::Left, true, true, at, {}});
        game.screen.Release(at);
    }
};

} // namespace

// The server describes the hero's avatar late, after the player has turned to another one.
TEST_F(PaidOnceTest, TheAvatarThatWasChosenIsPaid) {
    constexpr int back = 1313, next = 1314, buy = 1321;
    game.ui.windows.ShowWindow(1, cAvatarManagementUI::Id);
    // First next leads from 1 to 2, then back leads from 2 to 1. In both rounds the server's
    // packet still names the avatar that was left, and the order must name the one that was turned
    // to.
    for (const auto& [button, current, wanted] : {std::array{next, 1, 2}, {back, 2, 1}}) {
        game.screen.Click(cAvatarManagementUI::Id, button);
        // Drops what turning the page has sent, so that ElementsAre below sees the order alone.
        game.server.Heard();
        game.server.Says(PacketWriter{128, 4}.u8(current).upTo(12).u8(1).u32(5).u16(60));
        game.screen.Click(cAvatarManagementUI::Id, buy);
        EXPECT_THAT(game.server.Heard(), testing::ElementsAre(PacketWriter{128, 1}.u8(wanted).upTo(13)));
        // The order is answered and time passes before the next round presses the same button
        // again.
        game.server.Says(PacketWriter{128, 2}.u8(0));
        game.Pass(2001);
    }
    // Closing the window must forget the choice. The last round chose 1 and the server now
    // describes 2, so an order for 2 proves that the old choice is gone.
    for (const bool open : {false, true}) game.ui.windows.ShowWindow(open, cAvatarManagementUI::Id);
    game.server.Heard();
    game.server.Says(PacketWriter{128, 4}.u8(2).upTo(12).u8(1).u32(5).u16(60));
    game.screen.Click(cAvatarManagementUI::Id, buy);
    EXPECT_THAT(game.server.Heard(), testing::ElementsAre(PacketWriter{128, 1}.u8(2).upTo(13)))
        << "opened anew, the window shows the current one";
}

TEST_F(PaidOnceTest, OnePressIsOneOrder) {
    PacketWriter charm{180, 7};
    for (const int value : {1, 2, 6, 1, 5, 9, 4, 8, 12, 15, 14, 13, 1, 1, 1}) charm.u32(value);
    game.server.Says(charm);
    constexpr int centre = 8;
    // Each row is one paying button: the packets that make it usable, the order it must send, and
    // the server's answer that completes the order.
    const struct {
        int window;
        ButtonId button;
        std::vector<PacketWriter> before;
        PacketWriter order;
        std::vector<PacketWriter> answer;
    } cases[] = {
        {CharmsEffectManagementUI::Id,
         "OK",
         {},
         PacketWriter{180, 5}.u32(1).upTo(18).u32(2).u32(1).u32(0),
         {PacketWriter{180, 6}.u32(40)}},
        {cAvatarManagementUI::Id,
         1321,
         {PacketWriter{128, 4}.u8(1).upTo(12).u8(1).u32(5).u16(60)},
         PacketWriter{128, 1}.u8(1).upTo(13),
         {PacketWriter{128, 2}.u8(0), PacketWriter{128, 4}.u8(1).upTo(12).u8(1).u32(5).u16(60)}},
        {BangpaCastleDev::Id,
         370,
         {},
         PacketWriter{75, 192}.u8(1),
         {PacketWriter{75, 193}.u8(1).u8(3).u32(40).u32(400)}},
        {UxPTC_ThreeFlowerEffect::Id,
         "Use",
         {PacketWriter{177, 28}.u8(centre).u8(1).upTo(30), PacketWriter{177, 24}.u8(centre),
          PacketWriter{177, 42}.u8(0).u8(9)},
         PacketWriter{177, 43}.u8(centre),
         {PacketWriter{177, 44}.u8(centre).u8(0), PacketWriter{177, 45}.u8(centre)}},
    };
    for (const auto& [window, button, before, order, answer] : cases) {
        game.ui.windows.ShowWindow(1, window);
        Says(before);
        game.server.Heard();
        game.screen.Click(window, button);
        // The answer arrives between the two halves of a double click. The button may be usable
        // again by then, yet the second half mustn't pay a second time.
        Says(answer);
        ClickAgain();
        // Contains with Times(1) lets other packets pass but fails both on a missing order and on
        // a second copy.
        EXPECT_THAT(game.server.Heard(), Contains(order).Times(1)) << "the answer is quick";
        // Here no answer comes between the two presses, so together they may send one order,
        // however long the player waits in between.
        for (const Milliseconds later : {3000, 8000}) {
            game.screen.Frame(later);
            game.screen.Click(window, button);
        }
        EXPECT_THAT(game.server.Heard(), Contains(order).Times(1)) << "the answer is late";
        // Mode 0 hides the window, so the next row's click can't land on this one.
        game.ui.windows.ShowWindow(0, window);
    }
}
