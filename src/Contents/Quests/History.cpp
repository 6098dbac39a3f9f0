/*
 * Turns one history record from the server into lines for the journal. TellHistory reads the
 * fields in the order of the packet, TellEvent puts them into the pattern for the kind, and
 * BreakHistory splits the result before the date or the indent is added. A kind without a text
 * gives an empty string and therefore no lines, not even a date.
 */
#include "Quests/History.h"

namespace {

constexpr int Events = 287, Things = 288; // groups of texts
constexpr int Columns = 25;

std::string TellEvent(const World& world, int kind, int value, std::uint32_t number,
                      const std::string& text) {
    const auto& pattern = world.texts.GetGameText(Events, kind);
    const auto* skill = world.data.skills.FindSkillInfo(number);
    switch (kind) {
    case 0:
        return Sprintf(pattern, value);
    case 2:
        // An unknown skill leaves its name empty.
        return Sprintf(pattern, value, skill ? skill->name : std::string{});
    case 6:
    case 12:
        // These numbers count from 1 and the texts from 0, so number 1 takes text 0.
        return Sprintf(pattern, value, world.texts.GetGameText(Things, static_cast<int>(number) - 1));
    case 11:
        return Sprintf(pattern, value, value);
    case 13:
        return Sprintf(pattern, text);
    default:
        // Kinds 1, 3, 4, 5 and 14 remain for the common form with value and text.
        return kind < 0 || (kind >= 7 && kind <= 10) || kind >= 15 ? std::string{}
                                                                   : Sprintf(pattern, value, text);
    }
}

} // namespace

std::vector<std::string> TellHistory(const World& world, PacketReader in) {
    constexpr std::size_t longest = 255;
    // The server counts kinds from 1; a zero becomes -1, which has no text.
    const int kind = in.u8() - 1;
    // Braces guarantee that the three reads happen from left to right.
    const std::string dates[] = {in.text(2), in.text(2), in.text(2)};
    const int value = in.u16();
    const auto number = in.u32();
    const std::string event = TellEvent(world, kind, value, number, in.rest());

    auto lines = BreakHistory(CutText(event, longest), Columns);
    // The date and the indent come after the breaking, so they don't count towards the 25 columns.
    for (std::string& line : lines)
        line = &line == lines.data() ? Sprintf("%s$2/$0%s$2/$0%s   %s", dates[0], dates[1], dates[2], line)
                                     : std::string(16, ' ') + line;
    return lines;
}

std::vector<std::string> BreakHistory(std::string_view text, int columns) {
    std::vector<std::string> lines;
    while (!text.empty()) {
        std::string line;
        int width = 0;
        for (bool ends = false; !text.empty() && !ends;) {
            // A single dollar sign at the end of the text is an ordinary character.
            const bool code = text.front() == '$' && text.size() > 1;
            const std::size_t length = code ? 2 : CharacterLength(text, 0);
            const auto character = text.substr(0, length);
            text.remove_prefix(length);
            if (character == " " && line.empty()) {
                width = -1; // a blank at the start is dropped, and leaves its column to the text
                continue;
            }
            // This is the column of the character's last byte, counted from 0. A colour code
            // leaves the width unchanged, and a character of two bytes adds 2.
            const int before = width + (code ? -1 : static_cast<int>(length) - 1);
            width = before + 1;
            if (character == "\n" && before <= columns) break;
            line += character;
            // The character that passes the limit still belongs to this line. With 25 columns,
            // plain letters fill columns 0 to 26.
            ends = before > columns;
        }
        if (line.empty()) break;
        lines.push_back(std::move(line));
    }
    return lines;
}
