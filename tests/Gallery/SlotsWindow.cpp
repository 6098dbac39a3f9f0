/*
 * Lets things be carried between a scrolling bag and a worn row, beside a shop row that only shows
 * its goods. The constructor first writes item pictures into a temporary folder and loads them,
 * then fills the bag and adds the controls. Fill gives bag and worn row the same handlers, which
 * reach the things through At, while Look turns a thing into what a slot displays. The Lock button
 * disables both rows through `locked`.
 */
#include "Gallery.h"

#include "Data/ItemImages.h"
#include "Interface/Ui.h"
#include "Support/At.h"
#include "TestWorld/TestFolder.h"
#include "TestWorld/WritePictures.h"

namespace {

struct Thing {
    std::int64_t id = 0;
    int icon = 0;
    int amount = 1;
    int endurance = 4;
};

// A bag that scrolls, three worn items, and a shop whose goods only show their names.
struct Slots final : window {
    // The numbers travel with a carried thing and tell At which row it came from.
    enum Source { Bag = 1, Worn };
    static constexpr int Columns = 5;

    // Declared before `icons`, so the folder is made first and removed last.
    TestFolder files;
    ImgProcess icons;
    // Thirty places are six rows of five columns, which has to agree with the scroll count of 6
    // below. An empty optional is an empty place.
    std::vector<std::optional<Thing>> bag = std::vector<std::optional<Thing>>(30);
    std::vector<std::optional<Thing>> worn = std::vector<std::optional<Thing>>(3);
    ScrollModel scroll{.visible = 4, .count = 6};
    std::string said = "Carry, click, double click, right click";
    bool locked = false;

    explicit Slots(Ui& ui)
        : window{ui,
                 {.id = 1006,
                  .name = "Slots",
                  .background = {"CommonUIBack", 0, 5},
                  .at = {200, 100},
                  .titleBar = {.height = 20, .rightMargin = 20}}} {
        // The files must exist before the table and the pictures are read from the folder. If the
        // table can't be loaded, `icons` keeps its initial state.
        WritePictures(files.place.path(), "data\\ext\\item_");
        ItemImageTable table;
        if (table.Load_ItemDataFile(files.folder))
            icons = create_item({files.folder, PixelDepth::Rgb888}, table);
        // Since 7 and 30 have no common factor, the sixteen things land in different places. For i
        // = 3 that is place 21, with id 4, icon 15, amount 4 and endurance 3.
        for (int i = 0; i < 16; ++i)
            ::At(bag, i * 7 % 30) = Thing{i + 1, i * 5 % 45, i % 3 == 0 ? i + 1 : 1, i % 5};

        Buttons({{"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }},
                 {"Lock",
                  {260, 230},
                  {"CommonUIBtn", 10, {0, 1, 2, 3}},
                  [this] { locked = !locked; },
                  {.checked = [this] { return locked; }}}});
        Texts({{"$6Slots", TopMiddle(0, 8), Align::Centre},
               {"Lock", {303, 236}, Align::Centre},
               {[this] { return said; }, {20, 270}, Align::Left, "$5"}});
        // Twenty slots are the four visible rows of five columns.
        Fill(Bag, {20, 50}, &scroll, {.count = 20, .step = {38, 38}, .columns = Columns});
        Fill(Worn, {270, 50}, nullptr, {.count = 3, .step = {38, 0}});
        // With `first` at 35 the indices are 35 to 37, and each serves as both id and icon. No
        // source and no handlers are given, so these goods only show what they are.
        window::Slots({.at = {270, 120},
                       .content =
                           [this](int i) {
                               return Look(Thing{i, i});
                           },
                       .options = {.count = 3, .step = {38, 0}, .first = 35}});
        Scroll(scroll, {{"Up", "Down", "Thumb"}, {215, 50}, {215, 185}});
    }

    // Returns a reference, so that a swap changes the row itself. A source other than Bag means
    // the worn row.
    std::optional<Thing>& At(int source, int index) { return ::At(source == Bag ? bag : worn, index); }
    std::optional<SlotContent> Look(const std::optional<Thing>& thing) const {
        if (!thing) return {};
        return SlotContent{.id = thing->id,
                           .icon = icons.Getdata(thing->icon),
                           .name = "Thing " + std::to_string(thing->id),
                           .amount = thing->amount,
                           .endurance = thing->endurance,
                           .stack = true};
    }
    void Fill(int source, Point at, const ScrollModel* list, RowOptions options) {
        options.enabled = [this] { return !locked; };
        // The lambdas copy `source` and `what`, because they outlive this call. They read the id
        // without a test and therefore rely on being called for filled places only.
        auto say = [=, this](const char* what) {
            return [=, this](int i) { said = what + std::to_string(At(source, i)->id); };
        };
        window::Slots({.at = at,
                       .content = [=, this](int i) { return Look(At(source, i)); },
                       .source = source,
                       .onClick = say("Read about "),
                       .onUse = say("Used "),
                       .onDrop =
                           [=, this](const Carried& what, int to) {
                               // Swapping covers an empty target too: the thing moves there and
                               // its old place becomes empty. The message takes the id from
                               // `what`, since the old place may now hold something else.
                               std::swap(At(what.source, what.index), At(source, to));
                               said = "Moved " + std::to_string(what.id);
                           },
                       .scroll = list,
                       .options = options});
    }
};

} // namespace

std::shared_ptr<window> SlotsWindow(Ui& ui) { return std::make_shared<Slots>(ui); }
