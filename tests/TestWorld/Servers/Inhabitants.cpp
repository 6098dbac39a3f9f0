// The inhabitants of the world. Each has a home, walks around near it, and rests between two walks. Some
// greet players, some attack them, and some die.

#include "Support/Direction.h"
#include "Support/Format.h"
#include "Support/TextCode.h"
#include "TestWorld/Servers/Fights.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"
#include "TestWorld/Zones.h"

#include <algorithm>
#include <array>
#include <deque>
#include <map>
#include <stdexcept>

using namespace std::chrono_literals;

namespace {

// Fills the world with inhabitants and lets them live. A Resident is the fixed description of one,
// from the table below or from a subject, and an Npc adds what changes while he lives. Population
// owns them all; its timer calls LiveOn, which finds prey and hands those whose waking time has
// come to Live, where they die, hunt, greet or walk. Vanish takes an inhabitant out of the world
// and Rise puts him in. Nobody is ever removed from m_npcs, because timers, handlers and the
// players' Greeted point into it.
struct Resident {
    int inhabitant; // number in the tables
    int zone;
    Point home;
    int reach = 0; // how far the inhabitant walks from home, in cells
    int rest = 0;  // average seconds between two walks
    int life = 0;  // average seconds until the inhabitant dies; 0: never
    const char* greeting = nullptr;

