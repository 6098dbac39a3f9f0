/*
 * Decodes two file formats into sprite sets, and makes a simple shadow to show before they are
 * read. load_object picks the format by the first byte; LoadPremiumFile checks a number and then
 * uses the second format. Both hand the bytes to a SetReader, which goes through them once from
 * front to back and fills the actions, their sequences and their frames. Broken input is logged
 * and gives null or a shorter set, depending on where it breaks.
 */
#include "Data/SpriteSet.h"

#include "Data/FileHeader.h"
#include "Data/PictureReader.h"
#include "Support/ByteWriter.h"

#include <algorithm>
#include <cmath>
#include <fstream>

// The view wraps at eight and is mapped to a stored direction. With 5 directions of 8 frames, view
// 7 shows direction 4, so frame 3 has the index 8 * 4 + 3 = 35. The reference points into this
// action, or to an empty static record if there are no frames.
const ImgRecord& SpriteAction::Frame(int view, int frame) const {
    static const ImgRecord none;
    auto index = framesPerDirection * views[view & 7] + frame;
    if (index >= 0 && index < static_cast<int>(frames.size())) return frames[index];
    return frames.empty() ? none : frames.front();
}

bool ShowsSomething(const SpriteSet& set) {
    // A pixel buffer counts by its mere presence. A sprite needs a run that ends to the right of
    // column 0, and a shadow run is enough.
    const auto isSeen = [](const ImgRecord& frame) {
        return frame.pixels || (frame.sprite && frame.sprite->reach() > 0);
    };
    return std::ranges::any_of(set.actions, [isSeen](const SpriteAction& action) {
        return std::ranges::any_of(action.frames, isSeen);
    });
}

namespace {

using Views = std::array<std::uint8_t, 8>;

// Which stored direction each view shows, depending on the number of stored directions.
constexpr Views ViewTable[] = {
    {},
    {0, 0, 0, 0, 0, 0, 0, 0},
    {0, 0, 0, 0, 1, 1, 1, 1},
    {0, 0, 0, 1, 1, 1, 2, 2},
    {0, 0, 1, 1, 2, 2, 3, 3},
    {0, 0, 1, 1, 2, 2, 3, 4},
    {0, 0, 1, 1, 2, 3, 4, 5},
    {0, 0, 1, 2, 3, 4, 5, 6},
    {0, 1, 2, 3, 4, 5, 6, 7},
};
Views ViewsOf(int directions) { return directions <= 8 ? ViewTable[directions] : Views{}; }
constexpr Views TwoViews = {1, 1, 0, 0, 0, 0, 1, 1}; // for the second file format

constexpr std::byte SecondFormat{0xFF}; // the first byte of such a file

constexpr std::uint32_t MaxFrameData = 3840000; // in 16-bit values

// Only logged: the character is drawn with other pictures, so the player needn't be told.
bool LogFailure(const ImageSource& source, std::string_view routine, int check, std::string_view name) {
    source.folder.log().Print("%s%d File Load Fail %s", routine, check, name);
    return false;
}

// A mark in the sequence can say how an idle action goes on. The mark itself isn't a frame.
void apply_sequence_marker(SpriteAction& action) {
    // A Branches mark in {0, 1, 240, 5} is overwritten with the entry after it, giving {0, 1, 5,
    // 5}, so later steps keep their numbers. A Repeats mark in {0, 1, 241, 2} is removed, giving
    // {0, 1, 2}, and position 2 now names the step that followed it. Just the first mark is
    // handled.
    auto& sequence = action.sequence;
    // 240 and 241 are negative as std::int8_t, so a step must be cast before it is compared.
    auto mark = std::find_if(sequence.begin(), sequence.end(), [](std::int8_t step) {
        auto byte = static_cast<std::uint8_t>(step);
        return byte == SpriteAction::Branches || byte == SpriteAction::Repeats;
    });
    if (mark == sequence.end()) return;
    action.marker = static_cast<std::uint8_t>(*mark);
    action.markerPosition = static_cast<std::uint8_t>(mark - sequence.begin());
    if (action.marker == SpriteAction::Repeats)
        sequence.erase(mark);
    else
        *mark = mark + 1 == sequence.end() ? std::int8_t{0} : mark[1];
}

// Serves one file: call either First or Second, and only once. It keeps a reference to the source
// and views of the name and the bytes, so all three must outlive it.
class SetReader {
public:
    SetReader(const ImageSource& source, std::string_view routine, std::string_view name,
              std::span<const std::byte> bytes, int id)
        : m_source{source}, m_routine{routine}, m_name{name}, m_in{bytes}, m_pictures{source.depth} {
        m_set->id = id;
    }

