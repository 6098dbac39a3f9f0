/*
 * Books the points that the player spends and settles them with the server one effect at a time. A
 * booked point moves from the free count to the selection; a requested one also waits in a list,
 * which is grouped by effect when sending starts. Each answer removes the front group, gives its
 * points back if they were refused, and sends the next. Load fills the limit and the prices
 * against which amounts are checked.
 */
#include "Data/Tables/ProvidenceTable.h"

#include "Data/Tables/ReadTable.h"

#include <algorithm>

void ProvidenceEntry::SetProvidenceSlots(int count) {
    ClearProvidenceSelection();
    m_free = count;
}

bool ProvidenceEntry::AddProvidenceSelection(std::uint32_t effect, bool request) {
    if (m_free <= 0) return false;
    --m_free;
    m_selection.push_back(effect);
    if (request) m_requests.push_back(effect);
    return true;
}

int ProvidenceEntry::CountProvidenceValue(std::uint32_t effect) const {
    return static_cast<int>(std::ranges::count(m_selection, effect));
}

void ProvidenceEntry::ClearProvidenceSelection() {
    // The points must be counted before the selection is emptied. Without groups, a late answer
    // finds nothing to settle.
    m_free += selected();
    m_selection.clear();
    m_requests.clear();
    m_groups.clear();
}

void ProvidenceEntry::ClearProvidenceRequests() { m_requests.clear(); }

ProvidenceEntry::Start ProvidenceEntry::StartProvidenceRequests(const Send& send) {
    if (waiting()) return Start::StillWaiting;
    if (m_requests.empty()) return Start::NothingToSend;
    // Sorting puts equal effects side by side, so that one pass can count them: 7, 3, 7 becomes
    // one point for 3 and two for 7, and 3 is sent first.
    std::ranges::sort(m_requests);
    for (auto effect : m_requests) {
        if (m_groups.empty() || m_groups.back().effect != effect) m_groups.push_back({effect, 0});
        ++m_groups.back().points;
    }
    m_requests.clear();
    send(m_groups.front().effect, m_groups.front().points);
    return Start::Sent;
}

bool ProvidenceEntry::AnswerProvidence(bool granted, const Send& send) {
    if (m_groups.empty()) return false;
    auto answered = m_groups.front();
    m_groups.erase(m_groups.begin());
    for (; !granted && answered.points > 0; --answered.points) {
        auto last = std::ranges::find(m_selection.rbegin(), m_selection.rend(), answered.effect);
        if (last == m_selection.rend()) break;
        // The base of a reverse iterator lies one element behind it, so the extra step is needed
        // to erase the found point itself, the latest of this effect.
        m_selection.erase(std::next(last).base());
        ++m_free;
    }
    if (m_groups.empty()) return true;
    send(m_groups.front().effect, m_groups.front().points);
    return false;
}

void ProvidenceTable::Load(const DataFolder& folder) {
    *this = {};
    ReadTable(folder, "providence_fame", [&](std::uint32_t key, std::uint32_t limit, std::uint32_t value) {
        if (key == 1) m_fame = {limit, value};
    });
    ReadTable(
        folder, "providence_reset",
        [&](std::uint32_t, std::uint32_t key, std::uint32_t item, std::uint32_t items, std::uint32_t money) {
            if (key == 1) m_resetCost = {item, items, money};
        });
}

std::optional<std::uint32_t> ProvidenceTable::GetProvidenceFameValue(std::uint32_t amount) const {
    // Without a record the limit is 0, so no amount has a value.
    if (amount >= m_fame.limit) return {};
    return m_fame.value;
}

int ProvidenceTable::CheckProvidenceResetCost(int points, std::uint64_t itemsHeld,
                                              std::uint64_t money) const {
    constexpr int tooFewItems = 2274, tooLittleMoney = 2262;
    // In 64 bits the price can't wrap: 3 points at 2,000,000,000 each cost 6,000,000,000. A
    // negative number of points costs nothing.
    auto count = static_cast<std::uint64_t>(std::max(points, 0));
    if (m_resetCost.item != 0 && itemsHeld < count * m_resetCost.itemsPerPoint) return tooFewItems;
    if (money < count * m_resetCost.moneyPerPoint) return tooLittleMoney;
    return 0;
}
