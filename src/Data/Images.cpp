#include "Data/Images.h"

#include "Data/PictureReader.h"

#include <zlib.h>

#include <algorithm>

const ImgRecord& ImgProcess::Getdata(int index) const {
    static const ImgRecord none;
    if (index >= 0 && index < count()) return m_records[index];
    if (m_errors)
        m_errors->ErrorMsg(
            m_records.empty() ? Sprintf("%s%d data Get Fail array is NULL", "_img_process::Getdata", __LINE__)
                              : Sprintf("data Get Fail index is wrong %d / %d", index, count()));
    return m_records.empty() ? none : m_records.front();
}

const ImgProcess& CImageData::Getimgdata(int group) const {
    static const ImgProcess none;
    if (group >= 0 && group < count()) return m_groups[group];
    if (m_errors)
        m_errors->ErrorMsg(
            m_groups.empty()
                ? Sprintf("%s%d imgdata Get Fail array is NULL", "_img_data::Getimgdata", __LINE__)
                : Sprintf("imgdata Get Fail index is wrong %d / %d", group, count()));
    return none;
}

namespace {

constexpr int Packed = 7; // in grouped files a 32-bit picture behind zlib

// A packed picture: the length that it has unpacked, then a zlib stream.
std::optional<Bytes> Unpack(std::span<const std::byte> packed) {
    constexpr std::uint64_t highestRatio = 1032;
    ByteReader in{packed};
    std::uint64_t length = in.u32();
    auto stream = in.bytes(in.left());
    if (stream.empty()) return {};
    Bytes unpacked(std::min(length, stream.size() * highestRatio));
    uLongf size = unpacked.size();
    if (uncompress(reinterpret_cast<Bytef*>(unpacked.data()), &size,
                   reinterpret_cast<const Bytef*>(stream.data()), stream.size()) != Z_OK)
        return {};
    unpacked.resize(size);
    return unpacked;
}

// Says so when a file is damaged but was read as far as it goes.
void LogDamage(const ImageSource& source, std::string_view routine, std::string_view name) {
    source.folder.log().Print("%s() Bad File : %s", routine, name);
}

// The groups of a grouped file. Nothing when a group can't be that large or a picture doesn't unpack.
std::optional<CImageData> ReadGroups(const ImageSource& source, ByteReader& in, int groupCount,
                                     bool wideCounts, bool (*holdsData)(int kind)) {
    PictureReader pictures{source.depth};
    auto& errors = source.folder.errors();
    std::vector<ImgProcess> groups;
    for (; groupCount > 0 && !in.failed(); --groupCount) {
        in.skip(1);
        std::size_t count = wideCounts ? in.u32() : in.u8();
        if (!in.fits(count, 1)) return {};
        std::vector<ImgRecord> records(count);
        for (auto& record : records) {
            record.attribute = in.u8();
            record.size = {in.u16(), in.u16()};
            record.offset = {in.i16(), in.i16()};
            int kind = in.u8();
            auto size = in.u32();
            record.kind = static_cast<ImageKind>(kind == Packed ? 2 : kind);
            if (record.kind == ImageKind::Blended) record.offset = {};
            if (!holdsData(kind)) continue;
            auto data = in.upTo(size);
            if (kind == Packed) {
                auto unpacked = Unpack(data);
                if (!unpacked) return {};
                pictures.Read(record, *unpacked);
            } else {
                pictures.Read(record, data);
            }
        }
        groups.emplace_back(std::move(records), errors);
    }
    return CImageData{std::move(groups), errors};
}

} // namespace

std::optional<ImgProcess> load_data(const ImageSource& source, std::string_view name) {
    auto bytes = source.folder.Read(name);
    if (!bytes) {
        source.folder.FileLoadFail("load_data", 1, name);
        return {};
    }
    ByteReader in{*bytes};
    in.skip(33);
    auto count = in.u32();
    if (!in.fits(count, 1)) {
        LogDamage(source, "load_data", name);
        return {};
    }
    PictureReader pictures{source.depth};
    std::vector<ImgRecord> records(count);
    for (auto& record : records) {
        int kind = in.u8();
        record.kind = static_cast<ImageKind>(kind);
        record.size = {in.u16(), in.u16()};
        std::uint64_t pixels = in.u32();
        if (kind == 0 || kind == 1 || kind == 5) pictures.Read(record, in.upTo(pixels * 2));
        if (kind == 2) pictures.Read(record, in.upTo(pixels * 4));
    }
    if (in.failed()) LogDamage(source, "load_data", name);
    return ImgProcess{std::move(records), source.folder.errors()};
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
    auto set = ReadGroups(source, in, groups, version >= 10000,
                          [](int kind) { return kind <= Packed && kind != 4; });
    if (!set || in.failed()) LogDamage(source, "load_imgdata", name);
    return set;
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
    auto set =
        ReadGroups(source, in, groups, false, [](int kind) { return kind == 0 || kind == 1 || kind == 5; });
    if (!set || in.failed()) LogDamage(source, "load_interface", name);
    return set;
}

namespace {

// The files of the editor that draws pictures in layers. Each layer is taken with its group and its unpacked
// pixels. False when a layer doesn't unpack or isn't taken.
template <typename Take>
bool ReadLayers(ByteReader& in, Take take) {
    in.skip(33);
    auto groups = in.u32();
    for (std::uint32_t group = 0; group < groups && !in.failed(); ++group) {
        in.skip(4);
        for (auto layers = in.u32(); layers > 0 && !in.failed(); --layers) {
            in.skip(256);
            ImgRecord layer{.attribute = in.u8(),
                            .size = {in.u16(), in.u16()},
                            .offset = {in.u16(), in.u16()},
                            .kind = ImageKind::Argb};
            int kind = in.u8();
            auto size = in.u32();
            std::optional<Bytes> pixels = Bytes{};
            if (kind == 2 || kind == 3) pixels = Unpack(in.upTo(size));
            if (!pixels || !take(group, layer, *pixels)) return false;
        }
    }
    return true;
}

// Pixels that lie in the file as they do in memory. False when some are missing.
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
    auto bytes = source.folder.Read(name);
    std::vector<std::vector<ImgRecord>> groups;
    ByteReader in{bytes ? std::span<const std::byte>{*bytes} : std::span<const std::byte>{}};
    bool complete = ReadLayers(in, [&](std::size_t group, ImgRecord& layer, const Bytes& pixels) {
        groups.resize(group + 1);
        bool taken = TakeArgb(layer, pixels);
        groups[group].push_back(std::move(layer));
        return taken;
    });
    if (!complete || in.failed()) {
        source.folder.log().Print("load_scene() File Load Fail %s", name);
        return {};
    }
    std::vector<ImgProcess> set;
    for (auto& group : groups) set.emplace_back(std::move(group), source.folder.errors());
    return CImageData{std::move(set), source.folder.errors()};
}

std::optional<ImgRecord> load_pic_file(const ImageSource& source, std::string_view name) {
    auto bytes = source.folder.Read(name);
    if (!bytes) return {};
    PictureReader pictures{source.depth};
    ImgRecord picture; // a file holds one; of several the last one counts
    ByteReader in{*bytes};
    bool complete = ReadLayers(in, [&](std::size_t, ImgRecord& layer, const Bytes& pixels) {
        layer.offset = {};
        if (!pixels.empty()) pictures.Read(layer, pixels);
        picture = std::move(layer);
        return true;
    });
    if (!complete) return {};
    return picture;
}
