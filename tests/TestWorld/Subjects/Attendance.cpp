// The attendance book. A day of this event lasts three seconds, and the first row is nearly full.

#include "Support/Format.h"
#include "TestWorld/Boards.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

#include <set>

using namespace std::chrono_literals;

namespace {

// Keeps an attendance book for each character, in which marked days fill rows and full parts of a
// row earn prizes. Serve connects the client's requests: Mark adds a day, Give hands over what is
// earned, and both report back through TellDays and TellPrizes. All of them share the
// AttendanceMarks of the character. PrizeTable writes the same prizes as a table for the client,
// so the numbers there and the wares from Give cannot differ.
constexpr int Rows = 3, Days = 30, RowPrizes = 3;
constexpr std::uint32_t Today = 20270315, First = 20270301, Last = 20270531;

struct Prize {
    std::uint32_t ware;
    int amount;
};
constexpr Prize Prizes[Rows * RowPrizes] = {{30001, 5}, {30004, 5}, {30017, 1}, {30002, 5}, {30005, 5},
                                            {42001, 2}, {30003, 5}, {42101, 9}, {10702, 1}};

struct AttendanceMarks {
    int days = 28; // marked days, row by row
    std::set<int> taken;
    bool marked = false; // today is marked

    // With 65 days in all, the rows have 30, 30 and 5. The clamp gives 0 for rows that are not
    // reached yet.
    int InRow(int row) const { return std::clamp(days - row * Days, 0, Days); }
    bool Earns(int prize) const {
        // The prizes of a row need 10, 20 and 30 days in it. At the first 28 days, prizes 0 and 1
        // are earned, and prize 2 needs two more.
        return InRow(prize / RowPrizes) >= Days / RowPrizes * (prize % RowPrizes + 1) &&
               !taken.contains(prize);
    }
};

void TellDays(Player& player) {
    const auto& book = player.character->Its<AttendanceMarks>();
    PacketWriter days{250, 2};
    for (int row = 0; row < Rows; ++row) days.u8(book.InRow(row));
    // The first flag says whether today can still be marked: not twice, and not in a full book.
    player.Send(days.u8(!book.marked && book.days < Rows * Days).u8(1));
}

void TellPrizes(Player& player) {
    const auto& book = player.character->Its<AttendanceMarks>();
    PacketWriter prizes{250, 3};
    bool any = false;
    for (int prize = 0; prize < Rows * RowPrizes; ++prize) {
        prizes.u8(book.Earns(prize));
        any |= book.Earns(prize);
    }
    player.Send(prizes.u8(any));
}

void Mark(Game& game, Player& player) {
    auto& book = player.character->Its<AttendanceMarks>();
    // Sets the mark and tests the old one in a single step. A second request on the same day gets
    // no answer.
    if (std::exchange(book.marked, true)) return;
    ++book.days;
    TellDays(player);
    TellPrizes(player);
    // The timer holds the character and not the player, who can be gone by then. The new day
    // begins in any case, and is told only to a player who is there with this character.
    game.loop.After(3s, [&game, hero = player.character] {
        hero->Its<AttendanceMarks>().marked = false;
        for (auto* there : game.players())
            if (there->character == hero) TellDays(*there);
    });
}

void Give(Game& game, Player& player) {
    auto& book = player.character->Its<AttendanceMarks>();
    auto& books = BelongingsOf(game, *player.character);
    for (int prize = 0; prize < Rows * RowPrizes; ++prize) {
        // The bag is tested again before each prize, as the last one may have filled it. A prize
        // that finds no room is not entered as taken, so the player can fetch it later.
        if (!book.Earns(prize) || books.IsFull()) continue;
        book.taken.insert(prize);
        HandOver(game, player, FindWare(Prizes[prize].ware), Prizes[prize].amount);
    }
    TellPrizes(player);
    player.Send({250, 5});
}

void Serve(Game& game) {
    game.InWorld(250, 1, [](Player& player, PacketReader) {
        TellDays(player);
        TellPrizes(player);
    });
    game.InWorld(250, 6, [](Player& player, PacketReader) {
        player.Send(PacketWriter{250, 7}.u32(Today).u32(First).u32(Last));
    });
    game.InWorld(250, 8, [&game](Player& player, PacketReader) { Mark(game, player); });
    game.InWorld(250, 4, [&game](Player& player, PacketReader) { Give(game, player); });
}

// Columns: row, number, item, amount.
std::string PrizeTable() {
    std::string rows = "#attendance_book\n";
    for (int i = 0; i < Rows * RowPrizes; ++i) {
        const auto& [ware, amount] = Prizes[i];
        rows += Sprintf("%d %d %d %d\n", i / RowPrizes + 1, i % RowPrizes + 1, ware, amount);
    }
    return rows;
}

// The book with three rows of days and prizes, the mark for a day, and the two buttons.
ByteWriter AttendanceBook() {
    std::vector<Rect> hollows;
    for (int row = 0; row < 3; ++row) {
        // Rows are 96 apart and prizes 200: the second prize of the second row lies at 391, 167.
        hollows.push_back(Rect::at({18, 44 + 96 * row}, {604, 20}));
        for (int prize = 0; prize < 3; ++prize)
            hollows.push_back(Rect::at({191 + 200 * prize, 71 + 96 * row}, {37, 37}));
    }
    // Group 0 is the book and group 1 the mark. Each button then gets a group of its own, with the
    // faces in the order of DrawButton.
    std::vector<ImageGroup> groups{{Board({648, 396}, hollows, {{U"签到簿", {294, 10}, 16}}),
                                    {Art::DrawLamp(18, Art::Rgb(0x7A1A14)), Stored::Packed}}};
    for (const auto word : {U"签到", U"领奖"}) {
        ImageGroup& button = groups.emplace_back();
        for (auto& face : Art::DrawButton({54, 30}, Art::Lettering{}.draw(word, 15)))
            button.push_back({std::move(face), Stored::Packed});
    }
    return GroupedImages(groups);
}

} // namespace

Subject Attendance() {
    return {.texts = {{562, {"", "", "", "", "", "", "", "", "", "奖品已放入物品栏。\n明天再来！"}}},
            .tables = PrizeTable(),
            .pictures = {{"data\\inter\\Attandence_UI.dat", AttendanceBook}},
            .serve = Serve};
}
