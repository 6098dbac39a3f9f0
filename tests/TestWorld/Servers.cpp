#include "TestWorld/Servers.h"

#include <cstdio>

Servers::Servers(ServerLoop& loop, const std::filesystem::path&, ServerPorts wanted)
    : m_login{loop, NetType::Login, wanted.login}, m_game{loop, NetType::Game, wanted.game} {
    m_login.onOther = [](Player&, PacketReader in) {
        std::printf("The login server has no answer yet to %d/%d.\n", in.main(), in.sub());
    };
    m_game.onOther = [](Player&, PacketReader in) {
        std::printf("The game server has no answer yet to %d/%d.\n", in.main(), in.sub());
    };
}
