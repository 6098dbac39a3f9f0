#pragma once
// One thing that stands on the map: the player's hero, another player, a monster, somebody to talk to, an
// item on the ground, or an object that only this client knows. It is plain data that everybody may read and
// write, except for what its table must know (see CharacterTable.h).

#include "Data/SpriteSet.h"
#include "Platform/Colour.h"
#include "Support/Clock.h"
#include "Support/Collision.h"
#include "World/AfterImage.h"
#include "World/Cell.h"
#include "World/CharacterId.h"
#include "World/Items/equip_data.h"

// What a character is seen doing: an action of his sprite set. There are more; these have a name because the
// client itself sets or asks for them.
namespace Action {
enum : int {
    Standing = 0,
    Walking = 1,
    Attacking = 2,
    Flinching = 3,
    Dying = 4,
    Running = 5,
    Rushing = 6,
    Resting = 7,
    Working = 8,
    Dashing = 9,
};
}

// What he is about. It decides what he is seen doing next.
namespace Phase {
enum : int {
    Idle = 0,
    Fighting = 2, // or on his way to it
    Hurt = 3,
    Dead = 4,
    AtWork = 8,
    AfterBlow = 100, // the motion plays out
    Gesture = 101,   // ends in standing
    BlowDue = 102,
    BlowBegun = 103,
};
}

// What may hold him for a while. There are more; these have a name because the client itself asks for them.
namespace State {
enum : int {
    Rooted = 6,     // he can't step
    Petrified = 12, // nor does he flinch, and his colours are gone
    Grey = 13,      // only they are
    Count
};
}

// What the server told him to do, in the order in which he does it.
struct MoveStep {
    enum class Kind { Move, Turn, Attack, Hit, Death, Work, Gesture, Vanish, Speed };

    Kind kind;
    Cell to{};
    int argument = 0; // a direction, or the speed
    Milliseconds due = 0;
};

class char_type {
public:
    struct Identity {
        std::uint32_t serial = 0; // another number by which some packets call him
        std::uint32_t pos = 0;    // the number of his picture
        std::uint32_t proto = 0;  // which NPC he is
        std::string label;        // as it is shown: with colours and the guild
        std::string plain_name;
        int sex = 0;
        int agi = 0; // the form of his sex
        int cls = 0;
        int step = 1;         // his level, 1 to 19
        int rank = 0;         // within the level
        int essen_flag = 0;   // the animal whose shape he has taken, 1 to 16; 0 for none
        int bSpecialChar = 0; // which of the two special looks he has; 0 for none
        int size = 1;         // in cells
        int pk_level = 0;
        std::uint16_t guild = 0; // bit 15: without a mark
        bool party = false;      // the hero's
        std::uint32_t attack_mode = 0;
    };

    struct Motion {
        Cell at;          // the cell that he stands on or is leaving
        Cell cur;         // the one nearest to where he is drawn
        Cell target;      // the one that he steps to
        Cell destination; // where his way ends
        Cell sign;        // where he goes, across and down: -1, 0 or 1
        PointF offset;    // in pixels, of where he is drawn from where he stands
        int speed = 4;    // 0 to 10
        int base_speed = 4;

        Milliseconds moved = 0;     // when he did so last
        Milliseconds interval = 30; // between two moves
        std::vector<MoveStep> queue;
        std::vector<Cell> covers; // further cells, from the first one

        // What comes after the last one that he can remember is lost.
        void Queue(const MoveStep& step) {
            if (queue.size() < 255) queue.push_back(step);
        }
        void StandOn(Cell cell) { at = cur = target = destination = cell; }
        Point pixels() const { return {static_cast<int>(offset.x), static_cast<int>(offset.y)}; }
        PointF place() const { // in the zone, in pixels
            const Point cell = CellOrigin(at);
            return PointF{static_cast<float>(cell.x), static_cast<float>(cell.y)} + offset;
        }
        // Whether it is time for the next move, which then counts as made. Nobody makes up for a long pause.
        bool TakeMove(Milliseconds now) {
            if (now < moved + interval) return false;
            moved = now > moved + 3 * interval ? now : moved + interval;
            return true;
        }
        bool moving() const { return sign != Cell{}; }
        bool arrived() const { return at == target; }
    };

    struct Animation {
        // Each kind of motion has an interval of its own between two frames.
        enum Timer { Stand, Walk, Attack, SpecialAttack, Skill, Hit, Death, TimerCount };

        int action = Action::Standing;
        int phase = Phase::Idle;
        int dir = 0;

        int frame = 0; // a step of the action's sequence; below 0 he waits for the first
        int frame_tick = 0;
        int frame_flag = 0; // not 0: he stays in the last
        Timer action_timer = Stand;
        Milliseconds began = 0; // the frame
        std::array<Milliseconds, TimerCount> intervals{};

