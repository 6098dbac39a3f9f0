#pragma once
// Controls the hero, who goes where the player clicks and turns to the chosen character. The view follows.
//
//     m_hook = controller.steps.Add(HeroStep::Attack, [&](HeroFrame& frame) { ... });

#include "Interface/Cursors.h"
#include "Interface/Ui.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/InputState.h"
#include "Places/Places.h"
#include "Play/HeroAttack.h"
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

    const HeroPlan& plan() const { return m_plan; }
    void play_reset_targets();
    // True while a spell holds the hero or the character under the pointer: a click must wait.
    bool check_target_in_reach() const;

    HeroSteps steps;
    HeroSkills skills;
    HeroAttack attack{world, net};

private:
    bool holdsItem() const { return ui.hand.carried().has_value(); } // the pointer carries an item

    void play_pick_hover();
    void play_update();

    void play_hold_move(HeroFrame& frame);
    bool IsHostile(const HeroFrame& frame);
    void play_take_skill_click(HeroFrame& frame);
    void play_take_click();
    void TakeWish(Point click, HeroPlan::Means means);
    void choose_effect_cursor(Point at, const char_type* clicked);
    void FindTarget(HeroFrame& frame);
    void play_turn_to_pointer(HeroFrame& frame);

    void play_follow_path(HeroFrame& frame);
    void Step(HeroFrame& frame, Cell to);
    void close_windows_on_step();
    void play_action_target(HeroFrame& frame);
    void play_on_action_change(HeroFrame& frame);
    void RecvCharStop(PacketReader in);
    void play_send_attack(HeroFrame& frame);

    void play_update_camera(HeroFrame& frame);
    void ReportDirection(HeroFrame& frame);
    void play_check_zone_exit(HeroFrame& frame);
    void play_ki_strike_timer();

    bool PointsAtField() const { return GameView.contains(input.mouse) && !ui.hit_window_rects(input.mouse); }

    HeroPlan m_plan;
    Picking m_picking;
    Aim m_hover;
    bool m_onSomebody = false;  // the pointer is on a character, and looks different
    bool m_follows = false;     // the hero follows the pointer while the button is held
    Milliseconds m_pressed = 0; // when the button was pressed
    bool m_hasHeld = false;     // this press has held a thing or a button, which may have gone since

    PointF m_before;           // where the hero's last move began: in the zone, in pixels
    int m_phase = Phase::Idle; // the hero's phase in the last frame

    // What the server was told.
    int m_reported = 0;      // the hero's direction
    std::uint8_t m_exit = 0; // the exit that the hero has entered
    std::optional<Milliseconds> m_kiStrike;

    CRecvRegistHandler<PlayController> m_packets{net.game(), *this};
    std::vector<Hook> m_hooks;
};
