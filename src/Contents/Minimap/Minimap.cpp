/*
 * Keeps the map's visibility and opacity, the town around the hero and the server's marks, and
 * draws them. Load fills m_info, TrackTown chooses between the zone's map and a town's, and
 * section() turns that choice into the map that the other methods use. Draw fades the map and
 * calls DrawSheet, which paints tiles, additions of other features, marks and hero through OnMap's
 * conversion from cells to pixels. Packets fill and change the marks independently of whether the
 * map is open.
 */
#include "Minimap/Minimap.h"

#include "Graphic/Quads.h"
#include "Graphic/Text.h"

#include <array>

namespace {

constexpr int PaperSound = 297;
constexpr Point Rim{4, 4};
constexpr int Seen = 168; // opacity of the map

// How a mark looks depends on its state. In a siege the marks of gates pulse.
struct MarkLook {
    int picture = 60;
    float scale = 0.1f;
    Colour light;
};
// Returns nothing for marks that aren't drawn. The enum has no name for 1, so this state, like any
// unknown number, gets the defaults of MarkLook.
std::optional<MarkLook> LookOf(int state, Colour light, Milliseconds now) {
    enum State { Hidden, Blue = 2, Red, Unseen, Waves, Flies };
    constexpr Milliseconds step = 50;
    constexpr int ring = 102, wavingFlag = 47, wavingFlags = 4, flag = 108;
    switch (state) {
    case Hidden:
    case Unseen:
        return {};
    case Blue:
    case Red: {
        constexpr Milliseconds steps = 41;
        // The ring grows from 0.1 to 0.9 in 41 steps of 50 ms, so a pulse takes 2050 ms. Above 0.4
        // it also fades: at 0.7 it loses about 150 of its opacity. The limit at 0 below keeps the
        // cast to eight bits from wrapping round to a bright ring.
        const float size = 0.1f + 0.02f * static_cast<float>(now / step % steps);
        const int fades = std::max(static_cast<int>((size - 0.4f) * 500), 0);
        Colour tint = state == Blue ? Argb(0xFF0000FF) : Argb(0xFFFF0000);
        tint.alpha = static_cast<std::uint8_t>(std::max(light.alpha - fades, 0));
        return MarkLook{ring, size, tint};
    }
    case Waves:
        // Four pictures, 47 to 50, change every 250 ms, so one wave takes a second.
        return MarkLook{wavingFlag + static_cast<int>(now / (5 * step) % wavingFlags), 0.5f, light};
    case Flies:
        return MarkLook{flag, 0.3f, light};
    default:
        return MarkLook{.light = light};
    }
}

} // namespace

// The handlers keep this object's address, so it has to stay where it is. The members that hold
// the registrations are declared last and therefore destroyed first, before the state that the
// handlers use.
Minimap::Minimap(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_hooks = {game.world.OnArrived.Add([this] { Hide(); }),
               game.ui.windows.AddRows(WindowId::WellPaper, "Minimap",
                                       [this](Controls& bar) { AddToMainBar(bar); })};
    m_packets.Attach({
        {13, 1, &Minimap::RecvMarkListStart},
        {13, 2, &Minimap::RecvMarkList},
        {13, 3, &Minimap::RecvMarkListEnd},
        {13, 4, &Minimap::RecvMarkChange},
    });
    // Hide only clears the flag and leaves the fading to Draw, whereas the handler for ZonePlace
    // also sets the opacity to 0, so the map is gone at once.
    m_places.Attach({
        {LoadingPlace::GameInterface, &Minimap::Load},
        {KeyPlace::Minimap, &Minimap::PressKey},
        {EscapePlace::Minimap, &Minimap::Hide},
        {ReachedPlace::Npc, [](Minimap& self, char_type&) { self.Hide(); }}, // menus open below the map
        {DrawPlace::TownOnMinimap, &Minimap::TrackTown},
        {DrawPlace::Minimap, &Minimap::Draw},
        {ZonePlace::Minimap,
         [](Minimap& self) { self.m_town = nullptr, self.m_visible = false, self.m_alpha = 0; }},
        {ResetPlace::Zone, [](Minimap& self) { self.Hide(), self.m_marks.Clear(); }},
    });
}

void Minimap::Load() {
    m_town = nullptr; // it belonged to the old maps
    // If the file can't be read, the info stays empty, section() finds nothing and the map can't
    // be opened. Replacing the info also drops the pictures loaded so far.
    m_info = LoadMinimapInfo(m_game.world.files).value_or(MinimapInfo{});
}

