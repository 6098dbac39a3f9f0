#pragma once
// A subject is everything that the test world has for one feature of the client: people, texts, sounds,
// pictures, tables, zones, and the server's part of the conversation. It is one file in the folder Subjects,
// with one function of the same name. It needn't be added to any list:
//
//     // Subjects/TeaHouse.cpp
//     Subject TeaHouse() {
//         return {.ground = Corner::Merchant,
//                 .people = {{.looks = {1100, 1100, Art::Dweller::Lady, "茶娘"},
//                             .at = {{0, 6}},
//                             .greeting = "喝杯茶吧。",
//                             .errands = {{1, "来一杯", Pour}}}},
//                 .texts = {{900, {"茶馆", "每天都有好茶。"}}},
//                 .pictures = {{"data\\inter\\TeaHouse.dat", TeaList}},
//                 .serve = Serve};
//     }
//
// A person's numbers, 1100 here, are free from 1100 to 1159. With others the client may offer something by itself.

#include "TestWorld/Corners.h"
#include "TestWorld/Messages.h"
#include "TestWorld/Servers/Fights.h"
#include "TestWorld/Servers/Locals.h"
#include "TestWorld/Servers/Wallet.h"
#include "TestWorld/Sounds.h"
#include "TestWorld/Tables.h"
#include "TestWorld/WritePictures.h"
#include "TestWorld/Zones.h"

// A row in a person's menu that the server handles.
struct Errand {
    std::uint32_t code; // unique within the menu; some codes make the client open a window by itself
    std::string_view text;
    void (*run)(Game&, Player&);
};

// How a person walks around and returns home.
struct Stroll {
    int reach = 0; // largest distance from home, in cells
    int rest = 0;  // average seconds between two walks
    int life = 0;  // average seconds until the person dies and appears again; 0: never
};

struct Person {
    Inhabitant looks;
    // Positions relative to the subject's ground; there is one such person at each.
    std::vector<Point> at = {{0, 0}};
    // If it isn't the zone of `ground`, the positions are relative to the zone's corner.
    std::optional<int> zone = {};
    const char* greeting = nullptr; // for players who come near
    const char* saying = nullptr;   // for players who click on the person
    // Rows that the client itself handles, depending on the person's picture.
    std::vector<std::string_view> services = {};
    std::vector<Errand> errands = {};
    void (*meet)(Game&, Player&) = nullptr; // called before the person's menu opens
    std::vector<Counter> sells = {};        // the first shop opens from the menu, others with ShowGoods
    Stroll stroll = {};                     // by default the person stays in one place
    std::optional<Nature> fights = {};
    bool onMap = false;              // the player's map shows the person
    Art::Figure (*draw)() = nullptr; // for a person who looks like none of the dwellers
};

struct Subject {
    Spot ground = {}; // where the subject's people stand; Corners.h lists free places
    std::vector<Person> people = {};
    std::vector<Regular> players = {}; // players that the server controls
    std::vector<TextGroup> texts = {}; // for an existing group: only texts that it doesn't have yet
    std::string tables = {}; // sections of the designers' script: new ones, or more rows for existing ones
    std::vector<PictureFile> pictures = {}; // and other files that can be made without a game folder
    std::vector<ItemLook> items = {};       // the pictures of items that `tables` adds
    std::vector<SoundNumbers> sounds = {};
    std::vector<TestZone> zones = {};
    std::vector<TestWay> ways = {};
    std::vector<TestArea> areas = {};
    void (*write)(const DataFolder&) = nullptr; // for other files, such as those with masked texts
    void (*serve)(Game&) = nullptr;             // registers the server's answers, as in Servers/Game.h

    std::string_view edition = {}; // changes with the subject's file, so that its pictures are drawn again
};

const std::vector<Subject>& AllSubjects();
const Person* FindPerson(int inhabitant); // null when the inhabitant doesn't belong to a subject

// The test world's own entries of one kind, together with those of the subjects.
template <typename Thing>
std::vector<Thing> WithSubjects(const auto& own, std::vector<Thing> Subject::*theirs) {
    std::vector<Thing> all{std::begin(own), std::end(own)};
    for (const Subject& subject : AllSubjects())
        all.insert(all.end(), (subject.*theirs).begin(), (subject.*theirs).end());
    return all;
}
