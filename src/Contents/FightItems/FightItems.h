#pragma once
// Things that are only for fights: traps, smoke and fire. Where a fight allows them, a panel at the right edge has
// them at hand; a click takes one, the next one lays it on the ground. What it does there the server tells.
//
//     m_kit = items.kits.Add([this] { return runs() ? FightKits::Defenders : FightKit{}; });

#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Support/Deadline.h"

// What one side of a fight has: items whose numbers follow each other.
struct FightKit {
    std::uint32_t first = 0;
    int count = 0;
    int cooldowns = 0; // where its own begin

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

    Answer<FightKit()> kits; // of the hero: each fight answers for itself

    // Something that a fight has at hand elsewhere comes to the pointer. The next click says for whom or where it is.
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
    FightKit KitShown() const; // and while something else lies there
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
    std::array<Deadline, 8> m_cooldowns{}; // when each kind may be used again
    std::array<Deadline, 4> m_holds{};     // until when the hero is held by what others have laid
    std::optional<Taken> m_taken;          // on the pointer
    int m_shown = 0;                       // slots

    CRecvRegistHandler<FightItems> m_packets;
    PlaceHooks<FightItems> m_places;
};
