#pragma once
// The merchant's window, which fills the screen: six tabs, and four goods on each page.

#include "Interface/Window.h"
#include "ItemStore/ItemStore.h"
#include "Play/Items/ItemPortraits.h"

class New_Store_Window final : public window {
public:
    static constexpr int Id = WindowId::New_Store_Window;

    New_Store_Window(Ui& ui, const World& world, ItemStore& store);

    void Show(int mode) override;

private:
    void AddButtons();
    void AddTexts();
    void AddShelf(int slot);
    void AddPrices(int slot, Point at);
    void OnOpen(int mode) override;
    void OnClose() override;
    void Search(EditBox& box);
    void Order();

    const World& m_world;
    ItemStore& m_store;
    ItemPortraits m_portraits;
    std::vector<Hook> m_held;
};
