// The beasts' war on the fairground. Eight beasts fight for the victory in a tournament, and two others in
// a duel, one after the other. Players bet on them, or let their own beasts fight: against a beast of the
// house, or against each other. Others can bet on such a match, too. "/beasts" in the chat leads there.
// BeastWarArt.cpp has the pictures.

#include "Support/At.h"
#include "Support/Format.h"
#include "Support/TextCode.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Locals.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

#include <list>
#include <numeric>

using namespace std::chrono_literals;

namespace {

// Runs two kinds of beast fights on one server loop. Tournament is a chain of timers that goes
// from battle to battle and then waits for its next start, while BeastHouse keeps a list of duels
// and moves each through its phases four times a second. Both use Strike for a blow, Describe for
// the news about it, and one table of victories and defeats. Bets are paid through Pay and Take,
// and what a player has bet on or watches is in the BeastBook of the character, or in the wagers
// of a duel.
constexpr int Main = 209, Beasts = 8;
// The collars have numbers in a row, from 13003 to 13006. BeastOf and GiveCollar count on that,
// and the item table at the end must have the same four.
constexpr std::uint32_t FirstCollar = 13003;
constexpr int Collars = 4;

// The second number of a packet, in both directions. Names without a value count on from the one
// above, so DuelShare is 52; a name put in between would shift those after it.
enum Sub {
    Entrants = 1,
    Share,
    Ticket,
    TicketsOpen,
    List,
    JoinView,
    LeaveView,
    Progress, // the tournament
    Request = 20,
    Asked,
    Reply,
    Answered,
    Quit,
    DuelEntrants = 50,
    DuelOpen,
    DuelShare,
    Bet,
    CancelBet,
    DuelProgress = 56,
    DuelEnd,
    ShareChange,
    AskPlan = 70,
    Plan,
    SendPlan,
    FightProgress = 76,
    Move,
    FightEnd,
    ForceEnd
};

// One side of a fight. Tournament battles and duels use the same type, but set the health
// differently.
struct Gladiator {
    int beast = 1;
    Character* owner = nullptr;                // null for a beast of the house
    std::array<int, 4> values{10, 10, 10, 10}; // strength, speed, body, spirit
    int most = 100, health = 100, move = 1;
    bool isReady = false;

