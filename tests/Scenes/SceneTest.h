/*
 * Gives tests of screens a recorded world in which a clicked button leaves its number in actions.
 * The members build on one another in the order they stand: images reads world, and tools takes
 * images and numbered.
 */
#pragma once
// The screens before the game, with their pictures, but without servers.

#include "Scenes/CGameScene.h"
#include "TestScreen/TestScreen.h"
#include "TestWorld/WritePictures.h"

#include <gmock/gmock.h>

struct SceneTest : testing::Test {
    TestScreen screen;
    RecordedErrors errors;
    DataFolder world{DrawnWorld(), TestFolder::TextMask, screen.log, errors};
    ImageSource images{world, screen.picture.depth()};
    std::vector<int> actions; // numbers of the clicked buttons
    SceneActions numbered = Numbered();
    SceneTools tools{screen.ui, images, numbered};

    Canvas canvas() { return {RenderTarget{screen.picture}, screen.fonts}; }
    void Pass(Milliseconds time) {
        screen.time.Advance(time);
        screen.clock.BeginFrame();
        screen.picture.clear();
    }

private:
    SceneActions Numbered() {
        SceneActions all;
        // The actions hold a pointer to this fixture, so it must stay in place.
        for (int code = 1; code < 50; ++code) all[code] = [this, code] { actions.push_back(code); };
        return all;
    }
};
