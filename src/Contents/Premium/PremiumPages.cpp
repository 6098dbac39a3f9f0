/*
 * Builds the windows of the membership and fills them from Premium, which holds all the state
 * except the scroll positions. PremiumPage gives the three pages their tabs, their exit and a
 * timer that hides them when the membership ends. A tab or a button only calls Premium, which
 * switches the page or sends the request. The main page stores the clicked benefit in
 * Premium::inspected, and the details window reads it from there on every draw. Most texts and
 * pictures are functions, so they follow the server's data while a window is open.
 */
#include "Premium/PremiumPages.h"

#include "Graphic/TextCodes.h"
#include "Support/Lines.h"

namespace {

constexpr TextId Confirm{471, 0};

constexpr std::string_view Sheet = "PremiumServiceUI", BenefitSheet = "PremiumMenefitDetailUI";
enum : int { Words = 491, Grades = 494, BlessingTexts = 495, ButtonTexts = 496 }; // groups of texts
constexpr TextId BlessingsHeading{Words, 8}, DescriptionHeading{Words, 11};
constexpr TextId PremiumTitle{Words, 0}, FirstTab{Words, 1}, PointsWord{Words, 6}, BenefitsHeading{Words, 7},
    DetailHint{Words, 10}, WearWord{ButtonTexts, 0}, GradeWord{Words, 4}, TimeWord{Words, 5},
    CostumeHeading{Words, 9};
constexpr auto Centre = Align::Centre, Right = Align::Right;

constexpr ButtonLook Exit{"CommonUIBtn", 5, {0, 1, 2, 0}}, Tab{"CommonUIBtn", 1, {0, 1, 2, 0}};
constexpr int OkAt = 407;

} // namespace

PremiumPage::PremiumPage(Ui& ui, Premium& premium, int id, int number)
    : window{ui,
             {.id = id,
              .images = {{std::string{Sheet}, "data\\inter\\Premium_Main.dat"}},
              .background = {Sheet, 0, number}}},
      m_premium{premium} {
    // The distance from one tab to the next; the buttons and their texts both use it and so stay
    // aligned.
    const int width = area().width(), step = ui.Pictures(Tab).size().width + 3;
    Buttons({{"Exit", TopRight(0, 1), Exit, [this] { Hide(); }, {.key = Key::Escape}}});
    for (int tab = 0; tab < 3; ++tab) {
        const bool own = tab == number;
        // The tab of the page itself sits 3 higher and looks checked.
        Buttons({{"Tap%d",
                  {27 + tab * step, own ? 44 : 47},
                  Tab,
                  [this, tab] { m_premium.ShowPage(tab); },
                  {.first = tab + 1, .checked = [own] { return own; }}}});
    }
    Texts({{PremiumTitle, {width / 2, 19}, Centre},
           {FirstTab, {27 + step / 2, 52}, Centre, "", {.count = 3, .step = {step, 0}}}});
    // The window may have stayed open after the membership has ended.
    constexpr Milliseconds soon = 200;
    Every(soon, [this] {
        if (!m_premium.IsMember()) Hide();
    });
}

// For a player who isn't a member every mode turns into 0, which hides the window, whoever asks
// for it.
void PremiumPage::Show(int mode) { window::Show(m_premium.IsMember() ? mode : 0); }

std::string PremiumPage::GradeName() const {
    const int grade = m_premium.membership().grade;
    // The texts are numbered from 0, so grade 1 takes text 0; grade 0 would ask for text -1.
    return grade == 0 ? "" : Text(Grades, grade - 1);
}

void PremiumPage::AddHead(Point grade, Point time) {
    // Both are functions, because the grade and the time change while the page is open. Each page
    // passes its own positions.
    Texts({{[this] { return GradeName(); }, grade, Centre},
           {[this] { return m_premium.TimeLeft(); }, time, Right}});
}

