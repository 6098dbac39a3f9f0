#include "TestWorld/FileReaders.h"

#include "Data/ItemImages.h"
#include "Data/SpriteSet.h"
#include "Data/Tables/AvatarTable.h"

#include <numeric>

namespace {

volatile std::uint32_t sink;

template <typename Pixel>
void Walk(std::span<const Pixel> pixels) {
    sink = std::accumulate(pixels.begin(), pixels.end(), std::uint32_t{0});
}

void Walk(const ImgRecord& record) {
    auto wide = record.pixels && record.pixels->depth() == PixelDepth::Rgb888;
    for (int y = 0; record.pixels && y < record.size.height; ++y)
        wide ? Walk(record.pixels->row<std::uint32_t>(y)) : Walk(record.pixels->row<std::uint16_t>(y));
    for (int y = 0; record.sprite && y < record.sprite->rows(); ++y)
        for (auto run : record.sprite->row(y)) {
            if (record.sprite->depth() == PixelDepth::Rgb888)
                Walk(record.sprite->pixels<std::uint32_t>(run));
            else
                Walk(record.sprite->pixels<std::uint16_t>(run));
        }
}

void Walk(const ImgProcess& list) {
    for (int i = 0; i < list.count(); ++i) Walk(list.Getdata(i));
}

void Walk(const CImageData& set) {
    for (int i = 0; i < set.count(); ++i) Walk(set.Getimgdata(i));
}

void Walk(const SpriteSet& set) {
    for (auto& action : set.actions) {
        for (auto& frame : action.frames) Walk(frame);
        for (int view = 0; view < 8; ++view)
            for (auto step : action.sequence) sink = action.Frame(view, step).size.width;
    }
}

template <typename Result> // an optional or a pointer
void WalkAny(const Result& result) {
    if (result) Walk(*result);
}

constexpr FileReader Readers[] = {
    {"load_data", "data\\list.dat", [](auto& source, auto file) { WalkAny(load_data(source, file)); }},
    {"load_imgdata", "data\\set.dat", [](auto& source, auto file) { WalkAny(load_imgdata(source, file)); }},
    {"load_interface", "data\\ui.dat",
     [](auto& source, auto file) { WalkAny(load_interface(source, file)); }},
    {"load_pic_file", "data\\pic.dat", [](auto& source, auto file) { WalkAny(load_pic_file(source, file)); }},
    {"load_object", "data\\npc.npc",
     [](auto& source, auto file) { WalkAny(load_object(source, file, 354)); }},
    {"LoadPremiumFile", "data\\p0000.dat",
     [](auto& source, auto file) { WalkAny(LoadPremiumFile(source, file, 0, 0)); }},
    {"create_item", "data\\ext\\icons.dat",
     [](auto& source, auto) {
         ItemImageTable table;
         table.iconFiles = {{3, "icons.dat"}, {40, "icons.dat"}};
         Walk(create_item(source, table));
     }},
    {"load_itemdata", "data\\ext\\item_bottom.dat",
     [](auto& source, auto) { WalkAny(load_itemdata(source)); }},
    {"Load_ItemDataFile", "data\\ext\\item_data.dat",
     [](auto& source, auto) { ItemImageTable{}.Load_ItemDataFile(source.folder); }},
    {"Load_AvatarData_File", "data\\ext\\avatar.dat",
     [](auto& source, auto) { AvatarTable{}.Load_AvatarData_File(source.folder); }},
};

} // namespace

std::span<const FileReader> FileReaders() { return Readers; }
