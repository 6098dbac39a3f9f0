/*
 * Plays the hero's skills through keys, clicks and packets, and compares what the client sends
 * under main number 71. A skill is first taken to hand with 71/31 and confirmed with 71/32. Then
 * the client asks for its use, with 71/41 against a target, 71/42 for protection and 71/43 for a
 * run. The server tells of the cast with 71/65 and of its end with 71/81, which may start the next
 * request. The book of learned skills, sets and pairs changes only as the server says, so tests
 * teach a skill before they press its key.
 */
#include "Skills/Skills.h"
#include "Play/MainBar/MainBar.h"
#include "TestScreen/HeroWorld.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::IsSupersetOf;

namespace {

// Some packets mean the hero by his id and others by a number with all bits set, so both are
// needed.
constexpr std::uint32_t Hero = HeroWorld::HeroId, Self = ~0u, Wolf = 7, Friend = 200;
// Numbers of skills in the test world's table.
constexpr int Punch = 1, Sprint = 109, IronShirt = 3, FireBall = 58, Glow = 108, Rush = 110, GroundFire = 45,
              Guard = 89; // also protects others

// The skills are optional because they can be made only after their tables have been loaded in
// SetUp. The other members refer to the village, which therefore comes first.
struct SkillsTest : testing::Test {
    HeroWorld village{0, {16, 44}};
    DataFolder drawn{DrawnWorld(), TestFolder::TextMask, village.files.log, village.files.errors};
    MainBar bar{village.tools};
    std::optional<Skills> skills;

    void SetUp() override {
        auto& data = village.data;
        data.skillData.Load(village.files.folder);
        // The profile is read with the help of the table loaded just before, so these two can't
        // change places.
        data.skills.Load_Profile_Skill(village.files.folder, data.skillData);
        village.world.effects.create_effect(ImageSource{drawn, PixelDepth::Rgb888});
        skills.emplace(village.tools);
        village.Start();
        village.ui.windows.ShowWindow(1, WindowId::WellPaper);
        village.world.own.hit = 100;
    }

