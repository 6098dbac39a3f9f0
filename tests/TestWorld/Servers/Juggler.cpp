// A juggler on the market, who shows effects: lights around him, and a growing glow below his feet.

#include "Support/At.h"
#include "Support/TextCode.h"
#include "TestWorld/Servers/Subjects.h"

using namespace std::chrono_literals;

namespace {

struct Juggler : Native {
    static constexpr int Looks = 16; // looks like a woman of the village

    Juggler() {
        id = 4900;
        place = {.zone = 0, .cell = {15, 44}};
    }
    std::uint32_t RecordId() const override { return id | 0x40000000; }
    PacketWriter Appears() const override { return AppearsAs(Looks, Person, FromUtf8("杂耍艺人")); }
};

struct Show {
    Game& game;
    Juggler juggler{};
    int trick = 0;
    int power = 0;

    explicit Show(Game& itsGame) : game{itsGame} {
        juggler.place = game.RoomNear(juggler.place);
        if (!game.ground.HasRoom(juggler.place.zone, juggler.place.cell)) return;
        game.Enter(juggler);
        Next();
    }

    void Next() {
        // The effects of quests, each with the phase in which it is shown.
        constexpr int tricks[][2] = {{1, 0},  {2, 0},  {4, 0},  {12, 0}, {14, 3}, {5, 0},  {16, 0},
                                     {19, 0}, {20, 3}, {23, 3}, {31, 3}, {26, 0}, {34, 3}, {6, 0}};
        const auto [code, phase] = At(tricks, trick);
        game.Tell(juggler, PacketWriter{85, 116}.u32(juggler.RecordId()).u16(code).u16(phase));
        trick = (trick + 1) % static_cast<int>(std::size(tricks));
        if (trick % 3 == 0) {
            power = (power + 3) % 17;
            game.Tell(juggler, PacketWriter{6, 0}.u32(juggler.RecordId()).u32(0).u32(power).u32(1));
        }
        game.loop.After(2s, [this] { Next(); });
    }
};

} // namespace

void ServeJuggler(Game& game) { game.Its<Show>(game); }
