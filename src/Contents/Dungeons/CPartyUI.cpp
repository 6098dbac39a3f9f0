/*
 * Draws a row with face, name and health bar for up to four players, pairing the member list with
 * the run's health by index, so both have to be in the same order.
 */
#include "Dungeons/CPartyUI.h"

namespace {

constexpr int RowHeight = 54;
constexpr int Classes = 4;

// For example, sex 1 and cls 2 give picture 8 + 1 * 4 + 2 = 14.
PictureId FaceOf(const ClubMember& who) {
    return {"gamein", 2, 8 + who.sex % 2 * Classes + who.cls % Classes};
}

} // namespace

CPartyUI::CPartyUI(Ui& ui, Dungeons& dungeons)
    : window{ui, {.id = Id, .at = {6, 120}, .size = {150, RowHeight}}}, m_dungeons{dungeons} {}

void CPartyUI::Show(int mode) { window::Show(m_dungeons.run.running() ? mode : 0); }

void CPartyUI::DrawContent(const Canvas& canvas) {
    constexpr Rect bar = Rect::at({44, 28}, {96, 8});
    // Equals the size of the health array, which is read with the same index.
    constexpr std::size_t most = 4;
    const auto& members = m_dungeons.members().all();
    const std::size_t rows = std::min(most, members.size());
    // An empty list keeps the height of one row, 54; three members make 162.
    const int height = std::max(1, static_cast<int>(rows)) * RowHeight;
    if (height != area().height()) SetSize({area().width(), height});
    for (std::size_t row = 0; row < rows; ++row) {
        const Canvas place = canvas.Moved({0, static_cast<int>(row) * RowHeight});
        place.Fill({0, 0, area().width(), RowHeight - 2}, Argb(0x60000000));
        place.Picture({2, 1}, ui().Picture(FaceOf(members[row])));
        place.Text({44, 8}, members[row].name);
        const int health = m_dungeons.run.health()[row];
        // Without a known health the row keeps its face and name but gets no bar.
        if (health < 0) continue;
        place.Fill(bar, Argb(0xC0200808));
        place.Fill(Rect::at(bar.origin(), {bar.width() * health / 100, bar.height()}), Argb(0xFFC22A22));
    }
}
