/*
 * Builds the windows for charms and avatars: three pages that share tabs and a frame, and a
 * separate list of avatars. CharmWindows registers them and adds the button that opens or closes
 * the pages. The windows keep little of their own: most texts and pictures are functions that read
 * the shared charms and avatars when asked, and clicks change the wish or choice there. Open shows
 * a page and then requests its data, so an answer from the server appears without the window being
 * told.
 */
#include "Charms/CharmPages.h"

#include "Graphic/SpriteQuads.h"
#include "Support/At.h"

#include <algorithm>

namespace {

constexpr std::string_view Sheet = "CharmManagerUI"; // a background for each window, then its buttons
// The order matters: a page's index here is also the frame of its background, the number of its
// tab and the number of the text on that tab. The first page is the one that the button on the bar
// opens.
constexpr int PageIds[] = {WindowId::CharmsEffectStateInfoUI, WindowId::CharmsEffectManagementUI,
                           WindowId::cAvatarManagementUI};
constexpr int Words = 499, Names = 500, Kinds = 501, EffectNames = 502, KindNames = 503, AvatarWords = 563;
constexpr TextId MakeWord{Names, 3}, CancelWord{Names, 4}, AvatarTitle{AvatarWords, 4},
    AvatarHeading{AvatarWords, 5}, AvatarPointsWord{AvatarWords, 11}, AvatarPriceWord{AvatarWords, 12},
    TransformWord{AvatarWords, 13}, StopWord{AvatarWords, 14}, AvatarsTitle{AvatarWords, 3},
    SelectWord{AvatarWords, 17}, HoursLeft{AvatarWords, 6}, MostHours{AvatarWords, 7},
    NeededGifts{AvatarWords, 9}, PriceLine{AvatarWords, 15}, PriceBehindName{AvatarWords, 16};
constexpr TextId ButtonName{323, 21}, ActiveHeading{Words, 1}, CloseWord{Names, 2}, CharmsTitle{Words, 0},
    ChoiceHeading{Words, 5}, KindsHeading{Words, 6}, AttackWord{Words, 14}, DefenceWord{Words, 15},
    LifeWord{Words, 16}, KiWord{Words, 17}, SpeedWord{Words, 18}, ExperienceWord{Words, 19},
    StrengthWord{Words, 7}, TimeWord{Words, 9}, PointsWord{Words, 11}, OwnWord{Words, 12},
    OnlyOneWorks{Words, 13}, StrengthOf{Words, 2}, MinutesLeft{Words, 3}, EffectsWord{Words, 4},
    FromTo{Words, 8};
constexpr ButtonLook TextButton{"CommonUIBtn", 9, {0, 1, 2, 3}};
constexpr PictureId EmptyBox{Sheet, 1, 0}, CheckedBox{Sheet, 1, 1};

WindowData Data(int id, int frame, Position at) {
    return {.id = id,
            .images = {{std::string{Sheet}, "data\\inter\\CharmsEffectMainUI.dat"}},
            .background = {Sheet, 0, frame},
            .at = at};
}

// The page is shown before the data is requested, as opening the avatars' page resets the choice
// through Begin. The answer must find that reset done, since the first one after it fills in the
// choice.
void Open(const CharmTools& tools, int page) {
    tools.game.ui.windows.ShowWindow(1, page);
    if (page == CharmsEffectManagementUI::Id) tools.charms.AskPoints();
    if (page == cAvatarManagementUI::Id) tools.avatars.Ask();
}

// An id that isn't a page would give 3, the index past the end, so this is for the ids in PageIds
// only.
int PageOf(int id) { return static_cast<int>(std::ranges::find(PageIds, id) - std::begin(PageIds)); }

} // namespace

