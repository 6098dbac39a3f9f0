/*
 * Shows a series of rounds against a row of opponents and passes the player's clicks to the game.
 * The constructor registers pictures, buttons and texts together with conditions that read the
 * game's phase, so the window keeps hardly any state of its own. What moves or fades is drawn by
 * hand: DrawContent paints the hands, the countdown and the outcome from the times that the game
 * reports. The list of prizes is toggled by a button through a flag in the game and painted by
 * DrawOver.
 */
#include "MiniGames/CRockPaperScissorsGame.h"

namespace {

constexpr TextId PrizesTitle{504, 2};

constexpr std::string_view Set = "RPSMainUI";
// Talks and ShapeTalks are the first of several groups: AddTalk adds the opponent's place or shape
// to them.
constexpr int Talks = 508, ShapeTalks = 515, Words = 518, Hints = 519; // groups of texts
constexpr TextId ThisRound{Words, 0}, StopWord{Hints, 0}, Rules{Words, 3};
constexpr Rect HandsArea{98, 151, 417, 270};
constexpr int HandsMiddle = 210;
constexpr Point Step{0, 26}; // distance between two opponents in the list

using enum Hands::Phase;

} // namespace

CRockPaperScissorsGame::CRockPaperScissorsGame(Ui& ui, MiniGames& hall, Hands& game)
    : HallWindow{ui,
                 hall,
                 {.id = Id,
                  .images = HallLook::Files(game.pictures),
                  .background = {Set},
                  .at = HallLook::Board(ui)}},
      m_game{game}, m_portraits{hall.tools().world} {
    AddPictures();
    AddButtons();
    AddTexts();
    AddTalk();
}

// Many rows depend on this. Ready doesn't count, so rows that are also needed before the first
// round ask for it separately.
bool CRockPaperScissorsGame::IsPlaying() const {
    const auto phase = m_game.phase();
    return phase == Rolling || phase == Result || phase == SevenWins;
}

// A prize for beating the current opponent, or the next one.
bool CRockPaperScissorsGame::HasPrize(int next) const {
    const int stage = m_game.seat() + next;
    // The range is checked first, because at the last opponent the next stage would be past the
    // end. Item 0 means that the stage has no prize.
    return IsPlaying() && stage < Hands::Opponents && m_game.prize(stage).item != 0;
}

void CRockPaperScissorsGame::AddPictures() {
    const ByNumber<bool> playing = [this] { return IsPlaying(); };
    AddBonusGauge({Set, 0, 6}, {52, 9});
    Pictures({
        {[this] {
             // This lies in the same place as the buttons Stop and Continue. It is left out while
             // Rolling, when Stop is there.
             return PictureId{HallLook::Buttons, 0, m_hall.MayStart() ? 14 : 16};
         },
         {276, 319},
         {.when = [this] { return m_game.phase() != Rolling && (IsPlaying() || m_game.phase() == Ready); }}},
        {[this](int seat) {
             const bool beaten = IsPlaying() && seat < m_game.wins(),
                        now = IsPlaying() && seat == m_game.seat();
             // With 2 wins, seats 0 and 1 get picture 3. The current seat gets 2 unless it is
             // already beaten, and the others get 1.
             return PictureId{Set, 0, beaten ? 3 : now ? 2 : 1};
         },
         {18, 56},
         {.count = Hands::Opponents,
          .step = Step,
          .when = [this] { return IsPlaying() || m_game.phase() == Ready; }}},
        {[this] {
             return PictureId{"quest", 0, m_game.opponent(m_game.seat()).portrait};
         },
         {105, 40},
         {.when = playing}},
        {[this](int next) { return m_portraits.Get(m_game.prize(m_game.seat() + next).item); },
         {437, 66},
         {.count = 2, .step = {131, 0}, .when = [this](int next) { return HasPrize(next); }}},
    });
}

// Stop and Continue share place and pictures, so their conditions decide which of them the player
// gets.
void CRockPaperScissorsGame::AddButtons() {
    Buttons({
        {"Giveup",
         {440, 196},
         {Set, 3, {0, 1, 2, 3}},
         [this] { m_game.GiveUp(); },
         {.enabled = [this] { return m_game.MayGiveUp(); }}},
        {"Itemlist",
         {571, 196},
         HallLook::Button(10, 11, 12, -1),
         [this] { m_game.showsPrizes = !m_game.showsPrizes; }},
        {"Stop",
         {276, 319},
         HallLook::Button(14, 15, 16, -1),
         [this] { m_game.Stop(); },
         {.when = [this] { return m_game.phase() == Rolling; }}},
        {"Continue",
         {276, 319},
         HallLook::Button(14, 15, 16, -1),
         [this] { m_game.GoOn(); },
         {.when = [this] { return m_game.MayGoOn(); }}},
        {"Bonus",
         {576, 2},
         {Set, 5, {0, 1, 2, 3}},
         [this] { m_hall.OpenBonus(); },
         {.enabled = [this] { return m_hall.MayOpenBonus(); }}},
    });
}

