#pragma once
// Things that are only for the siege: traps, smoke and fire, four kinds for who defends the castle and two for who
// attacks it. A panel at the right edge has them at hand; a click takes one, the next one lays it on the ground.
// What it does there the server tells.

#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Siege/War.h"

class SiegeItems {
public:
    SiegeItems(const GameTools& game, const War& war);

private:
    struct Ground {
        int kind = 0;
        Cell at;
        Milliseconds began = 0;
    };
    struct Kit { // of the hero's side
        std::uint32_t first = 0;
        int count = 0;
        int cooldowns = 0; // where his begin
    };
    Kit KitHere() const;  // empty where he has none
    Kit KitShown() const; // and while something else lies there
    static bool IsSiegeItem(std::uint32_t serial);
    bool MayUse(std::uint32_t serial) const;
    int Left(const Deadline& deadline) const { return deadline.Seconds(m_game.world.now()); }

    void Update();
    void Take(int slot);
    bool Press(const MouseInput& click);
    bool Drop(const Carried& what, Point at);
    bool LayAt(std::int32_t id, Point pointer);
    void LetGo() { m_taken.reset(); }
    void DrawPanel(const RenderTarget& screen) const;
    void DrawGround(const RenderTarget& view) const;
    void DrawEffect(const RenderTarget& view, const Ground& of, Colour colour) const;
    void DrawTaken(const RenderTarget& view) const;

    void RecvItem(PacketReader in);
    void RecvCooltime(PacketReader in);
    void RecvAttack(PacketReader in);

    const GameTools& m_game;
    const War& m_war;
    std::vector<Ground> m_ground;
    std::array<Deadline, 8> m_cooldowns{}; // when each kind may be used again
    std::array<Deadline, 4> m_holds{};     // until when the hero is held by what others have laid
    std::optional<std::int32_t> m_taken;   // on the pointer
    int m_shown = 0;                       // slots

    CRecvRegistHandler<SiegeItems> m_packets;
    PlaceHooks<SiegeItems> m_places;
};
