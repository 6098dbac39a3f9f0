#pragma once
// What the screens before the game know of the servers and of the player's characters. The conversations with
// the servers fill it, the screens show it.

#include "Support/Clock.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

struct GameServer {
    std::uint32_t address = 0;
    int position = 0; // what it looks like in the list
    int number = 0;   // by which its name is known

    // The high half of the position.
    enum class Look { Closed = 2, New = 5, Busy = 6, Quiet = 8 };
    Look look() const { return static_cast<Look>(position >> 4 & 0xF); }
    bool closed() const { return look() == Look::Closed; }
};

// A list that shows some of its lines.
struct ScrolledList {
    int first = 0;
    int last = 0; // that can come first; 0 when all lines fit

    void ScrollTo(int line) { first = std::clamp(line, 0, std::max(0, last)); }
    void Scroll(int lines) { ScrollTo(first + lines); }
    void SetLast(int line) {
        last = std::max(0, line);
        ScrollTo(first);
    }
};

// What a character looks like: as it is made, and as the server tells it later.
struct HeroChoice {
    int gender = 0; // 0 or 1
    int look = 0;   // 0 or 1
    int kind = 0;   // 0 to 3
};

struct CharacterSlot {
    static constexpr int MarkedForDeletion = 169; // hours, just after the player has asked for it

    std::string name = {};
    HeroChoice choice = {};
    int level = 0;
    std::uint32_t id = 0;  // 0: an empty slot
    int deletion_wait = 0; // hours left; 0: it stays
    int grade = 0;
    std::uint32_t form = 0;
    int special_form = 0;

    bool empty() const { return id == 0; }
};

struct AccountPenalty {
    static constexpr int ForEver = 255;

    int reason = 0;
    int times = 0;
    int seconds = 0; // 0: none
};

void Wipe(std::string& secret); // overwrites it first

// What the player types to log in. No copy of it stays in memory.
struct Credentials {
    std::string account;
    std::string password;

    ~Credentials() { Wipe(); }
    void Wipe();
};

struct LoginData {
    static constexpr std::size_t MostServers = 16;
    static constexpr int ServersShown = 10;

    std::string account; // as the player typed it last: he needn't do so again

    // By which a report is found again.
    std::string serverVersion;
    std::uint32_t accountSerial = 0;
    int server = -1; // the chosen one's place in the list

    std::string notice; // of the login server
    ScrolledList noticeLines;
    std::vector<GameServer> servers;
    ScrolledList serverLines;
    bool serverChosen = false; // and not answered yet

    std::array<CharacterSlot, 3> slots;
    int selected = 0;
    bool entering = false; // the game, with the selected character
    AccountPenalty penalty;

    HeroChoice choice; // for a new character
    std::string newName;

    int message = 0; // the number of the one that is shown
    int passwordTries = 0;
    Milliseconds passwordLock = 0; // how long it still lasts

    CharacterSlot& hero() { return slots.at(static_cast<std::size_t>(selected)); }
    const CharacterSlot& hero() const { return slots.at(static_cast<std::size_t>(selected)); }
};

// Of a character's picture among those of the selection.
int slot_image_number(const CharacterSlot& slot);
