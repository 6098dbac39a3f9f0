#pragma once
// The player's own hero: he goes where the player clicks, turns to whom he means, and the view follows him.
//
//     controller.OnReached = [&](char_type& whom) { ... };            // he stands before the one he was sent
//     to hook = controller.steps.Add(HeroStep::Attack, [&](HeroFrame& frame) { ... });

#include "Frame/InputState.h"
#include "Frame/Places.h"
#include "Interface/Cursors.h"
#include "Interface/Ui.h"
#include "Play/HeroSteps.h"
#include "Play/Picking.h"
#include "World/HeroTravel.h"

struct PlayServices {
    World& world;
    HeroTravel& travel;
    CFenNetMngr& net;
    InputState& input;
    Ui& ui;
    Cursors& cursors;
    Places& places;
};

class PlayController : PlayServices {
public:
    explicit PlayController(const PlayServices& services);

    // Somebody on the map, and where he was when the player meant him.
    struct Aim {
        std::uint32_t id = NoCharacter;
        Cell cell{-1, -1};
    };
    const Aim& hover() const { return m_hover; }
    const Aim& target() const { return m_target; }
    void play_reset_targets();

    HeroSteps steps;
    HeroSkills skills;

    // Set by the features that they belong to.
    std::function<void(char_type& target)> OnReached = [](char_type&) {};
    std::function<bool()> holdsItem = [] { return false; }; // on the pointer
    std::function<bool()> works = [] { return false; }; // by himself, so that he doesn't follow the pointer

private:
    void play_pick_hover();
    void play_update();

    void play_hold_move(HeroFrame& frame);
    void play_take_skill_click(HeroFrame& frame);
    void play_take_click(HeroFrame& frame);
    void TakeWish(Point click);
    void choose_effect_cursor(Point at, const char_type* clicked);
    void FindTarget(HeroFrame& frame);
    void play_build_occupancy(HeroFrame& frame);
    void play_check_target(HeroFrame& frame);
    void play_turn_to_pointer(HeroFrame& frame);

    void play_follow_path(HeroFrame& frame);
    void PlanPath(HeroFrame& frame);
    void ChooseDestination(HeroFrame& frame);
    bool ReachesWithSkill(HeroFrame& frame);
    bool StopsInCrowd(const HeroFrame& frame) const;
    void TakeNextCell(HeroFrame& frame);
    void close_windows_on_step();

    void play_on_action_change(HeroFrame& frame);
    void play_hero_action(HeroFrame& frame);
    void Walk(HeroFrame& frame);
    void GoForTarget(HeroFrame& frame);
    bool Reaches(const HeroFrame& frame) const;
    void PlaySounds(HeroFrame& frame);

    void play_update_camera(HeroFrame& frame);
    void ReportDirection(HeroFrame& frame);
    void play_check_zone_exit(HeroFrame& frame);
    void play_ki_strike_timer();

    void LosePath() { m_path = {}; }
    bool PointsAtField() const { return GameView.contains(input.mouse) && !ui.hit_window_rects(input.mouse); }

    Picking m_picking;
    Aim m_hover;
    Aim m_target;

    std::optional<Point> m_wish; // where the player clicked, in the zone's pixels, until the hero sets out
    HeroSkills m_asked;          // those that he shall use on his target
    bool m_follows = false;      // the pointer, as long as the button is held
    Milliseconds m_pressed = 0;  // since when that is so

    struct Path {
        std::vector<Cell> cells;
        std::size_t next = 0;
    } m_path;
    PointF m_before; // his last move began there, in the zone's pixels

    int m_phase = Phase::Idle; // in the last frame
    bool m_strolls = false;    // he goes to a place, not to somebody
    std::uint32_t m_attacked = NoCharacter;
    int m_reported = 0; // the direction that the server knows
    std::uint8_t m_exit = 0;
    std::optional<Milliseconds> m_kiStrike; // when it was last reported

    std::vector<Hook> m_hooks; // last: the first to go
};
