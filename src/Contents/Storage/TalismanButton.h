#pragma once
// A button beside the bags that opens the hero's storage for bound items anywhere, at most twice a minute.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Deadline.h"

class Storage;

class TalismanButton {
public:
    TalismanButton(const GameTools& game, Storage& storage);

    void Forget() { m_time = 0; }

private:
    void AddTo(Controls& rows);
    void Click();
    void RecvTime(PacketReader in);

    const GameTools& m_game;
    Storage& m_storage;
    int m_time = 0;   // for how many seconds the hero still has the storage
    Deadline m_pause; // until the button works again
    CRecvRegistHandler<TalismanButton> m_packets;
    Hook m_rows;
};
