#pragma once
// Houses for guilds. A free house is auctioned. Its host writes a notice for visitors. Its storeroom is
// opened as a storage.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/LongText.h"
#include "Play/NpcServices.h"
#include "Support/Deadline.h"
#include "Support/Listing.h"

class UnionHouse {
public:
    enum Page { Auction = 1, Information, Writing, Reading };

    struct Bid {
        std::string guild = {};
        std::uint32_t amount = 0;
    };
    enum Status { NoAuction, Soon, Running, Over }; // the texts have further states
    struct Facts {
        int period = 0; // 7 to 12 are the periods 1 to 6 of another kind
        std::array<std::string, 2> names{};
        std::array<int, 3> figures{};
    };

    explicit UnionHouse(const GameTools& game);

    int house() const { return m_house; }
    const std::string& guild() const { return m_game.world.own.guild_name; } // the hero's guild
    const std::vector<Bid>& bids() const { return m_bids.rows; }
    const std::optional<std::uint32_t>& ownBid() const { return m_ownBid; }
    int status() const { return m_status; }
    const std::string& message() const { return m_message; }
    int secondsLeft() const;
    const std::optional<Facts>& facts() const { return m_facts; }
    const std::string& notice() const { return m_notice.text(); }

    void Offer(std::uint64_t tenThousands);
    void Command(); // its meaning is only known to the server
    void AskToConfirm();
    bool WriteNotice(std::string_view text); // false for an empty text
    void Leave(int page);                    // called by the window

private:
    void Serve(const NpcCall& keeper);
    void Send(int sub);
    void Show(Page page);
    int page() const; // 0 while the window is closed
    bool Close();
    void Forget();
    void SetTime(std::uint32_t seconds) { m_ends = Deadline::In(seconds, m_game.world.now()); }

    void RecvCharUnionHouseHost(PacketReader in);
    void RecvCharUnionHouseRentHouse(PacketReader in);
    void RecvCharUnionHouseAuctionListBegin(PacketReader in);
    void RecvCharUnionHouseAuctionListMid(PacketReader in);
    void RecvCharUnionHouseAuctionListEnd();
    void RecvCharUnionHouseAuctionStatus(PacketReader in);
    void RecvCharUnionHouseInfo(PacketReader in);

    const GameTools& m_game;
    int m_house = 0;
    Listing<Bid> m_bids;
    int m_expected = 0; // bids that are still to come
    std::optional<std::uint32_t> m_ownBid;
    int m_status = NoAuction;
    Deadline m_ends;
    std::string m_message;
    std::optional<Facts> m_facts;
    LongText m_notice;

    CRecvRegistHandler<UnionHouse> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<UnionHouse> m_places;
};
