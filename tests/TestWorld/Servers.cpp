#include "TestWorld/Servers.h"

#include <cstdio>
#include <stdexcept>

namespace {

std::uint16_t ThisOrAnyPort(std::uint16_t wanted) {
    ServerLoop trial;
    try {
        const Server<ServerClient> first{trial, NetType::Login, wanted};
        return wanted;
    } catch (const std::runtime_error&) {
        return 0;
    }
}

} // namespace

Servers::Servers(ServerLoop& loop, const std::filesystem::path&, ServerPorts wanted)
    : m_login{loop, NetType::Login, ThisOrAnyPort(wanted.login)}, m_game{loop, NetType::Game,
                                                                         ThisOrAnyPort(wanted.game)} {
    m_login.onOther = [](Player&, PacketReader in) {
        std::printf("The login server has no answer yet to %d/%d.\n", in.main(), in.sub());
    };
    m_game.onOther = [](Player&, PacketReader in) {
        std::printf("The game server has no answer yet to %d/%d.\n", in.main(), in.sub());
    };
}
