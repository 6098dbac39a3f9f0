/*
 * One window with four pages, whose modes are the values of UnionHouse::Page. The constructor adds
 * the rows of all pages once, and the modes in their options tell to which pages they belong. The
 * texts and lists read from UnionHouse through callbacks, and the buttons pass the player's wishes
 * back to it. The window itself remembers only its open page and the scroll position; on closing
 * it reports that page, so that the house can leave an auction.
 */
#include "UnionHouse/Manor.h"

#include "Support/At.h"
#include "UnionHouse/UnionHouse.h"

namespace {

using enum UnionHouse::Page;

enum Group { Houses = 368, Statuses = 369, Facts = 370 };
constexpr TextId MonthWord{Facts, 4}, LevelWord{Facts, 5};
enum Box { NoticeBox = 54, BidBox = 56 };
constexpr int NoticeColumns = 28, NoticeLines = 15, MessageColumns = 29, MessageLines = 4;

} // namespace

Manor::Manor(Ui& ui, UnionHouse& house) : window{ui, {.id = Id, .size = {286, 460}}}, m_house{house} {
    Pictures({{{"gamein", 19, 14}, {0, 0}, {.modes = {Auction}}},
              {{"gamein", 19, 13}, {0, 0}, {.modes = {Information}}},
              {{"gamein", 19, 12}, {0, 0}, {.modes = {Writing, Reading}}}});
    AddAuction();
    AddInformation();
    AddNotice();
}

void Manor::AddAuction() {
    const RowOptions here{.modes = {Auction}};
    // Two buttons close the page, but only one of them carries the Escape key.
    GameButtons({{176, [this] { Offer(); }, here},
                 {177, [this] { m_house.Command(); }, here},
                 {178, [this] { Hide(); }, {.modes = {Auction}, .key = Key::Escape}},
                 {179, [this] { Hide(); }, here}});
    GameScroll(m_bids, {180, 181, 182}, {}, here);
    Edits({{BidBox, {}, {}, {}, {Auction}}});
    // The return type is written out because the lambda would otherwise return a copy of the bid
    // for every cell.
    const auto bid = [this](int row) -> const UnionHouse::Bid& { return At(m_house.bids(), row); };
    List({.scroll = m_bids,
          .at = {24, 72},
          .step = 15,
          .columns = {{[bid](int row) { return bid(row).guild; }, {0, 0}},
                      {[bid](int row) { return std::to_string(bid(row).amount); }, {92, 0}}},
          .options = here});

    // This also holds once the auction is over; only NoAuction hides the rows that depend on it.
    const auto runs = [this] { return m_house.status() != UnionHouse::NoAuction; };
    Texts({{[this] { return m_house.guild(); }, {24, 162}, Align::Left, "", here},
           {[this] { return m_house.ownBid() ? std::to_string(*m_house.ownBid()) : std::string{}; },
            {116, 162},
            Align::Left,
            "",
            here},
           {[this] { return InLines(m_house.message(), MessageColumns, MessageLines); },
            {18, 199},
            Align::Left,
            "",
            here},
           {[this] { return Text(Houses, m_house.house()); }, {220, 225}, Align::Left, "", here},
           {[this] {
                // 3725 seconds become 1, 2 and 5: 3725 / 3600 is 1, 3725 / 60 is 62 and leaves 2,
                // and 3725 % 60 is 5. The format pads with blanks, not zeros.
                const auto left = m_house.secondsLeft();
                return Sprintf("%2d:%2d:%2d", left / 3600, left / 60 % 60, left % 60);
            },
            {210, 68},
            Align::Left,
            "",
            {.modes = {Auction}, .when = runs}},
           {[this] { return std::to_string(m_house.bids().size()); },
            {233, 120},
            Align::Left,
            "",
            {.modes = {Auction}, .when = runs}}});
    // The same text is added twice, because its x depends on the status: 224 for Soon, 217 for the
    // others. The texts start at status 1, hence the subtraction.
    for (const bool soon : {true, false})
        Texts({{[this] { return Text(Statuses, m_house.status() - 1); },
                {soon ? 224 : 217, 173},
                Align::Left,
                "",
                {.modes = {Auction}, .when = [this, runs, soon] {
                     // While an auction is known, exactly one of the two rows passes this test;
                     // without one, neither does.
                     return runs() && soon == (m_house.status() == UnionHouse::Soon);
                 }}}});
}

