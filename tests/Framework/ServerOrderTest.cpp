// The client learns the same about the hero in whatever order a server tells it, and with pauses within lists.

#include "OnlineGame.h"

#include <gmock/gmock.h>

namespace {

// What the client knows of the hero after a moment in the world.
std::vector<std::string> Arrive(const ServerHabits& habits) {
    constexpr int skills = 1000, moment = 400; // in frames
    OnlineGame game;
    game.loop.habits = habits;
    game.LogIn("first");
    game.EnterWorld();
    for (int frame = 0; frame < moment; ++frame) game.Frame(frame % 8 == 0);

    const World& world = game.client->world;
    const OwnCharData& own = world.own;
    const auto& titles = game.client->game.overheads.titles[world.hero()];
    std::vector<std::string> known{Sprintf("level %d, weight %d of %d, money %d, %d buffs", own.level,
                                           own.own_weight, own.own_max_weight, own.gold,
                                           own.buff_list.size()),
                                   "degree " + titles.degree.text, "fame " + titles.fame.text};
    for (int skill = 0; skill < skills; ++skill)
        if (const int level = world.ask.skillLevel(skill))
            known.push_back(Sprintf("skill %d: %d", skill, level));
    for (const auto place : {ItemContainer::Inventory, ItemContainer::Worn, ItemContainer::Accessories})
        for (const equip_data& item : world.items[place])
            if (!item.empty())
                known.push_back(
                    Sprintf("%d of item %d in %d", item.amount, item.serial, static_cast<int>(place)));
    for (const auto& entry : WindowCatalogue())
        if (game.client->ui.windows.IsShown(entry.id)) known.push_back("window " + std::string{entry.name});
    std::ranges::sort(known);
    return known;
}

} // namespace

TEST(ServerOrderTest, TheOrderDoesntChangeWhatTheClientKnows) {
    constexpr std::uint32_t titlesBeforeHero = 2;
    EXPECT_EQ(Arrive({.order = titlesBeforeHero, .pause = std::chrono::seconds{3}}), Arrive({}));
}

// The shop for points keeps the order of a hero who leaves the world.
TEST(ServerOrderTest, AnOrderWaitsForTheHerosReturn) {
    constexpr int orderSign = 73;
    constexpr std::uint32_t board = 1001, ware = 14001;
    OnlineGame game;
    const auto signShows = [&game] { return game.client->ui.windows.IsShown(orderSign); };
    game.LogIn("first");
    game.EnterWorld();
    game.client->net.game().Send(PacketWriter{7, 14}.u32(board).u32(ware).u16(1));
    game.Until(signShows);
    game.client->net.game().Send({199, 0}); // back to the choice of heroes
    game.UntilScreen(Screen::Heroes);
    EXPECT_FALSE(signShows());
    game.EnterWorld();
    game.Until(signShows);
}
