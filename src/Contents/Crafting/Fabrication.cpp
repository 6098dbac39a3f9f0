/*
 * Shows the state of a Crafting object and passes the player's clicks on to it. The constructor
 * registers the boards, squares, buttons and texts of all layouts at once, with conditions that
 * look at the current kind, mode or number of squares, so a change in the state switches the
 * layout without rebuilding the window. Opening calls Crafting::Enter and closing calls
 * Crafting::Leave. While a fire burns, the slots report no content, and the items are drawn by
 * hand, fading with the same flame number that picks the fire's picture.
 */
#include "Crafting/Fabrication.h"

#include "Crafting/Crafting.h"
#include "Graphic/Quads.h"
#include "Play/Items/ItemMoves.h"
#include "Support/At.h"

#include <array>

namespace {

using Kind = MakingState::Kind;
constexpr std::string_view Sheet = "item_rm", Faces = "quest", Old = "gamein";

// The choices that the player has with some masters. Each has four pictures.
struct Choices {
    int kind;
    int board; // background picture
    int first; // number of the first picture
    int count;
    Point at;
    int step;
};
// A row's buttons follow its board, with four pictures for each choice: the second row has its
// board at 44 and its four buttons from 45 to 60, and 61 is the next board.
constexpr Choices ChoiceRows[] = {
    {1, 31, 32, 3, {43, 113}, 55}, {2, 44, 45, 4, {38, 113}, 40}, {3, 61, 62, 4, {37, 112}, 40}};

constexpr Point Grid{61, 193}, Step{38, 38};
// The positions of an item's jewels, depending on how many it can have.
constexpr int MostJewels = 6;
constexpr TextId Welcome{283, 0}, OreAdvice{283, 13}, BeginAdvice{283, 14}, LuckAdvice{283, 15};
// Row n - 1 belongs to an item with n jewels. The unused places of a shorter row hold default
// points, so only its first n may be used.
constexpr std::array<std::array<Point, MostJewels>, MostJewels> Sockets{{
    {{{98, 240}}},
    {{{68, 240}, {128, 240}}},
    {{{98, 205}, {68, 262}, {128, 262}}},
    {{{68, 210}, {128, 210}, {68, 270}, {128, 270}}},
    {{{98, 195}, {48, 230}, {148, 230}, {68, 285}, {128, 285}}},
    {{{68, 195}, {128, 195}, {38, 240}, {158, 240}, {68, 285}, {128, 285}}},
}};

ButtonLook Own(int normal, int hover, int pressed, int disabled) {
    return {Sheet, 0, {normal, hover, pressed, disabled}};
}
ButtonLook Own(int first) { return Own(first, first + 1, first + 2, first + 3); }

// Must give the same places as AddSquares, because DrawSquares paints over those slots. In the
// grid, square 5 lies at 61 + 2 * 38 and 193 + 38. For jewels, state.squares picks the row and has
// to be from 1 to 6.
Point SquareAt(const MakingState& state, int square) {
    if (state.kind == Kind::Jewels) return At(At(Sockets, state.squares - 1), square);
    return Grid + Point{Step.x * (square % 3), Step.y * (square / 3)};
}

} // namespace

Fabrication::Fabrication(Ui& ui, const GameTools& game, Crafting& crafting)
    : window{ui,
             {.id = Id,
              .images = {{std::string{Sheet}, "data\\ext\\item_rm.dat", ImageFile::List},
                         {std::string{Faces}, "data\\quest\\quest.dat", ImageFile::TextureList}},
              .at = {0, 85},
              .size = {230, 376}}},
      m_game{game}, m_crafting{crafting} {
    AddBoards();
    AddSquares(Grid, {.count = MakingState::Squares, .step = Step, .columns = 3, .when = [this] {
                          return kind() != Kind::Jewels;
                      }});
    // Each possible number of jewels gets its own slots, 1 + 2 + 3 + 4 + 5 + 6 = 21 in all, and
    // only those of the current number are shown. With .first, a slot stands for its own square.
    for (int count = 1; count <= MostJewels; ++count)
        for (int square = 0; square < count; ++square)
            AddSquares(At(At(Sockets, count - 1), square), {.first = square, .when = [this, count] {
                                                                return kind() == Kind::Jewels &&
                                                                       m_crafting.state().squares == count;
                                                            }});
    AddButtons();
    AddChoices();
    AddTexts();
    m_glow = game.places.draw.Add(DrawPlace::HudOverlays,
                                  [this](const RenderTarget& screen) { DrawGlow(screen); });
}

