/*
 * Sends the hero about with clicks, a held button and server packets, and checks the steps he
 * reports, the cell where he ends and what the pointer finds. HeroTest frees a field around him
 * and reads the reports through Steps, which empties the server's list as Heard does, so a bare
 * call of it discards what came before. Play counts frames, about sixty to a second, and the tests
 * choose their numbers by this. PickingTest builds on the same field and asks which character lies
 * under the pointer.
 */
#include "Play/HeroSteps.h"
#include "Play/PlayController.h"
#include "TestScreen/HeroWorld.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

namespace {

constexpr std::uint32_t Walls = 1; // owner of the cells that are blocked

// The hero is on the village's market, with free cells around.
struct HeroTest : testing::Test {
    static constexpr Cell Start{16, 44};
    HeroWorld village{0, Start};

    HeroTest() {
        // Covers x from 8 to 23 and y from 38 to 53. Cells outside keep what the map says, so
        // tests that need a known way stay within.
        for (int x = 8; x < 24; ++x)
            for (int y = 38; y < 54; ++y) Put({x, y}, 30);
    }
    // All marks are set for the same owner, so a later Put on a cell replaces the earlier one: 2
    // after 30 makes a wall out of a free cell. The mark is cut to one byte.
    void Put(Cell cell, int mark) {
        village.world.zones.current()->set_object_mask(Walls, cell, static_cast<std::uint8_t>(mark));
    }
    static PacketWriter Step(Cell from, Cell to, int direction) {
        return PacketWriter{11, 0}.u16(from.x).u16(from.y).u16(to.x).u16(to.y).u8(direction);
    }
    // The cells that the client has reported to the server.
    std::vector<Cell> Steps() {
        std::vector<Cell> cells;
        for (const auto& packet : village.server.Heard()) {
            const stPacket heard{packet.packet()};
            PacketReader in{heard};
            // A step holds four numbers of two bytes: from x, from y, to x, to y. Skipping 4 bytes
            // passes over the first cell. The braces guarantee that x is read before y, which the
            // arguments of an ordinary call would not.
            if (in.main() == 11) cells.push_back({in.skip(4).u16(), in.u16()});
        }
        return cells;
    }
    // Puts a character on a cell and returns it. The flag chooses both the kind in the packet and
    // the bit for the lookup, so the two always agree.
    char_type& Npc(std::uint32_t id, Cell at, bool monster = false) {
        village.server.Says(HeroWorld::Npc(id, 10, monster, at));
        village.Frame();
        return *village.world.characters.find_char_index(id | (monster ? MonsterBit : NpcBit));
    }
};

TEST_F(HeroTest, TellsTheServerEachStepAndThenWhereHeLooks) {
    // Two cells east and one down take two steps: the diagonal one in direction 3, then 2. The
    // packet 40 at the end repeats the last direction.
    village.Click({18, 45});
    village.Play(60);
    EXPECT_THAT(village.server.Heard(), ElementsAre(Step(Start, {17, 45}, 3), Step({17, 45}, {18, 45}, 2),
                                                    PacketWriter{40, 0}.u8(2)));
    EXPECT_EQ(village.hero().motion.at, (Cell{18, 45}));
    EXPECT_EQ(village.hero().animation.action, Action::Standing);
}

TEST_F(HeroTest, ThePointerIsLitOverCharacters) {
    auto& somebody = Npc(7, {19, 44});
    // A frame has to pass after the mouse is set, since the pointer is worked out from what lies
    // under it then.
    const auto pointerAt = [this](Point at) {
        village.input.mouse = at;
        village.Frame();
        return village.world.ask.pointer();
    };
    // The box is relative to the character's place on the screen, so its middle has to be added to
    // that place. A box from -20 to 20 would give 0.
    const Point on = somebody.screen() + Point{(somebody.box.left + somebody.box.right) / 2,
                                               (somebody.box.top + somebody.box.bottom) / 2};
    EXPECT_EQ(pointerAt(on), CursorKind::Lit);
    EXPECT_EQ(pointerAt(village.Find({12, 50})), CursorKind::Plain);
    village.input.shift_mode = true; // the hero only turns
    EXPECT_EQ(pointerAt(on), CursorKind::Plain);
}

TEST_F(HeroTest, GoesRoundAWall) {
    // Blocks x 18 from y 40 to 48, so the nearest gaps are at y 39 and 49. Either way round is
    // accepted.
    for (int y = 40; y < 49; ++y) Put({18, y}, 2);
    village.Click({20, 44});
    village.Play(200);
    const auto steps = Steps();
    ASSERT_FALSE(steps.empty());
    EXPECT_EQ(steps.back(), (Cell{20, 44}));
    EXPECT_THAT(steps, Contains(testing::AnyOf(Cell{18, 39}, Cell{18, 49})));
}

TEST_F(HeroTest, StopsWhereSomethingNewStandsInHisWay) {
    village.Click({20, 44});
    village.Play(12);
    // The way was chosen while this cell was free. After 12 frames the hero is on his first step,
    // so he has to look again before the second, and he stays at x 17.
    Put({18, 44}, 1);
    village.Play(60);
    EXPECT_EQ(village.hero().motion.at, (Cell{17, 44}));
}

TEST_F(HeroTest, ClosesTheAuctionAndRestsBeforeHeGoesOn) {
    bool open = true;
    // Says once that it was open and has closed, and from then on that there was nothing to close.
    // Otherwise each later call would hold the hero back again.
    const auto auction = village.places.transients.Add(TransientPlace::UnionHouseAuction,
                                                       [&] { return std::exchange(open, false); });
    village.Click({18, 44});
    // Fifty frames are about 830 ms, less than the second for which a closed auction delays him.
    // The first step goes out, and the second only in the next fifty frames.
    village.Play(50); // nearly a second
    EXPECT_FALSE(open);
    EXPECT_THAT(Steps(), ElementsAre(Cell{17, 44}));
    village.Play(50);
    EXPECT_THAT(Steps(), ElementsAre(Cell{18, 44}));
}

TEST_F(HeroTest, TheDeadDontWalk) {
    village.Click({20, 44});
    village.Play(8);
    Steps();
    // Only the phase is changed, in the middle of the way. The following frames have to drop the
    // remaining steps and set the action to Dying themselves.
    village.hero().animation.phase = Phase::Dead;
    village.Play(60);
    EXPECT_THAT(Steps(), IsEmpty());
    EXPECT_EQ(village.hero().animation.action, Action::Dying);
}

TEST_F(HeroTest, CanBeHeld) {
    // Set before the click. Thirty frames would otherwise be enough for a step to be reported.
    village.hero().effects.status[State::Petrified] = 1;
    village.Click({18, 44});
    village.Play(30);
    EXPECT_THAT(Steps(), IsEmpty());
}

TEST_F(HeroTest, GoesToWhomThePlayerMeans) {
    char_type& elder = Npc(7, {19, 44});
    int reached = 0, others = 0;
    auto& places = village.places.reached;
    // Adds 1 only when the very same character is passed, so reaching somebody else would leave
    // the count at 0. The hooks have to live until the end of the test, or nothing would be
    // counted.
    const Hook hooks[] = {places.Add(ReachedPlace::Npc, [&](char_type& whom) { reached += &whom == &elder; }),
                          places.Add(ReachedPlace::Monster, [&](char_type&) { ++others; })};
    village.Click({19, 44});
    EXPECT_EQ(village.world.view.pointed, &elder);
    village.Play(20);
    // The character moves while the hero is under way, so the hero has to follow the character and
    // not the cell that was clicked.
    village.server.Says(PacketWriter{91, 0}.u32(7).u16(19).u16(45).u8(4)); // the character walks on
    village.Play(100);
    EXPECT_EQ(reached, 1);
    EXPECT_EQ(others, 0);
    // Only x is checked: from 18 both y 44 and y 45 are next to the character at y 45.
    EXPECT_EQ(village.hero().motion.at.x, 18);
    EXPECT_EQ(village.hero().animation.action, Action::Standing);
    EXPECT_EQ(village.hero().animation.phase, Phase::Idle);
}

TEST_F(HeroTest, GoesAsNearAsHisSkillNeeds) {
    Npc(7, {22, 44}, true);
    int strikes = 0;
    // Joins the hero's steps of a frame and counts those in which the skill strikes. The sum runs
    // over both clicks, so the single strike expected at the end also shows that the first click
    // caused none.
    const auto hook = village.controller.steps.Add(
        HeroStep::Action, [&](HeroFrame& frame) { strikes += frame.skill == HeroFrame::Strikes; });
    const auto click = [&] {
        village.input.mouse = village.Find({22, 44});
        // The frame comes before the right button, so that the character under the pointer is
        // already known when the press is handled.
        village.Frame();
        village.input.rhold = village.input.mouse;
        village.Play(100);
    };
    click();
    EXPECT_EQ(village.hero().motion.at, Start) << "the hero has no skill yet";
    // With a range of 3 the hero stops at x 19, because the monster stands at 22.
    village.controller.skills.attack = {.ready = true, .range = 3};
    click();
    EXPECT_EQ(village.hero().motion.at, (Cell{19, 44}));
    EXPECT_EQ(strikes, 1);
}

TEST_F(HeroTest, FollowsThePointerWhileTheButtonIsHeld) {
    village.input.mouse = village.Find({18, 44});
    village.input.lbutton_held = true;
    // At 29 frames the button has been down for less than half a second, so it doesn't yet count
    // as held.
    village.Play(29); // not yet half a second
    EXPECT_THAT(Steps(), IsEmpty());
    village.Play(60);
    // The pointer started only two cells away. As the view moves with the hero, the same spot on
    // the screen always lies ahead of him, so he makes more than two steps.
    EXPECT_GT(Steps().size(), 3u);
    village.input.lbutton_held = false;
    // Letting go doesn't stop him between two cells. Only after this pause is his place final, and
    // then it must stay the same, with no pixels left over.
    village.Play(30); // the hero finishes the step
    const Cell at = village.hero().motion.at;
    Steps();
    village.Play(30);
    EXPECT_EQ(village.hero().motion.at, at);
    EXPECT_EQ(village.hero().motion.pixels(), Point{});
}

TEST_F(HeroTest, DoesNotFollowWhoDragsASlider) {
    auto& ui = village.ui;
    ui.table.set_button(
        1300, {.kind = ButtonKind::Slider, .at = {700, 500}, .size = {10, 10}, .down = Track{500, 50}});
    ui.table.show_button(1300, true);
    // The point lies within the slider, which covers 10 by 10 pixels from 700, 500. From here on
    // the interface holds the mouse.
    ASSERT_TRUE(ui.routing.press_button_at({705, 505}));
    village.input.mouse = village.Find({18, 44});
    village.input.lbutton_held = true;
    village.Play(60);
    EXPECT_THAT(Steps(), IsEmpty());

    // The slider lets go while the mouse button is still down. That must not turn the old press
    // into an order to walk.
    ui.routing.input.Cancel(); // as when its window closes
    village.Play(60);
    EXPECT_THAT(Steps(), IsEmpty()) << "the player hasn't pointed at the field";
    village.input.lbutton_held = false;
    // One frame with the button up is needed, or the next press would look like the old one going
    // on.
    village.Play(1);
    village.input.lbutton_held = true;
    ASSERT_TRUE(ui.routing.click_button(1300, true)); // a key holds it, and not the mouse
    village.Play(60);
    EXPECT_THAT(Steps(), Not(IsEmpty()));
}

TEST_F(HeroTest, StandsStillWithThePointerOnHim) {
    // The pointer on the hero himself gives no direction, so even a long press moves nobody.
    village.input.mouse = village.hero().screen();
    village.input.lbutton_held = true;
    village.Play(60);
    EXPECT_THAT(Steps(), IsEmpty());
}

TEST_F(HeroTest, StandsInsideTheMapWhereverTheServerPutsHim) {
    // The first cell lies far outside the map but still fits the two bytes of the packet, whose
    // limit is 65535. The second is the corner at the other end.
    for (Cell at : {Cell{60'000, 60'000}, {0, 0}}) {
        village.server.Says(PacketWriter{12, 0}.u16(at.x).u16(at.y).u16(0).u32(0));
        village.Play(3);
        EXPECT_TRUE(Holds(village.world.zones.current()->size(), village.hero().motion.at));
        EXPECT_EQ(village.hero().animation.action, Action::Standing);
    }
}

// Otherwise the server has him there, and refuses every further step.
TEST_F(HeroTest, NoDetourLeadsOverTheColumnThatHeCannotEnter) {
    const int last = village.world.zones.current()->size().width - 1;
    // Row 46 is blocked in ten cells and open only in the last column. The short way from y 45 to
    // 48 would lead through that gap, which he must not use.
    for (int x = last - 10; x <= last; ++x)
        for (int y = 38; y < 54; ++y) Put({x, y}, y == 46 && x < last ? 2 : 30);
    village.server.Says(PacketWriter{12, 0}.u16(last - 1).u16(45).u16(0).u32(0));
    village.Play(3);
    village.Click({last - 1, 48});
    village.Play(60);
    EXPECT_THAT(Steps(), Not(Contains(testing::Field(&Cell::x, last))));
}

TEST_F(HeroTest, ForgetsWhomHeMeantWhenThatOneDies) {
    const char_type& wolf = Npc(7, {20, 44}, true);
    village.Click({20, 44});
    village.Play(5);
    // Makes sure that there was a target to forget. Without it the test would also pass if the
    // click had missed the wolf.
    ASSERT_EQ(village.controller.plan().target.id, wolf.id());
    village.server.Says(PacketWriter{36, 0}.u32(7)); // the hero dies a little later
    village.Frame();
    EXPECT_EQ(village.controller.plan().target.id, NoCharacter);
}

TEST_F(HeroTest, TurnsOnTheSpot) {
    // With this mode on, a click to the west gives only the turn to direction 6 and no step.
    village.input.shift_mode = true;
    village.Click({12, 44});
    village.Play(10);
    EXPECT_THAT(village.server.Heard(), ElementsAre(PacketWriter{40, 0}.u8(6)));
}

TEST_F(HeroTest, LeavesByAnExitOnce) {
    const auto exit = village.world.zones.current()->info().exits[0];
    const Cell door{33, 41}; // the cell in front of a house, close to an exit
    village.server.Says(PacketWriter{12, 0}.u16(door.x).u16(door.y).u16(0).u32(0x77));
    village.Frame();
    Cell way = door;
    while (way.x < 39 && village.world.zones.current()->AreaOf(way) != exit) ++way.x;
    // The search goes east and gives up at x 39. This stops the test if no cell of the exit was
    // found, since the click would then mean nothing.
    ASSERT_EQ(village.world.zones.current()->AreaOf(way), exit);
    village.Click(way);
    village.Play(100);
    const auto heard = village.server.Heard();
    // Within these 100 frames the hero reaches the exit and stays there without a reply from the
    // test. Asking again in each frame would give more than one packet.
    EXPECT_EQ(std::ranges::count(heard, CPacketKey{12, 0}, &PacketWriter::key), 1);
}

TEST_F(HeroTest, TheViewFollowsHim) {
    village.Click({19, 44});
    for (int frame = 0; frame < 40; ++frame) {
        const Point before = village.world.view.camera;
        village.Frame();
        // He walks straight east, so the view may move only to the right, by at most 8 pixels a
        // frame, while he himself stays at the same point of the screen.
        const Point way = village.world.view.camera - before;
        EXPECT_TRUE(way.y == 0 && way.x >= 0 && way.x <= 8) << "the view jumps by " << way.x;
        EXPECT_EQ(village.hero().screen() + village.hero().anchor, (Point{370, 240}));
    }
}

TEST_F(HeroTest, ReportsEveryTenMinutesUntilHeHasEnough) {
    // Moves the clock by 600'000 ms, which is ten minutes, and lets a single frame notice it.
    const auto tenMinutes = [&] {
        village.Pass(600'000);
        village.Frame();
        return village.server.Heard();
    };
    EXPECT_THAT(tenMinutes(), ElementsAre(PacketWriter{112, 0}));
    // With this value he has enough, so the next ten minutes pass without a report.
    village.world.own.ki_strike = 100'000;
    EXPECT_THAT(tenMinutes(), IsEmpty());
}

// Turns the character under the pointer into its plain number as text, or an empty text for
// nobody, so that a failed test shows who was found instead.
struct PickingTest : HeroTest {
    std::string Pointed(Point at) {
        village.input.mouse = at;
        village.Frame();
        const auto* pointed = village.world.view.pointed;
        return pointed ? std::to_string(PlainId(pointed->id())) : "";
    }
};

TEST_F(PickingTest, FindsWhoIsMeant) {
    char_type& front = Npc(1, {12, 46});
    // Stands one row behind the other, so the two overlap on the screen. A point low on the front
    // one and a point high on this one tell them apart.
    char_type& back = Npc(2, {12, 45});
    EXPECT_EQ(Pointed(front.screen() + Point{0, -5}), "1");
    EXPECT_EQ(Pointed(back.screen() + Point{0, -60}), "2");
    EXPECT_EQ(Pointed(village.hero().screen() + Point{0, -20}), "") << "the hero";
    front.animation.action = Action::Dying;
    // The dying one can't be chosen any more. The test doesn't ask for an empty text, because the
    // one behind may now be found at this point.
    EXPECT_NE(Pointed(front.screen() + Point{0, -5}), "1");
}

TEST_F(PickingTest, ThePlayerChoosesAmongThoseOnOneCell) {
    for (std::uint32_t id : {1, 2, 3}) Npc(id, {12, 46});
    const Point at = village.Find({12, 46}) - Point{0, 20};
    // Who came last is found first. Each step forward then goes on to the one before, and after 1
    // it starts again with 3.
    EXPECT_EQ(Pointed(at), "3");
    EXPECT_EQ(village.world.view.stack.size(), 3u);
    for (const char* next : {"2", "1", "3"}) {
        village.input.step_dir = 1;
        EXPECT_EQ(Pointed(at), next);
    }
    // A step back from 3 goes round the other end to 1.
    village.input.step_dir = -1;
    EXPECT_EQ(Pointed(at), "1");
    Npc(4, Start);
    EXPECT_EQ(Pointed(village.hero().screen() - Point{0, 20}), "4") << "who stands with the hero";
}

} // namespace
