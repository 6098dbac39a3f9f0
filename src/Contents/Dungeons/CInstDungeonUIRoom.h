#pragma once
// The room in which players wait until their leader starts. Closing the window doesn't leave the room.

#include "Dungeons/Dungeons.h"
#include "Interface/Window.h"

class CInstDungeonUIRoom final : public window {
public:
    static constexpr int Id = WindowId::CInstDungeonUIRoom;
    enum Mode { Member = 1, Leader, EventLeader }; // in a room for an event nobody can be invited

    CInstDungeonUIRoom(Ui& ui, Dungeons& dungeons);

private:
    void OnOpen(int mode) override;
    void AddPictures();
    void AddButtons();
    void AddTexts();
    void AddMembers();
    void Invite();

    Dungeons& m_dungeons;
};
