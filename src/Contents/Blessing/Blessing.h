#pragma once
// The hero's blessing. Each of its levels gives a point that the player can spend on an effect. The server
// decides whether that is allowed.

#include "Data/Tables/ProvidenceTable.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"
#include "World/ProvidenceRequests.h"

#include <map>

class Blessing {
public:
    explicit Blessing(const GameTools& game);
    Blessing(const Blessing&) = delete;

    int level() const { return m_level; }
    float progress() const; // to the next level, 0 to 1
    int freePoints() const { return m_entry.free(); }
    int spentPoints() const { return m_entry.selected(); }

    const std::vector<int>& effects() const { return m_effects; } // the effects' numbers
    bool IsOpen(int effect) const;                                // available at the current level
    int PointsOf(int effect) const {
        return m_entry.CountProvidenceValue(static_cast<std::uint32_t>(effect));
    }
    int ValueOf(int effect) const;
    std::vector<std::uint32_t> Rules() const; // numbers of the messages that explain the rules

    void Open(); // asks the server, whose answer opens the window
    void AddPoint(int effect);
    void Confirm();     // sends the spent points
    void AskReset();    // asks whether to free all points
    bool waits() const; // for the answer about the points
    void Leave();       // when the window closes

private:
    void LoadTables();
    void RecvInfoAck(PacketReader in);
    void CountPoints(PacketReader in);

    struct Rule {
        int effect, level;
        bool open;
        std::uint32_t message;
    };
    const GameTools& m_game;
    ProvidenceEntry m_entry;
    ProvidenceRequests m_requests{m_game.net, m_entry};
    int m_level = 0, m_experience = 0;
    std::map<int, int> m_experiences; // the experience that each level needs
    std::map<int, int> m_values;      // by effect and number of points
    std::vector<Rule> m_rules;        // by level
    std::vector<int> m_effects;
    int m_most = 0;               // the most points that an effect can have
    Awaited<> m_asked;            // the request that opens the window
    Awaited<> m_spending{10'000}; // the points that are being spent, or taken back

    CRecvRegistHandler<Blessing> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Blessing> m_places;
};
