#pragma once
// Test screens have the pictures that all windows share. Drawing takes its time, so a test whose window has
// others says so before the window is made:
//
//     DrawPictures({"data\\inter\\InstDungeon"}); // every file whose name begins so

#include <initializer_list>
#include <string_view>

void DrawPictures(std::initializer_list<std::string_view> beginnings);
