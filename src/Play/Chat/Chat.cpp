/*
 * Carries chat lines in both directions. A typed line goes from the box through Submit and
 * SubmitChatLine, where a chat step can take it, to Send, which picks the channel, checks for
 * repeats and switched-off channels, and sends the packet. A line from others enters through Hear,
 * which drops unwanted ones, cleans the text and passes it to the message list, the log and the
 * speech balloon. The active channel, m_channel, decides where a line without a prefix goes.
 */
#include "Play/Chat/Chat.h"

#include "Interface/TextLines.h"
#include "Support/GameText.h"
#include "World/SpecialZones.h"

#include <algorithm>
#include <utility>

namespace {

constexpr TextId RepeatsTooMuch{14, 0}; // the first of several warnings
constexpr std::size_t LongestTyped = 119, LongestSent = 60, LongestObject = 100;
constexpr int BalloonColumns = 130;

bool IsQuote(char c) { return c == '\'' || c == '"'; }

// The packet has no field for the channel; the first character of the text tells it, so Send must
// have put the prefix there.
void SendCharChat(CFenNetMngr& net, std::string_view text) {
    net.game().Send(PacketWriter{100, 0}.chars(text, text.size()));
    net.log().Print("SEND::P_CHAR_CHAT");
}

// Guild lines have the kind 100 or more, so they are tested as a range. Room and group, 2 and 90,
// share the last colour.
constexpr Colour BalloonOf(int kind) {
    if (kind == RowOf(Channel::Whisper).kind) return Argb(0x80600060);
    if (kind >= RowOf(Channel::Guild).kind) return Argb(0x80606000);
    return kind == RowOf(Channel::Near).kind ? Argb(0x80004060) : Argb(0x80006000);
}

} // namespace

std::string InOneLine(std::string text) {
    // The cast matters: where char is signed, bytes from 128 up are negative and would be replaced
    // too, which would destroy letters outside ASCII.
    std::ranges::replace_if(
        text, [](char c) { return static_cast<unsigned char>(c) < ' '; }, ' ');
    return text;
}

Chat::Chat(const ChatServices& services)
    : ChatServices{services}, log{ui.texts, world.files.folder, calendar} {
    m_hooks = {
        places.enter.Add(EnterPlace::ChatLine, [this] { OpenLine(); }),
        places.reset.Add(ResetPlace::InterfaceFlags, [this] { Reset(); }),
        places.reset.Add(ResetPlace::Conversations, [this] { ForgetPlayer(); }),
        places.leftPress.Add(LeftPressPlace::HeroBusy,
                             [this](const MouseInput&) {
                                 // Nothing may be under the pointer. The press is only used when
                                 // the player has typed a lone quote, as start_whisper_to checks.
                                 const auto* pointed = world.view.pointed;
                                 return pointed && IsPlayer(pointed->id()) &&
                                        start_whisper_to(pointed->identity.plain_name);
                             }),
        places.keys.Add(KeyPlace::Chat, [this](const KeyEvent& key) { return OnKey(key); }),
    };
}

void Chat::Reset() {
    m_flood.Forget();
    m_channel = Channel::Near;
    lines.Clear();
}

// Another player uses the client now.
void Chat::ForgetPlayer() {
    m_history = {};
    whisperNames = {};
    blocked.clear();
    for (const auto kind : {RequestKind::Groups, RequestKind::Clubs, RequestKind::Matches})
        options.Refuse(kind, false);
}

// The box in which the player types.

void Chat::OpenLine() {
    auto& box = ui.edits[EditControlTable::Chat];
    box.onEnter = [this](EditBox& of) { Submit(of); };
    box.onEscape = [this](EditBox&) { whisperNames.Rewind(); };
}

