/*
 * Builds the windows for guests: one for paying for hours, used both to enter and to stay longer,
 * a board of all centres, and one for the flower effect. The paying window remembers the centre
 * and fee it was opened with and sends nothing if the centre has changed or the fee has risen. The
 * board shows the book's centres in two columns and asks about the chosen one. Requests go out
 * through TrainingCentre.
 */
#include "TrainingCentre/GuestWindows.h"

#include "Play/LongText.h"
#include "TrainingCentre/TrainingCentre.h"

namespace {

constexpr TextId BeginWord{463, 6}, LevelWord{463, 1}, ConfirmWord{463, 8}, CloseWord{483, 5},
    BoardTitle{483, 0}, OwnerHeading{483, 1}, FeeHeading{483, 2}, LevelHeading{483, 3}, FlowersTitle{575, 0},
    TimeLeftHeading{575, 1}, UseWord{575, 3}, CloseFlowers{575, 8}, FlowersHelp{575, 4}, CentreLevel{575, 5};
constexpr TextId FlowersEffect{575, 6}, FlowersLeft{575, 2}, LevelsEffect{575, 7};
constexpr TextId HoursWord{463, 4}, LongerWord{463, 38};
// The two uses of StayWindow differ only in window id, edit slot, label and the request that Pay
// sends.
const StayWindow::Kind Stays[] = {
    {WindowId::UxPTCAdmissionUI, 109, HoursWord, &TrainingCentre::SendPtcEnterRequest},
    {WindowId::UxPTC_TimeExtend_Entry, 110, LongerWord, &TrainingCentre::SendPtcTimeExtendRequest}};

constexpr ButtonLook Plain{"CommonUIBtn", 14, {0, 1, 2, 0}, {80, 20}};

} // namespace

std::vector<Hook> ProvideGuestWindows(const GameTools& game, TrainingCentre& centres) {
    auto& ui = game.ui;
    std::vector<Hook> hooks{ui.windows.Provide<UxPTCMemoBoard>(centres),
                            ui.windows.Provide<UxPTC_ThreeFlowerEffect>(centres, game.world.files.folder)};
    // The function keeps a reference to `kind`, which is sound because `Stays` lasts as long as
    // the program. Entries of a local list would be gone by the time the window is made.
    for (const auto& kind : Stays)
        hooks.push_back(ui.windows.Provide(
            kind.id, [&ui, &centres, &kind] { return std::make_shared<StayWindow>(ui, centres, kind); }));
    return hooks;
}

StayWindow::StayWindow(Ui& ui, TrainingCentre& centres, const Kind& kind)
    : CentreWindow{ui, centres.book, kind.id, 0} {
    constexpr int columns = 43, lines = 6;
    Buttons({{"Exit", {264, 0}, CloseButton, [this] { Hide(); }}});
    LargeButtons({{"Pay",
                   {36, 416},
                   BeginWord,
                   [this, &centres, pay = kind.pay] {
                       // The centre must be the one for which the window opened, and its fee no
                       // higher than the one in `m_fee`. With 500 remembered and a fee of 600 now,
                       // nothing is sent.
                       if (number() == m_number && fee() <= m_fee) (centres.*pay)(m_hours);
                       Hide(); // after a raised fee, too: the next click would pay it unread
                   }},
                  {"Cancel", {147, 416}, CancelWord, [this] { Hide(); }}});
    // The picture needs both tests: a centre may be missing, and its mark may still lack pieces.
    // The 16 by 16 mark is drawn at twice its size.
    Pictures({{[this] { return centre()->mark.picture; },
               {47, 69},
               {.when = [this] { return centre() && centre()->mark.complete; }, .fit = {32, 32}}}});
    RowOptions named = known();
    named.width = 145;
    Texts({{[this] { return "[ " + m_book.OwnerOf(*centre()) + " ] " + Text(Words, 0); },
            {130, 60},
            Align::Left,
            "",
            named},
           {LevelWord, {162, 94}},
           {[this] { return std::to_string(centre()->level); }, {205, 94}, Align::Left, "", known()},
           {[this] { return InLines(centre()->title, columns, lines); }, {27, 161}, Align::Left, "", known()},
           {PerHour, {38, 289}},
           {CoinsWord, {194, 289}},
           {kind.label, {38, 330}},
           {SumWord, {38, 359}}});
    Amount([](const Centre& its) { return its.fee; }, {177, 289});
    // The sum is worked out anew from the hours: a fee of 300 for 3 hours shows 900.
    Amount([this](const Centre& its) { return its.fee * static_cast<unsigned>(m_hours); }, {222, 360});
    AddHours(kind);
}

