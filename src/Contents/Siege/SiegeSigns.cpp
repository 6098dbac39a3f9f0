#include "Siege/SiegeSigns.h"

#include "Graphic/Quads.h"
#include "Play/Chat/Chat.h"

namespace {

constexpr TextId ScanTime{468, 4};

constexpr Size MarkSize = GuildMarks::Picture;

// The positions are the same in each field. The totems' names are those of NPCs.
constexpr Cell Totems[] = {{60, 93}, {45, 76}, {65, 125}, {87, 102}};
constexpr std::uint32_t FirstTotem = 1995;

void Fill(const RenderTarget& target, Point at, Size size, Colour colour) {
    draw_solid_quad(target, Box::at(at, size), colour);
}
void DrawFramed(const RenderTarget& target, Point at, Size size, Colour colour, Colour frame) {
    Fill(target, at, size, frame);
    Fill(target, at + Point{1, 1}, {size.width - 2, size.height - 2}, colour);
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

// Depends on whether the totem stands, is held by a guild, or has been destroyed.
Colour ColourOf(int totem) {
    constexpr Colour stands = Argb(0xFF3FA65A), held = Argb(0xFFE3B660), fallen = Argb(0xFF8A2A20);
    return totem == 0 ? stands : totem == 1 ? held : fallen;
}

} // namespace

SiegeSigns::SiegeSigns(const GameTools& game, const War& war, Minimap& minimap)
    : m_game{game}, m_war{war}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    const auto readOwners = [](auto& owners, PacketReader& in, std::size_t between) {
        for (auto& owner : owners) {
            owner = static_cast<std::uint16_t>(in.u32());
            in.skip(between);
        }
    };
    m_packets.Attach({
        {75, 116, [=](SiegeSigns& signs, PacketReader in) { readOwners(signs.m_owners, in, 0); }},
        {75, 160, &SiegeSigns::RecvPlace},
        {75, 163, [=](SiegeSigns& signs, PacketReader in) { readOwners(signs.m_flags, in, 1); }},
        {75, 233, "P_CHAR_BANGPA", "P_CHAR_BANGPA_SIEGE_SCAN_ZONE_RES", 0, &SiegeSigns::RecvScan},
    });
    m_hooks = {minimap.OnDraw.Add([this](const Minimap::Sheet& map) { DrawOnMap(map); }),
               minimap.OnNews.Add([this](int zone, std::uint32_t message) { Announce(zone, message); })};
    m_places.Attach({
        {CharacterPlace::HeadMarks, &SiegeSigns::DrawMember},
        {ScenePlace::Siege, &SiegeSigns::DrawFlags},
        {DrawPlace::SiegeOverlay, &SiegeSigns::DrawClocks},
        {ResetPlace::Siege,
         [](SiegeSigns& signs) {
             signs.m_corners = {};
             signs.m_owners = {};
             signs.m_flags = {};
             signs.m_scan.clear();
         }},
    });
}

void SiegeSigns::DrawClocks(const RenderTarget& screen) const {
    // Most of the light gets through.
    constexpr Colour shade = Argb(0xC8000000);
    if (!m_war.runs || m_game.ui.windows.IsPanelOpen(Panel::Any)) return; // an open panel needs the room
    const TextPainter text{m_game.fonts, screen};
    const auto clock = [&](int y, int seconds) {
        draw_solid_quad(screen, Box::at({699, y}, {92, 27}), shade, Blend::Glow);
        draw_solid_quad(screen, Box::at({700, y + 1}, {90, 25}), shade, Blend::Glow);
        text.Draw({702, y + 6}, m_war.Clock(seconds), {.font = FontSlot::Title, .width = 88});
    };
    const auto castle = m_war.here();
    if (castle) // outlined, because icons of worn-out items can be in the same place
        text.Draw({742, 10}, "$F" + m_war.NameOf(*castle),
                  {.align = Align::Centre, .font = FontSlot::Title, .width = 2 * (800 - 742)});
    const int battle = castle ? m_war.Left(m_war.castles[static_cast<std::size_t>(*castle)].battle.ends) : 0;
    if (battle != 0) clock(39, battle);
    clock(84, m_war.Left(m_war.ends));
    if (!m_war.field()) return;
    constexpr Point places[] = {{692, 71}, {786, 71}, {692, 111}, {786, 111}};
    for (std::size_t totem = 0; totem < std::size(places); ++totem)
        DrawFramed(screen, places[totem], MarkSize,
                   ColourOf(m_war.castles[static_cast<std::size_t>(*castle)].board.totems[totem]),
                   Argb(0xFF000000));
}

