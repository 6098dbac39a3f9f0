/*
 * Holds the state of the one storage that is open or requested, and turns the server's packets
 * into its slots. Open and ShowTab lead to AskForList; the start packet then creates m_list, item
 * packets fill it, and the end packet hands it to Fill and Show. Item packets outside a list
 * change single slots through Update. Closing the window calls Leave, which resets the shared
 * state, so code that closes and goes on must save what it still needs.
 */
#include "Storage/Storage.h"

#include "Network/ErrorReports.h"
#include "Play/Items/ShopFrontWin.h"
#include "Play/NpcServices.h"
#include "Play/QuestSteps.h"
#include "Storage/CStorageUI.h"
#include "Storage/PyogukSortUI.h"
#include "World/Items/ItemData.h"

namespace {

constexpr TextId TryLater{377, 0};

constexpr int OfCharacter = 125, ListStart = 11, PaidItem = 6; // commands

constexpr const char* Character = "P_CHAR_STO";
constexpr const char* Belonging = "P_BELONGING_STORAGE";

} // namespace

Storage::Storage(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {125, 3, Character, "P_CHAR_STO_3", 0, &Storage::RecvItem},
        {125, 6, Character, "P_CHAR_PAY_STORE_ITEM", 0, &Storage::RecvItem},
        {125, 7, Character, "P_CHAR_PAY_STORE_TIME", 0, &Storage::RecvPayStoreTime},
        {125, 11, Character, "P_CHAR_STORE_LIST_START", 0, &Storage::RecvListStart},
        {125, 12, Character, "P_CHAR_STORE_LIST_END", 0, &Storage::RecvListEnd},
        {125, 13, Character, "P_CHAR_PAYSTORE_LIST_START", 0, &Storage::RecvListStart},
        {125, 14, Character, "P_CHAR_PAYSTORE_LIST_END", 0, &Storage::RecvPayListEnd},
        {125, 15, Character, "P_CHAR_STORE_NOTOPEN", 0, &Storage::RecvNotOpen},
        {125, 16, Character, "P_CHAR_STORE_LIST_EXTEND", 0, &Storage::RecvListExtend},
        {253, 1, &Storage::RecvPyogukBujukUse},
        {45, 4, &Storage::RecvCharGstoreQueryNum},
        {251, 3, Belonging, "P_BELONGING_STORAGE_ITEM", 0, &Storage::RecvItem},
        {251, 11, Belonging, "P_BELONGING_STORAGE_LIST_START", 0, &Storage::RecvListStart},
        {251, 12, Belonging, "P_BELONGING_STORAGE_LIST_END", 0, &Storage::RecvListEnd},
    });
    m_places.Attach({
        {TransientPlace::Storage, &Storage::Close},
        {ExitMenuPlace::Storage, [](Storage& storage) { storage.Close(); }},
        {ResetPlace::StorageData, &Storage::ForgetHero},
        {ResetPlace::Storage, &Storage::Close},
    });
    auto& windows = game.ui.windows;
    m_hooks = {
        windows.Provide<CStorageUI>(game, *this), windows.Provide<PyogukSortUI>(*this),
        game.moves.Add(Ways()),
        game.services.Provide(NpcService::Storage,
                              [this](const NpcCall& call) { Open(static_cast<StorageMode>(call.argument)); }),
        game.services.Provide(NpcService::UnionHouseStorage,
                              [this](const NpcCall& call) { OpenManor(call.argument); })};
}

bool Storage::isOpen() const { return m_game.ui.windows.IsShown(CStorageUI::Id); }

int Storage::shownMode() const {
    const auto shown = m_game.ui.windows.GetWindow(CStorageUI::Id);
    return shown ? shown->mode() : 0;
}

bool Storage::waits() const { return m_asked.WillOpen(m_game.world.now()); }

