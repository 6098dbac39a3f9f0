#pragma once
// The season's board. Whatever the hero does during a season can bring points, which are counted in up to three
// groups. With them the hero reaches grades, and for each grade the player takes one of its prizes. The server
// counts, and decides which prize can be taken.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "PointReward/GradeGauge.h"
#include "Support/Awaited.h"

#include <map>

class PointReward {
public:
    static constexpr int Total = 0; // the group that counts everything
    static constexpr int MostGroups = 3, MostGrades = 20, MostPrizes = 3;

    using Prizes = std::array<std::uint32_t, MostPrizes>; // items; 0: no prize
    struct Grade {
        std::uint32_t points = 0; // that it needs beyond the previous grade
        Prizes prizes{};
    };
    struct Winner {
        int server = 0;
        std::string name; // empty: nobody has won this grade
    };
    struct Taken { // a prize that the player has taken
        int group = 0;
        int grade = 0;
        std::string item;
    };
    // The list beside the page. The values are the modes of its window.
    enum class List { None, Winners, History };

    explicit PointReward(const GameTools& game);

    // The visible page.
    int group() const { return m_group; }
    int groups() const { return static_cast<int>(m_groups.size()); }
    const GradeGauge& gauge() const { return m_gauge; }
    int grade() const { return m_grade; }         // the chosen grade; 0 is the first one
    int claimable() const { return m_claimable; } // the grade whose prize can be taken, from 1; 0: none
    bool CanTake() const { return m_claimable == m_grade + 1; }
    Prizes prizes() const; // of the chosen grade
    std::uint32_t prize() const { return m_prize; }
    const std::string& prizeName() const { return m_prizeName; }
    const std::vector<std::string>& prizeText() const { return m_prizeText; }

    void AskForPage(int group);
    void ChooseGrade(int grade);
    void ChoosePrize(int number);
    void Take();
    void ClosePage(); // the player doesn't want it any more, even if it is still on its way

    List list() const { return m_list; }
    const std::array<Winner, MostGrades>& winners() const { return m_winners; }
    const std::vector<Taken>& history() const { return m_history; }
    void AskForList(List which);
    void CloseList();

private:
    void AddToMainBar(Controls& bar);
    void PressMainBar();
    void Reset();
    bool RefuseHaste(std::uint32_t item);
    bool OpenList(List which);
    int Limited(const char* field, int value, int most) const;

    void RecvGrades(PacketReader in);
    void RecvGrade(PacketReader in);
    void RecvPage(PacketReader in);
    void RecvPrize(PacketReader in);
    void RecvWinner(PacketReader in);
    void RecvHistoryCount(PacketReader in);
    void RecvHistory(PacketReader in);
    void RecvClaimable(PacketReader in);
    void RecvNews(PacketReader in);
    void RecvButton(PacketReader in);

    const GameTools& m_game;
    std::vector<std::vector<Grade>> m_groups;

    int m_group = Total;
    GradeGauge m_gauge;
    int m_grade = 0, m_claimable = 0;
    std::uint32_t m_prize = 0;
    std::string m_prizeName;
    std::vector<std::string> m_prizeText;
    Awaited<> m_page;

    List m_list = List::None;
    List m_closed = List::None; // the player has closed this list, so its last rows don't open it again
    std::array<Winner, MostGrades> m_winners;
    std::vector<Taken> m_history;
    int m_coming = 0, m_late = 0; // rows that are still to come for this history, and for earlier ones
    Deadline m_lost;              // from then on these rows don't come any more

    bool m_onBar = true; // whether the main bar has the board's button
    bool m_news = false; // the button blinks

    // Items of the season that can't be used again at once, and when each can be.
    std::map<std::uint32_t, Deadline> m_items;
    Milliseconds m_pause = 0;

    CRecvRegistHandler<PointReward> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<PointReward> m_places;
};
