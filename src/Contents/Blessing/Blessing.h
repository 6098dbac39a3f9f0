#pragma once
// The hero's blessing. Each of its levels gives him a point to spend on one of its effects; the server decides whether
// he may.

#include "Data/Tables/ProvidenceTable.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "World/ProvidenceRequests.h"

#include <map>

class Blessing {
public:
    explicit Blessing(const GameTools& game);
    Blessing(const Blessing&) = delete;

    int level() const { return m_level; }
    float way() const; // to the next one, 0 to 1
    int freePoints() const { return m_entry.free(); }
    int spentPoints() const { return m_entry.selected(); }

    const std::vector<int>& effects() const { return m_effects; } // their numbers
    bool IsOpen(int effect) const;                                // at his level
    int PointsOf(int effect) const {
        return m_entry.CountProvidenceValue(static_cast<std::uint32_t>(effect));
    }
    int ValueOf(int effect) const;
    std::vector<std::uint32_t> Rules() const; // messages that explain them

    void Open(); // asks the server, whose answer opens the window
    void AddPoint(int effect);
    void Confirm();  // what the player has spent
    void AskReset(); // all points are free again
    bool waits() const { return m_waits; }
    void Leave(); // the window closes

private:
    void LoadTables();
    void RecvInfoAck(PacketReader in);

    struct Rule {
        int effect, level;
        bool open;
        std::uint32_t message;
    };
    const GameTools& m_game;
    ProvidenceEntry m_entry;
    ProvidenceRequests m_requests{m_game.net, m_entry};
    int m_level = 0, m_experience = 0;
    std::map<int, int> m_experiences; // that a level takes
    std::map<int, int> m_values;      // by effect and points
    std::vector<Rule> m_rules;        // by level
    std::vector<int> m_effects;
    int m_most = 0; // points of an effect
    bool m_waits = false;

    CRecvRegistHandler<Blessing> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Blessing> m_places;
};
