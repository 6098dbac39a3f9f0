/*
 * Runs a visit to the slot machine, from the server's permission to the end. Each game goes
 * through fixed steps: Play asks the server, the answer sets m_result and lets the lamp rise,
 * Blink spins the reels towards that result, and prize() reveals it once reels and lamp are at
 * rest. Update moves all this on and does nothing while m_mode is 0. Lamp and reels share m_since,
 * as they need it one after the other.
 */
#include "SlotMachine/Gamble.h"

#include "Interface/Dialogs/GameMessageBox.h"
#include "Play/NpcServices.h"
#include "SlotMachine/SlotMachine.h"
#include "Support/TextCode.h"

namespace {

constexpr int Main = 72;
// The answer to each request has the next number: 3, 5 and 7.
enum Request { Start = 2, Stopped = 4, GoAway = 6 };

constexpr int Errors = 379; // group of texts
constexpr TextId NoRoom{Errors, 8}, LosesPrize{440, 0}, LeavesMachine{440, 1};

} // namespace

Gamble::Gamble(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {Main, 1, &Gamble::RecvGambleEnterAck},
        {Main, 3, &Gamble::RecvGambleStartgameAck},
        {Main, 5, [](Gamble&) {}}, // the item that was won comes by itself
        {Main, 7, &Gamble::End},
        {Main, 8, &Gamble::RecvGambleItemMsg},
        {Main, 9, &Gamble::RecvGambleError},
    });
    m_packets.ReadAlong({{85, 152, [](Gamble& gamble, PacketReader in) {
                              constexpr std::size_t most = 127;
                              gamble.m_words = SplitString(in.rest(most), "\n");
                          }}});
    m_places.Attach({{MovePlace::HeroDone, &Gamble::Update}, {ResetPlace::MiniGames, &Gamble::End}});
    m_hooks = {game.ui.windows.Provide<SlotMachine>(*this), game.world.OnArrived.Add([this] { End(); }),
               game.ui.ask.gambles.Add([this] { return m_mode != 0; }),
               game.ui.ask.gameOnScreen.Add([this] { return m_mode != 0 ? SlotMachine::Id : 0; })};
}

void Gamble::RecvGambleEnterAck(PacketReader in) {
    const int mode = in.u8();
    // Has to come before gameOnScreen is asked: this class answers that question too, and an
    // earlier visit would count as a game on the screen.
    End();
    if (mode == 0) return;
    const auto refuse = [this] { m_game.net.game().Send({Main, GoAway}); };
    if (!m_game.world.choice.Arrives() || m_game.ui.ask.gameOnScreen() != 0) return refuse();
    m_game.ui.windows.close_all_windows();
    m_game.services.OnLeave();
    if (!m_game.ui.windows.ShowWindow(1, SlotMachine::Id))
        return refuse(); // the player is busy with something else
    // Set only after the window has opened, so a refused visit leaves the mode at 0.
    m_mode = mode;
}

void Gamble::End() {
    m_mode = 0;
    m_result = SlotReels::Nothing;
    m_reels.Stop();
    m_coins.Hide(m_game.world.random);
    m_announces = Lamp::Off;
    m_lamp = 0;
    m_answer.Forget();
    auto& windows = m_game.ui.windows;
    // The message box is closed only if it shows this game's question; boxes of others stay open.
    if (const auto box = windows.GetWindow(GameMessageBox::Id); box && box->mode() == GameMessageBox::Gamble)
        windows.ShowWindow(0, GameMessageBox::Id);
    windows.ShowWindow(0, SlotMachine::Id);
}

void Gamble::Ask(int sub) {
    m_game.net.game().Send({Main, sub});
    // A further question leaves a wait that is already counted as it is, instead of starting it
    // anew.
    if (m_answer.count() == 0) m_answer.Ask(m_game.world.now());
}

// While the reels turn, a press hurries them, so it is allowed. Otherwise the lamp must be out and
// no answer on its way.
bool Gamble::mayPlay() const {
    return m_reels.turns() || (m_announces == Lamp::Off && !m_answer.IsOnItsWay(m_game.world.now()));
}