CharmWindows::CharmWindows(const GameTools& game) : m_game{game} {
    auto& windows = game.ui.windows;
    const auto isOpen = [&windows] {
        return std::ranges::any_of(PageIds, [&](int page) { return windows.IsShown(page); });
    };
    m_hooks = {
        windows.Provide<CharmsEffectStateInfoUI>(m_tools),
        windows.Provide<CharmsEffectManagementUI>(m_tools),
        windows.Provide<cAvatarManagementUI>(m_tools),
        windows.Provide<cAvatarDetailUI>(m_tools),
        windows.AddRows(WindowId::WellPaper, "WellPaper",
                        [this, isOpen, &windows](Controls& bar) {
                            bar.Buttons({{"CharmOpen",
                                          {58, 3},
                                          {"CharmBtn", 0, {0, 0, 1, 2}},
                                          [this, isOpen, &windows] {
                                              // One button does both: with no page open it shows
                                              // the first, otherwise it hides all three, whichever
                                              // is open. The list of avatars isn't in PageIds; the
                                              // avatars' page closes it in OnClose.
                                              if (!isOpen()) return Open(m_tools, PageIds[0]);
                                              for (const int page : PageIds) windows.ShowWindow(0, page);
                                          },
                                          {.checked = isOpen, .hoverText = ButtonName}}});
                        }),
    };
}

