/*
 * Runs single login scenes without a server. Each scene reads the LoginData that the fixture
 * holds, so a test changes the data, lets a frame pass and then looks at the buttons or the
 * pixels. Character pictures, the keys of boxes and the texts of messages are checked here as
 * well, without a scene.
 */
#include "SceneTest.h"
#include "Scenes/CGameNoticeScene.h"
#include "Scenes/CSelectServerScene.h"
#include "Scenes/CharacterList.h"
#include "Scenes/CharacterScenes.h"
#include "TestWorld/ServerDouble.h"

using testing::ElementsAre;

namespace {

struct LoginScreensTest : SceneTest {
    LoginData data;

    // Brings a scene up: its buttons become active, Reset takes over the data, and the first frame
    // sets the buttons' states.
    void Show(CGameScene& scene) {
        scene.buttons().active = true;
        scene.Reset();
        Frame(scene);
    }
    void Frame(CGameScene& scene) {
        Pass(20);
        // Update comes before Render, so that the picture and the buttons show the data as they
        // are now.
        scene.Update();
        scene.Render(canvas());
    }
};

TEST_F(LoginScreensTest, ClosedServersStayClosedWhenTheListMoves) {
    // The fourth server has another position value than the rest and counts as closed.
    for (int i = 0; i < 12; ++i) data.servers.push_back({.position = i == 3 ? 0x20 : 0x10});
    CSelectServerScene scene{tools, data};
    Show(scene);
    // Collects the disabled ones among the ten visible rows.
    const auto closedRow = [&] {
        std::vector<int> rows;
        for (int row = 0; row < 10; ++row)
            if (scene.buttons()[CSelectServerScene::FirstRow + row].state == ButtonState::Disabled)
                rows.push_back(row);
        return rows;
    };
    EXPECT_THAT(closedRow(), ElementsAre(3));
    // 12 servers in 10 rows leave 2 to scroll, so 99 ends at 2.
    data.serverLines.ScrollTo(99);
    EXPECT_EQ(data.serverLines.first, 2);
    Frame(scene);
    // The closed server has moved up from row 3 to row 3 - 2 = 1. A state tied to the row would
    // have stayed behind.
    EXPECT_THAT(closedRow(), ElementsAre(1));
    EXPECT_EQ(scene.buttons()[3].GetScrollValue(), Track::Whole);
    EXPECT_EQ(scene.buttons()[2].state, ButtonState::Disabled); // the list is at its end
}

// The texts name only the servers that are listed.
TEST_F(LoginScreensTest, EachServerHasItsOwnName) {
    screen.texts = TestScreen{{{553, {"a", "b", "c", "d", "e", "f", "g", "h", "i", "j", "k", "l"}}}}.texts;
    for (int i = 0; i < 12; ++i) data.servers.push_back({.position = 0x10});
    CSelectServerScene scene{tools, data};
    Show(scene);
    // Returns the pattern of white pixels in a row, which stands for the name written there.
    const auto name = [&](int row) {
        const Rect area = scene.buttons()[CSelectServerScene::FirstRow + row].area();
        std::vector<std::uint32_t> white; // the letters
        for (int y = area.top; y < area.bottom; ++y)
            for (const auto pixel : screen.picture.row<std::uint32_t>(y).subspan(area.left, area.width()))
                white.push_back((pixel & 0xFFFFFF) == 0xFFFFFF);
        return white;
    };
    const auto third = name(2);
    // Two names have to differ first; if nothing were drawn, the comparison below would hold for
    // any row.
    EXPECT_NE(name(0), third);
    data.serverLines.ScrollTo(2);
    Frame(scene);
    // After scrolling by 2, the first row shows the third name.
    EXPECT_EQ(name(0), third);
}

TEST_F(LoginScreensTest, LongNoticesScroll) {
    CGameNoticeScene scene{tools, data};
    // 13 lines fit. The last possible first line is therefore 14 - 13 = 1 for 14 lines and 40 - 13
    // = 27 for 40.
    for (auto [lines, last] : {std::pair{13, 0}, {14, 1}, {40, 27}}) {
        data.notice = "1";
        for (int line = 2; line <= lines; ++line) data.notice += "\r\n" + std::to_string(line);
        Show(scene);
        EXPECT_EQ(data.noticeLines.last, last);
        Frame(scene);
        // The button for scrolling on is of use only when there is something below.
        EXPECT_EQ(scene.buttons()[2].state != ButtonState::Disabled, last > 0);
    }
    EXPECT_EQ(scene.buttons().defaultButton, 0);
}

TEST_F(LoginScreensTest, TheButtonsFitTheSelectedCharacter) {
    // The places of the buttons in the scene, from 0 to 4.
    enum { New, Start, Leave, Delete, Restore };
    // The first slot can play, the second waits for its deletion, and the third is empty.
    data.slots[0] = {.name = "a", .id = 1};
    data.slots[1] = {.name = "b", .id = 2, .deletion_wait = 30};
    CSelectHeroScene scene{tools, data};
    Show(scene);
    // Draws a frame first, since the buttons follow the data only then.
    const auto usable = [&] {
        Frame(scene);
        std::vector<int> buttons;
        for (int i = 0; i < 5; ++i)
            if (scene.buttons()[i].shown && scene.buttons()[i].state != ButtonState::Disabled)
                buttons.push_back(i);
        return buttons;
    };
    EXPECT_THAT(usable(), ElementsAre(New, Start, Leave, Delete));
    data.selected = 1;
    // Who is to be deleted can't be started or deleted again, only restored.
    EXPECT_THAT(usable(), ElementsAre(New, Leave, Restore));
    data.selected = 2;
    EXPECT_THAT(usable(), ElementsAre(New, Leave));
    data.selected = 0;
    data.slots[2] = data.slots[0];
    // With all three slots taken there is no room for a new character.
    EXPECT_THAT(usable(), ElementsAre(Start, Leave, Delete));
    // While the hero is entering, no button may be used at all.
    data.entering = true;
    EXPECT_THAT(usable(), ElementsAre());
}

TEST_F(LoginScreensTest, WhoComesBackFindsHisCharacterLit) {
    for (auto& slot : data.slots) slot = {.name = "a", .id = 1};
    data.selected = 2;
    CSelectHeroScene scene{tools, data};
    // Returns one line of pixels that runs through the picture of the scene.
    const auto row = [&] {
        Frame(scene);
        const auto pixels = screen.picture.row<std::uint32_t>(250);
        return std::vector(pixels.begin(), pixels.end());
    };
    scene.Reset();
    const auto atOnce = row();
    // 50 frames are a second, time enough for a light that slowly fades in. The first frame has to
    // look the same as the last.
    for (int frame = 0; frame < 50; ++frame) Frame(scene);
    EXPECT_EQ(atOnce, row());
}

// The form chooses among the pictures of a grade: at grade 9, form 3 gives 18 and form 4 gives 19.
// Form 6 at that grade and grade 12 both end at picture 9.
TEST_F(LoginScreensTest, CharactersLookLikeTheirRank) {
    struct {
        int gender, kind, grade;
        std::uint32_t form;
        int special, picture;
    } const cases[] = {
        {0, 3, 0, 0, 0, 12},  {1, 3, 6, 0, 0, 26},  {0, 0, 7, 2, 0, 15},  {1, 0, 8, 0, 0, 31},
        {0, 0, 9, 3, 0, 18},  {0, 0, 9, 4, 0, 19},  {1, 0, 9, 5, 0, 34},  {0, 0, 9, 6, 0, 9},
        {1, 0, 10, 2, 0, 42}, {0, 0, 11, 1, 0, 55}, {1, 2, 11, 1, 1, 35}, {0, 2, 1, 1, 2, 22},
        {0, 0, 12, 0, 0, 9},
    };
    for (const auto& [gender, kind, grade, form, special, picture] : cases)
        EXPECT_EQ(slot_image_number(
                      {.choice = {gender, 0, kind}, .grade = grade, .form = form, .special_form = special}),
                  picture);
}

TEST_F(LoginScreensTest, BoxesTakeTheKeysOfTheirPage) {
    CInterface box{tools, {"data\\inter\\2ndPass.dat", "data\\inter\\2ndPass_data.dat"}, {.buttons = 10}};
    for (int page : {1, 5, 7}) {
        box.SetPage(page);
        // Page 0 must leave the page as it was, or the keys pressed below would miss their
        // buttons.
        box.SetPage(0); // ignored
        EXPECT_EQ(box.page(), page);
        box.buttons().press_default(true);
        box.buttons().press_default(false);
        box.buttons().press_cancel(true);
        box.buttons().press_cancel(false);
    }
    // On each of the three pages the default key gives action 40 and the cancel key 41.
    EXPECT_THAT(actions, ElementsAre(40, 41, 40, 41, 40, 41));
}

TEST(LoginMessages, SayWhatThePlayerNeedsToKnow) {
    TestScreen screen{{{142, {"times", "%d times", "%dm", "%ds"}},
                       {143, {"for ever"}},
                       {145, {"You", "are punished", "%s%s left"}},
                       {129, {"Restore %s?"}},
                       {130, {"0", "1", "2", "3", "4", "5", "6"}},
                       {133, {"a"}},
                       {134, {"", "%s days"}},
                       {135, {"b"}},
                       {136, {"c"}}}};
    // Joins the lines with a bar behind each, so that one comparison covers both their text and
    // their order.
    const auto read = [&](const LoginData& data) {
        std::string all;
        for (const auto& line : LoginMessageText(data, screen.texts)) all += line.text + "|";
        return all;
    };
    LoginData data;
    data.message = LoginMsg::Punished;
    data.penalty = {2, 3, 20};
    EXPECT_EQ(read(data), "You|are punished|20s left|times|3 times|");
    data.penalty = {12, AccountPenalty::ForEver, 125};
    // A penalty without end shows neither the time left nor the number of times.
    EXPECT_EQ(read(data), "for ever|");
    data.message = LoginMsg::ReallyRestore;
    // A wait of 169 reads as 6 days, the last entry of group 130.
    data.slots[0] = {.name = "Hero", .id = 1, .deletion_wait = 169};
    EXPECT_EQ(read(data), "Restore Hero?|a|6 days|b|c|");
}

} // namespace
