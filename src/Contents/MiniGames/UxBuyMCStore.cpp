/*
 * The window in which the player picks a currency, sets an amount and buys coins for the hall. The
 * box for typing holds the amount in units, not in single coins, and Most is its limit for the
 * chosen currency. The buttons change the box through Write, which applies that limit again, and
 * the texts work out costs and remainders from the same amount. Buy only asks for confirmation;
 * the hall carries out the purchase after a yes.
 */
#include "MiniGames/UxBuyMCStore.h"

#include "Graphic/TextCodes.h"

namespace {

constexpr TextId CoinsWord{504, 4};

constexpr int Store = 505;  // group of texts
constexpr int Amount = 101; // number of the box for typing
constexpr TextId CoinsLeft{Store, 5}, BuyWord{Store, 7}, CloseWord{Store, 8};

} // namespace

UxBuyMCStore::UxBuyMCStore(Ui& ui, MiniGames& hall)
    : HallWindow{ui,
                 hall,
                 {.id = Id,
                  .images = HallLook::Files(HallLook::Pictures),
                  .background = {HallLook::Layout, 0, 1},
                  .at = {53, 79}}} {
    using HallLook::Button;
    // The first entry makes two buttons, one for each currency, 54 pixels apart, and passes their
    // index to Choose. The button for buying is disabled while an earlier purchase is on its way.
    Buttons({
        {1162,
         {147, 27},
         Button(38, 38, 37, 38),
         [this](int currency) { Choose(static_cast<std::size_t>(currency)); },
         {.count = 2,
          .step = {0, 54},
          .checked = [this](int currency) { return static_cast<std::size_t>(currency) == m_currency; }}},
        {1165, {336, 55}, Button(29, 30, 31, 32), [this] { Step(-1); }},
        {1166, {460, 55}, Button(33, 34, 35, 36), [this] { Step(1); }},
        {1168,
         {267, 249},
         Button(25, 26, 27, 28),
         [this] { Buy(); },
         {.enabled = [&hall] { return hall.MayBuy(); }}},
        {1167, {387, 249}, HallLook::Wide, [this] { Hide(); }},
    });
    Edits({{.slot = Amount, .area = Rect::at({360, 67}, {94, 12}), .most = [this] { return Most(); }}});
    AddTexts();
}

void UxBuyMCStore::AddTexts() {
    constexpr auto centre = Align::Centre, right = Align::Right;
    const RowOptions both{.count = 2, .step = {0, 54}};
    const auto left = [](std::uint64_t has, std::uint64_t cost) {
        // The amounts are unsigned, so the cost is capped before subtracting: 300 with a cost of
        // 500 shows 0 and not a huge number.
        return Sprintf("%s (-%s)", Money(has - std::min(has, cost)), Money(cost));
    };
    Texts({
        {[this](int currency) { return Text(Store, currency) + Text(Store, 6); },
         {161, 40},
         Align::Left,
         "",
         both},
        {[this](int) { return Text(Store, 11); }, {191, 55}, centre, "", both},
        {[this] { return Text(Store, 3) + " " + Text(CoinsWord); }, {298, 67}, centre},
        {[this] { return Text(Store, 4, Text(Store, static_cast<int>(m_currency))); }, {288, 112}, centre},
        {[this, left] { return left(m_hall.CurrencyLeft(m_currency), CostOf(Coins()).currency); },
         {490, 114},
         right},
        {CoinsLeft, {288, 142}, centre},
        {[this, left] { return left(m_hall.tools().world.own.gold, CostOf(Coins()).gold); },
         {490, 142},
         right},
        {[this] { return Sprintf("(+%s) %s", Money(Coins()), Money(m_hall.coins() + Coins())); },
         {460, 216},
         right},
        {BuyWord, {318, 260}, centre},
        {CloseWord, {438, 260}, centre},
    });
}

void UxBuyMCStore::OnOpen(int) {
    Reset();
    m_ui.edits.focus_edit(Amount);
}

void UxBuyMCStore::Reset() {
    m_currency = 0;
    // The box is only touched while the window is open; the currency is reset in any case.
    if (IsOpenFlag()) Box().SetText("");
}

EditBox& UxBuyMCStore::Box() const { return m_ui.edits[Amount]; }

// When one of the two prices is missing, the other one limits the amount.
std::uint64_t UxBuyMCStore::Most() const {
    constexpr std::uint64_t mostCoins = 1'000'000;
    const auto& [currency, gold] = m_hall.rate(m_currency);
    const auto price = static_cast<std::uint64_t>(currency != 0 ? currency : gold);
    // With neither price known nothing can be bought, and the division below would fail.
    if (price == 0) return 0;
    // The cap applies to the money, not to the coins: at a price of 10, a player with 5,000,000
    // gets at most 100,000 coins. If gold costs 50 each and the player has 2,000,000, the limit
    // drops to 40,000.
    std::uint64_t coins = std::min(m_hall.CurrencyLeft(m_currency), mostCoins) / price;
    if (gold != 0) coins = std::min(coins, m_hall.tools().world.own.gold / static_cast<std::uint64_t>(gold));
    // Rounds down to whole units, since the box counts those.
    return coins / Unit;
}

UxBuyMCStore::Cost UxBuyMCStore::CostOf(std::uint64_t coins) const {
    const auto& [currency, gold] = m_hall.rate(m_currency);
    return {coins * static_cast<std::uint64_t>(currency), coins * static_cast<std::uint64_t>(gold)};
}

void UxBuyMCStore::Choose(std::size_t currency) {
    m_currency = currency;
    // Writes the same number again, because the new currency may allow less than the old one.
    Write(Box().number());
}

void UxBuyMCStore::Step(int hundreds) {
    const std::uint64_t now = Box().number();
    // Only the sign of the argument counts. At 0 a step down stays at 0 instead of wrapping
    // around, and Write stops a step up at the limit.
    Write(hundreds > 0 ? now + 1 : now - std::min<std::uint64_t>(now, 1));
}

void UxBuyMCStore::Write(std::uint64_t hundreds) {
    Box().SetText(std::to_string(std::min(hundreds, Most())));
}

void UxBuyMCStore::Buy() {
    const std::uint64_t coins = Coins();
    const Cost cost = CostOf(coins);
    // The question keeps its own copies of the currency and the amount, so a yes buys what the
    // text showed even if the box has changed since. It refers to the hall and not to this window.
    m_hall.AskPlayer(MiniGames::QuestionTop,
                     Sprintf("%s : %s   $G$0%s : %s\n%s $G$0%s", Text(Store, static_cast<int>(m_currency)),
                             Money(cost.currency), Text(Store, 2), Money(cost.gold), Money(coins),
                             Text(Store, 10)),
                     [&hall = m_hall, currency = m_currency, coins](bool yes) {
                         if (yes) hall.BuyCoins(currency, coins);
                     });
}
