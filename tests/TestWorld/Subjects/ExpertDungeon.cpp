// The expert dungeon behind the fair. The gate's guard shows the list in which players register. A few seconds later they
// are called. The fight of two teams begins soon after the first player has entered, and fighters of the server take part.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Servers/Gladiators.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

#include <algorithm>

using namespace std::chrono_literals;

namespace {

// Runs a team fight in a dungeon zone for heroes who have registered and been called. Registering
// marks the hero's companions as waiting, a timer turns that mark into a call, and a called hero
// may enter once. The first to enter sets the start and end of the fight, and a tick every 200 ms
// then drives it until the end. Each hero's progress is kept in a pass on the character, while the
// times belong to the fight, where an end time of 0 means that none is running.
constexpr int Main = 127, List = 68, DungeonZone = 710;
constexpr Point Middle{10, 24}, Gate{0, 21};

// The flags follow one another: registering sets waits, the call swaps it for called, and entering
// swaps called for a team. Assigning a fresh pass takes the hero out of every stage at once.
struct DungeonPass {
    bool waits = false, called = false;
    int team = 0; // 0: the hero isn't in the dungeon
};

class ExpertFight {
public:
    // The handlers and timers set up here keep a pointer to this object, so it must stay where it
    // is for as long as the game runs them.
    explicit ExpertFight(Game& game)
        : m_game{game}, m_fighters{game, {DungeonZone, Middle}, {"红叶", "青石", "红云", "青竹"}} {
        enum Answer { Accepted, Refused };
        game.InWorld(Main, 3, [this](Player& player, PacketReader) {
            for (Character* member : Companions(*player.character)) {
                member->Its<DungeonPass>() = {.waits = true};
                SendTo(m_game, *member, PacketWriter{Main, 4}.u8(Accepted));
            }
            // The companions are looked up again when the timer fires. Whoever cancelled in the
            // meantime has waits cleared and is passed over, so the timer itself needn't be
            // stopped.
            m_game.loop.After(6s, [this, leader = player.character] {
                for (Character* member : Companions(*leader))
                    if (auto& pass = member->Its<DungeonPass>(); std::exchange(pass.waits, false)) {
                        pass.called = true;
                        SendTo(m_game, *member, {Main, 7});
                    }
            });
        });
        game.InWorld(Main, 5, [this](Player& player, PacketReader) {
            // After the call waits is false, so cancelling is refused from then on. While it is
            // true, the whole club is withdrawn, not just the sender.
            const bool waits = player.character->Its<DungeonPass>().waits;
            if (!waits) return player.Send(PacketWriter{Main, 6}.u8(Refused));
            for (Character* member : Companions(*player.character)) {
                member->Its<DungeonPass>() = {};
                SendTo(m_game, *member, PacketWriter{Main, 6}.u8(Accepted));
            }
        });
        game.InWorld(Main, 8, [this](Player& player, PacketReader) { Enter(player); });
        game.leaves.push_back([](Player& player) { player.character->Its<DungeonPass>() = {}; });
        game.loop.Every(200ms, [this] { GoOn(); });
    }

private:
    static constexpr Milliseconds Gathering = 12'000, Length = 90'000;

    // A hero without a club counts as a club of one, so callers needn't treat single heroes apart.
    std::vector<Character*> Companions(Character& who) {
        auto club = ClubOf(m_game, who);
        if (club.empty()) club.push_back(&who);
        return club;
    }

    // Visits the players whose hero has a team. The pass is handed over by reference, which lets
    // End clear the team during the walk.
    template <typename Does>
    void Each(Does does) {
        for (Player* player : m_game.players())
            if (auto& pass = player->character->Its<DungeonPass>(); pass.team != 0) does(*player, pass);
    }
    // Puts fighters of the server and heroes on one scale: army 0 becomes team 1, the same as the
    // first hero to enter. Fighters have no pass with a team, so the cast must come first.
    static int TeamOf(Character& who) {
        const auto* fighter = dynamic_cast<Gladiator*>(&who);
        return fighter ? fighter->army + 1 : who.Its<DungeonPass>().team;
    }

    // The end time is checked first because m_begins keeps its old value after a fight and would
    // otherwise count as begun.
    bool fights() const { return m_ends != 0 && m_game.loop.Now() >= m_begins; }
    // Sends the phase and the milliseconds left in it. The first hero to enter gets phase 1 with
    // 12,000; one who enters 30 seconds later gets phase 2 with 72,000.
    void TellTime(Player& player) {
        player.Send(PacketWriter{Main, 1}
                        .u8(fights() ? 2 : 1)
                        .u32((fights() ? m_ends : m_begins) - m_game.loop.Now()));
    }

