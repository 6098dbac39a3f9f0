/*
 * Draws one of several developer displays over the game's picture. Off the developers' network the
 * constructor attaches no hooks, so the mode stays Off and nothing is drawn. Otherwise F8 advances
 * m_mode, the draw hook picks the drawing method that belongs to it, and a reset of the interface
 * flags switches it off. The drawing methods only read the world, the draw list and the input.
 */
#include "Framework/Developers/DisplayModes.h"

namespace {

constexpr Colour Yellow = Argb(0xFFFFFF00), Blue = Argb(0xFF0000FF), Green = Argb(0xFF00FF00);

// The right and bottom of a box lie just outside it, so the far edges are drawn at right - 1 and
// bottom - 1. Each edge is one pixel thick.
void Frame(const Canvas& view, Rect box, Colour colour) {
    view.Fill({box.left, box.top, box.right, box.top + 1}, colour);
    view.Fill({box.left, box.bottom - 1, box.right, box.bottom}, colour);
    view.Fill({box.left, box.top, box.left + 1, box.bottom}, colour);
    view.Fill({box.right - 1, box.top, box.right, box.bottom}, colour);
}

} // namespace

DisplayModes::DisplayModes(const Services& services)
    : m_with{services}, m_places{services.game.places, *this} {
    if (!services.inHouse) return;
    m_places.Attach({
        {KeyPlace::DeveloperDisplay,
         [](DisplayModes& modes, const KeyEvent& key) {
             // A held key sends repeats. Without this test, holding F8 would race through the
             // modes.
             if (key.key == Key::F8 && key.pressed && !key.repeated) modes.StepDisplayMode();
         }},
        {DrawPlace::Hints, &DisplayModes::Draw},
        {ResetPlace::InterfaceFlags, [](DisplayModes& modes) { modes.m_mode = Mode::Off; }},
    });
}

// Count isn't a mode but the number of them, so a new mode belongs before it. After Statistics
// (3), (3 + 1) % 4 gives 0, which is Off.
void DisplayModes::StepDisplayMode() {
    m_mode = static_cast<Mode>((static_cast<int>(m_mode) + 1) % static_cast<int>(Mode::Count));
}

void DisplayModes::Draw(const RenderTarget& screen) const {
    // The cell numbers and boxes are cut off at the edge of the game view. The statistics get a
    // canvas of the whole screen instead.
    const Canvas view{screen.Clipped(GameView), m_with.game.fonts};
    if (m_mode == Mode::Cells) DrawZoneCellNumbers(view);
    if (m_mode == Mode::DrawList) DrawDrawListBoxes(view);
    if (m_mode == Mode::Statistics) DrawStatistics({screen, m_with.game.fonts});
}

void DisplayModes::DrawZoneCellNumbers(const Canvas& view) const {
    constexpr int side = FENewZone::Tile.width;
    const auto* zone = m_with.game.world.zones.current();
    if (!zone) return;
    const Point camera = m_with.game.world.view.camera;
    // Starts with the cell under the view's upper left corner and goes on until a cell would begin
    // beyond the view, so partly visible cells get their number too. With a side of 48, a camera.y
    // of 100 would start at row 2, drawn at 96 - 100 = -4.
    for (int y = camera.y / side; y * side < camera.y + GameView.height(); ++y)
        for (int x = camera.x / side; x * side < camera.x + GameView.width(); ++x)
            view.Text({x * side + side / 2 - camera.x, y * side - camera.y},
                      Sprintf("%3d", zone->MarkAt({x, y})),
                      {.align = Align::Centre, .font = FontSlot::Small9});
}

void DisplayModes::DrawDrawListBoxes(const Canvas& view) const {
    constexpr int most = 500;
    const auto& [world, list] =
        std::pair<const World&, const DrawObjectBuffer&>{m_with.game.world, m_with.drawn};
    // An object with a sprite takes its offset from there, any other from the picture itself.
    const auto boxOf = [](const DrawObject& object) {
        const auto& picture = *object.picture;
        return Rect::at(object.at + (picture.sprite ? picture.sprite->offset() : picture.offset),
                        picture.size);
    };
    const auto number = [&](Rect box, std::uint32_t value, Colour colour) {
        view.Text({box.left + 1, box.top + 1}, std::to_string(value),
                  {.font = FontSlot::Small9, .colour = colour});
    };
    // Only the first 500 objects get a box, which bounds the work when the list is long.
    for (int i = 0; i < std::min(list.count(), most); ++i) {
        const Rect box = boxOf(list[i]);
        number(box, list.zorder(i), Black);
        Frame(view, box, White);
    }

    // The object that hides the hero.
    const auto* zone = world.zones.current();
    const auto* cover = zone ? zone->CoverOf(world.hero().motion.cur) : nullptr;
    const auto* hero = list.Find(&world.hero());
    if (!cover || !hero) return;
    // The cover's box is in the zone's pixels, so the camera is subtracted. The hero's object in
    // the draw list is already placed relative to the view.
    const Rect box = cover->box + (Point{} - world.view.camera), own = boxOf(*hero);
    number(box, cover->depthKey, Blue);
    const Point from{own.left, own.top}, way{box.left - from.x, box.top - from.y};
    // One step for each pixel of the longer side. At least 1, since the loop divides by it even
    // when both corners coincide. From (10, 10) to (14, 12) there are 4 steps, and step 2 lies at
    // (12, 11).
    const int steps = std::max({std::abs(way.x), std::abs(way.y), 1});
    for (int step = 0; step <= steps; ++step) {
        const Point at{from.x + way.x * step / steps, from.y + way.y * step / steps};
        view.Fill({at.x, at.y, at.x + 1, at.y + 2}, Green);
    }
}

void DisplayModes::DrawStatistics(const Canvas& screen) const {
    const auto& world = m_with.game.world;
    const auto& hero = world.hero();
    const Point mouse = m_with.game.input.mouse, camera = world.view.camera;
    const auto line = [&](int y, const std::string& text) { screen.Text({0, y}, text, {.colour = Yellow}); };
    line(0, Sprintf("%7.02f fps (%dx%dx%d)    x:%02d, y:%02d   X:%d Y:%d   %d, %d",
                    m_with.frameRate.GetFrameRate(), m_with.picture.size().width,
                    m_with.picture.size().height, static_cast<int>(m_with.picture.depth()), hero.motion.at.x,
                    hero.motion.at.y, hero.screen().x, hero.screen().y, mouse.x, mouse.y));
    // The hero's position in the zone's pixels: the origin of his cell plus the way his motion has
    // taken him from it.
    const Point own = CellOrigin(hero.motion.at) + hero.motion.pixels();
    line(18, Sprintf("ScrollX:%d ScrollY:%d   c->sx:%d  c->sy:%d", camera.x, camera.y, own.x, own.y));
    // On a slow machine these effects are left out.
    const char level = world.view.slowness < 5 ? 'O' : 'X', others = world.view.slowness < 4 ? 'O' : 'X';
    // At a slowness of 4 the first mark is O and the other five are X. From 5 on all are X.
    line(36, Sprintf("LevelUpEff:%c StrUpEff:%c DexUpEff:%c ConUpEff:%c ManaUpEff:%c WeaponExpUpEff:%c",
                     level, others, others, others, others, others));
}