    // Full health follows from the body value: 10 gives 100, as in the defaults above, and 18
    // gives 132. It must be called again when the values change.
    void Rest() { most = health = 60 + 4 * values[2]; }
};

struct Blow {
    int damage = 0;
    bool isMighty = false;
};

// Works out one blow and takes its damage from the target's health, which stops at 0. Beasts of
// the house choose a move at random here; a player's beast keeps the move that its owner sent
// last.
Blow Strike(Random& chance, Gladiator& attacker, Gladiator& target) {
    for (Gladiator* each : {&attacker, &target})
        if (!each->owner) each->move = chance.Below(3);
    // Half the speed is the chance in percent, so 10 gives 5 in 100. An empty blow has no damage,
    // and the health stays as it is.
    if (chance.Below(100) < target.values[1] / 2) return {};     // the target has jumped aside
    // Each move beats the one below it, and 0 beats 2: for 0 against 2 the sum is 0 - 2 + 3 = 1.
    // The added 3 keeps the remainder from being negative.
    const int advantage = (attacker.move - target.move + 3) % 3; // 1: the better move, 2: the worse one
    // With strength 10 and a draw of 6 the damage is 26. The better move makes it 39, the worse
    // one 17, and a mighty blow with the better move 62. Each step drops the fraction.
    int damage = 10 + attacker.values[0] + chance.Below(12);
    if (advantage == 1) damage = damage * 3 / 2;
    if (advantage == 2) damage = damage * 2 / 3;
    // The chance in percent is 5 and half the spirit, so 10 for a spirit of 10.
    const bool isMighty = chance.Below(100) < 5 + attacker.values[3] / 2;
    if (isMighty) damage = damage * 8 / 5;
    target.health = std::max(target.health - damage, 0);
    return {damage, isMighty};
}

// Tournament, duel and the owners' own view share this layout and differ in the sub number. The
// attacker comes first and has the two fields of the blow; the seconds are the pause until the
// next one.
PacketWriter Describe(int sub, const Gladiator& attacker, const Gladiator& target, const Blow& blow,
                      int seconds) {
    PacketWriter news{Main, sub};
    const auto add = [&news](std::initializer_list<int> values) {
        for (const int value : values) news.u16(static_cast<std::uint64_t>(value));
    };
    add({attacker.beast, attacker.most, attacker.health, attacker.move, blow.damage, blow.isMighty});
    add({target.beast, target.most, target.health, target.move});
    return news.u32(static_cast<std::uint64_t>(seconds)).u8(0);
}

struct BeastBook {
    // On which beast the hero has bet, in the tournament that goes on and in the next one; 0: none.
    int ticket = 0, next = 0;
    bool watches = false;
    std::uint32_t duel = 0; // the duel whose beasts the player sees
    // Bets that were won and lost, in tournaments and in duels.
    int won = 0, lost = 0;
};

// Also takes gold away when the amount is negative: unsigned addition wraps, so 800 and -500 make
// 300. It tests nothing, so a caller who takes must know that there is enough. The wallet is shown
// only if the hero's player is there.
void Pay(Game& game, Character& hero, std::int64_t gold) {
    auto& wallet = hero.Its<Wallet>();
    wallet.gold += static_cast<std::uint64_t>(gold);
    if (Player* player = PlayerOf(game, hero)) TellWallet(*player);
}
// All or nothing: with too little gold it returns false and the wallet stays as it was.
bool Take(Game& game, Character& hero, std::uint32_t gold) {
    if (hero.Its<Wallet>().gold < gold) return false;
    Pay(game, hero, -std::int64_t{gold});
    return true;
}

// Which beast the hero's collar calls; 0 when the hero wears none.
int BeastOf(Game& game, Character& hero) {
    // A ware with a number below the first collar wraps to a huge value and fails the comparison
    // with Collars. The collars call the beasts 1, 3, 5 and 7.
    for (const Holding& held : BelongingsOf(game, hero).all())
        if (const auto collar = held.ware->number - FirstCollar;
            held.place == Holding::Worn && collar < Collars)
            return 1 + 2 * static_cast<int>(collar);
    return 0;
}

// Eight beasts fight until one is left. Meanwhile players bet on the next tournament.
class Tournament {
public:
    // The timers make a circle: Begin, NextBattle, then NextBlow until a beast falls, NextBattle
    // again, and at last End, which sets the timer for Begin. There must be only one such chain,
    // as all steps share the members below. Timers and handlers hold this object's address, so it
    // must not move or go while the loop runs.
    explicit Tournament(Game& game, std::array<std::array<int, 2>, Beasts + 1>& records)
        : m_game{game}, m_records{records} {
        m_game.loop.After(20s, [this] { Begin(); });
        const auto on = [&game](int sub, auto does) {
            game.InWorld(Main, sub, [does](Player& player, PacketReader in) { does(player, in); });
        };
        // 1 means that the sale is closed, 0 that it is open.
        on(TicketsOpen, [this](Player& player, PacketReader) {
            player.Send(PacketWriter{Main, TicketsOpen}.u8(SecondsLeft() < LastMoment));
        });
        on(Entrants, [this](Player& player, PacketReader) {
            PacketWriter entrants{Main, Entrants};
            entrants.u32(static_cast<std::uint64_t>(m_round)).u16(SecondsLeft());
            for (int beast = 1; beast <= Beasts; ++beast)
                entrants.u16(static_cast<std::uint64_t>(beast)).u16(Record(beast, 0)).u16(Record(beast, 1));
            player.Send(entrants);
        });
        // The remainder keeps the client's number within the table: 12 becomes 3.
        on(Share, [this](Player& player, PacketReader in) {
            player.Send(
                PacketWriter{Main, Share}.u16(SecondsLeft()).u32(m_stakes.at(in.u32() % (Beasts + 1))));
        });
        on(Ticket, [this](Player& player, PacketReader in) { Sell(player, static_cast<int>(in.u32())); });
        on(JoinView, [this](Player& player, PacketReader) {
            // The last byte is 1 when no tournament goes on. Then the player does not become a
            // watcher and gets no ranking.
            player.Send(PacketWriter{Main, JoinView}.u16(0).u16(SecondsLeft()).u8(!m_fights));
            if (!m_fights) return;
            player.character->Its<BeastBook>().watches = true;
            player.Send(Ranking());
        });
        on(LeaveView, [](Player& player, PacketReader) {
            player.character->Its<BeastBook>().watches = false;
            player.Send(PacketWriter{Main, LeaveView}.u8(0));
        });
    }

private:
    static constexpr std::uint32_t Price = 100;
    static constexpr std::uint64_t LastMoment = 3; // in which nobody can bet
    enum Placing { NeverWon = 21, Champion = 25 }; // each victory adds one

    std::uint64_t SecondsLeft() const {
        const auto now = m_game.loop.Now();
        // Whole seconds, rounded down, so with 2999 milliseconds left the sale is already closed.
        // The comparison comes first so that a start in the past gives 0.
        return m_begins > now ? (m_begins - now) / 1000 : 0;
    }
    std::uint64_t Record(int beast, int which) const {
        return static_cast<std::uint64_t>(At(At(m_records, beast), which));
    }

    void Begin() {
        ++m_round;
        m_fights = true;
        // From here on m_begins is the start of the next tournament, so tickets for that one are
        // on sale as soon as this one begins.
        m_begins = m_game.loop.Now() + 100'000;
        // New stakes for the next tournament, from 100 to 900 in hundreds. They are only shown:
        // the prize in End does not depend on them.
        for (auto& stake : m_stakes) stake = 100 * static_cast<std::uint32_t>(1 + m_game.chance.Below(9));
        for (Player* player : m_game.players()) {
            auto& book = player->character->Its<BeastBook>();
            // The bet on the coming tournament becomes the ticket for this one, and the place for
            // a new bet is free again.
            book.ticket = std::exchange(book.next, 0);
        }
        m_placings.fill(NeverWon);
        m_left.resize(Beasts);
        std::iota(m_left.begin(), m_left.end(), 1);
        m_winners.clear();
        NextBattle();
    }