    bool IsInTheWayOf(const Resident& other) const { // both never leave the same cell
        return zone == other.zone && home == other.home && reach == 0 && other.reach == 0;
    }
};

// The positions are the zone numbers that go to the ground and into the map's packets, so the
// order can't be changed freely.
enum Zone { Village, Forest, Valley, Pass };
// clang-format off
constexpr Resident Residents[] = {
    {14, Village, {13, 67},  0,  0,  0, "南边的路不太平，请小心。"}, // the two guards at the gate
    {14, Village, {16, 67}},

    // People who offer something stand in front of a house, three cells apart.
    {11, Village, { 6, 40},  0,  0,  0, "看看我打的剑！"}, // the smithy
    {34, Village, { 3, 40}}, {35, Village, { 9, 40}},
    {12, Village, {23, 40},  0,  0,  0, "这里的草药都是今早采的。"}, // the herbalist's house
    {33, Village, {20, 40}}, {36, Village, {23, 43}},
    {13, Village, {18, 57},  0,  0,  0, "来看看，便宜又好！"}, // the general store
    {37, Village, {21, 57}}, {32, Village, {18, 60}},
    {31, Village, {24, 57},  0,  0,  0, "贵重的东西，交给我保管。"}, // the post's house
    {30, Village, {27, 57},  0,  0,  0, "要去哪里？我送你一程。"}, {41, Village, {24, 60}},
    {50, Village, { 3, 52},  0,  0,  0, "一个人走不远，建个门派吧。"}, // guilds, and the manor that they can buy
    {51, Village, { 6, 52}}, {805, Village, { 9, 52}}, {819, Village, { 9, 49}},
    {60, Village, {11, 62},  0,  0,  0, "进洞要结伴，一个人可不行。"}, // the hunters' house
    {61, Village, { 8, 62}}, {174, Village, {13, 60}},
    {744, Village, { 3, 27}}, {762, Village, { 6, 27}}, {387, Village, { 3, 30}}, // a house for each union
    {745, Village, {24, 30}}, {763, Village, {24, 27}}, {388, Village, {27, 27}}, {347, Village, {27, 30}},

    // The other inhabitants.
    {15, Village, {18, 46},  5,  5,  0, "今天天气真好。"},
    {16, Village, {12, 55},  5,  6,  0, "你看见我家孩子了吗？"},
    {17, Village, {17, 20},  7,  7,  0, "阿弥陀佛。"},
    {18, Village, {24, 45},  3,  7},
    {19, Village, {13, 47},  6,  1}, {19, Village, {14, 48},  6,  1,  0, "来追我呀！"},
    {23, Village, {26, 47},  1,  6},
    {25, Village, {35, 20},  6,  4},
    {22, Village, { 5, 58},  2,  3, 45}, // a mud creature that dies and appears again
    {22, Village, { 5, 61}}, // another one that stays, for practising

    {26, Forest,  {43, 30},  8,  4}, {26, Forest, {46, 33}, 8, 4}, {26, Forest, {40, 26}, 8, 5},
    {26, Forest,  {38, 38},  8,  5}, {26, Forest, {48, 22}, 8, 4},
    { 2, Forest,  {44, 92},  7,  6}, {2, Forest, {41, 86}, 7, 6}, {2, Forest, {47, 98}, 7, 7},
    { 3, Forest,  {12, 90},  5,  8}, {3, Forest, {14, 66}, 5, 8},
    { 4, Forest,  {22, 48},  6,  9},
    { 5, Forest,  {20, 31},  5,  4}, {5, Forest, {15, 33}, 5, 4}, {6, Forest, {17, 34}, 3, 8},
    {14, Forest,  {10, 57},  0,  0,  0, "回村的路在这边。"},
    {21, Forest,  {52, 55},  9,  8},
    {22, Forest,  {25, 78},  4,  3, 60},
    {23, Forest,  {26, 66},  3,  7}, {24, Forest, {30, 52}, 6, 6},
    { 7, Forest,  {33, 110}, 8,  5}, {9, Forest, {36, 108}, 8, 3},

    {17, Valley,  {12, 41},  3,  7,  0, "雾里走路，莫要着急。"},
    {23, Valley,  {17, 28},  6,  6},

    {17, Pass,    {19, 24},  2,  9,  0, "山上冷，多穿一件。"},
    {26, Pass,    {15, 35},  6,  5}, {26, Pass, {22, 42}, 6, 6},
};
// clang-format on

// How inhabitants fight, by their kind.
struct NatureOf {
    int inhabitant;
    Nature nature;
};
using enum Fighter::Bite;
// clang-format off
constexpr NatureOf Natures[] = {
    {26, { 70,  6, 1500, 40, Plain, true}},
    { 2, {120, 12, 1800, 50, Stuns}},
    { 3, { 45,  6, 1500, 35, Poisons, true}},
    { 4, {240, 24, 2200, 90, Stuns}},
    { 5, {100, 11, 1300, 50, Plain, true}},
    { 6, {220, 18, 1300, 90, Plain, true}},
    { 7, {200, 20, 1700, 80}},
    { 8, {900,  8, 2000, 300}}, // weak enough for a hero who is alone with him
    { 9, { 90, 12, 1200, 50}},
    {20, {120, 12, 2000, 50, Poisons}},
    {21, {180, 22, 1500, 80, Plain, true}},
    {22, { 90,  4, 1200, 20, Stuns}}, // slows its target
    {23, { 40,  5, 1600, 30, Poisons}},
    {24, { 60,  8, 1300, 40, Poisons, true}},
    {25, { 80, 10, 1600, 40}},
};
// clang-format on

// Inhabitants whom the map shows: those who offer something, and the bandits' leader while he is alive.
constexpr int OnMap[] = {6, 11, 12, 13, 30, 31};

// Inhabitants who have nothing to offer say this when a player clicks on them.
struct Saying {
    int inhabitant;
    const char* text;
};
constexpr Saying Sayings[] = {
    {14, "往南是广场和集市。"},     {15, "买剑？铁匠铺就在村子西边。"}, {16, "孩子们都去哪儿了？"},
    {17, "心静，路自然就看得见。"}, {18, "青溪的花开了，你看见了吗？"}, {19, "嘻嘻！"},
};

struct Npc : Native {
    Npc(const Resident& who, std::uint32_t number) : life{who}, kind{*FindKind(who.inhabitant)} {
        id = number;
        const auto found = std::ranges::find(Natures, who.inhabitant, &NatureOf::inhabitant);
        if (found != std::end(Natures)) nature = &found->nature;
        // A subject's own description wins over the table. Whoever has neither gets no nature, is
        // no fighter and never looks for prey.
        if (person && person->fights) nature = &*person->fights;
        if (nature) fighter = &books;
        books.reach = std::max(books.reach, kind.giant); // heroes strike a giant from as far as he is large
    }
    // fighter points at the books inside the object itself, so the fighter of a copy would point
    // at the books of the original.
    Npc(const Npc&) = delete;

    // Must outlive the inhabitant. It refers to the table, which lasts as long as the program, or
    // to an entry of m_lives.
    const Resident& life;
    const Inhabitant& kind;
    // Declared after kind, because its initial value is looked up with kind.number.
    const ::Person* person =
        FindPerson(kind.number);    // null for an inhabitant who doesn't belong to a subject
    const Nature* nature = nullptr; // null for peaceful ones
    Fighter books;
    bool present = false;
    Milliseconds wakes = 0; // when the inhabitant does something new
    // home can differ from life.home, because RoomNear chooses it when the inhabitant settles.
    // goal is the cell where the current walk ends.
    Point home, goal;
    bool rising = false;
    Milliseconds dies = 0;

