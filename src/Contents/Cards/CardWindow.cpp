#include "Cards/CardWindow.h"

namespace {

constexpr TextId BagTitle{CardLook::Words, 40}, CardsHeading{CardLook::Words, 36}, ThingsName{323, 33},
    CardsName{323, 34};
constexpr int NoClick = -1;

} // namespace

CardWindow::CardWindow(Ui& ui, const GameTools& game, Cards& cards, int id, int frame, Position at)
    : window{ui, {.id = id, .images = CardLook::Files(), .background = CardLook::Frame(frame), .at = at}},
      m_game{game}, m_cards{cards} {}

void CardWindow::CardSlots(const SlotGrid& grid, const Finds& find, Cards::Source source) {
    const bool large = grid.large;
    const auto use = [this, find](int number) {
        const Card* card = find(number);
        if (card && m_pressed == MouseButton::Right)
            m_cards.Select(card->serial);
        else if (card)
            m_cards.Use(card->serial);
    };
    RowOptions options = grid.options;
    if (!grid.onClick) options.onTwice = use;
    Slots({.at = grid.at,
           .content = [this, find, large](int number) -> std::optional<SlotContent> {
               const Card* card = find(number);
               if (!card) return {};
               return large ? CardLook::PanelOf(m_game, *card) : CardLook::IconOf(m_game, *card);
           },
           .source = source,
           .onClick = grid.onClick,
           .onUse = use,
           .onDrop = [this, source](const Carried& what, int) { m_cards.Drop(what, source); },
           .scroll = grid.scroll,
           .size = large ? CardLook::Panel : CardLook::Icon,
           .options = options});
}

ButtonAction CardWindow::Heard(int sound, ButtonAction does) {
    return [this, sound, does = std::move(does)](button_type& button) {
        m_ui.playSound(sound);
        does(button);
    };
}

void CardWindow::TakeCards(Cards::Source source) {
    Slots({.at = {},
           .content = [](int) { return std::optional<SlotContent>{}; },
           .onDrop = [this, source](const Carried& what, int) { m_cards.Drop(what, source); },
           .size = area().size()});
}

bool CardWindow::OnMouse(const MousePress& press) {
    m_pressed = press.button;
    return window::OnMouse(press);
}

CardPageWindow::CardPageWindow(Ui& ui, const GameTools& game, Cards& cards, int id, int frame)
    : CardWindow{ui, game, cards, id, frame, {570, 0}} {
    constexpr int tabs[] = {19, 89, 157}, names[] = {46, 115, 183};
    Buttons({{"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}}});
    for (int number = 0; number < 3; ++number) {
        const int page = CardPages[number];
        Buttons({{"Tab" + std::to_string(number),
                  {tabs[number], 39},
                  CardLook::Button(16, 17, 18),
                  [this, page] { m_cards.ShowPage(page); },
                  {.checked = [this, page] { return page == this->id(); }}}});
        Button("Tab" + std::to_string(number)).clickSound = NoClick; // the page is heard
        Texts({{TextId{CardLook::Words, 26 + number}, {names[number], 44}, Align::Centre}});
    }
    Texts({{BagTitle, {CardLook::Centre, 11}, Align::Centre, "$P$9"}});
}

void CardPageWindow::AddOrders(int button, int count) {
    constexpr int names[] = {30, 31, 32, 33, 48, 49, 90};
    std::vector<std::string> orders;
    for (int order = 0; order < count; ++order) orders.push_back(Word(names[order]));
    Combos({{button, {99, 74}, {103, 17}, std::move(orders), [this](int order) { m_cards.Sort(order); }}});
    Texts({{CardsHeading, {52, 74}, Align::Centre}});
    m_orders = button;
}

void CardPageWindow::OnOpen(int) {
    if (m_orders == 0) return;
    auto& list = *Button(m_orders).list;
    if (m_cards.order() < std::ssize(list.items)) list.selected = m_cards.order();
}

std::vector<Hook> AddCardTabs(const GameTools& game, Cards& cards) {
    constexpr int things = WindowId::Inventory;
    std::vector<Hook> hooks;
    for (const int id : {things, CardPages[0], CardPages[1], CardPages[2]})
        hooks.push_back(game.ui.windows.AddRows(id, "CardTabs" + std::to_string(id), [&, id](Controls& rows) {
            CardLook::LoadSigns(game.ui);
            const int left = -game.ui.Picture(CardLook::Sign(20)).size.width;
            auto& windows = game.ui.windows;
            rows.Buttons({{"Things",
                           {left, 0},
                           CardLook::Button(20, 20, 19),
                           [&windows, &cards, id] {
                               if (id == things) return;
                               for (const int page : CardPages) windows.ShowWindow(0, page);
                               cards.Open(things);
                           },
                           {.checked = [id] { return id == things; }, .hoverText = ThingsName}},
                          {"Cards",
                           {left, 32},
                           CardLook::Button(25, 25, 24),
                           [&windows, &cards, id] {
                               if (id != things) return;
                               windows.ShowWindow(0, things);
                               cards.ShowPage(CardPages[0]);
                           },
                           {.checked = [id] { return id != things; }, .hoverText = CardsName}}});
            for (const char* tab : {"Things", "Cards"}) rows.Button(tab).clickSound = NoClick;
        }));
    return hooks;
}
