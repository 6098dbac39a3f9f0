#pragma once
// Training centres change hands by auction: whoever bids most pays, and it is his. The server opens each next step.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "TrainingCentre/CentreBook.h"

class CentreAuction {
public:
    static constexpr std::uint64_t Unit = 10'000; // in which prices are typed

    CentreAuction(const GameTools& game, CentreBook& book);

    void SendPtcAuctionListRequest() { m_game.net.game().Send({176, 1}); }
    void SendPtcAuctionDetailRequest(int number) { m_game.net.game().Send(PacketWriter{176, 4}.u8(number)); }

    // About the current centre.
    void SendPtcAuctionTenderRequest() { Send(6); }
    void SendPtcAuctionPayRequest() { Send(9); }
    bool Offer(std::uint64_t bid);      // false when it is too low
    std::uint64_t due(bool pays) const; // the price, or what he has offered
    bool Confirm(bool pays);            // false when he hasn't as much
    void SendPtcAuctionSale(std::uint64_t price);

private:
    void Send(int sub);
    void Show(int window, int mode = 1); // in the place of the others
    void Refuse();

    void RecvPtcAuctionInfoList(PacketReader in);
    void RecvPtcAuctionDetailInfo(PacketReader in);
    void RecvPtcAuctionPrice(PacketReader in);
    void RecvPtcAuctionSale(PacketReader in);

    const GameTools& m_game;
    CentreBook& m_book;
    std::uint64_t m_bid = 0; // that he has still to confirm
    CRecvRegistHandler<CentreAuction> m_packets;
};
