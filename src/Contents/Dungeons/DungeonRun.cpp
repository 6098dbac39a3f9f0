/*
 * Follows a run through the server's packets. The start packet lists the bosses and opens the
 * displays of health, later packets update players and boss, and the reward packets fill and
 * answer the cards. Between packets, the hooks in m_places advance the cards, close their window
 * and draw the marks over characters. The owner sets ofEvent from outside; it has to be right
 * before the reward offer arrives, because an event's offer keeps no ticket.
 */
#include "Dungeons/DungeonRun.h"

#include "Dungeons/DungeonFields.h"
#include "Dungeons/DungeonLook.h"
#include "Interface/Dialogs/CHPBar.h"

#include <algorithm>

using namespace DungeonFields;

namespace {

constexpr std::size_t LongestItemName = 24;

void SendIndunDraw(CFenNetMngr& net, int order) { net.game().Send(PacketWriter{225, 124}.u8(order)); }

} // namespace

// The cards get a function for sending the chosen order, so RewardCards is given no network
// object.
DungeonRun::DungeonRun(const GameTools& game, HunterClub& club)
    : m_game{game}, m_club{club}, m_marks{game.world.characters}, m_cards{game.world.clock, game.world.random,
                                                                          [this](int order) {
                                                                              SendIndunDraw(m_game.net,
                                                                                            order);
                                                                          }},
      m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    constexpr auto main = "P_HUNTERCLUB";
    m_packets.Attach({
        {225, 103, main, "P_HUNTERCLUB_MEMBER_STATUS", 1, &DungeonRun::RecvMemberStatus},
        {225, 118, main, "P_INDUN_HC_START", 1, &DungeonRun::RecvStart},
        {225, 123, main, "P_INDUN_REWARD_INFO", 1, &DungeonRun::RecvRewardInfo},
        {225, 125, main, "P_INDUN_REWARD_SELECT_RES", 1, &DungeonRun::RecvRewardSelectRes},
        {212, 36, "P_CHAR_INFO_EXT", "P_CHAR_HEAD_UP_STATUS", 1, &DungeonRun::RecvHeadUpStatus},
        {227, 3, &DungeonRun::RecvBossTime},
    });
    m_places.Attach({
        {MovePlace::InstanceDungeon, &DungeonRun::Update},
        {CharacterPlace::DungeonMark, &DungeonRun::DrawMark},
        {ResetPlace::HunterClub,
         [](DungeonRun& run) { run.m_game.ui.windows.ShowWindow(0, WindowId::CInstDungeonUIReward); }},
    });
}

// Looks at the step before and after the cards' update, so the window is closed once, at the
// change to Over, and not again on later calls.
void DungeonRun::Update() {
    if (m_cards.step() == RewardCards::Step::Over) return;
    m_cards.Update();
    if (m_cards.step() == RewardCards::Step::Over)
        m_game.ui.windows.ShowWindow(0, WindowId::CInstDungeonUIReward);
}

void DungeonRun::End() {
    m_game.ui.windows.ShowWindow(0, WindowId::CPartyUI);
    // Leaving a room before the start also ends up here. The bar may then show something else, so
    // it is closed only when a run was going on.
    if (std::exchange(m_running, false)) CHPBar::Close(m_game.ui);
    m_marks.Remove(m_game.world.hero());
}

void DungeonRun::RecvStart(PacketReader in) {
    // With this upper limit the check refuses just negative counts.
    const int count = InRange(in.i32(), std::numeric_limits<int>::max());
    m_bosses.clear();
    for (PacketReader entry : in.entries(count, 16)) {
        const auto id = entry.u32();
        m_bosses.push_back({id, NotEmpty(entry.name())});
    }
    // Has to be set before the party window is shown, because CPartyUI::Show turns the mode into 0
    // while no run is going on.
    m_running = true;
    OnStart();
    m_health.fill(100);
    m_game.ui.windows.ShowWindow(m_game.option.InstDungeonParty ? 1 : 0, WindowId::CPartyUI);
    CHPBar::Close(m_game.ui);        // it may still show something else
    CHPBar::ShowRatio(m_game.ui, 1); // full until the server sends the value
    if (!m_bosses.empty()) CHPBar::SetTitle(m_game.ui, m_bosses.front().name);
}

