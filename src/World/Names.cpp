/*
 * Draws characters' names as rows of text in a dark box over a head. One function serves the
 * characters under the pointer, the other sorts the players in view by cell and makes a box for
 * each cell. Both only choose the characters; a shared helper places the box by the first of them
 * and keeps it on the screen.
 */
#include "World/Names.h"

#include "Graphic/Quads.h"

#include <algorithm>

namespace {

constexpr int RowHeight = 16;

// One row each, over the first one's head. One of them is lit up.
void DrawNames(const TextPainter& text, std::span<const char_type* const> characters, const char_type* lit) {
    // The place of the box comes from the first character, so an empty group has to end here.
    if (characters.empty()) return;
    int width = 0;
    for (const auto* character : characters) width = std::max(width, text.Width(character->identity.name));
    const Size size{width + 8, RowHeight * static_cast<int>(characters.size())};

    const Point head = characters[0]->screen() + Point{0, characters[0]->box.top};
    // Three names make a box 48 high: over a head at y 40 its corner would be at -12, and is put
    // at 0. The inner max keeps the upper limit from falling below the lower one, which std::clamp
    // doesn't allow.
    const Point corner{std::clamp(head.x - size.width / 2, 0, std::max(800 - size.width, 0)),
                       std::clamp(head.y - size.height - 4, 0, std::max(460 - size.height, 0))};
    draw_solid_quad(text.target(), Box::at(corner, size), Argb(0x50202020));
    Point row = corner;
    for (const auto* character : characters) {
        if (character == lit)
            draw_solid_quad(text.target(), Box::at(row, {size.width, RowHeight}), Argb(0x400080FF));
        text.Draw(row + Point{size.width / 2, 2}, strip_color_codes(character->identity.name),
                  {.align = Align::Centre});
        row.y += RowHeight;
    }
}

} // namespace

void draw_pointed_names(const TextPainter& text, const World& world) {
    constexpr int FirstNameless = 645, LastNameless = 684; // zones in which nobody knows whom he meets
    const auto& view = world.view;
    const int zone = world.zones.number();
    if (!view.pointed || !view.pointed->live() || (zone >= FirstNameless && zone <= LastNameless)) return;
    if (view.stack.size() > 1)
        DrawNames(text, view.stack, view.pointed);
    else
        DrawNames(text, {&view.pointed, 1}, nullptr);
}

void draw_hover_names(const TextPainter& text, const World& world) {
    constexpr std::ptrdiff_t Most = 12; // on one cell
    if (!world.view.allNames) return;
    std::vector<const char_type*> players;
    for (const char_type& character : world.characters.all())
        if (IsPlayer(character.id()) && character.placed() && GameView.contains(character.screen()))
            players.push_back(&character);
    const auto cell = [](const char_type* player) {
        return std::pair{player->motion.at.y, player->motion.at.x};
    };
    // Brings players on the same cell together. Being stable, it keeps them in list order, and the
    // first one is the one lit up.
    std::ranges::stable_sort(players, {}, cell);
    for (auto first = players.begin(); first != players.end();) {
        const auto last =
            std::find_if(first, players.end(), [&](auto* player) { return cell(player) != cell(*first); });
        // Of 15 players on a cell 12 are named. The next round still starts at last, so the other
        // three don't get a second box.
        DrawNames(text, {first, std::min(last, first + std::min(Most, last - first))}, *first);
        first = last;
    }
}
