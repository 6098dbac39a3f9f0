/*
 * One window serves two tasks, told apart by the mode in which it opens: founding a room with a
 * message and a choice of secrecy, or asking to be matched with others. Both share the list of
 * today's dungeons and the difficulty. The choice is kept as a dungeon's number, and the picture,
 * the mark in the list and the details all follow from it. OnOpen resets the choices, and Dungeons
 * receives them when the player confirms.
 */
#include "Dungeons/CInstDungeonUIAuto.h"

#include "Dungeons/DungeonFields.h"
#include "Dungeons/DungeonLook.h"
#include "Support/At.h"

using DungeonLook::Faces, DungeonLook::Picture, DungeonLook::WideButton;

namespace {

constexpr TextId WriteMessage{522, 24}, Difficulties{522, 16}, MostPlayers{522, 25}, CreateText{522, 28},
    FindOthers{522, 31}, Back{522, 29}, OpenToday{522, 39}, DayNames{451, 28}, ShortDayNames{522, 46},
    OpenOn{522, 43}, Needed{522, 44}, Forbidden{522, 45}, OpenToAll{522, 26}, OnlyInvited{522, 27},
    Looking{522, 30}, NobodyYet{522, 33};

constexpr int MessageBox = 59;

} // namespace

CInstDungeonUIAuto::CInstDungeonUIAuto(Ui& ui, Dungeons& dungeons)
    : window{ui, DungeonLook::Window(Id, 1)}, m_dungeons{dungeons} {
    const auto back = [this] { m_dungeons.BackToList(); };
    Pictures({
        {Picture(33), {0, 0}, {.modes = {Match}}},
        {[this] {
             // Dungeons are numbered from 1 and their pictures from 0, so dungeon 3 has picture 2.
             // The condition below keeps the 0 that stands for no choice from asking for picture
             // -1.
             return PictureId{DungeonLook::Pictures, 1, m_chosen - 1};
         },
         {20, 57},
         {.when = [this] { return m_chosen > 0; }}},
    });
    Buttons({
        {"close3", TopRight(0, 0), CloseButton, back, {.key = Key::Escape}},
        {"create", {221, 265}, WideButton, [this] { Found(); }, {.modes = {Create}}},
        {"find",
         {221, 265},
         WideButton,
         [this] { m_dungeons.LetMatch(m_chosen, m_difficulty); },
         {.modes = {Match}}},
        {"exit", {332, 265}, WideButton, back},
    });
    // The box exists in Create mode alone, and its callback founds the room just as the "create"
    // button does.
    Edits({{MessageBox, Rect::at({113, 23}, {250, 14}), [this](EditBox&) { Found(); }, {}, {Create}}});
    AddDungeons();
    AddChoices();
    AddTexts();
}

void CInstDungeonUIAuto::AddDungeons() {
    // The mark compares numbers and not lines, so it moves with its dungeon when the list is
    // scrolled and vanishes when the dungeon is out of view.
    const RowOptions rows{
        .count = Rows,
        .step = {0, 25},
        .when = [this](int row) { return DungeonAt(row) != nullptr; },
        .checked = [this](int row) { return DungeonAt(row) && DungeonAt(row)->number == m_chosen; }};
    Buttons({{"RoomBtn%d",
              {289, 78},
              Faces(8, 10, 9),
              [this](int row) {
                  if (const Dungeon* dungeon = DungeonAt(row)) m_chosen = dungeon->number;
              },
              rows}});
    Texts({{[this](int row) {
                return DungeonAt(row) ? DungeonName(ui().texts, DungeonAt(row)->number) : std::string{};
            },
            {301, 85},
            Align::Left,
            "",
            rows}});
    Scroll(m_list, {{"up", "down", "bar"}, {429, 78}, {429, 193}});
}

void CInstDungeonUIAuto::AddChoices() {
    // "open" and "Secret" lie on the same spot, and m_secret decides which of them is there.
    // Either one flips the value, which puts the other in its place.
    const auto secret = [this](bool yes) {
        return RowOptions{.modes = {Create}, .when = [this, yes] { return m_secret == yes; }};
    };
    const auto turn = [this] { m_secret = !m_secret; };
    // The difficulty buttons are counted from 1, so they store 1 or 2, the same numbers that the
    // texts and Dungeons receive.
    Buttons({
        {"open", {370, 231}, Faces(17, 19, 21), turn, secret(false)},
        {"Secret", {370, 231}, Faces(20, 22, 18), turn, secret(true)},
        {"diff%d",
         {78, 172},
         Faces(6, 6, 7),
         [this](int difficulty) { m_difficulty = difficulty; },
         {.count = 2,
          .step = {68, 0},
          .first = 1,
          .checked = [this](int difficulty) { return m_difficulty == difficulty; }}},
    });
}

