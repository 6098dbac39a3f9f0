#pragma once
// The button beside the bags that opens the hero's belonging storage from anywhere, twice a minute at most.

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
    int m_time = 0;   // that he still has the storage, in seconds
    Deadline m_pause; // until he may use it again
    CRecvRegistHandler<TalismanButton> m_packets;
    Hook m_rows;
};
