/*
 * Keeps a short list of keyed texts and paints it whenever the Quests draw place runs. The two
 * packet handlers end in the same public methods that other code calls, so a packet can replace or
 * remove a text that was set elsewhere under the same key. The ScreenTexts reset place empties the
 * list.
 */
#include "Play/Chat/ScreenTexts.h"

#include <algorithm>

ScreenTexts::ScreenTexts(Chat& chat, CFontMng& fonts)
    : m_ask{chat.world.ask}, m_fonts{fonts}, m_packets{chat.net.game(), *this} {
    m_packets.Attach({
        {100, 5, &ScreenTexts::RecvBoxShow},
        {100, 6, &ScreenTexts::RecvBoxHide},
    });
    m_hooks = {
        chat.places.draw.Add(DrawPlace::Quests, [this](const RenderTarget& screen) { Draw(screen); }),
        chat.places.reset.Add(ResetPlace::ScreenTexts, [this] { m_texts.clear(); }),
    };
}

void ScreenTexts::set_screen_text(ScreenText text) {
    // A known key is replaced even when the list is full; only a new key beyond the eleventh text
    // is dropped.
    const auto old = std::ranges::find(m_texts, text.key, &ScreenText::key);
    if (old != m_texts.end())
        *old = std::move(text);
    else if (m_texts.size() < Most)
        m_texts.push_back(std::move(text));
}

void ScreenTexts::Remove(int key) {
    std::erase_if(m_texts, [key](const ScreenText& text) { return key == 0 || text.key == key; });
}

void ScreenTexts::Draw(const RenderTarget& screen) const {
    const TextPainter painter{m_fonts, screen};
    for (const auto& text : m_texts) {
        if (text.box.alpha > 0) Canvas{screen, m_fonts}.Fill(text.area, text.box);
        const int height = m_fonts.Height(FontSlot::Standard);
        // An area from 100 to 400 across and 80 to 120 down, with a font 12 high, gives the middle
        // 250 and the top 94.
        const Point at{(text.area.left + text.area.right) / 2,
                       (text.area.top + text.area.bottom - height) / 2};
        // The game's messages can be in the same place.
        const int width = text.box.alpha > 0 || text.text.empty() ? 0 : painter.Width(text.text) + 6;
        // A text 100 wide gets a strip of 106 that starts 53 left of the middle. The width is 0
        // when the text has its own box or is empty.
        Canvas{screen, m_fonts}.Fill(Rect::at(at - Point{width / 2, 2}, {width, height + 4}),
                                     Argb(0xD0202020));
        painter.Draw(at, text.text, {.align = Align::Centre, .colour = text.colour});
    }
}

void ScreenTexts::RecvBoxShow(PacketReader in) {
    constexpr std::size_t longest = 89;
    // While a quest dialogue is open the packet is dropped, not kept for later.
    if (m_ask.questDialogueOpen()) return;
    ScreenText text{.key = in.u8()};
    in.skip(1);
    const int x = in.u16(), y = in.u16(), width = in.u16(), height = in.u16();
    text.area = Rect::at({x, y}, {width, height});
    // The colour comes as alpha, red, green, blue, so these reads must keep their order.
    text.colour.alpha = in.u8();
    text.colour.red = in.u8();
    text.colour.green = in.u8();
    text.colour.blue = in.u8();
    text.text = in.rest(longest);
    set_screen_text(std::move(text));
}

void ScreenTexts::RecvBoxHide(PacketReader in) {
    // Key 0 from the server clears the whole list, including texts that didn't come by packet.
    if (!m_ask.questDialogueOpen()) Remove(in.u8());
}
