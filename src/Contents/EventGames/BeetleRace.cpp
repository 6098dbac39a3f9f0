/*
 * Lets the player bet on the holes that three beetles will reach, then shows the race. Choose
 * fills the guesses and Bet sends them through Play. The server's answer comes to Decide, which
 * checks the goals and starts m_run with them, so the run only acts out a result that is already
 * known. Step moves it on until it is over and then turns to the mode with the prize. Holes count
 * from 0 in the code and from 1 on the screen.
 */
#include "EventGames/BeetleRace.h"

#include "Support/At.h"

namespace {

constexpr std::string_view Set = "event_beetle_main", Runners = "event_beetle_go";
// The pictures of the first set; a button has four. In the second set each beetle has two.
enum Picture {
    InvitationBoard,
    BettingBoard,
    Field,
    PrizeBoard,
    ReadySign,
    SteadySign,
    GoSign,
    CrossButton,
    // Each button takes four numbers, so every first picture follows from the one before:
    // CrossButton is 7, WithdrawButton 11, and HoleButtons 27. A new picture further up moves all
    // of these.
    WithdrawButton = CrossButton + 4,
    BetButton = WithdrawButton + 4,
    DoneButton = BetButton + 4,
    JoinButton = DoneButton + 4,
    HoleButtons = JoinButton + 4
};

constexpr TextId ChooseThree{294, 1}, Arrival{301, 0};
constexpr int RuleTexts = 300;        // group of texts
constexpr int Signal = 0, Scurry = 0; // sounds

} // namespace

BeetleRace::BeetleRace(const GameTools& game)
    : FairGame{game,
               Kind::Beetles,
               Betting,
               {.id = Id,
                .images = {{std::string{Set}, "data\\Event\\event_beetle_main.dat", ImageFile::List},
                           {std::string{Runners}, "data\\Event\\event_beetle_go.dat", ImageFile::List}},
                .size = {Screen.width, Floor}}},
      m_run{game.world.random} {
    AddBoards();
    AddButtons();
    constexpr Milliseconds scurry = 130;
    // The timer isn't tied to the race, so the check inside keeps it silent except while the
    // beetles run.
    Every(scurry, [this] {
        if (mode() == Playing && m_run.phase() == BeetleRun::Phase::Running) m_ui.playSound(Scurry);
    });
}

void BeetleRace::AddButtons() {
    // The betting board stays the same while the player waits. Only the buttons differ: Leave is
    // there before the bet, and Withdraw can be pressed after it.
    const std::vector<int> bets{Betting, Waiting};
    const ByNumber<bool> mayBet = [this] { return MayBet(); };
    Buttons({
        {"Join", {470, 342}, Look(Set, JoinButton), [this] { Join(); }, {.modes = {Invited}}},
        {"Leave", {526, 44}, Look(Set, CrossButton), [this] { Leave(); }, {.modes = {Betting}}},
        {"Withdraw",
         {371, 379},
         Look(Set, WithdrawButton),
         [this] { Leave(); },
         {.modes = bets, .enabled = [this] { return mode() == Waiting; }}},
        {"Bet", {452, 379}, Look(Set, BetButton), [this] { Bet(); }, {.modes = bets, .enabled = mayBet}},
        {"Done", {467, 219}, Look(Set, DoneButton), [this] { Hide(); }, {.modes = {Over}}},
    });
    constexpr Point first{339, 182};
    constexpr int apart = 41, faces = 4;
    // The hole with index 3 is named Hole4, stands at x = 339 + 3 * 41 = 462 and starts with
    // picture 27 + 3 * 4 = 39. Choose gets the index, not the number in the name.
    for (int hole = 0; hole < BeetleRun::Holes; ++hole)
        Buttons({{"Hole" + std::to_string(hole + 1),
                  first + Point{apart * hole, 0},
                  Look(Set, HoleButtons + faces * hole),
                  [this, hole] { Choose(hole); },
                  {.modes = bets, .enabled = mayBet}}});
}

