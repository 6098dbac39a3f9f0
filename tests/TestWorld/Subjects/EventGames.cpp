// The fair's betting games. Beetles race twice a minute, with bets of the server's own people; the archer's
// wheel is free at any time. Now and then the server invites everybody nearby to a round of dice,
// or at once with "/dice" in the chat; "/fair" leads there. EventGamesArt.cpp has the pictures.

#include "Support/At.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

#include <numeric>

using namespace std::chrono_literals;

namespace {

// Runs three games for gold: a shot at a wheel, a beetle race and a round of dice. Stall keeps the
// guests and handles the fees. Archery settles each shot at once, while Betting counts down to a
// common draw in Tick and leaves the draw, the prizes and the pool to Races and DiceRounds.
// Fairground owns one of each and passes packets on by the game's number. A guest has to join
// before playing; Archery takes the fee then, Betting only with the bet.
constexpr int Main = 200;
// These values travel in the packets and are also the index into Fairground's stalls, so both must
// keep the same order.
enum Kind { Bow, Beetles, Dice, Kinds };
enum Sub { Invites = 1, Joins, Plays = 4, Decides, Pays, Remembers };
enum Play { Shoots = 1, Bets, Withdraws, Stakes, Time }; // the byte after the game's number

PacketWriter Say(Sub sub, Kind kind) { return PacketWriter{Main, sub}.u8(kind); }

// A game of the fair, with those who take part in the round.
class Stall {
public:
    Stall(Game& game, Kind kind, std::uint32_t fee) : m_game{game}, m_kind{kind}, m_fee{fee} {}
    virtual ~Stall() = default;

    void Invite(Player& player) const { player.Send(Say(Invites, m_kind).u32(m_fee)); }
    virtual void Join(Player& player) = 0;
    virtual void Play(Player& player, PacketReader in) = 0;
    // Drops a standing bet without giving the stake back; where it is to be returned, TakeBack has
    // to come first, as in Join and Play.
    void Leave(Player& player) { m_guests.erase(player.character->name); }

protected:
    using Bet = std::vector<int>; // empty: the guest hasn't bet yet

    // In a Joins packet 255 is the no, where 0 is the yes.
    static void Refuse(Player& player, Kind kind) { player.Send(Say(Joins, kind).u8(255)); }
    // On false the wallet is untouched, so the callers can refuse without undoing anything.
    bool Charge(Player& player) const {
        auto& wallet = player.character->Its<Wallet>();
        if (wallet.gold < m_fee) return false;
        wallet.gold -= m_fee;
        TellWallet(player);
        return true;
    }
    static void Pay(Player& player, std::uint64_t gold) {
        player.character->Its<Wallet>().gold += gold;
        TellWallet(player);
    }
    template <typename Does>
    void EachGuest(Does does) {
        // Guests are kept by name and not by pointer, so one who is no longer among the players is
        // just skipped.
        for (Player* player : m_game.players())
            if (const auto guest = m_guests.find(player->character->name); guest != m_guests.end())
                does(*player, guest->second);
    }

    Game& m_game;
    const Kind m_kind;
    const std::uint32_t m_fee;
    std::map<std::string, Bet> m_guests;
};

// One arrow at the wheel, for a prize. A strong shot hits better.
class Archery final : public Stall {
public:
    explicit Archery(Game& game) : Stall{game, Bow, 50} {}

private:
    void Join(Player& player) override {
        // The room for a prize is checked first, so that nobody pays and then can't take it.
        if (BelongingsOf(m_game, *player.character).IsFull() || !Charge(player)) return Refuse(player, Bow);
        // The entry is the ticket for one shot; its bet stays empty.
        m_guests[player.character->name] = {};
        player.Send(Say(Joins, Bow).u8(0));
    }
    void Play(Player& player, PacketReader in) override {
        constexpr int tenth = 10;
        constexpr int least[2][3] = {{3, 7, 9}, {0, 3, 7}}; // of ten, for each ring
        constexpr std::uint32_t prizes[] = {30001, 30003, 31001};
        const bool shoots = in.u8() == Shoots, isStrong = in.u8() != 0;
        // The erase both checks the ticket and uses it up, so one fee buys one arrow. A packet
        // that isn't a shot leaves the ticket alone.
        if (!shoots || m_guests.erase(player.character->name) == 0) return;
        const int luck = m_game.chance.Below(tenth);
        // Counts the thresholds that luck reaches. A 7 is ring 2 for a weak shot and ring 3 for a
        // strong one; a weak shot misses below 3, a strong one always gets at least ring 1.
        const int ring = static_cast<int>(
            std::ranges::count_if(least[isStrong], [luck](int from) { return luck >= from; }));
        player.Send(Say(Decides, Bow).u8(ring).upTo(11));
        if (ring == 0) return;
        HandOver(m_game, player, FindWare(prizes[ring - 1]));
    }
};

// A game in which everybody bets until the round begins.
class Betting : public Stall {
public:
    Betting(Game& game, Kind kind, std::uint32_t fee) : Stall{game, kind, fee} {
        // The timer keeps this, so the object must not move. It also runs between rounds, when
        // Tick returns at once.
        game.loop.Every(1s, [this] { Tick(); });
    }

protected:
    using Result = std::array<int, 4>;
    static constexpr int NoRound = -1;

