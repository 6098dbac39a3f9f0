#include "Minimap/Minimap.h"

#include "Play/MainBar/MainBar.h"
#include "TestScreen/HeroWorld.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct MapOfVillage : HeroWorld {
    static constexpr Rect Town{8, 20, 28, 60};

    MainBar bar{tools};
    std::optional<Minimap> map;

    explicit MapOfVillage(Cell at, int extra = 0) : HeroWorld{0, at} {
        const int key = world.zones.current()->info().type;
        ByteWriter info;
        info.zeros(33).u32(3).u32(1).u32(0);
        info.i32(9).zeros(24); // this zone has no map
        for (const int section : {key, 3})
            info.i32(section).i32(0).i32(3).i32(3).i32(128).i32(128).u32(section == 3);
        info.i32(key).i32(3).i32(Town.left).i32(Town.top).i32(Town.right).i32(Town.bottom).zeros(extra);
        files.Write("data\\ext\\minimap_info.dat", info);
        map.emplace(tools);
        places.loading.Run(LoadingPlace::GameInterface);
        Start();
        state.WorldReady = true;
    }
    // A checksum of the map's middle.
    std::uint32_t Look() {
        for (int i = 0; i < 30; ++i) {
            Frame();
            Render();
        }
        return screen.picture.row<std::uint32_t>(160)[300];
    }
};

TEST(MinimapTest, KeysOpenAndCloseIt) {
    MapOfVillage game{{16, 40}};
    const auto world = game.Look();
    game.screen.Press(Key::Tab);
    EXPECT_TRUE(game.map->visible());
    EXPECT_NE(game.Look(), world);
    game.screen.Press(Key::Tab);
    EXPECT_FALSE(game.map->visible());
    EXPECT_EQ(game.Look(), world);
    for (const Key key : {Key::F1, Key::Escape}) {
        game.map->ToggleVisible();
        game.screen.Press(key);
        EXPECT_FALSE(game.map->visible());
    }
    game.map->ToggleVisible();
    game.places.reached.Run(ReachedPlace::Npc, game.hero());
    EXPECT_FALSE(game.map->visible()) << "people's menus open below it";
}

TEST(MinimapTest, CoversNeitherAStoryNorAGame) {
    MapOfVillage game{{16, 40}};
    enter_world(game.places.enter);
    for (const bool plays : {false, true}) {
        const Hook held = plays ? game.ui.held.Hud() : game.ui.held.Everything();
        game.screen.Press(Key::Tab);
        EXPECT_FALSE(game.map->visible());
    }
    game.screen.Press(Key::Tab);
    EXPECT_TRUE(game.map->visible());
}

TEST(MinimapTest, ItsButtonStandsOnTheMainBar) {
    constexpr Point button{466, 470}, unfold{614, 569}, row{0, -80};
    MapOfVillage game{{16, 40}};
    enter_world(game.places.enter);
    game.screen.Frame();
    game.screen.Click(button);
    EXPECT_TRUE(game.map->visible());
    game.screen.Click(unfold);
    game.screen.Frame();
    game.screen.Click(button + row);
    EXPECT_FALSE(game.map->visible());
}

TEST(MinimapTest, ABrokenFileMeansNoMap) {
    MapOfVillage game{{16, 40}, 1};
    game.screen.Press(Key::Tab);
    EXPECT_FALSE(game.map->visible());
}

TEST(MinimapTest, TheServerMarksPlaces) {
    MapOfVillage game{{16, 40}};
    const auto shown = [&] {
        std::vector<std::pair<std::string, bool>> marks;
        for (const auto& mark : game.map->marks()) marks.emplace_back(mark.name, mark.state != 0);
        return marks;
    };
    const auto mark = [](int sub, int serial, int visible) {
        return PacketWriter{13, sub}.u32(serial).u32(0).u32(15).u32(31).u8(visible).u32(0);
    };
    game.server.Says(PacketWriter{13, 1});
    for (const int serial : {10, 10500, 77777}) game.server.Says(mark(2, serial, 1));
    game.server.Says(PacketWriter{13, 3});
    const auto elder = game.data.npcs.FindNpcInfo(10)->name;
    EXPECT_THAT(shown(), ElementsAre(std::pair{elder, true}, std::pair{std::string{}, true}));
    game.server.Says(mark(4, 10, 0));
    EXPECT_THAT(shown(), ElementsAre(std::pair{elder, false}, std::pair{std::string{}, true}));
    game.server.Says(PacketWriter{13, 1});
    EXPECT_THAT(shown(), IsEmpty());
}

} // namespace
