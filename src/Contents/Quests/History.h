#pragma once
// What the hero has lived through, in lines for the journal.

#include "Network/PacketReader.h"
#include "World/World.h"

// One record of the server; nothing for a kind that says nothing. Only the first line has the date.
std::vector<std::string> TellHistory(const World& world, PacketReader in);
// The same for any text: it breaks after so many columns, but not within a character or a colour code.
std::vector<std::string> BreakHistory(std::string_view text, int columns);
