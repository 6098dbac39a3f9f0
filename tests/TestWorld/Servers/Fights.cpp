// Blows, damage and deaths, and the progress of heroes.

#include "TestWorld/Servers/Fights.h"

#include "Support/At.h"
#include "Support/Direction.h"
#include "Support/TextCode.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Servers/Wallet.h"

#include <algorithm>

using namespace std::chrono_literals;

namespace {

// The progress of a hero.
struct Growth {
    std::array<int, 4> stats{45, 11, 12, 10};
    std::array<int, 4> weapons{31, 26, 21, 16};
    int way = 35; // per cent of the way to the next level

    // Every value gains one for each level above the first, so at level 5 the statistics are 49,
    // 15, 16 and 14.
    Growth() = default;
    explicit Growth(int level) {
        for (auto* values : {&stats, &weapons})
            for (int& value : *values) value += level - 1;
    }
    // Statistics, mana and weapons grow one after the other.
    int WayOf(int value) const { return (way + 12 * value) % 100; }
};

Growth& GrowthOf(Character& hero) { return hero.Its<Growth>(hero.level); }

// The ids of players have no bits for a kind.
bool IsHero(const Being& being) { return being.RecordId() < 0x10000000; }

// Compares addresses, not ids, and returns null for a being that isn't the character of a player
// now in the world. Callers use the null to tell creatures from heroes.
Player* PlayerOf(const Game& game, const Being& being) {
    const auto players = game.players();
    const auto found = std::ranges::find(
        players, &being, [](const Player* player) -> const Being* { return player->character; });
    return found == players.end() ? nullptr : *found;
}

void TellWay(Player& player) {
    const Growth& growth = GrowthOf(*player.character);
    PacketWriter way{25, 31};
    for (int value = 0; value < 8; ++value) way.u8(growth.WayOf(value));
    player.Send(way.upTo(30).u8(growth.way));
}

// Raises the level by one and refills health and mana. The packets in group 25 go to the player
// himself, while Tell shows the matching effects to those who see him. Subtracting the 100 per
// cent is left to Learn.
void Rise(Game& game, Player& player) {
    auto& hero = *player.character;
    auto& growth = GrowthOf(hero);
    Fighter& books = *hero.fighter;
    ++hero.level;
    books.mostHit += 20;
    books.mostMana += 10;
    books.hit = books.mostHit;
    books.mana = books.mostMana;
    books.strength += 3;
    player.Send(PacketWriter{25, 1}.u16(hero.level).u32(books.hit).u32(books.mostHit));
    game.Tell(hero, PacketWriter{25, 11}.u32(hero.id));
    player.Send(PacketWriter{25, 6}.u32(books.mana).u32(books.mostMana));
    game.Tell(hero, PacketWriter{25, 16}.u32(hero.id));
    // Improves one statistic, and the skill with the hero's weapon.
    const int stat = hero.level % 3, weapon = hero.kind % 4;
    player.Send(PacketWriter{25, 2 + stat}.u16(++At(growth.stats, stat)));
    game.Tell(hero, PacketWriter{25, 12 + stat}.u32(hero.id));
    player.Send(PacketWriter{25, 10}.u8(weapon + 1).u16(++At(growth.weapons, weapon)));
    game.Tell(hero, PacketWriter{25, 20}.u32(hero.id));
    TeachNext(game, player);
}

void Learn(Game& game, Player& player, int worth) {
    auto& way = GrowthOf(*player.character).way;
    way += worth;
    // One large reward can bring several levels: 35 + 250 = 285 rises twice and leaves 85. TellWay
    // comes after the loop, so the player is told a remainder below 100.
    for (; way >= 100; way -= 100) Rise(game, player);
    TellWay(player);
}

// Takes the fallen hero out of the world but leaves him as the player's character, so packets
// still reach the player and Return can bring him back.
void Fall(Game& game, Player& player) {
    auto& hero = *player.character;
    hero.fighter->enemy = nullptr;
    const bool asks = !game.ground.AllowsDuels(hero.place); // after a duel both revive without being asked
    player.Send(PacketWriter{246, 0}.u32(asks));
    game.Leave(hero, PacketWriter{247, 0}.u16(hero.place.cell.x).u16(hero.place.cell.y).u32(hero.id));
}

// Revives the hero here or at home.
void Return(Game& game, Player& player, bool here) {
    auto& hero = *player.character;
    Fighter& books = *hero.fighter;
    // A repeated request ends here; otherwise a living hero would be healed and entered into the
    // world a second time.
    if (!books.dead()) return;
    books.hit = here ? books.mostHit / 2 : books.mostHit;
    // Protects for ten seconds, or until the hero strikes, because Strike resets this time.
    books.safeUntil = game.loop.Now() + 10'000;
    TellHit(player);
    if (here) {
        player.Send(PacketWriter{212, 3}.u8(0).u32(hero.id));
    } else {
        // The place must be set before Enter, which looks around from it at once.
        hero.place = game.RoomNear(Home);
        TellPlace(player);
    }
    game.Enter(hero);
}

// Sends a state of the hero to everybody who sees him.
void TellState(const Game& game, const Character& hero, int state, bool holds) {
    PacketWriter states{212, 20};
    states.u32(hero.id);
    for (int number = 0; number < 14; ++number) states.u8(holds && number == state);
    // Passing the hero twice reaches his own player too, whom Game::Tell would leave out because a
    // hero isn't in his own set of seen beings.
    TellFight(game, hero, hero, states);
}

// Positions among the fourteen flags that TellState writes.
constexpr int Poisoned = 0, Rooted = 6;

// Each call takes one dose and books the next with one fewer left; at zero it clears the state.
// BiteHard starts with 4, two seconds after the bite, so a healthy hero loses 4 x 4 = 16 and is
// free ten seconds after the bite. Death, or a player no longer in the world, ends the chain
// early.
void Poison(Game& game, Character& hero, int times) {
    Player* player = PlayerOf(game, hero);
    if (!player || hero.fighter->dead() || times == 0) return TellState(game, hero, Poisoned, false);
    // With 3 health left the damage is 2, and with 1 left it is 0. The check for death above keeps
    // this from going negative.
    const int damage = std::min(4, hero.fighter->hit - 1); // the damage never kills
    hero.fighter->hit -= damage;
    player->Send(PacketWriter{212, 21}.u32(damage));
    player->Send(PacketWriter{185, 0}.u32(hero.fighter->hit));
    game.loop.After(2s, [&game, &hero, times] { Poison(game, hero, times - 1); });
}

void BiteHard(Game& game, const Being& by, Character& hero) {
    constexpr auto stun = 2s;
    switch (by.fighter->bite) {
    case Fighter::Bite::Plain:
        return;
    case Fighter::Bite::Poisons:
        TellState(game, hero, Poisoned, true);
        game.loop.After(2s, [&game, &hero] { Poison(game, hero, 4); });
        return;
    case Fighter::Bite::Stuns:
        // Strike refuses to let the hero hit before this time. The 2000 here, the 2000 in the
        // packet and the timer below must stay equal, or the client would show another duration
        // than the server applies.
        hero.fighter->wakes = game.loop.Now() + 2000;
        TellFight(game, hero, hero, PacketWriter{215, 2}.u8(0).u32(hero.id).u32(2000));
        TellState(game, hero, Rooted, true);
        game.loop.After(stun, [&game, &hero] { TellState(game, hero, Rooted, false); });
    }
}

// Writes the kind before the id and returns the same packet, so that the caller can go on
// appending.
PacketWriter& Name(PacketWriter& packet, const Being& being) {
    return packet.u8(static_cast<int>(IsHero(being) ? Meant::Player : Meant::Npc)).u32(being.id);
}

class Duels {
public:
    // The handlers and timers keep this object's address, so it must stay alive and in place as
    // long as the loop can call them.
    explicit Duels(Game& game) : m_game{game} {
        game.InWorld(22, 0, [this](Player& player, PacketReader in) { Choose(player, in); });
        game.InWorld(248, 0,
                     [&game](Player& player, PacketReader in) { Return(game, player, in.u8() != 0); });
        game.loop.Every(100ms, [this] { Go(); });
        game.loop.Every(3s, [this] { Rest(); });
    }

private:
    // Only picks or drops the target; the blows come from Go. The id is read first, then one byte
    // is skipped before the use. An id that the player can't see gives no target.
    void Choose(Player& player, PacketReader in) {
        enum Use { Monster, Other, Stop };
        const auto id = in.u32();
        const int use = in.skip(1).u8();
        Fighter& books = *player.character->fighter;
        if (use == Stop) StopWork(m_game, player);
        books.enemy =
            use == Stop ? nullptr : FindMeant(player, use == Other ? Meant::Player : Meant::Npc, id);
        if (auto* other = dynamic_cast<Character*>(books.enemy); other && !Allows(*other, Setting::Duels)) {
            books.enemy = nullptr;
            return TellLine(m_game, *player.character, FromUtf8("他现在不想比武。"));
        }
        if (books.enemy) player.Send(GaugeOf(*books.enemy));
    }

