#pragma once
// Which parts of the screen windows cover. Every window has a row; some share one, which then tells of the
// one that was placed last. Whoever wants to know whether a click goes to the world asks here.

#include "Platform/Geometry.h"

#include <array>
#include <functional>
#include <optional>

// The message of a quest at the top of the screen, which makes way for windows.
struct QuestMessage {
    static constexpr Rect Area{285, 30, 509, 122};

    bool active = false;
    bool shown = false;

    bool hiddenByWindow = false;
    bool shownBefore = false;
};

class WindowRectTable {
public:
    static constexpr int Rows = 217;
    // Open while no click may go to the world, also for work that goes on without a window.
    static constexpr int WholeScreen = 8;

    struct Row {
        bool open = false;
        Rect area; // right and bottom belong to it
    };

    QuestMessage questMessage;
    std::function<bool()> isLifeSkillRunning = [] { return false; };

    WindowRectTable() { m_rows[WholeScreen].area = {0, 0, 800, 600}; }

    void set_window_rect(int row, Rect area, bool open);
    // Also hides the quest message or shows it again.
    void set_window_rect_open(int row, bool open);
    void CloseAll(); // when the world is left

    const Row& operator[](int row) const { return m_rows.at(static_cast<std::size_t>(row)); }
    std::optional<int> RowAt(Point at) const; // the first open one

    void refresh_quest_msg_visibility(bool opened);

private:
    std::array<Row, Rows> m_rows;
};
