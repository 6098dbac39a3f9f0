/*
 * Runs the game as a chain of phases driven by the clock, the player and the server's answers.
 * Start asks the hall for a paid start, and OnStart begins the rolling. When the countdown ends or
 * the player stops the hand, Reveal asks for the outcome, and OnControl sets both the result and
 * the hand that fits it. GoOn and GiveUp then share one request, and m_stops remembers which of
 * them RecvGoStop is answering. Going on leads to the next opponent, while stopping leads to the
 * reward and back to Ready.
 */
#include "MiniGames/Hands.h"

#include "Data/Tables/NumberGroups.h"

namespace {

constexpr int Talks = 508, ShapeTalks = 515; // groups of texts: one for each opponent, one for each shape
constexpr TextId GivesUp{518, 8}, HasWon{518, 9}, TakesPrize{518, 11}, TooFewCoins{520, 16};
constexpr int RollTime = 6, ResultTime = 3; // in seconds

constexpr GamePictures Pictures[] = {{"RPSMainUI", "data\\inter\\RPSMainUI.dat", 7},
                                     {"quest", "data\\quest\\quest.dat", 1, ImageFile::TextureList}};

} // namespace

Hands::Hands(MiniGames& hall)
    : MiniGame{Kind::Hands, WindowId::CRockPaperScissorsGame, Pictures, {"RPSMainUI", 0, 5}}, m_hall{hall},
      m_packets{hall.tools().net.game(), *this} {
    constexpr auto main = "P_MINI_GAME";
    m_packets.Attach({
        {MiniGames::Main, 22, main, "P_MINI_GAME_GO_STOP_ACK", 0, &Hands::RecvGoStop},
        {MiniGames::Main, 30, main, "P_MINI_GAME_GET_RPS_INFO_ACK", 0,
         [](Hands& game, PacketReader in) { game.m_price = in.i32(); }},
    });
}

void Hands::Enter() {
    // The table is read once and then kept for later visits.
    if (m_known.empty()) LoadOpponents();
    m_opponents = {};
    m_prizes = {};
    showsPrizes = false;
    SetPhase(Phase::Ready);
    AskForPrizes();
}

// Only the last group in the file is used.
void Hands::LoadOpponents() {
    constexpr Known usual{2665, 9};
    const auto file = ReadNumberGroups(m_hall.tools().world.files.folder, "data\\ext\\RPSRes.dat", 3);
    // A record holds place, npc and portrait. Otherwise all seven places get the same usual
    // opponent, so a table is there in either case.
    if (file.exact && !file.groups.empty())
        for (const auto& record : file.groups.back()) m_known[record[0]] = {record[1], record[2]};
    else
        for (int place = 0; place < Opponents; ++place) m_known[place] = usual;
}

void Hands::AskForPrizes() {
    m_second.Restart(m_hall.now());
    m_prizeCount = 0;
    m_hall.AskPrizes();
    m_hall.Send({MiniGames::Main, HallRequest::PriceOfHands});
    m_hall.AskBonus();
}

void Hands::SetPhase(Phase phase) {
    m_phase = phase;
    m_phaseBegan = m_hall.now();
    // Restarting the beat gives the first second of the countdown its full length.
    m_second.Restart(m_phaseBegan);
    if (phase == Phase::Ready) m_wins = 0;
    m_countdown = phase == Phase::Result ? ResultTime : RollTime;
}

void Hands::Start() {
    ShuffleOpponents();
    // The opponents are already shuffled here, so they change even when the coins don't suffice
    // and no start is asked.
    if (static_cast<std::int64_t>(m_hall.coins()) < m_price) return OfferCoins();
    m_hall.AskStart();
}

