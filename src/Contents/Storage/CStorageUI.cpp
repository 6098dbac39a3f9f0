/*
 * Builds the storage window and the panel that sorts it, and passes clicks on to Storage. The
 * window itself keeps only its scroll position: slots, buttons and texts ask Storage through small
 * functions, so one window serves different kinds of storage and both tabs. CountLines fits the
 * scroll range to the storage on opening and while drawing, and OnClose hands over to
 * Storage::Leave, which drops the content.
 */
#include "Storage/CStorageUI.h"

#include "Interface/Ui.h"
#include "Play/Items/ItemPanels.h"
#include "Storage/PyogukSortUI.h"
#include "Storage/Storage.h"

namespace {

constexpr TextId SortText{566, 0};

using ItemPanel::SortTab;

constexpr Point FirstSlot{11, 114}, Step{38, 38};
constexpr int GrownSlots = 50; // the most slots that a growing storage can have

constexpr ButtonLook Locked{"CStorageUI", 1, {0, 1, 2, 0}, {16, 16}};
constexpr ButtonLook Unlocked{"CStorageUI", 2, {0, 1, 2, 0}, {16, 16}};
constexpr ButtonLook NormalTab{"CStorageUI", 3, {0, 1, 2, 3}, {36, 24}};
constexpr ButtonLook CashTab{"CStorageUI", 4, {0, 1, 2, 3}, {36, 24}};
constexpr ButtonLook MoreSlots{"CStorageUI", 5, {0, 1, 2, 0}, {187, 35}};

} // namespace

PyogukSortUI::PyogukSortUI(Ui& ui, Storage& storage)
    : ItemSortPanel{ui, {.id = Id, .at = {230, 370}, .firstKey = 1342}, [&storage](unsigned category) {
                        storage.Sort(category);
                    }} {}

CStorageUI::CStorageUI(Ui& ui, const GameTools& game, Storage& storage)
    : window{ui,
             {.id = Id,
              .images = {{"CStorageUI", "data\\inter\\StorageUI.dat"},
                         {"quest", "data\\quest\\quest.dat", ImageFile::TextureList}},
              .background = {"CStorageUI"}}},
      m_storage{storage} {
    AddSlots(game);
    AddButtons();
    AddTexts(game.world);
}

void CStorageUI::AddSlots(const GameTools& game) {
    // Both grids lie at the same place. A slot is there only while place() names its tab and its
    // number is below size(), so turning m_paying in Storage is enough to swap the tabs.
    for (const ItemContainer tab : {ItemContainer::Storage, ItemContainer::SecondStorage}) {
        auto slots = game.moves.SlotsOf(
            tab, {.at = FirstSlot,
                  .scroll = &m_lines,
                  .where =
                      [this, tab] {
                          return tab == ItemContainer::Storage ? m_storage.kind().where
                                                               : ItemDetail::CashStorage;
                      },
                  .options = {
                      .count = 8 * Columns,
                      .step = Step,
                      .columns = Columns,
                      .when = [this,
                               tab](int slot) { return m_storage.place() == tab && slot < m_storage.size(); },
                      .enabled = [this] { return !m_storage.waits(); }}});
        slots.onEmpty = [&game] { game.itemDetail.Close(); };
        Slots(std::move(slots));
    }
    Scroll(m_lines, {{325, 327, 326}, {211, 111}, {211, 410}});
}

void CStorageUI::AddButtons() {
    // The two lock buttons share a position. Their conditions are opposite, so a character's
    // storage has exactly one of them and other kinds have neither.
    const auto locked = [this](bool yes) {
        return [this, yes] { return m_storage.kind().ofCharacter && m_storage.lock.IsLocked() == yes; };
    };
    const auto hasTabs = [this] { return m_storage.kind().ofCharacter; };
    const auto turn = [this] { m_storage.lock.AskToTurn(); };
    Buttons({
        {"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
        {"Ok", {170, 432}, OkButton, [this] { Hide(); }},
        {"SortMenu",
         {7, 431},
         SortTab,
         [this] { m_ui.windows.Toggle(PyogukSortUI::Id); },
         {.checked = [this] { return m_ui.windows.IsShown(PyogukSortUI::Id); }}},
        {"PassLock", {210, 22}, Locked, turn, {.when = locked(true)}},
        {"PassUnLock", {210, 22}, Unlocked, turn, {.when = locked(false)}},
        {"Normal",
         {10, 88},
         NormalTab,
         [this] { m_storage.ShowTab(false); },
         {.when = hasTabs,
          .enabled = [this] { return !m_storage.waits(); },
          .checked = [this] { return !m_storage.paying(); }}},
        {"Cash",
         {47, 88},
         CashTab,
         [this] { m_storage.ShowTab(true); },
         {.when = hasTabs,
          .enabled = [this] { return m_storage.canPay() && !m_storage.waits(); },
          .checked = [this] { return m_storage.paying(); }}},
        {"Extend%d",
         FirstSlot,
         MoreSlots,
         [this](int row) { ExtendAt(row); },
         {.count = 8,
          .step = {0, Step.y},
          .when =
              [this](int row) {
                  // Covers the visible rows that aren't open yet. With 15 slots and no scrolling,
                  // rows 3 to 7 have the button; scrolled by 2 lines, rows 1 to 7.
                  return m_storage.kind().grows && m_lines.first + row >= m_storage.size() / Columns;
              }}},
    });
}

void CStorageUI::AddTexts(const World& world) {
    // y runs 14, 31, 48, 65 and manor 362 to 365. Both texts of a pair share a position, and the
    // modes decide which one is seen.
    for (int y = 14, manor = 362; const int group : {58, 61, 62, 63}) {
        Texts({{TextId{group, 0}, {88, y}, Align::Left, "", {.modes = {1, 2, 4, 5}}},
               {TextId{manor++, 0},
                {88, y},
                Align::Left,
                "",
                {.modes = {static_cast<int>(StorageMode::Manor)}}}});
        y += 17;
    }
    Texts({{[this, &world] {
                // The free places are subtracted from Most, not from size(): 88 free ones give 12
                // used, whatever size the storage has.
                const int used = Storage::Most - world.items.CountFree(m_storage.place());
                return Sprintf("$6%d$2/$0%d", used, m_storage.size());
            },
            {134, 436},
            Align::Centre},
           {SortText, {25, 436}, Align::Centre}});
    Pictures({{{"quest", 0, 74}, {8, 7}}}); // the keeper's picture
}

void CStorageUI::CountLines() {
    // A growing storage gets lines for slots it doesn't have yet, so that the buttons for more
    // slots can be scrolled to.
    const int slots = m_storage.kind().grows ? GrownSlots : m_storage.size();
    const int lines = (slots + Columns - 1) / Columns;
    // DrawContent comes here too. Without this return, the list would jump back to the top at each
    // drawing.
    if (lines == m_lines.count) return;
    m_lines.SetCount(lines);
    m_lines.MoveTo(0);
}

// Lines can only be added one after the other.
void CStorageUI::ExtendAt(int row) {
    const int line = m_lines.first + row;
    if (line == m_storage.size() / Columns) m_storage.extension.Ask(line);
}

void CStorageUI::OnClose() {
    m_lines.MoveTo(0);
    m_storage.Leave();
}
