#pragma once
// What opens over the merchant's shelves. Meanwhile nothing can be done with them.

#include "Interface/Window.h"
#include "ItemStore/ItemStore.h"
#include "Play/Items/ItemPortraits.h"

class StorePane : public window {
public:
    static bool IsAnyOpen(const Ui& ui);

protected:
    StorePane(Ui& ui, const World& world, ItemStore& store, const WindowData& data)
        : window{ui, data}, m_world{world}, m_store{store} {}

    const World& m_world;
    ItemStore& m_store;
};

// What the player is about to order, and whether he can pay.
class New_Store_Window_Buy_Confirm final : public StorePane {
public:
    static constexpr int Id = WindowId::New_Store_Window_Buy_Confirm;

    New_Store_Window_Buy_Confirm(Ui& ui, const World& world, ItemStore& store);

private:
    void OnOpen(int mode) override;
    void OnClose() override { m_store.EndOrder(); }
    void AddSums();

    ScrollModel m_scroll{.visible = 6};
};

// The last question before he buys.
class New_Store_Window_Buy_Notice final : public StorePane {
public:
    static constexpr int Id = WindowId::New_Store_Window_Buy_Notice;

    New_Store_Window_Buy_Notice(Ui& ui, const World& world, ItemStore& store);

private:
    void Answer(bool buys);
};

// What the hero has to pay with on this tab.
class New_Store_Window_ResourceView final : public StorePane {
public:
    static constexpr int Id = WindowId::New_Store_Window_ResourceView;

    New_Store_Window_ResourceView(Ui& ui, const World& world, ItemStore& store);

private:
    void OnOpen(int mode) override;
    void DrawContent(const Canvas& canvas) override;
    const StoreMoney& Row(int number) const { return *m_rows.at(static_cast<std::size_t>(number)); }

    std::vector<const StoreMoney*> m_rows;
    ScrollModel m_scroll{.visible = 6};
};

// One thing in full.
class New_Store_Window_StuffDetailView final : public StorePane {
public:
    static constexpr int Id = WindowId::New_Store_Window_StuffDetailView;

    New_Store_Window_StuffDetailView(Ui& ui, const World& world, ItemStore& store);

private:
    ItemPortraits m_portraits;
};
