#include "Support/TemporaryFile.h"

#include <cerrno>
#include <cstdlib>
#include <fcntl.h>
#include <string>
#include <unistd.h>
#include <utility>

namespace fs = std::filesystem;

namespace {

// "temp" below the working folder serves where the system names no folder of its own.
fs::path TemporaryPlace() {
    std::error_code error;
    auto place = fs::temp_directory_path(error);
    if (error) {
        place = "temp";
        fs::create_directories(place, error);
    }
    return place;
}

std::string NamePattern() { return (TemporaryPlace() / "BCXXXXXX").string(); }

} // namespace

struct CTemporaryFile::File {
    File(fs::path p, int d, XLog& l) : path{std::move(p)}, descriptor{d}, log{l} {}
    File(const File&) = delete;
    File& operator=(const File&) = delete;
    ~File() {
        Close();
        std::error_code error;
        if (!fs::remove(path, error))
            log.Print("Temporary file stays: %s %s", path.string(), error.message());
    }

    bool Close() {
        if (descriptor < 0) return true;
        return ::close(std::exchange(descriptor, -1)) == 0;
    }

    fs::path path;
    int descriptor;
    XLog& log;
};

std::optional<CTemporaryFile> CTemporaryFile::Create(XLog& log) {
    auto name = NamePattern();
    auto descriptor = ::mkostemp(name.data(), O_CLOEXEC);
    if (descriptor < 0) return {};
    return CTemporaryFile{std::make_shared<File>(name, descriptor, log)};
}

bool CTemporaryFile::Write(std::string_view bytes) {
    while (!bytes.empty()) {
        auto written = ::write(m_file->descriptor, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        bytes.remove_prefix(static_cast<std::size_t>(written));
    }
    return true;
}

bool CTemporaryFile::CloseNow() { return m_file->Close(); }

const fs::path& CTemporaryFile::path() const { return m_file->path; }

TemporaryFolder::TemporaryFolder() {
    auto name = NamePattern();
    if (!::mkdtemp(name.data()))
        throw fs::filesystem_error{"No temporary folder", name, {errno, std::generic_category()}};
    m_path = name;
}

TemporaryFolder::~TemporaryFolder() {
    std::error_code error;
    fs::remove_all(m_path, error);
}
