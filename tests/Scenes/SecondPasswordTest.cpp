/*
 * Plays the server's side of the second password and checks what the client answers, shows and
 * counts. Says puts a packet of group 15 into the server double, Enter types digits and confirms,
 * and Heard gives back what was sent. flow and password share one ClientState, so a packet can
 * change the screen and the next click acts on it. The tests follow entering, setting, changing,
 * skipping and locking the password.
 */
#include "Scenes/SecondPassword.h"
#include "SceneTest.h"
#include "TestWorld/ServerDouble.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr std::string_view Digest = "e10adc3949ba59abbe56e057f20f883e"; // the digest of 123456

struct SecondPasswordTest : SceneTest {
    ServerDouble server;
    ClientState state;
    Random random{1};
    LoginFlow flow{state, screen.ui, random};
    CSecondPassNet password{server.net, flow, state, screen.ui};

    void Says(int sub, int first = 0, int second = 0) {
        server.Says(PacketWriter{15, sub}
                        .u8(static_cast<std::uint64_t>(first))
                        .u8(static_cast<std::uint64_t>(second)));
    }
    void Enter(std::string_view digits) {
        for (char digit : digits) password.OnSecondPassDigit(digit - '0');
        password.OnSecondPassConfirm();
    }
    // The digest is fixed, so a test that expects this packet must have entered 123456.
    static PacketWriter Sent(int sub) { return PacketWriter{15, sub}.chars(Digest, 32); }
    int message() { return flow.message(); }
};

TEST_F(SecondPasswordTest, OnlyTheDigestOfSixDigitsIsSent) {
    for (auto [question, answer] : {std::pair{9, 10}, {12, 13}}) {
        Says(question);
        EXPECT_EQ(state.ScreenState, Screen::SecondPassword);
        // Five digits aren't sent, yet they stay entered: with the 6 that follows they make
        // 123456.
        Enter("12345");
        // Heard must hand over an answer just once, or the second round would find the first one
        // here.
        EXPECT_THAT(server.Heard(), IsEmpty());
        Enter("678"); // the last two digits are ignored
        EXPECT_THAT(server.Heard(), ElementsAre(Sent(answer)));
    }
    for (const auto& line : server.log.lines) EXPECT_THAT(line, Not(testing::HasSubstr("123456")));
}

TEST_F(SecondPasswordTest, ANewOneIsEnteredTwice) {
    Says(1);
    Enter("123456");
    Enter("123457");
    EXPECT_EQ(message(), LoginMsg::EntriesDiffer);
    password.OnSecondPassMsgOk();
    EXPECT_EQ(state.ScreenState, Screen::SecondPassword);
    EXPECT_THAT(server.Heard(), IsEmpty());
    // The first entry outlived the mismatch, so repeating it once is enough to send it.
    Enter("123456");
    EXPECT_THAT(server.Heard(), ElementsAre(Sent(2)));
    Says(3, 0);
    EXPECT_EQ(message(), LoginMsg::PasswordSet);
    password.OnSecondPassMsgOk();
    EXPECT_EQ(state.ScreenState, Screen::Heroes);
}

TEST_F(SecondPasswordTest, IsChangedByWhoKnowsIt) {
    Says(9);
    password.OnSecondPassChange();
    Enter("123456");
    // The old password is sent first, and the new one is asked for after the server's 5 with a 0.
    EXPECT_THAT(server.Heard(), ElementsAre(Sent(4)));
    Says(5, 0);
    Enter("123456");
    Enter("123456");
    EXPECT_THAT(server.Heard(), ElementsAre(Sent(6)));
    Says(7, 1);
    EXPECT_EQ(message(), LoginMsg::PasswordNotSet);
    password.OnSecondPassMsgOk(); // both entries are needed again
    Enter("123456");
    EXPECT_THAT(server.Heard(), IsEmpty());
    Enter("123456");
    EXPECT_THAT(server.Heard(), ElementsAre(Sent(6)));
}

TEST_F(SecondPasswordTest, CanBeGivenUp) {
    Says(1);
    password.OnSecondPassBack();
    EXPECT_EQ(message(), LoginMsg::ReallyNoPassword);
    // Cancel returns to the entry and sends nothing, while OK below tells the server.
    password.OnSecondPassMsgCancel();
    EXPECT_EQ(state.ScreenState, Screen::SecondPassword);
    password.OnSecondPassBack();
    password.OnSecondPassMsgOk();
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{15, 15}));
    EXPECT_EQ(state.ScreenState, Screen::Heroes);
}

TEST_F(SecondPasswordTest, WrongOnesAreCountedAndLockIt) {
    auto& data = flow.data();
    Says(11, 3);
    EXPECT_EQ(message(), LoginMsg::WrongEntry);
    EXPECT_EQ(data.passwordTries, 3);
    // The lock comes as minutes and seconds: 1 and 2 make 62 seconds, kept as 62,000 ms.
    Says(8, 1, 2);
    EXPECT_EQ(message(), LoginMsg::PasswordLocked);
    EXPECT_EQ(data.passwordTries, 5);
    EXPECT_EQ(data.passwordLock, 62'000u);
    for (int second = 0; second < 10; ++second) {
        Pass(1000);
        password.SecondPassLockTick();
    }
    // Ten ticks have left 52,000 ms, and a second lock packet must not replace them with 9 minutes
    // and 9 seconds.
    Says(8, 9, 9); // the counter doesn't start again
    EXPECT_EQ(data.passwordLock, 52'000u);
    for (int second = 0; second < 52; ++second) {
        Pass(1000);
        password.SecondPassLockTick();
    }
    EXPECT_EQ(data.passwordLock, 0u);
    // The end of the lock also clears the five failed tries.
    EXPECT_EQ(data.passwordTries, 0);
}

} // namespace
