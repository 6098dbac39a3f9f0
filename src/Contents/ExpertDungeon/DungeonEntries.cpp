/*
 * Builds the window's buttons, texts and list on top of ExpertDungeon, which alone holds the
 * chosen and the registered entry. The lambdas ask it for the current state and clicks go back to
 * it, so the window keeps no copy that could get out of step. Opening the window makes sure that
 * some entry is chosen.
 */
#include "ExpertDungeon/DungeonEntries.h"

#include "ExpertDungeon/DungeonLook.h"
#include "ExpertDungeon/ExpertDungeon.h"

namespace {

constexpr TextId Title{415, 0}, Advice{415, 1}, Rivals{415, 3}, FirstRival{416, 0}, FirstEntry{418, 0};

} // namespace

DungeonEntries::DungeonEntries(Ui& ui, ExpertDungeon& dungeon)
    : window{ui, {.id = Id, .background = DungeonLook::Board, .at = {0, 202}}}, m_dungeon{dungeon},
      m_rows{.visible = ExpertDungeon::Entries, .count = ExpertDungeon::Entries} {
    // There is only one page, so both arrows lead to its first entry.
    const auto toFirst = [&dungeon] { dungeon.Choose(0); };
    // The first test matters: two empty optionals are equal, so without it no registration and no
    // choice would together count as registered.
    const auto isRegistered = [&dungeon] {
        return dungeon.registered() && dungeon.registered() == dungeon.chosen();
    };
    // 582 and 583 share one place, and exactly one of them shows: with entry 2 registered,
    // choosing 2 offers to cancel, while choosing 4 shows a disabled registration.
    Buttons({{581, {304, 0}, CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
             {582, {180, 228}, NoButton, [&dungeon] { dungeon.Cancel(); }, {.when = isRegistered}},
             {583,
              {180, 228},
              YesButton,
              [&dungeon] { dungeon.Register(); },
              {.when = [isRegistered] { return !isRegistered(); },
               .enabled = [&dungeon] { return dungeon.chosen() && !dungeon.registered(); }}},
             {584, {260, 228}, CloseButton, [this] { Hide(); }},
             {585, {20, 150}, LeftButton, toFirst},
             {586, {292, 150}, RightButton, toFirst}});
    // The rivals repeat after three entries, so entry 4 takes FirstRival + 1.
    Texts({{Title, {58, 57}, Align::Centre},
           {Advice, {120, 40}, Align::Left, "", {.count = 2, .step = {0, 18}}},
           {[this] { return Text(Rivals, Text(FirstRival + m_dungeon.chosen().value_or(0) % 3)); },
            {120, 76},
            Align::Left,
            "",
            {.when = [&dungeon] { return dungeon.chosen().has_value(); }}}});
    // An empty choice equals no row, so nothing is lit then.
    List({.scroll = m_rows,
          .at = {37, 104},
          .step = 18,
          .columns = {{[this](int row) { return Text(FirstEntry + row); }, {133, 2}, Align::Centre}},
          .row = {252, 18},
          .chosen = [&dungeon](int row) { return row == dungeon.chosen(); },
          .onClick = [&dungeon](int row) { dungeon.Choose(row); },
          .lights = {.chosen = Argb(0x60FF95FF), .hovered = Argb(0x600095FF)}});
}

// A round that is about to begin empties the choice, so it is filled here. An existing choice
// stays.
void DungeonEntries::OnOpen(int) {
    if (!m_dungeon.chosen()) m_dungeon.Choose(m_dungeon.registered().value_or(0));
}
