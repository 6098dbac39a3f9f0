/*
 * Lays out the window of the beasts' war and passes its clicks on to BeastWar. The constructor
 * registers pictures, texts and buttons once, each with the pages on which it appears. Their
 * contents and conditions are mostly lambdas that read BeastWar whenever they are called, so a
 * change there needs no call to this class. The battles are drawn in DrawContent by m_arena.
 * Besides that, the window keeps only small things of its own, such as the hint on the duel's page
 * and the last second that was heard.
 */
#include "BeastWar/BeastWarScreen.h"

#include "BeastWar/BeastPictures.h"

namespace {

using War = BeastWar;
constexpr auto Centre = Align::Centre;

// Groups of texts.
constexpr int Duels = 310, Names = 311, FightWords = 320;
constexpr TextId Title{309, 0}, AboutTournament{309, 2}, AboutFight{319, 2};
constexpr TextId Record{308, 1}, HasWon{308, 11}, Gold{295, 1}, Champion{Names, 4};
constexpr TextId WinnerOfFight{FightWords, 0}, PrizeOfFight{FightWords, 1}, WaitsForOther{FightWords, 9},
    WaitsForMatch{FightWords, 11};

// Corners of the boards.
constexpr Point AboutBoard{278, 50}, BetBoard{250, 40}, PlanBoard{236, 40}, ArenaBoard{111, 32},
    RankingBoard{102, 48};

// Beasts in the tournament. The server's placings say in which round a beast has been defeated.
constexpr std::array DefeatedFirst{21, 26}, DefeatedSecond{22, 27};
constexpr int Winner = 25;

constexpr int Values = Preparation::Values;
constexpr Point ValueStep{0, 25}; // distance between two values of a beast

// The buttons for the stakes and the marks on them both go through this, so a mark belongs to the
// amount that its button sets.
std::uint32_t StakeOf(int number) { return At(Preparation::Stakes, number); }

bool IsAnyOf(const std::array<int, 2>& placings, int placing) {
    return std::ranges::find(placings, placing) != placings.end();
}

} // namespace

BeastWarScreen::BeastWarScreen(const GameTools& game, BeastWar& war)
    : EventScreen{game, {.id = Id, .images = BeastPictures::Files, .size = {Screen.width, Floor}}},
      m_war{war}, m_arena{game.ui, game.world.files} {
    AddBoards();
    AddLeaving();
    AddExplanations();
    AddBets();
    AddPlanButtons();
    AddPlan();
    AddTournament();
    AddArena();
}

void BeastWarScreen::OnOpen(int mode) {
    EventScreen::OnOpen(mode);
    // Chosen once per opening, text 2 or 3, so that the hint doesn't change while the player reads
    // it.
    if (mode == War::AboutDuel) m_hint = 2 + m_game.world.random.Below(2);
    const bool isBattle = mode == War::Watching || mode == War::Fighting;
    if (isBattle) m_game.world.notices.clear_notice_lines(); // they would cover the beasts' names
}

void BeastWarScreen::OnClose() {
    EventScreen::OnClose();
    m_arena.Free();
    // As the call comes from here, BeastWar also clears the battle and its marks when something
    // other than BeastWar::Close has closed the window.
    m_war.OnClosed();
}

void BeastWarScreen::AddBoards() {
    // The page Agreed has no board at all; it shows just the line of text from AddExplanations.
    const std::vector<int> about{War::AboutTournament, War::AboutDuel, War::AboutFight};
    Pictures({{BeastPictures::AboutBoard, AboutBoard, {.modes = about}},
              {BeastPictures::AboutFrame, AboutBoard + Point{9, 8}, {.modes = about}},
              {BeastPictures::TournamentBoard, BetBoard, {.modes = {War::TournamentBets}}},
              {BeastPictures::DuelBoard, BetBoard, {.modes = {War::DuelBets, War::DuelBetPlaced}}},
              {BeastPictures::PlanBoard, PlanBoard, {.modes = {War::FightPlan, War::MatchPlan}}},
              {BeastPictures::Ranking, RankingBoard, {.modes = {War::Tournament}}},
              {BeastPictures::Arena,
               ArenaBoard,
               {.modes = {War::Arriving, War::Watching, War::Fighting, War::DuelOver, War::FightOver}}}});
}

