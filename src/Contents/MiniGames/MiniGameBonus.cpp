/*
 * Draws the board of prizes from the state of the PrizeBoard and changes nothing in that game.
 * Each frame first matches the lamp patterns to the state, then draws from back to front: the
 * light, the side panel, the cells, the amount and the lamps. The texts read the game through
 * callbacks, so the list of prizes gives way to the result without any notice from the game. The
 * timing of the panel comes from the time since the result.
 */
#include "MiniGames/MiniGameBonus.h"

#include "Graphic/TextCodes.h"
#include "MiniGames/Shine.h"

namespace {

constexpr std::string_view Set = "BonusMainUI";
enum Group { Boards, Opening, Prizes, Light, OuterLamps, DigitPictures, InnerLamps };
constexpr int Words = 521;
constexpr TextId PrizesTitle{Words, 1}, Congratulation{Words, 3};
constexpr Point PrizePanel{441, 16}, Prize{546, 93};
constexpr int CellStep = 72;

using enum PrizeBoard::State;

// Cells are numbered clockwise from the top left corner.
Point PlaceOf(int cell) {
    constexpr int left = 77, right = 365, top = 45, bottom = 261;
    // The sides share their corners: cell 4 is at 77 + 4 * 72 = 365, the right edge, and cell 7 at
    // 45 + 3 * 72 = 261, the bottom edge. Cell 11 is the bottom left corner, and cell 13 at height
    // 117 is the last before cell 0.
    if (cell < 5) return {left + CellStep * cell, top};
    if (cell < 8) return {right, top + CellStep * (cell - 4)};
    if (cell < 12) return {right - CellStep * (cell - 7), bottom};
    return {left, bottom - CellStep * (cell - 11)};
}

std::vector<Point> Frame() {
    constexpr int step = 73;
    std::vector<Point> lamps;
    // The 18 lamps run clockwise from the top left, 5 along the top and bottom and 4 along each
    // side, so the bottom and left rows count backwards.
    for (int i = 0; i < 5; ++i) lamps.push_back({36 + step * i, 0});
    for (int i = 0; i < 4; ++i) lamps.push_back({365, 36 + step * i});
    for (int i = 0; i < 5; ++i) lamps.push_back({329 - step * i, 292});
    for (int i = 0; i < 4; ++i) lamps.push_back({0, 256 - step * i});
    return lamps;
}

} // namespace

MiniGameBonus::MiniGameBonus(Ui& ui, MiniGames& hall, PrizeBoard& game)
    : HallWindow{ui,
                 hall,
                 {.id = Id,
                  .images = HallLook::Files(game.pictures),
                  .background = {Set},
                  .at = HallLook::Board(ui)}},
      m_game{game}, m_inner{hall.tools().world.files.folder, "data\\inter\\BonusRewordNeon.dat"},
      m_outer{Frame()} {
    const DataFolder& folder = hall.tools().world.files.folder;
    m_inner.LoadPattern(folder, "data\\inter\\NeonSignRes.dat");
    m_outer.LoadPattern(folder, "data\\inter\\NeonSignRes01.dat");
    AddTexts();
}

void MiniGameBonus::AddTexts() {
    constexpr int listed = 10;
    constexpr Point step{0, 22};
    constexpr auto centre = Align::Centre;
    const auto isListed = [this](int row) {
        // Rows past the end of the prizes stay hidden, so a list of 8 leaves the last two of the
        // ten rows empty.
        return !ShowsResult() && static_cast<std::size_t>(row) < m_game.prizes().size();
    };
    const auto prize = [this](int row) -> const PrizeBoard::Cell& { return At(m_game.prizes(), row); };
    const RowOptions list{.count = listed, .step = step, .when = isListed};
    const RowOptions result{.when = [this] { return ShowsResult(); }};
    Texts({
        {PrizesTitle, {512, 33}, centre, "", {.when = [this] { return !ShowsResult(); }}},
        {[prize](int row) { return prize(row).name; }, {503, 61}, Align::Left, "", list},
        {[prize](int row) { return prize(row).chance; }, {603, 61}, Align::Right, "", list},
        {[this] { return m_game.target() ? m_game.cell(*m_game.target()).name : ""; },
         {546, 130},
         centre,
         "",
         result},
        {[this] { return Money(static_cast<std::uint64_t>(m_game.amount())); },
         {546, 150},
         centre,
         "",
         result},
        {Congratulation, {548, 233}, centre, "", result},
    });
}

bool MiniGameBonus::ShowsResult() const { return m_game.state() == Result || m_game.state() == Rewarded; }

void MiniGameBonus::SetNeon(bool outer, int pattern) { (outer ? m_outer : m_inner).SetPattern(pattern); }

