#pragma once
// Charms help the hero for some hours. The player puts one together from what its kind offers, and pays with points.
// The server knows which ones work now, and how long.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"

#include <map>

struct CharmKind {
    struct Hours { // the longer, the cheaper
        int least, most;
        int rate; // in tenths
        int more; // hours that are paid as well
    };
    int number = 0;
    int weakest = 0, strongest = 0;
    std::array<Hours, 3> hours{};

    int shortest() const { return hours.front().least; }
    int longest() const { return hours.back().most; }
};

// One that the player puts together.
struct CharmWish {
    static constexpr int Effects = 6;

    std::array<bool, Effects> effects{};
    int strength = 0, hours = 0;

    int PriceOf(const CharmKind& kind) const;
};

// One that works.
struct Charm {
    int kind = 0; // 0: it is his figure
    std::array<bool, 8> effects{};
    int strength = 0;
    std::uint32_t minutes = 0;
    Milliseconds since = 0; // the server has told

    bool Works(Milliseconds now) const { return minutes > 0 || now < since + 60'000; }
    bool isEnding() const { return minutes < 5; }
};

class Charms {
public:
    explicit Charms(const GameTools& game);
    Charms(const Charms&) = delete;

    const std::vector<Charm>& charms() const { return m_charms; }
    void Ask(); // which ones work
    void ForgetCharms() { m_charms.clear(); }

    const CharmKind* kind() const; // of the wish; null until the server has told of any
    void Turn(int by);             // to another kind
    void Begin();                  // a new wish
    void AskPoints();
    std::int64_t points() const { return m_points; }
    void Buy();
    CharmWish wish;

private:
    std::vector<Hook> AddCommands();
    void SetTest(bool on);
    void Take(Charm charm);
    void RecvStaticData(PacketReader in);
    void RecvInfoAsk(PacketReader in);
    void RecvPoints(PacketReader in) { m_points = in.u32(); }

    const GameTools& m_game;
    std::map<int, CharmKind> m_kinds;
    int m_kind = 0; // by its place
    std::vector<Charm> m_charms;
    std::int64_t m_points = 0;
    std::optional<Milliseconds> m_asked;

    // Developers try charms without a server.
    bool m_test = false;
    std::map<int, Charm> m_tested;

    CRecvRegistHandler<Charms> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Charms> m_places;
};
