/*
 * Tries the words of an event from both ends: what is sent when the player types one, and what
 * bursts when somebody is heard saying one. Until the hook celebratedWeather answers true, they
 * are ordinary words.
 */
#include "Play/Chat/EventWords.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::StartsWith;

namespace {

struct EventWordsTest : testing::Test {
    static constexpr std::uint32_t HeroId = 100;

    TestGame game{{{285, {"rain", "wet", "answer1", "answer2", "answer3", "answer4", "answer5"}}}};

    void SetUp() override {
        game.Start();
        game.world.characters.Enter(game.world.hero(), HeroId);
    }
    std::string Sends(const std::string& typed) {
        // Drops what was sent before, so that the result holds this line alone.
        game.server.Heard();
        game.chat.SubmitChatLine(typed);
        std::string sent;
        for (const auto& packet : game.server.Heard())
            for (const auto byte : packet.packet().subspan(6)) sent += static_cast<char>(byte);
        return sent;
    }
};

TEST_F(EventWordsTest, OneOfManySaysThem) {
    EXPECT_EQ(Sends("rain"), "rain");
    const Hook celebrated = game.world.ask.celebratedWeather.Add([] { return true; });
    // Repeating the word doesn't count as flooding.
    for (int i = 0; i < 10; ++i) EXPECT_THAT(Sends("wet"), StartsWith("answer"));
    EXPECT_EQ(Sends("sun"), "sun");

    // With 49 others on the screen it is left to chance whether the hero speaks. If one of the 50
    // did each time, he would speak about 4 times in 200, so 1 to 19 are accepted.
    for (std::uint32_t id = 1; id < 50; ++id)
        game.world.characters.PlaceOnScreen(*game.world.characters.Enter(id), {400, 300});
    int heard = 0;
    for (int i = 0; i < 200; ++i) heard += Sends("rain") != "";
    EXPECT_GT(heard, 0);
    EXPECT_LT(heard, 20);
}

TEST_F(EventWordsTest, FireworksBurstOverWhoIsHeard) {
    game.world.characters.Enter(7);
    const auto bursts = [&](const char* text) {
        // Old effects would be counted too.
        game.world.effects.Clear();
        game.chat.Hear(Channel::Near, {7, "Li", text});
        return game.world.effects.playing();
    };
    EXPECT_EQ(bursts("answer3"), 0);
    const Hook celebrated = game.world.ask.celebratedWeather.Add([] { return true; });
    EXPECT_EQ(bursts("answer3"), 1);
    EXPECT_EQ(bursts("rain"), 0);
}

} // namespace
