#include "Support/At.h"
#include "TestWorld/ArtCanvas.h"
#include "TestWorld/ArtEffects.h"
#include "TestWorld/WriteFair.h"
#include "TestWorld/WriteHero.h"
#include "TestWorld/WriteImages.h"
#include "TestWorld/WritePictures.h"
#include "TestWorld/WritePointShop.h"
#include "TestWorld/WriteSlotMachine.h"
#include "TestWorld/WriteUnions.h"
#include "TestWorld/WriteWorkshop.h"

#include <array>
#include <string>
#include <utility>

namespace {

using Art::DrawButton;
using Art::DrawLight;
using Art::DrawWindow;
using Art::Light;
using Art::Pointer;
using Art::Rgb;
using Art::Sign;

// In the order of the game's cursor numbers.
ByteWriter Cursors() {
    struct Row {
        Pointer pointer;
        Point tip;
        int delay;
    };
    // clang-format off
    constexpr Row rows[] = {
        {Pointer::Arrow,      {2, 2},   160}, // 0 follows the mouse
        {Pointer::Lit,        {2, 2},   160}, // 1 over a character
        {Pointer::Busy,       {28, 15}, 60},
        {Pointer::Ground,     {28, 15}, 50},  // 3 walk to this place
        {Pointer::Attack,     {18, 18}, 60},  // 4 attack
        {Pointer::Take,       {17, 17}, 60},  // 5 an item
        {Pointer::Talk,       {17, 28}, 90},  // 6 talk to a person
        {Pointer::Person,     {28, 15}, 50},  // 7 another player
        {Pointer::Directions, {75, 45}, 40},  // 8 around the hero's feet
        {Pointer::Never,      {16, 16}, 70},  // 9 dead or out of reach
        {Pointer::Use,        {17, 17}, 60},  // 10 use an object
        {Pointer::Follow,     {28, 15}, 50},  // 11 while the hero follows the mouse
    };
    // clang-format on
    std::vector<Cursor> cursors;
    for (const auto& row : rows) {
        Cursor cursor{
            .tip = row.tip, .delay = row.delay, .sequence = {}, .frames = Art::DrawPointer(row.pointer)};
        for (std::size_t i = 0; i < cursor.frames.size(); ++i)
            cursor.sequence.push_back(static_cast<std::uint8_t>(i));
        cursors.push_back(std::move(cursor));
    }
    return CursorFile(cursors);
}

// Four frames of the fire on the anvil.
Art::Picture ForgeFire(int moment) {
    constexpr Size size{30, 80};
    Art::Picture fire{
        size, {}, std::vector<std::uint32_t>(static_cast<std::size_t>(size.width * size.height))};
    for (int y = 0; y < size.height; ++y)
        for (int x = 0; x < size.width; ++x) {
            // 0 at the top of the flame.
            const float height = static_cast<float>(y) / static_cast<float>(size.height);
            const float sway = 4 * (1 - height) * std::sin(9 * height + 1.6f * static_cast<float>(moment));
            const float away = std::abs(static_cast<float>(x) - 15 - sway) / (14 * std::sqrt(height) + 0.1f);
            const float heat = std::clamp(1 - away, 0.f, 1.f);
            const auto part = [heat](float from, float to) {
                return static_cast<std::uint32_t>(from + (to - from) * heat);
            };
            At(fire.pixels, y * size.width + x) =
                part(0, 255) << 24 | 0xFF0000u | part(70, 235) << 8 | part(10, 140);
        }
    return fire;
}

// The smoke after a failure, which spreads and rises.
Art::Picture ForgeSmoke(int moment) {
    constexpr Size size{84, 84};
    Art::Picture smoke{
        size, {}, std::vector<std::uint32_t>(static_cast<std::size_t>(size.width * size.height))};
    const float time = static_cast<float>(moment + 1) / 10, radius = 16 + 26 * std::sqrt(time);
    for (int y = 0; y < size.height; ++y)
        for (int x = 0; x < size.width; ++x) {
            const float across = static_cast<float>(x) - 42, up = static_cast<float>(y) - 46 + 8 * time;
            const float curl =
                Art::Clouds(static_cast<float>(x) / 24, static_cast<float>(y) / 24 + 3 * time, 2, 5);
            const float away = std::hypot(across, up) / radius;
            const float dense =
                std::clamp((1 - away) * 2, 0.f, 1.f) * std::clamp(2.4f * curl - 0.3f, 0.f, 1.f);
            const auto grey = static_cast<std::uint32_t>(70 + 110 * curl);
            const auto seen = static_cast<std::uint32_t>(250 * dense * std::min(1.f, 1.9f * (1.05f - time)));
            At(smoke.pixels, y * size.width + x) = seen << 24 | grey << 16 | grey << 8 | grey;
        }
    return smoke;
}

// A petal that turns: a third picture shows it from the side.
Art::Picture Petal(Art::Vec colour, float across) {
    Art::Canvas petal{{32, 32}};
    petal.fill([across](float x, float y) { return std::hypot((x - 16) / across, (y - 16) / 14) - 1; },
               colour);
    petal.fill([across](float x, float y) { return std::hypot((x - 13) / across, (y - 12) / 8) - 0.7f; },
               colour * 0.5f + Art::Vec{0.5f, 0.5f, 0.5f});
    return petal.picture();
}

// The textures for quads, by number. Most are white and are tinted when they are drawn.
ByteWriter Textures() {
    constexpr int count = 160;
    std::vector<Image> images(count, {DrawLight(Light::Dot)});
    auto set = [&](int number, Art::Picture picture) { At(images, number) = {std::move(picture)}; };
    set(6, DrawLight(Light::Full));
    set(7, DrawLight(Light::Full));
    set(8, OnBlack(DrawLight(Light::Blob)));
    set(9, DrawLight(Light::Fog));
    set(10, DrawLight(Light::Rain));
    set(11, DrawLight(Light::Rain));
    set(12, OnBlack(DrawLight(Light::Sparkle)));
    set(13, Art::DrawSign("MISS", 22, {1, 1, 1}));
    for (int i = 14; i < 17; ++i) set(i, OnBlack(DrawLight(Light::Sparkle)));
    for (int i = 0; i <= 10; ++i) { // the digits of damage numbers in two sizes, and the signs before them
        std::string sign{static_cast<char>('0' + i)};
        set(17 + i, Art::DrawSign(sign, 24, {1, 1, 1}));
        set(28 + i, Art::DrawSign(sign, 18, {1, 1, 1}));
    }
    set(43, DrawLight(Light::Snow));
    for (int i = 0; i < 3; ++i) {
        const float across = At(std::array{9.f, 6.f, 2.5f}, i);
        set(40 + i, Petal(Rgb(0xF7B9C8), across));
        set(44 + i, Petal(Rgb(0xF0C24A), across));
    }
    for (int i = 47; i < 51; ++i) set(i, Art::DrawFlag(i % 2 == 0 ? Rgb(0xD0352B) : Rgb(0xF0B03A)));
    set(55, Art::DrawTrack({106, 13})); // a boss's small gauge, and its bar: the emptier, the redder
    for (int i = 57; const int colour : {0x58C050, 0xC8C040, 0xE08030, 0xD03020})
        set(i++, Art::DrawGauge({100, 7}, Rgb(colour)));
    set(61, Art::DrawTrack({96, 6})); // the health of the hero's target
    set(62, Art::DrawGauge({96, 5}, Rgb(0xC8321E)));
    for (int i = 89; i < 98; ++i) { // sparkling equipment
        constexpr Art::Vec colours[] = {Rgb(0xFFD070), Rgb(0x80C0FF), Rgb(0xA0FF90), Rgb(0xFF90C0),
                                        Rgb(0xC0A0FF)};
        set(i, OnBlack(Art::DrawFlash(Art::Flash::Stars, colours[i % 5], 0.5f, {32, 32})));
    }
    for (int i : {3, 124}) set(i, OnBlack(DrawLight(Light::Sparkle)));
    set(4, DrawLight(Light::Full));
    Art::Canvas place{{100, 100}}; // a mark on the map, drawn at a tenth of its size
    place.fill(Art::Disc(50, 50, 48), Rgb(0x503000));
    place.fill(Art::Disc(50, 50, 34), Rgb(0xFFC83C));
    set(60, place.picture());
    Art::Canvas foe{{100, 100}}; // the mark of a character that was seen there
    foe.fill(Art::Disc(50, 50, 48), Rgb(0x401010));
    foe.fill(Art::Disc(50, 50, 34), Rgb(0xF04030));
    set(58, foe.picture());
    set(99, Art::DrawHalo());
    set(102, DrawLight(Light::Ring));
    set(108, Art::DrawFlag(Rgb(0x3F7FC4)));
    for (int i = 0; i < 4; ++i) set(116 + i, ForgeFire(i));
    for (int i = 120; i < 130; ++i) set(i, ForgeSmoke(i - 120));
    return ImageList(images);
}

// The pictures of particles.
ByteWriter Particles() {
    std::vector<Image> images;
    for (auto light : {Light::Sparkle, Light::Blob, Light::Ring, Light::Snow})
        images.push_back({OnBlack(DrawLight(light))});
    return ImageList(images);
}

// The screen while entering the world: the background, then the progress bar.
ByteWriter WorldEntry() {
    const ImageGroup background{{Art::DrawBackdrop(Art::Backdrop::Gate), Stored::Blended}};
    const ImageGroup bar{{Art::DrawTrack({632, 18}), Stored::Blended},
                         {Art::DrawGauge({620, 10}, Rgb(0xC9A24A)), Stored::Blended}};
    return InterfaceImages(std::array{background, bar});
}

ImageGroup Faces(const Art::ButtonFaces& faces) {
    ImageGroup group;
    for (const auto& face : faces) group.push_back({face});
    return group;
}

// Frames for questions and messages. The second one is the most common.
ByteWriter CommonFrames() {
    ImageGroup frames;
    for (Size size :
         {Size{229, 110}, Size{229, 134}, Size{286, 160}, Size{320, 200}, Size{380, 260}, Size{440, 320}})
        frames.push_back({DrawWindow(size), Stored::Packed});
    return GroupedImages(std::array{frames});
}

ByteWriter CommonButtons() {
    std::vector<ImageGroup> groups(16, Faces(DrawButton({56, 22})));
    groups[1] = Faces(Art::DrawTab({70, 24}));
    groups[2] = Faces(DrawButton({16, 16}, Sign::Up));
    groups[3] = Faces(DrawButton({16, 16}, Sign::Down));
    groups[4] = Faces(DrawButton({14, 28}, Sign::Grip));
    groups[5] = Faces(DrawButton({18, 18}, Sign::Close));
    groups[6] = Faces(DrawButton({16, 16}, Sign::Left));
    groups[7] = Faces(DrawButton({16, 16}, Sign::Right));
    groups[8] = Faces(Art::DrawCheckBox(14, true));
    groups[9] = Faces(DrawButton({102, 34})); // buttons for answers, of which two fit into a frame
    groups[10] = Faces(DrawButton({86, 24}));
    groups[11] = Faces(DrawButton({16, 16}, Sign::Plus));
    groups[12] = Faces(DrawButton({16, 16}, Sign::Minus));
    groups[14] = Faces(DrawButton({80, 20}));
    return GroupedImages(groups);
}

// The window with an item's description: the picture on the left, the text on the right.
Image ItemDetailFrame() {
    Art::Canvas canvas{{330, 160}};
    canvas.draw(DrawWindow({330, 160}), {});
    canvas.draw(Art::DrawPanel({107, 107}), {5, 26});
    canvas.draw(Art::DrawPanel({194, 144}), {116, 8});
    return {canvas.picture(), Stored::Blended};
}

// The window with another player's equipment, below the portrait and some texts.
Image OthersFrame() {
    constexpr Point slots[] = {{66, 134},  {28, 172},  {66, 172}, {104, 172}, {28, 210},
                               {66, 210},  {104, 210}, {66, 248}, {164, 172}, {164, 210},
                               {164, 134}, {104, 134}, {28, 134}};
    Art::Canvas canvas{{230, 333}};
    Art::Lettering letters;
    canvas.draw(DrawWindow({230, 333}), {});
    canvas.draw(Art::DrawPanel({71, 70}), {13, 18});
    canvas.draw(Art::DrawPanel({128, 58}), {92, 24});
    for (const Point at : slots) canvas.draw(Art::DrawSlot({38, 38}), at);
    const std::pair<std::u32string_view, Point> labels[] = {
        {U"等级", {22, 91}}, {U"名望", {22, 107}}, {U"胜", {130, 91}}, {U"负", {130, 107}}};
    for (const auto& [label, at] : labels) canvas.draw(letters.draw(label, 11), at);
    return {canvas.picture(), Stored::Blended};
}

// Slots of 35 x 35 pixels, 38 pixels apart, with their frames.
std::vector<Rect> SlotsAt(std::initializer_list<Point> places, Size grid = {1, 1}) {
    std::vector<Rect> slots;
    for (const Point at : places)
        for (int row = 0; row < grid.height; ++row)
            for (int column = 0; column < grid.width; ++column)
                slots.push_back(Rect::at(at + Point{38 * column - 1, 38 * row - 1}, {37, 37}));
    return slots;
}

// The windows for items: the inventory with its keys, a bag, jewels, and the buttons for sorting.
ImageGroup ItemPanels() {
    ImageGroup panels(9, {Art::DrawPanel({30, 30}), Stored::Blended});
    const auto set = [&](std::size_t number, Art::Picture picture) {
        panels[number].picture = std::move(picture);
    };

    auto inventory = SlotsAt({{50, 12},
                              {12, 50},
                              {50, 50},
                              {88, 50},
                              {12, 88},
                              {50, 88},
                              {88, 88},
                              {50, 126},
                              {183, 69},
                              {183, 107},
                              {183, 31},
                              {136, 50},
                              {136, 88},
                              {136, 12},
                              {88, 12},
                              {12, 12}});
    for (const Rect& slot : SlotsAt({{10, 185}}, {5, 6})) inventory.push_back(slot);
    inventory.push_back({46, 431, 148, 451});
    set(0, Art::DrawBoard({230, 460}, inventory));
    Art::Lettering letters;
    for (std::size_t key = 0; key < 3; ++key)
        set(2 + key, letters.draw(std::u32string{U'F', U'5' + char32_t(key)}, 11));
    set(5, Art::DrawBoard({212, 100}, SlotsAt({{13, 13}}, {5, 2})));
    set(6, Art::DrawBoard({230, 169}, SlotsAt({{11, 34},
                                               {11, 77},
                                               {187, 34},
                                               {187, 77},
                                               {11, 120},
                                               {99, 34},
                                               {99, 77},
                                               {187, 120},
                                               {143, 54},
                                               {143, 97}})));
    set(7, DrawWindow({88, 89}));
    return panels;
}

// The menu behind the gear, and the settings with their labels.
ImageGroup OptionPanels() {
    constexpr Size size{230, 321};
    Art::Canvas canvas{size};
    Art::Lettering letters;
    std::vector<Rect> boxes;
    // The client itself draws the last two of the right column.
    for (const auto& [x, rows] : {std::pair{87, 7}, {193, 5}})
        for (int row = 0; row < rows; ++row) boxes.push_back(Rect::at({x + 2, 129 + 19 * row}, {14, 14}));
    canvas.draw(Art::DrawBoard(size, boxes), {});
    for (const int y : {43, 73}) canvas.draw(Art::DrawTrack({92, 9}), {94, y});
    const auto column = [&](int x, int y, int step, std::initializer_list<std::u32string_view> names) {
        for (const auto name : names) canvas.draw(letters.draw(name, 12), {x, std::exchange(y, y + step)});
    };
    column(91, 11, 0, {U"游戏设置"});
    column(18, 40, 30, {U"音乐", U"音效"});
    column(18, 129, 19, {U"音乐开", U"音效开", U"交易", U"组队", U"比武", U"招呼", U"帮助"});
    column(126, 129, 19, {U"附近聊天", U"门派聊天", U"聊天室", U"密语", U"看装备"});
    return {{DrawWindow({130, 137}), Stored::Blended}, {canvas.picture(), Stored::Blended}};
}

// The boxes that ask for an amount, a price or a text.
ImageGroup CountBoxes() {
    Art::Lettering letters;
    const auto box = [&](std::vector<Rect> fields, std::vector<std::pair<std::u32string_view, int>> labels) {
        Art::Canvas canvas{{201, 110}};
        canvas.draw(Art::DrawBoard({201, 110}, fields), {});
        for (const auto& [says, y] : labels) canvas.draw(letters.draw(says, 14), {40, y});
        return Image{canvas.picture(), Stored::Blended};
    };
    constexpr Rect upper{98, 30, 190, 52}, lower{98, 54, 170, 76};
    return {box({lower}, {{U"数量", 57}}), box({upper, lower}, {{U"价钱", 33}, {U"数量", 57}}),
            box({{32, 27, 170, 67}}, {})};
}

// The window of a trade: the partner's offer above, the hero's below. A lamp shows who has agreed.
ImageGroup TradeTable() {
    constexpr Size size{208, 252};
    std::vector<Rect> hollows{{126, 5, 200, 23}, {126, 227, 200, 245}};
    for (const int top : {28, 148})
        for (int slot = 0; slot < 10; ++slot)
            hollows.push_back(Rect::at({8 + 38 * (slot % 5), top + 36 * (slot / 5)}, {37, 35}));
    return {{DrawWindow({229, 134}), Stored::Blended},
            {Art::DrawBoard(size, hollows), Stored::Blended},
            {Art::DrawGauge({26, 10}, Rgb(0x4FA6B8)), Stored::Blended},
            {Art::DrawGauge({26, 10}, Rgb(0xD9A63C)), Stored::Blended}};
}

// The backgrounds of the older windows, with 16 bits.
ByteWriter OldFrames() {
    auto frame = [](Size size) { return Image{DrawWindow(size), Stored::Blended}; };
    std::vector<ImageGroup> groups(40, {{Art::DrawSlot({14, 14}), Stored::Blended}}); // boxes of settings
    std::fill_n(groups.begin(), 22, ImageGroup{frame({229, 460})});
    groups[21] = {{Art::DrawPanel({109, 110}), Stored::Blended}}; // the window about a hunt
    groups[0] = {DrawInfoPanel(1), DrawInfoPanel(2)};
    groups[19].resize(52, {Art::DrawPanel({8, 8}), Stored::Blended});
    groups[19][46] = DrawInfoPanel(3);
    groups[19][48] = DrawInfoPanel(4);
    for (std::size_t army = 0;
         const std::uint32_t colour : {0x3A78E0u, 0xE0402Au}) // shown over characters who fight in a war
        groups[19][50 + army++] = {Art::DrawLamp(12, Rgb(colour)), Stored::Blended};
    AddHouseBoards(groups[19]);
    // The window for travelling.
    groups[12] = {{BoardWithCross({286, 460}, {{38, 111, 226, 386}}), Stored::Blended}};
    groups[2].clear(); // portraits of heroes, large ones and those for the main bar
    AddPointShopBoards(groups[19]);
    AddFairBoards(groups[19]);
    for (Size size : {Size{67, 66}, Size{38, 50}})
        for (bool woman : {false, true})
            for (int calling = 0; calling < 4; ++calling)
                groups[2].push_back({Art::DrawFace(calling, woman, size), Stored::Blended});
    groups[3] = ItemPanels();
    groups[5] = {frame({236, 142}), frame({486, 287})}; // the exit menu, and the box of death
    groups[13] = CastleBoards();
    groups[1] = UnionBoards();
    groups[1].resize(18, frame({229, 460}));
    groups[1][17] = {Art::DrawPanel({27, 53}), Stored::Blended}; // behind the status window's tabs
    groups[20] = SlotMachinePictures();
    groups[6] = TradeTable();
    groups[9] = OptionPanels();
    groups[10] = CountBoxes();
    groups[7].clear(); // icons before chat lines
    for (int kind = 0; kind < 13; ++kind)
        groups[7].push_back({Art::DrawGauge({8, 8}, Rgb(kind == 7   ? 0xB050B0
                                                        : kind == 4 ? 0x40A050
                                                                    : 0x4070C0)),
                             Stored::Blended});
    groups[14] = {{Art::DrawPanel({100, 20}), Stored::Blended}, frame({229, 134})};
    groups[3][1] = ItemDetailFrame();
    groups[3][8] = {Art::DrawItem({Art::ItemShape::Gem, 0x5FC09A, 0}, 28), Stored::Blended};
    groups[4] = {OthersFrame()};
    AddWorkshopBoards(groups);
    return InterfaceImages(groups);
}

// A gauge's frame, and the picture that fills it.
ByteWriter Gauge() {
    return GroupedImages(std::array{ImageGroup{{DrawWindow({250, 56}), Stored::Packed},
                                               {Art::DrawGauge({198, 12}, Rgb(0xB5402E)), Stored::Packed}}});
}

ByteWriter Countdown() {
    return InterfaceImages(std::array{ImageGroup{{Art::DrawPanel({98, 60}), Stored::Blended}}});
}

// The portraits of those who speak or sell, by their numbers, which begin behind the other pictures.
ByteWriter Speakers() {
    constexpr int count = 240;
    constexpr std::size_t frame = 15, firstHero = frame + 1, storage = 74, slotMachine = 138;
    constexpr int dwellers = static_cast<int>(Art::Dweller::Ghost) + 1;
    constexpr Size size{67, 73};
    ImageGroup images;
    for (int i = 0; i < dwellers; ++i)
        images.push_back({Art::DrawFace(static_cast<Art::Dweller>(i), size), Stored::Block});
    for (std::size_t i = 0; images.size() < count; ++i) images.push_back(images[i]);
    using enum Art::Dweller;
    // clang-format off
    constexpr std::pair<std::size_t, Art::Dweller> known[] = {
        {9, Villager}, {10, Monk}, {11, Herbalist}, {13, Smith}, {18, Guard}, {21, Herbalist}, {28, Elder},
        {44, Guard},   {71, Lady},  {83, Merchant}};
    // clang-format on
    const ImageGroup people = images;
    const auto is = [&](std::size_t number, Art::Dweller who) { images[number] = At(people, who); };
    for (const auto& [portrait, who] : known) is(frame + portrait, who);
    is(storage, Merchant);
    is(slotMachine, Elder);
    images[frame] = {Art::DrawPanel({75, 81}), Stored::Block};
    for (std::size_t hero = 0; hero < 8; ++hero)
        images[firstHero + hero] = {Art::DrawFace(static_cast<int>(hero % 4), hero >= 4, size),
                                    Stored::Block};
    return ImageList(images);
}

ByteWriter Slots() { return ImageList(ImageGroup(8, {Art::DrawSlot({38, 38})})); }

} // namespace

std::vector<PictureFile> InterfaceFiles() {
    return {{"data\\ext\\cursor.dat", Cursors},
            {"data\\ext\\texture.dat", Textures},
            {"data\\ext\\particle_sprite.dat", Particles},
            {"data\\ext\\misc_03.dat", Slots},
            {"data\\ext\\item_rm.dat", WorkshopPictures},
            {"data\\ext\\gamein.dat", OldFrames},
            {"data\\quest\\quest.dat", Speakers},
            {"data\\inter\\new_loading_img.dat", WorldEntry},
            {"data\\inter\\CommonUIBack.dat", CommonFrames},
            {"data\\inter\\CommonUIBtn.dat", CommonButtons},
            {"data\\inter\\HPBarInterface.dat", Gauge},
            {"data\\inter\\TwoDigitBoxInterface.dat", Countdown}};
}
