#pragma once
// The password of the hero's storage. It is needed to open a locked one. The command "/bpass" changes it.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/ServerOptions.h"

class Storage;

class StorageLock {
public:
    enum class Step { Open, Old, New };

    StorageLock(const GameTools& game, Storage& storage);

    void Ask(Step next);
    void Answer(std::string& typed); // clears `typed`, and tells the player why a password isn't valid
    void Cancel();
    void AskToTurn(); // locks or unlocks the storage after the player has confirmed it
    void Forget() { m_accepted = false; }

    bool IsLocked() const { return m_game.options.storageLock(); }
    bool IsOpen() const { return !IsLocked() || m_accepted; }
    Step step() const { return m_step; }

private:
    bool OnCommand(const std::string& line);
    void Send(const std::string& password);
    void RecvAnswer(PacketReader in);
    void RecvNext(PacketReader in);
    void RecvChanged(PacketReader in);

    const GameTools& m_game;
    Storage& m_storage;
    Step m_step = Step::Open;
    bool m_accepted = false; // since the hero has entered the world
    CRecvRegistHandler<StorageLock> m_packets;
    std::vector<Hook> m_hooks;
};
