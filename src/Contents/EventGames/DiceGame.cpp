/*
 * Lets the player join a round of dice, bet on a side, wait with the stakes in view and watch the
 * throw. FairGame handles the server's messages; a result reaches Decide, which starts m_throw,
 * and Step then moves it on. The mode becomes Over as soon as the dice rest, while a piece still
 * moves, so MayClose holds back the outcome and the Done button until the throw itself is over.
 */
#include "EventGames/DiceGame.h"

#include "Support/At.h"

namespace {

constexpr std::string_view Set = "event_dice_main";
// The pictures of the set; a button has four.
enum Picture {
    InvitationBoard,
    BettingBoard,
    WaitingBoard,
    RestingDice,
    Table,
    OutcomeBoard,
    Pieces,               // two
    // The mark of Large comes first, although Small is the lower Side.
    Choices = Pieces + 2, // the marks of both sides
    // These start at 10 and a face counts from 1, so a resting 3 is picture 12. RollingFaces start
    // at 16, which makes a rolling 3 picture 18.
    Faces = Choices + 2,  // six
    RollingFaces = Faces + DiceThrow::Faces,
    CrossButton = RollingFaces + DiceThrow::Faces,
    BetOnLarge = CrossButton + 4,
    BetOnSmall = BetOnLarge + 4,
    WithdrawButton = BetOnSmall + 4,
    DoneButton = WithdrawButton + 4,
    JoinButton = DoneButton + 4
};

constexpr Rect Shade = Rect::at({200, 125}, {400, 250});
constexpr Point TableAt{205, 127}, OutcomeAt{459, 127};
constexpr std::array<Point, 2> DiceAt = {{{211, 134}, {211, 184}}};

constexpr TextId Price{295, 1};
constexpr int RuleTexts = 297, Outcomes = 298, Winners = 299; // groups of texts
constexpr int Throw = 325, Roll = 0;                          // sounds

} // namespace

DiceGame::DiceGame(const GameTools& game)
    : FairGame{game,
               Kind::Dice,
               Betting,
               {.id = Id,
                .images = {{std::string{Set}, "data\\Event\\event_dice_main.dat", ImageFile::List}},
                .size = {Screen.width, Floor}}},
      m_throw{game.world.random} {
    AddBoards();
    AddButtons();
}

void DiceGame::AddButtons() {
    const auto close = [this] { Hide(); };
    const RowOptions bets{.modes = {Betting}, .enabled = [this] { return MayBet(); }};
    // Both Withdraw buttons call Leave, which in Waiting asks the server to take the bet back and
    // closes the window only if the server is silent.
    Buttons({
        {"Join", {470, 342}, Look(Set, JoinButton), [this] { Join(); }, {.modes = {Invited}}},
        {"Leave", {527, 154}, Look(Set, CrossButton), [this] { Leave(); }, {.modes = {Betting}}},
        {"Large", {345, 305}, Look(Set, BetOnLarge), [this] { Bet(Large); }, bets},
        {"Small", {413, 305}, Look(Set, BetOnSmall), [this] { Bet(Small); }, bets},
        {"Withdraw", {462, 369}, Look(Set, WithdrawButton), [this] { Leave(); }, {.modes = {Waiting}}},
        {"Done",
         {499, 259},
         Look(Set, DoneButton),
         close,
         {.modes = {Over}, .enabled = [this] { return MayClose(); }}},
        {"WithdrawCross", {526, 44}, Look(Set, CrossButton), [this] { Leave(); }, {.modes = {Waiting}}},
    });
}

