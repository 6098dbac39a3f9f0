#pragma once
// The game's data folder: finds files by the names that the game uses ("data\ext\npc_info.dat", any letter
// case), reads them whole, unmasks their texts and reports what can't be read.
//
//     auto bytes = folder.Read("data\\ext\\zone_info.dat");
//     if (!bytes) return folder.FileLoadFail("Load_Profile", 3, name);

#include "Platform/FileSystem.h"
#include "Support/ByteReader.h"
#include "Support/ErrorMsg.h"
#include "Support/Log.h"

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

class DataFolder {
public:
    // The root is the game's folder, which holds "data". The mask is the one byte that hides the texts of
    // data files.
    DataFolder(std::filesystem::path root, std::uint8_t textMask, XLog& log, FileErrors& errors);

    std::optional<Bytes> Read(std::string_view name) const; // nothing when missing or empty
    bool Exists(std::string_view name) const;
    std::filesystem::path Resolve(std::string_view name) const;

    // Logs which check of which routine failed on which file, and reports it. Always false. How bad it is
    // says the table of needed files, where the caller doesn't know better.
    bool FileLoadFail(std::string_view routine, int check, std::string_view name) const;
    bool FileLoadFail(std::string_view routine, int check, std::string_view name, Loss loss) const;

    std::string Unmask(std::string text) const; // masks as well
    // A masked field of that many bytes, up to the text's own zero: a masked byte can be zero itself.
    std::string MaskedText(ByteReader& in, std::size_t width) const;
    std::uint8_t textMask() const { return m_mask; }
    XLog& log() const { return m_log; }
    FileErrors& errors() const { return m_errors; }

private:
    PathFinder m_files;
    std::uint8_t m_mask;
    XLog& m_log;
    FileErrors& m_errors;
};
