/*
 * Keeps a list of the beings in the world, while each player holds the set of those he sees. Enter
 * and Step change the list or a place and then call LookAround, which updates these sets and sends
 * what appears or disappears. Tell relies on the sets to choose who gets a packet. The list holds
 * plain pointers, so a being must call Leave before it is destroyed.
 */
#include "TestWorld/Servers/Game.h"

#include <algorithm>

namespace {

// Slightly more than the screen shows on each side of the hero.
bool IsNear(const Spot& a, const Spot& b) {
    constexpr Size sight{10, 14};
    const Point way = a.cell - b.cell;
    return a.zone == b.zone && std::abs(way.x) <= sight.width && std::abs(way.y) <= sight.height;
}

} // namespace

Game::Game(ServerLoop& serverLoop, std::uint16_t port, Accounts& people, const std::filesystem::path& folder)
    : Server{serverLoop, NetType::Game, port}, loop{serverLoop}, accounts{people}, ground{folder} {}

void Game::Known(int main, int sub, Handler handler) {
    On(main, sub, [handler](Player& player, PacketReader in) {
        if (player.account) handler(player, in);
    });
}

void Game::InWorld(int main, int sub, Handler handler) {
    On(main, sub, [handler](Player& player, PacketReader in) {
        if (player.character) handler(player, in);
    });
}

std::vector<Player*> Game::players() const {
    auto all = clients();
    std::erase_if(all, [](const Player* player) { return !player->character; });
    return all;
}

bool Game::IsTaken(const Spot& place) const {
    return std::ranges::any_of(m_beings, [&](const Being* being) {
        return being->TakesRoom() && being->place.DistanceTo(place) == 0;
    });
}

Spot Game::RoomNear(Spot place) const {
    // Searches growing squares, so a closer free cell wins. If nothing is free up to distance 9,
    // the original place is returned, even when taken.
    for (int distance = 0; distance < 10; ++distance)
        for (int y = -distance; y <= distance; ++y)
            for (int x = -distance; x <= distance; ++x) {
                const Spot near{place.zone, place.cell + Point{x, y}, place.direction};
                if (ground.HasRoom(near.zone, near.cell) && !ground.WayFrom(near) && !IsTaken(near))
                    return near;
            }
    return place;
}

void Game::Enter(Being& being) {
    m_beings.push_back(&being);
    LookAround();
}

void Game::Leave(Being& being, const PacketWriter& farewell) {
    // Goes first, because Tell reaches only players who still have the being in their set.
    Tell(being, farewell);
    std::erase(m_beings, &being);
    for (auto* player : players()) player->sees.erase(&being);
}

void Game::Step(Being& being, Point cell, int direction) {
    being.place.cell = cell;
    being.place.direction = direction;
    // Players who saw the being before the step get the movement; LookAround then handles those
    // for whom it comes into or goes out of sight.
    Tell(being, being.Steps());
    LookAround();
}

void Game::Turn(Being& being, int direction) {
    being.place.direction = direction;
    Tell(being, being.Turns());
}

void Game::Tell(const Being& about, const PacketWriter& news) const {
    for (auto* player : players())
        if (player->sees.contains(const_cast<Being*>(&about))) player->Send(news);
}

void Game::LookAround() {
    for (auto* player : players()) {
        if (player->travels > 0) continue;
        for (auto* being : m_beings) {
            const bool near = being != player->character && IsNear(being->place, player->character->place);
            // The insertion succeeds only for a newcomer, so staying in sight doesn't repeat the
            // packet or the calls in met.
            if (near && player->sees.insert(being).second) {
                player->Send(being->Appears());
                for (const auto& tells : met) tells(*player, *being);
            }
            if (!near && player->sees.erase(being) > 0) player->Send(being->Disappears());
        }
    }
}
