// Whatever the player does to his things, in whatever hurry, and however late the server answers: in the end
// both know the same of every single one. The server keeps the test world's own books.

#include "Evolution/Evolution.h"
#include "Inventory/Possessions.h"
#include "Play/Items/ShopFrontWin.h"
#include "Storage/Storage.h"
#include "TestScreen/HeroWorld.h"
#include "TestWorld/Servers/Belongings.h"

#include <gmock/gmock.h>

#include <deque>

namespace {

using enum ItemPlace;

struct InventoryBooksTest : testing::Test {
    HeroWorld game{0, {16, 21}};
    Possessions possessions{game.tools};
    ::Storage storage{game.tools};
    Evolution evolution{game.tools};

    Random random{20270531};
    std::deque<Ware> wares; // no two stacks are alike
    ItemNumbers numbers{.next = 1};
    Belongings books{numbers};
    struct Answer {
        PacketWriter packet;
        Milliseconds due;
    };
    std::deque<Answer> answers;
    Milliseconds late = 0; // the last one that is on its way
    std::map<std::pair<int, int>, int> heard;

    static constexpr int Windows[] = {WindowId::Inventory,     WindowId::Bag1,
                                      WindowId::Bag2,          WindowId::Bag3,
                                      WindowId::AccessoryRing, WindowId::InventorySortUI,
                                      WindowId::CStorageUI,    WindowId::UxEvolutionEquip};

    void SetUp() override {
        game.Start();
        game.server.Says(PacketWriter{212, 29}.u32(991231).u32(991231).u32(991231));
        game.world.own.max_hit = game.world.own.hit = 200;
        game.world.own.own_max_weight = 100'000;
        books.bagLasts = {true, true, true};
        for (int gifts = 0; gifts < 40; ++gifts) Give();
        Settle();
    }

    void Give() {
        constexpr std::pair<WareKind, int> kinds[] = {
            {WareKind::Worn, 1}, {WareKind::Weapon, 1}, {WareKind::Goods, 11}, {WareKind::Accessory, 4}};
        const auto [kind, subtype] = kinds[random.Below(4)];
        const bool counted = kind == WareKind::Goods;
        Ware& ware = wares.emplace_back();
        ware.number = 50'000 + static_cast<std::uint32_t>(wares.size());
        ware.name = "Thing";
        ware.kind = kind;
        ware.subtype = subtype;
        Tell(books.Give({.ware = &ware, .amount = counted ? 1 + random.Below(30) : 1}).Record());
    }

