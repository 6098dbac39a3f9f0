/*
 * Shows an explanation with a button that sends a request to the server and then hides the window.
 * The constructor lays out the fixed texts and eight rows, and OnOpen fills m_lines, from which a
 * function reads the rows.
 */
#include "Quests/GovernmentOfficial.h"

#include "Support/Lines.h"

namespace {

constexpr PictureId Board{"gamein", 8, 0};
constexpr ButtonLook Request{"btn_game", 7, {0, 0, 1, 0}};
constexpr int MostLines = 8;
constexpr TextId OfficeTitle{217, 0}, Greeting{218, 0}, FirstRequest{227, 0}, Explanation{467, 0};

} // namespace

void SendCharBangpaSub182(const GameTools& game) {
    const World::Offer offer{game.world};
    game.world.choice.Await();
    game.net.game().Send({75, 182});
}

GovernmentOfficial::GovernmentOfficial(Ui& ui, const GameTools& game)
    : window{ui, {.id = Id, .background = Board, .at = ui.Picture(Board).offset}} {
    const auto line = [this](int i) {
        // The text may have fewer lines than there are rows, and m_lines is empty until the first
        // opening, so a missing line reads as empty.
        const auto number = static_cast<std::size_t>(i);
        return number < m_lines.size() ? m_lines[number] : std::string{};
    };
    const int middle = area().width() / 2;
    Buttons({{975, TopRight(-2, 3), Cross, [this] { Hide(); }, {.key = Key::Escape}},
             {976, {204, 399}, YesButton, [this] { Hide(); }},
             {977, {82, 305}, Request, [this, &game] { SendCharBangpaSub182(game), Hide(); }}});
    Texts({{OfficeTitle, {178, 36}, Align::Centre},
           {Greeting, {178, 52}, Align::Centre},
           {FirstRequest, {middle, 311}, Align::Centre},
           {line, {middle, 339}, Align::Centre, "", {.count = MostLines, .step = {0, 14}}}});
}

void GovernmentOfficial::OnOpen(int) {
    constexpr int minutes = 60;
    m_ui.windows.close_all_windows(0, Id);
    m_lines = SplitLines(Text(Explanation));
    // The 60 minutes go into the second line; a text of one line is left as it is.
    if (m_lines.size() > 1) m_lines[1] = Sprintf(m_lines[1], minutes);
}
