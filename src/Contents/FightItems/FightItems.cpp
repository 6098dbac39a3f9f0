/*
 * Lets the hero lay fight items on the ground or use them on a character, and shows their effects.
 * The kits query says which items the hero has now, and the panel, its clicks and MayUse follow
 * it. An item gets onto the pointer as m_taken, from the panel or through Carry, and the next
 * click in the world ends that in Press. Dragging from the bag goes straight to LayAt. Effects
 * reach the ground only with the server's answer in RecvItem; Update removes them when their time
 * is over.
 */
#include "FightItems/FightItems.h"

#include "Graphic/Quads.h"
#include "Play/Items/FallingPlace.h"
#include "Play/Items/ItemMoves.h"
#include "Support/At.h"
#include "World/Items/ItemRequests.h"

namespace {

constexpr Point FirstSlot{750, 135};
constexpr Size SlotSize{35, 35};
constexpr int SlotStep = 37;

// A kit has to be listed here too, or Drop won't recognize its items when they are dragged out of
// the bag.
constexpr FightKit Kits[] = {FightKits::Defenders, FightKits::Attackers, FightKits::Gym};
bool IsFightItem(std::uint32_t serial) {
    return std::ranges::any_of(Kits, [serial](const FightKit& kit) { return kit.Has(serial); });
}

// The Battle of the Warrior has these two without a kit.
constexpr std::uint32_t SmokeOfBattle = 36'002, TrapOfBattle = 36'003;
bool IsOfBattle(std::uint32_t serial) { return serial == SmokeOfBattle || serial == TrapOfBattle; }

// The effect on the ground. Every kit begins with a trap and smoke.
int EffectOf(std::uint32_t serial) {
    enum { Trap, Smoke };
    if (serial == SmokeOfBattle) return Smoke;
    if (serial == TrapOfBattle) return Trap;
    // The position in the kit is the effect: 42'982 is the second item of Attackers, and 42'982 -
    // 42'981 = 1, the same as Smoke.
    for (const FightKit& kit : Kits)
        if (kit.Has(serial)) return static_cast<int>(serial - kit.first);
    return 0;
}

void SendCharItemUseOnTarget(CFenNetMngr& net, std::int32_t item, std::uint32_t target) {
    net.game().Send(PacketWriter{130, 70}.u32(static_cast<std::uint32_t>(item)).u32(PlainId(target)));
}

// The effect on the ground shows ten pictures five times.
constexpr Milliseconds FrameTime = 50;
constexpr int Frames = 10, Times = 5;

} // namespace

FightItems::FightItems(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {86, 1, &FightItems::RecvItem},
        {86, 2,
         [](FightItems& items, PacketReader in) {
             const int x = in.skip(1).u16();
             const Cell at{x, in.u16()};
             std::erase_if(items.m_ground, [at](const Ground& one) { return one.at == at; });
         }},
        {86, 3, &FightItems::RecvCooltime},
        {86, 4, &FightItems::RecvAttack},
    });
    m_places.Attach({
        {MovePlace::SiegeItems, &FightItems::Update},
        {DrawPlace::SiegeOverlay, &FightItems::DrawPanel},
        {DrawPlace::PointerShape, &FightItems::DrawPreview},
        {ScenePlace::Siege, &FightItems::DrawGround},
        {LeftPressPlace::RivalTarget, &FightItems::Press},
        {DropPlace::SiegeItems, &FightItems::Drop},
        {KeyPlace::HeldItem, [](FightItems& items, const KeyEvent&) { items.LetGo(); }},
        {EscapePlace::Dialogue, &FightItems::LetGo},
        {ZonePlace::Effects, [](FightItems& items) { items.m_ground.clear(), items.LetGo(); }},
        {ResetPlace::Siege,
         [](FightItems& items) {
             items.m_ground.clear();
             items.m_cooldowns = {};
             items.m_holds = {};
             items.m_shown = 0; // clicks can reach the world here again
             items.LetGo();
         }},
    });
}

bool FightItems::IsInArena() const {
    const Contest contest = m_game.world.ask.contest();
    return contest == Contest::InfinityGym || contest == Contest::BattleOfTheWarrior;
}

FightKit FightItems::KitShown() const { return m_game.ui.windows.IsRightSideTaken() ? FightKit{} : kits(); }