void MiniGameBonus::FollowState() {
    const auto state = m_game.state();
    // The patterns are set only when the state changes, so one chosen through SetNeon lasts until
    // then. m_lit starts empty, which makes the first frame set them too.
    if (std::exchange(m_lit, state) == state) return;
    m_inner.SetPattern(state == Running || state == Stopping ? 14 : state == Result ? 12 : 8);
    // While stopping, the outer lamps aren't drawn, so their pattern can stay as it is.
    if (state != Stopping) m_outer.SetPattern(state == Running ? 16 : state == Result ? 0 : 14);
}

void MiniGameBonus::DrawContent(const Canvas& canvas) {
    FollowState();
    const auto state = m_game.state();
    const auto lights = m_ui.images.GetImage(Set);
    const int pictures = lights && lights->count() > Light ? lights->Getimgdata(Light).count() : 0;
    // Changes the picture every 670 ms: 1500 ms after the result it is number 2, if there are more
    // than two. Testing the count first avoids a remainder by zero when the pictures are missing.
    const int flicker =
        ShowsResult() && pictures > 0 ? static_cast<int>(m_game.SinceResult() / 670) % pictures : 0;
    canvas.Picture(PlaceOf(m_game.light()), m_ui.Picture({Set, Light, flicker}), {.anchor = Anchor::Centre});
    DrawPanel(canvas);
    for (int cell = 0; cell < PrizeBoard::Cells; ++cell) DrawCell(canvas, PlaceOf(cell), cell);
    DrawAmount(canvas);
    if (state != Running && state != Stopping) m_outer.Draw(canvas.Moved({38, 6}), m_ui, {Set, OuterLamps});
    if (state != Running) m_inner.Draw(canvas, m_ui, {Set, InnerLamps});
}

void MiniGameBonus::DrawCell(const Canvas& canvas, Point middle, int cell) const {
    const int kind = m_game.cell(cell).kind;
    // Kinds 1 to 9 are their own picture. Larger ones use their last digit plus 6, so 12 shows
    // picture 8, and kinds below 1 show picture 0.
    const int picture = kind < 1 ? 0 : kind < 10 ? kind : kind % 10 + 6;
    canvas.Picture(middle, m_ui.Picture({Set, Prizes, picture}), {.anchor = Anchor::Centre});
}

// The panel opens before the prize appears, and closes when the light behind it has faded.
void MiniGameBonus::DrawPanel(const Canvas& canvas) const {
    if (!ShowsResult() || !m_game.target()) return canvas.Picture(PrizePanel, m_ui.Picture({Set, Boards, 1}));
    const auto images = m_ui.images.GetImage(Set);
    // An empty group gives -1 here, which is raised to 0 before use.
    const int last = images && images->count() > Opening ? images->Getimgdata(Opening).count() - 1 : 0;
    constexpr auto openTime = static_cast<int>(PrizeBoard::OpenTime);
    constexpr auto closes = openTime + static_cast<int>(PrizeBoard::ShineTime);
    // Capping the age at the end of the closing keeps the remaining time below from turning
    // negative.
    const int age = static_cast<int>(std::min<Milliseconds>(m_game.SinceResult(), closes + openTime));
    // The smallest of the three opens the panel, holds it and closes it. With an OpenTime of 300
    // and a ShineTime of 1000, say, ages 150 and 1450 both give 150, half open. A rewarded prize
    // has the panel shut.
    const int open = m_game.state() == Rewarded ? 0 : std::min({age, openTime, closes + openTime - age});
    // Multiplying before dividing keeps the fraction: with last = 6, half open is 6 * 150 / 300 =
    // picture 3.
    canvas.Picture(PrizePanel, m_ui.Picture({Set, Opening, std::max(last, 0) * open / openTime}));
    if (m_game.shine() > 0 && m_game.shine() < 1) DrawShine(canvas, Prize, 96, m_game.shine());
    // The prize comes after the shine, so it lies on top of it.
    DrawCell(canvas, Prize, *m_game.target());
}

// Digits that aren't revealed yet keep rolling.
void MiniGameBonus::DrawAmount(const Canvas& canvas) const {
    constexpr Point last{301, 154};
    constexpr int step = 20, rolling = 9;
    if (m_game.state() == Failed) return;
    const bool isTold = m_game.state() != Waiting && m_game.state() != Running;
    const int roll = static_cast<int>(m_ui.clock.GetElapsedMs() / 17 % rolling);
    std::int64_t rest = m_game.amount();
    // Goes from the last digit to the left, 20 pixels each: 1250 puts 0 at 301 and 5 at 281.
    for (int place = 0; place < PrizeBoard::Digits; ++place, rest /= 10) {
        int digit = 0;
        // Before the amount is told, all places show 0. While stopping, the places not yet shown
        // roll through 0 to 8, and in later states the loop ends there, so nothing is drawn to
        // their left.
        if (isTold && place < m_game.shownDigits())
            digit = static_cast<int>(rest % 10);
        else if (m_game.state() == Stopping)
            digit = roll;
        else if (isTold)
            break;
        canvas.Picture(last - Point{step * place, 0}, m_ui.Picture({Set, DigitPictures, digit}),
                       {.anchor = Anchor::Centre});
    }
}
