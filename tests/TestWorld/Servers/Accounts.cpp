/*
 * Keeps the test world's accounts, their characters and the tickets that stand for an account. The
 * constructor fills everything from two tables, the accounts first, because each character is put
 * into an account that must already exist. Issue gives out a ticket for an account, and Redeem
 * later exchanges it for the same account, once.
 */
#include "TestWorld/Servers/Accounts.h"

#include "Support/TextCode.h"
#include "TestWorld/Servers/SecondPassword.h"

#include <algorithm>

namespace {

// clang-format off
constexpr KnownAccount Known[] = {
    {"first",     Welcome, "a hero who is ready to play"},
    {"second",    Welcome, "another one, to walk beside the first"},
    {"newcomer",  Welcome, "no character yet, and the question for a second password"},
    {"careful",   Welcome, "the second password 123456"},
    {"veteran",   Welcome, "three characters: one can't be deleted, one soon will be"},
    {"punished",  Welcome, "a penalty"},
    {"broken",    236, "login fails, and the client hangs up"},
    {"failing",   1,   "login fails"},
    {"occupied",  2,   "somebody plays with this account"},
    {"deleted",   3,   "no longer exists"},
    {"suspended", 4,   "suspended"},
    {"expired",   5,   "the service has ended"},
    {"unproven",  8,   "not verified (a message without words)"},
    {"minor",     9,   "too young for this server (the same)"},
    {"adult",     10,  "too old for this server (the same)"},
    {"sixteen",   16,  "refused for reason 16"},
    {"seventeen", 17,  "refused for reason 17"},
};

// A character that exists from the start. Its account must be one of the known ones, and no two
// rows may share both account and slot, or the later one would overwrite the earlier.
struct Beginning {
    std::string_view account;
    int slot;
    std::string_view name; // UTF-8
    std::uint8_t gender, look, kind;
    std::uint16_t level, grade;
    std::uint8_t hoursLeft;
    bool headsGuild;
};
constexpr Beginning Beginnings[] = {
    {"first",    0, "青锋",   0, 0, 0, 12, 1, 0, false},
    {"second",   0, "小荷",   1, 1, 1,  8, 1, 0, false},
    {"careful",  0, "慎行",   0, 1, 2, 20, 2, 0, false},
    {"veteran",  0, "掌门人", 0, 1, 3, 60, 4, 0, true},
    {"veteran",  1, "故人",   1, 1, 2,  3, 1, 5, false},
    {"veteran",  2, "路人",   1, 0, 0, 30, 3, 0, false},
    {"punished", 0, "浪子",   0, 0, 1,  9, 1, 0, false},
};
// clang-format on

} // namespace

// The table lives as long as the program, so the span stays valid.
std::span<const KnownAccount> KnownAccounts() { return Known; }

Accounts::Accounts() {
    for (const auto& known : Known) {
        auto& account = m_accounts.emplace_back();
        // The password is the name: "first" logs in with "first".
        account.name = account.password = known.name;
        account.refusal = known.refusal;
        if (known.name == "punished") account.penalty = {2, 3, 125};
        if (known.name != "newcomer") account.Its<SecondPassword>().declined = true;
        if (known.name == "careful")
            account.Its<SecondPassword>().digest = "e14fcd72fc01736928c70c08a0328de5"; // digest of 123456
    }
    for (const auto& beginning : Beginnings) {
        // The name is passed twice because it is also the password. A slot that doesn't exist
        // throws.
        auto& character = Find(beginning.account, beginning.account)->characters.at(beginning.slot);
        character.id = NextId();
        // Names are stored converted, so FindCharacter must be asked with a converted name, too.
        character.name = FromUtf8(beginning.name);
        character.gender = beginning.gender;
        character.look = beginning.look;
        character.kind = beginning.kind;
        character.level = beginning.level;
        character.grade = beginning.grade;
        character.hoursLeft = beginning.hoursLeft;
        character.headsGuild = beginning.headsGuild;
    }
}

// An unknown name and a wrong password both give nullptr. An account with a refusal is found like
// the others, so the caller has to look at that field. The pointer leads to the stored account,
// and changes through it last.
Account* Accounts::Find(std::string_view name, std::string_view password) {
    auto found = std::ranges::find(m_accounts, name, &Account::name);
    return found != m_accounts.end() && found->password == password ? &*found : nullptr;
}

Character* Accounts::FindCharacter(std::string_view name) {
    for (auto& account : m_accounts)
        for (auto& character : account.characters)
            if (character.id != 0 && character.name == name) return &character;
    return nullptr;
}

// The ticket itself doesn't name the account; only the entry in m_tickets connects them. Each
// ticket gets a new serial, which tells it from the others.
Ticket Accounts::Issue(Account& account) {
    const auto serial = m_nextSerial++;
    const Ticket ticket{serial, serial * 2654435761u, 17, ~serial, 29};
    m_tickets.emplace_back(ticket, &account);
    return ticket;
}

// All parts of the ticket must match. The entry is removed, so a second attempt with the same
// ticket gives nullptr.
Account* Accounts::Redeem(const Ticket& ticket) {
    auto found = std::ranges::find(m_tickets, ticket, &std::pair<Ticket, Account*>::first);
    if (found == m_tickets.end()) return nullptr;
    // Read before erase, which makes the iterator invalid.
    auto* account = found->second;
    m_tickets.erase(found);
    return account;
}
