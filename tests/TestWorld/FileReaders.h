#pragma once
// Readers of files that somebody else wrote and that may be damaged. What they read is walked to its last
// pixel, so that a wrong size shows. The fuzzer and the ordinary tests share this list.

#include "Data/Images.h"

#include <span>
#include <string_view>

struct FileReader {
    std::string_view name; // also of the folder that holds its damaged files
    std::string_view file; // which it reads
    void (*read)(const ImageSource& source, std::string_view file);
};

std::span<const FileReader> FileReaders();
