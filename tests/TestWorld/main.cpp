// testworld write FOLDER    writes the test world's game folder
// testworld serve FOLDER    returns control of its output when the servers answer, and serves on for as long
//                           as anybody plays in that folder; does nothing when another process serves it

#include "Support/IniFile.h"
#include "TestWorld/Servers.h"
#include "TestWorld/World.h"

#include <cstdio>
#include <cstdlib>
#include <fcntl.h>
#include <fstream>
#include <string_view>
#include <sys/file.h>
#include <unistd.h>

namespace fs = std::filesystem;
using namespace std::chrono_literals;

namespace {

int Write(const fs::path& folder) {
    // An interrupted run leaves an incomplete folder without this file.
    const auto whole = folder / "data" / "whole";
    fs::remove(whole);
    WriteWorld(folder);
    std::ofstream{whole};
    return 0;
}

void Introduce(const fs::path& folder, ServerPorts ports) {
    IniFile settings{folder / "Client.ini"};
    settings.Set("LOGIN", "Address", "127.0.0.1");
    settings.Set("LOGIN", "Port", ports.login);
    settings.Set("LOGIN", "GamePort", ports.game);
    settings.Save();
}

constexpr const char* HowToPlay = R"(
Then click on the first server, the green one, and press Return once more for your hero.

Click where to go and whom to talk to, to strike or to pick up.
  Tab         the map                    F9 to F12   hero, bag, skills, system
  Ctrl+Shift  players' names             F2 to F4    skills: strike, defend, others
  Alt+Enter   the whole screen           right click on a player: trade, party, equipment
  /market on  typed on the market: your own stall

Five things to try. You arrive before the hall; down is south.
  1. Talk to the elder beside you. The bandits' chief, in the forest, has a token that he pays for.
  2. Buy a sword from the smith, at the house to the left of the well. Your level is 12, so take
     the second one. In your bag (F10), pull it onto the sword that you carry.
  3. Fight the slimes on the duelling ground, in the south-west, and click on what they leave.
     The wooden dummies there never hit back.
  4. Run ./play again and log in as "second": two heroes meet before the hall.
  5. Leave through the southern gate: quests, workshops, games and a fair. The bridge in the east
     leads to the forest, where everything bites.

Heroes begin anew with the next start of the world, that is when nobody has played for a moment.

)";

void GreetPlayers() {
    std::puts("Log in with one of these names; it is the password, too:");
    std::string refused;
    for (const auto& [name, refusal, meets] : KnownAccounts())
        if (refusal == Welcome)
            std::printf("  %-10.*s %.*s\n", int(name.size()), name.data(), int(meets.size()), meets.data());
        else
            refused.append(refused.empty() ? "" : ", ").append(name);
    std::printf("and, to see how somebody is turned away: %s\n%s", refused.c_str(), HowToPlay);
}

// An option of tools/in-world, in the unit of its default value.
template <typename Value>
Value Setting(const char* name, Value usual) {
    const char* value = std::getenv(name);
    return value ? static_cast<Value>(std::atoi(value)) : usual;
}

// Each client holds a shared lock on the folder. The server holds the lock on its data.
int Serve(const fs::path& folder) {
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    const int players = open(folder.c_str(), O_RDONLY | O_CLOEXEC);
    const int service = open((folder / "data").c_str(), O_RDONLY | O_CLOEXEC);
    if (players < 0 || service < 0) {
        std::fprintf(stderr, "There is no world in %s.\n", folder.c_str());
        return 1;
    }
    if (flock(service, LOCK_EX | LOCK_NB) != 0) {
        GreetPlayers(); // also the next player, whose world runs already
        return 0;
    }

    setsid(); // the server must survive the terminal in which it was started
    ServerLoop loop;
    loop.line = {.delay = Setting("DELAY", 0ms), .silence = Setting("SILENCE", 0s)};
    loop.habits = {.order = Setting("ORDER", 0u), .pause = Setting("PAUSE", 0s)};
    Servers servers{loop, folder};
    servers.onUnanswered = [](PacketReader in) {
        std::printf("The game server has no answer yet to %d/%d.\n", in.main(), in.sub());
    };
    Introduce(folder, servers.ports());
    GreetPlayers(); // tools/in-world takes silence for a failure and shows the reason
    std::fflush(stdout);
    dup2(STDERR_FILENO, STDOUT_FILENO);

    while (flock(players, LOCK_EX | LOCK_NB) != 0) loop.Run(std::chrono::milliseconds{100});
    close(service); // released first, so that the next client starts a new server
    return 0;
}

} // namespace

int main(int count, char** words) {
    const std::string_view verb = count == 3 ? words[1] : "";
    try {
        if (verb == "write") return Write(words[2]);
        if (verb == "serve") return Serve(words[2]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    std::fprintf(stderr, "testworld write FOLDER | testworld serve FOLDER\n");
    return 2;
}
