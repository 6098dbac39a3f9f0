#pragma once
// The login server and the game server of the test world. `testworld serve` runs them for players, and a test
// for itself, in turns with its client:
//
//     Servers servers{loop, world, {0, 0}};
//     ... OpenSocket("127.0.0.1", servers.ports().login) ...
//
// Servers/Accounts.cpp tells who may log in, and Servers/Game.h how to teach them a new subject.

#include "TestWorld/Servers/Game.h"
#include "TestWorld/Servers/LoginServer.h"

#include <filesystem>

struct ServerPorts {
    std::uint16_t login = 6001;
    std::uint16_t game = 6000;
};

class Servers {
public:
    // The game folder tells them what there is in the world. A port that is taken is replaced by a free one.
    Servers(ServerLoop& loop, const std::filesystem::path& world, ServerPorts wanted = {});

    ServerPorts ports() const { return {m_login.port(), m_game.port()}; }

    // What no subject has an answer to yet.
    std::function<void(PacketReader)> onUnanswered = [](PacketReader) {};

private:
    Accounts m_accounts;
    LoginServer m_login;
    Game m_game;
};
