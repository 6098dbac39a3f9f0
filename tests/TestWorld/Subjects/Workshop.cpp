// Fishing, farming and digging: a hero who works gets the result after a while, unless he walks away.

#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Fights.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"
#include "TestWorld/Zones.h"

#include <algorithm>

using namespace std::chrono_literals;

namespace {

// The tool, the object and the result. Without an object the server starts the work when the hero stands
// still.
struct Trade {
    // Goes to the client in the orders. Three trades share type 2, so it doesn't identify a trade;
    // the tool and the object together do.
    int type;
    std::uint32_t tool;
    int thing;
    std::uint32_t finds;
};
constexpr Trade Trades[] = {
    {0, 24001, 0, 40004},    {1, 25001, 0, 31001},    {3, 27001, 0, 40010},    {2, 26001, 1568, 40006},
    {2, 26301, 1569, 40010}, {2, 26601, 1570, 42001}, {4, 28001, 1924, 40007}, {7, 28501, 1925, 43001},
};
// Sent with each order to go on working. The server doesn't wait itself: the next step comes when
// the client sends message 2.
constexpr int CheckTime = 2500; // in milliseconds

struct TradeWork {
    // Points into Trades, which lasts as long as the program, so nobody has to free it.
    const Trade* trade = nullptr; // the hero's current work; null: none
    Spot place;
    // tries counts the checks of the current work and starts anew in Begin; beats counts the runs
    // of LookAfter during work.
    int tries = 0, beats = 0;
    bool hasTools = false;
};

class Workers {
public:
    explicit Workers(Game& game) : m_game{game} {
        game.InWorld(143, 1, [this](Player& player, PacketReader in) {
            // Read in a statement of its own, as the order in which arguments of a call are
            // evaluated isn't fixed. The type is only sent back when the work is refused.
            const int type = in.u8();
            Begin(player, type, InhabitantNear(m_game, player, in.u32()));
        });
        game.InWorld(143, 2, [this](Player& player, PacketReader) { Check(player); });
        game.loop.Every(500ms, [this] { LookAfter(); });
    }

    // Does nothing for a hero without work, so callers needn't ask first. The exchange clears the
    // trade and still gives its type for the message.
    void End(Player& player) {
        auto& work = player.character->Its<TradeWork>();
        if (!work.trade) return;
        Pose(player, false);
        player.Send(PacketWriter{143, 3}.u8(std::exchange(work.trade, nullptr)->type));
    }

private:
    // The tool in the hero's hand decides.
    const Trade* FindTrade(Player& player, int thing) {
        constexpr int hand = 4;
        for (const Holding& what : BelongingsOf(m_game, *player.character).all())
            if (what.place == Holding::Worn && what.ware->slot() == hand)
                for (const Trade& trade : Trades)
                    if (trade.tool == what.ware->number && trade.thing == thing) return &trade;
        return nullptr;
    }

    void Begin(Player& player, int type, int thing) {
        auto& work = player.character->Its<TradeWork>();
        work.trade = FindTrade(player, thing);
        // Remembered here so that LookAfter compares with the place where the work began and not
        // with an older one.
        work.place = player.character->place;
        work.tries = 0;
        if (!work.trade) return player.Send(PacketWriter{143, 1}.u8(type).u8(0).u32(0));
        player.Send(PacketWriter{143, 1}.u8(work.trade->type).u8(1).u32(CheckTime));
        Pose(player, true);
    }

    void Pose(Player& player, bool works) {
        const PacketWriter pose = PacketWriter{212, 25}.u32(player.character->id).u8(works);
        player.Send(pose);
        m_game.Tell(*player.character, pose);
    }

    void Check(Player& player) {
        constexpr int patience = 3;
        auto& work = player.character->Its<TradeWork>();
        if (!work.trade) return;
        // Each of the first two checks goes on if Below(2) gives 0; the third always finds
        // something, since the count ends the condition before chance is asked.
        if (++work.tries < patience && m_game.chance.Below(2) == 0)
            return player.Send(PacketWriter{143, 1}.u8(work.trade->type).u8(1).u32(CheckTime));
        // Fetched before End, which clears the trade.
        const Ware& found = FindWare(work.trade->finds);
        HandOver(m_game, player, found);
        TellGain(m_game, *player.character, found, 1);
        End(player);
    }

    // Work ends when the hero walks or dies. It begins when the hero stands still with a rod or a hoe.
    void LookAfter() {
        for (auto* player : m_game.players()) {
            Character& hero = *player->character;
            auto& work = hero.Its<TradeWork>();
            // Compares with the place at the previous run, half a second ago, so a hero has to
            // stand for one run before work starts by itself.
            const bool stands = work.place.DistanceTo(hero.place) == 0;
            if (!stands || hero.fighter->dead()) End(*player);
            // Every third run, after 1.5 seconds of work, the pose is switched off and on again to
            // show another blow.
            if (work.trade && ++work.beats % 3 == 0) { // the client shows one blow for each order
                Pose(*player, false);
                Pose(*player, true);
            }
            work.place = hero.place;
            // Object 0 finds only the trades that need no object. After a find the next run starts
            // the work again if the hero hasn't moved.
            if (stands && !work.trade && hero.place.zone == GladeZone && FindTrade(*player, 0))
                Begin(*player, 0, 0);
        }
    }

    Game& m_game;
};

void GiveTools(Game& game, Player& player) {
    // The flag is set while it is read, so a second meeting gives no second set of tools.
    if (std::exchange(player.character->Its<TradeWork>().hasTools, true)) return;
    for (const Trade& trade : Trades)
        if (trade.tool != 24001) HandOver(game, player, FindWare(trade.tool));
}

// Rows for the five tools whose trades need an object. The numbers in the first column must agree
// with those in Trades.
constexpr std::string_view Tools = R"(#item_proto
26001 香草镰   2  5  1  0    4  0   0   30  0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
26301 灵芝铲   2  5  1  0    4  0   0   30  0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
26601 采花剪   2  5  1  0    4  0   0   30  0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
28001 矿镐     2  5  1  0    4  0   0   30  0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
28501 斧头     2  5  1  0    4  0   0   30  0 0 0 0 0 0 0 0 3 0 3 0 0 0 0 0 0 0
)";

} // namespace

void StopWork(Game& game, Player& player) { game.Its<Workers>(game).End(player); }

// The first number in the looks of an object is the thing in Trades: the rock 1924 is worked with
// tool 28001 and gives 40007.
Subject Workshop() {
    using enum Art::Dweller;
    // The objects in the glade have the numbers that the game expects.
    return {.ground = {GladeZone, {12, 38}},
            .people = {{.looks = {39, 39, Herbalist, "药农"},
                        .greeting = "要采药吗？药长在北边，工具我有。",
                        .saying = "工具在包裹（F10）里。到北边药圃，拖到武器上，再单击草药。",
                        .meet = GiveTools},
                       {.looks = {1924, 45, Rock, "矿石", 9}, .at = {{8, -4}, {9, -9}}},
                       {.looks = {1925, 46, Trunk, "枯木", 9}, .at = {{4, -2}}},
                       {.looks = {1568, 42, Herb, "香草", 9}, .at = {{-2, -23}, {0, -20}}},
                       {.looks = {1569, 43, Fungus, "灵芝", 9}, .at = {{3, -23}, {5, -20}}},
                       {.looks = {1570, 44, Flower, "百花", 9}, .at = {{8, -23}, {10, -20}}}},
            .tables = std::string{Tools},
            .serve = [](Game& game) { game.Its<Workers>(game); }};
}
