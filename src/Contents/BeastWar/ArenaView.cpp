/*
 * Paints a battle from what Battle reports for a given time, and keeps nothing itself but the
 * beasts' pictures. Draw paints the target, the attacker with its shadows, the impact and the
 * bars, in this order from back to front. DrawTurn adds the banner and the countdown. Both get the
 * time from the caller, so one drawing shows a single moment.
 */
#include "BeastWar/ArenaView.h"

#include "BeastWar/BeastPictures.h"
#include "Support/At.h"

#include <algorithm>

namespace {

constexpr int ToRight = 2, ToLeft = 6; // view directions
constexpr int BarWidth = 100, BarHeight = 18, BarTop = 53;
constexpr Colour Health = Argb(0xFFC8321E), Gloss = Argb(0x50FFFFFF), Lost = Argb(0xFFFFE08A);

void DrawBar(const Canvas& canvas, Battle::Side side, const Battle::Health& health) {
    // Each bar shrinks towards the outer edge of the arena.
    const int outside = side == Battle::Left ? 120 : 670, way = side == Battle::Left ? 1 : -1;
    // Takes shares of the bar, measured from the outer edge. With half the health left and a
    // quarter lost, the left bar fills 120 to 170 and fades from 170 to 195; the right one fills
    // 620 to 670 and fades from 595 to 620. On the right the ends come in reverse, hence the
    // minimum and maximum.
    const auto fill = [&](float from, float to, Rect rows, Colour colour) {
        const int a = outside + way * static_cast<int>(from * BarWidth),
                  b = outside + way * static_cast<int>(to * BarWidth);
        if (a != b) canvas.Fill({std::min(a, b), rows.top, std::max(a, b), rows.bottom}, colour);
    };
    const Rect whole{0, BarTop, 0, BarTop + BarHeight}, top{0, BarTop + 2, 0, BarTop + 6};
    fill(0, health.left, whole, Health);
    fill(0, health.left, top, Gloss);
    Colour fading = Lost;
    fading.alpha = static_cast<std::uint8_t>(health.alpha);
    fill(health.left, health.left + health.lost, whole, fading);
}

} // namespace

const ArenaView::Set& ArenaView::SetOf(Breed breed) {
    const auto number = static_cast<std::size_t>(breed);
    Known& known = m_sets.at(number);
    // Marked as read even if loading gives nothing, so a missing file isn't tried again with each
    // drawing. Free clears the marks.
    if (!std::exchange(known.isRead, true))
        known.set = load_object(m_files, BeastPictures::Beasts.at(number), static_cast<int>(number));
    return known.set;
}

void ArenaView::DrawBeast(const Canvas& canvas, const Battle& battle, Battle::Side side, Milliseconds now,
                          int alpha) {
    const Set& set = SetOf(BreedOf(battle.beast(side)));
    if (!set || set->actions.empty()) return;
    const Battle::Pose pose = battle.PoseOf(side, now);
    const auto act = static_cast<std::size_t>(pose.act);
    // A set without this action shows its first one instead.
    const SpriteAction& action = set->actions[act < set->actions.size() ? act : 0];
    const int steps = static_cast<int>(action.sequence.size());
    // A progress of 1 would point behind the end: with 8 steps, 0.5 gives step 4 and 1 is held at
    // 7. An empty sequence gives -1, which becomes frame 0 below.
    const int step = std::min(static_cast<int>(pose.progress * static_cast<float>(steps)), steps - 1);
    const int frame = step < 0 ? 0 : std::max<int>(At(action.sequence, step), 0);
    DrawImgRecordAlpha(canvas.target(), canvas.OnScreen(pose.at),
                       action.Frame(side == Battle::Left ? ToRight : ToLeft, frame), alpha);
}

// The attacker is drawn last, in front of the other beast.
void ArenaView::Draw(const Canvas& canvas, const Battle& battle, Milliseconds now) {
    if (!battle.hasBegun()) return;
    const auto attacker = battle.attacker(), target = attacker == Battle::Left ? Battle::Right : Battle::Left;
    const int shown = battle.FadeIn(now);
    DrawBeast(canvas, battle, target, now, shown);
    if (battle.IsCharging(now)) {
        constexpr Milliseconds apart = 45;
        constexpr int shadows[] = {55, 95, 165}; // the oldest is the faintest
        // Draws the attacker as it was 135, 90 and 45 ms ago. The time can't fall below zero, and
        // a shadow is never stronger than a beast that is still fading in.
        for (Milliseconds age = std::size(shadows) * apart; const int alpha : shadows) {
            DrawBeast(canvas, battle, attacker, now - std::min(now, age), std::min(alpha, shown));
            age -= apart;
        }
    }
    DrawBeast(canvas, battle, attacker, now, shown);
    if (const auto impact = battle.Impact(now)) {
        constexpr int breast = 45;
        // Impact stays below 1, so the number stays below the count of pictures.
        const int number = static_cast<int>(*impact * BeastPictures::BlowPictures);
        const Point at = battle.PoseOf(target, now).at - Point{0, breast};
        canvas.Picture(at, m_ui.Picture(BeastPictures::Blow(number)), {.anchor = Anchor::Centre});
    }
    for (const auto side : {Battle::Left, Battle::Right}) DrawBar(canvas, side, battle.HealthOf(side, now));
}

// A banner in two parts closes while the player can choose. Each of the last seconds has a large figure.
void ArenaView::DrawTurn(const Canvas& canvas, const Battle& battle, Milliseconds now) const {
    constexpr Milliseconds closes = 6000, opens = 1000, slide = 400;
    constexpr int leftFrom = -148, rightFrom = 784, middle = 400, bannerTop = 84;
    const Milliseconds left = battle.turnEnds() - std::min(now, battle.turnEnds());
    const auto part = [](Milliseconds age) {
        return std::min(static_cast<float>(age) / static_cast<float>(slide), 1.f);
    };
    // With 6000 to 5600 ms left the parts slide in, then they stay closed, and from 1000 to 600 ms
    // they slide out. At 5800 they are halfway, with the left part at 52 on its way to 252.
    if (left < closes && left + slide > opens) {
        const float way = left > opens ? part(closes - left) : 1 - part(opens - left);
        const auto at = [way](int from, int to) {
            return from + static_cast<int>(way * static_cast<float>(to - from));
        };
        canvas.Picture({at(leftFrom, middle + leftFrom), bannerTop}, m_ui.Picture(BeastPictures::LeftBanner));
        canvas.Picture({at(rightFrom, middle), bannerTop}, m_ui.Picture(BeastPictures::RightBanner));
    }
    const auto seconds = battle.Countdown(now);
    if (!seconds) return;
    const ImgRecord figure = m_ui.Picture(BeastPictures::Figure(*seconds));
    // Runs from almost 0 to 1 within each second; taking 1 off first makes a full second count as
    // a beginning. The figure shrinks from 1.6 to its own size in the first quarter and fades all
    // the time.
    const float gone = static_cast<float>(1000 - (left - 1) % 1000) / 1000,
                size = 1.6f - 0.6f * std::min(gone * 4, 1.f);
    const Point corner{static_cast<int>(static_cast<float>(figure.size.width) * size / 2),
                       static_cast<int>(static_cast<float>(figure.size.height) * size / 2)};
    DrawImgRecordAlpha(canvas.target(), canvas.OnScreen(Point{middle, 180} - corner), figure,
                       255 - static_cast<int>(150 * gone), {size, size});
}
