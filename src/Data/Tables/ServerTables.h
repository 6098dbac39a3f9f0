#pragma once
// All tables that the designers write as sections of one script. They are named after the game server, which
// has the same tables.

#include "Data/Tables/Table.h"

const Table* FindServerTable(std::string_view section); // null when the client has no such table
const Table& ServerTable(std::string_view section);     // throws std::out_of_range when there is none
