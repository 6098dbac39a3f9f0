/*
 * Does what the fair's games share: it divides time into steps, sends the player's requests and
 * turns the server's messages into changes of mode. A game adds its own part in Decide and Step.
 * m_answer allows one request at a time, and m_begins holds the deadline of the round; both are
 * forgotten when a result is accepted or the window closes.
 */
#include "EventGames/FairGame.h"

#include "Graphic/Quads.h"

#include <numbers>

FairGame::FairGame(const GameTools& game, Kind kind, Mode entered, const WindowData& data)
    : EventScreen{game, data}, m_kind{kind}, m_entered{entered} {
    Keys({{Key::Escape, [this] { Leave(); }}});
    Every(1, [this] { Update(); });
}

void FairGame::Update() {
    constexpr Milliseconds longest = 250; // after a longer pause the game goes on where it was
    constexpr Milliseconds second = 1000, steps = 60;
    // m_time counts milliseconds times 60, so 1000 make a step and no fraction is lost. 16 ms give
    // 960 and no step; 16 more give 1920, one step and a rest of 920.
    for (m_time += std::min(m_ui.clock.delta(), longest) * steps; m_time >= second; m_time -= second) Step();
}

void FairGame::OnClose() {
    EventScreen::OnClose();
    m_unread.reset();
    m_answer.Forget();
    m_begins.reset();
    m_history.clear();
}

// What the player does.

void FairGame::Join() { Ask(2); }
void FairGame::Play(std::initializer_list<int> what) { Ask(4, what); }

void FairGame::Ask(int sub, std::initializer_list<int> what) {
    if (m_answer.IsOnItsWay(now())) return;
    m_answer.Ask(now());
    PacketWriter packet{Main, sub};
    packet.u8(static_cast<std::uint64_t>(m_kind));
    for (const int byte : what) packet.u8(static_cast<std::uint64_t>(byte));
    m_game.net.game().Send(packet);
}

bool FairGame::IsServerSilent() const {
    return m_answer.IsMissing(now()) || (m_begins && now() >= m_begins->ends + Patience);
}

void FairGame::Leave() {
    constexpr int withdraw = 3;
    if (m_answer.IsOnItsWay(now())) return; // the player may have paid
    const bool plays = mode() == Waiting || mode() == Playing;
    // In Waiting and Playing the window closes only if the server is silent. Otherwise Waiting
    // asks for the bet back, and Playing goes on.
    if (plays ? IsServerSilent() : MayClose()) return Hide();
    if (mode() == Waiting) Play({withdraw});
}

std::string FairGame::TimeLeft() const {
    constexpr int minute = 60;
    const int seconds = m_begins ? m_begins->Seconds(now()) : 0;
    return Sprintf("%2d:%2d ", seconds / minute, seconds % minute);
}

void FairGame::DrawTurned(const Canvas& screen, const PictureId& id, const Turned& how) const {
    constexpr float halfTurn = 180;
    const ImgRecord picture = m_ui.Picture(id);
    const Box box = Box::around(how.middle, picture.size, how.size);
    if (!picture.pixels || picture.kind == ImageKind::Block) // can't be turned
        return DrawImgRecord(screen.target(), {static_cast<int>(box.x), static_cast<int>(box.y)}, picture);
    draw_texture_quad_rotated(
        screen.target(), box, picture, how.radians * halfTurn / std::numbers::pi_v<float>,
        {.colour = {255, 255, 255, static_cast<std::uint8_t>(how.alpha)}, .filter = Filter::Linear});
}

// What the server says.

void FairGame::OnInvitation(PacketReader in) {
    // An archer isn't interrupted. The other games invite to their next round while the last board lies there.
    const int shown = m_ui.ask.gameOnScreen();
    if (!m_game.world.choice.Arrives() || (shown != 0 && (shown != id() || m_kind == Kind::Bow))) return;
    m_fee = in.u32();
    m_gold = 0;
    m_values = {};
    m_begins.reset();
    m_answer.Forget();
    Turn(Invited);
    if (IsOpen()) m_unread = m_ui.presses.Question();
}

void FairGame::OnEntry(PacketReader in) {
    constexpr int refused = 255;
    if (!IsOpen()) return;
    const bool isIn = in.u8() != refused;
    m_answer.Take();
    if (!isIn) return Hide();
    // A player who has taken a bet back can bet again.
    if (mode() == Invited || mode() == Waiting) Turn(m_entered);
}

void FairGame::OnValue(PacketReader in) {
    constexpr int stakes = 4, time = 5;
    const int kind = in.u8();
    if (!IsOpen()) return;
    if (kind == time) m_begins = Deadline::In(in.u32(), now());
    if (kind != stakes) return;
    for (std::uint32_t& value : m_values) value = in.u32();
    // The first stakes after a bet confirm it. Later ones, in Waiting, only bring new numbers.
    if (mode() == Betting) {
        m_answer.Take();
        Turn(Waiting);
    }
}

void FairGame::OnResult(PacketReader in) {
    const bool bets = mode() == Betting || mode() == Waiting;
    // A game entered in Playing takes results only during play. The others take one while betting
    // or waiting, and it starts the play.
    if (m_entered == Playing ? mode() != Playing : !bets) return;
    Result result;
    for (auto& byte : result) byte = in.u8();
    // Comes before the changes below, so a result that Decide rejects with an exception leaves the
    // mode, the request and the deadline as they were.
    Decide(result);
    m_answer.Forget();
    m_begins.reset();
    if (bets) Turn(Playing);
}

void FairGame::OnPrize(PacketReader in) { m_gold = in.u32(); }

void FairGame::OnHistory(PacketReader in) {
    // Starts empty, so entries of an earlier message don't appear twice.
    m_history.clear();
    for (PacketReader entry : in.entries(in.u16(), sizeof(Result))) {
        Result result;
        for (auto& byte : result) byte = entry.u8();
        m_history.push_back(result);
    }
}
