/*
 * Adds the steps that carry out typed commands and keep some lines from being sent. The
 * constructor registers them with chat.steps; each may take the line by answering true, and none
 * of them changes it. Most command words are texts of the game, compared through Begins as a
 * prefix or Is as the whole line, while /chatlog is fixed in the code. The steps keep no state of
 * their own: they change the chat's options, block list, log and remembered whisper names, and
 * answer in notices or chat lines.
 */
#include "Play/Chat/ChatCommands.h"

#include "World/SpecialZones.h"

#include <algorithm>
#include <optional>

namespace {

constexpr TextId PlayersNearby{16, 2}, NobodyIsBlocked{25, 0}, AllWhispersRefused{26, 0}, ListIsEmpty{27, 0},
    WhispersAreOff{15, 0}, WhispersOn{20, 0}, WhispersOff{21, 0}, Forgiven{22, 0}, Blocked{23, 0},
    BlockListIsFull{24, 0};

// Words of commands. Most have a second one that means the same.
constexpr TextId WhoIsNear[] = {{16, 0}, {16, 1}}, BlockName[] = {{17, 0}, {17, 1}},
                 ListBlocked[] = {{18, 0}, {18, 1}}, UnblockAll[] = {{19, 0}, {19, 1}};

constexpr std::size_t MostBlocked = 20, LongestName = 12;
constexpr int NamesInLine = 5;

// Texts about what the player refuses. The command lists everything, or refuses and accepts everything.
constexpr TextId RefuseWord{422, 0}, Ruler{422, 2}, Heading{422, 3};
struct RefusalRow {
    RequestKind what;
    TextId listed;         // its line in the list
    TextId refused, taken; // the answers
    TextId word = {};      // the command for only this kind
};
// Whispers has no word of its own, so RefuseRequests changes it only together with the others.
// Alone it is switched by Block, with the same two answers.
constexpr RefusalRow Rows[] = {
    {RequestKind::Buddies, {422, 4}, {422, 6}, {422, 7}, {422, 1}},
    {RequestKind::Whispers, {422, 5}, WhispersOff, WhispersOn},
    {RequestKind::Groups, {422, 14}, {422, 9}, {422, 10}, {422, 8}},
    {RequestKind::Clubs, {422, 15}, {422, 12}, {422, 13}, {422, 11}},
};

std::string InColumn(std::string_view name, std::size_t width) {
    std::string text{name};
    if (text.size() < width) text.resize(width, ' ');
    return text;
}

} // namespace

ChatCommands::ChatCommands(Chat& chat) : m_chat{chat} {
    auto& steps = chat.steps;
    m_hooks = {
        steps.Add(ChatStep::Zone, [this](const std::string& line) { return IsSilentZone(line); }),
        steps.Add(ChatStep::Refusals, [this](const std::string& line) { return RefuseRequests(line); }),
        steps.Add(ChatStep::Commands, [this](const std::string& line) { return RunCommand(line); }),
        steps.Add(ChatStep::Log, [this](const std::string& line) { return SwitchLog(line); }),
        steps.Add(ChatStep::PlayerList, [this](const std::string& line) { return ListNearbyPlayers(line); }),
        steps.Add(ChatStep::BlockList, [this](const std::string& line) { return Block(line); }),
        steps.Add(ChatStep::Whisper, [this](const std::string& line) { return PrepareWhisper(line); }),
    };
}

// When the game's texts lack a command's word, the command doesn't exist.
bool ChatCommands::Begins(std::string_view line, TextId word) const {
    if (word == TextId{}) return false;
    const auto& text = m_chat.Text(word);
    // Any line starts with an empty text, so a missing word would otherwise match everything that
    // is typed.
    return !text.empty() && line.starts_with(text);
}

bool ChatCommands::Is(std::string_view line, std::span<const TextId> words) const {
    // Equality alone would let an empty line match a missing text; Begins rules that out.
    return std::ranges::any_of(words,
                               [&](TextId word) { return Begins(line, word) && line == m_chat.Text(word); });
}

// In the expert dungeon only the members of a club can talk.
bool ChatCommands::IsSilentZone(std::string_view line) const {
    if (!IsExpertDungeon(m_chat.world.zones.number())) return false;
    // A line gets past only while Group is the active channel and it has no leading '`'; one with
    // '/' needs inHouse as well. The rest is dropped without a notice, commands included.
    return m_chat.channel() != Channel::Group || line.starts_with('`') ||
           (line.starts_with('/') && !m_chat.inHouse);
}

