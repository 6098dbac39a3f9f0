#pragma once
// The list of dungeons, with the conditions and days on which they can be entered.

#include "Data/DataFolder.h"
#include "Data/TextDeal.h"
#include "Support/Clock.h"

#include <array>
#include <string>
#include <vector>

struct Dungeon {
    // Ranks of fame; 0: no limit.
    struct Grades {
        int difficulty = 0;
        int from = 0, to = 0;
    };

    int number = 0;                // 1 to 20
    int most = 0;                  // players in a room
    std::array<bool, 7> days{};    // the first is Sunday
    std::string needed, forbidden; // items
    int event = 0;                 // number of the event; 0: always available
    std::vector<Grades> grades;
    bool open = false; // set by the server
};

class DungeonTable {
public:
    static constexpr int Highest = 20;

    void Load(const DataFolder& folder);

    const Dungeon* Find(int number) const;
    bool Open(int number); // false when there is no such dungeon
    void CloseAll();

    // The dungeons that can be entered today, in the table's order.
    std::vector<const Dungeon*> Today(const LocalTime& now) const;

private:
    Dungeon* Known(int number);

    std::vector<Dungeon> m_all;
};

std::string DungeonName(const TextDeal& texts, int number);
std::string ShortDungeonName(const TextDeal& texts, int number);
std::string DifficultyName(const TextDeal& texts, int difficulty);
// The text that says who can enter.
std::string GradesOf(const TextDeal& texts, const Dungeon& dungeon, int difficulty);
