#pragma once
// Runs the whole client in the test world, with its servers, as fast as possible. The test plays the player's
// part:
//
//     OnlineGame game;
//     game.LogIn("first");
//     game.EnterWorld();
//     game.Click({400, 200});

#include "Framework/Application.h"
#include "TestMachine.h"
#include "TestWorld/Servers.h"

#include <thread>

struct OnlineMachine : TestMachine {
    OnlineMachine() {
        machine.openSocket = [](const std::string& address, std::uint16_t port) {
            return OpenSocket(address, port);
        };
    }
};

class OnlineGame {
public:
    // Changes the game folder; the servers don't know about it.
    using Change = std::function<void(const std::filesystem::path& folder)>;

    explicit OnlineGame(
        Settings with = {}, bool reportsCrashes = false, const Change& change = [](auto&) {})
        : settings{std::move(with)} {
        change(machine.folder.path());
        basics.emplace(machine.machine, settings, logs.main);
        settings.Port = servers.ports().login;
        settings.GamePort = servers.ports().game;
        machine.machine.reportsCrashes = reportsCrashes;
        logs.OpenNetworkLog();
        reports.emplace(machine.machine, settings, logs);
        client.emplace(machine.machine, settings, logs, *basics, *reports);
        application.emplace(*client);
    }

    void LogIn(const std::string& account) {
        if (!application->Create()) throw std::runtime_error{"The client doesn't start"};
        Until([this] { return client->state.app == AppState::FrontEnd; });
        client->ui.edits[0].SetText(account);
        client->ui.edits[1].SetText(account);
        Press(Key::Enter);
        UntilScreen(Screen::Notice);
        Press(Key::Enter);
        UntilScreen(Screen::Servers);
        Click({390, 170});
    }
    void EnterWorld() {
        UntilScreen(Screen::Heroes);
        Press(Key::Enter);
        Until([this] { return client->state.inGame(); });
    }

    // Sixty frames a second, of which only some need to be drawn.
    void Frame(bool seen) {
        machine.clock.Advance(17);
        loop.Run(std::chrono::milliseconds{0});
        client->frame.FrameMove();
        if (seen) client->frame.Render(RenderTarget{client->picture});
    }
    template <typename F>
    void Until(F reached) {
        for (int frame = 0; !reached(); ++frame) {
            if (frame > 20'000) throw std::runtime_error{"The client waits in vain"};
            if (basics->closeRequested) throw std::runtime_error{"The client ends"};
            Frame(frame % 8 == 0);
            // Gives the servers' and the client's other threads time.
            std::this_thread::sleep_for(std::chrono::milliseconds{1});
        }
    }
    void UntilScreen(Screen wanted) {
        Until([&] { return client->state.ScreenState == wanted; });
        for (int frame = 0; frame < 60; ++frame) Frame(frame % 8 == 0);
    }
    void Press(Key key) {
        for (bool down : {true, false}) client->router.KeyProc({key, down, false, {}});
    }
    void Click(Point at) {
        client->ui.pointer.at = at;
        client->router.MouseProc(MouseMoveEvent{at});
        for (bool down : {true, false})
            client->router.MouseProc(MouseButtonEvent{MouseButton::Left, down, false, at, {}});
    }

    OnlineMachine machine;
    ServerLoop loop{machine.clock};
    Servers servers{loop, machine.folder.path(), {0, 0}};
    Settings settings;
    Logs logs{machine.machine};
    std::optional<Basics> basics;
    std::optional<Reports> reports;
    std::optional<Client> client;
    std::optional<Application> application;
};