bool ChatCommands::RefuseRequests(std::string_view line) {
    if (Is(line, {&RefuseWord, 1})) {
        ShowRefusals();
        return true;
    }
    for (const auto& row : Rows) {
        if (!Begins(line, row.word)) continue;
        const bool now = !m_chat.options.Refuses(row.what);
        m_chat.options.Refuse(row.what, now);
        m_chat.saveOptions();
        m_chat.world.Tell(now ? row.refused : row.taken, NoticeColour::Blue);
        return true;
    }
    if (!Begins(line, RefuseWord)) return false;
    const auto words = SplitString(line.substr(m_chat.Text(RefuseWord).size()), " ", true);
    // After the word, 1 refuses everything and 0 accepts everything. Anything else, such as 2 or 1
    // 0, shows the example. The line counts as handled either way, so that a mistyped command
    // isn't sent.
    if (words.size() == 1 && (words[0] == "0" || words[0] == "1"))
        RefuseEverything(words[0] == "1");
    else
        ExplainRefuseWord();
    return true;
}

void ChatCommands::ShowRefusals() {
    auto& world = m_chat.world;
    for (const TextId text : {Ruler, Heading, Ruler}) world.Tell(text, NoticeColour::Blue);
    for (const auto& row : Rows)
        world.Tell(row.listed, NoticeColour::Blue, m_chat.options.Refuses(row.what) ? 1 : 0);
    world.Tell(Ruler, NoticeColour::Blue);
    ExplainRefuseWord();
}

void ChatCommands::ExplainRefuseWord() {
    m_chat.world.notices.add_notice_line(
        Sprintf("ex) %s [option] (option:on = 1, off = 0)", m_chat.Text(RefuseWord)), NoticeColour::Red);
}

void ChatCommands::RefuseEverything(bool refused) {
    for (const auto& row : Rows) m_chat.options.Refuse(row.what, refused);
    m_chat.saveOptions();
    for (const auto& row : Rows) m_chat.world.Tell(refused ? row.refused : row.taken, NoticeColour::Blue);
}

bool ChatCommands::RunCommand(std::string_view line) {
    // False for an unknown command or one that this player may not use, so that another step such
    // as SwitchLog can still take the line.
    return m_chat.commands.Dispatch(line, m_chat.inHouse);
}

bool ChatCommands::SwitchLog(std::string_view line) {
    constexpr std::string_view command = "/chatlog";
    if (!line.starts_with(command)) return false;
    const auto words = SplitString(line.substr(command.size()), " ", true);
    const auto tell = [this](std::string_view text) {
        m_chat.world.notices.add_notice_line(text, NoticeColour::Blue);
    };
    // Without a word both the state and the example are shown. The state is 0 also when the log is
    // on but its last write failed.
    if (words.empty()) tell(Sprintf("chatlog : %d", m_chat.log.writing() ? 1 : 0));
    if (!words.empty() && words[0] == "on")
        m_chat.log.OpenChatLog();
    else if (!words.empty() && words[0] == "off")
        m_chat.log.CloseChatLog();
    else
        tell("ex) /chatlog [option] (option: on, off)");
    return true;
}

bool ChatCommands::ListNearbyPlayers(const std::string& line) {
    if (!Is(line, WhoIsNear) || HidesPlayerList(m_chat.world.zones.number())) return false;
    m_chat.whisperNames.remember_whisper_name(line, true);
    std::vector<std::string> names;
    for (const char_type& character : m_chat.world.characters.all())
        if (const auto& who = character.identity; IsPlayer(character.id()) && !who.plain_name.empty())
            names.push_back((who.agi != 0 ? "$A" : "$1") + who.plain_name);
    // Sorting includes the colour code, and $1 comes before $A, so players whose agi is 0 stand
    // first, and each group is in order of name.
    std::ranges::sort(names);
    std::string row;
    for (std::size_t i = 0; i < names.size(); ++i) {
        // The colour code takes two characters but no room on the screen, so a column is 2 + 13 =
        // 15 characters. Seven names give a row of five and a row of two; the last name of a row
        // isn't padded.
        constexpr std::size_t colour = 2, column = LongestName + 1; // five names fill a line of the chat
        const bool ends = (i + 1) % NamesInLine == 0 || i + 1 == names.size();
        row += ends ? names[i] : InColumn(names[i], colour + column);
        if (!ends) continue;
        m_chat.lines.Add(row, -1);
        row.clear();
    }
    m_chat.lines.Add(Sprintf(m_chat.Text(PlayersNearby), names.size()), -1);
    return true;
}

