#pragma once
// The list of rooms, five on each page. Below it are the messages of leaders who look for more players.

#include "Dungeons/Dungeons.h"
#include "Interface/Window.h"

class CInstDungeonUI final : public window {
public:
    static constexpr int Id = WindowId::CInstDungeonUI;
    static constexpr Rect Rooms{0, 72, 520, 202}; // where the list lies in the window

    CInstDungeonUI(Ui& ui, Dungeons& dungeons);

private:
    static constexpr int Rows = 5;

    void OnOpen(int) override;
    void OnClose() override { m_held.reset(); }
    void DrawContent(const Canvas&) override;
    void AddRooms();
    void AddCalls();

    const DungeonRoom* RoomAt(int row) const;
    int lastPage() const;
    void Turn(int pages) { m_page = std::clamp(m_page + pages, 0, lastPage()); }

    Dungeons& m_dungeons;
    int m_page = 0;
    ScrollModel m_calls{.visible = 4, .beyond = 1};
    int m_heard = 0;
    Hook m_held; // disables buttons of the main bar
};
