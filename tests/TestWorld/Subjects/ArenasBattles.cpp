// The Battle of the Warrior and the warlords' war. Fighters of the server take part in both, so that a single
// player has companions and enemies. Further players join the running battle.

#include "TestWorld/Subjects/Arenas.h"

#include "Support/At.h"
#include "Support/Direction.h"
#include "Support/Format.h"
#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Gladiators.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Servers/Wallet.h"
#include "TestWorld/Subject.h"

#include <algorithm>

using namespace std::chrono_literals;

namespace {

// Runs two battles for heroes and gladiators of the server: Battle, with teams and fixed phases,
// and War, between two armies. Both are kept in the game, store each player's part in books on his
// character, and are driven by a timer that calls GoOn every 200 ms. Battle moves through its
// phases with Begin and lets players in through Enter and out through Leave. War starts with the
// first Join and runs until End. In both, the gladiators get a test that tells them whom they may
// strike.
constexpr int WaitingZone = 97, ArenaZone = 99, FieldZone = 412;
constexpr std::uint8_t Waiting = 93;
constexpr Point Middle{10, 24};

// The Battle of the Warrior: players gather, can look for companions, and begin with a truce.
struct WarriorBooks {
    bool fights = false; // the player takes part
    // Enter keeps kind and points from one battle to the next, but kills and deaths start again at
    // 0.
    int kind = 1, kills = 0, deaths = 0, points = 0;
    // What GoOn saw last time. It is compared with the present state, so that a death counts once
    // and not five times a second.
    bool dead = false;
    // The id of the player who sent the last invitation, or 0 if there is none. A newer invitation
    // replaces it.
    std::uint32_t invitedBy = 0;
};

// BringToMatch asks this after its pause. It takes a plain function pointer, so a lambda with
// captures would not do.
bool FightsInBattle(Character& hero) { return hero.Its<WarriorBooks>().fights; }

class Battle {
public:
    explicit Battle(Game& game)
        : m_game{game}, m_gladiators{game, {ArenaZone, Middle}, {"赤虎", "青狼", "金雕", "银蛇", "铁牛"}} {
        // Fetches the books of the player for each handler, so that the handlers below deal only
        // with the battle.
        const auto on = [&game](int main, int sub, auto does) {
            game.InWorld(main, sub, [does](Player& player, PacketReader in) {
                does(player, player.character->Its<WarriorBooks>(), in);
            });
        };
        on(174, 1, [this](Player& player, WarriorBooks&, PacketReader in) { Describe(player, in.u8()); });
        on(174, 3, [this](Player& player, WarriorBooks& books, PacketReader in) {
            books.kind = in.u8();
            Enter(player, books);
        });
        on(174, 5, [this](Player& player, WarriorBooks& books, PacketReader) { Leave(player, books); });
        on(174, 9, [](Player& player, WarriorBooks&, PacketReader) { ShowScore(player); });
        on(174, 11, [this](Player& player, WarriorBooks&, PacketReader) { Rank(player); });
        on(43, 51, [this](Player& player, WarriorBooks&, PacketReader in) { Invite(player, in.u32()); });
        on(43, 52, [this](Player& player, WarriorBooks& books, PacketReader) {
            // Taking the id out of the books lets an invitation be accepted only once. The host
            // can be gone by now, and then nobody joins.
            if (auto* host = FindPerson(m_game, std::exchange(books.invitedBy, 0)))
                Join(*host, *player.character);
        });
        on(43, 53, [](Player&, WarriorBooks& books, PacketReader) { books.invitedBy = 0; });
        on(43, 54, [this](Player& player, WarriorBooks&, PacketReader) { ListTeam(player); });
        on(130, 70, [this](Player& player, WarriorBooks& books, PacketReader in) {
            // The item is read on its own line, because C++ does not fix the order in which
            // arguments are evaluated. Two reads in one call could swap item and target.
            const auto item = in.u32();
            UseOn(player, books, item, in.u32());
        });
        game.laid.push_back(
            [this](Player& player, std::uint32_t item, Point at) { return Lay(player, item, at); });
        // There is no one left to inform or move, so the mark is enough. Once no player is marked,
        // GoOn stops the battle.
        game.leaves.push_back([](Player& player) { player.character->Its<WarriorBooks>().fights = false; });
        game.arrived.push_back([this](Player& player) { // whoever travels elsewhere leaves the battle
            const int zone = player.character->place.zone;
            // Leave returns at once for players who do not fight, so it can be called after any
            // journey. This also ends the circle when Leave itself sends the hero to the herald.
            if (zone != WaitingZone && zone != ArenaZone)
                Leave(player, player.character->Its<WarriorBooks>());
        });
        game.defeated.push_back([this](Player& player, const Being& being) {
            auto& books = player.character->Its<WarriorBooks>();
            // Counts only what falls on the arena floor. A kill elsewhere brings nothing here.
            if (!books.fights || being.place.zone != ArenaZone) return;
            ++books.kills;
            books.points += 50;
            Tell(player, books);
        });
        game.loop.Every(200ms, [this] { GoOn(); });
    }