    virtual Result Draw() = 0;
    // Tick asks this only for a bet that isn't empty; DiceRounds relies on that and reads the
    // first number unchecked.
    virtual std::uint64_t Prize(const Result& result, const Bet& bet) const = 0;
    virtual std::array<std::uint32_t, 3> Sums() const = 0; // of all stakes, as the client shows them
    virtual void StakeOwn() = 0;                           // of the server's people
    virtual void Begin() = 0;                              // the next round

    // The stakes of all guests whose bets count.
    template <typename Counts>
    std::uint32_t Staked(Counts counts) const {
        // Empty bets are sorted out before counts sees them, so it may read bet[0].
        return m_fee * static_cast<std::uint32_t>(std::ranges::count_if(m_guests, [&](const auto& guest) {
                   return !guest.second.empty() && counts(guest.second);
               }));
    }

    int m_left = NoRound; // seconds until the round begins

private:
    void Join(Player& player) override {
        constexpr int late = 12, enough = 20;
        // Joining again starts afresh: an old stake comes back before the gold is checked, so it
        // can pay for the new bet. The lookup also enters a new guest, with an empty bet.
        TakeBack(player, m_guests[player.character->name]);
        if (m_left == NoRound || player.character->Its<Wallet>().gold < m_fee) return SendAway(player);
        // A late guest delays the start for everybody: 5 seconds left become 20, and all guests
        // are told the new time at the end.
        if (m_left < late) m_left = enough;
        PacketWriter past = Say(Remembers, m_kind);
        past.u16(m_past.size());
        const int first = m_kind == Beetles; // here the holes count from 1
        // The newest result comes first, and each takes four bytes.
        for (const Result& result : m_past)
            for (const int byte : result) past.u8(byte + first);
        player.Send(past);
        player.Send(Say(Joins, m_kind).u8(0));
        EachGuest([this](Player& guest, const Bet&) { guest.Send(Say(Plays, m_kind).u8(Time).u32(m_left)); });
    }

    void Play(Player& player, PacketReader in) override {
        const auto guest = m_guests.find(player.character->name);
        const int what = in.u8();
        if (guest == m_guests.end()) return Refuse(player, m_kind);
        if (what == Withdraws) {
            TakeBack(player, guest->second);
            // The stake is already back here. IsPatient decides whether the guest stays and may
            // bet again or has to join anew.
            return IsPatient() ? player.Send(Say(Joins, m_kind).u8(0)) : SendAway(player);
        }
        // A second bet is ignored, so a guest can't be charged twice for the same round without
        // withdrawing in between.
        if (what != Bets || in.left() == 0 || !guest->second.empty()) return;
        if (!Charge(player)) return Refuse(player, m_kind);
        while (in.left() > 0) guest->second.push_back(in.u8());
        TellStakes();
    }

    void TakeBack(Player& player, Bet& bet) {
        // The exchange empties the bet while testing it, so a second call pays nothing.
        if (!std::exchange(bet, {}).empty()) Pay(player, m_fee);
    }
    void SendAway(Player& player) {
        Leave(player);
        Refuse(player, m_kind);
    }
    // Decides about a guest without a bet: sometimes he may bet again or is invited to the next round.
    bool IsPatient() { return m_game.chance.Below(2) == 0; }

    void TellStakes() {
        PacketWriter sums = Say(Plays, m_kind);
        sums.u8(Stakes);
        for (const std::uint32_t sum : Sums()) sums.u32(sum);
        EachGuest([&](Player& player, const Bet& bet) {
            if (!bet.empty()) player.Send(sums);
        });
    }