    void Enter(Player& player) {
        auto& pass = player.character->Its<DungeonPass>();
        // The exchange uses up the call, so a repeated message neither moves the hero again nor
        // changes the team.
        if (!std::exchange(pass.called, false)) return;
        // Only the first to enter sets the times and brings the fighters. The end is thus 102
        // seconds after that entry, and later heroes join the same fight.
        if (m_ends == 0) {
            m_begins = m_game.loop.Now() + Gathering;
            m_ends = m_begins + Length;
            m_fighters.ComeAll(DungeonZone);
        }
        // Teams alternate by order of entry: counts 0, 1, 2 give teams 1, 2, 1. The count runs on
        // from one fight to the next. Team 1 arrives at cell 8, 29 and team 2 at 12, 29.
        pass.team = 1 + m_entered++ % 2;
        Bring(m_game, *player.character, {DungeonZone, Middle + Point{pass.team == 1 ? -2 : 2, 5}});
        TellTime(player);
    }

    // Does nothing between fights. The end is tested before anything else, so no blow is struck in
    // the tick that closes the fight.
    void GoOn() {
        if (m_ends == 0) return;
        if (m_game.loop.Now() >= m_ends) return End();
        if (fights()) {
            // Ticks go on after the start, so m_told lets the announcement through once for each
            // fight. Heroes who enter later get their time from Enter.
            if (!std::exchange(m_told, true))
                Each([this](Player& player, DungeonPass&) {
                    TellTime(player);
                    player.Send(PacketWriter{Main, 9}.u8(1));
                    m_game.loop.After(5s, [this, hero = player.character] {
                        SendTo(m_game, *hero, PacketWriter{Main, 9}.u8(0));
                    });
                });
            // The zone test keeps the fighters from reaching heroes who have a team but are
            // elsewhere.
            m_fighters.Fight([](Character& by, Character& whom) {
                return whom.place.zone == DungeonZone && TeamOf(by) != TeamOf(whom);
            });
        }
        // Five ticks of 200 ms make a second, so the sides are told once a second, also during the
        // gathering.
        if (++m_turns % 5 != 0) return;
        Each([](Player& player, DungeonPass&) { TellSides(player, Main, 2, TeamOf); });
    }

    void End() {
        // This stops the ticks and lets the next hero who enters open a new fight.
        m_ends = 0;
        m_told = false;
        m_fighters.GoAll();
        Each([this](Player& player, DungeonPass& pass) {
            pass.team = 0;
            player.Send(PacketWriter{Main, 1}.u8(3).u32(0));
            // Heroes who have already left the zone or lie dead lose their team but aren't moved.
            // The others arrive two cells from the guard.
            if (player.character->place.zone == DungeonZone && !player.character->fighter->dead())
                Bring(m_game, *player.character, {Corner::Fair.zone, Corner::Fair.cell + Gate + Point{0, 2}});
        });
    }

    Game& m_game;
    Gladiators m_fighters;
    Milliseconds m_begins = 0, m_ends = 0;
    bool m_told = false; // that the fight has begun
    int m_entered = 0, m_turns = 0;
};

ZonePlan PlanDungeon() {
    ZonePlan plan{{48, 48}, Area::Arena};
    plan.Paint(Art::Terrain::Paving, Art::Block(6, 10, 40, 40, 6));
    // The free block reaches two cells beyond the paving on each side and must be set before the
    // rocks and pines are scattered.
    plan.KeepFree(Art::Block(4, 8, 42, 42));
    plan.Scatter({Thing::Rocks, Thing::Pine}, 4, Art::Everywhere());
    return plan;
}

} // namespace

Subject ExpertDungeon() {
    return {.ground = Corner::Fair,
            .people = {{.looks = {951, 951, Art::Dweller::Guard, "地宫守门人"},
                        .at = {Gate},
                        .greeting = "地宫里谁也听不见谁说话，先商量好再进去。",
                        .errands = {{8'761, "报名进精英地宫",
                                     [](Game&, Player& player) { OpenWindow(player, List, 1); }}},
                        .onMap = true}},
            .texts = {{415, {"精英地宫", "选一座地宫，报名以后", "等着叫你进去。", "对手：%s"}},
                      {416, {"红叶队和青石队", "红云队和青竹队", "所有的高手"}},
                      {418,
                       {"红叶宫　新手", "青石宫　新手", "群雄宫　新手", "红叶宫　高手", "青石宫　高手",
                        "群雄宫　高手"}},
                      {420, {"只有队长可以取消报名。"}, 3}},
            .zones = {{DungeonZone, "精英地宫", "data\\zone\\expert.dat", {48, 48}, 96, 2, PlanDungeon}},
            .areas = {{DungeonZone, Area::Arena, "精英地宫"}},
            .serve = [](Game& game) {
                // Creating the fight is enough to start it, since its constructor registers all
                // messages and the tick.
                game.Its<ExpertFight>(game);
                // For players who don't want to walk there.
                LocalsOf(game).OnWish("/expert", [](Local&, Player& player) { OpenWindow(player, List, 1); });
            }};
}