    void Describe(Player& player, int kind) const {
        const auto& books = player.character->Its<WarriorBooks>();
        player.Send(PacketWriter{174, 14}.u8(1));
        player.Send(PacketWriter{174, 2}
                        .u8(kind)
                        .u8(books.fights)
                        .u8(0)
                        .u8(12)
                        .u16(fighters())
                        .u16(20)
                        .u32(static_cast<unsigned>(kind))
                        .u32(1'000u * static_cast<unsigned>(kind)));
        constexpr const char* words[] = {"先休战，再开打。", "队友头上有记号。",
                                         "用Ctrl加数字拿手边的东西。"};
        // The lines are numbered from 0, and each is sent in a packet of its own.
        for (int line = 0; const char* text : words)
            player.Send(PacketWriter{174, 15}.u8(line++).text(FromUtf8(text), 40));
    }

    // Needs no running battle, only the books of the player. As it is static, ShowBattleRanking
    // can call it without the Battle.
    static void ShowScore(Player& player) {
        player.Send(PacketWriter{174, 10}.u32(player.character->Its<WarriorBooks>().points));
    }

private:
    // The order is the course of a battle. GoOn adds 1 to reach the next phase, and Seconds uses
    // the phase as its index, so the two must change together.
    enum Phase { Nothing, Gathering, Truce, Fighting, Over };
    static constexpr int Seconds[] = {0, 15, 8, 60, 12};
    // Numbers that the client expects: 0 for Begins, then 2, 3, 4 and 5. The gap at 1 is intended
    // by the explicit 2.
    enum News { Begins, TruceEnds = 2, Result, Waits, TruceBegins };

    // Counts players only. Gladiators alone do not keep a battle going.
    unsigned fighters() const {
        return static_cast<unsigned>(std::ranges::count_if(m_game.players(), [](const Player* player) {
            return player->character->Its<WarriorBooks>().fights;
        }));
    }
    // Whole seconds, rounded up: 2500 ms give 3, and 1 ms gives 1. The minimum keeps the result at
    // 0 when the end has already passed.
    int left() const { return static_cast<int>((m_ends - std::min(m_ends, m_game.loop.Now()) + 999) / 1000); }
    void Say(Player& player, News news, int number) const {
        player.Send(PacketWriter{174, 4}.u32(number).upTo(13).u8(news));
    }
    void Tell(Player& player, const WarriorBooks& books) const {
        player.Send(PacketWriter{174, 7}.u32(books.kills).u32(books.deaths).u32(books.points));
    }
    template <typename Does>
    void Each(Does does) {
        for (auto* player : m_game.players())
            if (auto& books = player->character->Its<WarriorBooks>(); books.fights) does(*player, books);
    }

    void Enter(Player& player, WarriorBooks& books) {
        // A second request during the battle changes nothing, so it brings no further items and
        // does not reset the kills.
        if (books.fights) return;
        // The right side is read before the books are overwritten, so kind and points survive. All
        // fields that are not named return to their defaults, including an open invitation.
        books = {.fights = true, .kind = books.kind, .points = books.points};
        // The first player opens the gathering, also when the last battle is just being wound up.
        if (m_phase == Nothing || m_phase == Over) Begin(Gathering);
        auto& bag = BelongingsOf(m_game, *player.character);
        for (std::uint32_t item = 36'000; item < 36'006; ++item)
            if (!bag.IsFull()) HandOver(m_game, player, FindWare(item), 3);
        // Whoever comes after the gathering goes straight to the arena and joins the truce or the
        // fight there.
        const int zone = m_phase == Gathering ? WaitingZone : ArenaZone;
        BringToMatch(m_game, *player.character, {zone, Middle + Point{0, 3}}, FightsInBattle);
        Say(player, m_phase == Fighting ? Begins : TruceBegins, left());
        Tell(player, books);
    }

    // Every change of phase passes through here. First come the clock and the gladiators, then the
    // news for each player who takes part.
    void Begin(Phase phase) {
        m_phase = phase;
        m_ends = m_game.loop.Now() + 1000 * static_cast<Milliseconds>(Seconds[phase]);
        if (phase == Gathering) {
            // Teams last for one battle. Clearing them here also removes gladiators who joined a
            // team last time.
            m_teams.clear();
            m_gladiators.ComeAll(WaitingZone);
        }
        if (phase == Truce) m_gladiators.ComeAll(ArenaZone);
        if (phase == Nothing) m_gladiators.GoAll();
        Each([this](Player& player, WarriorBooks& books) {
            if (m_phase == Truce) {
                BringToMatch(m_game, *player.character, {ArenaZone, Middle + Point{0, 3}}, FightsInBattle);
                Say(player, TruceBegins, left());
            }
            if (m_phase == Fighting) Say(player, TruceEnds, left());
            if (m_phase == Over) Say(player, Result, books.kills * 50);
            // The battle is dismissed player by player: Leave pays each one, clears his mark and
            // sends him back.
            if (m_phase == Nothing) Leave(player, books);
        });
    }

    void GoOn() {
        if (m_phase == Nothing) return;
        // Without players the battle stops at once, whatever the phase, and the gladiators go.
        if (fighters() == 0) return Begin(Nothing);
        // From Gathering the phases advance through Truce and Fighting to Over, and from there
        // back to Nothing.
        if (m_game.loop.Now() >= m_ends)
            return Begin(m_phase == Over ? Nothing : static_cast<Phase>(m_phase + 1));
        if (m_phase != Fighting) return;
        // Companions are spared. This runs in the fighting phase only, so the gladiators keep the
        // truce.
        m_gladiators.Fight(
            [this](const Character& by, const Character& whom) { return !AreTogether(by, whom); });
        Each([this](Player& player, WarriorBooks& books) {
            const bool dead = player.character->fighter->dead();
            // The exchange stores the present state in any case. The count goes on only if the
            // hero was alive last time and is dead now.
            if (std::exchange(books.dead, dead) || !dead) return;
            ++books.deaths;
            Tell(player, books);
        });
        // The list of the best is sent at most every five seconds, although GoOn runs every 200
        // ms.
        if (m_game.loop.Now() < m_told + 5000) return;
        m_told = m_game.loop.Now();
        Each([](Player& player, const WarriorBooks& books) {
            // The player is ranked between two invented scores: with 100 points he sees 300, 100,
            // 40, and with 350 he sees 350, 300, 40.
            std::array points{300, books.points, 40};
            std::ranges::sort(points, std::greater{});
            PacketWriter best{174, 16};
            best.u32(points.size());
            for (const int one : points) best.u32(one);
            player.Send(best);
        });
    }

    void Leave(Player& player, WarriorBooks& books) {
        // Tests and clears the mark in one step, so the reward is paid once even if several causes
        // lead here.
        if (!std::exchange(books.fights, false)) return;
        // Takes the hero out of his team, so that the others no longer see him in their list.
        std::erase_if(m_teams, [&](const auto& member) { return member.first == player.character; });
        Wallet& wallet = player.character->Its<Wallet>();
        wallet.arena += static_cast<std::uint32_t>(books.kills) * 50;
        // A list with 0 entries, which replaces the one that GoOn sent during the fight.
        player.Send(PacketWriter{174, 16}.u32(0));
        player.Send({174, 6});
        TellWallet(player);
        // A dead hero stays where he is. Only the living are moved.
        if (!player.character->fighter->dead()) GoToHerald(m_game, *player.character);
    }

    // The number of the character's team.
    int TeamOf(const Character& who) const {
        const auto found = m_teams.find(&who);
        // Who is not in the map has no team, which is 0. Join counts up before it hands out a
        // number, so real teams begin at 1.
        return found == m_teams.end() ? 0 : found->second;
    }
    bool AreTogether(const Character& one, const Character& other) const {
        // Without the first test, two fighters without a team would be companions, as 0 equals 0.
        return TeamOf(one) != 0 && TeamOf(one) == TeamOf(other);
    }
    void Invite(Player& player, std::uint32_t id) {
        // Gladiators cannot answer a question, so they simply join after a second. Players are
        // asked and must accept with their own packet.
        for (Gladiator& fighter : m_gladiators.all())
            if (fighter.id == id)
                return m_game.loop.After(1s,
                                         [this, host = player.character, &fighter] { Join(*host, fighter); });
        Character* guest = FindPerson(m_game, id);
        Player* other = guest ? PlayerOf(m_game, *guest) : nullptr;
        // Only players who take part can be invited. Others would join a team without being in the
        // battle.
        if (!other || !guest->Its<WarriorBooks>().fights) return;
        guest->Its<WarriorBooks>().invitedBy = player.character->id;
        other->Send({43, 55});
    }
    void Join(Character& host, Character& guest) {
        // The host founds a team if he has none yet. The guest's old number is overwritten, so
        // nobody is in two teams.
        if (TeamOf(host) == 0) m_teams[&host] = ++m_lastTeam;
        m_teams[&guest] = TeamOf(host);
        // Everyone in the team gets the new list, not just the two who met.
        Each([&](Player& player, const WarriorBooks&) {
            if (AreTogether(*player.character, host)) ListTeam(player);
        });
    }
    void ListTeam(Player& player) {
        // The number of the team comes first, and then one packet for each other member. The
        // player is left out of his own list.
        player.Send(PacketWriter{43, 56}.u8(TeamOf(*player.character)));
        for (const auto& [member, team] : m_teams) {
            if (member == player.character || !AreTogether(*member, *player.character)) continue;
            const auto& [hit, mostHit] = std::tie(member->fighter->hit, member->fighter->mostHit);
            // A last blow can push the value below 0, which would turn into a huge number in an
            // unsigned field.
            player.Send(
                PacketWriter{43, 57}.u32(member->id).name(member->name).u32(std::max(hit, 0)).u32(mostHit));
        }
    }

    void Rank(Player& player) {
        constexpr const char* names[] = {"赤虎", "青狼", "金雕", "银蛇", "铁牛"};
        const auto title = FromUtf8("武者之战　本月排名"), note = FromUtf8("每赢一场，都会重新排");
        player.Send(PacketWriter{174, 12}.u32(std::size(names)).text(title, 100).text(note, 60));
        const auto row = [&player](const std::string& name, int number, int points) {
            player.Send(PacketWriter{174, 13}.name(name).u32(number).u32(number).u32(points));
        };
        // The place is raised after each row, so the five names get 900, 830, 760, 690 and 620
        // points. The player's own row follows below.
        for (int place = 0; const char* name : names) row(FromUtf8(name), place, 900 - 70 * place), ++place;
        row(player.character->name, 3, player.character->Its<WarriorBooks>().points);
    }

    // The first item heals a companion, the second one hurts an enemy.
    void UseOn(Player& player, const WarriorBooks& books, std::uint32_t id, std::uint32_t whom) {
        constexpr int strength = 60;
        auto& bag = BelongingsOf(m_game, *player.character);
        const Holding* known = bag.Find(id);
        Being* target = FindMeant(player, Meant::Player, whom);
        // An item that the bag does not know becomes 0, which matches neither of the two numbers
        // below.
        const std::uint32_t ware = known ? known->ware->number : 0;
        // Everything is checked before the item is taken, so a click without a valid target costs
        // nothing.
        if (!books.fights || !target || (ware != 36'000 && ware != 36'001)) return;
        // Take can still fail, for instance if the item is not in the inventory. Then there is no
        // effect either.
        const auto spent = bag.Take(id, Holding::Inventory, 1);
        if (!spent) return;
        TellSpent(m_game, player, *spent);
        player.Send(PacketWriter{86, 5}.u32(ware).u32(6));
        if (ware == 36'001 && m_phase == Fighting) Hurt(m_game, *player.character, *target, strength);
        if (ware == 36'000) target->fighter->hit = target->fighter->mostHit;
    }

    // Smoke and nets keep enemies from striking for a while.
    bool Lay(Player& player, std::uint32_t id, Point at) {
        constexpr std::uint32_t smoke = 36'002, net = 36'003;
        constexpr int near = 2, pause = 6;
        constexpr unsigned netEffect = 15, smokeEffect = 16;
        constexpr Milliseconds hold = 4000;
        auto& bag = BelongingsOf(m_game, *player.character);
        const Holding* known = bag.Find(id);
        const std::uint32_t ware = known ? known->ware->number : 0;
        // False means that the item is neither smoke nor net, so the battle has nothing to do with
        // it.
        if (ware != smoke && ware != net) return false;
        const bool fights = m_phase == Fighting && player.character->Its<WarriorBooks>().fights;
        // Outside the fight the item is not used up, since Take is not reached, but the battle
        // still counts it as handled.
        if (!fights || !bag.Take(id, Holding::Inventory, 1)) return true;
        const auto news = WeaponOnGround(*player.character, ware, ware == net ? netEffect : smokeEffect, at);
        // Everyone who fights sees the item on the ground, while the pause in the next packet
        // concerns only its owner.
        Each([&news](Player& other, const WarriorBooks&) { other.Send(news); });
        player.Send(PacketWriter{86, 5}.u32(ware).u32(pause));
        for (Gladiator& fighter : m_gladiators.all())
            if (!AreTogether(*player.character, fighter) && fighter.place.DistanceTo({ArenaZone, at}) <= near)
                fighter.fighter->wakes = m_game.loop.Now() + hold;
        return true;
    }

    Game& m_game;
    Gladiators m_gladiators;
    Phase m_phase = Nothing;
    Milliseconds m_ends = 0, m_told = 0;
    // Holds heroes and gladiators alike and owns neither. The key is the address, so a character
    // must not move while it is listed.
    std::map<const Character*, int> m_teams;
    int m_lastTeam = 0;
};

// The warlords' war: new players join the smaller army, or that of their robe's colour.
enum Army { Blue, Red, None };
struct SoldierBooks {
    // Blue and Red are 0 and 1 and serve as indices into arrays of two. None is 2 and must be
    // sorted out before.
    int army = None;
    int told = 0; // how many fighters were already sent to the client
};

class War {
public:
    explicit War(Game& game)
        : m_game{game}, m_soldiers{game,
                                   {FieldZone, Middle},
                                   {"青龙将", "赤焰将", "青云兵", "红枫兵", "青石兵", "红岩兵"}} {
        for (Gladiator& soldier : m_soldiers.all()) {
            // The robe shows the army, so that players can tell friend from enemy.
            soldier.kind = soldier.army == Red ? InRed : InBlue;
            // Adds to the existing callback instead of replacing it: the old one is copied first
            // and still runs first. Then the other army gets the points.
            soldier.books.falls = [this, &soldier, leaves = soldier.books.falls] {
                leaves();
                Score(soldier.army == Red ? Blue : Red);
            };
        }
        game.leaves.push_back([](Player& player) { player.character->Its<SoldierBooks>() = {}; });
        game.defeated.push_back([this](Player& player, const Being& being) {
            const int army = player.character->Its<SoldierBooks>().army;
            if (being.place.zone != FieldZone || army == None) return;
            // The personal reward is paid for every enemy, apart from the points of the army.
            player.character->Its<Wallet>().arena += 20;
            TellWallet(player);
            // A gladiator has already scored through his falls callback. Without this test his
            // defeat would count twice when a player beats him.
            if (!dynamic_cast<const Gladiator*>(&being)) Score(army);
        });
        game.loop.Every(200ms, [this] { GoOn(); });
    }

    void Join(Player& player) {
        auto& books = player.character->Its<SoldierBooks>();
        // The first player starts the war, with fresh points and all soldiers. Later ones enter
        // the running war and get the time that is left.
        if (m_ends == 0) {
            m_ends = m_game.loop.Now() + Length;
            m_points = {};
            m_soldiers.ComeAll(FieldZone);
        }
        std::array<int, 2> armies{};
        Each([&](Player&, const SoldierBooks& other) { ++At(armies, other.army); });
        const bool red = player.character->kind == InRed;
        // A robe that is not red adds 1 to the red side, so it decides only a tie. At 1 against 1
        // a red robe gives 1 <= 1 and joins Red, while a blue one gives 2 <= 1 and joins Blue. At
        // 1 against 2 both join Red.
        books = {.army = armies[Red] + !red <= armies[Blue] ? Red : Blue};
        // The armies start on different sides: Red at column 15 and Blue at column 5, both in row
        // 32.
        BringToMatch(m_game, *player.character, {FieldZone, Middle + Point{books.army ? 5 : -5, 8}},
                     [](Character& hero) { return hero.Its<SoldierBooks>().army != None; });
        player.Send(PacketWriter{113, 3}.u8(2).u32(m_ends - m_game.loop.Now()));
        TellPoints();
    }

private:
    static constexpr Milliseconds Length = 90'000;
    static constexpr std::uint8_t InRed = 0, InBlue = 1; // kinds of heroes

    template <typename Does>
    void Each(Does does) {
        for (auto* player : m_game.players())
            if (auto& books = player->character->Its<SoldierBooks>(); books.army != None)
                does(*player, books);
    }
    static int ArmyOf(Character& who) {
        // A gladiator carries his army himself, while a hero has it in his books. The cast tells
        // the two apart.
        if (const auto* soldier = dynamic_cast<Gladiator*>(&who)) return soldier->army;
        return who.Its<SoldierBooks>().army;
    }

    void Score(int army) {
        At(m_points, army) += 10;
        TellPoints();
    }
    void TellPoints() {
        Each([this](Player& player, const SoldierBooks&) {
            player.Send(PacketWriter{113, 1}.u32(m_points[0]).u32(m_points[1]));
            PacketWriter best{113, 2};
            constexpr std::size_t shown = 5;
            best.u8(shown);
            for (std::size_t place = 0; place < shown; ++place)
                best.text(m_soldiers.all().at(place).name, 16);
            player.Send(best);
        });
    }

    void GoOn() {
        if (m_ends == 0) return;
        if (m_game.loop.Now() >= m_ends) return End();
        m_soldiers.Fight([](Character& by, Character& whom) {
            // The army is set before the journey, which may be delayed. The test of the zone keeps
            // soldiers from striking a hero who has not arrived yet.
            return ArmyOf(by) != ArmyOf(whom) && whom.place.zone == FieldZone;
        });
        // Five turns of 200 ms make one second, which is often enough for the positions of both
        // sides.
        if (++m_turns % 5 != 0) return;
        Each([](Player& player, const SoldierBooks&) { TellSides(player, 113, 4, ArmyOf); });
    }

    void End() {
        // Comes first, so that GoOn rests from now on and the next Join starts a new war.
        m_ends = 0;
        m_soldiers.GoAll();
        Announce(m_game, FromUtf8(m_points[Blue] == m_points[Red]  ? "逐鹿原上不分胜负。"
                                  : m_points[Blue] > m_points[Red] ? "青衣军赢了逐鹿原！"
                                                                   : "红衣军赢了逐鹿原！"));
        Each([this](Player& player, SoldierBooks& books) {
            player.Send(PacketWriter{113, 3}.u8(3).u32(0));
            // Clearing the army takes the player out of Each and stops further news of the war.
            books.army = None;
            m_game.loop.After(6s, [this, hero = player.character] { // the player can first read the result
                Player* there = PlayerOf(m_game, *hero);
                if (!there) return;
                there->Send(PacketWriter{113, 3}.u8(0).u32(0));
                // Checked after the wait, as the hero may have travelled or died in the meantime.
                if (hero->place.zone == FieldZone && !hero->fighter->dead()) GoToHerald(m_game, *hero);
            });
        });
    }

    Game& m_game;
    Gladiators m_soldiers;
    // The time when the war ends, or 0 if there is none.
    Milliseconds m_ends = 0;
    std::array<std::uint32_t, 2> m_points{};
    int m_turns = 0;
};

ZonePlan PlanGround(std::uint8_t area, Art::Terrain floor, std::initializer_list<Thing> trees) {
    ZonePlan plan{{48, 48}, area};
    plan.Paint(floor, Art::Block(6, 10, 40, 40, 6));
    // Two cells wider than the floor on each side, so that trees do not crowd its edge. It must
    // come before Scatter.
    plan.KeepFree(Art::Block(4, 8, 42, 42));
    plan.Scatter(trees, 4, Art::Everywhere());
    return plan;
}
ZonePlan PlanWaiting() { return PlanGround(Waiting, Art::Terrain::Paving, {Thing::Blossom, Thing::Willow}); }
// The area must be of this kind: otherwise items on the ground would be invisible.
ZonePlan PlanArena() { return PlanGround(Area::Duels, Art::Terrain::Earth, {Thing::Rocks, Thing::Pine}); }
ZonePlan PlanField() { return PlanGround(Area::Arena, Art::Terrain::Earth, {Thing::Pine, Thing::Oak}); }

// Enter hands out this whole range from 36000 to 36005. The first two are handled by UseOn, and
// the next two by Lay.
constexpr auto Items = R"(
#item_proto
36000 金创药 4 19 1 0 1 0 0 10 0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
36001 飞蝗石 4 19 1 0 1 0 0 10 0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
36002 战场烟 4 19 1 0 1 0 0 10 0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
36003 战场网 4 19 1 0 1 0 0 10 0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
36004 提气散 4 19 1 0 1 0 0 10 0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
36005 护体符 4 19 1 0 1 0 0 10 0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
)";

// clang-format off
const std::vector<TextGroup> Texts{
    {66, {"有人请你加入他的队伍。"}}, {67, {"一起打吗？"}},
    {385, {"青衣军", "红衣军", "第一", "第二", "第三", "第四", "第五"}},
    {453, {"武者之战", "谁是真正的武者？\n众人一个模样，\n胜负只看本领。", "你的状态", "还没报名", "已经报名", "", "",
           "选中：%s", "名望", "人数", "奖金", "%s到%s", "%d / %d", "%s文",
           "规则", "你的积分：%d", "人人看起来都一样，\n只有队友头上有记号。", "开打以前谁也不能动手，\n这时候找好队友。",
           "把包里的东西放到屏幕边上，\n点一下就能用。", "打完五个呼吸就离开。",
           "战斗结束", "战绩", "胜%d 负%d", "积分 %d", "奖赏", "%d点", "队友", "%s", "%d人", "名字", "气血", "", "", "", "%d/%d",
           "%d", "%d", "%d"}},
    {453, {"不要离队友太远。", "受伤了就先退一步。", "烟可以挡住敌人。", "网能困住追你的人。", "休战时看清地形。", ""}, 66},
    {456, {"", "个人战", "团队战"}},
};
// clang-format on

Battle& BattleOf(Game& game) { return game.Its<Battle>(game); }

} // namespace

// The herald opens the description of kind 1. The client can ask for other kinds with packet 174,
// 1.
void ShowBattle(Game& game, Player& player) { BattleOf(game).Describe(player, 1); }
void ShowBattleRanking(Game&, Player& player) { Battle::ShowScore(player); }
void JoinWar(Game& game, Player& player) { game.Its<War>(game).Join(player); }

Subject ArenasBattles() {
    using enum Art::ItemShape;
    return {.ground = Corner::Arenas,
            .people = {{.looks = {864, 864, Art::Dweller::Merchant, "比武掌柜"},
                        .at = {{3, 0}},
                        .greeting = "赢来的点数，来我这里花。",
                        .sells = {{0, Pays::Arena, {{30003, 20}, {20003, 120}, {42001, 10}, {10702, 200}}}}}},
            .texts = Texts,
            .tables = Items,
            .items = {{36'000, {Powder, 0xF0E0C0, 0xC0402A}},
                      {36'001, {Ore, 0x8A8A92, 0}},
                      {36'002, {Gourd, 0x8A8AA8, 0x4A4A6A}},
                      {36'003, {Leaf, 0x8A6A3A, 0xC0A060}},
                      {36'004, {Pills, 0x3A8AC0, 0}},
                      {36'005, {Charm, 0xE0B040, 0xB8281E}}},
            .zones = {{WaitingZone, "武者候场", "data\\zone\\arena_wait.dat", {48, 48}, 92, 0, PlanWaiting},
                      {ArenaZone, "武者擂台", "data\\zone\\arena.dat", {48, 48}, 93, 0, PlanArena},
                      {FieldZone, "逐鹿原", "data\\zone\\arena_field.dat", {48, 48}, 94, 0, PlanField}},
            .areas = {{WaitingZone, Waiting, "武者候场"},
                      {ArenaZone, Area::Duels, "武者擂台"},
                      {FieldZone, Area::Arena, "逐鹿原"}},
            .serve = [](Game& game) {
                // Both are created when the server starts, because their constructors register the
                // handlers and timers. Otherwise the packets of the battle would find no one
                // before the herald is first asked.
                BattleOf(game);
                game.Its<War>(game);
            }};
}
