/*
 * Shows the blessing's level, progress, points and effects, with a panel at its left for the rules
 * and the help. The mode decides what is visible: Main has no panel, while Rules and Help fill the
 * same panel with different messages. Texts and buttons ask Blessing for the current state through
 * their functions, and clicks go back to it, so the window keeps no points of its own. Closing it
 * drops the choices that weren't confirmed. The tabs to and from the status window are built here
 * for both windows.
 */
#include "Blessing/CDivineProtectionMainUI.h"

#include "Blessing/Blessing.h"
#include "Support/At.h"

namespace {

constexpr std::string_view Sheet = "DivineMain";
constexpr int Words = 618, Names = 622;
constexpr TextId TakeBackName{323, 30}, FirstTab{323, 31}, BlessingTitle{Words, 0}, LevelWord{Words, 3},
    PointsWord{Words, 4}, EffectHeading{Words, 6}, PointsHeading{Words, 7}, ValueHeading{Words, 8},
    BlessingsHeading{Words, 9}, ApplyWord{463, 7}, ExplanationWord{Words, 1}, RulesWord{Words, 2},
    ConfirmWord{471, 0};
constexpr ButtonLook Ok{"btn_game", 3, {0, 1, 2, 0}};

} // namespace

// The open tab is a plain picture and the other one a button that runs the given action. Both
// values of StatusTab must be 0 and 1, since they index the arrays and 1 - shown finds the other
// tab.
void AddStatusTabs(Controls& window, StatusTab open, ButtonAction switches) {
    constexpr PictureId strip{"gamein", 1, 17};
    constexpr ButtonLook looks[] = {{"btn_game", 0, {62, 60, 61, 62}}, {"btn_game", 0, {65, 63, 64, 65}}};
    constexpr const char* names[] = {"SwitchStatus", "SwitchDivine"};
    const int shown = static_cast<int>(open), other = 1 - shown;
    const int width = window.ui().Picture(strip).size.width;
    const Size tab = window.ui().Pictures(looks[0]).size();
    const Point places[] = {{-tab.width - 1, 3}, {-tab.width - 1, width + 1}};
    const auto& [set, group, pictures, size] = looks[shown];
    // The open tab takes the third picture of its look, so the first tab shows picture 61 and the
    // second one 64.
    window.Pictures({{strip, {-width, 0}}, {PictureId{set, group, pictures[2]}, places[shown]}});
    window.Buttons({{names[other], places[other], looks[other], std::move(switches)}});
    // Both tabs get a hover text, the open one too: text 31 for the first and 32 for the second.
    for (int number = 0; const Point at : places)
        window.HoverTexts({{Rect::at(at, tab), FirstTab + number++}});
}

// The panel's place is relative to the window. Its negative x puts it wholly to the left, and its
// y aligns the bottoms: a panel 200 high beside a window 300 high starts at 100. This needs the
// area of the window and the size of the picture, so both must be ready before m_detailAt.
CDivineProtectionMainUI::CDivineProtectionMainUI(Ui& ui, const GameTools& game, Blessing& blessing)
    : window{ui,
             {.id = Id,
              .name = "CDivineMainUI",
              .images = {{std::string{Sheet}, "data\\inter\\DivineMain.dat"}},
              .background = {Sheet},
              .at = {{0, 0}, 2, 0}}},
      m_game{game}, m_blessing{blessing}, m_detail{ui.Picture({Sheet, 0, 1})},
      m_detailAt{-m_detail.size.width, area().height() - m_detail.size.height} {
    // The panel lies outside the window's own area and so needs a rectangle of its own. OnOpen and
    // OnClose switch it.
    ui.rects.set_window_rect(DetailRect, Rect::at(area().origin() + m_detailAt, m_detail.size), false);
    AddMain();
    AddEffects();
    AddDetail();
}

