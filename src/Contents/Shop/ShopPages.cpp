/*
 * Fills the shop's window with the portrait, the explanations and the names of those who exchange
 * points. Everything is added for all shops in one go; lists of modes and conditions then decide
 * what is visible, so nothing has to be rebuilt when the shop changes. The conditions read the
 * window and the shopping through references, so both must outlive them.
 */
#include "Shop/ShopPages.h"

#include "Interface/Ui.h"

namespace {

// A block of centred lines, one text each, that is visible in the given modes.
struct PageText {
    std::vector<int> modes;
    TextId first;
    int count; // 0: all further texts of the group
    int y;
    int step = 16;
    int x = 115;
};
// A page can have several blocks, with gaps between them. On pages 3 to 5 the lines stand at 179
// and 193, from 221 to 263, and at 291 and 305, which leaves room for the prices from 333 on.
const PageText PageTexts[] = {
    {{1}, {283, 0}, 1, 90},
    {{1}, {283, 1}, 12, 116}, // the others belong to the masters
    {{2, 55}, {282, 0}, 1, 90},
    {{2, 55}, {282, 1}, 0, 116},
    {{3, 4, 5}, {283, 0}, 1, 90},
    {{3, 4, 5}, {325, 0}, 2, 179, 14},
    {{3, 4, 5}, {325, 2}, 4, 221, 14},
    {{3, 4, 5}, {325, 6}, 2, 291, 14},
    {{6}, {380, 0}, 1, 90},
    {{6}, {380, 1}, 7, 116},
    {{6}, {380, 8}, 3, 292},
    {{7}, {409, 0}, 1, 73, 16, 113},
    {{7}, {409, 1}, 4, 116},
    {{7}, {409, 5}, 2, 212},
    {{7}, {409, 7}, 2, 260},
    {{8}, {394, 0}, 1, 90},
    {{8}, {394, 1}, 7, 116},
    {{8}, {394, 8}, 3, 292},
    {{9}, {414, 0}, 1, 90},
    {{9}, {414, 1}, 2, 180},
    {{9}, {414, 7}, 3, 292},
    {{10, 58}, {447, 0}, 1, 90},
    {{10, 58}, {447, 5}, 4, 228},
    {{11}, {449, 0}, 14, 110},
    {{12}, {282, 0}, 1, 90},
    {{12}, {453, 38}, 11, 179, 14},
    {{13}, {453, 49}, 2, 116},
    {{13}, {453, 51}, 15, 179, 14},
    {{14}, {461, 0}, 1, 90},
    {{14}, {461, 3}, 3, 164},
    {{14}, {461, 6}, 8, 228},
    {{57}, {525, 0}, 0, 116},
    {{163, 165}, {282, 0}, 2, 116},
    {{163, 165}, {282, 2}, 3, 202, 24},
    {{163, 165}, {282, 5}, 2, 286, 24},
    {{163, 165}, {282, 7}, 1, 346},
};

void AddPortrait(window& shop, const Shopping& shopping) {
    constexpr int faces = 15; // from this portrait on, another set of pictures is used
    // The picture is worked out from the current kind and shopkeeper, so it needs a kind to be
    // set. Portrait 7 is picture 22.
    shop.Pictures({{[&shopping] {
                        return PictureId{"quest", 0, faces + PortraitOf(*shopping.kind(), shopping.keeper())};
                    },
                    {79, 10},
                    {.when = [&shop, &shopping] {
                        // The list hides the portrait, but a summary keeps it. Portrait 0 means
                        // that nobody is shown.
                        const ShopKind* kind = shopping.kind();
                        return kind && shop.mode() != kind->list && PortraitOf(*kind, shopping.keeper()) > 0;
                    }}}});
}

void AddExplanations(window& shop) {
    constexpr int end = 428; // the buttons begin here
    for (const auto& [modes, first, count, y, step, x] : PageTexts) {
        const int there = shop.ui().texts.GetGameTextCount(first.group) - first.index + 1;
        // A block is cut where the buttons begin: from 116 in steps of 16 there is room for 19
        // lines, the last at 404. The lower limit of 0 keeps a negative number from becoming a
        // count.
        const int shown = std::clamp(count == 0 ? there : std::min(count, there), 0, (end - y) / step);
        if (shown > 0)
            shop.Texts(
                {{first, {x, y}, Align::Centre, "", {.count = shown, .step = {0, step}, .modes = modes}}});
    }
}

// The names of those who exchange points, and what two of them take for it.
void AddChangers(window& shop, const Shopping& shopping) {
    constexpr TextId shopName{324, 0}, heading{325, 8}, prices{325, 9};
    struct Changer {
        std::uint32_t type;
        TextId name;
        bool tellsPrices = false;
    };
    constexpr Changer changers[] = {
        {44, {324, 12}, true}, {89, {324, 13}, true}, {90, {324, 14}}, {91, {324, 16}}, {1044, {324, 15}}};
    shop.Texts({{shopName, {127, 70}, Align::Centre, "", {.modes = {3, 47}}}});
    for (const auto& [type, name, tellsPrices] : changers) {
        // The type is copied because the loop's variables are gone by the time the window asks.
        const auto isHere = [&shopping, who = type] { return shopping.keeper().type == who; };
        shop.Texts({{name, {114, 70}, Align::Centre, "", {.modes = {5, 49}, .when = isHere}}});
        // Those who tell no prices only get a name, which is shown on page 5 and its summary.
        if (!tellsPrices) continue;
        const std::vector<int> pages{3, 4, 5};
        shop.Texts({{heading, {115, 333}, Align::Centre, "", {.modes = pages, .when = isHere}},
                    {prices,
                     {13, 347},
                     Align::Left,
                     "",
                     {.count = 2, .step = {0, 14}, .modes = pages, .when = isHere}}});
    }
}

} // namespace

void AddIntroductions(window& shop, const Shopping& shopping) {
    AddPortrait(shop, shopping);
    AddExplanations(shop);
    AddChangers(shop, shopping);
}
