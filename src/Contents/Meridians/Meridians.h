#pragma once
// The hero's meridians. They are opened point by point, each in several steps. The server sends the price and
// the effect of a step, and decides whether it succeeds.

#include "Network/CRecvRegistHandler.h"
#include "Play/Chat/ClientCommands.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"

struct MeridianStep {
    struct Value {
        int type = 0; // 0: none
        int value = 0;
    };
    Value condition{};
    int price = 0; // in points that the hero has earned by training
    int skill = 0; // the skill that the hero learns with this step
    std::array<Value, 2> effects{};
};

struct MeridianPoint {
    int group = 0;
    int index = 1;                        // position in the group, from 1
    std::array<std::uint32_t, 2> items{}; // needed for a step
    int done = 0;                         // number of finished steps
    std::optional<MeridianStep> next{};   // unknown until the server sends it

    bool IsAt(int itsGroup, int itsIndex) const { return group == itsGroup && index == itsIndex; }
};

class Meridians {
public:
    explicit Meridians(const GameTools& game);

    const std::vector<MeridianPoint>& points() const { return m_points; }
    int chosen() const { return m_chosen; } // index in the list; -1: none
    const MeridianStep* next() const;       // of the chosen point
    std::int64_t Held(std::uint32_t item) const;
    std::string NameOf(int skill) const;
    bool CanDrill() const; // false while the server decides

    void Choose(int place);
    void Drill();

private:
    friend class HardPulseInterface; // reports when it opens
    void Begin();

    void LoadPoints();
    int Learn(const MeridianPoint& told); // returns the index in the list
    void Show(int place);
    void SetPulseData(const CClientCommand::Words& typed);

    void SendHardPulseInfo(const MeridianPoint& point);
    void SendDrillMeridianPoint(const MeridianPoint& point, int step);
    void RecvHardPulseInfo(PacketReader in);
    void RecvDrillMeridianPoint(PacketReader in);

    const GameTools& m_game;
    std::vector<MeridianPoint> m_points;
    int m_chosen = -1;
    Awaited<> m_asked;        // the price and effect of a step
    Awaited<> m_drills{5000}; // the result of a step
    CRecvRegistHandler<Meridians> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Meridians> m_places;
};
