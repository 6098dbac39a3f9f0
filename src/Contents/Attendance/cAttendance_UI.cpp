#include "Attendance/cAttendance_UI.h"

#include "Attendance/Attendance.h"

cAttendance_UI::cAttendance_UI(Ui& ui, Attendance& book)
    : window{ui, {.id = Id, .background = {"CommonUIBack", 0, 1}, .at = {{0, -70}, 1, 1}}} {
    Buttons({
        {"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
        {"Reward",
         {20, 250},
         Area(80, 24),
         [&book] { book.AskForReward(); },
         {.when = [&book] { return book.running(); }}},
    });
    Texts({{[&book](int row) { return std::to_string(book.days()[static_cast<std::size_t>(row)]); },
            {40, 60},
            Align::Left,
            "",
            {.count = 3, .step = {0, 20}}}});
}
