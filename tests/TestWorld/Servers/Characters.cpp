// The ticket, the three characters of an account, and entering the world.

#include "TestWorld/Servers/SecondPassword.h"
#include "TestWorld/Servers/Subjects.h"

#include "Support/TextCode.h"

#include <algorithm>

namespace {

// Sent with the request for the ticket; the client has to return it between the fourth and the
// fifth part.
constexpr std::uint8_t TicketMark = 0x5B;
// ShowCharacters sends it as 168 hours and the extra bit.
constexpr std::uint8_t DeletionHours = 169;

// Empty slots have the id 0, so a request for 0 would find one of them and has to be refused.
Character* Own(Player& player, std::uint32_t id) {
    auto& all = player.account->characters;
    auto found = std::ranges::find(all, id, &Character::id);
    return id == 0 || found == all.end() ? nullptr : &*found;
}

void AskForTicket(Player& player) {
    constexpr CryptKey key{0x1C, 0x9E, 0x03, 0x47};
    player.Send(PacketWriter{201, 210}.u8(key[0]).u8(key[1]).u8(key[2]).u8(key[3]).u8(0).u8(TicketMark));
    // The client learns the key from the packet above, so it is set only after that was sent.
    player.SetKey(key);
}

void TakeTicket(Game& game, Player& player, PacketReader in) {
    Ticket ticket{};
    ticket.serial = in.u32();
    ticket.second = in.u32();
    ticket.third = in.u8();
    ticket.fourth = in.u32();
    const auto mark = in.u8();
    ticket.fifth = in.u8();
    // The ticket is redeemed before the other checks, so a login that they refuse needs a new one.
    auto* account = game.accounts.Redeem(ticket);
    if (player.account || !account || account->playing || mark != TicketMark) return player.HangUp();
    // Set only after all checks. A refused second connection thus has no account, and its end
    // doesn't clear the playing mark of the first.
    player.account = account;
    account->playing = true;
    ShowCharacters(player);
}

// Takes the first slot with the id 0. The limit of 3 for the kind leaves the bit with the value 4
// free, which ShowCharacters uses for the deletion.
void Make(Game& game, Player& player, PacketReader in) {
    auto free = std::ranges::find(player.account->characters, 0u, &Character::id);
    const auto name = in.name();
    const auto gender = in.u8();
    const auto look = in.u8();
    const auto kind = in.u8();
    if (free == player.account->characters.end() || name.empty() || game.accounts.FindCharacter(name) ||
        gender > 1 || look > 1 || kind > 3)
        return player.Send({243, 0});
    // From here on the slot is taken.
    free->id = game.accounts.NextId();
    free->name = name;
    free->gender = gender;
    free->look = look;
    free->kind = kind;
    BeginAsNewcomer(*free);
    player.Send(PacketWriter{244, 0}.u32(free->id));
}

// Only marks the character. It keeps its slot and can't enter the world until packet 241, 2
// removes the mark.
void Delete(Player& player, Character& character) {
    if (character.headsGuild) return player.Send({241, 1});
    character.hoursLeft = DeletionHours;
    player.Send({245, 0});
}

} // namespace

void ShowCharacters(Player& player) {
    // All three slots go into one packet, the empty ones too, with the id 0.
    PacketWriter characters{233, 0};
    for (const auto& character : player.account->characters) {
        // A bit in the kind means one hour more.
        const bool leaving = character.hoursLeft > 0;
        characters.name(character.name)
            .u8(character.gender)
            .u8(character.look)
            .u8(character.kind + (leaving ? 4 : 0))
            .u16(character.level)
            .u32(character.id)
            .u8(leaving ? character.hoursLeft - 1 : 0)
            .u16(character.grade)
            .u32(0)
            .u8(0);
    }
    player.Send(characters);
    const auto [reason, value, seconds] = player.account->penalty;
    player.Send(PacketWriter{238, 0}.u32(0).u8(reason).u8(value).u16(seconds).u32(0));
}

void ServeCharacters(Game& game) {
    game.onConnect = AskForTicket;
    // Depart does nothing for a player outside the world. The account is null if the client never
    // showed a valid ticket.
    game.onDisconnect = [&game](Player& player) {
        Depart(game, player);
        if (player.account) player.account->playing = false;
    };
    // The ticket is what gives the player an account. The handlers below use the account without
    // testing it, so they must not run earlier.
    game.On(231, 0, [&game](Player& player, PacketReader in) { TakeTicket(game, player, in); });
    game.Known(240, 0, [&game](Player& player, PacketReader in) { Make(game, player, in); });
    game.Known(242, 0, [&game](Player& player, PacketReader in) {
        // The character belongs to the account, not to the connection, so the pointer stays good
        // while the password is asked for.
        if (auto* character = Own(player, in.u32()))
            WithSecondPassword(game, player, Guarded::Deleting,
                               [&player, character] { Delete(player, *character); });
    });
    game.Known(241, 2, [](Player& player, PacketReader in) {
        auto* character = Own(player, in.u32());
        if (!character) return;
        character->hoursLeft = 0;
        player.Send({241, 3});
    });
    game.Known(2, 0, [&game](Player& player, PacketReader in) {
        auto* character = Own(player, in.at(10).u32());
        // Refuses characters marked for deletion, and a second start while the player is already
        // in the world.
        if (!character || character->hoursLeft > 0 || player.character) return;
        WithSecondPassword(game, player, Guarded::Starting,
                           [&player, character] { Arrive(player, *character); });
    });
}
