/*
 * Draws the main bar and lets the player work it. The constructor fills it once with gauges,
 * buttons and texts, which hold functions that read the hero's values when they are shown, so a
 * changed value needs no call here. A slider hands its place to AutoFood, and DrawContent sets the
 * slider again from there. The extra chat rows depend on m_step alone: CycleExpand and Collapse
 * change it, and PlaceRows then passes the new level on.
 */
#include "Play/MainBar/WellPaper.h"

#include "Interface/Ui.h"
#include "Support/At.h"

namespace {

constexpr ButtonLook Game(int first) { return {"btn_game", 0, {first, first + 1, first + 2, first}}; }

// The panels that the four buttons on the right open.
constexpr std::pair<Panel, int> Panels[] = {{Panel::Status, WindowId::CharStatus},
                                            {Panel::Inventory, WindowId::Inventory},
                                            {Panel::Skills, WindowId::SkillRegistration},
                                            {Panel::Options, WindowId::SystemOption}};

// The number of additional rows after each click on the button.
constexpr std::array Levels = {0, 1, 2, 1};
constexpr int RowHeight = 80;

constexpr int Names = 323; // group of texts with the buttons' names
constexpr TextId UnfoldName{Names, 7}, SpiritNames{430, 0}, ChatIsLogged{360, 2};

constexpr PictureId Faces{"gamein", 2, 8};
constexpr int FaceCount = 8;
constexpr int Classes = 4;

constexpr std::uint32_t WholeSpirit = 100'000;

// A maximum of 0 gives an empty gauge instead of a division by zero. The result isn't clamped: 150
// of 200 gives 0.75, but 250 of 200 gives 1.25.
float Part(std::uint32_t value, std::uint32_t whole) {
    return whole == 0 ? 0 : static_cast<float>(value) / static_cast<float>(whole);
}

} // namespace

WellPaper::WellPaper(Ui& ui, World& world, const Chat& chat, AutoFood& autoFood)
    : window{ui,
             {.id = Id,
              .name = "", // the buttons' names are already complete
              .images = {{"MainImage", "data\\inter\\MainUI.dat"},
                         {"VIPBtn", "data\\inter\\PremiumServiceBtn.dat"},
                         {"CharmBtn", "data\\inter\\CharmsEffectBtn.dat"}},
              .background = {"MainImage"},
              .at = {0, 459},
              .size = {800, 141}}},
      m_world{world}, m_chat{chat}, m_messages{ui, chat},
      m_autoFood{autoFood}, m_boards{ui.Picture({"MainImage", 0, 8}), ui.Picture({"MainImage", 0, 9})} {
    // Takes eight faces or none. Pictures 8 to 15 are needed, so the group must have at least 16;
    // otherwise m_faces stays empty and DrawContent leaves the face out.
    const auto faces = ui.images.GetImage(Faces.set);
    if (faces && faces->count() > Faces.group &&
        faces->Getimgdata(Faces.group).count() >= Faces.number + FaceCount)
        for (int i = 0; i < FaceCount; ++i)
            m_faces.push_back(faces->GetImgRecord(Faces.group, Faces.number + i));
    AddGauges();
    AddButtons();
    AddTexts();
    m_messages.AddButtons(*this);
    Edits({EditRow{.slot = EditControlTable::Chat}});
    // Looks the window up by its number at each call instead of keeping a pointer to it, so the
    // function doesn't depend on this object's life.
    ui.collapse_main_hud = [&ui] {
        if (const auto bar = ui.windows.Find<WellPaper>(Id)) bar->Collapse();
    };
}

void WellPaper::AddGauges() {
    const auto& own = m_world.own;
    const auto add = [this](Point at, int fill, bool upwards, std::function<float()> filled, int back = -1) {
        m_gauges.push_back({at,
                            {m_ui.clock,
                             {.background = back < 0 ? ImgRecord{} : m_ui.Picture({"MainImage", 0, back}),
                              .fill = m_ui.Picture({"MainImage", 0, fill}),
                              .upwards = upwards}},
                            std::move(filled)});
    };
    add({136, 11}, 1, true, [&own] { return Part(own.hit, own.max_hit); });
    add({628, 11}, 2, true, [&own] { return Part(own.mana, own.max_mana); });
    add({191, 125}, 3, false, [&own] { return Part(own.info_byte, 100); });
    add({4, 125}, 4, false, [&own] { return Part(own.own_weight, own.own_max_weight); });
    add(
        {682, 125}, 11, false, [&own] { return Part(own.ki_strike, WholeSpirit); }, 4);
    add({679, 4}, 12, false, [&own] { return Part(own.fighting_spirit, WholeSpirit); });
}

