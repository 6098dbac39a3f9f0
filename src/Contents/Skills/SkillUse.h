#pragma once
// The skills that are ready for use, one of each class: whether they are switched on, how far they are
// charged, and the requests to the server.
//
// An attack skill needs two requests: the first one charges it, and when the server reports that it is full,
// the second one names the target. A skill that is switched on is requested again after each use.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/HeroAttack.h"
#include "Play/HeroSteps.h"
#include "Skills/ChargeGauge.h"
#include "Skills/SkillBook.h"
#include "Support/Timers.h"

class SkillUse {
public:
    SkillUse(const GameTools& game, const SkillBook& book);

    // The skill that the server has allowed; 0: none.
    int chosen(SkillClass of) const { return m_states[of].chosen; }
    bool IsOn(SkillClass of) const { return m_states[of].on; }
    bool IsLocked(SkillClass of) const; // the hero can't use it because of a bad reputation
    const ChargeGauge& gauge(SkillClass of) const { return m_states[of].gauge; }

    void Toggle(SkillClass of);
    void FollowSet();     // makes the skills of the set in use ready
    void Lose(int skill); // the hero no longer has this skill
    void SwitchAllOff();

    // Packets of the server.
    void Charge(SkillClass of, int skill, int percent);
    void EndCharge(SkillClass of);
    void AskForWhom() { m_states[SkillClass::Attack].due = Due::Answer; }
    bool KeepsPace(int skill) const; // a running skill that stays active until it is used again

private:
    enum class Due { No, Answer, Again };
    struct AtHand {
        int chosen = 0;
        int asked = 0; // the skill that the server hasn't allowed yet
        bool on = false;
        bool pressed = false; // the skill's key, which other keys may follow before it is released
        Due due = Due::No;
        ChargeGauge gauge{};
    };
    struct Row; // the differences between the classes
    static const Row Rows[];
    static const Row& RowOf(SkillClass of);

    void Act(HeroFrame& frame);
    void Strike(HeroFrame& frame, Due due);
    void Defend(HeroFrame& frame, Due due);
    void UseOther(HeroFrame& frame, Due due);
    bool TakeToHand(SkillClass of);
    void StrikeAt(const char_type& target);
    void TellHero();
    void MoveGauges();
    bool OnKey(const KeyEvent& key);
    bool IsButtonHeld(SkillClass of) const;

    void SendSkillAppoint(int skill, SkillClass of);
    void SendSkillAttackRequest(const char_type& target);
    void SendSkillCommandSub42(std::uint32_t target);

    void RecvSkillAppointOk(PacketReader in);
    void RecvSkillAppointError();
    void RecvSkillError(PacketReader in);
    void RecvSkillEnd(PacketReader in);
    void RecvSkillEnforceEnd(PacketReader in);

    const GameTools& m_game;
    World& m_world{m_game.world};
    const SkillBook& m_book;
    BySkillClass<AtHand> m_states{};
    std::uint32_t m_aimed = NoCharacter; // the target of the current attack skill
    CMultiTimer m_steps, m_seconds;
    std::vector<Hook> m_hooks;
    CRecvRegistHandler<SkillUse> m_packets;
    PlaceHooks<SkillUse> m_places;
};

// Kinds of skills that are treated in a way of their own.
inline constexpr int Assault = 2;    // the hero rushes at a target
inline constexpr int FromBelow = 10; // strikes monsters out of the ground

// Nothing when it isn't a hero's skill. All classes except defence and other are attacks.
std::optional<SkillClass> ClassOf(const SkillInfo* skill);
