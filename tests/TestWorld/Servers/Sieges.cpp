// The siege of the first castle. Guilds apply at the steward in the village, who can also start a siege of
// ten minutes at once. Attackers must break a gate and destroy the four totems; then the castle belongs to
// their guild.

#include "Support/At.h"
#include "Support/TextCode.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Fights.h"
#include "TestWorld/Servers/GuildBooks.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Zones.h"

#include <algorithm>

using namespace std::chrono_literals;

namespace {

constexpr int Battle = 480, War = 600; // in seconds: after the battle nobody can take the castle any more
constexpr int Defenders = 1, Attackers = 2; // two of the server's guilds, until others take part

// TakeSiegeErrand accepts the whole range from Apply to End, so the numbers must stay without gaps
// and End must stay last. They run from 1801 to 1806.
enum Errand : std::uint32_t { Apply = 1801, Owners, Begin, ToField, ToCamp, End };

// The index in this list is the gate's number in m_gates and in the methods below. Packets that
// name a gate count from 1 instead.
constexpr Point Gates[] = {{131, 126}, {108, 149}, {85, 171}};
constexpr Point Totems[] = {{60, 93}, {45, 76}, {65, 125}, {87, 102}};
constexpr Point WeaponPlace{124, 163};
// A client names a gate by its object number, FirstGate plus the index, so 35'803 is the gate with
// index 2. GateMark is the same kind of base for the marks on the map.
constexpr std::uint32_t FirstGate = 35'801, GateMark = 2003;
// Four wares in a row belong to the defenders and two to the attackers. Equip hands out these
// ranges and Lay recognizes them, so both must change together.
constexpr std::uint32_t ForDefenders = 42'971, ForAttackers = 42'981;

// The totem carries its own Fighter, and the base's fighter pointer is set to it. A copied or
// moved totem would still point to the books of the old one.
struct SiegeTotem : Native {
    Fighter books;
    int kind = 0;
    int told = 0; // the health that clients were last told

    PacketWriter Appears() const override { return AppearsAs(kind, Creature, FromUtf8("神木")); }
};

// The gate that a player is attacking, as long as he doesn't move.
struct GateBlows {
    // -1 means that no gate is being attacked.
    int gate = -1;
    // Where the player stood when he began. BeatGate compares it with his present cell to notice
    // that he moved.
    Point from;
    // Strike sets it back to 0, so the first blow is due in the next round of GoOn.
    Milliseconds next = 0;
};
class CastleWar {
public:
    explicit CastleWar(Game& game) : m_game{game}, m_guilds{GuildsOf(game)} {
        On(184, [this](Player& player, PacketReader in) { Enter(player, in, true); });
        On(185, [this](Player& player, PacketReader in) { Enter(player, in, false); });
        On(190, [this](Player& player, PacketReader) { player.Send(AddWorks(PacketWriter{75, 191})); });
        On(192, [this](Player& player, PacketReader in) { Develop(player, in.u8()); });
        On(198, [this](Player& player, PacketReader) { ListGuilds(player); });
        On(221, [this](Player& player, PacketReader in) { ShowOwner(player, in.u8()); });
        On(189, [this](Player& player, PacketReader in) { Strike(player, in.u32()); });
        On(186, [this](Player& player, PacketReader) { OfferWeapon(player); });
        On(188, [this](Player& player, PacketReader in) {
            const int x = in.skip(4).u16();
            Shoot(player, {x, in.u16()});
        });
        // The totems get the ids 4801 to 4804 and the kinds 1995 to 1998. Their index is worked
        // out from their address in the array: the third one gets id 4803, kind 1997 and the cell
        // {65, 125}.
        std::uint32_t number = 4801;
        for (auto& totem : m_totems) {
            totem.id = number++;
            totem.kind = 1995 + static_cast<int>(&totem - m_totems.data());
            totem.fighter = &totem.books;
            totem.place = {CastleZone, Totems[&totem - m_totems.data()]};
            // With no health the totem counts as fallen, and it isn't in the world until Raise
            // enters it. This assignment replaces the whole Fighter, so falls has to be set after
            // it.
            totem.books = {.hit = 0, .mostHit = 180, .strength = 0, .worth = 5};
            totem.books.falls = [this, &totem] { Fall(totem); };
        }
        constexpr std::pair<const char*, Errand> words[] = {
            {"/war", Begin}, {"/peace", End}, {"/castle", ToField}, {"/camp", ToCamp}};
        // The errand is copied into the handler, because the loop variable is gone when somebody
        // says the word.
        for (const auto& [word, errand] : words)
            LocalsOf(game).OnWish(word, [this, what = errand](Local&, Player& player) { Do(player, what); });
        game.laid.push_back(
            [this](Player& player, std::uint32_t item, Point at) { return Lay(player, item, at); });
        // Whoever arrives during a siege has missed the news so far and gets the whole state at
        // once.
        game.arrived.push_back([this](Player& player) {
            if (m_runs) Tell(player);
        });
        // This round drives whatever depends on the clock: the end of the battle and of the war,
        // the blows at the gates and the news of the totems' health.
        game.loop.Every(300ms, [this] { GoOn(); });
    }

