#pragma once
// The main bar under the world: who the hero is, how he does, and the buttons that open everything else. It
// is there for as long as the game is played. Each feature brings its own button:
//
//     m_button = game.ui.windows.AddRows(WindowId::WellPaper, "Attendance", [this](Controls& bar) {
//         bar.onEdge = true; // goes up when the bar unfolds
//         bar.Buttons({{1301, {482, 4}, look, [this] { Toggle(); },
//                       {.when = [this] { return m_running; },
//                        .lit = [this] { return m_news && m_game.world.now() / 750 % 2 == 0; },
//                        .hoverText = {323, 27}}}});
//     });
//
// Any button can have a light that pulses over it until it is pressed: ui.table.set_button_flash(1301, true).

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

    // What can't be used yet is seen on the bar, too, unless its feature has brought the button.
    void AddMissingButtons();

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

    void TogglePanel(Panel panel, int id);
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
