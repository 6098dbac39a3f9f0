#pragma once
// Reads fields of the dungeons' packets. When one is out of range the whole packet is refused.

#include "Network/KtMsgDispatch.h"

namespace DungeonFields {

inline constexpr std::size_t LongestMessage = 24;
inline constexpr int HighestDungeon = 20, HighestDifficulty = 2, MostMembers = 4;

inline int InRange(int value, int most, int least = 0) {
    if (value < least || value > most) throw KtMsgDispatch::E_Error::BadField;
    return value;
}
inline std::string NotEmpty(std::string text) {
    if (text.empty()) throw KtMsgDispatch::E_Error::BadField;
    return text;
}

} // namespace DungeonFields