    // Both the errands from outside, through TakeSiegeErrand, and the spoken words end up here.
    void Do(Player& player, std::uint32_t code) {
        switch (code) {
        case Apply:
            // This only opens the window. The guild is entered when the client answers with 184,
            // or withdrawn with 185, both handled by Enter.
            return ShowEntry(player);
        case Owners:
            return player.Send(PacketWriter{175, 1}.u16(37).u16(1).u32(0));
        case Begin:
            return Start(player);
        case ToField:
            // For a player without a guild this cell is preliminary, as Go may put him on the
            // defenders' side and then works it out again.
            return Go(player, CastleZone, ArrivalOf(player));
        case ToCamp:
            return Go(player, CampZone, {14, 33});
        case End:
            if (m_runs) Stop();
        }
    }

    // All attackers are allies.
    bool AreEnemies(const Character& a, const Character& b) const {
        // Whoever isn't in the owner's guild counts as an attacker, even without a guild. Outside
        // a siege there are no enemies here.
        return m_runs && IsDefender(a) != IsDefender(b);
    }

private:
    // Lays one of the siege's wares on the ground. The result tells whether the item was such a
    // ware, not whether it had an effect: without a siege the answer is true as well, but nothing
    // is taken from the player.
    bool Lay(Player& player, std::uint32_t id, Point at) {
        auto& books = BelongingsOf(m_game, *player.character);
        const auto* known = books.Find(id);
        // An unknown item gets the number 0, which lies in neither range, so it is refused two
        // lines further down.
        const auto serial = known ? known->ware->number : 0;
        const bool defends = serial >= ForDefenders && serial < ForDefenders + 4;
        if (!defends && (serial < ForAttackers || serial >= ForAttackers + 2)) return false;
        if (!m_runs || !books.Take(id, Holding::Inventory, 1)) return true;
        const unsigned kind = serial - (defends ? ForDefenders : ForAttackers);
        // Effects are numbered through both sides: 1 to 4 for the defenders, 5 and 6 for the
        // attackers. Ware 42'973 has kind 2 and effect 3, ware 42'982 has kind 1 and effect 6.
        const unsigned effect = kind + (defends ? 1 : 5);
        TellField(WeaponOnGround(*player.character, serial, effect, at));
        player.Send(PacketWriter{86, 3}.u32(8).u8(effect));
        // Players of the other side within two cells are affected at once, at the moment of
        // laying. Nothing is remembered about the place, so who steps there later isn't touched by
        // this code.
        for (auto* other : m_game.players())
            if (IsDefender(*other) != defends && other->character->place.DistanceTo({CastleZone, at}) <= 2)
                other->Send(PacketWriter{86, 4}.u8(kind + 1).u16(6));
        return true;
    }

