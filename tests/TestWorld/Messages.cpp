/*
 * Writes the test world's texts and forbidden words as binary game files. `WriteMessages` joins
 * the general lists, lets `Add` merge each subject's groups into them, and hands the result to
 * `WriteTextTable`, which flattens groups into single entries. Each text is converted from UTF-8
 * and passed through the folder's `Unmask` before it is stored. Contradictory texts and files that
 * can't be written end in an exception, so no test starts with half a set.
 */
#include "TestWorld/Messages.h"

#include "Support/ByteWriter.h"
#include "Support/Format.h"
#include "Support/TextCode.h"
#include "TestWorld/Subject.h"

#include <stdexcept>

namespace {

// clang-format off
const std::vector<TextGroup> Texts = {
    {1,   {"无法读取游戏文件", "", "不用显卡"}},
    {2,   {"磁盘空间不足，要继续吗？"}},
    {4,   {"%s/%s", "%s_%s%s%s_%03d.jpg", // folder and names of screenshots
           "截图已保存：%s", "截图没有通过验证。"}},
    {53,  {"别人可以看你的装备了。"}}, {54, {"别人不能看你的装备了。"}},
    {55,  {"你没有开启查看装备。"}},
    {8,   {"拿不下了：太重，或者没有空位。"}}, // on the ground
    // Descriptions of items.
    {289, {"", "·精良", "·卓越"}},
    {312, {"种类：%s", "", "生命 +%d", "生命 %d $%c%+d$0", "攻击 %d", "攻击 %d $%c%+d$0", "内力 +%d", "防御 $%c%d$0",
           "需要等级 %d", "重量 %d", "命中 $%c%d$0", "闪避 %d", "暴击 %d", "力量 $%c%+d$0", "敏捷 $%c%+d$0",
           "体质 $%c%+d$0", "智慧 $%c%+d$0", "气力 $%c%+d$0", "速度 $%c%+d$0", "运气 $%c%+d$0", "耐久 %d",
           "耐久 %s$0 / %d", "价格 %d", "修炼 %d $%c%+d$0", "$9稀有物品$0", "次数 %d", "天数 %d", "名望 $%c%+d$0",
           "强化石 %d", "打磨 %d", "阳气 %d", "阴气 %d", "元气 %d", "木 %d", "火 %d", "土 %d", "金 %d", "水 %d", "已认主"}},
    {313, {"拳", "剑", "刀", "枪", "拳套", "衣服", "腰带", "项链", "披风", "鞋子", "帽子", "手套", "戒指", "符咒", "杂物",
           "工具", "药锄", "生活工具", "材料", "面具", "宝物", "饰品", "佩饰", "仙器", "神器", "物品", "背饰", "护肩"}},
    {574, {"生命 +%d", "内力 +%d", "防御 +%d", "攻击 +%d", "命中 +%d", "闪避 +%d"}},
    {621, {"交易 %s　寄存 %s", "摆摊 %s　寄送 %s"}},
    // Reasons why something isn't possible with an item.
    {39,  {"这里不能使用。"}},
    {259, {"现在不能更换装备。", "现在不能丢弃物品。", "", "请先放回物品栏。", "交易中的物品不能移动。", "这里用不上这个工具。",
           "副本里不能使用。", "不适合你的职业。"}},
    {260, {"%s找你：", "", "", "", "那里已经有别的物品了。", "请先脱下装备。", "太重了。", "不能放在那里。", "仓库满了。", "", "钱太多了，交易取消了。", "现在不能这样做。",
           "包裹已经到期。"}},
    {272, {"", "", "", "", "无"}}, // the hero's spouse: nobody
    {276, {"", "", "", "", "秒"}},
    {294, {"没有空位了。"}},
    {411, {"没有这个包裹", "还剩 %d 天"}},
    // The storage: the keeper, the password, more room.
    {58,  {"欢迎光临镖局仓库。"}},
    {61,  {"右键单击放入，"}},
    {62,  {"双击取出。"}},
    {63,  {"请妥善保管密码。"}},
    {374, {"请输入仓库密码", "请输入现在的密码", "请输入新密码", "只能使用数字和英文字母。", "新密码至少要四位。",
           "要锁上仓库吗？\n以后开仓需要密码。", "要打开仓库的锁吗？"}},
    {377, {"请稍后再试。"}},
    {530, {"", "", "", "", "", "", "", "", "请稍后再使用。"}},
    {569, {"要扩充一行仓库吗？", "扩充费用：%s文", "需要扩充符：%d个", "钱不够。", "扩充符不够。", "不能再扩充了。",
           "这里不能打开仓库。"}},
    // Buttons that several windows share, and the anvil.
    {463, {"", "", "", "", "", "", "", "进行", "确定", "取消", "", "", "确定", "", "", "", "", "", "", "", "",
           "", "", "更换徽章", "图片", "", "", "", "", "", "", "金钱"}},
    {498, {"装备进化", "装备升华", "材料", "进化需要", "放入的材料", "", "请放入要进化的兵器", "可以进化了", "材料或钱不够", "",
           "", "", "上升", "不变", "下降", "更韧", "已绑定", "已绑定账号", "级", "", "装备进化成功！", "装备没有变化。",
           "装备的等级下降了。", "装备更加坚韧了！", "装备碎了……"}},
    {560, {"", "请注意游戏时间。", "适度游戏，享受健康生活。", "你已经在线%d小时。", "", "", "", "",
           "你玩得有些累了。", "请下线休息，", "做些活动，", "晚些再来。",
           "你已经很疲劳了。", "请马上下线休息，", "不要伤了身体，", "明天再来。"}},
    {566, {"整理", "装备", "武器", "药品", "杂物"}},
    // The buttons of the main bar.
    {323, {"门派聊天", "门派", "聊天室", "组队", "信件", "", "小地图", "展开聊天", "人物资料", "能力", "技艺", "副本", "更多技艺", "称号", "", "",
           "商城", "人物", "物品", "武功", "系统", "符咒"}},
    {410, {"disable_log_ip"}},              // the developers' computers
    {487, {"正在进入青溪村", "请稍候"}},
    {580, {"今日加成：经验", "今日加成：掉落", "今日加成：防御", "今日加成：攻击", "今日加成：金钱", "今日加成：修炼",
           "今日加成：全部"}},
};

// Goes into a file of its own, so its group 1 doesn't collide with group 1 above.
const std::vector<TextGroup> OtherTexts = {{1, {"青溪村"}}};

// Each word becomes one record in the file, with an empty second text.
constexpr std::string_view ForbiddenWords[] = {"傻瓜", "damn"};
// clang-format on

void Write(const DataFolder& folder, std::string_view name, const ByteWriter& content) {
    // `name` has the game's backslashes; `Resolve` turns it into a real path.
    if (!WriteWholeFile(folder.Resolve(name), content.data()))
        throw std::runtime_error{"Can't write " + std::string{name}};
}

} // namespace

