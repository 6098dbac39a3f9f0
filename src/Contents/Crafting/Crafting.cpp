/*
 * Lets the player lay items into squares and has the server make something of them. Ways and Lay
 * fill the Materials container; Begin and Send pass its contents to the server, and Wait keeps a
 * Batch of what was sent. Until the answer has come and the fire has burnt down, isBusy keeps the
 * items where they are. Burn lights the fire for a success or a failure, and BurnDown puts it out.
 * Update is the place where everything settles: it first removes the items that the server has
 * used up, and then returns the rest if the player has left.
 */
#include "Crafting/Crafting.h"

#include "Crafting/Fabrication.h"
#include "Crafting/RepeatMixHerb.h"
#include "Interface/Dialogs/AgreeDialog.h"
#include "Play/Invitations.h"
#include "Play/Items/ItemDetail.h"
#include "Play/Items/ItemDetailView.h"
#include "Play/Items/ItemMoves.h"
#include "Play/Items/ShopFrontWin.h"
#include "Play/NpcServices.h"
#include "Support/TextCode.h"

namespace {

using enum ItemContainer;
using Kind = MakingState::Kind;
using namespace Refusal;
constexpr int MostJewels = 6;

// These masters ask the player for confirmation.
struct Scruple {
    int master;
    int box;
    TextId says; // the first of three texts
};
constexpr Scruple Scruples[] = {{44, WindowId::FabricationMessageBox, {326, 3}},
                                {83, WindowId::FabricationMessageBox2, {327, 6}}};

// At most `most` lines, without empty ones at the end.
std::vector<std::string> SplitRemodelText(std::string_view text, std::size_t most, std::size_t length) {
    std::vector<std::string> lines = SplitString(text, "\n");
    // Cut to size before the empty lines go: with a limit of 3, "a", three empty lines and "b"
    // leave only "a".
    if (lines.size() > most) lines.resize(most);
    for (std::string& line : lines) line = std::string{CutText(line, length)};
    while (!lines.empty() && lines.back().empty()) lines.pop_back();
    return lines;
}

} // namespace

// Items can return to the player while the server is still deciding about them. If it then uses them up, they
// are removed from the bag, except those about which it has already sent newer data.
struct Crafting::Batch {
    struct Part {
        equip_data item;
        // Set once the server has sent news of this item since the batch was made. TakeMaterials
        // then no longer looks for it outside the squares.
        bool settled = false;
    };
    std::vector<Part> parts;
    // Declared after parts, and so destroyed before them, because its callback refers to them.
    Hook news;
};

Crafting::Crafting(const GameTools& game)
    : m_game{game}, m_healer{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {85, 151, &Crafting::RecvCharQuestOpenRemodelwin},
        {85, 152, &Crafting::RecvCharQuestSetRemodelwinText},
        {85, 154, &Crafting::RecvCharQuestRemodelReturn},
        {85, 254, &Crafting::RecvHerbRemodelAck},
        {135, 100, [](Crafting& crafting) { crafting.Burn(Fire::Success); }},
        {135, 101, [](Crafting& crafting) { crafting.Burn(Fire::Failure); }},
        {135, 102, &Crafting::MaterialsAreGone},
    });
    m_packets.ReadAlong({
        // The quest asks whether the player gives the items away. Until the answer they belong to the player.
        {85, 162, [](Crafting& crafting) { crafting.m_asked.Take(); }},
        {70,
         {0, 1, 2, 3, 4, 5, 6, 7},
         [](Crafting& crafting, PacketReader in) { crafting.m_onNews(in.skip(4).i32()); }},
    });
    m_places.Attach({
        {MovePlace::HeroDone, &Crafting::Update},
        {RightPressPlace::Crafting, &Crafting::CloseBeside},
        {TransientPlace::Crafting, &Crafting::Close},
        {ExitMenuPlace::Crafting, [](Crafting& crafting) { crafting.Close(); }},
        {ResetPlace::Dialogue,
         [](Crafting& crafting) {
             // The request is forgotten first, because Update, which BurnDown calls, returns
             // nothing to the bag while isBusy. The empty state at the end also drops the message,
             // which ForgetMaster would keep.
             crafting.m_asked.Forget();
             crafting.Close();
             crafting.BurnDown();
             crafting.m_state = {};
         }},
    });
    const AgreeData::Special lines{.middle = 110, .lower = -2};
    m_hooks = {
        ProvideDialog(game.ui, {WindowId::FabricationMessageBox, RequestFrame, lines}),
        ProvideDialog(game.ui, {WindowId::FabricationMessageBox2, RequestFrame, lines}),
        game.ui.windows.Provide<Fabrication>(game, *this),
        game.ui.windows.Provide<RepeatMixHerb>(game.world, *this),
        game.moves.Add(Ways()),
        game.services.Provide(
            NpcService::Crafting,
            [&game](const NpcCall&) { game.ui.windows.ShowWindow(Fabrication::Smith, Fabrication::Id); }),
        game.invitations.OnCancelled.Add([&game] {
            for (const Scruple& scruple : Scruples) game.ui.windows.ShowWindow(0, scruple.box);
        }),
        game.world.items.OnSpent.Add([this](std::int32_t id) { m_onNews(id); }),
        game.quests.gifts.Add([this] {
            // A quest step can take the items in the squares as well. With the window open this
            // counts as a request, so they stay there until the answer.
            const auto materials = ListMaterials();
            if (IsShown()) Wait();
            return materials;
        }),
    };
}

