/*
 * Finds which picture and icon belong to an item, and reads them from their files.
 * Load_ItemDataFile has to fill the table first; IconOf and PictureOf then search it through Find,
 * and NumberIn replaces numbers beyond the files' counts. create_item joins the icons of all files
 * in one list whose positions are these numbers, so the order and the counts of the files matter.
 * PutItemData reads a single large picture at each call and keeps nothing.
 */
#include "Data/ItemImages.h"

#include "Data/FileHeader.h"
#include "Data/NeededFiles.h"
#include "Data/PictureReader.h"
#include "Data/Tables/ProfileFile.h"

#include <algorithm>

bool ItemImageTable::Load_ItemDataFile(const DataFolder& folder) {
    *this = {};
    ProfileFile file{folder, "Load_ItemDataFile", "data\\ext\\item_data.dat", 4};
    auto& in = file.in;
    // Braces evaluate the reads from left to right, so the members are filled in file order.
    // Parentheses wouldn't guarantee that.
    file.Section([&] { pictureFiles.push_back({in.i32(), in.shortText()}); });
    file.Section([&] { iconFiles.push_back({in.i32(), in.shortText()}); });
    file.Section([&] { substitutes.push_back({in.i32(), in.i32(), in.i32()}); });
    file.Section([&] { items.push_back({in.i32(), in.i32(), in.i32()}); });
    return file.Done();
}

// An item's own row wins over a range, and an earlier range over a later one. With the single
// range 10 to 19 that looks like 500, item 12 without a row becomes 500 in the first pass and is
// found in the second. The binary search needs `items` sorted by id.
const ItemImageTable::Item* ItemImageTable::Find(std::uint32_t item) const {
    auto id = static_cast<std::int32_t>(item);
    // Follow at most as many ranges as there are: a chain of them could form a circle.
    for (std::size_t ranges = 0; ranges <= substitutes.size(); ++ranges) {
        const auto found = std::ranges::lower_bound(items, id, {}, &Item::id);
        if (found != items.end() && found->id == id) return &*found;
        const auto range = std::ranges::find_if(
            substitutes, [id](const Substitute& other) { return other.first <= id && id <= other.last; });
        if (range == substitutes.end()) break;
        id = range->item;
    }
    return nullptr;
}

namespace {

// Returns the number when the files have it, and otherwise the common one.
int NumberIn(const std::vector<ItemImageTable::File>& files, std::optional<int> number, int common) {
    // Summed in 64 bits, as 32-bit counts could overflow together. With files of 200 and 50
    // pictures, 249 is kept and 250 gives the common number.
    std::int64_t count = 0;
    for (const auto& file : files) count += file.count;
    return number && *number >= 0 && *number < count ? *number : common;
}

constexpr int CommonIcon = 101, CommonPicture = 67;

} // namespace

int ItemImageTable::IconOf(std::uint32_t item) const {
    const Item* found = Find(item);
    return NumberIn(iconFiles, found ? std::optional{found->icon} : std::nullopt, CommonIcon);
}

int ItemImageTable::PictureOf(std::uint32_t item) const {
    const Item* found = Find(item);
    return NumberIn(pictureFiles, found ? std::optional{found->picture} : std::nullopt, CommonPicture);
}

// The common icon is looked up only when the list is long enough to have it; otherwise the empty
// picture is returned.
const ImgRecord& ItemPictures::Icon(int number) const {
    const ImgRecord& icon = icons.Getdata(number);
    return icon.empty() && CommonIcon < icons.count() ? icons.Getdata(CommonIcon) : icon;
}

