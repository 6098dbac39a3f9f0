/*
 * Collects the hero's history from the server, tells the open journal window about news, and sends
 * the hero to quest places. AskForHistory empties the list and sends the request, the records then
 * arrive one by one, and a closing packet ends the list and refreshes the window. Completed quest
 * lists refresh it in the same way.
 */
#include "Quests/Journal.h"

#include "Play/QuestSteps.h"
#include "Quests/History.h"
#include "Quests/QuestInfoMainUI.h"

namespace {

constexpr TextId TooPoor{42, 0}, NotNow{561, 16};

} // namespace

Journal::Journal(const GameTools& game)
    : lists{game.net, game.world.data.quests}, m_game{game}, m_packets{game.net.game(), *this} {
    m_packets.Attach({
        {83, 102, &Journal::RecvCharHistorySubCindi},
        {83, 104,
         [](Journal& journal) {
             journal.m_history.End();
             journal.ShowNews();
         }},
    });
    m_hooks = {game.ui.windows.Provide<QuestInfoMainUI>(game, *this),
               game.places.reset.Add(ResetPlace::Quests,
                                     [this] {
                                         lists.Clear();
                                         m_history.Clear();
                                     }),
               lists.OnListComplete.Add([this] { ShowNews(); })};
}

void Journal::ShowNews() {
    // The window may not exist yet or may be closed; then there is nothing to refresh.
    const auto shown = m_game.ui.windows.Find<QuestInfoMainUI>(QuestInfoMainUI::Id);
    if (shown && shown->IsOpenFlag()) shown->ShowNews();
}

void Journal::AskForHistory() {
    constexpr int ask = 2;
    // The old rows must go before the answer comes, or they would be listed twice.
    m_history.Clear();
    m_game.net.game().Send(PacketWriter{83, ask}.u16(0));
}

void Journal::RecvCharHistorySubCindi(PacketReader in) {
    // One record can add several rows, or none if its kind has no text.
    for (std::string& line : TellHistory(m_game.world, in)) m_history.Add(std::move(line));
}

void Journal::Travel(std::uint32_t destination) {
    World& world = m_game.world;
    const auto& quests = world.data.quests;
    const auto& effects = world.hero().effects;
    // Gold equal to the price is enough. Nothing is deducted here; the request only names the
    // destination.
    if (quests.GetQuestWarpCost(destination) > world.own.gold) return world.Tell(TooPoor);
    if (effects.Has(State::Rooted) || effects.Has(State::Petrified) ||
        quests.IsWarpBlockedZone(static_cast<std::uint32_t>(world.zones.number())))
        return world.Tell(NotNow);
    lists.SendCharQuestSub33(destination);
    m_game.ui.windows.ShowWindow(0, QuestInfoMainUI::Id);
}
