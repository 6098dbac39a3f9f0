#pragma once
// Every text that the test world's players read. Windows ask for them by group and index; a feature that
// needs more brings its groups with its subject (Subject.h).

#include "Data/DataFolder.h"

#include <string_view>
#include <vector>

struct TextGroup {
    int number;
    std::vector<std::string_view> texts; // UTF-8; the first one is the group's own, index 0
    std::size_t first = 0;               // or that one, for a subject that only adds some
};

extern const std::vector<TextGroup> LoginTexts; // the screens before the game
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

// All of them, with the words that nobody may say, into a game's folder over what is there.
void WriteMessages(const DataFolder& folder);
