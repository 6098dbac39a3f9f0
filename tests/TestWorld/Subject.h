#pragma once
// A subject is all that the test world has for one feature of the client: its people, what can be read and seen
// there, its tables, and the server's side of the conversation. It is one file of the folder Subjects;
// Callings.cpp there is a small one. Subjects.cpp lists them all and says where their people stand.

#include "TestWorld/Messages.h"
#include "TestWorld/Servers/Being.h"
#include "TestWorld/Tables.h"
#include "TestWorld/WritePictures.h"

class Game;
struct Player;

// A row of somebody's menu that the server answers for.
struct Errand {
    std::uint32_t code; // no other row of the menu has it; some codes make the client open a window by itself
    std::string_view text;
    void (*run)(Game&, Player&);
};

struct Person {
    Inhabitant looks;
    std::vector<Point> at = {{0, 0}}; // cells from the subject's ground; one like him stands on each
    const char* greeting = nullptr;
    std::vector<std::string_view> services = {}; // rows that the client answers for, as it knows his picture
    std::vector<Errand> errands = {};
    void (*meet)(Game&, Player&) = nullptr; // before his menu opens
};

struct SubjectPictures {
    std::string_view edition; // PICTURE_EDITION: when the subject's file changes they are drawn anew
    std::vector<PictureFile> files;
};

struct Subject {
    std::vector<Person> people = {};
    std::vector<TextGroup> texts = {};
    std::string tables = {}; // sections of the designers' script: new ones, or more rows for old ones
    SubjectPictures pictures = {};
    void (*serve)(Game&) = nullptr;

    Spot ground = {}; // from the list in Subjects.cpp
};

const std::vector<Subject>& AllSubjects();
const Person* FindPerson(int inhabitant); // null for those whom no subject has brought
