/*
 * Shows a list of centred lines in a box whose height follows their number. Open provides and
 * shows the window, AddLine stores a line and resizes the box, and DrawContent paints both.
 */
#include "Interface/Dialogs/CTextListBox.h"

#include "Interface/Ui.h"

namespace {

constexpr int LineHeight = 18;
constexpr int Edge = 2; // height of the upper and of the lower edge

} // namespace

CTextListBox::CTextListBox(Ui& ui)
    : window{ui,
             {.id = Id, .at = {570, 80}, .size = {180, 20}, .titleBar = {.height = TitleBarData::Whole}}} {}

std::shared_ptr<CTextListBox> CTextListBox::Open(Ui& ui) {
    auto box = ui.windows.Demand<CTextListBox>();
    ui.windows.ShowWindow(1, Id);
    return box;
}

void CTextListBox::Close(Ui& ui) {
    ui.windows.ShowWindow(0, Id);
    ui.windows.RemoveWindow(Id);
}

void CTextListBox::AddLine(std::string line) {
    m_lines.push_back(std::move(line));
    // Three lines give 3 * 18 + 2 = 56. The width stays as it is, however long a line may be.
    SetSize({area().width(), static_cast<int>(m_lines.size()) * LineHeight + Edge});
}

void CTextListBox::DrawContent(const Canvas& canvas) {
    auto [width, height] = area().size();
    canvas.Fill({0, 0, width, height}, Argb(0xFF828282));
    // Painted over the grey, the black leaves only a thin rim of it.
    canvas.Fill({1, 1, width - 1, height - 1}, Argb(0xFF000000));
    Point at{width / 2, 2};
    for (auto& line : m_lines) canvas.Text(std::exchange(at, at + Point{0, LineHeight}), line, Align::Centre);
}
