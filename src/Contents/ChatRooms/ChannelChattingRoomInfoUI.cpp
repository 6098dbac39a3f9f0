/*
 * Lays out the window with the members of the player's room; its title, rows and check mark are
 * read from ChatRooms through callbacks. The leave button only sends the request, and the window
 * goes when ChatRooms hears from the server that the player has left.
 */
#include "ChatRooms/ChannelChattingRoomInfoUI.h"

#include "Interface/OwnText.h"
#include "Support/At.h"

ChannelChattingRoomInfoUI::ChannelChattingRoomInfoUI(Ui& ui, ChatRooms& rooms)
    : window{ui, {.id = Id, .background = {"CommonUIBack", 0, 5}, .at = {180, 60}}}, m_rooms{rooms} {
    constexpr int step = 18;
    const auto member = [this](int row) -> const ChatRooms::Member& { return At(m_rooms.members(), row); };
    constexpr ButtonLook wide{"CommonUIBtn", 10, {0, 1, 2, 3}};
    Buttons({
        {315, TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
        {291, {330, 278}, wide, [&rooms] { rooms.Leave(); }},
        {289,
         {20, 278},
         wide,
         [&rooms] { rooms.ToggleChannel(); },
         {.checked = [&rooms] { return rooms.talksHere(); }}},
    });
    // The title is a callback because the server can send a new one while the window is open.
    Texts({
        {[&rooms] { return rooms.title(); }, TopMiddle(0, 10), Align::Centre, "$6", {.width = 360}},
        {OwnText("在此说话"), {63, 284}, Align::Centre},
        {OwnText("离开"), {373, 284}, Align::Centre},
    });
    Scroll(m_scroll, {{310, 311, 312}, {412, 44}, {412, 244}});
    // Masters come first, as ChatRooms sorts them to the front when the list is complete.
    List({.scroll = m_scroll,
          .at = {20, 44},
          .step = step,
          .columns = {{[member](int row) { return (member(row).master ? "$6" : "") + member(row).name; },
                       {10, 2}},
                      {[member](int row) { return member(row).text; }, {130, 2}}},
          .row = {385, step}});
}