int Fabrication::kind() const { return m_crafting.state().kind; }

void Fabrication::AddBoards() {
    constexpr int firstFace = 15;
    constexpr Point face{9, 24}, besideJewels{13, 24};
    const auto board = [this] {
        for (const Choices& row : ChoiceRows)
            if (row.kind == kind()) return PictureId{Sheet, 0, row.board};
        return PictureId{Sheet, 0, 0};
    };
    // One to five jewels use pictures 17 to 21; the plate for six is apart from them, at 86.
    const auto plate = [this] {
        const int jewels = m_crafting.state().squares;
        return PictureId{Old, 19, jewels == MostJewels ? 86 : 16 + jewels};
    };
    const auto is = [this](int special) { return [this, special] { return kind() == special; }; };
    const auto isUsual = [this] { return kind() != Kind::Jewels && kind() != Kind::Tray; };
    const auto master = [this] { return PictureId{Faces, 0, firstFace + m_crafting.state().master}; };
    const auto smith = [this](int number, const RowOptions& options) {
        constexpr Point moved{-10, 7};
        const ImgRecord picture = m_ui.Picture({Old, 9, number});
        Pictures({{picture, picture.offset + moved, options}});
    };
    Pictures({{board, {0, 0}, {.when = isUsual}},
              {plate, {0, -1}, {.when = is(Kind::Jewels)}},
              {{Old, 19, 45}, {0, 143}, {.when = is(Kind::Tray)}},
              {master, face, {.modes = {Master}, .when = isUsual}},
              {master, besideJewels, {.modes = {Master}, .when = is(Kind::Jewels)}}});
    smith(8, {.modes = {Smith}});
    smith(9, {.when = [this] { return mode() != Smith && mode() != Master; }});
}

void Fabrication::AddButtons() {
    struct Row {
        const char* name;
        std::optional<int> kind; // nothing: for all other kinds
        Point make, close;
        ButtonLook makes, closes;
        std::optional<Point> cross;
    };
    const Row rows[] = {
        {"", {}, {119, 345}, {175, 345}, Own(3, 4, 5, 3), Own(6, 7, 8, 6), Point{209, 0}},
        {"Jewels", Kind::Jewels, {16, 342}, {164, 342}, Own(3, 4, 5, 3), Own(6, 7, 8, 6), Point{210, 0}},
        {"Tray",
         Kind::Tray,
         {121, 366},
         {177, 366},
         {"btn_game", 10, {112, 113, 114, 115}},
         {"btn_game", 10, {116, 117, 118, 119}},
         {}},
    };
    const auto hide = [this] { Hide(); };
    const auto isFree = [this] { return !m_crafting.isBusy(); };
    for (const auto& [name, special, make, close, makes, closes, cross] : rows) {
        const auto there = [this, only = special] {
            return only ? kind() == *only : kind() != Kind::Jewels && kind() != Kind::Tray;
        };
        const std::string end = name;
        // The button and the cross share these options, so both are disabled while the server is
        // deciding about the items.
        const RowOptions closing{.when = there, .enabled = isFree, .key = Key::Escape};
        Buttons({{"Make" + end,
                  make,
                  makes,
                  [this] { m_crafting.Begin(); },
                  {.when = there, .enabled = [this] { return m_crafting.mayBegin(); }}},
                 {"Close" + end, close, closes, hide, closing}});
        if (cross) Buttons({{"Cross" + end, *cross, Own(-1, 1, 2, -1), hide, closing}});
    }
}

