#pragma once
// The files that nobody can play without. Of these a damaged one is as bad as a missing one: the client names
// them and ends. It does without any other, with an empty picture or a common one, and a line in the log.

#include "Data/DataFolder.h"

#include <span>

std::span<const std::string_view> NeededFiles();
Loss LossOf(std::string_view file);

// After a file's last record: the log tells when bytes were missing or are left over.
void CheckEnd(const DataFolder& folder, std::string_view routine, std::string_view name,
              const ByteReader& in);
