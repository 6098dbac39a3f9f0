/*
 * Fixes the order in which the game loads and turns it into a list of actions. The table mixes
 * places, where features have hung their work, with rows that wait, show a text, log or go on to
 * the next step. LoadingSteps wraps each place in a call to Run and passes the other rows on as
 * they are. The order of the rows matters, because later work uses earlier results: SkillData has
 * to stay ahead of SkillProfile, and ItemFiles ahead of ItemIcons.
 */
#include "Framework/LoadingSteps.h"

namespace {

// A step in the table. A LoadingPlace stands for the work that features have added there.
using Row = std::variant<AwaitScreen, NextStep, ShowText, LogLine, LoadingPlace>;
using enum LoadingPlace;

// clang-format off
constexpr Row Rows[] = {
    BlendTables,                               LogLine{"make_table()"},
    Characters,                                LogLine{"alloc_charbuf()"},
    AwaitScreen{},                             LogLine{"Sleep(10)"},
    ShowText{"data\\ext\\misc_07.dat"},        LogLine{"CurrentLoadingText()"},
    Messages7,                                 LogLine{"LoadFile(7)"},
                                               LogLine{"g_stChallenge_Info Setting"},
  // 1
    NextStep{},
    ShowText{"data\\ext\\misc_08.dat"},        LogLine{"CurrentLoadingText(8)"},
    Messages8,                                 LogLine{"LoadFile(8)"},
  // 2
    NextStep{},
    ShowText{"data\\ext\\misc_04.dat"},        LogLine{"CurrentLoadingText(4)"},
    LoadingPlace::Profile,                     LogLine{"Load_Profile(4)"},
  // 3
    NextStep{},
    ArmorJewels,
    ShowText{"data\\ext\\npc_info.dat"},       LogLine{"CurrentLoadingText(npc_info)"},
    BossTargets,
    LoadingPlace::NpcProfile,                  LogLine{"Load_Profile_NPC(npc_info)"},
  // 4
    NextStep{},
    ShowText{"data\\ext\\skill_info.dat"},     LogLine{"CurrentLoadingText(skill_info)"},
    SkillData,
    LoadingPlace::SkillProfile,                LogLine{"Load_Profile_NPC(skill_info)"},
  // 5
    NextStep{},
    ShowText{"data\\ext\\zone_info.dat"},      LogLine{"CurrentLoadingText(zone_info)"},
    LoadingPlace::ZoneProfile,                 LogLine{"Load_Profile_NPC(zone_info)"},
    Fames,
  // 6
    NextStep{},
    Avatars,                                   LogLine{"Load_AvatarData_File()"},
  // 7
    NextStep{},
    ItemNames,
    ShowText{"data\\ext\\item_data.dat"},      LogLine{"CurrentLoadingText(item_data)"},
    Quests,
    ItemFiles,                                 LogLine{"Load_ItemDataFile(item_data)"},
  // 8
    NextStep{},
    ShowText{" "},                             LogLine{"CurrentLoadingText(empty)"},
    ButtonSets,                                LogLine{"load_comdata()"},
  // 9
    NextStep{},
    Buttons,                                   LogLine{"create_button()"},
  // 10
    NextStep{},
    WordFilter,                                LogLine{"set_filter()"},
  // 11
    NextStep{},
    Login,                                     LogLine{"login_create()"},
  // 12
    NextStep{},
    Effects,                                   LogLine{"create_effect()"},
  // 13
    NextStep{},
    ItemIcons,
    HudLayout,                                 LogLine{"create_item()"},
  // 14
    NextStep{},
    CellDivisors,                              LogLine{"MakeDivObjTable()"},
  // 15
    NextStep{},
    Map,                                       LogLine{"CreateMap()"},
  // 16
    NextStep{},
    ZoneObjects,                               LogLine{"LoadObject()"},
  // 17
    NextStep{},                                LogLine{"FileConvert()"},
    GameInterface,                             LogLine{"create_Gamein()"},
  // 18
    NextStep{},
    LoadingPlace::MarkedTexts,                 LogLine{"BlowFish()"},
    Portals,                                   LogLine{"Portal Load()"},
  // 19
    NextStep{},
    WorldEntryScreen,                          LogLine{"SetProcessWorkingSetSize()"},
};
// clang-format on

constexpr bool IsReached(LoadingPlace place) {
    // get_if gives null for a row of another kind, such as a LogLine, so the pointer is tested
    // before it is compared. One match is enough; a place that is listed twice isn't noticed here,
    // though its work would be run twice.
    for (const Row& row : Rows)
        if (const auto* reached = std::get_if<LoadingPlace>(&row); reached && *reached == place) return true;
    return false;
}
constexpr bool AllAreReached() {
    // Goes through the numbers from 0 up to, but not including, Count. This relies on the places
    // being numbered without gaps and on Count coming last.
    for (int place = 0; place < static_cast<int>(LoadingPlace::Count); ++place)
        if (!IsReached(static_cast<LoadingPlace>(place))) return false;
    return true;
}
// A new LoadingPlace therefore needs a row before the program builds. The check covers presence
// alone; putting the row after those it depends on is up to whoever adds it.
static_assert(AllAreReached(), "Whoever hangs at a place that isn't in the table would never be loaded");

} // namespace

// Nothing is loaded here; the work starts when the returned actions are carried out. Those for
// places hold a reference to the LoadingPlaces, which must outlive them.
std::vector<LoadingAct> LoadingSteps(LoadingPlaces& places) {
    // std::visit needs the same return type for each kind of row, hence the explicit LoadingAct.
    // The choice is made at compile time, so Run is compiled for places alone.
    const auto toAct = [&](auto act) -> LoadingAct {
        if constexpr (std::is_same_v<decltype(act), LoadingPlace>)
            return [&places, act] { places.Run(act); };
        else
            return act;
    };
    std::vector<LoadingAct> acts;
    // Keeps one action per row in the same order: Messages8 and the LogLine after it become a call
    // to Run and then that LogLine.
    for (const auto& row : Rows) acts.push_back(std::visit(toAct, row));
    return acts;
}
