/*
 * Leads a piece of equipment through an evolution, from the inventory to the server's decision.
 * Dropping it on the anvil only sends a request; LayTarget moves it there once the server agrees.
 * Then the level, the materials and an end mark have to arrive in that order, or ready() stays
 * false. Evolve lights the fire, Burn advances it and sends the materials after the last flame,
 * and ShowResult brings the outcome. The ids in m_asked and m_evolves tie each answer to its item,
 * as the answer is read as a kind and a code only.
 */
#include "Evolution/Evolution.h"

#include "Evolution/UxEvolutionEquip.h"

namespace {

using namespace Refusal;

constexpr const char* Upgrade = "P_CHAR_ITEM_UPGRADE";
constexpr int Words = 498;
constexpr int MaterialSlots = 5;

// Weapons and clothes can evolve, but no jewels.
bool MayEvolve(std::uint32_t type) { return (type >= 1 && type <= 7) || type == 32; }

} // namespace

Evolution::Evolution(const GameTools& game)
    : m_game{game}, m_anvil{game.world.items.Lend(1)}, m_slots{game.world.items.Lend(MaterialSlots)},
      m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {135, 11, Upgrade, "P_CHAR_ITEM_UPGRADE_EQUIPINFOACK", 0, &Evolution::RecvEquipInfoAck},
        {135, 12, Upgrade, "P_CHAR_ITEM_UPGRADE_EQUIPMATERIALACK", 0, &Evolution::RecvEquipMaterialAck},
        {135, 14, Upgrade, "P_CHAR_ITEM_UPGRADE_EQUIPRESULTACK", 0, &Evolution::RecvEquipResultAck},
        {135, 15, Upgrade, "P_CHAR_ITEM_UPGRADE_EQUIPMATERIALENDACK", 0, &Evolution::RecvEquipMaterialEndAck},
    });
    m_places.Attach({
        {MovePlace::HeroDone, &Evolution::Burn},
        {EscapePlace::Evolution, &Evolution::Close},
        {ResetPlace::Storage, &Evolution::Close},
    });
    m_hooks = {game.ui.windows.Provide<UxEvolutionEquip>(game, *this), game.moves.Add(Ways())};
}

// A refusal of nullopt lets the move happen. The lambdas live longer than this call: `items`
// refers to the world's own object, and the local helpers are captured by copy.
std::vector<ItemWay> Evolution::Ways() {
    Items& items = m_game.world.items;
    const auto shown = [this] { return m_game.ui.windows.IsShown(UxEvolutionEquip::Id); };
    const auto unless = [](bool right) { return right ? std::nullopt : std::optional{Silently}; };
    return {
        {.from = ItemContainer::Inventory,
         .to = m_anvil,
         .open = shown,
         .refuses =
             [this, unless](const ItemTransfer& t) {
                 // Compares serials, not ids, so a second item with the same serial as the one on
                 // the anvil is refused too.
                 return unless(MayEvolve(t.item.type) && t.item.serial != target().serial &&
                               !m_asked.IsOnItsWay(m_game.world.now()));
             },
         .move = [this](const ItemTransfer& t) { SendEquipInfo(t.item); }},
        {.from = ItemContainer::Inventory,
         .to = m_slots,
         .open = shown,
         .refuses =
             [this, &items, unless](const ItemTransfer& t) {
                 // A negative slot means that no particular place was chosen. LayMaterial then
                 // dereferences FindFree, so this check has to come first.
                 return unless(t.to.slot >= 0 || items.Fits(m_slots, t.item));
             },
         .move = [this](const ItemTransfer& t) { LayMaterial(t); }},
        {.from = m_slots,
         .to = m_slots,
         .move = [&items](const ItemTransfer& t) { items.Swap(t.from, t.to); }},
        {.from = {m_anvil, m_slots},
         .to = ItemContainer::Inventory,
         .open = shown,
         .refuses =
             [&items](const ItemTransfer& t) {
                 return items.Fits(ItemContainer::Inventory, t.item) ? std::nullopt : std::optional{NoRoom};
             }},
    };
}

// The answer doesn't name the item, so there is only one request at a time.
void Evolution::SendEquipInfo(const equip_data& item) {
    // The window is there, because this way is open only while it is shown. The item itself stays
    // in the inventory until LayTarget.
    const auto window = m_game.ui.windows.GetWindow(UxEvolutionEquip::Id);
    m_asked.Ask(m_game.world.now(), item.id);
    m_game.net.game().Send(PacketWriter{135, 10}
                               .u8(static_cast<std::uint64_t>(window->mode()))
                               .u8(1)
                               .u16(0)
                               .u32(static_cast<std::uint32_t>(item.id))
                               .u32(item.serial));
}

