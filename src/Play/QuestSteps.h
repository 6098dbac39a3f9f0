#pragma once
// The steps of the quest that teaches new players the game. The server says which step is current; the
// feature that it is about reports when the player has done it:
//
//     game.quests.Answer(9, "표국 무사 보관함 사용 메뉴 버튼 클릭");

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/Answer.h"
#include "Places/Event.h"
#include "Places/Places.h"

class QuestSteps {
public:
    static constexpr std::uint32_t Newcomer = 1300; // nearly all steps belong to this quest

    QuestSteps(CFenNetMngr& net, Places& places);

    struct Step {
        std::uint32_t quest;
        std::uint32_t number;
        friend bool operator==(const Step&, const Step&) = default;
    };
    const std::vector<Step>& open() const { return m_open; }

    // When this step is current, tells the server that it is done, and logs `deed`.
    void Answer(std::uint32_t number, std::string_view deed);
    void SendCharQuestChangeValue(std::uint32_t number, std::uint32_t quest = Newcomer);
    Event<void()> OnStep; // the server has named a step

    // What the player gives away for a quest: nine pairs of a count and an item, followed by the player's
    // amount of each.
    using Gifts = std::array<std::uint32_t, 27>;
    ::Answer<Gifts()> gifts;

private:
    void RecvCharQuestValue(PacketReader in);

    CFenNetMngr& m_net;
    std::vector<Step> m_open;
    CRecvRegistHandler<QuestSteps> m_packets;
    Hook m_reset;
};
