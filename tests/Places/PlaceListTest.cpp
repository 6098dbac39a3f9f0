/*
 * Hangs callbacks on places and records each call as name plus number, so that one list shows
 * order and arguments. Run calls through a range of places whatever the callbacks answer, while
 * Offer stops at the first true. Both ends of a range belong to it.
 */
#include "Places/Places.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

enum class Stop { First, Second, Third, Count };

struct PlaceListTest : testing::Test {
    PlaceList<Stop, bool(int)> places;
    std::vector<std::string> called;
    std::vector<Hook> hooks;

    void Hang(Stop at, std::string name, bool answer = false) {
        hooks.push_back(places.Add(at, [this, name, answer](int number) {
            called.push_back(name + std::to_string(number));
            return answer;
        }));
    }
};

} // namespace

TEST_F(PlaceListTest, CallsByPlaceAndThenByComing) {
    Hang(Stop::Third, "c");
    Hang(Stop::First, "a");
    Hang(Stop::First, "b", true);
    places.Run({Stop::First, Stop::Third}, 7);
    EXPECT_THAT(called, ElementsAre("a7", "b7", "c7"));
}

TEST_F(PlaceListTest, TheFirstThatTakesEndsAnOffer) {
    Hang(Stop::First, "a");
    Hang(Stop::Second, "b", true);
    Hang(Stop::Second, "c");
    EXPECT_EQ(places.Offer({Stop::First, Stop::Third}, 1), Stop::Second);
    EXPECT_THAT(called, ElementsAre("a1", "b1"));
    // The range above reached Second only; Third has no callback, so nobody takes this offer.
    EXPECT_FALSE(places.Offer(Stop::Third, 1));
}

TEST_F(PlaceListTest, AFeatureEndsAndAnotherBeginsWhileTheyAreCalled) {
    hooks.push_back(places.Add(Stop::First, [this](int) {
        // This drops the hook of the callback that is still running, and "gone" with it. The same
        // run must then find the newcomers, even at the current place.
        hooks.clear();
        Hang(Stop::First, "next");
        Hang(Stop::Third, "last");
        return false;
    }));
    Hang(Stop::Second, "gone");
    places.Run({Stop::First, Stop::Third}, 0);
    EXPECT_THAT(called, ElementsAre("next0", "last0"));
}
