#include "Platform/FileSystem.h"

#include "Platform/LetterCase.h"

#include <algorithm>
#include <string>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

// The first part of a name, without its trailing blanks; the name keeps the rest.
std::string_view TakePart(std::string_view& name) {
    auto end = std::min(name.find_first_of("/\\"), name.size());
    auto part = name.substr(0, end);
    name.remove_prefix(std::min(end + 1, name.size()));
    return part.substr(0, part.find_last_not_of(' ') + 1);
}

fs::path FindIgnoringCase(const fs::path& folder, std::string_view part) {
    std::string found;
    std::error_code error;
    for (fs::directory_iterator i{folder, error}, end; !error && i != end; i.increment(error)) {
        auto name = i->path().filename().string();
        // Of several that match, always the same one.
        if (EqualIgnoringCase(name, part) && (found.empty() || name < found)) found = std::move(name);
    }
    return folder / (found.empty() ? std::string{part} : found);
}

} // namespace

fs::path ResolvePath(const fs::path& folder, std::string_view name) {
    auto path = name.starts_with('/') ? fs::path{"/"} : folder;
    while (!name.empty()) {
        auto part = TakePart(name);
        if (part.empty() || part == ".") continue;
        auto exact = path / part;
        std::error_code error;
        path = fs::exists(exact, error) ? exact : FindIgnoringCase(path, part);
    }
    return path;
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
    if (!fs::is_regular_file(file, error)) return {}; // a folder opens as well
    std::ifstream in{file, std::ios::binary | std::ios::ate};
    if (!in) return {};

    Bytes bytes(static_cast<std::size_t>(in.tellg()));
    in.seekg(0);
    in.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    bytes.resize(static_cast<std::size_t>(in.gcount())); // somebody may have shortened it
    return bytes;
}

FileWriter::FileWriter(fs::path file) : m_file{std::move(file)}, m_beside{m_file} {
    m_beside += "." + std::to_string(::getpid()) + ".new";
    std::error_code error;
    if (m_file.has_parent_path()) fs::create_directories(m_file.parent_path(), error);
    m_out.open(m_beside, std::ios::binary);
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