void CRockPaperScissorsGame::AddTexts() {
    constexpr auto centre = Align::Centre;
    Texts({
        {ThisRound, {491, 45}, centre, "", {.count = 2, .step = {130, 0}}},
        {StopWord, {491, 207}, centre, "", {.count = 2, .step = {130, 0}}},
        {Rules, {444, 247}},
        {[this] { return Text(Words, 2, m_game.wins()); }, {48, 254}, centre},
        {[this] { return Status(); }, {252, 276}, centre},
        {[](int seat) { return Sprintf("NPC %d", seat); },
         {48, 62},
         centre,
         "",
         {.count = Hands::Opponents,
          .step = Step,
          .first = 1,
          .when =
              [this](int seat) {
                  // These rows count from 1, so with 2 wins the names of NPC 1 and 2 disappear and
                  // NPC 3 is the first one left.
                  return !m_game.showsNumbers &&
                         (m_game.phase() == Ready || (IsPlaying() && seat > m_game.wins()));
              }}},
        {[this](int seat) {
             // Rows count from 1 but opponents from 0. This list takes the place of the plain
             // names, as both start at the same point and showsNumbers chooses between them.
             const auto& [talk, shape, shapeTalk] = m_game.opponent(seat - 1).drawn;
             return Sprintf("NPC %d HandValue %d RandMainMsg %d RandHand %d RandHandMsg %d", seat,
                            m_game.opponent(seat - 1).shape, talk, shape, shapeTalk);
         },
         {48, 62},
         Align::Left,
         "",
         {.count = Hands::Opponents,
          .step = Step,
          .first = 1,
          .when = [this] { return m_game.showsNumbers; }}},
        {PrizesTitle, {610, 8}, centre},
        {[this] { return Hint(); }, {340, 327}, centre},
    });
}

void CRockPaperScissorsGame::AddTalk() {
    constexpr auto centre = Align::Centre;
    const RowOptions playing{.when = [this] { return IsPlaying(); }};
    // The opponent is looked up at each call, so that name, talk and shape follow the seat. The
    // return type is written out to get a reference instead of a copy.
    const auto opponent = [this]() -> const Hands::Opponent& { return m_game.opponent(m_game.seat()); };
    const auto name = [opponent] { return opponent().name; };
    Texts({
        {name, {182, 45}, Align::Left, "", playing},
        {name, {168, 132}, centre, "", playing},
        {[this, opponent] { return Text(Talks + opponent().place, opponent().talk); },
         {212, 71},
         Align::Left,
         "",
         playing},
        {[this, opponent] { return Text(ShapeTalks + opponent().shape, opponent().shapeTalk); },
         {212, 85},
         Align::Left,
         "",
         playing},
        {[this] { return m_hall.tools().world.hero().identity.plain_name; }, {338, 132}, centre, "", playing},
        {[this](int next) { return m_game.prize(m_game.seat() + next).name; },
         {491, 181},
         centre,
         "",
         {.count = 2, .step = {130, 0}, .when = [this](int next) { return HasPrize(next); }}},
    });
}

// The order of the tests matters: a round that was won or drawn returns before the last line, so
// there Result can only mean a lost one, which shows the price just as Ready does. SevenWins gives
// an empty text.
std::string CRockPaperScissorsGame::Status() const {
    using Outcome = Hands::Outcome;
    const auto phase = m_game.phase();
    const auto outcome = m_game.outcome();
    if (phase == Rolling) return Text(Words, 7);
    if (phase == Result && outcome != Outcome::Lost) return Text(Words, outcome == Outcome::Won ? 5 : 6);
    return phase == Ready || phase == Result ? Text(Words, 4, m_game.price()) : "";
}

std::string CRockPaperScissorsGame::Hint() const {
    if (m_game.phase() == Ready) return Text(Hints, 2);
    if (m_game.phase() == Rolling) return Text(Hints, 3);
    return m_game.MayGoOn() ? Text(Hints, 4) : "";
}

