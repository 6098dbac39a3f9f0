/*
 * Holds the shop's cart as a list in memory and mirrors its keys in a small text file. The first
 * use of lines() fills the list, Add and Remove work on that list, and Save writes it after a
 * change.
 */
#include "CashShop/ShopCart.h"

#include "Platform/FileSystem.h"
#include "Support/Format.h"
#include "Support/TextCode.h"

#include <cstdio>

namespace {

constexpr std::string_view File = "data\\CashShopCart.dat"; // for each item "board serial" and a tab

} // namespace

std::vector<CartLine>& ShopCart::lines() {
    if (m_lines) return *m_lines;
    m_lines.emplace();
    const auto bytes = m_folder.Read(File);
    if (!bytes) return *m_lines;
    constexpr std::size_t longest = 1024;
    // A full cart needs at most 16 * 22 = 352 bytes, as an entry is two numbers of up to ten
    // digits, a space and a tab. The limit therefore cuts off no real entry.
    const std::string text{reinterpret_cast<const char*>(bytes->data()), std::min(bytes->size(), longest)};
    for (const std::string& token : SplitString(text, "\t", true)) {
        ShopKey key;
        if (m_lines->size() < Most && std::sscanf(token.c_str(), "%u %u", &key.board, &key.serial) == 2 &&
            std::ranges::count(*m_lines, key, &CartLine::key) == 0)
            m_lines->push_back({key});
    }
    return *m_lines;
}

bool ShopCart::Add(ShopKey key) {
    auto& all = lines();
    if (std::ranges::count(all, key, &CartLine::key) > 0) return true;
    if (all.size() >= Most) return false;
    all.push_back({key});
    Save();
    return true;
}

void ShopCart::Remove(const std::vector<ShopKey>& keys) {
    if (std::erase_if(lines(), [&](const CartLine& line) { return std::ranges::count(keys, line.key) > 0; }) >
        0)
        Save();
}

// Needs m_lines to be filled: Add and Remove both go through lines() first.
void ShopCart::Save() const {
    const auto path = m_folder.Resolve(File);
    if (m_lines->empty()) {
        std::error_code nothing;
        std::filesystem::remove(path, nothing);
        return;
    }
    std::string text;
    for (const CartLine& line : *m_lines) text += Sprintf("%d %d\t", line.key.board, line.key.serial);
    WriteWholeFile(path, std::as_bytes(std::span{text}));
}
