/*
 * Keeps what the server tells about a union's house and sends the player's requests for it, all in
 * packets of group 45. A visit starts in Serve, which stores the house's number and sends the
 * matching request. The auction and the information open at once and fill as packets arrive; the
 * two notice pages open only when the server agrees. Manor reads this state through the accessors,
 * and Show clears the old bids and facts before a page opens.
 */
#include "UnionHouse/UnionHouse.h"

#include "Interface/OwnText.h"
#include "Play/Chat/Chat.h"
#include "Play/Invitations.h"
#include "Play/NpcServices.h"
#include "UnionHouse/Manor.h"

namespace {

constexpr TextId WriteNoticeFirst{361, 1}, NoticeIsUp{361, 2};

// The entries without a value count on from the one above, so NoticePiece is 97 and LeaveAuction
// is 110. Inserting an entry would change the numbers that are sent after it.
enum Request {
    BeginNotice = 96,
    NoticePiece,
    EndNotice,
    AskToWrite,
    AskNotice,
    PlaceBid = 105,
    EndBid = 107,
    EnterAuction = 109,
    LeaveAuction,
    GiveCommand,
    AskInformation = 114,
    ConfirmLease,
    AskToRead = 118
};

} // namespace

UnionHouse::UnionHouse(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    constexpr std::size_t longestNotice = 237;
    // Subs 103 and 117 share a handler, which tells them apart by the sub.
    m_packets.Attach({
        {45, 96, [](UnionHouse& house) { house.m_notice.Begin(); }},
        {45, 97, [](UnionHouse& house, PacketReader in) { house.m_notice.Add(in); }},
        {45, 98, [](UnionHouse& house) { house.m_notice.End(longestNotice); }},
        {45, 99, &UnionHouse::RecvCharUnionHouseHost},
        {45, 102, &UnionHouse::RecvCharUnionHouseAuctionListBegin},
        {45, {103, 117}, &UnionHouse::RecvCharUnionHouseAuctionListMid},
        {45, 104, &UnionHouse::RecvCharUnionHouseAuctionListEnd},
        {45, 112, [](UnionHouse& house) { house.SetTime(0); }},
        {45, 113, &UnionHouse::RecvCharUnionHouseAuctionStatus},
        {45, 114, &UnionHouse::RecvCharUnionHouseInfo},
        {45, 118, &UnionHouse::RecvCharUnionHouseRentHouse},
    });
    // The first entry closes only the auction page, while the second closes the window on whatever
    // page it is.
    m_places.Attach({
        {TransientPlace::UnionHouseAuction,
         [](UnionHouse& house) { return house.page() == Auction && house.Close(); }},
        {TransientPlace::UnionHouseNotice, &UnionHouse::Close},
        {ResetPlace::UnionHouse, &UnionHouse::Forget},
    });
    m_hooks = {game.ui.windows.Provide<Manor>(*this),
               game.services.Provide(NpcService::UnionHouse, [this](const NpcCall& call) { Serve(call); })};
}

int UnionHouse::page() const {
    const auto manor = m_game.ui.windows.GetWindow(Manor::Id);
    return manor ? manor->mode() : 0;
}

bool UnionHouse::Close() { return m_game.ui.windows.ShowWindow(0, Manor::Id); }

// Packets that arrived after the last visit are outdated.
void UnionHouse::Show(Page shown) {
    // A page that is already open keeps its data; going on would wipe bids or facts that have just
    // arrived.
    if (page() == shown) return;
    Close();
    m_bids.Clear();
    m_ownBid.reset();
    m_facts.reset();
    m_game.ui.windows.ShowWindow(shown, Manor::Id);
}

void UnionHouse::Send(int sub) { m_game.net.game().Send(PacketWriter{45, sub}.u16(m_house)); }

void UnionHouse::Serve(const NpcCall& keeper) {
    // The answers to the last two come before the window opens.
    constexpr int wishes[] = {EnterAuction, AskInformation, AskToWrite, AskToRead};
    // The choices 1 to 4 follow the order of Page and of the wishes. A choice of 0 wraps round to
    // a huge number and fails the same test as one that is too high.
    const auto wish = static_cast<std::size_t>(keeper.choice - 1);
    if (wish >= std::size(wishes)) return;
    // Forget has to come before the new number is stored: closing the auction page sends
    // LeaveAuction, which must still name the old house.
    if (keeper.argument != m_house) Forget();
    m_house = keeper.argument;
    Send(wishes[wish]);
    if (keeper.choice == Auction || keeper.choice == Information)
        Show(static_cast<Page>(keeper.choice));
    else
        m_game.world.choice.Await();
}