// Two buttons in the same place, of which one is visible.
void Minimap::AddToMainBar(Controls& bar) {
    constexpr ButtonLook look{"btn_game", 0, {26, 27, 28, 26}};
    constexpr TextId name{323, 6};
    const auto toggle = [this] { ToggleVisible(); };
    bar.onEdge = true;
    bar.Buttons({{BarButtonId::Minimap,
                  ByPicture(),
                  look,
                  toggle,
                  {.when = [this] { return !m_visible; }, .hoverText = name}},
                 {BarButtonId::CloseMinimap,
                  ByPicture(),
                  look,
                  toggle,
                  {.when = [this] { return m_visible; }, .hoverText = name}}});
}

int Minimap::key() const {
    const auto* zone = m_game.world.zones.current();
    return zone ? zone->info().type : 0;
}

int Minimap::shown() const { return m_town ? m_town->section : key(); }

// The result points into m_info, so it must not be kept across a Load. Without a key for the zone
// there is no map, even if a section with the number 0 exists.
const MinimapSection* Minimap::section() const {
    const auto found = m_info.sections.find(shown());
    return key() != 0 && found != m_info.sections.end() ? &found->second : nullptr;
}

// The map would cover windows that the player reads. In most of them Tab also leads to the next box.
bool Minimap::WouldHideOthers() const {
    const auto& ui = m_game.ui;
    // A story or a game that fills the screen disables the map's button, and so its key.
    if (const auto button = ui.table.at(BarButtonId::Minimap); button && button->IsLocked()) return true;
    constexpr int writingLetter = 2, writingMail = 3;
    constexpr struct {
        int window;
        int mode = 0; // 0: in any mode
    } others[] = {{WindowId::GuildRecruit},          {WindowId::GuildApply},       {WindowId::RaidParty},
                  {WindowId::TheLeaderEvent},        {WindowId::TrainingField},    {WindowId::cAttendance_UI},
                  {WindowId::Letter, writingLetter}, {WindowId::Mail, writingMail}};
    return std::ranges::any_of(others, [&ui](const auto& other) {
        const auto there = ui.windows.GetWindow(other.window);
        return there && there->IsOpenFlag() && (other.mode == 0 || there->mode() == other.mode);
    });
}

void Minimap::ToggleVisible() {
    if (!m_game.state.WorldReady) return;
    // Closing comes before the other checks, so an open map can be closed even when a window would
    // now keep it from opening.
    if (m_visible) {
        Hide();
        return;
    }
    if (!section() || WouldHideOthers()) return;
    for (const int window : {WindowId::CharStatus, WindowId::CDivineProtectionMainUI})
        m_game.ui.windows.ShowWindow(0, window);
    m_visible = true;
    m_game.world.sound.PlaySound(PaperSound);
}

bool Minimap::Hide() {
    if (!std::exchange(m_visible, false)) return false;
    m_game.world.sound.StopSound(PaperSound);
    return true;
}

// Acts when a key goes down, not when it is released, and leaves Tab with Ctrl alone. The result
// is false even for keys that did something here.
bool Minimap::PressKey(const KeyEvent& key) {
    if (!key.pressed) return false;
    if (key.key == Key::Tab && !m_game.input.key_ctrl) ToggleVisible();
    if (key.key == Key::F1) Hide();
    return false;
}

// Inside of a town its map replaces the zone's.
void Minimap::TrackTown() {
    const Cell at = m_game.world.hero().motion.at;
    // If areas overlap, the first town in the file wins. The borders count as inside. m_town
    // points into m_info.towns, which is why Load has to clear it.
    const auto town = std::ranges::find_if(m_info.towns, [&](const MinimapTown& one) {
        const Rect& area = one.area;
        return one.zone == key() && at.x >= area.left && at.x <= area.right && at.y >= area.top &&
               at.y <= area.bottom;
    });
    m_town = town == m_info.towns.end() ? nullptr : &*town;
}

std::optional<PointF> Minimap::OnMap(PointF cell) const {
    constexpr float margin = 8;
    const auto* map = section();
    const auto* zone = m_game.world.zones.current();
    if (!map || !zone) return {};
    const Rect area = m_town ? m_town->area : Rect{0, 0, zone->size().width, zone->size().height};
    // The town's last row and column belong to it.
    const int columns = area.width() - 1, rows = area.height();
    const PointF way = cell - PointF{static_cast<float>(area.left), static_cast<float>(area.top)};
    // Areas without extent are refused here, before the divisions below.
    if (columns <= 0 || rows <= 0 || way.x < 0 || way.y < 0 || way.x > static_cast<float>(columns + 1) ||
        way.y > static_cast<float>(rows))
        return {};
    // The share of the area becomes the same share of the picture less 8 pixels. With 100 rows and
    // a picture 408 high, y 50 gives 200. Callers add Rim, half of the margin, to get a place on
    // the screen.
    return PointF{way.x / static_cast<float>(columns) * (static_cast<float>(map->size.width) - margin),
                  way.y / static_cast<float>(rows) * (static_cast<float>(map->size.height) - margin)};
}

