#pragma once
// The room in which a few players wait until their leader starts. Who closes the window stays in it.

#include "Dungeons/Dungeons.h"
#include "Interface/Window.h"

class CInstDungeonUIRoom final : public window {
public:
    static constexpr int Id = WindowId::CInstDungeonUIRoom;
    enum Mode { Member = 1, Leader, EventLeader }; // nobody is invited to an event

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
