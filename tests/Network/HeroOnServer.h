#pragma once
// A hero in the test world, for tests of what its server does. Time only passes when a test says so.

#include "TestWorld/Visitor.h"
#include "TestWorld/WritePictures.h"

#include <gtest/gtest.h>

struct HeroOnServer : testing::Test {
    ManualClock clock;
    ServerLoop loop{clock};
    Servers servers{loop, DrawnWorld(), {0, 0}};
    Visitor hero{loop, servers.ports()};

    void SetUp() override { hero.EnterWorld("first"); }
};
