#pragma once
// Texts are sharpest in fonts that some machines have to install first.

#include <string>

std::string MissingFontPackages(); // their names, with blanks between them
