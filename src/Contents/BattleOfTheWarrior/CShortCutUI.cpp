/*
 * Keeps a bar of five slots that hold item serials, not items, and looks each one up in the
 * inventory when it is drawn or used. Dropping an item fills a slot, a right press clears it, and
 * a click or Ctrl with a digit uses it. Cooldowns arrive by packet and are kept by serial, apart
 * from the slots. Draw first lets Move choose the side and the visibility, so the position is
 * settled before anything is painted.
 */
#include "BattleOfTheWarrior/CShortCutUI.h"

#include "Play/Items/ItemMoves.h"

namespace {

constexpr PictureId Frame{"BOTW_Enter", 0, 5};
constexpr int Rim = 3;
constexpr PointF Right{750, 150}, Left{15, 150}, OutsideRight{810, 150}, OutsideLeft{-50, 150};

// How the items of the battle are used. All others only lie on the bar.
enum class Usage { Never, OnSomebody, OnGround, AtOnce };
// Serials that aren't listed give Never: such an item can lie in a slot, but using it does
// nothing.
Usage UsageOf(std::uint32_t serial) {
    constexpr std::uint32_t atOnce[] = {36'004, 36'005, 36'006, 36'007, 31'114, 31'115, 31'117, 31'118};
    if (serial == 36'000 || serial == 36'001) return Usage::OnSomebody;
    if (serial == 36'002 || serial == 36'003) return Usage::OnGround;
    return std::ranges::count(atOnce, serial) > 0 ? Usage::AtOnce : Usage::Never;
}

} // namespace

// The packet and place handlers are declared last in the class, so they are destroyed first,
// before the slots and cooldowns that they work on.
CShortCutUI::CShortCutUI(Ui& ui, const GameTools& game, FightItems& items, const BattleOfTheWarrior& battle)
    : window{ui, {.id = Id, .images = {{"BOTW_Enter", "data\\inter\\BOTW_Enter.dat"}}}}, m_game{game},
      m_items{items}, m_battle{battle}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({{86, 5, &CShortCutUI::RecvMurimItemCooltime}});
    m_places.Attach({{KeyPlace::Shortcuts, &CShortCutUI::UseByKey},
                     {RightPressPlace::Shortcuts, &CShortCutUI::Clear},
                     {ResetPlace::Arenas, [](CShortCutUI& bar) { bar.m_cooldowns.clear(); }}});
    const Size frame = ui.Picture(Frame).size;
    const Point step{0, frame.height};
    // Copied into the conditions below, because this local is gone when they are called.
    const auto filled = [this](int slot) { return At(slot) != 0; };
    Pictures({{Frame, {0, 0}, {.count = Slots, .step = step}}});
    Controls::Slots({.at = {Rim, Rim},
                     .content = [this](int slot) -> std::optional<SlotContent> {
                         const auto serial = At(slot);
                         const auto& data = m_game.world.data;
                         if (serial == 0) return {};
                         return SlotContent{.id = serial,
                                            .icon = data.itemPictures.Icon(data.itemImages.IconOf(serial)),
                                            .name = data.items.GetItemName(serial),
                                            .grey = !IsReady(slot)};
                     },
                     .onClick = [this](int slot) { Use(slot, true); },
                     .onDrop = [this](const Carried& what, int slot) { Take(what, slot); },
                     .size = {frame.width - 2 * Rim, frame.height - 2 * Rim},
                     .options = {.count = Slots, .step = step, .when = [this] { return !m_hidden; }}});
    // The count is left out only when it is 1. A slot whose item is used up stays filled and shows
    // 0.
    Texts({{[this](int slot) { return std::to_string(Count(slot)); },
            {frame.width - 5, frame.height - 15},
            Align::Right,
            "$P$9",
            {.count = Slots,
             .step = step,
             .when = [=, this](int slot) { return filled(slot) && Count(slot) != 1; }}},
           {[this](int slot) { return std::to_string(Waits(slot)); },
            {5, 5},
            Align::Left,
            "$P$9",
            {.count = Slots, .step = step, .when = [=, this](int slot) {
                 return filled(slot) && Waits(slot) > 0;
             }}}});
}

// The bar begins empty and in its place, without sliding. Cooldowns are kept, since reopening the
// bar doesn't end them.
void CShortCutUI::OnOpen(int) {
    m_serials = {};
    m_left = false;
    m_place.current = m_place.target = Right;
}

// When a panel opens on the right, the bar moves to the left, unless the player works there, too. The battle's own
// windows and displays are no reason: the bar lies over them.
void CShortCutUI::Move() {
    const bool left = m_ui.windows.IsPanelOpen(Panel::Any);
    // Acts only when the side changes; otherwise the slide would start again with each drawing.
    // The bar jumps outside the edge of its new side and slides in from there, rather than
    // crossing the screen.
    if (std::exchange(m_left, left) != left) {
        m_place.current = left ? OutsideLeft : OutsideRight;
        m_place.target = left ? Left : Right;
    }
    m_place.Update(m_ui.clock);
    SetPos({static_cast<int>(m_place.current.x), static_cast<int>(m_place.current.y)});
    const Size frame = m_ui.Picture(Frame).size;
    // The test uses the final place on the left, not the current one, so the result doesn't depend
    // on how far the bar has slid.
    const Point corner{static_cast<int>(Left.x), static_cast<int>(Left.y)};
    const Rect place = Rect::at(corner, {frame.width, Slots * frame.height});
    m_hidden = left && std::ranges::any_of(m_ui.windows.All(), [&place](const auto& other) {
                   const WindowRules& rules = other->rules();
                   return other->IsOpenFlag() && !rules.stays && !rules.exempt &&
                          !Intersection(other->area(), place).empty();
               });
    if (left && !m_hidden) m_ui.windows.RaiseWindow(Id);
}

