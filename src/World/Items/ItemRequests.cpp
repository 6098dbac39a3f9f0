/*
 * Turns the hero's deeds into packets for the game connection and remembers just enough to hold
 * back hasty or doubled requests. Two times guard the strong potion, one for food and one for
 * quick items. One open request for each kind of meal keeps automatic eating from asking twice,
 * and the meal's arrival closes it. Ids of expected records stay in m_records until TakeAwaited
 * strikes them off.
 */
#include "World/Items/ItemRequests.h"

namespace {

// Whatever isn't ManaFood counts as Hit, so callers must pass food only.
Meal MealOf(const equip_data& food) { return food.type == ItemType::ManaFood ? Meal::Mana : Meal::Hit; }
// Zero hit points alone don't mean death: while max_hit is 0 too, only the Dead phase of the
// animation decides.
bool IsDead(const World& world) {
    return world.own.hit == 0 && (world.own.max_hit > 0 || world.hero().animation.phase == Phase::Dead);
}

} // namespace

// The hooks capture `this`, so the object must stay where it is as long as they are registered.
ItemRequests::ItemRequests(World& world, CFenNetMngr& net)
    : m_world{world}, m_net{net}, m_hooks{
                                      world.OnMeal.Add([this](Meal meal) { Eating(meal).Take(); }),
                                      // The item is gone. A record that follows gives it back.
                                      world.items.OnSpent.Add([this](std::int32_t id) { TakeAwaited(id); }),
                                      // All items are sent again, perhaps for another hero.
                                      world.OnIntroduced.Add([this] {
                                          m_records.Forget();
                                          m_food.reset();
                                          m_quickItem.reset();
                                      })} {}

// A type without the sub command sends nothing, such as 30. Food carries one more byte: putting on
// type 8 sends sub command 5, the id and a 1; type 9 sends a 0 there.
void ItemRequests::SendCharItemByType(const equip_data& item, Wears wears) {
    const ItemTypeRow& type = TypeOf(item.type);
    const auto sub = wears == Wears::On ? type.wear : type.takeOff;
    if (!sub) return;
    PacketWriter packet{130, *sub};
    packet.u32(static_cast<std::uint32_t>(item.id));
    if (IsFood(item.type)) {
        const int mana = item.type == ItemType::ManaFood;
        packet.u8(mana);
        m_world.log.Print("SEND::P_CHAR_ITEM_SUB_%d id %d type %d", *sub, item.id, mana);
    }
    m_net.game().Send(packet);
}

// A weapon goes out with sub command 7 and its sound. An accessory uses 19 and stays silent,
// because its sound is 0.
void ItemRequests::SendCharItemPickUp(const equip_data& item, Cell hero) {
    const ItemTypeRow& type = TypeOf(item.type);
    TakeAwaited(item.id); // from now on its record brings it into the bag
    m_net.game().Send(PacketWriter{130, type.pickUp}.u32(item.id).u16(hero.x).u16(hero.y));
    if (type.sound != 0) m_world.sound.RestartSound(type.sound);
}

void ItemRequests::SendCharItemSub21(std::int32_t id, Cell at, int amount) {
    m_net.game().Send(PacketWriter{130, 21}.u32(id).u16(at.x).u16(at.y).u32(amount));
}

// Every accepted item renews `last`, but only the strong potion is ever refused. After any item at
// 50'000 the potion is refused up to 59'999 and accepted at 60'000. A refusal leaves `last` alone,
// so repeated tries don't lengthen the pause.
bool ItemRequests::RefuseHaste(Sent& last, const equip_data& item) const {
    constexpr std::uint32_t strongPotion = 44716;
    constexpr Milliseconds pause = 10'000;
    const Milliseconds now = m_world.now();
    if (item.serial == strongPotion && last && now < *last + pause) return true;
    last = now;
    return false;
}

// Death is tested first, so a dead hero's try doesn't renew m_food. The meal is marked as asked
// for, which holds back SendItemAutoFood, yet an open request doesn't stop the player himself.
void ItemRequests::SendCharUseFood(const equip_data& food) {
    if (IsDead(m_world) || RefuseHaste(m_food, food)) return;
    Eating(MealOf(food)).Ask(m_world.now());
    m_net.game().Send(PacketWriter{120, 0}.u32(food.id).u8(food.type == ItemType::ManaFood));
}

