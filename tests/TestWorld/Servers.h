#pragma once
// The login server and the game server of the test world. `testworld serve` runs them for players, and a test
// for itself, in turns with its client:
//
//     Servers servers{loop, world, {0, 0}};
//     ... OpenSocket("127.0.0.1", servers.ports().login) ...

#include "TestWorld/Server.h"

#include <filesystem>

struct ServerPorts {
    std::uint16_t login = 6001;
    std::uint16_t game = 6000;
};

struct Account {
    const char* name;
    const char* password;
};

// Who may log in. `testworld serve` tells the first of them.
inline constexpr Account Accounts[] = {{"first", "first"}, {"second", "second"}};

class Servers {
public:
    // The game folder tells them what there is in the world. A port that is taken is replaced by a free one.
    Servers(ServerLoop& loop, const std::filesystem::path& world, ServerPorts wanted = {});

    ServerPorts ports() const { return {m_login.port(), m_game.port()}; }

private:
    struct Player : ServerClient {};

    Server<Player> m_login;
    Server<Player> m_game;
};
