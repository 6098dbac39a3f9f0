#pragma once
// The board with the union's events. On most pages the leader plans an event; the last one shows all members
// what comes.

#include "Interface/Window.h"

class UnionEvents;

class TheLeaderEvent final : public window {
public:
    static constexpr int Id = WindowId::TheLeaderEvent;

    TheLeaderEvent(Ui& ui, UnionEvents& events);

private:
    using Modes = std::vector<int>;
    void AddPictures();
    void AddHeader();
    void AddContest();
    void AddTimes();
    void AddContent();
    void AddExercise();
    void AddHalls();
    void AddAnnounced();
    // Two buttons that change a value from 0 to count - 1. After the last value the first one follows.
    void Selector(int button, int& value, int count, const Modes& modes);
    void GridLabels(const std::array<int, 4>& columns, const std::array<int, 2>& lines, const Modes& modes);

    template <std::size_t Count>
    std::array<std::string, Count> Typed(int firstBox) const;
    void OnOpen(int page) override;
    void OnClose() override;
    void DrawContent(const Canvas&) override;

    UnionEvents& m_events;
    std::vector<std::string> m_lines; // of the announcements
    ScrollModel m_scroll{.visible = 19};
};
