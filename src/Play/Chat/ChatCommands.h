#pragma once
// Commands of the chat: refusing invitations, blocking players, listing who is near, and the client's own
// commands. The words for them are texts of the game.

#include "Play/Chat/Chat.h"

#include <span>

class ChatCommands {
public:
    explicit ChatCommands(Chat& chat);
    ChatCommands(const ChatCommands&) = delete;

private:
    bool Is(std::string_view line, std::span<const TextId> words) const;
    bool Begins(std::string_view line, TextId word) const;

    bool IsSilentZone(std::string_view line) const;
    bool RefuseRequests(std::string_view line);
    void ShowRefusals();
    void ExplainRefuseWord();
    void RefuseEverything(bool refused);
    bool RunCommand(std::string_view line);
    bool SwitchLog(std::string_view line);
    bool ListNearbyPlayers(const std::string& line);
    bool Block(const std::string& line);
    void ShowBlocked();
    void BlockOrForgive(std::string_view name);
    bool PrepareWhisper(std::string_view line);

    Chat& m_chat;
    std::vector<Hook> m_hooks;
};
