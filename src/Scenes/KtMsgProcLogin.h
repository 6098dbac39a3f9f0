#pragma once
// The conversation with the login server: who the player is, what is new, and which game server it shall be.
// It ends when the login server hands the player over.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Scenes/LoginFlow.h"

// What the client tells the servers about itself, and where they are.
struct LoginSettings {
    std::string address;
    std::uint16_t port = 6001;
    std::uint16_t gamePort = 6000;
    std::string clientVersion;
    std::uint32_t programSize = 0; // in bytes
    bool anyVersion = false;       // developers talk to every server
};

class KtMsgProcLogin {
public:
    KtMsgProcLogin(CFenNetMngr& net, LoginFlow& flow, LoginSettings settings);

    void ConnectLoginServer(const Credentials& typed);
    void SelectGameServer(int index); // nothing while another choice isn't answered
    void CloseConnections();

private:
    void RecvVersion(PacketReader in, KtNetwork& from);
    void RecvAccountSerial(PacketReader in);
    void RecvNotice(PacketReader in);
    void RecvServerList(PacketReader in);
    void RecvMessageData(PacketReader in);
    void RecvAccountError(PacketReader in);
    void SendAccountLogin();
    void SendAccountSerial(int returned);
    void RecvMessageDataServerConnOk(PacketReader in, KtNetwork& from);

    CFenNetMngr& m_net;
    LoginFlow& m_flow;
    LoginData& m_data;
    const LoginSettings m_settings;
    Credentials m_typed; // until it is sent
    std::uint32_t m_chosenAddress = 0;

    // By which the game server knows the player again.
    struct Serial {
        std::uint32_t serial = 0, second = 0;
        std::uint8_t third = 0;
        std::uint32_t fourth = 0;
        std::uint8_t last = 0;
    } m_serial;

    CRecvRegistHandler<KtMsgProcLogin> m_login;
    CRecvRegistHandler<KtMsgProcLogin> m_game;
};
