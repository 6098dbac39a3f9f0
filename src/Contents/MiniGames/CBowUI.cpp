/*
 * Draws the archery game and passes the player's input to it. The game keeps the rules and the
 * state; the window reads its phase, age and positions for each picture. While the window is open,
 * two mouse listeners hand over presses and releases, and DrawContent reports the pointer.
 * FollowQuestion copies the game's question into m_asked and moves two toggles, one for the
 * visibility of the panel and one for the frame around an answer, and DrawOver paints the result
 * on top of the scene.
 */
#include "MiniGames/CBowUI.h"

#include "Interface/DrawFrame.h"

namespace {

constexpr TextId PrizesTitle{504, 2};

constexpr std::string_view Set = "MiniBowUI.Main", ArcherSet = "MiniBowUI.Char",
                           ArrowSet = "MiniBowArrow.Char";
constexpr std::array<std::string_view, Archery::Bows> BowSets = {"MiniBowUI.Bow.1", "MiniBowUI.Bow.2",
                                                                 "MiniBowUI.Bow.3"};
constexpr int Words = 520;
constexpr int Background = 27;
// Flashes and the arrow are placed relative to the archer, so moving him takes them along: the
// arrow starts at (242, 187).
constexpr Point Archer{-8, 17}, Flashes = Archer + Point{35, 25}, ArrowStart = Archer + Point{250, 170};
// The buttons MsgL and MsgR use these corners with an area of 80 by 40, so a change of size here
// needs the same change there.
constexpr std::array<Rect, 2> Answers = {Rect{305, 200, 385, 240}, Rect{395, 200, 475, 240}};

using enum Archery::Phase;

} // namespace

CBowUI::CBowUI(Ui& ui, MiniGames& hall, Archery& game)
    : HallWindow{ui,
                 hall,
                 {.id = Id,
                  .images = HallLook::Files(game.pictures),
                  .background = {Set, 0, Background},
                  .at = {{0, -66}, 1, 1}}},
      m_game{game} {
    AddBonusGauge({Set, 0, 15}, {53, 9});
    AddButtons();
    AddTexts();
}

void CBowUI::AddButtons() {
    // Both arrows share this condition, so they are enabled and disabled together.
    const ByNumber<bool> mayChoose = [this] { return m_game.MayChoose(); };
    Buttons({
        {"Prev",
         {534, 151},
         {Set, 0, {23, 26, 25, 24}},
         [this] { m_game.ChooseBow(-1); },
         {.enabled = mayChoose}},
        {"Next",
         {656, 151},
         {Set, 0, {19, 22, 21, 20}},
         [this] { m_game.ChooseBow(1); },
         {.enabled = mayChoose}},
        {"MsgL",
         Answers[0].origin(),
         Area(80, 40),
         [this] { m_game.Answer(true); },
         {.when = [this] { return m_game.question().has_value(); }}},
        {"MsgR",
         Answers[1].origin(),
         Area(80, 40),
         [this] { m_game.Answer(false); },
         {.when = [this] { return m_game.question().has_value(); }}},
        {"Bonus",
         {576, 3},
         {Set, 0, {17, 18, 16, -1}},
         [this] { m_hall.OpenBonus(); },
         {.enabled = [this] { return m_hall.MayOpenBonus(); }}},
    });
}

void CBowUI::AddTexts() {
    constexpr auto centre = Align::Centre;
    // Looks the bow up anew at each call, so price and difficulty follow the choice.
    const auto bow = [this]() -> const Archery::Bow& { return m_game.bow(m_game.bow()); };
    Texts({
        {[this] { return Text(Words, 22, m_game.score()); },
         {479, 243},
         Align::Right,
         "",
         {.when = [this] { return m_game.phase() == Result; }}},
        {PrizesTitle, {608, 9}, centre},
        {[this] { return Text(Words, m_game.wind() + 1); }, {609, 110}, centre},
        {[this] { return Text(Words, m_game.bow() + 9); }, {607, 150}, centre},
        {[this, bow] { return Text(Words, 12, bow().price); }, {607, 165}, centre},
        {[this, bow] { return Text(Words, 13, bow().shown); }, {607, 180}, centre},
        {[this] { return JoinStrings(m_game.history(), "\n"); }, {606, 208}, centre, "", {.line = 15}},
    });
}