void Chat::Submit(EditBox& box) {
    // The text is copied before the box is emptied, and the box is emptied before the line is
    // handled, so whatever a chat step writes into it stays.
    std::string line = box.text();
    whisperNames.Rewind();
    box.SetText("");
    // For a line of spaces find_last_not_of returns npos, and adding 1 wraps to 0, so the line
    // becomes empty and isn't sent.
    line.resize(line.find_last_not_of(' ') + 1);
    if (!line.empty()) SubmitChatLine(line);
}

bool Chat::OnKey(const KeyEvent& key) {
    auto& box = ui.edits[EditControlTable::Chat];
    const bool up = key.key == Key::Up;
    if (!key.pressed || (!up && key.key != Key::Down) || ui.edits.focused() != &box) return false;
    std::string line;
    // With Control the arrows go through the typed lines, without it through the names for
    // whispers. If there are no names yet, the key still counts as used and the text stays.
    if (key.modifiers.control)
        line = up ? m_history.Older() : m_history.Newer();
    else if (whisperNames.names().empty())
        return true;
    else
        line = whisperNames.Step(up ? -1 : 1);
    box.SetText(line);
    // The next word replaces a whole line. After a name it must not, or everybody would hear what was meant for one.
    if (!line.ends_with(' ')) box.SelectAll();
    return true;
}

bool Chat::start_whisper_to(std::string_view name) {
    auto& box = ui.edits[EditControlTable::Chat];
    // The size is tested before the first character is read. Either quote will do, but the new
    // text begins with a single one, the prefix of whispers.
    if (box.state() == EditState::Hidden || box.text().size() != 1 || !IsQuote(box.text()[0])) return false;
    box.SetText(Sprintf("'%s ", name));
    return true;
}

// Sending.

bool Chat::SubmitChatLine(const std::string& typed) {
    // The history gets the line as it was typed, before it is cut and even if a chat step takes
    // it.
    m_history.Add(typed);
    std::string line{CutText(typed, LongestTyped)};
    if (line.empty() || steps.Offer(All<ChatStep>, line)) return true;
    return Send(std::move(line));
}

void Chat::SwitchChannel(Channel to, bool on) {
    // Switching off a channel that isn't active changes nothing, so a late call can't end another
    // channel.
    if (on)
        m_channel = to;
    else if (m_channel == to)
        m_channel = Channel::Near;
}

// A line that the player has begun in the channel still goes there, where nobody hears it.
void Chat::EndChannel(Channel gone) {
    constexpr std::string_view elsewhere = ";]`'\"/"; // a line that begins so isn't for the channel
    auto& box = ui.edits[EditControlTable::Chat];
    const bool begun = !box.empty() || box.IsBeingWritten();
    // When the guild channel ends, "hello" becomes "]hello", while "/hello" stays. This must
    // happen before the switch, which resets m_channel.
    if (m_channel == gone && begun && elsewhere.find(box.text()[0]) == elsewhere.npos)
        box.SetText(RowOf(gone).prefix + box.text());
    SwitchChannel(gone, false);
}

bool Chat::Send(std::string line) {
    // Typing the prefix of the active channel sends the line to those who stand near.
    Channel to = m_channel;
    // While the guild channel is active, "hi" is sent as "]hi", and "]hi" as "hi". From Near,
    // "]hi" goes to the guild. The prefix is taken off here and put back at the end, so the limits
    // and the check for repeats see only the words.
    for (const Channel channel : {Channel::Room, Channel::Guild, Channel::Group})
        if (line.starts_with(RowOf(channel).prefix)) {
            to = channel == m_channel ? Channel::Near : channel;
            line.erase(0, 1);
            break;
        }

    const bool object = std::ranges::any_of(std::array{"/Loadobj", "/Pushobj", "/Pjo"},
                                            [&](const char* command) { return line.starts_with(command); });
    line = CutText(line, object ? LongestObject : LongestSent);
    if (line.empty()) return true;

    // Only a swallowed line returns false. After a warning the line is still sent.
    switch (m_flood.Judge(line, world.now())) {
    case FloodGuard::Answer::Swallow:
        return false;
    case FloodGuard::Answer::Warn: {
        constexpr int warnings = 5;
        // exchange returns the present number and stores the next, so the warnings take turns: 0,
        // 1, 2, 3, 4 and then 0 again.
        world.Tell(RepeatsTooMuch + std::exchange(m_warning, (m_warning + 1) % warnings));
        break;
    }
    case FloodGuard::Answer::Send:
        break;
    }

    const auto& row = RowOf(to);
    // Whispers and commands pass even if the option of the channel is off, as they aren't meant
    // for it.
    if (row.option && !options.Has(*row.option) && line[0] != '\'' && line[0] != '/') {
        world.Tell(row.off, NoticeColour::Blue);
        return true;
    }
    // Near has the prefix 0, so its lines go out unchanged.
    if (row.prefix) line.insert(0, 1, row.prefix);
    SendCharChat(net, line);
    return true;
}

