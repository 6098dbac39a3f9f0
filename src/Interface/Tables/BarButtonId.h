#pragma once
// The numbers of the buttons on the main bar. Each belongs to the feature that adds it; the others name it to hold
// it back:
//
//     m_held = ui.held.Buttons({BarButtonId::Guild, BarButtonId::Letters}, ButtonLock::Inert);

namespace BarButtonId {
enum : int {
    // The panels on the right.
    Status = 0,
    Inventory = 1,
    Skills = 2,
    Options = 3,
    // The small buttons beside the chat.
    GuildChat = 452,
    Guild = 14,
    ChatRooms = 11,
    Party = 13,
    Letters = 15,
    Dungeons = 457,
    // The sliders that say when the hero eats and drinks.
    HitSlider = 19,
    ManaSlider = 20,
    // The others.
    HeroInfo = 4, // opens the window with all values of the hero
    CloseHeroInfo = 451,
    Minimap = 21,
    CloseMinimap = 22,
    UnfoldChat = 453,
    CashShop = 602,
    CardSet = 846,
    Cards = 847,
    MiniGames = 1152,
    Attendance = 1301
};
}
