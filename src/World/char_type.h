#pragma once
// Anything that stands on the map: the hero, another player, a monster, a person to talk to, an item on the
// ground, or an object that only this client knows. The data can be read and changed freely, except for what
// CharacterTable has to keep up to date.

#include "Data/SpriteSet.h"
#include "Platform/Colour.h"
#include "Support/At.h"
#include "Support/Clock.h"
#include "Support/Collision.h"
#include "World/AfterImage.h"
#include "World/Cell.h"
#include "World/CharacterId.h"
#include "World/Items/equip_data.h"

// The action that is shown, an index into the sprite set. There are more; the named ones are those that the
// client itself uses.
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

// What the character is doing. It decides which action follows.
namespace Phase {
enum : int {
    Idle = 0,
    Fighting = 2, // or on the way to the target
    Hurt = 3,
    Dead = 4,
    AtWork = 8,
    AfterBlow = 100, // until the motion ends
    Gesture = 101,   // then stands again
    BlowDue = 102,
    BlowBegun = 103,
};
}

// States in which a character can be. There are more; the named ones are those that the client itself uses.
namespace State {
enum : int {
    Rooted = 6,     // can't walk
    Petrified = 12, // can't walk or flinch, and is grey
    Grey = 13,      // is grey
    Count
};
}

// An order of the server. Characters carry out their orders one after the other.
struct MoveStep {
    enum class Kind { Move, Turn, Attack, Hit, Death, Work, Gesture, Vanish, Speed };

    Kind kind;
    Cell to{};
    int argument = 0; // a direction or a speed
    Milliseconds due = 0;
};

class char_type {
public:
    struct Identity {
        std::uint32_t serial = 0; // a second id, used by some packets
        std::uint32_t pos = 0;    // number of the pictures
        std::uint32_t proto = 0;  // which NPC it is
        std::string label;        // the name as shown, with colours and the guild
        std::string plain_name;
        int sex = 0;
        int agi = 0; // which of the sex's looks
        int cls = 0;
        int step = 1;         // grade, 1 to 19
        int rank = 0;         // rank within the grade
        int essen_flag = 0;   // the animal whose shape the character has taken, 1 to 16; 0: none
        int bSpecialChar = 0; // which of the two special looks; 0: none
        int size = 1;         // in cells
        int pk_level = 0;
        std::uint16_t guild = 0;       // bit 15: the guild has no mark
        bool party = false;            // belongs to the hero's party
        std::uint32_t attack_mode = 0; // the two upper bits are about duels, the others about wars
        int war() const {
            return static_cast<int>(attack_mode & 0x3FFFFFFF);
        } // 1: of guilds, 2: for a castle
    };

    struct Motion {
        Cell at;          // the cell that the character stands on or is leaving
        Cell cur;         // the cell nearest to where the character is drawn
        Cell target;      // the cell of the current step
        Cell destination; // the end of the way
        Cell sign;        // direction of movement, across and down: -1, 0 or 1
        PointF offset;    // from the cell `at` to where the character is drawn, in pixels
        int speed = 4;    // 0 to 10
        int base_speed = 4;

        Milliseconds moved = 0;     // when the last move was made
        Milliseconds interval = 30; // between two moves
        std::vector<MoveStep> queue;
        std::vector<Cell> covers; // further cells of a large character, relative to the first

        // Orders beyond the limit are dropped, except that a character dies or leaves.
        void Queue(const MoveStep& step) {
            const bool last = step.kind == MoveStep::Kind::Death || step.kind == MoveStep::Kind::Vanish;
            if (queue.size() < 255)
                queue.push_back(step);
            else if (last)
                queue.back() = step;
        }
        void StandOn(Cell cell) { at = cur = target = destination = cell; }
        Point pixels() const { return {static_cast<int>(offset.x), static_cast<int>(offset.y)}; }
        PointF place() const { // in the zone, in pixels
            return Exact(CellOrigin(at)) + offset;
        }
        // Whether the next move is due, which then counts as made. Moves missed in a long pause are dropped.
        bool TakeMove(Milliseconds now) {
            if (now < moved + interval) return false;
            moved = now > moved + 3 * interval ? now : moved + interval;
            return true;
        }
        bool moving() const { return sign != Cell{}; }
        bool arrived() const { return at == target; }
    };

    struct Animation {
        // Each kind of motion has its own frame rate.
        enum Timer { Stand, Walk, Attack, SpecialAttack, Skill, Hit, Death, TimerCount };

