/*
 * Builds the menu with its three entries and a closing button, each of which calls one method. The
 * entries mostly show and hide other windows: settings and quests replace each other, so opening
 * one closes the other first. Leaving the game is handed on to the handlers of the exit menu.
 */
#include "Options/SystemOption.h"

#include "Play/Chat/Chat.h"
#include "Play/ExitMenu.h"

namespace {

constexpr TextId ButtonNames{561, 0}, NotWhileSelling{321, 17};

} // namespace

SystemOption::SystemOption(Ui& ui, const GameTools& game)
    : window{ui, {.id = Id, .background = {"gamein", 9, 0}, .at = {{0, Floor - 1 - Screen.height}, 2, 2}}},
      m_game{game} {
    constexpr auto tab = [](int first) {
        return ButtonLook{"btn_game", 2, {first, first + 1, first + 2, first}};
    };
    Buttons({{266, ByPicture(), tab(0), [this] { ShowSettings(); }},
             {267, ByPicture(), tab(3), [this] { ShowQuests(); }},
             {268, ByPicture(), tab(6), [this] { AskForTheEnd(); }},
             {278, Point{781, 323} - area().origin(), Cross, [this] { Hide(); }, {.key = Key::Escape}}});
    Texts({{ButtonNames, {area().width() / 2, 28}, Align::Centre, "", {.count = 3, .step = {0, 38}}}});
}

void SystemOption::ShowSettings() {
    for (const int id : {WindowId::QuestInfoMainUI, WindowId::QuestInfoDailyUI, WindowId::QuestInfoEtcUI})
        m_ui.windows.ShowWindow(0, id);
    m_ui.windows.ShowWindow(1, WindowId::GameSetting);
}

// During a trade the player gets a notice instead, and no window changes.
void SystemOption::ShowQuests() {
    if (m_ui.windows.IsShown(WindowId::ItemTrade)) return m_game.world.Tell(NotWhileSelling);
    m_ui.windows.ShowWindow(0, WindowId::GameSetting);
    m_ui.windows.ShowWindow(1, WindowId::QuestInfoMainUI);
}

void SystemOption::AskForTheEnd() {
    m_ui.windows.ShowWindow(0, WindowId::cAttendance_UI);
    auto& places = m_game.places.exitMenu;
    // Room is made for the exit menu only if no handler of the refusing stretch has taken the
    // offer.
    if (!places.Offer(ExitMenuStretch::Refusing, ExitMenu::Restart))
        places.Run(ExitMenuStretch::MakingRoom, ExitMenu::Restart);
}
