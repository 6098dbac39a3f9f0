// Texts about trades and the market.

#include "TestWorld/Messages.h"

// clang-format off
const std::vector<TextGroup> MarketTexts = {
    {56,  {"想和你交易。"}},
    {57,  {"要接受吗？"}},
    // The market: commands for the chat, reasons why something isn't possible, and texts for signs.
    {321, {"/market on", "/market off", "请先脱下装备。", "货架已经满了。", "", "", "", "第 %d 号小店", "请先离开这家店。", "这样的招牌不能挂。",
           "要买下吗？", "开店", "关店", "拆店", "这里不能摆摊。", "这里已经有人摆摊了。", "", "交易的时候不能打开任务。"}},
};
// clang-format on
