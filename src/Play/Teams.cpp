/*
 * Remembers the team number that the server gives each character, and draws its mark over the head
 * on the fields where m_marks applies. Hear stores raw numbers; TeamOf turns them into a team from
 * 0 up or none, and the other methods rely on that.
 */
#include "Play/Teams.h"

#include "Support/GameText.h"

Teams::Teams(const GameTools& game, Marks marks)
    : m_game{game}, m_marks{marks}, m_teams{game.world.characters},
      m_hooks{game.world.ask.teamMark.Add([this](const char_type& who) { return MarkOf(who); }),
              game.places.character.Add(CharacterPlace::EventMarks,
                                        [this](const RenderTarget& view, const DrawObject& who) {
                                            DrawMark(view, *who.character);
                                        })} {}

std::optional<int> Teams::TeamOf(const char_type& who) {
    const int* number = m_teams.Find(who);
    // With first 10 and count 2, number 11 is team 1, while 12 is none. An unknown character gets
    // -1, also none.
    const int team = number ? *number - m_marks.first : -1;
    return team >= 0 && team < m_marks.count ? std::optional{team} : std::nullopt;
}

void Teams::Hear(PacketReader in, std::string_view packet) {
    const char_type* who = m_game.world.characters.find_char_by_serial(in.u32());
    const int team = in.u8();
    m_game.world.log.Print("[%s] 팀마크", packet);
    if (!who) return;
    m_game.world.log.Print("    [유저정보] Serial : %d, Name : %s", who->identity.serial,
                           GameText{who->identity.plain_name});
    m_game.world.log.Print("    [팀] : %d", team);
    m_teams[*who] = team;
}

void Teams::Leave() { m_teams.Remove(m_game.world.hero()); }

bool Teams::PointsAtRival() {
    const World& world = m_game.world;
    const char_type* pointed = world.view.pointed;
    if (!pointed || world.characters.IsHero(*pointed)) return false;
    const auto team = TeamOf(*pointed);
    // A hero without a team differs from any team, so each pointed character with one is then a
    // rival.
    return team && team != TeamOf(world.hero());
}

ImgRecord Teams::MarkOf(const char_type& who) {
    const auto team = TeamOf(who);
    // Elsewhere the record stays empty, though the team is still remembered.
    if (!team || !m_marks.isField(m_game.world.zones.number())) return {};
    return m_game.ui.Picture({"gamein", 19, m_marks.picture + *team});
}

void Teams::DrawMark(const RenderTarget& view, const char_type& character) {
    constexpr int over = 16, runsOver = 36;
    // With box.top at -80 the mark is 96 pixels above the character's screen point, or 116 when
    // aloft.
    const int height = IsAloft(character) ? runsOver : over;
    DrawImgRecord(view, character.screen() + Point{-6, character.box.top - height}, MarkOf(character));
}
