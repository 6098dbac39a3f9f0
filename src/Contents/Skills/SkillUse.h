#pragma once
// The skills that the hero has at hand, one of each class: which of them are switched on, how far each is
// charged, and when the server is asked for them.
//
// Whoever strikes with one asks twice: the server charges it, says when it is full, and waits to be told for
// whom it is. One that is on is asked for again after each end.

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

    int chosen(SkillClass of) const { return m_states[of].chosen; } // by the server's leave; 0 for none
    bool IsOn(SkillClass of) const { return m_states[of].on; }
    bool IsLocked(SkillClass of) const; // he has too bad a name for it
    const ChargeGauge& gauge(SkillClass of) const { return m_states[of].gauge; }

    void Toggle(SkillClass of);
    void FollowSet();     // what lies in its places now is at hand
    void Lose(int skill); // he has forgotten it
    void SwitchAllOff();

    // What the server says of them.
    void Charge(SkillClass of, int skill, int percent);
    void EndCharge(SkillClass of);
    void AskForWhom() { m_states[SkillClass::Attack].due = Due::Answer; }
    bool KeepsPace(int skill) const; // he runs on until its next use

private:
    enum class Due { No, Answer, Again };
    struct AtHand {
        int chosen = 0;
        bool on = false;
        Due due = Due::No;
        ChargeGauge gauge{};
    };
    struct Row; // how the classes differ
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
    std::uint32_t m_aimed = NoCharacter; // whom the present strike is for
    Key m_pressed = Key::None;
    CMultiTimer m_steps, m_seconds;
    std::vector<Hook> m_hooks;
    CRecvRegistHandler<SkillUse> m_packets;
    PlaceHooks<SkillUse> m_places;
};

// Nothing for what is no skill of a hero. What is neither for defence nor for the rest attacks.
std::optional<SkillClass> ClassOf(const SkillInfo* skill);