void BeastWarScreen::AddLeaving() {
    const auto leave = [this] { m_war.Leave(); };
    const auto mayLeave = [this] { return m_war.MayLeave(); };
    // After a bet on a duel the cross withdraws the bet instead of closing, and the server's
    // answer leads back to the bets. Only when MayLeave allows it, because the server is silent or
    // hasn't answered the withdrawal, does the cross really leave.
    const auto closeBets = [this, leave] {
        mode() == War::DuelBetPlaced && !m_war.MayLeave() ? m_war.CancelBet() : leave();
    };
    // On the pages with a result MayLeave is false, so Escape does nothing there and the player
    // has to use the Done button.
    Keys({{Key::Escape, leave, {.when = mayLeave}}});
    // LeaveArena is hidden from a spectator who has bet on the duel, until the server falls
    // silent. Done calls Close and not Leave, which would refuse on those two pages.
    Buttons({{"Close",
              {500, 53},
              BeastPictures::Cross,
              leave,
              {.modes = {War::AboutTournament, War::AboutDuel, War::AboutFight}}},
             {"CloseBets",
              {526, 44},
              BeastPictures::Cross,
              closeBets,
              {.modes = {War::TournamentBets, War::DuelBets, War::DuelBetPlaced, War::FightPlan,
                         War::MatchPlan}}},
             {"LeaveArena",
              {665, 33},
              BeastPictures::LeaveArena,
              leave,
              {.modes = {War::Watching}, .when = mayLeave}},
             {"LeaveTournament", {674, 51}, BeastPictures::LeaveArena, leave, {.modes = {War::Tournament}}},
             {"Done",
              {466, 214},
              BeastPictures::Ok,
              [this] { m_war.Close(); },
              {.modes = {War::DuelOver, War::FightOver}}}});
}

void BeastWarScreen::AddExplanations() {
    constexpr Point step{0, 16};
    constexpr Point first{400, 114};
    const std::vector<int> about{War::AboutTournament, War::AboutDuel, War::AboutFight};
    Buttons({{"TakePart", {471, 343}, BeastPictures::Ok, [this] { m_war.TakePart(); }, {.modes = about}}});
    // The rows count from 4, so the ten lines are the texts 4 to 13. Text 7 has a gap, which is
    // filled with the hint chosen in OnOpen.
    const auto duel = [this](int text) {
        constexpr int withHint = 7;
        return text == withHint ? Text(Duels, text, Text(Duels, m_hint)) : Text(Duels, text);
    };
    Texts(
        {{Title, {353, 75}, Align::Left, "", {.count = 2, .step = {0, 15}, .modes = about}},
         {::AboutTournament, first, Centre, "", {.count = 13, .step = step, .modes = {War::AboutTournament}}},
         {::AboutFight, first, Centre, "", {.count = 11, .step = step, .modes = {War::AboutFight}}},
         {duel, first, Centre, "", {.count = 10, .step = step, .first = 4, .modes = {War::AboutDuel}}},
         {WaitsForMatch, {400, 200}, Centre, "", {.modes = {War::Agreed}, .font = FontSlot::Large24}}});
}

const BeastWar::Entrant& BeastWarScreen::Entrant(int number) const {
    // Static, because the function returns a reference. Its beast is 0, which the callers take for
    // an empty row.
    static const BeastWar::Entrant none;
    const auto& entrants = m_war.bets().entrants;
    // A negative number becomes a huge one here, so the single comparison below covers both ends.
    const auto index = static_cast<std::size_t>(number);
    return index < entrants.size() ? entrants[index] : none;
}

// Hours, minutes and seconds until the end of the bets.
std::string BeastWarScreen::TimeLeft(int part) const {
    const int seconds = m_war.bets().end.Seconds(m_war.now());
    // The part is 0 to 2. With 4000 seconds left, the parts are 1, 6 and 40.
    const int parts[] = {seconds / 3600, seconds / 60 % 60, seconds % 60};
    return Sprintf("$8%2d", parts[part]);
}