    // The number has to be in AllInhabitants(), since the result of the search is used directly.
    static const Inhabitant* FindKind(int number) {
        return &*std::ranges::find(AllInhabitants(), number, &Inhabitant::number);
    }
    std::string Name() const { return FromUtf8(kind.name); }
    bool IsPerson() const { return kind.sound < 0; } // monsters have a sound, people don't
    bool IsOnMap() const { return (person && person->onMap) || std::ranges::count(OnMap, kind.number) > 0; }
    // Gives the home and not the present place, so the mark stays still while the inhabitant
    // walks. The last byte tells whether he is there.
    PacketWriter Mark(int sub) const {
        return PacketWriter{13, sub}.u32(kind.number).u32(life.zone).u32(home.x).u32(home.y).u8(present);
    }
    const char* saying() const {
        // The subject decides alone: if its person has nothing to say, the table isn't asked.
        if (person) return person->saying;
        const auto found = std::ranges::find(Sayings, kind.number, &Saying::inhabitant);
        return found == std::end(Sayings) ? nullptr : found->text;
    }
    bool OffersErrands() const {
        return saying() || (person && (person->meet || !person->errands.empty())) ||
               std::ranges::count(std::array{11, 37, 50, 60, 61, 174}, kind.number) > 0;
    }

    // The id 5001 is 0x1389 and becomes 0x40001389 for a person and 0x80001389 for a monster.
    std::uint32_t RecordId() const override { return id | (IsPerson() ? 0x40000000 : 0x80000000); }
    PacketWriter Appears() const override {
        const int looks = OffersErrands() ? HasErrands : IsPerson() ? Person : Creature;
        return AppearsAs(kind.number, looks, Name(), rising);
    }
};

// What a hero has heard from the inhabitants. Each greets a hero who comes, and not one who stays.
struct Greeted {
    Milliseconds until = 0;                    // one inhabitant greets at a time
    std::map<const Npc*, Milliseconds> near{}; // when the hero was last near them
};

class Population {
public:
    explicit Population(Game& game) : m_game{game} {
        for (const auto& resident : Residents) Settle(resident);
        // A person with a zone of his own has points that are cells of that zone. Without one they
        // are counted from the subject's ground: with its cell at 100, 50 a point of 2, 3 means
        // 102, 53. Each point makes a separate inhabitant.
        for (const Subject& subject : AllSubjects())
            for (const Person& person : subject.people)
                for (const Point way : person.at)
                    Settle(
                        m_lives.emplace_back(Resident{.inhabitant = person.looks.number,
                                                      .zone = person.zone.value_or(subject.ground.zone),
                                                      .home = person.zone ? way : subject.ground.cell + way,
                                                      .reach = person.stroll.reach,
                                                      .rest = person.stroll.rest,
                                                      .life = person.stroll.life,
                                                      .greeting = person.greeting}));
        game.loop.Every(20ms, [this] { LiveOn(); });
    }

    void ShowMarks(Player& player) const {
        player.Send({13, 1});
        for (const Npc& npc : m_npcs)
            if (npc.IsOnMap()) player.Send(npc.Mark(2));
        player.Send({13, 3});
    }

    const Npc* Find(std::uint32_t id) const {
        const auto found = std::ranges::find(m_npcs, id, &Npc::id);
        return found == m_npcs.end() ? nullptr : &*found;
    }

    // Compares the address as well, so that a being of another sort with the same id isn't taken
    // for an inhabitant. For such a being the result is 0.
    int InhabitantOf(const Being& being) const {
        const Npc* npc = Find(being.id);
        return npc == &being ? npc->kind.number : 0;
    }

    // An inhabitant who answers doesn't greet as well, and the others let the player listen.
    void Chat(std::uint32_t id, Player& with) {
        for (Npc& npc : m_npcs)
            if (npc.id == id && npc.saying()) {
                // Marks the player as busy for six seconds and as already near, so that Greet
                // holds back both the others and this one.
                auto& [until, near] = with.Its<Greeted>();
                until = m_game.loop.Now() + Listens;
                near[&npc] = m_game.loop.Now();
                m_game.Turn(npc, GetDirectionToPoint(npc.place.cell, with.character->place.cell));
                SayAloud(m_game, npc, npc.Name(), FromUtf8(npc.saying()));
            }
    }