// Takes down the terms that Pay compares later. The details may not have arrived yet, so
// `m_isTold` starts as false and lets DrawContent take over the fee once they do.
void StayWindow::OnOpen(int) {
    m_hours = 1;
    m_fee = fee();
    m_isTold = false;
    m_number = number();
    // The question concerns presses on the Pay button. AddHours drops it once the player types
    // another number of hours.
    m_news = m_ui.presses.Question([this](Point at) { return Button("Pay").HitTest(at); });
}

void StayWindow::DrawContent(const Canvas&) {
    // Until the details are known, the remembered fee follows every change; after that it only
    // follows a drop. From 500 it goes down to 400, but not up to 600, so a rise is still noticed
    // by Pay.
    if (!m_isTold || fee() < m_fee) m_fee = fee();
    // Must come after the fee is taken. The first drawing with a level above 0 then still adopts
    // the fee that came with it. In the other order that fee would count as a rise and Pay would
    // refuse it.
    m_isTold = centre() && centre()->level > 0;
}

// After the highest number the count starts again at 1.
void StayWindow::AddHours(const Kind& kind) {
    constexpr std::uint64_t most = TrainingCentre::MostHours;
    m_ui.edits.Create({.slot = kind.box, .size = {40, 20}, .maxBytes = 2, .kind = {.digits = true}});
    Numbers({{.slot = kind.box,
              .area = {142, 330, 182, 345},
              .value = [this] { return static_cast<std::uint64_t>(m_hours); },
              .onTake =
                  [this](int, std::uint64_t hours) {
                      // exchange() stores the new number and returns the old one, so taking the
                      // same number again doesn't count as a sign that the player has read the
                      // window.
                      const int typed = static_cast<int>(hours);
                      if (std::exchange(m_hours, typed) != typed)
                          m_news.reset(); // the player has read the window
                  },
              .least = [] { return std::uint64_t{1}; },
              .most = [] { return most; },
              .align = Align::Centre}});
    // Less stops at 1 and doesn't jump to the highest number, so `m_hours` can't reach 0 through
    // these buttons.
    Buttons({{"More", {208, 326}, UpButton, [this] { m_hours = m_hours % static_cast<int>(most) + 1; }},
             {"Less", {208, 337}, DownButton, [this] { m_hours = std::max(1, m_hours - 1); }}});
}

UxPTCMemoBoard::UxPTCMemoBoard(Ui& ui, TrainingCentre& centres)
    : CentreWindow{ui, centres.book, Id, 10, {76, 0}}, m_centres{centres} {
    Buttons({{"Exit", {628, 0}, CloseButton, [this] { Hide(); }}});
    LargeButtons({{"Ask", {165, 414}, ConfirmWord, [this] { Ask(); }},
                  {"Cancel", {370, 414}, CloseWord, [this] { Hide(); }}});
    Texts({{BoardTitle, {324, 17}, Align::Centre}});
    // Both columns share `m_rows`, so one scroll bar moves them together.
    for (const int side : {0, 1}) AddColumn(side);
    Scroll(m_rows, {{"Up", "Down", "Thumb"}, {613, 68}, {613, 375}});
}

