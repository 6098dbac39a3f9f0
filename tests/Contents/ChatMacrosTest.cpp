/*
 * Runs chat scripts against a simulated clock and compares what reaches the server, and when. Add
 * parses a script and starts it, and Play moves the time on while it collects the lines. The rows
 * describe the script language by example; the other tests cover a loop that hardly ends and input
 * that must be refused.
 */
#include "ChatMacros/ChatMacros.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct ChatMacrosTest : testing::Test {
    TestGame game;
    ChatMacros macros{game.tools};

    // What the server receives within this time; each line has the second in which it arrives.
    std::vector<std::string> Play(int seconds) {
        // Time moves in tenths of a second, and the division drops the rest: a line in the tenth
        // step is marked 1, one in the ninth 0.
        std::vector<std::string> said;
        for (int tenth = 0; tenth < 10 * seconds; ++tenth) {
            game.Pass(100);
            game.places.move.Run(MovePlace::ChatMacros);
            for (const auto& packet : game.server.Heard()) {
                // The text follows the first six bytes of the packet.
                const auto text = packet.packet().subspan(6);
                said.push_back(std::to_string((tenth + 1) / 10) + " " +
                               std::string{reinterpret_cast<const char*>(text.data()), text.size()});
            }
        }
        return said;
    }
};

TEST_F(ChatMacrosTest, PlaysWhatTheFileSays) {
    // Blank lines are skipped, but leading spaces stay. A delay adds to the interval: 1 + 3 + 1
    // gives second 5. A loop stops before its end, so 1 to 4 runs three times, and step 0 runs
    // once. An inner loop already sees the outer variable one step further: after "0:" come "1,5"
    // and "1,6".
    const struct {
        const char* script;
        std::vector<std::string> said;
    } rows[] = {
        {"<Script><Chat intarvalTime='1'>Hello<Delay time='3' />World</Chat></Script>",
         {"1 Hello", "5 World"}},
        {"<?xml version='1.0'?><!-- mine --><S><Chat>a\r\n\nb &amp; c</Chat><Mouse><Click "
         "x='1'/></Mouse></S>",
         {"0 a", "0 b & c"}},
        {"<S>\n  <Chat intarvalTime='1'>\n    neat\n\n    rows\n  </Chat>\n</S>",
         {"1     neat", "2     rows"}},
        {"<S><Value name='who' value='Li'/><Chat>#who# ## #nobody#!</Chat></S>", {"0 Li # !"}},
        {"<S><Loop name='i' start='1' end='4' step='1' intarvalTime='2'>#i#</Loop></S>",
         {"2 1", "4 2", "6 3"}},
        {"<S><Loop name='i' start='0' end='2' step='1'>#i#:<Loop name='j' start='5' end='7' step='1'>#i#,#j#"
         "</Loop></Loop></S>",
         {"0 0:", "0 1,5", "0 1,6", "0 1:", "0 2,5", "0 2,6"}},
        {"<S><Loop name='i' start='0' end='9' step='0'>once</Loop><Loop start='3' end='3'>never</Loop></S>",
         {"0 once"}},
        {"<S><Loop start='1' end='3' step='1'>100##</Loop></S>", {"0 100#", "0 100#"}},
    };
    for (const auto& [script, said] : rows) {
        ASSERT_TRUE(macros.Add(script)) << script;
        EXPECT_EQ(Play(10), said) << script;
        EXPECT_FALSE(macros.playing());
    }
}

TEST_F(ChatMacrosTest, AnEndlessLoopHurtsNobody) {
    // Play can only return if the loop is spread over many calls instead of being unrolled at
    // once.
    ASSERT_TRUE(macros.Add("<S><Loop name='i' start='0' end='2147483647' step='1'>#i#</Loop></S>"));
    Play(1);
    EXPECT_TRUE(macros.playing());
    game.places.reset.Run(ResetPlace::InterfaceFlags);
    EXPECT_THAT(Play(1), IsEmpty());
}

TEST_F(ChatMacrosTest, SaysWhatIsWrongWithAFile) {
    for (const char* broken :
         {"", "text", "<S>", "<S><Chat></S></Chat>", "<S a=1/>", "<!--", "<S><![CDATA[x</S>"})
        EXPECT_FALSE(macros.Add(broken)) << broken;
    std::string deep;
    // A parser that calls itself for each nested tag would run out of stack here.
    for (int i = 0; i < 100'000; ++i) deep += "<S>";
    EXPECT_FALSE(macros.Add(deep));
    EXPECT_FALSE(macros.Load("/nowhere/x.cs.xml"));
    // Eight refused texts and one missing file leave a single notice: Add answers only with false,
    // while Load tells the player.
    EXPECT_EQ(game.world.notices.lines().size(), 1);
}

} // namespace
