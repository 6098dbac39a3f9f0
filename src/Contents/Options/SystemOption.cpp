#include "Options/SystemOption.h"

#include "Play/Chat/Chat.h"
#include "Play/ExitMenu.h"

namespace {

constexpr TextId ButtonNames{561, 0}, NotWhileSelling{321, 17};

} // namespace

SystemOption::SystemOption(Ui& ui, const GameTools& game)
    : window{ui, {.id = Id, .background = {"gamein", 9, 0}, .at = {{0, Floor - 1 - Screen.height}, 2, 2}}},
      m_game{game} {
    SharedButtons({266, 267, 268});
    const auto does = [this](int button, void (SystemOption::*action)()) {
        if (const auto entry = m_ui.table.at(button)) entry->onClick = [this, action] { (this->*action)(); };
    };
    does(266, &SystemOption::ShowSettings);
    does(267, &SystemOption::ShowQuests);
    does(268, &SystemOption::AskForTheEnd);
    Buttons({{278, Point{781, 323} - area().origin(), Cross, [this] { Hide(); }, {.key = Key::Escape}}});
    Texts({{ButtonNames, {area().width() / 2, 28}, Align::Centre, "", {.count = 3, .step = {0, 38}}}});
}

void SystemOption::ShowSettings() {
    for (const int id : {WindowId::QuestInfoMainUI, WindowId::QuestInfoDailyUI, WindowId::QuestInfoEtcUI})
        m_ui.windows.ShowWindow(0, id);
    m_ui.windows.ShowWindow(1, WindowId::GameSetting);
}

void SystemOption::ShowQuests() {
    if (m_ui.windows.IsShown(WindowId::ItemTrade)) return m_game.world.Tell(NotWhileSelling);
    m_ui.windows.ShowWindow(0, WindowId::GameSetting);
    m_ui.windows.ShowWindow(1, WindowId::QuestInfoMainUI);
}

void SystemOption::AskForTheEnd() {
    m_ui.windows.ShowWindow(0, WindowId::cAttendance_UI);
    auto& places = m_game.places.exitMenu;
    if (!places.Offer(ExitMenuStretch::Refusing, ExitMenu::Restart))
        places.Run(ExitMenuStretch::MakingRoom, ExitMenu::Restart);
}
