// The cave of a huge ape whose arms are hit on their own. Its phases follow each other, with some seconds between them.

#include "Support/At.h"
#include "Support/ByteWriter.h"
#include "Support/TextCode.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"
#include "TestWorld/WriteSprites.h"

using namespace std::chrono_literals;

namespace {

constexpr int BossZone = 979;
// The boss stands at 12, 10, its arms one row below on either side, and guests arrive three rows
// below it.
constexpr Point BossCell{12, 10}, ArrivalCell{12, 13};
// Ten minutes, counted in milliseconds like the loop's clock.
constexpr Milliseconds LongestHunt = 600'000;
constexpr Spot Outside{0, Corner::Cards.cell + Point{0, 5}}; // in front of the hunter
constexpr std::uint32_t WholeBoss = 45778, FirstPart = 45761;

constexpr int QuakeEffect = 75, CallsBrood = 2, CallsMore = 6;
struct Phase {
    int number, blow, effect, sound, delay;
};
// Live walks this list by index and sends the numbers, while WritePhases writes the same rows to
// the client's file. Sharing one list keeps the two in step; the numbers have gaps, so an index is
// not a phase number.
constexpr Phase Phases[] = {{1, 0, QuakeEffect, 0, 300}, {CallsBrood, 0, 61, 1, 0}, {3, 0, 50, 2, 0},
                            {CallsMore, 0, 62, 3, 0},    {7, 0, 50, 4, 0},          {20, 0, 63, 5, 500},
                            {51, 0, 71, 6, 200},         {58, 0, 72, 7, 0}};

// The boss or one of its arms. Only the boss has the flag of bosses.
struct BossPart : Native {
    // The number and place belong to the base class, so they are set in the body and not in the
    // initializer list.
    BossPart(std::uint32_t number, int inhabitant, std::string_view called, Point cell)
        : looks{inhabitant}, name{FromUtf8(called)} {
        id = number;
        place = {BossZone, cell};
    }
    const int looks;
    const std::string name;

    // The fields must keep this order, and the packet is filled up to 36. The boss and its arms
    // differ here in number, looks, cell, name and the flag near the end.
    PacketWriter Appears() const override {
        constexpr int OfZone = 5;
        return PacketWriter{5, 0}
            .u32(id)
            .u16(looks)
            .u8(Creature)
            .u16(place.cell.x)
            .u16(place.cell.y)
            .u8(place.direction)
            .u8(0)
            .name(name)
            .u8(0)
            .u8(0)
            .u8(id == WholeBoss ? OfZone : 0)
            .upTo(36);
    }
};

// Runs the fight on one timer. Rise puts the parts into the world, Live looks after the guests
// once a second, and Fall removes the parts and plans the next Rise. The three parts share one
// fighter, so a hit on an arm lowers the boss's own health.
class BossCave {
public:
    // The parts and the callbacks keep pointers into this object, so it must stay at its address
    // for as long as the game can use them. The fall is hooked up before the parts enter the
    // world.
    explicit BossCave(Game& game) : m_game{game} {
        for (BossPart& part : m_parts) part.fighter = &m_books;
        m_books.falls = [this] { Fall(); };
        Rise();
        game.loop.Every(1s, [this] { Live(); });
    }

private:
    void Rise() {
        m_books.hit = m_books.mostHit;
        m_ends = m_game.loop.Now() + LongestHunt;
        for (BossPart& part : m_parts) m_game.Enter(part);
    }
    // Health isn't refilled here, so Live goes on finding the boss dead for the 15 seconds until
    // Rise.
    void Fall() {
        for (BossPart& part : m_parts) m_game.Leave(part, PacketWriter{36, 0}.u32(part.id));
        m_game.loop.After(15s, [this] { Rise(); });
    }

    // The order of the checks matters: a dead boss comes first, then an empty cave, then the time
    // limit. Only a living boss with guests and time left gets as far as the health and phase
    // packets.
    void Live() {
        constexpr int pause = 5;
        std::vector<Player*> guests;
        for (Player* player : m_game.players())
            if (player->character->place.zone == BossZone && player->travels == 0) guests.push_back(player);
        if (m_books.dead()) {
            constexpr int closed = 101; // more than 100 per cent closes the boss's gauge
            for (Player* guest : guests) guest->Send(PacketWriter{226, 9}.u8(closed).u8(1));
            return;
        }
        const auto now = m_game.loop.Now();
        if (guests.empty()) {
            // The limit moves along while nobody is here, so the first guest gets the full ten
            // minutes. Health stays as the last guests left it.
            m_ends = now + LongestHunt;
            return;
        }
        if (now >= m_ends) { // the boss recovers, and the guests have to begin anew
            m_books.hit = m_books.mostHit;
            for (const Player* guest : guests) Bring(m_game, *guest->character, Outside);
            return;
        }
        // The time left is above zero here, because a hunt that ran out has returned already. Both
        // divisions round down: 450 of 900 gives 50 per cent, and a living boss with 8 left shows
        // 0.
        const PacketWriter health = PacketWriter{227, 3}
                                        .u32(WholeBoss)
                                        .u32((m_ends - now) / 1000)
                                        .u8(m_books.hit * 100 / m_books.mostHit);
        for (Player* guest : guests) guest->Send(health);
        // Counts just the ticks that get this far, so phases pause while the cave is empty or the
        // boss is dead. Rise doesn't reset the count, and a new fight goes on in the cycle where
        // the last one stopped.
        if (++m_seconds % pause != 0) return;
        // The fifth tick gives index 0 and phase 1, the tenth index 1 and phase 2. Tick 40 gives
        // the last row, 58, and tick 45 starts over with phase 1.
        const int number = At(Phases, (m_seconds / pause - 1) % std::size(Phases)).number;
        PacketWriter begins{227, 1};
        begins.u16(number);
        if (number == CallsBrood || number == CallsMore)
            begins.u8(3).u8(9).u8(12).u8(12).u8(12).u8(15).u8(12);
        else
            begins.u8(0);
        for (Player* guest : guests) guest->Send(begins);
    }

