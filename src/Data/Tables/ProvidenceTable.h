#pragma once
// Divine protection: the price of a reset, and the points that the player is spending. They are booked here.
// Then the server is asked for them, effect by effect; refused points are free again.
//
//     entry.AddProvidenceSelection(effect, true);    // for each point
//     entry.StartProvidenceRequests(send);           // asks for the points of the first effect
//     if (entry.AnswerProvidence(granted, send)) ... // asks for the next; true once all are answered

#include "Data/DataFolder.h"

#include <functional>
#include <optional>
#include <vector>

class ProvidenceEntry {
public:
    // Asks the server to grant points of one effect.
    using Send = std::function<void(std::uint32_t effect, std::uint32_t points)>;

    int selected() const { return static_cast<int>(m_selection.size()); }
    int free() const { return m_free; }
    int total() const { return selected() + m_free; }

    void SetProvidenceSlots(int count); // frees all points and forgets open requests
    void AddProvidenceSlots(int count) { m_free += count; }

    // Books one point if one is free. With `request` the server still has to grant it.
    bool AddProvidenceSelection(std::uint32_t effect, bool request);
    int CountProvidenceValue(std::uint32_t effect) const;
    void ClearProvidenceSelection();
    void ClearProvidenceRequests(); // forgets open requests, but keeps the booked points

    enum class Start { Sent, NothingToSend, StillWaiting };
    Start StartProvidenceRequests(const Send& send);
    bool AnswerProvidence(bool granted, const Send& send);
    bool waiting() const { return !m_groups.empty(); } // for the server's answer

private:
    struct Group {
        std::uint32_t effect;
        std::uint32_t points;
    };

    int m_free = 0;
    std::vector<std::uint32_t> m_selection; // the effect of each spent point
    std::vector<std::uint32_t> m_requests;  // effects of booked points that the server wasn't asked for yet
    std::vector<Group> m_groups;            // the first group waits for its answer, the others follow
};

class ProvidenceTable {
public:
    ProvidenceEntry entry;

    void Load(const DataFolder& folder);

    // The value for an amount below the limit; nothing above it.
    std::optional<std::uint32_t> GetProvidenceFameValue(std::uint32_t amount) const;

    struct ResetCost {
        std::uint32_t item = 0; // 0: no item needed
        std::uint32_t itemsPerPoint = 0;
        std::uint32_t moneyPerPoint = 0;
    };
    ResetCost resetCost() const { return m_resetCost; }
    // 0 when the player can pay for this many points; otherwise the number of the message that says why not.
    int CheckProvidenceResetCost(int points, std::uint64_t itemsHeld, std::uint64_t money) const;

private:
    struct Fame {
        std::uint32_t limit = 0, value = 0;
    };
    Fame m_fame;
    ResetCost m_resetCost;
};
