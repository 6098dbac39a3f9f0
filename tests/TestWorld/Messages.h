#pragma once
// All texts of the test world. Windows find them by group and index. A feature that needs more texts adds
// them with its subject (Subject.h).

#include "Data/DataFolder.h"

#include <string_view>
#include <vector>

struct TextGroup {
    int number;
    std::vector<std::string_view> texts; // UTF-8; index 0 is the group's name
    std::size_t first = 0;               // index of the first text, for a subject that adds texts to a group
};

extern const std::vector<TextGroup> LoginTexts; // for the screens before the game
extern const std::vector<TextGroup> ChatTexts;
extern const std::vector<TextGroup> HeroTexts;
extern const std::vector<TextGroup> ShopTexts;
extern const std::vector<TextGroup> FriendTexts;
extern const std::vector<TextGroup> MarketTexts;
extern const std::vector<TextGroup> DungeonTexts;
extern const std::vector<TextGroup> GuildTexts;
extern const std::vector<TextGroup> SiegeTexts;
extern const std::vector<TextGroup> UnionTexts;

void WriteTextTable(const DataFolder& folder, std::string_view name, const std::vector<TextGroup>& groups);

// Writes all texts and the forbidden words into a game folder, replacing old files.
void WriteMessages(const DataFolder& folder);
