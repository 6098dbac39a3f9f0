/*
 * Declares the dialogs of a shop that takes other things than gold: the order with its price, the
 * last yes or no, the hero's means of payment and the details of an item. Their common base holds
 * the world, which they can only read, and the ItemStore, which they can change. The order dialog
 * ends the order through that store when it closes.
 */
#pragma once
// Dialogs over the merchant's window, which is disabled meanwhile.

#include "Interface/Window.h"
#include "ItemStore/ItemStore.h"
#include "Play/Items/ItemPortraits.h"
#include "Support/At.h"

class StorePane : public window {
public:
    static bool IsAnyOpen(const Ui& ui);
    static void CloseAll(Ui& ui);

    void Show(int mode) override;

protected:
    // Both references are kept, so the world and the store must outlive the dialog.
    StorePane(Ui& ui, const World& world, ItemStore& store, const WindowData& data)
        : window{ui, data}, m_world{world}, m_store{store} {}

    const World& m_world;
    ItemStore& m_store;
};

// The player's order with its price.
class New_Store_Window_Buy_Confirm final : public StorePane {
public:
    static constexpr int Id = WindowId::New_Store_Window_Buy_Confirm;

    New_Store_Window_Buy_Confirm(Ui& ui, const World& world, ItemStore& store);

private:
    void OnOpen(int mode) override;
    // Bound to closing and not to a button, so code that closes this dialog in the middle of a
    // purchase ends the order too.
    void OnClose() override { m_store.EndOrder(); }
    void AddSums();

    ScrollModel m_scroll{.visible = 6};
};

// The final confirmation.
class New_Store_Window_Buy_Notice final : public StorePane {
public:
    static constexpr int Id = WindowId::New_Store_Window_Buy_Notice;

    New_Store_Window_Buy_Notice(Ui& ui, const World& world, ItemStore& store);

private:
    void Answer(bool buys);
};

// What the hero has for paying on this tab.
class New_Store_Window_ResourceView final : public StorePane {
public:
    static constexpr int Id = WindowId::New_Store_Window_ResourceView;

    New_Store_Window_ResourceView(Ui& ui, const World& world, ItemStore& store);

private:
    void OnOpen(int mode) override;
    void DrawContent(const Canvas& canvas) override;
    const StoreMoney& Row(int number) const { return At(m_rows, number); }

    // These are copies, so an `owned` that changes in the store's tab shows here only after the
    // rows are filled again.
    std::vector<StoreMoney> m_rows;
    ScrollModel m_scroll{.visible = 6};
};

// The details of one item.
class New_Store_Window_StuffDetailView final : public StorePane {
public:
    static constexpr int Id = WindowId::New_Store_Window_StuffDetailView;

    New_Store_Window_StuffDetailView(Ui& ui, const World& world, ItemStore& store);

private:
    ItemPortraits m_portraits;
};
