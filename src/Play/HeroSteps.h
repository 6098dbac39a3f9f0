#pragma once
// What the player's hero does in a frame, in this order: he hears what the player wishes, finds his way,
// moves, and everything follows him. Features of his take part here as they do in the frame itself.

#include "Frame/PlaceList.h"
#include "Play/WalkGrid.h"
#include "World/Movement.h"

enum class HeroStep {
    // What the player wishes.
    HoldMove,
    SkillClick,
    Click,
    FindTarget,
    AutoHuntTarget,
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
    Sounds,
    // What follows him.
    Camera,
    ReportDirection,
    Attack,
    Skills,
    CancelTrades,
    Exits,
    Count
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

// What the steps of one frame tell each other.
struct HeroFrame {
    char_type& hero;
    const Zone& zone;
    WalkLimits limits;

    char_type* target = nullptr; // whom he has chosen, while that one is there
    bool chases = false;         // he is on his way there
    bool onlyTurns = false;
    bool steps = false; // to another cell
    Settling settling{};
    enum { Nothing, Strikes, Supports } skill = Nothing; // he is near enough

    Cell corner{}; // of the grid
    WalkGrid grid{};
    int players = 1; // around him, with himself
};

using HeroSteps = PlaceList<HeroStep, void(HeroFrame&)>;
