/*
 * Opens the box on a test screen, types into it and confirms with Enter or a click. The answer
 * comes back through the callbacks given to Ask.
 */
#include "Play/Items/ShopFrontWin.h"
#include "TestScreen/TestScreen.h"

#include <gmock/gmock.h>

namespace {

struct CountBoxTest : testing::Test {
    TestScreen screen;
    std::shared_ptr<ShopFrontWin> box = std::make_shared<ShopFrontWin>(screen.ui);
    // Stays empty until the box answers, so no answer can't be mistaken for an answer with zeros.
    std::optional<CountAnswer> answer;
    int closed = 0;

    void Ask(int mode) {
        screen.ui.windows.AddWindow(box);
        box->Ask(mode, {.most = [] { return 30; },
                        .onAnswer = [this](const CountAnswer& given) { answer = given; },
                        .onClose = [this] { ++closed; }});
        screen.Frame();
    }
};

// Asks for the amount and the price of goods for sale.
TEST_F(CountBoxTest, AsksForAPrice) {
    Ask(CountBox::Price);
    screen.Type("1200");
    screen.Press(Key::Enter);
    ASSERT_TRUE(answer);
    // Only the price was typed, so the count is the 30 that most returned.
    EXPECT_EQ(answer->count, 30);
    EXPECT_EQ(answer->price, 1200u);
    EXPECT_FALSE(box->IsOpenFlag());
    EXPECT_EQ(closed, 1);
}

TEST_F(CountBoxTest, AsksForAText) {
    constexpr Point ok{297 + 60, 349 + 95};
    Ask(CountBox::Text);
    screen.Type("Fresh buns");
    screen.Click(ok);
    ASSERT_TRUE(answer);
    EXPECT_EQ(answer->text, "Fresh buns");
    EXPECT_FALSE(box->IsOpenFlag());
}

} // namespace