    Game& m_game;
    Fighter m_books{.hit = 900, .mostHit = 900, .worth = 40, .reach = 3};
    // The boss and its arms need different numbers, since Fall removes them one by one by number
    // and Appears knows the boss by its own.
    BossPart m_parts[3] = {{WholeBoss, 8, "赤焰魔猿", BossCell},
                           {FirstPart, 9, "左臂", BossCell + Point{-1, 1}},
                           {FirstPart + 1, 9, "右臂", BossCell + Point{1, 1}}};
    Milliseconds m_ends = 0; // when the guests have to leave
    int m_seconds = 0;
};

// The cave of the dungeons, with a way out.
ZonePlan PlanBossCave() {
    ZonePlan plan = PlanCave();
    // The area used here has to match the one in the ways and areas of Bosses, which lead it to
    // the place in front of the hunter.
    plan.Exit({22, 18, 26, 20}, Area::CaveToVillage);
    return plan;
}

// Shared by the hunter's errand and the /boss wish, so both lead to the same cell.
void GoToBoss(Game& game, Character& hero) { Bring(game, hero, {BossZone, ArrivalCell}); }

void WritePhases(const DataFolder& folder) {
    constexpr auto name = "data\\ext\\misc_06.dat";
    constexpr int kinds[] = {1, 3};
    ByteWriter file;
    // After 33 zero bytes comes the number of kinds less one, here 1. Each kind then has its
    // number, the count of phases and five integers per phase, with the same phases for both
    // kinds: 33 + 4 + 2 * (8 + 8 * 20) = 373 bytes.
    file.zeros(33).i32(std::ssize(kinds) - 1);
    for (const int kind : kinds) {
        file.i32(kind).i32(std::ssize(Phases));
        for (const Phase& phase : Phases)
            file.i32(phase.number).i32(phase.blow).i32(phase.effect).i32(phase.sound).i32(phase.delay);
    }
    // A failed write stops with the file's name as the error, so the world isn't used without its
    // phases.
    if (!WriteWholeFile(folder.Resolve(name), file.data())) throw std::runtime_error{name};
}

} // namespace

Subject Bosses() {
    // Being constexpr, it can be used in the picture makers below without a capture.
    constexpr auto ape = Art::Dweller::FireApe;
    return {
        .ground = Corner::Cards,
        .people = {{.looks = {1161, 1161, Art::Dweller::Bandit, "猎魔人"},
                    .at = {{0, 3}},
                    .greeting = "洞里的魔猿，你敢去看看吗？",
                    .errands = {{8'741, "带我去魔猿洞",
                                 [](Game& game, Player& player) { GoToBoss(game, *player.character); }}}}},
        .texts = {{419, {"首领来了！"}, 2}, {429, {"首领发怒了！", "首领累了。"}}},
        .pictures = {{.name = "data\\char\\char_3b1.dat",
                      .make = [] { return SecondSpriteSet(Art::DrawDweller(ape), Stored::Blended); },
                      .copies = {"data\\char\\char_3d1.dat"}},
                     {.name = "data\\char\\char_3b2.dat",
                      .make = [] { return SecondSpriteSet(Art::DrawAttacks(ape), Stored::Blended); },
                      .copies = {"data\\char\\char_3d2.dat"}}},
        .zones = {{BossZone, "魔猿洞", "data\\zone\\boss_cave.dat", {48, 48}, 95, 1, PlanBossCave}},
        .ways = {{BossZone, Area::CaveToVillage, Outside.zone, Outside.cell}},
        .areas = {{BossZone, Area::Cave, "魔猿洞"}, {BossZone, Area::CaveToVillage, "魔猿洞"}},
        .write = WritePhases,
        .serve = [](Game& game) {
            // The returned cave isn't needed here: its constructor already brings in the boss and
            // starts the timer.
            game.Its<BossCave>(game);
            // For players who don't want to walk to the hunter.
            LocalsOf(game).OnWish("/boss",
                                  [&game](Local&, Player& player) { GoToBoss(game, *player.character); });
        }};
}