bool ChatCommands::Block(const std::string& line) {
    const auto remember = [&] { m_chat.whisperNames.remember_whisper_name(line, true); };
    auto& options = m_chat.options;
    // These words are tested first, as whole lines. Otherwise one that consists of a BlockName
    // word, a space and more would be taken as blocking a name.
    if (Is(line, UnblockAll)) {
        remember();
        options.Refuse(RequestKind::Whispers, false);
        m_chat.blocked.clear();
        m_chat.world.Tell(NobodyIsBlocked, NoticeColour::Blue);
        return true;
    }
    if (Is(line, ListBlocked)) {
        remember();
        ShowBlocked();
        return true;
    }
    for (const TextId word : BlockName) {
        if (!Begins(line, word)) continue;
        const auto rest = std::string_view{line}.substr(m_chat.Text(word).size());
        // The word has to end here: /x Mei fits a word /x, but /xy Mei doesn't and may still fit
        // the second word.
        if (!rest.empty() && rest[0] != ' ') continue;
        remember();
        // With nothing but spaces after the word, find_first_not_of gives npos. The min turns that
        // into the end of the text, and the empty name then flips the refusal of all whispers.
        const auto name = rest.substr(std::min(rest.find_first_not_of(' '), rest.size()));
        if (name.empty()) {
            options.Refuse(RequestKind::Whispers, !options.Refuses(RequestKind::Whispers));
            m_chat.world.Tell(options.Refuses(RequestKind::Whispers) ? WhispersOff : WhispersOn,
                              NoticeColour::Blue);
        } else {
            BlockOrForgive(CutText(name, LongestName));
        }
        return true;
    }
    return false;
}

void ChatCommands::ShowBlocked() {
    const auto& blocked = m_chat.blocked;
    const bool all = m_chat.options.Refuses(RequestKind::Whispers);
    if (all) m_chat.world.Tell(AllWhispersRefused, NoticeColour::Blue);
    std::string row;
    for (std::size_t i = 0; i < blocked.size(); ++i) {
        row += "$9>$G$0 $8" + InColumn(blocked[i], 14);
        if ((i + 1) % NamesInLine != 0 && i + 1 < blocked.size()) continue;
        m_chat.world.notices.add_notice_line(row, NoticeColour::Blue);
        row.clear();
    }
    if (!all && blocked.empty()) m_chat.world.Tell(ListIsEmpty, NoticeColour::Blue);
}

void ChatCommands::BlockOrForgive(std::string_view name) {
    auto& blocked = m_chat.blocked;
    const auto tell = [&](TextId text, const FormatValue& value) {
        m_chat.world.Tell(text, NoticeColour::Blue, value);
    };
    // The same command blocks and forgives, and letter case counts. Looking for the name first
    // means that a full list can still be shortened; a 21st name is turned down.
    if (const auto old = std::ranges::find(blocked, name); old != blocked.end()) {
        blocked.erase(old);
        tell(Forgiven, name);
    } else if (blocked.size() < MostBlocked) {
        blocked.emplace_back(name);
        tell(Blocked, name);
    } else {
        tell(BlockListIsFull, MostBlocked);
    }
}

bool ChatCommands::PrepareWhisper(std::string_view line) {
    if (line[0] != '\'' && line[0] != '"') return false;
    if (m_chat.options.Refuses(RequestKind::Whispers)) {
        m_chat.world.Tell(WhispersAreOff, Argb(0xFF000080));
        return true;
    }
    // Remembers the quotation mark and the name for later whispers: 'Mei hello leaves 'Mei with a
    // space after it. Without a space in the line, find gives npos and the whole line is taken.
    // The line itself goes on to be sent.
    m_chat.whisperNames.remember_whisper_name(std::string{line.substr(0, line.find(' '))} + ' ', true);
    return false;
}
