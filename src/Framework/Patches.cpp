#include "Framework/Patches.h"

#include "Framework/Signature.h"
#include "Platform/FileSystem.h"
#include "Platform/LetterCase.h"
#include "Support/Version.h"
#include "Support/ZipArchive.h"

#include <algorithm>
#include <cerrno>

namespace fs = std::filesystem;

namespace {

constexpr std::string_view Unknown = "data\\unknown";

struct Destination {
    char code;
    std::string_view folder;                // empty: the game's own folder
    std::string_view ownFolderEndings = {}; // names with these endings go unchanged into the game's folder
    bool refusesDat = false;                // names that end in ".dat" are unknown files here
};
// clang-format off
constexpr Destination Destinations[] = {
    {'c', "data\\char"},
    {'d', "data\\ext\\sdata"},
    {'e', "data\\ext", "exe"},
    {'h', "data\\ext\\hlp"},
    {'i', "data\\inter", "ini"},
    {'q', "data\\quest"},
    {'r', ""},
    {'s', "data\\sound"},
    {'t', "data\\tile", "", true},
    {'v', "data\\event"},
    {'z', "data\\zone"},
};
// clang-format on
constexpr char ArchiveCode = 'k';

std::string_view Extension(std::string_view name) {
    auto dot = name.rfind('.');
    return dot == std::string_view::npos ? "" : name.substr(dot);
}

// The letter that stands for the folder; 0 when the file has none and stays where it is. So does one with a
// backslash in its name, which would lead to yet another folder.
char DestinationCode(std::string_view name) {
    constexpr std::string_view staying[] = {".exe", ".txt", ".ini", ".dll"};
    if (name.size() < 2 || name.find('\\') != name.npos || std::ranges::count(staying, Extension(name)) > 0)
        return 0;
    return LowerCase(name.back());
}

// The path within the game's folder; nothing for a file that stays where it is.
std::optional<std::string> DestinationOf(std::string_view name) {
    const char code = DestinationCode(name);
    const auto* found = std::ranges::find(Destinations, code, &Destination::code);
    if (found == std::end(Destinations)) return {};
    auto in = [](std::string_view folder, std::string_view file) {
        return folder.empty() ? std::string{file} : std::string{folder} + '\\' + std::string{file};
    };
    if (found->refusesDat && (name.ends_with("dat") || name == "Convert")) return in(Unknown, name);
    if (!found->ownFolderEndings.empty() && name.ends_with(found->ownFolderEndings)) return std::string{name};
    return in(found->folder, name.substr(0, name.size() - 1));
}

// Desktops, shells and Python run such files because of their name. A ".conf" beside the client can tell a
// library which files to write.
bool HasProgramName(const fs::path& target) {
    constexpr std::string_view endings[] = {".exe", ".dll", ".com",     ".bat",  ".cmd", ".sh",
                                            ".so",  ".py",  ".desktop", ".conf", ".pyc"};
    const auto name = LowerCase(target.filename().string());
    return std::ranges::count(endings, Extension(name)) > 0 || name.find(".so.") != std::string::npos;
}

// A disk can take such a name for that of another file. On FAT disks "Client.ini." is "Client.ini", and
// "START~1.DES" is "Start.desktop". Folders that ignore letter case ignore invisible letters, too.
bool HasSecondMeaning(const std::string& name, bool isData) {
    const auto isRisky = [](char c) { return c < ' ' || c >= '~'; }; // also all that isn't ASCII
    return name.ends_with('.') || (!isData && std::ranges::any_of(name, isRisky));
}

bool BeginsLikeProgram(std::span<const std::byte> content) {
    const std::string_view text{reinterpret_cast<const char*>(content.data()), content.size()};
    constexpr std::string_view beginnings[] = {"MZ", "#!", "\177ELF"};
    return std::ranges::any_of(beginnings, [&](auto begin) { return text.starts_with(begin); });
}

// Outside of the data folder a program can have any name. The old file's bytes count as well, since whoever
// starts that program would run whatever stands in its place. Its permissions tell nothing: on some disks every
// file may be executed.
bool IsProgram(const fs::path& target, bool isData, std::span<const std::byte> content) {
    return HasProgramName(target) || IsObeyed(target.filename()) ||
           HasSecondMeaning(target.filename().string(), isData) ||
           (!isData &&
            (BeginsLikeProgram(content) || BeginsLikeProgram(ReadWholeFile(target).value_or(Bytes{}))));
}

std::vector<std::string> FilesIn(const fs::path& folder) {
    std::vector<std::string> names;
    std::error_code error;
    for (const auto& entry : fs::directory_iterator{folder, error})
        if (entry.is_regular_file(error)) names.push_back(entry.path().filename().string());
    std::ranges::sort(names);
    return names;
}

bool Remove(const fs::path& file) {
    std::error_code error;
    return fs::remove(file, error);
}

// Keeps the old file's permissions, but only a program may be executed.
bool Replace(const fs::path& target, const Bytes& content, bool program) {
    std::error_code error;
    const auto before = fs::status(target, error);
    if (!WriteWholeFile(target, content)) return false;
    constexpr auto execute = fs::perms::owner_exec | fs::perms::group_exec | fs::perms::others_exec;
    if (fs::exists(before))
        fs::permissions(
            target, (before.permissions() | fs::perms::owner_write) & (program ? fs::perms::mask : ~execute),
            error);
    else if (program)
        fs::permissions(target, fs::perms::owner_exec, fs::perm_options::add, error);
    return true;
}

std::string LastError() { return errno == 0 ? "NoneText" : GetErrorMessageText(errno); }

} // namespace

