// Five defenders and five attackers in front of the castle's gates. They fight while there is a siege, and return
// ten seconds after their death.

#include "TestWorld/Servers/Fights.h"
#include "TestWorld/Servers/GuildBooks.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

#include <algorithm>

using namespace std::chrono_literals;

namespace {

// Also the columns of Names, counted from 1: guild 1 is column 0.
constexpr int Defenders = 1, Attackers = 2; // their guilds

// The pairs stand south of the gates, whose cells have to be free.
constexpr Point Places[] = {{129, 137}, {105, 160}, {110, 160}, {82, 182}, {87, 182}};
// One row for each of Places, in the same order; Recruits reads both with one index.
constexpr const char* Names[][2] = {
    {"石勇", "雷虎"}, {"韩松", "段江"}, {"邓海", "罗通"}, {"方正", "熊力"}, {"严青", "马腾"}};

// Keeps pointers to the soldiers and gives this to timers and callbacks, so neither the troops nor
// the soldiers may move or go away while the loop runs.
class Troops {
public:
    explicit Troops(Game& game) : m_game{game} {
        for (const auto& pair : Names)
            for (const int guild : {Defenders, Attackers}) Enlist(FromUtf8(pair[guild - 1]), guild);
        game.loop.Every(250ms, [this] { Fight(); });
    }

private:
    // The soldier has to be in the game already under this name, and the guild has to exist, as
    // both results are used unchecked. Recruits supplies the names.
    void Enlist(const std::string& name, int guild) {
        Local& soldier = *LocalsOf(m_game).Find(name);
        GuildsOf(m_game).Join(*GuildsOf(m_game).Find(static_cast<std::uint16_t>(guild)), name);
        Fighter& books = soldier.Its<Fighter>();
        books.hit = books.mostHit;
        books.strength = 14;
        books.falls = [this, &soldier] { Fall(soldier); };
        soldier.fighter = &books;
        m_all.push_back(&soldier);
    }

    // Four times a second each soldier looks for an enemy afresh, so he changes his target as soon
    // as another is nearer. Without one he does nothing.
    void Fight() {
        for (Local* soldier : m_all)
            if (Being* enemy = FindEnemy(*soldier)) StrikeOrStep(m_game, *soldier, *enemy);
    }

    // The nearest character of the other side.
    Being* FindEnemy(const Local& soldier) const {
        constexpr int reach = 4;
        std::vector<Character*> all{m_all.begin(), m_all.end()};
        for (const Player* player : m_game.players()) all.push_back(player->character);
        // What remains is an enemy in the siege, at most 4 away, whom the soldier may fight now.
        std::erase_if(all, [&](const Character* other) {
            return !AreSiegeEnemies(m_game, soldier, *other) ||
                   other->place.DistanceTo(soldier.place) > reach || !MayFight(m_game, soldier, *other);
        });
        // At equal distance the first in the list wins, and soldiers stand before players.
        const auto nearest = std::ranges::min_element(
            all, {}, [&](const Character* other) { return other->place.DistanceTo(soldier.place); });
        return nearest == all.end() ? nullptr : *nearest;
    }

    // The cell is noted first, for the packet that tells of his leaving. Life and place are
    // restored before he enters again. He stays in m_all throughout and needn't be enlisted twice.
    void Fall(Local& soldier) {
        const Point at = soldier.place.cell;
        m_game.Leave(soldier, PacketWriter{247, 0}.u16(at.x).u16(at.y).u32(soldier.id));
        m_game.loop.After(10s, [this, &soldier] {
            soldier.fighter->hit = soldier.fighter->mostHit;
            soldier.place = m_game.RoomNear({CastleZone, soldier.life.home});
            m_game.Enter(soldier);
        });
    }

    Game& m_game;
    std::vector<Local*> m_all;
};

std::vector<Regular> Recruits() {
    std::vector<Regular> all;
    // The attacker stands one cell further along x than his defender: {129, 137} and {130, 137}.
    for (std::size_t i = 0; i < std::size(Places); ++i)
        for (const int side : {0, 1})
            all.push_back({.name = Names[i][side],
                           .home = Places[i] + Point{side, 0},
                           .gender = 0,
                           .kind = static_cast<int>(i + side) % 4,
                           .answer = "小心！",
                           .secret = "等打完再说。",
                           .fame = "",
                           .grade = 8,
                           .degree = "",
                           .zone = CastleZone});
    return all;
}

} // namespace

Subject Soldiers() {
    return {.players = Recruits(), .serve = [](Game& game) { game.Its<Troops>(game); }};
}
