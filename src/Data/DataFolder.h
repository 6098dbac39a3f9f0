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
    // `root` is the game's folder, which contains "data". `textMask` is the byte with which the texts in data
    // files are masked.
    DataFolder(std::filesystem::path root, std::uint8_t textMask, XLog& log, FileErrors& errors);

    std::optional<Bytes> Read(std::string_view name) const; // nothing when the file is missing or empty
    bool Exists(std::string_view name) const;
    std::filesystem::path Resolve(std::string_view name) const;

    // Logs and reports which check of which function failed on which file. Always false. If the caller
    // doesn't say how bad the loss is, the table of needed files decides.
    bool FileLoadFail(std::string_view routine, int check, std::string_view name) const;
    bool FileLoadFail(std::string_view routine, int check, std::string_view name, Loss loss) const;

    std::string Unmask(std::string text) const; // also masks a plain text
    // Reads a masked field of fixed width, up to the zero that ends the unmasked text.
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