CharmPage::CharmPage(Ui& ui, const CharmTools& tools, int id)
    : window{ui, Data(id, PageOf(id), {0, 0})}, m_game{tools.game}, m_charms{tools.charms},
      m_avatars{tools.avatars} {
    // The avatars' page has these texts in its own group.
    constexpr TextId common[] = {{Names, 0}, {Names, 1}, {Names, 5}}, own{AvatarWords, 0};
    constexpr ButtonLook tab{"CommonUIBtn", 1, {0, 1, 2, 0}};
    const Size size = ui.Pictures(tab).size();
    Buttons({{"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
             {"Cancel", {157, 423}, TextButton, [this] { Hide(); }}});
    for (int number = 0; number < 3; ++number) {
        // Tabs follow each other with a gap of 3: with pictures 80 wide they begin at 27, 110 and
        // 193. The tab of the page itself stands 3 higher than the others, while the captions
        // below share one height.
        const int page = PageIds[number], left = 27 + number * (size.width + 3), top = page == id ? 48 : 51;
        Buttons({{"Tap" + std::to_string(number + 1),
                  {left, top},
                  tab,
                  [tools, page] { Open(tools, page); },
                  {.checked = [is = page == id] { return is; }}}});
        Texts({{id == cAvatarManagementUI::Id ? own + number : common[number],
                {left + size.width / 2, 45 + size.height / 2},
                Align::Centre}});
    }
}

// The text on the button at the bottom that begins at `left`.
Point CharmPage::LabelAt(int left) const {
    // The buttons begin at y 423, but the label counts from 417 and so sits six above their
    // middle. For a button 24 high this gives 429, the height that the avatars' page uses directly
    // for its labels.
    const Size size = m_ui.Pictures(TextButton).size();
    return {left + size.width / 2, 417 + size.height / 2};
}

// The active charms.

CharmsEffectStateInfoUI::CharmsEffectStateInfoUI(Ui& ui, const CharmTools& tools) : CharmPage{ui, tools, Id} {
    constexpr Milliseconds minute = 60'000;
    // Turns a function about a charm into one about a row. The working charms are gathered anew
    // for each cell, so a charm that has just run out leaves the list at once. A row past the end
    // gives an empty text. Charms about to end get the style $5, which a column may ignore.
    const auto column = [this](auto tells) {
        return [this, tells](int row) -> std::string {
            const auto working = Working();
            if (static_cast<std::size_t>(row) >= working.size()) return {};
            const Charm& charm = *At(working, row);
            return tells(charm, charm.isEnding() ? "$5" : "");
        };
    };
    const auto strength = [this](const Charm& charm, const char* style) {
        // A strength of 0 means that there is nothing to show, so the cell stays empty instead of
        // naming a zero.
        return charm.strength == 0 ? std::string{} : style + Text(StrengthOf, charm.strength);
    };
    const auto effects = [this](const Charm& charm, const char*) {
        std::string all;
        // The number rises with every flag, set or not, because it names the effect. An effect
        // that is missing shows text 0 in its place: with the first and third of three flags set,
        // the texts are 1, 0 and 3.
        for (int number = 1; const bool has : charm.effects)
            all += Text(EffectNames, has ? number : 0) + " ", ++number;
        return all;
    };
    List({.scroll = m_rows,
          .at = {0, 104},
          .step = 44,
          .columns = {
              {column(
                   [this](const Charm& charm, const char* style) { return style + Text(Kinds, charm.kind); }),
               {66, 0},
               Align::Centre},
              {column(strength), {100, 0}},
              {column([this](const Charm& charm, const char* style) {
                   return style + Text(MinutesLeft, charm.minutes);
               }),
               {150, 0}},
              {column([this](const Charm&, const char*) { return Text(EffectsWord); }),
               {66, 22},
               Align::Centre},
              {column(effects), {180, 22}, Align::Centre},
              {column([this](const Charm& charm, const char*) {
                   // Kind 0 is the charm that belongs to an avatar, so only its row shows the name
                   // of the current one.
                   return charm.kind == 0 ? m_avatars.nameOfCurrent() : std::string{};
               }),
               {100, 22}},
          }});
    Scroll(m_rows, {{1149, 1150, 1151}, {272, 99}, {272, 396}});
    Texts({{CharmsTitle, TopMiddle(-9, 19), Align::Centre},
           {ActiveHeading, TopMiddle(0, 81), Align::Centre},
           {CloseWord, LabelAt(157), Align::Centre}});
    // Asks once a minute, which is the unit in which the remaining time is shown.
    Every(minute, [this] { m_charms.Ask(); });
}

// The pointers lead into the list of charms and may dangle once that list changes. They are for
// immediate use and must not be stored.
std::vector<const Charm*> CharmsEffectStateInfoUI::Working() const {
    std::vector<const Charm*> working;
    for (const Charm& charm : m_charms.charms())
        if (charm.Works(m_ui.clock.GetElapsedMs())) working.push_back(&charm);
    return working;
}

// Configuring a charm.

CharmsEffectManagementUI::CharmsEffectManagementUI(Ui& ui, const CharmTools& tools)
    : CharmPage{ui, tools, Id} {
    // The position in this array is the index in wish.effects, so it must agree with the captions
    // in AddTexts. For example, index 4 at {127, 169} stands beside SpeedWord at {147, 170}.
    constexpr Point checks[] = {{44, 149}, {127, 149}, {202, 149}, {44, 169}, {127, 169}, {202, 169}};
    for (std::size_t number = 0; const Point at : checks) {
        const auto isChosen = [this, number] { return m_charms.wish.effects[number]; };
        Pictures({{[isChosen] { return isChosen() ? CheckedBox : EmptyBox; }, at}});
        // The area is wider than the box, so that a click on the caption beside it counts too.
        Buttons({{"Check" + std::to_string(number + 1), at, Area(66, 16), [this, number] {
                      bool& effect = m_charms.wish.effects[number];
                      // An effect can be switched off at any time, but switched on only while a
                      // kind of charm is selected.
                      effect = !effect && m_charms.kind();
                  }}});
        ++number;
    }
    Buttons({{"Prev", {24, 98}, LeftButton, [this] { m_charms.Turn(-1); }},
             {"Next", {206, 98}, RightButton, [this] { m_charms.Turn(1); }},
             {"OK", {41, 423}, TextButton, [this] { m_charms.Buy(); }}});
    AddNumbers();
    AddTexts();
}

// Steps a number of the wish and wraps around at both ends. Between 1 and 24, one more than 24
// gives 1 and one less than 1 gives 24. A value far outside the range, such as one left over from
// another kind, also lands on one of the ends.
void CharmsEffectManagementUI::Change(int CharmWish::*value, int by, int least, int most) {
    int& now = m_charms.wish.*value;
    now += by;
    if (now > most) now = least;
    if (now < least) now = most;
}

void CharmsEffectManagementUI::AddNumbers() {
    // Describes one adjustable number, so that strength and hours share the code below. `value`
    // says which field of the wish it changes, and the two functions take the limits from
    // whichever kind is current.
    struct Line {
        int box, y;
        int CharmWish::*value;
        int (*least)(const CharmKind&);
        int (*most)(const CharmKind&);
        const char* name;
    };
    constexpr int strengthBox = 99, hoursBox = 100;
    const Line lines[] = {
        {strengthBox, 199, &CharmWish::strength, [](const CharmKind& kind) { return kind.weakest; },
         [](const CharmKind& kind) { return kind.strongest; }, "Effect"},
        {hoursBox, 232, &CharmWish::hours, [](const CharmKind& kind) { return kind.shortest(); },
         [](const CharmKind& kind) { return kind.longest(); }, "Time"}};
    for (const Line& line : lines) {
        // The limits are looked up on each call, because Prev and Next change the kind while the
        // window is open. A negative limit becomes 0, as the conversion to an unsigned number
        // would make it huge. Without a kind both limits are 0.
        const auto limit = [this](int (*end)(const CharmKind&)) {
            return [this, end] {
                const CharmKind* kind = m_charms.kind();
                return static_cast<std::uint64_t>(kind ? std::max(end(*kind), 0) : 0);
            };
        };
        Numbers({{.slot = line.box,
                  .area = {164, line.y, 240, line.y + 16},
                  .value = [this,
                            value = line.value] { return static_cast<std::uint64_t>(m_charms.wish.*value); },
                  .onTake = [this, value = line.value](
                                int, std::uint64_t typed) { m_charms.wish.*value = static_cast<int>(typed); },
                  .least = limit(line.least),
                  .most = limit(line.most),
                  .align = Align::Centre,
                  .next = line.box == strengthBox ? hoursBox : 0}});
        // The handlers keep a copy of `line`, because the array and the loop variable are gone
        // when the buttons are pressed. Without a kind there are no limits to step between, so a
        // press does nothing.
        const auto change = [this, line](int by) {
            return [this, line, by] {
                if (const CharmKind* kind = m_charms.kind())
                    Change(line.value, by, line.least(*kind), line.most(*kind));
            };
        };
        Buttons({{"Up" + std::string{line.name}, {243, line.y - 4}, UpButton, change(1)},
                 {"Down" + std::string{line.name}, {243, line.y + 6}, DownButton, change(-1)}});
        Texts({{[this, line] {
                    // The range follows the selected kind and disappears when there is none.
                    const CharmKind* kind = m_charms.kind();
                    return kind ? Text(FromTo, line.least(*kind), line.most(*kind)) : std::string{};
                },
                {90, line.y + 14},
                Align::Centre}});
    }
}

void CharmsEffectManagementUI::AddTexts() {
    // Worked out from the current wish whenever the text is needed, so it follows every tick and
    // step. Without a kind there is nothing to price, and the text is empty.
    const auto price = [this] {
        const CharmKind* kind = m_charms.kind();
        return kind ? std::to_string(m_charms.wish.PriceOf(*kind)) : std::string{};
    };
    Texts({
        {CharmsTitle, TopMiddle(-9, 19), Align::Centre},
        {ChoiceHeading, TopMiddle(0, 80), Align::Centre},
        {[this] { return m_charms.kind() ? Text(KindNames, m_charms.kind()->number) : std::string{}; },
         TopMiddle(0, 101), Align::Centre},
        {KindsHeading, TopMiddle(0, 126), Align::Centre},
        {AttackWord, {64, 150}},
        {DefenceWord, {147, 150}},
        {LifeWord, {223, 150}},
        {KiWord, {64, 170}},
        {SpeedWord, {147, 170}},
        {ExperienceWord, {223, 170}},
        {StrengthWord, {90, 199}, Align::Centre},
        {TimeWord, {90, 232}, Align::Centre},
        {PointsWord, {90, 262}, Align::Centre},
        {OwnWord, {90, 288}, Align::Centre},
        {OnlyOneWorks, {153, 308}, Align::Centre},
        {[this] { return std::to_string(m_charms.points()); }, {205, 262}, Align::Centre},
        {price, {205, 288}, Align::Centre},
        {MakeWord, LabelAt(41), Align::Centre},
        {CancelWord, LabelAt(157), Align::Centre},
    });
}

// The price is red when the hero can't pay it.
void CharmsEffectManagementUI::DrawContent(const Canvas& canvas) {
    // Points that equal the price are enough, so only a smaller sum is marked. Without a kind
    // there is no price to compare.
    const CharmKind* kind = m_charms.kind();
    if (kind && m_charms.points() < m_charms.wish.PriceOf(*kind))
        canvas.Fill(Rect::at({160, 257}, {92, 20}), Argb(0x7DFF1919));
}

// Avatars.

cAvatarManagementUI::cAvatarManagementUI(Ui& ui, const CharmTools& tools) : CharmPage{ui, tools, Id} {
    // Unlike the numbers of a charm, the choice stops at both ends. With an empty list `last` is
    // -1; the upper limit is then raised to 0, since clamp needs one that isn't below the lower.
    // The choice becomes 0, which readers still have to check against the list.
    const auto turn = [this](int by) {
        return [this, by] {
            const int last = static_cast<int>(m_avatars.avatars().size()) - 1;
            m_avatars.chosen = std::clamp(m_avatars.chosen + by, 0, std::max(last, 0));
        };
    };
    // A row's number is the index of the bonus in gifts(), the same number that HasGift and
    // ToggleGift take. ToggleGift may refuse a further bonus, and the box then stays empty because
    // it asks HasGift again.
    List({.scroll = m_rows,
          .at = {28, 188},
          .step = 22,
          .columns = {{PictureSource{
                           [this](int gift) { return m_avatars.HasGift(gift) ? CheckedBox : EmptyBox; }},
                       {0, 0}},
                      {[this](int gift) { return GiftText(gift); }, {24, 0}}},
          .row = {228, 18},
          .onClick = [this](int gift) { m_avatars.ToggleGift(gift); }});
    Scroll(m_rows, {{1316, 1317, 1318}, {263, 185}, {263, 349}});
    Buttons({
        {1313, {25, 98}, LeftButton, turn(-1)},
        {1314, {212, 98}, RightButton, turn(1)},
        {1315,
         {249, 93},
         {Sheet, 1, {2, 3, 4, 2}},
         [this] { // both windows stay open
             const auto detail = m_ui.windows.GetWindow(cAvatarDetailUI::Id);
             detail->Show(detail->IsOpenFlag() ? 0 : 1);
         }},
        {1319,
         {262, 143},
         UpButton,
         [this] { m_avatars.amount = std::min(m_avatars.amount + 1, m_avatars.mostAmount()); }},
        {1320,
         {262, 153},
         DownButton,
         [this] { m_avatars.amount = m_avatars.amount > 0 ? m_avatars.amount - 1 : m_avatars.mostAmount(); }},
        {1321, {41, 423}, TextButton, [this] { m_avatars.Buy(); }},
    });
    Numbers({{.slot = 108,
              .area = {230, 148, 261, 162},
              .value = [this] { return static_cast<std::uint64_t>(m_avatars.amount); },
              .onTake = [this](int, std::uint64_t typed) { m_avatars.amount = static_cast<int>(typed); },
              .most = [this] { return static_cast<std::uint64_t>(m_avatars.mostAmount()); },
              .align = Align::Centre}});
    AddTexts();
}

void cAvatarManagementUI::AddTexts() {
    // Stores the function and not its result, so the line shows the present value each time it is
    // needed, even after a new answer from the server.
    const auto line = [this](TextId text, auto value) {
        return [this, text, value] { return Text(text, value()); };
    };
    const auto number = [](auto value) { return [value] { return std::to_string(value()); }; };
    Texts({
        {AvatarTitle, TopMiddle(-9, 19), Align::Centre},
        {AvatarHeading, {28, 81}},
        {[this] { return ChosenText(); }, {135, 103}, Align::Centre},
        {line(HoursLeft, [this] { return m_avatars.remaining(); }), {28, 127}},
        {line(MostHours, [this] { return m_avatars.mostAmount(); }), {28, 148}},
        {line(NeededGifts, [this] { return m_avatars.neededGifts(); }), {28, 169}},
        {AvatarPointsWord, {37, 369}},
        {AvatarPriceWord, {37, 391}},
        {number([this] { return m_avatars.points(); }), {214, 369}, Align::Centre},
        {number([this] { return m_avatars.price(); }), {214, 395}, Align::Centre},
        {TransformWord, {93, 429}, Align::Centre},
        {StopWord, {208, 429}, Align::Centre},
    });
}

std::string cAvatarManagementUI::ChosenText() const {
    const auto number = static_cast<std::size_t>(m_avatars.chosen);
    // The choice is 0 even when the table of avatars is empty, so it must be checked before use.
    // As an unsigned number, a negative index would fail the same test.
    if (number >= m_avatars.avatars().size()) return {};
    const Avatar& avatar = m_avatars.avatars()[number];
    return avatar.name + Text(PriceBehindName, m_avatars.PriceOf(avatar));
}

std::string cAvatarManagementUI::GiftText(int number) const {
    const AvatarGift& gift = At(m_avatars.gifts(), number);
    // The text from the table is itself the format. "Attack +%d" with value 10 and more 5 gives
    // "Attack +10", and "Attack +10 (+5)" while the avatar is applied.
    return Sprintf(gift.text, gift.value) + (m_avatars.applied() ? Sprintf(" (+%d)", gift.more) : "");
}

void cAvatarManagementUI::OnOpen(int) {
    // Drops the choice of the previous visit, so that the next answer from the server may fill in
    // the current avatar and its bonuses.
    m_avatars.Begin();
    m_rows.SetCount(static_cast<int>(m_avatars.gifts().size()));
    m_rows.MoveTo(0);
}

// The list of avatars only serves this page's choice, so it doesn't stay behind alone. It may be
// missing or closed already, and both are checked before it is hidden.
void cAvatarManagementUI::OnClose() {
    if (const auto detail = m_ui.windows.GetWindow(cAvatarDetailUI::Id); detail && detail->IsOpenFlag())
        detail->Show(0);
}

cAvatarDetailUI::cAvatarDetailUI(Ui& ui, const CharmTools& tools)
    : window{ui, Data(Id, 3, {301, 80})}, m_game{tools.game}, m_avatars{tools.avatars} {
    // A click here changes only m_shown, the avatar on display. The choice that is to be paid for
    // stays as it is until the button below takes it over.
    List(
        {.scroll = m_rows,
         .at = {9, 180},
         .step = 23,
         .columns = {{[this](int number) { return NameAndPrice(At(m_avatars.avatars(), number)); }, {15, 6}}},
         .row = {225, 23},
         .chosen = [this](int number) { return number == m_shown; },
         .onClick = [this](int number) { m_shown = number; }});
    Scroll(m_rows, {{1324, 1325, 1326}, {238, 183}, {238, 324}});
    Buttons({{1334,
              {80, 345},
              TextButton,
              [this] {
                  // Hands the displayed avatar to the avatars' page as its choice and closes the
                  // list. Leaving by the cross or Escape skips this step and keeps the earlier
                  // choice.
                  m_avatars.chosen = m_shown;
                  Show(0);
              }},
             {1335, {239, 0}, CloseButton, [this] { Show(0); }, {.key = Key::Escape}}});
    Texts({{AvatarsTitle, TopMiddle(3, 23), Align::Centre},
           {[this] { return shown() ? shown()->name : std::string{}; }, {75, 65}, Align::Centre},
           {[this] { return shown() ? Text(PriceLine, shown()->price) : std::string{}; },
            {75, 85},
            Align::Centre},
           {SelectWord, {132, 350}, Align::Centre}});
}

// Null when the index lies outside the list, for instance while no avatars are loaded. Each user
// tests for that before reading the name, the price or the picture.
const Avatar* cAvatarDetailUI::shown() const {
    const auto number = static_cast<std::size_t>(m_shown);
    return number < m_avatars.avatars().size() ? &m_avatars.avatars()[number] : nullptr;
}

// PriceOf makes the avatar that the hero already is appear with a price of 0.
std::string cAvatarDetailUI::NameAndPrice(const Avatar& avatar) const {
    return avatar.name + Text(PriceBehindName, m_avatars.PriceOf(avatar));
}

void cAvatarDetailUI::DrawContent(const Canvas& canvas) {
    constexpr int toViewer = 4, side = 70;
    // Set on each drawing, because the list of avatars can be loaded again while this window
    // exists.
    m_rows.SetCount(static_cast<int>(m_avatars.avatars().size()));
    if (!shown() || shown()->picture <= 0) return;
    // Pictures in the table count from 1 but the images from 0, so picture 1 loads image 0. Zero
    // means no picture and has been turned away above. The figure can also be absent or without
    // actions, and then nothing is drawn.
    const auto figure = Newest(m_game.world.sprites.load_avatar_image(shown()->picture - 1));
    if (!figure || figure->actions.empty()) return;
    // A still picture is enough: the first frame of the first action, in the direction toViewer.
    // Its sprite may be missing, so it is tested before it is fitted to a side of 70.
    const ImgRecord& picture = figure->actions.front().Frame(toViewer, 0);
    if (picture.sprite) draw_sprite_fit(canvas.target(), canvas.OnScreen({165, 150}), *picture.sprite, side);
}
