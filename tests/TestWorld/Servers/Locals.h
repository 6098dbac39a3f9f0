#pragma once
// The server's own players, for who plays alone. They stand in the village and hear what a player's client
// would hear; habits make them answer it:
//
//     auto& locals = LocalsOf(game);
//     locals.On(43, 33, [&game](Local& invited, PacketReader) { Join(game, invited); });
//     SendTo(game, character, PacketWriter{43, 33}.text(name, 13)); // to a client, or to a local

#include "TestWorld/Servers/Game.h"

#include <deque>

struct Regular {
    const char* name;
    Point home;
    int gender, kind;
    const char* answer; // to who speaks near them
    const char* secret; // to a whisper
    const char* fame;   // his titles, and how far that one has come
    int grade;
    const char* degree;
    const char* sells = nullptr; // what the board says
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

    // What they do a moment after such a packet.
    void On(int main, int sub, Habit habit) {
        m_habits[{std::uint8_t(main), std::uint8_t(sub)}] = std::move(habit);
    }
    void Hear(Local& local, const PacketWriter& packet);

    // What a player may ask them for with a word in the chat; somebody near him does it.
    using Favour = std::function<void(Local&, Player&)>;
    void OnWish(std::string word, Favour favour) { m_favours[std::move(word)] = std::move(favour); }
    bool Ask(Player& player, std::string_view word); // false for a word that nobody knows
    std::string Wishes() const;                      // all words

private:
    Game& m_game;
    std::deque<Local> m_all;
    std::map<CPacketKey, Habit> m_habits;
    std::map<std::string, Favour, std::less<>> m_favours;
};

Locals& LocalsOf(Game& game);

// Whoever is in the world now, a player's hero or a local; null when there is no such one.
Character* FindPerson(Game& game, std::uint32_t id);
Character* FindPerson(Game& game, std::string_view name);
Player* PlayerOf(const Game& game, const Character& hero); // null for locals, and while he is away
void SendTo(Game& game, Character& to, const PacketWriter& packet);
