#pragma once
// Temporary files and folders that only this user can read. They delete themselves.

#include "Support/Log.h"

#include <filesystem>
#include <memory>
#include <optional>
#include <string_view>

// Copies share the file; the last copy deletes it.
class CTemporaryFile {
public:
    static std::optional<CTemporaryFile> Create(XLog& log);

    bool Write(std::string_view bytes); // appends
    // The file itself stays until the last copy is destroyed. Nothing in the game uses it.
    bool CloseNow();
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
