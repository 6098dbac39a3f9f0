/*
 * Draws what ItemDetail holds: the picture, the sockets, the title and a scrolling part of the
 * lines. Opening the window counts the lines, each drawing reads them from ItemDetail again, and
 * closing it makes ItemDetail ignore answers that come late.
 */
#include "Play/Items/ItemDetailView.h"

#include "Play/Items/ItemDetail.h"
#include "Play/Items/ItemPanels.h"
#include "Support/At.h"
#include "World/Items/ItemKinds.h"

namespace {

using ItemPanel::SmallCross;

// When there are only a few lines, they are further apart and centred.
struct Spacing {
    int first, step;

    // The count must be at least 1, since it is a divisor. One line starts at 72; five start at 20
    // with a step of 17; from ten on the step stays 14.
    explicit Spacing(int lines) : first{83 / lines + 4}, step{lines < 10 ? 10 / lines - lines + 20 : 14} {
        if (lines <= 2) first = 83 / lines - 11;
        if (lines == 3) first = 83 / lines - 5;
        if (lines == 4) first = 83 / lines - 1;
    }
};

} // namespace

ItemDetailView::ItemDetailView(Ui& ui, ItemDetail& detail)
    : window{ui, {.id = Id, .background = ItemPanel::Detail, .at = {208, 0}, .size = {330, 160}}},
      m_detail{detail} {
    Buttons({{97, {309, 1}, SmallCross, [this] { Hide(); }, {.key = Key::Escape}}});
    Scroll(m_lines,
           {{"Up", "Down", 565}, {313, 27}, {313, 140}, {}, {.when = [this] { return m_lines.last() > 0; }}});
}

// The first line is the heading.
void ItemDetailView::OnOpen(int) {
    m_lines.SetCount(static_cast<int>(m_detail.text().lines.size()) - 1);
    m_lines.MoveTo(0);
}

void ItemDetailView::OnClose() { m_detail.Forget(); }

void ItemDetailView::DrawContent(const Canvas& canvas) {
    constexpr Point picture{5, 26}, sockets{15, 31}, heading{58, 10}, title{58, 138};
    constexpr int socketStep = 32, middle = 213, end = 312, empty = 110;
    const ItemDetailText& text = m_detail.text();
    canvas.Picture(picture, m_detail.picture());
    const ImgRecord socket = m_ui.Picture(ItemPanel::Socket);
    for (int i = 0; const auto option : text.sockets) {
        const Point at = canvas.OnScreen(sockets + Point{socketStep * i++, 0});
        DrawImgRecordAlpha(canvas.target(), at, socket, option == 0 ? empty : 255);
    }
    const auto upTo = [](int width) { return TextStyle{.align = Align::Centre, .width = width}; };
    canvas.Text(title, text.title, upTo(2 * title.x));
    if (text.lines.empty()) return;

    const bool isGoods = text.category == ItemCategory::Goods;
    // Plain goods show no heading, but their first line is still left out, because the loop below
    // begins at index 1.
    const bool hasHeading = !isGoods || text.remarkable;
    if (hasHeading) canvas.Text(heading, text.lines.front(), upTo(2 * heading.x));
    const int count = static_cast<int>(text.lines.size());
    // Without the minimum of 1, a description that has only a heading would divide by zero.
    const Spacing spacing{std::max(1, isGoods ? count : count - 1)};
    for (int line = m_lines.first; line < m_lines.end(); ++line)
        canvas.Text({middle, spacing.first + spacing.step * (line - m_lines.first)}, At(text.lines, line + 1),
                    upTo(2 * (end - middle)));
}
