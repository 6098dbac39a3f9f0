#pragma once
// Items for fights only: traps, smoke and fire. Where a fight allows them, a panel at the right edge offers
// them. One click takes an item, and the next one puts it on the ground. The server decides about the effect.
//
//     m_kit = items.kits.Add([this] { return runs() ? FightKits::Defenders : FightKit{}; });

#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Support/Deadline.h"

// The items of one side in a fight. Their numbers are consecutive.
struct FightKit {
    std::uint32_t first = 0;
    int count = 0;
    int cooldowns = 0; // index of its first cooldown

    constexpr bool Has(std::uint32_t serial) const {
        return serial >= first && serial - first < static_cast<std::uint32_t>(count);
    }
    friend bool operator==(const FightKit&, const FightKit&) = default;
};
namespace FightKits {
inline constexpr FightKit Defenders{42'971, 4, 0}, Attackers{42'981, 2, 4}, Gym{47'101, 3, 0};
}

class FightItems {
public:
    explicit FightItems(const GameTools& game);

    Answer<FightKit()> kits; // the hero's items; each fight adds its own answer

    // Takes an item on the pointer for another feature. The next click chooses the place or the character.
    enum class Use { OnGround, OnSomebody };
    void Carry(std::int32_t id, Use use, std::optional<Milliseconds> patience = {});
    bool Carries(std::int32_t id) const { return m_taken && m_taken->id == id; }

private:
    struct Ground {
        int kind = 0;
        Cell at;
        Milliseconds began = 0;
    };
    struct Taken {
        std::int32_t id = 0;
        Use use = Use::OnGround;
        std::optional<Milliseconds> until = {};
    };
    bool IsInArena() const;
    FightKit KitShown() const; // empty while something else uses the panel's place
    bool MayUse(std::uint32_t serial) const;
    int Left(const Deadline& deadline) const { return deadline.Seconds(m_game.world.now()); }

    void Update();
    void TakeFromPanel(int slot);
    bool Press(const MouseInput& click);
    bool Drop(const Carried& what, Point at);
    bool LayAt(std::int32_t id, Point pointer);
    void LetGo() { m_taken.reset(); }
    void DrawPanel(const RenderTarget& screen) const;
    void DrawHolds(const RenderTarget& screen) const;
    void DrawGround(const RenderTarget& view) const;
    void DrawEffect(const RenderTarget& view, const Ground& of, Colour colour) const;
    void DrawPreview(const RenderTarget& view) const;
    ImgRecord Icon(std::uint32_t serial) const;

    void RecvItem(PacketReader in);
    void RecvCooltime(PacketReader in);
    void RecvAttack(PacketReader in);

    const GameTools& m_game;
    std::vector<Ground> m_ground;
    std::array<Deadline, 8> m_cooldowns{}; // when items of each kind can be used again
    std::array<Deadline, 4> m_holds{};     // how long the hero is held by others' items
    std::optional<Taken> m_taken;          // the item on the pointer
    int m_shown = 0;                       // number of visible slots

    CRecvRegistHandler<FightItems> m_packets;
    PlaceHooks<FightItems> m_places;
};
