#pragma once
// What the hero has put away. One window shows all his storages; the server tells what lies in the one that is
// open, and things move at once when the player wants it.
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
    static constexpr int Most = 100; // slots of each tab

    explicit Storage(const GameTools& game);
    Storage(const Storage&) = delete;

    // Once the server has told what there is. A locked one asks for its password first.
    void Open(StorageMode mode);
    void OpenManor(int house);          // the storeroom of that house
    void AskForList(bool paid = false); // of what that tab has; it is shown once the list is there
    bool Close();                       // true when it was open

    const StorageKind& kind() const { return *m_kind; }
    ItemContainer place() const { return m_paying ? ItemContainer::SecondStorage : ItemContainer::Storage; }
    bool paying() const { return m_paying; }
    bool canPay() const { return m_pay.time > 0; }
    int size() const { return m_paying ? m_pay.size : m_size; } // slots
    void SetSize(int slots);
    bool isOpen() const;
    // Between a question for the list and its end things stay where they are.
    bool waits() const;

    void ShowTab(bool paying);
    void Sort(unsigned category);
    std::vector<ItemWay> Ways();

private:
    friend class CStorageUI; // which tells when it has closed
    enum Request { Deposit = 1, Withdraw, List };
    struct Pay {
        int time = 0, size = 0;
    };

    void RecvItem(PacketReader in);
    void RecvListStart(PacketReader in);
    void RecvListEnd(PacketReader in);
    void RecvPayListEnd();
    void RecvPayStoreTime(PacketReader in);
    void RecvPyogukBujukUse() { Open(StorageMode::ByCharm); }
    void RecvCharGstoreQueryNum(PacketReader in);
    void RecvListExtend(PacketReader in) { SetSize(in.i32()); }

    void Update(ItemContainer tab, const equip_data& item);
    void Fill(ItemContainer tab);
    void Show();
    int shownMode() const;
    void Leave();
    void ForgetHero();
    ItemSorting SortingOf(bool paying);

    static int SubOf(Request request, bool paid) { return request + (paid ? 3 : 0); } // each tab has its own
    void SendMove(Request request, const ItemTransfer& transfer);
    std::optional<TextId> WhyNotIn(const ItemTransfer& transfer) const;
    std::optional<TextId> WhyNotOut(const ItemTransfer& transfer) const;
    void PutIn(const ItemTransfer& transfer);

    const GameTools& m_game;
    const StorageKind* m_kind = &StorageKinds[0]; // that is open, or that the player has asked for
    bool m_paying = false, m_asksPaid = false;    // the tab that is shown, and the one that he has asked for
    int m_size = 0;
    Pay m_pay;
    struct Manor {
        int house = 0, size = 0;
        bool mayPutIn = false;
    } m_manor;
    bool m_payTold = false;                        // with this list
    Awaited<StorageMode> m_asked;                  // for a list
    std::optional<std::vector<equip_data>> m_list; // that is arriving
    std::vector<Awaited<std::uint32_t>> m_joining; // serials of stacks that the server joins
    std::optional<Milliseconds> m_tabChosen;
    std::array<bool, 2> m_unsorted{true, true}; // nobody has chosen an order for the tab yet

public:
    StorageLock lock{m_game, *this};
    StorageExtension extension{m_game, *this};

private:
    TalismanButton m_talisman{m_game, *this};
    CRecvRegistHandler<Storage> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Storage> m_places;
};