void BeastWarScreen::AddBets() {
    const auto exists = [this](int number) { return Entrant(number).beast != 0; };
    const auto choose = [this](int number) { m_war.ChooseEntrant(number); };
    const auto face = [this](int number) { return BeastPictures::Portrait(Entrant(number).beast); };
    const auto value = [this](int number) { return Sprintf("$6%d", Entrant(number).beast); };
    const auto record = [this](int number) {
        return Text(Record, Entrant(number).first, Entrant(number).second);
    };
    // Without the first test, empty rows would get the frame while nothing is chosen, since both
    // numbers are 0 then.
    const auto isChosen = [this](int number) {
        return Entrant(number).beast != 0 && Entrant(number).beast == m_war.bets().chosen;
    };
    const std::vector<int> duel{War::DuelBets, War::DuelBetPlaced};
    // The two boards differ in names, places and pages only, so one loop builds both. The pages in
    // the layout show the beasts; those in the last field let the player click them.
    const struct {
        const char* name;
        Point at;
        RowOptions layout;
        std::vector<int> open; // the pages on which the player chooses
    } boards[] = {{"Entrant%d",
                   {284, 150},
                   {.count = 8, .step = {149, 40}, .columns = 2, .modes = {War::TournamentBets}},
                   {War::TournamentBets}},
                  {"Fighter%d", {284, 208}, {.count = 2, .step = {149, 0}, .modes = duel}, {War::DuelBets}}};
    for (const auto& board : boards) {
        const Point at = board.at;
        // Copies the board's layout and adds a condition, so that button, face, frame and texts of
        // an entrant stay in the same row and column.
        const auto rows = [&board](ByNumber<bool> when) {
            RowOptions same = board.layout;
            same.when = std::move(when);
            return same;
        };
        auto buttons = rows(exists);
        // After the bet on a duel the two beasts are still shown, but they can't be clicked any
        // more.
        buttons.modes = board.open;
        Buttons({{board.name, at, Area(35, 35), choose, buttons}});
        // The frame begins 3 pixels further left and higher than the face, so it surrounds it.
        Pictures({{face, at, rows(exists)}, {BeastPictures::Chosen, at - Point{3, 3}, rows(isChosen)}});
        Texts({{value, at + Point{42, 3}, Align::Left, "", rows(exists)},
               {record, at + Point{42, 19}, Align::Left, "", rows(exists)}});
    }

    const std::vector<int> all{War::TournamentBets, War::DuelBets, War::DuelBetPlaced};
    // BeastWar::CancelBet sets the chosen beast to 0 at once, and with this the face and the share
    // disappear before the server has answered.
    const auto hasChosen = [this] { return m_war.bets().chosen != 0; };
    Pictures({{[this] { return BeastPictures::Portrait(m_war.bets().chosen); },
               {284, 363},
               {.modes = all, .when = hasChosen}}});
    // The row number is the part of the time: hours at x = 424, minutes at 467 and seconds at 510.
    Texts({{[this](int part) { return TimeLeft(part); },
            {424, 101},
            Align::Left,
            "",
            {.count = 3, .step = {43, 0}, .modes = all}},
           {[this] { return Sprintf("%u", m_war.bets().share); },
            {326, 374},
            Align::Left,
            "",
            {.modes = all, .when = hasChosen}}});
    // The two buttons can share one place because no page shows both.
    Buttons({{"Bet",
              {462, 369},
              BeastPictures::Ok,
              [this] { m_war.Bet(); },
              {.modes = {War::TournamentBets, War::DuelBets}}},
             {"CancelBet",
              {462, 369},
              BeastPictures::Cancel,
              [this] { m_war.CancelBet(); },
              {.modes = {War::DuelBetPlaced}}}});
}

void BeastWarScreen::AddPlanButtons() {
    const std::vector<int> both{War::FightPlan, War::MatchPlan};
    // The return type is written out because the lambda would otherwise return a copy of the whole
    // preparation at each call.
    const auto prepared = [this]() -> const Preparation& { return m_war.preparation(); };
    // In a match, only the player who has asked for it chooses the stakes.
    const auto decides = [this] {
        return !m_war.isReady() && (mode() == War::FightPlan || m_war.ownSide() == Battle::Left);
    };
    const auto mayMark = [this, decides] { return decides() && mode() == War::MatchPlan; };
    // Only a value that has been raised can be lowered, and none after the plan is confirmed.
    // Confirm demands that all points are spent, and this keeps it so while the server is
    // answering.
    const auto mayLower = [this](int value) {
        return !m_war.isReady() && m_war.preparation().IsRaised(value);
    };
    // Confirm needs no condition here: BeastWar::Confirm itself refuses while points are left and
    // ignores a second click. Mark and the stakes are bare areas without a look of their own;
    // AddPlan draws their marks at the same places, so the coordinates have to be changed in both.
    Buttons({{"Confirm", {378, 369}, BeastPictures::Ok, [this] { m_war.Confirm(); }, {.modes = both}},
             {"Reset",
              {462, 369},
              BeastPictures::Cancel,
              [this] { m_war.preparation().Reset(); },
              {.modes = both, .when = decides}},
             {"Raise%d",
              {369, 227},
              BeastPictures::Raise,
              [this](int value) { m_war.preparation().Raise(value); },
              {.count = Values,
               .step = ValueStep,
               .modes = both,
               .when = [prepared] { return prepared().MayRaise(); }}},
             {"Lower%d",
              {369, 238},
              BeastPictures::Lower,
              [this](int value) { m_war.preparation().Lower(value); },
              {.count = Values, .step = ValueStep, .modes = both, .when = mayLower}},
             {"Mark",
              {499, 232},
              Area(13, 13),
              [this] { m_war.preparation().ToggleMark(); },
              {.modes = both, .when = mayMark}},
             {"Stake%d",
              {420, 303},
              Area(13, 13),
              [this](int number) { m_war.preparation().SetStake(StakeOf(number)); },
              {.count = 4, .step = {79, 37}, .columns = 2, .modes = both, .when = decides}}});
}