    void Go() {
        for (auto* player : m_game.players()) {
            Fighter& books = *player->character->fighter;
            if (!books.enemy) continue;
            // Looks the pointer up among the seen beings before following it, so a target that has
            // left is dropped without being touched.
            if (!player->sees.contains(books.enemy) || books.enemy->fighter->dead())
                books.enemy = nullptr;
            else
                Strike(m_game, *player->character, *books.enemy);
        }
    }

    // Restores 3 health and 4 mana every three seconds, up to the maximum, to living heroes
    // without a target. Being hit doesn't stop the recovery; having an enemy does.
    void Rest() {
        for (auto* player : m_game.players()) {
            Fighter& books = *player->character->fighter;
            if (books.dead() || books.enemy || (books.hit == books.mostHit && books.mana == books.mostMana))
                continue;
            books.hit = std::min(books.hit + 3, books.mostHit);
            books.mana = std::min(books.mana + 4, books.mostMana);
            player->Send(PacketWriter{185, 0}.u32(books.hit));
            player->Send(PacketWriter{186, 0}.u32(books.mana));
        }
    }

    static PacketWriter GaugeOf(const Being& being) {
        return PacketWriter{92, 1}.u32(being.id).u32(being.fighter->hit).u32(being.fighter->mostHit);
    }

