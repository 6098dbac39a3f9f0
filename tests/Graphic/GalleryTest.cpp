// Draws everything in the test world onto one picture, for people to look at. The picture is saved beside the
// test programs.

#include "Data/SpriteSets.h"
#include "Graphic/Blocks.h"
#include "Graphic/DrawImage.h"
#include "Support/At.h"
#include "TestWorld/Png.h"
#include "TestWorld/Tables.h"
#include "TestWorld/TestFolder.h"
#include "TestWorld/WriteImages.h"
#include "TestWorld/WritePictures.h"

#include <gmock/gmock.h>

#include <array>
#include <cmath>

namespace {

constexpr Colour Backdrop = Argb(0xFF6E8A50);

// Holds the loaded world and the pages drawn so far. The order of the members matters: folder is
// built with log and errors, source with folder, and sets with source, so each must come after
// what it uses.
struct Gallery : testing::Test {
    static constexpr Size Page{800, 600};
    static constexpr int Columns = 4;

    RecordedLog log;
    RecordedErrors errors;
    DataFolder folder{DrawnWorld(), 0, log, errors};
    ImageSource source{folder, PixelDepth::Rgb888};
    SpriteSets sets{source, CostumeMark};
    TestFolder drawings;
    std::vector<PixelBuffer> pages;

    RenderTarget newPage() {
        // Adding a page may move the earlier ones in the vector. Methods that continue on a page
        // therefore make a new target from pages.back().
        auto& page = pages.emplace_back(Page, PixelDepth::Rgb888);
        RenderTarget target{page};
        fill_rect(target, page.bounds(), Backdrop);
        return target;
    }
    // Drawings that belong to no file are written to a temporary one.
    ImgProcess Load(const ImageGroup& images) {
        // Each call replaces the same file, so the drawing is loaded at once. It goes through the
        // same loader and pixel depth as the world's own files.
        drawings.Write("drawings", GroupedImages({&images, 1}));
        return load_imgdata({drawings.folder, source.depth}, "drawings")->Getimgdata(0);
    }
    ImgRecord Load(Art::Picture picture, Stored stored) {
        return Load({{std::move(picture), stored}}).Getdata(0);
    }
    void Stand(const RenderTarget& target, Point at, SpriteSets::Set set, int action, int view,
               int frame = 0) {
        // A missing set fails the test but ends just this call, so the rest of the page is still
        // drawn.
        ASSERT_TRUE(set);
        DrawImgRecord(target, at, At(set->actions, action).Frame(view, frame));
    }

