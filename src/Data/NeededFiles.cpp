/*
 * Decides how serious the loss of a data file is, and checks that a reader used up its file
 * exactly. LossOf searches the fixed list, and CheckEnd uses its answer when it reports a damaged
 * file. Names are compared as they are written, so callers have to pass the same folder,
 * backslashes and case as in the list.
 */
#include "Data/NeededFiles.h"

#include "Support/TextCode.h"

#include <algorithm>

namespace {

// The views point to literals, which live as long as the program, so the span from NeededFiles()
// stays valid.
constexpr std::string_view Files[] = {
    // Texts and rules of the game.
    "data\\ext\\misc_05.dat",
    "data\\ext\\misc_04.dat",
    "data\\ext\\misc_07.dat",
    "data\\ext\\misc_08.dat",
    "data\\ext\\npc_info.dat",
    "data\\ext\\skill_info.dat",
    "data\\ext\\zone_info.dat",
    "data\\ext\\avatar.dat",
    "data\\ext\\item_data.dat",
    "data\\tile\\mapinfo.dat",
    "data\\ext\\misc_01.dat",
    "data\\ext\\SoundLoadingList.dat",
    // Pictures that are needed everywhere.
    "data\\ext\\cursor.dat",
    "data\\ext\\texture.dat",
    "data\\ext\\particle_sprite.dat",
    "data\\ext\\item_bottom.dat",
    "data\\ext\\ItemDrop.dat",
    "data\\ext\\item_rm.dat",
    "data\\ext\\misc_03.dat",
    "data\\ext\\mark_dummy.dat",
    "data\\ext\\msgwin.dat",
    "data\\ext\\btn_log.dat",
    "data\\ext\\btn_game.dat",
    "data\\ext\\btn_game_ex.dat",
    "data\\ext\\btn_game_ex2.dat",
    "data\\ext\\btn_game_ex4.dat",
    "data\\inter\\CommonUIBack.dat",
    "data\\inter\\CommonUIBtn.dat",
    "data\\inter\\MainUI.dat", // the hero's gauges
    // The screens before the game: without one of them the player can't get into the game or out of it.
    "data\\inter\\Loading005.dat",
    "data\\inter\\LoginUIData.dat",
    "data\\inter\\Loading006.dat",
    "data\\inter\\NoticeUIData.dat",
    "data\\inter\\Loading007.dat",
    "data\\inter\\SelSvrUIData.dat",
    "data\\inter\\Loading008.dat",
    "data\\inter\\SelHeroUIData.dat",
    "data\\inter\\Loading009.dat",
    "data\\inter\\MakeHeroUIData.dat",
    "data\\inter\\message.dat",
    "data\\inter\\message_data.dat",
    "data\\inter\\2ndPass.dat",
    "data\\inter\\2ndPass_data.dat",
};

} // namespace

std::span<const std::string_view> NeededFiles() { return Files; }

// "data\\ext\\item_bottom.dat" is in the list and gives Fatal; the same name with a capital letter
// more would give Bearable.
Loss LossOf(std::string_view file) {
    return std::ranges::find(Files, file) == std::end(Files) ? Loss::Bearable : Loss::Fatal;
}

void CheckEnd(const DataFolder& folder, std::string_view routine, std::string_view name,
              const ByteReader& in) {
    // Failure is tested first, because a reader that failed may still have bytes left. Such a file
    // is logged and reported, while one with bytes left over is only logged.
    if (in.failed()) {
        folder.log().Print("%s() Bad File : %s", routine, ToUtf8(name));
        folder.errors().Report(ToUtf8(name), LossOf(name));
    } else if (!in.atEnd()) {
        folder.log().Print("%s() %d bytes too many : %s", routine, in.left(), ToUtf8(name));
    }
}