    Game& m_game;
};

} // namespace

void TellHit(Player& player) {
    const Fighter& books = *player.character->fighter;
    player.Send(PacketWriter{25, 8}.u32(std::max(books.hit, 0)).u32(books.mostHit));
}

Being* FindMeant(const Player& player, Meant kind, std::uint32_t id) {
    const auto found = std::ranges::find_if(player.sees, [&](const Being* being) {
        // The kind must match as well as the id, and beings without a Fighter are passed over, so
        // callers may use the result's fighter at once.
        return being->id == id && being->fighter && IsHero(*being) == (kind == Meant::Player);
    });
    return found == player.sees.end() ? nullptr : *found;
}

bool MayFight(const Game& game, const Being& by, const Being& whom) {
    if (!by.fighter || !whom.fighter || by.fighter->dead() || whom.fighter->dead()) return false;
    // Only the target's protection counts here; the attacker's own doesn't hold him back.
    if (game.loop.Now() < whom.fighter->safeUntil) return false;
    const bool players = IsHero(by) && IsHero(whom);
    return !players || (game.ground.AllowsDuels(by.place) && game.ground.AllowsDuels(whom.place));
}

bool TakeMana(Player& player, int mana) {
    Fighter& books = *player.character->fighter;
    if (books.mana < mana) return false;
    books.mana -= mana;
    player.Send(PacketWriter{186, 0}.u32(books.mana));
    return true;
}

PacketWriter WeaponOnGround(const Being& whose, std::uint32_t ware, unsigned effect, Point at) {
    return PacketWriter{86, 1}
        .u32(whose.id)
        .u32(ware)
        .upTo(18)
        .u8(effect)
        .u8(0)
        .u16(static_cast<unsigned>(at.x))
        .u16(static_cast<unsigned>(at.y));
}

void TellFight(const Game& game, const Being& by, const Being& whom, const PacketWriter& news) {
    for (auto* player : game.players()) {
        const auto knows = [player](const Being& being) {
            return player->character == &being || player->sees.contains(const_cast<Being*>(&being));
        };
        // One test for both beings means that a player who sees the two still gets the packet
        // once.
        if (knows(by) || knows(whom)) player->Send(news);
    }
}

