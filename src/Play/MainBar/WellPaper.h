#pragma once
// The main bar under the world: who the hero is, how he does, and the buttons that open everything else. It
// is there for as long as the game is played. Features add the buttons that they put into it:
//
//     ui.windows.GetWindow(WellPaper::Id)->SharedButtons({602});

#include "Interface/CProgress.h"
#include "Interface/Window.h"
#include "Play/MainBar/MessagePane.h"
#include "Play/MainBar/Potions.h"

class WellPaper final : public window {
public:
    static constexpr int Id = WindowId::WellPaper;

    WellPaper(Ui& ui, World& world, const Chat& chat, Potions& potions);

    // What people say gets more room above the bar: each call goes on to one row, two, one and none again.
    void CycleExpand();
    void Collapse();
    int GetExpandLevel() const;

    bool OnWheel(int steps, Point at) override;
    bool Covers(Point at) const override;

private:
    void OnClose() override { Collapse(); }
    void DrawContent(const Canvas& canvas) override;

    void AddGauges();
    void AddButtons();
    void AddSlider(Potions::Gauge gauge, int number, int x, int picture, const std::uint32_t& maximum);
    void AddTexts();
    std::string FoodCount(std::uint32_t type) const;

    void Toggle(int id);
    void Open(int id);
    void TellNotBuilt(const std::string& what);
    void TogglePanel(Panel panel, int id);
    void OnGuildChatButton();
    void OnVipButton();
    void OnCharmButton();

    void PlaceRows();

    struct Gauge {
        Point at;
        CProgress progress;
        std::function<float()> filled; // 0 to 1
    };

    World& m_world;
    const Chat& m_chat;
    MessagePane m_messages;
    Potions& m_potions;
    std::vector<Gauge> m_gauges;
    std::vector<ImgRecord> m_faces;    // of men by their class, then of women
    std::array<ImgRecord, 2> m_boards; // behind one row and two
    std::size_t m_step = 0;            // of the way up and down
};
