#pragma once
// With these words developers look at guilds without a server that has any.

#include "Play/Chat/Chat.h"
#include "Play/GameTools.h"

class GuildCommands {
public:
    explicit GuildCommands(const GameTools& game);

private:
    using Words = CClientCommand::Words;
    void OpenMarket(const Words& typed);
    void TellDeed(const Words& typed, int sub); // as if the server told of it
    void AskForAlliance(const Words& typed);
    void Hear(const PacketWriter& packet);
    void Say(const char* usage) { m_game.world.notices.add_notice_line(usage, NoticeColour::Blue); }

    const GameTools& m_game;
    Hook m_commands;
};
