/*
 * OwnerPage gives the five pages their common frame of tabs and closing buttons, and showing one
 * of them hides the other four. Each page builds its content in its constructor; those that hold
 * typed text fill it in when they open. What the player confirms goes through the OwnersDesk,
 * which outlives any single page's visit. UxPTCMembership has no tabs and derives straight from
 * CentreWindow.
 */
#pragma once
// The owner's pages about a training centre, with tabs between them, and the list of members.

#include "TrainingCentre/CentreWindow.h"

class OwnersDesk;
class TrainingCentre;
struct GameTools;

std::vector<Hook> ProvideOwnerPages(const GameTools& game, TrainingCentre& centres);

class OwnerPage : public CentreWindow {
public:
    void Show(int mode) override; // replaces the other pages

protected:
    OwnerPage(Ui& ui, TrainingCentre& centres, int id, int picture);

    // The page's title, centred above its content.
    void Heading(TextSource text, int y) { Texts({{std::move(text), TopMiddle(0, y), Align::Centre, "$5"}}); }

    OwnersDesk& m_desk;
};

class UxPTCDescSetupUI final : public OwnerPage {
public:
    static constexpr int Id = WindowId::UxPTCDescSetupUI;

    UxPTCDescSetupUI(Ui& ui, TrainingCentre& centres);
};

class UxPTCTitleSetupUI final : public OwnerPage {
public:
    static constexpr int Id = WindowId::UxPTCTitleSetupUI;

    UxPTCTitleSetupUI(Ui& ui, TrainingCentre& centres);

private:
    void OnOpen(int) override;
    void OnClose() override;
};

class UxPTCChargeSetupUI final : public OwnerPage {
public:
    static constexpr int Id = WindowId::UxPTCChargeSetupUI;

    UxPTCChargeSetupUI(Ui& ui, TrainingCentre& centres);

private:
    void OnOpen(int) override;
    void DrawContent(const Canvas&) override;
    void ShowFee(std::uint64_t fee);
    void Confirm();

    // The centre's fee at the time when the box was last filled, which can differ from the number
    // in the box. A change of the centre's fee against it makes DrawContent fill the box again.
    std::uint64_t m_shownFee = 0;
};

class UxPTCMoneyBoxSetupUI final : public OwnerPage {
public:
    static constexpr int Id = WindowId::UxPTCMoneyBoxSetupUI;

    UxPTCMoneyBoxSetupUI(Ui& ui, TrainingCentre& centres);
};

class UxPTCLevelSetupUI final : public OwnerPage {
public:
    static constexpr int Id = WindowId::UxPTCLevelSetupUI;

    UxPTCLevelSetupUI(Ui& ui, TrainingCentre& centres);
};

class UxPTCMembership final : public CentreWindow {
public:
    static constexpr int Id = WindowId::UxPTCMembership;
    // The area of the visible rows: 5 rows of 18 make 90, from y 172 to 262. It has to follow the
    // list's place, step and visible rows.
    static constexpr Rect Members{0, 172, 285, 262};

    UxPTCMembership(Ui& ui, TrainingCentre& centres);

private:
    void OnOpen(int) override;
    void DrawContent(const Canvas&) override;
    void AddMembers();
    void Invite();
    void Expel(std::uint32_t member);

    OwnersDesk& m_desk;
    ScrollModel m_rows{.visible = 5};
};
