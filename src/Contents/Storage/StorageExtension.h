#pragma once
// Adds lines to a storage that can grow: the server names the price, and the player confirms it.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"

#include <map>

class Storage;

class StorageExtension {
public:
    StorageExtension(const GameTools& game, Storage& storage);

    void Ask(int line); // `line` is the first one that the hero doesn't have yet
    void Forget();      // closes an open question

private:
    void LoadStorageExtendTable();
    std::optional<std::uint64_t> PriceOf(int line);
    void RecvCheckAsk(PacketReader in);
    void RecvAsk(PacketReader in);

    const GameTools& m_game;
    Storage& m_storage;
    std::map<std::uint64_t, std::uint64_t> m_prices; // by line
    std::weak_ptr<const void> m_question;            // expires when the question is closed
    CRecvRegistHandler<StorageExtension> m_packets;
};
