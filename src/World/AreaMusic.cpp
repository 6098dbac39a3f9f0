/*
 * Picks the music after the hero's moves, from the most special occasion down to the area's own
 * track: festival, castle fight, wedding, storm, area. m_playing remembers what was started last,
 * so repeated calls don't start the same music again. LookUp keeps the hero's area up to date, and
 * PlayArea takes its track from there.
 */
#include "World/AreaMusic.h"

#include "World/Sky/Sky.h"
#include "World/SpecialZones.h"

// The hooks capture this object. m_hooks is the last member and so is destroyed first, while the
// members that the hooks use still exist.
AreaMusic::AreaMusic(World& world, BackgroundMusic& music, XLog* unknownMarks, Places& places)
    : m_world{world}, m_music{music}, m_unknownMarks{unknownMarks},
      m_hooks{places.move.Add(MovePlace::HeroDone, [this] { play_area_music(); }),
              places.zone.Add(ZonePlace::Minimap, [this] { Restart(); }),
              places.reset.Add(ResetPlace::Zone, [this] { m_music.SetWedding(false); }),
              world.OnWeather.Add([this](int order) {
                  if (order == Sky::WeddingBegins)
                      m_music.SetWedding(true); // music of a wedding is then played to its end
              })} {}

void AreaMusic::Restart() {
    m_lookUp.Restart(0);
    m_change.Restart(0);
    m_mark = m_playing = None;
    m_area = nullptr;
    // Without a remembered track, the next area's music starts even if it is the same as before.
    m_track.clear();
}

namespace {

std::string_view FestivalTrack(int zone) {
    constexpr int village = 0, farVillage = 4;
    if (zone == village) return "data\\sound\\bgm-sakura.dat";
    return zone == farVillage ? "data\\sound\\bgm-42.dat" : "";
}

std::optional<std::string_view> WeatherTrack(const Zone& zone) {
    if (IsDesert(zone.number())) return "data\\sound\\bgm-desert.dat";
    switch (zone.info().weather) {
    case ZoneWeather::Open:
    case ZoneWeather::RainOnly:
        return "data\\sound\\bgm-09.dat";
    case ZoneWeather::Snow:
        return "data\\sound\\bgm-snowstorm.dat";
    default:
        return {};
    }
}

} // namespace

void AreaMusic::play_area_music() {
    const Zone* zone = m_world.zones.current();
    if (!zone) return;
    const Cell at = m_world.hero().motion.at;
    const auto mark = zone->AreaOf(at);
    // The beat is asked only when the mark has changed. Until it is due, the old area stays in
    // force; when the look-up fails, m_mark keeps its value and the next beat tries again.
    if (mark != m_mark && m_lookUp.Tick(m_world.now()) && !LookUp(mark, at)) return;

    if (m_world.soundMode == 1) return PlayFixed(FestivalTrack(zone->number()));
    const Questions& ask = m_world.ask;
    if (IsCastleLand(zone->number()) && ask.castleFight()) return PlayFixed("data\\sound\\bgm-25.dat");
    // This uses the mark under the hero, not m_mark, so a wedding doesn't wait for the look-up.
    if (IsWeddingPlace(mark) && (ask.wedding() || m_music.wedding())) return PlayWedding();
    if (ask.storms())
        if (const auto track = WeatherTrack(*zone)) return PlayFixed(*track);
    PlayArea();
}

bool AreaMusic::LookUp(std::uint8_t mark, Cell at) {
    const auto* area = m_world.zones.AreaOf(at);
    if (!area) {
        auto line = Sprintf(
            "zone:%d.x:%d.y%d\t%d\t마스크에 대한 정보를 찾을 수 없습니다. mapinfo.dat파일을 확인해 주세요.",
            m_world.zones.number(), at.x, at.y, mark);
        // The line contains the cell, so an unknown mark is logged once for each cell where it is
        // met.
        if (m_unknownMarks && m_reported.insert(line).second) m_unknownMarks->Write(line);
        return false;
    }
    m_mark = mark;
    m_area = area;
    const int action = m_world.hero().animation.action;
    const bool fights = action == Action::Attacking || action == Action::Flinching || action == Action::Dying;
    // During a fight the name isn't announced, but the area and its music change all the same.
    if (!fights) m_world.notices.add_notice_line(area->name, Argb(0xFF004000));
    return true;
}

void AreaMusic::PlayWedding() {
    if (m_playing != Wedding) m_music.PlayBgm("data\\sound\\bgm-17.dat", BgmEnd::EndWedding);
    m_track.clear();
    m_playing = Wedding;
}

void AreaMusic::PlayFixed(std::string_view track) {
    constexpr Milliseconds ahead = 3333; // the area's own music returns this much sooner than usual
    if (m_playing != Fixed) m_music.PlayBgm(track, BgmEnd::Repeat);
    m_track.clear();
    m_playing = Fixed;
    // Each call pushes the area's music back again, so it returns 10000 - 3333 = 6667 ms after the
    // last one.
    m_change.Restart(m_world.now() - ahead);
}

void AreaMusic::PlayArea() {
    // The mark is compared first, so the beat isn't used up while nothing has to change.
    if (m_mark == m_playing || !m_change.Tick(m_world.now())) return;
    m_playing = m_mark;
    // Neighbouring areas can share a track, which then plays on without a break.
    if (!m_area || m_area->music == m_track) return;
    m_track = m_area->music;
    m_music.PlayBgm(m_track, static_cast<BgmEnd>(m_area->musicMode));
}