// The listeners live as long as the hooks in m_hand, which OnClose clears. Positions arrive
// relative to the screen, but the game counts from the corner of the window.
void CBowUI::OnOpen(int) {
    const auto here = [this](const MouseInput& mouse) { return mouse.at - area().origin(); };
    auto& places = m_hall.tools().places;
    m_hand = {
        places.leftPress.Add(LeftPressPlace::Listeners, [this](const MouseInput&) { return m_game.Press(); }),
        places.leftRelease.Add(LeftReleasePlace::Listeners, [this, here](const MouseInput& mouse) {
            return m_game.Release(here(mouse));
        })};
    // A question left over from the last visit must not fade out now.
    m_panel.SnapToPoint(1);
}

void CBowUI::DrawContent(const Canvas& canvas) {
    constexpr int firstWind = 7;
    constexpr Point targetMiddle{199, 147}, crosshairMiddle{200, 150};
    // Press gets no position, so the game depends on this report of the pointer, made at each
    // drawing.
    m_game.PointAt(m_ui.pointer.at - area().origin());
    FollowQuestion();

    canvas.Picture({568, 43}, m_ui.Picture({Set, 0, firstWind + m_game.wind()}));
    // Each bow has its own target: pictures 2 to 4 belong to bows 0 to 2. The middle of the
    // picture is subtracted because Picture is given its corner here.
    canvas.Picture(m_game.target() - targetMiddle, m_ui.Picture({Set, 0, 2 + m_game.bow()}));
    DrawArcher(canvas);
    DrawArrow(canvas);
    if (m_game.IsAimed()) canvas.Picture(m_game.crosshair() - crosshairMiddle, m_ui.Picture({Set, 0, 5}));
    if (m_game.phase() == Result) DrawResult(canvas);
}

// Archer and bow are separate pictures with the same pose number, which keeps them together in
// each motion.
void CBowUI::DrawArcher(const Canvas& canvas) const {
    struct Motion {
        Milliseconds each;
        std::vector<int> poses;
        bool again = true;
    };
    // One motion for each phase, in the order of Archery::Phase. A motion that isn't repeated
    // stops at its last pose.
    static const std::array<Motion, 6> motions = {
        {{300, {26, 25, 24, 25}},
         {90, {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16}, false},
         {180, {15, 14, 13, 12, 13, 14}},
         {60, {16, 17, 18, 19, 20, 21, 22, 23, 24, 25}, false},
         {180, {26, 25, 24, 25}},
         {240, {26, 25, 24, 25}}}};
    const auto& [each, poses, again] = At(motions, m_game.phase());
    const auto step = static_cast<std::size_t>(m_game.age() / each);
    // While Drawing, an age of 450 ms gives step 5 and pose 5; from 1440 ms on the bow stays at
    // pose 16. While Aiming, the six poses start again after 1080 ms.
    const int pose = poses[again ? step % poses.size() : std::min(step, poses.size() - 1)];
    canvas.Picture(Archer, m_ui.Picture({ArcherSet, 0, pose}));
    // A raised bow ends at the title.
    canvas.Clipped({0, 29, area().width(), area().height()})
        .Picture(Archer, m_ui.Picture({At(BowSets, m_game.bow()), 0, pose}));
}

// Also draws the flashes at the shot and for a critical hit.
void CBowUI::DrawArrow(const Canvas& canvas) const {
    constexpr Milliseconds each = 60;
    constexpr Point middle{260, 125};
    if (m_game.phase() != Flying) return;
    const auto flash = [&](Milliseconds age, int first, int count) {
        // Draws nothing once the frames are used up: the flash of the shot is over after 180 ms,
        // the critical one after 240 ms.
        if (const int frame = static_cast<int>(age / each); frame < count)
            canvas.Picture(Flashes, m_ui.Picture({ArrowSet, 0, first + frame}));
    };
    flash(m_game.age(), 12, 3);
    const auto critical = m_game.SinceCritical();
    // The arrow looks special just as long as the critical flash lasts.
    const bool isSpecial = critical && *critical < 4 * each;
    if (critical) flash(*critical, 8, 4);
    const int frame = static_cast<int>(m_game.flight() / 0.2f);
    // Frame 5 is reached when flight is 1: the arrow has arrived and disappears.
    if (frame >= 5) return;
    const Point way = m_game.aim() - ArrowStart;
    // The arrow flies in a straight line. With an aim of (442, 87) and a flight of 0.5 it is at
    // (342, 137).
    const Point at = ArrowStart + Point{static_cast<int>(static_cast<float>(way.x) * m_game.flight()),
                                        static_cast<int>(static_cast<float>(way.y) * m_game.flight())};
    // The last two fifths of the flight share picture 3; the special arrow uses pictures 4 to 7 in
    // the same way.
    canvas.Picture(at - middle, m_ui.Picture({ArrowSet, 0, std::min(frame, 3) + (isSpecial ? 4 : 0)}));
}

