#include "Platform/FileSystem.h"

#include "Platform/LetterCase.h"

#include <algorithm>
#include <cerrno>
#include <fcntl.h>
#include <string>
#include <sys/stat.h>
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

class Descriptor {
public:
    explicit Descriptor(int fd) : m_fd{fd} {}
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;
    ~Descriptor() {
        if (m_fd >= 0) ::close(m_fd);
    }
    explicit operator bool() const { return m_fd >= 0; }
    operator int() const { return m_fd; }

private:
    int m_fd;
};

bool WriteAll(int fd, std::span<const std::byte> bytes) {
    while (!bytes.empty()) {
        auto written = ::write(fd, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        bytes = bytes.subspan(static_cast<std::size_t>(written));
    }
    return true;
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
    Descriptor in{::open(file.c_str(), O_RDONLY | O_CLOEXEC)};
    struct stat about {};
    if (!in || ::fstat(in, &about) != 0 || !S_ISREG(about.st_mode)) return {};

    Bytes bytes(static_cast<std::size_t>(about.st_size));
    std::size_t done = 0;
    while (done < bytes.size()) {
        auto n = ::read(in, bytes.data() + done, bytes.size() - done);
        if (n < 0 && errno == EINTR) continue;
        if (n < 0) return {};
        if (n == 0) break; // somebody has shortened it
        done += static_cast<std::size_t>(n);
    }
    bytes.resize(done);
    return bytes;
}

bool WriteWholeFile(const fs::path& file, std::span<const std::byte> bytes) {
    std::error_code error;
    if (file.has_parent_path()) fs::create_directories(file.parent_path(), error);

    auto beside = file.string() + ".XXXXXX";
    Descriptor out{::mkstemp(beside.data())};
    if (!out) return false;
    ::fchmod(out, 0644);
    // On the disk before the rename: after a power cut the new name must not hold nothing.
    if (WriteAll(out, bytes) && ::fsync(out) == 0 && ::rename(beside.c_str(), file.c_str()) == 0) return true;
    ::unlink(beside.c_str());
    return false;
}