    void On(int sub, Game::Handler handler) { m_game.InWorld(75, sub, std::move(handler)); }
    // Bit 15 of a character's guild isn't part of the guild's number, so it is masked here and
    // wherever else the two are compared.
    bool IsDefender(const Character& who) const { return (who.guild & 0x7FFF) == m_owner; }
    bool IsDefender(const Player& player) const { return IsDefender(*player.character); }
    // Somebody who is still travelling is left out. He gets the full state from Tell when he has
    // arrived.
    static bool IsThere(const Player& player) {
        const int zone = player.character->place.zone;
        return player.travels == 0 && (zone == CastleZone || zone == CampZone);
    }
    void TellField(const PacketWriter& news) {
        for (auto* player : m_game.players())
            if (IsThere(*player)) player->Send(news);
    }
    void TellAll(const PacketWriter& news) {
        for (auto* player : m_game.players()) player->Send(news);
    }

    // When a gate is open, attackers revive at the next totem.
    Point ArrivalOf(const Player& player) const {
        constexpr Point court{100, 108}, beforeGate{110, 158}, aside{2, 2};
        if (IsDefender(player)) return court;
        // This is the first totem in the order of the list that still stands, not the nearest one.
        // If the first has fallen and the second stands at {45, 76}, attackers arrive at {47, 78}.
        const auto totem = std::ranges::find_if(m_totems, [](const auto& one) { return one.books.hit > 0; });
        const bool open = std::ranges::any_of(m_gates, [](int left) { return left <= 0; });
        // m_runs has to be asked too, because before the first siege the gates have no health and
        // would count as open.
        return m_runs && open && totem != m_totems.end() ? totem->place.cell + aside : beforeGate;
    }

    void ShowEntry(Player& player) const {
        PacketWriter entry{75, 183};
        entry.u8(m_applicants.contains(player.character->guild & 0x7FFF)).u8(1).u8(1).u8(0);
        // One owner for each of the three castles; only the first one can change through a siege.
        // An owner who isn't found is written with an empty name and zeros, so that his block
        // still has its fields in place.
        const std::uint16_t owners[] = {m_owner, 3, 0};
        for (const auto owner : owners) {
            const auto* its = m_guilds.Find(owner);
            entry.name(its ? its->name : "")
                .u16(its ? 3 : 0)
                .u16(its ? its->seats.size() : 0)
                .u32(its ? its->level : 0);
            entry.u8(1);
            for (int value = 1; value <= 5; ++value) entry.u8(its ? value : 0);
        }
        player.Send(entry);
    }

    // Enters the player's guild or withdraws it. The client sends one byte for each castle, and
    // everybody hears about each chosen one, but only the guild is kept, not which castles it
    // chose.
    void Enter(Player& player, PacketReader in, bool comes) {
        const auto* guild = m_guilds.Of(*player.character);
        if (!guild) return TellLine(m_game, *player.character, FromUtf8("先加入一个门派，才能攻城。"));
        bool chosen = false;
        for (int castle = 1; castle <= 3; ++castle) {
            // The byte has to be read even for a castle that wasn't chosen, or the next one would
            // be taken for it.
            if (in.u8() == 0) continue;
            chosen = true;
            TellAll(PacketWriter{75, 195}.u16(1).u8(comes).u8(castle).u32(guild->number).name(guild->name));
        }
        if (!chosen) return TellLine(m_game, *player.character, FromUtf8("先选一座城。"));
        if (comes)
            m_applicants.insert(guild->number);
        else
            m_applicants.erase(guild->number);
        TellLine(m_game, *player.character, guild->name + FromUtf8(comes ? "报名了。" : "取消了报名。"));
        // During a siege the change counts at once: clients need the new list of fighting guilds,
        // and members who are already on the field get their weapons now instead of at their
        // arrival.
        if (!m_runs) return;
        TellAll(Fight());
        for (auto* other : m_game.players())
            if (comes && IsThere(*other) && m_guilds.Of(*other->character) == guild) Equip(*other);
    }

