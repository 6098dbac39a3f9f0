/*
 * Runs the bow game as a chain of phases, with Begin as the switch that also notes when a phase
 * began. Start pays for the bow in Choosing, and OnStart sets wind and difficulty and begins
 * Drawing, which Update turns into Aiming after a fixed time. Release fixes the aim and begins
 * Flying; Fly works out the hit and sends it. RecvScore brings Result, Press asks for the reward,
 * and OnReward shows it in Prize, where Answer may begin another round.
 */
#include "MiniGames/Archery.h"

#include <cmath>

namespace {

constexpr TextId HistoryLine{520, 14};
constexpr std::int32_t MostValue = 100'000;

constexpr GamePictures Pictures[] = {{"MiniBowUI.Main", "data\\inter\\MiniBow.dat", 29},
                                     {"MiniBowUI.Char", "data\\inter\\MiniBowChar.dat", 27},
                                     {"MiniBowArrow.Char", "data\\inter\\MiniBowArrow.dat", 15},
                                     {"MiniBowUI.Bow.1", "data\\inter\\MiniBowCharBow1.dat", 27},
                                     {"MiniBowUI.Bow.2", "data\\inter\\MiniBowCharBow2.dat", 27},
                                     {"MiniBowUI.Bow.3", "data\\inter\\MiniBowCharBow3.dat", 27}};

// Price, shown value and difficulty in percent. They serve until RecvBows overwrites them.
constexpr std::array<Archery::Bow, Archery::Bows> UsualBows = {{{100, 30, 80}, {200, 40, 40}, {300, 50, 20}}};
constexpr std::array<Point, Archery::Bows> Targets = {{{400, 120}, {380, 124}, {349, 131}}};
// Direction and weight of each wind, across and down. OnStart multiplies them by 20 to 30, so {-1,
// 2} pushes 20 to 30 to the left and 40 to 60 down.
constexpr std::array<Point, Archery::Winds> WindWays = {
    {{0, 2}, {-1, 2}, {2, 0}, {2, 2}, {0, -1}, {2, -1}, {-1, -1}, {-1, 0}}};

constexpr Milliseconds DrawTime = 17 * 90, ShotTime = 10 * 60;

} // namespace

Archery::Archery(MiniGames& hall)
    : MiniGame{Kind::Bow, WindowId::CBowUI, Pictures, {"MiniBowUI.Main", 0, 28}}, m_hall{hall},
      m_wind{hall.tools().world.random.Below(Winds)}, m_packets{hall.tools().net.game(), *this},
      m_reset{hall.tools().places.reset.Add(ResetPlace::MiniGames, [this] { m_asked = false; })} {
    constexpr auto main = "P_MINI_GAME";
    m_packets.Attach({
        // The answer to the start already says whether this bow can be used.
        {MiniGames::Main, 6, main, "P_MINI_GAME_ARROW_SEL_WEAPON_ACK", 1, [](Archery&) {}},
        {MiniGames::Main, 9, main, "P_MINI_GAME_ARROW_CRITICAL_ACK", 1, &Archery::RecvCritical},
        {MiniGames::Main, 12, main, "P_MINI_GAME_GET_ARROW_INFO_ACK", 1, &Archery::RecvBows},
        {MiniGames::Main, 18, main, "P_MINI_GAME_ARROW_GET_SCORE_ACK", 1, &Archery::RecvScore},
    });
}

void Archery::Enter() {
    Begin(Phase::Choosing);
    m_critical.reset();
    m_history.clear();
    // The bows and prizes are asked for once, until the reset hook clears the flag. Until the
    // answers come, the usual bows and the numbers from 1001 on fill the lists. The bonus is asked
    // for on each entry.
    if (!std::exchange(m_asked, true)) {
        constexpr int firstPrize = 1001;
        m_bows = UsualBows;
        m_prizes.clear();
        for (int prize = 0; prize < Prizes; ++prize) m_prizes.push_back(std::to_string(firstPrize + prize));
        m_hall.Send({MiniGames::Main, HallRequest::Bows});
        m_hall.AskPrizes();
    }
    m_hall.AskBonus();
}

void Archery::Leave() {
    m_hall.Send(PacketWriter{MiniGames::Main, HallRequest::Points}.u8(static_cast<std::uint64_t>(kind) + 1));
}

