/*
 * Draws the picture files that are out of date in a game folder and keeps the others.
 * WritePictures collects the lists of all features, skips files whose origin is already recorded
 * in data/pictures.edition, and hands the rest to Write on several threads. The record is replaced
 * last, so a run that fails leaves the old one, and what it lacks is drawn again next time.
 * DrawnWorld does this under a lock, so that parallel test programs can share one folder.
 */
#include "TestWorld/WritePictures.h"

#include "Platform/FileSystem.h"
#include "TestWorld/Subject.h"

#include <algorithm>
#include <atomic>
#include <fstream>
#include <mutex>
#include <set>
#include <stdexcept>
#include <thread>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace {

void Write(const std::filesystem::path& folder, const PictureFile& file) {
    auto path = ResolvePath(folder, file.name);
    std::filesystem::create_directories(path.parent_path());
    // Drawing comes before the removal, so a file whose drawing throws keeps its old content.
    auto content = file.make();
    std::filesystem::remove(path); // it may have been a link to another file
    std::ofstream out{path, std::ios::binary};
    out.write(reinterpret_cast<const char*>(content.data().data()),
              static_cast<std::streamsize>(content.size()));
    if (!out.flush()) throw std::runtime_error{"Can't write " + file.name};
    for (const auto& copy : file.copies) {
        auto other = ResolvePath(folder, copy);
        std::filesystem::remove(other);
        std::filesystem::create_hard_link(path, other);
    }
}

// Describes in one line what a file was drawn from. The edition changes with the drawing code.
std::string Origin(const PictureFile& file) {
    // Has to stay a single line, because ReadLines compares whole lines. Adding a copy changes it
    // too, which gets the new link made.
    std::string origin = PICTURE_EDITION;
    origin.append(file.edition).append(" ").append(file.name);
    for (const auto& copy : file.copies) origin.append(" ").append(copy);
    return origin;
}

std::set<std::string> ReadLines(const std::filesystem::path& path) {
    std::set<std::string> lines;
    std::ifstream in{path};
    for (std::string line; std::getline(in, line);) lines.insert(line);
    return lines;
}

} // namespace

void WritePictures(const std::filesystem::path& folder, std::string_view begin) {
    std::vector<PictureFile> files;
    for (auto list : {FigureFiles, ScreenFiles, ItemFiles, InterfaceFiles, StorageFiles, ShopFiles,
                      FriendFiles, HeroFiles, ButtonFiles, ZoneFiles, DrawnEffects, DungeonFiles, GuildFiles,
                      CallingFiles, SiegeFiles})
        for (auto& file : list())
            if (file.name.starts_with(begin)) files.push_back(std::move(file));
    for (const Subject& subject : AllSubjects())
        for (const PictureFile& file : subject.pictures)
            if (file.name.starts_with(begin)) files.push_back(file);

    const auto edition = folder / "data" / "pictures.edition";
    std::string origins;
    // Covers the skipped files as well, so it has to be built before they are erased from the
    // list.
    for (const auto& file : files) origins += Origin(file) + '\n';
    auto exists = [&](const std::string& name) { return std::filesystem::exists(ResolvePath(folder, name)); };
    std::erase_if(files, [&, drawn = ReadLines(edition)](const PictureFile& file) {
        return drawn.contains(Origin(file)) && exists(file.name) && std::ranges::all_of(file.copies, exists);
    });

    std::atomic<std::size_t> next = 0;
    std::exception_ptr failure;
    std::mutex failing;
    auto work = [&] {
        try {
            for (auto i = next++; i < files.size(); i = next++) Write(folder, files[i]);
        } catch (...) {
            // Lets the other threads stop after their current file.
            next = files.size();
            std::lock_guard lock{failing};
            failure = std::current_exception();
        }
    };
    {
        // The calling thread works too, so one fewer is started, and none if the number of cores
        // is reported as 0. The end of the block joins them, so failure can then be read without
        // the lock.
        std::vector<std::jthread> workers;
        for (auto i = std::thread::hardware_concurrency(); i > 1; --i) workers.emplace_back(work);
        work();
    }
    if (failure) std::rethrow_exception(failure);
    // A run for some names knows only their origins and would drop the others from the record.
    if (begin.empty()) std::ofstream{edition} << origins;
}

std::filesystem::path DrawnWorld() {
    auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "drawn-world";
    std::filesystem::create_directories(folder / "data");
    struct Lock { // several test programs can run at the same time
        int file;
        explicit Lock(const char* path) : file{open(path, O_RDONLY | O_CLOEXEC)} { flock(file, LOCK_EX); }
        ~Lock() { close(file); }
    } lock{folder.c_str()};
    WritePictures(folder);
    return folder;
}
