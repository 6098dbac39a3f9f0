#pragma once
// The workshop. The player lays things into nine squares and has something made of them; the server decides, and a
// fire shows how it ends. What lies there is his again whenever he goes, unless the server has still to answer.

#include "Crafting/Healer.h"
#include "Crafting/MakingState.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/Invitations.h"
#include "Play/Items/ItemMoves.h"
#include "Support/Awaited.h"

class Crafting {
public:
    enum class Fire { Out, Success, Failure };
    static constexpr int Flames = 11;                // its pictures
    static constexpr Milliseconds FlameTime = 100;   // of each
    static constexpr Milliseconds Patience = 10'000; // then the squares are the player's again

    // He may have the same made several times at once.
    struct Offer {
        int most = 0, count = 0;
        std::int32_t price = 0; // of each
        std::string text = {};
    };

    explicit Crafting(const GameTools& game);
    Crafting(const Crafting&) = delete;

    const MakingState& state() const { return m_state; }
    void Choose(int choice) { m_state.choice = choice; }

    Fire fire() const { return m_fire; }
    int flame() const;     // that burns now
    bool isBusy() const;   // the squares are the server's
    bool mayBegin() const; // the player can have something made
    void Begin();          // when the master asks whether he is sure, only with a yes

    const Offer& offer() const { return m_offer; }
    void ChangeCount(int by);
    void TakeOffer();

private:
    friend class Fabrication; // which tells when it opens and closes
    void Enter(int mode);
    void Leave();

    struct Batch; // what the server has to decide about
    using BatchRef = std::shared_ptr<Batch>;

    bool IsShown() const;
    bool Close();
    bool CloseBeside(const MouseInput& press);
    void Update(); // with each frame

    std::vector<ItemWay> Ways();
    std::optional<ItemSpot> FreeSquare() const;
    void Lay(const ItemTransfer& transfer);

    void Send();
    void SendItemSlotList();
    void SendItemSlotListEx();
    void SendHerbRemodelReq();
    Invitations::ItemsForQuest ListMaterials() const;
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
    bool m_newMessage = false; // has come ahead of its master's window
    Offer m_offer;

    Awaited<BatchRef> m_asked{Patience};
    BatchRef m_burnt;    // the last that was decided about
    bool m_gone = false; // the server has kept the materials: they are taken when the fire is out
    bool m_left = false; // the player has gone before it was
    Event<void(std::int32_t id)> m_onNews; // of one of the hero's things, from the server
    Fire m_fire = Fire::Out;
    Milliseconds m_since = 0;
    Hook m_still; // nobody touches his things while it burns

    CRecvRegistHandler<Crafting> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Crafting> m_places;
};
