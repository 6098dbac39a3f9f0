/*
 * Turns the server's data for the member's grade into a list of benefits and puts each one into
 * words. Benefits() starts from the values of the member's own grade, then lets an upgrade replace
 * a value with that of the grade in its row. Title and Description look up a text by kind, and
 * Fill inserts what the kind's row in Kinds asks for. The rows of Kinds must therefore keep the
 * order of BenefitKind.
 */
#include "Premium/Benefits.h"

#include "Support/At.h"
#include "Support/Format.h"

namespace {

// Groups of texts.
enum : int { Titles = 489, Places = 490, Descriptions = 492, Bonuses = 493, Grades = 494 };

using namespace BenefitKind;

// The values that are inserted into a benefit's texts.
enum class Blank { None, Value, Place, GradeName, BonusAndValue };
struct KindRow {
    Blank title = Blank::None, description = Blank::None;
};
constexpr KindRow Kinds[Count] = {
    {Blank::Value, Blank::Value},        // blessings at a time
    {Blank::Value, Blank::Value},        // saved points
    {Blank::None, Blank::BonusAndValue}, // experience
    {Blank::None, Blank::GradeName},     // the members' market
    {},                                  // a free stall on the market
    {},                                  // no loss after a death
    {Blank::Value, Blank::Value},        // hours of automatic hunting
    {Blank::Value, Blank::Value},        // food
    {Blank::Place},                      // rings that the hero can make
    {Blank::Place},                      // zones in which the hero can hunt
    {},                                  // jewels that the hero can make
};

struct Upgrade {
    int kind, grade;
};
// The position in this table is the position in Membership::upgrades. Where a kind has two rows,
// grade 2 comes before grade 1, because the last row that applies wins in Benefits().
constexpr Upgrade UpgradeRows[Upgrades] = {
    {Experience, 2}, {Experience, 1}, {Food, 1},        {ChosenBlessings, 2}, {ChosenBlessings, 1},
    {Ring, 2},       {Ring, 1},       {JewelMaking, 1}, {Dungeon, 2},         {Dungeon, 1}};

std::string Fill(const TextDeal& texts, const std::string& pattern, Blank blank, const Benefit& benefit,
                 int ownGrade) {
    const auto name = [&texts](int group, std::uint32_t number) {
        return texts.GetGameText(group, static_cast<int>(number) - 1); // the texts are numbered from 1
    };
    switch (blank) {
    case Blank::Value:
        return Sprintf(pattern, benefit.value);
    case Blank::Place:
        // Number 3 takes the text at index 2; number 0 stands for no place and leaves the blank
        // empty.
        return Sprintf(pattern, benefit.value == 0 ? "" : name(Places, benefit.value));
    case Blank::GradeName:
        return Sprintf(pattern, name(Grades, static_cast<std::uint32_t>(ownGrade)));
    case Blank::BonusAndValue:
        return Sprintf(pattern, name(Bonuses, static_cast<std::uint32_t>(benefit.grade)), benefit.value);
    case Blank::None:
        break;
    }
    return pattern;
}

} // namespace

std::string Benefit::Title(const TextDeal& texts) const {
    // PremiumMenefitDetailUI cuts off exactly two characters, so both codes must keep that length.
    return (upgraded ? "$5" : "$1") +
           Fill(texts, texts.GetGameText(Titles, kind), Kinds[kind].title, *this, grade);
}

std::string Benefit::Description(const TextDeal& texts, int ownGrade) const {
    return Fill(texts, texts.GetGameText(Descriptions, kind), Kinds[kind].description, *this, ownGrade);
}

const GradeData* Membership::DataOf(int of) const {
    // Grade 0 would give the index -1 below.
    if (!IsGrade(of)) return nullptr;
    const auto& data = At(grades, of - 1);
    return data ? &*data : nullptr;
}

std::vector<Benefit> Membership::Benefits() const {
    const GradeData* own = DataOf(grade);
    if (!own) return {};
    std::vector<Benefit> all;
    for (int kind = 0; kind < Count; ++kind) {
        const auto place = static_cast<std::size_t>(kind);
        // The 0 is only a placeholder for a kind that the own grade lacks; the check at the end of
        // the loop drops it unless an upgrade applies.
        Benefit benefit{kind, grade, own->benefits[place].value_or(0)};
        for (std::size_t i = 0; i < upgrades.size(); ++i) {
            if (!upgrades[i] || UpgradeRows[i].kind != kind) continue;
            benefit.upgraded = true;
            benefit.grade = UpgradeRows[i].grade;
            // While the data of the better grade is absent, the value found so far stays.
            if (const GradeData* better = DataOf(benefit.grade))
                benefit.value = better->benefits[place].value_or(benefit.value);
        }
        if (own->benefits[place] || benefit.upgraded) all.push_back(benefit);
    }
    return all;
}