    void Tick() {
        constexpr int pause = 3;
        if (m_left == NoRound) return;
        if (--m_left > 0) {
            // A round of 30 seconds that nobody delays lets the server's people bet 9 times, at
            // 27, 24 and so on down to 3.
            if (m_left % pause != 0) return;
            StakeOwn();
            return TellStakes();
        }
        constexpr std::size_t remembered = 9;
        const Result result = Draw();
        std::vector<Player*> waiting;
        // The prizes must be worked out while the guests and the pool still stand, because a
        // race's highest prize is the sum of all stakes. Clearing m_guests and calling Begin
        // therefore come later.
        EachGuest([&](Player& player, const Bet& bet) {
            // These guests don't see this result but get an invitation below; the others without a
            // bet see it with a prize of 0.
            if (bet.empty() && IsPatient()) return waiting.push_back(&player);
            const std::uint64_t prize = bet.empty() ? 0 : Prize(result, bet);
            PacketWriter decided = Say(Decides, m_kind);
            for (const int byte : result) decided.u8(byte);
            player.Send(decided);
            player.Send(Say(Pays, m_kind).u32(prize));
            if (prize > 0) Pay(player, prize);
        });
        m_past.push_front(result);
        if (m_past.size() > remembered) m_past.pop_back();
        m_guests.clear();
        m_left = NoRound;
        // The race always starts again, the dice only if somebody waits; otherwise their next
        // round begins in Call. Begin has to come before Invite, since Join turns everybody away
        // while there is no round.
        if (m_kind == Beetles || !waiting.empty()) Begin();
        for (Player* player : waiting) Invite(*player);
    }

    std::deque<Result> m_past;
};

class Races final : public Betting {
public:
    // Betting's constructor couldn't call Begin, which is still pure virtual there, so the first
    // race starts here.
    explicit Races(Game& game) : Betting{game, Beetles, 100} { Begin(); }

private:
    void Begin() override {
        constexpr int length = 30;
        m_left = length;
        m_pool = 1'000;
    }
    Result Draw() override {
        std::array<int, 5> holes{};
        std::iota(holes.begin(), holes.end(), 0);
        // A shuffle that stops after three places, so no two beetles share a hole. Draws of 2, 0
        // and 1 turn 0 1 2 3 4 into 2 1 3 0 4, and the result is {2, 1, 3, 0}.
        for (int i = 0; i < 3; ++i) std::swap(At(holes, i), At(holes, i + m_game.chance.Below(5 - i)));
        return {holes[0], holes[1], holes[2], 0};
    }
    std::uint64_t Prize(const Result& result, const Bet& bet) const override {
        int right = 0;
        // A short bet is compared as far as it goes, and numbers after the third are ignored. 2 1
        // 4 against 2 1 3 has two right and wins 1'000.
        for (std::size_t beetle = 0; beetle < 3 && beetle < bet.size(); ++beetle)
            right += bet[beetle] == result[beetle];
        // Three right win the whole pool with all stakes, and each guest who manages it gets the
        // full sum.
        const std::uint64_t prizes[] = {0, 250, 1'000, Sums()[0]};
        return prizes[right];
    }
    std::array<std::uint32_t, 3> Sums() const override {
        // Only the first sum is filled, the others stay 0. Two bets on a fresh pool make 1'200.
        return {m_pool + Staked([](const Bet&) { return true; })};
    }
    void StakeOwn() override { m_pool += m_fee * static_cast<std::uint32_t>(m_game.chance.Below(4)); }

    std::uint32_t m_pool = 0; // without the guests' stakes
};

class DiceRounds final : public Betting {
public:
    explicit DiceRounds(Game& game) : Betting{game, Dice, 200} {
        game.loop.Every(5min, [this] { Call(); });
    }
    // Invites everybody in this half of the fairground, and whoever has asked for it.
    void Call(Player* asks = nullptr) {
        // With asks set, only that player is invited, wherever he stands; otherwise it's those in
        // the area who aren't guests yet.
        constexpr int rows = 24; // of the fairground
        // The round must be running before anybody is invited, or Join would refuse them. A round
        // already under way goes on.
        if (m_left == NoRound) Begin();
        for (Player* player : m_game.players())
            if (const Spot& at = player->character->place;
                player == asks ||
                (!asks && !m_guests.contains(player->character->name) && at.zone == Corner::Fair.zone &&
                 at.cell.x < Corner::FairEast.cell.x && at.cell.y >= Corner::Fair.cell.y &&
                 at.cell.y < Corner::Fair.cell.y + rows))
                Invite(*player);
    }

private:
    enum Side { Small = 1, Large };

