// The two unions. Members elect a leader and train in the halls, and the leader plans events.

#include "Support/At.h"
#include "TestWorld/Servers/Locals.h"
#include "TestWorld/Servers/LongTexts.h"
#include "TestWorld/Servers/Subjects.h"

using namespace std::chrono_literals;

namespace {

// A candidate of one side. Sides are compared with a character's look, and packets and votes refer
// to the candidate by number.
struct Runner {
    std::uint8_t side, number;
    std::string guild, name, pledge;
    // Never falls below its starting value, because Vote takes back only a vote that it has
    // counted before.
    int votes;
};

// Keeps the candidates, halls and announcements of both unions. The handlers capture this, so the
// book must stay at one address for as long as the game can call them.
class UnionBook {
public:
    // The five candidates get the numbers 1 to 5. They have to be added before anything is served:
    // Leads needs a candidate on each side, and Announce reads the first two.
    explicit UnionBook(Game& game) : m_game{game} {
        constexpr struct {
            std::uint8_t side;
            const char *guild, *name;
            int votes;
        } runners[] = {{0, "青云门", "独孤云", 2},
                       {0, "白鹤堂", "柳如烟", 3},
                       {0, "铁掌帮", "石破天", 4},
                       {1, "血刀门", "雷霆", 2},
                       {1, "", "老酒鬼", 4}};
        for (const auto& [side, guild, name, votes] : runners)
            Add(side, FromUtf8(guild), FromUtf8(name),
                FromUtf8("我若当选，人人有酒喝，人人有功练。凡我联盟的兄弟，有难同当，有福同享。"), votes);
        ServeVote();
        ServeTraining();
        ServeEvents();
    }

private:
    struct Hero {
        std::string pledge;     // the text that the candidate is writing
        // Null until the first vote. It stays valid because candidates are added at the end of a
        // deque and never removed.
        const Runner* choice{}; // the candidate for whom the hero has voted
        // Set by the first request 77, so that later ones get a different answer.
        bool drills = false;
        // An index into m_members, or -1 while the hero has no room.
        int room = -1;
    };
    static Hero& Of(Player& player) { return player.character->Its<Hero>(); }
    void Say(Player& player, std::string_view text) { TellLine(m_game, *player.character, FromUtf8(text)); }

    // Numbers count from 1 in the order of adding, so a number is always the position in m_runners
    // plus one.
    Runner& Add(std::uint8_t side, const std::string& guild, const std::string& name,
                const std::string& pledge, int votes) {
        return m_runners.emplace_back(
            Runner{side, static_cast<std::uint8_t>(m_runners.size() + 1), guild, name, pledge, votes});
    }
    // Compares the full 32 bits from the packet, so 257 finds nobody instead of being cut down to
    // candidate 1. The result is null for an unknown number.
    Runner* Find(std::uint32_t number) {
        const auto found = std::ranges::find(m_runners, number, &Runner::number);
        return found == m_runners.end() ? nullptr : &*found;
    }
    // Candidates of the other side count as -1 and so lose to each one of the hero's own side. In
    // a tie max_element returns the first, so the earlier candidate stays leader: a newcomer with
    // 4 votes doesn't yet replace 石破天, who also has 4.
    bool Leads(const Player& player) const {
        const auto& hero = *player.character;
        const auto votes = [&](const Runner& one) { return one.side == hero.look ? one.votes : -1; };
        return std::ranges::max_element(m_runners, {}, votes)->name == hero.name;
    }

    void ServeVote() {
        // Request 1 asks for side 0 and is answered with 2; request 3 asks for side 1 and is
        // answered with 4.
        for (const int side : {0, 1})
            m_game.InWorld(76, 1 + 2 * side, [this, side](Player& player, PacketReader) {
                for (const auto& one : m_runners)
                    if (one.side == side)
                        player.Send(PacketWriter{76, 2 + 2 * side}
                                        .u8(one.number)
                                        .chars(one.guild, 16)
                                        .u16(0)
                                        .u8(0)
                                        .name(one.name)
                                        .u16(one.votes)
                                        .u32(0)
                                        .u32(0));
                // Follows the last candidate of the side and is sent once for each request.
                player.Send(PacketWriter{76, 5}.u8(side));
            });
        // An unknown number gets no answer.
        m_game.InWorld(76, 6, [this](Player& player, PacketReader in) {
            if (const Runner* asked = Find(in.u32())) TellLongText(player, 76, 8, asked->pledge);
        });
        m_game.InWorld(76, 21, [](Player& player, PacketReader) { player.Send(PacketWriter{76, 22}.u8(1)); });
        // A pledge arrives in steps: 8 empties the text, each 9 appends a piece, and 10 publishes
        // the result through Stand. Without the 8, a second pledge would be appended to the first.
        m_game.InWorld(76, 8, [](Player& player, PacketReader) { Of(player).pledge.clear(); });
        m_game.InWorld(76, 9,
                       [](Player& player, PacketReader in) { AddPiece(Of(player).pledge, in.skip(4)); });
        m_game.InWorld(76, 10, [this](Player& player, PacketReader) { Stand(player); });
        m_game.InWorld(76, 12, [this](Player& player, PacketReader in) { Vote(player, in.u32()); });
        m_game.InWorld(76, 11, [this](Player& player, PacketReader) { Say(player, "我们早就是兄弟了。"); });
    }

