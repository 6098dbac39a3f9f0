// An hour in the test world, played fast: what the client holds after ten minutes, it still holds after the
// hour, and no more.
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

    // As for another hero, and then whatever stays for his return.
    void LeaveWorld() {
        SendRestart(client->net);
        UntilScreen(Screen::Heroes);
        reset_game_state(client->places.reset);
    }

    // Sixty frames a second, of which the player sees one. He hunts in the forest, dies there, and comes back;
    // and somebody visits the village, where he begins a war and ends it.
    void Minute() {
        Visitor other{loop, servers.ports()};
        other.EnterWorld("second");
        for (int second = 0; second < 60; ++second) {
            if (second % 3 == 0) Act();
            const int direction = chance.Below(8);
            if (second < 40) other.Walk(other.cell + GetDirectionOffset(direction), direction);
            if (second % 20 == 0) other.Say(PacketWriter{100, 0}.chars("hello", 5));
            if (second == 10) other.Say(PacketWriter{100, 0}.chars("/war", 4));
            if (second == 40) other.Say(PacketWriter{100, 0}.chars("/peace", 6));
            if (second == 50) other.Say({199, 0});
            for (int frame = 0; frame < 60; ++frame) Frame(frame == 0);
            other.HearAll();
        }
    }

    int deaths = 0;

private:
    void Act() {
        if (client->state.exitMenu == ExitMenu::Resurrection) {
            const int answer = deaths++ % 2 == 0 ? 89 : 90; // here, or at home
            const auto button = client->ui.table.at(answer);
            return Click(button->at + Point{5, 5});
        }
        constexpr int Village = 0;
        constexpr Cell Bridge{24, 42}, Portal{36, 42};
        const auto& world = client->world;
        if (world.zones.number() == Village)
            return ClickNear(CellOrigin(world.hero().motion.at.x < Bridge.x ? Bridge : Portal) -
                             world.view.camera);
        const auto prey = std::ranges::find_if(world.characters.boxes(), [&](const CollisionRect& box) {
            const auto slot = static_cast<int>(&box - world.characters.boxes().data());
            return IsMonster(world.characters[slot].id()) && world.characters[slot].live() &&
                   GameView.contains({box.left, box.top});
        });
        if (prey == world.characters.boxes().end()) return Click({chance.Below(800), chance.Below(440)});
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
    constexpr int Visit = 10;
    try {
        LongPlay play;
        double early = 0, late = 0;
        for (int minute = Visit; minute <= minutes; minute += Visit) {
            for (int i = 0; i < Visit; ++i) play.Minute();
            const double inWorld = Megabytes();
            play.LeaveWorld(); // the world holds what the hero sees, which is never the same
            late = Megabytes();
            if (minute == Visit) early = late;
            std::printf("%3d minutes: %.2f MB in the world, %.2f MB before it\n", minute, inWorld, late);
            play.EnterWorld();
        }
        std::printf("He died %d times\n", play.deaths);
        return late > early * 1.01 ? 1 : 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
