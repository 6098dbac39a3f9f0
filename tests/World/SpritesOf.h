#pragma once
// Creates sprite sets without files. The numbers are the lengths of the actions' sequences; 0 means an action
// without pictures.
//
//     wolf.animation.sprite = SpritesOf({4, 6, 5});

#include "Data/SpriteSet.h"

#include <initializer_list>

inline std::shared_ptr<SpriteSet> SpritesOf(std::initializer_list<int> lengths,
                                            std::shared_ptr<SpriteSet> blows = nullptr) {
    static const auto dot = std::make_shared<const PixelBuffer>(Size{1, 1}, PixelDepth::Rgb565);
    auto set = std::make_shared<SpriteSet>();
    for (int length : lengths) {
        auto& action = set->actions.emplace_back();
        action.directions = 1;
        action.framesPerDirection = std::max(length, 1);
        action.sequence.resize(static_cast<std::size_t>(std::max(length, 1)));
        action.frames.resize(static_cast<std::size_t>(action.framesPerDirection));
        if (length > 0)
            for (auto& frame : action.frames) frame.size = dot->size(), frame.pixels = dot;
    }
    set->attack = std::move(blows);
    return set;
}
