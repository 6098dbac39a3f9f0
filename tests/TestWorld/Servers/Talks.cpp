// Conversations: the menus of people with the errands that the server handles, and travelling.

#include "Support/TextCode.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Servers/Wallet.h"
#include "TestWorld/Subject.h"
#include "TestWorld/Zones.h"

namespace {

// Errands for people who don't belong to a subject. Choosing one opens a window.
constexpr int Shop = 23, HunterClubs = 57, DragonBoard = 94, Anvil = 175, Trial = 186;
// A row offers one menu entry at one inhabitant. For the Shop window, mode is also the number of
// the shop whose goods are shown.
struct WindowErrand {
    int inhabitant;
    std::uint32_t code;
    const char* text;
    int mode;
    // Rows with mode 0 keep this default too, but they are meant for the guild and siege handlers,
    // which TakeErrand asks before it opens a window.
    int window = Shop;
};
constexpr int Smith = 11, TokenTrader = 37, GuildHerald = 50, Huntsman = 60, Herald = 61;
constexpr int Steward = 174; // the castles' steward
// clang-format off
constexpr WindowErrand Errands[] = {
    {Steward, 1801, "申请攻城", 0},
    {Steward, 1802, "城主名录", 0},
    {Steward, 1803, "立即开战", 0},
    {Steward, 1804, "前往云山城", 0},
    {Steward, 1805, "前往大营", 0},
    {Steward, 1806, "鸣金收兵", 0},
    {TokenTrader, 1701, "招待券", 17},
    {TokenTrader, 1702, "纪念币", 18},
    {TokenTrader, 1703, "木代币", 19},
    {TokenTrader, 1704, "火代币", 20},
    {TokenTrader, 1705, "土代币", 21},
    {TokenTrader, 1706, "金代币", 22},
    {TokenTrader, 1707, "水代币", 23},
    {GuildHerald, 1711, "建立门派", 0},
    {GuildHerald, 1712, "解散门派", 0},
    {GuildHerald, 1713, "门派商店", 0},
    {GuildHerald, 1714, "门派许可", 0},
    {GuildHerald, 1715, "召集成员", 0},
    {Smith, 1900, "装备进化", 1, Anvil},
    {Huntsman, 1901, "狩猎会", 1, HunterClubs},
    {Huntsman, 1902, "独自试炼", 1, Trial},
    {Herald, 1903, "龙之告示", 1, DragonBoard},
};
// clang-format on

struct Conversation {
    const Person* partner = nullptr; // the person whose menu was opened last
};

// The text is converted from UTF-8 and written as a field of 20.
void Offer(Player& player, std::uint32_t code, std::string_view text) {
    player.Send(PacketWriter{85, 101}.u32(code).chars(FromUtf8(text), 20));
}

// Builds the menu from two sources: the errands of the Person, if there is one, and the rows of
// the table above. Packet 102 ends the menu, and it is sent even when nobody is near.
void Answer(Game& game, Player& player, std::uint32_t npc) {
    const int who = InhabitantNear(game, player, npc);
    // Stored before the test for 0, so every attempt to talk replaces the former partner, whose
    // errands TakeErrand would otherwise still search.
    const Person* person = player.character->Its<Conversation>().partner = FindPerson(who);
    if (who == 0) return player.Send({85, 102});
    SmallTalk(game, player, npc);
    if (who == TokenTrader) GiveTokens(game, player);
    if (person && person->meet) person->meet(game, player);
    if (person)
        for (const Errand& errand : person->errands) Offer(player, errand.code, errand.text);
    for (const auto& errand : Errands)
        if (errand.inhabitant == who) Offer(player, errand.code, errand.text);
    player.Send({85, 102});
}

// The partner's own errands come first, so they win if a code is also in the table. Code 1703 is
// found in the table: it opens window 23 in mode 19 and then shows the goods of shop 19. A code
// found in neither place is answered with 122.
void TakeErrand(Game& game, Player& player, std::uint32_t code) {
    if (const Person* partner = player.character->Its<Conversation>().partner)
        for (const Errand& errand : partner->errands)
            if (errand.code == code) return errand.run(game, player);
    const auto errand = std::ranges::find(Errands, code, &WindowErrand::code);
    if (errand == std::end(Errands)) return player.Send({85, 122});
    if (TakeGuildErrand(player, code) || TakeSiegeErrand(game, player, code)) return;
    // These two windows have functions of their own, so they return before the general OpenWindow.
    if (errand->window == Trial) return OpenTrial(game, player);
    if (errand->window == DragonBoard) return ShowDragonBoard(player);
    OpenWindow(player, errand->window, errand->mode);
    if (errand->window == Shop) ShowGoods(player, errand->inhabitant, errand->mode);
}

// Only zones that TestWays lists can be reached; for others, or with too little gold, nothing
// happens and nothing is paid.
void Travel(Game& game, Player& player, int zone) {
    constexpr std::uint64_t price = 500;
    auto& hero = *player.character;
    auto& wallet = hero.Its<Wallet>();
    const auto way = std::ranges::find(TestWays(), zone, &TestWay::to);
    if (way == TestWays().end()) return;
    // The way to zone 0 is free, so a hero without gold can always take it. Elsewhere 499 gold is
    // too little and 500 is just enough.
    const auto fee = zone == 0 ? 0 : price;
    if (wallet.gold < fee) return;
    wallet.gold -= fee;
    TellWallet(player);
    // The hero arrives at the spot the way names but keeps looking in the same direction.
    Bring(game, hero, {zone, way->arrival, hero.place.direction});
}

} // namespace

void OpenWindow(Player& player, int window, int mode) {
    player.Send(PacketWriter{175, 2}.u16(window).u16(mode));
}

void ServeTalks(Game& game) {
    game.InWorld(85, 1, [](Player&, PacketReader) {}); // the player has closed the menu
    game.InWorld(85, 2, [&game](Player& player, PacketReader in) { Answer(game, player, in.u32()); });
    game.InWorld(85, 3, [&game](Player& player, PacketReader in) { TakeErrand(game, player, in.u32()); });
    // The player wants a new name.
    game.InWorld(226, 1, [](Player& player, PacketReader) { player.Send({226, 2}); });
    game.InWorld(97, 2, [&game](Player& player, PacketReader in) { Travel(game, player, in.u8()); });
}
