#pragma once
// The workshop. The player puts items into nine squares to have something made. The server decides about the
// result, and a fire shows it. When the player leaves, the items return, unless the server still has to
// decide about them.

#include "Crafting/Healer.h"
#include "Crafting/MakingState.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/Invitations.h"
#include "Play/Items/ItemMoves.h"
#include "Play/QuestSteps.h"
#include "Support/Awaited.h"

class Crafting {
public:
    enum class Fire { Out, Success, Failure };
    static constexpr int Flames = 11;              // number of pictures
    static constexpr Milliseconds FlameTime = 100; // for each picture
    // If the server doesn't answer by then, the squares can be used again.
    static constexpr Milliseconds Patience = 10'000;

    // The player can have the same thing made several times at once.
    struct Offer {
        int most = 0, count = 0;
        std::int32_t price = 0; // for each
        std::string text = {};
    };

    explicit Crafting(const GameTools& game);
    Crafting(const Crafting&) = delete;

    const MakingState& state() const { return m_state; }
    void Choose(int choice) { m_state.choice = choice; }

    Fire fire() const { return m_fire; }
    int flame() const;     // the visible picture of the fire
    bool isBusy() const;   // the server is deciding about the items in the squares
    bool mayBegin() const; // false while something is missing
    void Begin();          // when the master asks for confirmation, waits for the player's yes

    const Offer& offer() const { return m_offer; }
    void ChangeCount(int by);
    void TakeOffer();

private:
    friend class Fabrication; // reports when it opens and closes
    void Enter(int mode);
    void Leave();
    void ForgetMaster();

    struct Batch; // items about which the server is deciding
    using BatchRef = std::shared_ptr<Batch>;

    bool IsShown() const;
    bool Close();
    bool CloseBeside(const MouseInput& press);
    void Update(); // once a frame

    std::vector<ItemWay> Ways();
    std::optional<ItemSpot> FreeSquare() const;
    void Lay(const ItemTransfer& transfer);

    void Send();
    void SendItemSlotList();
    void SendItemSlotListEx();
    void SendHerbRemodelReq();
    QuestSteps::Gifts ListMaterials() const;
    BatchRef CollectMaterials();
    void Wait();

    void RecvCharQuestOpenRemodelwin(PacketReader in);
    void RecvCharQuestSetRemodelwinText(PacketReader in);
    void RecvCharQuestRemodelReturn(PacketReader in);
    void RecvHerbRemodelAck(PacketReader in);
    void Burn(Fire fire);
    void BurnDown();
    void MaterialsAreGone();
    void TakeMaterials();

    const GameTools& m_game;
    Healer m_healer;
    MakingState m_state;
    Offer m_offer;

    Awaited<BatchRef> m_asked{Patience};
    BatchRef m_burnt;    // the items of the last decision
    bool m_gone = false; // the server has kept the materials: they are removed when the fire ends
    bool m_left = false; // the player left before the fire had ended
    Event<void(std::int32_t id)> m_onNews; // the server has sent something about one of the hero's items
    Fire m_fire = Fire::Out;
    Milliseconds m_since = 0;
    Hook m_still; // keeps the hero's items in place while the fire burns

    CRecvRegistHandler<Crafting> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Crafting> m_places;
};