// The order is random, but neighbours never show the same shape.
void Hands::ShuffleOpponents() {
    m_opponents = {};
    m_seat = 0;
    if (m_known.empty()) return;
    Random& random = m_hall.tools().world.random;
    std::array<int, Opponents> places;
    std::iota(places.begin(), places.end(), 0);
    // Each pass settles the last open place by swapping it with a random one: first place 6, then
    // 5, down to 1.
    for (int left = Opponents; left > 1; --left)
        std::swap(At(places, left - 1), At(places, random.Below(left)));
    for (std::size_t seat = 0; seat < m_opponents.size(); ++seat) {
        constexpr int firstPortrait = 15;
        Opponent& opponent = m_opponents[seat];
        opponent.place = places[seat];
        // A place that the table lacks gets an entry of zeros here.
        const Known& known = m_known[opponent.place];
        opponent.portrait = known.portrait + firstPortrait;
        if (const auto* npc =
                m_hall.tools().world.data.npcs.FindNpcInfo(static_cast<std::uint32_t>(known.npc)))
            opponent.name = npc->name;
        Think(opponent);
        // Only the seat before is compared, and its shape is already final. If both show 2, this
        // one becomes (2 + 1) % 3 = 0 and needs a new text for that shape. drawn[1] keeps the
        // number from before the change.
        if (seat == 0 || opponent.shape != m_opponents[seat - 1].shape) continue;
        opponent.shape = (opponent.shape + 1) % Shapes;
        opponent.shapeTalk = TalkOf(ShapeTalks + opponent.shape, opponent.drawn[2]);
    }
    m_shape = random.Below(Shapes);
}

void Hands::Think(Opponent& opponent) {
    constexpr int numbers = 32'768;
    // The groups lie side by side: places 0 to 6 use 508 to 514, and shapes 0 to 2 use 515 to 517.
    opponent.talk = TalkOf(Talks + opponent.place, opponent.drawn[0]);
    opponent.drawn[1] = m_hall.tools().world.random.Below(numbers);
    opponent.shape = opponent.drawn[1] % Shapes;
    opponent.shapeTalk = TalkOf(ShapeTalks + opponent.shape, opponent.drawn[2]);
}

int Hands::TalkOf(int group, int& drawn) {
    constexpr int numbers = 32'768;
    drawn = m_hall.tools().world.random.Below(numbers);
    // Adding 1 keeps the divisor above zero for an empty group. With a count of 4, the number 14
    // gives 14 % 5 = 4.
    return drawn % (std::max(0, m_hall.tools().world.texts.GetGameTextCount(group)) + 1);
}

void Hands::Update() {
    const bool second = m_second.Tick(m_hall.now());
    switch (m_phase) {
    case Phase::Ready:
        // Asks again each second until the first prize has arrived.
        if (second && m_prizeCount == 0) AskForPrizes();
        return;
    case Phase::Rolling: // until the server has decided
        // m_shape grows freely here, since shape() reduces it to 0, 1 or 2.
        if (m_roll.Tick(m_hall.now())) ++m_shape;
        // Testing for a positive countdown first makes this fire once. Afterwards the hand rolls
        // on at zero until OnControl changes the phase.
        if (second && m_countdown > 0 && --m_countdown == 0) Reveal();
        return;
    case Phase::Result:
        // Goes on by itself only after a draw, or after a defeat without wins. In the other cases
        // the player has a choice, and the result stays.
        if (second && m_countdown > 0 && --m_countdown == 0 && !MayGoOn() && !MayGiveUp()) NextRound();
        return;
    case Phase::NextRound:
        return NextRound();
    case Phase::Shown:
    case Phase::SevenWins:
    case Phase::Still:
        return;
    }
}

void Hands::Stop() {
    if (m_phase != Phase::Rolling) return;
    // With the countdown at zero, Update won't ask for the outcome a second time.
    m_countdown = 0;
    Reveal();
}

void Hands::Reveal() { m_hall.AskControl(); }

void Hands::OnControl(PacketReader in) {
    const int outcome = in.u8();
    if (outcome > static_cast<int>(Outcome::Drawn)) {
        m_hall.End();
        SetPhase(Phase::Ready);
        throw KtMsgDispatch::E_Error::BadField;
    }
    m_outcome = static_cast<Outcome>(outcome);
    const int theirs = opponent(m_seat).shape;
    // The shape after theirs beats it, and the one after that loses to it. If theirs is 2 and the
    // player has won, m_shape is 3, which shape() returns as 0.
    m_shape = theirs + (m_outcome == Outcome::Won ? 1 : m_outcome == Outcome::Lost ? 2 : 0);
    if (m_outcome == Outcome::Won) ++m_wins;
    SetPhase(m_wins >= Opponents ? Phase::SevenWins : Phase::Result);
}

