#pragma once
// The merits that a guild gets for its level and for its achievements.

#include "Data/TextDeal.h"
#include "Network/PacketReader.h"
#include "Support/At.h"

#include <optional>
#include <vector>

enum class MeritKind { Base, Achievement };

struct Merit {
    struct Feat { // a condition besides the level
        std::uint32_t id = 0, wanted = 0, done = 0;
        bool IsMet() const { return done != 0 && done >= wanted; }
    };
    struct Effect {
        int kind = 0;
        std::uint32_t value = 0, extra = 0;
    };

    std::uint32_t level = 0; // needed level of the guild
    std::optional<Feat> feat = {};
    std::vector<Effect> effects = {};
    int picture = 0;

    bool IsAvailable(std::uint32_t guildLevel) const {
        return guildLevel >= level && (!feat || feat->IsMet());
    }
};

std::string DescribeLevel(const Merit& merit, const TextDeal& texts);
std::string DescribeFeat(const Merit& merit, const TextDeal& texts);
std::string DescribeEffect(const Merit::Effect& effect, MeritKind kind, const TextDeal& texts);

// One of two lists, sorted by level. The server announces the number of records; a client that no longer
// needs them cancels the transfer.
class MeritList {
public:
    bool empty() const { return m_merits.empty(); }
    int count() const { return static_cast<int>(m_merits.size()); }
    const Merit* Find(int index) const {
        return index >= 0 && index < count() ? &At(m_merits, index) : nullptr;
    }

    bool Begin(std::uint32_t records); // false when the list already exists
    // True when this was the last record.
    bool ReadBase(PacketReader in);
    bool ReadAchievement(PacketReader in);
    void ReadProgress(PacketReader in);
    void Add(Merit merit);
    void Clear() { *this = {}; }

private:
    std::vector<Merit> m_merits;
    std::uint32_t m_left = 0; // records that are still to come
    bool m_begun = false;
};