// Reads the materials from the slots, so it has to run before they are given back.
void Evolution::SendEvolution(const equip_data& item) {
    PacketWriter packet{135, 13};
    packet.u32(static_cast<std::uint32_t>(item.id)).u32(item.serial);
    for (const equip_data& material : m_game.world.items[m_slots])
        packet.u32(static_cast<std::uint32_t>(material.id));
    m_game.net.game().Send(packet);
}

// A stackable item joins its stack, also on its way back. Other items change places.
void Evolution::LayMaterial(const ItemTransfer& t) {
    constexpr int laidDown = 313;
    Items& items = m_game.world.items;
    const equip_data item = t.item;
    const auto like = items.FindSerial(m_slots, item.serial);
    // The item leaves its old place only after the join has succeeded; otherwise it is swapped
    // into a slot.
    if (like && items.Join(*like, item)) {
        items.Take(t.from);
    } else {
        items.Swap(t.from, t.to.slot >= 0 ? t.to : *items.FindFree(m_slots));
        if (IsStackableItemType(items[t.from].type)) items.GiveBack(items.Take(t.from));
    }
    m_game.world.sound.PlaySound(laidDown);
}

// Counts both places, so laying a material down doesn't change the sum: 3 in the inventory and 2
// in the slots are 5.
std::int64_t Evolution::Held(std::uint32_t serial) const {
    const Items& items = m_game.world.items;
    return items.CountSerial(ItemContainer::Inventory, serial) + items.CountSerial(m_slots, serial);
}

// A missing or negative cost asks for no gold; the sign is tested before the cast, which would
// turn -1 into a huge number. A material listed with 0 still requires one. Materials count
// wherever Held finds them, so the slots may be empty.
bool Evolution::ready() const {
    const auto gold = m_game.world.own.gold;
    return m_needs == Needs::Complete && !target().empty() &&
           (!m_cost || *m_cost < 0 || gold >= static_cast<std::uint64_t>(*m_cost)) &&
           std::ranges::all_of(m_materials, [this](const Material& material) {
               return Held(material.serial) >= std::max(material.needed, 1);
           });
}

void Evolution::Evolve() {
    if (m_fire != Fire::Out || !ready()) return;
    m_still = m_game.moves.HoldStill();
    m_flame.reset();
    Become(Fire::Burns);
}

// The one place that changes m_fire, so burning() counts from the start of each stage, and the
// hold on the hero's items ends however the fire goes out.
void Evolution::Become(Fire next) {
    m_fire = next;
    m_since = m_game.world.now();
    if (next == Fire::Out) m_still.reset();
}

void Evolution::Burn() {
    constexpr int hammerSound = 352;
    switch (m_fire) {
    case Fire::Burns: {
        // Eleven flames of 140 ms make 1540 ms. The hammer strikes at flames 2 and 5, after 280
        // and 700 ms, and the exchange lets each blow sound once although many frames can share a
        // flame.
        const std::size_t flame = burning() / FlameTime;
        if (flame < Hammer.size()) {
            if (std::exchange(m_flame, flame) != flame && Hammer[flame] == Blow)
                m_game.world.sound.RestartSound(hammerSound);
            return;
        }
        const equip_data item = target();
        if (item.empty()) return Become(Fire::Out); // the item is no longer there
        SendEvolution(item);
        m_game.world.items.GiveBackAll(m_slots);
        m_evolves.Ask(m_game.world.now(), item.id);
        return Become(Fire::Decides);
    }
    case Fire::Decides:
        if (!m_evolves.IsOnItsWay(m_game.world.now())) Become(Fire::Out);
        return;
    case Fire::Shows:
        // The glow lasts 500 ms and the ten clouds 1200 ms, as long as DrawFire needs to show each
        // of them once.
        if (burning() > (succeeded() ? 10 * GlowTime : Clouds * SmokeTime)) Become(Fire::Out);
        return;
    case Fire::Out:
        return;
    }
}

void Evolution::Begin() {
    End();
    m_game.ui.windows.close_window_kind(Panel::Any);
}