    // The values go by columns: first the five degrees, then the five points, then what is needed.
    // The packet is taken by value, so callers can put their own fields in front.
    PacketWriter AddWorks(PacketWriter packet) const {
        for (const Work& work : m_works) packet.u8(work.degree);
        for (const Work& work : m_works) packet.u32(work.points);
        for (const Work& work : m_works) packet.u32(work.needed);
        return packet;
    }

    void Develop(Player& player, int number) {
        constexpr unsigned step = 40;
        // Clients count the parts from 1. This check must come before the access with number - 1.
        if (number < 1 || number > std::ssize(m_works)) return;
        Work& work = At(m_works, number - 1);
        work.points += step;
        // The first part starts with 120 of 800 points, so the 17th step of 40 reaches 800, raises
        // its degree from 5 to 6 and starts again at 0. The last part needs 0 and thus gathers
        // points without getting a new degree.
        if (work.needed > 0 && work.points >= work.needed) {
            ++work.degree;
            work.points = 0;
        }
        player.Send(PacketWriter{75, 193}.u8(number).u8(work.degree).u32(work.points).u32(work.needed));
    }

    void ListGuilds(Player& player) const {
        PacketWriter list{75, 199};
        list.u16(m_applicants.size()).u8(0).u8(1);
        for (const auto number : m_applicants)
            if (const auto* guild = m_guilds.Find(number))
                list.name(guild->name).u16(3).u16(guild->seats.size()).u32(guild->level);
        player.Send(list);
    }

    void ShowOwner(Player& player, int castle) const {
        // Only the first castle has an owner here. For other numbers the names stay empty, but the
        // works are sent all the same.
        const auto* owner = castle == 1 ? m_guilds.Find(m_owner) : nullptr;
        PacketWriter info{75, 222};
        info.name(owner ? owner->name : "").name(owner && owner->chief() ? owner->chief()->name : "").u8(2);
        player.Send(AddWorks(info));
    }

    // A player without a guild fights for the smaller side.
    void Start(Player& player) {
        if (m_runs) return TellLine(m_game, *player.character, FromUtf8("已经开战了。"));
        m_runs = true;
        m_decided = false;
        // The loop's clock counts milliseconds, so the battle ends 480,000 after now and the war
        // 600,000 after now.
        m_battleEnds = m_game.loop.Now() + 1000 * Battle;
        m_ends = m_game.loop.Now() + 1000 * War;
        m_gates.fill(MostOfGate);
        // The order matters: if guild 2 owns the castle by now, it is inserted and then taken out
        // again. The other way round the owner would be among its own attackers.
        m_applicants.insert(Attackers);
        m_applicants.erase(m_owner);
        m_damage.clear();
        for (auto& totem : m_totems) Raise(totem);
        // This sends the gates, totems, times and ranking as they are now, so it must come after
        // all of them have been set.
        TellEverything();
        Announce(m_game, FromUtf8("云山城外打起来了！"));
    }

    // The castle belongs to its owner until the next siege.
    void Decide() {
        m_decided = true;
        // Only totems that still stand are taken out of the world; the fallen ones have already
        // left it in Fall.
        for (auto& totem : m_totems)
            if (std::exchange(totem.books.hit, 0) > 0) m_game.Leave(totem, totem.Disappears());
        Announce(m_game, OwnerName() + FromUtf8("守住了云山城！"));
    }

    void Stop() {
        // When a siege is ended early, the battle may still be open. Decide then removes the
        // totems first, so none is left standing.
        if (!m_decided) Decide();
        m_runs = false;
        TellAll({75, 119});
    }

    std::string OwnerName() const {
        const auto* owner = m_guilds.Find(m_owner);
        return owner ? owner->name : "";
    }

