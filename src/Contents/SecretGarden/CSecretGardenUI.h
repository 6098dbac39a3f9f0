#pragma once
// The window first explains the garden. Then it shows the rooms, and the details of the chosen one.

#include "Interface/Window.h"

class CSecretGarden;

class CSecretGardenUI final : public window {
public:
    static constexpr int Id = WindowId::CSecretGardenUI;

    CSecretGardenUI(Ui& ui, CSecretGarden& garden);

private:
    void OnOpen(int) override { m_chosen.reset(); }
    void OnClose() override;
    void AddRooms();
    void AddChosen();
    std::string GardenName() const;

    CSecretGarden& m_garden;
    std::optional<std::size_t> m_chosen;
};
