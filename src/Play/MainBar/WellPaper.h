#pragma once
// The main bar below the world: the hero's name and gauges, and the buttons that open windows. It stays open
// during the whole game. Each feature adds its own button:
//
//     constexpr TextId Name{323, 27};
//     m_button = game.ui.windows.AddRows(WindowId::WellPaper, "Attendance", [this](Controls& bar) {
//         bar.onEdge = true; // moves up when the bar unfolds
//         bar.Buttons({{BarButtonId::Attendance, {482, 4}, look, [this] { Toggle(); },
//                       {.when = [this] { return m_running; },
//                        .lit = [this] { return m_news && m_game.world.now() / 750 % 2 == 0; },
//                        .hoverText = Name}}});
//     });
//
// Any button can have a pulsing light until it is clicked: ui.table.set_button_flash(BarButtonId::Attendance, true).

#include "Interface/CProgress.h"
#include "Interface/Window.h"
#include "Play/MainBar/AutoFood.h"
#include "Play/MainBar/MessagePane.h"

class WellPaper final : public window {
public:
    static constexpr int Id = WindowId::WellPaper;

    WellPaper(Ui& ui, World& world, const Chat& chat, AutoFood& autoFood);

    // Changes the number of additional rows for the chat above the bar. Repeated calls give 1, 2, 1, 0.
    void CycleExpand();
    void Collapse();
    int GetExpandLevel() const;

    bool OnWheel(int steps, Point at) override;
    bool Covers(Point at) const override;

private:
    void OnClose() override { Collapse(); }
    void DrawContent(const Canvas& canvas) override;
    void DrawOver(const Canvas& canvas) override;

    void AddGauges();
    void AddButtons();
    void AddSlider(Meal meal, int number, int x, int picture, const std::uint32_t& maximum);
    void AddTexts();
    std::string FoodCount(std::uint32_t type) const;

    void TogglePanel(Panel panel, int id);
    Rect UnfoldedArea() const; // of the additional rows
    void PlaceRows();

    struct Gauge {
        Point at;
        CProgress progress;
        std::function<float()> filled; // 0 to 1
    };

    World& m_world;
    const Chat& m_chat;
    MessagePane m_messages;
    AutoFood& m_autoFood;
    std::vector<Gauge> m_gauges;
    std::vector<ImgRecord> m_faces;    // first those of men, by class, then those of women
    std::array<ImgRecord, 2> m_boards; // for one and for two additional rows
    std::size_t m_step = 0;            // how often CycleExpand was called
};