void CBowUI::DrawResult(const Canvas& canvas) const {
    constexpr Point markMiddle{219, 141};
    const Point middle{area().width() / 2, area().height() / 2};
    canvas.Picture(middle, m_ui.Picture({Set, 0, 0}), {.anchor = Anchor::Centre});
    // A score of 0 means that there is no hit to mark.
    if (m_game.score() > 0) canvas.Picture(middle + m_game.mark() - markMiddle, m_ui.Picture({Set, 0, 1}));
}

// When the next game starts, a panel that is still fading disappears.
void CBowUI::FollowQuestion() {
    if (m_game.question()) {
        // State 0 means shown. A new question starts from invisible, even if the last one is still
        // fading.
        if (m_panel.state != 0) m_panel.SnapToPoint(1), m_panel.ShowFirst();
        m_asked = *m_game.question();
    } else if (m_panel.state == 0) {
        // m_asked still holds the last question here. The one about coins fades out, the one about
        // playing again vanishes at once.
        m_asked.needsCoins ? m_panel.SelectPoint(1) : m_panel.SnapToPoint(1);
    }
    const Point pointer = m_ui.pointer.at - area().origin();
    // Point 1 of m_light has the value 0 and stands for the left answer, hence the reversed
    // number. Outside both answers the last choice stays.
    for (const std::size_t answer : {0, 1})
        if (Answers[answer].contains(pointer)) m_light.SelectPoint(1 - answer);
    m_panel.Update(m_ui.clock);
    m_light.Update(m_ui.clock);
}

void CBowUI::DrawOver(const Canvas& canvas) {
    if (m_panel.current > 0.01f) DrawQuestion(canvas);
    HallWindow::DrawOver(canvas);
}

void CBowUI::DrawQuestion(const Canvas& canvas) const {
    constexpr Size panel{300, 200};
    constexpr int border = 5, step = 20;
    const Point middle{area().width() / 2, area().height() / 2};
    // The shade follows the fading: at 0.5 its alpha is 79, at most it is 159.
    const Colour shade{0, 0, 0, static_cast<std::uint8_t>(m_panel.current * 159)};
    const Rect board = Rect::at(middle - Point{panel.width / 2, panel.height / 2}, panel);
    canvas.Fill(board, shade);
    DrawFrame(canvas, board, shade, border);
    // Words and answers appear only when the panel is dark enough.
    if (m_panel.current <= 0.3f) return;

    // The first of two neighbouring texts, one for each answer: 19 and 20 for coins, 17 and 18 for
    // another game.
    const int words = m_asked.needsCoins ? 19 : 17;
    for (const int answer : {0, 1}) {
        const Rect place = At(Answers, answer);
        canvas.Fill(place, Argb(0x2FFFFFFF));
        DrawFrame(canvas, place, Argb(0x3F0000FF), border);
        canvas.Text({(place.left + place.right) / 2, (place.top + place.bottom) / 2 - 5},
                    "$P$9" + Text(Words, words + answer), Align::Centre);
    }
    Point at = middle - Point{0, 60};
    const std::string body = m_asked.needsCoins ? Text(Words, 16) : Text(Words, 15, m_asked.prize);
    for (const auto& line : SplitString(Text(Words, 21) + "\n\n" + body, "\n")) {
        canvas.Text(at, "$P$7" + line, TextStyle{.align = Align::Centre, .font = FontSlot::Large14});
        at.y += step;
    }
    // The frame glides between the answers, which are 90 apart: at 0.5 it is 45 to the right of
    // the first.
    const int way = static_cast<int>(m_light.current * static_cast<float>(Answers[1].left - Answers[0].left));
    DrawFrame(canvas, Answers[0] + Point{way, 0}, Argb(0xAFFFFFFF), 2);
}

void CBowUI::DrawOnPage(const Canvas& page) {
    constexpr int step = 21;
    constexpr Point numbers{55, 130}, names{125, 130};
    for (int number = 1; const std::string& prize : m_game.prizes()) {
        // Taken before number goes up, so that number and name share a line: the first prize is at
        // 130, the second at 151.
        const Point down{0, step * (number - 1)};
        page.Text(numbers + down, "$P$9" + std::to_string(number++), Align::Centre);
        page.Text(names + down, "$P$9" + prize, Align::Centre);
    }
}
