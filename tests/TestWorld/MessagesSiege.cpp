// Texts about castles and sieges.

#include "TestWorld/Messages.h"

// clang-format off
const std::vector<TextGroup> SiegeTexts = {
    // Calls for help, the castles' names, hidden treasures, and messages about gates and the hero.
    {227, {"", "守城方", "攻城方", "请你使用火炮，要去吗？", "云山城", "碧水城", "赤霞城", "镇城之宝", "玉玺", "宝剑", "宝图", "",
           "的东门破了！", "的中门破了！", "的西门破了！", "的东门修好了。", "的中门修好了。", "的西门修好了。",
           "你踩中了陷阱！", "烟雾挡住了视线！", "脚下着火了！", "你被网住了！", "城中", "尚无宝物"}},
    {228, {"", "城主"}},
    {232, {"名次"}}, {233, {"门派"}},
    {468, {"火炮", "目标", "在地图上点一下，再按确定。", "请先选择目标。", "15000"}},
    {469, {"城池之战", "门派", "人数", "等级", "徽章", "可以参加", "城池发展", "城墙", "兵营", "粮仓", "工坊", "学堂",
           "城门", "神木"}},
};
// clang-format on
