/*
 * Shows the room that Dungeons reports as the current one, with the controls that suit the mode:
 * member, leader or leader of an event. Pictures and texts ask Dungeons whenever they are drawn,
 * so a change to the room appears by itself, and the buttons only pass requests on. No state of
 * the room is kept here. The exception is what is typed into the two edit boxes, which is filled
 * in on opening and read when it is needed.
 */
#include "Dungeons/CInstDungeonUIRoom.h"

#include "Dungeons/DungeonFields.h"
#include "Dungeons/DungeonLook.h"
#include "Support/At.h"

using DungeonLook::Faces, DungeonLook::Picture, DungeonLook::WideButton;

namespace {

constexpr TextId PlayerName{522, 36}, InviteText{522, 21}, Leave{522, 22}, Begin{522, 23},
    Difficulties{522, 16}, SecondsLeft{522, 15}, MinutesLeft{522, 14}, Players{522, 11},
    EventPlayers{522, 55};

enum Box { MessageBox = 59, NameBox = 60 };
constexpr int Ranks = 434; // a group of texts

} // namespace

CInstDungeonUIRoom::CInstDungeonUIRoom(Ui& ui, Dungeons& dungeons)
    : window{ui, DungeonLook::Window(Id, 2)}, m_dungeons{dungeons} {
    AddPictures();
    AddButtons();
    AddTexts();
    AddMembers();
    // The message box has no callback, since its text is read when "AD" is pressed. The name box
    // invites in the same way as its button.
    Edits({{MessageBox, Rect::at({187, 39}, {250, 14}), {}, {}, {Leader, EventLeader}},
           {NameBox, Rect::at({92, 291}, {80, 14}), [this](EditBox&) { Invite(); }, {}, {Leader}}});
}

void CInstDungeonUIRoom::AddPictures() {
    Pictures({
        {[this] {
             // Pictures are counted from 0 and dungeons from 1. While the dungeon is 0 the
             // condition below hides the picture, so -1 is never asked for.
             return PictureId{DungeonLook::Pictures, 1, m_dungeons.room().dungeon - 1};
         },
         {25, 96},
         {.when = [this] { return m_dungeons.room().dungeon > 0; }}},
        {[this] { return Picture(m_dungeons.room().secret ? 21 : 18); }, {474, 34}, {.modes = {Member}}},
        {Picture(23), {299, 105}},
        {Picture(3), {82, 285}, {.modes = {Member, Leader}}},
        {[this](int difficulty) { return Picture(m_dungeons.room().difficulty == difficulty ? 7 : 6); },
         {88, 212},
         {.count = 2, .step = {68, 0}, .first = 1}},
    });
}

