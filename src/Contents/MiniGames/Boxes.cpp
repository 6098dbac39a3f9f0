/*
 * Plays one round of picking a box, with the server deciding its content. Start clears the last
 * round and asks for a new one. OnStart enters the first timed phase, and Update then steps
 * through the phases until Picking, which waits for the player. Pick asks for control, OnControl
 * opens the box and asks for the reward, and OnReward stores the content. The round ends once the
 * reveal has lasted long enough and the content is known.
 */
#include "MiniGames/Boxes.h"

#include "Support/At.h"

namespace {

constexpr TextId Found{504, 12}, TooFewCoins{504, 13}, OpenStore{504, 14}, Again{504, 15}, Empty{504, 17};

constexpr GamePictures Pictures[] = {{"TreasureRcKey", "data\\inter\\TreasureMiniGameUI.dat", 20}};

// The duration of each phase in milliseconds; 0: it waits for something.
constexpr std::array<Milliseconds, 12> Times = {0, 1400, 500, 200, 300, 300, 200, 100, 0, 200, 3000, 0};

} // namespace

Boxes::Boxes(MiniGames& hall)
    : MiniGame{Kind::Boxes, WindowId::UxMiniGameTreasure, Pictures, {"TreasureRcKey", 0, 14}}, m_hall{hall},
      m_packets{hall.tools().net.game(), *this} {
    constexpr auto main = "P_MINI_GAME";
    m_packets.Attach({
        {MiniGames::Main, 10, main, "P_MINI_GAME_BOX_TREASURE_BOX_TYPE_ACK", 0,
         [](Boxes& game, PacketReader in) {
             if (in.u8() != 0) game.m_fromChest = in.u8() != 0;
         }},
        {MiniGames::Main, 16, main, "P_MINI_GAME_TREASURE_BOX_CANDIDATE_ITEM_LIST_ACK", 0, &Boxes::RecvThing},
        {MiniGames::Main, 28, main, "P_MINI_GAME_GET_TREASURE_BOX_INFO_ACK", 0,
         [](Boxes& game, PacketReader in) { game.m_price = in.i32(); }},
    });
}

void Boxes::Begin(Phase phase) {
    m_phase = phase;
    m_began = m_hall.now();
}

// The limit of 1 matters while Revealing, which outlasts its 3000 ms when the content is late.
float Boxes::progress() const {
    const Milliseconds time = At(Times, m_phase);
    return time == 0 ? 0 : std::min(1.f, static_cast<float>(age()) / static_cast<float>(time));
}

// The pointer leads into m_things, so the next Start or RecvThing can make it invalid.
const Boxes::Thing* Boxes::found() const {
    const auto thing = std::ranges::find(m_things, m_found, &Thing::item);
    return m_found != 0 && thing != m_things.end() ? &*thing : nullptr;
}

bool Boxes::IsOpen(int box) const {
    if (m_phase == Phase::Revealing || m_phase == Phase::Over) return m_picked == box;
    return m_phase == Phase::Idle || m_phase == Phase::Open;
}

void Boxes::Enter() {
    m_things.clear();
    m_picked.reset();
    Begin(Phase::Idle);
    m_hall.Send({MiniGames::Main, HallRequest::PriceOfBoxes});
    m_hall.AskBonus();
}

// The server is asked even when there seem to be too few coins, because it knows the exact number.
void Boxes::Start() {
    m_things.clear();
    m_picked.reset();
    m_found = 0;
    // OnStart reads m_fromChest, so the lid is shown only if the server announces a chest after
    // this reset and before the start.
    m_fromChest = m_answered = false;
    Begin(Phase::Idle);
    const auto coins = static_cast<std::int64_t>(m_hall.coins());
    const auto& texts = m_hall.tools().world.texts;
    // The price is 0 until the server has sent it; until then only a count of 0 brings up the
    // offer.
    if (coins == 0 || coins < m_price)
        m_hall.OfferCoins(MiniGames::QuestionTop,
                          texts.GetGameText(TooFewCoins) + "\n" + texts.GetGameText(OpenStore));
    m_hall.AskStart();
}

void Boxes::RecvThing(PacketReader in) {
    constexpr std::size_t most = 99;
    if (m_hall.game() != this || in.u8() == 0) return;
    Thing thing{in.u32(), in.rest()};
    const auto place = std::ranges::lower_bound(m_things, thing.item, {}, &Thing::item);
    // Drops repeated numbers and whatever comes after 99 things. Inserting at the place found
    // keeps the list sorted, which lower_bound relies on.
    if (m_things.size() >= most || (place != m_things.end() && place->item == thing.item)) return;
    m_things.insert(place, std::move(thing));
}

void Boxes::Pick(int box) {
    if (m_phase != Phase::Picking || !m_hall.AskControl()) return;
    m_picked = box;
}

void Boxes::OnControl(PacketReader) {
    if (m_phase != Phase::Picking) return;
    Begin(Phase::Opening);
    m_hall.AskReward();
}

void Boxes::OnReward(PacketReader in) {
    m_found = in.u32();
    m_answered = true;
}

void Boxes::Update() {
    const Milliseconds time = At(Times, m_phase);
    if (time == 0 || age() < time) return;
    // The next phase is the next enumerator, so Times and Phase must keep the same order: Parting
    // (7) leads to Picking (8) after 100 ms.
    if (m_phase != Phase::Revealing) return Begin(static_cast<Phase>(static_cast<int>(m_phase) + 1));
    // Without an answer the phase stays, and the next Update tries again.
    if (m_answered) End();
}

void Boxes::End() {
    Begin(Phase::Over);
    m_hall.End();
    const auto& texts = m_hall.tools().world.texts;
    const Thing* thing = found();
    m_hall.AskPlayer(MiniGames::QuestionTop,
                     (thing ? thing->name + " " + texts.GetGameText(Found) : texts.GetGameText(Empty)) +
                         "\n" + texts.GetGameText(Again),
                     [](bool) {});
}

void Boxes::OnFailure(const Failure&) {
    m_picked.reset();
    Begin(Phase::Idle);
}
