#pragma once
// What the owner of a training centre can do: title and mark over the door, fee, money box, members, and
// charms for guests. The server's answers don't name the centre: they are about the one that was current at
// the time of the request.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/MarkFile.h"
#include "Support/Awaited.h"
#include "TrainingCentre/CentreBook.h"

class OwnersDesk {
public:
    static constexpr int Charms = 5;
    static constexpr std::uint64_t FeeUnit = 10'000; // players type fees in this unit

    OwnersDesk(const GameTools& game, CentreBook& book);
    void Clear(); // forgets open requests

    // The limits for one of a charm's two amounts. Both are 0 when the charm isn't sold.
    CentreCharm::Range LimitsOf(int charm, std::size_t amount) const;
    std::uint64_t PriceOf(int charm, const std::array<int, 2>& amounts) const;
    void SendPtcUseCharmRequest(int effect, int charm, const std::array<int, 2>& amounts);

    // Also uploads the chosen mark, if any, once the server has allowed it.
    void SendPtcTitleText(const std::string& title);
    bool ChooseMark(const std::string& file); // false when the file isn't a picture
    void ForgetMark() { m_mark.clear(), m_preview = {}; }
    const ImgRecord& preview() const { return m_preview.picture; }
    std::string LastMarkFile() const;

    // A fee that is too low is raised. Returns the fee that was sent, or 0 when nothing was sent.
    std::uint64_t SendPtcEntryFee(std::uint64_t fee);

    enum MoneyBox { TakeOut, PutIn };
    void SendPtcMoneyBoxRequest(MoneyBox way, std::uint64_t amount);
    std::uint64_t toTakeOut = 0; // the amount that the player still has to confirm

    void SendPtcChargeInfoRequest(); // asks for the list of members
    void SendPtcMemberInvite(const std::string& name);
    void SendPtcMemberRemove(std::uint32_t member);

private:
    struct Title {
        int centre;
        std::string text;
    };
    struct Upload {
        int centre;
        MarkPixels mark;
    };
    const CentreCharm* FindCharm(int row) const;
    Centre* AskedFor(Awaited<int>& question);
    void Ask(Awaited<int>& question, const PacketWriter& packet);
    void SendPtcMarkData(const Upload& upload);

    void RecvPtcCharmInfo(PacketReader in);
    void RecvPtcTitleAsk(PacketReader in);
    void RecvPtcMarkUploadAsk(PacketReader in);
    void RecvPtcUseMoneyAsk(PacketReader in);
    void RecvPtcBankAsk(PacketReader in);
    void RecvPtcMembershipInfo(PacketReader in);
    void RecvPtcMembershipList(PacketReader in);

    const GameTools& m_game;
    CentreBook& m_book;
    MarkPixels m_mark;
    CentreMark m_preview;
    Awaited<Title> m_title;
    Awaited<Upload> m_upload;
    Awaited<int> m_fee, m_moneyBox;
    CRecvRegistHandler<OwnersDesk> m_packets;
};