void Fabrication::AddChoices() {
    // The third choice of kind 2 lies at x = 38 + 2 * 40 = 118 and uses pictures 53 to 56. Choices
    // count from 1 because 0 means that none is chosen yet.
    for (const auto& [ui, board, first, count, at, step] : ChoiceRows)
        for (int choice = 1; choice <= count; ++choice)
            Buttons({{"Choice" + std::to_string(ui) + "_%d",
                      at + Point{step * (choice - 1), 0},
                      Own(first + 4 * (choice - 1)),
                      [this](int chosen) { m_crafting.Choose(chosen); },
                      {.first = choice,
                       .when = [this, its = ui] { return kind() == its; },
                       .enabled = [this] { return !m_crafting.isBusy(); },
                       .checked = [this](int any) { return m_crafting.state().choice == any; }}}});
}

// While the fire burns, or one of the items is dragged, DrawSquares draws them instead.
void Fabrication::AddSquares(Point at, const RowOptions& options) {
    SlotRow squares = m_game.moves.SlotsOf(ItemContainer::Materials, {.at = at, .options = options});
    // The capture copies the condition from SlotsOf before it is replaced, so both must hold: the
    // slot's own rule, and that the server isn't deciding.
    squares.options.enabled = [this, free = squares.options.enabled](int square) {
        return free(square) && !m_crafting.isBusy();
    };
    // Returning nothing during the fire keeps an item from being drawn twice, once whole and once
    // fading. m_carrying comes from DrawSquares, which sets it anew at each drawing.
    squares.content = [this, lies = squares.content](int square) {
        auto content = m_crafting.fire() == Crafting::Fire::Out ? lies(square) : std::nullopt;
        if (content) content->grey = m_carrying;
        return content;
    };
    Slots(std::move(squares));
}

void Fabrication::AddTexts() {
    // With a master, DrawWords writes the texts from the server instead.
    const RowOptions smiths{.when = [this] { return mode() != Master; }};
    Texts({{Welcome, {174, 36}, Align::Centre, "", smiths},
           {OreAdvice, {174, 52}, Align::Centre, "", smiths},
           {BeginAdvice, {140, 130}, Align::Centre, "", smiths},
           {LuckAdvice, {140, 146}, Align::Centre, "", smiths}});
}

void Fabrication::OnOpen(int mode) {
    m_crafting.Enter(mode);
    m_ui.windows.close_all_windows(0, Id);
    if (m_ui.windows.IsShown(WindowId::Inventory)) return;
    m_ui.windows.close_window_kind(Panel::Any); // another panel would stay open below the bag
    m_ui.windows.ShowWindow(1, WindowId::Inventory);
}

void Fabrication::OnClose() {
    // The message boxes go first, so that none of them is still asking something after Crafting
    // has been left.
    for (const int asks : {WindowId::FabricationMessageBox, WindowId::FabricationMessageBox2,
                           WindowId::RepeatMixHerb, WindowId::GameMessageBox, WindowId::ShopFrontWin})
        m_ui.windows.ShowWindow(0, asks);
    m_crafting.Leave();
}

void Fabrication::DrawContent(const Canvas& canvas) {
    DrawSquares(canvas);
    if (mode() == Master && kind() != Kind::Tray) DrawWords(canvas);
}

