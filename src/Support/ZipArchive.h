#pragma once
// Zip archives for patches and reports.

#include <filesystem>
#include <string_view>

// A new archive that holds one file under the given name, which is in UTF-8.
bool CompressFileToZip(const std::filesystem::path& archive, std::string_view entryName,
                       const std::filesystem::path& source);

// All or, from the first entry that fails, no more. An entry whose name leads out of the folder fails. The
// names of existing folders and files are met in any letter case.
bool ExtractZipArchive(const std::filesystem::path& folder, const std::filesystem::path& archive);
