/*
 * Plays a loading screen of about two seconds, which closes itself from its own drawing code.
 * Opening it makes a new random row of gauge points, picks a hint and holds the world until the
 * window closes. Drawing then derives the gauge, the running figures and the end from the time
 * since the opening, so OnOpen must have run first.
 */
#include "BattleOfTheWarrior/CBOTW_UILoading.h"

namespace {

constexpr int Words = 453;
constexpr Milliseconds Duration = 2000;
constexpr PictureId Part(int number) { return {"BOTW_Loading", 0, number}; }

} // namespace

CBOTW_UILoading::CBOTW_UILoading(Ui& ui, Random& random)
    : window{ui,
             {.id = Id,
              .images = {{"BOTW_Loading", "data\\inter\\BOTW_Loading.dat"}},
              .background = {"BOTW_Loading"},
              .at = {{0, -60}, 1, 1}}},
      m_random{random} {
    constexpr int firstAdvice = 66;
    Texts(
        {{[this] { return Text(Words, firstAdvice + m_advice); }, {area().width() / 2, 365}, Align::Centre}});
}

void CBOTW_UILoading::OnOpen(int) {
    // `least` and `spread` are the size of the gauge's steps, in thousandths.
    constexpr int advices = 5, least = 10, spread = 140;
    // Starts with an empty list, or the points of the last opening would stay in front of the new
    // ones.
    m_gauge = {};
    for (int level = 0; level <= 1000; level += least + m_random.Below(spread))
        m_gauge.AddPoint(static_cast<float>(level) / 1000);
    m_gauge.SnapToPoint(0);
    m_opened = m_ui.clock.GetElapsedMs();
    m_advice = m_random.Below(advices);
    m_held = m_ui.held.World();
}

void CBOTW_UILoading::DrawContent(const Canvas& canvas) {
    constexpr int first = 3, second = 14, frames = 11, apart = 90;
    constexpr Milliseconds frameTime = 150;
    constexpr Point bar{53, 353};
    const Milliseconds age = m_ui.clock.GetElapsedMs() - m_opened;
    // The time for each gap between points: 11 points give 200 ms. A step is far below 1000
    // thousandths, so there are always several points and the divisor isn't zero.
    const Milliseconds step = Duration / (m_gauge.points.size() - 1);
    // One step longer than the duration, so that the last point is shown for a while, too.
    if (age >= Duration + step) return Hide();
    m_gauge.SelectPoint(std::min<std::size_t>(age / step, m_gauge.points.size() - 1));
    m_gauge.Update(m_ui.clock);

    const ImgRecord gauge = m_ui.Picture(Part(2));
    const int whole = gauge.size.width,
              filled = static_cast<int>(m_gauge.current * static_cast<float>(whole));
    canvas.Clipped(Rect::at(bar, {filled, gauge.size.height})).Picture(bar, gauge);
    const int frame = static_cast<int>(age / frameTime % frames);
    // The first runner's left edge follows the gauge, the second's right edge is 90 pixels ahead.
    // Near the end both stop: with a gauge of 300 filled to 250, they stand at 210 and 300.
    const auto run = [&](int number, int x) {
        const ImgRecord runner = m_ui.Picture(Part(number + frame));
        const int left =
            number == first ? std::min(whole - apart, x) : std::min(whole, x + apart) - runner.size.width;
        canvas.Picture(bar + Point{left, -gauge.size.height - runner.size.height}, runner);
    };
    run(first, filled);
    run(second, filled);
}