// All kits share one array of cooldowns, and kit.cooldowns is where a kit begins in it: 42'982 of
// Attackers uses index 4 + 1 = 5. Has() goes first, because below the kit's first number the
// unsigned subtraction would wrap around. Items of another side are therefore refused.
bool FightItems::MayUse(std::uint32_t serial) const {
    const FightKit kit = kits();
    return kit.Has(serial) && Left(At(m_cooldowns, kit.cooldowns + (serial - kit.first))) == 0;
}

void FightItems::Update() {
    const auto now = m_game.world.now();
    // An effect ends after 50 * 10 * 5 = 2500 milliseconds, even if no packet removes it.
    std::erase_if(m_ground,
                  [now](const Ground& one) { return now >= one.began + FrameTime * Frames * Times; });
    if (!m_game.world.ask.castleFight() && !IsInArena()) m_holds = {};
    if (m_taken && m_taken->until && now >= *m_taken->until) LetGo();
    const int count = KitShown().count;
    // The kits have 4, 2 and 3 items, so a change of side shows as a change of the count. Two kits
    // of equal size would not be told apart here. The count also falls to 0 when something else
    // takes the panel's place, and then the item on the pointer is let go.
    if (std::exchange(m_shown, count) == count) return;
    constexpr int row = 61; // of the areas that keep clicks from the world
    m_game.ui.rects.set_window_rect(row, Rect::at(FirstSlot, {SlotSize.width, SlotStep * count}), count > 0);
    LetGo(); // the item may belong to the other side now
}

// Replaces whatever is on the pointer, together with its time limit. Without patience the item has
// no time limit.
void FightItems::Carry(std::int32_t id, Use use, std::optional<Milliseconds> patience) {
    m_taken = Taken{id, use};
    if (patience) m_taken->until = m_game.world.now() + *patience;
}

void FightItems::TakeFromPanel(int slot) {
    const auto serial = kits().first + static_cast<std::uint32_t>(slot);
    const auto spot = m_game.world.items.FindSerial(ItemContainer::Inventory, serial);
    if (!spot || !MayUse(serial)) return;
    const auto id = m_game.world.items[*spot].id;
    // A second click on the same slot puts the item back.
    if (Carries(id)) return LetGo();
    Carry(id, Use::OnGround);
}

// The first click takes an item, and the next one puts it on the ground or uses it on a character.
bool FightItems::Press(const MouseInput& click) {
    const int count = m_game.ui.windows.IsOpenAt(click.at) ? 0 : KitShown().count;
    for (int slot = 0; slot < count; ++slot)
        if (Rect::at(FirstSlot + Point{0, SlotStep * slot}, SlotSize).contains(click.at)) {
            TakeFromPanel(slot);
            return true;
        }
    // Clicks on the interface leave the item on the pointer, so the player can still use a window
    // or button before choosing the place.
    if (!m_taken || m_game.ui.hit_window_rects(click.at) || m_game.ui.windows.ButtonAt(click.at))
        return false;
    // The item leaves the pointer before it is known whether it can be used. A click on an
    // unsuitable place or on nobody therefore also ends the carrying, and still counts as handled.
    const Taken taken = *std::exchange(m_taken, {});
    const char_type* target = m_game.world.view.pointed;
    if (taken.use == Use::OnGround)
        LayAt(taken.id, click.at);
    else if (target && m_game.world.items.Find(ItemContainer::Inventory, taken.id))
        SendCharItemUseOnTarget(m_game.net, taken.id, target->id());
    return true;
}

// Dragging an item out of the bag does the same.
bool FightItems::Drop(const Carried& what, Point at) {
    const auto place = ItemMoves::PlaceOf(what);
    const auto spot =
        place ? m_game.world.items.Find(*place, static_cast<std::int32_t>(what.id)) : std::nullopt;
    // Without a place or an item the serial is 0, which belongs to no kit and is no battle item.
    // The return below therefore also makes sure that *place has a value further down.
    const auto serial = spot ? m_game.world.items[*spot].serial : 0;
    if (!IsFightItem(serial) && !IsOfBattle(serial)) return false;
    const bool isUseful = !IsOfBattle(serial) || m_game.world.ask.contest() == Contest::BattleOfTheWarrior;
    // From another container, or a battle item in another contest, nothing is laid, but the drop
    // still counts as handled.
    if (*place == ItemContainer::Inventory && isUseful) LayAt(static_cast<std::int32_t>(what.id), at);
    return true; // these items can't simply be dropped
}

