/*
 * Runs a reader on its file and then touches what came out. `Read` and the small functions after
 * it load something, and the `Walk` overloads go down from sets and lists to records, rows and
 * runs of pixels, whose sums end in `sink`. Readers that only fill tables are run without a walk.
 * The list at the end pairs names and files with plain function pointers, so anything added there
 * must fit that one signature.
 */
#include "TestWorld/FileReaders.h"

#include "Data/CFileEngineApp.h"
#include "Data/CursorFile.h"
#include "Data/SpriteSet.h"
#include "Data/Tables/AreaTable.h"
#include "Data/Tables/GameData.h"
#include "Data/Tables/NumberGroups.h"
#include "TestWorld/Tables.h"

#include <numeric>

namespace {

// A write to a volatile can't be left out, so the compiler must really compute the sums and
// therefore read the pixels.
volatile std::uint32_t sink;

// The sum starts as an unsigned 32-bit number, so large pictures wrap around without harm. An
// empty span stores 0.
template <typename Pixel>
void Walk(std::span<const Pixel> pixels) {
    sink = std::accumulate(pixels.begin(), pixels.end(), std::uint32_t{0});
}

// The type of a row's pixels must fit the depth: Rgb888 has 32 bits for each pixel, and all other
// depths are read as 16 bits.
void Walk(const PixelBuffer& pixels) {
    for (int y = 0; y < pixels.size().height; ++y)
        pixels.depth() == PixelDepth::Rgb888 ? Walk(pixels.row<std::uint32_t>(y))
                                             : Walk(pixels.row<std::uint16_t>(y));
}

// A record may have a picture, a sprite, both or neither. The loop's condition tests the sprite
// before it asks for its rows, so a record without one is skipped.
void Walk(const ImgRecord& record) {
    if (record.pixels) Walk(*record.pixels);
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

// Besides the frames themselves, each step of the sequence is looked up in eight views. Storing
// the width makes use of the frame that was found, so a step that leads nowhere is noticed as
// well.
void Walk(const SpriteSet& set) {
    for (auto& action : set.actions) {
        for (auto& frame : action.frames) Walk(frame);
        for (int view = 0; view < 8; ++view)
            for (auto step : action.sequence) sink = action.Frame(view, step).size.width;
    }
}

// An empty result is fine here: a reader may refuse a damaged file, and then there is nothing to
// walk.
template <typename Result> // `Result` is an optional or a pointer
void WalkAny(const Result& result) {
    if (result) Walk(*result);
}

// `Load` is a template argument and not a parameter, so each reader gets a function of its own
// whose address fits into `FileReader::read`.
template <auto Load>
void Read(const ImageSource& source, std::string_view file) {
    WalkAny(Load(source, file));
}

// For a table that reads its own files. All other files are missing.
template <typename Table, auto Load>
void ReadTable(const ImageSource& source, std::string_view) {
    (Table{}.*Load)(source.folder);
}

// The file's name isn't used, as `LoadServerTables` gets the whole folder. Both entries with this
// function therefore do the same work, whichever file is the damaged one.
void ReadServerTables(const ImageSource& source, std::string_view) {
    GameData data;
    LoadServerTables(data, source.folder);
}

// `create_item` takes the names of its files from the table, so the table is filled by hand. Two
// numbers, 3 and 40, share one file.
void ReadIcons(const ImageSource& source, std::string_view) {
    ItemImageTable table;
    table.iconFiles = {{3, "icons.dat"}, {40, "icons.dat"}};
    Walk(create_item(source, table));
}

// A zone that can't be read ends the test of this file. Otherwise the attribute of each cell
// within the zone's stated size is read, so a size larger than the stored cells is noticed.
void ReadZone(const ImageSource& source, std::string_view file) {
    const auto zone = CFileEngineApp{source}.ReadFEFile(file);
    if (!zone) return;
    for (const auto& tiles : zone->tileSets) Walk(tiles);
    for (int y = 0; y < zone->size.height; ++y)
        for (int x = 0; x < zone->size.width; ++x) sink = zone->At({x, y}).attribute;
}

// `PreReadObject` comes first and on the same engine, as `LoadObject` gets only a number and no
// file. Objects and frames that don't exist are null and skipped, so asking for 256 steps is fine
// for shorter animations too.
void ReadObjects(const ImageSource& source, std::string_view file) {
    CFileEngineApp engine{source};
    engine.PreReadObject(file);
    for (int number : {0, 1})
        if (const auto object = engine.LoadObject(number))
            for (int step = 0; step < 256; ++step)
                if (const auto* frame = object->Frame(step)) Walk(*frame);
}

// clang-format off
constexpr FileReader Readers[] = {
    {"load_data",            "data\\list.dat",                   Read<load_data>},
    {"load_imgdata",         "data\\groups.dat",                 Read<load_imgdata>},
    {"load_interface",       "data\\classic.dat",                Read<load_interface>},
    {"load_scene",           "data\\scene.dat",                  Read<load_scene>},
    {"load_pic_file",        "data\\quest.dat",                  Read<load_pic_file>},
    {"load_object",          "data\\char\\npc_354.npc",          [](auto& source, auto file) { WalkAny(load_object(source, file, 354)); }},
    {"LoadPremiumFile",      "data\\char\\p0000.dat",            [](auto& source, auto file) { WalkAny(LoadPremiumFile(source, file, 0, 0)); }},
    {"create_item",          "data\\ext\\icons.dat",             ReadIcons},
    {"load_itemdata",        "data\\ext\\item_bottom.dat",       [](auto& source, auto) { WalkAny(load_itemdata(source)); }},
    {"Load_ItemDataFile",    "data\\ext\\item_data.dat",         ReadTable<ItemImageTable, &ItemImageTable::Load_ItemDataFile>},
    {"Load_AvatarData_File", "data\\ext\\avatar.dat",            ReadTable<AvatarTable, &AvatarTable::Load_AvatarData_File>},
    {"Load_Profile",         "data\\ext\\misc_04.dat",           ReadTable<Profile, &Profile::Load_Profile>},
    {"Load_Profile_NPC",     "data\\ext\\npc_info.dat",          ReadTable<NpcProfile, &NpcProfile::Load_Profile_NPC>},
    {"Load_Profile_Skill",   "data\\ext\\skill_info.dat",        [](auto& source, auto) { SkillProfile{}.Load_Profile_Skill(source.folder, {}); }},
    {"Load_Profile_Zone",    "data\\ext\\zone_info.dat",         ReadTable<ZoneProfile, &ZoneProfile::Load_Profile_Zone>},
    {"LoadMaskInfo",         "data\\tile\\mapinfo.dat",          [](auto& source, auto) { AreaTable{}.LoadMaskInfo(source.folder, 2); }},
    {"ReadFEFile",           "data\\zone\\map.zon",              ReadZone},
    {"PreReadObject",        "data\\zone\\Object000.zobj",       ReadObjects},
    {"LoadItemNameTable",    "data\\ext\\sdata\\item_name.dat",  ReadServerTables},
    {"LoadQuestUITable",     "data\\ext\\sdata\\questuihelp.dat", ReadServerTables},
    {"c_refword",            "data\\ext\\misc_01.dat",           ReadTable<c_refword, &c_refword::Load>},
    {"load_cursor",          "data\\ext\\cursor.dat",            [](auto& source, auto) {
        // The result has a name so that it stays alive while the loops run over its contents.
        if (auto cursors = load_cursor(source)) for (auto& cursor : *cursors) for (auto& frame : cursor.frames) Walk(frame);
    }},
    {"ReadNumberGroups",     "data\\ext\\RPSRes.dat",             [](auto& source, auto file) {
        // Files about opponents, lamps and their patterns.
        for (std::size_t numbers : {3, 10}) ReadNumberGroups(source.folder, file, numbers);
    }},
    {"TextDeal",             "data\\ext\\misc_05.dat",           [](auto& source, auto file) { TextDeal{}.LoadFile(source.folder, file); }},
};
// clang-format on

} // namespace

// The list is static, so the span stays valid for the whole run.
std::span<const FileReader> FileReaders() { return Readers; }
