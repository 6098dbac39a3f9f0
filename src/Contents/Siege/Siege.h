#pragma once
// The wars for the three castles: guilds apply for them at the castles' steward, and in the evening they fight.
// The server keeps the books; see SiegeState for what follows from them.

#include "FightItems/FightItems.h"
#include "Minimap/Minimap.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Siege/CastleFights.h"
#include "Siege/CastleRecords.h"
#include "Siege/SiegeSigns.h"
#include "Support/Awaited.h"
#include "Talk/Talk.h"

#include <set>

class Siege {
    const GameTools& m_game;
    Minimap& m_minimap;

public:
    Siege(const GameTools& game, Minimap& minimap, Talk& talk, FightItems& items);

    const War& war() const { return m_war; }
    Minimap& minimap() const { return m_minimap; }
    GuildMarks& marks() const { return m_game.marks; }
    const SiegeEntry& entry() const { return m_entry; }
    const CastleOwner& owner() const { return m_owner; }
    const CastleGrowth& growth() const { return m_growth; }
    const std::vector<SiegeGuild>& guilds() const { return m_guilds; }
    const OldCastle& oldCastle() const { return m_oldCastle; }
    bool StandsGate(int castle, int gate) const { return m_fights.StandsGate(castle, gate); }
    const std::string& heroGuild() const { return m_game.world.own.guild_name; }

    // The developers' own logs. They begin with their first line.
    using OpenLog = std::function<XLog&()>;
    void WriteTo(OpenLog war, OpenLog points);
    void MissName(std::uint16_t guild); // on the scoreboard

    // What the player does.
    void Apply(const std::array<bool, Castles::Count>& castles, bool comes);
    void AskAboutOwner(int castle);
    void Develop(int work);
    void Shoot(Cell at); // with the weapon that he has been given
    void SayNoTarget();

private:
    void ServeSteward(const NpcCall& call);
    void UseWeapon(const NpcCall& call);
    bool SwitchRows(const KeyEvent& key);
    void HoldWorld(bool held);
    void LeaveWeapon();
    void EndWar();
    FightKit KitHere() const; // what the hero may lay on the ground; empty where he has nothing
    void Clear();

    void RecvFightingAsk(PacketReader in);
    void RecvFightingTime(PacketReader in);
    void RecvCastleView(PacketReader in);
    void RecvDestStatus(PacketReader in);
    void RecvUseNpc(PacketReader in);
    void RecvDevStatus(PacketReader in);
    void RecvDevUp(PacketReader in);
    void RecvStatusAns(PacketReader in);
    void RecvBoard(PacketReader in);
    void RecvClear(PacketReader in);
    void RecvUiClear(PacketReader in);
    void RecvScan(PacketReader in);

    War m_war;
    SiegeEntry m_entry;
    CastleOwner m_owner;
    CastleGrowth m_growth;
    std::vector<SiegeGuild> m_guilds;
    OldCastle m_oldCastle;
    bool m_challenged = false; // the player is asked whether his guild fights another one
    Invitation m_challenge;    // by another guild
    Hook m_held;               // the world, while he is at a weapon
    Awaited<> m_shot{10'000};  // until then he can't do anything else
    OpenLog m_openPoints;
    std::set<std::uint16_t> m_nameless; // guilds of which that log has told

    SiegeSigns m_signs;
    CastleFights m_fights;

    CRecvRegistHandler<Siege> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Siege> m_places;
};