// Returns the error, or an empty text when the file was installed.
std::string PatchOffice::Apply(const fs::path& source, const std::string& destination,
                               const fs::path& target) const {
    errno = 0;
    const auto content = ReadWholeFile(source);
    if (!content) return LastError();
    if (content->empty()) return "The file is empty!"; // the disk was full while it was downloaded
    if (EqualIgnoringCase(target.filename().string(), "Client.ini"))
        return "The settings are the player's own!";

    const bool program = IsProgram(target, destination.starts_with("data\\"), *content);
    const auto signatureFile = source.string() + ".sig";
    if (program && !IsSigned(*content, ReadWholeFile(signatureFile).value_or(Bytes{}), publicKey))
        return "No valid signature!";
    if (!Replace(target, *content, program)) return LastError();
    Remove(source);
    if (program) Remove(signatureFile);
    return destination.starts_with(Unknown) ? "Unknown file!" : "";
}

void PatchOffice::MoveDownloadedFiles() {
    const auto download = ResolvePath(gameFolder, "download");
    const PathFinder finder{gameFolder, PathFinder::Changes::Ours};
    int all = 0;
    int done = 0;
    for (const auto& name : FilesIn(download)) {
        const auto destination = DestinationOf(name);
        if (!destination || !StaysInside(*destination)) continue;
        if (all++ == 0) logs.OpenPatchLog();

        const auto target = finder.Resolve(*destination).string();
        const auto wrong = Apply(download / name, *destination, target);
        if (wrong.empty()) {
            ++done;
            logs.patch.Print("%s ==> %s success", (download / name).string(), target);
        } else {
            logs.patch.Print("%s ==> %s failed %s", (download / name).string(), target, wrong);
        }
    }
    if (all > 0)
        logs.patch.Print("Report : All %d files Patch... Success %d Failed %d", all, done, all - done);
}

void PatchOffice::UnpackDownloadedArchives() {
    const auto download = ResolvePath(gameFolder, "download");
    auto archives = FilesIn(download);
    std::erase_if(archives, [](const auto& name) { return DestinationCode(name) != ArchiveCode; });
    if (archives.empty()) return;

    // Small archives could fill the disk together. A quarter of its room stays free, since each unpacked file
    // is copied to its place before it is removed.
    constexpr std::uint64_t usually = 64; // files seldom shrink more than so many times
    std::uint64_t room = 1'000'000'000;
    std::error_code error;
    for (const auto& name : archives)
        if (const auto size = fs::file_size(download / name, error); !error) room += usually * size;
    if (const auto disk = fs::space(download, error); !error) room = std::min(room, disk.available / 4 * 3);

    fs::path broken;
    for (const auto& name : archives) {
        const auto archive = download / name;
        if (ExtractZipArchive(download, archive, room))
            Remove(archive);
        else if (broken.empty() && fs::exists(archive, error)) // another client may have unpacked it
            broken = archive;
    }
    MoveDownloadedFiles();
    if (!broken.empty()) showError("Unpack Error!", broken.string()); // one box, however many there are
}

void DeleteAutopatchFiles(const fs::path& gameFolder) {
    const auto folder = ResolvePath(gameFolder, "autopatch");
    for (const auto& name : FilesIn(folder))
        if (name.ends_with(".datd")) Remove(folder / name);
}

void CopyAutopatchToDownload(const fs::path& gameFolder, XLog& log) {
    const auto from = ResolvePath(gameFolder, "autopatch");
    const auto to = ResolvePath(gameFolder, "download");
    for (const auto& name : FilesIn(from)) {
        if (!name.ends_with(".datd")) continue;
        const auto source = from / name;
        const auto target = to / name;
        const auto content = ReadWholeFile(source);
        if (content && WriteWholeFile(target, *content))
            log.Print("%s ==> %s success", source.string(), target.string());
        else
            log.Print("%s ==> %s failed %s", source.string(), target.string(), LastError());
    }
}
