#pragma once
// A subject is all that the test world has for one feature of the client: its people, what can be read, heard and
// seen there, its tables and zones, and the server's side of the conversation. It is one file of the folder Subjects
// with one function that has the file's name. No list has to know it:
//
//     // Subjects/TeaHouse.cpp
//     Subject TeaHouse() {
//         return {.ground = Corner::Merchant,
//                 .people = {{.looks = {90, 90, Art::Dweller::Lady, "茶娘"},
//                             .greeting = "喝杯茶吧。",
//                             .errands = {{1, "来一杯", Pour}}}},
//                 .texts = {{900, {"茶馆", "每天都有好茶。"}}},
//                 .pictures = {{"data\\inter\\TeaHouse.dat", TeaList}},
//                 .serve = Serve};
//     }

#include "TestWorld/Corners.h"
#include "TestWorld/Messages.h"
#include "TestWorld/Servers/Fights.h"
#include "TestWorld/Servers/Locals.h"
#include "TestWorld/Servers/Wallet.h"
#include "TestWorld/Sounds.h"
#include "TestWorld/Tables.h"
#include "TestWorld/WritePictures.h"
#include "TestWorld/Zones.h"

// A row of somebody's menu that the server answers for.
struct Errand {
    std::uint32_t code; // no other row of the menu has it; some codes make the client open a window by itself
    std::string_view text;
    void (*run)(Game&, Player&);
};

// Who strolls about goes home again.
struct Stroll {
    int reach = 0; // cells from home
    int rest = 0;  // seconds between two walks, about
    int life = 0;  // seconds until he dies and somebody like him rises, about; 0: he stays
};

struct Person {
    Inhabitant looks;
    std::vector<Point> at = {{0, 0}}; // cells from the subject's ground; one like him stands on each
    std::optional<int> zone = {};     // another one than that ground's: its cells count from its corner
    const char* greeting = nullptr;   // to whoever comes near
    std::vector<std::string_view> services = {}; // rows that the client answers for, as it knows his picture
    std::vector<Errand> errands = {};
    void (*meet)(Game&, Player&) = nullptr; // before his menu opens
    std::vector<Counter> sells = {};        // the first one when he is asked, others by ShowGoods
    Stroll stroll = {};                     // nowhere, if nothing else is said
    std::optional<Nature> fights = {};
    bool onMap = false;              // the player's map shows where he is
    Art::Figure (*draw)() = nullptr; // for who looks like none of the dwellers
};

struct Subject {
    Spot ground = {}; // where its people stand; Corners.h has free room
    std::vector<Person> people = {};
    std::vector<Regular> players = {}; // whom the server plays itself
    std::vector<TextGroup> texts = {}; // of a group that is there already: the texts that it lacks
    std::string tables = {}; // sections of the designers' script: new ones, or more rows for old ones
    std::vector<PictureFile> pictures = {}; // and any other file that is made without a game's folder
    std::vector<ItemLook> items = {};       // how those look that its tables add
    std::vector<SoundNumbers> sounds = {};
    std::vector<TestZone> zones = {};
    std::vector<TestWay> ways = {};
    std::vector<TestArea> areas = {};
    void (*write)(const DataFolder&) = nullptr; // more files: those with masked texts, for example
    void (*serve)(Game&) = nullptr;             // hangs in the server's answers, as in Servers/Game.h

    std::string_view edition = {}; // changes with the subject's file: then its pictures are drawn anew
};

const std::vector<Subject>& AllSubjects();
const Person* FindPerson(int inhabitant); // null for those whom no subject has brought

// The test world's own things of one kind, and those that the subjects add.
template <typename Thing>
std::vector<Thing> WithSubjects(const auto& own, std::vector<Thing> Subject::*theirs) {
    std::vector<Thing> all{std::begin(own), std::end(own)};
    for (const Subject& subject : AllSubjects())
        all.insert(all.end(), (subject.*theirs).begin(), (subject.*theirs).end());
    return all;
}
