#pragma once
// A library of the old platform with nothing but a table of texts, by their numbers.

#include "Support/ByteWriter.h"

#include <map>

ByteWriter TextLibrary(const std::map<int, std::u16string>& said);
