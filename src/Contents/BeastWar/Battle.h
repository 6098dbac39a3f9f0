#pragma once
// Two beasts fight. The server tells of one blow after the other; what the players see of it follows from the
// time since the last blow: the attacker runs to the other beast, strikes, and returns.

#include "BeastWar/Beasts.h"
#include "Platform/Geometry.h"
#include "Support/Deadline.h"

#include <array>
#include <optional>

// One blow, as the server sends it.
struct BeastBlow {
    struct Fighter {
        int beast = 0, most = 0, health = 0; // `most`: health of the unhurt beast
        int move = 0;                        // the chosen way of fighting, 0 to 2
    };
    Fighter attacker, target;
    bool mighty = false; // a special blow, whatever move the player has chosen
    int seconds = 0;     // until the next blow

    static BeastBlow Read(PacketReader in);
};

class Battle {
public:
    enum Side { Left, Right };
    // The animations of a beast.
    enum Act { Stand, Strike, MightyBlow = Strike + 3, Flinch, Fall };

    struct Pose {
        int act = Stand;
        float progress = 0; // 0 to 1: of the animation, or of one breath
        Point at;
    };
    struct Health {
        float left = 0; // 0 to 1
        float lost = 0; // health that the last blow has taken, 0 to 1
        int alpha = 0;  // opacity of the lost part, which fades
    };

    void Take(const BeastBlow& blow, Milliseconds now);
    void Clear() { *this = {}; }

    bool hasBegun() const { return m_began.has_value(); }
    int beast(Side side) const { return m_fighters[side].beast; }
    Side attacker() const { return m_attacker; }
    bool IsDefeated(Side side) const { return m_fighters[side].most > 0 && m_fighters[side].health <= 0; }

    Pose PoseOf(Side side, Milliseconds now) const;
    Health HealthOf(Side side, Milliseconds now) const;
    int FadeIn(Milliseconds now) const;                  // 0 to 255
    std::optional<float> Impact(Milliseconds now) const; // 0 to 1 while a blow's effect is seen on its target
    bool IsCharging(Milliseconds now) const;             // the attacker leaves shadows behind

    int SecondsLeft(Milliseconds now) const { return m_turnEnds.Seconds(now); }
    // The last seconds of a turn, which the players see and hear; nothing before and after them.
    std::optional<int> Countdown(Milliseconds now) const;
    // The players choose during a part of each turn only.
    bool MayChoose(Milliseconds now) const;
    Milliseconds turnEnds() const { return m_turnEnds.ends; }

private:
    struct Fighter {
        int beast = 0, most = 0, health = 0, before = 0; // `before`: health before the last blow
    };
    bool IsBetween(int attacker, int target) const;

    std::array<Fighter, 2> m_fighters;
    std::optional<Milliseconds> m_began;
    Milliseconds m_struck = 0; // when the last blow began
    Side m_attacker = Left;
    int m_act = Stand; // the attacker's animation
    Deadline m_turnEnds;
};
