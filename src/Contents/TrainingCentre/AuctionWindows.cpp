/*
 * Lays out the five auction windows and connects their controls to the CentreAuction object they
 * share. A click in the list asks for details, and the server's answer opens the detail window;
 * its two buttons ask for a price, whose answer opens either the bidding window or the
 * confirmation. A bid goes from the price box into CentreAuction, where the confirmation window
 * reads it back, so it must be stored before that window opens. Selling stands apart and starts
 * with a packet from the server. Controls are added once, in the constructors, while their
 * functions read the current centre whenever they are called.
 */
#include "TrainingCentre/AuctionWindows.h"

#include "TrainingCentre/TrainingCentre.h"

namespace {

// The selling and the bidding window both create and read this slot. The bidding window sets it to
// 0 on opening, which also wipes a price typed for a sale.
constexpr int PriceBoxSlot = 95;
constexpr TextId KeeperTitle{465, 0}, AuctionTitle{465, 1}, AuctionAdvice{400, 23}, CentreHeading{401, 9},
    StateHeading{401, 10}, BidHeading{401, 11}, CentreTitle{465, 2}, BidWarning{400, 27}, OwnerWord{401, 12},
    LevelWord{401, 13}, DueWord{401, 8}, SaleTitle{465, 6}, SaleAdvice{400, 1}, LeastWord{401, 6},
    BidAdvice{400, 8}, BidWord{401, 7};
constexpr TextId SureOfBid{400, 11}, SureToPay{400, 15}, BecomesYours{465, 7}, LevelOf{401, 14},
    BidsSoFar{401, 15};

} // namespace

std::vector<Hook> ProvideAuctionWindows(const GameTools& game, TrainingCentre& centres) {
    auto& windows = game.ui.windows;
    return {windows.Provide<UxPTCAuctionMainUI>(centres), windows.Provide<UxPTCAuctionInfoUI>(centres),
            windows.Provide<UxPTCAuctionSellUI>(centres), windows.Provide<UxPTCAuctionBuy>(centres),
            windows.Provide<UxPTCAuctionChecknPayment>(centres)};
}

// Passes its own window data to the base class, so the background comes from the "House" file and
// not from CentrePictures; `picture` runs from 0 to 4 over the five windows. `m_auction` is a
// reference into `centres`, which must therefore outlive the window.
AuctionWindow::AuctionWindow(Ui& ui, TrainingCentre& centres, int id, int picture, Point at)
    : CentreWindow{ui,
                   centres.book,
                   {.id = id,
                    .images = {{"House", "data\\Inter\\HouseUI.dat"},
                               {"quest", "data\\quest\\quest.dat", ImageFile::TextureList}},
                    .background = {"House", 0, picture},
                    .at = at}},
      m_auction{centres.auction} {}

// Writes the auctioneer's title as well. It is the same text that CentreBook::OwnerOf gives for a
// centre without an owner.
void AuctionWindow::AddSpeaker() {
    constexpr int keeper = 30;
    Pictures({{{"quest", 0, keeper}, {17, 33}}});
    Texts({{KeeperTitle, {51, 93}, Align::Centre, "$P$9"}});
}

// `no` serves two buttons, so it is copied, while `yes` is used once and can be moved. `step` is
// the distance from Ok to Cancel: with `at` {160, 260} and 60, Cancel stands at {220, 260}.
void AuctionWindow::AddAnswers(Point at, int step, ButtonAction yes, ButtonAction no) {
    Buttons({{"Exit", {265, 0}, CloseButton, no},
             {"Ok", at, OkButton, std::move(yes)},
             {"Cancel", at + Point{step, 0}, CancelButton, no}});
}

// The limit counts units, not coins: 999,999 becomes 9,999,990,000 in typed(), which no longer
// fits in 32 bits.
void AuctionWindow::PriceBox(Rect area) {
    constexpr std::uint64_t highest = 999'999;
    m_ui.edits.Create({.slot = PriceBoxSlot,
                       .maxBytes = 16,
                       .kind = {.digits = true, .money = true, .times = CentreAuction::Unit},
                       .text = "0"});
    Edits({{.slot = PriceBoxSlot, .area = area, .most = [] { return highest; }}});
}

// Turns units into coins, the measure of CentreAuction's prices and bids: 25 in the box gives
// 250,000.
std::uint64_t AuctionWindow::typed() const { return m_ui.edits[PriceBoxSlot].number() * CentreAuction::Unit; }

