/*
 * Lets the player pick a cell on the minimap and fire the castle's weapon at it. A click on the
 * map stores the cell and the place of the mark, and Shoot passes the cell to the siege's weapon.
 * DrawOver notes whether the pointer is over the map, and the pointer hook reads that to choose
 * the cursor.
 */
#include "Siege/CannonShotUI.h"

#include "Interface/Cursors.h"
#include "Siege/WarfarePointUI.h"

namespace {

constexpr TextId Title{468, 0}, TargetLabel{468, 1}, Explanation{468, 2};

constexpr Point Map{5, 24};
constexpr Point Rim{4, 4}; // width of the map's frame
// The last of the four pictures is the first again: 34 gives 34, 35, 36, 34.
constexpr ButtonLook Small(int first) {
    return {"btn_game", 0, {first, first + 1, first + 2, first}, {50, 22}};
}

// Draws a cross with a gap in the middle.
void DrawCross(const Canvas& canvas, Point at, int from, int to, Colour colour) {
    // Each arm is 2 thick and runs between the distances from and to: with 3 and 10 the left one
    // covers x-10 to x-3.
    canvas.Fill({at.x - to, at.y - 1, at.x - from, at.y + 1}, colour);
    canvas.Fill({at.x + from, at.y - 1, at.x + to, at.y + 1}, colour);
    canvas.Fill({at.x - 1, at.y - to, at.x + 1, at.y - from}, colour);
    canvas.Fill({at.x - 1, at.y + from, at.x + 1, at.y + to}, colour);
}

} // namespace

CannonShotUI::CannonShotUI(Ui& ui, Siege& siege)
    : window{ui,
             {.id = Id,
              .images = {{"CannonShotUI", "data\\inter\\CS_Main.dat"}},
              .background = {"CannonShotUI", 0, 1},
              .at = {{0, -68}, 1, 1}}},
      m_siege{siege}, m_pointer{ui.ask.pointer.Add(
                          [this] { return m_aims ? CursorKind::Aim : CursorKind::Plain; })} {
    Buttons({{"Map", Map, Area(384, 384), [this] { Aim(); }},
             {"Exit", TopRight(0, 4), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
             {"Ok", BottomRight(-75, -10), Small(34), [this] { Shoot(); }, {.key = Key::Enter}},
             {"Cancel", BottomRight(-15, -10), Small(37), [this] { Hide(); }}});
    Texts({{Title, TopMiddle(0, 8), Align::Centre},
           {TargetLabel, {12, 33}},
           {Explanation, BottomLeft(12, -30)},
           {[this] {
                if (!Button("Map").HitTest(m_ui.pointer.at)) return std::string{};
                const Cell at = CellAtPointer();
                return Sprintf("(%d, %d)", at.x, at.y);
            },
            {62, 33}}});
}

void CannonShotUI::OnOpen(int) {
    // A target from the last opening must not be fired at.
    m_target.reset();
    m_opened = m_ui.clock.GetElapsedMs();
    Button("Map").size = m_siege.minimap().size();
}

// Opens the scoreboard again if something has closed it meanwhile.
void CannonShotUI::OnClose() {
    // DrawOver no longer updates this once the window is closed, and the cursor would remain a
    // cross.
    m_aims = false;
    if (m_siege.war().runs && !m_ui.windows.IsShown(WarfarePointUI::Id))
        m_ui.windows.ShowWindow(1, WarfarePointUI::Id);
}

Cell CannonShotUI::CellAtPointer() const {
    const Zone* zone = m_siege.war().world.zones.current();
    const Size map = m_siege.minimap().size();
    // Also prevents a division by zero below.
    if (!zone || map.empty()) return {};
    const Point at = m_ui.pointer.at - area().origin() - Map - Rim;
    // Scales from map to cells: with a zone 257 wide and a map of 384, x = 96 gives 256 * 96 / 384
    // = 64. Positions on the frame are negative and become 0.
    return {std::max((zone->size().width - 1) * at.x / map.width, 0),
            std::max(zone->size().height * at.y / map.height, 0)};
}

void CannonShotUI::Aim() {
    m_target = CellAtPointer();
    // Relative to the window, as DrawOver needs it, so the mark moves along with the window.
    m_marker = m_ui.pointer.at - area().origin();
}

void CannonShotUI::Shoot() {
    if (!m_target) return m_siege.weapon.SayNoTarget();
    const Cell at = *m_target;
    Hide();
    m_siege.weapon.Shoot(at);
}

void CannonShotUI::DrawContent(const Canvas& canvas) {
    constexpr Milliseconds step = 10;
    constexpr int seen = 168, each = 8;
    // Fades in the sheet: one step of 8 every 10 ms, up to 21 steps, so 168 is reached after 210
    // ms.
    const auto steps = std::min<Milliseconds>((m_ui.clock.GetElapsedMs() - m_opened) / step, seen / each);
    m_siege.minimap().DrawSheet(canvas.target(), canvas.OnScreen(Map), each * static_cast<int>(steps));
}

void CannonShotUI::DrawOver(const Canvas& canvas) {
    constexpr Milliseconds flip = 800;
    // Wide for 800 ms, then narrow for 800 ms.
    const bool wide = m_ui.clock.GetElapsedMs() / flip % 2 == 0;
    if (m_target) DrawCross(canvas, m_marker, wide ? 4 : 2, wide ? 12 : 9, Argb(0xFFFF4020));
    m_aims = Button("Map").HitTest(m_ui.pointer.at);
    if (m_aims) DrawCross(canvas, m_ui.pointer.at - area().origin(), 3, 10, Argb(0xFFFFE060));
}
