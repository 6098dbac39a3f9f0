#pragma once
// Finds the packages with the fonts that show the game's texts best and aren't installed yet.

#include <string>

std::string MissingFontPackages(); // names of packages, separated by blanks
