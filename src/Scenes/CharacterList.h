#pragma once
// The player's characters as the game server keeps them: they are listed, made, deleted, restored, and one of
// them is sent into the world.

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
