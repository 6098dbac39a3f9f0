#pragma once
// All pictures of the test world. They are drawn by code and are the same in each run.

#include "TestWorld/ArtMaths.h"
#include "TestWorld/ArtPicture.h"

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

class FontFace;

namespace Art {

// One motion: its frames for each stored direction, and the order in which they are shown.
struct Motion {
    int directions = 8; // 0 faces away from the viewer, the others follow clockwise
    int frames = 1;     // in each direction
    std::vector<std::uint8_t> sequence;
    std::vector<Picture> pictures; // all frames of the first direction, then of the next

    const Picture& picture(int direction, int frame) const {
        return pictures[static_cast<std::size_t>(direction * frames + frame)];
    }
};

// A person, an animal or an object. The origin of its pictures is the point where it touches the ground.
struct Figure {
    Rect body; // the area that a click hits
    std::vector<Motion> motions;
};

// The order of a figure's motions. Players have all of them, fighters the first five, and others two.
enum Action { Stand, Run, Attack, Hit, Die, Jog, Walk, Sit, Work, ActionCount };

// Heroes: four classes, men and women.
Figure DrawHero(int calling, bool woman);
Figure DrawFestiveHero(bool woman); // in a costume for members

// Other characters: first people of the village, then creatures outside of it.
// clang-format off
enum class Dweller {
    Villager, Villageress, Elder, Merchant, Guard, Smith, Herbalist, Monk, Lady, Child, Bandit, BanditChief,
    Walker, Wolf, Boar, Bear, Tiger, Snake, Ape, YoungApe, FireApe, Slime, Toad, Spider, Ghost,
    Rock, Trunk, Herb, Fungus, Flower, HolyTree // these can't move
};
// clang-format on
Figure DrawDweller(Dweller dweller, int trade = 0); // each trade has a robe of its own colour
Figure DrawAttacks(Dweller beast);                  // has a motion for each attack

// Map objects. Their origin is the middle of their base.
enum class Plant { Pine, Oak, Maple, Blossom, Willow, Bamboo, Bush, Flowers, Reeds };
Picture DrawPlant(Plant plant);
// clang-format off
enum class Building {
    House, Cottage, Hall, Gate, Wall, Well, Lantern, Bridge, Stall, Fence, Crates, Rocks, Signpost, Dummy,
    Footbridge, Railing, // the railing is in front of the bridge
    Banner
};
// clang-format on
Picture DrawBuilding(Building building);
Figure DrawPortal();

// The ground of a map, cut into the 30 x 30 tiles to which its cells refer. Terrains blend into each other,
// and no tile is stored twice.
enum class Terrain : std::uint8_t { Grass, Earth, Paving, Water, Snow };
struct Ground {
    struct Cell {
        std::uint8_t set = 0;
        std::uint8_t tile = 0;
    };
    Size size; // in cells
    std::vector<Cell> cells;
    std::vector<std::vector<Picture>> sets; // at most 256 tiles each
};
// `terrain` is called for each corner of each cell.
Ground DrawGround(Size cells, const std::function<Terrain(int column, int row)>& terrain);

// Items.
// clang-format off
enum class ItemShape {
    Sword, Sabre, Spear, Fists, Cap, Helmet, Robe, Armour, Gloves, Boots, Belt, Cape, Ring, Necklace,
    Pendant, Pills, Gourd, Powder, Charm, Bun, Chicken, Tea, Pelt, Fang, Meat, Drop, Paw, Leaf, Ore, Gem,
    Mushroom, Token, Heart, Rod, Hoe, Pouch, Coins, Book
};
// clang-format on
struct Item {
    ItemShape shape;
    std::uint32_t colour;
    std::uint32_t trim;
};
Picture DrawItem(const Item& item, int size = 36);
Picture DrawItemPortrait(const Item& item, int size = 107); // on a silk background

// Parts of windows, in any size. A window's frame is 7 pixels wide.
Picture DrawWindow(Size size);
Picture DrawPanel(Size size); // a darker area inside a window, for lists and edit boxes
Picture DrawPaper(Size size); // for letters, notices and quests, with dark text
Picture DrawTitleBar(Size size);
Picture DrawSlot(Size size); // can hold an item
// A window with recessed areas for items, numbers and texts.
Picture DrawBoard(Size size, const std::vector<Rect>& hollows);
Picture DrawTrack(Size size); // of a scroll bar or a gauge
Picture DrawGauge(Size size, Vec colour);

using ButtonFaces = std::array<Picture, 4>; // normal, under the pointer, pressed, disabled
// clang-format off
enum class Sign {
    None, Up, Down, Left, Right, Close, Check, Plus, Minus, Grip, Gear, Talk, Letter, People, Banner, Gate,
    Map
};
// clang-format on
ButtonFaces DrawButton(Size size, Sign sign = Sign::None);
ButtonFaces DrawButton(Size size, const Picture& icon);

// Golden texts for buttons. Without a Chinese font they are empty.
class Lettering {
public:
    Lettering();
    ~Lettering();
    Picture draw(std::u32string_view text, int height);

private:
    std::unique_ptr<FontFace> m_face;
};

// A text that is painted on a board. The function returns how much of a point is covered. The text fills the
// board from the upper left corner (0, 0) to (1, 1).
std::function<float(float, float)> Inscription(std::u32string_view text);

enum class Mark { Person, Key };
Picture DrawMark(Mark mark, int size);
Picture DrawLamp(int size, Vec colour);
Picture DrawGlow(Size size);    // around the chosen item, or one that is ready
Picture DrawHalo();             // looks out from behind a blinking button of any size
ButtonFaces DrawTab(Size size); // in the state "pressed" its page is open
ButtonFaces DrawRow(Size size); // a row in a list
ButtonFaces DrawCheckBox(int size, bool checked, bool round = false);

// The main bar below the world, 800 x 141, and the pictures that fill its gauges.
Picture DrawMainBar();
Picture DrawVial(Size size, Vec colour);
Picture DrawFace(int calling, bool woman, Size size);
Picture DrawFace(Dweller dweller, Size size);
Picture DrawSkill(int number, int size);

// Small pictures over the world.
enum class Pointer { Arrow, Lit, Ground, Person, Busy, Follow, Attack, Take, Use, Talk, Never, Directions };
std::vector<Picture> DrawPointer(Pointer pointer);
Picture DrawSign(std::string_view digits, int height, Vec colour);
enum class Light { Dot, Full, Blob, Fog, Rain, Sparkle, Snow, Ring }; // white, so that they can be tinted
Picture DrawLight(Light light);
Picture DrawFlag(Vec colour);

// The screens before the game, 800 x 600.
enum class Backdrop { Silk, Night, Gate, Morning, Hall };
Picture DrawBackdrop(Backdrop backdrop);
Picture DrawEmblem(int size); // the game's logo
Picture DrawPortrait(int calling, bool woman, Size size = {200, 400});
Picture DrawFestivePortrait(bool woman, Size size);

} // namespace Art
