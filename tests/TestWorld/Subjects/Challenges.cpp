// The hero's challenges, and somebody at the fair who shows their list. Defeated beasts count.

#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

#include <algorithm>

namespace {

// Keeps each character's progress in the challenges and tells the client about it. When a player
// enters, the whole state goes out; afterwards a defeat that counts changes the character's
// ChallengeBook and sends just what has changed. Quarries ties this together: its rows say which
// beasts are wanted and how many, and a row's index is also the place of its count in the book.
constexpr int Main = 117, List = 56;

// clang-format off
const std::vector<TextGroup> Texts = {
    {1, {"已经完成了！"}}, // stands below the challenges that are done
    {2, {"初来乍到", "在青溪村住下来。"}},
    {3, {"初出茅庐", "打败三只灰狼。", "黑风林里到处都是。"}},
    {4, {"山贼克星", "打败山贼和他们的头目。"}},
    {5, {"泥里打滚", "在比武场打败泥怪和毒蟾。"}},
    {6, {"走遍天下", "去过所有的地方。"}},
    {7, {"腰缠万贯", "攒下一万金币。"}},
    {8, {"一身是胆", "进一次精英地宫，在里面打败一个对手，然后活着走出来，再回来告诉我里面是什么样子。"}},
    {9, {"天下第一", "完成别的所有挑战。"}},
};
// clang-format on

struct Quarry {
    std::uint32_t challenge;
    int beast, total; // the beast's number in the tables
};
// A challenge with several beasts has a row for each of them, as 4 and 5 do. The book's array
// takes its size from here.
constexpr Quarry Quarries[] = {{3, 26, 3}, {4, 5, 2}, {4, 6, 1}, {5, 22, 2}, {5, 23, 2}};

struct ChallengeBook {
    std::array<int, std::size(Quarries)> defeated{};
    std::uint32_t points = 10;

    // Every row of the challenge must be full: 4 needs defeated[1] at 2 and defeated[2] at 1. A
    // challenge without rows counts as done.
    bool IsDone(std::uint32_t challenge) const {
        for (std::size_t i = 0; i < std::size(Quarries); ++i)
            if (Quarries[i].challenge == challenge && defeated[i] < Quarries[i].total) return false;
        return true;
    }
};

void TellPoints(Player& player) {
    player.Send(PacketWriter{Main, 3}.u32(player.character->Its<ChallengeBook>().points).u32(90));
}

void TellCount(Player& player, std::size_t quarry) {
    const auto& [challenge, beast, total] = Quarries[quarry];
    const int count = player.character->Its<ChallengeBook>().defeated[quarry];
    player.Send(PacketWriter{Main, 5}.u32(challenge).u8(0).u16(beast).u16(0).u16(count).u16(total));
}

void Introduce(Player& player) {
    enum Type { Points = 1, Steps, Others };
    const auto& book = player.character->Its<ChallengeBook>();
    player.Send(PacketWriter{Main, 6}.u8(0));
    player.Send(PacketWriter{Main, 4}.u32(2));
    // This goes by rows: a done challenge with two beasts is told twice, and an open one sends its
    // full rows too.
    for (std::size_t i = 0; i < std::size(Quarries); ++i)
        if (book.IsDone(Quarries[i].challenge))
            player.Send(PacketWriter{Main, 4}.u32(Quarries[i].challenge));
        else
            TellCount(player, i);
    const auto tell = [&player](std::uint32_t challenge, Type type, int first, int second) {
        player.Send(PacketWriter{Main, 5}.u32(challenge).u8(type).u16(first).u16(second).u16(0).u16(0));
    };
    // Fixed numbers, the same for every player. The types start at 1 because TellCount sends 0 in
    // that byte.
    tell(6, Steps, 2, 7);
    tell(7, Points, 1200, 10'000);
    tell(9, Others, 1, 7);
    TellPoints(player);
    player.Send({Main, 2});
}

} // namespace

Subject Challenges() {
    return {
        .ground = Corner::Fair,
        .people = {{.looks = {952, 952, Art::Dweller::Elder, "挑战长老"},
                    .at = {{3, 21}},
                    .greeting = "年轻人，还有很多事情等着你去做。",
                    .errands = {{8'771, "看看我的挑战",
                                 [](Game&, Player& player) { OpenWindow(player, List, 1); }}}}},
        .texts = {{407, {"你完成了挑战：%s！"}, 2}},
        .write = [](const DataFolder& folder) { WriteTextTable(folder, "data\\ext\\misc_07.dat", Texts); },
        .serve =
            [](Game& game) {
                game.entered.push_back(Introduce);
                game.defeated.push_back([&game](Player& player, const Being& being) {
                    auto& book = player.character->Its<ChallengeBook>();
                    const int number = InhabitantOf(game, being);
                    for (std::size_t i = 0; i < std::size(Quarries); ++i) {
                        const auto& [challenge, beast, total] = Quarries[i];
                        // Full rows are passed over, so a count stops at its total and the points
                        // for a challenge come just once.
                        if (beast != number || book.defeated[i] >= total) continue;
                        ++book.defeated[i];
                        TellCount(player, i);
                        // After two of beast 5, challenge 4 still waits for beast 6; that one then
                        // takes the points from 10 to 20.
                        if (!book.IsDone(challenge)) continue;
                        book.points += 10;
                        player.Send(PacketWriter{Main, 4}.u32(challenge));
                        TellPoints(player);
                    }
                });
            }};
}
