#pragma once
// What happens to a line that the player has typed. Each step may change it. The first one that answers true
// has handled the line, and it isn't sent.
//
//     m_hook = chat.steps.Add(ChatStep::Market, [this](std::string& line) { return OpenMarket(line); });

#include "Places/PlaceList.h"

#include <string>

enum class ChatStep {
    Zone, // some zones have no chat
    Refusals,
    Commands,
    Log,
    Market,
    Events, // only a few of the players who type the word are heard
    StoragePassword,
    GuildJoining,
    PlayerList,
    BlockList,
    GuildMark,
    Whisper,
    Count
};
using ChatSteps = PlaceList<ChatStep, bool(std::string& line)>;
