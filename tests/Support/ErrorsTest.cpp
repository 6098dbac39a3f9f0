/*
 * Checks how errors are gathered for the player and lead to the end of the game, and how a worker
 * thread is stopped and replaced. The callbacks only note their names, which makes the order of
 * the steps comparable.
 */
#include "Support/ErrorMsg.h"
#include "Support/LogFile.h"
#include "Support/WorkerThread.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

TEST(ClientExitTest, CollectsWhatThePlayerWillReadAndCloses) {
    ManualClock clock;
    CXLogImplement log{clock, {}, LogTo::Memory};
    log.SetRawMode(true);
    // Takes away the line that the log begins with, so that the next one is the error.
    log.PopLine();

    std::vector<std::string> steps;
    ClientExit exit{log,
                    {.stopLoading = [&] { steps.push_back("stop loading"); },
                     .closeWindow = [&] { steps.push_back("close"); },
                     .quit = [&] { steps.push_back("quit"); }}};
    exit.ErrorMsg("中 [%s]");
    EXPECT_THAT(steps, ElementsAre("stop loading", "close"));
    EXPECT_EQ(log.PopLine(), "Error : 中 [%s]");
    EXPECT_EQ(log.PopLine(), "Call PostMessage(WM_CLOSE):ErrorMsg - 46");

    // The text is cut to 255 characters, and the file reported twice below is listed once.
    exit.ErrorMsg(std::string(300, 'x'));
    for (int i = 0; i < 2; ++i) exit.Report("data\\ext\\texture.dat", Loss::Fatal);
    steps.clear();
    exit.Report("data\\sound\\eff.dat", Loss::Bearable);
    EXPECT_THAT(steps, ElementsAre()) << "the player goes on";
    // TakeErrors hands the lists over and leaves them empty.
    const auto errors = exit.TakeErrors();
    EXPECT_THAT(errors.bearable, ElementsAre("data\\sound\\eff.dat"));
    EXPECT_THAT(errors.texts, ElementsAre("中 [%s]", std::string(255, 'x')));
    EXPECT_THAT(errors.files, ElementsAre("data\\ext\\texture.dat"));
    EXPECT_THAT(exit.TakeErrors().files, ElementsAre()) << "nobody reads them twice";

    exit.PostQuitRequest(12058, "ShopSub5");
    EXPECT_EQ(steps.back(), "quit");
}

TEST(WorkerThreadTest, StopsOnRequest) {
    WorkerThread worker;
    std::atomic<int> started = 0, ended = 0;
    auto work = [&](std::stop_token stop) {
        ++started;
        while (!stop.stop_requested()) std::this_thread::yield();
        ++ended;
    };
    ASSERT_TRUE(worker.StartWorkerThread(work));
    EXPECT_TRUE(worker.running());
    while (started == 0) std::this_thread::yield();
    // A second start has to stop the running work and wait for it, so ended is already 1 when the
    // call returns.
    ASSERT_TRUE(worker.StartWorkerThread(work));
    EXPECT_EQ(ended, 1) << "the first must end before the second begins";
    worker.StopWorkerThread();
    EXPECT_FALSE(worker.running());
    // This holds only if StopWorkerThread waits for the thread as well.
    EXPECT_EQ(ended, started);
}

} // namespace
