#pragma once
// Zip archives for patches and crash reports.

#include <cstdint>
#include <filesystem>
#include <string_view>

// Creates an archive that holds one file under the given name (UTF-8).
bool CompressFileToZip(const std::filesystem::path& archive, std::string_view entryName,
                       const std::filesystem::path& source);

// Whether shells or git obey a file of this name when somebody opens a terminal in its folder: it is hidden,
// or is the "HEAD" that makes the folder a repository, whose settings name commands.
bool IsObeyed(const std::filesystem::path& name);

// Stops at the first entry that fails. An entry whose name leads out of the folder fails, and one that would
// be obeyed is left out. Letter case doesn't matter in the names of existing folders and files.
//
// Archives share `room`, in bytes. One that needs more than is left isn't extracted, and leaves nothing to
// the next ones: they may hold newer files, which it would replace at the next start.
bool ExtractZipArchive(const std::filesystem::path& folder, const std::filesystem::path& archive,
                       std::uint64_t& room);
