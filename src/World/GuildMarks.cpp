/*
 * Fetches guild marks on demand and keeps them by guild number. Of puts an unknown guild into
 * m_wanted, Ask sends the waiting numbers when its place hook runs, and RecvMarkData puts the
 * answer together from four pieces. AskAgain queues a known guild once more, while its old picture
 * stays in use. Clear empties the marks, the queue and the open questions together.
 */
#include "World/GuildMarks.h"

#include "Data/PictureReader.h"

#include <algorithm>

namespace {

constexpr int FirstPiece = 88; // sub command of the packet with the first piece

void SendCharBangpaMarkReq(CFenNetMngr& net, std::uint16_t guild) {
    net.log().Print("SEND::P_CHAR_BANGPA_MARK_REQ");
    net.log().Print("방파 마크 요청 %d", guild);
    net.game().Send(PacketWriter{75, 87}.u16(guild));
}

} // namespace

GuildMarks::GuildMarks(World& world, CFenNetMngr& net, const CImageBox& images, Places& places)
    : m_world{world}, m_net{net}, m_images{images}, m_packets{net.game(), *this}, m_places{places, *this} {
    m_packets.Attach({
        {75, {88, 89, 90, 91}, &GuildMarks::RecvMarkData},
        {75, 92, [](GuildMarks& marks) { marks.m_asked.Take(); }}, // the guild has no mark
        {75, 93, &GuildMarks::RecvMarkUpdate},
    });
    m_places.Attach({{MovePlace::HeroDone, &GuildMarks::Ask}, {ResetPlace::Guilds, &GuildMarks::Clear}});
}

void GuildMarks::Clear() {
    m_marks.clear();
    m_wanted.clear();
    m_asked.Forget();
}

const ImgRecord& GuildMarks::Of(std::uint16_t guild) {
    static const ImgRecord none;
    if (GuildNumber::Bare(guild) == 0) return none;
    if (guild & GuildNumber::Markless) {
        if (!m_dummies) m_dummies = m_images.GetImage("mark_dummy");
        return m_dummies ? m_dummies->GetImgRecord(0, 0) : none;
    }
    // An entry is made at the first call, so later frames find it and don't queue the guild again.
    // The reference stays valid while other marks are added, but not after Clear.
    const auto [mark, isNew] = m_marks.try_emplace(guild);
    if (isNew) m_wanted.push_back(guild);
    return mark->second.picture;
}

void GuildMarks::AskAgain(std::uint16_t guild) {
    guild = GuildNumber::Bare(guild);
    if (guild == 0) return;
    m_marks.try_emplace(guild);
    // Of queues only new entries, so a repeated request must check for itself that the number
    // isn't waiting already.
    if (std::ranges::find(m_wanted, guild) == m_wanted.end()) m_wanted.push_back(guild);
}

// When a question stays without an answer, other marks can still be requested.
void GuildMarks::Ask() {
    constexpr std::size_t atOnce = 6;
    const auto now = m_world.now();
    if (m_asked.IsMissing(now)) m_asked.Forget();
    while (!m_wanted.empty() && m_asked.count() < atOnce) {
        SendCharBangpaMarkReq(m_net, m_wanted.front());
        m_asked.Ask(now, m_wanted.front());
        m_wanted.pop_front();
    }
}

void GuildMarks::RecvMarkData(PacketReader in) {
    const auto piece = static_cast<std::size_t>(in.sub() - FirstPiece);
    const auto guild = GuildNumber::Bare(in.u16());
    m_world.log.Print("[::RECV::] [ P_CHAR_BANGPA_MARK_DATA%d - %d]", piece + 1, guild);
    if (guild == 0) return;
    auto& mark = m_marks[guild];
    // The first piece starts the mark afresh and answers the open question, which lets Ask send
    // another one. Later pieces without a first one are ignored.
    if (piece == 0) {
        mark.arriving = {};
        mark.pieces = 0;
        m_asked.Take([guild](std::uint16_t asked) { return asked == guild; });
    } else if (mark.pieces == 0) {
        return;
    }
    std::ranges::copy(in.bytes(PieceSize), mark.arriving.begin() + piece * PieceSize);
    mark.pieces |= 1u << piece;
    // Complete when all four bits are set, which is 15, in whatever order pieces 2 to 4 came.
    if (mark.pieces != (1u << PieceCount) - 1) return;
    mark.pieces = 0;
    mark.picture = {.size = Picture, .kind = ImageKind::Block};
    PictureReader{m_world.files.depth}.Read(mark.picture, mark.arriving);
}

void GuildMarks::RecvMarkUpdate(PacketReader in) {
    const auto guild = GuildNumber::Bare(in.u16());
    m_world.log.Print("[::RECV::] [ P_CHAR_BANGPA_MARK_UPDATE - %d]", guild);
    AskAgain(guild);
    // Stores the bare number, so that Of no longer takes the dummy for members who carried the
    // Markless bit.
    for (char_type& character : m_world.characters.all())
        if (GuildNumber::Bare(character.identity.guild) == guild) character.identity.guild = guild;
    OnFirst(guild);
}
