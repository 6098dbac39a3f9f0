/*
 * Takes a picture's path from the chat or the window and uploads the picture once the server
 * agrees. Both ways lead to Register, which keeps the path in m_path and asks for permission. The
 * answer arrives in RecvMarkAble, which takes the path out again and lets Send check, convert and
 * send the file. A pause between attempts and the single waiting path keep two uploads from
 * overlapping.
 */
#include "Guild/MarkUpload.h"

#include "Platform/LetterCase.h"
#include "Platform/System.h"
#include "Play/MarkFile.h"

namespace {

constexpr int Messages = 13; // a group of texts
enum Text { NoFile, NotABitmap, Unusable, MayNot, StillBusy, Sent, Wait };
constexpr int Pause = 30; // seconds between two uploads

} // namespace

MarkUpload::MarkUpload(const GameTools& game) : m_game{game}, m_packets{game.net.game(), *this} {
    m_packets.Attach({{75, 82, &MarkUpload::RecvMarkAble}});
    // Both functions use this object, and their hooks are kept in m_hooks. A reset forgets the
    // waiting path and the pause, so the next attempt can start at once.
    m_hooks = {game.chat.steps.Add(ChatStep::GuildMark, [this](std::string& line) { return Type(line); }),
               game.places.reset.Add(ResetPlace::Guilds, [this] {
                   m_path.clear();
                   m_pause = {};
               })};
}

void MarkUpload::Tell(int text, Colour colour) { m_game.world.Tell({Messages, text}, colour); }

bool MarkUpload::Type(const std::string& line) {
    constexpr int words = 12;
    for (const int number : {0, 1}) {
        const auto& word = m_game.chat.Text(words, number);
        // Every line starts with an empty word, so a missing command text has to be passed over.
        if (word.empty() || !LowerCase(line).starts_with(LowerCase(word))) continue;
        const auto path = line.find_first_not_of(' ', word.size());
        // The path starts at the first character after the blanks. Without one it is empty, and
        // Send later reports NoFile.
        Register(path == std::string::npos ? "" : line.substr(path));
        return true;
    }
    return false;
}

void MarkUpload::Register(std::string path) {
    const auto now = m_game.world.now();
    if (!m_pause.IsOver(now)) {
        // Adding 1 keeps the message from naming 0 seconds: 400 ms left are shown as 1.
        const auto seconds = m_pause.Left(now) / 1000 + 1;
        m_game.world.Tell({Messages, Wait}, NoticeColour::Red, seconds);
        return;
    }
    // The pause starts before the check below, so an attempt that only cancels the last one costs
    // the player a pause too.
    m_pause = Deadline::In(Pause, now);
    // A second attempt cancels an upload without an answer.
    if (!std::exchange(m_path, {}).empty()) return Tell(StillBusy);
    m_path = std::move(path);
    m_game.net.game().Send({75, 81});
}

std::string MarkUpload::LastPath() const {
    const auto& last = m_game.option.GuildMarkPath;
    return FromUtf8(last.empty() ? PicturesFolder().string() : last);
}

void MarkUpload::Choose(const std::string& path) {
    Register(path);
    // The path is remembered even if Register refused the attempt, so the window offers it again.
    m_game.option.GuildMarkPath = ToUtf8(path);
    m_game.chat.saveOptions();
    m_game.marks.AskAgain(m_game.world.hero().identity.guild);
}

void MarkUpload::RecvMarkAble(PacketReader in) {
    const bool may = in.u8() != 0;
    m_game.world.log.Print("[::RECV::] [ P_CHAR_BANGPA_MARK_ABLE - %d]", may);
    // The path is taken out before anything can fail, so the next Register doesn't find an upload
    // still waiting.
    const auto path = std::exchange(m_path, {});
    const int said = may ? Send(path) : MayNot;
    Tell(said, said == Sent ? NoticeColour::Blue : NoticeColour::Red);
}

namespace {

// Splits the mark into packets. None of its bytes may be zero in them.
std::array<PacketWriter, GuildMarks::PieceCount> MarkPackets(MarkPixels pixels) {
    for (auto& pixel : pixels) {
        // Red, 0xF800, becomes 0xF880, and blue, 0x001F, becomes 0x011F.
        if ((pixel & 0xFF) == 0) pixel |= 0x80;
        if (pixel >> 8 == 0) pixel |= 0x100;
    }
    constexpr int first = 83;
    const auto bytes = std::as_bytes(std::span{pixels});
    std::array packets{PacketWriter{75, first}, PacketWriter{75, first + 1}, PacketWriter{75, first + 2},
                       PacketWriter{75, first + 3}};
    for (std::size_t i = 0; i < packets.size(); ++i)
        packets[i].bytes(bytes.subspan(i * GuildMarks::PieceSize, GuildMarks::PieceSize));
    return packets;
}

} // namespace

int MarkUpload::Send(const std::string& path) {
    if (path.empty()) return NoFile;
    const std::filesystem::path file{ToUtf8(path)};
    const auto name = file.filename().string();
    // The ending counts from the first dot, in capitals or not. Without a dot, min turns npos into
    // the length of the name, and the empty ending is refused.
    if (!EqualIgnoringCase(name.substr(std::min(name.find('.'), name.size())), ".bmp")) return NotABitmap;
    const auto mark = LoadMark(file, GuildMarks::Picture);
    if (!mark) return Unusable;
    int number = 0;
    for (const auto& packet : MarkPackets(*mark)) {
        m_game.world.log.Print("[::SEND::] [ P_CHAR_BANGPA_MARK_BMP%d - %d]", ++number,
                               packet.packet().size());
        m_game.net.game().Send(packet);
    }
    return Sent;
}
