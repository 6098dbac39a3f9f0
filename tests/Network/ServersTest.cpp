// The test world's servers, as somebody meets them who plays there.

#include "TestWorld/Visitor.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

class ServersTest : public testing::Test {
protected:
    // An account's three characters, as the client is told.
    struct Slot {
        std::string name;
        int kind, hours;
        std::uint32_t id;
    };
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
    int Answer(const PacketWriter& question) {
        visitor.Say(question);
        return visitor.Hear(15).sub();
    }

    TemporaryFolder world;
    ManualClock clock;
    ServerLoop loop{clock};
    Servers servers{loop, world.path(), {0, 0}};
    Visitor visitor{loop, servers.ports()};
};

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
    EXPECT_THAT(refusals, ElementsAre(236, 1, 2, 3, 4, 5, 8, 9, 10, 16, 17));

    EnterSelection("first");
    Visitor twin{loop, servers.ports()};
    twin.LogIn("first", "first");
    EXPECT_EQ(twin.Hear(236).sub(), 2);
}

TEST_F(ServersTest, TheNoticeComesInPiecesBeforeTheServers) {
    visitor.LogIn("first", "first");
    std::string notice;
    while (true) {
        auto piece = visitor.Hear(34);
        if (piece.sub() == 3) break;
        notice += piece.rest();
        if (piece.sub() == 2) notice += "\n";
    }
    EXPECT_THAT(ToUtf8(notice), testing::StartsWith("欢迎来到青溪村！\n \n"));
    auto list = visitor.Hear(88, 0);
    int shown = 0;
    for (auto server : list.entries(list.u8(), 5)) shown += server.skip(4).u8() != 255;
    EXPECT_EQ(shown, 12);

    for (int address : {2, 3, 4}) { // full, broken, closed
        visitor.Say(PacketWriter{89, 0}.u8(127).u8(0).u8(0).u8(address));
        EXPECT_EQ(visitor.Hear(201).sub(), address == 2 ? 202 : 203);
    }
}

TEST_F(ServersTest, CharactersAreMadeDeletedAndRestored) {
    EnterSelection("newcomer");
    const auto make = [](std::string_view name) {
        return PacketWriter{240, 0}.name(FromUtf8(name)).u8(1).u8(0).u8(3);
    };
    visitor.Say(make("青锋")); // somebody else's name
    visitor.Hear(243, 0);
    visitor.Say(make("晓月"));
    const auto id = visitor.Hear(244, 0).u32();
    visitor.Say(PacketWriter{242, 0}.u32(id));
    visitor.Hear(245, 0);

    const auto slot = EnterSelection("newcomer")[0];
    EXPECT_EQ(ToUtf8(slot.name), "晓月");
    EXPECT_EQ(slot.id, id);
    EXPECT_EQ(slot.kind, 3 + 4);
    EXPECT_EQ(slot.hours, 168); // and one for the kind
    visitor.Say(PacketWriter{241, 2}.u32(id));
    visitor.Hear(241, 3);
    EXPECT_EQ(EnterSelection("newcomer")[0].kind, 3);
}

TEST_F(ServersTest, WhoHeadsAGuildStays) {
    const auto characters = EnterSelection("veteran");
    visitor.Say(PacketWriter{242, 0}.u32(characters[0].id));
    visitor.Hear(241, 1);
}

TEST_F(ServersTest, ASecondPasswordGuardsTheCharacters) {
    EnterSelection("newcomer");
    visitor.Say(PacketWriter{240, 0}.name("Mei").u8(0).u8(0).u8(0));
    const auto id = visitor.Hear(244, 0).u32();
    EXPECT_EQ(Answer(Start(id)), 1); // asks for a first one
    EXPECT_EQ(Answer(Digits(2, 'a')), 3);
    EXPECT_EQ(Answer(Start(id)), 9);

    for (int tries = 1; tries < 5; ++tries) {
        EXPECT_EQ(Answer(Digits(10, 'b')), 11);
        EXPECT_EQ(Answer(Start(id)), 9);
    }
    visitor.Say(Digits(10, 'b'));
    EXPECT_EQ(visitor.Hear(15, 8).skip(1).u8(), 20);
    EXPECT_EQ(Answer(Digits(10, 'a')), 8);
    EXPECT_EQ(Answer(PacketWriter{242, 0}.u32(id)), 8);

    clock.Advance(20'000);
    EXPECT_EQ(Answer(Start(id)), 9);
    EXPECT_EQ(Answer(Digits(6, 'c')), 7); // not without the old one
    EXPECT_EQ(Answer(Digits(4, 'a')), 5);
    EXPECT_EQ(Answer(Digits(6, 'c')), 7);
    EXPECT_EQ(Answer(PacketWriter{242, 0}.u32(id)), 12);
    visitor.Say(Digits(13, 'c'));
    visitor.Hear(245, 0);
}

TEST_F(ServersTest, AFalseTicketIsNoTicket) {
    visitor.LogIn("first", "first");
    visitor.Hear(88, 0);
    visitor.Call(NetType::Game);
    visitor.Say(PacketWriter{231, 0}.upTo(21));
    EXPECT_TRUE(visitor.HangsUp());
}
