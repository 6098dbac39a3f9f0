/*
 * Checks how long notices stay, which ones are left out, and how a gain becomes a text. Time
 * passes only through Pass, so the tests advance the clock and draw again before they look. Timed
 * notices are recognised by their pixels, ordinary lines by lines().
 */
#include "Graphic/Blocks.h"
#include "TestWorld/EmptyWorld.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::SizeIs;

namespace {

struct NoticesTest : testing::Test, EmptyWorld {
    Notices& notices = world.notices;
};

TEST_F(NoticesTest, TheNewestStayAndLeaveOneByOne) {
    for (int i = 0; i < 9; ++i) notices.add_notice_line(std::to_string(i), White);
    // The same text as the last line isn't added again, so "1" keeps its place among the eight.
    notices.add_notice_line("8", White);
    EXPECT_THAT(notices.lines(), ElementsAre("1", "2", "3", "4", "5", "6", "7", "8"));
    // add_notice_message does repeat the last text, and so pushes out "1". The empty line after it
    // changes nothing.
    notices.add_notice_message("8");
    notices.add_notice_line("", White); // a text that the data lack
    EXPECT_THAT(notices.lines(), ElementsAre("2", "3", "4", "5", "6", "7", "8", "8"));

    CFontMng fonts;
    PixelBuffer picture{FullScreen.size(), PixelDepth::Rgb888};
    const TextPainter text{fonts, RenderTarget{picture}};
    // All lines were added at the same moment, yet each 8000 ms take away just one.
    for (std::size_t left : {8, 7, 6}) {
        notices.Draw(text);
        EXPECT_THAT(notices.lines(), SizeIs(left));
        Pass(8000);
    }
}

TEST_F(NoticesTest, ARepeatedNoticeStandsThereOnceAndLeaves) {
    CFontMng fonts;
    PixelBuffer picture{FullScreen.size(), PixelDepth::Rgb888};
    const RenderTarget screen{picture};
    const auto isDark = [&](int y) {
        // Starts from white each time, so that a pixel of another colour can only come from this
        // Draw.
        fill_rect(screen, FullScreen, White);
        notices.Draw({fonts, screen});
        return (picture.row<std::uint32_t>(y)[195] & 0xFFFFFF) != 0xFFFFFFu;
    };
    for (int times = 0; times < 3; ++times) notices.ShowTimedNotice("It begins", true);
    EXPECT_TRUE(isDark(445));
    EXPECT_FALSE(isDark(420));
    // The notice lasts 5000 ms: it is still there after 4999 and gone one later.
    Pass(4999);
    EXPECT_TRUE(isDark(445));
    Pass(1);
    EXPECT_FALSE(isDark(445));
    notices.ShowTimedNotice("It begins", true);
    // The same text with false takes the notice away at once.
    notices.ShowTimedNotice("It begins", false);
    EXPECT_FALSE(isDark(445));
}

TEST_F(NoticesTest, ALongTextIsCutBetweenCharacters) {
    std::string text;
    // 150 characters of two bytes make 300 bytes. The cut leaves 254, which is 127 whole
    // characters, and the second line is then equal to the first and left out.
    for (int i = 0; i < 150; ++i) text += "\xD6\xD0";
    notices.add_notice_line(text, White);
    notices.add_notice_line(text, White);
    EXPECT_THAT(notices.lines(), ElementsAre(text.substr(0, 254)));
}

TEST_F(NoticesTest, EventsNameANumberAnItemOrASkill) {
    ByteWriter table;
    // The first text of a group is stored together with the number of the others.
    const std::tuple<int, int, const char*> entries[] = {
        {6, 2, "none"}, {6, 0, "cap"},       {6, 0, "sword"},  {7, 8, "%d gold"},
        {7, 0, "b"},    {7, 0, "c"},         {7, 0, "d"},      {7, 0, "a %s"},
        {7, 0, "f"},    {7, 0, "learnt %s"}, {7, 0, "better"}, {7, 0, "%d days"},
    };
    table.zeros(33).u32(std::size(entries));
    for (const auto& [group, count, text] : entries)
        table.i32(group).i32(count).shortText(files.folder.Unmask(text));
    files.Write("texts.dat", table);
    TextDeal messages;
    ASSERT_TRUE(messages.LoadFile(files.folder, "texts.dat"));
    SkillProfile skills;
    skills.infos = {{.id = 3, .name = "Leap", .text = ""}};

    // Weapon 2 picks text 2 of group 6, counted from 0, and puts it into "a %s". An unknown skill
    // gives no text, an unknown gain an error text.
    const std::tuple<Gain, int, std::optional<std::string>> cases[] = {
        {Gain::Mana, 50, "50 gold"},
        {Gain::Weapon, 2, "a sword"},
        {Gain::NewSkill, 3, "learnt Leap"},
        {Gain::NewSkill, 4, std::nullopt},
        {Gain::BetterSkill, 0, "better"},
        {Gain::LessMana, -7, "-7 days"},
        {static_cast<Gain>(20), 0, "string error"},
    };
    for (const auto& [what, value, text] : cases)
        EXPECT_EQ(NoticeMessage(what, value, messages, skills), text) << static_cast<int>(what);
}

} // namespace