    // Brings a player to the castle or the camp. Whoever has no guild joins the side with fewer
    // players in the game first, since the sides are told apart by guild.
    void Go(Player& player, int zone, Point cell) {
        auto& hero = *player.character;
        if (!m_guilds.Of(hero)) {
            const auto fights = [this](int guild) {
                return std::ranges::count_if(m_game.players(), [guild](const Player* other) {
                    return (other->character->guild & 0x7FFF) == guild;
                });
            };
            // The attackers get the player when both sides are equal: at 2 against 2 he joins
            // them, at 3 against 2 the owner's guild.
            const int side = fights(Attackers) <= fights(m_owner) ? Attackers : m_owner;
            if (auto* guild = m_guilds.Find(static_cast<std::uint16_t>(side)))
                m_guilds.Join(*guild, hero.name);
            // Do chose the cell while the hero still counted as an attacker. As a new defender he
            // belongs in the court instead.
            if (zone == CastleZone) cell = ArrivalOf(player);
        }
        Bring(m_game, hero, {zone, cell, hero.place.direction});
    }

    // Gives a totem its full health back. One that still stands is only healed, because entering
    // it again would put it into the world a second time.
    void Raise(SiegeTotem& totem) {
        const bool stood = totem.books.hit > 0;
        totem.books.hit = totem.books.mostHit;
        totem.books.enemy = nullptr;
        if (!stood) m_game.Enter(totem);
    }

    void GoOn() {
        if (!m_runs) return;
        // Stop decides the battle itself if necessary, so the end of the war is tested first and
        // the round stops there.
        if (m_game.loop.Now() >= m_ends) return Stop();
        if (m_game.loop.Now() >= m_battleEnds && !m_decided) Decide();
        for (auto* player : m_game.players()) BeatGate(*player);
        for (auto& totem : m_totems)
            if (std::exchange(totem.told, totem.books.hit) > totem.books.hit)
                TellField(PacketWriter{75, 225}.u16(100 * totem.books.hit / totem.books.mostHit));
    }

    PacketWriter Time() const {
        return PacketWriter{75, 113}.u16(1).u16((m_ends - m_game.loop.Now()) / 1000);
    }
    PacketWriter Fight() const {
        PacketWriter fight{75, 220};
        fight.u32(1).u32(m_owner);
        // The owner has already been written in front. It can also be among the applicants, since
        // Enter doesn't refuse it, and must not appear twice.
        for (const auto guild : m_applicants)
            if (guild != m_owner) fight.u32(guild);
        return fight.upTo(94);
    }
    PacketWriter Flags() const { return PacketWriter{75, 163}.u32(m_owner).u8(0).upTo(21); }
    PacketWriter Board(int seconds) const {
        PacketWriter board{75, 229};
        board.u32(1);
        // 0 is sent for a totem that stands and 2 for a fallen one.
        for (const auto& totem : m_totems) board.u8(totem.books.hit > 0 ? 0 : 2);
        return board.u32(m_owner).name(OwnerName()).u16(static_cast<unsigned>(seconds));
    }
    // The five guilds with the most damage, and the player's own rank and points. These last two
    // differ between players, so the packet has to be made for each one.
    PacketWriter Ranking(const Player& player) const {
        std::vector<std::pair<int, std::uint16_t>> order;
        // The damage is negated so that the ascending sort puts the highest first; with equal
        // damage the lower guild number comes first. 360 points for guild 2 and 180 for guild 1
        // give (-360, 2), (-180, 1).
        for (const auto& [guild, damage] : m_damage) order.emplace_back(-damage, guild);
        std::ranges::sort(order);
        // This cuts a longer list and fills a shorter one with pairs of zeros, so five entries are
        // sent in any case.
        order.resize(5);
        PacketWriter ranking{75, 234};
        ranking.u32(1);
        std::uint32_t rank = 0, points = 0;
        for (const auto& [damage, number] : order) {
            const auto* guild = m_guilds.Find(number);
            ranking.name(guild ? guild->name : "");
        }
        // The points follow after the five names, hence a second loop. Guild 0 stands for a
        // filled-up entry and can't give a rank to a player without a guild. Rank and points stay
        // 0 for a guild that isn't in the list.
        for (std::size_t i = 0; i < order.size(); ++i) {
            ranking.u32(-order[i].first);
            if (order[i].second != 0 && order[i].second == (player.character->guild & 0x7FFF))
                rank = static_cast<std::uint32_t>(i) + 1,
                points = static_cast<std::uint32_t>(-order[i].first);
        }
        return ranking.u32(rank).u32(points);
    }
    // The state is one of StateOf's, or 3 while the gate is falling. The flag tells a change that
    // players watch from the state they find at their arrival.
    PacketWriter GateObject(int gate, int state, bool changes) const {
        const Point at = Gates[gate];
        return PacketWriter{75, 140}
            .u8(gate + 1)
            .u8(8)
            .u16(0)
            .u8(static_cast<unsigned>(state))
            .u8(changes)
            .u16(m_owner)
            .name(FromUtf8("城门"))
            .u8(1)
            .u16(static_cast<unsigned>(at.x))
            .u16(static_cast<unsigned>(at.y));
    }
    static PacketWriter GateOnMap(int sub, int gate, bool stands, int message = 0) {
        constexpr int shut = 2, open = 1;
        const Point at = Gates[gate];
        return PacketWriter{13, sub}
            .u32(GateMark + static_cast<std::uint32_t>(gate))
            .u32(CastleZone)
            .u32(static_cast<unsigned>(at.x))
            .u32(static_cast<unsigned>(at.y))
            .u8(stands ? shut : open)
            .u32(static_cast<unsigned>(message));
    }
    int StateOf(int gate) const {
        const int left = At(m_gates, gate);
        // The order of the tests matters, as the lower limits come first. Of 200, a health of 200
        // gives 0, 175 and 100 give 1, 75 gives 2, and 0 or less gives 4. The 3 doesn't come from
        // here, it is sent by Damage.
        return left <= 0 ? 4 : left * 2 < MostOfGate ? 2 : left < MostOfGate ? 1 : 0;
    }

