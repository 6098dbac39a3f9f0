#pragma once
// More lines for a storage that grows: the server names the price, and the player agrees to it.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"

#include <map>

class Storage;

class StorageExtension {
public:
    StorageExtension(const GameTools& game, Storage& storage);

    void Ask(int line); // the first that he doesn't have yet
    void Forget();      // the question, if there is one

private:
    void LoadStorageExtendTable();
    std::optional<std::uint64_t> PriceOf(int line);
    void RecvCheckAsk(PacketReader in);
    void RecvAsk(PacketReader in);

    const GameTools& m_game;
    Storage& m_storage;
    std::map<std::uint64_t, std::uint64_t> m_prices; // by the line
    std::weak_ptr<const void> m_question;            // lives as long as it is open
    CRecvRegistHandler<StorageExtension> m_packets;
};
