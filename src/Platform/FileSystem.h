#pragma once
// Finds files by the names in the game's data and code: with backslashes or slashes, in any letter case, with
// blanks at the end. Reading never creates a file.

#include "Platform/Locks.h"

#include <cstddef>
#include <filesystem>
#include <fstream>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

using Bytes = std::vector<std::byte>;

// The path of a file or folder, from its name (UTF-8) within the given folder. Parts of the name that don't
// exist yet keep their letter case.
std::filesystem::path ResolvePath(const std::filesystem::path& folder, std::string_view name);

// The same, but fast in a folder with thousands of files: it remembers how the names are written and reads a
// folder again only when it has changed. Any thread may use it.
class PathFinder {
public:
    // Ours: nobody else changes the folders, and each new name that is asked for will be written. So each folder
    // is read only once, however many files are added to it.
    enum class Changes { Anybodys, Ours };
    explicit PathFinder(std::filesystem::path folder, Changes changes = Changes::Anybodys)
        : m_folder{std::move(folder)}, m_changes{changes} {}

    std::filesystem::path Resolve(std::string_view name) const;

private:
    struct Names {
        std::unordered_map<std::string, std::string> written; // name in lower case -> name as it is written
        std::filesystem::file_time_type asOf = std::filesystem::file_time_type::min();
    };

    std::filesystem::path m_folder;
    Changes m_changes;
    mutable CLockLog m_mutex{"PathFinder::m_mutex"};
    mutable std::unordered_map<std::string, Names> m_seen; // by folder
};

// Whether a name from outside, joined to a folder, stays within that folder: it has no ".." and no drive, and
// isn't absolute.
bool StaysInside(std::string_view name);

std::optional<Bytes> ReadWholeFile(const std::filesystem::path& file); // nothing when the file can't be read

// Replaces a file's content. The old file stays until all of the new content is written, even if the program
// dies meanwhile. Creates the file's folder.
class FileWriter {
public:
    explicit FileWriter(std::filesystem::path file);
    ~FileWriter(); // drops what wasn't committed
    FileWriter(const FileWriter&) = delete;
    FileWriter& operator=(const FileWriter&) = delete;

    FileWriter& Write(std::span<const std::byte> bytes);
    bool Commit(); // false when any write has failed; the old file then stays

private:
    std::filesystem::path m_file;
    std::filesystem::path m_beside;
    std::ofstream m_out;
};

bool WriteWholeFile(const std::filesystem::path& file, std::span<const std::byte> bytes);
