/*
 * Checks in which order and how late a HabitualSpeech hands over its packets. Each test says
 * packets, ends the batch with EndAnswer or EndEvents, and then asks TakeDue for a time of its
 * choice, so no test really waits. Mains makes the result easy to compare.
 */
#include "TestWorld/ServerHabits.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

// {85, 1} becomes 851 and {6, 0} becomes 60. The subs have to stay below ten, as {5, 10} would
// look like {6, 0}.
static std::vector<int> Mains(const std::vector<PacketWriter>& said) {
    std::vector<int> all;
    for (const auto& packet : said) all.push_back(packet.key().main * 10 + packet.key().sub);
    return all;
}

TEST(ServerHabitsTest, ListsStayInOrderAndPause) {
    HabitualSpeech speech{{.order = 1, .pause = std::chrono::seconds{3}}};
    for (const int sub : {1, 2, 2, 2, 2, 3}) speech.Say({5, sub});
    speech.EndAnswer({5, 0}, 0);
    speech.Say({5, 4});
    speech.Say({6, 0});
    speech.EndEvents();
    // The pause falls in the middle of the four 52s. {5, 4} has to wait behind the rest of its
    // list, while {6, 0}, which was said later, overtakes it.
    EXPECT_THAT(Mains(speech.TakeDue(2999)), ElementsAre(51, 52, 52, 60));
    EXPECT_THAT(Mains(speech.TakeDue(3000)), ElementsAre(52, 52, 53, 54));
}

TEST(ServerHabitsTest, AnswersAboutPeopleComeLateAndInTheOrderOfTheQuestions) {
    constexpr CPacketKey askMenu{85, 2};
    HabitualSpeech speech{{.pause = std::chrono::seconds{3}}};
    for (const int person : {1, 2}) {
        speech.Say({85, person});
        speech.EndAnswer(askMenu, static_cast<Milliseconds>(1000 * person));
    }
    EXPECT_THAT(Mains(speech.TakeDue(3999)), ElementsAre());
    // The first answer is due at 1000 + 3000. The second question came at 2000, yet its answer
    // arrives together with the first, not at 5000.
    EXPECT_THAT(Mains(speech.TakeDue(4000)), ElementsAre(851, 852));
}

TEST(ServerHabitsTest, TheOrderOfSubjectsChanges) {
    HabitualSpeech speech{{.order = 1}};
    bool changed = false;
    for (int answer = 0; answer < 20; ++answer) {
        for (const int main : {1, 2, 1}) speech.Say({main, 0});
        speech.EndAnswer({5, 0}, 0);
        changed |= Mains(speech.TakeDue(0)).front() == 20;
    }
    EXPECT_TRUE(changed);
}

// Otherwise the removals would take away what the correction has just handed over.
TEST(ServerHabitsTest, ACorrectionOfThingsStaysInOrderAndHasNoPauseInItsRemovals) {
    for (std::uint32_t order = 1; order <= 20; ++order) {
        HabitualSpeech speech{{.order = order, .pause = std::chrono::seconds{3}}};
        for (const int main : {130, 130, 130, 70, 125, 251}) speech.Say({main, 0});
        speech.EndAnswer({130, 1}, 0);
        EXPECT_THAT(Mains(speech.TakeDue(0)), ElementsAre(1300, 1300, 1300, 700, 1250, 2510));
    }
}