// The hands come first, so that countdown and outcome lie over them.
void CRockPaperScissorsGame::DrawContent(const Canvas& canvas) {
    if (IsPlaying()) DrawHands(canvas);
    const auto phase = m_game.phase();
    if (const int left = m_game.countdown(); phase == Rolling && left >= 1 && left <= 5) {
        constexpr int frames = 4;
        constexpr Milliseconds each = 100;
        // Each number of the countdown has four pictures. With 3 left and 250 ms since the tick,
        // frame 2 gives picture 4 * 2 + 2 = 10. After 400 ms nothing is drawn until the next tick.
        if (const auto frame = m_game.SinceTick() / each; frame < frames)
            canvas.Picture({232, 168}, m_ui.Picture({Set, 4, frames * (left - 1) + static_cast<int>(frame)}));
    }
    // Shown is included although IsPlaying leaves it out: the outcome is drawn then, but not the
    // hands.
    if (phase != Result && phase != Hands::Phase::Shown && phase != SevenWins) return;
    constexpr Milliseconds fadeTime = 430;
    const int outcome = static_cast<int>(m_game.outcome());
    canvas.Picture({205, 158}, m_ui.Picture({Set, 1, outcome}));
    // Without this limit the alpha below would become negative after the fading.
    const auto age = std::min(m_game.SincePhase(), fadeTime);
    // Each outcome has a second picture three places further on, which fades out over the first.
    // At 215 ms its alpha is 255 - 127 = 128.
    const ImgRecord mark = m_ui.Picture({Set, 1, outcome + 3});
    DrawImgRecordAlpha(canvas.target(), canvas.OnScreen({133, HandsMiddle - mark.size.height / 2}), mark,
                       static_cast<int>(255 - 255 * age / fadeTime));
}

// The opponent's hand slides in while the player's hand is still changing.
void CRockPaperScissorsGame::DrawHands(const Canvas& canvas) const {
    constexpr int speed = 120; // in pixels per second
    const ImgRecord theirs = m_ui.Picture({Set, 2, m_game.opponent(m_game.seat()).shape});
    // The way is limited before it becomes an int, however long the phase lasts; 1000 pixels are
    // more than the width of the area.
    const int way = static_cast<int>(std::min<Milliseconds>(m_game.SincePhase() * speed / 1000, 1000));
    // The part of the hand that is still outside. A hand 150 wide has 90 hidden after 500 ms and
    // is fully in after 1250 ms. In other phases it is in place at once.
    const int hidden = m_game.phase() == Rolling ? std::max(theirs.size.width - way, 0) : 0;
    // Cuts off the part of the sliding hand that is still left of the area.
    const Canvas table = canvas.Clipped(HandsArea);
    const auto draw = [&table](int x, const ImgRecord& hand) {
        table.Picture({x, HandsMiddle - hand.size.height / 2}, hand);
    };
    draw(HandsArea.left - hidden, theirs);
    // The player's hands follow the opponent's in the same group, one for each shape. Aligning by
    // the right edge allows for pictures of different widths.
    const ImgRecord own = m_ui.Picture({Set, 2, Hands::Shapes + m_game.shape()});
    draw(HandsArea.right - own.size.width, own);
}

void CRockPaperScissorsGame::DrawOver(const Canvas& canvas) {
    // The list covers the content of the window, but whatever HallWindow draws here stays above
    // it.
    if (m_game.showsPrizes) DrawPrizeList(canvas);
    HallWindow::DrawOver(canvas);
}

void CRockPaperScissorsGame::DrawPrizeList(const Canvas& canvas) const {
    const int middle = area().width() / 2;
    canvas.Picture({middle, area().height() / 2}, m_ui.Picture({Set, 0, 4}), {.anchor = Anchor::Centre});
    canvas.Text({middle, 45}, Text(Words, 10), Align::Centre);
    for (int stage = 0; stage < Hands::Opponents; ++stage) {
        constexpr int step = 21;
        // Rows are 21 apart: stage 2 is at 125 and is labelled with 3, the number of wins it
        // takes.
        const int y = 83 + step * stage;
        canvas.Text({275, y}, Text(Words, 2, stage + 1), Align::Centre);
        // A stage without a prize keeps its row, so the others don't move up.
        if (m_game.prize(stage).item != 0) canvas.Text({375, y}, m_game.prize(stage).name, Align::Centre);
    }
}
