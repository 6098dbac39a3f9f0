// Tests the test world's servers from a player's point of view.

#include "TestWorld/Visitor.h"
#include "TestWorld/WritePictures.h"

#include <gmock/gmock.h>

using namespace std::chrono_literals;
using testing::ElementsAre;

class ServersTest : public testing::Test {
protected:
    // The characters of an account, as the client receives them.
    struct Slot {
        std::string name;
        int kind, hours;
        std::uint32_t id;
    };
    // Waits for the packet that lists the characters and reads its three entries of 29 bytes. The
    // id is at byte 17 of an entry, so tests that only need the first character's id get it with
    // skip(17).
    std::vector<Slot> Characters() {
        std::vector<Slot> slots;
        auto in = visitor.Hear(233, 0);
        for (auto entry : in.entries(3, 29)) {
            Slot slot;
            slot.name = entry.name();
            slot.kind = entry.at(14).u8();
            slot.id = entry.at(17).u32();
            slot.hours = entry.at(21).u8();
            slots.push_back(slot);
        }
        return slots;
    }
    std::vector<Slot> EnterSelection(std::string_view name) {
        visitor.LogIn(name, name);
        visitor.ChooseServer();
        return Characters();
    }
    // Sends a request and gives the sub of the next packet 15, which is how the server answers in
    // everything that concerns the second password.
    int Answer(const PacketWriter& question) {
        visitor.Say(question);
        return visitor.Hear(15).sub();
    }

    // The loop needs the clock, the servers need the loop, and the visitor needs both loop and
    // servers, so this order has to stay.
    ManualClock clock;
    ServerLoop loop{clock};
    Servers servers{loop, DrawnWorld(), {0, 0}};
    Visitor visitor{loop, servers.ports()};
};

// Fills all 32 places with one character, so a single letter is enough to tell passwords apart:
// below, 'a' is the first one, 'b' a wrong one and 'c' its successor.
static PacketWriter Digits(int sub, char digit) {
    return PacketWriter{15, sub}.chars(std::string(32, digit), 32);
}
static PacketWriter Start(std::uint32_t id) { return PacketWriter{2, 0}.u16(100).u16(100).u32(id); }

TEST_F(ServersTest, AccountsAreRefusedInEveryWay) {
    visitor.LogIn("first", "wrong");
    EXPECT_EQ(visitor.Hear(236).sub(), 0);
    std::vector<int> refusals;
    for (const auto& account : KnownAccounts())
        if (account.refusal != Welcome) {
            visitor.LogIn(account.name, account.name);
            refusals.push_back(visitor.Hear(236).sub());
        }
    // The numbers come in the order of KnownAccounts, so a new account with a refusal there needs
    // its number at the same position here.
    EXPECT_THAT(refusals, ElementsAre(236, 1, 2, 3, 4, 5, 8, 9, 10, 16, 17));

    // This visitor stays in the selection, so the account is in use when the twin tries to log in.
    EnterSelection("first");
    Visitor twin{loop, servers.ports()};
    twin.LogIn("first", "first");
    EXPECT_EQ(twin.Hear(236).sub(), 2);
}

TEST_F(ServersTest, TheNoticeComesInPiecesBeforeTheServers) {
    visitor.LogIn("first", "first");
    std::string notice;
    while (true) {
        // Sub 3 ends the notice and sub 2 ends a line. Pieces with another sub are continued by
        // the next one without a break.
        auto piece = visitor.Hear(34);
        if (piece.sub() == 3) break;
        notice += piece.rest();
        if (piece.sub() == 2) notice += "\n";
    }
    EXPECT_THAT(ToUtf8(notice), testing::StartsWith("欢迎来到青溪村！\n \n"));
    auto list = visitor.Hear(88, 0);
    int shown = 0;
    // The argument is evaluated before the call, so the count has already been read when entries
    // looks at the rest. A server with 255 in its last byte isn't counted as shown.
    for (auto server : list.entries(list.u8(), 5)) shown += server.skip(4).u8() != 255;
    EXPECT_EQ(shown, 12);

    for (int address : {2, 3, 4}) { // these servers are full, broken and closed
        visitor.Say(PacketWriter{89, 0}.u8(127).u8(0).u8(0).u8(address));
        EXPECT_EQ(visitor.Hear(201).sub(), address == 2 ? 202 : 203);
    }
}

