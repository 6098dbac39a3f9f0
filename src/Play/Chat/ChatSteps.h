#pragma once
// What becomes of a line that the player has typed. Each step may change it; the first that answers true has
// dealt with it, and nobody is sent anything.
//
//     m_hook = chat.steps.Add(ChatStep::Market, [this](std::string& line) { return OpenMarket(line); });

#include "Places/PlaceList.h"

#include <string>

enum class ChatStep {
    Zone, // some have no chat
    Refusals,
    Commands,
    Log,
    Market,
    Events, // only one in many says the word
    StoragePassword,
    GuildJoining,
    PlayerList,
    BlockList,
    GuildMark,
    Whisper,
    Count
};
using ChatSteps = PlaceList<ChatStep, bool(std::string& line)>;