    // The server's side. Half a second may pass before the client hears of anything.
    void Tell(const PacketWriter& packet) {
        late = std::max(late, game.world.now() + static_cast<Milliseconds>(random.Below(500)));
        answers.push_back({packet, late});
    }
    void Hear(const PacketWriter& packet) {
        const stPacket said{packet.packet()};
        PacketReader in{said};
        const int main = in.main(), sub = in.sub();
        const auto now = game.world.now();
        const auto tell = [this](const PacketWriter& answer) { Tell(answer); };
        ++heard[{main, sub}];
        if (main == 130 && sub == 21) {
            const auto id = in.u32();
            if (!books.Take(id, Holding::Inventory, static_cast<int>(in.skip(4).u32())))
                books.PutRight(id, now, tell);
        } else if (main == 130) {
            const auto id = PacketReader{in}.u32();
            ASSERT_TRUE(books.Hear(in, now, tell)) << "130/" << sub;
            if (random.Below(30) == 0) books.PutRight(id, now, tell); // it doesn't say why
        } else if (main == 125 || main == 126 || main == 251 || main == 252) {
            const int tab = main > 200 ? Holding::OwnStorage
                            : sub > 3  ? Holding::PaidStorage
                                       : Holding::Storage;
            if (sub % 3 == 0) return books.TellStored(tab, tell);
            const auto id = in.u32();
            const int amount = static_cast<int>(in.u32());
            const bool into = sub % 3 == 1;
            books.Store({id, amount, into ? Holding::Inventory : tab, into ? tab : Holding::Inventory}, now,
                        tell);
        } else if (main == 135) {
            Evolve(in);
        }
    }
    void Evolve(PacketReader in) {
        constexpr int asks = 10, gone = 5;
        const auto id = in.sub() == asks ? in.skip(4).u32() : in.u32();
        const Holding* what = books.Find(id);
        const bool may = what && what->place == Holding::Inventory;
        if (in.sub() == asks) {
            Tell(PacketWriter{135, 14}.u16(1).u16(may));
            Tell(PacketWriter{135, 11}.u32(id).u16(1).u16(1));
            return Tell({135, 15});
        }
        if (!may) return;
        const int result = 1 + random.Below(gone);
        if (result == gone) books.Take(id, Holding::Inventory, 1);
        Tell(PacketWriter{135, 14}.u16(2).u16(result));
    }
    void Pass() {
        game.Frame();
        for (const PacketWriter& packet : game.server.Heard()) Hear(packet);
        while (!answers.empty() && answers.front().due <= game.world.now()) {
            const PacketWriter packet = answers.front().packet;
            answers.pop_front();
            game.server.Says(packet);
        }
    }
    void Settle() {
        for (int frame = 0; frame < 100; ++frame) Pass();
        ASSERT_TRUE(answers.empty());
    }

    // Mostly a slot that can be seen; sometimes the ground beside the hero, or just anywhere.
    Point Anywhere() {
        struct Slots {
            int shown;
            Point first;
            Size grid;
        };
        constexpr Slots all[] = {{WindowId::Inventory, {597, 202}, {5, 6}},
                                 {WindowId::Inventory, {597, 202}, {5, 6}},
                                 {WindowId::Inventory, {599, 29}, {3, 4}},
                                 {WindowId::AccessoryRing, {368, 231}, {2, 2}},
                                 {WindowId::Bag1, {388, 190}, {5, 2}},
                                 {WindowId::Bag2, {388, 290}, {5, 2}},
                                 {WindowId::Bag3, {388, 390}, {5, 2}},
                                 {WindowId::CStorageUI, {28, 131}, {5, 3}},
                                 {WindowId::UxEvolutionEquip, {144, 209}, {1, 1}},
                                 {WindowId::UxEvolutionEquip, {67, 526}, {5, 1}}};
        constexpr Point beside{330, 255}, anvil{144, 209};
        if (random.Below(6) == 0 && game.ui.windows.IsShown(WindowId::UxEvolutionEquip)) return anvil;
        if (random.Below(40) == 0) return beside;
        if (random.Below(60) == 0) return {random.Below(800), random.Below(459)};
        for (;;) {
            const auto& [shown, first, grid] = all[random.Below(static_cast<int>(std::size(all)))];
            if (!game.ui.windows.IsShown(shown) && random.Below(30) > 0) continue;
            const int wide = shown == WindowId::AccessoryRing ? 176 : 38;
            return first + Point{wide * random.Below(grid.width), 38 * random.Below(grid.height)};
        }
    }

