// Another player's question can come at any moment while the player pulls a thing out of the bag.

#include "Inventory/Possessions.h"
#include "Party/Party.h"
#include "Play/NpcServices.h"
#include "Storage/Storage.h"
#include "Talk/Talk.h"
#include "TestScreen/HeroWorld.h"
#include "Trade/Trade.h"
#include "World/Items/ItemKinds.h"

#include <gmock/gmock.h>

namespace {

constexpr std::int32_t Sword = 8;

struct Village : HeroWorld {
    static constexpr Point Bag{580 + 17, 185 + 17};

    Village() : HeroWorld{0, {16, 21}} {
        Start();
        ui.windows.ShowWindow(1, WindowId::Inventory);
        Give(0, {.type = ItemType::Weapon, .id = Sword, .flags = ItemFlag::Any});
        See(2);
    }
    Possessions possessions{tools};
    Talk talk{tools};
    ::Storage storage{tools};
    Trade trade{tools};
    Party party{tools};

    // Opens a keeper's storage over the place where the hero stands. What isn't taken there would fall to the ground.
    void OpenStorage() {
        constexpr Point slot{11 + 17 + 4 * 38, 114 + 17}; // the last one of the first line
        server.Says(PacketWriter{85, 103}.u32(1));        // the keeper talks to the hero
        services.Serve(NpcService::Storage, {.argument = static_cast<int>(StorageMode::AtKeeper)});
        server.Says({125, 11});
        server.Says(PacketWriter{125, 12}.u32(20));
        ui.windows.GetWindow(WindowId::CStorageUI)->SetPos(AtFeet() - slot);
        See(2);
        server.Heard();
    }
    Point AtFeet() const { return Find({16, 22}); }

    void See(int frames) {
        Play(frames);
        screen.Frame(0);
    }
};

// What the server hears from a player who steps, stores a thing, or drops one.
constexpr CPacketKey Step{11, 0}, Store{125, 1}, Drop{130, 21};

} // namespace

// The thing is where the player has let go of it, or back in the bag, and the hero hasn't run off: his first step would
// refuse the question.
TEST(InterruptedPullsTest, AQuestionTakesNothingOutOfTheHand) {
    const struct {
        const char* what;
        PacketWriter packet;
        int box;
    } questions[] = {{"trade", PacketWriter{50, 1}.chars("Mei", 3), WindowId::ItemTradeAgree},
                     {"party", PacketWriter{43, 33}.text("Mei", 13), WindowId::PartyAgree}};
    enum When { Never, Pressed, Carried, OverThere };
    for (const auto& [what, packet, box] : questions)
        for (const bool stores : {false, true})
            for (const When moment : {Never, Pressed, Carried, OverThere}) {
                SCOPED_TRACE(Sprintf("%s %s %d", what, stores ? "storage" : "field", int{moment}));
                Village game;
                if (stores) game.OpenStorage();
                const auto passes = [&](When now) {
                    if (now == moment) game.server.Says(packet);
                    game.See(40); // long enough for the hero to follow the pointer
                };
                const Point to = game.AtFeet();
                game.screen.Press(Village::Bag);
                game.See(1);
                passes(Pressed);
                game.screen.Move(Village::Bag + Point{-200, 0});
                passes(Carried);
                game.screen.Move(to);
                passes(OverThere);
                game.screen.Release(to);
                game.See(2);
                const auto says = [heard = game.server.Heard()](CPacketKey key) {
                    return std::ranges::count(heard, key, &PacketWriter::key) > 0;
                };
                const bool goesBack = stores && moment != Never;
                EXPECT_EQ(says(Drop), !stores);
                EXPECT_EQ(says(Store), stores && !goesBack);
                EXPECT_EQ(game.world.items.Find(ItemContainer::Inventory, Sword).has_value(), goesBack);
                EXPECT_FALSE(says(Step));
                EXPECT_EQ(game.ui.windows.IsShown(box), moment != Never);
            }
}
