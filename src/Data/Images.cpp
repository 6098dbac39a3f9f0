#include "Data/Images.h"

#include "Data/FileHeader.h"
#include "Data/NeededFiles.h"
#include "Data/PictureReader.h"
#include "Support/At.h"
#include "Support/TextCode.h"

#include <zlib.h>

#include <algorithm>
#include <functional>

void ImageOrigin::LogWrongNumber(std::string_view what, int number, int count) const {
    if (!log) return;
    const auto line = Sprintf("%s Get Fail index is wrong %d / %d : %s", what, number, count, ToUtf8(name));
    // Once, since the picture may be drawn in every frame
    log->WriteOnce(static_cast<int>(std::hash<std::string>{}(line)), line);
}

const ImgRecord& ImgProcess::Getdata(int index) const {
    static const ImgRecord none;
    if (index >= 0 && index < count()) return At(m_records, index);
    m_file.LogWrongNumber("data", index, count());
    return none;
}

const ImgProcess& CImageData::Getimgdata(int group) const {
    static const ImgProcess none;
    if (group >= 0 && group < count()) return At(m_groups, group);
    m_file.LogWrongNumber("imgdata", group, count());
    return none;
}

namespace {

constexpr ImageKind Packed{7}; // in grouped files: a 32-bit picture, compressed with zlib

// How many bytes the pictures of a file may have unpacked. A small file could unpack to any number of empty
// pixels.
std::size_t RoomFor(const ByteReader& file) { return (128 << 20) + 64 * file.left(); }

// Unpacks a picture: its unpacked length, then a zlib stream. Memory grows with the pixels that really come
// out, and never beyond what a picture of this size can use.
std::optional<Bytes> Unpack(std::span<const std::byte> packed, Size size, std::size_t& room) {
    constexpr std::size_t firstPart = 1 << 16;
    ByteReader in{packed};
    const std::size_t length = in.u32();
    const auto stream = in.bytes(in.left());
    if (stream.empty()) return {};
    const std::size_t wanted = static_cast<std::size_t>(size.width) * size.height * 4;
    const std::size_t most =
        std::min({length, wanted, room}) + 1; // one more byte shows that the data are too long

    z_stream zip{};
    zip.next_in = const_cast<Bytef*>(reinterpret_cast<const Bytef*>(stream.data()));
    zip.avail_in = static_cast<uInt>(stream.size());
    if (inflateInit(&zip) != Z_OK) return {};
    Bytes unpacked;
    int state = Z_OK;
    while (state == Z_OK && unpacked.size() < most) {
        const auto done = unpacked.size();
        unpacked.resize(std::min(most, std::max(2 * done, firstPart)));
        zip.next_out = reinterpret_cast<Bytef*>(unpacked.data() + done);
        zip.avail_out = static_cast<uInt>(unpacked.size() - done);
        state = inflate(&zip, Z_NO_FLUSH);
        unpacked.resize(unpacked.size() - zip.avail_out);
    }
    inflateEnd(&zip);
    if (unpacked.size() > room) return {};
    room -= unpacked.size();
    const bool whole = state == Z_STREAM_END && unpacked.size() <= length;
    const bool enough = wanted < length && unpacked.size() > wanted;
    return whole || enough ? std::optional{std::move(unpacked)} : std::nullopt;
}

// Reads the groups of a grouped file, as many as it holds. Nothing when a picture can't be unpacked.
std::optional<CImageData> ReadGroups(const ImageSource& source, std::string_view name, ByteReader& in,
                                     int groupCount, bool wideCounts, bool (*holdsData)(ImageKind)) {
    PictureReader pictures{source.depth};
    std::size_t room = RoomFor(in);
    std::vector<ImgProcess> groups;
    for (; groupCount > 0 && !in.failed(); --groupCount) {
        in.skip(1);
        std::vector<ImgRecord> records;
        for (auto left = wideCounts ? in.u32() : in.u8(); left > 0 && !in.failed(); --left) {
            auto& record = records.emplace_back();
            record.attribute = in.u8();
            record.size = {in.u16(), in.u16()};
            record.offset = {in.i16(), in.i16()};
            const auto kind = static_cast<ImageKind>(in.u8());
            auto size = in.u32();
            record.kind = kind == Packed ? ImageKind::Argb : kind;
            if (record.kind == ImageKind::Blended) record.offset = {};
            if (!holdsData(kind)) continue;
            auto data = in.upTo(size);
            if (kind == Packed) {
                auto unpacked = Unpack(data, record.size, room);
                if (!unpacked) return {};
                pictures.Read(record, *unpacked);
            } else {
                pictures.Read(record, data);
            }
        }
        groups.emplace_back(std::move(records),
                            ImageOrigin{source.folder, Sprintf("%s [%d]", name, groups.size())});
    }
    return CImageData{std::move(groups), {source.folder, name}};
}

// Reads the groups of an existing file and reports what is wrong with it.
std::optional<CImageData> CheckGroups(const ImageSource& source, std::string_view routine,
                                      std::string_view name, const ByteReader& in,
                                      std::optional<CImageData> groups) {
    if (groups)
        CheckEnd(source.folder, routine, name, in);
    else
        source.folder.FileLoadFail(routine, 2, name);
    return groups;
}

} // namespace

