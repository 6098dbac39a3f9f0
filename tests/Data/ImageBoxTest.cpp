/*
 * Checks how the image box ties a key to the file and the kind it was first loaded with. A failed
 * load ties nothing, so the key can be tried again later.
 */
#include "Data/ImageBox.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

namespace {

constexpr auto Shop = "data\\inter\\ShopUI.dat";
constexpr auto Quest = "data\\quest\\quest.dat";

TEST(ImageBoxTest, BindsAKeyToItsFirstFile) {
    TestFolder test;
    CImageBox box{{test.folder, PixelDepth::Rgb565}};
    EXPECT_FALSE(box.Load("Shop", ImageFile::Grouped, Shop)) << "no such file yet";
    EXPECT_FALSE(box.GetImage("Shop"));

    // Two groups without any images, which is the count expected below.
    test.Write(Shop, ByteWriter{}.u16(9000).zeros(16).u16(2).u8(0).u8(0).u8(0).u8(0));
    test.Write(Quest, ByteWriter{}.zeros(33).u32(1).u8(3).zeros(8));
    ASSERT_TRUE(box.Load("Shop", ImageFile::Grouped, Shop)) << "tried again";
    auto shop = box.GetImage("Shop");
    EXPECT_EQ(shop->count(), 2);

    // With the file gone, the next load can succeed only from memory.
    std::filesystem::remove(test.folder.Resolve(Shop));
    EXPECT_TRUE(box.Load("Shop", ImageFile::Grouped, Shop)) << "not read again";
    EXPECT_FALSE(box.Load("Shop", ImageFile::List, Quest)) << "another file";
    EXPECT_EQ(box.GetImage("Shop"), shop);
    // Keys are compared with their case.
    EXPECT_FALSE(box.GetImage("shop"));

    ASSERT_TRUE(box.Load("quest", ImageFile::TextureList, Quest));
    EXPECT_EQ(box.GetImage("quest")->count(), 1);
    EXPECT_EQ(box.GetImage("quest")->Getimgdata(0).count(), 1);

    EXPECT_FALSE(box.Load("", ImageFile::List, Quest));
    EXPECT_FALSE(box.Load("quest2", ImageFile::List, ""));
}

} // namespace
