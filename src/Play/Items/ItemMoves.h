#pragma once
// Moves items, whether the player drags, clicks or presses a key. Each row says from where to where items can
// go, what prevents it, and what is sent to the server:
//
//     {.from = Bags, .to = ItemContainer::Inventory, .refuses = NoRoom, .countBox = CountBox::Move, .send = ...}
//
// A window with its own container adds rows, and its slots then work like those of the inventory:
//
//     m_ways = game.moves.Add({{.from = ItemContainer::Inventory, .to = ItemContainer::Storage, .open = IsShown,
//                               .countBox = CountBox::Deposit, .send = Deposit}, ...});
//     Slots(game.moves.SlotsOf(ItemContainer::Storage, {.at = {12, 40}, .options = {...}}));
//
// The client moves the item at once. The server only answers when it disagrees.

#include "Interface/Rows.h"
#include "Interface/Ui.h"
#include "Play/Items/ItemPlaces.h"
#include "World/Items/ItemRequests.h"

struct CountAnswer;

struct ItemTransfer {
    ItemSpot from;
    ItemSpot to;          // slot -1: any free one
    Cell cell = {};       // for an item that is dropped on the ground
    equip_data item = {}; // the item as it is now; `amount` is how much is moved, and `value64` the price
};

// Why an item can't be moved.
namespace Refusal {
inline constexpr TextId Silently{}, Taken{260, 4}, WornThing{260, 5}, NotInThere{260, 7}, NoRoom{294, 0};
}

struct ItemWay {
    using Rule = std::function<std::optional<TextId>(const ItemTransfer&)>;
    using Action = std::function<void(const ItemTransfer&)>;

    ItemPlaces from;
    ItemPlaces to;
    // True while the row's window accepts items: a right click moves items there.
    std::function<bool()> open = {};
    bool handsFree = false;            // the hero can still change clothes and drop things beside that window
    std::optional<TextId> closed = {}; // nothing can be moved this way; the text says why
    Rule refuses = {};
    std::optional<int> countBox = {}; // asks how many items of a stack to move: see CountBox
    Action send = {};
    Action move = {}; // replaces the normal way of moving the item
};

// Where the slots of a container are in a window.
struct ItemSlots {
    Point at; // of the first slot
    const ScrollModel* scroll = nullptr;
    std::function<int()> where = {}; // where the item is, for its description: see ItemDetail
    RowOptions options = {};
};

struct ItemMoveServices {
    World& world;
    ItemRequests& requests;
    Ui& ui;
};

class ItemMoves : ItemMoveServices {
public:
    explicit ItemMoves(const ItemMoveServices& services);
    ItemMoves(const ItemMoves&) = delete;

    [[nodiscard]] Hook Add(std::vector<ItemWay> ways); // newer rows are tried first

    // False when there is no such way, or when the item is gone.
    bool Move(ItemContainer from, std::int32_t id, ItemSpot to, Cell cell = {});
    // What Move would do; nothing when it isn't possible.
    std::optional<ItemTransfer> Plan(ItemContainer from, std::int32_t id, ItemSpot to, Cell cell = {}) const;
    // What a right click does with an item: uses it, puts it on, takes it off, or moves it to the window that
    // accepts items now.
    void Use(ItemSpot spot);

    SlotRow SlotsOf(ItemContainer place, const ItemSlots& slots);     // for any window
    static std::optional<ItemContainer> PlaceOf(const Carried& what); // nothing when it isn't an item

    bool handsOver() const; // an open window keeps the hero from changing clothes and dropping things
    // While the hook is kept, the player can't move or use items.
    [[nodiscard]] Hook HoldStill();
    // The transfer for which the player is choosing an amount.
    const std::optional<ItemTransfer>& asked() const { return m_asked; }

    // True when the server wants a longer pause before such an item is used again. Otherwise the next pause begins, so
    // call it last.
    Answer<bool(std::uint32_t item)> refuseHaste;

    // Functions that features provide.
    std::function<void(ItemSpot, int where)> Read = [](ItemSpot, int) {};   // a click on an item
    std::function<bool(ItemSpot)> UseWorn = [](ItemSpot) { return false; }; // false: it can be taken off

private:
    const ItemWay* FindWay(ItemContainer from, ItemContainer to) const;
    static std::optional<TextId> WhyNot(const ItemWay& way, const ItemTransfer& transfer);
    std::optional<ItemContainer> OpenFor(ItemSpot spot) const;
    void Go(const ItemWay& way, const ItemTransfer& transfer);
    void Lay(const ItemTransfer& transfer);
    void AskHowMany(int countBox, const ItemTransfer& transfer);
    void MoveAsked(const CountAnswer& answer);
    bool IsGrey(ItemContainer place) const;
    std::optional<SlotContent> LookOf(ItemSpot spot) const;

    std::vector<ItemWay> m_ways;
    std::vector<std::weak_ptr<const std::vector<ItemWay>>> m_added;
    std::weak_ptr<const void> m_still;
    std::optional<ItemTransfer> m_asked;
    std::vector<Hook> m_hooks;
};

// The ways that always exist.
std::vector<ItemWay> OwnItemWays(World& world, ItemRequests& requests, const ItemMoves& moves);
