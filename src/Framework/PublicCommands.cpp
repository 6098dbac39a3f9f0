/*
 * Registers chat commands for the client's own logs, fonts and display, and carries them out. The
 * handlers get the typed words, with the command itself first and its arguments from typed[1] on.
 * Where an argument is needed but missing, a notice shows the usage instead.
 */
#include "Framework/PublicCommands.h"

#include "Support/TextCode.h"

#include <algorithm>
#include <charconv>
#include <malloc.h>

namespace {

std::optional<int> NumberOf(std::string_view text) {
    // Reads the number at the start, so "2x" gives 2; text that doesn't begin with a number, or
    // one too large for an int, gives nothing.
    int number = 0;
    const auto read = std::from_chars(text.data(), text.data() + text.size(), number);
    return read.ec == std::errc{} ? std::optional{number} : std::nullopt;
}

} // namespace

PublicCommands::PublicCommands(const CommandServices& services) : CommandServices{services} {
    const auto fontSet = [this](const Words& typed) { FontSet(typed); };
    // The handlers hold this, so the object must stay in place while they are registered.
    m_commands = chat.commands.Add({
        {"log", [](const Words&) {}},
        {"loglevelchange", [this](const Words& typed) { LogLevelChange(typed); }},
        {"fontset", fontSet},
        {"setfont", fontSet},
        {"shadowmove", [this](const Words& typed) { ShadowMove(typed); }},
        {"blacklist", [this](const Words& typed) { BlackList(typed); }},
        {"pageout", [](const Words&) { malloc_trim(0); }}, // returns unused memory to the system
    });
}

void PublicCommands::Say(std::string_view text) {
    chat.world.notices.add_notice_line(text, NoticeColour::Blue);
}

void PublicCommands::LogLevelChange(const Words& typed) {
    const auto level = typed.size() > 1 ? NumberOf(typed[1]) : std::nullopt;
    if (!level)
        return Say(Sprintf("/loglevelchange [0~3] __ (Default:1) (Now:%d, %d)", logs.main.GetLevel(),
                           logs.network.GetLevel()));
    // Both logs get the same level, and numbers out of range are pulled in: 7 becomes 3, -2
    // becomes 0.
    for (auto* log : {&logs.main, &logs.network}) log->SetLevel(std::clamp(*level, 0, 3));
    Say(Sprintf("/loglevelchange SetOK (Now:%d, %d)", logs.main.GetLevel(), logs.network.GetLevel()));
}

void PublicCommands::FontSet(const Words& typed) {
    if (typed.size() < 2) return Say("/fontset [A/B/C]");
    fonts.SetFace(FaceByLetter(typed[1]));
}

void PublicCommands::ShadowMove(const Words& typed) {
    if (typed.size() < 2) return Say("/shadowmove [0:Off 1:on]");
    // A missing number equals neither 0 nor 1, so unreadable text leaves the option as it was,
    // just like other numbers; it is still applied and saved below.
    if (const auto on = NumberOf(typed[1]); on == 0 || on == 1) option.ShodowMoveEffect = on == 1;
    chat.world.view.afterImages = option.ShodowMoveEffect;
    chat.saveOptions();
}

// Lists the monsters around the hero.
void PublicCommands::BlackList(const Words& typed) {
    if (typed.size() > 1) return;
    std::string list;
    for (const char_type& other : chat.world.characters.others())
        if (IsMonster(other.id()) && other.animation.action != Action::Dying)
            list += Sprintf("%d %s\n", other.identity.proto, ToUtf8(other.identity.plain_name));
    // The list goes into the network log's folder, and is written even when no monster was found.
    const auto folder = logs.network.GetLogFileName().parent_path();
    WriteWholeFile(folder / "AutoHunt BlackList.txt", std::as_bytes(std::span{list}));
}