    void TellEverything() {
        for (auto* player : m_game.players())
            if (player->travels == 0) Tell(*player);
    }

    // Sends everything about the siege to a player who arrives somewhere.
    void Tell(Player& player) {
        // Counts down to the end of the battle, not of the war, which Time sends. Once the castle
        // is decided, nothing is left.
        const auto left = m_decided ? 0 : (m_battleEnds - m_game.loop.Now()) / 1000;
        player.Send(Fight());
        player.Send(Board(0));
        player.Send(PacketWriter{75, 228}.u32(1).u8(1).u16(left));
        player.Send(Ranking(player));
        player.Send(Time());
        player.Send(Flags());
        // The marks of the three gates go between 13/1 and 13/3, so these packets have to stay in
        // this order.
        player.Send({13, 1});
        for (int gate = 0; gate < 3; ++gate) player.Send(GateOnMap(2, gate, StateOf(gate) != 4));
        player.Send({13, 3});
        // The gates and the cannon as objects, and the weapons, are for the castle's zone. In
        // other places the player gets the state of the war and the marks on the map.
        if (player.character->place.zone != CastleZone) return;
        for (int gate = 0; gate < 3; ++gate) player.Send(GateObject(gate, StateOf(gate), false));
        // The cannon goes out in the same layout as a gate in GateObject, but as number 11, and
        // with a 9 where gates have an 8.
        player.Send(PacketWriter{75, 140}
                        .u8(11)
                        .u8(9)
                        .u16(0)
                        .u8(0)
                        .u8(0)
                        .u16(m_owner)
                        .name(FromUtf8("火炮"))
                        .u8(1)
                        .u16(static_cast<unsigned>(WeaponPlace.x))
                        .u16(static_cast<unsigned>(WeaponPlace.y)));
        Equip(player);
    }

    // Gives five of each of the side's weapons, but only of those the player has none of. So it
    // may be called at every arrival: whoever has one left gets no more of that kind.
    void Equip(Player& player) {
        auto& books = BelongingsOf(m_game, *player.character);
        const bool defends = IsDefender(player);
        for (std::uint32_t i = 0; i < (defends ? 4u : 2u); ++i) {
            const auto& ware = FindWare((defends ? ForDefenders : ForAttackers) + i);
            const bool has =
                std::ranges::any_of(books.all(), [&](const Holding& one) { return one.ware == &ware; });
            if (!has && !books.IsFull()) HandOver(m_game, player, ware, 5);
        }
    }

