#pragma once
// Shows who is in the player's chat room, and lets the player leave it.

#include "ChatRooms/ChatRooms.h"
#include "Interface/Window.h"

class ChannelChattingRoomInfoUI final : public window {
public:
    static constexpr int Id = WindowId::ChannelChattingRoomInfoUI;

    ChannelChattingRoomInfoUI(Ui& ui, ChatRooms& rooms);

private:
    void DrawContent(const Canvas&) override {
        m_scroll.SetCount(static_cast<int>(m_rooms.members().size()));
    }

    ChatRooms& m_rooms;
    ScrollModel m_scroll{.visible = 12};
};