    // The result goes to the client as a number. Taking the gold is the last test, so a sale that
    // is refused for another reason costs nothing. A beast that does not exist counts as too late.
    void Sell(Player& player, int beast) {
        enum { Sold, TooLate, TooPoor, Has = 4 };
        auto& book = player.character->Its<BeastBook>();
        int result = Sold;
        if (SecondsLeft() < LastMoment || beast < 1 || beast > Beasts)
            result = TooLate;
        else if (book.next != 0)
            result = Has;
        else if (!::Take(m_game, *player.character, Price))
            result = TooPoor;
        if (result == Sold) {
            book.next = beast;
            At(m_stakes, beast) += Price;
        }
        player.Send(PacketWriter{Main, Ticket}.u8(static_cast<std::uint64_t>(result)));
    }

    PacketWriter Ranking() const {
        PacketWriter list{Main, List};
        list.u32(static_cast<std::uint64_t>(m_round)).u16(0);
        for (std::size_t beast = 1; beast <= Beasts; ++beast)
            list.u16(beast).u16(static_cast<std::uint64_t>(m_placings[beast]));
        return list;
    }
    void Tell(const PacketWriter& news) const {
        for (Player* player : m_game.players())
            if (player->character->Its<BeastBook>().watches) player->Send(news);
    }

    // Neighbours fight each other. The winners of a round meet in the next one.
    void NextBattle() {
        // The rounds have 8, 4 and 2 beasts, and then one is left. This needs a power of two: with
        // 6 beasts, three would win the first round, and the third of them would become champion
        // without another fight.
        if (m_left.empty()) m_left = std::exchange(m_winners, {});
        Tell(Ranking());
        if (m_left.size() == 1) return End(m_left.front());
        m_sides = {Gladiator{.beast = m_left[0]}, Gladiator{.beast = m_left[1]}};
        m_left.erase(m_left.begin(), m_left.begin() + 2);
        m_attacker = 0;
        // Less than the 100 of a duel, which makes these battles shorter.
        for (Gladiator& side : m_sides) side.most = side.health = 60;
        m_game.loop.After(3s, [this] { NextBlow(); });
    }

    void NextBlow() {
        constexpr int pause = 2;
        Gladiator &attacker = m_sides[m_attacker], &target = m_sides[1 - m_attacker];
        const Blow blow = Strike(m_game.chance, attacker, target);
        Tell(Describe(Progress, attacker, target, blow, pause));
        // Only the index changes here. The two references still mean the beasts of this blow, and
        // the lines below rely on that.
        m_attacker = 1 - m_attacker;
        // The two seconds must agree with the pause that the watchers were told.
        if (target.health > 0) return m_game.loop.After(2s, [this] { NextBlow(); });
        ++At(m_records, attacker.beast)[0];
        ++At(m_records, target.beast)[1];
        // Three victories lead from 21 to 24, and End then raises the last winner to 25.
        ++At(m_placings, attacker.beast);
        m_winners.push_back(attacker.beast);
        m_game.loop.After(3s, [this] { NextBattle(); });
    }

    void End(int champion) {
        constexpr std::int64_t prize = 700;
        At(m_placings, champion) = Champion;
        Tell(Ranking());
        for (Player* player : m_game.players()) {
            auto& book = player->character->Its<BeastBook>();
            // Clearing the ticket while reading it makes sure that it is paid once.
            const int bet = std::exchange(book.ticket, 0);
            if (bet == 0) continue;
            const bool hasWon = bet == champion;
            ++(hasWon ? book.won : book.lost);
            if (hasWon) Pay(m_game, *player->character, prize);
            TellLine(m_game, *player->character,
                     FromUtf8(hasWon ? "驭兽师：你押的神兽夺冠了，这是 700 金币！"
                                     : "驭兽师：你押的神兽输了，下次再来。"));
        }
        // The final ranking stays on view for eight seconds before the watchers are sent away.
        m_game.loop.After(8s, [this] {
            Tell(PacketWriter{Main, LeaveView}.u8(0));
            for (Player* player : m_game.players()) player->character->Its<BeastBook>().watches = false;
            m_fights = false;
            const auto now = m_game.loop.Now();
            // If the fights end 5 seconds before the next start, the timer waits for those 5
            // seconds. If they have run past it, min makes the wait zero and not negative.
            m_game.loop.After(std::chrono::milliseconds{m_begins - std::min(now, m_begins)},
                              [this] { Begin(); });
        });
    }