    // When a player becomes a candidate, his own vote makes him the leader.
    void Stand(Player& player) {
        // As many votes as the strongest candidates have at the start. With the hero's own vote he
        // has 5 against 4 and leads on either side.
        constexpr int admirers = 4;
        const auto& hero = *player.character;
        // Who stands again only replaces the pledge, and keeps number and votes. A new candidate
        // is added only while there are fewer than 200, which keeps the numbers within their
        // single byte.
        const auto known = std::ranges::find(m_runners, hero.name, &Runner::name);
        if (known != m_runners.end())
            known->pledge = Of(player).pledge;
        else if (m_runners.size() < 200)
            Add(hero.look, hero.guildName, hero.name, Of(player).pledge, admirers);
        Say(player, "你的誓言已经公布。");
    }
    // Moves the hero's vote. Changing from candidate 3 to candidate 1 at the start turns 4 and 2
    // votes into 3 and 3. Voting for the same one again takes a vote away and gives it back, so
    // the count stays.
    void Vote(Player& player, std::uint32_t number) {
        Runner* chosen = Find(number);
        if (!chosen) return;
        // The exchange stores the new choice and returns the old one. Since choice points to a
        // const Runner, the old candidate is looked up again by number, which can't fail because
        // none is ever removed.
        if (const Runner* before = std::exchange(Of(player).choice, chosen)) --Find(before->number)->votes;
        ++chosen->votes;
        TellLine(m_game, *player.character, FromUtf8("你投给了") + chosen->name);
    }

    void ServeTraining() {
        m_game.InWorld(76, 75, [](Player& player, PacketReader) {
            PacketWriter drill{76, 76};
            drill.u8(0).u8(0);
            for (const int part : {3, 15, 12, 0, 3, 15, 18, 0}) drill.u8(part);
            // Five ranges that join without gaps: 1 to 20, 21 to 40, and so on up to 81 to 100.
            for (int row = 0; row < 5; ++row) drill.u16(20 * row + 1).u16(20 * row + 20);
            drill.u8(2);
            for (const int amount : {500, 2000, 9999, 10'000, 50'000}) drill.u32(amount);
            player.Send(drill);
        });
        m_game.InWorld(76, 77, [](Player& player, PacketReader) {
            // The exchange returns the old value, so the first request gets 78 and each later one
            // 79.
            player.Send({76, std::exchange(Of(player).drills, true) ? 79 : 78});
        });
        m_game.InWorld(76, 84, [](Player& player, PacketReader) {
            player.Send(PacketWriter{76, 85}.u8(0).u8(0));
        });
        // Describes one room. Room 10, for example, gives 10 % 8 = 2, then its members (5 at the
        // start), 11000 and 10. Numbers from 12 on get no answer.
        m_game.InWorld(76, 86, [this](Player& player, PacketReader in) {
            const int room = in.u8();
            if (room >= static_cast<int>(m_members.size())) return;
            player.Send(PacketWriter{76, 87}
                            .u8(0)
                            .u8(room % 8)
                            .u16(At(m_members, room))
                            .u32(1000 * (room + 1))
                            .u8(room));
        });
        // Lets a hero join one room, and answers 89 for success or 90 for a refusal. Rooms 1 and 7
        // start with 10 members and so refuse everybody. Nothing resets the hero's room, so a
        // second request is refused too.
        m_game.InWorld(76, 88, [this](Player& player, PacketReader in) {
            constexpr int most = 10;
            const int room = in.u8();
            // The range is checked first, so that the member count is read only for a room that
            // exists.
            const bool free = room < static_cast<int>(m_members.size()) && Of(player).room < 0 &&
                              At(m_members, room) < most;
            // Remembers the room and counts the new member in one step, so the two can't disagree.
            // Joining room 0 first raises it from 3 to 4.
            if (free) ++At(m_members, Of(player).room = room);
            player.Send({76, free ? 89 : 90});
        });
    }

