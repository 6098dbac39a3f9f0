/*
 * Carries the auction's talk with the server and keeps what must last from one window to the next.
 * A request passes through Ask, which lets one wait at a time; its answer is stored in the book,
 * and Show then opens the fitting window. Bids and payments belong to the centre in `m_wanted`,
 * fixed when the price was requested, whereas a sale concerns the book's current centre. Offer
 * must come before Confirm, which sends the stored bid.
 */
#include "TrainingCentre/CentreAuction.h"

namespace {

constexpr int ToPay = 10; // sub command for paying; the other one is for bidding

} // namespace

CentreAuction::CentreAuction(const GameTools& game, CentreBook& book)
    : m_game{game}, m_book{book}, m_packets{game.net.game(), *this} {
    m_packets.Attach({
        {176, 2, &CentreAuction::RecvPtcAuctionInfoList},
        {176, 3, [](CentreAuction& auction) { auction.Show(WindowId::UxPTCAuctionMainUI); }},
        {176, 5, &CentreAuction::RecvPtcAuctionDetailInfo},
        {176, {7, ToPay}, &CentreAuction::RecvPtcAuctionPrice},
        {176, 13, &CentreAuction::RecvPtcAuctionSale},
    });
}

// When Arrives() says no, nothing opens or closes, though the handlers have stored the packet's
// data by then.
void CentreAuction::Show(int window, int mode) {
    if (!m_asked.Arrives(m_game.world.now())) return;
    m_game.ui.windows.CloseAllOf(WindowId::UxPTCAuctionMainUI, WindowId::UxPTCAuctionChecknPayment);
    m_game.ui.windows.ShowWindow(mode, window);
}

void CentreAuction::RecvPtcAuctionInfoList(PacketReader in) {
    Centre* centre = m_book.Find(in.u8());
    if (!centre) return;
    centre->state = in.skip(1).u8();
    centre->bids = in.u8();
}

// Choose makes the centre current before the window opens, as the window reads its data from
// there. The fields must be read in this order, since each read moves on through the packet.
void CentreAuction::RecvPtcAuctionDetailInfo(PacketReader in) {
    Centre* centre = m_book.Choose(in.u8());
    if (!centre) return;
    centre->level = in.skip(1).u8();
    centre->owner = in.skip(2).name();
    Show(WindowId::UxPTCAuctionInfoUI);
}

// No centre number is read here, so the price goes to the centre that AskAboutCurrent remembered.
void CentreAuction::RecvPtcAuctionPrice(PacketReader in) {
    constexpr int payment = 2;
    Centre* centre = m_book.Find(m_wanted);
    if (!centre) return;
    centre->price = in.u64();
    if (in.sub() == ToPay)
        Show(WindowId::UxPTCAuctionChecknPayment, payment);
    else
        Show(WindowId::UxPTCAuctionBuy);
}

// Choose comes first: an unknown centre leaves world.choice untouched.
void CentreAuction::RecvPtcAuctionSale(PacketReader in) {
    if (m_book.Choose(in.u8()) && m_game.world.choice.Arrives()) Show(WindowId::UxPTCAuctionSellUI);
}

bool CentreAuction::Ask(const PacketWriter& packet) {
    const auto now = m_game.world.now();
    if (m_asked.WillOpen(now)) return false;
    m_asked.Ask(now);
    m_game.net.game().Send(packet);
    return true;
}

// `m_wanted` changes only if the request was really sent. Otherwise the answer to an earlier
// request would put its price on the wrong centre.
void CentreAuction::AskAboutCurrent(int sub) {
    const Centre* centre = m_book.current();
    if (centre && Ask(PacketWriter{176, sub}.u8(centre->number))) m_wanted = centre->number;
}

void CentreAuction::Refuse() {
    constexpr TextId notSoMuch{308, 7};
    m_game.world.Tell(notSoMuch, NoticeColour::BrightRed);
}

// A bid equal to the price is enough: at 50,000, a bid of 50,000 passes and 40,000 is refused. A
// refused bid leaves the stored one unchanged.
bool CentreAuction::Offer(std::uint64_t bid) {
    const Centre* centre = m_book.Find(m_wanted);
    if (!centre) return false;
    if (bid < centre->price) return Refuse(), false;
    m_bid = bid;
    return true;
}

std::uint64_t CentreAuction::due(bool pays) const {
    const Centre* centre = m_book.Find(m_wanted);
    return pays && centre ? centre->price : pays ? 0 : m_bid;
}

// Having exactly the amount due is enough. A bid travels with its amount, a payment only with the
// centre's number. The stored bid is cleared after either.
bool CentreAuction::Confirm(bool pays) {
    const Centre* centre = m_book.Find(m_wanted);
    if (!centre) return false;
    if (due(pays) > m_game.world.own.gold) return Refuse(), false;
    if (pays)
        m_game.net.game().Send(PacketWriter{176, 11}.u8(centre->number));
    else
        m_game.net.game().Send(PacketWriter{176, 8}.u8(centre->number).u64(m_bid));
    m_bid = 0;
    return true;
}

void CentreAuction::SendPtcAuctionSale(std::uint64_t price) {
    const Centre* centre = m_book.current();
    if (centre && price > 0) m_game.net.game().Send(PacketWriter{176, 14}.u8(centre->number).u64(price));
}
