#pragma once
// The hero opens his meridians, point by point and each in several steps. What a step asks of him and what it
// gives comes from the server, which also decides whether it succeeds.

#include "Network/CRecvRegistHandler.h"
#include "Network/MarkedTexts.h"
#include "Play/Chat/ClientCommands.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"

struct MeridianStep {
    struct Value {
        int type = 0; // 0: there is none
        int value = 0;
    };
    Value condition{};
    int price = 0; // in what he has practised
    int skill = 0; // that he learns with it
    std::array<Value, 2> effects{};
};

struct MeridianPoint {
    int group = 0;
    int index = 1;                        // within the group, from 1
    std::array<std::uint32_t, 2> items{}; // that a step takes
    int done = 0;                         // steps
    std::optional<MeridianStep> next{};   // once the server has told

    bool IsAt(int itsGroup, int itsIndex) const { return group == itsGroup && index == itsIndex; }
};

class Meridians {
public:
    explicit Meridians(const GameTools& game);

    const std::vector<MeridianPoint>& points() const { return m_points; }
    int chosen() const { return m_chosen; } // its place in the list; -1: none
    const MeridianStep* next() const;       // of the chosen one
    std::int64_t Held(std::uint32_t item) const;
    std::string NameOf(int skill) const;
    bool CanDrill() const; // not while the server decides

    void Choose(int place);
    void Drill();

private:
    friend class HardPulseInterface; // which tells when it opens
    void Begin();

    void LoadPoints();
    int Learn(const MeridianPoint& told); // its place
    void Show(int place);
    void SetPulseData(const CClientCommand::Words& typed);

    void SendHardPulseInfo(const MeridianPoint& point);
    void SendDrillMeridianPoint(const MeridianPoint& point, int step);
    void RecvHardPulseInfo(PacketReader in);
    void RecvDrillMeridianPoint(PacketReader in);

    const GameTools& m_game;
    const MarkedTexts m_marked;
    std::vector<MeridianPoint> m_points;
    int m_chosen = -1;
    Awaited<> m_asked;        // what a step takes
    Awaited<> m_drills{5000}; // whether it succeeds
    CRecvRegistHandler<Meridians> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Meridians> m_places;
};
