#pragma once
// The hero's storages. One window shows all of them. The server sends the content of the open one, and the
// client moves items at once when the player wants it.
//
//     storage.Open(StorageMode::AtKeeper);

#include "Network/CRecvRegistHandler.h"
#include "Play/Items/ItemMoves.h"
#include "Play/Items/ItemSorting.h"
#include "Storage/StorageExtension.h"
#include "Storage/StorageKinds.h"
#include "Storage/StorageLock.h"
#include "Storage/TalismanButton.h"
#include "Support/Awaited.h"

class Storage {
public:
    static constexpr int Most = 100; // slots in each tab

    explicit Storage(const GameTools& game);
    Storage(const Storage&) = delete;

    // Opens the window when the server has sent the content. A locked storage asks for its password first.
    void Open(StorageMode mode);
    void OpenManor(int house);          // opens the storeroom of a union's house
    void AskForList(bool paid = false); // asks for the content of a tab, which is shown when it has arrived
    bool Close();                       // true when a storage was open

    const StorageKind& kind() const { return *m_kind; }
    ItemContainer place() const { return m_paying ? ItemContainer::SecondStorage : ItemContainer::Storage; }
    bool paying() const { return m_paying; }
    bool canPay() const { return m_pay.time > 0; }
    int size() const { return m_paying ? m_pay.size : m_size; } // number of slots
    // The server tells sizes at any time. Only that of the open storage counts.
    void SetSize(bool StorageKind::*ofKind, int slots) {
        if (m_kind->*ofKind) SetSize(slots);
    }
    bool isOpen() const;
    // Items can't be moved while a requested list is on its way.
    bool waits() const;

    void ShowTab(bool paying);
    void Sort(unsigned category);
    std::vector<ItemWay> Ways();

private:
    friend class CStorageUI; // reports when it has closed
    enum Request { Deposit = 1, Withdraw, List };
    struct Pay {
        int time = 0, size = 0;
    };

    void RecvItem(PacketReader in);
    void RecvListStart(PacketReader in);
    void RecvListEnd(PacketReader in);
    void RecvPayListEnd();
    void RecvNotOpen();
    void RecvPayStoreTime(PacketReader in);
    void RecvPyogukBujukUse() {
        if (m_game.world.choice.Arrives()) Open(StorageMode::ByCharm);
    }
    void RecvCharGstoreQueryNum(PacketReader in);
    void RecvListExtend(PacketReader in) { SetSize(&StorageKind::ofCharacter, in.i32()); }

    void SetSize(int slots);
    bool IsOutdated(bool paid) const;
    void Update(ItemContainer tab, equip_data item);
    void Fill(ItemContainer tab);
    void Show();
    int shownMode() const;
    void Leave();
    void ForgetHero();
    ItemSorting SortingOf(bool paying);

    // Each tab has its own sub commands.
    static int SubOf(Request request, bool paid) { return request + (paid ? 3 : 0); }
    void SendMove(Request request, const ItemTransfer& transfer);
    std::optional<TextId> WhyNotIn(const ItemTransfer& transfer) const;
    std::optional<TextId> WhyNotOut(const ItemTransfer& transfer) const;
    void PutIn(const ItemTransfer& transfer);

    const GameTools& m_game;
    // The open storage, or the one that was requested.
    const StorageKind* m_kind = KindOf(StorageMode::AtKeeper);
    bool m_paying = false, m_asksPaid = false; // the visible tab, and the requested one
    int m_size = 0;
    Pay m_pay;
    struct Manor {
        int house = 0, size = 0;
        bool mayPutIn = false;
    } m_manor;
    bool m_payTold = false; // the server has sent the remaining time with this list
    struct Asked {
        StorageMode mode;
        int moves; // how many items the player had moved before
    };
    Awaited<Asked> m_asked; // the request for a list
    int m_moves = 0;
    std::optional<std::vector<equip_data>> m_list; // the list that is still arriving
    // Items that the server is joining with a stack.
    struct Joining {
        static constexpr Milliseconds LongestAnswer = 13'000; // a later one is taken for other news
        std::uint32_t serial;
        int amount, whole; // how many were put in, and how many the stack has with them
    };
    std::vector<Awaited<Joining>> m_joining;
    std::optional<Milliseconds> m_tabChosen;
    std::array<bool, 2> m_unsorted{true, true}; // for each tab: the player hasn't sorted it yet

public:
    StorageLock lock{m_game, *this};
    StorageExtension extension{m_game, *this};

private:
    TalismanButton m_talisman{m_game, *this};
    CRecvRegistHandler<Storage> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Storage> m_places;
};
