/*
 * Reads the packets of the chat and shows what they bring. The constructor ties the packet numbers
 * to their methods. Near lines are passed on to Chat::Hear, while whispers are filtered, refused,
 * shown and logged here, and the other texts go straight to notices or the chat's lines. Between
 * packets the methods share nothing but the chat.
 */
#include "Play/Chat/Hearing.h"

#include "Support/GameText.h"
#include "World/SpecialZones.h"

namespace {

constexpr TextId NobodyHeard{38, 0}, OthersWhisper{37, 0}, SystemWord{360, 7}, RefusesToHear{28, 0};

constexpr int WhisperSound = 304;
enum { Whisper = 2, ImportantWhisper = 7 }; // the important one can't be refused
constexpr std::size_t LongestLine = 255, LongestWhisper = 59;

// Names the player whose whisper was refused. The same numbers, 99 and 0, come in at RecvRefused.
void SendCharChatReject(CFenNetMngr& net, std::string_view name) {
    net.log().Print("SEND::P_CHAR_CHAT_REJECT");
    net.game().Send(PacketWriter{99, 0}.name(name));
}

} // namespace

Hearing::Hearing(Chat& chat) : m_chat{chat}, m_packets{chat.net.game(), *this} {
    m_packets.Attach({
        {99, 0, &Hearing::RecvRefused},
        {100, 1, &Hearing::RecvNearLine},
        {100, {Whisper, ImportantWhisper}, &Hearing::RecvWhisper},
        {100, 3, &Hearing::RecvCeremonyLine},
        {100, 4, &Hearing::RecvPlainLine},
        {100, 99, &Hearing::RecvError},
        {100, 100, &Hearing::RecvSystem},
    });
}

void Hearing::RecvNearLine(PacketReader in) {
    constexpr int longest = 60;
    const auto speaker = in.u32();
    auto name = in.name(), text = in.rest(LongestLine);
    m_chat.net.log().Print("RECV::P_CHAR_CHAT_SUB_1 id %d, name %s len = %d maxlen = %d", speaker,
                           GameText{name}, text.size(), longest);
    m_chat.Hear(Channel::Near, {speaker, std::move(name), std::move(text)});
}

void Hearing::RecvWhisper(PacketReader in) {
    const auto from = in.u32();
    // An echo is the hero's own whisper coming back, and partner is then the one he wrote to.
    const bool echo = in.skip(4).u8() != 0;
    const auto partner = in.name();
    auto text = InOneLine(in.rest(LongestWhisper));
    m_chat.world.data.words.FilterText(text);
    if (!echo) {
        // Comes before the refusal, so even a refused player is remembered as somebody to whisper
        // to.
        m_chat.whisperNames.remember_whisper_name(Sprintf("'%s ", partner), false);
        const bool refused = m_chat.options.Refuses(RequestKind::Whispers) || m_chat.IsBlocked(partner);
        if (in.sub() == Whisper && refused) return SendCharChatReject(m_chat.net, partner);
    }
    // Only an echo reports this; an empty whisper from somebody else is dropped without a notice.
    if (text.empty()) { // the whisper has reached nobody
        if (!echo) return;
        m_chat.world.Tell(NobodyHeard, NoticeColour::Blue);
        return m_chat.ui.playSound(WhisperSound);
    }
    // May be null when the speaker isn't among the characters here; the line is then shown without
    // a balloon.
    const char_type* speaker = m_chat.world.characters.find_char_index(from);
    const auto& own = m_chat.world.hero().identity.plain_name;
    constexpr int kind = RowOf(Channel::Whisper).logKind;
    if (echo) {
        ShowWhisper(speaker, Sprintf(m_chat.Text(OthersWhisper), partner, text));
        // If Li Wei is the hero, an echo is logged as Li Wei->Mei, and a whisper from Mei as
        // Mei->Li Wei.
        m_chat.log.WriteChatLog(text, own, kind, partner);
    } else {
        ShowWhisper(speaker, Sprintf("$0%s$G$0:$4%s", partner, text));
        m_chat.ui.playSound(WhisperSound);
        m_chat.log.WriteChatLog(text, partner, kind, own);
    }
}

void Hearing::ShowWhisper(const char_type* speaker, const std::string& line) {
    m_chat.world.notices.add_notice_line(line, NoticeColour::Blue);
    m_chat.lines.Add(line, RowOf(Channel::Whisper).kind);
    if (speaker) m_chat.ShowBalloon(*speaker, line, RowOf(Channel::Whisper).kind);
}

void Hearing::RecvCeremonyLine(PacketReader in) {
    const auto* zone = m_chat.world.zones.current();
    // The notice appears only if the hero stands in a wedding place when the packet arrives.
    if (!zone || !IsWeddingPlace(zone->AreaOf(m_chat.world.hero().motion.at))) return;
    auto text = in.skip(4).rest(LongestLine);
    m_chat.world.data.words.FilterText(text);
    m_chat.world.notices.add_notice_line(text, NoticeColour::Purple);
}

void Hearing::RecvPlainLine(PacketReader in) { m_chat.lines.Add(in.rest(LongestLine)); }

void Hearing::RecvError(PacketReader in) {
    m_chat.world.notices.add_notice_line(in.rest(LongestLine), NoticeColour::Red);
}

void Hearing::RecvSystem(PacketReader in) {
    const auto line = "$6" + in.rest(LongestLine);
    // The log strips the $6 again, so the file gets the text without it.
    m_chat.log.WriteChatLog(line, m_chat.Text(SystemWord), ChatLogKind::System);
    m_chat.world.notices.add_notice_line(line, NoticeColour::Purple);
}

void Hearing::RecvRefused(PacketReader in) {
    m_chat.world.Tell(RefusesToHear, NoticeColour::Purple, in.text(32));
}