void Gamble::Play() {
    if (!mayPlay()) return;
    m_game.ui.presses.Changed(); // the second half of a double click pays for no other game
    if (m_reels.turns()) return m_reels.Hurry();
    // Room for a prize is checked before the game is asked for.
    if (m_game.world.items.CountFree(ItemContainer::Inventory) == 0) return m_game.world.Tell(NoRoom);
    m_answer.Forget();
    // Clears the last prize, so that it is no longer shown and Leave does not warn about it.
    m_result = SlotReels::Nothing;
    Ask(Start);
}

// A player who leaves before the reels have stopped loses the prize.
void Gamble::Leave() {
    if (m_answer.IsOnItsWay(m_game.world.now())) return; // the next game may be paid for by now
    // The server has been silent for too long, so the visit ends without its consent.
    if (m_answer.IsMissing(m_game.world.now())) return End();
    // Lamp::Falls needs no test, because Blink spins the reels at the moment the lamp begins to
    // fall.
    const bool plays = m_reels.turns() || m_announces == Lamp::Rises;
    if (!plays || m_result == SlotReels::Nothing) return Ask(GoAway);
    m_game.ui.windows.ShowMessageBox(
        GameMessageBox::Gamble,
        {.lines = {m_game.world.texts.GetGameText(LeavesMachine), m_game.world.texts.GetGameText(LosesPrize)},
         .yes = [this] { Ask(GoAway); }});
}

void Gamble::RecvGambleStartgameAck(PacketReader in) {
    const int result = in.u8();
    if (m_mode == 0) return;
    m_answer.Forget();
    // Any larger number counts as Nothing, which therefore has to stay the highest value.
    m_result = std::min<int>(result, SlotReels::Nothing);
    if (m_reels.turns() || m_announces != Lamp::Off) return;
    m_announces = Lamp::Rises;
    m_since = m_game.world.now();
}

void Gamble::RecvGambleItemMsg(PacketReader in) {
    constexpr std::size_t most = 24;
    const std::string name = in.rest();
    // The amount comes after the name and one more byte: with a name of 5 bytes it is 6 bytes
    // behind the header. This needs the full length, so the name is cut afterwards.
    m_amount = in.at(PacketHeaderSize + name.size() + 1).u8();
    m_name = CutText(name, most);
}

void Gamble::RecvGambleError(PacketReader in) {
    // An error is an answer as well; without this the player would have to wait before playing
    // again.
    m_answer.Forget();
    m_game.world.Tell({Errors, in.u8()});
}

std::optional<Gamble::Prize> Gamble::prize() const {
    // The test of the lamp matters between the server's answer and the spin, when the result is
    // known but the reels still stand.
    if (m_result == SlotReels::Nothing || m_reels.turns() || m_announces != Lamp::Off) return {};
    return Prize{m_result, m_name, m_amount};
}

bool Gamble::isLit() const {
    constexpr Milliseconds each = 500;
    // Counts from the stop of the reels: dark after 300 ms, lit after 700, dark again after 1100.
    return prize() && (m_game.world.now() - m_since) / each % 2 == 1;
}

void Gamble::Update() {
    if (m_mode == 0) return;
    // Comes before Turn, so that reels which start now already move in this update.
    Blink();
    const Milliseconds passed = m_game.world.clock.delta();
    if (m_reels.Turn(passed)) {
        m_since = m_game.world.now();
        m_game.net.game().Send({Main, Stopped});
    }
    if (const auto won = prize(); won && won->symbol == SlotReels::Best)
        m_coins.Shine(passed, m_game.world.random);
}

// The lamp lights up, the reels begin to turn, and it goes out again.
void Gamble::Blink() {
    constexpr Milliseconds each = 10;
    // Makes up for slow frames: after 35 ms it takes three steps and keeps the remaining 5 ms. The
    // lamp climbs from 0 to 5, spins the reels there and sinks back to 0.
    for (; m_announces != Lamp::Off && m_game.world.now() >= m_since + each; m_since += each)
        if (m_announces == Lamp::Rises && ++m_lamp == Lamps - 1) {
            m_announces = Lamp::Falls;
            m_reels.Spin(m_result, m_game.world.random);
        } else if (m_announces == Lamp::Falls && --m_lamp == 0) {
            m_announces = Lamp::Off;
        }
}
