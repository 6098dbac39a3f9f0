#pragma once
// The player's characters on the game server: lists, creates, deletes and restores them, and enters the world
// with one of them.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Scenes/LoginFlow.h"

class CharacterList {
public:
    CharacterList(CFenNetMngr& net, LoginFlow& flow, ClientState& state);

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
    void SetDeletionWait(int hours);

    CFenNetMngr& m_net;
    LoginFlow& m_flow;
    LoginData& m_data;
    ClientState& m_state;
    CRecvRegistHandler<CharacterList> m_packets;
};
