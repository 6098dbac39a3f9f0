#pragma once
// Zip archives for patches and crash reports.

#include <filesystem>
#include <string_view>

// Creates an archive that holds one file under the given name (UTF-8).
bool CompressFileToZip(const std::filesystem::path& archive, std::string_view entryName,
                       const std::filesystem::path& source);

// Stops at the first entry that fails. An entry whose name leads out of the folder fails. Letter case doesn't
// matter in the names of existing folders and files.
bool ExtractZipArchive(const std::filesystem::path& folder, const std::filesystem::path& archive);