TEST_F(ServersTest, CharactersAreMadeDeletedAndRestored) {
    EnterSelection("newcomer");
    const auto make = [](std::string_view name) {
        return PacketWriter{240, 0}.name(FromUtf8(name)).u8(1).u8(0).u8(3);
    };
    visitor.Say(make("青锋")); // this name is already taken
    visitor.Hear(243, 0);
    visitor.Say(make("晓月"));
    const auto id = visitor.Hear(244, 0).u32();
    visitor.Say(PacketWriter{242, 0}.u32(id));
    visitor.Hear(245, 0);

    const auto slot = EnterSelection("newcomer")[0];
    EXPECT_EQ(ToUtf8(slot.name), "晓月");
    EXPECT_EQ(slot.id, id);
    // A deleted character is still listed, with 4 added to its kind: 3 becomes 7. After it has
    // been restored, the plain 3 is expected again.
    EXPECT_EQ(slot.kind, 3 + 4);
    EXPECT_EQ(slot.hours, 168); // one hour more is encoded in the character's kind
    visitor.Say(PacketWriter{241, 2}.u32(id));
    visitor.Hear(241, 3);
    EXPECT_EQ(EnterSelection("newcomer")[0].kind, 3);
}

TEST_F(ServersTest, AGuildsLeaderCantBeDeleted) {
    const auto characters = EnterSelection("veteran");
    visitor.Say(PacketWriter{242, 0}.u32(characters[0].id));
    visitor.Hear(241, 1);
}