// The server removes the item from the bag.
bool FightItems::LayAt(std::int32_t id, Point pointer) {
    const World& world = m_game.world;
    const auto spot = world.items.Find(ItemContainer::Inventory, id);
    const auto cell = FindFallingPlace(world, pointer);
    if (!spot || !cell || FootingAt(world, *cell) == Footing::None) return false;
    const auto serial = world.items[*spot].serial;
    // The two battle items belong to no kit, so MayUse would always refuse them. They skip this
    // test.
    if (IsFightItem(serial) && !MayUse(serial)) return false;
    // The footing is tested at the cell under the pointer, but the item goes one cell further in
    // x. DrawPreview makes the same shift, and both have to change together.
    m_game.itemRequests.SendCharItemSub21(id, *cell + Cell{1, 0}, 1);
    return true;
}

ImgRecord FightItems::Icon(std::uint32_t serial) const {
    const GameData& data = m_game.world.data;
    return data.itemPictures.Icon(data.itemImages.IconOf(serial));
}

// Shows at the upper right what is holding the hero.
void FightItems::DrawHolds(const RenderTarget& screen) const {
    const FightKit& laid = kits() == FightKits::Gym ? FightKits::Gym : FightKits::Defenders;
    int x = 801;
    // Counted first so that the row ends at the right: two holds give 801 - 2 * 37 = 727, and the
    // pictures stand at 727 and 764.
    for (const Deadline& hold : m_holds)
        if (Left(hold) > 0) x -= SlotStep;
    for (std::uint32_t held = 0; held < m_holds.size(); ++held)
        if (Left(m_holds[held]) > 0) {
            DrawImgRecord(screen, {x, 0}, Icon(laid.first + held));
            x += SlotStep;
        }
}

void FightItems::DrawPanel(const RenderTarget& screen) const {
    const World& world = m_game.world;
    const TextPainter text{m_game.fonts, screen};
    const FightKit kit = KitShown();
    if (IsInArena()) DrawHolds(screen); // at a castle its name stands there

    const Point mouse = m_game.input.mouse;
    std::string pointed;
    for (int slot = 0; slot < kit.count; ++slot) {
        const auto serial = kit.first + static_cast<std::uint32_t>(slot);
        const Point at = FirstSlot + Point{0, SlotStep * slot};
        const auto picture = Icon(serial);
        const auto spot = world.items.FindSerial(ItemContainer::Inventory, serial);
        const int waits = Left(At(m_cooldowns, kit.cooldowns + slot));
        DrawImgRecord(screen, at, picture);
        // A missing item gets a red veil, and one that is still cooling down a grey one.
        if (!spot || waits > 0)
            draw_solid_quad(screen, Box::at(at, picture.size), spot ? Argb(0x80404040) : Argb(0x80FF8080));
        if (waits > 0) text.Draw(at + Point{1, 1}, Sprintf("$P$9%d", waits));
        if (!spot) continue;
        const equip_data& item = world.items[*spot];
        text.Draw(at + Point{35, 24}, Sprintf("$P$9%d", item.amount), {.align = Align::Right});
        if (Carries(item.id)) draw_solid_quad(screen, Box::at(at, picture.size), Argb(0x60FFFF80));
        if (Rect::at(at, picture.size).contains(mouse)) pointed = item.name;
    }
    // Looked up at each drawing, since the item can leave the bag while it is on the pointer. Then
    // no picture is drawn.
    const auto taken = m_taken ? world.items.Find(ItemContainer::Inventory, m_taken->id) : std::nullopt;
    if (taken) {
        const auto picture = Icon(world.items[*taken].serial);
        DrawImgRecord(screen, mouse - Point{picture.size.width / 2, picture.size.height / 2}, picture);
    }
    if (pointed.empty()) return;
    constexpr int line = 12, edge = 795;
    const int width = text.Width(pointed);
    // A name 100 wide starts at 695 at the latest, so it never crosses the edge.
    const Point at{std::min(mouse.x, edge - width), mouse.y - line - 4};
    draw_solid_quad(screen, Box::at(at - Point{5, 2}, {width + 10, line + 4}), Argb(0x80004000));
    text.Draw(at, pointed);
}

void FightItems::DrawGround(const RenderTarget& view) const {
    for (const Ground& one : m_ground) DrawEffect(view, one, White);
}