    void ServeEvents() {
        m_game.InWorld(76, 40, [](Player& player, PacketReader) { TellNews(player); });
        // The counterpart of request 91 below: the leader gets an answer only here, and the other
        // members only there.
        m_game.InWorld(76, 19, [this](Player& player, PacketReader) {
            if (Leads(player)) TellPlans(player);
        });
        m_game.InWorld(76, 91, [this](Player& player, PacketReader) {
            if (Leads(player)) return; // the leader plans events instead
            player.Send({76, 92});
            // One packet for each text, between the 92 that opens the list and the 94 that ends
            // it.
            for (const auto& text : m_announced.at(player.character->look))
                player.Send(PacketWriter{76, 93}.u8(0).chars(text, 80));
            player.Send({76, 94});
        });
        for (const int schedule : {30, 50})
            m_game.InWorld(76, schedule, [](Player& player, PacketReader) { player.Send({76, 34}); });
        for (const int plan : {32, 33})
            m_game.InWorld(76, plan, [this](Player& player, PacketReader) {
                // The planner gets this answer before the notice that goes to the whole side.
                player.Send({76, 36});
                Announce(*player.character);
            });
        m_game.InWorld(76, 73, [](Player& player, PacketReader) { player.Send({76, 74}); });
        m_game.InWorld(76, 82, [](Player& player, PacketReader) { player.Send({76, 83}); });
        // Only the server can open these two pages.
        for (const auto& [word, page] : {std::pair{"/drill", 71}, {"/rooms", 81}})
            LocalsOf(m_game).OnWish(word, [page](Local&, Player& player) {
                // Both are sent without asking Leads, so the chat words work for heroes who don't
                // lead.
                TellNews(player);
                TellPlans(player);
                player.Send({76, page});
            });
    }
    static void TellNews(Player& player) {
        player.Send(PacketWriter{76, 41}.u8(0).chars(FromUtf8("今晚在村口喝酒，门派争胜随后开始。"), 80));
    }
    static void TellPlans(Player& player) {
        const auto& hero = *player.character;
        player.Send(PacketWriter{76, 20}.u32(hero.look).name(hero.name).u8(0).u32(12'345'678).u16(0));
    }

    // Tells the whole union. For a minute the scores of the guilds are shown.
    void Announce(const Character& leader) {
        const auto text = leader.name + FromUtf8("定下了新的联盟活动！");
        // Keeps up to 20 texts for request 91. After that the notice still goes out but isn't
        // stored. Side 0 starts with two texts and has room for 18 more.
        if (auto& all = m_announced.at(leader.look); all.size() < 20) all.push_back(text);
        PacketWriter notice{76, 60};
        // The text comes last and without a closing zero, because the span covers only the
        // characters of the string.
        notice.u32(leader.id).u8(0).name(leader.name).bytes(std::as_bytes(std::span{text}));
        PacketWriter contest{76, 64};
        // The guilds of the first two candidates, whichever side the leader is on, with 7 and 4
        // points. The 60 matches the timer below, and two empty entries fill up the list.
        contest.chars(m_runners[0].guild, 13).u16(7).u32(60);
        contest.chars(m_runners[1].guild, 13).u16(4).chars("", 13).u16(0).chars("", 13).u16(0);
        for (auto* player : Members(leader.look)) {
            player->Send(notice);
            player->Send(contest);
        }
        // Captures the side by value, because the leader may be gone after a minute. Members are
        // looked up again then, so the packet reaches those who are present at that time.
        m_game.loop.After(60s, [this, side = leader.look] {
            for (auto* player : Members(side)) player->Send({76, 65});
        });
    }

    // Filters its own copy of the list, so the game's list of players stays as it is.
    std::vector<Player*> Members(int side) const {
        auto all = m_game.players();
        std::erase_if(all, [side](const Player* one) { return one->character->look != side; });
        return all;
    }

    Game& m_game;
    // A deque, since adding at its end leaves the other elements in place. With a vector, the
    // pointers in Hero::choice would dangle after it grows.
    std::deque<Runner> m_runners;
    std::array<int, 12> m_members{3, 10, 0, 7, 1, 0, 2, 10, 0, 0, 5, 0}; // in each room
    // Indexed by a character's look. The at() calls throw for a look other than 0 or 1.
    std::array<std::vector<std::string>, 2> m_announced{
        {{FromUtf8("每月初一，联盟在演武场演练。"), FromUtf8("门派争胜的奖金由盟主决定。")},
         {FromUtf8("每月十五，大家在酒馆演练。")}}};
};

} // namespace

// Creating the book is enough, because its constructor registers the handlers.
void ServeUnions(Game& game) { game.Its<UnionBook>(game); }
