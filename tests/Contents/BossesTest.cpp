#include "Bosses/BossTable.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(BossTableTest, APartStandsForItsBoss) {
    EXPECT_EQ(WholeBossOf(12573, 224), 12254);
    EXPECT_EQ(WholeBossOf(12589, 224), 12589);
    EXPECT_EQ(WholeBossOf(45761, 979), 45778);
    EXPECT_EQ(WholeBossOf(46114, 980), 46115);
    EXPECT_EQ(WholeBossOf(45761, 0), 45761);
}

TEST(BossTableTest, ZonesHaveTheirKinds) {
    EXPECT_THAT(BossKindsOf(979), ElementsAre(1, 3));
    EXPECT_TRUE(BossKindsOf(0).empty());
}

TEST(BossTableTest, TheFirstAttackOfMostBossesHasASoundOfItsOwn) {
    const struct {
        int kind, blow, sound;
    } cases[] = {{1, 0, 225}, {2, 1, 235}, {2, 2, 234}, {3, 0, 0},
                 {3, 1, 240}, {7, 0, 344}, {7, 1, 348}, {11, 1, 26}};
    for (const auto& [kind, blow, sound] : cases)
        EXPECT_EQ(SoundOf(kind, {.blow = blow, .sound = 4}), sound) << kind << " " << blow;
}