    void Act() {
        auto& screen = game.screen;
        if (evolution.fire() == Evolution::Fire::Burns && random.Below(20) > 0) return; // he watches it
        if (evolution.ready() && random.Below(4) == 0) return evolution.Evolve();
        if (game.ui.windows.IsPopupActive() && random.Below(3) == 0) return screen.Press(Key::Enter);
        switch (random.Below(13)) {
        case 0: {
            const bool opens = random.Below(6) > 0;
            return game.ui.windows.ShowWindow(opens, Windows[random.Below(6)]), void();
        }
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
            return screen.Press(random.Below(8) == 0 ? Key::Escape : Key::Enter);
        case 7:
            return screen.Release(Anywhere());
        case 8:
            return OpenSomething();
        default: {
            const Point from = Anywhere(), to = Anywhere(); // the same order with every compiler
            return screen.Drag(from, to);
        }
        }
    }
    // A storage or the anvil, beside the bag that it takes things from.
    void OpenSomething() {
        constexpr StorageMode modes[] = {StorageMode::AtKeeper, StorageMode::ByCharm, StorageMode::Belonging,
                                         StorageMode::ByTalisman};
        auto& windows = game.ui.windows;
        switch (random.Below(9)) {
        case 0:
            return storage.ShowTab(random.Below(2) == 0);
        case 1:
            windows.ShowWindow(0, Windows[6 + random.Below(2)]);
            break;
        case 2:
        case 3:
            if (!windows.IsShown(WindowId::UxEvolutionEquip))
                windows.ShowWindow(1 + random.Below(2), WindowId::UxEvolutionEquip);
            break;
        case 4:
        case 5:
            storage.Open(modes[random.Below(4)]);
            break;
        default:
            return evolution.Evolve();
        }
        windows.ShowWindow(1, WindowId::Inventory);
    }

    using Line = std::tuple<int, std::uint32_t, std::uint32_t, int>; // place, id, number, amount
    std::vector<Line> InBooks() const {
        std::vector<Line> lines;
        for (const Holding& what : books.all())
            if (what.place < Holding::Storage)
                lines.emplace_back(what.place, what.id, what.ware->number, what.amount);
        std::ranges::sort(lines);
        return lines;
    }
    std::vector<Line> OnClient() const {
        constexpr std::pair<ItemPlace, int> places[] = {
            {Inventory, 0}, {Waiting, 0}, {Worn, 1}, {Accessories, 1}, {Bag1, 11}, {Bag2, 12}, {Bag3, 13}};
        std::vector<Line> lines;
        for (const auto& [place, number] : places)
            for (const equip_data& item : game.world.items[place])
                if (!item.empty())
                    lines.emplace_back(number, static_cast<std::uint32_t>(item.id), item.serial, item.amount);
        std::ranges::sort(lines);
        return lines;
    }
    void CompareStored() {
        if (!storage.isOpen()) return;
        const int tab = !storage.kind().ofCharacter ? Holding::OwnStorage
                        : storage.paying()          ? Holding::PaidStorage
                                                    : Holding::Storage;
        std::map<std::uint32_t, int> known, shown;
        for (const Holding& what : books.all())
            if (what.place == tab) known[what.ware->number] += what.amount;
        for (const equip_data& item : game.world.items[storage.place()])
            if (!item.empty()) shown[item.serial] += item.amount;
        EXPECT_EQ(shown, known) << "tab " << tab;
    }
};

TEST_F(InventoryBooksTest, AgreeAfterThousandsOfHastyMoves) {
    for (int round = 0; round < 8 && !HasFailure(); ++round) {
        for (int move = 0; move < 700 && !HasFailure(); ++move) {
            Act();
            Pass();
            for (const int id : Windows) game.ui.windows.GetWindow(id)->UpdateControls();
            game.ui.windows.GetWindow(ShopFrontWin::Id)->UpdateControls();
        }
        Settle();
        CompareStored();
        game.ui.windows.ShowWindow(0, WindowId::UxEvolutionEquip);
        const auto client = OnClient(), known = InBooks();
        std::vector<Line> wrong;
        std::ranges::set_symmetric_difference(client, known, std::back_inserter(wrong));
        EXPECT_THAT(wrong, testing::IsEmpty()) << "after round " << round;
    }
    for (const int sub : {1, 2, 3, 4, 17, 18, 21, 51, 52, 53})
        EXPECT_GT((heard[{130, sub}]), 0) << "130/" << sub;
    for (const auto& request : {std::pair{125, 1}, {125, 2}, {135, 10}, {135, 13}})
        EXPECT_GT(heard[request], 0) << request.first << '/' << request.second;
}

} // namespace