UxPTCAuctionMainUI::UxPTCAuctionMainUI(Ui& ui, TrainingCentre& centres)
    : AuctionWindow{ui, centres, Id, 0, {0, 0}} {
    constexpr int line = 17;
    AddSpeaker();
    Buttons({{"Exit", {265, 0}, CloseButton, [this] { Hide(); }}});
    Texts({{AuctionTitle, {180, 38}, Align::Centre},
           {AuctionAdvice, {180, 55}, Align::Centre, "", {.count = 3, .step = {0, line}}},
           {CentreHeading, {60, 134}, Align::Centre},
           {StateHeading, {142, 134}, Align::Centre},
           {BidHeading, {214, 134}, Align::Centre}});
    // The row must be below m_book.count(), since At() steps through the map without a check.
    // DrawContent keeps the list's length equal to that count.
    const auto entry = [this](int row) -> const Centre& { return m_book.At(row); };
    // The number of bids only appears while a centre is open for bids. A click sends the centre's
    // number and not its row, because rows shift when a centre with a lower number joins the book.
    List({.scroll = m_rows,
          .at = {5, 153},
          .step = 26,
          .columns =
              {{[this, entry](int row) { return m_book.NameOf(entry(row).number); },
                {55, 7},
                Align::Centre,
                "$P$9"},
               {[this, entry](int row) { return StateOf(entry(row)); }, {137, 7}, Align::Centre, "$P$9"},
               {[entry](int row) { return std::to_string(entry(row).bids); },
                {207, 7},
                Align::Centre,
                "$P$9",
                {.when = [entry](int row) { return entry(row).state == Centre::ForBids; }}}},
          .row = {248, 26},
          .onClick = [this, entry](int row) { m_auction.SendPtcAuctionDetailRequest(entry(row).number); }});
    Scroll(m_rows, {{"Up", "Down", "Thumb"}, {263, 138}, {263, 399}});
}

UxPTCAuctionInfoUI::UxPTCAuctionInfoUI(Ui& ui, TrainingCentre& centres)
    : AuctionWindow{ui, centres, Id, 1, {285, 102}} {
    AddSpeaker();
    // Makes a condition for one state. It tests for a current centre first, so it is false, not a
    // crash, when there is none.
    const auto is = [this](int state) {
        return [this, state] { return centre() && centre()->state == state; };
    };
    // The cross leads back to the list, which shows what the book already holds without a new
    // request. A centre has one state at a time, so Bid and Pay are never visible together.
    // Neither closes this window: CentreAuction::Show does that when the answer comes.
    Buttons({{"Exit", {265, 0}, CloseButton, [this] { GoTo(UxPTCAuctionMainUI::Id); }},
             {"Bid",
              {126, 292},
              OkButton,
              [this] { m_auction.SendPtcAuctionTenderRequest(); },
              {.when = is(Centre::ForBids)}},
             {"Pay",
              {203, 292},
              OkButton,
              [this] { m_auction.SendPtcAuctionPayRequest(); },
              {.when = is(Centre::ToBePaid)}}});
    Texts({{CentreTitle, {182, 45}, Align::Centre},
           {BidWarning, {182, 63}, Align::Centre, "", {.count = 2, .step = {0, 18}}},
           {OwnerWord, {75, 173}, Align::Centre},
           {LevelWord, {76, 211}, Align::Centre},
           // The labels of the two buttons.
           {BidWord, {151, 276}, Align::Centre, "", {.when = is(Centre::ForBids)}},
           {DueWord, {228, 276}, Align::Centre, "", {.when = is(Centre::ToBePaid)}}});
    // These functions dereference centre(), so each needs a condition that proves it isn't null:
    // known(), or is(), which also tests the state. The owner's name only counts in the state
    // Owned; before that the auctioneer's title takes its place.
    Texts(
        {{[this] { return m_book.NameOf(centre()->number); }, {80, 138}, Align::Centre, "", known()},
         {[this] { return centre()->state == Centre::Owned ? m_book.OwnerOf(*centre()) : Text(KeeperTitle); },
          {184, 173},
          Align::Centre,
          "",
          known()},
         {[this] { return Text(LevelOf, centre()->level); }, {149, 211}, Align::Centre, "", known()},
         {[this] { return StateOf(*centre()); }, {75, 248}, Align::Centre, "", known()},
         {[this] { return Text(BidsSoFar, centre()->bids); },
          {184, 248},
          Align::Centre,
          "",
          {.when = is(Centre::ForBids)}}});
}

