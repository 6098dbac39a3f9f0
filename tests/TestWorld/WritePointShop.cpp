/*
 * Puts the boards of the shop for points at the numbers 68 to 85 of a group that it shares with
 * other boards, and leaves existing boards at other numbers as they are.
 */
#include "TestWorld/WritePointShop.h"

#include "TestWorld/Boards.h"

void AddPointShopBoards(ImageGroup& boards) {
    constexpr std::size_t count = 86;
    // Only ever grows the group, so that 85, the highest number used below, exists. New slots that
    // get no board here stay small panels.
    boards.resize(std::max(boards.size(), count), {Art::DrawPanel({8, 8}), Stored::Blended});
    const auto panel = [&boards](std::size_t number, Size size) {
        boards[number] = {Art::DrawPanel(size), Stored::Blended};
    };
    boards[68] = Board({800, 460}, {{96, 12, 268, 36}}, {});
    panel(69, {480, 386});                                     // the main page
    panel(70, {680, 386});                                     // a shelf
    panel(71, {680, 386});                                     // what he has bought
    panel(72, {680, 386});                                     // the cart
    boards[73] = Board({515, 400}, {{20, 72, 495, 360}}, {});  // explains the shop
    boards[74] = Board({682, 352}, {{194, 58, 656, 342}}, {}); // one thing
    boards[75] = Board({302, 390}, {{52, 222, 250, 328}}, {});
    boards[76] = Board({302, 390}, {{52, 232, 250, 328}}, {});
    boards[77] = Board({202, 196}, {}, {});
    boards[78] = Board({515, 400}, {{28, 62, 486, 358}}, {}); // an order
    boards[79] = {Art::DrawButton({35, 35}, Art::Sign::Check)[0], Stored::Blended};
    // The first face of a check button. The second face is number 81, with a panel between them.
    panel(80, {250, 56});
    boards[81] = {Art::DrawButton({35, 35}, Art::Sign::Check)[1], Stored::Blended};
    panel(82, {29, 43});
    panel(83, {145, 162}); // behind one thing
    panel(84, {792, 32});  // what is announced
    panel(85, {456, 18});
}