bool Crafting::IsShown() const { return m_game.ui.windows.IsShown(Fabrication::Id); }

bool Crafting::Close() { return m_game.ui.windows.ShowWindow(0, Fabrication::Id); }

// A right click on an item in the bag moves it here.
bool Crafting::CloseBeside(const MouseInput& press) {
    // A window belongs to the crafting when it is the crafting window or the bag, or is owned by
    // one of them, and the press hits it. A press beside all of these closes the crafting, unless
    // a popup is open.
    const auto belongs = [&](const CatalogueEntry& entry) {
        const auto isOneOf = [](int id) { return id == Fabrication::Id || id == WindowId::Inventory; };
        const auto window = m_game.ui.windows.GetWindow(entry.id);
        return (isOneOf(entry.id) || isOneOf(entry.rules.owner)) && window && window->HitTestOpen(press.at);
    };
    if (IsShown() && !m_game.ui.windows.IsPopupActive() && std::ranges::none_of(WindowCatalogue(), belongs))
        Close();
    return false;
}

// The items in the squares.

std::optional<ItemSpot> Crafting::FreeSquare() const {
    // Only the squares that the current master offers are searched, the lowest first.
    for (int square = 0; square < m_state.squares; ++square)
        if (const ItemSpot spot{Materials, square}; m_game.world.items[spot].empty()) return spot;
    return {};
}

std::vector<ItemWay> Crafting::Ways() {
    Items& items = m_game.world.items;
    const auto open = [this] { return IsShown(); };
    const auto waits = [this](const ItemTransfer&) {
        // An empty result allows the move.
        return isBusy() ? std::optional{Silently} : std::nullopt;
    };
    return {
        {.from = Inventory,
         .to = Materials,
         .open = open,
         .handsFree = true,
         .refuses = [this, &items](const ItemTransfer& t) -> std::optional<TextId> {
             if (isBusy() || !IsShown()) return Silently;
             // Part of a stack may already lie in a square. The rest can't go to a different one,
             // except on a tray: with some in square 2, a drop on square 4 is refused as Taken. A
             // negative slot means that no square was chosen, and then the item needs its own
             // stack or a free square.
             const auto part = items.Find(Materials, t.item.id);
             if (part && t.to.slot >= 0 && *part != t.to && m_state.kind != Kind::Tray) return Taken;
             return part || t.to.slot >= 0 || FreeSquare() ? std::nullopt : std::optional{Silently};
         },
         .countBox = CountBox::Craft,
         .move = [this](const ItemTransfer& t) { Lay(t); }},
        {.from = {Worn, Accessories}, .to = Materials, .closed = WornThing},
        {.from = Materials,
         .to = Materials,
         .refuses = waits,
         .move = [&items](const ItemTransfer& t) { items.Swap(t.from, t.to); }},
        {.from = Materials,
         .to = Inventory,
         .open = open,
         .handsFree = true,
         .refuses = [this, &items](const ItemTransfer& t) -> std::optional<TextId> {
             if (isBusy()) return Silently;
             return items.Fits(Inventory, t.item) ? std::nullopt : std::optional{NoRoom};
         },
         .countBox = CountBox::Craft},
    };
}

