/*
 * Lets the server announce quest steps and checks which stay open and what answering them sends.
 */
#include "Play/QuestSteps.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

TEST(QuestStepsTest, AStepIsAnsweredOnceByWhoeverIsAtIt) {
    TestGame game;
    const auto at = [&](std::uint32_t step, std::uint32_t quest = QuestSteps::Newcomer) {
        game.server.Says(PacketWriter{85, 20}.u32(quest).u32(step));
    };
    // Step 3 takes the place of step 1 in the same quest.
    at(1);
    at(3);
    at(1500); // an additional note, not a step
    at(3, 7);
    EXPECT_THAT(game.quests.open(),
                ElementsAre(QuestSteps::Step{1300, 3}, QuestSteps::Step{1300, 1500}, QuestSteps::Step{7, 3}));

    // Step 1 is no longer open, so nothing is sent. Answering 3 sends 3 + 1 = 4, once.
    game.quests.Answer(1, "too late");
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    for (int twice = 0; twice < 2; ++twice) game.quests.Answer(3, "done");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{85, 21}.u32(1300).u32(4)));
}
