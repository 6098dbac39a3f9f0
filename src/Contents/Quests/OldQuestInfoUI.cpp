/*
 * Collects lines about quests from the server's packets and shows them in a scrolling window.
 * QuestHelpLines stores rows already cut to the window's width. Packet 85/11 has to come first,
 * because Add() stores nothing before it. The window counts the rows when it opens and makes the
 * store forget them when it closes; after that, a new 85/11 is needed.
 */
#include "Quests/OldQuestInfoUI.h"

#include "Support/At.h"
#include "Support/TextCode.h"

QuestHelpLines::QuestHelpLines(CFenNetMngr& net) : m_packets{net.game(), *this} {
    m_packets.Attach({
        {85, 11,
         [](QuestHelpLines& list) {
             list.Forget();
             list.m_begun = true;
         }},
        {85, 12,
         [](QuestHelpLines& list, PacketReader in) {
             // A blank row sets a heading apart from the rows above it. The first heading gets
             // none.
             if (!list.m_lines.empty() && list.m_lines.size() < Most) list.m_lines.emplace_back();
             list.Add(in, "$8");
         }},
        {85, 13, [](QuestHelpLines& list, PacketReader in) { list.Add(in, ""); }},
        {85, {14, 15}, [](QuestHelpLines&) {}},
    });
}

void QuestHelpLines::Add(PacketReader in, const char* style) {
    constexpr std::size_t longest = 100, width = 42;
    const std::string text = in.rest(longest);
    for (std::string_view left = text; m_begun && !left.empty() && m_lines.size() < Most;) {
        const auto line = CutText(left, width);
        m_lines.push_back(style + std::string{line});
        // At least one byte goes each time, so the loop ends even if CutText() returns an empty
        // piece.
        left.remove_prefix(std::max<std::size_t>(line.size(), 1));
    }
}

OldQuestInfoUI::OldQuestInfoUI(Ui& ui, QuestHelpLines& lines)
    : window{ui,
             {.id = Id,
              .images = {{"QuestInfoUI", "data\\inter\\QuestInfoUI.dat"}},
              .background = {"QuestInfoUI", 0, 2},
              .at = TopRight(0, 0)}},
      m_lines{lines} {
    List({.scroll = m_rows,
          .at = {5, 41},
          .step = 14,
          .columns = {{[this](int i) { return At(m_lines.lines(), i); }, {0, 0}}}});
    Scroll(m_rows, {{"Up", "Down", "Thumb"}, {214, 37}, {214, 261}});
    Buttons({{"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}}});
}

void OldQuestInfoUI::OnOpen(int) {
    m_rows.SetCount(static_cast<int>(m_lines.lines().size()));
    m_rows.MoveTo(0);
}