    std::shared_ptr<SpriteSet> First();
    std::shared_ptr<SpriteSet> Second(std::size_t headerSize, bool premium);

private:
    bool ReadAction(int order, bool premium);
    void ReadSequence(SpriteAction& action, int length);
    void ReadFrame(ImgRecord& frame, ImageKind kind, std::uint64_t size);
    bool Fail(int check) const { return LogFailure(m_source, m_routine, check, m_name); }
    void Log(std::string_view pattern) const { m_source.folder.log().Print(pattern, m_name); }

    const ImageSource& m_source;
    std::string_view m_routine;
    std::string_view m_name;
    ByteReader m_in;
    // Shared by all frames, so that its allowance for missing pixels covers the file as a whole.
    PictureReader m_pictures;
    std::shared_ptr<SpriteSet> m_set = std::make_shared<SpriteSet>();
};

void SetReader::ReadSequence(SpriteAction& action, int length) {
    for (; length > 0 && !m_in.failed(); --length) action.sequence.push_back(m_in.i8());
}

void SetReader::ReadFrame(ImgRecord& frame, ImageKind kind, std::uint64_t size) {
    frame.kind = kind;
    m_pictures.ReadFrame(frame, m_in.upTo(size));
}

// Data that end early still give a set, with what was read up to there. Unlike Second, this leaves
// marks in the sequences as they are.
std::shared_ptr<SpriteSet> SetReader::First() {
    m_in.skip(18);
    int actions = m_in.u16();
    for (auto& value : m_set->layout) value = m_in.i16();
    for (; actions > 0 && !m_in.failed(); --actions) {
        auto& action = m_set->actions.emplace_back();
        m_in.skip(1);
        action.directions = m_in.u8();
        action.framesPerDirection = m_in.u8();
        m_in.skip(8);
        ReadSequence(action, m_in.u8());
        action.views = ViewsOf(action.directions);
        for (int frames = action.directions * action.framesPerDirection; frames > 0 && !m_in.failed();
             --frames) {
            auto& frame = action.frames.emplace_back();
            m_in.skip(2);
            frame.size = {m_in.u16(), m_in.u16()};
            frame.offset = {-m_in.i16(), -m_in.i16()};
            // The pictures are always sprites. Their kind only says whether marked runs are shadows or
            // blended.
            const bool blended = static_cast<ImageKind>(m_in.u8()) == ImageKind::Blended;
            // This size is in bytes, while the second format counts 16-bit values.
            ReadFrame(frame, blended ? ImageKind::Blended : ImageKind::Shadow, m_in.u32());
        }
    }
    if (m_in.failed()) Log("load_object() Bad File : %s");
    return m_set;
}

std::shared_ptr<SpriteSet> SetReader::Second(std::size_t headerSize, bool premium) {
    m_in.skip(headerSize);
    auto count = m_in.u32();
    for (auto& value : m_set->layout) value = m_in.i16();
    // An action takes at least four bytes, for its slot, directions, frames and steps. Checking
    // the count against the data keeps a damaged one from allocating a huge list.
    if (m_in.failed() || !m_in.fits(count, 4)) {
        Fail(2);
        return nullptr;
    }
    m_set->actions.resize(count);
    for (std::uint32_t i = 0; i < count; ++i)
        if (!ReadAction(static_cast<int>(i), premium)) return nullptr;
    // The object with this number must not move.
    if (!premium && m_set->id == 458 && count > 0 && m_set->actions[0].sequence.size() > 1)
        m_set->actions[0].sequence.resize(1);
    return m_set;
}

// False discards the whole set. `order` is the action's place in the file, which can differ from
// its slot; a second action for the same slot replaces the first.
bool SetReader::ReadAction(int order, bool premium) {
    std::size_t slot = m_in.u8();
    int directions = m_in.u8();
    int frames = m_in.u8();
    int steps = m_in.u8();
    if (m_in.failed()) return Fail(3);
    if (slot >= m_set->actions.size()) {
        Log("load_object2() File Load Fail %s, Plz rePack");
        return Fail(4);
    }
    auto& action = m_set->actions[slot];
    action = {};
    // Nothing more is read for an action without frames. One blank frame and a single step let it
    // be shown like the others.
    if (frames == 0) {
        action.directions = action.framesPerDirection = 1;
        action.sequence = {0};
        action.frames.resize(1);
        return true;
    }
    // The files of four monsters need a correction.
    int id = premium ? 0 : m_set->id;
    // A costume's number may coincide with one of these ids, so premium sets use 0 and are left
    // alone.
    if (order == 4 && (id == 354 || id == 356)) frames = 4;
    int lower = id == 355 || id == 357 ? 12 : 0;

    action.directions = directions;
    action.framesPerDirection = frames;
    action.views = directions == 2 ? TwoViews : ViewsOf(directions);
    ReadSequence(action, steps);
    apply_sequence_marker(action);
    for (int left = directions * frames; left > 0; --left) {
        auto& frame = action.frames.emplace_back();
        const auto kind = static_cast<ImageKind>(m_in.u8());
        frame.size = {m_in.u16(), m_in.u16()};
        frame.offset.x = -m_in.i16();
        frame.offset.y = lower - m_in.i16();
        auto size = m_in.u32();
        if (size > MaxFrameData) {
            m_source.folder.log().Print("load_object2() image %s size overflow %d/max %d", m_name, size,
                                        MaxFrameData);
            return Fail(5);
        }
        ReadFrame(frame, kind, size * std::uint64_t{2});
        if (m_in.failed()) {
            Log("load_object2() Bad File : %s");
            return true;
        }
    }
    return true;
}

} // namespace

