#pragma once
// The list of chat rooms. The player joins a room by clicking its row or by typing its number.

#include "ChatRooms/ChatRooms.h"
#include "Interface/Window.h"

class ChannelChatting final : public window {
public:
    static constexpr int Id = WindowId::ChannelChatting;

    ChannelChatting(Ui& ui, ChatRooms& rooms);

private:
    void OnOpen(int) override { m_chosen = -1; } // the chosen room may have ended
    void DrawContent(const Canvas&) override { m_scroll.SetCount(static_cast<int>(m_rooms.rooms().size())); }
    void Choose(int row);
    void Join();

    ChatRooms& m_rooms;
    ScrollModel m_scroll{.visible = 12};
    int m_chosen = -1;
};
