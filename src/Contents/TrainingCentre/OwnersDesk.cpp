/*
 * Holds the owner's side of the talk with the server: it sends the requests of the owner's windows
 * and writes the answers into the centres of the CentreBook. Several answers don't say which
 * centre or text they are about, so the request is remembered in an Awaited value and taken out
 * when the answer comes. A mark needs two rounds, first the question and then, once the server
 * agrees, the pixels in pieces. Members come as a packet with counts followed by one packet for
 * each member.
 */
#include "TrainingCentre/OwnersDesk.h"

#include "Platform/LetterCase.h"
#include "Platform/System.h"
#include "Play/Chat/Chat.h"
#include "TrainingCentre/OwnerPages.h"

OwnersDesk::OwnersDesk(const GameTools& game, CentreBook& book)
    : m_game{game}, m_book{book}, m_packets{game.net.game(), *this} {
    m_packets.Attach({
        {177, 2, &OwnersDesk::RecvPtcCharmInfo},
        {177, 8, &OwnersDesk::RecvPtcTitleAsk},
        {177, 10, &OwnersDesk::RecvPtcUseMoneyAsk},
        {177, 12, &OwnersDesk::RecvPtcBankAsk},
        {177, 15, &OwnersDesk::RecvPtcMarkUploadAsk},
        {177, 31, &OwnersDesk::RecvPtcMembershipInfo},
        {177, 33, &OwnersDesk::RecvPtcMembershipList},
    });
}

void OwnersDesk::Clear() {
    ForgetMark();
    m_title.Forget();
    m_upload.Forget();
    m_fee.Forget();
    m_moneyBox.Forget();
}

// Uses current() without a check, so callers must have found a centre first. Its number is kept
// because the player may be in another centre when the answer arrives.
void OwnersDesk::Ask(Awaited<int>& question, const PacketWriter& packet) {
    question.Ask(m_game.world.now(), m_book.current()->number);
    m_game.net.game().Send(packet);
}

// The centre that the question was about, or the current one if no question is waiting. The result
// can be null, so callers check it.
Centre* OwnersDesk::AskedFor(Awaited<int>& question) {
    const auto number = question.Take();
    return number ? m_book.Find(*number) : m_book.current();
}

// Charms.

void OwnersDesk::RecvPtcCharmInfo(PacketReader in) {
    constexpr std::size_t most = 64;
    CentreCharm charm;
    in.skip(1);
    for (auto& [least, highest] : charm.amounts) {
        least = in.u8();
        highest = in.u8();
    }
    charm.price = in.u64();
    // The place in this list is the row that FindCharm looks up, so the order of arrival counts.
    // Rows after the 64th are dropped.
    if (m_book.charms.size() < most) m_book.charms.push_back(charm);
}

const CentreCharm* OwnersDesk::FindCharm(int row) const {
    const auto place = static_cast<std::size_t>(row);
    return row >= 0 && place < m_book.charms.size() ? &m_book.charms[place] : nullptr;
}

// The limit of the last charm depends on the centre's level.
CentreCharm::Range OwnersDesk::LimitsOf(int charm, std::size_t amount) const {
    const Centre* centre = m_book.current();
    // Charms below the last have one row each, at their number less 1. The last has a row for each
    // level: at level 2 its first, at level 4 the one two rows further.
    const int row = charm < Charms || !centre ? charm - 1 : charm - 1 + centre->level - 2;
    const CentreCharm* sold = FindCharm(row);
    return sold ? sold->amounts.at(amount) : CentreCharm::Range{};
}

std::uint64_t OwnersDesk::PriceOf(int charm, const std::array<int, 2>& amounts) const {
    const CentreCharm* sold = FindCharm(charm - 1);
    // The price is for one unit of both amounts: 100 coins with amounts 5 and 3 make 1,500.
    return sold ? sold->price * static_cast<unsigned>(amounts[0]) * static_cast<unsigned>(amounts[1]) : 0;
}

void OwnersDesk::SendPtcUseCharmRequest(int effect, int charm, const std::array<int, 2>& amounts) {
    const Centre* centre = m_book.current();
    if (!centre || !FindCharm(charm - 1) || LimitsOf(charm, 0).most == 0) return;
    m_game.net.game().Send(PacketWriter{177, 5}
                               .u8(centre->number)
                               .u8(effect)
                               .u8(charm)
                               .u8(amounts[0])
                               .u8(amounts[1])
                               .u64(PriceOf(charm, amounts)));
}

// Title and mark.

void OwnersDesk::SendPtcTitleText(const std::string& title) {
    constexpr std::size_t longest = 120;
    const Centre* centre = m_book.current();
    if (!centre) return;
    const auto now = m_game.world.now();
    // The answer holds just a result, so the title is kept here, cut to the length that is sent,
    // until RecvPtcTitleAsk gives it to the centre.
    m_title.Ask(now, {centre->number, std::string{CutText(title, longest)}});
    m_game.net.game().Send(PacketWriter{177, 7}.u8(centre->number).chars(title, longest));
    if (m_mark.empty()) return;
    // The pixels wait with their centre until the server agrees, apart from m_mark, which the
    // title page forgets when it closes.
    m_upload.Ask(now, {centre->number, m_mark});
    m_game.net.game().Send(PacketWriter{177, 14}.u8(centre->number));
}

void OwnersDesk::RecvPtcTitleAsk(PacketReader in) {
    const bool refused = in.i32() != 0;
    // Taken before the result is looked at, so that a refusal ends the question too.
    const auto title = m_title.Take();
    if (Centre* centre = title && !refused ? m_book.Find(title->centre) : nullptr)
        centre->title = title->text;
}

