#pragma once
// Which dungeons there are, who may enter them, and on which days.

#include "Data/DataFolder.h"
#include "Data/TextDeal.h"
#include "Support/Clock.h"

#include <array>
#include <string>
#include <vector>

struct Dungeon {
    // Ranks of fame, among the game's texts; 0 where there is no limit.
    struct Grades {
        int difficulty = 0;
        int from = 0, to = 0;
    };

    int number = 0;                // 1 to 20
    int most = 0;                  // players in a room
    std::array<bool, 7> days{};    // from Sunday
    std::string needed, forbidden; // things
    int event = 0;                 // 0: it is always there
    std::vector<Grades> grades;
    bool open = false; // the server says so
};

class DungeonTable {
public:
    static constexpr int Highest = 20;

    void Load(const DataFolder& folder);

    const Dungeon* Find(int number) const;
    bool Open(int number); // false when there is no such dungeon
    void CloseAll();

    // Into which one can go today, in the table's order.
    std::vector<const Dungeon*> Today(const LocalTime& now) const;

private:
    Dungeon* Known(int number);

    std::vector<Dungeon> m_all;
};

std::string DungeonName(const TextDeal& texts, int number);
std::string ShortDungeonName(const TextDeal& texts, int number);
std::string DifficultyName(const TextDeal& texts, int difficulty);
// Who may enter, in words.
std::string GradesOf(const TextDeal& texts, const Dungeon& dungeon, int difficulty);
