#pragma once
// The old chest of a quest. Each key turns one of its three reels, starting from the left. The server decides
// what they show and what the player wins.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"
#include "TreasureChest/Reels.h"

class TreasureChest {
public:
    explicit TreasureChest(const GameTools& game);

    const Reels& reels() const { return m_reels; }
    const std::string& name() const { return m_name; }
    int keys() const { return m_keys; }
    bool isUpgraded() const { return m_upgraded; }
    bool runs() const { return m_runs; }
    Milliseconds blink() const { return m_blink; }
    bool IsChosen(int slot) const { return At(m_chosen, slot); }
    bool HasKeyFor(int slot) const { return m_keys > slot; }
    bool MayGo() const { return !m_runs && (m_level > 0 || m_chosen[0]); }
    bool MayClose() const { return !m_runs && (m_level == 0 || m_failed); }

    void Choose(int slot);
    void Go();
    void Update(int symbolHeight); // once a frame while the chest is open
    void Forget();                 // when the chest was closed

private:
    void RecvOpen(PacketReader in);
    void RecvAnswer(PacketReader in);
    void Tell(int text) const;
    void Turn();
    void Stop();
    void ShowResult();

    const GameTools& m_game;
    Reels m_reels{m_game.world.clock, m_game.world.random};
    std::string m_name;
    int m_keys = 0;
    int m_level = 0; // not 0: the third reel stays as it is, and the next turn is free
    bool m_upgraded = false;
    using Chosen = std::array<bool, Reels::Count>;
    Chosen m_chosen{};
    bool m_runs = false, m_failed = false;
    Milliseconds m_blink = 500;
    Milliseconds m_stopped = 0; // during a turn: since when all reels have stopped
    int m_found = 0;            // number of items
    std::uint32_t m_item = 0;
    bool m_jackpot = false;
    Awaited<Chosen> m_answer{10'000};

    CRecvRegistHandler<TreasureChest> m_packets;
    PlaceHooks<TreasureChest> m_places;
    std::vector<Hook> m_hooks;
};
