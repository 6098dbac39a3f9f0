/*
 * Runs one shot from the invitation to the result. Opening in mode Playing begins the shot, a
 * click sends it to the server through Play, and Decide hands the answer to m_shot. Step moves the
 * shot on and turns each change of phase into words, a sound or the final mode. Drawing only reads
 * m_shot.
 */
#include "EventGames/ArcheryGame.h"

namespace {

constexpr std::string_view Set = "event_bow_main", Target = "event_bow_tg";
// The pictures of both sets; a button has four.
enum Picture { InvitationBoard, CrossButton, JoinButton = 5, DeclineButton = 9, DoneButton = 13 };
enum TargetPicture { Wheel, Bow, Arrow, GaugeFrame, Gauge };

// Where things are on the screen.
constexpr Rect Shade = Rect::at({202, 28}, {395, 389});
constexpr PointF WheelMiddle{400, 144};
constexpr Point BowAt{333, 390}, GaugeAt{327, 290}, GaugeInside{3, 3};

constexpr TextId NoRoom{294, 0};
constexpr int Remarks = 302; // group of texts
// The gap after FirstRing holds the texts of the rings: a score of 1 gives text 1 and a score of 3
// gives text 3. Text 4 is the miss, so the scores can't go higher without moving the later words.
enum Words { Welcome, FirstRing, Miss = 4, MayShoot, AimWell };
constexpr int Flight = 0; // sound

} // namespace

ArcheryGame::ArcheryGame(const GameTools& game)
    : FairGame{game,
               Kind::Bow,
               Playing,
               {.id = Id,
                .images = {{std::string{Set}, "data\\Event\\event_bow_main.dat", ImageFile::List},
                           {std::string{Target}, "data\\Event\\event_bow_tg.dat", ImageFile::List}},
                .size = {Screen.width, Floor}}},
      m_shot{game.world.random} {
    const auto close = [this] { Hide(); };
    Pictures({{{Set, 0, InvitationBoard}, {250, 116}, {.modes = {Invited}}}});
    Buttons({{"Leave", {526, 124}, Look(Set, CrossButton), [this] { Leave(); }, {.modes = {Invited}}},
             {"Join", {447, 263}, Look(Set, JoinButton), [this] { Enter(); }, {.modes = {Invited}}},
             {"Decline", {496, 263}, Look(Set, DeclineButton), [this] { Leave(); }, {.modes = {Invited}}},
             {"Done",
              {466, 317},
              Look(Set, DoneButton),
              close,
              {.modes = {Over}, .when = [this] { return m_shot.IsHit(); }}},
             {"Missed", {573, 32}, Look(Set, CrossButton), close, {.modes = {Over}, .when = [this] {
                                                                       return !m_shot.IsHit();
                                                                   }}}});
}

void ArcheryGame::Enter() {
    // Without a free place in the inventory the player can't join; the invitation stays open, so
    // another try is possible.
    if (m_game.world.items.CountFree(ItemContainer::Inventory) == 0) return m_game.world.Tell(NoRoom);
    Join();
}

void ArcheryGame::Say(int words) { m_game.world.Tell({Remarks, words}, NoticeColour::Green); }

void ArcheryGame::OnOpen(int mode) {
    FairGame::OnOpen(mode);
    if (mode != Playing) return;
    m_shot.Begin();
    m_game.world.notices.clear_notice_lines(); // those of earlier shots would cover the wheel
    Say(Welcome);
}

// A click anywhere shoots.
bool ArcheryGame::OnMouse(const MousePress& press) {
    constexpr int shoots = 1;
    // Only the phase Ready takes a shot. The click goes on to FairGame in any case, because the
    // buttons need it too.
    if (press.button == MouseButton::Left && mode() == Playing && m_shot.phase() == Phase::Ready)
        Play({shoots, m_shot.Shoot()});
    return FairGame::OnMouse(press);
}

void ArcheryGame::Decide(const Result& result) { m_shot.Hit(result[0]); }

void ArcheryGame::Step() {
    if (mode() != Playing) return;
    // Comparing the phase before and after makes each message and sound come once per change. A
    // change made outside m_shot.Step, between two calls, goes unnoticed here.
    const Phase before = m_shot.phase();
    m_shot.Step();
    const Phase now = m_shot.phase();
    if (now == before) return;
    if (now == Phase::Ready) Say(MayShoot), Say(AimWell);
    if (now == Phase::Flying) m_ui.playSound(Flight);
    if (now != Phase::Over) return;
    Say(m_shot.IsHit() ? FirstRing + m_shot.score() - 1 : Miss);
    Turn(Over);
}

void ArcheryGame::DrawContent(const Canvas& screen) {
    if (mode() < Playing) return;
    screen.Fill(Shade, Argb(0x64000000));
    DrawTurned(screen, {Target, 0, Wheel}, {WheelMiddle, m_shot.angle()});
    screen.Picture(BowAt, m_ui.Picture({Target, 0, Bow}));

    constexpr int whole = 100;
    const ImgRecord gauge = m_ui.Picture({Target, 0, Gauge});
    // The gauge runs to 100: at 50, a picture 120 wide is shown for 60. Clipping cuts the picture
    // off there instead of squeezing it.
    const Size filled{gauge.size.width * m_shot.gauge() / whole, gauge.size.height};
    screen.Picture(GaugeAt, m_ui.Picture({Target, 0, GaugeFrame}));
    screen.Clipped(Rect::at(GaugeAt + GaugeInside, filled)).Picture(GaugeAt + GaugeInside, gauge);

    // The arrow's position is relative to the middle of the wheel, so both stay together if
    // WheelMiddle changes.
    const auto& arrow = m_shot.arrow();
    if (arrow.alpha > 0)
        DrawTurned(screen, {Target, 0, Arrow}, {WheelMiddle + arrow.at, arrow.turn, arrow.size, arrow.alpha});
}