// A mark for the fighter's side; defenders have a larger one. It covers the usual mark of the guild.
void SiegeSigns::DrawMember(const RenderTarget& view, const DrawObject& who) const {
    constexpr Colour attacks = Argb(0xFF00BC00), defends = Argb(0xFFB80000);
    constexpr int overHead = 6, rim = 2;
    const char_type& character = *who.character;
    const auto& seen = m_game.world.view;
    const bool named = seen.allNames || seen.pointed == &character;
    if (!m_war.runs || !IsPlayer(character.id()) || character.identity.guild == 0 || named ||
        m_game.overheads.Speaks(character))
        return;
    const auto standings = m_war.StandingOf(character.identity.guild);
    const auto castle = m_war.here();
    auto standing = castle ? standings[static_cast<std::size_t>(*castle)] : Standing{};
    for (const auto& other : standings)
        if (standing.side == Standing::Apart) standing = other;
    if (standing.side == Standing::Apart) return;

    const bool large = standing.side == Standing::Defends;
    const int times = large ? 2 : 1;
    const Size mark{MarkSize.width * times, MarkSize.height * times};
    const Point at = character.screen() + Point{-mark.width / 2, character.box.top - overHead - mark.height};
    Fill(view, at - Point{rim, rim}, {mark.width + 2 * rim, mark.height + 2 * rim},
         large ? defends : attacks);
    const float scale = static_cast<float>(times);
    DrawImgRecordAlpha(view, at, m_game.marks.Of(character.identity.guild), 255, {scale, scale});
}

void SiegeSigns::DrawFlags(const RenderTarget& view) const {
    constexpr Point hangs{13, -79};
    constexpr float scale = 3;
    const Zone* zone = m_game.world.zones.current();
    if (!zone) return;
    for (const auto& object : zone->objects())
        if (object.emblem >= 1 && object.emblem <= std::ssize(m_flags) && !zone->IsHidden(object))
            if (const auto owner = m_flags[static_cast<std::size_t>(object.emblem) - 1];
                GuildNumber::Bare(owner) != 0)
                DrawImgRecordAlpha(view, object.at - m_game.world.view.camera + hangs, m_game.marks.Of(owner),
                                   230, {scale, scale});
}

// On the minimap.

void SiegeSigns::RecvScan(PacketReader in) {
    constexpr std::uint32_t most = 255;
    constexpr Milliseconds usual = 10'000;
    const auto count = in.u32();
    if (count > most)
        m_game.world.log.Print("RECV::P_CHAR_BANGPA_SIEGE_SCAN_ZONE_RES Data Overflow %d/%d", in.length(),
                               1024);
    m_scan.clear();
    for (PacketReader entry : in.entries(static_cast<int>(std::min(count, most)), 4)) {
        const int x = entry.u16();
        m_scan.push_back({x, entry.u16()});
    }
    const int wanted = std::atoi(m_game.ui.texts.GetGameText(ScanTime).c_str());
    m_scanEnds = m_game.world.now() + (wanted > 0 ? static_cast<Milliseconds>(wanted) : usual);
}

void SiegeSigns::DrawOnMap(const Minimap::Sheet& map) const {
    constexpr int seen = 58;
    constexpr float scale = 0.1f;
    enum Section { Places = 41, Owners, OwnersToo };
    if (map.section == Places) DrawPlaces(map);
    if (map.section == Owners || map.section == OwnersToo) DrawOwners(map);
    const auto castle = m_war.field();
    if (m_war.runs && castle) DrawTotems(map, *castle);
    if (m_game.world.now() < m_scanEnds)
        for (const Cell place : m_scan) map.Picture(place, m_game.textures.Getdata(seen), scale, map.light);
}

