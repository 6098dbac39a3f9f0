#pragma once
// What the server says of the chat: the words of others and its own.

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
