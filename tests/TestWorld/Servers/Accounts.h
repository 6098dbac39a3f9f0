#pragma once
// Accounts and their characters. They exist as long as the servers run.

#include "TestWorld/Servers/Being.h"
#include "TestWorld/Servers/Owner.h"

#include <array>
#include <cstdint>
#include <deque>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

struct Character : Being, Owner { // an empty slot has the id 0
    std::string name;             // in the client's encoding
    // The first look of each gender belongs to one union, the second to the other.
    std::uint8_t gender = 0, look = 0, kind = 0;
    std::uint16_t level = 1;
    std::uint16_t grade = 1;
    std::uint8_t hoursLeft = 0; // until the character is deleted; 0: it isn't marked
    bool headsGuild = false;    // the leader of a guild can't be deleted
    std::uint16_t guild = 0;    // as in packets; 0: none
    std::string guildName = {};
    std::uint8_t costume = 0; // of the premium membership; 0: none

    Character();
    std::uint32_t serial() const { return id + 700'000; } // a second id, used by some packets
    PacketWriter Appears() const override;
    PacketWriter Steps() const override;
    PacketWriter Turns() const override;
    PacketWriter Disappears() const override;
};

// How the login server answers a login: Welcome, or the number of a refusal.
inline constexpr int Welcome = -1;

struct Penalty {
    std::uint8_t reason, value;
    std::uint16_t seconds; // 0: none
};

struct Account : Owner {
    std::string name, password;
    int refusal = Welcome;
    Penalty penalty{};
    std::array<Character, 3> characters;
    bool playing = false;
};

// The login server gives the ticket to the client, which shows it to the game server.
struct Ticket {
    std::uint32_t serial, second;
    std::uint8_t third;
    std::uint32_t fourth;
    std::uint8_t fifth;

    bool operator==(const Ticket&) const = default;
};

class Accounts {
public:
    Accounts();

    Account* Find(std::string_view name, std::string_view password);
    Character* FindCharacter(std::string_view name);
    std::uint32_t NextId() { return m_nextId++; }

    Ticket Issue(Account& account);
    Account* Redeem(const Ticket& ticket); // each ticket is valid once

private:
    std::deque<Account> m_accounts;
    std::vector<std::pair<Ticket, Account*>> m_tickets;
    std::uint32_t m_nextId = 1001;
    std::uint32_t m_nextSerial = 70001;
};

// Accounts for trying things out. The password is the same as the name.
struct KnownAccount {
    std::string_view name;
    int refusal;
    std::string_view meets;
};
std::span<const KnownAccount> KnownAccounts();
