#pragma once
// The board of the infinity gym: its rules, its rooms, and both rankings.

#include "InfinityGym/InfinityGym.h"

class CInfinityGymUI final : public ArenaBoard {
public:
    static constexpr int Id = WindowId::CInfinityGymUI;

    CInfinityGymUI(Ui& ui, InfinityGym& gym);

private:
    void Refresh();

    InfinityGym& m_gym;
};

// How full the rooms are.
class RoomListPage final : public CUIPage {
public:
    RoomListPage(window& owner, InfinityGym& gym);

    void Show() override { m_gym.AskForRooms(); }
    void DrawContent(const Canvas&) override { m_list.SetCount(static_cast<int>(m_gym.rooms().size())); }

private:
    InfinityGym& m_gym;
    ScrollModel m_list{.visible = 11};
};
