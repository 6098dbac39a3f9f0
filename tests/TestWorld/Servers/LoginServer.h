#pragma once
// Checks name and password, sends the notice, and passes players on to the game server that they choose.

#include "TestWorld/Server.h"
#include "TestWorld/Servers/Accounts.h"

class LoginServer {
public:
    LoginServer(ServerLoop& loop, std::uint16_t port, Accounts& accounts, const std::string& clientVersion);

    std::uint16_t port() const { return m_server.port(); }

private:
    struct Caller : ServerClient {
        bool known = false;
    };
    void LogIn(Caller& caller, PacketReader in);
    static void ReadNotice(Caller& caller);
    static void ListServers(Caller& caller);
    static void Choose(Caller& caller, PacketReader in);

    Accounts& m_accounts;
    Server<Caller> m_server;
};
