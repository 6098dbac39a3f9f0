/*
 * Asks the server to use food when health or mana falls below a limit. Each of the two meals has a
 * rule, filled from the stored options, by Choose or by a packet from the server. Check compares
 * the hero's values with the rules; the timer and changes of health call it.
 */
#include "Play/MainBar/AutoFood.h"

#include "World/Items/ItemRules.h"

namespace {

constexpr int HighestRate = 97;

} // namespace

AutoFood::AutoFood(const GameTools& game)
    : m_game{game}, m_timer{game.world.clock, 200, [this] { return Check(), true; }},
      m_health{game.world.OnHealth.Add([this] { Check(); })}, m_packets{game.net.game(), *this},
      m_places{game.places, *this} {
    m_packets.Attach({{187, 0, &AutoFood::RecvAutoHpmp}});
    m_places.Attach({
        {EnterPlace::MainBar, &AutoFood::Remember},
        {MovePlace::HeroDone, [](AutoFood& food) { food.m_timer.Update(); }},
    });
    Remember();
}

// Only the place is stored, so the rate stays empty and Threshold works from the place.
void AutoFood::Remember() { m_rules = {Rule{m_game.option.AutoHPSet}, Rule{m_game.option.AutoMPSet}}; }

void AutoFood::Choose(Meal meal, int place) {
    // Place 52 gives 52 * 97 / 104 = 48 per cent, and 104 gives 97.
    const int rate = place * HighestRate / Highest;
    Of(meal) = {place, rate};
    (meal == Meal::Hit ? m_game.option.AutoHPSet : m_game.option.AutoMPSet) = place;
    m_game.itemRequests.SendAutoHpmp(meal, rate);
}

void AutoFood::RecvAutoHpmp(PacketReader in) {
    const int meal = in.u8(), sent = in.u8();
    m_game.world.log.Print("RECV::P_AUTOHPMP type %d rate %d", meal, sent);
    // Of treats everything but Hit as mana, so other numbers must stop here.
    if (meal != static_cast<int>(Meal::Hit) && meal != static_cast<int>(Meal::Mana)) return;
    const int rate = std::min(sent, HighestRate); // with a higher one the hero would never stop eating
    // Reverses the formula in Choose: 48 leads back to place 52.
    Of(static_cast<Meal>(meal)) = {Highest - (HighestRate - rate) * Highest / HighestRate, rate};
}

// For a whole of 1000, a rate of 48 gives 480, while place 52 without a rate gives 500. The
// products are formed in 64 bits, as they could overflow 32.
std::uint32_t AutoFood::Threshold(const Rule& rule, std::uint32_t whole) {
    const std::uint64_t all = whole;
    return static_cast<std::uint32_t>(rule.rate ? all * static_cast<unsigned>(*rule.rate) / 100
                                                : all - all * static_cast<unsigned>(Highest - rule.place) /
                                                            Highest);
}

void AutoFood::Check() {
    const World& world = m_game.world;
    const auto& own = world.own;
    if (own.hit == 0) return; // the hero is already dead
    const auto use = [&](Meal meal, std::uint32_t type, std::uint32_t left, std::uint32_t whole) {
        const equip_data& food = world.items[*TypeOf(type).worn];
        // A limit of 0 never triggers, because nothing is less than 0.
        if (!food.empty() && left < Threshold(Of(meal), whole) && !IsItemUseBlockedInZone(world, food))
            m_game.itemRequests.SendItemAutoFood(food);
    };
    use(Meal::Hit, ItemType::HitFood, own.hit, own.max_hit);
    use(Meal::Mana, ItemType::ManaFood, own.mana, own.max_mana);
}
