#pragma once
// The jewels in the hero's items, as far as the server has sent them.

#include <algorithm>
#include <array>
#include <cstdint>

struct Jewel {
    int slot = 0;
    std::array<std::uint16_t, 6> values{};
    std::int32_t id = 0; // id of the item with the jewel; 0: none
    std::uint32_t extra = 0;
};

class Jewels {
public:
    const Jewel* FindJewelItemIndex(std::int32_t item) const {
        const auto found = std::ranges::find(m_jewels, item, &Jewel::id);
        return item != 0 && found != m_jewels.end() ? &*found : nullptr;
    }
    // Beyond the limit the oldest entry is dropped.
    void Add(const Jewel& jewel) {
        auto place = std::ranges::find_if(
            m_jewels, [&](const Jewel& other) { return other.id == jewel.id || other.id == 0; });
        if (place == m_jewels.end()) {
            place = m_jewels.begin() + static_cast<std::ptrdiff_t>(m_next);
            m_next = (m_next + 1) % m_jewels.size();
        }
        *place = jewel;
    }

private:
    std::array<Jewel, 20> m_jewels;
    std::size_t m_next = 0;
};
