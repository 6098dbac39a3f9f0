/*
 * Checks in which order map objects and characters are painted, and what reaches the picture. A
 * test places objects with Stands, loads the zone, enters characters and calls Order, which puts
 * everybody on the screen and builds the draw list. The painting tests then pass this list to
 * DrawSortObject and inspect the pixels or the calls made on the way. The list is a snapshot, so
 * Order has to run again after a change of cell, camera or animation.
 */
#include "SmallZone.h"
#include "World/WorldPainter.h"

using testing::ElementsAre;

namespace {

struct DrawObjectsTest : SmallZone {
    static constexpr std::uint32_t Standing = 100'010'000;
    DrawObjectBuffer list;

    char_type& Enter(std::uint32_t id, Cell at) {
        char_type& character = world.characters.Enter(*world.characters.find_free_char_slot(), id);
        character.motion.StandOn(at);
        character.animation.sprite = SpritesOf({1, 1, 1, 1, 1});
        return character;
    }
    // Map objects by number, and characters by id without the bits for their kind.
    std::vector<int> Order() {
        // Screen places depend on the camera, so they are renewed before the list is built. Tests
        // may therefore move the camera between two calls.
        for (char_type& character : world.characters.all())
            world.characters.PlaceOnScreen(character, CellOrigin(character.motion.cur) - world.view.camera);
        build_draw_list(list, world);
        std::vector<int> order;
        for (int i = 0; i < list.count(); ++i)
            order.push_back(static_cast<int>(list[i].character ? PlainId(list[i].character->id())
                                                               : ObjectAt(list[i].at + world.view.camera)));
        return order;
    }
    // Recognises an object by its place alone, so two objects of a test must not share one. Gives
    // 0 if nothing stands there.
    std::uint32_t ObjectAt(Point at) {
        for (const auto& object : world.zones.current()->objects())
            if (object.at == at) return static_cast<std::uint32_t>(object.object);
        return 0;
    }
    // Removes the hero so that lists hold only what a test enters. With the camera at the origin,
    // screen and world positions are the same.
    void SetUp() override {
        world.characters.reset_char(world.hero());
        world.view.camera = {};
    }
};

// In a row, items come first, then the dead, monsters, NPCs and players. Number 8 stands in row 4
// but is sorted with the monsters of row 5 because of its size.
TEST_F(DrawObjectsTest, InARowTheDeadLieBelowThoseWhoStand) {
    Load();
    Enter(1, {3, 5});
    Enter(2 | NpcBit, {3, 5});
    Enter(3 | MonsterBit, {3, 5});
    Enter(4, {3, 5}).animation.action = Action::Dying;
    Enter(5 | GroundItemBit, {3, 5});
    Enter(6, {3, 4});
    Enter(7, {4, 5});
    Enter(8 | MonsterBit, {3, 4}).identity.size = 2; // covers the row below, too
    EXPECT_THAT(Order(), ElementsAre(6, 5, 4, 3, 8, 2, 1, 7));
}

TEST_F(DrawObjectsTest, CharactersAreDrawnJustBeforeWhatHidesThem) {
    Stands(1, Standing, {0, 60, 90, 150}, {{0, 80}, {90, 80}});
    Stands(2, Standing + 10'000, {100, 60, 190, 300}, {{0, 230}, {90, 230}});
    Stands(3, Standing + 20'000, {0, 5000, 90, 5090}, {{0, 80}, {90, 80}}); // this object isn't on the screen
    Load();
    Enter(11, {0, 3});
    Enter(12, {0, 6});
    Enter(13, {2, 9});
    Enter(14, {2, 3});
    // Object 1 has its line at 60 + 80 = 140, so 11 at height 90 goes before it. The line of
    // object 2 is at 290, which puts 14 and 13, at 90 and 270, before that one. 12 is hidden by
    // neither and comes last.
    EXPECT_THAT(Order(), ElementsAre(11, 1, 14, 13, 2, 12));
    world.view.camera = {0, 220};
    // Object 1 ends at 150 and is now above the screen, as are the characters at 90 and 180.
    // Object 2 reaches down to 300 and stays.
    EXPECT_THAT(Order(), ElementsAre(13, 2));
}

TEST_F(DrawObjectsTest, TheHeroIsSeenThroughObjects) {
    Stands(1, Standing, {240, 120, 330, 200}, {{-60, 60}, {150, 60}}); // the picture's position is 240, 120
    Load();
    // SetUp took the hero out, so the record has to be entered again.
    char_type& hero = world.characters.Enter(world.hero(), 1);
    hero.animation.sprite = SpritesOf({1});
    // The object's line lies at 120 + 60 = 180. Row 6 begins there and still counts as behind it;
    // row 7 begins at 210. The other cells miss the picture to the left, to the right or above.
    for (auto [at, hidden] : {std::pair{Cell{4, 4}, true},
                              {{4, 6}, true},
                              {{4, 7}, false}, // in front of the object
                              {{3, 4}, false},
                              {{5, 4}, false},
                              {{4, 3}, false}}) {
        hero.motion.StandOn(at);
        Order();
        EXPECT_EQ(IsHeroHidden(list, hero), hidden) << at.x << ", " << at.y;
    }
}

TEST_F(DrawObjectsTest, AStrongBlowComesFromAllSides) {
    Load();
    char_type& tiger = Enter(1, {5, 8});
    tiger.identity.essen_flag = 1;
    tiger.animation.action = Action::Attacking;
    const auto shape = SpritesOf({1, 1, 1});
    const auto dot =
        std::make_shared<const Sprite>(Size{1, 1}, Point{}, Sprite::Marks::Blended, PixelDepth::Rgb565,
                                       ByteWriter{}.u16(1).u16(0).u16(1).u16(0xFFFF).data());
    // Each frame of each action becomes a single dot, so the number of lit pixels is the number of
    // copies painted, whichever frame is shown.
    for (auto& action : shape->actions)
        action.frames = {{.size = {1, 1}, .kind = ImageKind::Blended, .sprite = dot}};
    tiger.animation.sprite = shape;
    struct Case {
        int display, blow, seen;
    };
    // Display 1 shows four copies with any of the blows tried here, display 3 only with blow 6;
    // the others show one.
    for (const auto& [display, blow, seen] :
         {Case{0, 6, 1}, Case{1, 0, 4}, Case{2, 6, 1}, Case{3, 5, 1}, Case{3, 6, 4}}) {
        tiger.animation.attack_display = display;
        tiger.animation.m_lSubAttackAction = blow;
        Order();
        // A new picture for each case, or the dots of earlier cases would be counted again.
        PixelBuffer picture{FullScreen.size(), PixelDepth::Rgb565};
        CharacterPlaces places;
        DrawSortObject(RenderTarget{picture, GameView}, list, world, places);
        int dots = 0;
        for (int y = 0; y < GameView.bottom; ++y)
            for (const auto pixel : picture.row<std::uint16_t>(y)) dots += pixel != 0;
        EXPECT_EQ(dots, seen) << display << ' ' << blow;
    }
}

TEST_F(DrawObjectsTest, UncompressedPicturesKeepTheirSize) {
    Load();
    const auto pixels = std::make_shared<PixelBuffer>(Size{50, 20}, PixelDepth::Rgb565);
    for (int y = 0; y < 20; ++y) std::ranges::fill(pixels->row<std::uint16_t>(y), std::uint16_t{0xFFFF});
    const auto shape = SpritesOf({1, 1, 1});
    // The offset of -25, -20 puts the middle of the picture's lower edge on the character's place.
    for (auto& action : shape->actions)
        action.frames = {
            {.size = {50, 20}, .offset = {-25, -20}, .kind = ImageKind::Block, .pixels = pixels}};
    char_type& stall = Enter(1, {5, 8});
    stall.animation.sprite = shape;
    Order();
    PixelBuffer picture{FullScreen.size(), PixelDepth::Rgb565};
    CharacterPlaces places;
    DrawSortObject(RenderTarget{picture, GameView}, list, world, places);
    // Starts inside out, so the first lit pixel sets all four sides. If nothing is painted it
    // stays so and the comparison fails.
    Rect seen{FullScreen.right, FullScreen.bottom, 0, 0};
    for (int y = 0; y < GameView.bottom; ++y)
        for (int x = 0; x < GameView.right; ++x)
            if (picture.row<std::uint16_t>(y)[static_cast<std::size_t>(x)] != 0)
                seen = {std::min(seen.left, x), std::min(seen.top, y), std::max(seen.right, x + 1),
                        std::max(seen.bottom, y + 1)};
    EXPECT_EQ(seen, Rect::at(stall.screen() - Point{25, 20}, {50, 20}));
}

TEST_F(DrawObjectsTest, NamesAndEmblemsAreDrawnWithTheirCharacters) {
    Load();
    Enter(1, {3, 5});
    Enter(2, {3, 4});
    char_type& leaving = Enter(3, {3, 3});
    Order();
    // The list was built before and still has an entry for 3. Painting must pass over it, so 3
    // doesn't appear in the result.
    world.characters.reset_char(leaving);

    CharacterPlaces places;
    std::string drawn;
    const auto add = [&](CharacterPlace place, char what) {
        // The callback runs after add has returned, so place and what are copied; the rest
        // outlives the painting and is captured by reference.
        return places.Add(place, [&, place, what](const RenderTarget&, const DrawObject& who) {
            drawn += Sprintf("%c%d ", what, who.character->id());
            EXPECT_TRUE(place == CharacterPlace::Name || list[world.view.drawing].character == who.character);
        });
    };
    const Hook hooks[] = {add(CharacterPlace::Name, 'N'), add(CharacterPlace::Emblem, 'E'),
                          add(CharacterPlace::Cards, 'C')};
    PixelBuffer picture{FullScreen.size(), PixelDepth::Rgb565};
    const RenderTarget view{picture, GameView};
    DrawSortObject(view, list, world, places);
    DrawOverheads(view, list, places);
    // Cards come before emblems although they were added last: the place decides, not the order of
    // adding. Names follow in a pass of their own, so no character covers them.
    EXPECT_EQ(drawn, "C2 E2 C1 E1 N2 N1 ");
}

} // namespace
