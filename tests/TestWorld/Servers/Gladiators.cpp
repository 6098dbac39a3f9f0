/*
 * Runs fighters that take part in battles between players without having a client. The owner calls
 * Fight again and again, and at each call a fighter whose `next` time has come does one thing: it
 * returns, takes a step or strikes. `there` says whether a fighter is in the world and has to
 * change together with the game's Enter and Leave.
 */
#include "TestWorld/Servers/Gladiators.h"

#include "Support/Direction.h"
#include "Support/TextCode.h"

Gladiators::Gladiators(Game& game, const Spot& middle, std::initializer_list<const char*> names)
    : m_game{game} {
    for (const char* name : names) {
        Gladiator& fighter = m_all.emplace_back();
        const int number = static_cast<int>(m_all.size()) - 1;
        fighter.id = game.accounts.NextId();
        fighter.name = FromUtf8(name);
        fighter.kind = static_cast<std::uint8_t>(number % 4);
        fighter.gender = static_cast<std::uint8_t>(number / 2 % 2);
        fighter.army = number % 2;
        fighter.fighter = &fighter.books;
        // The armies line up eight columns apart, with three rows between comrades: fighter 0
        // stands at (-4, -2) from the middle, fighter 1 at (4, -2) and fighter 3 at (4, 1).
        fighter.home = {middle.zone, middle.cell + Point{number % 2 ? 4 : -4, 3 * (number / 2) - 2}};
        // Capturing the reference works because a deque doesn't move its elements when it grows at
        // the end. Fight brings the fallen fighter home once 5000 have passed.
        fighter.books.falls = [this, &fighter] {
            m_game.Leave(
                fighter,
                PacketWriter{247, 0}.u16(fighter.place.cell.x).u16(fighter.place.cell.y).u32(fighter.id));
            fighter.there = false;
            fighter.next = m_game.loop.Now() + 5000;
        };
    }
}

void Gladiators::Come(Gladiator& fighter, const Spot& place) {
    fighter.books.hit = fighter.books.mostHit;
    fighter.books.enemy = nullptr;
    fighter.place = m_game.RoomNear(place);
    fighter.there = true;
    m_game.Enter(fighter);
}

void Gladiators::ComeAll(int zone) {
    for (Gladiator& fighter : m_all) {
        // A fighter who is still in the world has to leave first, or he would be entered twice.
        Go(fighter);
        Come(fighter, {zone, fighter.home.cell});
    }
}

void Gladiators::GoAll() {
    for (Gladiator& fighter : m_all) Go(fighter);
}

void Gladiators::Fight(const std::function<bool(Character& by, Character& whom)>& mayStrike) {
    const auto now = m_game.loop.Now();
    for (Gladiator& fighter : m_all) {
        if (now < fighter.next) continue;
        fighter.next = now + 400;
        if (!fighter.there) {
            Come(fighter, fighter.home);
            continue;
        }
        Character* nearest = nullptr;
        // On equal distance the earlier candidate stays, so gladiators win over players, who are
        // looked at later.
        const auto look = [&](Character& other) {
            const int way = other.place.DistanceTo(fighter.place);
            if (&other != &fighter && other.fighter && !other.fighter->dead() && way < 12 &&
                mayStrike(fighter, other) && (!nearest || way < nearest->place.DistanceTo(fighter.place)))
                nearest = &other;
        };
        for (Gladiator& other : m_all)
            if (other.there) look(other);
        for (auto* player : m_game.players())
            if (player->travels == 0) look(*player->character);
        if (nearest) Approach(fighter, *nearest);
    }
}

void Gladiators::Go(Gladiator& fighter) {
    // The exchange makes a second call harmless: nobody is told twice that the fighter has gone.
    if (std::exchange(fighter.there, false)) m_game.Leave(fighter, fighter.Disappears());
}

void Gladiators::Approach(Gladiator& fighter, Character& enemy) {
    if (fighter.place.DistanceTo(enemy.place) <= 1) return Strike(m_game, fighter, enemy);
    // When the next cell is taken, the fighter waits for his next turn instead of looking for a
    // way around.
    const Point next = m_game.ground.StepTowards(fighter.place, enemy.place.cell);
    if (next != fighter.place.cell && !m_game.IsTaken({fighter.place.zone, next}))
        m_game.Step(fighter, next, GetDirection8(fighter.place.cell, next));
}

void TellSides(Player& player, int main, int sub, const std::function<int(Character& who)>& sideOf) {
    if (player.travels != 0) return;
    const auto tell = [&](Character& who) {
        player.Send(PacketWriter{main, sub}.u32(who.serial()).u8(sideOf(who)));
    };
    tell(*player.character);
    for (Being* being : player.sees)
        if (auto* who = dynamic_cast<Character*>(being)) tell(*who);
}