// Items fade in the fire. An item that is being dragged leaves a pale picture behind.
void Fabrication::DrawSquares(const Canvas& canvas) {
    constexpr int fade = 24, unseen = 240;
    const World& world = m_game.world;
    const auto carried = m_ui.hand.carried();
    // The slots turn grey by this flag, so it must be set even when nothing is drawn below.
    m_carrying = carried && ItemMoves::PlaceOf(*carried);
    const bool burns = m_crafting.fire() != Crafting::Fire::Out;
    // Each flame takes 24 from the opacity: flame 5 leaves 255 - 120 = 135, flame 10 leaves 15.
    // Flame 11 would make it negative, 255 - 264, so the loop skips items above the limit.
    const int gone = burns ? fade * m_crafting.flame() : 0;
    for (int square = 0; square < m_crafting.state().squares; ++square) {
        const equip_data& item = world.items[ItemSpot{ItemContainer::Materials, square}];
        // m_carrying is asked first because it guarantees that carried holds something. The id
        // finds the square that the item is dragged from; a stack of several isn't drawn pale
        // here.
        const bool leaves = m_carrying && ItemMoves::PlaceOf(*carried) == ItemContainer::Materials &&
                            carried->id == item.id && item.amount == 1;
        if (item.empty() || gone > unseen || !(burns || leaves)) continue;
        DrawImgRecordAlpha(canvas.target(), canvas.OnScreen(SquareAt(m_crafting.state(), square)),
                           world.data.itemPictures.Icon(item.icon_index), burns ? 255 - gone : 128);
    }
}

// Lines that start with a carriage return are aligned left. Beside choices there is room for only one text,
// so both texts share it.
void Fabrication::DrawWords(const Canvas& canvas) const {
    const MakingState& state = m_crafting.state();
    const Canvas inside = canvas.Clipped({4, 0, area().width() - 4, area().height()});
    const auto write = [&inside](const std::vector<std::string>& lines, int left, int middle, int top) {
        // A longer text begins higher, by 6 for each line: one line starts at top + 6, three lines
        // at top - 6.
        Point at{0, top + 12 - 6 * static_cast<int>(lines.size())};
        for (const std::string& line : lines) {
            const bool begins = line.starts_with('\r');
            at.x = begins ? left : middle;
            inside.Text(at, std::string_view{line}.substr(begins ? 1 : 0),
                        begins ? Align::Left : Align::Centre);
            at.y += 16;
        }
    };
    canvas.Text({57, 83}, state.title, Align::Centre);
    std::vector<std::string> lines = state.text;
    constexpr int usual = 0, alsoUsual = 7; // masters without choices
    if (state.kind == usual || state.kind == alsoUsual)
        write(state.message, 70, 115, 110);
    else
        lines.insert(lines.end(), state.message.begin(), state.message.end());
    // The place depends on state.text alone, even if lines also holds the message by now. With
    // choices, a text of two lines and a message of three start at 37 + 12 - 30 = 19; a message
    // alone is placed further left.
    write(lines, state.text.empty() ? 80 : 116, 153, state.kind == usual ? 47 : state.text.empty() ? 33 : 37);
}

ImgRecord Fabrication::Flame() const {
    // Both fires have Crafting::Flames pictures, 9 to 19 for success and 20 to 30 for failure, so
    // flame 3 of a failure is picture 23.
    constexpr int success = 9, failure = 20; // numbers of the first pictures
    const auto fire = m_crafting.fire();
    if (fire == Crafting::Fire::Out) return {};
    return m_ui.Picture(
        {Sheet, 0, (fire == Crafting::Fire::Success ? success : failure) + m_crafting.flame()});
}

void Fabrication::DrawOver(const Canvas& canvas) {
    constexpr float side = 256;
    const ImgRecord flame = Flame();
    // The flame is stretched to 256 by 256 whatever its own size, so a width of 128 gives the
    // factor 2. The check below avoids a division by zero.
    const auto [width, height] = flame.size;
    if (width > 0 && height > 0)
        DrawImgRecordAlpha(canvas.target(), canvas.OnScreen({-16, 106}), flame, 255,
                           {side / static_cast<float>(width), side / static_cast<float>(height)});
}

// The fire also lights up the bag.
void Fabrication::DrawGlow(const RenderTarget& screen) const {
    // This runs from a hook and not from the window's own drawing, so it has to check for itself
    // that the window is open. The box is a fixed place on the screen.
    constexpr Box bag{556, 156, 240, 276};
    if (!IsOpenFlag() || !m_ui.windows.IsShown(WindowId::Inventory)) return;
    if (const ImgRecord flame = Flame(); !flame.empty())
        draw_texture_quad(screen, bag, flame, {.blend = Blend::Light, .filter = Filter::Linear});
}
