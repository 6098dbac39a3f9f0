// Texts about the hero's values, skills and titles.

#include "TestWorld/Messages.h"

// clang-format off
const std::vector<TextGroup> HeroTexts = {
    {6,   {"剑", "刀", "枪", "拳"}}, // weapons, by class
    {7,   {"内力提高了%d", "体质提高了", "升到了新的等级！", "敏捷提高了", "对%s更加熟练", "力量提高了", "学会了%s！", "武功更加精进",
           "内力变化：%d"}},
    // Titles, by merit.
    {384, {"平民", "义士", "侠士", "豪侠", "大侠", "名宿", "宗师", "掌门", "盟主", "剑侠", "剑圣", "剑仙", "至尊", "传说"}},
    {428, {"积分"}},
    {430, {"真气", "斗志"}},
    {571, {"", "", "", "", "", "", "", "", "", "", "这门武功不能遗忘", "现在不能使用这门武功"}},
    {573, {"经验增加%d%%", "掉落增加%d%%"}},
};
// clang-format on