// The server keeps sending the auction's changes until it is told that the player has left.
void UnionHouse::Leave(int left) {
    if (left == Auction) Send(LeaveAuction);
}

// The bids and facts are not cleared here, because Show does that before the next page opens.
void UnionHouse::Forget() {
    Close();
    m_status = NoAuction;
    m_message.clear();
    m_notice.Begin();
}

void UnionHouse::RecvCharUnionHouseHost(PacketReader in) {
    // The answer counts only while one is awaited, and it does not replace a notice that is being
    // read.
    if (m_game.world.choice.Arrives() && in.u8() == 1 && page() != Reading) Show(Writing);
}

void UnionHouse::RecvCharUnionHouseRentHouse(PacketReader in) {
    if (!m_game.world.choice.Arrives() || in.u8() != 1) return;
    // The answer only permits reading. The notice itself is asked for here and arrives in pieces
    // of its own.
    Send(AskNotice);
    Show(Reading);
}

void UnionHouse::RecvCharUnionHouseAuctionListBegin(PacketReader in) {
    m_bids.Begin();
    m_expected = in.u16();
    SetTime(in.skip(1).u32());
}

void UnionHouse::Command() { Send(GiveCommand); }

// Bids arrive in ascending order. Some are hidden from other players.
void UnionHouse::RecvCharUnionHouseAuctionListMid(PacketReader in) {
    constexpr int hidden = 117;
    Bid bid;
    bid.guild = in.skip(6).text(13);
    bid.amount = in.u32();
    // Since bids ascend, a later bid of the own guild replaces a lower one. The test for an empty
    // name keeps a hero without a guild from matching a nameless bid.
    if (!bid.guild.empty() && bid.guild == guild()) m_ownBid = bid.amount;
    // A hidden bid can set the own bid, but it is neither listed nor counted. Bids beyond the
    // announced number are dropped.
    if (in.sub() == hidden || m_expected <= 0) return;
    --m_expected;
    m_bids.Add(std::move(bid));
}

// Puts the highest bid on top: 100, 200, 300 becomes 300, 200, 100.
void UnionHouse::RecvCharUnionHouseAuctionListEnd() { std::ranges::reverse(m_bids.End()); }

void UnionHouse::RecvCharUnionHouseAuctionStatus(PacketReader in) {
    m_status = in.u8();
    SetTime(in.u32());
    m_message = in.text(80);
}

// States above Over count as ended, too.
int UnionHouse::secondsLeft() const { return m_status >= Over ? 0 : m_ends.Seconds(m_game.world.now()); }

void UnionHouse::Offer(std::uint64_t tenThousands) {
    // The amount travels in 32 bits: 429496 * 10000 is 4294960000 and fits, while one unit more
    // would overflow. The message below names the same limit.
    constexpr std::uint32_t unit = 10'000, most = UINT32_MAX / unit;
    if (tenThousands == 0) return;
    if (tenThousands > most)
        return m_game.world.notices.add_notice_line(OwnText("出价最多是429496万。")(), NoticeColour::Red);
    m_game.net.game().Send(PacketWriter{45, PlaceBid}.u16(m_house).u32(tenThousands * unit));
    Send(EndBid);
}

void UnionHouse::RecvCharUnionHouseInfo(PacketReader in) {
    Facts facts;
    facts.names[0] = in.text(13);
    facts.period = in.u16();
    facts.names[1] = in.text(13);
    facts.figures[0] = in.u8();
    facts.figures[1] = in.u8();
    facts.figures[2] = in.skip(1).u8();
    // Stored only when complete. From then on the window shows its rows of details.
    m_facts = facts;
}

void UnionHouse::AskToConfirm() {
    constexpr int mode = 2;
    const auto back = [this] { Show(Information); };
    // The house's number is copied when the question is asked, so the answer applies to that house
    // even if m_house changes meanwhile.
    const auto confirm = [this, house = m_house] {
        Show(Information);
        m_game.net.game().Send(PacketWriter{45, ConfirmLease}.u16(house).u16(mode));
    };
    m_game.ui.windows.Ask(
        WindowId::GeneralConfirmWindow,
        {.lines = GameLines(m_game.ui, {370, 0}, 2), .yes = confirm, .no = back, .close = back});
}

bool UnionHouse::WriteNotice(std::string_view text) {
    if (text.empty()) return m_game.world.Tell(WriteNoticeFirst), false;
    // Each of the three kinds of packet starts with the house's number.
    const auto packet = [this](int sub) { return PacketWriter{45, sub}.u16(m_house); };
    LongText::Send(m_game.net.game(), packet(BeginNotice), packet(NoticePiece), packet(EndNotice), text);
    m_game.world.Tell(NoticeIsUp, NoticeColour::Green);
    return true;
}
