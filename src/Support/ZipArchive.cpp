#include "Support/ZipArchive.h"

#include "Platform/FileSystem.h"
#include "Platform/LetterCase.h"
#include "Support/TextCode.h"

#include <algorithm>
#include <array>
#include <fstream>
#include <memory>
#include <string>
#include <unzip.h>
#include <zip.h>

namespace fs = std::filesystem;

namespace {

using Buffer = std::array<char, 0x10000>;

bool IsFolder(std::string_view name) { return name.ends_with('/') || name.ends_with('\\'); }

constexpr unsigned NameIsUtf8 = 1u << 11; // a flag of the format; other names are in their maker's code page

std::string CurrentName(unzFile archive) {
    unz_file_info64 info{};
    if (unzGetCurrentFileInfo64(archive, &info, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK) return {};
    std::string name(info.size_filename, '\0');
    unzGetCurrentFileInfo64(archive, nullptr, name.data(), name.size(), nullptr, 0, nullptr, 0);
    return (info.flag & NameIsUtf8) != 0 ? name : ToUtf8(name);
}

// An archive of a few megabytes can promise to fill any disk; more than it promises never comes out of it.
// Half of the room stays free for copies of what is unpacked.
bool HasRoomFor(unzFile archive, const fs::path& folder) {
    constexpr std::uint64_t most = 4'000'000'000;
    std::error_code error;
    const std::uint64_t available = fs::space(folder, error).available;
    auto room = error ? most : std::min(most, available / 2);
    unz_file_info64 info{};
    for (int found = unzGoToFirstFile(archive); found == UNZ_OK; found = unzGoToNextFile(archive)) {
        unzGetCurrentFileInfo64(archive, &info, nullptr, 0, nullptr, 0, nullptr, 0);
        if (info.uncompressed_size > room) return false;
        room -= info.uncompressed_size;
    }
    return true;
}

bool ExtractCurrent(unzFile archive, const fs::path& folder) {
    auto name = CurrentName(archive);
    if (!StaysInside(name)) return false;
    auto target = ResolvePath(folder, name);
    if (IsObeyed(target.lexically_relative(folder))) return true;
    if (IsFolder(name)) {
        std::error_code error;
        fs::create_directories(target, error);
        return !error;
    }
    if (unzOpenCurrentFile(archive) != UNZ_OK) return false;
    FileWriter out{target};
    Buffer buffer;
    int size = 0;
    while ((size = unzReadCurrentFile(archive, buffer.data(), buffer.size())) > 0)
        out.Write(std::as_bytes(std::span{buffer}.first(static_cast<std::size_t>(size))));
    bool whole = unzCloseCurrentFile(archive) == UNZ_OK; // closing compares the checksum
    return size == 0 && whole && out.Commit();
}

} // namespace

bool CompressFileToZip(const fs::path& archive, std::string_view entryName, const fs::path& source) {
    std::ifstream in{source, std::ios::binary};
    auto out = in ? zipOpen64(archive.c_str(), APPEND_STATUS_CREATE) : nullptr;
    if (!out) return false;

    std::string name{entryName};
    std::ranges::replace(name, '\\', '/');
    zip_fileinfo info{};
    bool good = zipOpenNewFileInZip4(out, name.c_str(), &info, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED,
                                     Z_DEFAULT_COMPRESSION, 0, -MAX_WBITS, DEF_MEM_LEVEL, Z_DEFAULT_STRATEGY,
                                     nullptr, 0, 0, NameIsUtf8) == ZIP_OK;
    Buffer buffer;
    while (good && in) {
        in.read(buffer.data(), buffer.size());
        good = zipWriteInFileInZip(out, buffer.data(), static_cast<unsigned>(in.gcount())) == ZIP_OK;
    }
    good = zipCloseFileInZip(out) == ZIP_OK && good && in.eof();
    return zipClose(out, nullptr) == ZIP_OK && good;
}

bool IsObeyed(const fs::path& name) {
    return std::ranges::any_of(name, [](const fs::path& part) {
        const auto text = part.string();
        return (text.starts_with('.') && text != ".") || EqualIgnoringCase(text, "HEAD");
    });
}

bool ExtractZipArchive(const fs::path& folder, const fs::path& archive) {
    std::unique_ptr<void, decltype(&unzClose)> in{unzOpen64(archive.c_str()), &unzClose};
    if (!in || !HasRoomFor(in.get(), folder)) return false;
    int found = unzGoToFirstFile(in.get());
    for (; found == UNZ_OK; found = unzGoToNextFile(in.get()))
        if (!ExtractCurrent(in.get(), folder)) return false;
    return found == UNZ_END_OF_LIST_OF_FILE;
}