    Game& m_game;
    std::array<std::array<int, 2>, Beasts + 1>& m_records;
    int m_round = 0;
    bool m_fights = false;
    Milliseconds m_begins = m_game.loop.Now() + 20'000; // the next tournament
    // Tables by beast have one more place than there are beasts, as the numbers begin at 1. Place
    // 0 belongs to no beast.
    std::array<std::uint32_t, Beasts + 1> m_stakes{};
    std::array<int, Beasts + 1> m_placings{};
    std::vector<int> m_left, m_winners;
    std::array<Gladiator, 2> m_sides;
    std::size_t m_attacker = 0;
};

// A duel of two beasts. Those of players first wait for an answer and for both plans.
struct Duel {
    // A duel of the house starts with Betting. Practice goes from Planning straight to Fighting. A
    // match between players goes through all phases in this order. Over can follow on any of them
    // when a player leaves, and marks the duel for removal.
    enum Phase { Asking, Planning, Betting, Fighting, Over };
    struct Wager {
        Character* who;
        int beast;
        std::uint32_t gold;
    };

    std::uint32_t number = 0;
    std::array<Gladiator, 2> sides;
    bool isMatch = false; // between two players
    Phase phase = Betting;
    // The end of the bets while Betting, the next blow while Fighting. Asking and Planning do not
    // look at it.
    Milliseconds due = 0; // when the next thing happens
    std::size_t attacker = 0;
    std::uint32_t stake = 0;               // of the players on their own victory
    std::array<std::uint32_t, 2> stakes{}; // of others
    std::vector<Wager> wagers = {};

    // The first side is enough: in practice and in a match it has the player who asked for the
    // fight.
    bool IsOfHouse() const { return !sides[0].owner; }
    int SideOf(const Character& who) const {
        return sides[0].owner == &who ? 0 : sides[1].owner == &who ? 1 : -1;
    }
};

// Keeps the duels and serves their packets. Handlers only change a duel or mark it as Over; Update
// moves the phases on and alone removes duels. So a pointer from one of the Find methods holds
// until the handler ends.
class BeastHouse {
public:
    explicit BeastHouse(Game& game) : m_game{game}, m_tournament{game, m_records} {
        game.loop.Every(250ms, [this] { Update(); });
        const auto on = [&game](int sub, auto does) {
            game.InWorld(Main, sub, [does](Player& player, PacketReader in) { does(player, in); });
        };
        on(DuelOpen, [this](Player& player, PacketReader) {
            player.Send(PacketWriter{Main, DuelOpen}.u8(FindOpen() == nullptr));
        });
        on(DuelEntrants, [this](Player& player, PacketReader) { ShowEntrants(player); });
        on(DuelShare, [this](Player& player, PacketReader in) {
            // A bet names a beast, not a side. The comparison gives 1 for the second side and 0
            // for any other number, so the two beasts of a duel must never have the same number.
            const int beast = static_cast<int>(in.u32());
            if (const Duel* duel = FindSeen(player))
                player.Send(PacketWriter{Main, DuelShare}
                                .u16(SecondsLeft(*duel))
                                .u32(duel->stakes[duel->sides[1].beast == beast]));
        });
        on(Bet, [this](Player& player, PacketReader in) { Accept(player, static_cast<int>(in.u32())); });
        on(CancelBet, [this](Player& player, PacketReader) { GiveBack(player); });

        on(Request, [this](Player& player, PacketReader in) {
            const int type = in.u8();
            type == 1 ? Practise(player) : Challenge(player, in.u32());
        });
        on(Reply, [this](Player& player, PacketReader in) {
            // The number is read in a statement of its own, because the order in which arguments
            // are evaluated is not fixed, and the reply must be read after it.
            const auto number = in.u32();
            Answer(*player.character, number, in.u8() == 1);
        });
        on(AskPlan, [this](Player& player, PacketReader in) { ShowPlan(*player.character, in.u32()); });
        on(SendPlan, [this](Player& player, PacketReader in) { TakePlan(*player.character, in); });
        on(Quit, [this](Player& player, PacketReader) { Leave(*player.character); });
        on(Move, [this](Player& player, PacketReader in) {
            // FindOf has made sure that the player is on a side, so SideOf is not -1 here. The
            // remainder keeps the move between 0 and 2.
            if (Duel* duel = FindOf(*player.character, in.u32()))
                At(duel->sides, duel->SideOf(*player.character)).move = static_cast<int>(in.u32() % 3);
        });
        game.leaves.push_back([this](Player& player) { Leave(*player.character); });

        auto& locals = LocalsOf(game);
        locals.OnWish("/beasts", [&game](Local&, Player& player) {
            Bring(game, *player.character,
                  game.RoomNear({Corner::Fair.zone, Corner::Fair.cell + Point{4, 11}}));
        });
        // Players of the server accept, and think a little about their plans.
        locals.On(Main, Asked, [this](Local& local, PacketReader in) { Answer(local, in.u32(), true); });
        // A local is asked by a player and so has the second side. It sends no plan and fights
        // with the default values of 10. A refusal has the number 0, for which there is no duel.
        locals.On(Main, Answered, [this](Local& local, PacketReader in) {
            if (Duel* duel = FindOf(local, in.u32())) duel->sides[1].isReady = true;
        });
    }

private:
    static constexpr std::uint32_t Wager = 500;