    void Village();
    void MainBar(const RenderTarget& target);
    void Heroes();
    void Dwellers();
    void Objects(const RenderTarget& target);
    void Items();
    void Interface();
    void Screens();
};

void Gallery::Village() {
    auto target = newPage();
    auto terrain = [](int column, int row) {
        // The first match wins. Water is an ellipse around column 23, row 16, about 5.8 columns
        // and 3.6 rows to each side. Paving covers columns 7 to 14 and rows 8 to 11, and so
        // replaces the crossing of the two earth paths, which are three tiles wide.
        if (std::hypot((column - 23) / 1.6, row - 16) < 3.6) return Art::Terrain::Water;
        if (column > 6 && column < 15 && row > 7 && row < 12) return Art::Terrain::Paving;
        return std::abs(row - 11) < 2 || std::abs(column - 11) < 2 ? Art::Terrain::Earth
                                                                   : Art::Terrain::Grass;
    };
    // At 30 pixels a tile, 27 columns make 810 pixels, so the last column is cut off at the page's
    // right edge. The 20 rows fit exactly.
    auto ground = Art::DrawGround({27, 20}, terrain);
    // Keeps the order of ground.sets, because cell.set is used as an index into this list.
    std::vector<ImgProcess> tiles;
    for (const auto& set : ground.sets) {
        ImageGroup group;
        for (const auto& tile : set) group.push_back({tile, Stored::Block});
        tiles.push_back(Load(group));
    }
    for (int row = 0; row < 20; ++row)
        for (int column = 0; column < 27; ++column) {
            // The cells lie row by row: row 2, column 5 is number 59.
            auto cell = At(ground.cells, row * 27 + column);
            DrawImgRecord(target, {30 * column, 30 * row}, tiles[cell.set].Getdata(cell.tile));
        }
    auto plant = [&](Point at, Art::Plant kind) {
        DrawImgRecord(target, at, Load(Art::DrawPlant(kind), Stored::BlendedPlaced));
    };
    auto building = [&](Point at, Art::Building kind) {
        DrawImgRecord(target, at, Load(Art::DrawBuilding(kind), Stored::BlendedPlaced));
    };
    // Drawn roughly from the top of the page to the bottom, since a later picture covers an
    // earlier one where they overlap. The bar comes last and lies over the scene.
    plant({40, 170}, Art::Plant::Pine);
    plant({620, 150}, Art::Plant::Maple);
    building({330, 225}, Art::Building::House);
    plant({520, 240}, Art::Plant::Blossom);
    building({700, 250}, Art::Building::Stall);
    building({130, 285}, Art::Building::Well);
    building({480, 300}, Art::Building::Lantern);
    Stand(target, {390, 320}, sets.get_npc_image(10), Art::Stand, 4);
    Stand(target, {440, 330}, sets.get_npc_image(14), Art::Stand, 5);
    Stand(target, {700, 310}, sets.get_npc_image(267), Art::Stand, 5);
    Stand(target, {250, 350}, sets.get_hero_image(0), Art::Run, 2, 2);
    Stand(target, {340, 390}, sets.get_hero_image(5), Art::Attack, 3, 3);
    Stand(target, {400, 420}, sets.get_npc_image(201), Art::Attack, 7, 3);
    Stand(target, {470, 455}, sets.get_npc_image(21), Art::Run, 6, 2);
    plant({740, 430}, Art::Plant::Willow);
    plant({70, 470}, Art::Plant::Bamboo);
    building({200, 470}, Art::Building::Crates);
    building({560, 540}, Art::Building::Rocks);
    plant({280, 520}, Art::Plant::Flowers);
    plant({150, 580}, Art::Plant::Oak);
    plant({420, 580}, Art::Plant::Bush);
    MainBar(target);
}

void Gallery::MainBar(const RenderTarget& target) {
    auto bar = load_imgdata(source, "data\\Inter\\MainUI.dat");
    auto game = load_imgdata(source, "data\\ext\\btn_game.dat");
    auto more = load_imgdata(source, "data\\ext\\btn_game_ex2.dat");
    auto skills = load_imgdata(source, "data\\ext\\btn_game_ex4.dat");
    ASSERT_TRUE(bar && game && more && skills);
    // Leaves 141 lines for the bar at the bottom of the 600-line page. Positions given to put
    // count from here.
    constexpr Point corner{0, 459};
    auto put = [&](const CImageData& set, int number, Point at) {
        DrawImgRecord(target, corner + at, set.GetImgRecord(0, number));
    };
    put(*bar, 0, {0, 0});
    put(*bar, 1, {136, 11});
    put(*bar, 2, {628, 11});
    put(*bar, 3, {191, 125});
    put(*bar, 4, {4, 125});
    put(*bar, 11, {682, 125});
    DrawImgRecord(target, corner + Point{7, 15}, Load(Art::DrawFace(0, false, {38, 50}), Stored::Block));
    // The pictures of these buttons lie three apart, so 0, 3, 6 and 9 are shown.
    for (int i = 0; i < 4; ++i) put(*game, i * 3, {672 + 31 * i, 20});
    for (int i = 0; i < 3; ++i) {
        put(*game, 29 + i, {683 + 40 * i, 48});
        // Takes the odd numbers 1, 3 and 5.
        put(*skills, 2 * i + 1, {677 + 40 * i, 69});
        put(*game, 12 + 3 * i, {683 + 40 * i, 101});
    }
    constexpr int social[] = {12, 3, 0, 6, 9, 24};
    constexpr int rows[] = {14, 32, 49, 66, 83, 102};
    for (int i = 0; i < 6; ++i) put(*more, social[i], {178, rows[i]});
    put(*more, 22, {606, 102});
    for (int number : {21, 23, 25, 26}) {
        const auto& record = game->GetImgRecord(0, number);
        // These records carry their own place on the page, so corner isn't added.
        DrawImgRecord(target, record.offset, record);
    }
}

void Gallery::Heroes() {
    for (int hero = 0; hero < 8; ++hero) {
        if (hero % 3 == 0) newPage();
        RenderTarget target{pages.back()};
        auto set = sets.get_hero_image(hero);
        for (int i = 0; i < 9; ++i) { // first all directions, then all motions
            Point at{45 + 88 * i, 92 + 200 * (hero % 3)};
            // There are eight directions for nine columns, so the last column shows direction 0
            // again.
            Stand(target, at, set, Art::Stand, i % 8);
            // Attack and Die use later frames than the other motions, which show frame 1.
            Stand(target, at + Point{0, 100}, set, i, 3, i == Art::Attack ? 2 : i == Art::Die ? 5 : 1);
        }
    }
}

void Gallery::Dwellers() {
    for (int i = 0; const auto& dweller : AllInhabitants()) {
        // Twelve fit on a page, in two columns of six. Number 7 goes to the right column and the
        // fourth row, at (440, 386).
        if (i % 12 == 0) newPage();
        RenderTarget target{pages.back()};
        auto set = sets.get_npc_image(dweller.picture);
        Point at{40 + 400 * (i % 2), 92 + 98 * (i % 12 / 2)};
        // Counted here because the continue below would skip an increment at the end of the loop.
        // The place has already been worked out.
        ++i;
        // The views stand 0, 20 and 80 pixels from the left.
        for (int view : {4, 3, 0}) Stand(target, at + Point{(4 - view) * 20, 0}, set, Art::Stand, view);
        Stand(target, at + Point{150, 0}, set, Art::Run, 2, 2);
        // Such a set ends after standing and running, so there is no attack or death to show.
        if (set->actions.size() == 2) continue;
        Stand(target, at + Point{225, 0}, set, Art::Attack, 3, 3);
        Stand(target, at + Point{300, 0}, set, Art::Die, 3, 5);
    }
}

// Costumes, avatars, objects and the portal.
void Gallery::Objects(const RenderTarget& target) {
    for (int i = 0; i < 8; ++i) {
        Stand(target, {430 + 48 * i, 92}, sets.get_premium_image(i % 2, 1), Art::Stand, i);
        // Shows the frames 0 to 7 of one object side by side.
        Stand(target, {50 + 100 * i, 530}, sets.get_obj_image(22), 0, 0, i);
    }
    // Set before the first avatar is asked for, and matching the numbers 0 and 1 used below.
    sets.SetAvatarCount(2);
    for (int i = 0; i < 4; ++i)
        Stand(target, {80 + 110 * i, 210}, sets.load_avatar_image(i % 2), Art::Run, 2 + i, i);
    for (int i = 0; i < 7; ++i) Stand(target, {70 + 115 * i, 370}, sets.get_obj_image(i + 1), 0, 0);
    Stand(target, {680, 220}, sets.get_obj_image(27), 0, 0);
}

void Gallery::Items() {
    auto target = newPage();
    auto icons = load_data(source, "data\\ext\\item_icon.dat");
    auto pictures = load_data(source, "data\\ext\\item_picture.dat");
    auto drops = load_data(source, "data\\ext\\ItemDrop.dat");
    ASSERT_TRUE(icons && pictures && drops);
    DrawImgRecord(target, {10, 10}, Load(Art::DrawWindow({780, 580}), Stored::Blended));
    auto slot = Load(Art::DrawSlot({38, 38}), Stored::Argb);
    for (int i = 0; i < icons->count(); ++i) {
        // Nineteen slots of 38 pixels make a row: icon 20 is the second in the second row, at (64,
        // 68). The icon itself lies one pixel inside its slot.
        Point at{26 + 38 * (i % 19), 30 + 38 * (i / 19)};
        DrawImgRecord(target, at, slot);
        DrawImgRecord(target, at + Point{1, 1}, icons->Getdata(i));
    }
    for (int i = 0; i < 18; ++i)
        DrawImgRecord(target, {30 + 120 * (i % 6), 256 + 108 * (i / 6)}, pictures->Getdata(i * 3));
    for (int i = 0; i < drops->count(); ++i) DrawImgRecord(target, {752, 270 + 34 * i}, drops->Getdata(i));
}

void Gallery::Interface() {
    auto target = newPage();
    auto frames = load_imgdata(source, "data\\inter\\CommonUIBack.dat");
    auto buttons = load_imgdata(source, "data\\inter\\CommonUIBtn.dat");
    auto older = load_interface(source, "data\\ext\\gamein.dat");
    auto textures = load_data(source, "data\\ext\\texture.dat");
    ASSERT_TRUE(frames && buttons && older && textures);
    DrawImgRecord(target, {10, 10}, older->GetImgRecord(0, 0));
    DrawImgRecord(target, {250, 10}, frames->GetImgRecord(0, 4));
    DrawImgRecord(target, {250, 280}, frames->GetImgRecord(0, 2));
    DrawImgRecord(target, {10, 480}, older->GetImgRecord(14, 1));
    for (int group = 0; group < buttons->count(); ++group)
        for (int i = 0; i < 4; ++i)
            DrawImgRecord(target, {275 + 168 * (group % 2) + 40 * i, 30 + 28 * (group / 2)},
                          buttons->GetImgRecord(group, i));
    DrawImgRecord(target, {30, 30}, Load(Art::DrawTitleBar({190, 24}), Stored::Argb));
    DrawImgRecord(target, {30, 70}, Load(Art::DrawPaper({190, 180}), Stored::Argb));
    for (int i = 0; i < 3; ++i) {
        DrawImgRecord(target, {30, 270 + 22 * i}, Load(Art::DrawTrack({190, 14}), Stored::Argb));
        constexpr std::uint32_t colours[] = {0xC2352B, 0x3F7FC4, 0xD9A63C};
        // The gauge is 10 high in a track of 14, so it starts two pixels in. The widths are 170,
        // 140 and 110, to show different fillings.
        DrawImgRecord(target, {32, 272 + 22 * i},
                      Load(Art::DrawGauge({170 - 30 * i, 10}, Art::Rgb(colours[i])), Stored::Argb));
    }
    for (int i = 0; i < textures->count(); ++i) {
        auto picture = textures->Getdata(i);
        // Wide pictures are left out, but the place still comes from the number, so they leave
        // gaps. After 70 numbers the places start again, and picture 70 would cover picture 0.
        if (picture.size.width < 60)
            DrawImgRecord(target, {560 + 32 * (i % 7), 290 + 30 * (i / 7 % 10)}, picture);
    }
}

void Gallery::Screens() {
    // Every backdrop gets a page of its own.
    for (auto backdrop : {Art::Backdrop::Gate, Art::Backdrop::Night, Art::Backdrop::Morning,
                          Art::Backdrop::Hall, Art::Backdrop::Silk})
        DrawImgRecord(newPage(), {0, 0}, Load(Art::DrawBackdrop(backdrop), Stored::Packed));
}

TEST_F(Gallery, ShowsEverything) {
    Village();
    Heroes();
    Dwellers();
    // Shares the last page that Dwellers opened, so it must run after Dwellers and before Items
    // adds another.
    Objects(RenderTarget{pages.back()});
    Items();
    Interface();
    Screens();
    // Looked at after all the drawing, because files are loaded along the way and each load may
    // report something.
    EXPECT_THAT(errors.files, testing::IsEmpty());
    EXPECT_THAT(log.lines, testing::IsEmpty());

    // Rounds up, so that a row that isn't full still gets its space: 13 pages need 4 rows.
    auto rows = (static_cast<int>(pages.size()) + Columns - 1) / Columns;
    PixelBuffer all{{Page.width * Columns, Page.height * rows}, PixelDepth::Rgb888};
    for (std::size_t i = 0; i < pages.size(); ++i)
        for (int y = 0; y < Page.height; ++y) {
            auto from = pages[i].row<std::uint32_t>(y);
            // Pages fill the rows from left to right: page 5 starts at (800, 600).
            auto place = static_cast<int>(i);
            auto to = all.row<std::uint32_t>(place / Columns * Page.height + y)
                          .subspan(static_cast<std::size_t>(place % Columns * Page.width));
            std::copy(from.begin(), from.end(), to.begin());
        }
    // Follows the link to the running program, so the result doesn't depend on the working
    // directory.
    auto file = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "gallery.png";
    WritePng(file, all);
    std::printf("Look at %s\n", file.c_str());
}

} // namespace