void Archery::Begin(Phase phase) {
    // A critical belongs to one shot, so it goes when the flight ends. One announced during
    // Drawing or Aiming survives the change to Flying.
    if (m_phase == Phase::Flying) m_critical.reset();
    m_phase = phase;
    m_began = m_hall.now();
    if (phase != Phase::Choosing) return;
    m_question.reset();
    m_strain = 0;
}

// While a start is on its way the bow has already been paid for.
bool Archery::MayChoose() const { return m_phase == Phase::Choosing && !m_question && m_hall.MayStart(); }

void Archery::ChooseBow(int step) {
    // Adding Bows keeps the left side from going negative: with three bows, a step of -1 from bow
    // 0 gives (0 - 1 + 3) % 3 = 2.
    if (MayChoose()) m_bow = (m_bow + step + Bows) % Bows;
}

void Archery::Start() {
    if (m_phase != Phase::Choosing || m_question) return;
    const std::int64_t price = bow(m_bow).price;
    // Nothing is sent when coins are short. The question is put instead, and a yes to it opens the
    // store in Answer.
    if (m_hall.coins() < price) {
        m_question = {.needsCoins = true};
        return;
    }
    m_hall.Send(
        PacketWriter{MiniGames::Main, HallRequest::ChooseBow}.u8(static_cast<std::uint64_t>(m_bow) + 1));
    // Remembered so that OnStart shoots with the bow that was paid for, whatever is selected by
    // then.
    m_paid = m_bow;
    m_hall.AskStart(static_cast<std::uint32_t>(price));
}

void Archery::OnStart() {
    constexpr int least = 20, span = 11;
    Random& random = m_hall.tools().world.random;
    m_bow = std::exchange(m_paid, {}).value_or(m_bow);
    m_difficulty = static_cast<float>(bow(m_bow).difficulty) / 100;
    // The wind turns by one place at most, as the draw gives -1, 0 or 1. With eight winds, place 0
    // and -1 lead to 7.
    m_wind = (m_wind + random.Below(3) - 1 + Winds) % Winds;
    const auto [across, down] = At(WindWays, m_wind);
    m_push.x = across * (least + random.Below(span));
    m_push.y = down * (least + random.Below(span));
    m_shake = {};
    m_strain = m_flight = 0;
    m_arrived = false;
    Begin(Phase::Drawing);
}

// Input.

void Archery::PointAt(Point at) {
    // Relies on the order of Phase: from Flying on, the pointer stays where it was.
    if (m_phase <= Phase::Aiming && !m_question) m_pointer = at;
}

Point Archery::Sway() const {
    const auto part = [this](int push, float shake) {
        // The strain, from 0 to 1, scales wind and shake together: a push of 40 and a shake of 10
        // at strain 0.5 move the aim by 25.
        return static_cast<int>(m_strain * static_cast<float>(push + static_cast<int>(shake)));
    };
    return {part(m_push.x, m_smoothShake.x), part(m_push.y, m_smoothShake.y)};
}

Point Archery::crosshair() const { return m_pointer + Sway(); }

bool Archery::IsAimed() const {
    constexpr Rect zone{183, 46, 526, 274};
    return zone.contains(crosshair());
}

bool Archery::Press() {
    if (m_phase != Phase::Result) return false;
    m_hall.AskReward();
    return true;
}

bool Archery::Release(Point at) {
    if (m_phase != Phase::Aiming) return false;
    PointAt(at);
    // A release outside the zone counts as handled but doesn't shoot; the phase stays Aiming and
    // the player can try again.
    if (!IsAimed()) return true;
    // The aim is fixed here, while the target swings on until the arrow arrives, so the player has
    // to aim ahead of it.
    m_aim = crosshair();
    Begin(Phase::Flying);
    return true;
}

// Movement.

Point Archery::target() const {
    constexpr float width = 100;
    // A swing from 0 to 1 carries the target up to 100 to the right of its place in Targets.
    return At(Targets, m_bow) + Point{static_cast<int>(m_swing * width), 0};
}

void Archery::Update() {
    const float seconds = static_cast<float>(m_hall.tools().world.clock.delta()) / 1000;
    const bool holds = m_phase == Phase::Drawing || m_phase == Phase::Aiming;
    // Comes before Swing, so that in the frame of arrival the hit is measured first and the target
    // then stands still.
    if (m_phase == Phase::Flying) Fly(seconds);
    if (holds || (m_phase == Phase::Flying && !m_arrived)) Swing(seconds);
    if (holds) Tremble(seconds);
    if (m_phase == Phase::Drawing && age() >= DrawTime) Begin(Phase::Aiming);
}

