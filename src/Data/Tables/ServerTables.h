#pragma once
// All tables that the designers write as sections of one script. The game server has the same tables, hence
// the name.

#include "Data/Tables/Table.h"

const Table* FindServerTable(std::string_view section); // nothing when the client has no such table
const Table& ServerTable(std::string_view section);     // one that it has; throws std::out_of_range
