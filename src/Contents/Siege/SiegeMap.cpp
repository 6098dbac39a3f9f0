/*
 * Draws the siege's marks on the map: guilds' places, castles' owners, totems and scanned
 * positions. Packets only fill m_corners, m_owners and m_scan, and Draw reads them each time the
 * minimap calls its hook. The section of the map decides between places and owners, a running war
 * on a castle's field adds the totems, and the scan shows until its time is over. A reset of the
 * siege empties all three stores.
 */
#include "Siege/SiegeMap.h"

#include "Graphic/Quads.h"
#include "World/GuildMarks.h"

namespace {

constexpr TextId ScanTime{468, 4};
// Owners and OwnersToo must stay neighbours, because DrawOwners uses their difference, 0 or 1, as
// an index.
enum Section { Camps = 41, Owners, OwnersToo }; // of the map

// The positions are the same in each field. The totems' names are those of NPCs.
constexpr Cell Totems[] = {{60, 93}, {45, 76}, {65, 125}, {87, 102}};
// The position in Totems is added to this number, which gives 1995 to 1998. The same position is
// used in the board's totems, so the three orders must agree.
constexpr std::uint32_t FirstTotem = 1995;

void Fill(const RenderTarget& target, Point at, Size size, Colour colour) {
    draw_solid_quad(target, Box::at(at, size), colour);
}

// Draws a raised bar, like a button.
void DrawBar(const RenderTarget& target, Point at, Size size, bool lit) {
    const Colour dark = lit ? Argb(0x80400010) : Argb(0x80001040),
                 light = lit ? Argb(0x80FF80C0) : Argb(0x80C0FFFF);
    Fill(target, at, size, lit ? Argb(0x40800040) : Argb(0x400040A0));
    Fill(target, at, {size.width, 1}, dark);
    Fill(target, at, {1, size.height}, dark);
    Fill(target, at + Point{0, size.height - 1}, {size.width, 1}, light);
    Fill(target, at + Point{size.width - 1, 0}, {1, size.height}, light);
}

} // namespace

SiegeMap::SiegeMap(const GameTools& game, const War& war, Minimap& minimap)
    : m_game{game}, m_war{war}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    // Packet 116 has one u32 for each owner, of which the low 16 bits are kept.
    m_packets.Attach({
        {75, 116,
         [](SiegeMap& map, PacketReader in) {
             for (auto& owner : map.m_owners) owner = static_cast<std::uint16_t>(in.u32());
         }},
        {75, 160, &SiegeMap::RecvPlace},
        {75, 233, "P_CHAR_BANGPA", "P_CHAR_BANGPA_SIEGE_SCAN_ZONE_RES", 0, &SiegeMap::RecvScan},
    });
    m_drawn = minimap.OnDraw.Add([this](const Minimap::Sheet& map) { Draw(map); });
    m_places.Attach({{ResetPlace::Siege, [](SiegeMap& map) {
                          map.m_corners = {};
                          map.m_owners = {};
                          map.m_scan.clear();
                      }}});
}

void SiegeMap::RecvScan(PacketReader in) {
    constexpr std::uint32_t most = 255;
    constexpr Milliseconds usual = 10'000;
    const auto count = in.u32();
    // Too long a list is logged, yet its first 255 entries are still used. The count is limited
    // before it becomes an int, so it can't turn negative.
    if (count > most)
        m_game.world.log.Print("RECV::P_CHAR_BANGPA_SIEGE_SCAN_ZONE_RES Data Overflow %d/%d", in.length(),
                               1024);
    m_scan.clear();
    for (PacketReader entry : in.entries(static_cast<int>(std::min(count, most)), 4)) {
        const int x = entry.u16();
        m_scan.push_back({x, entry.u16()});
    }
    // atoi gives 0 for a text that isn't a number, and then the usual ten seconds apply. A text of
    // 5000 shows the scan for five seconds.
    const int wanted = std::atoi(m_game.ui.texts.GetGameText(ScanTime).c_str());
    m_scanEnds = m_game.world.now() + (wanted > 0 ? static_cast<Milliseconds>(wanted) : usual);
}

void SiegeMap::Draw(const Minimap::Sheet& map) const {
    constexpr int seen = 58;
    constexpr float scale = 0.1f;
    if (map.section == Camps) DrawPlaces(map);
    if (map.section == Owners || map.section == OwnersToo) DrawOwners(map);
    const auto castle = m_war.field();
    if (m_war.runs && castle) DrawTotems(map, *castle);
    // When the time is over the positions are no longer drawn, but they stay in m_scan until the
    // next scan or reset.
    if (m_game.world.now() < m_scanEnds)
        for (const Cell place : m_scan) map.Picture(place, m_game.textures.Getdata(seen), scale, map.light);
}

