/*
 * Draws the notice as scrolled text on the paper and measures its length while drawing, for the
 * scroll buttons of the next Update.
 */
#include "Scenes/CGameNoticeScene.h"

void CGameNoticeScene::Reset() {
    CGameScene::Reset();
    // Must follow the base Reset, which may choose another default button.
    buttons().defaultButton = 0;
}

void CGameNoticeScene::DrawTexts(const Canvas& screen) {
    constexpr int lineHeight = 14;
    constexpr int linesShown = 13;
    constexpr Rect paper{30, 71, 460, 296}; // relative to the first picture

    CGameScene::DrawTexts(screen);
    const auto area = paper + Picture(0).offset;
    auto& lines = m_data.noticeLines;
    const Point at{area.left, area.top - lineHeight * lines.first};
    // 20 lines of text give 20 - 13 = 7 as the last line to scroll to.
    lines.SetLast(screen.Clipped(area).text().DrawMultiline(at, m_data.notice).lines - linesShown);
}
