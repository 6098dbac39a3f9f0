// Lists all subjects, one for each file in the folder Subjects. The build passes in their names and editions.

#include "TestWorld/Subject.h"

#define SUBJECT(name, hash) Subject name();
SUBJECTS
#undef SUBJECT

const std::vector<Subject>& AllSubjects() {
    static const auto subjects = [] {
        std::vector<Subject> all;
        const auto add = [&](Subject subject, std::string_view edition) {
            subject.edition = edition;
            for (TestZone& zone : subject.zones) zone.edition = edition;
            for (PictureFile& file : subject.pictures) file.edition = edition;
            all.push_back(std::move(subject));
        };
#define SUBJECT(name, hash) add(name(), #hash);
        SUBJECTS
#undef SUBJECT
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
