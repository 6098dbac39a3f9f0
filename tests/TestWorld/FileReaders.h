#pragma once
// All readers of files that can be damaged. What they have read is then accessed up to its last pixel, so
// that a wrong size is noticed. The fuzzer and the ordinary tests share this list.

#include "Data/Images.h"

#include <span>
#include <string_view>

struct FileReader {
    std::string_view name; // also the name of the folder with its damaged files
    std::string_view file; // the file that it reads
    void (*read)(const ImageSource& source, std::string_view file);
};

std::span<const FileReader> FileReaders();
