#pragma once
// The steps by which a newcomer learns the game. The server says which he is at; the feature that a step is
// about answers when he has done it:
//
//     game.quests.Answer(9, "표국 무사 보관함 사용 메뉴 버튼 클릭");

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/Places.h"
#include "Play/Invitations.h"

class QuestSteps {
public:
    static constexpr std::uint32_t Newcomer = 1300; // the quest that nearly all steps belong to

    QuestSteps(CFenNetMngr& net, Invitations& invitations, Places& places);

    struct Step {
        std::uint32_t quest;
        std::uint32_t number;
        friend bool operator==(const Step&, const Step&) = default;
    };
    const std::vector<Step>& open() const { return m_open; }

    // When he is at this step: tells the server that he has done it, and the log what he did.
    void Answer(std::uint32_t number, std::string_view deed);
    void SendCharQuestChangeValue(std::uint32_t number, std::uint32_t quest = Newcomer);

private:
    void RecvCharQuestValue(PacketReader in);

    CFenNetMngr& m_net;
    Invitations& m_invitations;
    std::vector<Step> m_open;
    CRecvRegistHandler<QuestSteps> m_packets;
    Hook m_reset;
};
