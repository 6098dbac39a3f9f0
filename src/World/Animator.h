#pragma once
// Knows which pictures a character's actions have, and lets him begin to attack, flinch and stand.
//
// What a sprite set doesn't hold is said once in the log; the character is then seen doing something else.

#include "Data/Tables/HugeMobTable.h"
#include "Support/Log.h"
#include "World/char_type.h"

class Animator {
public:
    Animator(const HugeMobTable& hugeMobs, const FrameClock& clock, Random& random, XLog& log)
        : m_hugeMobs{hugeMobs}, m_clock{clock}, m_random{random}, m_log{log} {}

    // Of what he is seen doing: the last step of its sequence; 0 when there is none.
    int find_ani_index(const char_type& character) const;
    // How many steps he lies dead.
    int find_ani_index_X8(const char_type& character) const;
    // After a blow: the step before the first from which he waits for the next one.
    int find_ani_index_inverse(char_type& character);

    // Its pictures; nothing when he has none at all.
    const SpriteAction* find_ani_image(const char_type& character) const;
    const SpriteAction* find_draw_ani_image(const char_type& character) const;

    // Goes on to the next step when it is time, whether he is seen or not.
    void Advance(char_type& character);
    // The picture of that step; nothing for what has none of its own.
    const ImgRecord* FrameOf(const char_type& character) const;

    // True when his motion starts anew. A character who flinches attacks only when he is forced to.
    bool begin_char_attack(char_type& character, bool force);
    void start_char_attack(char_type& character, bool force, std::uint32_t target);
    bool set_char_sub_attack(char_type& character, int blow, bool flag); // false when he has no such blow
    void ChooseBlow(char_type& character) const;
    void update_char_attack_count(char_type& character) const;

    void set_char_hit_action(char_type& character) const;
    void Recover(char_type& character); // from that, before he goes on
    void end_char_action7(char_type& character) const;

private:
    int NextStep(char_type& character, const SpriteAction& action);
    const SpriteAction* FindSequence(const char_type& character, const char* who, int limit) const;
    const SpriteAction* FindAction(const char_type& character, const char* who, int limit) const;

    const HugeMobTable& m_hugeMobs;
    const FrameClock& m_clock;
    Random& m_random;
    XLog& m_log;
};

// Which of two paces an attack has.
char_type::Animation::Timer AttackTimer(const char_type& character);
// The effect that his weapon leaves in the air, if any. A bought figure has effects of its own.
std::optional<int> WeaponEffect(const char_type& character);