PremiumMainInfoUI::PremiumMainInfoUI(Ui& ui, Premium& premium) : PremiumPage{ui, premium, Id, 0} {
    const int width = area().width();
    AddHead({width * 3 / 5, 90}, {width - 35, 124});
    Texts({{GradeWord, {90, 90}},
           {TimeWord, {width / 2 + 3, 124}},
           {PointsWord, {30, 124}},
           {BenefitsHeading, {width / 2, 177}, Centre},
           {[this] { return Money(m_premium.points()); }, {width / 2 - 5, 124}, Right}});
    // The index of a row is the index in benefits(); DrawContent keeps the number of rows equal to
    // the size of that list.
    List({.scroll = m_scroll,
          .at = {19, 199},
          .step = 22,
          .columns = {{[this](int i) {
                           std::string title = At(m_premium.benefits(), i).Title(m_ui.texts);
                           // A title can have several lines, but a row has room for one.
                           std::ranges::replace(title, '\n', ' ');
                           return title;
                       },
                       {11, 5}}},
          .row = {251, 22},
          .chosen = [this](int i) { return static_cast<std::size_t>(i) == m_premium.inspected; },
          .onClick =
              [this](int i) {
                  // Set before the window opens, since the details are looked up through this
                  // index.
                  m_premium.inspected = static_cast<std::size_t>(i);
                  m_ui.windows.ShowWindow(1, PremiumMenefitDetailUI::Id);
              }});
    Scroll(m_scroll, {{1130, 1131, 1132}, {272, 199}, {272, 430}});
}

void PremiumMainInfoUI::OnOpen(int) {
    m_ui.windows.close_all_windows(0, Id);
    // An index or a scroll position from the last visit may not fit the present list, so both
    // start at 0 again.
    m_premium.inspected = 0;
    m_scroll.first = 0;
}

// The details belong to a row of this page and make no sense without it.
void PremiumMainInfoUI::OnClose() { m_ui.windows.ShowWindow(0, PremiumMenefitDetailUI::Id); }

void PremiumMainInfoUI::DrawContent(const Canvas&) {
    // Counted on every draw, because a message from the server can rebuild the list while the page
    // is open.
    m_scroll.SetCount(static_cast<int>(m_premium.benefits().size()));
}

PremiumMenefitDetailUI::PremiumMenefitDetailUI(Ui& ui, const Premium& premium)
    : window{ui,
             {.id = Id,
              .images = {{std::string{BenefitSheet}, "data\\inter\\PremiumServiceImage.dat"},
                         {"GuildSubUI", "data\\inter\\Guild_Sub.dat"}},
              .background = {"GuildSubUI"}}},
      m_premium{premium} {
    // Stands directly to the right of a page, as wide as the page's background, and is centred on
    // the height 240: a window 400 high starts at 40.
    SetPos({ui.Picture({Sheet}).size.width, 240 - area().height() / 2});
    Buttons({{"Exit", TopRight(0, 1), Exit, [this] { Hide(); }, {.key = Key::Escape}},
             {"Ok", TopMiddle(0, 359), LargeButton, [this] { Hide(); }, {.key = Key::Enter}}});
    Texts({{DetailHint, {28, 192}}, {Confirm, {142, 364}, Centre}});
}

const Benefit* PremiumMenefitDetailUI::benefit() const {
    const auto& all = m_premium.benefits();
    // The list can become shorter or empty while this window is open, so the index is checked at
    // each use and callers must expect null.
    return m_premium.inspected < all.size() ? &all[m_premium.inspected] : nullptr;
}

void PremiumMenefitDetailUI::DrawContent(const Canvas& canvas) {
    // The picture is chosen by the benefit's own grade, so an upgraded benefit shows the picture
    // of the grade that it was raised to.
    if (const Benefit* shown = benefit())
        canvas.Picture({area().width() / 2, 106}, m_ui.Picture({BenefitSheet, shown->grade - 1, shown->kind}),
                       {.anchor = Anchor::Centre});
}