void Archery::Swing(float seconds) {
    // At difficulty 0.8 this is (1.12 + 0.3) * 0.33, about 0.47 a second, or 47 units of target
    // movement.
    m_swing += (m_difficulty * 1.4f + 0.3f) * 0.33f * seconds * (m_swingsBack ? -1.f : 1.f);
    // Sets the direction instead of flipping it, so a target still outside the range in the next
    // frame doesn't turn round again.
    if (m_swing > 1) m_swingsBack = true;
    if (m_swing < 0) m_swingsBack = false;
    if (m_swing < -0.5f || m_swing > 1.5f) m_swing = 0.5f; // after a very long frame
}

float Archery::Chance(float most) {
    constexpr int steps = 1 << 20;
    // Spreads the draw over -most to just under most: 0 gives -most and half of the steps gives 0.
    return most * (2 * static_cast<float>(m_hall.tools().world.random.Below(steps)) / steps - 1);
}

void Archery::Tremble(float seconds) {
    constexpr float longest = 0.04f;
    constexpr PointF bounds{40, 100};
    // Grows to 1 within a second of holding, so wind and shake set in gradually.
    m_strain = std::min(m_strain + seconds, 1.f);
    // The frame time is capped, so a long frame can't throw the aim far off. At difficulty 0.8 a
    // frame of 0.02 s allows 100 * 1.62 * 0.02 = 3.24 each way.
    const float most = 100 * (m_difficulty * 1.4f + 0.5f) * std::min(seconds, longest);
    m_shake.x += Chance(most);
    m_shake.y += Chance(most);
    // Beyond the bound the shake shrinks by a tenth per call, which draws it back without a hard
    // stop.
    if (std::abs(m_shake.x) > bounds.x) m_shake.x *= 0.9f;
    if (std::abs(m_shake.y) > bounds.y) m_shake.y *= 0.9f;
    m_smoothShake = m_smoothShake + (m_shake - m_smoothShake) * ((m_difficulty * 1.4f + 0.3f) * 0.2f);
}

void Archery::Fly(float seconds) {
    constexpr float speed = 3;
    if (m_flight < 1) {
        m_flight = std::min(m_flight + speed * seconds, 1.f);
        return;
    }
    // Runs once per shot, in the call after the flight reaches 1. It fixes the hit and clears
    // m_told, so that the send below happens once too.
    if (!std::exchange(m_arrived, true)) {
        m_hit = m_aim - target();
        m_told = false;
    }
    // The flight takes a third of a second, but the hit is sent only when 600 ms have passed since
    // the release.
    if (m_told || age() < ShotTime) return;
    m_told = true;
    const auto [inner, outer] = HitOf(m_bow, m_hit);
    m_hall.Send(PacketWriter{MiniGames::Main, HallRequest::Hit}
                    .u32(static_cast<std::uint64_t>(inner))
                    .u32(static_cast<std::uint64_t>(outer)));
    m_hall.AskControl(HallRequest::Hit + 1);
}

// Gives inner points that fall from the bow's worth in the middle to 0 at the inner radius, and
// outer points that are full up to `whole` and fall to 0 at `outer`. For bow 1, a distance of 5
// gives 30 * 0.375 = 11 and 60, and a distance of 14 gives 0 and 60 * 0.5 = 30.
Archery::Hit Archery::HitOf(int bow, Point fromMiddle) {
    struct Rings {
        float worth, inner, whole, outer;
    };
    constexpr std::array<Rings, Bows> rings = {{{18, 4, 8, 14}, {30, 8, 8, 20}, {42, 16, 8, 26}}};
    constexpr float most = 60;
    const auto& [worth, inner, whole, outer] = At(rings, bow);
    const float far = std::hypot(static_cast<float>(fromMiddle.x), static_cast<float>(fromMiddle.y));
    const float near = std::max(1 - far / inner, 0.f);
    const float beside = std::clamp(1 - (far - whole) / (outer - whole), 0.f, 1.f);
    return {static_cast<int>(worth * near), static_cast<int>(most * beside)};
}