void Storage::Open(StorageMode mode) {
    if (isOpen() || waits()) return;
    m_kind = KindOf(mode);
    if (m_kind->ofCharacter && lock.IsLocked())
        lock.Ask(StorageLock::Step::Open);
    else
        AskForList();
}

void Storage::OpenManor(int house) {
    // Tested here as well as in Open, since m_manor must stay as it is while another storage is
    // open or requested. The size is 0 until RecvCharGstoreQueryNum brings it.
    if (isOpen() || waits()) return;
    m_manor = {.house = house};
    Open(StorageMode::Manor);
}

void Storage::AskForList(bool paid) {
    // The mode is compared in RecvListStart, the number of moves in IsOutdated.
    m_asked.Ask(m_game.world.now(), {m_kind->mode, m_moves});
    m_asksPaid = paid;
    m_game.ui.windows.ShowWindow(0, WindowId::ItemTrade);
    if (m_kind->mode == StorageMode::AtKeeper && !paid) {
        m_game.world.log.Write("SEND::P_CHAR_TRADE_CANCEL");
        m_game.net.game().Send({50, 7}); // no trade can be open together with the storage
        m_game.world.log.Write("SEND::P_CHAR_STO_3");
    }
    // List is 3, and SubOf adds 3 for the paid tab, which makes 6.
    PacketWriter request{m_kind->main, SubOf(List, paid)};
    if (m_kind->mode == StorageMode::Manor) {
        constexpr int capacity = 4;
        // RecvListEnd takes a manor's size from m_manor instead of the list packet, so the
        // capacity is asked for as well.
        m_game.net.game().Send(PacketWriter{m_kind->main, capacity}.u16(m_manor.house));
        request.u16(m_manor.house);
    }
    m_game.net.game().Send(request);
}

bool Storage::Close() { return m_game.ui.windows.ShowWindow(0, CStorageUI::Id); }

// Also closes all windows that were opened with the storage.
void Storage::Leave() {
    auto& windows = m_game.ui.windows;
    m_asked.GiveUp(m_game.world.now());
    m_list.reset();
    // place() depends on m_paying, so this comparison has to come before the reset below.
    const auto& asked = m_game.moves.asked();
    if (asked && asked->to.container == place()) windows.ShowWindow(0, ShopFrontWin::Id);
    windows.ShowWindow(0, PyogukSortUI::Id);
    extension.Forget();
    for (const ItemContainer left : {ItemContainer::Storage, ItemContainer::SecondStorage})
        m_game.world.items.Clear(left);
    m_joining.clear();
    m_paying = false;
    m_pay = {};
    // m_kind is dereferenced without a test, so it goes back to a valid kind and not to null.
    m_kind = KindOf(StorageMode::AtKeeper);
}

// The next hero has another storage and password.
void Storage::ForgetHero() {
    Close();
    m_unsorted = {true, true};
    lock.Forget();
    m_talisman.Forget();
}

void Storage::SetSize(int slots) { m_size = std::clamp(slots, 0, Most); }

void Storage::ShowTab(bool paying) {
    constexpr Milliseconds pause = 2000;
    const Milliseconds now = m_game.world.now();
    if (!isOpen() || !m_kind->ofCharacter) return;
    // A tab chosen at 10000 ms blocks the next choice up to and including 12000 ms.
    if (m_tabChosen && now <= *m_tabChosen + pause) return m_game.world.Tell(TryLater);
    m_tabChosen = now;
    // The visible tab stays until the new list is complete; RecvListEnd and RecvPayListEnd set
    // m_paying.
    if (!waits()) AskForList(paying);
}

ItemSorting Storage::SortingOf(bool paying) {
    auto& option = m_game.option;
    return paying ? ItemSorting{option.CashPyogukSortOption1, option.CashPyogukSortOption2}
                  : ItemSorting{option.PyogukSortOption1, option.PyogukSortOption2};
}