    std::uint64_t SecondsLeft(const Duel& duel) const {
        const auto now = m_game.loop.Now();
        return duel.due > now ? (duel.due - now) / 1000 : 0;
    }
    // The duel on which players can bet. One between players comes first.
    Duel* FindOpen() {
        // A match replaces whatever was found before, so of several matches the last one counts. A
        // duel of the house is taken only when nothing has been found yet.
        Duel* found = nullptr;
        for (Duel& duel : m_duels)
            if (duel.phase == Duel::Betting && SecondsLeft(duel) >= 3 && (!found || duel.isMatch))
                found = &duel;
        return found;
    }
    // The duel that the player sees, as long as it is open.
    Duel* FindSeen(const Player& player) {
        // A player who has seen no duel has the number 0, which matches none. Unlike FindOpen,
        // this does not ask for three seconds, so a player who already sees the duel can bet until
        // Update starts the fight.
        const std::uint32_t number = player.character->Its<BeastBook>().duel;
        const auto found = std::ranges::find(m_duels, number, &Duel::number);
        return found != m_duels.end() && found->phase == Duel::Betting ? &*found : nullptr;
    }
    Duel* FindOf(const Character& who, std::uint32_t number) {
        for (Duel& duel : m_duels)
            if (duel.number == number && duel.SideOf(who) >= 0) return &duel;
        return nullptr;
    }
    // Gives the duel its number, from 1 on, and first stakes between 500 and 3000, so that the
    // shares are not empty.
    Duel& Add(Duel duel) {
        duel.number = ++m_last;
        for (auto& stake : duel.stakes) stake = 500 * static_cast<std::uint32_t>(1 + m_game.chance.Below(6));
        return m_duels.emplace_back(std::move(duel));
    }