void BeastWarScreen::AddPlan() {
    const std::vector<int> both{War::FightPlan, War::MatchPlan};
    const auto prepared = [this]() -> const Preparation& { return m_war.preparation(); };
    // The row number is the side here: beast 0 stands at x = 260 and beast 1 at 407.
    Pictures({{[prepared](int side) { return BeastPictures::Portrait(At(prepared().beasts(), side)); },
               {260, 168},
               {.count = 2, .step = {147, 0}, .modes = both}},
              {BeastPictures::StakeMark,
               {499, 232},
               {.modes = both, .when = [prepared] { return prepared().plan().marked; }}},
              {BeastPictures::StakeMark,
               {420, 303},
               {.count = 4, .step = {79, 37}, .columns = 2, .modes = both, .when = [prepared](int number) {
                    // Compares amounts and not button numbers, so the mark is also right when the
                    // stake has come from the server.
                    return prepared().plan().stake == StakeOf(number);
                }}}});
    // A value that the player has raised gets another colour code than an untouched one.
    const auto value = [prepared](int number) {
        return Sprintf(prepared().IsRaised(number) ? "$3%2d" : "$4%2d", At(prepared().plan().values, number));
    };
    Texts({{value, {353, 231}, Align::Left, "", {.count = Values, .step = ValueStep, .modes = both}},
           {[prepared] { return Sprintf("$8%2d", prepared().plan().points); },
            {353, 331},
            Align::Left,
            "",
            {.modes = both}},
           {[prepared] { return Sprintf("%I64u", prepared().prize()); },
            {466, 264},
            Centre,
            "",
            {.modes = both}},
           {WaitsForOther, {398, 120}, Centre, "", {.modes = {War::MatchPlan}, .when = [this] {
                                                        return m_war.isReady();
                                                    }}}});
}

// Each beast has a column. A winner's face is shown in the row above, too.
void BeastWarScreen::AddTournament() {
    constexpr Point place{149, 330};
    const auto beast = [this](int column) -> const War::Ranked& {
        // Static for the same reason as in Entrant: a column without a beast still needs something
        // to refer to.
        static const War::Ranked none;
        const auto& ranked = m_war.tournament();
        return static_cast<std::size_t>(column) < ranked.size() ? At(ranked, column) : none;
    };
    const auto face = [beast](int column) { return BeastPictures::Portrait(beast(column).beast); };
    // Draws the faces at one height, for the beasts whose placing passes the given test. The
    // stored condition captures by value, because it is called long after this function and its
    // locals are gone.
    const auto row = [&](int y, auto reaches) {
        const RowOptions columns{.count = Beasts,
                                 .step = {70, 0},
                                 .modes = {War::Tournament},
                                 .when = [beast, reaches](int column) {
                                     return beast(column).beast != 0 && reaches(beast(column).placing);
                                 }};
        Pictures({{face, {place.x, y}, columns}});
    };
    // Only the listed placings keep a face out of a row. A beast with 21 or 26 stays in the lowest
    // row, at 330; one with 22 or 27 also appears at 251; the winner, 25, appears in all three and
    // gets the champion's text above.
    const auto wonOnce = [](int placing) { return !IsAnyOf(DefeatedFirst, placing); };
    row(place.y, [](int) { return true; });
    row(251, wonOnce);
    row(164, [wonOnce](int placing) { return wonOnce(placing) && !IsAnyOf(DefeatedSecond, placing); });
    // The row number already stands for the column, so the two lines of text need a loop of their
    // own. They are the texts 4 and 5, at the heights 128 and 144.
    for (const int line : {0, 1})
        Texts({{[this, line](int) { return Text(Names, Champion.index + line); },
                {place.x + 17, 128 + 16 * line},
                Centre,
                "$5",
                {.count = Beasts, .step = {70, 0}, .modes = {War::Tournament}, .when = [beast](int column) {
                     return beast(column).beast != 0 && beast(column).placing == Winner;
                 }}}});
}

