/*
 * Plays one round on the board of prizes. Entering the game asks for the prizes until the last one
 * has come, and shuffles them onto the cells. Start then leads through the hall to OnStart, which
 * asks where the light stops. RecvResult looks up that cell, and Update moves the light, reveals
 * the amount and asks for the reward. SetState joins these steps: it notes when a state began, and
 * the timing of each stage counts from there.
 */
#include "MiniGames/PrizeBoard.h"

namespace {

constexpr TextId HasWon{521, 2}, WentWrong{521, 4};

constexpr GamePictures Pictures[] = {{"BonusMainUI", "data\\inter\\MiniGameBonusUI.dat", 2}};

// How long the light stays on a cell, depending on how often it has passed the slow one.
constexpr std::array<Milliseconds, 9> StepTimes = {40, 40, 40, 50, 70, 110, 190, 350, 670};
constexpr int ResultAnswer = 36; // sub command of the packet that says where the light stops
constexpr int LastPass = static_cast<int>(StepTimes.size()) - 1;

} // namespace

PrizeBoard::PrizeBoard(MiniGames& hall)
    : MiniGame{Kind::Bonus, WindowId::MiniGameBonus, Pictures}, m_hall{hall}, m_packets{
                                                                                  hall.tools().net.game(),
                                                                                  *this} {
    constexpr auto main = "P_MINI_GAME";
    m_packets.Attach({
        {MiniGames::Main, 35, main, "P_MINI_GAME_GET_BONUS_RANKING_INFO_ACK", 0, &PrizeBoard::RecvPrizeTable},
        {MiniGames::Main, ResultAnswer, main, "P_MINI_GAME_BONUS_RESULT_ACK", 0, &PrizeBoard::RecvResult},
    });
}

void PrizeBoard::Enter() {
    m_board = {};
    m_ready = false;
    m_target.reset();
    m_light = m_hall.tools().world.random.Below(Cells);
    SetState(State::Waiting);
    AskForPrizes();
}

void PrizeBoard::SetState(State state) {
    m_state = state;
    m_began = m_hall.now();
    m_second.Restart(m_began);
    if (state == State::Running) {
        m_passes = 0;
        m_slowCell.reset();
        m_stepTime = StepTimes[0];
        m_lastStep = m_began;
    }
    m_shownDigits = state == State::Stopping ? -1 : m_shownDigits; // the first digit takes a second longer
    m_rewarded = false;
}

void PrizeBoard::AskForPrizes() {
    m_asking.Restart(m_hall.now());
    // A repeated question begins with an empty list, so that a table that came only in part
    // doesn't mix with the new one.
    m_prizes.clear();
    // The request already names the current game. The added number is the game played before,
    // counted from 1.
    m_hall.Send(m_hall.Request(HallRequest::BonusPrizes).u8(static_cast<std::uint64_t>(m_hall.before()) + 1));
}

void PrizeBoard::RecvPrizeTable(PacketReader in) {
    constexpr std::size_t nameSize = 20;
    if (m_hall.game() != this) return;
    const bool accepted = in.u8() != 0;
    const int number = in.u8();
    // At most 14 prizes are kept, because Shuffle copies them into an array of that size.
    if (!accepted || m_ready || m_prizes.size() >= Cells) return;
    m_asking.Restart(m_hall.now()); // the others are on their way
    m_prizes.push_back({number - 1, in.text(nameSize), in.rest()});
    if (number == Cells) Shuffle();
}

void PrizeBoard::Shuffle() {
    std::array<Cell, Cells> board;
    std::ranges::copy(m_prizes, board.begin());
    // A Fisher-Yates shuffle: the last open place swaps with a random one up to and including
    // itself, and is then settled.
    for (int left = Cells; left > 1; --left)
        std::swap(At(board, left - 1), At(board, m_hall.tools().world.random.Below(left)));
    m_board = std::move(board);
    m_ready = true;
}

void PrizeBoard::Start() {
    if (m_ready) m_hall.AskStart();
}

void PrizeBoard::OnStart() {
    m_error.clear();
    m_target.reset();
    SetState(State::Waiting);
    // The answer has the number 36 and not the usual 20, one more than Control, so it has to be
    // named.
    m_hall.AskControl(ResultAnswer);
}

