// What players read who have to do with each other: parties, letters, the post.

#include "TestWorld/Messages.h"

// clang-format off
const std::vector<TextGroup> FriendTexts = {
    {237, {"队员", "队长"}},
    {238, {"在别处", "在一起"}},
    {306, {"队伍的能力", "", "", "", "队伍获得了%s", "%s暂时停止", "%s结束了", "队伍增加了%s", "%s停止了", "%s消失了"}},
    {307, {"", "同心协力", "互相照应", "步步为营", "齐头并进", "不屈不挠", "势如破竹", "以逸待劳", "声东击西", "围而不攻", "虚张声势",
           "背水一战", "乘胜追击", "坚壁清野", "欲擒故纵", "金蝉脱壳", "反客为主", "抛砖引玉", "釜底抽薪", "青龙之力", "青龙之速",
           "青龙之守", "白虎之力", "白虎之速", "白虎之守", "朱雀之羽", "玄武之甲"}},
};
// clang-format on
