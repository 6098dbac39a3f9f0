#pragma once
// Data of the screens before the game: the servers, and the player's characters. The packets of the servers
// fill it, and the screens show it.

#include "Support/Awaited.h"

#include "Support/At.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

struct GameServer {
    std::uint32_t address = 0;
    int position = 0; // position and look in the list

    // The upper half of `position`.
    enum class Look { Closed = 2, New = 5, Busy = 6, Quiet = 8 };
    Look look() const { return static_cast<Look>(position >> 4 & 0xF); }
    bool closed() const { return look() == Look::Closed; }
};

// A list of which only some lines are visible.
struct ScrolledList {
    int first = 0;
    int last = 0; // the highest first line; 0 when all lines fit

    void ScrollTo(int line) { first = std::clamp(line, 0, std::max(0, last)); }
    void Scroll(int lines) { ScrollTo(first + lines); }
    void SetLast(int line) {
        last = std::max(0, line);
        ScrollTo(first);
    }
};

// The look of a character, as the player chooses it and as the server sends it.
struct HeroChoice {
    int gender = 0; // 0 or 1
    int look = 0;   // 0 or 1
    int kind = 0;   // 0 to 3
};

struct CharacterSlot {
    static constexpr int MarkedForDeletion = 169; // hours, right after the player has deleted it

    std::string name = {};
    HeroChoice choice = {};
    int level = 0;
    std::uint32_t id = 0;  // 0: the slot is empty
    int deletion_wait = 0; // hours until the character is deleted; 0: it isn't marked
    int grade = 0;
    std::uint32_t form = 0;
    int special_form = 0;

    bool empty() const { return id == 0; }
};

// The server is asked to delete a character, or to keep one that is marked for it. Its answers name nobody.
struct DeletionRequest {
    std::uint32_t id = 0;
    bool deletes = false;
};

struct AccountPenalty {
    static constexpr int ForEver = 255;

    int reason = 0;
    int times = 0;
    int seconds = 0; // 0: none
};

void Wipe(std::string& secret); // overwrites the text before freeing it

// Name and password. They are erased from memory after use.
struct Credentials {
    std::string account;
    std::string password;

    ~Credentials() { Wipe(); }
    void Wipe();
};

struct LoginData {
    static constexpr std::size_t MostServers = 16;
    static constexpr int ServersShown = 10;

    std::string account; // the account's name, for reports and so that the player needn't type it again

    // Identifies the server in crash reports.
    std::string serverVersion;
    std::uint32_t accountSerial = 0;
    int server = -1; // index of the chosen server; -1: none

    std::string notice; // text from the login server
    ScrolledList noticeLines;
    std::vector<GameServer> servers;
    ScrolledList serverLines;
    bool serverChosen = false; // the server hasn't answered yet

    std::array<CharacterSlot, 3> slots;
    int selected = 0;
    bool entering = false; // the selected character is entering the world
    AccountPenalty penalty;
    Awaited<DeletionRequest> deletion{10'000}; // one at a time

    HeroChoice choice; // for a new character
    std::string newName;

    int message = 0; // number of the visible message
    int passwordTries = 0;
    Milliseconds passwordLock = 0; // how long the second password stays locked

    void Select(std::uint32_t id) {
        const auto slot = std::ranges::find(slots, id, &CharacterSlot::id);
        if (slot != slots.end()) selected = static_cast<int>(slot - slots.begin());
    }
    CharacterSlot& hero() { return At(slots, selected); }
    const CharacterSlot& hero() const { return At(slots, selected); }
};

// The number of a character's picture on the selection screen.
int slot_image_number(const CharacterSlot& slot);