    Being& Summon(int inhabitant, const Spot& place) {
        // Without reach, rest and life he stays where he is and doesn't die of age. His falls
        // handler calls Vanish and not Die, so he doesn't rise again.
        const auto& life = m_lives.emplace_back(Resident{inhabitant, place.zone, place.cell});
        auto& npc = m_npcs.emplace_back(life, m_next++);
        npc.books.falls = [this, &npc] { Vanish(npc); };
        npc.home = m_game.RoomNear(place).cell;
        Rise(npc);
        return npc;
    }
    void Dismiss(const Being& summoned) {
        for (Npc& npc : m_npcs)
            if (&npc == &summoned && npc.present) Vanish(npc);
    }

private:
    static constexpr Milliseconds Listens = 6'000;

    void Settle(const Resident& resident) {
        // Checked against all who have settled before, so a mistake in the tables shows up as soon
        // as the population is built.
        for (const Npc& other : m_npcs)
            if (other.life.IsInTheWayOf(resident))
                throw std::logic_error{Sprintf("Inhabitants %d and %d both stand at %d, %d of zone %d",
                                               other.kind.number, resident.inhabitant, resident.home.x,
                                               resident.home.y, resident.zone)};
        auto& npc = m_npcs.emplace_back(resident, m_next++);
        npc.books.falls = [this, &npc] { Die(npc); };
        npc.home = m_game.RoomNear({resident.zone, resident.home}).cell;
        // If there is no room he stays in m_npcs but never appears, because only Die plans another
        // Rise.
        if (m_game.ground.HasRoom(resident.zone, npc.home)) Rise(npc);
    }

    void Rise(Npc& npc) {
        npc.place = m_game.RoomNear({npc.life.zone, npc.home});
        npc.goal = npc.home;
        npc.dies = m_game.loop.Now() + About(npc.life.life);
        if (const Nature* nature = npc.nature) {
            Fighter& books = npc.books;
            books.hit = books.mostHit = nature->hit;
            books.strength = nature->strength;
            books.pause = nature->pause;
            books.bite = nature->bite;
            books.worth = nature->worth;
        }
        // The mark carries present, so that is set first. rising is cleared only after Enter, so
        // that an Appears packet made during Enter still shows him rising.
        npc.present = true;
        ChangeMark(npc);
        m_game.Enter(npc);
        npc.rising = false;
        Later(npc, About(npc.life.rest));
    }

    // A random time between half and one and a half times as long.
    Milliseconds About(int seconds) {
        // For 4 seconds this is 2'000 plus something below 4'000, so from 2 to just under 6
        // seconds.
        return static_cast<Milliseconds>(seconds * 500 + m_game.chance.Below(seconds * 1000));
    }
    void Later(Npc& npc, Milliseconds delay) { npc.wakes = m_game.loop.Now() + delay; }

    void LiveOn() {
        for (Npc& npc : m_npcs) {
            if (!npc.present) continue;
            const auto now = m_game.loop.Now();
            if (npc.nature) npc.books.enemy = FindPrey(npc);
            // now + 300 moves on with each tick, but the minimum keeps the earlier time, so the
            // first answer to an enemy isn't put off again and again.
            if (npc.books.enemy) npc.wakes = std::min(npc.wakes, now + 300); // an attack wakes the inhabitant
            if (now >= npc.wakes) Live(npc);
        }
    }

    // A player who runs far enough escapes.
    Being* FindPrey(const Npc& npc) {
        constexpr int far = 10, farFromHome = 18, near = 3;
        const auto reaches = [&](const Being& prey, int distance) {
            return prey.place.DistanceTo(npc.place) <= distance &&
                   prey.place.DistanceTo({npc.place.zone, npc.home}) <= farFromHome &&
                   MayFight(m_game, npc, prey);
        };
        // The current enemy is kept up to 10 cells away, but a new one is taken only within 3 and
        // only by wild inhabitants, so at 7 cells a chase goes on but none begins. The old enemy
        // is merely compared by address until he is found among the players, since he may have
        // left the world.
        for (const auto* player : m_game.players())
            if (player->character == npc.books.enemy && reaches(*player->character, far))
                return npc.books.enemy;
        if (npc.nature->wild)
            for (const auto* player : m_game.players())
                if (player->travels == 0 && reaches(*player->character, near)) return player->character;
        return nullptr;
    }

    void Hunt(Npc& npc, Being& prey) {
        constexpr Milliseconds stepTime = 260, moment = 100;
        // StrikeOrStep decides the wait: 100 ms after true and 260 after false, which is still
        // less than the 320 ms of a peaceful step.
        Later(npc, StrikeOrStep(m_game, npc, prey) ? moment : stepTime);
    }