void Storage::Sort(unsigned category) {
    ItemSorting sorting = SortingOf(m_paying);
    sorting.Choose(category, std::exchange(m_unsorted[m_paying ? 1 : 0], false));
    sorting.sort_item_array(m_game.world.items, place());
}

// Packets of the server. A new list replaces the old one when it is complete, so the player never sees a part
// of it.

void Storage::RecvListStart(PacketReader in) {
    const Moment now = m_game.world.now();
    if (in.sub() == ListStart)
        m_game.world.log.Print("RECV::%s_LIST_START", in.main() == OfCharacter ? "P_CHAR_STORE" : Belonging);
    const auto* asked = m_asked.question();
    if (!m_asked.MayOpen(now) || (asked && asked->mode != m_kind->mode)) return;
    // From here on RecvItem collects items instead of changing the window. An unfinished older
    // list is dropped.
    m_list.emplace();
    if (asked)
        m_asked.Continue(now);
    else
        m_asked.Ask(now, {m_kind->mode, m_moves}); // the server has sent the list without a request
    // RecvListEnd uses the flag to see whether the paid time came with this list. The start of a
    // paid list leaves it alone.
    if (in.sub() == ListStart) m_payTold = false;
}

// The player needn't wait for a late list. Once items were moved, the window knows more than the list does.
bool Storage::IsOutdated(bool paid) const {
    const auto* asked = m_asked.question();
    // A list that was asked for after 4 moves and is complete after 5 is outdated, if its tab is
    // the visible one.
    return isOpen() && m_paying == paid && asked && asked->moves != m_moves;
}

void Storage::RecvListEnd(PacketReader in) {
    const bool ofCharacter = in.main() == OfCharacter;
    const int slots = in.i32();
    // IsOutdated reads the pending question, so it runs before Arrives deals with it.
    const bool outdated = IsOutdated(false);
    if (!m_asked.Arrives(m_game.world.now()) || outdated) m_list.reset();
    if (!m_list) return;
    m_game.world.log.Print("RECV::%s_LIST_END Maxsize %d", ofCharacter ? "P_CHAR_STORE" : Belonging,
                           std::clamp(slots, 0, Most));
    // Kept aside because Close below can empty m_pay through Leave. When no time was told with
    // this list, the paid tab can't be chosen.
    const Pay pay = m_payTold ? m_pay : Pay{};
    // The packet may belong to a storage that wasn't requested.
    const auto* told = m_kind->answers == in.main()
                           ? m_kind
                           : KindOf(ofCharacter ? StorageMode::AtKeeper : StorageMode::Belonging);
    // Show does nothing while the window is open, so a window with another mode has to close
    // first. That runs Leave, which drops m_list and resets m_kind: the list is moved out and
    // back, and m_kind is set afterwards.
    if (isOpen() && shownMode() != static_cast<int>(told->mode)) {
        auto list = std::move(m_list);
        Close();
        m_list = std::move(list);
    }
    m_kind = told;
    SetSize(told->mode == StorageMode::Manor ? m_manor.size : slots);
    m_paying = false;
    m_pay = pay;
    Fill(ItemContainer::Storage);
    // A character's storage whose lock isn't open is filled but not shown yet.
    if (!told->ofCharacter || lock.IsOpen()) Show();
    if (told->ofCharacter) m_game.quests.Answer(9, "표국 무사 보관함 사용 메뉴 버튼 클릭");
}

void Storage::RecvNotOpen() {
    m_asked.Take();
    Close();
}

void Storage::RecvCharGstoreQueryNum(PacketReader in) {
    m_manor.size = in.u16();
    m_manor.mayPutIn = in.skip(1).u8() != 0;
    // The size may come after the list; a manor's storage that is already open gets it here.
    if (m_kind->mode == StorageMode::Manor) SetSize(m_manor.size);
}

