/*
 * Lists the learned skills in scrolling rows and shows the details of the one last clicked. The
 * callbacks keep no copies of skills: they turn a row into a skill number with SkillOf and look it
 * up in the book. The number in m_chosen links the two halves, since a click sets it and the
 * details read it through chosen(). Each drawing gives the scroll model the present length of the
 * list.
 */
#include "Skills/SkillInfoInterface.h"

#include "Interface/TextLines.h"
#include "Interface/Ui.h"
#include "Skills/Skills.h"

namespace {

// Eight rows of 34 pixels take 272, so the list ends at 44 + 272 = 316, above the details at 336.
constexpr int Rows = 8, RowStep = 34;
constexpr Point ListAt{10, 44}, DetailsAt{16, 336};

} // namespace

SkillInfoInterface::SkillInfoInterface(Ui& ui, Skills& skills)
    : window{ui,
             {.id = Id,
              .images = {{"SkillInfoInterface", "data\\inter\\SkillInfoInterface.dat"}},
              .background = {"SkillInfoInterface"},
              .at = {340, 0},
              .size = {230, 460}}},
      m_skills{skills}, m_lines{.visible = Rows} {
    AddList();
    AddDetails();
}

void SkillInfoInterface::AddList() {
    // Level and grade count from zero in the book but from one on the screen, so level 0 shows as
    // 1. A row without a learned skill gives an empty text.
    const auto number = [this](int LearnedSkill::*value, int first) {
        return [this, value, first](int row) {
            const auto* learned = m_skills.book().Find(SkillOf(row));
            return learned ? std::to_string(learned->*value + first) : std::string{};
        };
    };
    const auto name = [this](int row) {
        const auto* learned = m_skills.book().Find(SkillOf(row));
        return learned ? learned->name : std::string{};
    };
    Scroll(m_lines, {{"Up", "Down", "Thumb"}, {210, 44}, {210, 304}});
    List({.scroll = m_lines,
          .at = ListAt,
          .step = RowStep,
          .columns = {{name, {36, 10}},
                      {number(&LearnedSkill::level, 1), {122, 10}, Align::Centre},
                      {number(&LearnedSkill::grade, 1), {142, 10}, Align::Centre},
                      {number(&LearnedSkill::percent, 0), {170, 10}, Align::Right},
                      {[this](int row) { return SetsOf(SkillOf(row)); }, {185, 10}, Align::Centre, "$6"}},
          .row = {196, RowStep - 2},
          .chosen = [this](int row) { return SkillOf(row) == m_chosen; },
          .onClick = [this](int row) { m_chosen = SkillOf(row); },
          .onDrop = [this](const Carried& what) { m_skills.Lay(what, Skills::Listed); }});
    Slots(m_skills.SlotsOf(Skills::Listed, {.at = ListAt + Point{2, 2},
                                            .onClick = [this](int row) { m_chosen = SkillOf(row); },
                                            .scroll = &m_lines,
                                            .options = {.count = Rows, .step = {0, RowStep}, .columns = 1}}));
}

void SkillInfoInterface::AddDetails() {
    // The callbacks for the values and the description dereference chosen() without a check, so
    // they need this condition: chosen() is null before the first click and after the skill is
    // forgotten.
    const RowOptions known{.when = [this] { return chosen() != nullptr; }};
    const auto value = [this](int LearnedSkill::*of) {
        return [this, of] { return std::to_string(chosen()->*of); };
    };
    Texts({{[this] { return Description(); }, DetailsAt, Align::Left, "", known},
           {value(&LearnedSkill::mana), {76, 404}, Align::Right, "$6", known},
           {value(&LearnedSkill::range), {76, 422}, Align::Right, "$6", known}});
    Buttons({{"Delete",
              {128, 410},
              {"CommonUIBtn", 10, {0, 1, 2, 3}},
              [this] { m_skills.AskToForget(m_chosen); },
              known}});
    Texts({{[text = FromUtf8("遗忘")] { return text; }, {171, 416}, Align::Centre, "", known}});
}

int SkillInfoInterface::SkillOf(int row) const {
    const auto& listed = m_skills.listed();
    return row >= 0 && row < std::ssize(listed) ? At(listed, row) : 0;
}

// A skill in the first and third set gives "13". A skill found twice in one set still adds that
// set's number once.
std::string SkillInfoInterface::SetsOf(int skill) const {
    std::string numbers;
    for (int set = 0; set < SkillBook::Sets; ++set)
        if (std::ranges::count(At(m_skills.book().sets, set), skill) > 0) numbers += std::to_string(set + 1);
    return numbers;
}

// Looked up anew at each call, because SkillBook::Forget erases the entry and a kept pointer would
// dangle.
const LearnedSkill* SkillInfoInterface::chosen() const { return m_skills.book().Find(m_chosen); }

std::string SkillInfoInterface::Description() const {
    constexpr int width = 32; // columns of text
    const std::string text = m_skills.TextOf(m_chosen);
    std::string lines = "$6" + chosen()->name + "$0";
    // BreakLines gives the start and end of each line, while substr takes a length.
    for (const auto& [first, last] : BreakLines(text, width))
        lines += "\n" + text.substr(first, last - first);
    return lines;
}

void SkillInfoInterface::DrawContent(const Canvas&) {
    m_lines.SetCount(static_cast<int>(m_skills.listed().size()));
}
