/*
 * Lays out the garden window once, in the constructor; later changes come from conditions and text
 * functions that read the garden and m_chosen. While showsRooms() is false the introduction is
 * visible, and after the answer to the RoomView button the grid of rooms takes its place. A click
 * on a room sets m_chosen, which brings up the details. Closing calls Leave on the garden, so the
 * next opening starts with the introduction again.
 */
#include "SecretGarden/CSecretGardenUI.h"

#include "SecretGarden/CSecretGarden.h"

namespace {

constexpr std::string_view Sheet = "SecretGardenUI";
constexpr int Words = 488, Ranks = 434; // groups of texts
constexpr TextId GardenTitle{Words, 0}, LevelWord{Words, 31}, PeopleWord{Words, 32};

} // namespace

CSecretGardenUI::CSecretGardenUI(Ui& ui, CSecretGarden& garden)
    : window{ui,
             {.id = Id,
              .images = {{std::string{Sheet}, "data\\inter\\SecretGarden.dat"}},
              .background = {Sheet, 0, 6},
              .titleBar = {.height = 24, .rightMargin = 24, .eased = true, .slideFrom = -20}}},
      m_garden{garden} {
    constexpr int keeper = 24, line = 18;
    Pictures({{{Sheet, 0, 5}, {0, 0}, {.when = [&garden] { return garden.showsRooms(); }}},
              {{"quest", 0, keeper}, {17, 30}}});
    Buttons({{"Exit", TopRight(-2, 3), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
             {"RoomView", {130, 24}, {Sheet, 0, {2, 2, 7, 2}}, [&garden] { garden.SendRoomRequest(); }},
             {"Cancel", {220, 409}, CancelButton, [this] { Hide(); }}});
    Texts({{GardenTitle, {181, 44}, Align::Centre}});
    struct Explanation {
        int garden, first, count;
    };
    // Garden 0 has nine lines from text 2 on, garden 1 seven lines from text 15 on.
    for (const auto& [which, first, count] : {Explanation{0, 2, 9}, Explanation{1, 15, 7}})
        Texts({{TextId{Words, first},
                {39, 114},
                Align::Left,
                "",
                {.count = count, .step = {0, line}, .when = [&garden, number = which] {
                     return !garden.showsRooms() && garden.garden() == number;
                 }}}});
    AddRooms();
    AddChosen();
}

// Text 28 names garden 0, text 29 garden 1.
std::string CSecretGardenUI::GardenName() const { return Text(Words, 28 + m_garden.garden()); }

void CSecretGardenUI::AddRooms() {
    constexpr Point first{44, 150}, step{48, 32};
    constexpr int columns = 5, half = 6; // `half` is half the height of a line
    const Size door = m_ui.Picture({Sheet, 0, 3}).size;
    // The number and the button of a room share these options, so they keep to the same grid of
    // five columns and vanish together beyond the rooms received.
    const RowOptions rooms{
        .count = CSecretGarden::MostRooms, .step = step, .columns = columns, .when = [this](int room) {
            return room < static_cast<int>(m_garden.rooms().size());
        }};
    Texts({{[this] { return Text(Words, 27, GardenName()); },
            {141, 107},
            Align::Centre,
            "",
            {.when = [this] { return m_garden.showsRooms(); }}},
           {[this](int room) { return Text(Words, 30, room + 1); }, first, Align::Centre, "", rooms}});
    // Centres the door picture on the room number: half its width to the left, and up by half its
    // height less the 6 that lead to the middle of the line.
    Buttons({{"RoomInfo%d",
              first + Point{-door.width / 2, half - door.height / 2},
              {Sheet, 0, {3, 3, 8, 3}},
              [this](int room) { m_chosen = static_cast<std::size_t>(room); },
              rooms}});
}

void CSecretGardenUI::AddChosen() {
    // The details need this condition: m_chosen may be empty, or lie past the end once the rooms
    // have changed.
    const RowOptions known{.when = [this] { return m_chosen && *m_chosen < m_garden.rooms().size(); }};
    for (const Point name : {Point{29, 307}, Point{29, 341}}) Pictures({{{Sheet, 0, 1}, name, known}});
    for (const Point value : {Point{29, 268}, Point{103, 307}, Point{103, 341}})
        Pictures({{{Sheet, 0, 4}, value, known}});
    // Dereferences m_chosen unchecked, so it may only serve entries that carry `known`.
    const auto room = [this] { return m_garden.rooms()[*m_chosen]; };
    Texts(
        {{[this] { return Text(Words, 34, GardenName(), *m_chosen + 1); }, {40, 273}, Align::Left, "", known},
         {LevelWord, {65, 312}, Align::Centre, "", known},
         {PeopleWord, {65, 345}, Align::Centre, "", known},
         {[this, room] { return Text(Ranks, room().level); }, {187, 312}, Align::Centre, "", known},
         {[this, room] { return Text(Words, 33, room().value); }, {187, 345}, Align::Centre, "", known}});
}

void CSecretGardenUI::OnClose() { m_garden.Leave(); }