std::shared_ptr<SpriteSet> StandInFor(const ImageSource& source, std::string_view name, int id) {
    auto set = std::make_shared<SpriteSet>();
    set->id = id;
    set->standIn = true;

    // Zero-filled, so that a file that can't be opened or is too short leaves zeros in the layout
    // instead of random values.
    std::array<std::byte, 49> start{};
    std::ifstream{source.folder.Resolve(name), std::ios::binary}.read(reinterpret_cast<char*>(start.data()),
                                                                      std::ssize(start));
    ByteReader in{start};
    in.skip(start[0] == SecondFormat ? FileHeader + 4 : 20); // up to the anchor, behind the number of actions
    for (auto& value : set->layout) value = in.i16();

    constexpr Size size{44, 15};
    ByteWriter rows;
    for (int y = 0; y < size.height; ++y) {
        // Half the width of an ellipse at the middle of this row. Row 7 has across = 0 and half =
        // 22, so its run covers columns 0 to 43; row 0 has half = 7 and covers columns 15 to 28.
        const double across = 2 * (y + 0.5) / size.height - 1;
        const int half = static_cast<int>(size.width / 2 * std::sqrt(1 - across * across));
        rows.u16(1).u16(size.width / 2 - half).u16(0x8000 | 2 * half);
    }
    const Point corner{-size.width / 2, -size.height / 2}; // pictures are placed by the character's feet
    SpriteAction action;
    action.directions = action.framesPerDirection = 1;
    // Longer than any real sequence: a character who already lies dead on the last step still does so with
    // the real pictures.
    action.sequence.resize(127);
    action.frames.push_back(
        {.size = size,
         .offset = corner,
         .kind = ImageKind::Shadow,
         .sprite = std::make_shared<Sprite>(size, corner, Sprite::Marks::Shadow, source.depth, rows.data())});
    set->actions.assign(10, action);
    return set;
}

std::shared_ptr<SpriteSet> load_object(const ImageSource& source, std::string_view name, int id) {
    auto bytes = source.folder.Read(name);
    if (!bytes) {
        LogFailure(source, "load_object", 1, name);
        return nullptr;
    }
    if (bytes->front() != SecondFormat) return SetReader{source, "load_object", name, *bytes, id}.First();
    return SetReader{source, "load_object2", name, *bytes, id}.Second(FileHeader, false);
}

std::shared_ptr<SpriteSet> LoadPremiumFile(const ImageSource& source, std::string_view name, int number,
                                           std::uint32_t identifierOffset) {
    auto bytes = source.folder.Read(name);
    // This reader is a temporary, so the set is read from the start again, and the 36 bytes
    // skipped there include the number.
    if (!bytes || ByteReader{*bytes}.u32() != static_cast<std::uint32_t>(number) + identifierOffset) {
        LogFailure(source, "LoadPremiumFile", 1, name);
        return nullptr;
    }
    return SetReader{source, "LoadPremiumFile", name, *bytes, number}.Second(36, true);
}
