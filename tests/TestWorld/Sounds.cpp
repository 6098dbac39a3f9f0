/*
 * Creates the sound files of the test world and the list that assigns them to sound numbers.
 * WriteSounds encodes the effects and four pieces of music into a map in memory, writes them out,
 * and then writes some of them again under further names. SoundList turns ranges of numbers into
 * one entry for each number, including the ranges that the subjects add. The copies need the
 * finished map, so they come after all sounds have been encoded.
 */
#include "TestWorld/Sounds.h"

#include "Support/ByteWriter.h"
#include "TestWorld/SoundsEncode.h"
#include "TestWorld/Subject.h"

#include <future>
#include <map>
#include <stdexcept>

namespace {

// clang-format off
constexpr SoundNumbers List[] = {
    {  0,   0, "step", 6},  {  1,   1, "run", 6},   { 18,  18, "paw", 6},   { 95,  95, "paw", 6},
    {  2,   3, "swing-1", 2}, {  4,   5, "swing-2", 2}, {  6,   7, "staff", 2}, {  8,   9, "bow", 2},
    { 10,  11, "swing-1", 2}, { 12,  13, "swing-2", 2}, { 14,  15, "staff", 2}, { 16,  17, "bow", 2},
    {122, 125, "man-hey"},  {138, 141, "man-dies"}, {146, 149, "man-ow"},   {154, 157, "man-hey"},
    {126, 129, "woman-hey"},{142, 145, "woman-dies"},{150, 153, "woman-ow"},{158, 161, "woman-hey"},
    // Heroes in the shape of an animal.
    { 20,  20, "rustle"},   { 21,  30, "npca-000"}, { 31,  40, "npca-003"}, { 41,  52, "npca-005"},
    { 53,  56, "npca-000"}, { 57,  58, "npcd-000"}, { 59,  60, "npcu-000"},
    { 61,  64, "npca-003"}, { 65,  66, "npcd-003"}, { 67,  68, "npcu-003"},
    { 69,  72, "npca-005"}, { 73,  74, "npcd-005"}, { 75,  76, "npcu-005"},
    { 77,  90, "npca-006"}, { 91,  92, "npcd-006"}, { 93,  94, "npcu-006"},
    { 96,  97, "rustle"},   { 98, 111, "npca-001"}, {112, 113, "npcd-001"}, {114, 115, "npcu-001"},
    {116, 121, "swing-1"},
    // Skills.
    {190, 192, "magic"},    {193, 204, "fire"},     {205, 215, "heal"},     {216, 230, "hit"},
    {231, 245, "magic"},    {246, 257, "clang"},    {260, 279, "fire"},
    // The hero, and the hero's windows.
    {185, 185, "success"},  {188, 189, "rustle"},   {258, 258, "gauge"},    {259, 259, "level-up"},
    {280, 283, "cloth"},    {284, 284, "open"},     {285, 285, "close"},    {286, 287, "click"},
    {288, 288, "thunder-1"},{289, 289, "thunder-2"},{290, 290, "firework", 3},{291, 293, "click"},
    {294, 295, "notice"},   {296, 296, "click"},    {297, 297, "paper"},    {298, 303, "click"},    {304, 307, "refuse"},   {308, 308, "success"},
    {309, 311, "failure"},  {312, 312, "blade"},    {313, 313, "cloth"},    {314, 314, "wood"},
    {315, 315, "bottle"},   {316, 316, "coin"},     {317, 328, "portal"},
};

// Files that the game needs under certain names.
struct Copy {
    const char* name;
    // Must be an effect's name or one of the four pieces of music, not the name of another copy,
    // because only those are in the map.
    const char* of;
};
// The lookup of the source throws when it is missing, so a typing error here stops WriteSounds.
constexpr Copy Copies[] = {
    {"ys-f-01", "magic"}, {"ys-f-02", "magic"}, {"ys-f-03", "magic"}, {"ys-f-04", "magic"}, {"ys-f-05", "magic"},
    {"ys-g-01", "fire"},  {"ys-g-02", "fire"},  {"ys-g-03", "fire"},  {"ys-g-04", "fire"},  {"ys-g-05", "fire"},
    {"ys-h-01", "heal"},  {"ys-h-02", "heal"},  {"ys-h-03", "heal"},  {"ys-h-04", "heal"},  {"ys-h-05", "heal"},
    {"ys-i-01", "clang"}, {"ys-i-02", "clang"}, {"ys-i-03", "clang"}, {"ys-i-04", "clang"}, {"ys-i-05", "clang"},
    {"newyear_01", "success"},
    {"obj-000", "wood"},  {"obj-001", "chop"},  {"obj-002", "wood"},  {"obj-003", "bird"},  {"obj-004", "pick"},
    {"obj-005", "hit"},   {"obj-006", "notice"},{"obj-007", "water"}, {"obj-008", "rustle"},{"obj-009", "failure"},
    {"obj-010", "fire"},  {"obj-011", "portal"},{"obj-012", "bird"},
    {"ava_att-001", "npca-003"}, {"ava_die-001", "npcd-003"}, {"ava_dmg-001", "npcu-003"},
    {"ava_att-002", "npca-007"}, {"ava_die-002", "npcd-007"}, {"ava_dmg-002", "npcu-007"},
    {"ava_mov-001", "paw"},      {"ava_run-001", "paw"},      {"ava_mov-002", "rustle"},  {"ava_run-002", "rustle"},
    // For places outside of any area with its own music.
    {"bgm-sakura", "bgm-01"},    {"bgm-42", "bgm-01"},        {"bgm-17", "bgm-02"},       {"bgm-25", "bgm-03"},
    {"bgm-desert", "bgm-03"},    {"bgm-snowstorm", "bgm-03"},
};
// clang-format on

std::string FileName(std::string_view name) { return Sprintf("data\\sound\\%s.dat", name); }

// Throws on failure, so that a test world doesn't go on with a missing file.
void Write(const DataFolder& folder, std::string_view name, const ByteWriter& content) {
    if (!WriteWholeFile(folder.Resolve(name), content.data()))
        throw std::runtime_error{"Can't write " + std::string{name}};
}

// Builds a table with one place for each number from 0 to the highest one. If 328 is the highest,
// there are 329 places. The places point into all, which therefore has to live until the list is
// written.
ByteWriter SoundList(const DataFolder& folder) {
    const auto all = WithSubjects(List, &Subject::sounds);
    // Taken from the largest end of a range, so the rows may stand in any order.
    const int last = std::ranges::max(all, {}, &SoundNumbers::last).last;
    std::vector<const SoundNumbers*> places(static_cast<std::size_t>(last) + 1);
    // When ranges overlap, the later row wins. Numbers in no range keep a null pointer: the rows
    // above leave out 130 to 137, for example.
    for (const auto& numbers : all)
        for (int number = numbers.first; number <= numbers.last; ++number)
            places.at(static_cast<std::size_t>(number)) = &numbers;

    ByteWriter out;
    // The number of entries follows 33 zero bytes and includes the gaps.
    out.zeros(33).u32(places.size());
    // A gap still gets an entry, with one voice and an empty name. Leaving it out would move all
    // later sounds to wrong numbers, since an entry's position is its number.
    for (auto* place : places)
        out.i32(place ? place->voices : 1).shortText(folder.Unmask(place ? FileName(place->file) : ""));
    return out;
}

} // namespace

