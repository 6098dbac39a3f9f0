#pragma once
// The hero's history, as lines for the journal.

#include "Network/PacketReader.h"
#include "World/World.h"

// The text of one record from the server; empty for a kind without a text. Only the first line has the date.
std::vector<std::string> TellHistory(const World& world, PacketReader in);
// Breaks any text after this many columns, but never within a character or a colour code.
std::vector<std::string> BreakHistory(std::string_view text, int columns);
