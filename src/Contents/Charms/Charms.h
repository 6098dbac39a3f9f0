#pragma once
// Charms, which help the hero for some hours. The player chooses a kind and its effects, and pays with
// points. The server knows which charms are active, and for how long.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"

#include <map>

struct CharmKind {
    struct Hours { // a longer time is cheaper
        int least, most;
        int rate; // in tenths
        int more; // additional hours that have to be paid
    };
    int number = 0;
    int weakest = 0, strongest = 0;
    std::array<Hours, 3> hours{};

    int shortest() const { return hours.front().least; }
    int longest() const { return hours.back().most; }
};

// The charm that the player is configuring.
struct CharmWish {
    static constexpr int Effects = 6;

    std::array<bool, Effects> effects{};
    int strength = 0, hours = 0;

    int PriceOf(const CharmKind& kind) const;
};

// An active charm.
struct Charm {
    int kind = 0; // 0: the avatar
    std::array<bool, 8> effects{};
    int strength = 0;
    std::uint32_t minutes = 0;
    Milliseconds since = 0; // when the server has sent the remaining time

    bool Works(Milliseconds now) const { return minutes > 0 || now < since + 60'000; }
    bool isEnding() const { return minutes < 5; }
};

class Charms {
public:
    explicit Charms(const GameTools& game);
    Charms(const Charms&) = delete;

    const std::vector<Charm>& charms() const { return m_charms; }
    void Ask(); // asks for the active charms

    const CharmKind* kind() const; // the chosen kind; null until the server has sent the kinds
    void Turn(int by);             // switches to another kind
    void Begin();                  // resets the choice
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
    void RecvPoints(PacketReader in);

    const GameTools& m_game;
    std::map<int, CharmKind> m_kinds;
    int m_kind = 0; // index of the kind
    std::vector<Charm> m_charms;
    std::int64_t m_points = 0;
    std::optional<Milliseconds> m_asked;
    Awaited<> m_order{10'000}; // the charm that the player has bought

    // Developers can try charms without a server.
    bool m_test = false;
    std::map<int, Charm> m_tested;

    CRecvRegistHandler<Charms> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Charms> m_places;
};
