/*
 * Plays the server's part towards the character list and the second password, and checks which
 * character an answer changes. Both objects work on one LoginFlow, whose data holds the slots and
 * the selection. The answers carry no character's id, so the tests move the selection between
 * request and answer to see that the client has remembered whom it asked for.
 */
#include "Scenes/CharacterList.h"
#include "SceneTest.h"
#include "Scenes/SecondPassword.h"
#include "TestWorld/ServerDouble.h"

using testing::ElementsAre;

namespace {

struct CharacterListTest : SceneTest {
    // Members are built in this order: the flow needs the state and the random numbers, and the
    // last two need the server's net and the flow.
    ServerDouble server;
    ClientState state;
    Random random{1};
    LoginFlow flow{state, screen.ui, random};
    CharacterList characters{server.net, flow, state, screen.clock};
    CSecondPassNet password{server.net, flow, state, screen.ui};

    // Sends the three characters of an account; 0 is an empty slot.
    void Come(std::initializer_list<std::uint32_t> ids) {
        PacketWriter packet{233, 0};
        // An empty slot still takes all of its fields, with an empty name and id 0, so the slots
        // behind it keep their places.
        for (auto id : ids)
            packet.name(id ? "Hero" : "").u8(0).u8(0).u8(0).u16(1).u32(id).u8(0).u16(1).u32(0).u8(0);
        server.Says(packet);
    }
    int Selected() { return flow.data().selected; }
};

TEST_F(CharacterListTest, AnotherAccountBeginsWithItsFirstCharacter) {
    Come({1, 2, 3});
    EXPECT_EQ(Selected(), 0);
    flow.data().selected = 2;
    // The same ids mean the same account, so the selection stays.
    Come({1, 2, 3}); // the hero has left the world
    EXPECT_EQ(Selected(), 2);
    // Other ids begin a new selection at the first slot that is taken, here slot 1. Without any
    // character it is slot 0.
    Come({0, 5, 6});
    EXPECT_EQ(Selected(), 1);
    Come({0, 0, 0});
    EXPECT_EQ(Selected(), 0);
}

// The server's answers name nobody, and the player has turned to the second character before they come.
TEST_F(CharacterListTest, AnAnswerChangesTheCharacterWhomItConcerns) {
    auto& slots = flow.data().slots;
    // Sends for the first character twice and then for the second, all before an answer. Just one
    // packet may go out, since an answer couldn't be told apart from another one.
    const auto ask = [this](auto send) {
        flow.data().selected = 0;
        (characters.*send)();
        (characters.*send)(); // a double click
        flow.data().selected = 1;
        (characters.*send)();
        return server.Heard();
    };
    Come({1, 2, 0});
    // This value belongs to the second character and has to survive every answer below.
    slots[1].deletion_wait = 9;
    EXPECT_THAT(ask(&CharacterList::SendCharDelete), ElementsAre(PacketWriter{242, 0}.u32(1)));
    server.Says({245, 0});
    EXPECT_EQ(slots[0].deletion_wait, CharacterSlot::MarkedForDeletion);
    // This request gets through because the answer before it has ended the deletion.
    EXPECT_THAT(ask(&CharacterList::SendCharListSubDelrestore), ElementsAre(PacketWriter{241, 2}.u32(1)));
    server.Says({241, 3});
    EXPECT_EQ(slots[0].deletion_wait, 0);
    ask(&CharacterList::SendCharDelete);
    // This answer refuses: the first character stays unmarked, and the player gets a message.
    server.Says({241, 1});
    EXPECT_EQ(flow.message(), LoginMsg::CannotDelete);
    EXPECT_EQ(slots[0].deletion_wait, 0);
    EXPECT_EQ(slots[1].deletion_wait, 9);
}

TEST_F(CharacterListTest, TheSecondPasswordBelongsToTheCharacterWhomItConcerns) {
    auto& data = flow.data();
    Come({1, 2, 3});
    characters.SendCharDelete();
    data.selected = 1;
    server.Says({15, 12});
    EXPECT_EQ(data.selected, 0) << "the keypad lies over the one who is to be deleted";
    // Going back gives up the first deletion. Otherwise the next one, for slot 2, would not be
    // sent.
    password.OnSecondPassBack();
    data.selected = 2;
    characters.SendCharDelete();
    server.Says({15, 12});
    // Takes away what was sent so far, so that the count below begins with the password.
    server.Heard();
    for (int digit = 0; digit < 6; ++digit) password.OnSecondPassDigit(digit);
    password.OnSecondPassConfirm();
    data.selected = 1;
    // The deletion of slot 2 is still open while its password is being checked, so this one must
    // not go out.
    characters.SendCharDelete();
    EXPECT_EQ(server.Heard().size(), 1u) << "only the digits";
    server.Says({245, 0});
    for (int slot : {0, 1, 2}) EXPECT_EQ(At(data.slots, slot).deletion_wait > 0, slot == 2) << slot;
}

TEST_F(CharacterListTest, NothingTakesTheWorldAwayFromWhoPlays) {
    Come({1, 2, 3});
    // Both values say that the hero is in the world; the packets that follow would otherwise
    // change screens or slots.
    state.app = AppState::InGame;
    state.ScreenState = Screen::InGame;
    Come({4, 5, 6});
    for (int main : {238, 243, 244, 245})
        server.Says(PacketWriter{static_cast<std::uint8_t>(main), 0}.upTo(50));
    for (int sub : {1, 3}) server.Says(PacketWriter{241, sub});
    for (int sub : {1, 3, 5, 7, 8, 9, 11, 12, 14, 16}) server.Says(PacketWriter{15, sub}.u8(1).u8(1));
    EXPECT_EQ(state.app, AppState::InGame);
    EXPECT_EQ(state.ScreenState, Screen::InGame);
    // The list with the ids 4, 5 and 6 was ignored as well.
    EXPECT_EQ(flow.data().slots[0].id, 1u);
}

} // namespace
