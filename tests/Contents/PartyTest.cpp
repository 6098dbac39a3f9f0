/*
 * Follows a player's party through its packets: opening the window asks for the list, an announced
 * number of members fills it, and later changes make the party ask again. Invitations are answered
 * through a question window or, if the player refuses groups, without one. The last test feeds the
 * party's abilities through their states and compares the notice and the remaining list after each
 * packet. The texts given to the game are short, so that an expected string shows which entry was
 * picked.
 */
#include "Party/Party.h"
#include "Party/PartySystem.h"
#include "Play/ServerOptions.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct PartyTest : testing::Test {
    // The position of a text in its table matters. In table 307 Strength is 1, Speed 2, Dragon 19,
    // Tiger 22 and Feather 25; in table 306 the notices of abilities lie at 4 to 9.
    TestGame game{
        {{237, {"here", "away"}},
         {238, {"member", "leader"}},
         {260, {"%s invites you"}},
         {306, {"", "", "", "", "%s begins", "%s rests", "%s ends", "+ %s", "- %s", "no more %s"}},
         {307, {"", "Strength", "Speed", "", "", "", "",       "", "", "",      "", "", "",
                "", "",         "",      "", "", "", "Dragon", "", "", "Tiger", "", "", "Feather"}}}};
    Party party{game.tools};

    void SetUp() override { game.Start(); }
    bool IsOpen(int id) const { return game.ui.windows.IsShown(id); }
    std::string Notice() const {
        const auto& lines = game.world.notices.lines();
        return lines.empty() ? "" : lines.back();
    }
    void Tells(std::uint32_t id, const std::string& name, bool leads, bool away) {
        game.server.Says(PacketWriter{43, 42}.u32(id).name(name).u8(leads).u8(away));
    }
    // Two members are announced but three are told, so the third must be dropped.
    void TellsOfTwo() {
        game.server.Says(PacketWriter{43, 41}.u8(2));
        Tells(7, "Li", true, false);
        Tells(8, "Mei", false, true);
        Tells(9, "Nobody", true, false);
    }
};

TEST_F(PartyTest, TheWindowAsksWhoIsInIt) {
    game.ui.windows.Toggle(PartySystem::Id);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{43, 31}));
    TellsOfTwo();
    // A second announcement starts the list afresh; otherwise there would be four members.
    TellsOfTwo();
    ASSERT_EQ(party.members().size(), 2) << "as many as were announced";
    EXPECT_EQ(party.members()[0].rank, "leader");
    EXPECT_EQ(party.members()[1].state, "away");
    EXPECT_TRUE(party.Has(8));
    EXPECT_FALSE(party.Has(9));

    party.Leave();
    // The first call empties the party and closes the window without waiting for the server, so
    // the second has nothing left to leave and sends nothing.
    party.Leave();
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{43, 12}));
    EXPECT_FALSE(IsOpen(PartySystem::Id));
    EXPECT_FALSE(party.Has(8));
}

TEST_F(PartyTest, ChangesAskForTheListAgainAndMarkItsMembers) {
    const PacketWriter ask{43, 31};
    game.ui.windows.Toggle(PartySystem::Id);
    // The request from opening the window is still unanswered, so three changes send nothing now.
    // They are remembered, and when the list is complete they lead to one further request, not
    // three.
    for (int change : {43, 44, 45}) game.server.Says({43, change});
    EXPECT_THAT(game.server.Heard(), ElementsAre(ask)) << "the first list is still to come";
    char_type& mei = *game.world.characters.Enter(8);
    TellsOfTwo();
    EXPECT_THAT(game.server.Heard(), ElementsAre(ask));
    EXPECT_TRUE(mei.identity.party);
    // A list of zero members is complete at once. It takes the mark from the character who was in
    // the former list and also answers the open request, so the next change may ask again.
    game.server.Says(PacketWriter{43, 41}.u8(0));
    EXPECT_FALSE(mei.identity.party);
    game.server.Says({43, 43});
    EXPECT_THAT(game.server.Heard(), ElementsAre(ask));
}

TEST_F(PartyTest, AnInvitationGetsOneAnswer) {
    const auto invite = [this] { game.server.Says(PacketWriter{43, 33}.text("Li", 13)); };
    const std::pair<bool, int> answers[] = {{true, 21}, {false, 22}};
    for (const auto& [yes, answer] : answers) {
        invite();
        ASSERT_TRUE(IsOpen(WindowId::PartyAgree));
        game.screen.Answer(WindowId::PartyAgree, yes);
        EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{43, answer}));
        EXPECT_FALSE(IsOpen(WindowId::PartyAgree));
    }
    // With groups refused the invitation gets the same packet 22 as a click on no, but the player
    // isn't asked.
    game.options.Refuse(RequestKind::Groups, true);
    invite();
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{43, 22}));
    EXPECT_FALSE(IsOpen(WindowId::PartyAgree));
}

TEST_F(PartyTest, InTheArenaPlayersAreInvitedIntoTheTeam) {
    party.Invite(7);
    // From here on a contest is reported, and the same call sends 51 instead of 11.
    const Hook fights = game.world.ask.contest.Add([] { return Contest::BattleOfTheWarrior; });
    party.Invite(7);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{43, 11}.u32(7), PacketWriter{43, 51}.u32(7)));
}

TEST_F(PartyTest, AbilitiesComeAndGo) {
    // State 3 is left out on purpose of the names: the row that uses it expects no notice and an
    // unchanged list.
    enum { On = 1, Off, Ended = 4 };
    const struct {
        int type, state, extended;
        std::string notice;
        std::vector<int> left;
    } rows[] = {
        {13, On, 0, "Strength begins", {1}},
        {0, On, 13, "+ Dragon", {1, 19}},
        {0, On, 16, "+ Tiger", {1, 19, 22}},
        {14, Off, 0, "Speed rests", {2, 19, 22}},
        {0, 3, 13, "", {2, 19, 22}},
        {0, Off, 13, "- Dragon", {2, 22}},
        {0, Ended, 19, "no more Feather", {2, 22}},
        {0, Ended, 16, "no more Tiger", {2}},
        {14, Ended, 0, "Speed ends", {}},
        {0, On, 60'000, "string error begins", {60'006}},
    };
    // A type of 13 gives name 1 and 14 gives 2, so 12 is taken off; an extended number gets 6
    // added, so 13 becomes 19 and 60'000 becomes 60'006. An ordinary ability stands in front and
    // replaces the former one, and it stays while it rests. An extended one leaves the list when
    // it is switched off. Ending one that isn't listed still gives its notice.
    for (const auto& [type, state, extended, notice, left] : rows) {
        // Without this the row that expects no notice would find the one of the row before.
        game.world.notices.clear_notice_lines();
        game.server.Says(PacketWriter{43, 46}.u16(type).u16(state).u16(extended));
        EXPECT_EQ(Notice(), notice);
        std::vector<int> names;
        for (const auto& ability : party.abilities()) names.push_back(ability.name);
        EXPECT_EQ(names, left) << notice;
    }
    // The list still holds 60'006, a name without a text, and the window has to cope with drawing
    // it.
    game.ui.windows.ShowWindow(1, PartySystem::Id);
    game.Render();
}

} // namespace