void PrizeBoard::RecvResult(PacketReader in) {
    if (m_hall.game() != this || !m_hall.TakeAnswer(in.sub())) return;
    const int number = in.u8();
    // TellDigits counts the characters of the amount, and a minus sign would pass for a digit.
    m_amount = std::max<std::int64_t>(in.i64(), 0);
    const auto cell = std::ranges::find(m_board, number - 1, &Cell::kind);
    // The server counts prizes from 1. A 0 would become -1, which is the kind of an empty cell,
    // and must not match one.
    if (number > 0 && cell != m_board.end()) {
        m_target = static_cast<int>(cell - m_board.begin());
        return SetState(State::Running);
    }
    m_error = Sprintf("ERROR: %d, %d", number, static_cast<std::int32_t>(m_amount));
    // Without a cell the light has nowhere to stop, so the round skips to the reward, and OnReward
    // shows the error.
    m_hall.AskReward();
}

void PrizeBoard::Update() {
    switch (m_state) {
    case State::Waiting:
        if (!m_ready && m_asking.Tick(m_hall.now())) AskForPrizes();
        return;
    case State::Running:
        return RunOn();
    case State::Stopping:
        if (m_second.Tick(m_hall.now())) TellDigits();
        return;
    case State::Result:
        // 3800 ms in all. AskReward returns false while another answer is awaited, and then the
        // next frame tries again.
        if (!m_rewarded && SinceResult() >= 2 * OpenTime + ShineTime) m_rewarded = m_hall.AskReward();
        return;
    case State::Rewarded:
    case State::Failed:
        return;
    }
}

// After a long frame the light continues from its current cell and doesn't catch up.
void PrizeBoard::RunOn() {
    const Milliseconds now = m_hall.now();
    if (now < m_lastStep + m_stepTime) return;
    // With a step of 40 and the last one at 1000, a frame at 1050 sets 1040 and keeps the rhythm.
    // A frame at 1500 sets 1460, so only one step is due next.
    m_lastStep = std::max(m_lastStep + m_stepTime, now - m_stepTime);
    m_light = (m_light + 1) % Cells;
    if (MayStop()) {
        m_stepTime += 300;
        if (m_light == m_target) return SetState(State::Stopping);
    }
    if (!m_slowCell) m_slowCell = SlowCell();
    if (m_light != m_slowCell) return;
    if (!MayStop()) {
        ++m_passes;
        m_slowCell.reset();
    }
    // On the last round a new slow cell can lie before the target. The passes then stay at 8, and
    // the time falls back to 670 ms before it grows again.
    m_stepTime = At(StepTimes, m_passes);
}

bool PrizeBoard::MayStop() const { return m_passes >= LastPass; }

// Nearly opposite to the cell where the light will stop.
int PrizeBoard::SlowCell() {
    Random& random = m_hall.tools().world.random;
    const int side = random.Below(2) == 1 ? 1 : -1;
    // For target 10 this gives a cell from 2 to 6, which is 4 to 8 steps before the target.
    const int cell = (side * random.Below(3) + m_target.value_or(0) - 6) % Cells;
    return cell < 0 ? cell + Cells - 1 : cell;
}

void PrizeBoard::TellDigits() {
    const int all = static_cast<int>(std::to_string(m_amount).size());
    // Counting starts at -1. For 1500 the ticks show 0, 1, 2, 3 and 4 digits, and the sixth tick
    // ends the state.
    if (++m_shownDigits <= std::min(all, Digits)) return;
    m_shownDigits = std::min(all, Digits);
    SetState(State::Result);
}

float PrizeBoard::shine() const {
    if (m_state != State::Result || SinceResult() < OpenTime) return 0;
    return std::min(1.f, static_cast<float>(SinceResult() - OpenTime) / static_cast<float>(ShineTime));
}

void PrizeBoard::OnReward(PacketReader) {
    const auto& world = m_hall.tools().world;
    m_hall.End();
    SetState(m_error.empty() ? State::Rewarded : State::Failed);
    if (m_error.empty() && m_target)
        m_hall.Say(
            Sprintf(world.texts.GetGameText(HasWon), world.hero().identity.plain_name, cell(*m_target).name));
    else
        m_hall.Say(Sprintf(world.texts.GetGameText(WentWrong), m_error));
}

void PrizeBoard::OnFailure(const Failure& failure) {
    // After a failed start the prizes are still on the board, so the player can try again. In
    // Failed, Update does nothing more.
    SetState(failure.request == HallRequest::Start ? State::Waiting : State::Failed);
}
