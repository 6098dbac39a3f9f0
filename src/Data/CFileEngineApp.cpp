/*
 * Turns zone and object files into structures for the game. A zone is read whole and handed to the
 * caller. Objects take two steps: PreReadObject only notes where each one lies in its library, and
 * LoadObject decodes it on demand, so the library must be read first. The readers check
 * in.failed() in their longer loops and once more at the end, so a file that is cut short gives no
 * zone or object.
 */
#include "Data/CFileEngineApp.h"

#include "Data/PictureReader.h"
#include "Data/PixelFormat.h"
#include "Platform/LetterCase.h"
#include "Support/At.h"

namespace {

constexpr int Version = 1;

bool Begins(ByteReader& in, std::string_view letters) {
    return in.text(letters.size()) == letters && in.u16() == Version;
}

PixelBuffer ReadTiles(ByteReader& in, PixelDepth depth) {
    constexpr auto tile = FENewZone::Tile;
    constexpr std::size_t rowSize = 2 * tile.width;
    // A tile takes 30 rows of 60 bytes. Two tiles are 3600 bytes, and 3600 / 60 makes a picture 60
    // pixels high.
    const auto pixels = in.bytes(in.u16() * tile.height * rowSize);
    PixelBuffer set{{tile.width, static_cast<int>(pixels.size() / rowSize)}, depth};
    if (depth == PixelDepth::Rgb888)
        ToScreen(pixels, depth, set.pixels<std::uint32_t>());
    else
        ToScreen(pixels, depth, set.pixels<std::uint16_t>());
    return set;
}

Placement ReadPlacement(ByteReader& in) {
    const auto place = [&] { // no map has more cells
        constexpr int furthest = 1 << 24;
        return std::clamp(in.i32(), -furthest, furthest);
    };
    // Braces evaluate from left to right, so the order here is the order in the file.
    return {in.u32(), in.i32(), in.i32(), {place(), place()}, {place(), place(), place(), place()},
            in.i32(), in.i32()};
}

std::shared_ptr<const FENewObject> ReadObject(std::span<const std::byte> bytes, PixelDepth depth) {
    auto object = std::make_shared<FENewObject>();
    ByteReader in{bytes};
    for (int points = in.u8(); points > 0; --points) object->baseLine.push_back({in.i16(), in.i16()});
    for (int steps = in.u8(); steps > 0; --steps) object->steps.push_back(in.u8());
    PictureReader pictures{depth};
    for (int frames = in.u8(); frames > 0 && !in.failed(); --frames) {
        auto& frame = object->frames.emplace_back();
        frame.kind = static_cast<ImageKind>(in.u8());
        frame.size = {in.u16(), in.u16()};
        frame.offset = {in.i16(), in.i16()};
        pictures.ReadFrame(frame, in.bytes(in.u32()));
    }
    return in.failed() ? nullptr : object;
}

} // namespace

const ImgRecord* FENewObject::Frame(int step) const {
    if (step < 0 || step >= std::ssize(steps)) return nullptr;
    // Goes from step to frame number to picture: with steps 0, 1, 0, step 2 shows frame 0. The
    // number comes from the file and may have no frame.
    const std::size_t frame = At(steps, step);
    return frame < frames.size() ? &frames[frame] : nullptr;
}

std::optional<FENewZone> CFileEngineApp::ReadFEFile(std::string_view name) const {
    const auto bytes = m_source.folder.Read(name);
    if (!bytes) return {};
    ByteReader in{*bytes};
    if (!Begins(in, "ZONE")) return {};

    FENewZone zone;
    zone.size = {in.u16(), in.u16()};
    for (int sets = in.u16(); sets > 0 && !in.failed(); --sets)
        zone.tileSets.push_back(ReadTiles(in, m_source.depth));
    const auto cells = static_cast<std::size_t>(zone.size.width) * zone.size.height;
    // Checked before the memory is taken, since the size comes from the file: 400 x 300 cells need
    // 360000 more bytes.
    if (!in.fits(cells, 3)) return {};
    zone.cells.resize(cells);
    for (auto& cell : zone.cells) cell = {in.u8(), in.u8(), in.u8()};
    for (int left = in.u16(); left > 0 && !in.failed(); --left) zone.placements.push_back(ReadPlacement(in));
    return in.failed() ? std::nullopt : std::optional{std::move(zone)};
}

bool CFileEngineApp::PreReadObject(std::string_view name) {
    auto bytes = m_source.folder.Read(name);
    if (!bytes) return false;
    // m_objects keeps spans into these bytes, so a library must stay in m_libraries, unchanged, as
    // long as its objects can be loaded.
    ByteReader in{m_libraries.emplace_back(std::move(*bytes))};
    if (!Begins(in, "ZOBJ")) return false;
    for (int objects = in.u16(); objects > 0 && !in.failed(); --objects) {
        const int number = in.i32();
        // The bytes are read even if the number is already taken, which moves the reader on to the
        // next object.
        m_objects.try_emplace(number, in.bytes(in.u32()));
    }
    return !in.failed();
}

std::shared_ptr<const FENewObject> CFileEngineApp::LoadObject(int number) {
    // Holds only a weak pointer: the callers own the object. Once the last one lets go, lock()
    // gives null and the object is decoded again.
    auto& loaded = m_loaded[number];
    if (auto object = loaded.lock()) return object;
    const auto stored = m_objects.find(number);
    if (stored == m_objects.end()) return nullptr;
    auto object = ReadObject(stored->second, m_source.depth);
    loaded = object;
    return object;
}

std::string ConvertExtension(std::string_view name, std::string_view from, std::string_view to) {
    // For "village.dat" and ".dat" the stem has 11 - 4 = 7 letters. A name shorter than the
    // extension gets an empty stem, doesn't match and comes back unchanged.
    const auto stem = name.substr(0, name.size() - std::min(name.size(), from.size()));
    if (!EqualIgnoringCase(name.substr(stem.size()), from)) return std::string{name};
    return std::string{stem}.append(to);
}