namespace {

// Only icons of this kind have pixels to read.
void ReadIcon(PictureReader& pictures, ByteReader& in, ImgRecord& icon, std::uint64_t pixels) {
    if (icon.kind == ImageKind::Argb) pictures.Read(icon, in.upTo(pixels * 4));
}

// Appends as many icons as the file should hold, even when it holds fewer: the next file's icons keep their
// numbers.
void load_item_imgdata(const ImageSource& source, const ItemImageTable::File& file,
                       std::vector<ImgRecord>& icons) {
    // Limit for all files together; a damaged index can promise any number
    constexpr std::size_t most = 1 << 17;
    const auto name = "data\\ext\\" + file.name;
    const auto first = icons.size();
    // The subtraction can't wrap: create_item starts with an empty list, and each earlier file
    // passed this test. After 131000 icons, 72 more are accepted and 73 are refused.
    if (file.count < 0 || static_cast<std::size_t>(file.count) > most - first) {
        source.folder.FileLoadFail("load_item_imgdata", 2, name);
        return;
    }
    icons.resize(first + static_cast<std::size_t>(file.count));
    const auto bytes = source.folder.Read(name);
    if (!bytes) {
        // Players couldn't recognise their items
        source.folder.FileLoadFail("load_item_imgdata", 1, name, Loss::Fatal);
        return;
    }
    ByteReader in{*bytes};
    in.skip(FileHeader);
    auto held = in.u32();
    PictureReader pictures{source.depth};
    // The smaller of the two counts ends the loop. When the index promises 200 icons and the file
    // holds 150, the last 50 stay empty.
    for (auto i = first; i < icons.size() && i - first < held && !in.failed(); ++i) {
        icons[i].kind = static_cast<ImageKind>(in.u8());
        icons[i].size = {in.u16(), in.u16()};
        ReadIcon(pictures, in, icons[i], in.u32());
    }
    CheckEnd(source.folder, "load_item_imgdata", name, in);
}

} // namespace

ImgProcess create_item(const ImageSource& source, const ItemImageTable& table) {
    std::vector<ImgRecord> icons;
    // The number of a file's first icon is the sum of the counts before it. A file with count 0
    // isn't opened, so it can't be reported as missing.
    for (auto& file : table.iconFiles)
        if (file.count != 0) load_item_imgdata(source, file, icons);
    return {std::move(icons), {source.folder, "data\\ext\\item_data.dat"}};
}

ImgRecord PutItemData(const ImageSource& source, const ItemImageTable& table, std::uint32_t item) {
    constexpr int inEachFile = 200;
    const int number = table.PictureOf(item);
    // Picture 450 is in file 2, after 50 others. This relies on 200 pictures in each file before
    // the last.
    const auto file = static_cast<std::size_t>(std::max(number, 0) / inEachFile);
    if (file >= table.pictureFiles.size()) return {};
    const auto name = "data\\ext\\" + table.pictureFiles[file].name;
    const auto bytes = source.folder.Read(name).value_or(Bytes{});
    ByteReader in{bytes};
    in.skip(FileHeader + sizeof(std::uint32_t)); // and the number of pictures
    for (int before = number % inEachFile;; --before) {
        ImgRecord picture{.size = {107, 107}}; // all pictures have this size, whatever the file says
        in.skip(5);
        const auto data = in.bytes(std::size_t{in.u32()} * 2);
        // Has to come before `continue`: in a file that is too short, nothing else ends the loop.
        // A missing file also ends here, as it is read as empty bytes.
        if (in.failed()) {
            source.folder.log().Print("There is no picture %d in %s", number, name);
            return {};
        }
        if (before > 0) continue;
        // The kind is still the default, Block, so the data is taken as two bytes for each pixel.
        PictureReader{source.depth}.Read(picture, data);
        return picture;
    }
}

std::optional<ImgProcess> load_itemdata(const ImageSource& source) {
    constexpr auto name = "data\\ext\\item_bottom.dat";
    const auto bytes = source.folder.Read(name).value_or(Bytes{});
    ByteReader in{bytes};
    in.skip(FileHeader);
    auto count = in.u32();
    // A record without pixels takes 12 bytes: 1 + 2 + 1 + 2 + 2 + 4. Testing this first keeps a
    // damaged count from allocating a huge list.
    if (in.failed() || !in.fits(count, 12)) {
        source.folder.FileLoadFail("load_itemdata", bytes.empty() ? 1 : 2, name);
        return {};
    }
    PictureReader pictures{source.depth};
    std::vector<ImgRecord> icons(count);
    for (auto& icon : icons) {
        icon.attribute = in.u8();
        icon.number = in.u16();
        icon.kind = static_cast<ImageKind>(in.u8());
        icon.size = {in.u16(), in.u16()};
        icon.offset = {icon.size.width / 2, icon.size.height / 2};
        ReadIcon(pictures, in, icon, in.u32());
    }
    CheckEnd(source.folder, "load_itemdata", name, in);
    return ImgProcess{std::move(icons), {source.folder, name}};
}
