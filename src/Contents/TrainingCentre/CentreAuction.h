#pragma once
// Training centres change hands by auction: whoever bids most pays, and it is his. The server opens each next step.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"
#include "TrainingCentre/CentreBook.h"

class CentreAuction {
public:
    static constexpr std::uint64_t Unit = 10'000; // in which prices are typed

    CentreAuction(const GameTools& game, CentreBook& book);
    void Clear() { m_bid = 0, m_asked.Forget(); }

    // Each opens a window when the server answers.
    void SendPtcAuctionListRequest() { Ask({176, 1}); }
    void SendPtcAuctionDetailRequest(int number) { Ask(PacketWriter{176, 4}.u8(number)); }
    // To bid for the current centre, or to pay for it.
    void SendPtcAuctionTenderRequest() { AskAboutCurrent(6); }
    void SendPtcAuctionPayRequest() { AskAboutCurrent(9); }

    bool Offer(std::uint64_t bid);      // false when it is too low
    std::uint64_t due(bool pays) const; // the price, or what he has offered
    bool Confirm(bool pays);            // false when he hasn't as much
    void SendPtcAuctionSale(std::uint64_t price);

private:
    void Ask(const PacketWriter& packet);
    void AskAboutCurrent(int sub);
    void Show(int window, int mode = 1); // in the place of the others
    void Refuse();

    void RecvPtcAuctionInfoList(PacketReader in);
    void RecvPtcAuctionDetailInfo(PacketReader in);
    void RecvPtcAuctionPrice(PacketReader in);
    void RecvPtcAuctionSale(PacketReader in);

    const GameTools& m_game;
    CentreBook& m_book;
    std::uint64_t m_bid = 0; // that he has still to confirm
    Awaited<> m_asked;       // a second answer would take him back from what he has gone on to
    CRecvRegistHandler<CentreAuction> m_packets;
};