        int action = Action::Standing;
        int phase = Phase::Idle;
        int dir = 0;

        int frame = 0; // index into the action's sequence; below 0 the character waits for the first step
        int frame_tick = 0;
        int frame_flag = 0; // not 0: the last step stays
        Timer action_timer = Stand;
        Milliseconds began = 0; // when the current frame began
        std::array<Milliseconds, TimerCount> intervals{};

        std::shared_ptr<const SpriteSet> sprite;
        std::shared_ptr<const SpriteSet> sprite_alt; // with the costume
        int avatar = 0;                              // which costume; 0: none
        bool alt_attack_mode = false;                // looks and sounds like a bought avatar
        bool monster = false;                        // looks and sounds like an NPC
        int m_lSubAttackAction = 0;                  // the attack that is shown
        int attack_variant = 0;                      // the next attack
        int attack_display = 0;                      // 1: copies strike from all sides; 3: in the last attack
        int attack_kind = 0;                         // not 0: repeats its motion until the server ends it
        bool variant_flag = false; // attacks with the pictures of m_lSubAttackAction, even without a shape
        bool hold = false;         // doesn't flinch
        bool works = false;        // holds a tool that only the normal pictures show
        bool zoneWide = false;     // is visible in the whole zone

        // The normal pictures are shown until the costume's have been read.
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

    // Fades in or out.
    struct Fade {
        static constexpr int Gone = 0x7FFFFFFF;

        int counter = 0; // above 0 it fades out, below 0 it fades in
        int alpha = 255;
        Milliseconds time = 0;
        Milliseconds interval = 30;

        void In() { counter = -255; }
        void Out() { counter = 255; }
        bool running() const { return counter != 0 && counter != Gone; }
        bool gone() const { return counter == Gone; }
    };

    // A colour over the character's own colours.
    struct Tint {
        Colour kind{0, 0, 0, 0};   // some kinds of NPC differ only by it
        Colour status{0, 0, 0, 0}; // pulses while the character is in a state
        int intensity = 0;         // of the pulse
        bool falling = false;
        std::size_t shown = 0; // the state whose colour is shown

        Colour colour() const { return status.alpha > 0 ? status : kind; }
    };

    struct Effects {
        // What is shown around the character; the class Effects says what the numbers mean.
        std::array<std::uint32_t, 8> eff_pos{};

        std::array<int, State::Count> status = NoStatus(); // above 0: the character is in this state
        bool Has(int state) const { return At(status, state) > 0; }

        int equip = 0;                       // how the equipment sparkles, 1 to 9; 0: it doesn't
        int orbit = 0;                       // which lights circle around the character, from 1; 0: none
        std::uint32_t made_by = NoCharacter; // for an object that only shows an effect: who has caused it

    private:
        static constexpr std::array<int, State::Count> NoStatus() {
            std::array<int, State::Count> none{};
            none.fill(-1);
            return none;
        }
    };

    // What the character means to the hero.
    struct Role {
        int object_kind = 0; // for an object of this client: what happens when the hero works on it
        int special_state = 0;
        bool no_target = false; // can't be clicked, and doesn't block the way
        int boss_kind = 0;      // 0: no boss, 1: the zone's, 11: trains all players up to its grade
        int training_grade = 0;
    };

    // Only CharacterTable changes the private members.
    explicit char_type(std::uint32_t number = NoCharacter) : m_id{number} {}
    std::uint32_t id() const { return m_id; }
    bool live() const { return m_live; }      // is on the map; otherwise the record is free
    bool placed() const { return m_placed; }  // its position on the screen is known
    Point screen() const { return m_screen; } // where the pictures are drawn

    Point anchor;                    // the point of the pictures that lies on the top left corner of the cell
    CollisionRect box{0, 0, -1, 0};  // where the pointer hits the character, relative to `screen`
    std::uint32_t effect_target = 0; // id of the character's target; 0: none
    Identity identity;
    Motion motion;
    Animation animation;
    Fade fade;
    Tint tint;
    Effects effects;
    Role role;
    equip_data item; // for an item on the ground
    std::shared_ptr<const ImgRecord> icon;
    std::unique_ptr<AfterImage> trail;

private:
    friend class CharacterTable;

    std::uint32_t m_id;
    bool m_live = false;
    bool m_placed = false;
    Point m_screen;
};

// All data of a character, for the log.
std::string char_debug_dump(const char_type& character);
