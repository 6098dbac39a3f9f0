// Prints the line of code that reads each packet. The script tools/handlers runs it.

#include "../Framework/TestMachine.h"
#include "Framework/Client.h"

#include <cstdio>

int main() {
    TestMachine machine;
    Logs logs{machine.machine};
    const Settings settings;
    Basics basics{machine.machine, settings, logs.main};
    Reports reports{machine.machine, settings, logs};
    Client client{machine.machine, settings, logs, basics, reports};
    for (KtNetwork* server : {&client.net.login(), &client.net.game()})
        for (const auto& [packet, where] : server->dispatch().Readers()) {
            const std::string_view file = where.file_name(); // relative to the build folder
            std::printf("%d/%d -> %s:%u\n", packet.main, packet.sub, file.substr(file.rfind("src/")).data(),
                        where.line());
        }
}
