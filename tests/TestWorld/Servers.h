#pragma once
// The test world's login server and game server. `testworld serve` runs them for players. A test runs them
// alternately with its client:
//
//     Servers servers{loop, world, {0, 0}};
//     ... OpenSocket("127.0.0.1", servers.ports().login) ...
//
// Servers/Accounts.cpp lists the accounts, and Servers/Game.h explains how to add a subject.

#include "TestWorld/Servers/Game.h"
#include "TestWorld/Servers/LoginServer.h"

#include <filesystem>

struct ServerPorts {
    std::uint16_t login = 6001;
    std::uint16_t game = 6000;
};

class Servers {
public:
    // The content of the world is read from the game folder. A port that is in use is replaced by a free one.
    Servers(ServerLoop& loop, const std::filesystem::path& world, ServerPorts wanted = {});

    ServerPorts ports() const { return {m_login.port(), m_game.port()}; }
    Game& game() { return m_game; }

    // Called for packets that no subject handles.
    std::function<void(PacketReader)> onUnanswered = [](PacketReader) {};

private:
    Accounts m_accounts;
    LoginServer m_login;
    Game m_game;
};
