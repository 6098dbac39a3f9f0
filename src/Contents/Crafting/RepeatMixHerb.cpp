/*
 * Shows the offer that Crafting holds and changes it through Crafting alone: the buttons step its
 * count, take it or just hide the window. The texts read the offer when they are called, so a
 * changed count shows without any copy here.
 */
#include "Crafting/RepeatMixHerb.h"

#include "Crafting/Crafting.h"
#include "Graphic/TextCodes.h"

RepeatMixHerb::RepeatMixHerb(Ui& ui, const World& world, Crafting& crafting)
    : window{ui, {.id = Id, .background = {"gamein", 14, 1}, .at = {285, 320}}}, m_world{world},
      m_crafting{crafting} {
    constexpr ButtonLook less{"btn_game", 3, {9, 9, 10, 9}}, more{"btn_game", 3, {11, 11, 12, 11}};
    const auto hide = [this] { Hide(); };
    const auto take = [this] {
        // The window is already hidden when Crafting starts to act on the offer.
        Hide();
        m_crafting.TakeOffer();
    };
    Buttons({{824, {60, 88}, YesButton, take, {.key = Key::Enter}},
             {825, {125, 88}, NoButton, hide, {.key = Key::Escape}},
             {826, {202, 2}, Cross, hide},
             {827, {100, 60}, less, [this] { m_crafting.ChangeCount(-1); }},
             {828, {150, 60}, more, [this] { m_crafting.ChangeCount(1); }}});
    Texts({{[this] { return CostText(); }, {15, 35}},
           {[this] { return Sprintf("%4d", m_crafting.offer().count); }, {115, 58}}});
}

std::string RepeatMixHerb::CostText() const {
    const auto& [most, count, price, text] = m_crafting.offer();
    // The product is formed in 64 bits so that it can't overflow an int. A negative price counts
    // as 0.
    const std::int64_t cost = std::int64_t{count} * std::max(price, 0);
    return Sprintf("(-%s) %s", Money(static_cast<std::uint64_t>(cost)), Money(m_world.own.gold));
}

// Cuts a long text off above the buttons.
void RepeatMixHerb::DrawOver(const Canvas& canvas) {
    canvas.Clipped({15, 50, 98, 80}).Text({15, 60}, m_crafting.offer().text);
}
