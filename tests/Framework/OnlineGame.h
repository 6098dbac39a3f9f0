#pragma once
// Runs the whole client in the test world, with its servers, as fast as possible. The test plays the player's
// part:
//
//     OnlineGame game;
//     game.LogIn("first");
//     game.EnterWorld();
//     game.Click({400, 200});
//
// Several players meet when their games share a world:
//
//     OnlineGame one, other{one.world};

#include "Framework/Application.h"
#include "TestMachine.h"
#include "TestWorld/Servers.h"

#include <sys/socket.h>
#include <thread>
#include <unistd.h>

// The client's end of a line to servers on the same thread. A real socket has its own thread, whose pace would be
// different each time.
class DirectSocket final : public Socket {
public:
    explicit DirectSocket(int end) : m_end{end} {}
    ~DirectSocket() override { close(m_end); }

    void Send(std::span<const std::byte> bytes) override {
        if (send(m_end, bytes.data(), bytes.size(), MSG_NOSIGNAL) < 0) m_state = State::Ended;
    }
    State Receive(std::vector<std::byte>& into) override {
        std::array<std::byte, 4096> block;
        ssize_t size = 0;
        while ((size = recv(m_end, block.data(), block.size(), 0)) > 0)
            into.insert(into.end(), block.begin(), block.begin() + size);
        if (size == 0) m_state = State::Ended;
        return m_state;
    }
    void Close() override { shutdown(m_end, SHUT_WR); }
    int Error() const override { return 0; }

private:
    int m_end;
    State m_state = State::Open;
};

class OnlineGame;

// The servers, and the time that passes for them and for all games.
struct OnlineWorld {
    void Frame(bool seen);

    ManualClock clock;
    ServerLoop loop{clock};
    Servers servers{loop, TestMachine::World(), {0, 0}};
    std::vector<OnlineGame*> games = {};
};

class OnlineGame {
public:
    // Changes the game folder; the servers don't know about it.
    using Change = std::function<void(const std::filesystem::path& folder)>;

    explicit OnlineGame(
        Settings with = {}, bool reportsCrashes = false, const Change& change = [](auto&) {},
        std::shared_ptr<OnlineWorld> shared = std::make_shared<OnlineWorld>())
        : world{std::move(shared)}, settings{std::move(with)} {
        change(machine.folder.path());
        basics.emplace(machine.machine, settings, logs.main);
        settings.Port = servers.ports().login;
        settings.GamePort = servers.ports().game;
        machine.machine.reportsCrashes = reportsCrashes;
        machine.machine.openSocket = [this](const std::string&, std::uint16_t port) {
            return std::make_unique<DirectSocket>(loop.Connect(port));
        };
        logs.OpenNetworkLog();
        reports.emplace(machine.machine, settings, logs);
        client.emplace(machine.machine, settings, logs, *basics, *reports);
        application.emplace(*client);
        world->games.push_back(this);
    }
    explicit OnlineGame(std::shared_ptr<OnlineWorld> shared)
        : OnlineGame{{}, false, [](auto&) {}, std::move(shared)} {}
    OnlineGame(const OnlineGame&) = delete;
    ~OnlineGame() { std::erase(world->games, this); }

    // Until the player can log in. Loading never takes the same time, so the servers stand still meanwhile.
    void Load() {
        if (!application->Create()) throw std::runtime_error{"The client doesn't start"};
        const auto frame = [this](bool seen) {
            machine.clock.Advance(FrameTime);
            Play(seen);
            std::this_thread::sleep_for(std::chrono::milliseconds{1}); // gives the loading thread time
        };
        Until([this] { return client->state.app == AppState::FrontEnd; }, frame);
    }
    void LogIn(const std::string& account) {
        if (client->state.app == AppState::Starting) Load();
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

    // Sixty frames a second, of which only some need to be drawn. Time passes for all players of the world.
    static constexpr Milliseconds FrameTime = 17;
    void Frame(bool seen) { world->Frame(seen); }

    template <typename F>
    void Until(F reached) {
        Until(reached, [this](bool seen) { Frame(seen); });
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

    std::shared_ptr<OnlineWorld> world;
    ServerLoop& loop = world->loop;
    Servers& servers = world->servers;
    TestMachine machine{world->clock};
    Settings settings;
    Logs logs{machine.machine};
    std::optional<Basics> basics;
    std::optional<Reports> reports;
    std::optional<Client> client;
    std::optional<Application> application;

private:
    friend OnlineWorld;
    void Play(bool seen) {
        client->frame.FrameMove();
        if (seen) client->frame.Render(RenderTarget{client->picture});
    }
    template <typename F, typename Step>
    void Until(F reached, Step frame) {
        for (int count = 0; !reached(); ++count) {
            if (count > 20'000) throw std::runtime_error{"The client waits in vain"};
            if (basics->closeRequested) throw std::runtime_error{"The client ends"};
            frame(count % 8 == 0);
        }
    }
};

inline void OnlineWorld::Frame(bool seen) {
    clock.Advance(OnlineGame::FrameTime);
    loop.Run(std::chrono::milliseconds{0});
    for (OnlineGame* game : games) game->Play(seen);
}
