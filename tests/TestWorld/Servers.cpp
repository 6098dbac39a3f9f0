#include "TestWorld/Servers.h"

#include <cstdio>

Servers::Servers(const std::filesystem::path&, ServerPorts wanted) : m_ports{wanted} {
    std::puts("The test world's servers aren't built yet: nobody answers.");
}
