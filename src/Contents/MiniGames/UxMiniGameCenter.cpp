/*
 * Builds the hall's main window in the constructor from tables of buttons and texts, and passes
 * clicks on to the MiniGames object it was given. Conditions and changing texts are functions that
 * ask that object, so the window keeps no copy of the chosen game, the coins or the points.
 * Opening takes two holds, and closing drops them before the hall is told.
 */
#include "MiniGames/UxMiniGameCenter.h"

#include "Graphic/TextCodes.h"

namespace {

constexpr int Hall = 504, Games = 506; // groups of texts
constexpr TextId BuyCoinsWord{Hall, 0}, FirstGame{Games, 0}, BackWord{Hall, 3}, CoinsWord{Hall, 4},
    StartWord{Hall, 16}, HelpWord{Hall, 5}, LeaveWord{Hall, 6};

} // namespace

UxMiniGameCenter::UxMiniGameCenter(Ui& ui, MiniGames& hall)
    : HallWindow{ui,
                 hall,
                 {.id = Id,
                  .images = HallLook::Files(HallLook::Pictures),
                  .background = {HallLook::Layout},
                  .at = {{0, -70}, 1, 1}}} {
    using HallLook::Button;
    const ByNumber<bool> isFree = [&hall] { return hall.MayLeave(); };
    // The three game buttons need both a closed store and no chosen game, while the start button
    // and its word need a chosen game, so the two groups are never visible together.
    const ByNumber<bool> mayChoose = [&hall] { return !hall.game() && !hall.IsStoreOpen(); };
    const ByNumber<bool> hasChosen = [&hall] { return hall.game() != nullptr; };
    Buttons({
        {1153, {42, 20}, Button(21, 22, 23, 24), [&hall] { hall.ToggleStore(); }, {.enabled = isFree}},
        {1154,
         {290, 380},
         HallLook::Widest,
         [&hall] { hall.Start(); },
         {.when = hasChosen, .enabled = [&hall] { return hall.MayStart(); }}},
        {1155,
         {90, 150},
         Button(1, 2, 3, 0),
         [&hall] { hall.Choose(MiniGames::Kind::Bow); },
         {.when = mayChoose}},
        {1156,
         {282, 150},
         Button(4, 5, 6, 0),
         [&hall] { hall.Choose(MiniGames::Kind::Boxes); },
         {.when = mayChoose}},
        {1157,
         {475, 150},
         Button(7, 8, 9, 0),
         [&hall] { hall.Choose(MiniGames::Kind::Hands); },
         {.when = mayChoose}},
        {1158, {20, 377}, HallLook::Wide, [&hall] { hall.Back(); }, {.enabled = isFree, .key = Key::Escape}},
        {1159,
         {469, 377},
         HallLook::Wide,
         [&hall] { hall.ShowHelp(!hall.IsHelpShown()); },
         {.enabled = isFree}},
        {1160, {595, 377}, Button(17, 18, 19, 20), [&hall] { hall.AskLeave(); }, {.enabled = isFree}},
    });
    constexpr auto centre = Align::Centre, right = Align::Right;
    Texts({
        {BuyCoinsWord, {100, 26}, centre},
        {FirstGame, {162, 117}, centre, "", {.count = 3, .step = {194, 0}}},
        {[this] {
             // The value of the kind serves as the text's number, so the order of MiniGames::Kind
             // has to match the texts of this group.
             const MiniGame* game = m_hall.game();
             return game ? Text(Games, static_cast<int>(game->kind)) : Text(Hall, 1);
         },
         {361, 26},
         centre},
        {[&hall] { return Money(hall.points()); }, {654, 27}, right},
        {BackWord, {72, 388}, centre},
        {CoinsWord, {147, 388}, centre},
        {[&hall] { return Money(hall.coins()); }, {234, 388}, right},
        {StartWord, {356, 390}, centre, "", {.when = hasChosen}},
        {HelpWord, {521, 388}, centre},
        {LeaveWord, {646, 388}, centre},
    });
    Every(1, [&hall] { hall.Update(); });
}

void UxMiniGameCenter::OnOpen(int) { m_held = {m_ui.held.Window(WindowId::WellPaper), m_ui.held.World()}; }

// The holds go first, so the hall's own closing runs with the world and the main bar already
// released.
void UxMiniGameCenter::OnClose() {
    m_held.clear();
    m_hall.OnClose();
}