void Minimap::Fade() {
    constexpr Milliseconds interval = 10;
    const auto now = m_game.world.now();
    if (now < m_faded + interval) return;
    // At most three steps are made up for, so a slow frame doesn't make the map jump: after 250 ms
    // the opacity changes by 24, not 200. The full way to 168 takes 21 steps.
    const int steps = static_cast<int>(std::min<Milliseconds>((now - m_faded) / interval, 3));
    m_faded = now;
    m_alpha = std::clamp(m_alpha + (m_visible ? 8 : -8) * steps, 0, Seen);
}

void Minimap::Draw(const RenderTarget& screen) {
    const auto* map = section();
    if (!map) m_visible = false;
    Fade();
    // A target without quads gets no fading, just all or nothing. This has to follow Fade, which
    // would limit the value to 168 again.
    if (!screen.quads()) m_alpha = m_visible ? 255 : 0;
    if (!map || m_alpha == 0) return;
    const RenderTarget view = screen.Clipped(GameView);
    // Centres the map on {400, 232}, but a large one starts at the edge instead of outside it: for
    // 512 by 512 the origin is {144, 0}, not {144, -24}.
    const Point origin{std::max(400 - map->size.width / 2, 0), std::max(232 - map->size.height / 2, 0)};
    const Mark* pointed = DrawSheet(view, origin, m_alpha);
    DrawTexts(view, origin, pointed);
}

const Minimap::Mark* Minimap::DrawSheet(const RenderTarget& view, Point corner, int alpha) {
    const auto* map = section();
    if (!map) return nullptr;
    const auto opaque = [](int part) {
        return Colour{255, 255, 255, static_cast<std::uint8_t>(std::min(part, 255))};
    };
    auto& images = m_info.sections[shown()].images;
    // The pictures are read when a map is first drawn and then kept. An empty result is kept too,
    // so a file that failed isn't read again in each frame.
    if (!images) images = LoadMinimapImages(m_game.world.files, shown());
    for (int tile = 0; tile < images->count(); ++tile)
        draw_texture_quad(view, Box::at(corner + map->TileAt(tile), map->tile), images->Getdata(tile),
                          {.colour = opaque(alpha)});
    // Marks and hero are a little more opaque than the tiles, 200 against 168. opaque() stops at
    // 255, as 287 would wrap to 31. The order of the calls is the order of the layers, with the
    // hero on top.
    const Sheet sheet{*this, view, corner, shown(), opaque(alpha + 32)};
    OnDraw(sheet);
    const Mark* pointed = DrawMarks(sheet);
    DrawHero(sheet);
    return pointed;
}

std::optional<Point> Minimap::Sheet::At(Cell cell) const {
    const auto at = map.OnMap({static_cast<float>(cell.x), static_cast<float>(cell.y)});
    if (!at) return {};
    return corner + Rim + Point{static_cast<int>(at->x), static_cast<int>(at->y)};
}

void Minimap::Sheet::Picture(Cell cell, const ImgRecord& picture, float scale, Colour colour) const {
    const auto at = At(cell);
    if (!at) return;
    draw_texture_quad(view, Box::around(Exact(*at), picture.size, scale), picture,
                      {.colour = colour, .filter = Filter::Linear});
}

const Minimap::Mark* Minimap::DrawMarks(const Sheet& sheet) const {
    // Marks carry the zone's number, whereas maps are found by the zone's type in key(), so the
    // two must not be exchanged.
    const auto number = static_cast<std::uint32_t>(m_game.world.zones.number());
    const Mark* pointed = nullptr;
    for (const Mark& mark : marks()) {
        if (mark.zone != number) continue;
        const auto look = LookOf(mark.state, sheet.light, m_game.world.now());
        const auto at = sheet.At(mark.at);
        if (!look || !at) continue;
        const auto& picture = m_game.textures.Getdata(look->picture);
        sheet.Picture(mark.at, picture, look->scale, look->light);
        const Point way = m_game.input.mouse - *at;
        const auto reaches = [&](int distance, int side) {
            // Half the drawn side plus one pixel counts as a hit: a side of 40 at scale 0.5
            // reaches 11 pixels from the centre. Where marks overlap, the last one wins, which is
            // also the one drawn on top.
            return std::abs(distance) <= static_cast<int>(static_cast<float>(side) * look->scale / 2) + 1;
        };
        if (reaches(way.x, picture.size.width) && reaches(way.y, picture.size.height)) pointed = &mark;
    }
    return pointed;
}

