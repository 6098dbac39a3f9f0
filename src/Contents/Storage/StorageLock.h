#pragma once
// The password of the hero's storage. It is asked for before a locked one opens; "/bpass" changes it.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/ServerOptions.h"

class Storage;

class StorageLock {
public:
    enum class Step { Open, Old, New };

    StorageLock(const GameTools& game, Storage& storage);

    void Ask(Step next);
    void Answer(std::string& typed); // wipes it, and says why a password can't be right
    void Cancel();
    void AskToTurn(); // locks it, or unlocks it, once the player has agreed
    void Forget() { m_accepted = false; }

    bool IsLocked() const { return m_game.options.storageLock(); }
    bool IsOpen() const { return !IsLocked() || m_accepted; }
    Step step() const { return m_step; }

private:
    bool OnCommand(const std::string& line);
    void RecvAnswer(PacketReader in);
    void RecvNext(PacketReader in);
    void RecvChanged(PacketReader in);

    const GameTools& m_game;
    Storage& m_storage;
    Step m_step = Step::Open;
    bool m_accepted = false; // since this hero has come
    CRecvRegistHandler<StorageLock> m_packets;
    std::vector<Hook> m_hooks;
};