void CShortCutUI::Draw(const Canvas& screen) {
    // Needed even while the bar is hidden, as this is what notices that it may appear again.
    // Hiding only clips the drawing to nothing; the window stays open.
    Move();
    window::Draw(m_hidden ? screen.Clipped({}) : screen);
}

// Places whose item can't be used now are dark.
void CShortCutUI::DrawContent(const Canvas& canvas) {
    const Size frame = m_ui.Picture(Frame).size;
    for (int slot = 0; slot < Slots; ++slot)
        if (!IsReady(slot))
            canvas.Fill(
                Rect::at({Rim, Rim + slot * frame.height}, {frame.width - 2 * Rim, frame.height - 2 * Rim}),
                Argb(0x80000000));
}

int CShortCutUI::Count(int slot) {
    return m_game.world.items.CountSerial(ItemContainer::Inventory, At(slot));
}

// A serial without an entry has no cooldown and gives 0.
int CShortCutUI::Waits(int slot) {
    const auto found = m_cooldowns.find(At(slot));
    return found == m_cooldowns.end() ? 0 : found->second.Seconds(m_game.world.now());
}

// Decides both how a slot looks and whether Use does anything, so a dark slot can't be used.
bool CShortCutUI::IsReady(int slot) { return !m_battle.isBarLocked() && Waits(slot) == 0 && Count(slot) > 0; }

// Accepts only special items from the inventory and notes their serial; anything else leaves the
// slot as it was. The origin can be empty, so it is compared before it is read.
void CShortCutUI::Take(const Carried& what, int slot) {
    const World& world = m_game.world;
    const auto from = ItemMoves::PlaceOf(what);
    const auto spot = from == ItemContainer::Inventory
                          ? world.items.Find(*from, static_cast<std::int32_t>(what.id))
                          : std::nullopt;
    if (spot && world.items[*spot].special) At(slot) = world.items[*spot].serial;
}

void CShortCutUI::Use(int slot, bool byClick) {
    constexpr Milliseconds patience = 3000;
    // Looked up anew each time, because the item that was dropped here may be gone while another
    // with the same serial is left.
    const auto spot = m_game.world.items.FindSerial(ItemContainer::Inventory, At(slot));
    if (!spot || !IsReady(slot)) return;
    const equip_data& item = m_game.world.items[*spot];
    switch (UsageOf(item.serial)) {
    case Usage::OnSomebody:
        // After a click the item is carried for at most three seconds; after a key no limit is
        // given.
        return m_items.Carry(item.id, FightItems::Use::OnSomebody,
                             byClick ? std::optional{patience} : std::nullopt);
    case Usage::OnGround:
        return m_items.Carry(item.id, FightItems::Use::OnGround);
    case Usage::AtOnce:
        return m_game.itemRequests.SendCharItemSub31(item);
    case Usage::Never:
        return;
    }
}

bool CShortCutUI::UseByKey(const KeyEvent& key) {
    // Digit 1 gives slot 0 and digit 5 slot 4; other keys fall outside the range and are left to
    // others. An empty slot still takes its key.
    const int slot = static_cast<int>(key.key) - static_cast<int>(Key::Digit1);
    if (!key.pressed || !m_game.input.key_ctrl || !IsOpenFlag() || slot < 0 || slot >= Slots) return false;
    if (At(slot) != 0) Use(slot, false);
    return true;
}

bool CShortCutUI::Clear(const MouseInput& press) {
    const Size frame = m_ui.Picture(Frame).size;
    // A closed or hidden bar never enters the loop, so a press there isn't taken from what is
    // visible. The whole frame counts, with its rim.
    for (int slot = 0; IsOpenFlag() && !m_hidden && slot < Slots; ++slot)
        if (Rect::at(area().origin() + Point{0, slot * frame.height}, frame).contains(press.at)) {
            At(slot) = 0;
            return true;
        }
    return false;
}

// The cooldown belongs to the item, even when it isn't on the bar.
void CShortCutUI::RecvMurimItemCooltime(PacketReader in) {
    constexpr std::size_t most = 64;
    const auto now = m_game.world.now();
    const auto serial = in.u32();
    // Finished cooldowns go first, to make room under the limit. When 64 are still running, a new
    // serial is ignored, but a known one can be renewed.
    std::erase_if(m_cooldowns, [now](const auto& old) { return old.second.IsOver(now); });
    if (m_cooldowns.size() < most || m_cooldowns.contains(serial))
        m_cooldowns[serial] = Deadline::In(in.u32(), now);
}
