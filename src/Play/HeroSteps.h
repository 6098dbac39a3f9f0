#pragma once
// What happens with the hero in a frame, in this order: the player's wishes are read, the way is planned, the
// hero moves, and the view follows. Features can add their own functions to each step.

#include "Places/PlaceList.h"
#include "Play/WalkGrid.h"
#include "World/Movement.h"

enum class HeroStep {
    // The player's wishes.
    HoldMove,
    SkillClick,
    Click,
    FindTarget,
    Surroundings,
    CheckTarget,
    Turn,
    // The hero's movement.
    FollowPath,
    CloseWindows, // those that only stay open while the hero stands still
    Death,
    ActionTarget, // what the hero may do with the target
    PhaseChange,
    Action,
    // What follows the hero's movement.
    Camera,
    Sounds,
    ReportDirection,
    Attack,
    Skills,
    CancelTrades,
    Exits,
    Count
};

// A character, and the cell where it was when the player chose it.
struct Aim {
    std::uint32_t id = NoCharacter;
    Cell cell{-1, -1};
};

// What a right click does to a character at a distance. The feature with the hero's skills fills in their
// ranges, in cells.
struct HeroSkills {
    struct Skill {
        bool ready = false; // a skill is assigned, and its button isn't locked
        int range = 0;
    };
    Skill attack;
    Skill support;         // a skill that helps other players
    bool charging = false; // a skill is being prepared; until it is, a right click does nothing
};

// The hero's current plan, which is kept from frame to frame.
struct HeroPlan {
    std::optional<Point> wish{}; // the clicked pixel in the zone, until the hero starts walking
    Aim target{};                // the character that the player has chosen
    HeroSkills asked{};          // skills to use on the target
    bool strolls = false;        // the hero walks to a place, not to a character

    // Whether the player has ordered a blow with the weapon or a skill.
    enum class Means { None, Blow, Skill };
    Means means = Means::None;
    bool insists = false; // the player wants to attack even other players
    bool fights = false;  // the hero is attacking the target
    struct Attack {
        std::uint32_t target = NoCharacter; // without the bits for the kind
        bool player = false;
        Means means = Means::None; // None: the attack must be requested again
    } attack{};                    // the last request to the server

    std::vector<Cell> path{};
    std::size_t next = 0; // index of the next cell in `path`
    Settling settling{};

    void LosePath() {
        path.clear();
        next = 0;
    }
    void Give(Aim to) {
        target = to;
        asked = {};
    }
};

// Data that the steps of one frame pass on to each other.
struct HeroFrame {
    char_type& hero;
    HeroPlan& plan;
    const Zone& zone;
    WalkLimits limits;

    char_type* target = nullptr; // null when the target isn't in sight
    bool chases = false;         // the hero is on the way to the target
    bool onlyTurns = false;
    bool steps = false;                                  // to another cell
    enum { Nothing, Strikes, Supports } skill = Nothing; // set when the hero is near enough for the skill
    bool hostile = false;                                // the hero attacks the target on reaching it
    HeroPlan::Means attacks = HeroPlan::Means::None;     // an attack begins now; see HeroPlan::attack

    Cell corner{}; // of the grid
    WalkGrid grid{};
    int players = 1; // players around the hero, who counts as well
};

using HeroSteps = PlaceList<HeroStep, void(HeroFrame&)>;