// The right column is the left one moved by 295: its owner heading stands at 67 + 295 = 362.
void UxPTCMemoBoard::AddColumn(int side) {
    constexpr int width = 295;
    const int x = width * side;
    const auto entry = [this, side](int row) -> const Centre& { return *Entry(row, side); };
    Texts({{OwnerHeading, {67 + x, 50}, Align::Centre},
           {FeeHeading, {185 + x, 50}, Align::Centre},
           {LevelHeading, {286 + x, 50}, Align::Centre}});
    // The accessor dereferences Entry(), so the condition in `.options` must hide places without a
    // centre. The choice is kept as a centre's number, and so stays on the same centre when others
    // join the book and rows shift.
    List(
        {.scroll = m_rows,
         .at = {24 + x, 67},
         .step = 20,
         .columns = {{[this, entry](int row) { return m_book.OwnerOf(entry(row)); }, {43, 5}, Align::Centre},
                     {[entry](int row) { return Money(entry(row).fee); }, {161, 5}, Align::Centre},
                     {[entry](int row) { return std::to_string(entry(row).level); }, {262, 5}, Align::Centre},
                     {PictureSource{CentrePictures, 0, 13},
                      {-2, -2},
                      Align::Left,
                      "",
                      {.when = [entry](int row) { return entry(row).blooms; }}}},
         .row = {290, 18},
         .chosen = [this, entry](int row) { return entry(row).number == m_chosen; },
         .onClick = [this, entry](int row) { m_chosen = entry(row).number; },
         .options = {.when = [this, side](int row) { return Entry(row, side) != nullptr; }}});
}

// Centres fill the rows from left to right. With five of them, row 2 has place 4 on the left,
// while place 5 on the right doesn't exist and gives null.
const Centre* UxPTCMemoBoard::Entry(int row, int side) const {
    const int place = 2 * row + side;
    return place < m_book.count() ? &m_book.At(place) : nullptr;
}

// Rows are counted before scrolling to the top. 0 is no centre's number, so nothing is chosen at
// first.
void UxPTCMemoBoard::OnOpen(int) {
    CountRows();
    m_rows.MoveTo(0);
    m_chosen = 0;
}

// Without a valid choice the board stays open and sends nothing.
void UxPTCMemoBoard::Ask() {
    if (!m_book.Find(m_chosen)) return;
    m_centres.SendPtcMemoRequest(m_chosen);
    Hide();
}

// The table is read once, here, so its lines stay fixed for the life of the window; only the
// number of flowers is looked up later.
UxPTC_ThreeFlowerEffect::UxPTC_ThreeFlowerEffect(Ui& ui, TrainingCentre& centres, const DataFolder& files)
    : CentreWindow{ui, centres.book, Id, 12, {255, 0}} {
    constexpr int firstLevel = 6, mostLines = 10;
    Buttons({{"Exit", {244, 1}, CloseButton, [this] { Hide(); }},
             {"Use", {170, 38}, Plain, [&centres] { centres.SendPtcThreeFlowerUse(); }},
             {"Close", {93, 336}, Plain, [this] { Hide(); }}});
    Texts({{FlowersTitle, {132, 5}, Align::Centre, "$P$9"},
           {TimeLeftHeading, {57, 45}, Align::Centre, "$P$9"},
           {[this] { return Text(FlowersLeft, centre()->flowers); }, {135, 45}, Align::Centre, "", known()},
           {UseWord, {210, 45}, Align::Centre, "$P$9"},
           {CloseFlowers, {132, 342}, Align::Centre, "$P$9"},
           {FlowersHelp, {130, 80}, Align::Centre, "", {.line = 20}},
           {CentreLevel, {133, 120}, Align::Centre, "$P$9"},
           {FlowersEffect, {130, 185}, Align::Centre, "$P$9"}});
    // Lines without a level stay empty.
    for (int line = 0; const auto& [level, percent] : ReadFlowerEffects(files)) {
        // `line` also advances for skipped entries, so each one keeps its own height: the third is
        // at 98 + 22 * 2 = 142, whatever came before. Level and percentage are copied into the
        // function, because the list they come from is gone after the loop.
        if (line < mostLines && level >= firstLevel)
            Texts({{[this, level, percent] { return Text(LevelsEffect, level, percent); },
                    {125, 98 + 22 * line},
                    Align::Centre}});
        ++line;
    }
}

// Assigned at each opening, which replaces what an earlier opening left in `m_held`.
void UxPTC_ThreeFlowerEffect::OnOpen(int) {
    m_held = m_ui.held.Buttons({1230, 1231, 1257, 1258, 1330, 1331});
}