void DiceGame::AddBoards() {
    constexpr auto centre = Align::Centre;
    const RowOptions waits{.modes = {Waiting}};
    const auto chosen = [this](Side side) {
        return RowOptions{.modes = {Waiting}, .when = [this, side] { return m_side == side; }};
    };
    AddRules({.mode = Invited,
              .board = {Set, 0, InvitationBoard},
              .cross = Look(Set, CrossButton),
              .texts = RuleTexts,
              .heading = 13,
              .paragraphs = {{2, 11, 144}}});
    Pictures({{{Set, 0, BettingBoard}, {250, 146}, {.modes = {Betting}}},
              {{Set, 0, WaitingBoard}, {250, 40}, waits},
              {{Set, 0, RestingDice}, {277, 55}, waits},
              {{Set, 0, Choices}, {333, 163}, chosen(Large)},
              {{Set, 0, Choices + 1}, {333, 220}, chosen(Small)}});
    // Shares its condition with the Done button: the outcome and the gold stay hidden while the
    // piece is on its way.
    const RowOptions done{.modes = {Over}, .when = [this] { return MayClose(); }};
    constexpr int results = 9;
    // The list of winners has room for nine lines, but the history may be shorter. Its condition
    // keeps At within the entries that exist.
    Texts({{[this] { return Text(Price, fee()); }, {400, 240}, centre, "", {.modes = {Betting}}},
           {[this](int result) { return Text(Winners, At(history(), result)[0] + 2); },
            {514, 186},
            centre,
            "",
            {.count = results,
             .step = {0, LineStep},
             .modes = {Waiting},
             .when = [this](int result) { return static_cast<std::size_t>(result) < history().size(); }}},
           {[this] { return Sprintf("%10d", value(2)); }, {396, 334}, Align::Left, "$8", waits},
           {[this] { return Text(Outcomes, m_throw.outcome()); }, {521, 180}, centre, "", done},
           {[this] { return std::to_string(gold()); }, {521, 210}, centre, "$8", done}});
}

void DiceGame::OnOpen(int mode) {
    FairGame::OnOpen(mode);
    // A player who has taken a bet back comes here again, and the old side must not stay marked.
    if (mode == Betting) m_side = 0;
}

void DiceGame::Bet(Side side) {
    constexpr int bets = 2;
    // Kept here because the stakes that come back don't tell the player's side. A bet on Large
    // sends the bytes 2 and 2, one on Small 2 and 1.
    m_side = side;
    Play({bets, side});
}

// The piece of the side on which less was bet moves.
void DiceGame::Decide(const Result& result) {
    // The faces are checked before anything changes, since they choose pictures: a 0 would draw
    // the one before Faces. The exception leaves the throw and the mode as they were.
    const DiceThrow::Pair faces{result[1], result[2]};
    for (const int face : faces)
        if (face < 1 || face > DiceThrow::Faces) throw KtMsgDispatch::E_Error::BadField;
    // The comparison gives the number of the piece: with 300 on Large and 500 on Small it is 1.
    // Equal stakes give 0.
    m_throw.Begin(faces, Stake(Large) < Stake(Small));
    m_ui.playSound(Throw);
}

void DiceGame::Step() {
    // Over is let through too, because the piece goes on moving after the mode has changed. The
    // comparison needs Playing and Over to be the highest modes.
    if (mode() < Playing) return;
    m_throw.Step();
    if (m_throw.clatters()) m_ui.playSound(Roll);
    if (mode() == Playing && m_throw.phase() != DiceThrow::Phase::Rolling) Turn(Over);
}

bool DiceGame::MayClose() const { return mode() != Over || m_throw.phase() == DiceThrow::Phase::Over; }

void DiceGame::DrawContent(const Canvas& screen) {
    if (mode() < Playing) return;
    const auto draw = [&](Point at, int picture, Anchor anchor = Anchor::TopLeft) {
        screen.Picture(at, m_ui.Picture({Set, 0, picture}), {.anchor = anchor});
    };
    screen.Fill(Shade, Argb(0x64000000));
    draw(TableAt, Table);
    if (mode() == Over) draw(OutcomeAt, OutcomeBoard);
    // The pieces have pictures 6 and 7. Their points are relative to the board, while the dice lie
    // at fixed points of the window.
    for (int piece = 0; const Point at : m_throw.pieces())
        draw(Board + at, Pieces + piece++, Anchor::BottomMiddle);
    const int first = m_throw.phase() == DiceThrow::Phase::Rolling ? RollingFaces : Faces;
    for (std::size_t dice = 0; dice < DiceAt.size(); ++dice)
        draw(DiceAt[dice], first + m_throw.shown()[dice] - 1);
}

void DiceGame::DrawOver(const Canvas& screen) {
    const auto write = [&](Point at, const std::string& text, Colour colour = Pale) {
        screen.Text(at, text, TextStyle{.colour = colour});
    };
    constexpr Colour yellow = Argb(0xFFFFFF00);
    if (mode() == Betting) write({414, 201}, TimeLeft());
    if (mode() != Waiting) return;
    write({440, 102}, TimeLeft());
    for (const auto& [side, at] : {std::pair{Large, Point{382, 177}}, {Small, {382, 234}}})
        write(at, Sprintf("%10d", Stake(side)), side == m_side ? yellow : Pale);
}
