#pragma once
// Elements by a number of type int or of an enum, which C++ doesn't take as an index without a cast.

#include <iterator>
#include <stdexcept>
#include <string>

// Throws std::out_of_range when there is no such element.
template <typename Things, typename Number>
constexpr decltype(auto) At(Things&& things, Number number) {
    const auto index = static_cast<std::size_t>(number);
    if (index >= std::size(things)) throw std::out_of_range{"No element " + std::to_string(index)};
    return things[index];
}

// Null when there is no such element.
template <typename Things, typename Number>
constexpr auto* FindAt(Things& things, Number number) {
    const auto index = static_cast<std::size_t>(number);
    return index < std::size(things) ? &things[index] : nullptr;
}
