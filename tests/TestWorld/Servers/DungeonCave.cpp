/*
 * Runs a dungeon from the fight to the reward cards. The constructor summons the boss and brings
 * the hunters in, and each call of Live lets the hired ones fight, reports health and time, and
 * looks whether the fight is over. The boss and the end time together tell the phase: while there
 * is a boss, the time limits the fight, and afterwards it limits the drawing of cards. Draw
 * therefore does nothing before the boss is gone.
 */
#include "TestWorld/Servers/DungeonCave.h"

#include "Support/TextCode.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Fights.h"
#include "TestWorld/Servers/Locals.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Zones.h"

namespace {

constexpr Milliseconds LongestFight = 180'000, CardTime = 60'000;
constexpr Spot Entrance{CaveZone, {12, 28}}, Den{CaveZone, {12, 20}}, BesideDen{CaveZone, {12, 22}};

struct Prize {
    std::uint32_t ware;
    int amount;
};
constexpr Prize Prizes[] = {{40012, 1}, {30003, 5}, {40009, 2}};
constexpr Prize Bonus{40010, 1};
constexpr std::uint32_t SecondCard = 45186; // the item for a second card

int HealthOf(const Character& who) {
    // Percent, so 45 of 60 gives 75. The limits keep a negative health at 0 and avoid a division
    // by zero.
    return std::max(0, who.fighter->hit) * 100 / std::max(1, who.fighter->mostHit);
}

void Tell(Game& game, const Hunters& hunters, const PacketWriter& packet) {
    for (Character* hunter : hunters) SendTo(game, *hunter, packet);
}

} // namespace

DungeonCave::DungeonCave(Game& game, const Hunters& hunters, int difficulty)
    : m_game{game}, m_difficulty{difficulty}, m_luck{game.chance.Below(100)}, m_boss{&Summon(game, 8, Den)},
      m_ends{game.loop.Now() + LongestFight} {
    Tell(game, hunters, PacketWriter{225, 118}.u32(1).u32(m_boss->id).name(FromUtf8("赤焰巨猿")));
    for (Character* hunter : hunters) {
        const bool hired = !PlayerOf(game, *hunter);
        // Hired companions need a fighter before Live makes them strike and reads their health.
        // LeaveCave takes it away again.
        if (hired) hunter->fighter = &hunter->Its<Fighter>();
        Bring(game, *hunter, hired ? BesideDen : Entrance);
    }
}

DungeonCave::~DungeonCave() {
    // Only needed if the dungeon is given up during the fight, since Live sets the pointer to null
    // when it dismisses the boss.
    if (m_boss) Dismiss(m_game, *m_boss);
}

void DungeonCave::Live(const Hunters& hunters) {
    constexpr std::size_t rows = 4;
    if (!m_boss) return;
    Fighter& boss = *m_boss->fighter;
    const auto now = m_game.loop.Now();
    for (Character* hunter : hunters)
        if (!PlayerOf(m_game, *hunter)) StrikeOrStep(m_game, *hunter, *m_boss);
    Tell(m_game, hunters,
         PacketWriter{227, 3}
             .u32(m_boss->id)
             .u32(m_ends > now ? (m_ends - now) / 1000 : 0)
             .u8(boss.hit * 100 / boss.mostHit));
    PacketWriter health{225, 103};
    // The packet has a fixed number of rows, and those without a hunter get -1.
    for (std::size_t row = 0; row < rows; ++row)
        health.u8(row < hunters.size() ? HealthOf(*hunters[row]) : -1);
    Tell(m_game, hunters, health);
    for (const Character* hunter : hunters) // they can see each other by now
        Tell(m_game, hunters, PacketWriter{212, 36}.u32(hunter->id).u8(1));
    const bool defeated = boss.dead(); // dismissing the boss kills him, too
    if (!defeated && now < m_ends) return;
    Dismiss(m_game, *std::exchange(m_boss, nullptr));
    // The end time has passed already, so ended() is true at once.
    if (!defeated) return; // too late for a reward
    m_ends = now + CardTime;
    for (const Character* hunter : hunters)
        if (Player* player = PlayerOf(m_game, *hunter)) Deal(*player);
}

void DungeonCave::Deal(Player& player) {
    const bool hard = m_difficulty > 1;
    // On the harder levels everybody gets the item that TakeTicket takes for the second card.
    if (hard) HandOver(m_game, player, FindWare(SecondCard));
    PacketWriter cards{225, 123};
    for (const Prize& prize : Prizes) cards.u32(prize.ware);
    for (const Prize& prize : Prizes) cards.chars(FindWare(prize.ware).name, 24);
    player.Send(cards.chars(FindWare(SecondCard).name, 24).u32(SecondCard).u16(0).u8(1).u8(hard ? 3 : 0));
}

bool DungeonCave::TakeTicket(Player& player) {
    Belongings& books = BelongingsOf(m_game, *player.character);
    const Holding* ticket = books.FindLike(Holding::Inventory, {.ware = &FindWare(SecondCard)});
    if (!ticket) return false;
    TellSpent(m_game, player, *books.Take(ticket->id, Holding::Inventory, 1));
    return true;
}

void DungeonCave::Draw(Player& player, int order) {
    // The boss is checked first, so that no ticket is spent during the fight.
    if (m_boss || (order == 2 && !TakeTicket(player))) return;
    m_ends = m_game.loop.Now() + CardTime / 2;                   // the dungeon ends soon afterwards
    // With a luck of 70, order 1 gives 71 % 3 = 2 and order 2 gives 72 % 3 = 0. Order 0 is the
    // fixed bonus.
    const auto drawn = static_cast<std::size_t>(m_luck + order); // a different card each time
    const Prize& prize = order == 0 ? Bonus : Prizes[drawn % std::size(Prizes)];
    player.Send(PacketWriter{225, 125}.u32(prize.ware).chars(FindWare(prize.ware).name, 24).u8(order));
    HandOver(m_game, player, FindWare(prize.ware), prize.amount);
}

void LeaveCave(Game& game, Character& who) {
    if (who.place.zone != CaveZone) return;
    const auto* local = dynamic_cast<Local*>(&who);
    if (local) who.fighter = nullptr;
    const Spot home{0, local ? local->life.home : Home.cell};
    // Whoever is no longer in the world can't be moved, so just the place is changed.
    if (FindPerson(game, who.id))
        Bring(game, who, home);
    else
        who.place = home; // where the character returns to
}
