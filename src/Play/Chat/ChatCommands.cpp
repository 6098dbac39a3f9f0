#include "Play/Chat/ChatCommands.h"

#include "World/SpecialZones.h"

#include <algorithm>
#include <optional>

namespace {

constexpr TextId PlayersNearby{16, 2}, NobodyIsBlocked{25, 0}, AllWhispersRefused{26, 0}, ListIsEmpty{27, 0},
    WhispersAreOff{15, 0};

constexpr int Refusals = 422;
constexpr std::size_t MostBlocked = 20, LongestName = 12;
constexpr int NamesInLine = 5;

// For each kind of request: the command that switches it, and the answers for refusing and accepting.
struct RefusalRow {
    RequestKind what;
    int word, refused, taken;
};
constexpr RefusalRow Rows[] = {
    {RequestKind::Buddies, 1, 6, 7}, {RequestKind::Groups, 8, 9, 10}, {RequestKind::Clubs, 11, 12, 13}};

// Names are listed in columns of 16 characters.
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
bool ChatCommands::Begins(std::string_view line, Word word) const {
    const auto& text = m_chat.Text(word.group, word.index);
    return !text.empty() && line.starts_with(text);
}

bool ChatCommands::Is(std::string_view line, std::initializer_list<Word> words) const {
    return std::ranges::any_of(
        words, [&](Word word) { return Begins(line, word) && line == m_chat.Text(word.group, word.index); });
}

// In these zones only the members of a club can talk.
bool ChatCommands::IsSilentZone(std::string_view line) const {
    const int zone = m_chat.world.zones.number();
    if (zone < 710 || zone > 769) return false;
    return m_chat.channel() != Channel::Group || line.starts_with('`') ||
           (line.starts_with('/') && !m_chat.inHouse);
}

bool ChatCommands::RefuseRequests(std::string_view line) {
    if (Is(line, {{Refusals, 0}})) {
        ShowRefusals();
        return true;
    }
    for (const auto& [what, word, refused, taken] : Rows) {
        if (!Begins(line, {Refusals, word})) continue;
        const bool now = !m_chat.options.Refuses(what);
        m_chat.options.Refuse(what, now);
        m_chat.saveOptions();
        m_chat.world.Tell({Refusals, now ? refused : taken}, NoticeColour::Blue);
        return true;
    }
    if (Begins(line, {Refusals, 0})) {
        const auto option = line.substr(m_chat.Text(Refusals, 0).size());
        const auto digit = option.find_first_not_of(' ');
        const auto typed =
            digit == option.npos ? "" : option.substr(digit, option.find_last_not_of(' ') + 1 - digit);
        if (typed == "0" || typed == "1")
            cancel_pending_requests(typed == "1");
        else
            m_chat.world.notices.add_notice_line(
                Sprintf("ex) %s [option] (option:on = 1, off = 0)", m_chat.Text(Refusals, 0)),
                NoticeColour::Red);
        return true;
    }
    return false;
}

void ChatCommands::ShowRefusals() {
    const auto tell = [this](int text, std::optional<RequestKind> what = {}) {
        const auto& pattern = m_chat.Text(Refusals, text);
        m_chat.world.notices.add_notice_line(
            what ? Sprintf(pattern, m_chat.options.Refuses(*what) ? 1 : 0) : pattern, NoticeColour::Blue);
    };
    tell(2);
    tell(3);
    tell(2);
    tell(4, RequestKind::Buddies);
    tell(5, RequestKind::Whispers);
    tell(14, RequestKind::Groups);
    tell(15, RequestKind::Clubs);
    tell(2);
    m_chat.world.notices.add_notice_line(
        Sprintf("ex) %s [option] (option:on = 1, off = 0)", m_chat.Text(Refusals, 0)), NoticeColour::Red);
}

void ChatCommands::cancel_pending_requests(bool refused) {
    for (const auto& row : Rows) m_chat.options.Refuse(row.what, refused);
    m_chat.options.Refuse(RequestKind::Whispers, refused);
    m_chat.saveOptions();
    m_chat.world.Tell({Refusals, refused ? 6 : 7}, NoticeColour::Blue);
    m_chat.world.Tell({refused ? 21 : 20, 0}, NoticeColour::Blue);
    m_chat.world.Tell({Refusals, refused ? 9 : 10}, NoticeColour::Blue);
    m_chat.world.Tell({Refusals, refused ? 12 : 13}, NoticeColour::Blue);
}

bool ChatCommands::RunCommand(std::string_view line) {
    return m_chat.commands.Dispatch(line, m_chat.inHouse);
}

bool ChatCommands::SwitchLog(std::string_view line) {
    constexpr std::string_view Command = "/chatlog";
    if (!line.starts_with(Command)) return false;
    const auto words = SplitString(line.substr(Command.size()), " ", true);
    const auto tell = [this](std::string_view text) {
        m_chat.world.notices.add_notice_line(text, NoticeColour::Blue);
    };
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
    if (!Is(line, {{16, 0}, {16, 1}}) || HidesPlayerList(m_chat.world.zones.number())) return false;
    m_chat.whisperNames.remember_whisper_name(line, true);
    std::vector<std::string> names;
    for (const char_type& character : m_chat.world.characters.all())
        if (const auto& who = character.identity; IsPlayer(character.id()) && !who.plain_name.empty())
            names.push_back((who.agi != 0 ? "$A" : "$1") + who.plain_name);
    std::ranges::sort(names);
    std::string row;
    for (std::size_t i = 0; i < names.size(); ++i) {
        row += InColumn(names[i], 18);
        if ((i + 1) % NamesInLine != 0 && i + 1 < names.size()) continue;
        m_chat.lines.Add(row, -1);
        row.clear();
    }
    m_chat.lines.Add(Sprintf(m_chat.Text(PlayersNearby), names.size()), -1);
    return true;
}

bool ChatCommands::Block(const std::string& line) {
    const auto remember = [&] { m_chat.whisperNames.remember_whisper_name(line, true); };
    auto& options = m_chat.options;
    if (Is(line, {{19, 0}, {19, 1}})) {
        remember();
        options.Refuse(RequestKind::Whispers, false);
        m_chat.blocked.clear();
        m_chat.world.Tell(NobodyIsBlocked, NoticeColour::Blue);
        return true;
    }
    if (Is(line, {{18, 0}, {18, 1}})) {
        remember();
        ShowBlocked();
        return true;
    }
    for (const Word word : {Word{17, 0}, Word{17, 1}}) {
        if (!Begins(line, word)) continue;
        const auto rest = std::string_view{line}.substr(m_chat.Text(word.group, word.index).size());
        if (!rest.empty() && rest[0] != ' ') continue;
        remember();
        const auto name = rest.substr(std::min(rest.find_first_not_of(' '), rest.size()));
        if (name.empty()) {
            options.Refuse(RequestKind::Whispers, !options.Refuses(RequestKind::Whispers));
            m_chat.world.Tell({options.Refuses(RequestKind::Whispers) ? 21 : 20, 0}, NoticeColour::Blue);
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
    const auto tell = [&](int text, const FormatValue& value) {
        m_chat.world.Tell({text, 0}, NoticeColour::Blue, value);
    };
    if (const auto old = std::ranges::find(blocked, name); old != blocked.end()) {
        blocked.erase(old);
        tell(22, name);
    } else if (blocked.size() < MostBlocked) {
        blocked.emplace_back(name);
        tell(23, name);
    } else {
        tell(24, MostBlocked);
    }
}

bool ChatCommands::PrepareWhisper(std::string_view line) {
    if (line[0] != '\'' && line[0] != '"') return false;
    if (m_chat.options.Refuses(RequestKind::Whispers)) {
        m_chat.world.Tell(WhispersAreOff, Argb(0xFF000080));
        return true;
    }
    m_chat.whisperNames.remember_whisper_name(std::string{line.substr(0, line.find(' '))} + ' ', true);
    return false;
}