    void Live(Npc& npc) {
        constexpr Milliseconds stepTime = 320, glance = 1000;
        if (npc.life.life > 0 && m_game.loop.Now() >= npc.dies) return Die(npc);
        if (npc.books.enemy) return Hunt(npc, *npc.books.enemy);
        Greet(npc);
        const Point next = m_game.ground.StepTowards(npc.place, npc.goal);
        // If the next cell is the present one or is taken, the walk counts as over and a new goal
        // is chosen, so two who meet don't wait for each other for good.
        if (next != npc.place.cell && !m_game.IsTaken({npc.place.zone, next})) {
            m_game.Step(npc, next, GetDirection8(npc.place.cell, next));
            return Later(npc, stepTime);
        }
        npc.goal = npc.home;
        // Counted from home and not from the present cell, so that many walks don't add up and
        // lead him away.
        if (npc.life.reach > 0) npc.goal = npc.goal + Point{Stray(npc), Stray(npc)};
        // Those with no rest would otherwise be due again at every tick. With at least a second, a
        // guard who stands still looks for somebody to greet once a second.
        Later(npc, std::max(About(npc.life.rest), glance));
    }
    // With a reach of 5, Below(11) gives 0 to 10 and the result is -5 to 5.
    int Stray(const Npc& npc) { return m_game.chance.Below(2 * npc.life.reach + 1) - npc.life.reach; }

    void Vanish(Npc& npc) {
        npc.present = false;
        ChangeMark(npc);
        npc.books.enemy = nullptr;
        npc.books.hit = 0;
        m_game.Leave(npc, PacketWriter{36, 0}.u32(npc.id));
    }

    void Die(Npc& npc) {
        Vanish(npc);
        npc.rising = true;
        constexpr int chief = 6;
        m_game.loop.After(npc.kind.number == chief ? 120s : 10s, [this, &npc] { Rise(npc); });
    }

    void ChangeMark(const Npc& npc) const {
        if (!npc.IsOnMap()) return;
        for (Player* player : m_game.players()) player->Send(npc.Mark(4).u32(0));
    }

    void Greet(Npc& npc) {
        constexpr Milliseconds patience = 60'000;
        const auto now = m_game.loop.Now();
        if (!npc.life.greeting) return;
        for (auto* player : m_game.players()) {
            const auto& visitor = player->character->place;
            auto& [until, near] = player->Its<Greeted>();
            const auto known = near.find(&npc);
            // A player who is greeted and stays is noted again at each look. If he leaves at 30 s
            // and is back at 80 s, that is less than 60 s later and he isn't greeted; at 95 s he
            // is.
            const bool stays = known != near.end() && now < known->second + patience;
            // The quiet time holds back only new greetings. Those who stay are still noted below
            // while somebody else speaks, or they would be taken for newcomers later.
            if (npc.place.DistanceTo(visitor) > 3 || (!stays && now < until) ||
                !player->sees.contains(&npc) || !Allows(*player->character, Setting::Greetings))
                continue;
            near[&npc] = now;
            if (stays) continue;
            until = now + Listens;
            m_game.Turn(npc, GetDirectionToPoint(npc.place.cell, visitor.cell));
            SayAloud(m_game, npc, npc.Name(), FromUtf8(npc.life.greeting));
            return;
        }
    }

    Game& m_game;
    std::uint32_t m_next = 5001;
    std::deque<Resident> m_lives; // for inhabitants who aren't in the table above
    // A deque, since its elements keep their addresses when more are added at the end.
    std::deque<Npc> m_npcs;
};

} // namespace

int InhabitantNear(Game& game, const Player& player, std::uint32_t npc) {
    constexpr int earshot = 8;
    const Npc* who = game.Its<Population>(game).Find(npc);
    return who && who->place.DistanceTo(player.character->place) <= earshot ? who->kind.number : 0;
}

int InhabitantOf(Game& game, const Being& being) { return game.Its<Population>(game).InhabitantOf(being); }

Being& Summon(Game& game, int inhabitant, const Spot& place) {
    return game.Its<Population>(game).Summon(inhabitant, place);
}
void Dismiss(Game& game, const Being& summoned) { game.Its<Population>(game).Dismiss(summoned); }
void SmallTalk(Game& game, Player& player, std::uint32_t npc) {
    game.Its<Population>(game).Chat(npc, player);
}
void ShowMarks(Game& game, Player& player) { game.Its<Population>(game).ShowMarks(player); }

void ServeInhabitants(Game& game) { game.Its<Population>(game); }