void WriteSounds(const DataFolder& folder) {
    // Writes a piece as MP3 or OGG, since the game accepts both.
    auto compose = [](Recording (*piece)(), SoundFormat format) {
        // Asks for a thread of its own, so the pieces are encoded at the same time. Without this
        // launch policy the work could be put off until get() is called.
        return std::async(std::launch::async, [=] { return EncodeSound(piece(), format); });
    };
    auto village = compose(VillageMusic, SoundFormat::Ogg);
    auto login = compose(LoginMusic, SoundFormat::Flac);
    auto field = compose(FieldMusic, SoundFormat::Mp3);
    auto rain = compose(RainMusic, SoundFormat::Ogg);

    std::map<std::string, ByteWriter> files;
    // Runs on this thread while the music is still being encoded.
    for (auto& [name, recording] : Effects()) files[name] = EncodeSound(recording);
    // Waits for the piece, and passes on an exception from its thread.
    files["bgm-01"] = village.get();
    files["bgm-02"] = login.get();
    files["bgm-03"] = field.get();
    files["bgm-09"] = rain.get();

    for (auto& [name, content] : files) Write(folder, FileName(name), content);
    // Reuses the encoded bytes, so a copy costs no second encoding.
    for (auto& [name, of] : Copies) Write(folder, FileName(name), files.at(of));
    Write(folder, "data\\ext\\SoundLoadingList.dat", SoundList(folder));
}
