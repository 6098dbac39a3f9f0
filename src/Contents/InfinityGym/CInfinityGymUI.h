#pragma once
// The board of the infinity gym: rules, rooms, and two rankings.

#include "InfinityGym/InfinityGym.h"

class CInfinityGymUI final : public ArenaBoard {
public:
    static constexpr int Id = WindowId::CInfinityGymUI;

    CInfinityGymUI(Ui& ui, InfinityGym& gym);

private:
    void Refresh();

    InfinityGym& m_gym;
};

// The list of rooms, with the number of players in each.
class RoomListPage final : public CUIPage {
public:
    RoomListPage(window& owner, InfinityGym& gym);

    void Show() override { m_gym.AskForRooms(); }
    void DrawContent(const Canvas&) override { m_list.SetCount(static_cast<int>(m_gym.rooms().size())); }

private:
    InfinityGym& m_gym;
    ScrollModel m_list{.visible = 11};
};
