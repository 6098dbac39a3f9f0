/*
 * Keeps the hero's health, mana, money, food and honours in step with the server. Most handlers
 * copy values into m_world.own, and those for health, mana and merit then raise an event, so the
 * values must be stored before it. Meals do more: they also use up the item, play a sound and let
 * sparks rise in proportion to the gain. The packets that only report a change for other parts of
 * the client to read later raise no event.
 */
#include "World/HeroStatus.h"

#include "Sound/SoundNumbers.h"
#include "Support/GameText.h"

#include <algorithm>

HeroStatus::HeroStatus(World& world, CFenNetMngr& net) : m_world{world}, m_packets{net.game(), *this} {
    m_packets.Attach({
        {95, 0, &HeroStatus::RecvCharWeight},
        {120, 1, &HeroStatus::RecvCharUseFoodSub1},
        {120, 2, [](HeroStatus&) {}}, // the hero can't eat it
        {120, 11, &HeroStatus::RecvCharUseFoodSub11},
        {120, 16, &HeroStatus::RecvCharUseFoodSub16},
        {141, 0, [](HeroStatus& of, PacketReader in) { of.m_world.own.gold = in.u64(); }},
        {142, 0, &HeroStatus::RecvCharPoint},
        {185, 0, &HeroStatus::RecvGainHp},
        {186, 0, &HeroStatus::RecvGainMp},
        {204, 0, &HeroStatus::RecvCharRank},
        {212, 1, &HeroStatus::RecvCharInfoExtSndAstat},
        {212, 11, &HeroStatus::RecvCharInfoExtMarryChar},
        {212, 16, &HeroStatus::RecvCharInfoCollSkillexp},
        {212, 23, [](HeroStatus& status, PacketReader in) { status.m_world.own.latency_value = in.u32(); }},
        {212, 24, &HeroStatus::RecvCharInfoExtMerit},
        {212, 27, &HeroStatus::RecvCharInfoFightingSpirit},
        {212, 31, &HeroStatus::RecvCharInfoMedalPoint},
    });
}

void HeroStatus::RecvCharWeight(PacketReader in) {
    m_world.own.own_weight = in.u32();
    m_world.own.own_max_weight = in.u32();
}

void HeroStatus::RecvCharPoint(PacketReader in) {
    m_world.own.points = in.u64();
    m_world.log.Print("RECV::P_CHAR_POINT : %I64u", m_world.own.points);
}

void HeroStatus::RecvGainHp(PacketReader in) {
    m_world.own.hit = in.u32();
    m_world.OnHealth();
}

void HeroStatus::RecvGainMp(PacketReader in) {
    m_world.own.mana = in.u32();
    m_world.log.Print("Recv : GainMp RECV_GAIN_MP : ( mana:%d )", m_world.own.mana);
    // Mana has no event of its own and is announced through OnHealth as well.
    m_world.OnHealth();
}

