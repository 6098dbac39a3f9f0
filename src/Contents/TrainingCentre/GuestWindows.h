#pragma once
// Windows for the guests of training centres: owner and fee of a centre, the board with all fees, and a
// centre's effect for all guests.

#include "TrainingCentre/CentreWindow.h"

class TrainingCentre;
struct GameTools;

std::vector<Hook> ProvideGuestWindows(const GameTools& game, TrainingCentre& centres);

// The player pays for hours in the current centre, to enter it or to stay longer.
class StayWindow final : public CentreWindow {
public:
    struct Kind {
        int id;
        int box;      // number of the box for typing
        TextId label; // beside that box
        void (TrainingCentre::*pay)(int hours);
    };
    StayWindow(Ui& ui, TrainingCentre& centres, const Kind& kind);

private:
    void OnOpen(int) override;
    void OnClose() override { m_news.reset(); }
    void DrawContent(const Canvas&) override;
    void AddHours(const Kind& kind);
    std::uint64_t fee() const { return centre() ? centre()->fee : 0; }
    int number() const { return centre() ? centre()->number : 0; }

    int m_hours = 1;
    std::uint64_t m_fee = 0; // the lowest that the player has seen
    bool m_isTold = false;   // the server has described the centre, whose level is 0 before
    int m_number = 0;        // of the centre for which it opened
    Hook m_news; // the server opens the window, perhaps under a click that was meant for the world
};

class UxPTCMemoBoard final : public CentreWindow {
public:
    static constexpr int Id = WindowId::UxPTCMemoBoard;

    UxPTCMemoBoard(Ui& ui, TrainingCentre& centres);

private:
    void OnOpen(int) override;
    void DrawContent(const Canvas&) override { CountRows(); }
    void CountRows() { m_rows.SetCount((m_book.count() + 1) / 2); } // two centres in each row
    void AddColumn(int side);
    const Centre* Entry(int row, int side) const;
    void Ask();

    TrainingCentre& m_centres;
    ScrollModel m_rows{.visible = 16};
    int m_chosen = 0;
};

class UxPTC_ThreeFlowerEffect final : public CentreWindow {
public:
    static constexpr int Id = WindowId::UxPTC_ThreeFlowerEffect;

    UxPTC_ThreeFlowerEffect(Ui& ui, TrainingCentre& centres, const DataFolder& files);

private:
    void OnOpen(int) override;
    void OnClose() override { m_held.reset(); }

    Hook m_held; // disables buttons that would cover the board
};