    void Strike(Player& player, std::uint32_t object) {
        constexpr int reach = 3;
        // A number below FirstGate wraps around in the unsigned subtraction and becomes negative
        // as an int: 35'800 gives -1. The range check below relies on it.
        const auto gate = static_cast<int>(object - FirstGate);
        if (!m_runs || gate < 0 || gate > 2) return;
        const auto& place = player.character->place;
        // Only remembers the gate and the cell. The damage is done by BeatGate in the following
        // rounds, until the player moves.
        if (place.DistanceTo({CastleZone, Gates[gate]}) <= reach)
            player.Its<GateBlows>() = {gate, place.cell};
    }

    void BeatGate(Player& player) {
        constexpr int blow = 25;
        constexpr Milliseconds pause = 1000;
        auto& blows = player.Its<GateBlows>();
        const auto now = m_game.loop.Now();
        // Rounds come every 300 ms, so a pause of 1000 ms really ends with the fourth round, after
        // about 1200 ms.
        if (blows.gate < 0 || now < blows.next) return;
        blows.next = now + pause;
        const auto& hero = *player.character;
        // Moving, dying or the fall of the gate ends the attack, and the player has to strike
        // again to go on.
        if (hero.place.cell != blows.from || hero.fighter->dead() || StateOf(blows.gate) == 4) {
            blows.gate = -1;
            return;
        }
        player.Send(PacketWriter{75, 171}.u8(0).u8(blow).u8(blows.gate + 1));
        m_game.Tell(
            hero, PacketWriter{75, 172}.u8(static_cast<unsigned>(hero.place.direction)).u16(0).u32(hero.id));
        Damage(blows.gate, blow);
    }

    // Takes health from a gate and tells the field only when its state changes. With blows of 25
    // that is at 175, at 75 and at 0; the blows between are silent.
    void Damage(int gate, int damage) {
        constexpr int falls = 3;
        const int before = StateOf(gate);
        // A fallen gate takes no more damage, otherwise it would fall again and be announced
        // twice.
        if (before == 4) return;
        At(m_gates, gate) -= damage;
        const int now = StateOf(gate);
        if (now == before) return;
        // A gate that breaks is first shown falling, with state 3. The map shows it open at once,
        // and the lasting state 4 follows after two seconds.
        TellField(GateObject(gate, now == 4 ? falls : now, true));
        if (now != 4) return;
        TellField(GateOnMap(4, gate, false, gate + 1));
        m_game.loop.After(2s, [this, gate] { TellField(GateObject(gate, 4, true)); });
    }

    // The last totem decides the siege.
    void Fall(SiegeTotem& totem) {
        m_game.Leave(totem, PacketWriter{36, 0}.u32(totem.id));
        std::uint16_t by = 0;
        // The totem counts for the guild of a player who has it as his enemy; with several, the
        // last in the list decides. If there is none, or he has no guild, by stays 0: no points
        // and no new owner.
        for (auto* player : m_game.players())
            if (player->character->fighter->enemy == &totem) by = player->character->guild & 0x7FFF;
        if (by != 0) m_damage[by] += totem.books.mostHit;
        const bool all = std::ranges::all_of(m_totems, [](const auto& one) { return one.books.hit <= 0; });
        if (all && by != 0 && by != m_owner) {
            // The old owner becomes an attacker and the new one stops being one. If guild 2 takes
            // the castle from guild 1, the applicants go from {2} over {1, 2} to {1}.
            m_applicants.insert(std::exchange(m_owner, by));
            m_applicants.erase(by);
            TellAll(Fight());
            TellAll(Flags());
            Announce(m_game, OwnerName() + FromUtf8("攻下了云山城！"));
            // The battle goes on after a conquest: the totems stand again, and the castle can be
            // taken back. The gates keep the health they have.
            m_game.loop.After(5s, [this] {
                // Within the five seconds the siege may have been ended or decided, and then no
                // totem may come back.
                if (!m_runs || m_decided) return;
                for (auto& one : m_totems) Raise(one);
                TellEverything();
            });
        }
        // Sent after the change of owner, because the board contains the owner's name.
        TellAll(Board(all ? 120 : 0));
        for (auto* player : m_game.players()) player->Send(Ranking(*player));
    }