// The number of the breed is the index of its text, so the order of the breeds has to match the
// order of the names in that group.
std::string BeastWarScreen::NameOf(int beast) const { return Text(Names, static_cast<int>(BreedOf(beast))); }

void BeastWarScreen::AddArena() {
    const std::vector<int> battles{War::Watching, War::Fighting, War::DuelOver, War::FightOver};
    // The row number is the side. Until the first blow has come the battle knows no beasts, so the
    // names wait for hasBegun.
    const auto name = [this](int side) {
        const int beast = m_war.battle().beast(static_cast<Battle::Side>(side));
        return NameOf(beast) + Sprintf(" %d", beast);
    };
    Texts({{name,
            {170, 38},
            Centre,
            "",
            {.count = 2,
             .step = {450, 0},
             .modes = battles,
             .when = [this] { return m_war.battle().hasBegun(); }}},
           {[this](int line) { return ResultLine(line); },
            {400, 150},
            Centre,
            "",
            {.count = 2,
             .step = {0, 24},
             .modes = {War::DuelOver, War::FightOver},
             .font = FontSlot::Large14}}});
    // Three buttons for each side, at x = 173, 204 and 235 on the left and at 544, 575 and 606 on
    // the right. The condition shows only those beneath the player's own beast, and only while the
    // battle accepts a choice.
    for (const auto side : {Battle::Left, Battle::Right})
        for (int move = 0; move < 3; ++move)
            Buttons({{Sprintf(side == Battle::Left ? "LeftMove%d" : "RightMove%d", move),
                      {(side == Battle::Left ? 173 : 544) + 31 * move, 366},
                      BeastPictures::Move(move),
                      [this, move] { m_war.ChooseMove(move); },
                      {.modes = {War::Fighting},
                       .when =
                           [this, side] {
                               return m_war.ownSide() == side && m_war.battle().MayChoose(m_war.now());
                           },
                       .checked = [this, move] { return m_war.move() == move; }}}});
    Every(50, [this] { TickDown(); });
}

std::string BeastWarScreen::ResultLine(int line) const {
    // The names are bound by position, so they have to follow the order of the members of Result.
    // A duel fills in the beast and a fight the name; both have a prize.
    const auto& [beast, name, prize] = m_war.result();
    if (mode() == War::DuelOver) return line == 0 ? Text(HasWon, NameOf(beast)) : Text(Gold, prize);
    return line == 0 ? Text(WinnerOfFight, name) : Text(PrizeOfFight, prize);
}

// The countdown is heard, unless the fight is decided.
void BeastWarScreen::TickDown() {
    if (mode() != War::Fighting) return;
    const Battle& battle = m_war.battle();
    const auto second = battle.Countdown(m_war.now());
    // TickDown runs many times within a second, and only a changed number may sound. The empty
    // value is stored too, so after 3, 2, 1 and nothing, the 3 of the next turn counts as new
    // again.
    if (std::exchange(m_lastTick, second) == second || !second) return;
    if (!battle.IsDefeated(Battle::Left) && !battle.IsDefeated(Battle::Right)) m_ui.playSound(0);
}

void BeastWarScreen::DrawContent(const Canvas& canvas) {
    const auto darken = [&](Point at, const PictureId& board) {
        // The size comes from the picture of the board, so the shade covers just that. The colour
        // is black at about half opacity.
        canvas.Fill(Rect::at(at, m_ui.Picture(board).size), Argb(0x80000000));
    };
    const auto now = m_war.now();
    // The other pages consist only of the registered pictures, texts and buttons.
    switch (mode()) {
    case War::DuelBetPlaced:
        return darken(BetBoard, BeastPictures::DuelBoard);
    case War::Watching:
        return m_arena.Draw(canvas, m_war.battle(), now);
    case War::Fighting:
        // The turn is drawn after the arena, so that it lies on top.
        m_arena.Draw(canvas, m_war.battle(), now);
        return m_arena.DrawTurn(canvas, m_war.battle(), now);
    case War::DuelOver:
    case War::FightOver:
        // The end of a battle doesn't clear it, so its last state remains visible beneath the
        // shade, which has to be drawn afterwards.
        m_arena.Draw(canvas, m_war.battle(), now);
        return darken(ArenaBoard, BeastPictures::Arena);
    }
}
