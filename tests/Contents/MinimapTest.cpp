/*
 * Tests the map of a zone on a world with a small file of map data written for the purpose. The
 * fixture writes that file, builds the map from it and enters the game; the tests then use keys,
 * clicks and packets and look at the visibility, the marks or the drawn pixels. Marks come from
 * the server as a list with a beginning, entries and an end, and the map takes over a list when
 * its end has come.
 */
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

    // The file has to be there before the map is made, so the map is an optional that is filled
    // late. Extra bytes at the end spoil the file on purpose.
    explicit MapOfVillage(Cell at, int extra = 0) : HeroWorld{0, at} {
        const int key = world.zones.current()->info().type;
        ByteWriter info;
        // The three counts must match what follows: three records of 28 bytes (zone 9, the current
        // zone and section 3), one record with the borders of the town, and none of the last sort.
        info.zeros(33).u32(3).u32(1).u32(0);
        info.i32(9).zeros(24); // this zone has no map
        for (const int section : {key, 3})
            info.i32(section).i32(0).i32(3).i32(3).i32(128).i32(128).u32(section == 3);
        // Ties the borders of the town to section 3 of the current zone. The hero at {16, 40}
        // stands inside them.
        info.i32(key).i32(3).i32(Town.left).i32(Town.top).i32(Town.right).i32(Town.bottom).zeros(extra);
        files.Write("data\\ext\\minimap_info.dat", info);
        map.emplace(tools);
        places.loading.Run(LoadingPlace::GameInterface);
        Start();
        state.WorldReady = true;
    }
    // A checksum of the map's middle.
    std::uint32_t Look() {
        // Runs 30 frames and then reads a single pixel, column 300 of row 160. Two equal results
        // therefore say nothing about the rest of the picture.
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
    // Unlike Tab, these keys are tried just for closing, so the map is opened by a direct call
    // first.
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
        // The hook lasts for one pass of the loop. Once it is gone, Tab works again, as the last
        // lines check.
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
    // Unfolding the bar lifts the button by 80 pixels, from 470 to 390. The frame lets the new
    // layout take effect before the click.
    game.screen.Frame();
    game.screen.Click(button + row);
    EXPECT_FALSE(game.map->visible());
}

TEST(MinimapTest, ABrokenFileMeansNoMap) {
    MapOfVillage game{{16, 40}, 1};
    game.screen.Press(Key::Tab);
    EXPECT_FALSE(game.map->visible());
}

TEST(MinimapTest, EachStateOfAMarkHasItsLook) {
    MapOfVillage game{{16, 40}};
    std::vector<ImgRecord> textures;
    // Gives each of the 160 textures a grey of its own, so that two different pictures can't look
    // alike by chance. The factor copies the grey into the three colours: 0x12 becomes 0x121212.
    for (std::uint32_t grey = 0; grey < 0xA0; ++grey) {
        auto pixels = std::make_shared<PixelBuffer>(Size{100, 100}, PixelDepth::Rgb888);
        std::fill_n(pixels->pixels<std::uint32_t>(), 100 * 100, 0xFF000000 | grey * 0x10101);
        textures.push_back({.size = pixels->size(), .kind = ImageKind::Argb, .pixels = pixels});
    }
    game.textures = {std::move(textures), {}};

    std::map<std::string, std::vector<int>> looks; // the states that look so
    for (int state = 0; state <= 6; ++state) {
        // Each state is sent as a complete list of its own, which replaces the mark of the pass
        // before.
        game.server.Says(PacketWriter{13, 1});
        game.server.Says(PacketWriter{13, 2}.u32(10500).u32(0).u32(15).u32(31).u8(state));
        game.server.Says(PacketWriter{13, 3});
        PixelBuffer picture{{400, 400}, PixelDepth::Rgb888};
        game.map->DrawSheet(RenderTarget{picture}, {0, 0}, 255);
        const auto* pixels = reinterpret_cast<const char*>(picture.pixels<std::uint32_t>());
        // The whole picture, 4 * 400 * 400 = 640,000 bytes, serves as the key, so states land
        // together only if every pixel agrees.
        looks[{pixels, 4 * 400 * 400}].push_back(state);
    }
    std::vector<std::vector<int>> alike;
    for (const auto& [look, states] : looks) alike.push_back(states);
    // The map sorts by the bytes of the pictures, so the order of the groups means nothing. Within
    // a group the states rise, as they were added.
    EXPECT_THAT(alike, testing::UnorderedElementsAre(ElementsAre(0, 4), ElementsAre(1), ElementsAre(2),
                                                     ElementsAre(3), ElementsAre(5), ElementsAre(6)));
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
    // Three marks are sent and two are kept: 10 has its name from the data of the people, 10500
    // stays without one, and 77777 is left out.
    for (const int serial : {10, 10500, 77777}) game.server.Says(mark(2, serial, 1));
    game.server.Says(PacketWriter{13, 3});
    const auto elder = game.data.npcs.FindNpcInfo(10)->name;
    EXPECT_THAT(shown(), ElementsAre(std::pair{elder, true}, std::pair{std::string{}, true}));
    // Changes a mark outside a list. State 0 keeps it among the marks but counts as not shown.
    game.server.Says(mark(4, 10, 0));
    EXPECT_THAT(shown(), ElementsAre(std::pair{elder, false}, std::pair{std::string{}, true}));
    game.server.Says(PacketWriter{13, 1});
    EXPECT_EQ(shown().size(), 2u) << "until the new list is complete";
    game.server.Says(PacketWriter{13, 3});
    EXPECT_THAT(shown(), IsEmpty());
}

} // namespace
