#pragma once
// The hero's skills: learning them, arranging them in sets and pairs, using them from the main bar, and
// showing them to all players.

#include "Interface/Rows.h"
#include "Skills/Casts.h"
#include "Skills/SkillUse.h"
#include "Skills/Stances.h"

// Where the slots are in a window.
struct SkillSlots {
    Point at; // of the first slot
    ByNumber<void> onClick = {};
    const ScrollModel* scroll = nullptr;
    RowOptions options = {};
};

class Skills {
public:
    explicit Skills(const GameTools& game);

    const SkillBook& book() const { return m_book; }
    // The hero's skills, in the game's order.
    const std::vector<int>& listed() const { return m_listed; }
    std::string TextOf(int skill) const;
    ImgRecord IconOf(int skill, bool ready = true) const;

    void UseSet(int set);
    void UsePair(int pair);
    void AskToForget(int skill);

    // Slots with skills for any window. Skills can be dragged between them, and the server says where they
    // are afterwards.
    enum Source { Listed = 1000, InSet, InPairs }; // InSet: the set in use
    SlotRow SlotsOf(Source source, const SkillSlots& slots);
    void Lay(const Carried& what, Source to, int place = 0);

private:
    int SkillAt(Source source, int place) const; // 0: none
    void SendSlot(int request, int skill, int code);

    void AddToMainBar(Controls& bar);
    void ListAnew();
    void ObeyZone();
    void ForgetAll();
    void RecvSkillListClear();
    void TidySets();
    bool OnKey(const KeyEvent& key);
    void Glow(char_type* character);

    void RecvSkillLearn(PacketReader in);
    void RecvSkillOfOther(PacketReader in);
    void RecvSkillLevelup(PacketReader in);
    void RecvSkillList(PacketReader in);
    void RecvSkillAppointDel(PacketReader in);
    void RecvSkillSlotInsertAck(PacketReader in);
    void RecvSkillSlotDeleteAck(PacketReader in);
    void RecvSkillDelAsk(PacketReader in);
    void RecvSkillCombSetAck(PacketReader in);
    void RecvSkillCombDelAck(PacketReader in);

    const GameTools& m_game;
    World& m_world{m_game.world};
    SkillBook m_book;
    std::vector<int> m_listed;
    std::optional<Milliseconds> m_relisted; // when the last skill of a new list came
    SkillUse m_use{m_game, m_book};
    Casts m_casts{m_game, m_use};
    Stances m_stances{m_world, m_game.net, m_use};
    std::vector<Hook> m_hooks;
    CRecvRegistHandler<Skills> m_packets;
    PlaceHooks<Skills> m_places;
};
