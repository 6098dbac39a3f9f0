#pragma once
// The player's characters on the game server: lists, creates, deletes and restores them, and enters the world
// with one of them.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Scenes/LoginFlow.h"

class CharacterList {
public:
    CharacterList(CFenNetMngr& net, LoginFlow& flow, ClientState& state, const FrameClock& clock);

    void SendCharNew(std::string_view name);
    void SendCharDelete();
    void SendCharListSubDelrestore();
    void SendSelectChar();

private:
    void RecvAccountOk(PacketReader in);
    void RecvAccountOk2(PacketReader in);
    void RecvCharNewOk(PacketReader in);
    void RecvCharDdd();
    void RecvCharDeleteOk();
    void RecvCharListSubDelfail();
    void RecvCharListSubRestoreok();
    void Request(bool deletes, std::string_view log, PacketWriter packet);
    void SetDeletionWait(bool deletes, int hours); // of the character whom the answer concerns

    CFenNetMngr& m_net;
    LoginFlow& m_flow;
    LoginData& m_data;
    ClientState& m_state;
    const FrameClock& m_clock;
    CRecvRegistHandler<CharacterList> m_packets;
};
