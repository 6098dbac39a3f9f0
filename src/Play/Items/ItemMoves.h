#pragma once
// One way to move an item, whether a drag, a click or a key wants it. Each row says from where to where items
// go, what speaks against it and what the server hears:
//
//     {.from = Bags, .to = ItemContainer::Inventory, .refuses = NoRoom, .countBox = CountBox::Move, .send = ...}
//
// A window with items of its own adds its rows, and its slots can do everything that the bag's can:
//
//     m_ways = game.moves.Add({{.from = ItemContainer::Inventory, .to = ItemContainer::Storage, .open = IsShown,
//                               .countBox = CountBox::Deposit, .send = Deposit}, ...});
//     Slots(game.moves.SlotsOf(ItemContainer::Storage, {.at = {12, 40}, .options = {...}}));
//
// The client moves at once; the server only speaks up when its own books say otherwise.

#include "Interface/Rows.h"
#include "Interface/Ui.h"
#include "Play/Items/ItemPlaces.h"
#include "World/Items/ItemRequests.h"

struct CountAnswer;

struct ItemTransfer {
    ItemSpot from;
    ItemSpot to;          // slot -1: wherever there is room
    Cell cell = {};       // on the ground
    equip_data item = {}; // as it lies there now; its amount is what shall go, and its value64 for how much
};

struct ItemWay {
    using Rule = std::function<std::optional<TextId>(const ItemTransfer&)>;
    using Action = std::function<void(const ItemTransfer&)>;

    ItemPlaces from;
    ItemPlaces to;
    // While this says yes its window takes items: a right click on them brings them there, and what the hero
    // wears has to wait.
    std::function<bool()> open = {};
    std::optional<TextId> closed = {}; // nothing goes this way
    Rule refuses = {};
    std::optional<int> countBox = {}; // asks how many of several: see CountBox
    Action send = {};
    Action move = {}; // when it doesn't simply lie there afterwards
};

// Where a place's slots stand in a window.
struct ItemSlots {
    Point at; // of the first
    const ScrollModel* scroll = nullptr;
    std::function<int()> where = {}; // for who reads about them: see ItemDetail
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

    [[nodiscard]] Hook Add(std::vector<ItemWay> ways); // the newest are asked first

    // False when there is no such way, or no such item any more.
    bool Move(ItemContainer from, std::int32_t id, ItemSpot to, Cell cell = {});
    // What Move would do; nothing when it can't be done.
    std::optional<ItemTransfer> Plan(ItemContainer from, std::int32_t id, ItemSpot to, Cell cell = {}) const;
    // What a right click does to an item: it is used, put on, taken off, or brought to the window that takes
    // items now.
    void Use(ItemSpot spot);

    SlotRow SlotsOf(ItemContainer place, const ItemSlots& slots);     // in any window
    static std::optional<ItemContainer> PlaceOf(const Carried& what); // nothing for what isn't an item

    bool handsOver() const; // some window takes items
    // As long as somebody has the hook, nothing is taken or moved by the player.
    [[nodiscard]] Hook HoldStill();
    // The player is being asked how many of them.
    const std::optional<ItemTransfer>& asked() const { return m_asked; }

    // Features know what these do.
    std::function<void(ItemSpot, int where)> Read = [](ItemSpot, int) {};   // a click on an item
    std::function<bool(ItemSpot)> UseWorn = [](ItemSpot) { return false; }; // false: it can only be taken off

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

// Those that are always there.
std::vector<ItemWay> OwnItemWays(World& world, ItemRequests& requests, const ItemMoves& moves);