void Storage::RecvPayListEnd() {
    const bool outdated = IsOutdated(true);
    if (!m_asked.Arrives(m_game.world.now()) || outdated) m_list.reset();
    if (!m_list) return;
    Fill(ItemContainer::SecondStorage);
    // The tab turns only if the last request was for the paid one; otherwise the list just fills
    // its slots.
    m_paying = m_asksPaid;
    Show();
}

void Storage::Fill(ItemContainer tab) {
    Items& items = m_game.world.items;
    // m_list is emptied first, so later items go to Update. Both callers have checked that there
    // is a list.
    const auto list = std::exchange(m_list, std::nullopt);
    m_joining.clear();
    items.Clear(tab);
    for (const equip_data& item : *list) {
        // An item that doesn't stack is taken away from wherever else it lies, so that its id
        // isn't in two places.
        if (!IsStackableItemType(item.type)) items.RemoveElsewhere(item.id, {});
        items.Add(tab, item);
    }
    SortingOf(tab == ItemContainer::SecondStorage).sort_item_array(items, tab);
}

void Storage::Show() {
    if (isOpen()) return;
    auto& windows = m_game.ui.windows;
    windows.close_all_windows(KeepInformation, CStorageUI::Id);
    windows.ShowWindow(static_cast<int>(m_kind->mode), CStorageUI::Id);
}

void Storage::RecvItem(PacketReader in) {
    const bool paid = in.sub() == PaidItem;
    const ItemData data = ItemData::Stored(in);
    if (data.weight > ItemData::MostWeight) return SendPacketSerial(m_game.net, in.main(), in.sub());
    const auto type = TypeOfItem(data.kind, data.subtype);
    if (!type) return;
    equip_data item;
    SetEquipDataFromItemRecord(item, data, *type, m_game.world.data.itemImages);
    item.flags = static_cast<std::uint8_t>(m_kind->flags);
    if (m_list) {
        m_asked.Continue(m_game.world.now());
        if (m_list->size() < Most) m_list->push_back(item);
    } else if (isOpen()) {
        Update(paid ? ItemContainer::SecondStorage : ItemContainer::Storage, item);
    }
}

// An item has changed. For most stacks the packet has the new amount, but for food only what was put in.
void Storage::Update(ItemContainer tab, equip_data item) {
    Items& items = m_game.world.items;
    const bool counted = IsStackableItemType(item.type);
    if (counted) {
        const auto isHere = [&](const auto& stack) { return stack.question()->serial == item.serial; };
        // Expired joins go first, so that a late packet isn't matched with one of them.
        std::erase_if(m_joining,
                      [now = m_game.world.now()](const auto& stack) { return !stack.IsOnItsWay(now); });
        if (const auto first = std::ranges::find_if(m_joining, isHere); first != m_joining.end()) {
            const Joining joined = *first->question();
            const bool food = item.category == ItemCategory::Supplies;
            // With 5 put on a stack of 20, amount is 5 and whole is 25: a food packet that says 5
            // becomes 25.
            if (food && item.amount == joined.amount) item.amount = joined.whole;
            m_joining.erase(first);
        }
        if (std::ranges::any_of(m_joining, isHere)) return; // a later answer will have the final amount
    }
    // Stacks are known by serial, other items by id. A known item is replaced in its slot, a new
    // one is added.
    const auto known = counted ? items.FindSerial(tab, item.serial) : items.Find(tab, item.id);
    if (!counted) items.RemoveElsewhere(item.id, known.value_or(ItemSpot{}));
    if (known)
        items.Edit(*known, [&](equip_data& there) { there = item; });
    else
        items.Add(tab, item);
}

void Storage::RecvPayStoreTime(PacketReader in) {
    m_pay.time = in.i32();
    m_pay.size = std::clamp<int>(in.i16(), 0, Most);
    m_payTold = true;
    // A list on its way is left to finish; otherwise an expired paid tab gives way to the ordinary
    // one at once, and that tab's list is requested anew.
    if (!m_paying || canPay() || waits()) return;
    m_paying = false; // the paid time is over
    AskForList();
}
