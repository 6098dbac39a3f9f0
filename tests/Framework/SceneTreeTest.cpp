/*
 * Checks the path of a picture from a painting program's file to a scene that the game can load.
 * The first test builds small TGA and BMP files byte by byte and compares the imported pixels. The
 * second arranges layers in a SceneTree, saves the scene with SaveScene and reads it back with
 * load_scene.
 */
#include "Framework/Developers/SceneTree.h"

#include "Framework/Developers/PictureImport.h"
#include "Support/ByteWriter.h"
#include "Support/TemporaryFile.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

namespace fs = std::filesystem;
using testing::ElementsAre;

namespace {

std::vector<std::uint32_t> PixelsOf(const std::optional<ImgRecord>& picture) {
    // A failed import becomes an empty list, which the tests expect as ElementsAre(). Otherwise
    // the pixels must be 32 bits wide and lie without gaps between rows.
    if (!picture) return {};
    const auto* first = picture->pixels->pixels<std::uint32_t>();
    return {first, first + picture->size.width * picture->size.height};
}

} // namespace

TEST(PictureImportTest, ReadsWhatPaintingProgramsSave) {
    const TemporaryFolder place;
    const auto read = [&](const char* name, const ByteWriter& content) {
        WriteWholeFile(place.path() / name, content.data());
        return PixelsOf(ImportPicture(place.path() / name));
    };
    // Writes the 18-byte header of a picture 1 pixel wide and 3 high; the caller appends the
    // pixels. Kind 2 is uncompressed and 10 is run-length encoded.
    const auto tga = [](int kind, int bits, int order) {
        ByteWriter out;
        return out.zeros(2)
            .u8(static_cast<std::uint64_t>(kind))
            .zeros(9)
            .u16(1)
            .u16(3)
            .u8(static_cast<std::uint64_t>(bits))
            .u8(static_cast<std::uint64_t>(order));
    };
    // Pixels start at byte 54, after a file header of 14 bytes and an info header of 40. The
    // positive height of 2 means that the bottom row is stored first.
    const auto bmp = [](int bits) {
        ByteWriter out;
        return out.bytes("BM")
            .zeros(8)
            .u32(54)
            .u32(40)
            .i32(1)
            .i32(2)
            .u16(1)
            .u16(static_cast<std::uint64_t>(bits))
            .zeros(24);
    };
    EXPECT_THAT(read("a.tga", tga(2, 32, 0x20).u32(1).u32(2).u32(3)), ElementsAre(1, 2, 3));
    // Without the 0x20 bit the rows are stored from the bottom up, so the result is reversed.
    EXPECT_THAT(read("a.tga", tga(2, 32, 0).u32(1).u32(2).u32(3)), ElementsAre(3, 2, 1));
    // 0x81 repeats the next pixel 0x01 + 1 = 2 times, and 0 announces a single literal pixel. The
    // bytes 1, 2, 3 are blue, green and red; the alpha is filled with 0xFF.
    EXPECT_THAT(read("a.tga", tga(10, 24, 0x20).u8(0x81).u8(1).u8(2).u8(3).u8(0).u8(4).u8(5).u8(6)),
                ElementsAre(0xFF030201, 0xFF030201, 0xFF060504));
    EXPECT_THAT(read("a.tga", tga(2, 16, 0x20).zeros(12)), ElementsAre());
    EXPECT_THAT(read("a.tga", tga(2, 32, 0x20).u32(1)), ElementsAre()) << "it ends too early";
    // Each row of 3 bytes is padded to 4. Magenta, the bottom row here, comes out with alpha 0,
    // and other colours with 0xFF.
    EXPECT_THAT(read("a.bmp", bmp(24).u8(255).u8(0).u8(255).u8(0).u8(1).u8(2).u8(3).u8(0)),
                ElementsAre(0xFF030201, 0x00FF00FF));
    EXPECT_THAT(read("a.BMP", bmp(32).u32(1).u32(2)), ElementsAre(2, 1));
}

TEST(SceneTreeTest, SavesWhatTheGameLoads) {
    const TestFolder files;
    SceneTree tree;
    tree.AddScene();
    const auto picture = [](int side, Point at) {
        auto pixels = std::make_shared<PixelBuffer>(Size{side, side}, PixelDepth::Rgb888);
        pixels->row<std::uint32_t>(0)[0] = 0x80112233;
        return ImgRecord{.size = {side, side}, .offset = at, .kind = ImageKind::Argb, .pixels = pixels};
    };
    tree.AddLayer(*tree.GroupAt({0, 0}), "sky", picture(2, {-3, 4}));
    tree.AddLayer(*tree.GroupAt({0, 0}), "sky", picture(3, {}));
    tree.AddLayer(*tree.GroupAt({0, 1}), "later", {.offset = {5, 6}, .kind = ImageKind::Argb});
    EXPECT_EQ(tree.NameOf({0, 0, 1}), "sky (1)");
    EXPECT_FALSE(tree.Move({0, 0, 0}, {0})) << "a scene holds groups only";
    // The moved layer goes behind "later", so it becomes {0, 1, 1} and is found at (1, 1) after
    // loading.
    EXPECT_TRUE(tree.Move({0, 0, 1}, {0, 1}));
    EXPECT_THAT(tree.Shown(), ElementsAre(SceneNode{0, 0, 0}, SceneNode{0, 1, 0}, SceneNode{0, 1, 1}));
    // Hiding a group only affects what Shown returns: its two layers are still in the file loaded
    // below.
    tree.ShownOf({0, 1}) = false;
    EXPECT_EQ(tree.Shown().size(), 1);

    const auto& root = files.place.path();
    EXPECT_TRUE(SaveScene(tree.scenes[0], root));
    EXPECT_TRUE(SaveScene(tree.scenes[0], root));
    EXPECT_FALSE(SaveScene(tree.scenes[0], root)) << "nothing is replaced";
    tree.scenes[0].name = "../elsewhere";
    EXPECT_FALSE(SaveScene(tree.scenes[0], root));
    const auto loaded = load_scene({files.folder, PixelDepth::Rgb888}, "newScene(1).dati");
    ASSERT_TRUE(loaded);
    EXPECT_EQ(loaded->count(), 2);
    EXPECT_EQ(loaded->GetImgRecord(0, 0).offset, (Point{-3, 4}));
    EXPECT_EQ(PixelsOf(loaded->GetImgRecord(0, 0))[0], 0x80112233);
    EXPECT_EQ(loaded->GetImgRecord(1, 0).offset, (Point{5, 6})) << "an empty layer";
    EXPECT_EQ(loaded->GetImgRecord(1, 1).size, (Size{3, 3}));

    tree.scenes = {};
    tree.AddScene();
    tree.scenes[0].name = "fresh";
    EXPECT_TRUE(SaveScene(tree.scenes[0], root));
    // A new scene has two groups, and they are saved even when they are empty.
    EXPECT_EQ(load_scene({files.folder, PixelDepth::Rgb888}, "fresh.dati")->count(), 2) << "without a layer";
}
