// The weather: it is clear for six minutes, then come clouds, rain and a thunderstorm.

#include "TestWorld/Servers/Subjects.h"

#include <array>

using namespace std::chrono_literals;

namespace {

class Seasons {
public:
    explicit Seasons(Game& game) : m_game{game} { Later(); }

    // Also tells whether the words for rain can be used in the chat.
    void Show(Player& player) const {
        constexpr int celebrated = 0x80;
        const int order = Phases[m_phase].order;
        player.Send(
            PacketWriter{123, 0}.u8(static_cast<std::uint64_t>(order == 3 ? order | celebrated : order)));
    }

private:
    struct Phase {
        int order;
        std::chrono::seconds lasts;
    };
    static constexpr std::array Phases = {
        Phase{1, 360s}, Phase{2, 15s},  Phase{3, 20s}, Phase{11, 6s}, Phase{11, 9s},
        Phase{11, 5s},  Phase{11, 12s}, Phase{3, 15s}, Phase{4, 8s},
    };

    void Later() {
        m_game.loop.After(Phases[m_phase].lasts, [this] { Next(); });
    }
    void Next() {
        m_phase = (m_phase + 1) % Phases.size();
        for (auto* player : m_game.players()) Show(*player);
        Later();
    }

    Game& m_game;
    std::size_t m_phase = 0;
};

} // namespace

void ShowSky(Game& game, Player& player) { game.Its<Seasons>(game).Show(player); }