void BeetleRace::AddBoards() {
    constexpr auto centre = Align::Centre;
    const std::vector<int> bets{Betting, Waiting};
    AddRules({.mode = Invited,
              .board = {Set, 0, InvitationBoard},
              .cross = Look(Set, CrossButton),
              .texts = RuleTexts,
              .heading = 13,
              .paragraphs = {{2, 5, 144}, {7, 4, 227}, {11, 2, 295}}});
    Pictures({{{Set, 0, BettingBoard}, {252, 36}, {.modes = bets}}});

    // The holes of earlier races, one race in a line. Only here the server counts them from 1.
    constexpr int races = 6, lowest = 146;
    // With fewer than six races known, the upper lines stay empty, and At isn't asked for a race
    // that doesn't exist.
    const auto known = [this](int race) { return static_cast<std::size_t>(race) < history().size(); };
    // One column for each beetle. The negative step puts race 0 on the lowest line and the
    // following ones above it.
    for (std::size_t beetle = 0; beetle < BeetleRun::Beetles; ++beetle)
        Texts({{[this, beetle](int race) { return std::to_string(At(history(), race)[beetle]); },
                {283 + LineStep * static_cast<int>(beetle), lowest},
                centre,
                "$8",
                {.count = races, .step = {0, -LineStep}, .modes = bets, .when = known}}});
    Texts({{[this](int beetle) {
                const auto guess = At(m_guess, beetle);
                return guess ? std::to_string(*guess + 1) : "";
            },
            {381, 267},
            Align::Left,
            "$6",
            {.count = BeetleRun::Beetles, .step = {58, 0}, .modes = bets}},
           {[this] { return std::to_string(value(0)); }, {442, 354}, Align::Left, "$8", {.modes = bets}},
           {[this] { return std::to_string(gold()); }, {432, 171}, centre, "", {.modes = {Over}}},
           {[this] {
                // The names are bound by position, so this needs exactly three goals. Adding 1
                // turns the index into the number that the player saw while betting.
                const auto& [first, second, third] = m_run.goals();
                return Text(Arrival, first + 1, second + 1, third + 1);
            },
            {380, 225},
            centre,
            "",
            {.modes = {Over}}}});
}

void BeetleRace::OnOpen(int mode) {
    FairGame::OnOpen(mode);
    // Reset only for a new bet. In the mode Waiting the guesses must survive, because the board
    // still shows them.
    if (mode != Betting) return;
    m_guess = {};
    m_next = 0;
}

void BeetleRace::Choose(int hole) {
    m_guess.at(m_next) = hole;
    // Goes round in a circle: after three choices the fourth replaces the first. Choosing the
    // indices 0, 1, 2 and then 5 leaves 5, 1, 2. The same hole may be chosen for several beetles.
    m_next = (m_next + 1) % m_guess.size();
}

void BeetleRace::Bet() {
    constexpr int guess = 2;
    // All guesses must be there before they are dereferenced below; an empty one would be
    // undefined behaviour.
    if (!std::ranges::all_of(m_guess, &std::optional<int>::has_value)) return m_game.world.Tell(ChooseThree);
    Play({guess, *m_guess[0], *m_guess[1], *m_guess[2]});
}

void BeetleRace::Decide(const Result& result) {
    BeetleRun::Goals goals;
    for (std::size_t beetle = 0; beetle < goals.size(); ++beetle) {
        goals[beetle] = result[beetle];
        // Checked before m_run.Begin, so that a bad packet leaves the run as it was.
        if (goals[beetle] >= BeetleRun::Holes) throw KtMsgDispatch::E_Error::BadField;
    }
    m_run.Begin(goals);
    m_ui.playSound(Signal);
}

void BeetleRace::Step() {
    if (mode() != Playing) return;
    m_run.Step();
    // The signal sounds at the start and again here, when the last step ends the run.
    if (m_run.phase() != BeetleRun::Phase::Over) return;
    m_ui.playSound(Signal);
    Turn(Over);
}

void BeetleRace::DrawContent(const Canvas& screen) {
    if (mode() < Playing) return;
    const auto draw = [&](Point at, int picture) { screen.Picture(at, m_ui.Picture({Set, 0, picture})); };
    draw(Board, Field);
    // The beetles come after the field and before the signs, which would otherwise be covered by
    // them.
    for (std::size_t number = 0; number < BeetleRun::Beetles; ++number) {
        const auto& beetle = m_run.beetle(number);
        // The run knows positions on the board only; here they are moved to the board's place on
        // the screen.
        const PointF at{beetle.at.x + static_cast<float>(Board.x), beetle.at.y + static_cast<float>(Board.y)};
        // Two pictures for each beetle: the one with index 2 uses 4 and 5, depending on
        // beetle.picture.
        DrawTurned(screen, {Runners, 0, 2 * static_cast<int>(number) + beetle.picture}, {at, beetle.heading});
    }
    switch (m_run.phase()) {
    case BeetleRun::Phase::Ready:
        return draw({375, 170}, ReadySign);
    case BeetleRun::Phase::Steady:
        return draw({375, 170}, SteadySign);
    case BeetleRun::Phase::Go:
        return draw({369, 184}, GoSign);
    case BeetleRun::Phase::Running:
        return;
    case BeetleRun::Phase::Over:
        draw({285, 155}, PrizeBoard);
    }
}

void BeetleRace::DrawOver(const Canvas& screen) {
    // The time matters only until the race begins, so it is drawn in the two modes that show the
    // betting board.
    if (mode() == Betting || mode() == Waiting)
        screen.Text({442, 100}, TimeLeft(), TextStyle{.colour = Pale});
}
