/*
 * Packs one file into a new archive and unpacks whole archives into a folder. Unpacking walks an
 * archive twice: HasRoomFor adds up what the entries need before anything is written, then
 * ExtractCurrent handles them one by one. Both work on minizip's current entry, so nothing may
 * move on to the next one between reading an entry's name and its data.
 */
#include "Support/ZipArchive.h"

#include "Platform/FileSystem.h"
#include "Platform/LetterCase.h"
#include "Support/TextCode.h"

#include <algorithm>
#include <array>
#include <fstream>
#include <memory>
#include <minizip/unzip.h>
#include <minizip/zip.h>
#include <string>
#include <utility>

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

// An archive of a few kilobytes can promise to fill any disk; more than it promises never comes out of it.
bool HasRoomFor(unzFile archive, std::uint64_t& room) {
    constexpr std::uint64_t each = 16384; // a disk has one file or folder for about so many bytes
    // Leaves room at 0 when the archive doesn't fit; only one that fits gives the rest back.
    auto rest = std::exchange(room, 0);
    unz_file_info64 info{};
    for (int found = unzGoToFirstFile(archive); found == UNZ_OK; found = unzGoToNextFile(archive)) {
        unzGetCurrentFileInfo64(archive, &info, nullptr, 0, nullptr, 0, nullptr, 0);
        const auto folders =
            std::ranges::count_if(CurrentName(archive), [](char c) { return c == '/' || c == '\\'; });
        // An entry "a/b/c.txt" of 100 bytes counts as one file and two folders: 100 + 3 * 16384 =
        // 49252.
        const auto needed = info.uncompressed_size + each * static_cast<std::uint64_t>(1 + folders);
        // The first comparison catches sizes so large that the sum above wraps around.
        if (info.uncompressed_size > rest || needed > rest) return false;
        rest -= needed;
    }
    room = rest;
    return true;
}

bool ExtractCurrent(unzFile archive, const fs::path& folder, const PathFinder& finder) {
    auto name = CurrentName(archive);
    if (!StaysInside(name)) return false;
    auto target = finder.Resolve(name);
    // Tested on the resolved path before anything is created, so folders are left out as well. The
    // result is true so that the other entries still follow.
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
    // A negative size is a read error. Commit comes last, so it runs only for complete data.
    return size == 0 && whole && out.Commit();
}

} // namespace

bool CompressFileToZip(const fs::path& archive, std::string_view entryName, const fs::path& source) {
    std::ifstream in{source, std::ios::binary};
    // A source that can't be opened must not create an archive.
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
    // Both closing calls stand before `good`, so that they run after a failure too. eof tells the
    // end of the file from a read error.
    good = zipCloseFileInZip(out) == ZIP_OK && good && in.eof();
    return zipClose(out, nullptr) == ZIP_OK && good;
}

bool IsObeyed(const fs::path& name) {
    // One such part is enough: ".git/config" counts because of its folder. A plain "." only means
    // the folder itself.
    return std::ranges::any_of(name, [](const fs::path& part) {
        const auto text = part.string();
        return (text.starts_with('.') && text != ".") || EqualIgnoringCase(text, "HEAD");
    });
}

bool ExtractZipArchive(const fs::path& folder, const fs::path& archive, std::uint64_t& room) {
    std::unique_ptr<void, decltype(&unzClose)> in{unzOpen64(archive.c_str()), &unzClose};
    if (!in || !HasRoomFor(in.get(), room)) return false;
    const PathFinder finder{folder, PathFinder::Changes::Ours};
    int found = unzGoToFirstFile(in.get());
    for (; found == UNZ_OK; found = unzGoToNextFile(in.get()))
        if (!ExtractCurrent(in.get(), folder, finder)) return false;
    // Another result means that the list of entries couldn't be read to its end.
    return found == UNZ_END_OF_LIST_OF_FILE;
}
