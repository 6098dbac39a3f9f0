#pragma once
// What the player's hero does in a frame, in this order: he hears what the player wishes, finds his way,
// moves, and everything follows him. Features of his take part here as they do in the frame itself.

#include "Places/PlaceList.h"
#include "Play/WalkGrid.h"
#include "World/Movement.h"

enum class HeroStep {
    // What the player wishes.
    HoldMove,
    SkillClick,
    Click,
    FindTarget,
    Surroundings,
    CheckTarget,
    Turn,
    // How he moves.
    FollowPath,
    CloseWindows, // that are only for a hero who stands
    Death,
    ActionTarget, // what he may do to his target
    PhaseChange,
    Action,
    // What follows him.
    Camera,
    Sounds,
    ReportDirection,
    Attack,
    Skills,
    CancelTrades,
    Exits,
    Count
};

// Somebody on the map, and where he was when the player meant him.
struct Aim {
    std::uint32_t id = NoCharacter;
    Cell cell{-1, -1};
};

// What a right click does to somebody from afar. Whoever knows the hero's skills says how far they reach, in
// cells.
struct HeroSkills {
    struct Skill {
        bool ready = false; // appointed, and its button isn't locked
        int range = 0;
    };
    Skill attack;
    Skill support;         // of other players
    bool charging = false; // until then a right click does nothing
};

// What he is up to, from frame to frame.
struct HeroPlan {
    std::optional<Point> wish{}; // where the player clicked, in the zone's pixels, until he sets out
    Aim target{};                // whom he has chosen
    HeroSkills asked{};          // those that he shall use there
    bool strolls = false;        // to a place, not to somebody

    // How the player has asked for an attack: with the left button, or with the right one and a skill.
    enum class Means { None, Click, Skill };
    Means means = Means::None;
    bool insists = false; // on attacking other players
    bool fights = false;  // he stands before his target and strikes it
    struct Attack {
        std::uint32_t target = NoCharacter; // without his kind
        bool player = false;
        Means means = Means::None; // None: it has to be asked for again
    } attack{};                    // what the server was told last

    std::vector<Cell> path{};
    std::size_t next = 0; // of its cells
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

// What the steps of one frame tell each other.
struct HeroFrame {
    char_type& hero;
    HeroPlan& plan;
    const Zone& zone;
    WalkLimits limits;

    char_type* target = nullptr; // while that one is there
    bool chases = false;         // he is on his way there
    bool onlyTurns = false;
    bool steps = false;                                  // to another cell
    enum { Nothing, Strikes, Supports } skill = Nothing; // he is near enough
    bool hostile = false;                                // to his target, whom he attacks when he is there
    HeroPlan::Means attacks = HeroPlan::Means::None;     // he begins to; see HeroPlan::attack

    Cell corner{}; // of the grid
    WalkGrid grid{};
    int players = 1; // around him, with himself
};

using HeroSteps = PlaceList<HeroStep, void(HeroFrame&)>;
