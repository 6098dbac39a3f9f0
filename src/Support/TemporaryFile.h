#pragma once
// Short-lived files and folders that only this user can read and that clean up after themselves.

#include "Support/Log.h"

#include <filesystem>
#include <memory>
#include <optional>
#include <string_view>

// Copies share the file; it is deleted when the last of them goes away.
class CTemporaryFile {
public:
    static std::optional<CTemporaryFile> Create(XLog& log);

    bool Write(std::string_view bytes); // appends
    bool CloseNow();                    // the file stays until it is released
    const std::filesystem::path& path() const;

private:
    struct File;
    explicit CTemporaryFile(std::shared_ptr<File> file) : m_file{std::move(file)} {}
    std::shared_ptr<File> m_file;
};

class TemporaryFolder {
public:
    TemporaryFolder(); // throws std::filesystem::filesystem_error
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const std::filesystem::path& path() const { return m_path; }

private:
    std::filesystem::path m_path;
};
