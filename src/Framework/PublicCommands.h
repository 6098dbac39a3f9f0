#pragma once
// Chat commands for all players that concern the client itself: its logs, fonts and
// display.

#include "Framework/Logs.h"
#include "Play/Chat/Chat.h"

struct CommandServices {
    Chat& chat;
    Logs& logs;
    CFontMng& fonts;
    GameOption& option;
};

class PublicCommands : CommandServices {
public:
    explicit PublicCommands(const CommandServices& services);
    PublicCommands(const PublicCommands&) = delete;

private:
    using Words = CClientCommand::Words;

    void Say(std::string_view text);
    void LogLevelChange(const Words& typed);
    void FontSet(const Words& typed);
    void ShadowMove(const Words& typed);
    void BlackList(const Words& typed);

    Hook m_commands;
};
