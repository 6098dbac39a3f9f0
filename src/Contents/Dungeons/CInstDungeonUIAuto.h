#pragma once
// The choice of one of today's dungeons and its difficulty, for founding a room or for joining any suitable
// one.

#include "Dungeons/Dungeons.h"
#include "Interface/Window.h"

class CInstDungeonUIAuto final : public window {
public:
    static constexpr int Id = WindowId::CInstDungeonUIAuto;
    enum Mode { Create = 1, Match };

    CInstDungeonUIAuto(Ui& ui, Dungeons& dungeons);

private:
    static constexpr int Rows = 5;

    void OnOpen(int mode) override;
    void DrawContent(const Canvas&) override;
    void AddDungeons();
    void AddChoices();
    void AddTexts();

    const Dungeon* DungeonAt(int row) const; // `row` counts the dungeons that are open today
    const Dungeon* chosen() const { return m_dungeons.table.Find(m_chosen); }
    std::string Conditions() const;
    void Found();

    Dungeons& m_dungeons;
    ScrollModel m_list{.visible = Rows, .beyond = 1};
    int m_chosen = 0;
    int m_difficulty = 1;
    bool m_secret = false;
};