    // The player who uses the weapon sees where other players are.
    void OfferWeapon(Player& player) {
        if (!m_runs) return;
        player.Send(PacketWriter{75, 187}.u8(IsDefender(player) ? 1 : 2).u32(0));
        // The number of players is written before their cells, so they have to be collected first.
        // Both sides are in the list.
        std::vector<Point> seen;
        for (const auto* other : m_game.players())
            if (other != &player && other->character->place.zone == CastleZone)
                seen.push_back(other->character->place.cell);
        PacketWriter scan{75, 233};
        scan.u32(seen.size());
        for (const Point at : seen) scan.u16(static_cast<unsigned>(at.x)).u16(static_cast<unsigned>(at.y));
        player.Send(scan);
    }

    void Shoot(Player& player, Point at) {
        constexpr std::uint32_t ball = 42'186;
        constexpr int reach = 4, damage = 60;
        player.Send({75, 224});
        // The ball lands after 1.5 seconds, and the player may have left by then. So the character
        // is kept, not the player, who is looked for again among those present.
        m_game.loop.After(1500ms, [this, at, who = player.character] {
            TellField(PacketWriter{75, 174}
                          .u16(static_cast<unsigned>(at.x))
                          .u16(static_cast<unsigned>(at.y))
                          .u32(ball));
            // A gate with 200 loses 60 with each hit: 140, 80, 20, and the fourth shot breaks it.
            for (int gate = 0; gate < 3; ++gate)
                if (Spot{CastleZone, at}.DistanceTo({CastleZone, Gates[gate]}) <= reach) Damage(gate, damage);
            for (auto* other : m_game.players())
                if (other->character == who)
                    other->Send({75, 223});
                else if (other->character->place.DistanceTo({CastleZone, at}) <= reach)
                    Hurt(m_game, *who, *other->character, damage / 4);
        });
    }

    static constexpr int MostOfGate = 200;
    struct Work { // on one of the castle's five parts
        int degree;
        unsigned points, needed; // for the next degree; 0: it can't get any better
    };

    Game& m_game;
    GuildBooks& m_guilds;
    // While m_runs is true and m_decided is false, the castle can be taken. With both true the war
    // is only running out its time.
    bool m_runs = false, m_decided = false;
    Milliseconds m_battleEnds = 0, m_ends = 0;
    // Stays after the siege, so the conquerors are the defenders of the next one.
    std::uint16_t m_owner = Defenders;
    std::set<std::uint16_t> m_applicants{Attackers};
    std::map<std::uint16_t, int> m_damage;
    // The zeros mean broken gates until Start fills in the full health.
    std::array<int, 3> m_gates{};
    // The falls handlers and the fighter pointers keep the addresses of these elements, so a
    // CastleWar must stay where it was made.
    std::array<SiegeTotem, 4> m_totems;
    std::array<Work, 5> m_works{{{5, 120, 800}, {4, 240, 800}, {3, 360, 800}, {2, 480, 800}, {1, 600, 0}}};
};

} // namespace

// Returns false for a code of somebody else and does nothing then; true means the code was one of
// the siege's, even if it had no effect.
bool TakeSiegeErrand(Game& game, Player& player, std::uint32_t code) {
    if (code < Apply || code > End) return false;
    game.Its<CastleWar>(game).Do(player, code);
    return true;
}

bool AreSiegeEnemies(Game& game, const Character& a, const Character& b) {
    return game.Its<CastleWar>(game).AreEnemies(a, b);
}

// The mere call matters: it makes the CastleWar, whose constructor registers the packets, the
// words and the round.
void ServeSieges(Game& game) { game.Its<CastleWar>(game); }
