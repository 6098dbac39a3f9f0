#pragma once
// Asks for a new room's title and password, or for the password of the room that the player wants to join.

#include "ChatRooms/ChatRooms.h"
#include "Interface/Window.h"

class MakeChannelChattingRoom final : public window {
public:
    static constexpr int Id = WindowId::MakeChannelChattingRoom;
    enum Mode { Making = 1, Password };

    MakeChannelChattingRoom(Ui& ui, ChatRooms& rooms);

private:
    void OnOpen(int mode) override;
    void Make();
    void Join();

    ChatRooms& m_rooms;
};