UxPTCAuctionSellUI::UxPTCAuctionSellUI(Ui& ui, TrainingCentre& centres)
    : AuctionWindow{ui, centres, Id, 2, {258, 133}} {
    AddSpeaker();
    // Both the cross and Cancel just hide this window, as it has no earlier auction window to
    // return to.
    AddAnswers(
        {160, 260}, 60, [this] { Sell(); }, [this] { Hide(); });
    PriceBox(Rect::at({120, 138}, {130, 13}));
    Texts({{SaleTitle, {180, 60}, Align::Centre},
           {LeastWord, {42, 138}},
           {SaleAdvice, {142, 176}, Align::Centre, "", {.count = 3, .step = {0, 20}}}});
}

void UxPTCAuctionSellUI::OnOpen(int) { m_ui.edits.focus_edit(PriceBoxSlot); }

// A price of 0 leaves the window open for another try. Any other price closes it at once, without
// waiting for the server.
void UxPTCAuctionSellUI::Sell() {
    if (typed() == 0) return;
    m_auction.SendPtcAuctionSale(typed());
    Hide();
}

UxPTCAuctionBuy::UxPTCAuctionBuy(Ui& ui, TrainingCentre& centres)
    : AuctionWindow{ui, centres, Id, 3, {285, 102}} {
    // Cancel and the cross return to the details of the current centre, and the stored bid stays
    // as it was.
    AddAnswers(
        {160, 198}, 60, [this] { Bid(); }, [this] { GoTo(UxPTCAuctionInfoUI::Id); });
    PriceBox(Rect::at({120, 77}, {130, 20}));
    // due(true) gives the centre's price, which during bidding is the lowest possible bid. The
    // argument doesn't mean that the player is paying here.
    Texts({{LeastWord, {65, 47}, Align::Centre},
           {BidWord, {65, 77}, Align::Centre},
           {[this] { return Money(m_auction.due(true)); }, {208, 47}, Align::Centre},
           {BidAdvice, {142, 113}, Align::Centre, "", {.count = 3, .step = {0, 22}}}});
}

// Starts from 0 each time, so that neither an earlier bid nor a sale price in the shared slot can
// be offered by mistake.
void UxPTCAuctionBuy::OnOpen(int) {
    m_ui.edits[PriceBoxSlot].SetText("0");
    m_ui.edits.focus_edit(PriceBoxSlot);
}

// Offer() has stored the bid when it returns true, so the confirmation can show it through
// due(false). When it returns false, this window stays open and the player can type a higher bid.
void UxPTCAuctionBuy::Bid() {
    if (m_auction.Offer(typed())) GoTo(UxPTCAuctionChecknPayment::Id, UxPTCAuctionChecknPayment::Bids);
}

// One window confirms two things, and its mode selects the texts, the amount and the packet. Bids
// comes from UxPTCAuctionBuy::Bid; Pays comes from the server's answer, where CentreAuction passes
// it as a plain 2, so the two values must stay equal.
UxPTCAuctionChecknPayment::UxPTCAuctionChecknPayment(Ui& ui, TrainingCentre& centres)
    : AuctionWindow{ui, centres, Id, 4, {285, 102}} {
    AddAnswers(
        {160, 198}, 60, [this] { Confirm(); }, [this] { GoTo(UxPTCAuctionInfoUI::Id); });
    const RowOptions bids{.count = 4, .step = {0, 17}, .modes = {Bids}};
    Texts({{BidWord, {65, 62}, Align::Centre, "", {.modes = {Bids}}},
           {DueWord, {65, 62}, Align::Centre, "", {.modes = {Pays}}},
           {[this] { return Money(m_auction.due(mode() == Pays)); }, {241, 62}, Align::Right},
           {SureOfBid, {142, 113}, Align::Centre, "", bids},
           {[this](int line) { return Text(line == 2 ? BecomesYours : SureToPay + line); },
            {142, 113},
            Align::Centre,
            "",
            {.count = 4, .step = {0, 17}, .modes = {Pays}}}});
}

// Stays open when the hero has too little money, as nothing was sent then.
void UxPTCAuctionChecknPayment::Confirm() {
    if (m_auction.Confirm(mode() == Pays)) Hide();
}
