#pragma once
// The window of the open storage, with eight visible lines, the keeper's text and two tabs.

#include "Interface/Window.h"
#include "Play/GameTools.h"

class Storage;

class CStorageUI final : public window {
public:
    static constexpr int Id = WindowId::CStorageUI;
    static constexpr int Columns = 5;

    CStorageUI(Ui& ui, const GameTools& game, Storage& storage);

private:
    void AddSlots(const GameTools& game);
    void AddButtons();
    void AddTexts(const World& world);
    void CountLines();
    void ExtendAt(int row);

    void OnOpen(int) override { CountLines(); }
    void OnClose() override;
    void DrawContent(const Canvas&) override { CountLines(); }

    Storage& m_storage;
    ScrollModel m_lines{.visible = 8};
};
