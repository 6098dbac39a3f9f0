#pragma once
// Divine protection: what a reset costs, and the points that the player is about to spend. Points are booked
// here first. Then the server is asked for them, effect by effect, and what it refuses is free again.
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
    // Asks the server for points of one effect.
    using Send = std::function<void(std::uint32_t effect, std::uint32_t points)>;

    int selected() const { return static_cast<int>(m_selection.size()); }
    int free() const { return m_free; }
    int total() const { return selected() + m_free; }

    void SetProvidenceSlots(int count); // all free; what was asked for is forgotten
    void AddProvidenceSlots(int count) { m_free += count; }

    // Books one point, when one is free; with request, the server has yet to grant it.
    bool AddProvidenceSelection(std::uint32_t effect, bool request);
    int CountProvidenceValue(std::uint32_t effect) const;
    void ClearProvidenceSelection();
    void ClearProvidenceRequests(); // asks for nothing any more, but leaves the points booked

    enum class Start { Sent, NothingToSend, StillWaiting };
    Start StartProvidenceRequests(const Send& send);
    bool AnswerProvidence(bool granted, const Send& send);
    bool waiting() const { return !m_groups.empty(); } // for an answer

private:
    struct Group {
        std::uint32_t effect;
        std::uint32_t points;
    };

    int m_free = 0;
    std::vector<std::uint32_t> m_selection; // the effect of each spent point
    std::vector<std::uint32_t> m_requests;  // of those that the server wasn't asked for
    std::vector<Group> m_groups;            // the first is being answered, the others follow
};

class ProvidenceTable {
public:
    ProvidenceEntry entry;

    void Load(const DataFolder& folder);

    // The value that goes with an amount below the limit.
    std::optional<std::uint32_t> GetProvidenceFameValue(std::uint32_t amount) const;

    struct ResetCost {
        std::uint32_t item = 0; // 0: none
        std::uint32_t itemsPerPoint = 0;
        std::uint32_t moneyPerPoint = 0;
    };
    ResetCost resetCost() const { return m_resetCost; }
    // 0 when the player can pay for that many points, else the number of the message to show.
    int CheckProvidenceResetCost(int points, std::uint64_t itemsHeld, std::uint64_t money) const;

private:
    struct Fame {
        std::uint32_t limit = 0, value = 0;
    };
    Fame m_fame;
    ResetCost m_resetCost;
};
