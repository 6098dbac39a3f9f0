/*
 * Paints the state of a running war over the game's picture and passes war news on as notices. The
 * constructor ties each drawing method to one of the game's drawing places, so the methods don't
 * depend on an order among themselves. They only read the shared War. The one piece of state kept
 * here is the list of flag owners: a packet fills it, DrawFlags reads it and the reset hook
 * empties it. News arrives through the minimap's hook and ends in Announce.
 */
#include "Siege/SiegeSigns.h"

#include "Graphic/Quads.h"
#include "Play/Chat/Chat.h"

namespace {

constexpr Size MarkSize = GuildMarks::Picture;

void DrawFramed(const RenderTarget& target, Point at, Size size, Colour colour, Colour frame) {
    draw_solid_quad(target, Box::at(at, size), frame);
    draw_solid_quad(target, Box::at(at + Point{1, 1}, {size.width - 2, size.height - 2}), colour);
}

// Depends on whether the totem stands, is held by a guild, or has been destroyed.
Colour ColourOf(int totem) {
    constexpr Colour stands = Argb(0xFF3FA65A), held = Argb(0xFFE3B660), fallen = Argb(0xFF8A2A20);
    return totem == 0 ? stands : totem == 1 ? held : fallen;
}

} // namespace

SiegeSigns::SiegeSigns(const GameTools& game, const War& war, Minimap& minimap)
    : m_game{game}, m_war{war}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({{75, 163, [](SiegeSigns& signs, PacketReader in) {
                           signs.m_war.Log(in);
                           // Log gets its own copy of the reader, so this loop still starts at the
                           // first owner. Each owner takes five bytes: a 32-bit number, of which
                           // the low 16 bits are kept, and a byte that is skipped.
                           for (auto& owner : signs.m_flags) {
                               owner = static_cast<std::uint16_t>(in.u32());
                               in.skip(1);
                           }
                       }}});
    m_news = minimap.OnNews.Add([this](int zone, std::uint32_t message) { Announce(zone, message); });
    m_places.Attach({
        {CharacterPlace::HeadMarks, &SiegeSigns::DrawMember},
        {ScenePlace::Siege, &SiegeSigns::DrawFlags},
        {DrawPlace::SiegeOverlay, &SiegeSigns::DrawClocks},
        {ResetPlace::Siege, [](SiegeSigns& signs) { signs.m_flags = {}; }},
    });
}

void SiegeSigns::DrawClocks(const RenderTarget& screen) const {
    // Most of the light gets through.
    constexpr Colour shade = Argb(0xC8000000);
    if (!m_war.runs || m_game.ui.windows.IsRightSideTaken()) return;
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
    // Outside the castles' zones this stays 0 and only the clock of the whole war is drawn. Left
    // gives whole seconds, so the battle's clock is also gone during its last second.
    const int battle = castle ? m_war.Left(At(m_war.castles, *castle).battle.ends) : 0;
    if (battle != 0) clock(39, battle);
    clock(84, m_war.Left(m_war.ends));
    if (!m_war.field()) return;
    // Only a field gets this far, and OfZone has a value for each field, so castle needs no
    // further check.
    constexpr Point places[] = {{692, 71}, {786, 71}, {692, 111}, {786, 111}};
    for (std::size_t totem = 0; totem < std::size(places); ++totem)
        DrawFramed(screen, places[totem], MarkSize, ColourOf(At(m_war.castles, *castle).board.totems[totem]),
                   Argb(0xFF000000));
}

// A mark for the fighter's side; defenders have a larger one. It covers the usual mark of the guild.
void SiegeSigns::DrawMember(const RenderTarget& view, const DrawObject& who) const {
    constexpr Colour attacks = Argb(0xFF00BC00), defends = Argb(0xFFB80000);
    constexpr int overHead = 6, higher = 24, rim = 2;
    const char_type& character = *who.character;
    const auto& seen = m_game.world.view;
    const bool named = seen.allNames || seen.pointed == &character;
    if (!m_war.runs || !IsPlayer(character.id()) || character.identity.guild == 0 || named ||
        m_game.overheads.Speaks(character))
        return;
    const auto standings = m_war.StandingOf(character.identity.guild);
    const auto castle = m_war.here();
    auto standing = castle ? At(standings, *castle) : Standing{};
    // The castle at hand counts first. If the guild is Apart there, its first other role is taken:
    // Apart, Apart, Attacks ends with Attacks.
    for (const auto& other : standings)
        if (standing.side == Standing::Apart) standing = other;
    if (standing.side == Standing::Apart) return;

    const bool large = standing.side == Standing::Defends;
    const int times = large ? 2 : 1;
    const Size mark{MarkSize.width * times, MarkSize.height * times};
    const int gap = overHead + (IsAloft(character) ? higher : 0);
    // Centres the mark, with its lower edge 6 pixels above the character's box, or 30 if the
    // character is aloft. The coloured quad is 2 pixels larger on each side and must come first,
    // because the mark is drawn onto it.
    const Point at = character.screen() + Point{-mark.width / 2, character.box.top - gap - mark.height};
    draw_solid_quad(view, Box::at(at - Point{rim, rim}, {mark.width + 2 * rim, mark.height + 2 * rim}),
                    large ? defends : attacks);
    const float scale = static_cast<float>(times);
    DrawImgRecordAlpha(view, at, m_game.marks.Of(character.identity.guild), 255, {scale, scale});
}

void SiegeSigns::DrawFlags(const RenderTarget& view) const {
    constexpr Point hangs{13, -79};
    constexpr float scale = 3;
    const Zone* zone = m_game.world.zones.current();
    if (!zone) return;
    // Emblems count from 1, so emblem 1 belongs to m_flags[0]. An owner whose bare number is 0
    // gets no flag, but the mark is looked up with the number as received.
    for (const auto& object : zone->objects())
        if (object.emblem >= 1 && object.emblem <= std::ssize(m_flags) && !zone->IsHidden(object))
            if (const auto owner = At(m_flags, object.emblem - 1); GuildNumber::Bare(owner) != 0)
                DrawImgRecordAlpha(view, object.at - m_game.world.view.camera + hangs, m_game.marks.Of(owner),
                                   230, {scale, scale});
}

void SiegeSigns::Announce(int zone, std::uint32_t message) const {
    constexpr int last = 6, first = 11;
    const auto castle = Castles::OfField(zone);
    // A camp gets no notice, since OfField knows only the fields. Messages 1 to 6 use the texts 12
    // to 17, and others are ignored.
    if (castle && message >= 1 && message <= last)
        m_game.world.notices.add_notice_line(
            m_war.NameOf(*castle) + m_game.ui.texts.GetGameText(227, first + static_cast<int>(message)),
            NoticeColour::Green);
}
