/*
 * Lays out a window whose rows, pictures, texts and slots are lambdas that read Meridians when
 * they are called, so no copy of the points is kept here. Opening the window calls
 * Meridians::Begin, and a click on a row goes to Choose, which asks the server for that point's
 * next step. The Drill button sends nothing itself: it opens the HardPulseFront dialog, and its
 * Yes leads to Meridians::Drill.
 */
#include "Meridians/HardPulseInterface.h"

#include "Meridians/Meridians.h"
#include "Support/At.h"

namespace {

// The set with the window's pictures and texts that are pictures.
constexpr std::string_view Sheet = "HardPulseInterface";
// The order is the group number inside the picture set: Conditions is 1, Effects 2, Names 3.
// Moving an entry would select other pictures.
enum class Words { Board, Conditions, Effects, Names };
PictureId PictureOf(Words group, int number) { return {Sheet, static_cast<int>(group), number}; }

constexpr int InGroup = 3; // number of points

} // namespace

HardPulseInterface::HardPulseInterface(Ui& ui, const World& world, Meridians& meridians)
    : window{ui,
             {.id = Id,
              .images = {{std::string{Sheet}, "data\\inter\\HardPulseInterface.dat"}},
              .background = {Sheet}}},
      m_meridians{meridians} {
    Buttons({{"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
             {"Drill",
              BottomMiddle(0, -8),
              YesButton,
              [this] { m_ui.windows.ShowWindow(1, WindowId::HardPulseFront); },
              {.enabled = [this] { return m_meridians.CanDrill(); }}}});
    AddPoints();
    AddStep();
    AddItems(world);
}

void HardPulseInterface::AddPoints() {
    // Looks the point up by its place on each call, because a reference kept here would dangle
    // when the list grows or is cleared.
    const auto point = [this](int place) -> const MeridianPoint& { return At(m_meridians.points(), place); };
    // Groups are stored from 0 but shown from 1, while the index already counts from 1: group 0,
    // index 2 reads "1-2".
    List({.scroll = m_rows,
          .at = {14, 54},
          .step = 18,
          .columns =
              {{[point](int place) { return Sprintf("%d-%d", point(place).group + 1, point(place).index); },
                {4, 3}},
               {[point](int place) {
                    // Names run on through the groups, three to each: group 2, index 1 gives
                    // picture 2 * 3 + 1 - 1 = 6.
                    return PictureOf(Words::Names, point(place).group * InGroup + point(place).index - 1);
                },
                {40, 3}},
               {[point](int place) { return std::to_string(point(place).done); }, {176, 3}, Align::Right}},
          .row = {184, 18},
          .chosen = [this](int place) { return place == m_meridians.chosen(); },
          .onClick = [this](int place) { m_meridians.Choose(place); }});
    Scroll(m_rows, {{"Up", "Down", "Thumb"}, {206, 54}, {206, 202}});
}

void HardPulseInterface::AddStep() {
    // No step is known before a point is chosen and the server has answered. The lambdas below
    // dereference next() without a check, so each picture or text needs its .when condition.
    const auto told = [this] { return m_meridians.next() != nullptr; };
    const auto words = [this](Words group, auto value) {
        // Takes a selector that picks the condition or an effect out of the step, so one helper
        // serves both picture groups. The type is the picture number.
        return [this, group, value] { return PictureOf(group, value(*m_meridians.next()).type); };
    };
    const auto number = [this](auto value) {
        return [this, value] { return Sprintf("%+d", value(*m_meridians.next()).value); };
    };
    const auto first = [](const MeridianStep& step) { return step.effects[0]; };
    const auto second = [](const MeridianStep& step) { return step.effects[1]; };
    // Type 0 means that the step lacks this effect, so its picture and its number are hidden
    // together.
    const auto hasFirst = [this, first] {
        return m_meridians.next() && first(*m_meridians.next()).type != 0;
    };
    const auto hasSecond = [this, second] {
        return m_meridians.next() && second(*m_meridians.next()).type != 0;
    };
    const auto condition = [](const MeridianStep& step) { return step.condition; };
    Pictures({{words(Words::Conditions, condition), {90, 233}, {.when = told}},
              {words(Words::Effects, first), {90, 296}, {.when = hasFirst}},
              {words(Words::Effects, second), {90, 317}, {.when = hasSecond}}});
    Texts({{[this] { return std::to_string(m_meridians.next()->condition.value); },
            {206, 233},
            Align::Right,
            "",
            {.when = told}},
           {[this] { return std::to_string(m_meridians.next()->price); },
            {206, 254},
            Align::Right,
            "",
            {.when = told}},
           {[this] { return m_meridians.NameOf(m_meridians.next()->skill); },
            {206, 275},
            Align::Right,
            "",
            {.when = told}},
           {number(first), {206, 296}, Align::Right, "$6", {.when = hasFirst}},
           {number(second), {206, 317}, Align::Right, "$6", {.when = hasSecond}}});
}

void HardPulseInterface::AddItems(const World& world) {
    const auto item = [this](int which) {
        const int chosen = m_meridians.chosen();
        // Serial 0 stands for no item, also while no point is chosen. The slot then stays empty
        // and the count below it is hidden.
        return chosen < 0 ? 0 : At(At(m_meridians.points(), chosen).items, which);
    };
    Slots({.at = {52, 352},
           .content = [item, &data = world.data](int which) -> std::optional<SlotContent> {
               const std::uint32_t serial = item(which);
               if (serial == 0) return {};
               return SlotContent{.id = serial,
                                  .icon = data.itemPictures.Icon(data.itemImages.IconOf(serial)),
                                  .name = data.items.GetItemName(serial)};
           },
           .options = {.count = 2, .step = {90, 0}}});
    Texts({{[this, item](int which) {
                const auto held = m_meridians.Held(item(which));
                return (held > 0 ? "$0" : "$4") + std::to_string(held);
            },
            {69, 390},
            Align::Centre,
            "",
            {.count = 2, .step = {90, 0}, .when = [item](int which) { return item(which) != 0; }}}});
}

void HardPulseInterface::OnOpen(int) { m_meridians.Begin(); }
// Takes the question away with its window, so that it can't be answered after the point list has
// gone.
void HardPulseInterface::OnClose() { m_ui.windows.ShowWindow(0, WindowId::HardPulseFront); }
void HardPulseInterface::DrawContent(const Canvas&) {
    // The number of points changes when the table is loaded, a packet adds a point or the list is
    // cleared, so the scroll range is refreshed with the drawing.
    m_rows.SetCount(static_cast<int>(m_meridians.points().size()));
}