    void Begin() override {
        constexpr int length = 30;
        m_left = length;
        m_stakes = {400, 400};
    }
    Result Draw() override {
        constexpr int faces = 6, seven = 7;
        const int first = 1 + m_game.chance.Below(faces), second = 1 + m_game.chance.Below(faces);
        const int sum = first + second;
        // The first number is the winning side, or 0 for a seven, which can't be mistaken for a
        // side. 3 and 5 give {Large, 3, 5, 0}.
        return {sum == seven ? 0 : sum < seven ? Small : Large, first, second, 0};
    }
    // A seven gives the stakes back.
    std::uint64_t Prize(const Result& result, const Bet& bet) const override {
        // The stake of 200 was taken with the bet, so a win pays 400 and leaves the guest 200
        // richer.
        return result[0] == 0 ? m_fee : bet[0] == result[0] ? 2 * m_fee : 0;
    }
    std::array<std::uint32_t, 3> Sums() const override {
        const auto on = [this](Side side) {
            // The sides count from 1 but the array from 0; the comparison gives 0 for Small and 1
            // for Large.
            return m_stakes[side == Large] + Staked([side](const Bet& bet) { return bet[0] == side; });
        };
        return {on(Small), on(Large), on(Small) + on(Large)};
    }
    void StakeOwn() override { At(m_stakes, m_game.chance.Below(2)) += m_fee; }

    std::array<std::uint32_t, 2> m_stakes{}; // without the guests'
};

struct Fairground {
    Archery archery;
    Races races;
    DiceRounds dice;

    explicit Fairground(Game& game) : archery{game}, races{game}, dice{game} {
        const auto at = [this](int kind) -> Stall* {
            // This has to be in the order of Kind. A number from Kinds upwards gives null, and the
            // packet is ignored.
            Stall* const stalls[] = {&archery, &races, &dice};
            return kind < Kinds ? stalls[kind] : nullptr;
        };
        game.InWorld(Main, Invites, [at](Player& player, PacketReader in) {
            const int kind = in.u8();
            // Nobody can ask for the dice this way; their invitations come from Call and Tick.
            if (kind != Dice && at(kind)) at(kind)->Invite(player);
        });
        game.InWorld(Main, Joins, [at](Player& player, PacketReader in) {
            if (Stall* stall = at(in.u8())) stall->Join(player);
        });
        game.InWorld(Main, Plays, [at](Player& player, PacketReader in) {
            if (Stall* stall = at(in.u8())) stall->Play(player, in);
        });
        // The client doesn't say when a player without a bet leaves the board, but then he walks on.
        for (auto* ends : {&game.leaves, &game.moved})
            ends->push_back([at](Player& player) {
                // Leaving a game that one hasn't joined does nothing, so all three can be told.
                for (int kind = 0; kind < Kinds; ++kind) at(kind)->Leave(player);
            });
        LocalsOf(game).OnWish("/dice", [this](Local&, Player& player) { dice.Call(&player); });
        LocalsOf(game).OnWish("/fair", [&game](Local&, Player& player) {
            constexpr Point middle{5, 15}; // from here one sees most stalls
            Bring(game, *player.character, {Corner::Fair.zone, Corner::Fair.cell + middle});
        });
    }
};

} // namespace

// The rules in the texts repeat numbers from the classes: 100 for a bet on the beetles, 200 on the
// dice, the double win and the seven that returns the stakes. Change both together.
Subject EventGames() {
    return {.ground = Corner::Fair,
            .people = {{.looks = {317, 317, Art::Dweller::Villager, "斗虫人"},
                        .at = {{0, 0}},
                        .greeting = "红的、蓝的、绿的，谁钻进哪个洞？",
                        .services = {"看甲虫赛跑"}},
                       {.looks = {319, 319, Art::Dweller::Guard, "神射手"},
                        .at = {{3, 0}},
                        .greeting = "转盘转起来，就看你的箭了！",
                        .services = {"射一箭"}}},
            .texts = {{294, {"请先猜三个洞。"}, 1},
                      {295, {"", "%d 金币"}},
                      {297,
                       {"大家一起来押！", "每注二百金币", "两颗骰子一起掷，", "点数加起来：",
                        "六点以下是小，", "八点以上是大。", "", "押中了，赢双倍。", "正好七点，",
                        "赌注还给大家。", "", "开始以前", "可以退出。", "规则"}},
                      {298, {"小！", "七点！", "大！"}},
                      {299, {"", "", "七", "小", "大"}},
                      {300,
                       {"谁钻进哪个洞？", "每注一百金币", "三只甲虫，五个洞。", "每只甲虫", "会钻进一个洞。",
                        "替每只甲虫", "猜一个洞。", "猜中一只有小奖，", "猜中两只有大奖，", "三只都猜中，",
                        "奖池全归你！", "比赛开始以前", "可以退出。", "规则"}},
                      {301, {"%d号、%d号、%d号洞"}},
                      {302,
                       {"转盘要转了，拿好弓。", "射中外圈！", "射中内圈！", "正中红心！", "没射中……",
                        "可以射了！", "力量满的时候单击。"}}},
            .sounds = {{325, 325, "wood"}}, // the dice are thrown
            .serve = [](Game& game) { game.Its<Fairground>(game); }};
}
