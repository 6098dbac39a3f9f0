/*
 * Keeps the known centres by number and remembers which one is current, as a number that is looked
 * up at each use. Centres are entered through Describe, while Find and Choose only reach existing
 * ones. It also puts together door marks from their pieces and reads the table of flower effects.
 */
#include "TrainingCentre/CentreBook.h"

#include "Data/PixelFormat.h"
#include "Data/Tables/ReadTable.h"

// The pixels get an opacity, so that the mark can fade together with its plate.
void CentreMark::Take(std::size_t piece, std::span<const std::byte> pixels) {
    // Later pieces are dropped until the first has come.
    if (piece >= Pieces || (piece > 0 && m_pixels.empty())) return;
    if (piece == 0) {
        m_pixels.clear();
        complete = false;
    }
    // Piece 2 needs 384 bytes and starts at byte 256. The maximum keeps later pieces when an
    // earlier one is repeated.
    m_pixels.resize(std::max(m_pixels.size(), (piece + 1) * Piece));
    std::ranges::copy(pixels, m_pixels.begin() + static_cast<std::ptrdiff_t>(piece * Piece));
    const auto drawn = std::make_shared<PixelBuffer>(PictureSize, PixelDepth::Rgb888);
    ConvertPixels(m_pixels, drawn->pixels<std::uint32_t>(), [](std::uint16_t pixel) {
        // The key colour becomes 0, which is fully transparent.
        return pixel == ColourKey(PixelDepth::Rgb565) ? 0 : To8888(pixel);
    });
    picture = {.size = PictureSize, .kind = ImageKind::Argb, .pixels = drawn};
}

std::vector<FlowerEffect> ReadFlowerEffects(const DataFolder& folder) {
    std::vector<FlowerEffect> effects;
    ReadTable(folder, "ptc_3flower_use", [&effects](int level, int percent) {
        effects.push_back({level, percent});
    });
    return effects;
}

Centre* CentreBook::Find(int number) {
    const auto found = m_centres.find(number);
    return found == m_centres.end() ? nullptr : &found->second;
}

Centre* CentreBook::Describe(int number) {
    if (number == 0) return nullptr;
    // Adds the entry if it is missing. Pointers to map entries stay valid as others are added,
    // until Clear.
    Centre& centre = m_centres[number];
    centre.number = number;
    return &centre;
}

Centre* CentreBook::Choose(int number) {
    Centre* chosen = Find(number);
    if (chosen) m_current = number;
    return chosen;
}

void CentreBook::Clear() {
    m_centres.clear();
    m_current = 0;
    charms.clear();
    levels = {};
}
