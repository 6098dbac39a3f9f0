#pragma once
// The hunter club: a small group that hunts together, with a channel of its own in the chat. Whoever gathers
// players in another way uses its packets, too, and hears of them here.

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

    // What the player does.
    void Found(std::string name);
    void Invite(std::string name);
    void AskToLeave(const std::string& what); // a club or a room
    void StopAsking();
    void ToggleChannel();
    bool talksHere() const { return m_game.chat.channel() == Channel::Group; }

    // For as long as his club exists, so much of the time for the hunt is left.
    void SetHuntTime(int seconds) { m_hunt = {m_game.world.now(), seconds}; }

    Event<void(PacketReader)> OnMembers; // whoever he is together with
    Event<void()> OnAccepted;            // he follows an invitation
    Event<void()> OnLeft;                // he is with nobody any more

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
    void Tell(int group, const std::string& name);
    void Explain(const char* usage);
    void DrawHuntTime(const RenderTarget& view) const;

    const GameTools& m_game;
    Invitation m_invitation;
    std::optional<Club> m_club;
    struct Hunt {
        Milliseconds began = 0;
        int seconds = 0;
    } m_hunt;
    bool m_hunting = false; // otherwise the time has no name

    CRecvRegistHandler<HunterClub> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<HunterClub> m_places;
};