void CInstDungeonUIRoom::AddButtons() {
    // Both kinds of leader see the button for the room's present state, but in EventLeader mode it
    // can't be pressed. A press asks Dungeons for the opposite state, and the other button takes
    // over the place once the room itself has changed.
    const auto secret = [this](bool yes) {
        return RowOptions{.modes = {Leader, EventLeader},
                          .when = [this, yes] { return m_dungeons.room().secret == yes; },
                          .enabled = [this] { return mode() == Leader; }};
    };
    // The close button merely hides the window. Leaving the room is a separate request, made by
    // "Out".
    Buttons({
        {"close2", TopRight(0, 0), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
        {"AD",
         {427, 34},
         {DungeonLook::Pictures, 0, {29, 31, 30, -1}}, // when disabled, the remaining seconds are drawn here
         [this] { m_dungeons.Call(ui().edits[MessageBox].text()); },
         {.enabled = [this] { return m_dungeons.mayCall(); }}},
        {"invite", {196, 285}, Faces(14, 16, 15), [this] { Invite(); }, {.modes = {Member, Leader}}},
        {"Out", {334, 285}, Faces(14, 16, 15), [this] { m_dungeons.AskToLeave(); }},
        {"Start", {407, 280}, WideButton, [this] { m_dungeons.Start(); }},
        {"Open", {474, 34}, Faces(17, 19, 21), [this] { m_dungeons.MakeSecret(true); }, secret(false)},
        {"Secret", {474, 34}, Faces(20, 22, 18), [this] { m_dungeons.MakeSecret(false); }, secret(true)},
    });
}

void CInstDungeonUIRoom::AddTexts() {
    // A reference and not a copy, because the callbacks that capture it are called long after this
    // method has returned.
    const auto& texts = ui().texts;
    const RowOptions inviting{.modes = {Member, Leader}};
    Texts({
        {[&] { return DungeonName(texts, m_dungeons.room().dungeon); }, {153, 79}, Align::Centre},
        {[&] {
             // There may be no entry for the room's dungeon, and then no grades are shown.
             const Dungeon* dungeon = m_dungeons.dungeon();
             return dungeon ? GradesOf(texts, *dungeon, m_dungeons.room().difficulty) : std::string{};
         },
         {153, 248},
         Align::Centre},
        {[this] { return std::to_string(m_dungeons.room().number); }, {43, 40}},
        {[&] { return ShortDungeonName(texts, m_dungeons.room().dungeon); }, {68, 40}},
        {[&] { return DifficultyName(texts, m_dungeons.room().difficulty); }, {113, 40}},
        {[this] { return m_dungeons.room().message; },
         {187, 39},
         Align::Left,
         "",
         {.modes = {Member}, .width = 250}},
        {PlayerName, {28, 291}, Align::Left, "", inviting},
        {InviteText, {207, 291}, Align::Left, "", inviting},
        {Leave, {346, 291}},
        {Begin, {444, 291}},
        {Difficulties, {107, 218}, Align::Left, "", {.count = 2, .step = {69, 0}}},
        {[this] {
             constexpr int minute = 60;
             const int left = m_dungeons.secondsToWait();
             // Up to a minute the time is given in seconds alone, above that in minutes and
             // seconds: 60 stays 60, while 125 becomes 2 and 5.
             return left <= minute ? Text(SecondsLeft, left)
                                   : Text(MinutesLeft, left / minute, left % minute);
         },
         {348, 245}},
        {[this] { return std::to_string(m_dungeons.secondsToCall()); },
         {447, 41},
         Align::Centre,
         "$P$9",
         {.when = [this] { return !m_dungeons.mayCall(); }}},
    });
}

void CInstDungeonUIRoom::AddMembers() {
    constexpr int rows = 4;
    // The greatest number of players comes from the dungeon's entry and is 0 if there is none. An
    // event has its own wording for the same two numbers.
    const auto count = [this] {
        const Dungeon* dungeon = m_dungeons.dungeon();
        return Text(m_dungeons.isEvent() ? EventPlayers : Players, m_dungeons.members().count(),
                    dungeon ? dungeon->most : 0);
    };
    const auto member = [this](int row) {
        const auto& all = m_dungeons.members().all();
        // There are four lines even if the room has fewer members, so the row is checked before
        // the list is read.
        if (row >= m_dungeons.members().count()) return std::string{};
        const ClubMember& who = At(all, row);
        // Not every rank has a text. It is looked for first, and a member without one is shown by
        // name alone, with no empty brackets.
        const auto rank = m_ui.texts.Has({Ranks, who.fame}) ? Text(Ranks, who.fame) : std::string{};
        return rank.empty() ? who.name : Sprintf("%s (%s)", who.name, rank);
    };
    constexpr Point first{326, 108};
    // Names may run from the column's start at 326 to the window's right edge.
    const int width = area().width() - first.x;
    Texts({{count, {353, 77}},
           {member, first, Align::Left, "", {.count = rows, .step = {0, 22}, .width = width}}});
}

void CInstDungeonUIRoom::OnOpen(int mode) {
    // A member has no message box to prepare and sees the message as a plain text instead.
    if (mode == Member) return;
    ui().edits[MessageBox].data.maxBytes = DungeonFields::LongestMessage;
    // The leader starts from the room's present message and can change it before calling. The
    // limit on its length is set first.
    ui().edits[MessageBox].SetText(m_dungeons.room().message);
}

void CInstDungeonUIRoom::Invite() {
    // The name is cleared when Invite reports success. Otherwise it stays in the box, so that the
    // player can correct it.
    if (m_dungeons.Invite(ui().edits[NameBox].text())) ui().edits[NameBox].SetText("");
}
