#pragma once
// The menu on a member's name, with what one member of a guild can do with another. The entries are chat
// commands, and the server decides whether they are allowed.

#include "Guild/GuildRecords.h"

#include <vector>

struct MemberAction {
    static constexpr int FirstButton = 1118, LastButton = 1123;

    int button;          // in the menu
    int text;            // index among the menu's texts
    const char* command; // is followed by the member's name
};

std::vector<MemberAction> ActionsOn(int grade, int ownGrade, bool himself);
