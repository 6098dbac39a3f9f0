/*
 * Keeps the guide's current step and shows its lines, following a table of steps. Hear compares a
 * deed with the ways out of the step and calls Begin for the next step, or Finish. Update reports
 * strength and level by itself, while the other deeds come from callers. A step without ways stays
 * until Begin or Stop is called from outside or Escape ends the guide.
 */
#include "Quests/Guide.h"

#include "Play/Chat/ScreenTexts.h"
#include "Play/QuestSteps.h"

namespace {

constexpr int Words = 292; // group of texts
constexpr int Title = 2;
constexpr TextId Done{Words, 47};
constexpr int Notice = 304; // number of a sound
constexpr int Left = 285, Top = 28, Width = 225, LineHeight = 19;

using Deed = Guide::Deed;
// As the target of a way this ends the guide, as in step 13.
constexpr int Over = -1;

struct Step {
    int number;
    int text, count; // first text, and number of lines
    // A place without a button holds -1.
    std::array<int, 2> flashing = {-1, -1};
    struct Way {
        Deed deed = Deed::None;
        int to = Over;
    };
    std::array<Way, 2> ways = {}; // without them only the server continues
};
// clang-format off
constexpr Step Steps[] = {
    { 0,  3, 7, {-1, -1}, {{{Deed::MeetsGuide, 1}}}},
    { 1, 10, 2},
    { 2, 12, 4, {21, -1}, {{{Deed::OpensMap, 3}, {Deed::AsksMaster, 4}}}},
    { 3, 16, 6, {-1, -1}, {{{Deed::AsksMaster, 4}}}},
    { 4, 22, 2},
    { 5, 24, 6, { 0,  1}, {{{Deed::AsksForHelp, 6}, {Deed::IsStrong, 8}}}},
    { 6, 30, 5, {-1, -1}, {{{Deed::ReadsBook, 7}, {Deed::IsStrong, 8}}}},
    { 7, 35, 5, {-1, -1}, {{{Deed::IsStrong, 8}}}},
    { 8, 20, 2, {-1, -1}, {{{Deed::AsksMaster, 9}}}},
    { 9, 22, 2},
    {10, 52, 3, {-1, -1}, {{{Deed::IsSkilled, 11}}}},
    {11, 20, 2, {-1, -1}, {{{Deed::AsksMaster, 12}}}},
    {12, 22, 2},
    {13, 40, 7, {-1, -1}, {{{Deed::AsksMaster, Over}}}},
};
// clang-format on

const Step* Find(std::optional<int> number) {
    // An empty number equals no step, so callers can pass m_step without checking whether the
    // guide runs.
    const auto found = std::ranges::find_if(Steps, [&](const Step& step) { return step.number == number; });
    return found == std::end(Steps) ? nullptr : &*found;
}

// The area of the guide's lines.
Rect AreaOf(const Step& step) { return Rect::at({Left, Top}, {Width, LineHeight * step.count}); }

} // namespace

Guide::Guide(const GameTools& game) : m_game{game}, m_places{game.places, *this} {
    m_places.Attach({
        {MovePlace::HeroDone, &Guide::Update},
        {EscapePlace::QuestDialogue, &Guide::PressEscape},
        {ResetPlace::QuestDialogue, &Guide::Stop},
    });
}

void Guide::Begin(int step) {
    // The blinking must stop before m_step changes, because Flash finds the buttons through
    // m_step. Otherwise button 21 would go on blinking after step 2.
    Flash(false);
    m_step = step;
    m_folded = false;
    Flash(true);
    const Step* found = Find(step);
    if (!found) return;
    // ShowLines draws nothing while m_seen is false, so the new step's area is checked first; its
    // height differs from step to step.
    m_seen = !m_game.ui.IsCovered(AreaOf(*found));
    ShowLines();
    m_game.ui.playSound(Notice);
}

void Guide::Stop() {
    // Flash needs the old step, so this comes before the reset.
    Flash(false);
    m_step.reset();
    m_game.screenTexts.Remove(0);
}

void Guide::Finish() {
    Stop();
    for (int line = 0; line < 2; ++line) m_game.world.Tell(Done + line, NoticeColour::Green);
    m_game.ui.playSound(Notice);
}

void Guide::Flash(bool on) {
    if (const Step* step = Find(m_step))
        for (const int button : step->flashing) m_game.ui.table.set_button_flash(button, on);
}

void Guide::Hear(Deed deed) {
    const Step* step = Find(m_step);
    // Unused ways have the deed None and lead to Over, so None must never be looked up: it would
    // finish the guide.
    if (!step || deed == Deed::None) return;
    // A deed for which the step doesn't wait is ignored. In step 5, IsStrong leads straight to
    // step 8 and skips the lessons in 6 and 7.
    const auto way = std::ranges::find(step->ways, deed, &Step::Way::deed);
    if (way == step->ways.end()) return;
    if (way->to == Over)
        Finish();
    else
        Begin(way->to);
}

// The next Escape shows the lines again. After the last lesson Escape ends the guide.
bool Guide::PressEscape() {
    // Newcomer leads from step 13, the last in the table, when the quest's number is 4, the first
    // above this limit.
    constexpr std::uint32_t lastLesson = 3;
    if (!runs() || m_escapeTaken) return false;
    const auto& open = m_game.quests.open();
    if (std::ranges::any_of(open, [](const QuestSteps::Step& step) {
            return step.quest == QuestSteps::Newcomer && step.number > lastLesson;
        })) {
        Finish();
        return true;
    }
    m_folded = !m_folded;
    ShowLines();
    return true;
}

void Guide::Update() {
    if (!runs()) return;
    constexpr int strong = 55, skilled = 11;
    const auto& own = m_game.world.own;
    // Strength and level are reported again at each update, so a hero who is strong enough before
    // step 5 begins still moves on from it.
    if (const int strength = own.stats[0]; strength >= strong) Hear(Deed::IsStrong);
    if (own.level >= skilled) Hear(Deed::IsSkilled);
    auto& ui = m_game.ui;
    m_escapeTaken = ui.windows.ButtonOf(Key::Escape) != nullptr;
    // The step is looked up after the deeds, since they may have begun another one.
    const Step* step = Find(m_step);
    if (step && std::exchange(m_seen, !ui.IsCovered(AreaOf(*step))) != m_seen) ShowLines();
}

void Guide::ShowLines() {
    auto& texts = m_game.screenTexts;
    // The old lines go first, because the next step may have fewer: step 3 has six and step 4 has
    // two.
    texts.Remove(0);
    const Step* step = Find(m_step);
    if (!step || m_folded || !m_seen) return;
    constexpr int urgent = 9;
    const bool strong = step->number == urgent;
    const Colour title{130, 80, 30, static_cast<std::uint8_t>(strong ? 220 : 172)};
    const Colour lines{0, 90, 40, static_cast<std::uint8_t>(strong ? 200 : 128)};
    const auto line = [&](int key, Rect area, Colour box, int text) {
        texts.set_screen_text({key, area, White, m_game.ui.texts.GetGameText(Words, text), box});
    };
    line(1, Rect::at({Left, 2}, {Width, 20}), title, Title);
    // Key 1 belongs to the title, so the lines start with key 2. Step 3 shows texts 16 to 21, with
    // tops from 28 to 123.
    for (int i = 0; i < step->count; ++i)
        line(i + 2, Rect::at({Left, Top + LineHeight * i}, {Width, LineHeight}), lines, step->text + i);
}