// The direction comes from the hit, the distance from the score. A score of 25 lies 25 * 102 / 50
// = 51 out, so a hit at {3, 4} is marked at {30, 40}. From 50 up the mark is in the middle.
Point Archery::MarkOf(Point fromMiddle, int score) {
    constexpr int best = 50;
    constexpr float edge = 102;
    const float out = static_cast<float>(std::max(best - score, 0)) * edge / best;
    const auto x = static_cast<float>(fromMiddle.x), y = static_cast<float>(fromMiddle.y);
    const float far = std::hypot(x, y);
    // A hit in the exact middle has no direction and would divide by zero, so its mark goes
    // straight down.
    return far == 0 ? Point{0, static_cast<int>(out)}
                    : Point{static_cast<int>(out * x / far), static_cast<int>(out * y / far)};
}

// The server usually says before the shot that it will be critical.
std::optional<Milliseconds> Archery::SinceCritical() const {
    if (!m_critical || m_phase != Phase::Flying) return {};
    // Counts from the later of message and release: one that came two seconds before the shot
    // starts at 0 with the flight.
    return m_hall.now() - std::max(*m_critical, m_began);
}

// Packets of the server.

void Archery::RecvBows(PacketReader in) {
    constexpr std::size_t entrySize = 11;
    constexpr int whole = 100;
    const bool accepted = in.u8() == 1;
    const int count = in.u8();
    // A refusal leaves the bows as they are.
    if (!accepted) return;
    if (count > Bows) throw KtMsgDispatch::E_Error::BadField;
    for (PacketReader entry : in.entries(count, entrySize)) {
        const int number = entry.u8(), shown = entry.u8(), difficulty = entry.u8();
        const auto price = entry.i64();
        // Entries are checked one by one, so those before a bad one are already stored. Bows that
        // the packet doesn't name keep their values.
        if (number < 1 || number > Bows || shown > whole || difficulty > whole || price < 0)
            throw KtMsgDispatch::E_Error::WrongState;
        At(m_bows, number - 1) = {price, shown, difficulty};
    }
}

void Archery::OnPrize(PacketReader in) {
    const int number = in.u8();
    const auto value = in.i32();
    const std::string name = in.rest();
    // An empty name is accepted only together with value 0.
    if (number < 1 || number > Prizes || value < 0 || value > MostValue || (value != 0 && name.empty()))
        throw KtMsgDispatch::E_Error::BadField;
    At(m_prizes, number - 1) = name;
}

void Archery::RecvCritical(PacketReader in) {
    const bool accepted = in.u8() == 1;
    const int critical = in.u8();
    if (critical > 1) throw KtMsgDispatch::E_Error::BadField;
    if (accepted && critical == 1) m_critical = m_hall.now();
}

void Archery::RecvScore(PacketReader in) {
    constexpr int most = 60;
    const bool accepted = in.u8() == 1;
    const int score = in.u8();
    // The game is compared first, so that the answer isn't taken while another game is running.
    if (m_hall.game() != this || !m_hall.TakeAnswer(in.sub())) return;
    if (accepted && score <= most) {
        m_score = score;
        return Begin(Phase::Result);
    }
    // The round is ended before the throw, so that a refused or impossible score doesn't leave the
    // game stuck in Flying.
    m_hall.End();
    Begin(Phase::Choosing);
    if (accepted) throw KtMsgDispatch::E_Error::BadField;
}

void Archery::OnReward(PacketReader in) {
    const auto value = in.i32();
    const std::string prize = in.rest();
    // Value 0 means no prize and ends the round quietly. A negative or too large value ends it as
    // well, but is then reported as a bad field.
    if (value <= 0 || value > MostValue) {
        m_hall.End();
        Begin(Phase::Choosing);
        if (value != 0) throw KtMsgDispatch::E_Error::BadField;
        return;
    }
    m_history.push_back(Sprintf(m_hall.tools().world.texts.GetGameText(HistoryLine), prize));
    if (m_history.size() > HistoryLines) m_history.erase(m_history.begin());
    Begin(Phase::Prize);
    m_question = {.prize = prize};
}

void Archery::Answer(bool yes) {
    if (!m_question) return;
    // This question came up before anything was paid, so there is no round to end.
    if (m_question->needsCoins) {
        m_question.reset();
        if (yes) m_hall.OpenStore();
        return;
    }
    // Both calls must precede Start, which does nothing outside Choosing or while a question is
    // open.
    m_hall.End();
    Begin(Phase::Choosing); // the question is gone, too
    if (yes) Start();
}

bool Archery::CloseOwn() {
    const bool asked = m_question.has_value();
    m_question.reset();
    return asked;
}
