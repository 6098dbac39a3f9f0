#pragma once
// The login server and the game server of the test world, on loopback. They answer from the moment they are
// built until they are destroyed.

#include <cstdint>
#include <filesystem>

struct ServerPorts {
    std::uint16_t login = 6001;
    std::uint16_t game = 6000;
};

struct Account {
    const char* name;
    const char* password;
};

// Who may log in; the first of them is told to whoever starts the world.
inline constexpr Account Accounts[] = {{"first", "first"}, {"second", "second"}};

class Servers {
public:
    // The world's folder tells them what there is. Where a port is taken, a free one takes its place.
    explicit Servers(const std::filesystem::path& world, ServerPorts wanted = {});

    ServerPorts ports() const { return m_ports; }

private:
    ServerPorts m_ports;
};
