/*
 * Runs lists of loading steps on a real thread and checks their order, the ways they can end and
 * the log file they leave. The tests steer the thread through the shared progress object and the
 * stop and abort calls, and look at results after the thread has ended. That order matters,
 * because the steps write to plain local variables of the tests.
 */
#include "Data/LoadingThread.h"

#include "Platform/FileSystem.h"
#include "Support/TemporaryFile.h"

#include <gmock/gmock.h>

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

struct LoadingThreadTest : testing::Test {
    using Work = std::function<void()>;
    using Result = LoadingThread::Result;

    TemporaryFolder folder;
    LoadingProgress progress;
    // Atomic, as the callback may set it on the loading thread. It and the progress are declared
    // before the thread object that uses them, so they outlive it.
    std::atomic<bool> broken = false;
    LoadingThread loading{progress, folder.path(), [this] { broken = true; }};

    std::vector<std::string> Logs() const { // the logs of loading steps
        std::vector<std::string> texts;
        // A directory is listed in no particular order, so comparing with ElementsAre suits at
        // most one log.
        for (const auto& file : fs::directory_iterator{folder.path()})
            if (auto bytes = ReadWholeFile(file.path()))
                texts.emplace_back(reinterpret_cast<const char*>(bytes->data()), bytes->size());
        return texts;
    }
    void WaitForEnd() const {
        while (loading.running()) std::this_thread::yield();
    }
};

} // namespace

TEST_F(LoadingThreadTest, WorksInOrderOnceTheScreenIsThere) {
    std::vector<std::string> seen;
    auto look = Work{[&] { seen.push_back(progress.text() + " " + std::to_string(progress.stepsLeft())); }};
    ASSERT_TRUE(loading.StartLoadingThread(
        {look, AwaitScreen{}, NextStep{}, ShowText{"one"}, look, NextStep{}, look}));
    // The pause gives the thread time to run past AwaitScreen by mistake. A slow thread can't fail
    // the next check, since it is still running then too.
    std::this_thread::sleep_for(std::chrono::milliseconds{5});
    EXPECT_TRUE(loading.running());
    progress.ScreenShown();
    WaitForEnd();
    // Each NextStep takes one off the steps left, from 19 to 17, and the text stays until another
    // is shown.
    EXPECT_THAT(seen, ElementsAre(" 19", "one 18", "one 17"));
    EXPECT_EQ(loading.result(), Result::Done);
    EXPECT_THAT(Logs(), ElementsAre()) << "it has nothing to tell any more";
}

TEST_F(LoadingThreadTest, StopsBeforeTheNextStepAndLeavesItsLog) {
    progress.ScreenShown();
    // The stop is requested in the middle of a step. The line after it is still logged, because
    // only the following NextStep heeds the request; the result then stays at Loading and the log
    // is kept.
    ASSERT_TRUE(loading.StartLoadingThread({NextStep{}, Work{[this] { loading.RequestStop(); }},
                                            LogLine{"reached()"}, NextStep{}, LogLine{"never()"}}));
    WaitForEnd();
    EXPECT_EQ(loading.result(), Result::Loading);
    EXPECT_THAT(Logs(), ElementsAre(testing::AllOf(HasSubstr("\t\t\treached()\n"), Not(HasSubstr("never")))));
    DeleteLoadingStepLogs(folder.path());
    EXPECT_THAT(Logs(), ElementsAre());
}

TEST_F(LoadingThreadTest, AnAbortEndsTheWaitForTheScreen) {
    ASSERT_TRUE(loading.StartLoadingThread({AwaitScreen{}}));
    // ScreenShown is never called here, so the abort itself has to wake the waiting thread, and it
    // returns only when the thread has ended.
    loading.AbortLoadingThread();
    EXPECT_FALSE(loading.running());
}

TEST_F(LoadingThreadTest, SaysWhenItBreaks) {
    ASSERT_TRUE(loading.StartLoadingThread({Work{[] { throw std::bad_alloc{}; }}, LogLine{"never()"}}));
    WaitForEnd();
    // This holds only if the callback is called before running() turns false.
    EXPECT_TRUE(broken);
    EXPECT_EQ(loading.result(), Result::EndedEarly);
}

TEST(LoadingThreadWithoutLogTest, Works) {
    LoadingProgress progress;
    // The log can't be created in this folder, yet the work has to be done.
    LoadingThread loading{progress, "/no/such/folder", [] {}};
    bool worked = false;
    ASSERT_TRUE(loading.StartLoadingThread({std::function<void()>{[&] { worked = true; }}}));
    loading.AbortLoadingThread();
    EXPECT_TRUE(worked);
}
