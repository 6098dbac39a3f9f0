/*
 * Tests the options menu and the window of settings behind it by clicking, dragging and pressing
 * keys. The fixture opens the menu with both volumes at -1000; the tests go on to the settings
 * through button 266 and check the stored options, the look of the buttons, and what is saved or
 * sent to the server.
 */
#include "Options/Options.h"

#include "Play/Chat/Chat.h"
#include "Play/ExitMenu.h"
#include "Play/ServerOptions.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

using testing::ElementsAre;

struct OptionsTest : testing::Test, TestGame {
    // The members below are initialised before this body runs, so the options and the hook are in
    // place when the game starts and the menu opens.
    OptionsTest() {
        option.BGMVolume = option.SoundVolume = -1000;
        Start();
        ui.windows.ShowWindow(1, WindowId::SystemOption);
    }
    // Clicks a button wherever its picture has put it.
    void Press(int button) {
        screen.Frame();
        const auto& pressed = *ui.table.at(button);
        screen.Click(pressed.at + Point{pressed.size.width / 2, pressed.size.height / 2});
    }

    Options gear{tools};
    std::vector<int> menus;
    // Notes the kind instead of leaving the game, and returns true. It is declared after the
    // vector it fills, so it is destroyed first.
    Hook menu = places.exitMenu.Add(ExitMenuPlace::Menu, [this](int kind) {
        menus.push_back(kind);
        return true;
    });
};

TEST_F(OptionsTest, OneWayLeadsOutOfTheGame) {
    Press(268);
    EXPECT_THAT(menus, ElementsAre(ExitMenu::Restart));
}

TEST_F(OptionsTest, VolumesGoInStepsDownToSilence) {
    // The scale runs from -3000 to 0 in steps of 300, with -10,000 for silence. From -2900 a step
    // down would pass the end, so it becomes silence; a step up from there gives -2700.
    option.BGMVolume = -2900;
    Press(266);
    ASSERT_TRUE(ui.windows.IsShown(WindowId::GameSetting));
    Render();
    Press(269);
    EXPECT_EQ(option.BGMVolume, -10'000) << "nothing is left of 100";
    Render();
    EXPECT_EQ(ui.table.at(269)->state, ButtonState::Disabled);
    Press(270);
    EXPECT_EQ(option.BGMVolume, -2700);
    // A full step would lead to 200, so the volume stops at 0.
    option.SoundVolume = -100;
    Render();
    Press(273);
    EXPECT_EQ(option.SoundVolume, 0);
    Render();
    EXPECT_EQ(ui.table.at(273)->state, ButtonState::Disabled);
}

TEST_F(OptionsTest, SlidersStandAtTheVolumes) {
    Press(266);
    struct {
        int volume, value;
        bool quieter, louder;
    } const cases[] = {{-10'000, 0, false, true}, {0, 10'000, true, false}, {-1500, 5000, true, true}};
    // The slider maps -3000 to 0 onto 0 to 10,000: -1500 gives (3000 - 1500) / 3000 * 10,000 =
    // 5000. The render after the change updates the buttons before they are read.
    for (const auto& [volume, value, quieter, louder] : cases) {
        option.SoundVolume = option.BGMVolume = volume;
        Render();
        for (int first : {269, 272}) {
            EXPECT_EQ(ui.table.at(first)->state != ButtonState::Disabled, quieter);
            EXPECT_EQ(ui.table.at(first + 1)->state != ButtonState::Disabled, louder);
        }
        for (int thumb : {283, 284}) EXPECT_EQ(ui.table.at(thumb)->GetScrollValue(), value);
    }
}

TEST_F(OptionsTest, EachVolumeIsSavedWhenItHasBeenChosen) {
    int saved = 0;
    chat.saveOptions = [&saved] { ++saved; };
    Press(266);
    Render();
    Press(269);
    EXPECT_EQ(saved, 1);
    Render();
    const Point thumb = ui.table.at(283)->at + Point{3, 3};
    screen.Press(thumb);
    // Three moves during one drag must not save three times; letting go does it once.
    for (const int way : {5, 10, 15}) screen.Move(thumb - Point{way, 0});
    EXPECT_EQ(saved, 1) << "the player still holds the slider";
    screen.Release(thumb - Point{15, 0});
    EXPECT_EQ(saved, 2);
}

TEST_F(OptionsTest, TheServerKeepsWhatIsSwitchedOff) {
    constexpr Point rooms{570 + 193 + 8, 122 + 2 * 19 + 13}; // the option for chat rooms
    Press(266);
    screen.Click(rooms);
    // Counted separately, the second click would switch the option on again.
    screen.Click(rooms); // two quick clicks count as one
    EXPECT_FALSE(options.Has(ServerOption::Room));
    PacketWriter told{165, 0};
    // One byte for each of the 11 options, 1 for those still on, and a closing 0.
    for (int i = 0; i < 11; ++i) told.u8(i != static_cast<int>(ServerOption::Room));
    EXPECT_THAT(server.Heard(), ElementsAre(told.u8(0)));
}

TEST_F(OptionsTest, TheGraphicsCardCanBeLeftAloneFromTheNextStartOn) {
    Press(266);
    screen.Click({570 + 193 + 8, 236 + 13});
    EXPECT_TRUE(option.EmulationOnly);
}

TEST_F(OptionsTest, TheMenuTakesTheSettingsAlong) {
    int saved = 0;
    chat.saveOptions = [&saved] { ++saved; };
    Press(266);
    screen.Press(Key::Escape);
    // The first Escape already saves the settings; after the second both windows are gone.
    EXPECT_EQ(saved, 1);
    screen.Press(Key::Escape);
    EXPECT_FALSE(ui.windows.IsShown(WindowId::GameSetting));
    EXPECT_FALSE(ui.windows.IsShown(WindowId::SystemOption));
}

} // namespace