std::string OwnersDesk::LastMarkFile() const {
    const auto& last = m_game.option.DoorplatePath;
    return FromUtf8(last.empty() ? PicturesFolder().string() : last);
}

// A name without a folder is looked up in the game's folder.
bool OwnersDesk::ChooseMark(const std::string& file) {
    constexpr std::string_view ending = ".bmp";
    if (file.empty()) return false;
    std::string path = ToUtf8(file);
    // A typed "sign" becomes "sign.bmp", while "SIGN.BMP" stays as it is, because the search is
    // made in lower case.
    if (LowerCase(path).find(ending) == std::string::npos) path += ending;
    auto mark = LoadMark(path, CentreMark::PictureSize);
    if (!mark) return false;
    m_mark = std::move(*mark);
    const auto pixels = std::as_bytes(std::span{m_mark});
    // Pieces times Piece must not exceed the picture's size in bytes, or subspan would reach past
    // its end. SendPtcMarkData cuts the pixels in the same way.
    for (std::size_t piece = 0; piece < CentreMark::Pieces; ++piece)
        m_preview.Take(piece, pixels.subspan(piece * CentreMark::Piece, CentreMark::Piece));
    m_game.option.DoorplatePath = ToUtf8(file);
    m_game.chat.saveOptions();
    return true;
}

void OwnersDesk::RecvPtcMarkUploadAsk(PacketReader in) {
    const bool refused = in.i32() != 0;
    const auto upload = m_upload.Take();
    if (upload && !refused) SendPtcMarkData(*upload);
}

void OwnersDesk::SendPtcMarkData(const Upload& upload) {
    const auto pixels = std::as_bytes(std::span{upload.mark});
    for (std::size_t piece = 0; piece < CentreMark::Pieces; ++piece) {
        m_game.world.log.Print("SEND::P_PTC_MARK_DATA S:%d I:%d DS:%d", upload.centre, piece,
                               CentreMark::Piece);
        m_game.net.game().Send(PacketWriter{177, 17}
                                   .u8(upload.centre)
                                   .u8(piece)
                                   .bytes(pixels.subspan(piece * CentreMark::Piece, CentreMark::Piece)));
    }
    m_game.world.log.Write("SEND::P_PTC_MARK_DATA_END");
    m_game.net.game().Send(PacketWriter{177, 18}.u8(upload.centre));
}

// Money.

std::uint64_t OwnersDesk::SendPtcEntryFee(std::uint64_t fee) {
    constexpr std::uint64_t leastForLevel = 5 * FeeUnit;
    const Centre* centre = m_book.current();
    if (!centre || fee < FeeUnit) return 0;
    // The least fee grows with the level, by 5 units for each: at level 3 it is 15 units. The
    // raised fee is returned so that the page can show it.
    fee = std::max(fee, static_cast<unsigned>(centre->level) * leastForLevel);
    Ask(m_fee, PacketWriter{177, 9}.u8(centre->number).u64(fee));
    return fee;
}

void OwnersDesk::RecvPtcUseMoneyAsk(PacketReader in) {
    Centre* centre = AskedFor(m_fee);
    if (in.u8() == 0 && centre) centre->fee = in.u64();
}

void OwnersDesk::SendPtcMoneyBoxRequest(MoneyBox way, std::uint64_t amount) {
    if (const Centre* centre = m_book.current())
        Ask(m_moneyBox, PacketWriter{177, 11}.u8(centre->number).u8(way).u64(amount));
}

void OwnersDesk::RecvPtcBankAsk(PacketReader in) {
    Centre* centre = AskedFor(m_moneyBox);
    if (in.u8() == 0 && centre) centre->balance = in.u64();
}

// Members.

void OwnersDesk::SendPtcChargeInfoRequest() {
    if (const Centre* centre = m_book.current())
        m_game.net.game().Send(PacketWriter{177, 32}.u8(centre->number));
}

void OwnersDesk::RecvPtcMembershipInfo(PacketReader in) {
    Centre* centre = m_book.Find(in.u8());
    if (!centre) return;
    for (int& count : centre->memberCounts) count = in.u8();
    // The old list is set aside for comparison while the new one arrives. If it is empty,
    // lastMembers stays, so a second packet with counts right after the first doesn't lose it.
    if (!centre->members.empty()) centre->lastMembers = std::exchange(centre->members, {});
}

void OwnersDesk::RecvPtcMembershipList(PacketReader in) {
    Centre* centre = m_book.Find(in.u8());
    if (!centre || centre->members.size() >= Centre::MostMembers) return;
    const auto id = in.u32();
    const auto row = centre->members.size();
    const auto& last = centre->lastMembers;
    // If member 7 led the old list and member 8 leads the new one, row 0 now belongs to somebody
    // else. The presses are told about the list's area then, before the row changes under the
    // player's pointer.
    if (row < last.size() && last[row].id != id)
        m_game.ui.presses.OnRows(UxPTCMembership::Id, UxPTCMembership::Members);
    centre->members.push_back({id, in.text(13)});
}

void OwnersDesk::SendPtcMemberInvite(const std::string& name) {
    const Centre* centre = m_book.current();
    if (centre && !name.empty())
        m_game.net.game().Send(PacketWriter{177, 34}.u8(centre->number).name(name).u8(0));
}

void OwnersDesk::SendPtcMemberRemove(std::uint32_t member) {
    Centre* centre = m_book.current();
    if (!centre) return;
    const auto found = std::ranges::find(centre->members, member, &Centre::Member::id);
    if (found == centre->members.end()) return;
    // The member leaves the list at once, without waiting for the server.
    centre->members.erase(found);
    m_game.net.game().Send(PacketWriter{177, 37}.u8(centre->number).u32(member));
}
