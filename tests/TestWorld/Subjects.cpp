// All subjects. A new one is declared here and gets a row in the list, with the ground on which its people stand. The
// game server refuses to start while two people who never walk have the same cell.

#include "TestWorld/Subject.h"
#include "TestWorld/Zones.h"

Subject Attendance();
Subject Callings();
Subject Workshop();

namespace {

constexpr int Village = 0, Glade = GladeZone;

constexpr struct {
    Subject (*make)();
    Spot ground = {};
} List[] = {
    {Attendance}, // has no people
    {Callings, {Village, {18, 44}}},
    {Workshop, {Glade, {12, 38}}},
};

} // namespace

const std::vector<Subject>& AllSubjects() {
    static const auto subjects = [] {
        std::vector<Subject> all;
        for (const auto& [make, ground] : List) {
            all.push_back(make());
            all.back().ground = ground;
        }
        return all;
    }();
    return subjects;
}

const Person* FindPerson(int inhabitant) {
    for (const Subject& subject : AllSubjects())
        for (const Person& person : subject.people)
            if (person.looks.number == inhabitant) return &person;
    return nullptr;
}