void CInstDungeonUIAuto::AddTexts() {
    // Texts of both modes may share a place, such as CreateText and FindOthers, because their
    // modes never apply together.
    const RowOptions creating{.modes = {Create}}, matching{.modes = {Match}};
    Texts({
        {WriteMessage, {25, 24}, Align::Left, "", creating},
        {Difficulties, {101, 179}, Align::Left, "", {.count = 2, .step = {69, 0}}},
        {[this] { return chosen() ? GradesOf(ui().texts, *chosen(), m_difficulty) : std::string{}; },
         {32, 232}},
        {[this] { return Text(MostPlayers, chosen() ? chosen()->most : 0); }, {32, 247}},
        {[this] { return Conditions(); }, {32, 262}, Align::Left, "", {.line = 15}},
        {[this] { return Text(m_secret ? OnlyInvited : OpenToAll); }, {293, 237}, Align::Left, "", creating},
        {[this] { return Text(m_dungeons.match() == Dungeons::Match::Asked ? Looking : NobodyYet); },
         {256, 237},
         Align::Left,
         "",
         {.modes = {Match}, .when = [this] { return m_dungeons.match() != Dungeons::Match::None; }}},
        {CreateText, {256, 276}, Align::Left, "", creating},
        {FindOthers, {256, 276}, Align::Left, "", matching},
        {Back, {369, 276}},
        {OpenToday, {339, 59}},
    });
}

// The days on which the dungeon is open, and the items that are needed or forbidden.
std::string CInstDungeonUIAuto::Conditions() const {
    const Dungeon* dungeon = chosen();
    // Nothing is chosen when no dungeon is open today, and the text is then empty.
    if (!dungeon) return {};
    std::vector<std::string> lines;
    const auto days = std::ranges::count(dungeon->days, true);
    // A dungeon that is open on all seven days needs no line about them, and one with no day
    // marked gets none either.
    if (days > 0 && days < 7) {
        // One or two days are written out, while three or more use the short names to save room.
        // Both groups of names follow the order of `days`, so day 3 has the text three after the
        // first.
        constexpr int few = 2;
        std::vector<std::string> names;
        for (int day = 0; day < 7; ++day)
            if (At(dungeon->days, day))
                names.push_back(days <= few ? Text(DayNames + day) : Text(ShortDayNames + day));
        lines.push_back(Text(OpenOn, JoinStrings(names, ", ")));
    }
    if (!dungeon->needed.empty()) lines.push_back(Text(Needed, dungeon->needed));
    if (!dungeon->forbidden.empty()) lines.push_back(Text(Forbidden, dungeon->forbidden));
    // Lines are added just for conditions that exist, so joining them here leaves no gaps.
    return JoinStrings(lines, "\n");
}

void CInstDungeonUIAuto::OnOpen(int mode) {
    m_list.MoveTo(0);
    m_difficulty = 1;
    m_secret = false;
    const auto today = m_dungeons.Today();
    // The first dungeon of today is chosen beforehand; 0 means that there is none.
    m_chosen = today.empty() ? 0 : today.front()->number;
    // The steps below deal with the message box, which isn't there in Match mode.
    if (mode != Create) return;
    ui().edits[MessageBox].data.maxBytes = DungeonFields::LongestMessage;
    ui().edits.focus_edit(MessageBox);
}

void CInstDungeonUIAuto::DrawContent(const Canvas&) {
    // Keeps the scroll range in step with the list that DungeonAt reads.
    m_list.SetCount(static_cast<int>(m_dungeons.Today().size()));
}

const Dungeon* CInstDungeonUIAuto::DungeonAt(int row) const {
    const auto today = m_dungeons.Today();
    const auto place = static_cast<std::size_t>(m_list.first + row);
    return place < today.size() ? today[place] : nullptr;
}

void CInstDungeonUIAuto::Found() {
    // The message is read from the box at this moment; until then no copy of it is kept in the
    // window.
    m_dungeons.Found({.dungeon = m_chosen,
                      .difficulty = m_difficulty,
                      .secret = m_secret,
                      .message = ui().edits[MessageBox].text()});
}
