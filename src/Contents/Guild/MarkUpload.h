#pragma once
// Uploads a new mark for the guild. The player names a picture file in a window or with a chat command. The
// server says whether that is allowed, and then the picture is sent.

#include "Network/CRecvRegistHandler.h"
#include "Play/Chat/Chat.h"
#include "Play/GameTools.h"
#include "Support/Deadline.h"

class MarkUpload {
public:
    explicit MarkUpload(const GameTools& game);

    // The path shown in the window: the last one, or the player's folder for pictures.
    std::string LastPath() const;
    void Choose(const std::string& path);

private:
    void Register(std::string path);
    bool Type(const std::string& line);
    void RecvMarkAble(PacketReader in);
    void Tell(int text, Colour colour = NoticeColour::Red);
    int Send(const std::string& path); // returns the number of the message for the player

    const GameTools& m_game;
    std::string m_path; // while the server's answer is awaited
    Deadline m_pause;   // until the next attempt is allowed
    CRecvRegistHandler<MarkUpload> m_packets;
    std::vector<Hook> m_hooks;
};
