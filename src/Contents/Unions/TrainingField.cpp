/*
 * Draws the pages of the training halls from the state that Training holds. The constructor
 * registers the elements once and ties most of them to pages. Clicks call Training, which sends
 * the request, and the page changes only when Training receives the answer and shows the window
 * again. The texts read the drill, the hall state and the room through closures, so the window
 * keeps no copy of them.
 */
#include "Unions/TrainingField.h"

#include "Support/At.h"
#include "Unions/Training.h"

namespace {

constexpr TextId Explanation{344, 0};

constexpr int Exercises = 336, Halls = 346, Doors = 436, Abilities = 345; // groups of texts
constexpr TextId OpenWord{Halls, 0}, WholeDay{Halls, 1};
// These numbers must agree with Training::Page. Each hall has a list page (3, 5, 7) followed by
// its room page (4, 6, 8), so AnyHall includes the room pages too.
const std::vector<int> AnyHall{3, 4, 5, 6, 7, 8}, AnyRoom{4, 6, 8};

// Both pages of a hall give the same number through the integer division: pages 7 and 8 give 4 / 2
// and 5 / 2, both 2. It holds only from page Rooms on.
int HallOn(int page) { return (page - Training::Rooms) / 2; }

} // namespace

TrainingField::TrainingField(Ui& ui, Training& training)
    : window{ui, {.id = Id, .size = {286, 460}}}, m_training{training} {
    // A room page shows two of these pictures, 13 and 14, because it is in both lists.
    Pictures({{{"gamein", 1, 11}, {0, 0}, {.modes = {Training::Front}}},
              {{"gamein", 1, 12}, {0, 0}, {.modes = {Training::Exercise}}},
              {{"gamein", 1, 13}, {0, 0}, {.modes = AnyHall}},
              {{"gamein", 1, 14}, {241, 18}, {.modes = AnyRoom}}});
    GameButtons({{97, [this] { Hide(); }, {.key = Key::Escape}},
                 {98, [this] { m_training.AskForExercise(); }},
                 {99, [this] { m_training.AskForRooms(); }}});
    Texts({{Explanation,
            {30, 180},
            Align::Left,
            "",
            {.count = ui.texts.GetGameTextCount(Explanation.group) + 1,
             .step = {0, 20},
             .modes = {Training::Front}}}});
    AddExercise();
    AddHalls();
    AddRoom();
}

void TrainingField::AddExercise() {
    const std::vector<int> here{Training::Exercise};
    const RowOptions times{.count = 2, .step = {0, 26}, .modes = here};
    const RowOptions rows{
        .count = static_cast<int>(m_training.drill().rows.size()), .step = {0, 24}, .modes = here};
    // The explicit return type hands out a reference into the drill, so a row isn't copied for
    // each text.
    const auto row = [this](int number) -> const Training::Drill::Row& {
        return At(m_training.drill().rows, number);
    };
    GameButtons({{100, [this] { m_training.JoinExercise(); }, {.modes = here}},
                 {101, [this] { Hide(); }, {.modes = here}}});
    // The state picks a text from number 8 on. For the two times, the hours passed to text 10 are
    // 0 and 6 on the first line, 12 and 18 on the second.
    Texts({
        {[this] { return Text(Exercises, m_training.drill().state + 8); },
         {152, 107},
         Align::Centre,
         "",
         {.modes = here}},
        // There are two exercises a day.
        {[this](int time) { return Text(Exercises, 13, time + 1); }, {60, 148}, Align::Centre, "", times},
        {[this](int time) { return Text(Exercises, 10, 12 * time, 12 * time + 6); },
         {160, 148},
         Align::Centre,
         "",
         times},
        {[this, row](int number) { return Text(Exercises, 11, row(number).from, row(number).to); },
         {105, 274},
         Align::Centre,
         "",
         rows},
        {[this] {
             // The texts for abilities 0, 1 and 2 are not consecutive, hence the table. Another
             // value gives an empty text. The closure takes no row number, so all five rows show
             // the same ability.
             constexpr std::array names{5, 6, 12};
             const auto ability = static_cast<std::size_t>(m_training.drill().ability);
             return ability < names.size() ? Text(Exercises, names[ability]) : std::string{};
         },
         {178, 274},
         Align::Centre,
         "",
         rows},
        {[this, row](int number) {
             // Amounts from 10,000 on are shown in whole units of 10,000 and the rest is cut off:
             // 9,999 stays as it is, while 25,000 becomes 2 with text 7 behind it.
             constexpr std::uint32_t large = 10'000;
             const auto amount = row(number).amount;
             return amount < large ? std::to_string(amount)
                                   : std::to_string(amount / large) + Text(Exercises, 7);
         },
         {221, 274},
         Align::Centre,
         "",
         rows},
    });
}

void TrainingField::AddHalls() {
    const auto choose = [this](int door) { m_training.Choose(door + 1); };
    constexpr int all = Training::HallRooms;
    // Doors are numbered through all halls: the three groups of buttons begin at 0, 5 and 10, and
    // choose adds 1. The last hall has only 12 - 10 = 2 buttons. They work on the room pages too,
    // so another room can be chosen from there.
    GameButtons({{146, [this] { m_training.JoinRoom(); }, {.modes = AnyHall}},
                 {147, [this] { Hide(); }, {.modes = AnyHall}},
                 {148, choose, {.count = all, .modes = {3, 4}}},
                 {153, choose, {.count = all, .first = all, .modes = {5, 6}}},
                 {158, choose, {.count = Training::AllRooms - 2 * all, .first = 2 * all, .modes = {7, 8}}}});
    const RowOptions here{.modes = AnyHall};
    // The page is read at each call, so one row of labels serves all halls. On page 5 door 0 is
    // room 1 * 5 + 0 + 1 = 6.
    const auto room = [this](int door) { return HallOn(mode()) * Training::HallRooms + door + 1; };
    Texts({{[this] { return Text(Exercises, m_training.hallState() + 8); },
            {152, 107},
            Align::Centre,
            "",
            here},
           {OpenWord, {70, 148}, Align::Centre, "", here},
           {WholeDay, {115, 174}, Align::Centre, "", here},
           {[this, room](int door) { return Text(Doors, 0, room(door), Text(Doors, 1)); },
            {45, 212},
            Align::Centre,
            "",
            {.count = all, .step = {48, 0}, .modes = AnyHall, .when = [room](int door) {
                 // In the last hall doors 0 and 1 are rooms 11 and 12; doors 2 to 4 would be 13 to
                 // 15 and get no label.
                 return room(door) <= Training::AllRooms;
             }}}});
}

void TrainingField::AddRoom() {
    const RowOptions here{.modes = AnyRoom};
    // This refers to the room inside Training, not to a copy, so a later answer shows up without
    // building the texts again.
    const auto& room = m_training.room();
    Texts(
        {{[&room] { return "$4" + std::to_string(room.number) + "$0"; }, {66, 257}, Align::Centre, "", here},
         {[this, &room] { return Text(Abilities, room.ability); }, {178, 298}, Align::Centre, "", here},
         {[&room] { return std::to_string(room.members) + " / 10"; }, {178, 325}, Align::Centre, "", here},
         {[&room] { return format_comma_u64(room.fee); }, {178, 353}, Align::Centre, "", here}});
}
