#pragma once
// Small windows for the owner of a training centre: charms for guests, the file with the centre's mark, and
// moving money into the money box or out of it.

#include "TrainingCentre/CentreWindow.h"

class OwnersDesk;
class TrainingCentre;
struct GameTools;

std::vector<Hook> ProvideOwnerWindows(const GameTools& game, TrainingCentre& centres);

// The window's mode is the charm's number.
class UxPTCSelCharmEffectUI final : public CentreWindow {
public:
    static constexpr int Id = WindowId::UxPTCSelCharmEffectUI;

    UxPTCSelCharmEffectUI(Ui& ui, TrainingCentre& centres);

private:
    void OnOpen(int charm) override;
    void AddAmount(std::size_t which, int box, int y);
    void Change(std::size_t which, int by);
    void Buy();

    OwnersDesk& m_desk;
    std::array<int, 2> m_amounts{};
};

// A centred window with two buttons at the bottom and a cross, which does the same as the second button.
class OwnerDialog : public CentreWindow {
protected:
    OwnerDialog(Ui& ui, TrainingCentre& centres, int id, int picture);

    void AddAnswers(int y, TextSource yes, ButtonAction confirm, ButtonAction leave);

    OwnersDesk& m_desk;
};

class UxPTCTitleRegImageUI final : public OwnerDialog {
public:
    static constexpr int Id = WindowId::UxPTCTitleRegImageUI;

    UxPTCTitleRegImageUI(Ui& ui, TrainingCentre& centres);

private:
    void OnOpen(int) override;
    void Load();
};

class UxPTCMoneyBoxInOutUI final : public OwnerDialog {
public:
    static constexpr int Id = WindowId::UxPTCMoneyBoxInOutUI;
    enum Mode { PutsIn = 1, TakesOut };

    UxPTCMoneyBoxInOutUI(Ui& ui, TrainingCentre& centres, const World& world);

private:
    void OnOpen(int) override;
    std::uint64_t most() const;
    void Confirm();

    const World& m_world;
};

class UxPTCMoneyBoxCheckUI final : public OwnerDialog {
public:
    static constexpr int Id = WindowId::UxPTCMoneyBoxCheckUI;

    UxPTCMoneyBoxCheckUI(Ui& ui, TrainingCentre& centres);
};