// Returns everything on the anvil to the hero.
void Evolution::End() {
    Become(Fire::Out);
    m_game.world.items.GiveBackAll(m_anvil);
    m_game.world.items.GiveBackAll(m_slots);
    ForgetMaterials();
    // Only this request is given up. m_evolves stays, because the server may still decide after
    // the window has closed, and ShowResult needs the id then.
    m_asked.GiveUp(m_game.world.now());
    m_result = None;
    m_level = 0;
}

bool Evolution::Close() { return m_game.ui.windows.ShowWindow(0, UxEvolutionEquip::Id); }

// Unknown blocks both ready() and further material packets until the next equipment info arrives.
void Evolution::ForgetMaterials() {
    m_materials.clear();
    m_cost.reset();
    m_needs = Needs::Unknown;
}

// Packets of the server.

void Evolution::RecvEquipInfoAck(PacketReader in) {
    const auto id = in.i32();
    const auto window = m_game.ui.windows.GetWindow(UxEvolutionEquip::Id);
    if (target().empty() || target().id != id || !window) return;
    ForgetMaterials();
    m_needs = Needs::Arriving;
    const int first = in.u16(), second = in.u16();
    // Only the low byte is the level: 0x0305 gives 5.
    m_level = (window->mode() == Second ? second : first) & 0xFF;
}

void Evolution::RecvEquipMaterialAck(PacketReader in) {
    constexpr std::size_t most = 10, nameLength = 24;
    // Braced initialisers are evaluated in order, so the serial is read before the name, and the
    // number after both. With serial 0 that number is the price.
    Material material{.serial = in.u32(), .name = std::string{CutText(in.text(nameLength), nameLength)}};
    material.needed = in.i32();
    if (m_needs != Needs::Arriving) return; // the list is about something else
    if (material.serial == 0)
        m_cost = material.needed;
    else if (m_materials.size() < most)
        m_materials.push_back(std::move(material));
}

void Evolution::RecvEquipMaterialEndAck() {
    if (m_needs == Needs::Arriving) m_needs = Needs::Complete;
}

void Evolution::RecvEquipResultAck(PacketReader in) {
    enum Kind { MayIt = 1, HasIt };
    const int kind = in.u16(), code = in.u16();
    if (kind == MayIt) {
        const auto* asked = m_asked.question();
        const std::int32_t id = asked ? *asked : 0;
        // Arrives comes first in the condition, so that a refusal settles the request as well.
        if (m_asked.Arrives(m_game.world.now()) && asked && code == 1) LayTarget(id);
    } else if (kind == HasIt && code >= Risen && code <= Gone) {
        ShowResult(code);
    }
}

void Evolution::LayTarget(std::int32_t id) {
    constexpr int blade = 314, cloth = 312;
    Items& items = m_game.world.items;
    // The item may have changed its place since the request, so it is looked up again. The swap
    // puts any earlier equipment into the spot that the new one leaves.
    const auto spot = items.Find(ItemContainer::Inventory, id);
    if (!spot || m_fire != Fire::Out || !m_game.ui.windows.IsShown(UxEvolutionEquip::Id)) return;
    items.Swap(*spot, {m_anvil, 0});
    ForgetMaterials();
    m_result = None;
    m_game.world.sound.PlaySound(target().type == ItemType::Weapon ? blade : cloth);
}

// The player may have closed the window meanwhile, or a late answer comes after the fire has ended.
void Evolution::ShowResult(int code) {
    constexpr int firstResult = 19, cheer = 350, sigh = 351;
    World& world = m_game.world;
    world.Tell({Words, firstResult + code}, NoticeColour::BrightRed);
    const auto evolved = m_evolves.Take();
    // This has to be known before a destroyed item is taken away below, which can empty the anvil.
    const bool onAnvil = evolved && !target().empty() && target().id == *evolved;
    if (const auto spot = evolved && code == Gone ? world.items.find_item_by_id(*evolved) : std::nullopt)
        world.items.Take(*spot);
    // The server describes the item anew. The player may have put it on meanwhile.
    if (evolved && code != Gone) m_game.itemRequests.Await(*evolved);
    // Otherwise the answer belongs to an earlier fire.
    const bool decided = m_fire == Fire::Decides && !m_evolves.question();
    if (!onAnvil && !decided) return;
    m_result = code;
    world.items.GiveBackAll(m_anvil);
    ForgetMaterials();
    world.sound.PlaySound(succeeded() ? cheer : sigh);
    Become(Fire::Shows);
}
