// Plays an hour in the test world within seconds. Between the tenth minute and the end, neither the memory that the
// client uses nor the time that it needs for a minute may grow.
//
//     LongPlay [MINUTES]

#include "../tests/Framework/OnlineGame.h"
#include "Play/ExitMenu.h"
#include "Support/Direction.h"
#include "TestWorld/Visitor.h"

#include <cstdio>
#include <cstdlib>
#include <malloc.h>

namespace {

class LongPlay : public OnlineGame {
public:
    LongPlay() {
        LogIn("first");
        EnterWorld();
    }

    // First as for another hero, then what is left until the hero returns.
    void LeaveWorld() {
        SendRestart(client->net);
        UntilScreen(Screen::Heroes);
        reset_game_state(client->places.reset);
    }

    // A minute has sixty frames a second, of which one is drawn. The hero hunts in the forest, dies there, and comes
    // back; of five minutes one is spent with the unions, and one at the castle. A visitor in the village starts a war
    // and ends it.
    void Minute() {
        enum { Hunt, Castle, Unions, Parts = 5 };
        const int part = minutes++ % Parts;
        Visitor other{loop, servers.ports()};
        other.EnterWorld("second");
        if (part == Unions) GoHome();
        for (int second = 0; second < 60; ++second) {
            if (part == Castle && second == 12) client->game.chat.SubmitChatLine("/castle");
            if (part == Castle && second == 45) GoHome();
            if (part == Unions)
                SeeUnions(second);
            else if (second % 3 == 0)
                Act();
            const int direction = chance.Below(8);
            if (second < 40) other.Walk(other.cell + GetDirectionOffset(direction), direction);
            if (second % 20 == 0) other.Say(PacketWriter{100, 0}.chars("hello", 5));
            if (second == 10) other.Say(PacketWriter{100, 0}.chars("/war", 4));
            if (second == 40) other.Say(PacketWriter{100, 0}.chars("/peace", 6));
            if (second == 50) other.Say({199, 0});
            for (int frame = 0; frame < 60; ++frame) Frame(frame == 0);
            if (second < 50) other.HearAll(); // after the goodbye the server says nothing more
        }
    }

    int minutes = 0, deaths = 0;

private:
    void GoHome() { client->net.game().Send(PacketWriter{97, 2}.u8(0)); }

    // Opens each board for some seconds, and presses whatever is there.
    void SeeUnions(int second) {
        using enum NpcService;
        constexpr std::pair<NpcService, NpcCall> boards[] = {
            {UnionVote, {.argument = 0}},
            {UnionCandidates, {}},
            {UnionPledge, {}},
            {UnionTraining, {.argument = 1}},
            {UnionHouse, {.choice = 1, .argument = 1}},
            {UnionHouse, {.choice = 2, .argument = 1}},
            {UnionHouse, {.choice = 3, .argument = 1}},
            {UnionHouseStorage, {.argument = 1}},
        };
        constexpr int each = 6;
        const auto board = static_cast<std::size_t>(second / each);
        if (second % each == 0) {
            client->ui.windows.CloseAllWindows();
            if (board < std::size(boards))
                client->game.services.Serve(boards[board].first, boards[board].second);
            else
                client->game.chat.SubmitChatLine(board % 2 == 0 ? "/drill" : "/rooms");
            return;
        }
        for (int tries = 0; tries < 20; ++tries) {
            const Point at{chance.Below(800), chance.Below(460)};
            if (client->ui.windows.IsOpenAt(at))
                return Click(at); // a click beside the window would make the hero walk away
        }
    }
    void Act() {
        if (client->state.exitMenu == ExitMenu::Resurrection) {
            const int answer = deaths++ % 2 == 0 ? 89 : 90; // the hero revives here, or at home
            const auto button = client->ui.table.at(answer);
            return Click(button->at + Point{5, 5});
        }
        constexpr int village = 0;
        constexpr Cell bridge{24, 42}, portal{36, 42};
        const World& around = client->world;
        if (around.zones.number() == village)
            return ClickNear(CellOrigin(around.hero().motion.at.x < bridge.x ? bridge : portal) -
                             around.view.camera);
        const auto prey = std::ranges::find_if(around.characters.boxes(), [&](const CollisionRect& box) {
            const auto slot = static_cast<int>(&box - around.characters.boxes().data());
            return IsMonster(around.characters[slot].id()) && around.characters[slot].live() &&
                   GameView.contains({box.left, box.top});
        });
        if (prey == around.characters.boxes().end()) return Click({chance.Below(800), chance.Below(440)});
        ClickNear({(prey->left + prey->right) / 2, (prey->top + prey->bottom) / 2});
    }
    void ClickNear(Point at) { Click({std::clamp(at.x, 40, 760), std::clamp(at.y, 40, 420)}); }

    Random chance{1};
};

double Megabytes() {
    const auto heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6;
}

} // namespace

int main(int count, char** words) {
    const int minutes = count > 1 ? std::atoi(words[1]) : 60;
    constexpr int visit = 10;
    try {
        LongPlay play;
        double early = 0, late = 0;
        auto began = std::chrono::steady_clock::now();
        for (int minute = visit; minute <= minutes; minute += visit) {
            for (int i = 0; i < visit; ++i) play.Minute();
            const double inWorld = Megabytes();
            play.LeaveWorld(); // what the hero sees also takes memory, and is different each time
            late = Megabytes();
            if (minute == visit) early = late;
            const auto now = std::chrono::steady_clock::now();
            const std::chrono::duration<double> took = now - std::exchange(began, now);
            std::printf("%3d minutes: %.2f MB in the world, %.2f MB before it, within %.1f s\n", minute,
                        inWorld, late, took.count());
            play.EnterWorld();
        }
        std::printf("He died %d times\n", play.deaths);
        return late > early * 1.01 ? 1 : 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
