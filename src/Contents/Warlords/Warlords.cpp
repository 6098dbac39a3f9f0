/*
 * Follows the war through packets of group 113 and draws its clock, score and best names over the
 * game. RecvTime sets m_state, on which the rest depends: the attack rule and the contest hold
 * only while it is Fights and the hero's zone is Field, while the figures also show in state
 * Counts. Army marks go straight to m_armies, which the attack rule then asks. Forget brings all
 * of this back to the start, for the Arenas reset and for states 0 and 1.
 */
#include "Warlords/Warlords.h"

#include "Graphic/Quads.h"
#include "Support/At.h"
#include "Support/GameText.h"

namespace {

constexpr int Words = 385;

} // namespace

Warlords::Warlords(const GameTools& game)
    : m_game{game},
      m_armies{game,
               {.first = Blue, .count = 2, .picture = 50, .isField = [](int zone) { return zone == Field; }}},
      m_packets{game.net.game(), *this}, m_contest{game.world.ask.contest.Add(
                                             [this] { return runs() ? Contest::Warlords : Contest::None; })},
      m_places{game.places, *this} {
    m_packets.Attach({
        {113, 1, &Warlords::RecvTeamPoint},
        {113, 2, &Warlords::RecvTop5Name},
        {113, 3, &Warlords::RecvTime},
        {113, 4, [](Warlords& war, PacketReader in) { war.m_armies.Hear(in, "P_WARLORDS_MARK"); }},
    });
    m_places.Attach({
        {AttackRulePlace::Arena, [](Warlords& war) { return war.runs() && war.m_armies.PointsAtRival(); }},
        {DrawPlace::HudOverlays, &Warlords::DrawFigures},
        {ResetPlace::Arenas, &Warlords::Forget},
    });
}

void Warlords::Forget() {
    m_state = 0;
    m_points = {};
    m_best = {};
    m_ends = {};
    m_armies.Leave();
}

void Warlords::DrawFigures(const RenderTarget& screen) const {
    // Unlike runs(), this doesn't check the zone: the state decides, and a window on the right
    // side hides the figures.
    if ((m_state != Fights && m_state != Counts) || m_game.ui.windows.IsRightSideTaken()) return;
    constexpr Rect ground{570, 20, 795, 112};
    constexpr int armies = 607, best = 650, top = 31, line = 15, minute = 60;
    const auto& texts = m_game.world.texts;
    const TextPainter text{m_game.fonts, screen};
    const auto middle = [&](Point at, const std::string& words) {
        text.Draw(at, words, {.align = Align::Centre});
    };
    draw_solid_quad(screen, Box::at(ground.origin(), ground.size()), Argb(0x90000000));
    const int left = m_ends.Seconds(m_game.world.now());
    // 125 seconds give 125 / 60 % 60 = 2 and 125 % 60 = 5.
    middle({605, top}, left == 0 ? "$50 : 0" : Sprintf("$5%2d : %2d", left / minute % minute, left % minute));
    for (int army = 0; army < 2; ++army) {
        const int y = 49 + 30 * army;
        middle({armies, y}, texts.GetGameText(Words, army));
        middle({armies, y + line}, Sprintf("$8%d", At(m_points, army)));
    }
    // Texts 0 and 1 name the armies, so the places begin at text 2. The last place, 4, uses text 6
    // at y = 31 + 15 * 4 = 91.
    for (int place = 0; place < static_cast<int>(m_best.size()); ++place)
        text.Draw({best, top + line * place},
                  Sprintf("$0%s : $8%s", texts.GetGameText(Words, 2 + place), At(m_best, place)));
}

void Warlords::RecvTeamPoint(PacketReader in) {
    m_points = {in.u32(), in.u32()};
    m_game.world.log.Write("[P_WARLORDS_TEAM_POINT] 팀포인트");
    m_game.world.log.Print("    [청의군] : %d", m_points[Blue]);
    m_game.world.log.Print("    [홍의군] : %d", m_points[Red]);
}

void Warlords::RecvTop5Name(PacketReader in) {
    constexpr std::size_t field = 16;
    const int count = in.u8();
    m_game.world.log.Write("[P_WARLORDS_TOP5_NAME] 개인순위");
    m_game.world.log.Print("    [몇 명] : %d", count);
    m_best = {};
    // The count comes from the server. Of 8 names only the first five are read; with 2, the other
    // places stay empty.
    for (int place = 0; place < std::min(count, static_cast<int>(m_best.size())); ++place) {
        auto& name = At(m_best, place);
        name = std::string{CutText(in.text(field), 12)};
        m_game.world.log.Print("    [%d위] : %s", place + 1, GameText{name});
    }
}

void Warlords::RecvTime(PacketReader in) {
    const int state = in.i8();
    const auto left = in.u32();
    m_game.world.log.Write("[P_WARLORDS_TIME] 군벌 상태값");
    m_game.world.log.Print("    [상태값] : %d", state);
    m_game.world.log.Print("    [남은시간] : %d", left);
    if (state == 0 || state == 1) Forget();
    // Must follow Forget, which sets the state to 0: a received 1 would be lost.
    m_state = state;
    // Other states carry no new end, so in Counts the clock still uses the one set in Fights.
    if (state == Fights) m_ends = {m_game.world.now() + left};
}
