#pragma once
// The hunter club: a small group that hunts together and has its own chat channel. The waiting rooms of
// dungeons use the same packets, and get them through the events below.

#include "HunterClub/ClubMembers.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/Chat/Chat.h"
#include "Play/GameTools.h"

class HunterClub {
public:
    struct Club {
        std::string name;
        std::string level = " ";
        ClubMembers members = {};
    };

    explicit HunterClub(const GameTools& game);

    const std::optional<Club>& own() const { return m_club; }

    // What the player can do.
    void Found(std::string name);
    void Invite(std::string name);
    void AskToLeave(const std::string& what); // leaves a club or a room
    void StopAsking();
    void ToggleChannel();
    bool talksHere() const { return m_game.chat.channel() == Channel::Group; }

    // The remaining time of the hunt, which is shown as long as the club exists.
    void SetHuntTime(int seconds) { m_hunt = {m_game.world.now(), seconds}; }

    Event<void(PacketReader)> OnMembers; // a packet about the members of the hero's group
    Event<void()> OnAccepted;            // the hero has accepted an invitation
    Event<void()> OnLeft;                // the hero is in no group any more

private:
    void Begin(PacketReader in);
    void End();
    void Leave();
    void InviteAnybody(const char_type& who);

    void RecvInvitation(PacketReader in);
    void RecvMembers(PacketReader in);
    void RecvChat(PacketReader in);
    void RecvEnd();
    void RecvLevel(PacketReader in);
    void RecvHuntTime(PacketReader in);

    std::string Text(TextId text) const { return m_game.ui.texts.GetGameText(text); }
    std::string Text(int group, int index) const { return m_game.ui.texts.GetGameText(group, index); }
    void Explain(const char* usage);
    void DrawHuntTime(const RenderTarget& view) const;

    const GameTools& m_game;
    Invitation m_invitation;
    std::optional<Club> m_club;
    struct Hunt {
        Milliseconds began = 0;
        int seconds = 0;
    } m_hunt;
    bool m_hunting = false; // the server has announced a hunt, so its time is shown

    CRecvRegistHandler<HunterClub> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<HunterClub> m_places;
};
