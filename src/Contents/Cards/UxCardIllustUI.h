#pragma once
// The book of all cards. It shows one set at a time, including cards that the hero doesn't have.

#include "Cards/CardWindow.h"

class UxCardIllustUI final : public CardPageWindow {
public:
    static constexpr int Id = WindowId::UxCardIllustUI;

    UxCardIllustUI(Ui& ui, const GameTools& game, Cards& cards);

private:
    void AddChoices();
    void AddCards();
    void AddDetails();

    void ListSeries(int family);
    int index() const { return m_family == 0 ? m_series : m_series + 6; } // index of the series
    const CardSet* set() const;
    const CardDesign* chosen() const;
    std::string RangeText() const;
    void OnOpen(int mode) override;
    void DrawOver(const Canvas& canvas) override;

    int m_colour = 1;
    int m_family = 0; // 0: the first six series, 1: the others
    int m_series = 0; // position in the list
    CardGrade m_grade = CardGrade::Low;
    int m_place = 0; // position of the card in the set
};
