#pragma once
// A guild gets a new mark. The player names a picture file, in a window or behind a word of the chat; the server says
// whether he may, and then the picture is sent.

#include "Network/CRecvRegistHandler.h"
#include "Play/Chat/Chat.h"
#include "Play/GameTools.h"
#include "Support/Deadline.h"

class MarkUpload {
public:
    explicit MarkUpload(const GameTools& game);

    // For the window, which begins with the last one or with the folder of the player's pictures.
    std::string LastPath() const;
    void Choose(const std::string& path);

private:
    void Register(std::string path);
    bool Type(const std::string& line);
    void RecvMarkAble(PacketReader in);
    void Tell(int text, Colour colour = NoticeColour::Red) { m_game.world.Tell({13, text}, colour); }
    int Send(const std::string& path); // what is said of it

    const GameTools& m_game;
    std::string m_path; // while the server thinks about it
    Deadline m_pause;   // until he may ask again
    CRecvRegistHandler<MarkUpload> m_packets;
    std::vector<Hook> m_hooks;
};
