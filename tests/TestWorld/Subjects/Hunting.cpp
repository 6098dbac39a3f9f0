// What a hunt yields: coins and a ware, which fall to the ground, and the elder's reward for a bandits' token. And
// dummies on the duelling ground, for those who want to try their skills first.

#include "Support/Format.h"
#include "Support/TextCode.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

#include <algorithm>

namespace {

// Decides what a fallen being leaves on the ground and pays coins for a token. The server's hook
// for defeats leads to a table search by inhabitant, and the row found gives the coins and one
// ware to lay down. One of these wares is the token that the elder's errand takes back for a
// reward. The subject also sets up the elder and the motionless dummies.
struct Prey {
    int inhabitant;
    std::uint32_t ware;
    int coins;
};
// The search takes the first match, so a second row for the same inhabitant would have no effect.
// Inhabitant 6 leaves 120 coins and ware 40011, the one TakeToken asks for, so the two numbers
// must change together.
constexpr Prey Preys[] = {
    {26, 40001, 6},  {2, 40003, 8},  {3, 40004, 4},  {4, 40005, 30},  {5, 31002, 25},
    {6, 40011, 120}, {7, 40008, 15}, {9, 40008, 10}, {20, 40010, 9},  {21, 40002, 20},
    {22, 30004, 5},  {23, 30006, 3}, {24, 30006, 5}, {25, 40009, 12},
};

void Yield(Game& game, const Being& fallen) {
    const auto prey = std::ranges::find(Preys, InhabitantOf(game, fallen), &Prey::inhabitant);
    // Inhabitants without a row, such as 8, leave nothing.
    if (prey == std::end(Preys)) return;
    // Not where the beast stood: it returns there, and would hide them.
    const auto drop = [&](std::uint32_t ware, int amount, Point aside) {
        Spot at = fallen.place;
        at.cell = at.cell + aside;
        // From a fall at 10, 10 the coins go to 10, 12 and the ware to 11, 11. If the ground has
        // no room there, that piece lies where the being fell.
        LayDown(game, ware, amount, game.ground.HasRoom(at.zone, at.cell) ? at : fallen.place);
    };
    drop(CoinWare, prey->coins, {0, 2});
    drop(prey->ware, 1, {1, 1});
}

void TakeToken(Game& game, Player& player) {
    constexpr std::uint32_t token = 40011;
    constexpr int reward = 300;
    Character& hero = *player.character;
    Belongings& books = BelongingsOf(game, hero);
    const Holding* held = books.FindLike(Holding::Inventory, {.ware = &FindWare(token)});
    player.Send({85, 122});
    if (!held) return TellLine(game, hero, FromUtf8("村长：打败山贼头目，把他的令牌带来。"));
    // One token is taken for each visit, and before the gold is added. The test above must stay
    // ahead of this line, which reads the holding's id.
    TellSpent(game, player, *books.Take(held->id, Holding::Inventory, 1));
    hero.Its<Wallet>().gold += reward;
    TellWallet(player);
    TellLine(game, hero, Sprintf(FromUtf8("村长：多谢侠士！这里是 %d 文赏钱。"), reward));
}

// The same single picture serves all five motions, so the dummy looks alike whatever it is doing.
Art::Figure Dummy() {
    const Art::Motion still{
        .directions = 1, .sequence = {0}, .pictures = {Art::DrawBuilding(Art::Building::Dummy)}};
    return {{-24, -70, 24, 6}, {still, still, still, still, still}};
}

} // namespace

Subject Hunting() {
    return {.people = {{.looks = {10, 10, Art::Dweller::Elder, "村长"},
                        .at = {{13, 32}},
                        .zone = 0,
                        .greeting = "欢迎来到青溪村。",
                        .errands = {{2201, "献上山贼令牌", TakeToken}},
                        .onMap = true},
                       {.looks = {29, 29, Art::Dweller::Trunk, "木人", 9},
                        .at = {{2, 57}, {2, 60}, {2, 63}},
                        .zone = 0,
                        .fights = Nature{.hit = 20'000, .strength = 0, .pause = 60'000, .worth = 0},
                        .draw = Dummy}},
            .tables = R"(
#item_proto
10001 铜钱 1 1 1 0 0 0 0 1 0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
)",
            .items = {{10001, {Art::ItemShape::Coins, 0xE3B660, 0}}},
            .serve = [](Game& game) {
                // The player who struck the blow is ignored: the yield is laid on the ground and
                // not put into anyone's belongings.
                game.defeated.push_back([&game](Player&, const Being& whom) { Yield(game, whom); });
            }};
}
