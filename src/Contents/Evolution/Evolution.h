#pragma once
// The anvil, on which equipment reaches higher levels or breaks. The player puts it there, the server names
// the materials, a fire burns, and the server decides.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/Items/ItemMoves.h"
#include "Support/Awaited.h"

class Evolution {
public:
    struct Material {
        std::uint32_t serial = 0;
        std::string name = {};
        std::int32_t needed = 0;
    };
    enum Way { First = 1, Second }; // equipment has a level in each; the values are the window's modes
    enum class Fire { Out, Burns, Decides, Shows };
    // The server's decision. Improved: the level stays the same, but the equipment is better. Gone: it is
    // destroyed.
    enum Result { None, Risen = 1, Same, Fallen, Improved, Gone };
    static constexpr Milliseconds FlameTime = 140, SmokeTime = 120, GlowTime = 50;
    static constexpr int Clouds = 10; // number of pictures
    // The picture of the hammer for each flame.
    static constexpr int Blow = 0;
    static constexpr std::array Hammer = {1, 2, Blow, 1, 2, Blow, 1, 3, 3, 3, 3};

    explicit Evolution(const GameTools& game);
    Evolution(const Evolution&) = delete;

    ItemContainer anvil() const { return m_anvil; }
    ItemContainer slots() const { return m_slots; }
    const equip_data& target() const { return m_game.world.items[{m_anvil, 0}]; }

    int level() const { return m_level; }
    std::optional<std::int64_t> cost() const { return m_cost; }
    const std::vector<Material>& materials() const { return m_materials; }
    std::int64_t Held(std::uint32_t serial) const; // how much of a material the hero has
    bool ready() const;                            // the hero has everything that is needed

    Fire fire() const { return m_fire; }
    Milliseconds burning() const { return m_game.world.now() - m_since; }
    int result() const { return m_result; }
    bool succeeded() const { return m_result == Risen || m_result == Improved; }

    void Evolve();

private:
    friend class UxEvolutionEquip; // reports when it opens and closes
    void Begin();
    void End();
    bool Close();
    void Burn(); // once a frame
    void Become(Fire next);

    std::vector<ItemWay> Ways();
    void SendEquipInfo(const equip_data& item);
    void SendEvolution(const equip_data& item);
    void LayMaterial(const ItemTransfer& transfer);
    void ForgetMaterials();

    void RecvEquipInfoAck(PacketReader in);
    void RecvEquipMaterialAck(PacketReader in);
    void RecvEquipMaterialEndAck();
    void RecvEquipResultAck(PacketReader in);
    void LayTarget(std::int32_t id);
    void ShowResult(int code);

    const GameTools& m_game;
    ItemContainer m_anvil, m_slots;
    int m_level = 0, m_result = None;
    std::optional<std::int64_t> m_cost;
    std::vector<Material> m_materials;
    enum class Needs { Unknown, Arriving, Complete } m_needs = Needs::Unknown; // the server's list of them
    Awaited<std::int32_t> m_asked;         // the equipment that shall come onto the anvil
    Awaited<std::int32_t> m_evolves{5000}; // the equipment about which the server is deciding
    Fire m_fire = Fire::Out;
    Milliseconds m_since = 0;
    std::optional<std::size_t> m_flame; // the last one whose hammer was heard
    Hook m_still;                       // keeps the hero's items in place while the fire burns

    CRecvRegistHandler<Evolution> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Evolution> m_places;
};