void WellPaper::AddButtons() {
    constexpr int firstName = 17;
    // i is the button's number and also chooses its place, pictures and name, so the numbers from
    // Status on must follow the order of Panels. For i = 1 that is x = 703, pictures 3 to 5, the
    // fixed picture 4 and text 18.
    for (int i = BarButtonId::Status; const auto& [panel, id] : Panels) {
        const Point at{672 + 31 * i, 20};
        Pictures({{{"btn_game", 0, 3 * i + 1}, at}}); // remains visible when the button is removed
        Buttons({{i,
                  at,
                  Game(3 * i),
                  [this, panel, id] { TogglePanel(panel, id); },
                  {.checked = [this, panel] { return m_ui.windows.IsPanelOpen(panel); },
                   .hoverText = TextId{Names, firstName + i}}}});
        ++i;
    }
    Buttons({{BarButtonId::UnfoldChat,
              {606, 102},
              {"btn_game_ex2", 0, {22, 22, 23, 22}},
              [this] { CycleExpand(); },
              {.hoverText = UnfoldName}}});
    const auto frame = [](int skill) { return PictureId{"btn_game", 0, 29 + skill}; };
    Pictures({{frame, {683, 48}, {.count = 3, .step = {40, 0}}}});
    AddSlider(Meal::Hit, BarButtonId::HitSlider, 136, 15, m_world.own.max_hit);
    AddSlider(Meal::Mana, BarButtonId::ManaSlider, 628, 16, m_world.own.max_mana);
}

// A slider that sets when the hero eats or drinks automatically. It shows the limit under the pointer.
void WellPaper::AddSlider(Meal meal, int number, int x, int picture, const std::uint32_t& maximum) {
    // The track runs downwards while places count upwards, hence start + way - y: the top of the
    // track is place 104, and the bottom, at start + 104, is place 0. DrawContent reverses the
    // same sum.
    constexpr int way = AutoFood::Highest;
    const ButtonImages images = m_ui.Pictures({"btn_game", 5, {picture, picture, picture, picture}});
    const ButtonRef slider = AddButton(
        number, {x, 1},
        {.kind = ButtonKind::Slider,
         .size = images.size(),
         .images = images,
         .onClick = [this, meal](button_type& b) { m_autoFood.Choose(meal, b.down->start + way - b.at.y); },
         .down = Track{.length = way}});
    // Places 0 and 1 both show 0. With a maximum of 2000, place 52 shows 2000 * 52 / 104 = 1000.
    // The product is taken in 64 bits because 104 times a large maximum can exceed 32.
    const auto chosen = [slider = slider.get(), &maximum] {
        const int left = slider->down->start + way - slider->at.y;
        return left <= 1 ? 0 : std::uint64_t{maximum} * static_cast<unsigned>(left) / way;
    };
    // The area covers the whole track, since the knob moves within it, but the text appears only
    // while the pointer is on the knob itself.
    HoverTexts({{Rect::at({x, 1}, {slider->size.width, slider->size.height + way}),
                 [chosen] { return std::to_string(chosen()); },
                 {.when = [this, slider = slider.get()] { return slider->HitTest(m_ui.pointer.at); }}}});
}

void WellPaper::AddTexts() {
    const auto& own = m_world.own;
    const auto pair = [](const std::uint32_t& value, const std::uint32_t& maximum) {
        return [&value, &maximum] { return Sprintf("%d /%6d", value, maximum); };
    };
    constexpr auto style = "$P$9";
    // The latency is shown with its share of 360: 180 * 10 / 36 gives 50 percent. At 0 the text is
    // hidden.
    Texts({
        {[this] { return m_world.hero().identity.plain_name; }, {50, 20}, Align::Left, style},
        {[&own] { return std::to_string(own.level); }, {48, 56}, Align::Left, style},
        {[&own] { return std::to_string(own.stats[3]); }, {91, 38}, Align::Centre, style},
        {pair(own.hit, own.max_hit), {126, 73}, Align::Right, style},
        {pair(own.mana, own.max_mana), {126, 90}, Align::Right, style},
        {[this] { return FoodCount(ItemType::HitFood); }, {155, 126}, Align::Centre, "$8"},
        {[this] { return FoodCount(ItemType::ManaFood); }, {646, 126}, Align::Centre, "$8"},
        {[&own] { return Sprintf("%d(%d%%)", own.latency_value, own.latency_value * 10 / 36); },
         {738, 125},
         Align::Centre,
         "$9",
         {.when = [&own] { return own.latency_value != 0; }}},
    });
    const auto spirit = [this](int text, const std::uint32_t& value) {
        return [this, text, &value] {
            return Sprintf("$8%s: %d / %d (%0.1f%%)", strip_color_codes(Text(SpiritNames + text)), value,
                           WholeSpirit, 100 * Part(value, WholeSpirit));
        };
    };
    HoverTexts({
        {{191, 124, 609, 137}, [&own] { return Sprintf(" %d %% ", own.info_byte); }},
        {{4, 124, 117, 137}, [&own] { return Sprintf(" %d / %d", own.own_weight, own.own_max_weight); }},
        {{682, 125, 796, 137}, spirit(0, own.ki_strike)},
        {{679, 4, 793, 9}, spirit(1, own.fighting_spirit)},
    });
}