    // What the server tells about a learned skill. The set is a sum of bits: 2 for the first set,
    // 4 for the second and 8 for the third, so 2 + 8 puts the skill in the first and the third.
    // The pair is 2, 4 or 8 in the same way, plus 1 for the second place of that pair.
    struct Known {
        int set = 0, pair = 0, range = 1, charge = 1, mana = 5, level = 1, grade = 1, percent = 0;
    };
    // Teaching a skill that is already known replaces its entry.
    void Learn(int skill, const Known& known) {
        village.server.Says(PacketWriter{71, 21}
                                .u16(skill)
                                .u8(known.level)
                                .u8(known.charge)
                                .u8(known.range)
                                .u16(0)
                                .u8(known.percent)
                                .u8(known.set)
                                .u16(known.mana)
                                .u8(0)
                                .u8(known.pair)
                                .u8(0)
                                .u8(known.grade)
                                .upTo(31));
    }
    // Brings in a character, waits until it is there and drops what the client sent meanwhile.
    // Monsters are kept under their id with the MonsterBit, while packets carry the bare id.
    char_type& Enter(std::uint32_t id, Cell at, bool monster) {
        village.server.Says(monster ? HeroWorld::Npc(id, 1, true, at) : HeroWorld::Player(id, at));
        village.Play(60);
        village.server.Heard();
        return *village.world.characters.find_char_index(monster ? id | MonsterBit : id);
    }
    void Press(Key key) {
        village.screen.Press(key);
        village.Play(2);
    }
    // A target with its kind, as in packets.
    struct Target {
        int kind;
        std::uint32_t id, damage;
    };
    // A charge below 100 tells that the skill is still being prepared. At 100 without targets it
    // is ready to be let go, and with targets it has struck. Kind 0 stands for a player and kind 1
    // for a monster, for the caster as well as for targets.
    static PacketWriter Cast(int kind, std::uint32_t id, int skill, int charge,
                             const std::vector<Target>& targets = {}) {
        PacketWriter cast{71, 65};
        cast.u8(kind).u32(id).u8(0).u8(2).u16(charge).u16(skill).u8(1).u8(targets.size());
        for (const auto& target : targets) cast.u8(target.kind).u32(target.id).u32(target.damage);
        return cast.u8(2).u8(4);
    }
    // Empties the queue first, so the result holds only what this packet caused.
    std::vector<PacketWriter> HeardAfter(const PacketWriter& said) {
        village.server.Heard();
        village.server.Says(said);
        village.Play(2);
        return village.server.Heard();
    }
    std::vector<int> Playing() {
        std::vector<int> numbers;
        for (const auto& effect : village.world.effects.all())
            if (effect.effect != 0) numbers.push_back(effect.effect);
        return numbers;
    }
    // The client's request. Sets count from 1, and places 1, 2 and 3 belong to F2, F3 and F4.
    // Skill 0 leaves the place empty.
    static PacketWriter Appoint(int skill, int set, int place) {
        return PacketWriter{71, 31}.u16(skill).u8(set).u8(place);
    }
    // The server's answer. The place matters when the skill is 0, as then no skill tells which
    // place is meant.
    static PacketWriter Appointed(int skill, int place = 0) {
        return PacketWriter{71, 32}.u16(skill).u8(0).u8(place);
    }
    static PacketWriter End(int skill) { return PacketWriter{71, 81}.u16(skill); }
};

// The request names only the target. Which skill is meant follows from the one appointed before.
const PacketWriter StrikeWolf = PacketWriter{71, 41}.u8(0).u32(Wolf);

TEST_F(SkillsTest, AStrikeIsAskedForTwiceAndAgainAfterItsEnd) {
    Learn(Punch, {.set = 2});
    Enter(Wolf, {17, 44}, true);
    Press(Key::F2);
    EXPECT_THAT(village.server.Heard(), ElementsAre(Appoint(Punch, 1, 1)));
    EXPECT_THAT(HeardAfter(Appointed(Punch)), IsEmpty()) << "there is nobody to strike yet";

    village.Click({17, 44});
    village.Play(5);
    EXPECT_THAT(village.server.Heard(), Contains(StrikeWolf)) << "it begins with the fight";
    // At charge 50 there is nothing to ask for yet. At 100 the strike is sent twice, and the blow
    // itself, which names a target, brings no further request.
    EXPECT_THAT(HeardAfter(Cast(0, Hero, Punch, 50)), IsEmpty());
    EXPECT_THAT(HeardAfter(Cast(0, Hero, Punch, 100)), ElementsAre(StrikeWolf, StrikeWolf));
    EXPECT_THAT(HeardAfter(Cast(0, Hero, Punch, 100, {{1, Wolf, 30}})), IsEmpty());
    village.Play(60);
    EXPECT_THAT(HeardAfter(End(Punch)), ElementsAre(StrikeWolf, StrikeWolf));

    // The second press of the same key switches the skill off, so its end no longer starts another
    // strike.
    Press(Key::F2); // switched off, but it stays ready
    EXPECT_THAT(HeardAfter(End(Punch)), IsEmpty());
}

TEST_F(SkillsTest, ARightClickStrikesFromAfar) {
    Learn(FireBall, {.set = 2, .range = 5});
    Enter(Wolf, {22, 44}, true);
    village.input.mouse = village.Find({22, 44});
    village.Frame();
    village.screen.RightClick(village.input.mouse);
    village.Play(60);
    // The wolf is 6 cells away and the skill reaches 5, so one step, from 16 to 17, is enough.
    EXPECT_EQ(village.hero().motion.at, (Cell{17, 44}));
    EXPECT_THAT(village.server.Heard(), IsSupersetOf({Appoint(FireBall, 1, 1), StrikeWolf}));
    EXPECT_THAT(HeardAfter(Appointed(FireBall)), IsEmpty());
    // A skill from afar is asked for once here, where the punch was asked for twice.
    EXPECT_THAT(HeardAfter(Cast(0, Hero, FireBall, 100)), ElementsAre(StrikeWolf));
    EXPECT_THAT(HeardAfter(Cast(0, Hero, FireBall, 100, {{1, Wolf, 30}})), IsEmpty());
    EXPECT_THAT(HeardAfter(End(FireBall)), IsEmpty()) << "F2 is off";
}

TEST_F(SkillsTest, ARightClickTakesTheSkillToHandAndAsksAnewEachTime) {
    Learn(Punch, {.set = 2});
    Enter(Wolf, {19, 44}, true);
    const auto rightClick = [this] {
        village.input.mouse = village.Find({19, 44});
        village.Frame();
        village.screen.RightClick(village.input.mouse);
        village.Play(60);
        auto heard = village.server.Heard();
        // Keeps only packets about skills. Steps towards the wolf are sent too and would disturb
        // the exact comparison.
        std::erase_if(heard, [](const PacketWriter& packet) { return packet.key().main != 71; });
        return heard;
    };
    EXPECT_THAT(rightClick(), ElementsAre(Appoint(Punch, 1, 1), StrikeWolf)) << "nobody waits for the answer";
    // The punch reaches one cell, so the hero stops at 18, next to the wolf at 19.
    EXPECT_EQ(village.hero().motion.at, (Cell{18, 44}));
    EXPECT_THAT(HeardAfter({71, 33}), IsEmpty());
    EXPECT_THAT(rightClick(), ElementsAre(Appoint(Punch, 1, 1), StrikeWolf)) << "a refused skill isn't ready";
    village.server.Says(Appointed(Punch));
    village.server.Says(PacketWriter{71, 71}.u8(1)); // no mana
    // The lack of mana doesn't take the skill out of his hand. The next click goes straight to the
    // strike, without appointing it again.
    EXPECT_THAT(rightClick(), ElementsAre(StrikeWolf));
}

// The fight's skill is repeated by itself, but not one that strikes from afar.
TEST_F(SkillsTest, ASkillFromAfarWaitsForTheNextClick) {
    Learn(FireBall, {.set = 2, .range = 5});
    Enter(Wolf, {19, 44}, true);
    // F2 is on here, unlike in the test of the right click from afar, and still the end of the
    // skill brings no new strike.
    Press(Key::F2);
    village.server.Says(Appointed(FireBall));
    village.input.mouse = village.Find({19, 44});
    village.Frame();
    village.screen.RightClick(village.input.mouse);
    village.Play(60);
    EXPECT_THAT(village.server.Heard(), Contains(StrikeWolf));
    EXPECT_THAT(HeardAfter(Cast(0, Hero, FireBall, 100)), ElementsAre(StrikeWolf));
    EXPECT_THAT(HeardAfter(End(FireBall)), IsEmpty());
}

// A right click on other players opens their menu, which a step would close again.
TEST_F(SkillsTest, OnlyARivalDrawsTheHeroNearer) {
    constexpr Cell market{16, 44}, duellingGround{4, 60};
    Learn(Punch, {.set = 2});
    for (const bool insists : {false, true})
        for (const Cell at : {market, duellingGround}) {
            // Puts the hero back before each round, so that the steps of one round don't count in
            // the next.
            village.server.Says(PacketWriter{12, 0}.u16(at.x).u16(at.y).u16(0).u32(0));
            village.Play(10);
            // The other player stands two cells off, one more than the punch reaches, so the hero
            // would have to step to use it.
            Enter(Friend, at + Cell{2, 0}, false);
            village.input.mouse = village.Find(at + Cell{2, 0});
            village.input.key_ctrl = insists;
            village.Frame();
            village.screen.RightClick(village.input.mouse);
            village.Play(60);
            // Control alone isn't enough, and neither is the place: the hero moves only when both
            // hold.
            EXPECT_EQ(village.hero().motion.at != at, insists && at == duellingGround)
                << at.x << ' ' << insists;
        }
}

// While F3 is off, the click only opens the other player's menu, which a step would close again.
TEST_F(SkillsTest, ARightClickOnlyHelpsOthersWhileTheSkillIsOn) {
    const PacketWriter help = PacketWriter{71, 42}.u32(Friend);
    Learn(Guard, {.set = 2, .range = 5});
    // The skill reaches 5 cells. Near is 3 away and needs no step; far is 6 away and needs one.
    constexpr Cell near{19, 44}, far{22, 44};
    for (const Cell there : {near, far})
        for (const bool on : {false, true}) {
            SCOPED_TRACE(testing::Message() << there.x << ' ' << on);
            village.server.Says(PacketWriter{12, 0}.u16(16).u16(44).u16(0).u32(0));
            village.Play(10);
            Enter(Friend, there, false);
            const Cell at = village.hero().motion.at;
            if (on) {
                Press(Key::F3);
                village.server.Says(Appointed(Guard));
                village.Play(2);
                // Drops what switching the skill on has sent, so only the click is judged.
                village.server.Heard();
            }
            village.input.mouse = village.Find(there);
            village.Frame();
            village.screen.RightClick(village.input.mouse);
            village.Play(100);
            // The flag serves as a number: no help while it is off, exactly one request while it
            // is on.
            EXPECT_EQ(std::ranges::count(village.server.Heard(), help), on);
            EXPECT_EQ(village.hero().motion.at != at, on && there == far);
            // The key toggles, so the skill must be off again or the next round would begin the
            // wrong way round.
            if (on) Press(Key::F3);
        }
}

TEST_F(SkillsTest, AShieldIsRenewed) {
    const PacketWriter shield = PacketWriter{71, 42}.u32(Self);
    Learn(IronShirt, {.set = 2});
    Press(Key::F3);
    EXPECT_THAT(village.server.Heard(), ElementsAre(Appoint(IronShirt, 1, 2)));
    // The shield needs no target and no click. Its confirmation brings the first request, and each
    // end the next one, as long as the hero lives.
    EXPECT_THAT(HeardAfter(Appointed(IronShirt)), ElementsAre(shield));
    EXPECT_THAT(HeardAfter(Cast(0, Hero, IronShirt, 40)), IsEmpty());
    EXPECT_THAT(HeardAfter(End(IronShirt)), ElementsAre(shield));
    village.server.Says(PacketWriter{246, 0}.u32(0));
    EXPECT_THAT(HeardAfter(End(IronShirt)), IsEmpty()) << "the dead need none";
    // Back among the living, the hero asks again by himself, without a press of F3.
    EXPECT_THAT(HeardAfter(PacketWriter{212, 3}.u8(0).u32(Hero)), ElementsAre(shield));
}

TEST_F(SkillsTest, WithManaTheHeroKeepsThePaceBetweenTwoRuns) {
    const PacketWriter run{71, 43};
    // The mana is exactly what one run costs. That is enough for another run, and 4 would be too
    // little.
    village.world.own.mana = 5;
    Learn(Sprint, {.set = 2, .mana = 5});
    Press(Key::F4);
    EXPECT_THAT(village.server.Heard(), ElementsAre(Appoint(Sprint, 1, 3)));
    EXPECT_THAT(HeardAfter(Appointed(Sprint)), ElementsAre(run));
    village.server.Says(PacketWriter{206, 0}.u32(Self).u16(Sprint).u8(1));
    // A reference, so the checks below read the speed of the moment. A smaller number is faster: 2
    // while running, 4 otherwise.
    const int& pace = village.hero().motion.base_speed;
    EXPECT_EQ(pace, 2);
    // The server ends the run, but another can be paid for, so the pace stays at 2 and the hero
    // doesn't stumble between two runs.
    village.server.Says(PacketWriter{206, 0}.u32(Self).u16(0).u8(0));
    EXPECT_EQ(pace, 2);
    EXPECT_THAT(HeardAfter(End(Sprint)), ElementsAre(run));
    EXPECT_EQ(pace, 2);
    village.world.own.mana = 4;
    village.server.Says(PacketWriter{206, 0}.u32(Self).u16(0).u8(0));
    // With 4 mana for a cost of 5 no further run can follow, so the end of this one brings back
    // the usual pace.
    EXPECT_EQ(pace, 4);
}

TEST_F(SkillsTest, ABadNameLocksTwoPlaces) {
    for (const int skill : {Punch, IronShirt, Sprint}) Learn(skill, {.set = 2});
    const auto name = [this](int level) {
        village.server.Says(PacketWriter{205, 0}.u32(Self).u8(level));
        village.server.Heard();
        for (const Key key : {Key::F2, Key::F3, Key::F4}) Press(key);
        return village.server.Heard();
    };
    // At level 2 only the shield gets through; F2 and F4 are locked.
    EXPECT_THAT(name(2), ElementsAre(Appoint(IronShirt, 1, 2)));
    // F2 and F4 work again. F3 was switched on in the first round, so this press turns it off and
    // sends nothing.
    EXPECT_THAT(name(1), ElementsAre(Appoint(Punch, 1, 1), Appoint(Sprint, 1, 3)));
}

TEST_F(SkillsTest, TheKeysRestWithTheirButtons) {
    for (const int skill : {Punch, IronShirt, Sprint}) Learn(skill, {.set = 2});
    // The hook must be kept in a variable, as the buttons rest only while it lives.
    const Hook held = village.ui.held.Buttons({"WellPaper::MainF2", "WellPaper::MainF4"}, ButtonLock::Inert);
    for (const Key key : {Key::F2, Key::F3, Key::F4}) Press(key);
    EXPECT_THAT(village.server.Heard(), ElementsAre(Appoint(IronShirt, 1, 2)));
}

TEST_F(SkillsTest, QuickFingersPressTheNextKeyBeforeTheLastIsUp) {
    for (const int skill : {Punch, IronShirt, Sprint}) Learn(skill, {.set = 2});
    const auto turn = [this](Key key, bool down) { village.screen.Handle(KeyEvent{key, down, false, {}}); };
    for (const auto& [key, down] : {std::pair{Key::F2, true},
                                    {Key::F3, true},
                                    {Key::F2, false},
                                    {Key::F3, false},
                                    {Key::F4, true},
                                    {Key::Control, true},
                                    {Key::F4, false},
                                    {Key::Control, false}})
        turn(key, down);
    // Each key counts once, though F3 goes down before F2 is up, and F4 is let go while Control is
    // down.
    EXPECT_THAT(village.server.Heard(),
                ElementsAre(Appoint(Punch, 1, 1), Appoint(IronShirt, 1, 2), Appoint(Sprint, 1, 3)));
    turn(Key::F2, false); // pressed before the client had the keyboard
    EXPECT_THAT(village.server.Heard(), IsEmpty());
}

TEST_F(SkillsTest, ThreeSetsAreArrangedByHand) {
    constexpr Point onBar{691, 542};
    // Punch is known but lies in no set, and FireBall lies in the second.
    Learn(Punch, {});
    Learn(FireBall, {.set = 4, .range = 5});
    village.ui.windows.ShowWindow(1, WindowId::SkillRegistration);
    for (int frame = 0; frame < 2; ++frame) village.screen.Frame();
    EXPECT_THAT(skills->listed(), ElementsAre(Punch, FireBall));
    const Point first =
        village.ui.windows.GetWindow(WindowId::SkillInfoInterface)->area().origin() + Point{20, 55};
    village.screen.Drag(first, onBar);
    // Dragging a skill to the bar only asks. The 2 is the first set's bit, and the book changes
    // when 71/36 comes back.
    EXPECT_THAT(village.server.Heard(), ElementsAre(PacketWriter{71, 35}.u16(Punch).u8(2)));
    village.server.Says(PacketWriter{71, 36}.u16(Punch).u8(2).u8(0));
    EXPECT_EQ(skills->book().sets[0][SkillClass::Attack], Punch);

    // The skills that are ready follow the set in use.
    village.server.Says(Appointed(Punch));
    village.server.Heard();
    village.input.key_alt = true;
    Press(Key::Digit2);
    // An attack was ready in the first set, so the change of set appoints the attack of the second
    // one at once.
    EXPECT_THAT(village.server.Heard(), ElementsAre(Appoint(FireBall, 2, 1)));
    village.server.Says(Appointed(FireBall));
    Press(Key::Digit3);
    // The third set has no attack, so skill 0 is appointed to empty the place.
    EXPECT_THAT(village.server.Heard(), ElementsAre(Appoint(0, 3, 1)));
    village.server.Says(Appointed(0, 1));
    Press(Key::Digit1);
    village.input.key_alt = false;

    // Back to the first set.
    village.screen.Frame();
    const Point place =
        village.ui.windows.GetWindow(WindowId::SkillRegistration)->area().origin() + Point{45, 115};
    village.server.Heard();
    const Point name{100, 0}, belowAll{60, 200};
    // The list takes the skill back wherever it is dropped: on the picture, on the name or below
    // the last entry. The server hasn't answered yet, so the skill still lies in the set and can
    // be dragged three times.
    for (const Point& onList : {first, first + name, first + belowAll}) {
        village.screen.Drag(place, onList);
        EXPECT_THAT(village.server.Heard(), ElementsAre(PacketWriter{71, 37}.u16(Punch).u8(2)));
    }
    village.server.Says(PacketWriter{71, 38}.u16(Punch).u8(2).u8(0));
    EXPECT_EQ(skills->book().sets[0][SkillClass::Attack], 0);
}

TEST_F(SkillsTest, PairsHaveTwoPlacesEach) {
    // 9 is 8 + 1, the second place of the third pair, which is index 5.
    Learn(Punch, {.pair = 9});
    // 6 is 4 + 2, two pairs at once, so the packet is ignored and the skill keeps its place.
    village.server.Says(PacketWriter{71, 101}.u16(Punch).u8(6)); // there is no such place
    EXPECT_THAT(skills->book().pairs, ElementsAre(0, 0, 0, 0, 0, Punch));
    // 3 is 2 + 1, the second place of the first pair, index 1. The skill leaves index 5, so it
    // never lies in two places.
    village.server.Says(PacketWriter{71, 101}.u16(Punch).u8(3));
    EXPECT_THAT(skills->book().pairs, ElementsAre(0, Punch, 0, 0, 0, 0));
    skills->UsePair(2);
    // Index 2 is the third pair, which the packet calls 8.
    EXPECT_THAT(village.server.Heard(), ElementsAre(PacketWriter{71, 104}.u8(8)));
    village.ui.windows.ShowWindow(1, WindowId::SkillRegistration);
    village.screen.Frame();
    constexpr Point empty{106 + 14, 204 + 14};
    village.screen.Click(village.ui.windows.GetWindow(WindowId::SkillRegistration)->area().origin() + empty);
    // A click on a place without a skill still chooses its pair, here the first, sent as 2.
    EXPECT_THAT(village.server.Heard(), ElementsAre(PacketWriter{71, 104}.u8(2)));
    village.server.Says(PacketWriter{71, 103}.u16(Punch).u8(3));
    EXPECT_THAT(skills->book().pairs, ElementsAre(0, 0, 0, 0, 0, 0));
}

TEST_F(SkillsTest, AForgottenSkillLiesNowhere) {
    Learn(Sprint, {.set = 2 + 8, .pair = 2});
    village.server.Says(Appointed(Sprint));
    // The hero is running when the skill is forgotten, so the loss must also bring his pace back
    // to 4.
    village.server.Says(PacketWriter{206, 0}.u32(Self).u16(Sprint).u8(1));
    village.server.Says(PacketWriter{71, 34}.u16(Sprint));
    EXPECT_THAT(skills->listed(), IsEmpty());
    EXPECT_EQ(skills->book().sets[0][SkillClass::Other], 0);
    EXPECT_EQ(skills->book().sets[2][SkillClass::Other], 0);
    EXPECT_EQ(skills->book().pairs[0], 0);
    EXPECT_EQ(village.hero().motion.base_speed, 4);

    Learn(Sprint, {.percent = 120});
    // Values above 100 are cut to 100.
    EXPECT_EQ(skills->book().Find(Sprint)->percent, 100);
    // The skill isn't in the table, so it doesn't enter the list at all.
    Learn(5, {}); // the skill is no longer taught
    EXPECT_THAT(skills->listed(), ElementsAre(Sprint));
    village.server.Says(PacketWriter{210, 0}.u32(Hero).upTo(78));
    EXPECT_THAT(skills->listed(), IsEmpty());
}

// The server may list all skills again at any time.
TEST_F(SkillsTest, ANewListLeavesTheSetsAsTheyAre) {
    Learn(Rush, {.set = 2 + 4});
    Learn(Sprint, {.set = 8});
    // Sets count from 0 here, so this is the second one.
    skills->UseSet(1);
    // Begins a new list. The sets must survive until the skills have come again, or the set in use
    // would lose its skill for a moment.
    village.server.Says({71, 22});
    Learn(Rush, {.set = 2 + 4});
    EXPECT_EQ(skills->book().set, 1);
    EXPECT_EQ(skills->book().current()[SkillClass::Other], Rush);
    // Time for the client to clean up: Rush came again and stays, while Sprint didn't and leaves
    // the third set.
    village.Play(400);
    EXPECT_EQ(skills->book().current()[SkillClass::Other], Rush);
    EXPECT_EQ(skills->book().sets[2][SkillClass::Other], 0) << "that one hasn't come again";
}

TEST_F(SkillsTest, WhereNobodyMayRunNoSetHoldsASkillForIt) {
    Learn(Rush, {.set = 2 + 4});
    auto& zones = village.data.zones.zones;
    // Gives zone 265 the village's data, so that the hero can go there.
    zones.at(265) = zones[0];
    village.landscape.ChangeZone(265);
    village.server.Heard();
    village.world.OnArrived();
    // Rush lies in two sets, bits 2 and 4, and each needs its own packet to remove it.
    EXPECT_THAT(village.server.Heard(),
                ElementsAre(PacketWriter{71, 37}.u16(Rush).u8(2), PacketWriter{71, 37}.u16(Rush).u8(4)));
}

// The effects of each kind of skill, and of those that look different when the caster has an animal's shape.
TEST_F(SkillsTest, EverybodySeesTheCast) {
    char_type& wolf = Enter(Wolf, {18, 44}, true);
    char_type& mei = Enter(Friend, {16, 46}, false);
    struct Case {
        const char* what;
        int skill;
        // The shape is written into the wolf's picture before the cast, since the choice of effect
        // depends on it.
        std::uint32_t shape; // id of a wolf that casts it; 0: the other player does
        Target target;
        std::vector<int> effects;
        int numbers = 0; // how many damage numbers appear
    };
    constexpr int arrow = 500, wave = 501; // skills that show an arrow and a wave
    const Case cases[] = {
        {"nobody knows it", 999, 0, {1, Wolf, 9}, {}},
        {"a blow", Punch, 0, {1, Wolf, 9}, {1}},
        {"it misses", Punch, 0, {1, Wolf, 0}, {1}},
        {"the hero is hit", Punch, 0, {0, Hero, 9}, {1}, 1},
        {"a missile", FireBall, 0, {0, Hero, 9}, {58}, 1},
        {"somebody out of sight", FireBall, 0, {1, 4711, 9}, {}},
        {"an arrow", arrow, 0, {0, Hero, 9}, {68}, 1},
        {"at a beast it stays one", arrow, 380, {1, Wolf, 9}, {68}},
        {"from another shape", arrow, 380, {0, Hero, 9}, {124}, 1},
        {"eight in a row", arrow, 379, {0, Hero, 9}, std::vector(8, 126), 1},
        {"all around the target", arrow, 332, {0, Hero, 9}, std::vector(20, 74), 1},
        {"on every second cell", arrow, 331, {0, Hero, 9}, std::vector(10, 72), 1},
        {"a wave of some shapes", wave, 86, {0, Hero, 9}, {83, 83, 83}, 1},
        {"and of no other", wave, 1, {0, Hero, 9}, {}, 1},
        {"a shield", IronShirt, 0, {0, Hero, 9}, {}},
        {"a glow", Glow, 0, {0, Hero, 9}, {421}},
    };
    // The two skills are added to the table before the cases run. Arrow has effect 68 there, and
    // the cases with the shapes 380, 379, 332 and 331 show when another number takes its place.
    village.data.skills.infos.push_back({.id = arrow, .kind = 1, .name = "", .effect = 68, .text = ""});
    village.data.skills.infos.push_back({.id = wave, .kind = 1, .name = "", .effect = 82, .text = ""});
    for (const auto& [what, skill, shape, target, effects, numbers] : cases) {
        SCOPED_TRACE(what);
        // Without this, effects and numbers of one case would be counted again in the next.
        village.world.effects.Clear();
        wolf.identity.pos = shape;
        // A shape means that the wolf casts, as kind 1. Otherwise it is the other player, as kind
        // 0.
        village.server.Says(shape ? Cast(1, Wolf, skill, 100, {target})
                                  : Cast(0, Friend, skill, 100, {target}));
        EXPECT_EQ(Playing(), effects);
        // Blows between others show no number. In these cases one appears only when the hero is
        // hit, and not for the shield or the glow.
        EXPECT_EQ(std::ssize(village.world.effects.particles.texts()), numbers);
    }
    // The cast also turns the caster and puts her into the fighting phase.
    village.server.Says(Cast(0, Friend, Punch, 100, {{1, Wolf, 9}}));
    EXPECT_EQ(mei.animation.dir, 2);
    EXPECT_EQ(mei.animation.phase, Phase::Fighting);
}

TEST_F(SkillsTest, FireRisesFromTheGroundInLines) {
    Enter(Friend, {16, 46}, false);
    village.server.Says(Cast(0, Friend, GroundFire, 100, {{0, Hero, 5}}));
    // Two lines beside the middle one, on every second of four cells; the target burns as well.
    EXPECT_EQ(std::ranges::count(Playing(), 65), 2 + 2 * 2 + 1);
}

TEST_F(SkillsTest, OthersRunAndGlow) {
    char_type& mei = Enter(Friend, {16, 46}, false);
    // Skill 0 ends whatever the other player was using.
    const auto uses = [this](int skill) {
        village.server.Says(PacketWriter{206, 0}.u32(Friend).u16(skill).u8(1));
        village.Play(3);
    };
    uses(Sprint);
    EXPECT_EQ(mei.motion.base_speed, 2);
    uses(119);
    EXPECT_THAT(Playing(), ElementsAre(421)) << "it looks like 108";
    uses(0);
    EXPECT_EQ(mei.motion.base_speed, 4);
    EXPECT_THAT(Playing(), IsEmpty());

    // Shields, of which some have variants.
    for (const auto& [skill, variant, effect] : {std::tuple{IronShirt, 0, 312}, {88, 5, 311}, {89, 5, 354}}) {
        const auto shield = [&, skill, variant](int level) {
            // Level 3 shows the shield and level 255 takes it away. The variant is sent both
            // times, and the effect must go either way.
            village.server.Says(PacketWriter{208, 0}.u32(Friend).u16(skill).u8(level).u8(variant));
        };
        shield(3);
        EXPECT_THAT(Playing(), ElementsAre(effect)) << skill;
        shield(255);
        EXPECT_THAT(Playing(), IsEmpty()) << skill;
    }
}

// The fires that the hero lights would have the hero's number.
TEST_F(SkillsTest, WhoeverHasANumberOfTheClientsOwnHarmsNobody) {
    // This player's id lies among the numbers that begin at FirstEffectObject, so it could be
    // mistaken for an object of the client.
    constexpr std::uint32_t stranger = FirstEffectObject + 3;
    village.server.Says(HeroWorld::Player(stranger, {16, 46}));
    village.server.Says(Cast(0, stranger, GroundFire, 100, {{0, Hero, 5}}));
    // A long stretch, so that the hero's life is checked well after the cast and not just at its
    // start.
    village.Play(3000);
    EXPECT_TRUE(village.world.hero().live());
}

} // namespace