// After a defeat the player only waits for the server to end the game.
void Hands::NextRound() {
    if (m_outcome == Outcome::Lost) return EndRun();
    if (m_outcome == Outcome::Won)
        m_seat = std::min(m_wins, Opponents - 1);
    else
        Think(At(m_opponents, m_seat));
    SetPhase(Phase::Rolling);
}

bool Hands::MayGiveUp() const {
    return m_phase == Phase::SevenWins ||
           (m_phase == Phase::Result && m_outcome != Outcome::Drawn && m_wins > 0);
}

void Hands::GoOn() {
    if (!MayGoOn()) return;
    AskGoOrStop(false);
}

bool Hands::AskGoOrStop(bool stops) {
    if (m_hall.waits()) return false; // m_stops belongs to the open request
    m_stops = stops;
    return m_hall.Ask(m_hall.Request(HallRequest::GoOrStop).u8(stops));
}

void Hands::GiveUp() {
    if (!MayGiveUp()) return;
    // After a defeat or seven wins there is nothing to go on to, so no question is needed.
    if (!MayGoOn()) return EndRun();
    const auto& words = m_hall.tools().world.texts.GetGameText(GivesUp);
    // The seat moves only in NextRound, so after the first win m_seat is still 0 and names the
    // prize of the first stage.
    m_hall.AskPlayer(m_hall.GameTop(), Sprintf(words, prize(m_seat).name), [this](bool yes) {
        // The phase may have changed while the question was open, so the right to give up is
        // tested again.
        if (yes && MayGiveUp()) EndRun();
    });
}

void Hands::EndRun() {
    // A defeat without wins shows Ready as soon as the request is out. With wins, the result stays
    // until the answer.
    if (AskGoOrStop(true) && m_outcome == Outcome::Lost && m_wins == 0) SetPhase(Phase::Ready);
}

void Hands::RecvGoStop(PacketReader in) {
    constexpr int done = 1, takesPrize = 2;
    const int result = in.u8(), game = in.u8();
    const auto coins = in.i64();
    const int bonus = in.u8();
    // TakeAnswer comes last because it uses up the open request, which a packet for another game
    // must not do. Only a successful answer has to carry this game's number, 3.
    if (m_hall.game() != this || (result == done && game != static_cast<int>(kind) + 1) ||
        !m_hall.TakeAnswer(in.sub()))
        return;
    if (result == takesPrize) {
        const auto& words = m_hall.tools().world.texts.GetGameText(TakesPrize);
        return m_hall.AskPlayer(m_hall.GameTop(), words, [this](bool yes) {
            if (yes && MayGiveUp()) m_hall.AskReward();
        });
    }
    if (result != done) {
        m_hall.End();
        return OnFailure({HallRequest::GoOrStop, true});
    }
    if (m_stops)
        m_hall.AskReward();
    else
        SetPhase(Phase::NextRound);
    m_hall.SetCoins(coins);
    m_hall.SetBonus(bonus);
}

void Hands::OnReward(PacketReader in) {
    // Braces evaluate from left to right, so the item is read before the name that fills the rest
    // of the packet.
    const Prize won{in.u32(), in.rest()};
    m_hall.End();
    SetPhase(Phase::Ready);
    if (won.item != 0) m_hall.Say(Sprintf(m_hall.tools().world.texts.GetGameText(HasWon), won.name));
}

void Hands::OnPrize(PacketReader in) {
    in.skip(1); // skip the number: the opponents arrive in order
    // Prizes beyond the seventh overwrite the last stage instead of running past the array.
    const std::size_t stage = std::min<std::size_t>(m_prizeCount++, Opponents - 1);
    m_prizes[stage] = {in.u32(), in.rest()};
}

void Hands::OnFailure(const Failure& failure) {
    SetPhase(Phase::Ready);
    if (failure.refused) OfferCoins();
}

void Hands::OfferCoins() {
    m_hall.OfferCoins(m_hall.GameTop(), m_hall.tools().world.texts.GetGameText(TooFewCoins));
}