// Receiving.

bool Chat::IsBlocked(std::string_view name) const {
    return std::ranges::find(blocked, name) != blocked.end();
}

void Chat::Hear(Channel channel, Said said) {
    const auto& row = RowOf(channel);
    char_type* speaker = world.characters.find_char_index(said.speaker);
    // The player's own lines are shown even if the name is blocked. A speaker who isn't among the
    // known characters is still checked by name.
    if (!(speaker && world.characters.IsHero(*speaker)) && IsBlocked(said.name)) return;
    if (row.option && !options.Has(*row.option)) return;
    // Name and text are cleaned before their first use, so list, log and balloon all get the same
    // words.
    said.name = InOneLine(std::move(said.name));
    said.text = InOneLine(std::move(said.text));
    world.data.words.FilterText(said.text);
    // A negative kind stands for the channel's usual one; a guild's line can bring its own, such
    // as 107 for guild 7.
    const int kind = said.kind < 0 ? row.kind : said.kind;
    const bool nameless = channel == Channel::Near && HidesSpeakers(world.zones.number());

    const auto words = Sprintf(" $%c%s", row.colour, said.text);
    lines.Add(Sprintf("$P$9%s:$G%s", nameless ? std::string(6, ' ') : said.name, words), kind, said.lit);
    log.WriteChatLog(said.text, said.name, row.logKind);
    // Without a character there is nobody to hang a balloon on, but the line is already in the
    // list and the log.
    if (!speaker) return;
    // The expert dungeon hides the names of those who fight in it.
    const bool secret = channel == Channel::Group && world.ask.isBoundForExpertDungeon();
    const auto name = nameless ? "" : Sprintf("$P$9%s:$G", secret ? "???" : strip_color_codes(said.name));
    ShowBalloon(*speaker, name + words, kind, said.titled);
    if (channel == Channel::Near) OnHeard(*speaker, said.text);
}

void Chat::ShowBalloon(const char_type& speaker, std::string_view text, int kind, bool titled) {
    std::vector<HeadRow> rows;
    for (auto& part : BreakMarked(text, BalloonColumns)) rows.push_back({std::move(part)});
    // The kind 100 is a guild line without a number and gets a fixed picture. For others GuildOf
    // finds the guild: 107 gives 7, and kinds below 100 give 0, no mark.
    const bool markless = kind == RowOf(Channel::Guild).kind;
    if (!rows.empty()) {
        rows[0].mark = markless ? ui.Picture({"gamein", 7, 6}) : marks.Of(GuildOf(kind));
        rows[0].ally = speaker.identity.party && !rows[0].mark.empty();
    }
    const auto* titles = titled ? overheads.titles.Find(speaker) : nullptr;
    // Inserted last, because the mark belongs to the first row of the text and not to the title
    // above it.
    if (titles && !titles->fame.text.empty()) rows.insert(rows.begin(), {"$C$F" + titles->fame.text});
    overheads.Say(speaker, std::move(rows), BalloonOf(kind));
}
