/*
 * Connects the quest windows, the conversation and the journal with the game. The constructor
 * registers the packets, the callbacks of the conversation and the windows, and keeps the hooks.
 * What the conversation says and what the server reports about the camp meet in m_camp, which the
 * BaseCamp window shows.
 */
#include "Quests/Quests.h"

#include "Help/Help.h"
#include "Play/NpcServices.h"
#include "Quests/GovernmentOfficial.h"
#include "Quests/UxThirdSuninHuntPoint.h"
#include "Talk/NpcMenu.h"

Quests::Quests(const GameTools& game, Minimap& minimap, Help& help, Talk& talk)
    : m_game{game}, m_oldList{game.net}, m_conversation{game, minimap, talk}, m_journal{game},
      m_newcomer{game, minimap, help, talk, m_conversation}, m_packets{game.net.game(), *this} {
    m_packets.Attach({
        {85, 165, &Quests::RecvCharContribution},
        {229, 1, &Quests::RecvBasehqInfo},
    });
    auto& windows = game.ui.windows;
    m_conversation.endsPrologue = [this] { return m_newcomer.EndPrologue(); };
    m_conversation.OnSaid = [this](const std::string& text) { m_camp.said = text; };
    m_conversation.readOut = [this](const std::string& text) {
        m_camp.admission = text;
        m_game.ui.windows.ShowWindow(BaseCamp::Admission, BaseCamp::Id);
    };
    m_hooks = {
        windows.Provide<GovernmentOfficial>(game),
        windows.Provide<UxThirdSuninHuntPoint>(),
        windows.Provide<OldQuestInfoUI>(m_oldList),
        windows.Provide<BaseCamp>(m_camp, m_conversation),
        game.services.Provide(NpcService::Guild, [this](const NpcCall&) { AskOfficial(); }),
        help.OnOpen.Add([this, &talk] {
            // Opening the help ends a talk, but only if a conversation or the menu of a person is
            // open.
            if (m_conversation.isOpen() || m_game.ui.windows.IsShown(NpcMenu::Id)) talk.Leave();
        }),
        game.places.reset.Add(ResetPlace::InterfaceFlags,
                              [this] { m_game.ui.windows.ShowWindow(0, UxThirdSuninHuntPoint::Id); }),
    };
}

void Quests::AskOfficial() {
    constexpr int question = 1;
    auto& windows = m_game.ui.windows;
    const auto asked = windows.GetWindow(WindowId::GuildFrontWin);
    // Nothing is sent while the question or the official's window is already open, so repeated
    // clicks don't close and ask again.
    if ((asked->IsOpenFlag() && asked->mode() == question) || windows.IsShown(GovernmentOfficial::Id)) return;
    windows.Close(ClosedByGuild);
    SendCharBangpaSub182(m_game);
}

void Quests::RecvCharContribution(PacketReader in) {
    constexpr int id = UxThirdSuninHuntPoint::Id;
    const bool open = in.u8() != 0;
    const int points = in.u8(), value = in.i16();
    if (open != m_game.ui.windows.IsShown(id)) m_game.ui.windows.ShowWindow(open, id);
    // The points come before the value in the packet, but after it in this call. The numbers are
    // set even if the window has just been hidden.
    m_game.ui.windows.Find<UxThirdSuninHuntPoint>(id)->SetHuntPoints(value, points);
}

// The packet has the values in another order than the window.
void Quests::RecvBasehqInfo(PacketReader in) {
    constexpr int order[] = {0, 1, 4, 5, 2, 3, 6, 7, 8, 9, 10, 11};
    m_camp.level = in.u8();
    for (std::size_t i = 0; const int from : order) {
        const auto place = static_cast<std::size_t>(from);
        // The window's place 2 takes the packet's place 4: its value is the byte at 12 and its
        // amount the number at 36. The twelve bytes fill 8 to 19, so the amounts begin at 20.
        m_camp.values[i] = in.at(8 + place).u8();
        m_camp.amounts[i] = in.at(20 + 4 * place).u32();
        ++i;
    }
    // The numbers are stored by now; this decides only whether the window opens.
    if (!m_game.world.choice.Arrives()) return;
    const auto shown = m_game.ui.windows.GetWindow(BaseCamp::Id);
    // A window that already shows the camp isn't opened again, but one in another mode changes to
    // the camp.
    if (!shown->IsOpenFlag() || shown->mode() != BaseCamp::Camp)
        m_game.ui.windows.ShowWindow(BaseCamp::Camp, BaseCamp::Id);
}
