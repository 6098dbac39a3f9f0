#pragma once
// The auction of training centres: the highest bidder pays and becomes the owner. The server opens each next
// step.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"
#include "TrainingCentre/CentreBook.h"

class CentreAuction {
public:
    static constexpr std::uint64_t Unit = 10'000; // players type prices in this unit

    CentreAuction(const GameTools& game, CentreBook& book);
    void Clear() { m_bid = 0, m_asked.Forget(); }

    // These functions ask the server, whose answer opens a window.
    void SendPtcAuctionListRequest() { Ask({176, 1}); }
    void SendPtcAuctionDetailRequest(int number) { Ask(PacketWriter{176, 4}.u8(number)); }
    // For bidding on the current centre, or paying for it.
    void SendPtcAuctionTenderRequest() { AskAboutCurrent(6); }
    void SendPtcAuctionPayRequest() { AskAboutCurrent(9); }

    bool Offer(std::uint64_t bid);      // false when the bid is too low
    std::uint64_t due(bool pays) const; // the price, or the player's bid
    bool Confirm(bool pays);            // false when the hero has too little money
    void SendPtcAuctionSale(std::uint64_t price);

private:
    bool Ask(const PacketWriter& packet); // false while another answer is about to open a window
    void AskAboutCurrent(int sub);
    void Show(int window, int mode = 1); // replaces the auction's other windows
    void Refuse();

    void RecvPtcAuctionInfoList(PacketReader in);
    void RecvPtcAuctionDetailInfo(PacketReader in);
    void RecvPtcAuctionPrice(PacketReader in);
    void RecvPtcAuctionSale(PacketReader in);

    const GameTools& m_game;
    CentreBook& m_book;
    int m_wanted = 0;        // the centre for which the player bids or pays; another may be current by now
    std::uint64_t m_bid = 0; // the player still has to confirm it
    Awaited<> m_asked;       // so that a second answer doesn't reopen a window that the player has left
    CRecvRegistHandler<CentreAuction> m_packets;
};