void Strike(Game& game, Being& by, Being& whom) {
    // Shows one number with a flash; attackers in an animal's shape strike from all sides.
    constexpr int strongMark = 0xC0;
    const auto now = game.loop.Now();
    Fighter& books = *by.fighter;
    // The longer reach of the two counts, so a target with reach 3 can be hit from three cells
    // away by a fighter with reach 1.
    if (now < books.strikes || now < books.wakes || !MayFight(game, by, whom) ||
        by.place.DistanceTo(whom.place) > std::max(books.reach, whom.fighter->reach))
        return;
    // Set before the outcome is drawn, so a miss costs the full pause too.
    books.strikes = now + static_cast<Milliseconds>(books.pause);
    books.safeUntil = 0; // the hero fights again, so the protection ends
    const bool misses = game.chance.Below(10) == 0, strong = !misses && game.chance.Below(6) == 0;
    // Strength 24 with a draw of 49 gives 24 * 124 / 100 = 29, or 58 for a strong blow. The lowest
    // draw gives 18.
    const int damage = misses ? 0 : books.strength * (75 + game.chance.Below(50)) / 100 * (strong ? 2 : 1);
    const int hits = strong || damage < 12 ? 1 : 1 + game.chance.Below(3);
    by.place.direction = GetDirectionToPoint(by.place.cell, whom.place.cell);
    PacketWriter blow{26, 0};
    Name(blow, by).u8(by.place.direction | (strong ? strongMark : 0));
    Name(blow, whom).u8(hits).u8(0);
    // The first hit carries the remainder, so the numbers add up to the damage: 29 in three hits
    // becomes 11, 9 and 9.
    for (int hit = 0; hit < hits; ++hit) blow.u32(damage / hits + (hit == 0 ? damage % hits : 0));
    // Must come before Hurt, since a hero who falls is removed from everybody's sight and the blow
    // would no longer reach those who saw only him.
    TellFight(game, by, whom, blow);
    if (damage == 0) return;
    Hurt(game, by, whom, damage);
    if (auto* hero = dynamic_cast<Character*>(&whom);
        hero && !hero->fighter->dead() && game.chance.Below(4) == 0)
        BiteHard(game, by, *hero);
}

bool StrikeOrStep(Game& game, Being& by, Being& whom) {
    const bool near = by.place.DistanceTo(whom.place) <= 1;
    // True means near, even when Strike does nothing because the pause isn't over.
    if (near) return Strike(game, by, whom), true;
    const Point next = game.ground.StepTowards(by.place, whom.place.cell);
    if (next != by.place.cell && !game.IsTaken({by.place.zone, next}))
        game.Step(by, next, GetDirection8(by.place.cell, next));
    return false;
}

void Hurt(Game& game, Being& by, Being& whom, int damage) {
    Fighter& books = *whom.fighter;
    // Without this check, hitting a dead being again would repeat the reward and the calls for its
    // defeat.
    if (books.dead() || damage <= 0) return;
    books.hit = std::max(books.hit - damage, 0);
    Player* attacker = PlayerOf(game, by);
    Player* victim = PlayerOf(game, whom);
    if (victim) victim->Send(PacketWriter{185, 0}.u32(books.hit));
    if (attacker) attacker->Send(PacketWriter{92, 1}.u32(whom.id).u32(books.hit).u32(books.mostHit));
    if (!books.enemy && !victim && books.strength > 0)
        books.enemy = &by; // a hero only defends himself when the player wants it, a dummy never
    if (!books.dead()) return;
    books.enemy = nullptr;
    // The callback mustn't destroy the being, because its worth and the being itself are still
    // used below.
    if (books.falls) books.falls();
    if (victim) Fall(game, *victim);
    if (!attacker) return;
    // Defeating another hero brings no progress, but the listeners in defeated are told of it as
    // well.
    if (!victim) Learn(game, *attacker, books.worth);
    for (const auto& follows : game.defeated) follows(*attacker, whom);
}

void Train(Game& game, Player& player, int strength) {
    constexpr int levels = 3;
    int& first = GrowthOf(*player.character).stats.front();
    player.Send(PacketWriter{25, 2}.u16(first += strength));
    // Gives exactly three levels and leaves the way as it was: 35 + 300 rises three times and ends
    // at 35.
    Learn(game, player, 100 * levels);
}

void TellOwnData(Player& player, Character& hero) {
    const Wallet& wallet = hero.Its<Wallet>();
    // Connects the hero with his Fighter; the functions above follow this pointer without testing
    // it, so this has to run before any of them handles the hero.
    hero.fighter = &hero.Its<Fighter>();
    Fighter& books = *hero.fighter;
    if (books.dead()) books.hit = books.mostHit / 2; // the player had left the world before reviving
    const Growth& growth = GrowthOf(hero);
    PacketWriter info{210, 0};
    info.u32(hero.id);
    for (int stat : growth.stats) info.u16(stat);
    info.u16(hero.level)
        .u32(books.hit)
        .u32(books.mostHit)
        .u32(books.mana)
        .u32(books.mostMana)
        .u64(wallet.gold);
    for (int weapon : growth.weapons) info.u16(weapon);
    info.u8(0).u64(wallet.points).u32(120).u32(1'500);
    for (int value = 0; value < 8; ++value) info.u8(growth.WayOf(value));
    player.Send(info.u8(growth.way));
}

void ServeFights(Game& game) { game.Its<Duels>(game); }
