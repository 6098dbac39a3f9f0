/*
 * Builds the window of the attendance book once, in its constructor: the buttons, a grid of days
 * and a grid of prizes. What can change is not copied but read through callbacks from Attendance,
 * so the book has to outlive the window. Clicks go back the same way, to Mark and Take.
 */
#include "Attendance/cAttendance_UI.h"

#include "Attendance/Attendance.h"

namespace {

constexpr std::string_view Sheet = "Attandence_UI"; // pictures of the book and of the mark
constexpr int RowHeight = 96;

// The book's own buttons. A file without them gets the common ones, which all look the same.
ButtonLook LookOf(const Ui& ui, int group) {
    // Groups count from 0, so the button for the day needs a sheet of at least two groups and the
    // one for the reward three. Each falls back on its own.
    const auto sheet = ui.images.GetImage(Sheet);
    return sheet && group < sheet->count() ? ButtonLook{Sheet, group, {0, 1, 2, 3}} : YesButton;
}

} // namespace

cAttendance_UI::cAttendance_UI(Ui& ui, const World& world, Attendance& book)
    : window{ui,
             {.id = Id,
              .images = {{std::string{Sheet}, "data\\inter\\Attandence_UI.dat"}},
              .background = {Sheet},
              .at = {{0, -70}, 1, 1}}} {
    Buttons({
        {"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
        {"Day",
         {508, 336},
         LookOf(ui, 1),
         [&book] { book.Mark(); },
         {.enabled = [&book] { return book.CanMark(); }}},
        {"Reward",
         {568, 336},
         LookOf(ui, 2),
         [&book] { book.Take(); },
         {.enabled = [&book] { return book.CanTake(); }}},
    });
    Texts({{[&book] { return book.told(); }, {20, 340}}});
    AddDays(book);
    AddPrizes(world, book);
}

void cAttendance_UI::AddDays(Attendance& book) {
    constexpr int inRow = Attendance::MostDays;
    // Days are numbered through all rows. Day 34 is row 34 / 30 = 1 and place 34 % 30 = 4, so it
    // is marked once that row has at least 5 days.
    const auto isMarked = [&book](int day) { return day % inRow < book.days(day / inRow); };
    const RowOptions days{.count = Attendance::Rows * inRow, .step = {20, RowHeight}, .columns = inRow};
    // A copy with the same grid, so that marks and numbers line up. Only the copy gets the
    // condition, because days without a mark still show their number.
    auto marked = days;
    marked.when = isMarked;
    Pictures({{{Sheet, 0, 1}, {20, 46}, marked}});
    // The printed number starts at 1 again in each row: day 34 shows 5.
    Texts({{[isMarked](int day) { return (isMarked(day) ? "$8" : "$0") + std::to_string(day % inRow + 1); },
            {30, 49},
            Align::Centre,
            "",
            days}});
}

void cAttendance_UI::AddPrizes(const World& world, Attendance& book) {
    constexpr int inRow = Attendance::RowPrizes;
    // Slots are numbered like the book's prizes, three to a row: number 4 is the second prize of
    // the second row. A prize without an item leaves its slot empty, and one that isn't earned yet
    // is grey.
    Slots({.at = {192, 72},
           .content = [&book, &data = world.data](int number) -> std::optional<SlotContent> {
               const auto& prize = book.prize(number);
               if (prize.item == 0) return {};
               return SlotContent{.id = prize.item,
                                  .icon = data.itemPictures.Icon(data.itemImages.IconOf(prize.item)),
                                  .name = data.items.GetItemName(prize.item),
                                  .amount = prize.amount,
                                  .grey = !prize.earned};
           },
           .options = {.count = Attendance::Rows * inRow, .step = {200, RowHeight}, .columns = inRow}});
}
