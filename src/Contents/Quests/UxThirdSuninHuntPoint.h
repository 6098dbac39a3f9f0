#pragma once
// The hero's contribution to a hunt: points light up around a picture, which fills gradually.

#include "Interface/Window.h"

class UxThirdSuninHuntPoint final : public window {
public:
    static constexpr int Id = WindowId::UxThirdSuninHuntPoint;

    explicit UxThirdSuninHuntPoint(Ui& ui);

    void SetHuntPoints(int value, int points) {
        m_value = value;
        m_points = points;
    }

private:
    int m_value = 0, m_points = 0;
};
