/*
 * Provides the windows of the event games and passes the server's messages on to them. Each
 * message that is attached here begins with the number of its game; Recv finds that game's window
 * and calls the FairGame method bound to the message. In the other direction, the NPC service
 * closes the open windows and sends its argument to the server.
 */
#include "EventGames/EventGames.h"

#include "EventGames/ArcheryGame.h"
#include "EventGames/Archives.h"
#include "EventGames/BeetleRace.h"
#include "EventGames/BoxSale.h"
#include "EventGames/DiceGame.h"
#include "Play/NpcServices.h"

EventGames::EventGames(const GameTools& game, Shopping& shopping)
    : m_game{game}, m_packets{game.net.game(), *this} {
    constexpr int main = FairGame::Main;
    m_packets.Attach({{main, 1, &EventGames::Recv<&FairGame::OnInvitation>},
                      {main, 2, &EventGames::Recv<&FairGame::OnEntry>},
                      {main, 4, &EventGames::Recv<&FairGame::OnValue>},
                      {main, 5, &EventGames::Recv<&FairGame::OnResult>},
                      {main, 6, &EventGames::Recv<&FairGame::OnPrize>},
                      {main, 7, &EventGames::Recv<&FairGame::OnHistory>}});
    auto& windows = game.ui.windows;
    const auto provide = [&]<typename Game>(std::type_identity<Game>, auto&... more) {
        m_hooks.push_back(windows.Provide(Game::Id, [&] { return std::make_shared<Game>(game, more...); }));
    };
    provide(std::type_identity<ArcheryGame>{});
    provide(std::type_identity<BeetleRace>{});
    provide(std::type_identity<DiceGame>{});
    provide(std::type_identity<BoxSale>{}, shopping);
    provide(std::type_identity<Archives>{});
    m_hooks.push_back(game.services.Provide(NpcService::EventGame, [this](const NpcCall& call) {
        m_game.ui.windows.close_all_windows();
        // OnInvitation drops an invitation unless choice.Arrives() agrees, so the wait is noted
        // before the request goes out.
        m_game.world.choice.Await();
        m_game.net.game().Send(PacketWriter{main, 1}.u8(static_cast<std::uint64_t>(call.argument)));
    }));
}

template <EventGames::Handler handler>
void EventGames::Recv(PacketReader in) {
    // In the order of the server's numbers.
    constexpr std::array windows{ArcheryGame::Id, BeetleRace::Id, DiceGame::Id};
    // Takes the number off, so the handler reads only what follows. 1 means the beetle race;
    // numbers from 3 on are ignored.
    const std::size_t number = in.u8();
    if (number >= windows.size()) return;
    if (const auto game = m_game.ui.windows.Find<FairGame>(windows[number])) ((*game).*handler)(in);
}
