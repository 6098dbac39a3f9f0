// The heroes' meridians. Each step needs two items, and the third group needs a higher level.

#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Subjects.h"

namespace {

constexpr std::uint32_t Scroll = 42306, Pearl = 42304, Needle = 42305;
enum Result { Done = 1, WrongCondition = -10, NoItem = -11 };

struct MeridianSteps {
    // A pair that isn't there yet is added with 0 by the index operator, so no setup is needed for
    // a new hero.
    std::map<std::pair<int, int>, int> of; // finished steps, by group and index
    bool hasScroll = false;
};

// Step 1 needs level 11, and step 5 needs level 19.
int LevelFor(int step) { return 9 + 2 * step; }

void Tell(Player& player, int group, int index) {
    enum Condition { Level = 1 };
    enum Effect { Health = 1, Mana, Defence };
    constexpr int run = 4; // number of a skill
    const int done = player.character->Its<MeridianSteps>().of[{group, index}];
    // Describes the step after the finished ones. With 2 steps done it sends level 15, then 30 and
    // 60 as the other two values that grow with the step.
    player.Send(PacketWriter{8, 2}
                    .u8(Done)
                    .u8(group)
                    .u8(index)
                    .u8(done)
                    .u8(Level)
                    .u16(LevelFor(done + 1))
                    .u16(10 * (done + 1))
                    .u16(index == 3 ? run : 0)
                    .u8(Health + group % 3)
                    .u16(20 * (done + 1))
                    .u8(index == 2 ? Defence : 0)
                    .u16(index == 2 ? 5 : 0));
}

int Try(Game& game, Player& player, int step) {
    // Checked before the items, so nothing is spent when the level is too low.
    if (player.character->level < LevelFor(step)) return WrongCondition;
    auto& books = BelongingsOf(game, *player.character);
    // Holds copies, because Take changes the belongings and must not do so while they are being
    // walked through.
    std::vector<Holding> needed;
    for (const Holding& what : books.all())
        if (what.place == Holding::Inventory && (what.ware->number == Pearl || what.ware->number == Needle))
            needed.push_back(what);
    if (needed.size() < 2) return NoItem;
    for (const Holding& what : needed) TellSpent(game, player, *books.Take(what.id, Holding::Inventory, 1));
    return Done;
}

void Drill(Game& game, Player& player, PacketReader in) {
    const int group = in.u8(), index = in.u8(), step = in.u8();
    int& done = player.character->Its<MeridianSteps>().of[{group, index}];
    // Steps can only be done in order. With 2 finished, step 3 is tried, while 2 or 4 is refused
    // without spending anything. The count rises only after success.
    const int result = step == done + 1 ? Try(game, player, step) : WrongCondition;
    if (result == Done) done = step;
    player.Send(PacketWriter{8, 4}.u8(result).u8(group).u8(index).u8(step));
}

} // namespace

void GiveScroll(Game& game, Player& player) {
    // The exchange sets the mark and returns its old value, so each hero is given these things
    // just once.
    if (std::exchange(player.character->Its<MeridianSteps>().hasScroll, true)) return;
    for (const auto& [ware, amount] : {std::pair{Scroll, 1}, {Pearl, 4}, {Needle, 6}})
        HandOver(game, player, FindWare(ware), amount);
}

void ServeMeridians(Game& game) {
    game.InWorld(8, 1, [](Player& player, PacketReader in) {
        // Read before the call, because the order in which arguments are evaluated isn't fixed and
        // the group comes first in the packet.
        const int group = in.u8();
        Tell(player, group, in.u8());
    });
    game.InWorld(8, 3, [&game](Player& player, PacketReader in) { Drill(game, player, in); });
}
