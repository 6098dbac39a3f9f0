/*
 * Starts the whole application on a simulated machine and lets it run until the login screen, then
 * checks that loading is complete and that neither error boxes nor network faults turned up.
 */
#include "TestMachine.h"

#include "Framework/Application.h"
#include "Play/MainBar/WellPaper.h"

#include <gmock/gmock.h>

TEST(ApplicationTest, LoadsTheGameAndAsksForAName) {
    TestMachine machine;
    Logs logs{machine.machine};
    const Settings settings;
    Basics basics{machine.machine, settings, logs.main};
    Reports reports{machine.machine, settings, logs};
    Client client{machine.machine, settings, logs, basics, reports};
    Application application{client};
    ASSERT_TRUE(application.Create());

    // Run ends only through this event. It is held back until loading has reached the front end,
    // since closing earlier would leave steps undone.
    machine.player = [&](int) -> std::optional<InputEvent> {
        if (client.state.app == AppState::FrontEnd) return CloseEvent{};
        return {};
    };
    application.Run();
    EXPECT_EQ(client.progress.stepsLeft(), 0);
    EXPECT_EQ(client.state.ScreenState, Screen::Login);
    EXPECT_TRUE(client.ui.windows.Find<WellPaper>(WellPaper::Id));
    EXPECT_THAT(machine.boxes, testing::IsEmpty());
    EXPECT_EQ(machine.Text("LoadingThreadStep"), "");
    for (KtNetwork* server : {&client.net.game(), &client.net.login()})
        EXPECT_THAT(server->dispatch().faults(), testing::IsEmpty());
}
