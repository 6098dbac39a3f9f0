/*
 * Keeps the active charms, the kinds on offer and the points in step with the server, and sends
 * purchases. Ask() empties the list, and each answer puts one charm back through Take(). Turn()
 * and Begin() prepare the wish, Buy() prices and orders it, and RecvPoints() ends the order and
 * stores the new balance. In test mode, Ask() and Buy() work on m_tested instead of sending
 * packets.
 */
#include "Charms/Charms.h"

#include "Play/Chat/Chat.h"

#include <algorithm>
#include <charconv>

namespace {

enum Sub { Points = 4, Order, Ordered };

} // namespace

// Multiplies rate, strength, number of chosen effects and paid hours. With the test kinds, 5 hours
// fall in the tier from 5 to 8 (rate 14, 1 more hour), so strength 3 with five effects costs 1.4 *
// 3 * 5 * 6 = 126. Without effects the price is 0.
int CharmWish::PriceOf(const CharmKind& kind) const {
    const auto fits = [this](const CharmKind::Hours& tier) {
        return tier.least <= hours && hours <= tier.most;
    };
    const auto found = std::ranges::find_if(kind.hours, fits);
    // Hours outside all tiers are charged by the first tier.
    const auto& tier = found == kind.hours.end() ? kind.hours.front() : *found;
    const auto count = std::ranges::count(effects, true);
    // A double is too short: 1.4 * 3 * 5 * 6 would become 125.
    const long double price = tier.rate / 10.0L * strength * static_cast<long double>(count) *
                              static_cast<long double>(std::int64_t{hours} + tier.more);
    // The clamp has to come before the cast, since converting a value that doesn't fit in an int
    // is undefined. A negative product becomes 0.
    return static_cast<int>(std::clamp(price, 0.0L, 2e9L));
}

Charms::Charms(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {180, 2, &Charms::RecvInfoAsk},
        {180, {Points, Ordered}, &Charms::RecvPoints},
        {180, 7, &Charms::RecvStaticData},
    });
    // The kinds and the wish survive this reset; only the active charms, the points and a pending
    // order are dropped.
    m_places.Attach({{ResetPlace::Collections, [](Charms& charms) {
                          charms.m_charms.clear();
                          charms.m_points = 0;
                          charms.m_order.Forget();
                      }}});
    m_hooks = AddCommands();
}

// Repeated requests within a short time are skipped, since the answer would be the same, unless the player has
// bought a charm in between.
void Charms::Ask() {
    constexpr Milliseconds pause = 2000;
    const auto now = m_game.world.now();
    if (m_asked && now < *m_asked + pause) return;
    m_asked = now;
    m_charms.clear();
    if (!m_test) m_game.net.game().Send({180, 1});
    // Take() stamps each test charm with the current time, while its minutes stay as they were
    // bought.
    for (const auto& [kind, charm] : m_tested)
        if (m_test) Take(charm);
}

const CharmKind* Charms::kind() const {
    // m_kind is a position in the map, which is sorted by kind number, and not the number itself.
    // Kinds are never removed, so the position stays valid, but a new kind with a lower number
    // shifts what it points to.
    return m_kinds.empty() ? nullptr : &std::next(m_kinds.begin(), m_kind)->second;
}

void Charms::Turn(int by) {
    const int count = static_cast<int>(m_kinds.size());
    // Adding count keeps the sum from going negative: with 15 kinds, stepping by -1 from 0 gives
    // (0 + 15 - 1) % 15 = 14. This holds for steps down to -count.
    if (count > 0) m_kind = (m_kind + count + by) % count;
    Begin();
}

void Charms::Begin() {
    wish = {};
    if (const CharmKind* chosen = kind()) wish = {{}, chosen->weakest, chosen->shortest()};
}

void Charms::AskPoints() { m_game.net.game().Send({180, 3}); }

void Charms::Buy() {
    const CharmKind* chosen = kind();
    if (!chosen || m_order.IsOnItsWay(m_game.world.now())) return;
    const int price = wish.PriceOf(*chosen);
    // Forgets the last request, so that the next Ask() isn't skipped by its pause.
    m_asked.reset();
    if (m_test) {
        Charm charm{.kind = chosen->number,
                    .strength = wish.strength,
                    .minutes = static_cast<unsigned>(wish.hours) * 60};
        // The wish has six effects and the charm eight; the last two stay false.
        std::ranges::copy(wish.effects, charm.effects.begin());
        // A kind that was already bought is left unchanged and costs nothing, because emplace
        // doesn't overwrite.
        if (m_tested.emplace(charm.kind, charm).second) m_points -= price;
        return;
    }
    m_order.Ask(m_game.world.now());
    m_game.ui.presses.Changed();
    PacketWriter packet{180, Order};
    packet.u32(static_cast<std::uint64_t>(chosen->number));
    // Six effect bytes and the 16-bit zero after them take eight bytes, as many as RecvInfoAsk()
    // reads for the effects.
    for (const bool effect : wish.effects) packet.u8(effect);
    m_game.net.game().Send(packet.u16(0)
                               .u32(static_cast<std::uint64_t>(wish.strength))
                               .u32(static_cast<std::uint64_t>(wish.hours))
                               .u32(static_cast<std::uint64_t>(price)));
}

