/*
 * Shows the offer of a battle and passes the player's answer on. The window keeps no copy of the
 * offer: its texts and its picture read the battle's current offer, so a choice made with the two
 * selection buttons appears without rebuilding anything. OK enters the battle and then hides the
 * window, while the other buttons only hide it. A repeated check also hides it when one of two
 * other windows is shown.
 */
#include "BattleOfTheWarrior/CBOTW_UIEnter.h"

#include "Support/Lines.h"

namespace {

constexpr int Words = 453, Fames = 434, Kinds = 456;
constexpr TextId BattleTitle{Words, 0}, StateHeading{Words, 2}, FirstLimit{Words, 8};

} // namespace

CBOTW_UIEnter::CBOTW_UIEnter(Ui& ui, BattleOfTheWarrior& battle)
    : window{ui,
             {.id = Id,
              .images = {{"BOTW_Enter", "data\\inter\\BOTW_Enter.dat"},
                         {"IGB", "data\\inter\\InfinityGymB.dat"},
                         {"LegendOfDragon", "data\\inter\\LegendOfDragon.dat"},
                         {"quest", "data\\quest\\quest.dat", ImageFile::TextureList}},
              .background = {"BOTW_Enter"},
              .at = TopMiddle(0, 0),
              .titleBar = {.height = 30, .rightMargin = 21, .eased = true, .slideFrom = -20}}},
      m_battle{battle} {
    const RowOptions both{.count = 2, .step = {112, 0}};
    // A reference, which the lambdas below keep after the constructor has ended. It must go on
    // naming the battle's live offer for as long as the window exists.
    const auto& offer = battle.offer();
    Buttons({
        {"Quit", {147, 430}, ArenaLook::Close, [this] { Hide(); }},
        {"Quit2", TopRight(0, 0), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
        {"OK",
         {37, 430},
         ArenaLook::Ok,
         [this] {
             m_battle.Enter();
             Hide();
         }},
        {"SElect%d",
         {36, 256},
         {"LegendOfDragon", 0, {4, 3, 1, 2}},
         [this](int number) { m_battle.Choose(number - 1); },
         {.count = 2, .step = {112, 0}, .first = 1}},
    });
    constexpr auto centre = Align::Centre;
    Texts({
        {BattleTitle, {140, 9}, centre},
        {[this](int line) {
             // The text may have fewer than three lines. Resizing fills up with empty ones, so
             // that each of the three rows finds an entry, and the lambda returns a copy, as the
             // list is gone afterwards.
             auto lines = SplitLines(Text(Words, 1));
             lines.resize(3);
             return At(lines, line);
         },
         {180, 52},
         centre,
         "",
         {.count = 3, .step = {0, 20}}},
        {StateHeading, {70, 135}, centre},
        {[this, &offer] { return Text(Words, offer.entered ? 4 : 3); }, {179, 134}, centre},
        {[&offer](int line) { return At(offer.told, line); },
         {33, 170},
         Align::Left,
         "",
         {.count = 3, .step = {0, 20}}},
        {[this, &offer](int number) { return Text(Kinds, offer.firstKind + number); },
         {87, 262},
         centre,
         "",
         both},
        {[this, &offer] { return Text(Words, 7, Text(Kinds, offer.kind)); }, {83, 294}, centre},
        {FirstLimit, {73, 326}, centre, "", {.count = 3, .step = {0, 28}}},
        {[this, &offer] { return Text(Words, 11, Text(Fames, offer.fames[0]), Text(Fames, offer.fames[1])); },
         {181, 326},
         centre},
        {[this, &offer] { return Text(Words, 12, offer.numbers[0], offer.numbers[1]); }, {181, 354}, centre},
        {[this, &offer] { return Text(Words, 13, format_comma_u64(offer.amount)); }, {181, 382}, centre},
    });
    // These two windows need the player's attention.
    Every(100, [this] {
        if (m_ui.windows.IsShown(WindowId::CashShop) || m_ui.windows.IsShown(WindowId::Dungeon)) Hide();
    });
}

void CBOTW_UIEnter::OnOpen(int) {
    titleBar()->SetDraggable(false);
    m_ui.windows.Close(ClosedByTalk);
    m_ui.windows.close_all_windows(0, Id);
}

void CBOTW_UIEnter::DrawContent(const Canvas& canvas) {
    constexpr int first = 15;
    const auto faces = m_ui.images.GetImage("quest");
    if (!faces || faces->count() == 0) return;
    // Reached only when the image file is there and has at least one group. The number is then
    // limited to the last picture: with 20 pictures, an offer's picture 7 gives 22 and is drawn as
    // 19.
    const ImgProcess& all = faces->Getimgdata(0);
    if (all.count() > 0)
        canvas.Picture({17, 38}, all.Getdata(std::min(m_battle.offer().picture + first, all.count() - 1)));
}
