/*
 * Draws four sliding panels during a battle: its kind at the left edge and three figures at the
 * top. OnOpen computes their places from the picture sizes and disables some buttons of the bar
 * until OnClose. In each drawing the panels are moved first, and then pictures, buttons and texts
 * all take their places from PlaceOf, so they travel together.
 */
#include "BattleOfTheWarrior/CBOTW_UIPlay.h"

#include "Interface/Dialogs/CTimerBox.h"

namespace {

constexpr int Words = 453, Kinds = 456;
constexpr PictureId Part(int number) { return {"BOTW_Enter", 0, number}; }
constexpr int KindPanel = 4, FigurePanel = 6;
constexpr int Icons[] = {2, 1, 3};

} // namespace

CBOTW_UIPlay::CBOTW_UIPlay(Ui& ui, BattleOfTheWarrior& battle)
    : window{ui, {.id = Id, .images = {{"BOTW_Enter", "data\\inter\\BOTW_Enter.dat"}}}}, m_battle{battle} {
    constexpr Milliseconds moment = 2000;
    const auto companions = [&battle] { battle.ToggleCompanions(); };
    Buttons({{"Up", {0, 0}, {"BOTW_Enter", 0, {12, 11, 10, 12}}, companions},
             {"Down", {0, 0}, {"BOTW_Enter", 0, {9, 8, 7, 9}}, companions}});
    // The first point of a panel is its place in full view, the second is almost outside the
    // screen.
    Every(moment, [this] {
        for (auto& panel : m_panels) {
            panel.enabled = false;
            panel.ShowFirst();
        }
    });
}

void CBOTW_UIPlay::OnOpen(int) {
    const int kindWidth = m_ui.Picture(Part(KindPanel)).size.width;
    const auto [width, height] = m_ui.Picture(Part(FigurePanel)).size;
    const int middle = 400 - width / 2;
    // Assigning a new list drops the panels of an earlier opening. The kind must stay at index 0
    // and the figures must follow in the order of Icons, as the drawing code counts on it. Hidden,
    // this panel leaves 10 pixels in view.
    m_panels = {{Exact({10, 432}), Exact({10 - kindWidth, 442}), Rect::at({-10, 400}, {150, 150})}};
    // With a width of 100 the panels stand at 240, 350 and 460, with gaps of 10. All three hide at
    // the middle one's place, with 5 pixels in view.
    for (const int side : {-1, 0, 1})
        m_panels.emplace_back(Exact({middle + side * (width + 10), 11}), Exact({middle, 5 - height}),
                              Rect::at({190 + side * width, -20}, {400, 100}));
    m_ui.windows.close_all_windows();
    m_held = m_ui.held.Buttons({BarButtonId::GuildChat, BarButtonId::Guild, BarButtonId::ChatRooms,
                                BarButtonId::Party, BarButtonId::Letters, BarButtonId::Dungeons,
                                BarButtonId::HeroInfo},
                               ButtonLock::Inert);
}

void CBOTW_UIPlay::OnClose() {
    m_held.reset();
    CTimerBox::CloseCountdown(m_ui);
}

Point CBOTW_UIPlay::PlaceOf(std::size_t panel) const {
    const PointF at = m_panels[panel].current;
    return {static_cast<int>(at.x), static_cast<int>(at.y)};
}

void CBOTW_UIPlay::DrawContent(const Canvas& canvas) {
    constexpr int rim = 3;
    // Must come before the first PlaceOf, or parts of a panel would be drawn at its old place.
    for (auto& panel : m_panels) panel.Update(m_ui.clock, m_ui.pointer.at);
    const Point kind = PlaceOf(0);
    const ImgRecord ground = m_ui.Picture(Part(KindPanel));
    canvas.Picture(kind, ground);
    button_type& down = Button("Down");
    Button("Up").SetPosition(kind + Point{rim, rim});
    down.SetPosition(kind + Point{ground.size.width - down.size.width - rim, rim});
    for (std::size_t figure = 0; figure < std::size(Icons); ++figure) {
        canvas.Picture(PlaceOf(figure + 1), m_ui.Picture(Part(FigurePanel)));
        canvas.Picture(PlaceOf(figure + 1) + Point{2, 2}, m_ui.Picture(Part(Icons[figure])));
    }
}

void CBOTW_UIPlay::DrawOver(const Canvas& canvas) {
    constexpr int first = 35;
    canvas.Text(PlaceOf(0) + Point{52, 6}, Text(Kinds, m_battle.kind()), Align::Centre);
    for (std::size_t figure = 0; figure < std::size(Icons); ++figure)
        canvas.Text(PlaceOf(figure + 1) + Point{26, 6},
                    Text(Words, first + static_cast<int>(figure), m_battle.figures()[figure]));
}