// A stackable item joins its stack. The item that was in the square returns to the bag.
void Crafting::Lay(const ItemTransfer& t) {
    Items& items = m_game.world.items;
    // On a tray the chosen square decides, so equal items can lie apart. Otherwise the stack is
    // looked for in all squares.
    const bool apart = m_state.kind == Kind::Tray && t.to.slot >= 0;
    const auto like = apart ? std::optional{t.to} : items.FindSerial(Materials, t.item.serial);
    // Join comes before Take, because it may refuse, and then the item must still be in its old
    // place for the exchange below.
    if (like && items.Join(*like, t.item)) {
        items.Take(t.from, t.item.amount);
        return;
    }
    const auto square = t.to.slot >= 0 ? t.to : FreeSquare();
    // From the inside out: the amount leaves its old place, Put lays it down and hands over what
    // was in the square, and GiveBack returns that.
    if (square) items.GiveBack(items.Put(*square, items.Take(t.from, t.item.amount)));
}

// A smith has no texts or choices.
void Crafting::Enter(int mode) {
    // For a master the state stays, because RecvCharQuestOpenRemodelwin fills it just before it
    // shows the window.
    if (mode != Fabrication::Master) ForgetMaster();
}

// The message stays until the server sends another one, as it doesn't come with each visit.
void Crafting::ForgetMaster() { m_state = {.message = std::move(m_state.message)}; }

void Crafting::Leave() {
    // While the server decides or the fire burns, the items can't return yet. The mark makes
    // Update return them afterwards, even if the window is open again by then.
    m_left = isBusy();
    m_still.reset();
    ForgetMaster();
    Update();
}

// Requests of the player.

bool Crafting::isBusy() const { return m_fire != Fire::Out || m_asked.IsOnItsWay(m_game.world.now()); }

bool Crafting::mayBegin() const {
    return !isBusy() && !m_game.ui.windows.IsPopupActive() &&
           !std::ranges::all_of(m_game.world.items[Materials], &equip_data::empty);
}

void Crafting::Begin() {
    if (!mayBegin()) return;
    const auto scruple = std::ranges::find(Scruples, m_state.master, &Scruple::master);
    // Other masters, and a smith, get the items without a question.
    if (scruple == std::end(Scruples)) return Send();
    auto& ui = m_game.ui;
    ui.windows.Ask(scruple->box, {.lines = GameLines(ui, scruple->says, 3), .yes = [this] { Send(); }});
}

void Crafting::Send() {
    const auto window = m_game.ui.windows.GetWindow(Fabrication::Id);
    // The mode of the window decides the layout; both lists go out under the same packet number.
    // Wait comes last and records the items that were just sent.
    if (window->mode() == Fabrication::Master)
        SendItemSlotListEx();
    else
        SendItemSlotList();
    Wait();
}

void Crafting::SendItemSlotList() {
    constexpr int most = 0xFFFF;
    PacketWriter packet{85, 5};
    packet.u16(m_game.services.partner.npc);
    for (const equip_data& item : m_game.world.items[Materials])
        packet.u32(item.empty() ? 0 : static_cast<std::uint32_t>(item.id))
            .u16(static_cast<std::uint32_t>(std::min(item.amount, most)));
    m_game.net.game().Send(packet);
}

// The amount in each square, and then how much more of it the hero has.
QuestSteps::Gifts Crafting::ListMaterials() const {
    const Items& items = m_game.world.items;
    QuestSteps::Gifts list{};
    for (std::size_t square = 0; square < MakingState::Squares; ++square) {
        const equip_data& item = items[Materials][square];
        if (item.empty()) continue;
        // Square 3 fills entries 6 and 7 with its amount and serial, and entry 3 after all the
        // pairs with what the bag holds. Empty squares leave zeros.
        list[2 * square] = static_cast<std::uint32_t>(item.amount);
        list[2 * square + 1] = item.serial;
        if (const auto more = items.FindSerial(Inventory, item.serial))
            list[2 * MakingState::Squares + square] = static_cast<std::uint32_t>(items[*more].amount);
    }
    return list;
}