        std::shared_ptr<const SpriteSet> sprite;
        std::shared_ptr<const SpriteSet> sprite_alt; // in his costume
        int avatar = 0;                              // which costume; 0 for none
        bool alt_attack_mode = false;                // looks and sounds like a figure that he bought
        bool monster = false;                        // looks and sounds like an NPC
        int m_lSubAttackAction = 0;                  // which of his blows is seen
        int attack_variant = 0;                      // which comes next
        int attack_display = 0;                      // 1: he strikes from all sides; 3: with the last one
        int attack_kind = 0;                         // 1: he strikes until he is told to stop
        bool variant_flag = false;
        bool forced_variant = false;
        bool hold = false; // he doesn't flinch
        int weapon_kind = 0;
        bool works = false; // with a tool that only the normal set shows
        int parameter = 0;  // not 0: he is there for the whole zone

        // Until his costume is there he is seen without it.
        bool wearsCostume() const {
            const auto& costume = Newest(sprite_alt);
            return avatar && costume && !costume->standIn;
        }
        const std::shared_ptr<const SpriteSet>& look() const {
            return Newest(wearsCostume() && !works ? sprite_alt : sprite);
        }
        const SpriteSet* get_ani_object() const { return look().get(); }
        void Begin(int what, Timer timer, Milliseconds now) {
            action = what;
            frame = frame_tick = frame_flag = 0;
            action_timer = timer;
            began = now;
        }
        void BeginToStand(Milliseconds now) { Begin(Action::Standing, Stand, now); }
    };

    // Comes into sight or vanishes.
    struct Fade {
        static constexpr int Gone = 0x7FFFFFFF;

        int counter = 0; // above 0 he vanishes, below he appears
        int alpha = 255;
        Milliseconds time = 0;
        Milliseconds interval = 30;

        void In() { counter = -255; }
        void Out() { counter = 255; }
        bool running() const { return counter != 0 && counter != Gone; }
        bool gone() const { return counter == Gone; }
    };

    // A colour that lies over his own.
    struct Tint {
        Colour kind{0, 0, 0, 0};   // some kinds of NPC differ by nothing else
        Colour status{0, 0, 0, 0}; // pulses while a state holds him
        int intensity = 0;         // of the pulse
        bool falling = false;
        std::size_t shown = 0; // which of his states

        Colour colour() const { return status.alpha > 0 ? status : kind; }
    };

    struct Effects {
        // Those that follow him, each with its place among all effects.
        std::array<std::uint32_t, 8> eff_pos{}, eff_mid{};
        std::array<std::uint32_t, 8> emoticon_pos{}, emoticon_mid{};

        std::array<int, State::Count> status = NoStatus(); // above 0: it holds him
        bool Has(int state) const { return status[static_cast<std::size_t>(state)] > 0; }

        int equip = 0;                       // what he wears sparkles, in one of nine ways; 0: it doesn't
        std::uint32_t made_by = NoCharacter; // of an object that only shows an effect

    private:
        static constexpr std::array<int, State::Count> NoStatus() {
            std::array<int, State::Count> none{};
            none.fill(-1);
            return none;
        }
    };

    // What concerns the hero who meets him.
    struct Target {
        int object_kind = 0; // of an object of this client: what working on it does
        int special_state = 0;
        bool no_target = false; // can't be clicked, and doesn't stand in the way
        int boss_kind = 0;
        int training_grade = 0;
    };

    // What the table must know is set through it alone.
    explicit char_type(std::uint32_t number = NoCharacter) : m_id{number} {}
    std::uint32_t id() const { return m_id; }
    bool live() const { return m_live; }      // stands on the map; else the record is free
    bool placed() const { return m_placed; }  // has been given a place on the screen
    Point screen() const { return m_screen; } // where his pictures are drawn

    Point anchor;                    // of his pictures: the point that stands on his cell
    CollisionRect box{0, 0, -1, 0};  // where the pointer hits him, from where he is drawn
    std::uint32_t effect_target = 0; // whom he attacks; 0 for nobody
    Identity identity;
    Motion motion;
    Animation animation;
    Fade fade;
    Tint tint;
    Effects effects;
    Target target;
    equip_data item; // that lies on the ground
    std::shared_ptr<const ImgRecord> icon;
    std::unique_ptr<AfterImage> trail;

private:
    friend class CharacterTable;

    std::uint32_t m_id;
    bool m_live = false;
    bool m_placed = false;
    Point m_screen;
};

// All about him, for the log.
std::string char_debug_dump(const char_type& character);
