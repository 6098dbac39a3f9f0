/*
 * Shows a board whose background picture is the current page. Opening it doesn't touch the page
 * number, so the board comes back at the page that was left.
 */
#include "BattleTower/WorldBattleTower.h"

#include "Interface/Ui.h"

namespace {

constexpr int Last = 2;
constexpr PictureId PageLook(int number) { return {"gamein", 19, 6 + number}; }

} // namespace

WorldBattleTower::WorldBattleTower(Ui& ui) : window{ui, {.id = Id, .background = PageLook(Last)}} {
    constexpr TextId pageWord{359, 0};
    Buttons({{"Exit", TopRight(-1, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
             {"OK", {221, 411}, YesButton, [this] { Hide(); }},
             {"Prev", {112, 419}, LeftButton, [this] { Turn(m_number - 1); }},
             {"Next", {190, 419}, RightButton, [this] { Turn(m_number + 1); }}});
    Texts({{[this, pageWord] { return std::to_string(m_number) + Text(pageWord); },
            {158, 421},
            Align::Centre}});
}

void WorldBattleTower::OnOpen(int) { m_ui.windows.close_all_windows(0, Id); }

// The limits make the arrows harmless at both ends: going back from page 1 stays there. Page 1
// uses picture 7, page 2 picture 8.
void WorldBattleTower::Turn(int to) {
    m_number = std::clamp(to, 1, Last);
    SetBackground(PageLook(m_number));
}