void Crafting::SendItemSlotListEx() {
    const auto materials = ListMaterials();
    const std::span all{materials};
    PacketWriter packet{85, 5};
    packet.u32(m_state.firstKey).u16(m_state.secondKey);
    // The list is sent in two parts, with the kind and the choice between the pairs and the
    // amounts in the bag.
    for (const auto value : all.first(2 * MakingState::Squares)) packet.u32(value);
    packet.u16(static_cast<std::uint32_t>(m_state.kind)).u16(static_cast<std::uint32_t>(m_state.choice));
    for (const auto value : all.subspan(2 * MakingState::Squares)) packet.u32(value);
    m_game.net.game().Send(packet.upTo(130));
}

void Crafting::ChangeCount(int by) {
    // The upper limit is applied last, so it wins when most is 0 and the count becomes 0. With
    // most 5 and a count of 3, adding 10 gives 5 and taking away 10 gives 1.
    m_offer.count = std::min(std::max(m_offer.count + by, 1), m_offer.most);
}

void Crafting::TakeOffer() {
    SendHerbRemodelReq();
    if (IsShown()) Wait();
}

void Crafting::SendHerbRemodelReq() {
    const auto materials = ListMaterials();
    PacketWriter packet{85, 253};
    packet.u8(1).u32(m_state.firstKey).u16(m_state.secondKey);
    // Only the pairs of amount and serial are sent here, without the amounts in the bag.
    for (const auto value : std::span{materials}.first(2 * MakingState::Squares)) packet.u32(value);
    m_game.net.game().Send(packet.u32(static_cast<std::uint32_t>(m_offer.count)));
}

Crafting::BatchRef Crafting::CollectMaterials() {
    auto batch = std::make_shared<Batch>();
    for (const equip_data& item : m_game.world.items[Materials])
        if (!item.empty()) batch->parts.push_back({item});
    // The callback holds a reference to parts and not the shared pointer, since a batch that owned
    // itself through its hook would never be freed.
    batch->news = m_onNews.Add([&parts = batch->parts](std::int32_t id) {
        for (auto& part : parts) part.settled |= part.item.id == id;
    });
    return batch;
}

void Crafting::Wait() {
    // The batch of an earlier fire must go, as TakeMaterials would prefer it to the one of this
    // request.
    m_burnt.reset();
    m_asked.Ask(m_game.world.now(), CollectMaterials());
}

// The fire.

int Crafting::flame() const {
    // After two and a half times FlameTime this is 2. The cap holds the last picture until Update
    // puts the fire out.
    return static_cast<int>(std::min<Milliseconds>((m_game.world.now() - m_since) / FlameTime, Flames - 1));
}

void Crafting::Burn(Fire fire) {
    constexpr int cheer = 308, sigh = 309;
    // The batch moves from the request to the fire. If no request was noted, it is made from what
    // lies in the squares now.
    m_burnt = m_asked.Take().value_or(nullptr);
    if (!m_burnt) m_burnt = CollectMaterials();
    m_fire = fire;
    m_since = m_game.world.now();
    // Held until BurnDown or Leave lets go of it.
    if (IsShown()) m_still = m_game.moves.HoldStill();
    m_game.world.sound.PlaySound(fire == Fire::Success ? cheer : sigh);
}

void Crafting::BurnDown() {
    // Worked out before Update, which clears m_left. After a success with jewels the window
    // closes, unless the player left in the meantime.
    const bool done = m_fire == Fire::Success && m_state.kind == Kind::Jewels && !m_left;
    // Must be out before Update is called, or Update would find the time over and call BurnDown
    // again without end.
    m_fire = Fire::Out;
    m_still.reset();
    Update();
    if (done) Close();
}

void Crafting::Update() {
    if (m_fire != Fire::Out) {
        if (m_game.world.now() - m_since >= FlameTime * Flames) BurnDown();
        return;
    }
    if (isBusy()) return;
    // Used-up items go first, so that GiveBackAll returns only what is left.
    if (m_gone) TakeMaterials();
    // The exchange stands first so that m_left is cleared whether or not the window is shown.
    if (std::exchange(m_left, false) || !IsShown()) m_game.world.items.GiveBackAll(Materials);
}