void Minimap::DrawHero(const Sheet& sheet) const {
    constexpr int picture = 4;
    // Opacity in tenths.
    constexpr std::array pulse = {5, 6, 7, 8, 9, 10, 11, 12, 13, 13, 12, 11, 10, 9, 8, 7};
    const auto& hero = m_game.world.hero().motion;
    // Uses OnMap directly with the offset inside the cell, since Sheet::At takes whole cells and
    // would make the hero jump from one to the next.
    const auto at = OnMap({static_cast<float>(hero.at.x) + hero.offset.x / CellSize.width,
                           static_cast<float>(hero.at.y) + hero.offset.y / CellSize.height});
    if (!at) return;
    // The pulse sets the side of the picture, from 0.8 * 5 = 4 to 0.8 * 13 = 10.4 pixels. Its 16
    // values last 50 ms each, so a round takes 800 ms.
    const float side = 0.8f * static_cast<float>(pulse[m_game.world.now() / 50 % pulse.size()]);
    draw_texture_quad(sheet.view, Box::around(*at + Exact(sheet.corner + Rim), side, side),
                      m_game.textures.Getdata(picture), {.colour = sheet.light, .filter = Filter::Linear});
}

void Minimap::DrawTexts(const RenderTarget& view, Point origin, const Mark* pointed) const {
    const TextPainter text{m_game.fonts, view};
    const Cell at = m_game.world.hero().motion.at;
    const auto* area = m_game.world.zones.AreaOf(at);
    // This text doesn't fade with the map, so it waits until the map has passed about half of full
    // opacity.
    if (m_alpha > 127 && area)
        text.Draw(origin + Point{10, 10}, Sprintf("%s $3($1%d$3,$1%d$3)", area->name, at.x, at.y));
    if (!pointed || pointed->name.empty()) return;
    constexpr int height = 12;
    const Point pointer = m_game.input.mouse;
    const int width = text.Width(pointed->name);
    // Keeps the name and its box, which is 5 pixels wider on each side, left of 800. With a width
    // of 100 and the pointer at 790, x is 695 instead of 740.
    const int x = std::min(pointer.x - width / 2, 795 - width), y = pointer.y - height - 1;
    draw_solid_quad(view, Box::at({x - 5, y - 2}, {width + 10, height + 4}), Argb(0x80004000));
    text.Draw({x, y}, pointed->name);
}

void Minimap::RecvMarkListStart(PacketReader) {
    m_game.net.log().Print("RECV::P_MINIMAP_MARK_LIST_START");
    m_marks.Begin();
}

void Minimap::RecvMarkList(PacketReader in) {
    const auto serial = in.u32(), zone = in.u32();
    const int x = in.i32(), y = in.i32(), visible = in.u8();
    m_game.net.log().Print("RECV::P_MINIMAP_MARK_LIST serial %d, zone %d, x %d, y %d, visible %d", serial,
                           zone, x, y, visible);
    // Marks with these numbers are kept with an empty name, and DrawTexts shows no label for them.
    // Any other mark needs a known NPC, or it is left out of the list.
    const bool nameless = (serial >= 2003 && serial <= 2005) || (serial >= 10000 && serial <= 10999);
    const auto* npc = nameless ? nullptr : m_game.world.data.npcs.FindNpcInfo(serial);
    if (nameless || npc) m_marks.Add({serial, zone, {x, y}, visible, npc ? npc->name : std::string{}});
}

void Minimap::RecvMarkListEnd(PacketReader) {
    m_game.net.log().Print("RECV::P_MINIMAP_MARK_LIST_END");
    m_marks.End();
}

void Minimap::RecvMarkChange(PacketReader in) {
    const auto serial = in.u32(), zone = in.u32();
    const int x = in.i32(), y = in.i32(), visible = in.u8();
    const auto message = in.u32();
    m_game.net.log().Print("RECV::P_MINIMAP_MARK_CHANGE serial %d, zone %d, x %d, y %d, visible %d, msg %d",
                           serial, zone, x, y, visible, message);
    // Serial, zone and cell must all match. A change for an unknown mark alters nothing, but
    // OnNews is still raised, and after the loop, so that listeners already see the new state.
    for (Mark& mark : m_marks.rows)
        if (mark.serial == serial && mark.zone == zone && mark.at == Cell{x, y}) mark.state = visible;
    OnNews(static_cast<int>(zone), message);
}

// A result of 0 can mean a hidden mark as well as none at all.
int Minimap::StateAt(int zone, Cell cell) const {
    const auto found = std::ranges::find_if(marks(), [&](const Mark& mark) {
        return mark.zone == static_cast<std::uint32_t>(zone) && mark.at == cell;
    });
    return found == marks().end() ? 0 : found->state;
}

// Changes all marks at this cell, without raising OnNews.
void Minimap::SetState(int zone, Cell cell, int state) {
    for (Mark& mark : m_marks.rows)
        if (mark.zone == static_cast<std::uint32_t>(zone) && mark.at == cell) mark.state = state;
}
