#pragma once
// The window of the attendance book: three rows of days, each with its prizes.

#include "Interface/Window.h"
#include "World/World.h"

class Attendance;

class cAttendance_UI final : public window {
public:
    static constexpr int Id = WindowId::cAttendance_UI;

    cAttendance_UI(Ui& ui, const World& world, Attendance& book);

private:
    void AddDays(Attendance& book);
    void AddPrizes(const World& world, Attendance& book);
};
