#pragma once
// The sieges of the three castles. Guilds apply for them, and the fights are in the evening. The server sends
// the current state; SiegeState decides what follows from it.

#include "FightItems/FightItems.h"
#include "Minimap/Minimap.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Siege/CastleBlows.h"
#include "Siege/CastleFights.h"
#include "Siege/CastleGates.h"
#include "Siege/CastleRecords.h"
#include "Siege/CastleWeapon.h"
#include "Siege/SiegeMap.h"
#include "Siege/SiegeSigns.h"
#include "Support/Awaited.h"
#include "Talk/Talk.h"

#include <set>

class Siege {
    const GameTools& m_game;
    Minimap& m_minimap;
    War m_war;

public:
    Siege(const GameTools& game, Minimap& minimap, Talk& talk, FightItems& items);

    CastleWeapon weapon{m_game, m_war};

    const War& war() const { return m_war; }
    Minimap& minimap() const { return m_minimap; }
    GuildMarks& marks() const { return m_game.marks; }
    const SiegeEntry& entry() const { return m_entry; }
    const CastleOwner& owner() const { return m_owner; }
    const CastleGrowth& growth() const { return m_growth; }
    const std::vector<SiegeGuild>& guilds() const { return m_guilds; }
    const OldCastle& oldCastle() const { return m_oldCastle; }
    bool IsGateShut(int castle, int gate) const { return m_gates.IsShut(castle, gate); }
    const std::string& heroGuild() const { return m_game.world.own.guild_name; }

    // Logs for developers, which are created with their first line.
    using OpenLog = std::function<XLog&()>;
    void WriteTo(OpenLog war, OpenLog points);
    void MissName(std::uint16_t guild); // the scoreboard has a guild without a known name

    // What the player can do.
    void Apply(const std::array<bool, Castles::Count>& castles, bool comes);
    void AskAboutOwner(int castle);
    void Develop(int work);

private:
    void ServeSteward(const NpcCall& call);
    bool SwitchRows(const KeyEvent& key);
    void EndWar();
    void ShowTotem(int left); // how much of it is left, in per cent
    FightKit KitHere() const; // items that the hero can put on the ground here; can be empty
    void Clear();

    void RecvFightingAsk(PacketReader in);
    void RecvFightingTime(PacketReader in);
    void RecvCastleView(PacketReader in);
    void RecvDestStatus(PacketReader in);
    void RecvDevStatus(PacketReader in);
    void RecvDevUp(PacketReader in);
    void RecvStatusAns(PacketReader in);
    void RecvBoard(PacketReader in);
    void RecvClear(PacketReader in);
    void RecvUiClear(PacketReader in);

    SiegeEntry m_entry;
    CastleOwner m_owner;
    CastleGrowth m_growth;
    Awaited<> m_development{10'000}; // the work that the player has paid for
    std::vector<SiegeGuild> m_guilds;
    OldCastle m_oldCastle;
    bool m_challenged = false;     // the player is being asked whether to fight another guild
    Invitation m_challenge;        // another guild challenges the hero's
    std::weak_ptr<window> m_totem; // the gauge, if the siege has opened it
    OpenLog m_openPoints;
    std::set<std::uint16_t> m_nameless; // guilds that were already logged by MissName

    SiegeSigns m_signs{m_game, m_war, m_minimap};
    SiegeMap m_map{m_game, m_war, m_minimap};
    CastleGates m_gates{m_game, m_war, m_minimap};
    CastleFights m_fights{m_game, m_war, weapon};
    CastleBlows m_blows{m_game};

    CRecvRegistHandler<Siege> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Siege> m_places;
};