void Charms::RecvPoints(PacketReader in) {
    // Both kinds of packet carry the balance, but only Ordered answers a purchase and allows the
    // next one.
    if (in.sub() == Ordered) m_order.Take();
    m_points = in.u32();
}

void Charms::Take(Charm charm) {
    constexpr std::size_t most = 100;
    // The local time of arrival is needed by Charm::Works(), which lets a charm with 0 minutes
    // left run for another 60 seconds.
    charm.since = m_game.world.now();
    // There is one entry per kind. A known kind is replaced in place and keeps its position; a new
    // one is dropped once the list is full.
    const auto known = std::ranges::find(m_charms, charm.kind, &Charm::kind);
    if (known != m_charms.end())
        *known = charm;
    else if (m_charms.size() < most)
        m_charms.push_back(charm);
}

void Charms::RecvStaticData(PacketReader in) {
    constexpr std::size_t most = 100;
    CharmKind kind{.number = in.i32()};
    kind.weakest = in.i32();
    kind.strongest = in.i32();
    // The packet is ordered by field, not by tier: three lower limits, three upper limits, three
    // rates, then three additional hours. Merging these loops would mix up the values.
    for (auto& tier : kind.hours) tier.least = in.i32();
    for (auto& tier : kind.hours) tier.most = in.i32();
    for (auto& tier : kind.hours) tier.rate = in.i32();
    for (auto& tier : kind.hours) tier.more = in.i32();
    const auto& [first, second, third] = kind.hours;
    m_game.world.log.Print(
        "RECV::P_CHARM_STATIC_DATA T %d MinR %d MaxR %d MinT1 %d MinT2 %d MinT3 %d MaxT1 %d "
        "MaxT2 %d MaxT3 %d R1 %d R2 %d R3 %d A1 %d A2 %d A3 %d",
        kind.number, kind.weakest, kind.strongest, first.least, second.least, third.least, first.most,
        second.most, third.most, first.rate, second.rate, third.rate, first.more, second.more, third.more);
    // With a full map, known kinds can still be updated, but new ones are ignored.
    if (m_kinds.size() < most || m_kinds.contains(kind.number)) m_kinds[kind.number] = kind;
}

void Charms::RecvInfoAsk(PacketReader in) {
    Charm charm{.kind = in.i32()};
    for (bool& effect : charm.effects) effect = in.u8() != 0;
    charm.strength = in.i32();
    charm.minutes = in.u32();
    const auto& e = charm.effects;
    m_game.world.log.Print("RECV::P_CHARM_INFO_ASK K %d E1 %d E2 %d E3 %d E4 %d E5 %d E6 %d R %d T %d",
                           charm.kind, e[0], e[1], e[2], e[3], e[4], e[5], charm.strength, charm.minutes);
    Take(charm);
}

// For trying charms without a server.

void Charms::SetTest(bool on) {
    // Switching off leaves the test kinds and the bought test charms in place; Ask() just stops
    // listing those.
    m_test = on;
    for (int number = 0; on && number < 15; ++number)
        m_kinds[number] = {number, 2, 6, {{{1, 4, 15, 1}, {5, 8, 14, 1}, {9, 12, 13, 1}}}};
}

std::vector<Hook> Charms::AddCommands() {
    using Words = CClientCommand::Words;
    // Text that isn't a number gives 0, since from_chars then leaves the value alone. Callers have
    // to check first that typed[1] exists.
    const auto number = [](const Words& typed) {
        int value = 0;
        std::from_chars(typed[1].data(), typed[1].data() + typed[1].size(), value);
        return value;
    };
    const auto say = [this](const char* text) {
        m_game.world.notices.add_notice_line(FromUtf8(text), NoticeColour::Blue);
    };
    // The handlers copy number and say, because they run after this function has returned.
    return {m_game.chat.commands.Add({
        {"Charmtest",
         [=, this](const Words& typed) {
             if (typed.size() < 2) return say("/Charmtest [0:Off 1:on]");
             if (const int wanted = number(typed); wanted == 0 || wanted == 1) SetTest(wanted == 1);
         },
         ForWhom::Developers},
        {"SetCharm",
         [=, this](const Words& typed) {
             if (!m_test) return say("테스트가 활성화 되지 않았습니다.");
             if (typed.size() < 2) return say("/SetCharm [value]");
             m_points = number(typed);
         },
         ForWhom::Developers},
    })};
}
