#pragma once
// Pictures that the store's windows share.

#include "Interface/Window.h"
#include "ItemStore/StoreTables.h"
#include "World/World.h"

namespace StoreLook {

inline constexpr std::string_view Sheet = "new_store_ui";
inline constexpr int Words = 556; // group of texts

constexpr ButtonLook Faces(int normal, int hover, int pressed) {
    return {Sheet, 0, {normal, hover, pressed, normal}};
}
inline std::vector<ImageFileName> Files() { return {{std::string{Sheet}, "data\\inter\\new_store_ui.dat"}}; }

// The icon of a kind of money, or of the item that pays.
inline ImgRecord Icon(const Ui& ui, const World& world, const StoreMoney& money) {
    if (money.kind != StoreMoney::Thing) return ui.Picture({Sheet, 1, money.kind - 1});
    return money.thing == 0 ? ImgRecord{}
                            : world.data.itemPictures.Icon(world.data.itemImages.IconOf(money.thing));
}

} // namespace StoreLook