TEST_F(ServersTest, ASecondPasswordGuardsTheCharacters) {
    EnterSelection("newcomer");
    visitor.Say(PacketWriter{240, 0}.name("Mei").u8(0).u8(0).u8(0));
    const auto id = visitor.Hear(244, 0).u32();
    EXPECT_EQ(Answer(Start(id)), 1); // the server asks for a new password
    EXPECT_EQ(Answer(Digits(2, 'a')), 3);
    EXPECT_EQ(Answer(Start(id)), 9);

    // Four wrong attempts are each refused with 11, and the server goes on asking. The fifth,
    // after the loop, brings the lock.
    for (int tries = 1; tries < 5; ++tries) {
        EXPECT_EQ(Answer(Digits(10, 'b')), 11);
        EXPECT_EQ(Answer(Start(id)), 9);
    }
    visitor.Say(Digits(10, 'b'));
    EXPECT_EQ(visitor.Hear(15, 8).skip(1).u8(), 20);
    // While the lock lasts, even the right password gets an 8, and so does the attempt to delete
    // the character.
    EXPECT_EQ(Answer(Digits(10, 'a')), 8);
    EXPECT_EQ(Answer(PacketWriter{242, 0}.u32(id)), 8);

    // These are the 20 seconds that the lock has announced. After them the server asks for the
    // password again.
    clock.Advance(20'000);
    EXPECT_EQ(Answer(Start(id)), 9);
    EXPECT_EQ(Answer(Digits(6, 'c')), 7); // the old password is needed first
    EXPECT_EQ(Answer(Digits(4, 'a')), 5);
    // The answer is 7 as before, so it doesn't show by itself that the password has changed. The
    // deletion at the end does, as it is confirmed with 'c'.
    EXPECT_EQ(Answer(Digits(6, 'c')), 7);
    EXPECT_EQ(Answer(PacketWriter{242, 0}.u32(id)), 12);
    visitor.Say(Digits(13, 'c'));
    visitor.Hear(245, 0);
}

TEST_F(ServersTest, AWrongTicketIsRefused) {
    visitor.LogIn("first", "first");
    visitor.Hear(88, 0);
    visitor.Call(NetType::Game);
    visitor.Say(PacketWriter{231, 0}.upTo(21));
    // The packet holds nothing but filling, and the server has to close the connection instead of
    // answering with characters.
    EXPECT_TRUE(visitor.HangsUp());
}

TEST_F(ServersTest, TheWorldOpensInItsOrder) {
    visitor.LogIn("first", "first");
    visitor.ChooseServer();
    visitor.Say(Start(visitor.Hear(233, 0).skip(17).u32()));
    const auto self = visitor.Hear(210, 0).u32();
    visitor.Hear(212, 32);
    visitor.Say({212, 33});
    visitor.Hear(212, 34);
    visitor.Say({212, 35});
    // The first character that comes into view has to be the player's own, with the id that packet
    // 210 has told.
    EXPECT_EQ(visitor.Hear(4, 0).skip(4).u32(), self);
    visitor.Hear(12, 0);
    visitor.Hear(123, 0);
    visitor.Hear(5, 0); // a packet that lists who is there
}

TEST_F(ServersTest, PlayersMeetWalkTalkAndPart) {
    Visitor other{loop, servers.ports()};
    visitor.EnterWorld("first");
    other.EnterWorld("second");
    // The server's own players are there, too.
    while (visitor.Hear(4, 0).skip(4).u32() != other.id) {
    }
    while (other.Hear(4, 0).skip(4).u32() != visitor.id) {
    }

    const Point start = other.cell, next = start + Point{1, 0};
    other.Walk(next, 2);
    auto step = visitor.Hear(11, 0);
    EXPECT_EQ(step.u16(), next.x);
    EXPECT_EQ(step.skip(2).u32(), other.id);
    other.Walk(start + Point{5, 0}, 2); // a step can't be longer than one cell
    other.Walk(start + Point{6, 0}, 2); // this step was on its way when the server sent the hero back
    int taken = 0;
    // Packet 4 shows that the hero is back in the world. The flag doesn't leave the inner loop, so
    // a second packet 12 in the same batch would still be counted. Just one is right: the step
    // that was already on its way must not send the hero back again.
    for (bool sees = false; !sees;)
        for (const auto& packet : other.HearAll()) {
            taken += packet.key().main == 12;
            sees |= packet.key().main == 4;
        }
    EXPECT_EQ(taken, 1);
    EXPECT_EQ(other.cell, next);

    visitor.Say(PacketWriter{100, 0}.chars("hello", 5));
    // What is said reaches the speaker as well as the others.
    EXPECT_EQ(other.Hear(100, 1).at(22).rest(), "hello");
    EXPECT_EQ(visitor.Hear(100, 1).at(22).rest(), "hello");

    other.Say({199, 0});
    // The one who stays is told who has left, and the one who leaves gets the list of characters
    // again.
    EXPECT_EQ(visitor.Hear(3, 0).u32(), other.id);
    other.Hear(199, 0);
    other.Hear(233, 0);
}

TEST_F(ServersTest, ABadLineIsSlowAndHasGaps) {
    visitor.EnterWorld("first");
    // Asks something and advances the clock in steps of 5 ms until the answer is there, so the
    // time it gives can be up to one step late but not early.
    const auto answered = [&] { // when the answer has arrived
        visitor.Say({214, 1});
        while (true) {
            clock.Advance(5);
            for (const auto& packet : visitor.HearArrived())
                if (packet.key().main == 214) return clock.Now();
        }
    };
    loop.line = {.delay = 150ms};
    const auto asked = clock.Now();
    EXPECT_GE(answered(), asked + 150);

    // This replaces the whole line, so the delay of 150 ms no longer applies.
    loop.line = {.silence = 2s};
    clock.Advance(59'500 - clock.Now()); // the servers' minute ends at 61'000
    // The question is asked at 59'500, in the silence at the end of that minute, so its answer
    // takes at least 1'500 ms.
    EXPECT_GE(answered(), 61'000u);
}

TEST_F(ServersTest, PeopleOfferWhatTheyCanDo) {
    constexpr int master = 38;
    visitor.EnterWorld("first");
    std::uint32_t id = 0;
    while (id == 0) {
        auto who = visitor.Hear(5, 0);
        const auto number = who.u32();
        if (who.u16() == master) id = number;
    }
    visitor.Say(PacketWriter{85, 2}.u32(id));
    // The first errand on offer is kept for the choice that follows, and {85, 102} is awaited
    // before choosing.
    const auto errand = visitor.Hear(85, 101).u32();
    visitor.Hear(85, 102);
    visitor.Say(PacketWriter{85, 3}.u32(errand));
    auto window = visitor.Hear(175, 2);
    EXPECT_EQ(window.u16(), 28); // the window with the rankings
    EXPECT_EQ(window.u16(), 3);
}

// For each character a client is first told that it appears, then that it moves to a neighbouring cell, and
// finally that it leaves.
TEST_F(ServersTest, InhabitantsLiveOnWithoutLeaps) {
    visitor.EnterWorld("first");
    std::map<std::uint32_t, Point> seen;
    int steps = 0, deaths = 0, greetings = 0;
    const auto place = [](PacketReader& in) {
        const int x = in.u16();
        return Point{x, in.u16()};
    };
    // 4000 frames of 100 ms are 400 seconds, which gives enough steps, deaths and greetings for
    // the counts at the end.
    for (int frame = 0; frame < 4000; ++frame) {
        clock.Advance(100);
        if (frame % 3 == 0) visitor.WalkToDuels(); // where some die
        for (const auto& packet : visitor.HearAll()) {
            PacketReader in{packet};
            const auto id = in.u32();
            if (in.main() == 5) {
                EXPECT_FALSE(seen.contains(id));
                seen[id] = place(in.at(13));
            } else if (in.main() == 91) {
                // This has to stop the test, because seen[id] would otherwise add an unknown
                // character at a default cell and measure the step from there.
                ASSERT_TRUE(seen.contains(id));
                // The cell follows the id: at counts from the packet's head, so the id is at 6 and
                // the cell at 10.
                const Point way = place(in.at(10)) - seen[id];
                // The larger of the two distances counts, so a diagonal step is still one cell.
                EXPECT_LE(std::max(std::abs(way.x), std::abs(way.y)), 1);
                seen[id] = seen[id] + way;
                ++steps;
            } else if (in.main() == 36 || in.main() == 162) {
                // Erasing gives 1 only if the character was known. A death removes it at once, so
                // a later 162 for the same id would fail here, unless it had appeared again in
                // between.
                EXPECT_EQ(seen.erase(id), 1u);
                deaths += in.main() == 36;
            }
            greetings += in.main() == 100;
        }
    }
    EXPECT_GT(steps, 500);
    EXPECT_GT(deaths, 3);
    EXPECT_GT(greetings, 1);
}
