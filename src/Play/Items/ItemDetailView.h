#pragma once
// The window that shows an item's picture and description.

#include "Interface/Window.h"

class ItemDetail;

class ItemDetailView final : public window {
public:
    static constexpr int Id = WindowId::ItemDetailView;

    ItemDetailView(Ui& ui, ItemDetail& detail);

private:
    void OnOpen(int) override;
    void OnClose() override;
    void DrawContent(const Canvas& canvas) override;

    ItemDetail& m_detail;
    ScrollModel m_lines{.visible = 10};
};
