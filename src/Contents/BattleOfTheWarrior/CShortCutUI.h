#pragma once
// The shortcut bar for battles, at the edge of the screen: five slots for items, which stay in the bag. Ctrl
// with a number uses them, too.

#include "BattleOfTheWarrior/BattleOfTheWarrior.h"
#include "Support/Easing.h"

#include <map>

class CShortCutUI final : public window {
public:
    static constexpr int Id = WindowId::CShortCutUI;

    CShortCutUI(Ui& ui, const GameTools& game, FightItems& items, const BattleOfTheWarrior& battle);

    void Draw(const Canvas& screen) override;

private:
    static constexpr int Slots = 5;

    void OnOpen(int) override;
    void DrawContent(const Canvas& canvas) override;
    void Move();
    void Take(const Carried& what, int slot);
    void Use(int slot, bool byClick);
    bool UseByKey(const KeyEvent& key);
    bool Clear(const MouseInput& press);
    std::uint32_t& At(int slot) { return ::At(m_serials, slot); }
    int Count(int slot);
    int Waits(int slot); // remaining seconds
    bool IsReady(int slot);
    void RecvMurimItemCooltime(PacketReader in);

    const GameTools& m_game;
    FightItems& m_items;
    const BattleOfTheWarrior& m_battle;
    std::array<std::uint32_t, Slots> m_serials{}; // 0: an empty slot
    std::map<std::uint32_t, Deadline> m_cooldowns;
    CMovingLerpData<PointF> m_place{.speed = 5};
    bool m_left = false, m_hidden = false;

    CRecvRegistHandler<CShortCutUI> m_packets;
    PlaceHooks<CShortCutUI> m_places;
};
