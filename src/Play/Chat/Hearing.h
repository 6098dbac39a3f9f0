#pragma once
// The server's packets for the chat: messages of other players, and the server's own.

#include "Network/CRecvRegistHandler.h"
#include "Play/Chat/Chat.h"

class Hearing {
public:
    explicit Hearing(Chat& chat);

private:
    void RecvNearLine(PacketReader in);
    void RecvWhisper(PacketReader in);
    void RecvCeremonyLine(PacketReader in);
    void RecvPlainLine(PacketReader in);
    void RecvError(PacketReader in);
    void RecvSystem(PacketReader in);
    void RecvRefused(PacketReader in);
    void ShowWhisper(const char_type* speaker, const std::string& line);

    Chat& m_chat;
    CRecvRegistHandler<Hearing> m_packets;
};