namespace {

// These foods are eaten in several portions. The last portion uses the item up.
constexpr std::uint32_t LimitedFoods[] = {31072, 31073, 31076, 31077, 31137,
                                          31138, 31150, 31151, 31152, 31153};
// A linear search is enough for ten serials. EatOne and RecvCharUseFoodSub16 both depend on this
// list to decide which of them removes an item.
bool IsLimited(std::uint32_t serial) {
    return std::ranges::find(LimitedFoods, serial) != std::end(LimitedFoods);
}

void EatOne(Items& items, std::int32_t id) {
    // An ordinary food loses one piece with each meal. A limited one stays as long as its
    // endurance is above 0, and an unknown id changes nothing.
    const auto spot = items.find_item_by_id(id);
    if (spot && !(IsLimited(items[*spot].serial) && items[*spot].endurance > 0)) items.Take(*spot, 1);
}

int SparklesOf(Meal meal, std::uint32_t gained) {
    // Limiting the gain before the cast keeps it from turning negative, and doesn't alter the
    // outcome, because both scales have reached 8 by then.
    const int gain = static_cast<int>(std::min(gained, 10'000u));
    // The result lies between 1 and 8. For health 2500 gives 3, 4000 gives 5 and 10000 gives 8;
    // for mana 59 gives 2, 60 gives 3 and 250 gives 8.
    if (meal == Meal::Hit) return gain < 4000 ? gain / 1000 + 1 : std::min(gain / 2000 + 3, 8);
    return gain < 60 ? gain / 40 + 1 : gain < 250 ? gain / 40 + 2 : 8;
}

// Only subtype 1 feeds health; all other values count as mana.
Meal MealOf(int subtype) { return subtype == 1 ? Meal::Hit : Meal::Mana; }

// The more was gained, the more sparks: red for health, blue for mana.
void Sparkle(World& world, const char_type& eater, Meal meal, std::uint32_t gained) {
    world.effects.particles.spawn_char_particles(world, eater, meal == Meal::Hit ? RedSparkles : BlueSparkles,
                                                 SparklesOf(meal, gained));
}

} // namespace

void HeroStatus::RecvCharUseFoodSub1(PacketReader in) {
    const auto serial = in.u32();
    auto& own = m_world.own;
    // The four values are read in the order in which they are declared, which must stay that of
    // the packet.
    const auto hit = in.u32(), maxHit = in.u32(), mana = in.u32(), maxMana = in.u32();
    const int subtype = in.u8();
    const auto id = in.i32();
    m_world.log.Print("Recv : UseFoodSub1 RECV_CHAR_USE_FOOD_OK : ( serial:%d, hit:%d, max_hit:%d, mana:%d, "
                      "max_mana:%d, sub_type:%d, id:%d )",
                      serial, hit, maxHit, mana, maxMana, subtype, id);
    EatOne(m_world.items, id);
    const Meal meal = MealOf(subtype);
    // A blow in the meantime can have taken more than the food has given.
    const auto [now, before] = meal == Meal::Hit ? std::pair{hit, own.hit} : std::pair{mana, own.mana};
    // Limiting the old value to the new one keeps the unsigned difference from wrapping: from 500
    // to 450 the gain is 0, which still makes one spark. This has to happen before own is
    // overwritten below.
    const auto gained = now - std::min(before, now);
    m_world.sound.RestartSound(meal == Meal::Hit ? SoundNumber::Eats : SoundNumber::Drinks);
    own.hit = hit;
    own.max_hit = maxHit;
    own.mana = mana;
    own.max_mana = maxMana;
    Sparkle(m_world, m_world.hero(), meal, gained);
    m_world.OnMeal(meal);
    m_world.OnHealth();
}

void HeroStatus::RecvCharUseFoodSub11(PacketReader in) {
    char_type* character = m_world.characters.find_char_index(in.u32());
    const auto hit = in.u16(), mana = in.u16();
    const Meal meal = MealOf(in.u8());
    // Here the packet's amounts are used as the gain directly, with no comparison to earlier
    // values. They have been read even if the character is unknown.
    if (character) Sparkle(m_world, *character, meal, meal == Meal::Hit ? hit : mana);
}

void HeroStatus::RecvCharUseFoodSub16(PacketReader in) {
    const auto serial = in.u32();
    const int subtype = in.u8();
    const auto id = in.i32();
    m_world.log.Print("Recv : UseFoodSub16 RECV_CHAR_DEL_FOOD_OK : ( serial:%d, sub_type:%d, id:%d )", serial,
                      subtype, id);
    const auto spot = m_world.items.find_item_by_id(id);
    // Removes the piece that EatOne may have left because of its endurance. Ordinary foods are
    // skipped, as they were already taken with the meal.
    if (spot && IsLimited(m_world.items[*spot].serial)) m_world.items.Take(*spot, 1);
}

void HeroStatus::RecvCharInfoExtSndAstat(PacketReader in) {
    auto& astat = m_world.own.astat;
    astat = {in.u32(), in.u32(), in.u32()};
    m_world.log.Print("RECV::P_CHAR_INFO_EXT_SND_ASTAT 힘 %d 맷집 %d 무기숙련도 %d", astat.strength,
                      astat.toughness, astat.weapon);
}

void HeroStatus::RecvCharInfoExtMarryChar(PacketReader in) {
    constexpr int people = 272, nobody = 4;
    auto& spouse = m_world.own.spouse_name;
    spouse = in.at(11).name();
    m_world.log.Print("RECV::P_CHAR_INFO_EXT_MARRY_CHAR  %s", GameText{spouse});
    // Replaced after the log line, so the log shows the name as it was sent, and own.spouse_name
    // ends up with a text even for an empty name.
    if (spouse.empty()) spouse = m_world.texts.GetGameText(people, nobody);
}

void HeroStatus::RecvCharInfoCollSkillexp(PacketReader in) {
    constexpr std::size_t first = 10;
    std::string bytes;
    // A copy walks through the bytes for the log. Afterwards `in` is set to the same start, and
    // the values are read from there as 32-bit numbers.
    PacketReader each = in.at(first);
    for (std::size_t i = 0; i < sizeof m_world.own.coll_skill_exp; ++i) bytes += Sprintf(" %d", each.u8());
    m_world.log.Print("RECV::P_CHAR_INFO_COLL_SKILLEXP%s", bytes);
    in.at(first);
    for (auto& value : m_world.own.coll_skill_exp) value = in.u32();
}

void HeroStatus::RecvCharRank(PacketReader in) {
    constexpr std::size_t rows = 15;
    const std::size_t row = in.skip(1).u8(); // from 1
    if (row == 0 || row > rows) return;
    auto& ranking = m_world.own.ranking;
    // Makes this row the last one: a packet for rank 3 leaves three rows, dropping longer remains
    // of an older list. Rows must therefore come in rising order to build the full list.
    ranking.resize(row); // the server ends the list with the last rank
    // Read in its own statement, ahead of the name that follows it in the packet.
    const int value = in.i16();
    ranking.back() = {value, in.name()};
}

void HeroStatus::RecvCharInfoExtMerit(PacketReader in) {
    const auto merit = in.i32();
    m_world.log.Print("RECV::P_CHAR_INFO_EXT_MERIT 무림공적 %d", merit);
    // The log has the number as sent; a negative one is stored as 0 before OnMerit is raised.
    m_world.own.merit = std::max(merit, 0);
    m_world.OnMerit();
}

void HeroStatus::RecvCharInfoFightingSpirit(PacketReader in) {
    m_world.own.fighting_spirit = in.u32();
    m_world.log.Print("RECV::P_CHAR_INFO_FIGHTING_SPIRIT 투혼 %d", m_world.own.fighting_spirit);
}

void HeroStatus::RecvCharInfoMedalPoint(PacketReader in) {
    m_world.own.medal_points = in.u32();
    m_world.log.Print("RECV::P_CHAR_INFO_MEDAL_POINT 훈장 %d", m_world.own.medal_points);
}