// Each text becomes an entry with its group's number, and the group's first entry also tells how
// many follow. A group 5 with three texts gives (5, 2), (5, 0) and (5, 0), and adds 3 to the
// count. A group without texts leaves no trace. `first` is ignored here, so groups that use it
// must go through `Add` before.
void WriteTextTable(const DataFolder& folder, std::string_view name, const std::vector<TextGroup>& groups) {
    ByteWriter entries;
    std::size_t count = 0;
    for (const auto& group : groups) {
        if (group.number < 1) throw std::logic_error{"Groups of texts begin at 1"};
        for (std::size_t i = 0; i < group.texts.size(); ++i, ++count)
            entries.i32(group.number)
                .u32(i == 0 ? group.texts.size() - 1 : 0)
                .shortText(folder.Unmask(FromUtf8(group.texts[i])));
    }
    // The count stands before the entries but is known only after the loop, which is why they are
    // collected separately.
    Write(folder, name, ByteWriter{}.zeros(33).u32(count).bytes(entries.data()));
}

namespace {

// The client only reads one group of each number, so a subject's texts are inserted into the existing group.
void Add(std::vector<TextGroup>& all, const TextGroup& more) {
    // A new group may move the whole vector, so the reference is taken only afterwards, and `more`
    // mustn't be an element of `all`.
    const auto known = std::ranges::find(all, more.number, &TextGroup::number);
    TextGroup& group = known == all.end() ? all.emplace_back(TextGroup{more.number, {}}) : *known;
    // Grows the group but never shrinks it. With two texts in the group, `first` 4 and three new
    // ones, the size becomes 7, and indices 2 and 3 stay empty until somebody fills them.
    group.texts.resize(std::max(group.texts.size(), more.first + more.texts.size()));
    for (std::size_t i = 0; i < more.texts.size(); ++i) {
        auto& text = group.texts[more.first + i];
        // An empty text counts as a gap that anybody may fill, and the same text twice does no
        // harm. Only two different texts for one index are an error, as one of them would silently
        // get lost.
        if (!text.empty() && !more.texts[i].empty() && text != more.texts[i])
            throw std::logic_error{Sprintf("Text {%d, %d} is there twice", more.number, more.first + i)};
        if (text.empty()) text = more.texts[i];
    }
}

} // namespace

void WriteMessages(const DataFolder& folder) {
    // A copy, because the merging below changes it and `WriteMessages` is called for more than one
    // folder.
    auto texts = Texts;
    // These lists are appended without merging, so a group's number may occur in only one of them
    // or in the general list.
    for (const auto* more : {&LoginTexts, &ChatTexts, &HeroTexts, &ShopTexts, &FriendTexts, &MarketTexts,
                             &DungeonTexts, &GuildTexts, &SiegeTexts, &UnionTexts})
        texts.insert(texts.end(), more->begin(), more->end());
    // Subjects come last, so that they find all other groups and can add to them.
    for (const Subject& subject : AllSubjects())
        for (const TextGroup& group : subject.texts) Add(texts, group);
    WriteTextTable(folder, "data\\ext\\misc_05.dat", texts);
    WriteTextTable(folder, "data\\ext\\misc_08.dat", OtherTexts);

    // The same beginning as in the table of texts: 33 zero bytes and the count. For each word
    // follow the bytes 1 and 0, the word and an empty text.
    ByteWriter words;
    words.zeros(33).u32(std::size(ForbiddenWords));
    for (auto word : ForbiddenWords) words.u8(1).u8(0).shortText(folder.Unmask(FromUtf8(word))).shortText("");
    Write(folder, "data\\ext\\misc_01.dat", words);
}