void Manor::AddInformation() {
    constexpr int otherKind = 6; // periods above this are of another kind and start again at 1
    GameButtons({{183, [this] { Hide(); }, {.modes = {Information}, .key = Key::Escape}},
                 {184, [this] { Hide(); }, {.modes = {Information}}},
                 {186, [this] { m_house.AskToConfirm(); }, {.modes = {Information}}}});
    // The callbacks made by fact dereference the optional facts, so every row that uses one needs
    // this condition.
    const RowOptions known{.modes = {Information}, .when = [this] { return m_house.facts().has_value(); }};
    // The copy keeps the page and the condition and differs only in its width.
    RowOptions named = known;
    named.width = 100;
    // Turns a function of the facts into a callback without arguments. The facts are looked up
    // when the callback runs, so details that arrive later are shown. It captures by value because
    // the callbacks outlive this method.
    const auto fact = [this](auto part) { return [this, part] { return part(*m_house.facts()); }; };
    const auto name = [&](std::size_t which) {
        return fact([which](auto& facts) { return facts.names[which]; });
    };
    const auto figure = [&](std::size_t which) {
        return fact([which](auto& facts) { return std::to_string(facts.figures[which]); });
    };
    Texts({{fact([this](auto& facts) { return Text(Facts, facts.period > otherKind ? 3 : 2); }),
            {117, 60},
            Align::Left,
            "",
            known},
           {fact([](auto& facts) {
                // Period 8 is shown as 2, while period 6 stays 6. The text before it tells the two
                // kinds apart.
                return Sprintf(" %d ", facts.period > otherKind ? facts.period - otherKind : facts.period);
            }),
            {143, 60},
            Align::Left,
            "",
            known},
           {MonthWord, {163, 60}, Align::Left, "", known},
           {name(0), {150, 87}, Align::Centre, "", named},
           {name(1), {150, 112}, Align::Centre, "", named},
           {figure(0), {103, 137}, Align::Left, "", known},
           {figure(1), {153, 137}, Align::Left, "", known},
           {figure(2), {142, 260}, Align::Left, "", known},
           {LevelWord, {157, 260}, Align::Left, "", known}});
}

void Manor::AddNotice() {
    const std::vector<int> here{Writing, Reading};
    GameButtons({{174,
                  [this] {
                      // On the reading page the button only closes, and nothing is sent. On the
                      // writing page an empty notice is refused, and the window stays open.
                      if (mode() == Reading || m_house.WriteNotice(ui().edits[NoticeBox].text())) Hide();
                  },
                  {.modes = here}},
                 {175, [this] { Hide(); }, {.modes = here, .key = Key::Escape}}});
    Edits({{NoticeBox, {}, {}, {}, {Writing}}});
    Texts({{[this] { return InLines(m_house.notice(), NoticeColumns, NoticeLines); },
            {20, 160},
            Align::Left,
            "",
            {.modes = {Reading}, .line = 16}}});
}

// The box is emptied whether or not the house accepts the number, so a refused bid has to be typed
// again.
void Manor::Offer() {
    auto& box = ui().edits[BidBox];
    m_house.Offer(box.number());
    box.SetText("");
}

void Manor::OnOpen(int page) {
    // Kept for OnClose, which has to report the page that was open.
    m_page = page;
    m_bids.MoveTo(0);
    if (page == Auction) ui().edits.focus_edit(BidBox);
    if (page == Writing) ui().edits.focus_edit(NoticeBox);
}

// The page is set back to 0 before Leave runs, so closing a second time reports no auction.
void Manor::OnClose() { m_house.Leave(std::exchange(m_page, 0)); }

// Bids can arrive while the window is open, so the scroll's range is renewed with each frame.
void Manor::DrawContent(const Canvas&) { m_bids.SetCount(static_cast<int>(m_house.bids().size())); }