// The buttons must be added before the texts, because two captions take their places from finished
// buttons. The detail button leads from Rules back to Main, and from Main or Help to Rules.
void CDivineProtectionMainUI::AddMain() {
    Buttons({
        {"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
        {"DetailView",
         {15, 35},
         {Sheet, 1, {0, 1, 2, 0}},
         [this] { m_ui.windows.ShowWindow(mode() == Rules ? Main : Rules, Id); }},
        {"Reflash",
         {188, 35},
         {Sheet, 1, {3, 4, 5, 3}},
         [this] { m_blessing.AskReset(); },
         {.hoverText = TakeBackName}},
        {"Ok", BottomMiddle(0, -10), Ok, [this] { m_blessing.Confirm(); }},
    });
    // Stays here while points are on their way. Otherwise it hides this window first, as both
    // windows have the same place.
    AddStatusTabs(*this, StatusTab::Blessing, [this] {
        if (m_blessing.waits()) return;
        Hide();
        m_ui.windows.ShowWindow(1, WindowId::CharStatus);
    });
    // A button's place includes the window's origin, but texts are placed relative to the window,
    // so the origin is taken off again.
    const Point view = Button("DetailView").at - area().origin(), ok = Button("Ok").at - area().origin();
    const Size viewSize = Button("DetailView").size, okSize = Button("Ok").size;
    Texts({
        {BlessingTitle, TopMiddle(0, 8), Align::Centre},
        {LevelWord, {18, 78}, Align::Left, "$P$9"},
        {[this] { return std::to_string(m_blessing.level()); }, {52, 79}},
        {[this] { return Sprintf("%.02f %%", 100.0 * m_blessing.progress()); }, {138, 79}, Align::Centre},
        {PointsWord, {18, 100}, Align::Left, "$P$9"},
        {[this] { return std::to_string(m_blessing.freePoints()); }, {118, 100}, Align::Right},
        {EffectHeading, {58, 136}, Align::Centre},
        {PointsHeading, {138, 136}, Align::Centre},
        {ValueHeading, {194, 136}, Align::Centre},
        {BlessingsHeading, TopMiddle(0, 307), Align::Centre},
        {ExplanationWord, view + Point{viewSize.width / 2, viewSize.height / 2 - 5}, Align::Centre, "$P$9"},
        {ApplyWord, ok + Point{okSize.width / 2, okSize.height / 2 - 5}, Align::Centre, "$P$9"},
    });
}

// The rows are fixed, the effects come from a table. With three effects the fourth row gets
// nothing, and its callers leave the text empty and the button disabled.
std::optional<int> CDivineProtectionMainUI::EffectOf(int row) const {
    const auto& effects = m_blessing.effects();
    return row < std::ssize(effects) ? std::optional{At(effects, row)} : std::nullopt;
}

// The value of the first effect is shown in per cent.
std::string CDivineProtectionMainUI::ValueText(int row) const {
    const auto effect = EffectOf(row);
    if (!effect) return {};
    const int value = m_blessing.ValueOf(*effect);
    // A value of 250 becomes 2.5 %.
    return *effect == 1 ? Sprintf("%.01f %%", value / 100.0) : std::to_string(value);
}

// Row 2 has its button at 168 + 2 * 30 = 228, and the texts use the same step to stay beside it.
void CDivineProtectionMainUI::AddEffects() {
    constexpr int rowCount = 4;
    const RowOptions rows{.count = rowCount, .step = {0, 30}};
    auto buttons = rows;
    // The row is tested before its effect is read. A full effect or a lack of points doesn't
    // disable the button, so that AddPoint can tell the player the reason.
    buttons.enabled = [this](int row) { return EffectOf(row) && m_blessing.IsOpen(*EffectOf(row)); };
    Buttons({{"Add%d",
              {114, 168},
              {Sheet, 1, {6, 7, 8, 6}},
              [this](int row) {
                  if (const auto effect = EffectOf(row)) m_blessing.AddPoint(*effect);
              },
              buttons}});
    const auto style = [this](int effect) { return m_blessing.IsOpen(effect) ? "" : "$2"; };
    Texts({
        {[this, style](int row) {
             const auto effect = EffectOf(row);
             return effect ? style(*effect) + Text(Names, *effect) : std::string{};
         },
         {58, 170},
         Align::Centre,
         "",
         rows},
        {[this, style](int row) {
             const auto effect = EffectOf(row);
             return effect ? style(*effect) + std::to_string(m_blessing.PointsOf(*effect)) : std::string{};
         },
         {148, 170},
         Align::Right,
         "",
         rows},
        {[this](int row) { return ValueText(row); }, {194, 170}, Align::Centre, "", rows},
        {[this](int row) {
             // An effect without points leaves its line empty, and the lines below don't move up.
             const auto effect = EffectOf(row);
             return effect && m_blessing.PointsOf(*effect) > 0
                        ? "- " + Text(Names, *effect) + " : +" + ValueText(row)
                        : std::string{};
         },
         {18, 337},
         Align::Left,
         "",
         {.count = rowCount, .step = {0, 16}}},
    });
}

// Every control here is limited to the modes Rules and Help, so the panel's controls vanish with
// its picture in Main. Their places count from the panel's corner.
void CDivineProtectionMainUI::AddDetail() {
    const Size size = m_detail.size;
    const std::vector<int> shown{Rules, Help};
    const auto at = [this](int x, int y) { return m_detailAt + Point{x, y}; };
    constexpr ButtonLook tab{"CommonUIBtn", 14, {0, 1, 2, 0}};
    const Size tabSize = m_ui.Pictures(tab).size(), ok = m_ui.Pictures(Ok).size();
    const int exit = m_ui.Pictures(CloseButton).size().width;
    // The inner functions run long after this method has ended, so they hold the wanted mode by
    // value.
    const auto isMode = [this](int wanted) { return [this, wanted] { return mode() == wanted; }; };
    const auto open = [this](int wanted) { return [this, wanted] { m_ui.windows.ShowWindow(wanted, Id); }; };
    const Point closes = at(size.width / 2 - ok.width / 2, size.height - ok.height - 10);
    Buttons({
        {"DetailExit", at(size.width - exit, 1), CloseButton, open(Main), {.modes = shown}},
        {"DetailViewTap1", at(17, 32), tab, open(Rules), {.modes = shown, .checked = isMode(Rules)}},
        {"DetailViewTap2", at(110, 32), tab, open(Help), {.modes = shown, .checked = isMode(Help)}},
        {"DetailViewOk", closes, Ok, open(Main), {.modes = shown}},
    });
    // Scrolling moves m_lines.first, which DetailText adds to the row.
    Scroll(m_lines,
           {{1377, 1378, 1379}, at(size.width - 25, 62), at(size.width - 25, 167), {}, {.modes = shown}});
    const int middle = tabSize.width / 2, height = 26 + tabSize.height / 2;
    Texts({
        {ExplanationWord, at(17 + middle, height), Align::Centre, "$P$9", {.modes = shown}},
        {RulesWord, at(110 + middle, height), Align::Centre, "$P$9", {.modes = shown}},
        {ConfirmWord, closes + Point{ok.width / 2, ok.height / 2 - 5}, Align::Centre, "", {.modes = shown}},
        {[this](int row) { return DetailText(row); },
         at(18, 68),
         Align::Left,
         "",
         {.count = 5, .step = {0, 25}, .modes = shown}},
    });
}

// Only those messages for which the game has a text.
std::vector<std::uint32_t> CDivineProtectionMainUI::Messages() const {
    const auto& messages = m_game.world.data.messages;
    // Any mode but Help gives the rules, so Main counts them too.
    auto all = mode() == Help ? messages.ListMsgKeysOfType5() : m_blessing.Rules();
    // DetailText relies on this when it reads a text without a test, and the scroll bar counts no
    // empty lines.
    std::erase_if(all, [&](auto number) { return !messages.GetMsgData(number); });
    return all;
}

std::string CDivineProtectionMainUI::DetailText(int row) const {
    const auto messages = Messages();
    // With 7 messages scrolled to 4, row 2 shows the last one, and rows 3 and 4 stay empty.
    const auto number = static_cast<std::size_t>(row + m_lines.first);
    return number < messages.size() ? m_game.world.data.messages.GetMsgData(messages[number])->text
                                    : std::string{};
}

// The base knows only the window's own area. Without the second part, points on the open panel
// would count as outside.
bool CDivineProtectionMainUI::Covers(Point at) const {
    return window::Covers(at) ||
           (mode() > Main && Rect::at(area().origin() + m_detailAt, m_detail.size).contains(at));
}

void CDivineProtectionMainUI::OnOpen(int) {
    // Relies on mode() being the new mode already. The count must follow it, as rules and help
    // differ in length, and the list starts again at the top.
    m_ui.rects.set_window_rect_open(DetailRect, mode() > Main);
    m_lines.SetCount(static_cast<int>(Messages().size()));
    m_lines.MoveTo(0);
}

void CDivineProtectionMainUI::OnClose() {
    m_ui.rects.set_window_rect_open(DetailRect, false);
    // Unconfirmed points are given up here, whichever way the window was closed.
    m_blessing.Leave();
}

void CDivineProtectionMainUI::DrawContent(const Canvas& canvas) {
    constexpr int whole = 142;
    // The bar is cut to whole pixels: a progress of 0.25 fills 35 of 142.
    canvas.Fill(Rect::at({73, 78}, {static_cast<int>(m_blessing.progress() * whole), 14}), Argb(0x80FFA353));
    if (mode() > Main) canvas.Picture(m_detailAt, m_detail);
}
