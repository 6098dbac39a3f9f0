#pragma once
// Files by the names that the game's data and code use: backslashes or slashes, any letter case, blanks at
// the end. Reading never creates a file.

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

// The file or folder that a name (UTF-8) means below the given folder. What doesn't exist yet keeps the case
// of its name, in the existing folders that it matches.
std::filesystem::path ResolvePath(const std::filesystem::path& folder, std::string_view name);

// The same for a folder with thousands of files: looks through a folder when it has changed and remembers how
// its names are written. Any thread may use it.
class PathFinder {
public:
    explicit PathFinder(std::filesystem::path folder) : m_folder{std::move(folder)} {}

    std::filesystem::path Resolve(std::string_view name) const;

private:
    struct Names {
        std::unordered_map<std::string, std::string> written; // in lower case -> as they are
        std::filesystem::file_time_type asOf = std::filesystem::file_time_type::min();
    };

    std::filesystem::path m_folder;
    mutable CLockLog m_mutex{"PathFinder::m_mutex"};
    mutable std::unordered_map<std::string, Names> m_seen; // by folder
};

// Whether a name that came from outside stays below the folder it is joined to: no "..", no drive, not
// absolute.
bool StaysInside(std::string_view name);

std::optional<Bytes> ReadWholeFile(const std::filesystem::path& file); // nothing when it can't be read

// New content for a file: it takes the old one's place when all of it is written, whatever happens meanwhile.
// Creates the file's folder.
class FileWriter {
public:
    explicit FileWriter(std::filesystem::path file);
    ~FileWriter(); // what wasn't committed is dropped
    FileWriter(const FileWriter&) = delete;
    FileWriter& operator=(const FileWriter&) = delete;

    FileWriter& Write(std::span<const std::byte> bytes);
    bool Commit(); // false when any of it failed; the old file then stays

private:
    std::filesystem::path m_file;
    std::filesystem::path m_beside;
    std::ofstream m_out;
};

bool WriteWholeFile(const std::filesystem::path& file, std::span<const std::byte> bytes);
