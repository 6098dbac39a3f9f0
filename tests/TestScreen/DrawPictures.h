#pragma once
// Draws pictures for a test. Those that all windows share always exist. Since drawing takes time, a test must
// ask for all others before it creates the window:
//
//     DrawPictures({"data\\inter\\InstDungeon"}); // all files whose names begin like this

#include <initializer_list>
#include <string_view>

void DrawPictures(std::initializer_list<std::string_view> beginnings);
