/*
 * Drives the garden window through its cycle of request and answer, once for each of two gardens.
 * The NPC service chooses the garden, and that choice decides the byte in the room request.
 * Answers with bad values are reported back to the server, while a good one fills the room list.
 */
#include "Play/NpcServices.h"
#include "SecretGarden/CSecretGarden.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int Window = WindowId::CSecretGardenUI;

PacketWriter Rooms(int first, int level = 3) {
    PacketWriter rooms{226, 31};
    // Even rooms get the given number and odd ones -1, so eight of the fifteen are listed later.
    for (int room = 0; room < 15; ++room) rooms.u16(static_cast<unsigned>(room % 2 ? -1 : first));
    for (int room = 0; room < 15; ++room) rooms.u8(static_cast<unsigned>(level));
    return rooms;
}

TEST(SecretGardenTest, EachGardenShowsItsRooms) {
    TestGame game;
    CSecretGarden garden{game.tools};
    game.Start();
    const auto look = [&] {
        garden.SendRoomRequest();
        return game.server.Heard();
    };
    for (const auto& [which, asks] : {std::pair{0, 4}, {1, 3}}) {
        game.services.Serve(NpcService::SecretGarden, {.argument = which});
        EXPECT_THAT(look(), ElementsAre(PacketWriter{226, 30}.u8(asks)));
        EXPECT_THAT(look(), IsEmpty()) << "the answer is on its way";
        game.server.Says(Rooms(-2));
        game.server.Says(Rooms(1, 31));
        EXPECT_THAT(game.server.Heard(),
                    ElementsAre(PacketWriter{254, 7}.u8(226).u8(31), PacketWriter{254, 7}.u8(226).u8(31)));
        EXPECT_FALSE(garden.showsRooms());
        game.server.Says(Rooms(50));
        EXPECT_EQ(garden.rooms().size(), 8u);
        // Closing the window first makes the same valid answer have no effect.
        game.ui.windows.ShowWindow(0, Window);
        game.server.Says(Rooms(50));
        EXPECT_FALSE(garden.showsRooms()) << "nobody looks";
    }
}

} // namespace
