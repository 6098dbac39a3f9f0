#pragma once
// Players that the server itself controls, for testing alone. They stand in the village and get the same
// packets as a player's client. Habits make them answer:
//
//     auto& locals = LocalsOf(game);
//     locals.On(43, 33, [&game](Local& invited, PacketReader) { Join(game, invited); });
//     SendTo(game, character, PacketWriter{43, 33}.text(name, 13)); // works for players and for locals

#include "TestWorld/Servers/Game.h"

#include <deque>

struct Regular {
    const char* name;
    Point home;
    int gender, kind;
    const char* answer; // to players who speak nearby
    const char* secret; // to a whisper
    const char* fame;   // titles, and the level with them
    int grade;
    const char* degree;
    const char* sells = nullptr; // text on the sign of the player's stall
    int zone = 0;
};

struct Local : Character {
    explicit Local(const Regular& who);

    const Regular& life;
    Milliseconds silentUntil = 0;
};

class Locals {
public:
    using Habit = std::function<void(Local&, PacketReader)>;

    explicit Locals(Game& game);

    std::deque<Local>& all() { return m_all; }
    Local* Find(std::string_view name);
    Local* Find(std::uint32_t id);

    // Registers a reaction, which follows a moment after the packet.
    void On(int main, int sub, Habit habit) {
        m_habits[{std::uint8_t(main), std::uint8_t(sub)}] = std::move(habit);
    }
    void Hear(Local& local, const PacketWriter& packet);

    // A command in the chat with which a player asks them for something. A local nearby does it.
    using Favour = std::function<void(Local&, Player&)>;
    void OnWish(std::string word, Favour favour) { m_favours[std::move(word)] = std::move(favour); }
    bool Ask(Player& player, std::string_view word); // false for an unknown command
    std::string Wishes() const;                      // lists all commands

private:
    Game& m_game;
    std::deque<Local> m_all;
    std::map<CPacketKey, Habit> m_habits;
    std::map<std::string, Favour, std::less<>> m_favours;
};

Locals& LocalsOf(Game& game);

// A player's hero or a local who is in the world; null when there is none.
Character* FindPerson(Game& game, std::uint32_t id);
Character* FindPerson(Game& game, std::string_view name);
// Null for locals, and when the player isn't connected.
Player* PlayerOf(const Game& game, const Character& hero);
void SendTo(Game& game, Character& to, const PacketWriter& packet);
