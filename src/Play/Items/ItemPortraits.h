#pragma once
// The large pictures of items, for windows that show many of them. Each is read when it is first shown.

#include "World/World.h"

class ItemPortraits {
public:
    static constexpr int Side = 107;

    explicit ItemPortraits(const World& world) : m_world{world} {}

    const ImgRecord& Get(std::uint32_t item) {
        constexpr std::size_t most = 64; // limits the memory, as a server could send ever new items
        if (m_pictures.size() > most) m_pictures.clear();
        const auto [found, isNew] = m_pictures.try_emplace(item);
        if (isNew) found->second = PutItemData(m_world.files, m_world.data.itemImages, item);
        return found->second;
    }

private:
    const World& m_world;
    std::map<std::uint32_t, ImgRecord> m_pictures;
};
