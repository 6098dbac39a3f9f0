/*
 * Shows both offers of a trade and passes the player's actions to Trade, which owns the state.
 * Names, money and agreement marks are read from Trade's table through callbacks, so a packet only
 * has to change the table. Opening and closing call OnOpened and OnClosed there, so hiding the
 * window while the trade runs also cancels it.
 */
#include "Trade/ItemTrade.h"

#include "Graphic/TextCodes.h"
#include "Trade/Trade.h"

namespace {

constexpr ButtonLook AgreeButton{"btn_game", 5, {9, 10, 11, 9}, {40, 20}};
constexpr ButtonLook RefuseButton{"btn_game", 5, {12, 13, 14, 12}, {40, 20}};

} // namespace

ItemTrade::ItemTrade(Ui& ui, const GameTools& game, Trade& trade)
    : window{ui, {.id = Id, .background = {"gamein", 6, 1}}}, m_trade{trade} {
    const RowOptions grid{.count = 10, .step = {38, 36}, .columns = 5};
    // Trade resets its table by assigning to the same member, so this reference stays valid from
    // one trade to the next.
    const Trade::Table& table = trade.table();
    auto partners = game.moves.SlotsOf(ItemContainer::PartnerOffer, {.at = {9, 29}, .options = grid});
    partners.source = 0; // the partner's items can't be moved
    partners.hovered = Argb(0x60800000);
    Slots(std::move(partners));
    Slots(game.moves.SlotsOf(ItemContainer::TradeOffer, {.at = {9, 149}, .options = grid}));
    Pictures({{{"gamein", 6, 2}, {91, 112}, {.when = [&table] { return table.partnerAgrees; }}},
              {{"gamein", 6, 3}, {91, 124}, {.when = [&table] { return table.heroAgrees; }}}});
    // Any change of the offers clears heroAgrees, which enables this button again.
    Buttons({{322,
              {27, 116},
              AgreeButton,
              [this] { m_trade.Agree(); },
              {.enabled = [&table] { return !table.heroAgrees; }}},
             {323, {140, 116}, RefuseButton, [this] { Hide(); }, {.key = Key::Escape}}});
    const RowOptions beforeMoney{.width = 104};
    Texts({{[&table] { return table.partner; }, {20, 8}, Align::Left, "", beforeMoney},
           {[&table] { return Money(table.partnersMoney); }, {130, 8}},
           {[&game] { return game.world.hero().identity.plain_name; },
            {20, 230},
            Align::Left,
            "",
            beforeMoney}});
    // An empty box is left alone, so that the player can delete the 0 before typing an amount.
    Edits({{.slot = Trade::MoneyBox, .onChange = [this](EditBox& box) {
                if (!box.empty() && box.ClampNumber(m_ui.ask.money())) box.SelectAll();
            }}});
}

void ItemTrade::OnOpen(int) {
    m_bar = m_ui.held.Buttons({BarButtonId::ChatRooms, BarButtonId::Party, BarButtonId::Guild,
                               BarButtonId::Letters, BarButtonId::Dungeons},
                              ButtonLock::Inert);
    m_trade.OnOpened();
    // Trade reads this box when it sends the money; an amount left from the last trade would
    // otherwise be offered again.
    m_ui.edits[Trade::MoneyBox].SetText("0");
    // The partner may agree while the player is typing a chat message, possibly with a price in it.
    if (m_ui.edits[EditControlTable::Chat].empty()) m_ui.edits.focus_edit(Trade::MoneyBox);
}

void ItemTrade::OnClose() {
    m_bar.reset();
    m_trade.OnClosed();
}
