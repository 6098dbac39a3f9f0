/*
 * Lets the player choose a set with tabs, fill its places, and choose a pair by clicking one of
 * its places. The choices aren't stored here: callbacks pass them to Skills, and the tabs and the
 * highlight read them back from the book. The list of skills is shown and hidden together with
 * this window.
 */
#include "Skills/SkillRegistration.h"

#include "Interface/Ui.h"
#include "Skills/Skills.h"

namespace {

constexpr Point Tabs{19, 44}, SetAt{33, 102}, PairsAt{106, 204};
constexpr Point PairStep{44, 52};

} // namespace

SkillRegistration::SkillRegistration(Ui& ui, Skills& skills)
    : window{ui,
             {.id = Id,
              .images = {{"SkillRegistration", "data\\inter\\SkillRegistration.dat"}},
              .background = {"SkillRegistration"},
              .at = {570, 0},
              .size = {230, 460}}},
      m_skills{skills} {
    // The tabs count from 1 but the book counts sets from 0, hence set - 1 in both callbacks.
    Buttons({
        {"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
        {"UseSkillSetAlt%d",
         Tabs,
         {"CommonUIBtn", 1, {0, 1, 2, 3}, {60, 24}},
         [&skills](int set) { skills.UseSet(set - 1); },
         {.count = SkillBook::Sets,
          .step = {66, 0},
          .first = 1,
          .checked = [&skills](int set) { return set - 1 == skills.book().set; }}},
    });
    Texts({{[](int set) { return std::to_string(set); },
            Tabs + Point{30, 6},
            Align::Centre,
            "$6",
            {.count = SkillBook::Sets, .step = {66, 0}, .first = 1}}});
    Slots(skills.SlotsOf(Skills::InSet, {.at = SetAt, .options = {.count = 3, .step = {68, 0}}}));
    // The places lie two to a pair, so places 4 and 5 both choose pair 2.
    const auto usePair = [&skills](int place) { skills.UsePair(place / 2); };
    auto pairs = skills.SlotsOf(
        Skills::InPairs, {.at = PairsAt,
                          .onClick = usePair,
                          .options = {.count = SkillBook::PairPlaces, .step = PairStep, .columns = 2}});
    // Empty places get the same action, so that a pair can be chosen before it is filled.
    pairs.onEmpty = usePair;
    Slots(std::move(pairs));
}

void SkillRegistration::OnOpen(int) {
    m_ui.windows.ShowWindow(1, WindowId::SkillInfoInterface);
    m_ui.windows.RaiseWindow(Id);
}

void SkillRegistration::OnClose() { m_ui.windows.ShowWindow(0, WindowId::SkillInfoInterface); }

void SkillRegistration::DrawContent(const Canvas& canvas) {
    const auto pair = m_skills.book().pair;
    // Pair 1 is marked from y = 204 + 52 - 8 = 248. The band is 44 high and the pairs are 52
    // apart, which leaves a gap of 8.
    if (pair)
        canvas.Fill(Rect::at(PairsAt + Point{-84, PairStep.y * *pair - 8}, {180, 44}), Argb(0x40FFC04A));
}
