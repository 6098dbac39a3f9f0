#pragma once
// First it tells what a garden is, then it shows its rooms and one of them in full.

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
