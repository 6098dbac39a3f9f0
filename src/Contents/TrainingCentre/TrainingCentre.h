#pragma once
// Training centres from a guest's point of view: the board, entering a centre, staying longer, and questions
// about buying a centre or becoming a member. OwnersDesk has the owners' functions, and CentreAuction the
// auction.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/Invitations.h"
#include "Play/NpcServices.h"
#include "TrainingCentre/CentreAuction.h"
#include "TrainingCentre/CentreBook.h"
#include "TrainingCentre/OwnersDesk.h"

class TrainingCentre {
public:
    static constexpr int MostHours = 12;

    explicit TrainingCentre(const GameTools& game);

    CentreBook book;
    OwnersDesk desk;
    CentreAuction auction;

    void SendPtcEnterRequest(int hours) { Pay(3, hours); }
    void SendPtcTimeExtendRequest(int hours) { Pay(47, hours); }
    void SendPtcMemoRequest(int number);
    void SendPtcThreeFlowerUse();

private:
    void Clear();
    bool CloseWindows(); // true when one was open
    void Pay(int sub, int hours);
    void OpenBoard(const NpcCall& call);
    void SendPtcInfoOptimize(int zone);
    void Open(int window, PacketReader in);
    void Ask(const Invitation& from, std::string_view question, const Invitations::Reply& reply);
    void DrawDoorplateMark(const RenderTarget& view, const DrawObject& plate);

    void RecvPtcInfoBasic(PacketReader in);
    void RecvPtcInfoTitle(PacketReader in);
    void RecvPtcInfoBoard(PacketReader in);
    void RecvPtcInfoOptimizeAck(PacketReader in);
    void RecvPtcStaticData(PacketReader in);
    void RecvPtcLevelUp(PacketReader in);
    void RecvPtcMarkDataStart(PacketReader in);
    void RecvPtcMarkData(PacketReader in);
    void RecvPtcMarkDataEnd(PacketReader in);
    void RecvPtcDoorplateObject(PacketReader in);
    void RecvPtcSellWindow(PacketReader in);
    void RecvPtcBuyWindow(PacketReader in);
    void RecvPtcMembershipJoinQuestion(PacketReader in);
    void RecvPtcThreeFlowerInfo(PacketReader in);
    void RecvPtcThreeFlowerUseResult(PacketReader in);
    void RecvPtcThreeFlowerEnd(PacketReader in);

    const GameTools& m_game;
    // Questions of other players: to buy this player's centre, to sell one, or to accept this player as a
    // member.
    Invitation m_buyer, m_seller, m_owner;
    Awaited<> m_flowers{10'000}; // the effect for all guests, which the player has used
    CRecvRegistHandler<TrainingCentre> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<TrainingCentre> m_places;
};
