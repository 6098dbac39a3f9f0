/*
 * Creates uniquely named files and folders in the system's temporary place and removes them when
 * their owner goes. The file's state sits behind a shared pointer, so its destructor runs with the
 * last copy; the log given to Create must live until then.
 */
#include "Support/TemporaryFile.h"

#include <cerrno>
#include <cstdlib>
#include <fstream>
#include <string>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

// The folder "temp" in the working folder is used when the system names none.
fs::path TemporaryPlace() {
    std::error_code error;
    auto place = fs::temp_directory_path(error);
    if (error) {
        place = "temp";
        fs::create_directories(place, error);
    }
    return place;
}

// mkstemp and mkdtemp need the six X at the end and overwrite them in the string with the name
// they chose.
std::string NamePattern() { return (TemporaryPlace() / "BCXXXXXX").string(); }

} // namespace

struct CTemporaryFile::File {
    // `path` is declared before `out` and so is ready when the stream opens it. The file exists
    // already and is only emptied, which keeps the permissions mkstemp gave it.
    File(fs::path p, XLog& l) : path{std::move(p)}, out{path, std::ios::binary}, log{l} {}
    File(const File&) = delete;
    File& operator=(const File&) = delete;
    ~File() {
        out.close();
        std::error_code error;
        if (!fs::remove(path, error))
            log.Print("Temporary file stays: %s %s", path.string(), error.message());
    }

    fs::path path;
    std::ofstream out;
    XLog& log;
};

std::optional<CTemporaryFile> CTemporaryFile::Create(XLog& log) {
    auto name = NamePattern();
    auto descriptor = ::mkstemp(name.data()); // creates a new file that belongs to this user
    if (descriptor < 0) return {};
    ::close(descriptor);
    return CTemporaryFile{std::make_shared<File>(name, log)};
}

bool CTemporaryFile::Write(std::string_view bytes) {
    return static_cast<bool>(m_file->out << bytes << std::flush);
}

bool CTemporaryFile::CloseNow() {
    m_file->out.close();
    // Closing writes out what is left, so a full disk can show up here. A second call returns
    // false, because the stream is no longer open.
    return !m_file->out.fail();
}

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
