#pragma once
// How much room a text has beside others. Words give way and end where there is no more room. A number is never
// cut, as its beginning is another number.

#include "Interface/Rows.h"

bool IsNumber(std::string_view text);
// Turns the line breaks for which there is no room into blanks: names and titles are chosen by other players.
void KeepLines(std::string& text, int most);

// How wide a text at x may be between two ends.
int WidthBetween(int from, int to, int x, Align align);

// A text or a picture in a list's row, as wide as it would like to be.
struct ListCell {
    const ListData::Column* column;
    int left;
    int right;
    std::string text = {}; // empty for a picture
    bool isNumber = false;
};
// Where the text of a cell may begin and end beside the others of its row.
std::pair<int, int> RoomBetween(int from, int to, const ListCell& cell, const std::vector<ListCell>& row);
