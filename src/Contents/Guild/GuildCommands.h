#pragma once
// Commands with which developers test the guild's windows without a server.

#include "Play/Chat/Chat.h"
#include "Play/GameTools.h"

class GuildCommands {
public:
    explicit GuildCommands(const GameTools& game);

private:
    using Words = CClientCommand::Words;
    void OpenMarket(const Words& typed);
    void TellDeed(const Words& typed, int sub); // acts like the server's packet
    void AskForAlliance(const Words& typed);
    void Hear(const PacketWriter& packet);
    void Say(const char* usage) { m_game.world.notices.add_notice_line(usage, NoticeColour::Blue); }

    const GameTools& m_game;
    Hook m_commands;
};