    void Update() {
        const auto now = m_game.loop.Now();
        const auto isOffered = [](const Duel& duel) {
            return duel.IsOfHouse() && duel.phase == Duel::Betting;
        };
        if (std::ranges::none_of(m_duels, isOffered)) {
            // The sum can reach every beast but the first: for 3, a draw of 4 gives 8 and the
            // highest draw, 6, gives 2. Only a draw of 7 would give 3 again.
            const int first = 1 + m_game.chance.Below(Beasts),
                      other = 1 + (first + m_game.chance.Below(Beasts - 1)) % Beasts;
            Add({.sides = {Gladiator{.beast = first}, Gladiator{.beast = other}}, .due = now + 25'000});
        }
        for (Duel& duel : m_duels) {
            // Both plans are there. A match is now open for bets for 15 seconds; practice has none
            // and gets its first blow in this same pass.
            if (duel.phase == Duel::Planning && duel.sides[0].isReady && duel.sides[1].isReady) {
                duel.phase = duel.isMatch ? Duel::Betting : Duel::Fighting;
                duel.due = now + (duel.isMatch ? 15'000 : 0);
            }
            // One chance in eight, four times a second: about every two seconds somebody seems to
            // bet 100 on one of the sides.
            if (duel.phase == Duel::Betting && m_game.chance.Below(8) == 0) {
                At(duel.stakes, m_game.chance.Below(2)) += 100;
                TellShares(duel);
            }
            const bool runs = duel.phase == Duel::Betting || duel.phase == Duel::Fighting;
            if (!runs || now < duel.due) continue;
            if (duel.phase == Duel::Betting) {
                duel.phase = Duel::Fighting;
                // Both beasts start with full health, and the first blow follows at once below.
                for (Gladiator& side : duel.sides) side.Rest();
            }
            NextBlow(duel);
        }
        // Removal waits until the loop is done, as the loop still needs its place in the list.
        std::erase_if(m_duels, [](const Duel& duel) { return duel.phase == Duel::Over; });
    }

    // Bets.

    void ShowEntrants(Player& player) {
        const Duel* duel = FindOpen();
        if (!duel) return player.Send(PacketWriter{Main, DuelOpen}.u8(1));
        // FindSeen finds this duel again for bets, shares and news.
        player.character->Its<BeastBook>().duel = duel->number;
        PacketWriter entrants{Main, DuelEntrants};
        entrants.u32(duel->number).u16(SecondsLeft(*duel));
        for (const Gladiator& side : duel->sides) {
            const auto& [won, lost] = At(m_records, side.beast);
            for (const int value : {side.beast, won, lost}) entrants.u16(static_cast<std::uint64_t>(value));
        }
        player.Send(entrants);
    }

    void Accept(Player& player, int beast) {
        enum { Placed, TooLate, TooPoor };
        Duel* duel = FindSeen(player);
        int result = duel ? Placed : TooLate;
        // Gold is taken only when there is a duel. A player can bet several times, and each bet
        // becomes a wager of its own.
        if (duel && !::Take(m_game, *player.character, Wager)) result = TooPoor;
        player.Send(PacketWriter{Main, Bet}.u8(static_cast<std::uint64_t>(result)));
        if (result != Placed) return;
        duel->wagers.push_back({player.character, beast, Wager});
        duel->stakes[duel->sides[1].beast == beast] += Wager;
        TellShares(*duel);
    }

    // Cancels all bets of the player in duels that have not begun. Wagers are erased right after
    // they are paid back, so a second request finds nothing and gets 1 as its answer.
    void GiveBack(Player& player) {
        const auto isHis = [&player](const Duel::Wager& wager) { return wager.who == player.character; };
        bool isDone = false;
        for (Duel& duel : m_duels) {
            if (duel.phase != Duel::Betting) continue;
            for (const auto& wager : duel.wagers)
                if (isHis(wager)) {
                    Pay(m_game, *player.character, wager.gold);
                    duel.stakes[duel.sides[1].beast == wager.beast] -= wager.gold;
                    isDone = true;
                }
            std::erase_if(duel.wagers, isHis);
        }
        player.Send(PacketWriter{Main, CancelBet}.u8(!isDone));
    }

    void TellShares(const Duel& duel) {
        PacketWriter news{Main, ShareChange};
        news.u16(SecondsLeft(duel));
        for (const std::size_t side : {0, 1})
            news.u16(static_cast<std::uint64_t>(duel.sides[side].beast)).u32(duel.stakes[side]);
        for (Player* player : m_game.players())
            if (FindSeen(*player) == &duel) player->Send(news);
    }

    // Fights of the players' own beasts.

    bool IsBusy(const Character& who) const {
        return std::ranges::any_of(m_duels, [&who](const Duel& duel) { return duel.SideOf(who) >= 0; });
    }

    void Refuse(Character& who, std::string_view why, bool closes) {
        // The number 0 tells the client that no duel has come of it; real ones begin at 1.
        TellLine(m_game, who, FromUtf8(why));
        SendTo(m_game, who, PacketWriter{Main, Answered}.u32(0).u8(1).u8(closes));
    }

    void Practise(Player& player) {
        Character& hero = *player.character;
        const int beast = BeastOf(m_game, hero);
        if (beast == 0) return Refuse(hero, "驭兽师：先戴上神兽项圈吧，我可以送你一个。", true);
        if (IsBusy(hero)) return Refuse(hero, "驭兽师：你的神兽已经在场上了。", true);
        // The highest draw leads back to the player's own beast: for 3, a draw of 6 gives 1 + 10 %
        // 8 = 3. The next line but one then takes the following beast, and after 8 comes 1.
        Gladiator opponent{.beast = 1 + (beast + 1 + m_game.chance.Below(Beasts - 1)) % Beasts,
                           .isReady = true};
        if (opponent.beast == beast) opponent.beast = 1 + beast % Beasts;
        const Duel& duel =
            Add({.sides = {Gladiator{.beast = beast, .owner = &hero}, opponent}, .phase = Duel::Planning});
        player.Send(PacketWriter{Main, Answered}.u32(duel.number).u8(0).u8(0));
    }

    void Challenge(Player& player, std::uint32_t id) {
        Character& hero = *player.character;
        Character* other = FindPerson(m_game, id);
        if (!other || other == &hero) return;
        const int beast = BeastOf(m_game, hero);
        if (beast == 0) return Refuse(hero, "你没有神兽。斗兽场的驭兽师会送你一个项圈。", false);
        if (IsBusy(hero) || IsBusy(*other) || !Allows(*other, Setting::Duels))
            return Refuse(hero, "对方现在不能斗兽。", false);
        // The other player's beast can be of the same breed, but gets another number.
        int theirs = std::max(BeastOf(m_game, *other), 1);
        // Collars give odd numbers up to 7, so one more is still a beast. Without a collar the
        // other player gets beast 1.
        if (theirs == beast) ++theirs;
        const Duel& duel = Add(
            {.sides = {Gladiator{.beast = beast, .owner = &hero}, Gladiator{.beast = theirs, .owner = other}},
             .isMatch = true,
             .phase = Duel::Asking});
        SendTo(m_game, *other, PacketWriter{Main, Asked}.u32(duel.number).name(hero.name).u32(0).u32(0));
    }

    void Answer(Character& who, std::uint32_t number, bool agrees) {
        Duel* duel = FindOf(who, number);
        if (!duel || duel->phase != Duel::Asking) return;
        duel->phase = agrees ? Duel::Planning : Duel::Over;
        // The owner of the first side is the one who asked for the fight, so the refusal goes to
        // him.
        Character& asked = *duel->sides[0].owner;
        if (!agrees) return Refuse(asked, "对方不想斗兽。", false);
        // Only matches are ever in the phase Asking, so both sides have an owner here.
        for (const Gladiator& side : duel->sides)
            SendTo(m_game, *side.owner, PacketWriter{Main, Answered}.u32(number).u8(0).u8(0));
    }

    void ShowPlan(Character& who, std::uint32_t number) {
        const Duel* duel = FindOf(who, number);
        // The duel can have ended while the window was opening; the client is then told to close
        // it.
        if (!duel) return SendTo(m_game, who, {Main, ForceEnd});
        const Gladiator& own = At(duel->sides, duel->SideOf(who));
        // Four values of 10 and these 8 points make 48, the sum that TakePlan demands. The two
        // must change together.
        constexpr int points = 8;
        PacketWriter plan{Main, Plan};
        plan.u16(60).u16(points).u16(static_cast<std::uint64_t>(own.values[0])).u16(0);
        for (const std::size_t value : {1, 2, 3}) plan.u16(static_cast<std::uint64_t>(own.values[value]));
        for (const Gladiator& side : duel->sides) plan.u16(static_cast<std::uint64_t>(side.beast));
        SendTo(m_game, who, plan.upTo(32).u8(0).u32(0).u8(duel->isMatch ? 2 : 1));
    }

    void TakePlan(Character& who, PacketReader in) {
        Duel* duel = FindOf(who, in.u32());
        if (!duel || duel->phase != Duel::Planning) return;
        const int side = duel->SideOf(who);
        Gladiator& own = At(duel->sides, side);
        std::array<int, 4> values{};
        for (int& value : values) value = in.u16();
        // A plan that leaves points over or uses too many ends the duel for both.
        if (std::accumulate(values.begin(), values.end(), 0) != 48) return Leave(who);
        own.values = values;
        own.Rest();
        own.isReady = true;
        const bool isProclaimed = in.u8() != 0;
        const auto stake = in.u32();
        // Only the first side can stake gold or have the fight proclaimed.
        if (side != 0) return;
        // If the player cannot pay the stake, the fight goes on without one.
        if (stake > 0 && ::Take(m_game, who, stake)) duel->stake = stake;
        if (isProclaimed)
            for (Player* player : m_game.players())
                TellLine(m_game, *player->character,
                         who.name + FromUtf8(" 的神兽要出战了，快去斗兽场下注！"));
    }

    // A player who leaves has lost his stakes, and the fight ends. Only the first side has staked anything.
    void Leave(const Character& who) {
        for (Duel& duel : m_duels) {
            if (duel.SideOf(who) < 0 || duel.phase == Duel::Over) continue;
            duel.phase = Duel::Over;
            // When the second side leaves, the first gets its stake back. A second side with an
            // owner exists only in a match, so the first has one too.
            if (duel.SideOf(who) != 0) Pay(m_game, *duel.sides[0].owner, duel.stake);
            for (const Gladiator& side : duel.sides)
                if (side.owner && side.owner != &who) SendTo(m_game, *side.owner, {Main, ForceEnd});
            // Bets of others are paid back in full, as nobody has won.
            for (const auto& wager : duel.wagers) {
                Pay(m_game, *wager.who, wager.gold);
                SendTo(m_game, *wager.who, {Main, ForceEnd});
            }
        }
    }

    void NextBlow(Duel& duel) {
        Gladiator &attacker = duel.sides[duel.attacker], &target = duel.sides[1 - duel.attacker];
        // A fallen beast is noticed one blow later: the sides have changed by then, and the pause
        // of 3 seconds has let the players see the last blow.
        if (attacker.health <= 0) return End(duel, target, attacker);
        if (target.health <= 0) return End(duel, attacker, target);
        // Owners get 7 seconds to choose their next move. Two beasts of the house need no such
        // time.
        const int seconds = duel.IsOfHouse() ? 2 : 7;
        const Blow blow = Strike(m_game.chance, attacker, target);
        const int pause = target.health > 0 ? seconds : 3;
        for (const Gladiator& side : duel.sides)
            if (side.owner)
                SendTo(m_game, *side.owner, Describe(FightProgress, attacker, target, blow, pause));
        for (const auto& wager : duel.wagers)
            SendTo(m_game, *wager.who, Describe(DuelProgress, attacker, target, blow, pause));
        duel.attacker = 1 - duel.attacker;
        duel.due = m_game.loop.Now() + static_cast<Milliseconds>(1000 * pause);
    }

    void End(Duel& duel, const Gladiator& winner, const Gladiator& loser) {
        duel.phase = Duel::Over;
        ++At(m_records, winner.beast)[0];
        ++At(m_records, loser.beast)[1];
        for (const auto& [who, beast, gold] : duel.wagers) {
            const bool hasWon = beast == winner.beast;
            // Multiplying comes first, so that the division loses nothing: 500 becomes 900, the
            // bet included.
            const std::uint32_t prize = hasWon ? gold * 9 / 5 : 0;
            ++(hasWon ? who->Its<BeastBook>().won : who->Its<BeastBook>().lost);
            Pay(m_game, *who, prize);
            SendTo(
                m_game, *who,
                PacketWriter{Main, DuelEnd}.u16(static_cast<std::uint64_t>(winner.beast)).u16(0).u32(prize));
        }
        // The stake came from the first side, but goes to the winner on either side: 1000 becomes
        // 1800. When a beast of the house wins, nobody gets it.
        const std::uint32_t prize = duel.stake * 9 / 5;
        const std::string name = winner.owner ? winner.owner->name : FromUtf8("驭兽师");
        if (winner.owner) Pay(m_game, *winner.owner, prize);
        for (const Gladiator& side : duel.sides)
            if (side.owner)
                SendTo(
                    m_game, *side.owner,
                    PacketWriter{Main, FightEnd}.text(name, 40).u32(side.owner == winner.owner ? prize : 0));
    }

    Game& m_game;
    // Must stand before m_tournament, which keeps a reference to this table. Tournaments and duels
    // count in it together.
    std::array<std::array<int, 2>, Beasts + 1> m_records{}; // victories and defeats of each beast
    Tournament m_tournament;
    // In a list, a duel stays at its address when others are added or removed.
    std::list<Duel> m_duels;
    std::uint32_t m_last = 0;
};

// One collar of each breed for everybody who asks.
void GiveCollar(Game& game, Player& player) {
    auto& bag = BelongingsOf(game, *player.character);
    player.Send({85, 122});
    // Gives the first collar that the player does not have yet, worn or in the bag, and only one
    // for each visit. Someone with 13003 gets 13004. If there is no room, nothing is given and the
    // player can ask again.
    for (std::uint32_t collar = FirstCollar; collar < FirstCollar + Collars; ++collar) {
        if (std::ranges::any_of(bag.all(), [=](const Holding& held) { return held.ware->number == collar; }))
            continue;
        if (!CanCarry(game, player, {{.ware = &FindWare(collar)}})) return;
        HandOver(game, player, FindWare(collar));
        return TellLine(game, *player.character, FromUtf8("驭兽师：戴上这个项圈，神兽就会听你的话。"));
    }
    TellLine(game, *player.character, FromUtf8("驭兽师：没有别的项圈可以给你了。"));
}

} // namespace

// Ties the keeper, the texts, the collars and the server's part together. The texts name the
// prices and prizes, 100 and 700 for the tournament, 500 and 900 for a duel, so they must change
// with the numbers above. The last entry creates the one BeastHouse of the game, whose constructor
// connects all packets and timers.
Subject BeastWar() {
    return {.ground = Corner::Fair,
            .people = {{.looks = {349, 349, Art::Dweller::BanditChief, "驭兽师"},
                        .at = {{3, 9}},
                        .greeting = "神兽相斗，快来下注！",
                        .services = {"押双兽", "押八兽", "观看八兽大赛", "派神兽出战"},
                        .errands = {{2231, "领神兽项圈", GiveCollar}}}},
            .texts = {{308,
                       {"现在不能下注。", "%d胜%d负", "", "", "请先选一只神兽。", "你买到了一张彩票。",
                        "大赛一结束就会告诉你结果。"}},
                      {308,
                       {"%d小时%d分%d秒后开赛。", "你已经有彩票了。", "你下注了，祝你好运！", "%s获胜！",
                        "马上开赛，不能取消了。"},
                       8},
                      {309,
                       {"斗兽场", "驭兽师", "八只神兽两两相斗，", "最后一只就是冠军。", "", "开赛以前，",
                        "您可以买一张彩票，", "押您看好的神兽。", "彩票一百金币。", "", "押中冠军，",
                        "可得七百金币。", "", "每场大赛限买一张。", "想买就按“确定”。"}},
                      {310,
                       {"", "", "多看看胜负。", "大家押的不一定会赢。", "两只神兽决斗，", "您押哪一只？", "",
                        "提示：%s", "", "每注五百金币，", "押中可得九百金币。", "开赛以前可以取消。", "",
                        "想下注就按“确定”。"}},
                      {311, {"青龙", "白虎", "玄武", "朱雀", "冠军", "夺魁"}},
                      {319,
                       {"", "", "戴着神兽项圈的人，", "可以派神兽出战。", "", "先分配能力点数，",
                        "再押上自己的金币。", "", "每一回合的最后几秒，", "请选择招式。",
                        "爪胜扑，扑胜火，火胜爪。", "", "想出战就按“确定”。"}},
                      {320,
                       {"胜者：%s", "奖金：%d金币", "", "%s想和你斗兽。", "你的神兽应战吗？",
                        "输赢全凭本事。", "", "斗兽马上开始。", "请准备好你的神兽。", "等待对手……",
                        "还有点数没有分配。", "斗兽马上开始"}}},
            .tables = R"(
#item_proto
13003 青龙项圈 1 14 1 0 1 0 0 10 0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
13004 白虎项圈 1 14 1 0 1 0 0 10 0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
13005 朱雀项圈 1 14 1 0 1 0 0 10 0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
13006 玄武项圈 1 14 1 0 1 0 0 10 0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
)",
            .items = {{13003, {Art::ItemShape::Ring, 0x3D9CC6, 0xF3E2A0}},
                      {13004, {Art::ItemShape::Ring, 0xE4E9F2, 0x3A3A44}},
                      {13005, {Art::ItemShape::Ring, 0xE2472A, 0xFFC63A}},
                      {13006, {Art::ItemShape::Ring, 0x3F7468, 0xC9A85A}}},
            .serve = [](Game& game) { game.Its<BeastHouse>(game); }};
}
