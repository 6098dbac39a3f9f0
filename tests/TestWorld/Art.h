#pragma once
// Everything that the test world shows, drawn by code: the same pictures in each run.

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

// One movement: its frames for each stored direction, and the order in which they are shown.
struct Motion {
    int directions = 8; // 0 looks away from the viewer, the others follow clockwise
    int frames = 1;     // for each direction
    std::vector<std::uint8_t> sequence;
    std::vector<Picture> pictures; // direction by direction

    const Picture& picture(int direction, int frame) const {
        return pictures[static_cast<std::size_t>(direction * frames + frame)];
    }
};

// A person, an animal or a thing. Its pictures hang on the point where it touches the ground.
struct Figure {
    Rect body; // where a click hits it
    std::vector<Motion> motions;
};

// The order of the motions in a figure. Players know all of them, who fights the first five, others two.
enum Action { Stand, Run, Attack, Hit, Die, Jog, Walk, Sit, Work, ActionCount };

// Heroes: four callings, men and women.
Figure DrawHero(int calling, bool woman);
Figure DrawFestiveHero(bool woman); // in a costume that is sold

// Everybody else: first the people of the village, then what lives outside of it.
// clang-format off
enum class Dweller {
    Villager, Villageress, Elder, Merchant, Guard, Smith, Herbalist, Monk, Lady, Child, Bandit, BanditChief,
    Walker, Wolf, Boar, Bear, Tiger, Snake, Ape, YoungApe, FireApe, Slime, Toad, Spider, Ghost,
    Rock, Trunk, Herb, Fungus, Flower // these only stand there
};
// clang-format on
Figure DrawDweller(Dweller dweller);
Figure DrawAttacks(Dweller beast); // each way to attack as a motion

// What stands on the map, hung on the middle of its foot.
enum class Plant { Pine, Oak, Maple, Blossom, Willow, Bamboo, Bush, Flowers, Reeds };
Picture DrawPlant(Plant plant);
// clang-format off
enum class Building {
    House, Cottage, Hall, Gate, Wall, Well, Lantern, Bridge, Stall, Fence, Crates, Rocks, Signpost, Dummy,
    Footbridge, Railing // which stands in front of it
};
// clang-format on
Picture DrawBuilding(Building building);
Figure DrawPortal();

// The ground of a map, cut into the 30 x 30 tiles that its cells refer to. Terrains meet along soft borders,
// and no tile is there twice.
enum class Terrain : std::uint8_t { Grass, Earth, Paving, Water, Snow };
struct Ground {
    struct Cell {
        std::uint8_t set = 0;
        std::uint8_t tile = 0;
    };
    Size size; // in cells
    std::vector<Cell> cells;
    std::vector<std::vector<Picture>> sets; // 256 tiles at most
};
// Asks for the terrain at each corner of each cell.
Ground DrawGround(Size cells, const std::function<Terrain(int column, int row)>& terrain);

// What people carry.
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
Picture DrawItemPortrait(const Item& item, int size = 107); // on silk

// Windows. Any size will do; a window's rim is 7 pixels wide.
Picture DrawWindow(Size size);
Picture DrawPanel(Size size); // a darker field inside a window: lists, edit boxes
Picture DrawPaper(Size size); // letters, notices, quests: dark texts
Picture DrawTitleBar(Size size);
Picture DrawSlot(Size size); // holds an item
// A window with hollows for what lies in it: items, numbers, words.
Picture DrawBoard(Size size, const std::vector<Rect>& hollows);
Picture DrawTrack(Size size); // of a scroll bar, or of a gauge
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

// Golden letters for what a button says; none without a Chinese font.
class Lettering {
public:
    Lettering();
    ~Lettering();
    Picture draw(std::u32string_view text, int height);

private:
    std::unique_ptr<FontFace> m_face;
};

// The same for what is painted on boards: how much of a spot is covered by the text, which fills the board
// from (0, 0), its left upper corner, to (1, 1).
std::function<float(float, float)> Inscription(std::u32string_view text);

enum class Mark { Person, Key };
Picture DrawMark(Mark mark, int size);
Picture DrawLamp(int size, Vec colour);
Picture DrawGlow(Size size);    // round what is chosen or ready
ButtonFaces DrawTab(Size size); // pressed: its page is open
ButtonFaces DrawRow(Size size); // of a list
ButtonFaces DrawCheckBox(int size, bool checked, bool round = false);

// The bar below the world, 800 x 141, and what fills its gauges.
Picture DrawMainBar();
Picture DrawVial(Size size, Vec colour);
Picture DrawFace(int calling, bool woman, Size size);
Picture DrawFace(Dweller dweller, Size size);
Picture DrawSkill(int number, int size);

// What floats over the world.
enum class Pointer { Arrow, Ground, Person, Busy, Follow, Attack, Take, Use, Talk, Never, Directions };
std::vector<Picture> DrawPointer(Pointer pointer);
Picture DrawSign(std::string_view digits, int height, Vec colour);
enum class Light { Dot, Full, Blob, Fog, Rain, Sparkle, Snow, Ring }; // white, to be tinted
Picture DrawLight(Light light);
Picture DrawFlag(Vec colour);

// The first screens, 800 x 600.
enum class Backdrop { Silk, Night, Gate, Morning, Hall };
Picture DrawBackdrop(Backdrop backdrop);
Picture DrawEmblem(int size); // the game's sign
Picture DrawPortrait(int calling, bool woman, Size size = {200, 400});

} // namespace Art
