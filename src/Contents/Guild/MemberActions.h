#pragma once
// What one member of a guild may do with another: the menu on his name. The server carries out the words and has
// the last say.

#include "Guild/GuildRecords.h"

#include <vector>

struct MemberAction {
    int button;          // of the menu
    int text;            // of the menu's texts
    const char* command; // with his name behind it
};

std::vector<MemberAction> ActionsOn(int grade, int ownGrade, bool himself);
