/*
 * Holds back actions until the player has sent the right digest. WithSecondPassword runs an action
 * at once or keeps it in the player's Question and asks; the handlers for 10 and 13 check the
 * answer and then run it. Setting, changing and declining a password have handlers of their own.
 * The digest, the count of wrong tries and the lock belong to the account, the waiting action to
 * the player.
 */
#include "TestWorld/Servers/SecondPassword.h"
#include "TestWorld/Servers/Subjects.h"

namespace {

constexpr int MostTries = 5;
constexpr Milliseconds LockTime = 20'000;

// The action that waits for the digits.
struct Question {
    std::function<void()> deed;
    bool mayChange = false;
};

SecondPassword& Its(Player& player) { return player.account->Its<SecondPassword>(); }

bool IsLocked(const Game& game, Player& player) {
    const auto until = Its(player).lockedUntil;
    if (game.loop.Now() >= until) return false;
    // Rounded up, so a last millisecond still shows as 1 second and not as 0.
    const auto seconds = (until - game.loop.Now() + 999) / 1000;
    player.Send(PacketWriter{15, 8}.u8(seconds / 60).u8(seconds % 60));
    return true;
}

// Checks the digits. When they are wrong, tells the player.
bool Check(const Game& game, Player& player, PacketReader in, int wrongAnswer) {
    auto& own = Its(player);
    // During the lock not even the right digits are looked at.
    if (IsLocked(game, player)) return false;
    if (in.text(32) == own.digest) {
        own.wrong = 0;
        return true;
    }
    // The first four wrong tries are answered with their count; the fifth starts the lock of 20
    // seconds, which IsLocked then reports.
    if (++own.wrong < MostTries) {
        player.Send(PacketWriter{15, wrongAnswer}.u8(own.wrong));
    } else {
        own.wrong = 0;
        own.lockedUntil = game.loop.Now() + LockTime;
        IsLocked(game, player);
    }
    return false;
}

void Answer(Player& player, int sub, bool done) { player.Send(PacketWriter{15, sub}.u8(done ? 0 : 1)); }

void Replace(Player& player, PacketReader in, int answer, bool allowed) {
    const auto digest = in.text(32);
    allowed &= digest.size() == 32;
    if (allowed) Its(player).digest = digest;
    Answer(player, answer, allowed);
}

} // namespace

void WithSecondPassword(Game& game, Player& player, Guarded what, std::function<void()> deed) {
    const auto& own = Its(player);
    const bool starting = what == Guarded::Starting;
    // Without a digest, deleting never asks, and starting asks until the player has declined.
    if (own.digest.empty() && (own.declined || !starting)) return deed();
    if (IsLocked(game, player)) return;
    player.Its<Question>().deed = std::move(deed);
    const int question = own.digest.empty() ? 1 : starting ? 9 : 12;
    player.Send({15, question});
}

void ServeSecondPassword(Game& game) {
    game.Known(15, 2, [](Player& player, PacketReader in) { // sets the first one
        Replace(player, in, 3, Its(player).digest.empty());
    });

    game.Known(15, 4, [&game](Player& player, PacketReader in) { // checks the old one before it is changed
        if (!Check(game, player, in, 5)) return;
        player.Its<Question>().mayChange = true;
        Answer(player, 5, true);
    });
    game.Known(15, 6, [](Player& player, PacketReader in) {
        // The permission from packet 4 is used up even when the new digest is refused.
        Replace(player, in, 7, std::exchange(player.Its<Question>().mayChange, false));
    });

    for (int sub : {10, 13})
        game.Known(15, sub, [&game, wrong = sub + 1](Player& player, PacketReader in) {
            if (!Check(game, player, in, wrong)) return;
            // Taken out before it runs, so a repeated answer can't run it twice.
            if (auto deed = std::exchange(player.Its<Question>().deed, nullptr)) deed();
        });

    game.Known(15, 15, [](Player& player, PacketReader) { // the player doesn't want one
        const bool done = Its(player).digest.empty();
        Its(player).declined |= done;
        Answer(player, 16, done);
    });
}