// Counts a single place, the one where this type is worn, not the whole inventory. The type must
// have such a place, because worn is read without a test.
std::string WellPaper::FoodCount(std::uint32_t type) const {
    return std::to_string(m_world.items[*TypeOf(type).worn].amount);
}

void WellPaper::DrawContent(const Canvas& canvas) {
    // A pressed slider is left alone; otherwise this would pull it back to the stored place during
    // the drag.
    for (const auto& [number, meal] :
         {std::pair<int, Meal>{BarButtonId::HitSlider, Meal::Hit}, {BarButtonId::ManaSlider, Meal::Mana}})
        if (button_type& slider = Button(number); slider.state != ButtonState::Pressed)
            slider.at.y = slider.down->start + AutoFood::Highest - m_autoFood.place(meal);
    const auto& hero = m_world.hero().identity;
    // Sex 1 with class 2 gives face 1 * 4 + 2 = 6. A negative number becomes huge as size_t, so
    // the one comparison below refuses it too.
    const auto face = static_cast<std::size_t>(hero.sex * Classes + hero.cls);
    if (face < m_faces.size()) canvas.Picture({7, 15}, m_faces[face]);
    for (auto& [at, progress, filled] : m_gauges) {
        progress.SetRatio(filled());
        progress.Draw(canvas, at);
    }
    if (const int level = GetExpandLevel(); level > 0)
        canvas.Picture({400, 97}, At(m_boards, level - 1), {.anchor = Anchor::BottomMiddle});
}

// The buttons above the chat reach into its first line.
void WellPaper::DrawOver(const Canvas& canvas) {
    m_messages.Draw(canvas.Moved(Point{} - m_area.origin()));
    if (m_chat.log.writing()) canvas.Text({518, -RowHeight * GetExpandLevel()}, Text(ChatIsLogged));
}

bool WellPaper::OnWheel(int steps, Point at) {
    constexpr int lines = 2;
    if (!Covers(at)) return false;
    m_messages.Scroll(steps > 0 ? lines : -lines);
    return true;
}

// The additional rows lie above the window's own area, so they need their own test, and they count
// only while the bar is open.
bool WellPaper::Covers(Point at) const {
    return HitTestOpen(at) || (IsOpenFlag() && UnfoldedArea().contains(at));
}

void WellPaper::TogglePanel(Panel panel, int id) {
    // Has to be read before the panels close, since afterwards it would be false even for this
    // one. A second click therefore only closes the panel, and a click for another one replaces
    // it.
    const bool wasOpen = m_ui.windows.IsPanelOpen(panel);
    m_ui.windows.close_window_kind(Panel::Any);
    if (!wasOpen) m_ui.windows.ShowWindow(1, id);
}

int WellPaper::GetExpandLevel() const { return Levels[m_step]; }

void WellPaper::CycleExpand() {
    m_step = (m_step + 1) % Levels.size();
    PlaceRows();
}

void WellPaper::Collapse() {
    if (m_step == 0) return;
    m_step = 0;
    PlaceRows();
}

// With the bar's top at 459, level 2 gives 299 to 459, and level 0 an area without height.
Rect WellPaper::UnfoldedArea() const {
    constexpr int left = 195, right = 604;
    return {left, m_area.top - RowHeight * GetExpandLevel(), right, m_area.top};
}

// Has to follow each change of m_step, because the level is handed out here and not asked for. At
// level 0 the area that keeps clicks from the world is switched off.
void WellPaper::PlaceRows() {
    constexpr int row = 29; // of the areas that keep clicks from the world
    const int level = GetExpandLevel();
    m_messages.Unfold(level);
    m_world.notices.chatSize = level;
    m_ui.rects.set_window_rect(row, UnfoldedArea(), level > 0);
    Unfold(RowHeight * level);
}