void ItemRequests::SendCharItemSub31(const equip_data& item) {
    if (RefuseHaste(m_quickItem, item)) return;
    lastUsed = item.serial;
    m_world.choice.Await();
    m_net.game().Send(PacketWriter{130, 31}.u32(item.id));
}

// Doesn't touch m_food, so automatic meals don't start the strong potion's pause. Mana food is
// written as 255 here, but as 1 in SendCharUseFood.
void ItemRequests::SendItemAutoFood(const equip_data& food) {
    auto& eating = Eating(MealOf(food));
    if (IsDead(m_world) || eating.IsOnItsWay(m_world.now())) return;
    eating.Ask(m_world.now());
    const int kind = food.type == ItemType::ManaFood ? 255 : 0;
    m_world.log.Print("SEND::P_ITEM_AUTO_FOOD 음식물 ID : %d, 음식물 종류 %d", food.id, kind);
    m_net.game().Send(PacketWriter{121, 0}.u32(food.id).u8(kind));
}

void ItemRequests::SendCharItemInvToTimedBag(std::int32_t id, int amount, int bag) {
    m_net.game().Send(PacketWriter{130, 51}.u32(id).u32(amount).u8(bag));
    m_world.log.Print("SEND::P_CHAR_ITEM_INV_TO_TIMED_BAG 아이템 ID : %d, 갯수 %d 가방 %d", id, amount, bag);
}

void ItemRequests::SendCharItemTimedBagToInv(std::int32_t id, int amount, int bag) {
    m_net.game().Send(PacketWriter{130, 52}.u32(id).u32(amount).u8(bag));
    m_world.log.Print("SEND::P_CHAR_ITEM_TIMED_BAG_TO_INV 아이템 ID : %d, 갯수 %d 가방 %d", id, amount, bag);
}

void ItemRequests::SendCharItemTimedBagToBag(std::int32_t id, int amount, int from, int to) {
    m_net.game().Send(PacketWriter{130, 53}.u32(id).u32(amount).u8(from).u8(to));
    m_world.log.Print("SEND::P_CHAR_ITEM_TIMED_BAG_TO_BAG 아이템 ID : %d, 갯수 %d 가방 %d -> 가방 %d", id,
                      amount, from, to);
}

void ItemRequests::SendAutoHpmp(Meal meal, int rate) {
    m_world.log.Print("SEND::P_AUTO_HPMP type %d, rate %d", meal, rate);
    m_net.game().Send(PacketWriter{187, 0}.u8(static_cast<int>(meal)).u8(rate));
}

void ItemRequests::SendItemDataViewEx(int where, std::int32_t id) {
    m_world.log.Print("SEND::P_ITEM_DATA_VIEW_EX item ID %d where %d", id, where);
    m_net.game().Send(PacketWriter{189, 0}.u32(id).u8(where));
}

// The same packet as in SendItemDataViewEx, with the fixed window number 4 and then the character.
void ItemRequests::SendItemDataViewExTarget(std::uint32_t character, std::int32_t id) {
    constexpr int others = 4;
    m_world.log.Print("SEND::P_ITEM_DATA_VIEW_EX item ID %d where %d target %d", id, others, character);
    m_net.game().Send(PacketWriter{189, 0}.u32(id).u8(others).u32(character));
}

void ItemRequests::SendItemDataViewExSoldier(int where, std::int32_t id) {
    m_world.log.Print("SEND::P_ITEM_DATA_VIEW_EX item ID %d where %d SoldierID %d", id, where, 0);
    m_net.game().Send(PacketWriter{189, 0}.u32(id).u8(where).u32(0));
}

void ItemRequests::Await(std::int32_t id) { m_records.Ask(m_world.now(), id); }

// While no record is on its way the ids aren't searched at all. A match is removed, so a second
// call gives false unless Await was called again for that id.
bool ItemRequests::TakeAwaited(std::int32_t id) {
    return m_records.IsOnItsWay(m_world.now()) &&
           m_records.Take([id](std::int32_t asked) { return asked == id; }).has_value();
}
