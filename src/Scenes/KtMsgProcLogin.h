#pragma once
// The packets of the login server: login, news, and the choice of a game server. They end when the client is
// passed on to the game server.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Scenes/LoginFlow.h"

// What the client tells the servers about itself, and where to find them.
struct LoginSettings {
    std::string address;
    std::uint16_t port = 6001;
    std::uint16_t gamePort = 6000;
    std::string clientVersion;
    std::uint32_t programSize = 0; // in bytes
    bool anyVersion = false;       // for developers: connect to servers of any version
};

class KtMsgProcLogin {
public:
    KtMsgProcLogin(CFenNetMngr& net, LoginFlow& flow, LoginSettings settings);

    void ConnectLoginServer(const Credentials& typed);
    void SelectGameServer(int index); // does nothing while the server still has to answer an earlier choice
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
    Credentials m_typed; // deleted as soon as they are sent
    std::uint32_t m_chosenAddress = 0;

    // With this the game server recognises the player.
    struct Serial {
        std::uint32_t serial = 0, second = 0;
        std::uint8_t third = 0;
        std::uint32_t fourth = 0;
        std::uint8_t last = 0;
    } m_serial;

    CRecvRegistHandler<KtMsgProcLogin> m_login;
    CRecvRegistHandler<KtMsgProcLogin> m_game;
};