// A totem's mark turns as long as the totem stands.
void SiegeSigns::DrawTotems(const Minimap::Sheet& map, int castle) const {
    constexpr float side = 8, turn = 10; // degrees
    constexpr int line = 12, edge = 795;
    constexpr Milliseconds step = 50;
    const auto turns = static_cast<float>(m_game.world.now() / step % 36);
    const TextPainter text{m_game.fonts, map.view};
    for (std::size_t totem = 0; totem < std::size(Totems); ++totem) {
        const auto at = map.At(Totems[totem]);
        if (!at) continue;
        const auto [x, y] = QuadPoint{static_cast<float>(at->x), static_cast<float>(at->y)};
        if (m_war.castles[static_cast<std::size_t>(castle)].board.totems[totem] == 0)
            draw_texture_quad_rotated(map.view, {x - side / 2, y - side / 2, side, side}, {}, turn * turns,
                                      {.colour = Argb(0xC0FFC832)});
        const auto* npc = m_game.world.data.npcs.FindNpcInfo(FirstTotem + static_cast<std::uint32_t>(totem));
        if (!npc) continue;
        const auto name = "$F" + npc->name;
        text.Draw({std::min(at->x, edge - text.Width(name)), at->y - line - static_cast<int>(side) / 2},
                  name);
    }
}

// Marks the places of eight guilds. Friends are highlighted.
void SiegeSigns::DrawPlaces(const Minimap::Sheet& map) const {
    constexpr Point corners[] = {{65, 100},  {120, 50},  {264, 50},  {319, 100},
                                 {319, 269}, {264, 319}, {120, 319}, {65, 269}};
    const TextPainter text{m_game.fonts, map.view};
    for (std::size_t corner = 0; corner < std::size(corners); ++corner) {
        const auto& [guild, value, name] = m_corners[corner];
        if (guild == 0) continue;
        const Point at = map.corner + corners[corner];
        const int half = 3 * (std::min(value, 20) + 3);
        DrawBar(map.view, at - Point{half, 3}, {2 * half, 18}, IsFriend(guild));
        DrawImgRecord(map.view, at - Point{half - 3, 0}, m_game.marks.Of(guild));
        text.Draw(at + Point{6, 0}, name, {.align = Align::Centre});
    }
}

void SiegeSigns::DrawOwners(const Minimap::Sheet& map) const {
    constexpr int first = 42;
    constexpr Point places[][4] = {{{455, 208}, {370, 276}, {403, 183}, {259, 186}},
                                   {{409, 172}, {457, 193}, {326, 210}, {366, 283}}};
    if (GuildNumber::Bare(m_war.guild()) == 0) return;
    for (std::size_t castle = 0; castle < m_owners.size(); ++castle) {
        const auto owner = m_owners[castle];
        if (owner == 0 && map.section == first) continue;
        const Point at = places[map.section - first][castle];
        Fill(map.view, at, {16, 16}, IsFriend(owner) ? Argb(0xFF0000FF) : Argb(0xFFFF0000));
        DrawImgRecord(map.view, at + Point{2, 2}, m_game.marks.Of(owner));
    }
}

void SiegeSigns::Announce(int zone, std::uint32_t message) const {
    constexpr int last = 6, first = 11;
    const auto castle = Castles::OfField(zone);
    if (castle && message >= 1 && message <= last)
        m_game.world.notices.add_notice_line(
            m_war.NameOf(*castle) + m_game.ui.texts.GetGameText(227, first + static_cast<int>(message)),
            NoticeColour::Green);
}

void SiegeSigns::RecvPlace(PacketReader in) {
    const std::size_t corner = in.u8();
    if (corner >= m_corners.size()) return;
    auto& [guild, value, name] = m_corners[corner];
    guild = in.u16();
    value = in.u8();
    name = in.rest(12);
}
