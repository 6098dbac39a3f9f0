#pragma once
// The book itself: three rows of days and the button for the reward.

#include "Interface/Window.h"

class Attendance;

class cAttendance_UI final : public window {
public:
    static constexpr int Id = WindowId::cAttendance_UI;

    cAttendance_UI(Ui& ui, Attendance& book);
};