// A totem's mark turns as long as the totem stands.
void SiegeMap::DrawTotems(const Minimap::Sheet& map, int castle) const {
    constexpr float side = 8, turn = 10; // degrees
    constexpr int line = 12, edge = 795;
    constexpr Milliseconds step = 50;
    // Counts steps of 50 ms from 0 to 35, each worth 10 degrees, so a full turn takes 1.8 seconds.
    // At 1000 ms the step is 20 and the angle 200 degrees.
    const auto turns = static_cast<float>(m_game.world.now() / step % 36);
    const TextPainter text{m_game.fonts, map.view};
    for (std::size_t totem = 0; totem < std::size(Totems); ++totem) {
        const auto at = map.At(Totems[totem]);
        if (!at) continue;
        // The value 0 stands for a totem that still stands. With any other value the mark is left
        // out, but the name is still written.
        if (At(m_war.castles, castle).board.totems[totem] == 0)
            draw_texture_quad_rotated(map.view, Box::around(Exact(*at), side, side), {}, turn * turns,
                                      {.colour = Argb(0xC0FFC832)});
        const auto* npc = m_game.world.data.npcs.FindNpcInfo(FirstTotem + static_cast<std::uint32_t>(totem));
        if (!npc) continue;
        const auto name = "$F" + npc->name;
        // Moves a long name to the left so that it ends at 795 at most: at x 760 with a width of
        // 60 it starts at 735.
        text.Draw({std::min(at->x, edge - text.Width(name)), at->y - line - static_cast<int>(side) / 2},
                  name);
    }
}

// Marks the places of eight guilds. Friends are highlighted.
void SiegeMap::DrawPlaces(const Minimap::Sheet& map) const {
    constexpr Point corners[] = {{65, 100},  {120, 50},  {264, 50},  {319, 100},
                                 {319, 269}, {264, 319}, {120, 319}, {65, 269}};
    const TextPainter text{m_game.fonts, map.view};
    for (std::size_t corner = 0; corner < std::size(corners); ++corner) {
        const auto& [guild, value, name] = m_corners[corner];
        // A place without a guild is left empty.
        if (guild == 0) continue;
        const Point at = map.corner + corners[corner];
        const ImgRecord& mark = m_game.marks.Of(guild);
        const bool marked = !mark.size.empty(); // otherwise only the name needs room
        // The bar grows with the guild's value up to 20, and a mark adds room. A value of 10 gives
        // a half width of 39 with a mark and 33 without.
        const int half = 3 * (std::min(value, 20) + (marked ? 3 : 1));
        DrawBar(map.view, at - Point{half, 3}, {2 * half, 18}, IsFriend(guild));
        DrawImgRecord(map.view, at - Point{half - 3, 0}, mark);
        text.Draw(at + Point{marked ? 6 : 0, 0}, name, {.align = Align::Centre});
    }
}

void SiegeMap::DrawOwners(const Minimap::Sheet& map) const {
    // One row for each of the two sections, with the castles in the order of m_owners.
    constexpr Point places[][4] = {{{455, 208}, {370, 276}, {403, 183}, {259, 186}},
                                   {{409, 172}, {457, 193}, {326, 210}, {366, 283}}};
    // A hero without a guild sees no owners.
    if (GuildNumber::Bare(m_war.guild()) == 0) return;
    for (std::size_t castle = 0; castle < m_owners.size(); ++castle) {
        const auto owner = m_owners[castle];
        // Castles without an owner are left out in the first section only; the second draws their
        // square too.
        if (owner == 0 && map.section == Owners) continue;
        const Point at = places[map.section - Owners][castle];
        // Blue for friends, red for others. The mark is set in by two pixels, which leaves the
        // colour as a frame.
        Fill(map.view, at, {16, 16}, IsFriend(owner) ? Argb(0xFF0000FF) : Argb(0xFFFF0000));
        DrawImgRecord(map.view, at + Point{2, 2}, m_game.marks.Of(owner));
    }
}

// Replaces one place in each call and ignores a corner out of range. Guild 0 clears the place,
// since DrawPlaces passes over it.
void SiegeMap::RecvPlace(PacketReader in) {
    const std::size_t corner = in.u8();
    if (corner >= m_corners.size()) return;
    auto& [guild, value, name] = m_corners[corner];
    guild = in.u16();
    value = in.u8();
    name = in.rest(12);
}
