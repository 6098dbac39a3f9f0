#pragma once
// The window of a union's house: its auction, its details, and the host's notice.

#include "Interface/Window.h"

class UnionHouse;

class Manor final : public window {
public:
    static constexpr int Id = WindowId::Manor;

    Manor(Ui& ui, UnionHouse& house);

private:
    void AddAuction();
    void AddInformation();
    void AddNotice();
    void Offer();
    void OnOpen(int page) override;
    void OnClose() override;
    void DrawContent(const Canvas&) override;

    UnionHouse& m_house;
    int m_page = 0;
    ScrollModel m_bids{.visible = 4};
};
