#include "TestWorld/Messages.h"

#include "Support/ByteWriter.h"
#include "Support/TextCode.h"

#include <stdexcept>

namespace {

// clang-format off
const std::vector<TextGroup> Texts = {
    {1,   {"无法读取游戏文件"}},
    {2,   {"磁盘空间不足，要继续吗？"}},
    {4,   {"%s/%s", "%s_%s%s%s_%03d.jpg", // where pictures go, and their names
           "截图已保存：%s", "截图没有通过验证。"}},
    {71,  {"启动", "请从启动程序进入游戏。"}},
    // The main bar's buttons.
    {323, {"门派聊天", "门派", "聊天室", "组队", "信件", "", "小地图", "展开聊天", "人物资料", "", "", "副本", "", "", "", "",
           "商城", "人物", "物品", "武功", "系统", "符咒"}},
    {360, {"ChatLog"}},                     // a folder
    {410, {"disable_log_ip"}},              // the developers' computers
    {487, {"正在进入青溪村", "请稍候"}},
    {580, {"今日加成：经验", "今日加成：掉落", "今日加成：防御", "今日加成：攻击", "今日加成：金钱", "今日加成：修炼",
           "今日加成：全部"}},
};

const std::vector<TextGroup> ChallengeTexts = {
    {1, {"初出茅庐", "打败十只灰狼。", "回到村长那里。"}},
    {2, {"山贼克星", "打败山贼头目。"}},
};
const std::vector<TextGroup> OtherTexts = {{1, {"青溪村"}}};

constexpr std::string_view ForbiddenWords[] = {"傻瓜", "damn"};
// clang-format on

void Write(const DataFolder& folder, std::string_view name, const ByteWriter& content) {
    if (!WriteWholeFile(folder.Resolve(name), content.data()))
        throw std::runtime_error{"Can't write " + std::string{name}};
}

} // namespace

void WriteTextTable(const DataFolder& folder, std::string_view name, const std::vector<TextGroup>& groups) {
    ByteWriter entries;
    std::size_t count = 0;
    for (const auto& group : groups)
        for (std::size_t i = 0; i < group.texts.size(); ++i, ++count)
            entries.i32(group.number)
                .u32(i == 0 ? group.texts.size() - 1 : 0)
                .shortText(folder.Unmask(FromUtf8(group.texts[i])));
    Write(folder, name, ByteWriter{}.zeros(33).u32(count).bytes(entries.data()));
}

void WriteMessages(const DataFolder& folder) {
    auto texts = Texts;
    texts.insert(texts.end(), LoginTexts.begin(), LoginTexts.end());
    WriteTextTable(folder, "data\\ext\\misc_05.dat", texts);
    WriteTextTable(folder, "data\\ext\\misc_07.dat", ChallengeTexts);
    WriteTextTable(folder, "data\\ext\\misc_08.dat", OtherTexts);

    ByteWriter words;
    words.zeros(33).u32(std::size(ForbiddenWords));
    for (auto word : ForbiddenWords) words.u8(1).u8(0).shortText(folder.Unmask(FromUtf8(word))).shortText("");
    Write(folder, "data\\ext\\misc_01.dat", words);
}
