#pragma once
// Who is in the player's room, and the way out of it.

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