std::optional<ImgProcess> load_data(const ImageSource& source, std::string_view name) {
    auto bytes = source.folder.Read(name);
    if (!bytes) {
        source.folder.FileLoadFail("load_data", 1, name);
        return {};
    }
    ByteReader in{*bytes};
    in.skip(FileHeader);
    PictureReader pictures{source.depth};
    std::vector<ImgRecord> records;
    for (auto left = in.u32(); left > 0 && !in.failed(); --left) {
        auto& record = records.emplace_back();
        record.kind = static_cast<ImageKind>(in.u8());
        record.size = {in.u16(), in.u16()};
        std::uint64_t pixels = in.u32();
        if (Has16Bits(record.kind)) pictures.Read(record, in.upTo(pixels * 2));
        if (record.kind == ImageKind::Argb) pictures.Read(record, in.upTo(pixels * 4));
    }
    CheckEnd(source.folder, "load_data", name, in);
    return ImgProcess{std::move(records), {source.folder, name}};
}

std::optional<CImageData> load_imgdata(const ImageSource& source, std::string_view name) {
    auto bytes = source.folder.Read(name);
    if (!bytes) {
        source.folder.FileLoadFail("load_imgdata", 1, name);
        return {};
    }
    ByteReader in{*bytes};
    int version = in.u16();
    in.skip(16);
    int groups = in.u16();
    auto set = ReadGroups(source, name, in, groups, version >= 10000,
                          [](ImageKind kind) { return kind <= Packed && kind != ImageKind{4}; });
    return CheckGroups(source, "load_imgdata", name, in, std::move(set));
}

std::optional<CImageData> load_interface(const ImageSource& source, std::string_view name) {
    auto bytes = source.folder.Read(name);
    if (!bytes) {
        source.folder.log().Print("load_interface() File Load Fail %s", name);
        return {};
    }
    ByteReader in{*bytes};
    in.skip(18);
    int groups = in.u16();
    auto set = ReadGroups(source, name, in, groups, false, &Has16Bits);
    return CheckGroups(source, "load_interface", name, in, std::move(set));
}

namespace {

// Reads the files of an editor that draws in layers. Calls `take` with each layer, its group and its unpacked
// pixels. False when unpacking or `take` fails.
template <typename Take>
bool ReadLayers(ByteReader& in, Take take) {
    std::size_t room = RoomFor(in);
    in.skip(FileHeader);
    auto groups = in.u32();
    for (std::uint32_t group = 0; group < groups && !in.failed(); ++group) {
        in.skip(4);
        for (auto layers = in.u32(); layers > 0 && !in.failed(); --layers) {
            in.skip(256);
            ImgRecord layer{.attribute = in.u8(),
                            .size = {in.u16(), in.u16()},
                            .offset = {in.i16(), in.i16()},
                            .kind = ImageKind::Argb};
            const auto kind = static_cast<ImageKind>(in.u8());
            auto size = in.u32();
            std::optional<Bytes> pixels = Bytes{};
            if (kind == ImageKind::Argb || kind == ImageKind::Texture)
                pixels = Unpack(in.upTo(size), layer.size, room);
            if (!pixels || !take(group, layer, *pixels)) return false;
        }
    }
    return true;
}

// Takes pixels that have the same format in the file and in memory. False when some are missing.
bool TakeArgb(ImgRecord& record, std::span<const std::byte> pixels) {
    if (pixels.empty() || record.size.empty()) return true;
    auto wanted = static_cast<std::size_t>(record.size.width) * record.size.height * 4;
    if (pixels.size() < wanted) return false;
    auto canvas = std::make_shared<PixelBuffer>(record.size, PixelDepth::Rgb888);
    std::memcpy(canvas->pixels<std::uint32_t>(), pixels.data(), wanted);
    record.pixels = std::move(canvas);
    return true;
}

} // namespace

std::optional<CImageData> load_scene(const ImageSource& source, std::string_view name) {
    const auto bytes = source.folder.Read(name).value_or(Bytes{});
    std::vector<std::vector<ImgRecord>> groups;
    ByteReader in{bytes};
    bool complete = ReadLayers(in, [&](std::size_t group, ImgRecord& layer, const Bytes& pixels) {
        groups.resize(group + 1);
        bool taken = TakeArgb(layer, pixels);
        groups[group].push_back(std::move(layer));
        return taken;
    });
    if (!complete || in.failed()) {
        source.folder.FileLoadFail("load_scene", bytes.empty() ? 1 : 2, name);
        return {};
    }
    ByteReader head{bytes};
    head.skip(FileHeader);
    // The last groups can be without layers, and a file without groups is an empty picture.
    groups.resize(std::max<std::size_t>(head.u32(), 1));
    std::vector<ImgProcess> set;
    for (auto& group : groups)
        set.emplace_back(std::move(group), ImageOrigin{source.folder, Sprintf("%s [%d]", name, set.size())});
    return CImageData{std::move(set), {source.folder, name}};
}

std::optional<ImgRecord> load_pic_file(const ImageSource& source, std::string_view name) {
    auto bytes = source.folder.Read(name);
    if (!bytes) return {};
    ImgRecord picture; // a file should hold one picture; if it has several, the last one counts
    ByteReader in{*bytes};
    bool complete = ReadLayers(in, [&](std::size_t, ImgRecord& layer, const Bytes& pixels) {
        layer.offset = {};
        picture = std::move(layer);
        return TakeArgb(picture, pixels);
    });
    if (!complete) return {};
    return picture;
}
