#pragma once
// Who may log in, and which characters they have. All of it lasts while the servers run.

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

struct Character : Being, Owner {                // with the id 0 its slot is empty
    std::string name;                            // as the client writes it
    std::uint8_t gender = 0, look = 0, kind = 0; // of each look is one of the two unions
    std::uint16_t level = 1;
    std::uint16_t grade = 1;
    std::uint8_t hoursLeft = 0; // until it is deleted; 0: it stays
    bool headsGuild = false;    // such a character can't be deleted
    std::uint16_t guild = 0;    // as clients are told; 0: he has none
    std::string guildName = {};
    std::uint8_t costume = 0; // of members; 0: he wears none

    Character();
    PacketWriter Appears() const override;
    PacketWriter Steps() const override;
    PacketWriter Turns() const override;
    PacketWriter Disappears() const override;
};

// How the login server turns an account away; or it doesn't.
inline constexpr int Welcome = -1;

struct Penalty {
    std::uint8_t reason, value;
    std::uint16_t seconds; // 0: there is none
};

struct Account : Owner {
    std::string name, password;
    int refusal = Welcome;
    Penalty penalty{};
    std::array<Character, 3> characters;
    bool playing = false;
};

// The login server gives one to the player, and he shows it to the game server.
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
    Account* Redeem(const Ticket& ticket); // once

private:
    std::deque<Account> m_accounts;
    std::vector<std::pair<Ticket, Account*>> m_tickets;
    std::uint32_t m_nextId = 1001;
    std::uint32_t m_nextSerial = 70001;
};

// For whoever wants to try them. The name is the password too.
struct KnownAccount {
    std::string_view name;
    int refusal;
    std::string_view meets;
};
std::span<const KnownAccount> KnownAccounts();
