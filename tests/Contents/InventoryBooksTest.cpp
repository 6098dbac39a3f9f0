// Whatever the player does to his things, in whatever hurry, and however late the server answers: in the end
// both know the same of every single one.

#include "Inventory/Possessions.h"
#include "Play/Items/ShopFrontWin.h"
#include "TestScreen/HeroWorld.h"

#include <gmock/gmock.h>

#include <cstring>
#include <deque>

namespace {

using enum ItemPlace;

std::uint32_t At(const PacketWriter& packet, std::size_t offset, std::size_t width = 4) {
    std::uint32_t value = 0;
    std::memcpy(&value, packet.packet().data() + offset, width);
    return value;
}

// What the server believes. It does what it is told; of single things it refuses some, and says so later.
class Books {
public:
    struct Entry {
        ItemPlace place;
        std::uint32_t type, serial;
        std::int32_t id;
        int amount;
    };

    Books(Random& random, ServerDouble& server) : m_random{random}, m_server{server} {}

    void Give(Entry gift) {
        m_entries.push_back(gift);
        Tell(gift.id);
    }
    void Hear(const PacketWriter& packet) {
        const int main = static_cast<int>(At(packet, 4, 1)), sub = static_cast<int>(At(packet, 5, 1));
        if (main != 130) return;
        const auto id = static_cast<std::int32_t>(At(packet, 6));
        constexpr int wear[] = {1, 3, 5, 15, 17}, off[] = {2, 4, 6, 16, 18};
        if (std::ranges::count(wear, sub) > 0) return Wear(id);
        if (std::ranges::count(off, sub) > 0) return Move(id, PlaceOfWorn(id), Inventory, Items::All);
        const int amount = static_cast<int>(At(packet, sub == 21 ? 14 : 10)),
                  bag = static_cast<int>(At(packet, 14, 1));
        if (sub == 21) return Move(id, Inventory, OnGround, amount);
        if (sub == 51) return Move(id, Inventory, BagOf(bag), amount);
        if (sub == 52) return Move(id, BagOf(bag), Inventory, amount);
        if (sub == 53) return Move(id, BagOf(bag), BagOf(static_cast<int>(At(packet, 15, 1))), amount);
        ADD_FAILURE() << "130/" << sub;
    }
    void Pass() { // an answer arrives, or doesn't yet
        if (!m_answers.empty() && m_random.Below(3) == 0) Arrive();
    }
    void Settle() {
        while (!m_answers.empty()) Arrive();
    }

    using Line = std::tuple<ItemPlace, std::int32_t, std::uint32_t, int>;
    std::vector<Line> Lines() const {
        std::vector<Line> lines;
        for (const Entry& entry : m_entries)
            lines.emplace_back(entry.place, entry.id, entry.serial, entry.amount);
        std::ranges::sort(lines);
        return lines;
    }

private:
    static bool IsWorn(ItemPlace place) { return place == Worn || place == Accessories; }
    Entry* Find(ItemPlace place, std::int32_t id) {
        const auto found = std::ranges::find_if(
            m_entries, [=](const Entry& entry) { return entry.place == place && entry.id == id; });
        return found == m_entries.end() ? nullptr : &*found;
    }
    ItemPlace PlaceOfWorn(std::int32_t id) { return Find(Accessories, id) ? Accessories : Worn; }

    void Lay(Entry entry, ItemPlace to) {
        if (to == OnGround) return;
        entry.place = to;
        const auto same = std::ranges::find_if(m_entries, [&](const Entry& other) {
            return other.place == to && other.serial == entry.serial && IsStackableItemType(entry.type);
        });
        if (same == m_entries.end()) return m_entries.push_back(entry);
        same->id = std::min(same->id, entry.id);
        same->amount += entry.amount;
    }

    // Nothing may be believed of a thing as long as news of it are on their way. What lies in a bag stays
    // his own affair: there might be no room for it when it comes back.
    bool Refuses(std::int32_t id) {
        const auto entry = std::ranges::find(m_entries, id, &Entry::id);
        if (entry == m_entries.end() || IsStackableItemType(entry->type) || IsBag(entry->place)) return false;
        if (std::ranges::count(m_answers, id) == 0 && m_random.Below(10) != 0) return false;
        Tell(id);
        return true;
    }

    void Move(std::int32_t id, ItemPlace from, ItemPlace to, int amount) {
        if (Refuses(id)) return;
        Entry* entry = Find(from, id);
        ASSERT_TRUE(entry) << id << " isn't in " << static_cast<int>(from);
        Entry moved = *entry;
        moved.amount = std::min(amount, entry->amount);
        ASSERT_TRUE(amount == Items::All || moved.amount == amount);
        entry->amount -= moved.amount;
        std::erase_if(m_entries, [](const Entry& left) { return left.amount == 0; });
        Lay(moved, to);
    }

    void Wear(std::int32_t id) {
        const auto known = std::ranges::find(m_entries, id, &Entry::id);
        ASSERT_NE(known, m_entries.end()) << id;
        const auto slot = TypeOf(known->type).worn;
        const auto before = std::ranges::find_if(m_entries, [&](const Entry& other) {
            return IsWorn(other.place) && TypeOf(other.type).worn == slot;
        });
        if (Refuses(id)) {
            if (before != m_entries.end()) Tell(before->id); // the client has taken it off
            return;
        }
        if (before != m_entries.end()) before->place = Inventory;
        known->place = slot->place;
    }