void PremiumMenefitDetailUI::DrawOver(const Canvas& canvas) {
    constexpr int left = 88, line = 20;
    // The lines push each other down. With a title of two lines, y goes from 192 to 232, and the
    // gap of 9 puts the heading at 241, level with the first line of the description.
    int y = 192;
    const auto draw = [&](const std::string& text) {
        for (const std::string& each : SplitLines(text)) {
            canvas.Text({left, y}, each);
            y += line;
        }
    };
    const Benefit* shown = benefit();
    if (shown) draw(shown->Title(m_ui.texts).substr(2)); // without the colour code
    y += 9;
    canvas.Text({28, y}, Text(DescriptionHeading));
    // Takes the member's grade as well, because the text about the market names that and not the
    // benefit's grade.
    if (shown) draw(shown->Description(m_ui.texts, m_premium.membership().grade));
}

PremiumEffectUI::PremiumEffectUI(Ui& ui, Premium& premium) : PremiumPage{ui, premium, Id, 1} {
    const int width = area().width();
    AddHead({120, 101}, {width - 50, 101});
    // The boxes only change the choice in Premium; this button sends it.
    Buttons({{"Ok", TopMiddle(0, OkAt), LargeButton, [this] { m_premium.SendBlessings(); }}});
    // Turns a visible row into the number of a blessing. With 9 rows and 11 blessings, the last
    // row at scroll position 2 is blessing 10.
    const auto blessing = [this](int row) { return m_scroll.first + row; };
    // The condition hides the rows while the data of the grade is absent. The texts below rely on
    // it, as they use BlessingData() without a check for null.
    const RowOptions rows{
        .count = 9, .step = {0, 22}, .when = [this] { return m_premium.BlessingData() != nullptr; }};
    RowOptions boxes = rows;
    boxes.checked = [this, blessing](int row) { return m_premium.HasChosen(blessing(row)); };
    Buttons({{"Check%d",
              {22, 191},
              {Sheet, 2, {0, 1, 2, 0}},
              [this, blessing](int row) { m_premium.Toggle(blessing(row)); },
              boxes}});
    Texts({{GradeWord, {36, 101}},
           {TimeWord, {width / 2 + 5, 101}},
           {[this] {
                const auto& benefits = m_premium.benefits();
                // The value of the first benefit is the number of blessings that the member may
                // choose, the same limit that Toggle applies.
                return benefits.empty() ? "" : Text(BlessingsHeading, benefits.front().value);
            },
            {width / 2, 154},
            Centre},
           {WearWord, {width / 2, 412}, Centre},
           {[this, blessing](int row) {
                const auto number = static_cast<std::size_t>(blessing(row));
                return Text(BlessingTexts, blessing(row), m_premium.BlessingData()->blessings.at(number));
            },
            {44, 193},
            Align::Left,
            "",
            rows}});
    Scroll(m_scroll, {{1133, 1134, 1135}, {272, 188}, {272, 375}});
}

PremiumAvatarUI::PremiumAvatarUI(Ui& ui, const World& world, Premium& premium)
    : PremiumPage{ui, premium, Id, 2} {
    const int width = area().width();
    AddHead({120, 91}, {width - 50, 91});
    // One button puts the costume on and takes it off; its text follows what the hero wears.
    Buttons({{"Ok", TopMiddle(0, OkAt), LargeButton, [this] { m_premium.SendCostume(); }}});
    const auto picture = [this, &world] {
        const int grade = m_premium.membership().grade;
        // Each grade has two pictures, one for each sex: grade 2 with sex 1 gives picture 3.
        // Without a grade the record is empty, as the index would be negative.
        return grade == 0 ? ImgRecord{}
                          : m_ui.Picture({Sheet, 1, (grade - 1) * 2 + world.hero().identity.sex});
    };
    Pictures({{picture, TopMiddle(0, 173)}});
    Texts(
        {{GradeWord, {36, 91}},
         {TimeWord, {width / 2 + 5, 91}},
         {CostumeHeading, {width / 2, 136}, Centre},
         {[this] { return Text(ButtonTexts, m_premium.wearsCostume() ? 1 : 0); }, {width / 2, 412}, Centre}});
}
