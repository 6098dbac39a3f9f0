/*
 * Reads lamps and their patterns from files of number groups and draws the current pattern as a
 * loop of pictures. LoadPattern adds to the patterns already there, and SetPattern chooses among
 * those loaded so far.
 */
#include "MiniGames/CNeonSign.h"

#include "Data/Tables/NumberGroups.h"

CNeonSign::CNeonSign(const DataFolder& folder, std::string_view lampFile) {
    for (const auto& group : ReadNumberGroups(folder, lampFile, 3).groups)
        for (const auto& lamp : group) m_lamps.push_back({lamp[1], lamp[2]});
}

void CNeonSign::LoadPattern(const DataFolder& folder, std::string_view file) {
    for (const auto& group : ReadNumberGroups(folder, file, Frames).groups) {
        auto& pattern = m_patterns.emplace_back(group.size());
        for (std::size_t lamp = 0; lamp < group.size(); ++lamp)
            std::ranges::copy(group[lamp], pattern[lamp].begin());
    }
}

// Wraps in both directions: with 4 patterns, 4 gives 0 and -1 gives 3. Without patterns it chooses
// 0, and Draw returns early.
void CNeonSign::SetPattern(int number) {
    const auto count = static_cast<int>(m_patterns.size());
    m_pattern = count > 0 ? static_cast<std::size_t>((number % count + count) % count) : 0;
}

// The last frame is the same as the first, so it isn't shown.
void CNeonSign::Draw(const Canvas& canvas, const Ui& ui, PictureId firstLight) const {
    constexpr Milliseconds frameTime = 100;
    const auto images = ui.images.GetImage(firstLight.set);
    if (m_patterns.empty() || !images || firstLight.group >= images->count()) return;
    const ImgProcess& lights = images->Getimgdata(firstLight.group);
    // At 1250 ms this is 12 % 9, so frame 3; the loop takes 900 ms.
    const std::size_t frame = ui.clock.GetElapsedMs() / frameTime % (Frames - 1);
    const auto& pattern = m_patterns[m_pattern];
    // Lamps and pattern may differ in number; a number without a picture leaves its lamp dark.
    for (std::size_t lamp = 0; lamp < std::min(m_lamps.size(), pattern.size()); ++lamp)
        if (const int light = pattern[lamp][frame]; light >= 0 && light < lights.count())
            canvas.Picture(m_lamps[lamp], lights.Getdata(light), {.anchor = Anchor::Centre});
}