    void Tell(std::int32_t id) { m_answers.push_back(id); }
    void Arrive() {
        const std::int32_t id = m_answers.front();
        m_answers.pop_front();
        const auto entry = std::ranges::find(m_entries, id, &Entry::id);
        if (entry == m_entries.end()) return;
        const int place = IsWorn(entry->place) ? 1 : IsBag(entry->place) ? 11 + BagNumber(entry->place) : 0;
        const int sub = entry->type == 4                   ? 2
                        : IsAccessoryType(entry->type)     ? 6
                        : IsStackableItemType(entry->type) ? 4
                                                           : 1;
        const int subtype = sub == 6 ? static_cast<int>(entry->type) - 99 : 1;
        m_server.Says(PacketWriter{70, sub}
                          .u32(entry->serial)
                          .u32(static_cast<std::uint32_t>(id))
                          .u8(place)
                          .u16(1)
                          .u16(0)
                          .u32(static_cast<std::uint32_t>(entry->amount))
                          .u32(0)
                          .u8(subtype)
                          .text("Thing", 25)
                          .u8(6)
                          .u8(0)
                          .u8(4)
                          .upTo(64));
    }

    Random& m_random;
    ServerDouble& m_server;
    std::vector<Entry> m_entries;
    std::deque<std::int32_t> m_answers; // about these
};

struct InventoryBooksTest : testing::Test {
    HeroWorld game{0, {16, 21}};
    Possessions possessions{game.tools};
    Random random{20270531};
    Books books{random, game.server};
    int numbers = 0;

    static constexpr int Windows[] = {WindowId::Inventory,     WindowId::Bag1,
                                      WindowId::Bag2,          WindowId::Bag3,
                                      WindowId::AccessoryRing, WindowId::InventorySortUI};

    void SetUp() override {
        game.Start();
        game.server.Says(PacketWriter{212, 29}.u32(991231).u32(991231).u32(991231));
        for (int gifts = 0; gifts < 40; ++gifts) Give();
        books.Settle();
    }

    void Give() {
        constexpr std::uint32_t types[] = {0, 4, 12, 103};
        const auto type = types[random.Below(4)];
        const int number = ++numbers;
        books.Give({.place = Inventory,
                    .type = type,
                    .serial = static_cast<std::uint32_t>(30'000 + (type == 12 ? number : 0) + type),
                    .id = number,
                    .amount = type == 12 ? 1 + random.Below(30) : 1});
    }
    // Mostly some slot, whether its window is open or not; the ground beside the hero; or just anywhere.
    Point Anywhere() {
        constexpr Point beside{330, 255};
        const Point slot{17 + 38 * random.Below(5), 17 + 38 * random.Below(2)};
        switch (random.Below(8)) {
        case 0:
            return {340 + random.Below(460), random.Below(459)};
        case 1:
            return beside;
        case 2:
            return Point{582, 12} + Point{17 + 38 * random.Below(5), 17 + 38 * random.Below(3)}; // worn
        case 3:
            return Point{527, 257 - 43 * random.Below(2)} + Point{17, 17}; // rings
        case 4:
        case 5:
            return Point{371, 173 + 100 * random.Below(3)} + slot;
        default:
            return Point{580, 185 + 76 * random.Below(3)} + slot;
        }
    }

    void Act() {
        auto& screen = game.screen;
        switch (random.Below(12)) {
        case 0:
            return game.ui.windows.ShowWindow(random.Below(4) > 0, Windows[random.Below(6)]), void();
        case 1:
            return screen.Click({500, 445 - 21 * random.Below(4)}), void(); // a key to sort by, perhaps
        case 2:
        case 3:
            return screen.RightClick(Anywhere());
        case 4:
            if (game.world.items.CountFree(Inventory) > 12 || random.Below(20) == 0) Give();
            return;
        case 5: // a number that may never be finished
            return screen.Type(std::to_string(random.Below(40)));
        case 6:
            return screen.Press(random.Below(3) == 0 ? Key::Escape : Key::Enter);
        case 7:
            return screen.Release(Anywhere());
        default:
            return screen.Drag(Anywhere(), Anywhere());
        }
    }
};

TEST_F(InventoryBooksTest, AgreeAfterThousandsOfHastyMoves) {
    constexpr int Moves = 4000;
    std::array<int, 256> heard{};
    for (int move = 0; move < Moves && !HasFailure(); ++move) {
        Act();
        for (const PacketWriter& packet : game.server.Heard()) {
            books.Hear(packet);
            if (At(packet, 4, 1) == 130) ++heard[At(packet, 5, 1)];
        }
        books.Pass();
        game.Frame();
        for (const int id : Windows) game.ui.windows.GetWindow(id)->UpdateControls();
        game.ui.windows.GetWindow(ShopFrontWin::Id)->UpdateControls();
    }
    books.Settle();
    game.Frame();

    std::vector<Books::Line> client;
    const auto& items = game.world.items;
    for (const ItemPlace place : {Inventory, Worn, Accessories, Bag1, Bag2, Bag3, Waiting})
        for (const equip_data& item : items[place])
            if (!item.empty())
                client.emplace_back(place == Waiting ? Inventory : place, item.id, item.serial, item.amount);
    std::ranges::sort(client);
    EXPECT_EQ(client, books.Lines());
    for (const int sub : {1, 2, 3, 4, 17, 18, 21, 51, 52, 53}) EXPECT_GT(heard[sub], 0) << "130/" << sub;
}

} // namespace
