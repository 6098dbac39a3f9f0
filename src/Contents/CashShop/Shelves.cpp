/*
 * Keeps the goods received so far, and their descriptions from a data file. Add merges what
 * arrives into one entry per key. On and Search pick pointers to these entries, which Sort
 * rearranges without copying any goods.
 */
#include "CashShop/Shelves.h"

#include "Graphic/TextCodes.h"
#include "Support/Lines.h"
#include "Support/TextCode.h"

#include <charconv>

void Shelves::Load(const DataFolder& folder) {
    m_texts.clear();
    const auto bytes = folder.Read("data\\ext\\CashShop.QX.tdat");
    if (!bytes) return;
    for (const std::string& line :
         SplitLines({reinterpret_cast<const char*>(bytes->data()), bytes->size()})) {
        const auto fields = SplitString(line, "\t");
        if (fields.size() < 5) continue;
        // Stays 0 if the first field isn't a number. When a serial occurs twice, the later texts
        // win.
        std::uint32_t serial = 0;
        std::from_chars(fields[0].data(), fields[0].data() + fields[0].size(), serial);
        Texts& texts = m_texts[serial];
        std::copy_n(fields.begin() + 1, texts.size(), texts.begin());
        if (texts.back().ends_with('\r')) texts.back().pop_back();
    }
}

void Shelves::Add(const ShopItem& item) {
    constexpr std::size_t most = 5'000; // a server could send new ones forever
    // At the limit, goods that are already known can still be updated.
    if (m_items.size() >= most && !m_items.contains(item.key)) return;
    const auto [found, isNew] = m_items.try_emplace(item.key, item);
    ShopItem& known = found->second;
    if (isNew) {
        // Counts from 1 upwards, and On sorts by it.
        known.arrived = static_cast<int>(m_items.size());
        return;
    }
    const ShopItem before = known;
    known = item;
    known.arrived = before.arrived;
    known.lists |= before.lists;
    // An ordinary entry doesn't wipe out a limited one: if 3 were left and the item now comes as
    // an ordinary one, the 3 stays. A new limited entry replaces the old values.
    if (item.limited() || !before.limited()) return;
    known.kind = before.kind;
    known.open = before.open;
    known.left = before.left;
    known.most = before.most;
    known.period = before.period;
}

const ShopItem* Shelves::Find(ShopKey key) const {
    const auto found = m_items.find(key);
    return found == m_items.end() ? nullptr : &found->second;
}

Shelves::View Shelves::On(int list) const {
    View view;
    for (const auto& [key, item] : m_items)
        if (item.IsOn(list)) view.push_back(&item);
    std::ranges::sort(view, {}, &ShopItem::arrived);
    return view;
}

// Colour codes in names are ignored, but upper and lower case differ. An empty text finds
// everything, and the result still needs Sort.
Shelves::View Shelves::Search(std::string_view text) const {
    View view;
    for (const auto& [key, item] : m_items)
        if (strip_color_codes(item.name).find(text) != std::string::npos) view.push_back(&item);
    return view;
}

void Shelves::Sort(View& view, ShopOrder order) {
    std::ranges::sort(view, [order](const ShopItem* a, const ShopItem* b) {
        if (order == ShopOrder::Dearest && a->price != b->price) return a->price > b->price;
        if (order == ShopOrder::Cheapest && a->price != b->price) return a->price < b->price;
        if (order == ShopOrder::ByName)
            if (const auto first = strip_color_codes(a->name), second = strip_color_codes(b->name);
                first != second)
                return first < second;
        return a->key > b->key; // the newest first
    });
}

const Shelves::Texts& Shelves::Describe(std::uint32_t serial) const {
    // Static, because the function returns a reference.
    static const Texts none;
    const auto found = m_texts.find(serial);
    return found == m_texts.end() ? none : found->second;
}
