// The windows of guilds: backgrounds, icons for merits, and marks for guilds without their own.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/WriteImages.h"
#include "TestWorld/WritePictures.h"

#include <array>

namespace {

using Art::Rgb;

// Most pages with tabs depend on this width: the five tabs end at 18 + 4 * 62 + 60 = 326 of 346.
constexpr Size PageSize{346, 455}, ListSize{290, 442};

// The background of a guild's page, with tabs. `open` is the index of the open one.
Image Frame(Size size, const std::vector<Rect>& hollows, int open = -1) {
    Art::Canvas canvas{size};
    canvas.draw(Art::DrawBoard(size, hollows), {});
    // With the default of -1 the condition fails at once, so no tabs are drawn. Otherwise the open
    // tab gets face 2 and the others face 0. They are 60 wide and 62 apart, which leaves gaps of 2
    // pixels. They are drawn after the board so that they lie on top of it.
    for (int tab = 0; open >= 0 && tab < 5; ++tab)
        canvas.draw(Art::DrawTab({60, 24})[tab == open ? 2 : 0], {18 + 62 * tab, 35});
    return {canvas.picture(), Stored::Packed};
}

// Equal rows below each other.
std::vector<Rect> Rows(Rect first, int count, int step) {
    std::vector<Rect> rows;
    // Moves the whole rectangle down without changing its size. A first row from 110 to 162 with a
    // step of 52 gives tops of 110, 162, 214, 266 and 318. The rows touch there, because the step
    // equals their height.
    for (int i = 0; i < count; ++i) rows.push_back(first + Point{0, step * i});
    return rows;
}

ByteWriter Pages() {
    const Image information = Frame(PageSize,
                                    {{38, 121, 78, 161},
                                     {126, 94, 312, 114},
                                     {126, 122, 312, 139},
                                     {126, 147, 312, 169},
                                     {126, 180, 312, 197},
                                     {126, 199, 312, 216},
                                     {48, 280, 294, 374}},
                                    0);
    const Image members = Frame(PageSize, {{12, 102, 314, 384}}, 1);
    const auto merits = Rows({18, 110, 313, 162}, 5, 52);
    const Image chronicle = Frame(PageSize, {{12, 105, 302, 224}, {12, 261, 302, 380}}, 4);
    // The position of each page in this group is also the index of its open tab, from 0 to 4, so
    // both must change together. The two pages of merits share their rows and differ only in that
    // tab.
    const ImageGroup own{information, members, Frame(PageSize, merits, 2), Frame(PageSize, merits, 3),
                         chronicle};
    const Image box{Art::DrawPanel({16, 16}), Stored::Packed};
    // These backgrounds leave out the last argument and so have no tabs. The same small box fills
    // both 2 and 3.
    const ImageGroup others{Frame(PageSize, {{12, 96, 318, 378}}), Frame(ListSize, {{15, 90, 256, 372}}), box,
                            box};
    return GroupedImages(std::array{own, others});
}

ByteWriter Merits() {
    using Art::ItemShape;
    const auto picture = [](Art::Item item) {
        // A portrait of 107 pixels fits the upper hollow of the frame below, which is 108 wide and
        // 108 high.
        return Image{Art::DrawItemPortrait(item, 107), Stored::Packed};
    };
    const ImageGroup frame{Frame({284, 392}, {{88, 52, 196, 160}, {18, 184, 266, 350}})};
    const ImageGroup base{picture({ItemShape::Heart, 0xE0432A, 0xFFC04A}),
                          picture({ItemShape::Book, 0x35548A, 0xE3B660}),
                          picture({ItemShape::Coins, 0xE3B660, 0})};
    const ImageGroup feats{picture({ItemShape::Pendant, 0xD9B05A, 0xFFF0C0}),
                           picture({ItemShape::Gem, 0x5FC09A, 0}),
                           picture({ItemShape::Helmet, 0xA9AFBB, 0xC9A05A})};
    // The frame is group 0, so the merits are found by a group, 1 or 2, and then a number from 0
    // to 2.
    return GroupedImages(std::array{frame, base, feats});
}

// A file with a single background without tabs, for the windows that need no other pictures.
ByteWriter One(Size size, const std::vector<Rect>& hollows) {
    const ImageGroup group{Frame(size, hollows)};
    return GroupedImages(std::array{group});
}

ByteWriter Crossed(const std::vector<Rect>& hollows) {
    const ImageGroup group{{BoardWithCross({285, 460}, hollows), Stored::Packed}};
    return GroupedImages(std::array{group});
}

// The first mark is for all guilds without one. The server chooses the others.
ByteWriter Marks() {
    ImageGroup marks;
    for (const auto colour : {Rgb(0xF4EEDC), Rgb(0x3F7FC4), Rgb(0xD0352B), Rgb(0x4FA65A), Rgb(0xE3B660)}) {
        Art::Canvas canvas{{12, 12}};
        // The dark disc has to be drawn first. The coloured one on top is smaller, with a radius
        // of 4 instead of 5.5, so a dark rim of 1.5 pixels remains around it.
        canvas.fill(Art::Disc(6, 6, 5.5f), Rgb(0x2A2620));
        canvas.fill(Art::Disc(6, 6, 4), colour);
        marks.push_back({canvas.picture(), Stored::Block});
    }
    // A plain list, not groups as in the other files here, so a mark is found by one number from 0
    // to 4.
    return ImageList(marks);
}

} // namespace

std::vector<PictureFile> GuildFiles() {
    // An entry needs a function without arguments. Pages, Merits and Marks fit directly, while the
    // windows that pass sizes or hollows are wrapped in lambdas.
    return {{"data\\inter\\Guild_Main.dat", Pages},
            {"data\\inter\\Guild_Sub.dat", Merits},
            {"data\\inter\\Guild_Make.dat",
             [] {
                 return One({284, 275}, {{84, 122, 212, 144}});
             }},
            {"data\\inter\\Guild_Check.dat",
             [] {
                 return One({284, 240}, {{18, 60, 266, 170}});
             }},
            {"data\\inter\\GuildRecruit.dat",
             [] {
                 return Crossed({{20, 72, 256, 395}});
             }},
            {"data\\inter\\GuildApply.dat",
             [] {
                 return Crossed({{20, 54, 256, 376}, {76, 386, 166, 406}});
             }},
            {"data\\ext\\mark_dummy.dat", Marks}};
}