void Crafting::MaterialsAreGone() {
    // Only a mark, because the packet may come while the fire still burns. Update then removes the
    // items once it is out.
    m_gone = true;
    Update();
}

void Crafting::TakeMaterials() {
    m_gone = false;
    // After a fire the batch is in m_burnt; without one it is still with the request. With neither
    // there is nothing to take.
    const BatchRef batch = m_burnt ? std::exchange(m_burnt, {}) : m_asked.Take().value_or(nullptr);
    if (!batch) return;
    Items& items = m_game.world.items;
    for (const auto& [item, settled] : batch->parts) {
        // An item still in its square is taken even when it is settled; the mark only matters for
        // the places below.
        auto spot = items.Find(Materials, item.id);
        for (const ItemContainer place : {Inventory, Waiting})
            if (!spot && !settled)
                spot = IsStackableItemType(item.type) ? items.FindSerial(place, item.serial)
                                                      : items.Find(place, item.id);
        // Takes the amount that was sent, not the whole stack: if 5 joined 20 in the bag, 20 stay.
        if (spot) items.Take(*spot, item.amount);
    }
}

// Packets of the server.

void Crafting::RecvCharQuestOpenRemodelwin(PacketReader in) {
    constexpr std::size_t nameLength = 15, titleLength = 19, textLength = 60, lines = 3, lineLength = 39;
    // Ignored unless the player's choice in the dialogue is waiting for an answer.
    if (!m_game.world.choice.Arrives()) return;
    const auto& windows = m_game.ui.windows;
    const Jewel* jewel = windows.IsShown(ItemDetailView::Id)
                             ? m_game.world.jewels.FindJewelItemIndex(m_game.itemDetail.text().id)
                             : nullptr;
    MakingState state;
    // Comes before m_state is replaced, as leaving the window would wipe the new state.
    Close(); // starts again from the beginning
    state.firstKey = in.u16();
    state.secondKey = in.u16();
    state.master = in.u16();
    state.kind = in.u16();
    // The limit of 19 includes the 4 characters of the prefix, which leaves 15 for the name.
    state.title = std::string{CutText("$P$9" + in.text(nameLength), titleLength)};
    state.text = SplitRemodelText(in.rest(textLength), lines, lineLength);
    if (state.kind == Kind::Jewels) {
        // The item whose details are open decides the number of squares. Without a jewel entry for
        // it there are none, and the window stays closed.
        state.squares = jewel ? jewel->slot : 0;
        if (state.squares < 1 || state.squares > MostJewels) return;
    }
    state.message = std::move(m_state.message);
    m_state = std::move(state);
    m_game.ui.windows.ShowWindow(Fabrication::Master, Fabrication::Id);
}

void Crafting::RecvCharQuestSetRemodelwinText(PacketReader in) {
    constexpr std::size_t length = 127, lines = 5, lineLength = 99;
    m_state.message = SplitRemodelText(in.rest(length), lines, lineLength);
}

void Crafting::RecvCharQuestRemodelReturn(PacketReader in) {
    enum { Failed, Succeeded, Gone, Again };
    switch (in.u8()) {
    case Failed:
        return Burn(Fire::Failure);
    case Succeeded:
        return Burn(Fire::Success);
    case Gone:
        return MaterialsAreGone();
    case Again:
        // Starts the pictures of a burning fire again from the first, which also puts off its end.
        m_since = m_game.world.now();
    }
}

void Crafting::RecvHerbRemodelAck(PacketReader in) {
    if (in.u32() == 0) return;
    // Take stands first so that the request ends even when the window is still shown. An offer
    // that came without a request isn't too late.
    const bool tooLate = m_asked.Take() && !IsShown(); // the player has already left
    if (tooLate) return;
    // The count starts at the highest amount on offer; a negative one becomes 0.
    m_offer.most = m_offer.count = std::max(in.i32(), 0);
    m_offer.price = in.i32();
    m_offer.text = in.rest();
    m_game.ui.windows.ShowWindow(1, RepeatMixHerb::Id);
}
