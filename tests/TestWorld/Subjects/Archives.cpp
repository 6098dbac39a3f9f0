// A scribe on the fairground who writes down what heroes do.

#include "TestWorld/Boards.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

#include <bit>

namespace {

// Keeps a book of deeds for each character and shows it page by page. Tell answers a request for a
// page with a header, one packet for each row and an end packet. Serve connects Tell with its
// packet and adds beasts defeated today to the book. A new book already holds invented deeds, so
// there are several pages to turn, and Serve relies on the book never being empty. Pages draws the
// window and its buttons.
constexpr int Main = 193;
constexpr double Today = 46'388; // 1 January 2027
// The values count on from 4 to 7, and the texts in Archives start at 4 in the same order.
enum Kind { Defeated = 4, Bought, Won, Found };

struct Deed {
    double day;
    Kind kind;
    std::string name;
    int value;
};
struct DeedBook {
    std::vector<Deed> deeds; // the newest last

    DeedBook() {
        constexpr std::pair<Kind, const char*> old[] = {
            {Defeated, "野猪"}, {Won, "猜拳"}, {Found, "玉戒指"}, {Bought, "馒头"}, {Defeated, "猛虎"}};
        for (int deed = 0; deed < 33; ++deed) {
            const auto& [kind, name] = old[deed % std::size(old)];
            // The days run from 50 days ago to 2 days ago, so none of these deeds counts as
            // today's. The remainder is taken before the 1 is added, which keeps values from 1 to
            // 90: deed 10 gives 1 + 100 % 90 = 11.
            deeds.push_back({Today - 50 + 1.5 * deed, kind, FromUtf8(name), 1 + deed * deed % 90});
        }
    }
};

void Tell(Player& player, PacketReader in) {
    const auto& deeds = player.character->Its<DeedBook>().deeds;
    const std::uint32_t page = in.u32(), rows = in.u32();
    const auto count = static_cast<std::uint32_t>(deeds.size());
    // Zero rows would divide by zero below, and page 0 would wrap around, since pages count from
    // 1.
    if (rows == 0 || page == 0) return;
    // The number of pages is rounded up: 33 deeds with 10 rows each give 42 / 10 = 4.
    player.Send(PacketWriter{Main, 2}.u32(page).u32((count + rows - 1) / rows).u32(count));
    const std::uint32_t first = (page - 1) * rows;
    for (std::uint32_t row = first; row < std::min(count, first + rows); ++row) {
        // Reads from the back, so that the newest deed comes first. With 33 deeds and 10 rows,
        // page 2 starts at row 10, which is deeds[22].
        const Deed& deed = deeds[count - 1 - row];
        player.Send(PacketWriter{Main, 3}
                        .u8(0)
                        .u8(deed.kind)
                        .u32(static_cast<std::uint64_t>(deed.value))
                        .name(deed.name)
                        .u64(std::bit_cast<std::uint64_t>(deed.day)));
    }
    player.Send({Main, 4});
}

void Serve(Game& game) {
    game.InWorld(Main, 1, Tell);
    game.defeated.push_back([&game](Player& player, const Being& beast) {
        if (InhabitantOf(game, beast) == 0) return;
        auto& deeds = player.character->Its<DeedBook>().deeds;
        const std::string name = FromUtf8("野兽");
        // Further beasts on the same day raise the last entry instead of adding a row. The
        // constructor has filled the list, so back() is valid.
        if (deeds.back().day == Today && deeds.back().kind == Defeated)
            ++deeds.back().value;
        else
            deeds.push_back({Today, Defeated, name, 1});
    });
}

ByteWriter Pages() {
    ImageGroup images{Board({282, 446}, {{6, 112, 276, 406}, {132, 417, 178, 435}},
                            {{U"功绩簿", {108, 40}, 22},
                             {U"日期", {28, 94}},
                             {U"名字", {112, 94}},
                             {U"功绩", {188, 94}},
                             {U"数量", {232, 94}}})};
    images.front().stored = Stored::Argb;
    const auto add = [&images](const Art::ButtonFaces& faces) {
        for (const auto& face : faces) images.push_back({face});
    };
    // Buttons are found by their position: each call appends its faces behind the board, so the
    // order of the calls matters.
    add(Art::DrawButton({21, 21}, Art::Sign::Close));
    add(Art::DrawButton({46, 26}, Art::Lettering{}.draw(U"关闭", 14)));
    add(Art::DrawButton({16, 16}, Art::Sign::Left));
    add(Art::DrawButton({16, 16}, Art::Sign::Right));
    return ImageList(images);
}

} // namespace

Subject Archives() {
    return {.ground = Corner::Fair,
            .people = {{.looks = {332, 332, Art::Dweller::Elder, "史官"},
                        .at = {{3, 18}},
                        .greeting = "你做过的事，我都记着。",
                        .services = {"翻看功绩簿"}}},
            .texts = {{237, {"打败", "买到", "赢得", "找到"}, 4}},
            .pictures = {{"data\\Event\\event_order.dat", Pages}},
            .serve = Serve};
}
