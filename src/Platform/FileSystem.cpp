#include "Platform/FileSystem.h"

#include "Platform/LetterCase.h"

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <string>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

// Takes the first part off a path and returns it without trailing blanks.
std::string_view TakePart(std::string_view& name) {
    auto end = std::min(name.find_first_of("/\\"), name.size());
    auto part = name.substr(0, end);
    name.remove_prefix(std::min(end + 1, name.size()));
    return part.substr(0, part.find_last_not_of(' ') + 1);
}

// Calls a function with the name of each entry in a folder.
void ForEachName(const fs::path& folder, const auto& tell) {
    std::error_code error;
    for (fs::directory_iterator i{folder, error}, end; !error && i != end; i.increment(error))
        tell(i->path().filename().string());
}

// When several names differ only in case, always picks the same one.
void KeepFirst(std::string& found, std::string name) {
    if (found.empty() || name < found) found = std::move(name);
}

bool Exists(const fs::path& path) {
    std::error_code error;
    return fs::exists(path, error);
}

// Follows a path part by part. Searches a folder for the real name only when the given one doesn't exist
// there.
fs::path Walk(const fs::path& folder, std::string_view name, const auto& findName) {
    auto path = name.starts_with('/') ? fs::path{"/"} : folder;
    while (!name.empty()) {
        auto part = TakePart(name);
        if (part.empty() || part == ".") continue;
        auto exact = path / part;
        if (Exists(exact)) {
            path = std::move(exact);
            continue;
        }
        std::string found = findName(path, part);
        path = found.empty() ? exact : path / found;
    }
    return path;
}

// The target of a link, even if the target doesn't exist.
fs::path FollowLinks(fs::path file) {
    std::error_code error;
    for (int links = 0; links < 40 && fs::is_symlink(file, error); ++links)
        file = file.parent_path() / fs::read_symlink(file, error);
    return file;
}

} // namespace

fs::path ResolvePath(const fs::path& folder, std::string_view name) {
    return Walk(folder, name, [](const fs::path& in, std::string_view part) {
        std::string found;
        ForEachName(in, [&](std::string other) {
            if (EqualIgnoringCase(other, part)) KeepFirst(found, std::move(other));
        });
        return found;
    });
}

fs::path PathFinder::Resolve(std::string_view name) const {
    return Walk(m_folder, name, [this](const fs::path& in, std::string_view part) {
        // Remember no folder that doesn't exist: there could be thousands of such requests.
        std::error_code error;
        const auto changed = fs::last_write_time(in, error);
        if (error) return std::string{};

        auto wanted = LowerCase(std::string{part});
        std::scoped_lock held{m_mutex};
        auto& seen = m_seen[in.string()];
        auto& names = seen.written;
        if (auto known = names.find(wanted); known != names.end() && Exists(in / known->second))
            return known->second;

        const bool ours = m_changes == Changes::Ours;
        if (ours ? names.empty() : changed != seen.asOf) {
            names.clear();
            ForEachName(in, [&](std::string other) {
                auto& kept = names[LowerCase(other)];
                KeepFirst(kept, std::move(other));
            });
            // The disk's clock is coarse: a second change shortly after the first could have the same time
            // stamp.
            const bool settled = fs::file_time_type::clock::now() - changed > std::chrono::seconds{2};
            seen.asOf = settled ? changed : fs::file_time_type::min();
        }
        if (ours) return names.try_emplace(wanted, part).first->second;
        auto found = names.find(wanted);
        return found == names.end() ? std::string{} : found->second;
    });
}

bool StaysInside(std::string_view name) {
    if (name.empty() || name.find_first_of(std::string_view{":\0", 2}) != name.npos) return false;
    if (name.front() == '/' || name.front() == '\\') return false;
    while (!name.empty())
        if (TakePart(name) == "..") return false;
    return true;
}

std::optional<Bytes> ReadWholeFile(const fs::path& file) {
    std::error_code error;
    if (!fs::is_regular_file(file, error)) return {}; // opening a folder would succeed, too
    std::ifstream in{file, std::ios::binary | std::ios::ate};
    if (!in) return {};

    constexpr std::streamoff most = 1 << 30; // no file of the game is that large
    if (in.tellg() > most) {
        errno = EFBIG;
        return {};
    }
    Bytes bytes(static_cast<std::size_t>(in.tellg()));
    in.seekg(0);
    in.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    // Another program may have shortened the file meanwhile
    bytes.resize(static_cast<std::size_t>(in.gcount()));
    return bytes;
}

FileWriter::FileWriter(fs::path file) : m_file{FollowLinks(std::move(file))}, m_beside{m_file} {
    m_beside += "." + std::to_string(::getpid()) + ".new";
    std::error_code error;
    if (m_file.has_parent_path()) fs::create_directories(m_file.parent_path(), error);
    m_out.open(m_beside, std::ios::binary);
    // Set the permissions before anything private is written.
    if (auto old = fs::status(m_file, error); fs::exists(old))
        fs::permissions(m_beside, old.permissions(), error);
}

FileWriter::~FileWriter() {
    std::error_code error;
    if (!m_beside.empty()) fs::remove(m_beside, error);
}

FileWriter& FileWriter::Write(std::span<const std::byte> bytes) {
    m_out.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    return *this;
}

bool FileWriter::Commit() {
    m_out.close();
    if (!m_out) return false;
    std::error_code error;
    fs::rename(m_beside, m_file, error);
    if (error) return false;
    m_beside.clear();
    return true;
}

bool WriteWholeFile(const fs::path& file, std::span<const std::byte> bytes) {
    return FileWriter{file}.Write(bytes).Commit();
}
