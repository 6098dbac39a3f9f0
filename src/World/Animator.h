#pragma once
// Chooses the pictures for a character's actions, and starts attacking, flinching and standing.
//
// When a sprite set lacks an action the log says so once, and another action is shown.

#include "Data/Tables/HugeMobTable.h"
#include "Support/Log.h"
#include "World/char_type.h"

#include <climits>

class Animator {
public:
    Animator(const HugeMobTable& hugeMobs, const FrameClock& clock, Random& random, XLog& log)
        : m_hugeMobs{hugeMobs}, m_clock{clock}, m_random{random}, m_log{log} {}

    // The last step in the sequence of the current action; 0 when there is none.
    int find_ani_index(const char_type& character) const;
    // For how many steps the dead character lies there.
    int find_ani_index_X8(const char_type& character) const;
    // The frame after a blow: below 0 it counts the steps that the character waits before the next blow.
    int find_ani_index_inverse(char_type& character);

    // The pictures of the current action; null when the character has none at all.
    const SpriteAction* find_ani_image(const char_type& character) const;
    const SpriteAction* find_draw_ani_image(const char_type& character) const;

    // Advances to the next step when it is due, whether the character is visible or not.
    void Advance(char_type& character);
    // The picture of the current step; null when it has none.
    const ImgRecord* FrameOf(const char_type& character) const;

    // True when the attack starts afresh. A flinching character only attacks with `force`.
    bool begin_char_attack(char_type& character, bool force);
    void start_char_attack(char_type& character, bool force, std::uint32_t target);
    bool set_char_sub_attack(char_type& character, int blow, bool flag); // false when there is no such blow
    void ChooseBlow(char_type& character) const;
    void update_char_attack_count(char_type& character) const;

    void set_char_hit_action(char_type& character) const;
    void Recover(char_type& character); // ends flinching
    void end_char_action7(char_type& character) const;

private:
    int NextStep(char_type& character, const SpriteAction& action);
    void TakeNextBlow(char_type& character, int count) const; // of the first `count` blows
    void ChooseOtherBlow(char_type& character);               // never the one that was shown last

    // The pictures of the action, or of the blow that is shown instead. Null when there are none; the log then names
    // `who`, the function that has asked.
    const SpriteAction* FindSequence(const char_type& character, const char* who, int limit = INT_MAX) const;
    const SpriteAction* FindAction(const char_type& character, const char* who, int limit = INT_MAX) const;

    const HugeMobTable& m_hugeMobs;
    const FrameClock& m_clock;
    Random& m_random;
    XLog& m_log;
};

// An attack has one of two speeds.
char_type::Animation::Timer AttackTimer(const char_type& character);
// The effect that the character's weapon shows, if any. A bought avatar has its own effects.
std::optional<int> WeaponEffect(const char_type& character);