void DungeonRun::RecvMemberStatus(PacketReader in) {
    // Collected in a local array first: a value outside -1 to 100 throws, and the old health then
    // stays complete.
    std::array<int, 4> health{};
    for (int& part : health) part = InRange(in.i8(), 100, -1);
    m_health = health;
}

void DungeonRun::RecvBossTime(PacketReader in) {
    const auto id = in.u32();
    const int seconds = in.i32();
    CHPBar::ShowRatio(m_game.ui, static_cast<float>(in.u8()) / 100);
    CHPBar::ShowTimer(m_game.ui, seconds);
    // An unknown id keeps the present title, though the ratio and the timer have already changed.
    if (const auto boss = std::ranges::find(m_bosses, id, &Boss::id); boss != m_bosses.end())
        CHPBar::SetTitle(m_game.ui, boss->name);
    m_club.SetHuntTime(seconds);
}

void DungeonRun::RecvHeadUpStatus(PacketReader in) {
    const char_type* who = m_game.world.characters.find_char_index(in.u32());
    const bool marked = InRange(in.u8(), 1) == 1;
    // Comes after both fields are read, so a bad value is refused even when the character isn't
    // known.
    if (!who) return;
    m_marks.Remove(*who);
    if (marked) m_marks[*who] = {};
}

void DungeonRun::DrawMark(const RenderTarget& view, const DrawObject& who) {
    constexpr int picture = 32, height = 100, heightInHaste = 124;
    if (!m_marks.Find(*who.character)) return;
    const ImgRecord mark = m_game.ui.Picture(DungeonLook::Picture(picture));
    // Half the width centres the picture: one that is 40 wide starts 20 to the left of the
    // character.
    const Point above{mark.size.width / 2, IsAloft(*who.character) ? heightInHaste : height};
    DrawImgRecord(view, who.character->screen() - above, mark);
}

// Reward cards.

int DungeonRun::tickets() const {
    // Item 0 means that the offer has no ticket, as in an event.
    const auto ticket = m_offer.ticket.item;
    return ticket == 0 ? 0
                       : static_cast<int>(m_game.world.items.CountSerial(ItemContainer::Inventory, ticket));
}

void DungeonRun::RecvRewardInfo(PacketReader in) {
    constexpr int mostSources = 3, card = 28;
    RewardOffer offer{.fromEvent = ofEvent};
    for (Reward& reward : offer.rewards) reward.item = in.u32();
    for (Reward& reward : offer.rewards) reward.name = in.text(LongestItemName);
    Reward ticket{.name = in.text(LongestItemName)};
    ticket.item = in.u32();
    offer.ticketCount = in.skip(2).u8();
    const int sources = in.u8();
    // A larger count leaves sources at 0, and the cards are then dealt as if there were no reason
    // for the last one.
    if (sources <= mostSources) offer.sources = sources;
    if (!ofEvent) offer.ticket = std::move(ticket);
    // Has to be stored before dealing, because tickets() looks up the ticket in m_offer. A hero
    // who owns one gets 2 draws, otherwise 1.
    m_offer = std::move(offer);
    m_cards.Deal(m_offer.rewards, m_offer.sources > 0, tickets() > 0 ? 2 : 1,
                 m_game.ui.Picture(DungeonLook::Picture(card)).size.width);
    m_game.ui.windows.ShowWindow(1, WindowId::CInstDungeonUIReward);
}

void DungeonRun::RecvRewardSelectRes(PacketReader in) {
    constexpr int highestItem = 100'000, highestOrder = 3;
    // The range is checked while the number is still signed, so a negative one can't become a huge
    // item number.
    Reward reward{.item = static_cast<std::uint32_t>(InRange(in.i32(), highestItem, 1))};
    reward.name = NotEmpty(in.text(LongestItemName));
    m_cards.Answer(InRange(in.u8(), highestOrder), std::move(reward));
}