void FightItems::DrawEffect(const RenderTarget& view, const Ground& of, Colour colour) const {
    constexpr Size size{384, 384};
    constexpr std::size_t row = 2; // of the pictures for this kind of item
    const World& world = m_game.world;
    const auto& group = world.effects.files.group(of.kind);
    if (group.size() <= row || group[row].frames.empty()) return;
    const auto& frames = group[row].frames;
    // After 730 milliseconds this is 730 / 50 = 14, and 14 % 10 = 4. The second remainder, below,
    // repeats the pictures if there are fewer than ten.
    const auto step = (world.now() - of.began) / FrameTime % Frames;
    const Point middle = CellOrigin(of.at) - world.view.camera + Point{30, -30};
    draw_texture_quad(view, Box::at(middle - Point{size.width / 2, size.height / 2}, size),
                      frames[step % frames.size()], {.colour = colour});
}

// Shows where the item would be put, and its area of effect.
void FightItems::DrawPreview(const RenderTarget& view) const {
    const World& world = m_game.world;
    const bool forGround = m_taken && m_taken->use == Use::OnGround;
    const auto spot = forGround ? world.items.Find(ItemContainer::Inventory, m_taken->id) : std::nullopt;
    const auto cell = FindFallingPlace(world, m_game.ui.pointer.at);
    // Item, cell and footing are tested as in LayAt, so the preview doesn't appear where LayAt
    // would refuse the place.
    if (!spot || !cell || !m_game.ui.pointer.onField || FootingAt(world, *cell) == Footing::None) return;
    const Cell at = *cell + Cell{1, 0};
    draw_solid_quad(view, Box::at(CellOrigin(at) - world.view.camera - Point{60, 60}, {180, 150}),
                    Argb(0x400000FF));
    // The start time stays 0 here, so the pictures follow the world's clock and keep repeating
    // while the item is carried.
    DrawEffect(view, {EffectOf(world.items[*spot].serial), at}, Argb(0x80FFFFFF));
}

void FightItems::RecvItem(PacketReader in) {
    constexpr std::size_t most = 256;
    const auto user = in.u32(), item = in.u32();
    const int type = in.at(18).u8();
    const int x = in.at(20).u16();
    const Cell at{x, in.u16()};
    // Comes before the type is tested, so the hero's item is taken from the bag even if its effect
    // isn't shown.
    if (user == m_game.world.own.user_id) m_game.world.items.consume_inventory_item(1, item);
    // The same four items have other numbers for a castle's defenders, its attackers, and in arenas.
    const int kind = type <= 4 ? type - 1 : type <= 8 ? type - 5 : type - 15;
    // Types 1 to 4, 5 to 8 and 15 to 18 become kinds 0 to 3, so type 17 is kind 2. Type 0 and
    // types 9 to 14 come out negative and are ignored, like those above 18.
    if (kind < 0 || kind > 3) return;
    // A cell holds one effect at most, so a new one replaces the old. The packet that removes an
    // effect names only the cell.
    std::erase_if(m_ground, [at](const Ground& one) { return one.at == at; });
    if (m_ground.size() < most) m_ground.push_back({kind, at, m_game.world.now()});
}

void FightItems::RecvCooltime(PacketReader in) {
    const auto seconds = in.u32();
    const std::size_t slot = in.u8();
    m_game.world.log.Print("[ RECV_FIELD_EFFECT_SIEGE_ITEM_COOLTIME - RemainSecond:%d ]", seconds);
    // The packet counts from 1: slot 5 fills m_cooldowns[4], the first one of Attackers. Slot 0
    // and slots above 8 are ignored.
    if (slot >= 1 && slot <= m_cooldowns.size())
        m_cooldowns[slot - 1] = Deadline::In(seconds, m_game.world.now());
}

void FightItems::RecvAttack(PacketReader in) {
    constexpr int texts = 227, first = 17;
    const int type = in.u8(), seconds = in.u16();
    m_game.world.log.Print("[ RECV_FIELD_EFFECT_SIEGE_ITEM_ATTACK - Type:%d Sec:%d ]", type, seconds);
    if (type < 1 || type > 6) return;
    // Types 5 and 6 share the holds and texts of 1 and 2: type 6 gives kind 2, which is m_holds[1]
    // and text 17 + 2 = 19.
    const int kind = type <= 4 ? type : type - 4;
    At(m_holds, kind - 1) = Deadline::In(seconds, m_game.world.now());
    m_game.world.Tell({texts, first + kind}, NoticeColour::Green);
}
