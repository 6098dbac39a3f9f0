/*
 * Keeps the windows in two stacks, the main ones and the popups above them, each from the lowest
 * to the topmost. Mouse, wheel and keys go from the top down through Active, and Under stops at
 * the first window that covers the pointer. m_modalId names the window that blocks others until it
 * closes. Drawing goes upwards and has an order: DrawWindows, DrawPopupWindows, then DrawHints,
 * which shows the hover text that the windows left in m_ui.tooltip.
 */
#include "Interface/UIRenderManager.h"

#include "Interface/Dialogs/CHPBar.h"
#include "Interface/Dialogs/CTextListBox.h"
#include "Interface/Dialogs/CTimerBox.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "Interface/Ui.h"
#include "Interface/Window.h"
#include "Support/Collision.h"
#include "Support/Format.h"

#include <ranges>
#include <stdexcept>

namespace {

constexpr int AlwaysOnTop = WindowId::CashItemFinalBuyIcon;
constexpr int Layers = 5;

auto WithId(int id) {
    return [id](const UIRenderManager::WindowRef& w) { return w->id() == id; };
}

// Whether a window survives: because of its panel, its own rule, or its owner. A popup without an owner is a
// question.
bool StaysOpen(const WindowRules& rules, WindowList list) {
    if (rules.panel != Panel::None || rules.stays || rules.exempt) return true;
    if (rules.owner == 0) return list == WindowList::Popup;
    // The question passes up the chain of owners. An owner that isn't in the catalogue can't keep
    // its windows open.
    auto* owner = FindInCatalogue(rules.owner);
    return owner && StaysOpen(owner->rules, owner->list);
}

bool TakesThings(const window& any) {
    return std::ranges::any_of(any.AllButtons(),
                               [](auto& button) { return button->shown && button->onDrop; });
}

// A thing that was meant for a window which closes must not fall to the ground there: anybody could take it.
void EndPull(Ui& ui) {
    ui.hand.Reset();
    const auto held = ui.routing.input.active();
    if (held && held->onPull) ui.routing.input.Cancel(); // the pull was about to begin
}

// A flag may stand in several rows: KeepShop spares both the shop and the fabrication window, and
// with them the windows they own.
constexpr std::pair<int, int> Kept[] = {{KeepInformation, WindowId::ProvideInfo},
                                        {KeepShop, WindowId::Shop},
                                        {KeepShop, WindowId::Fabrication},
                                        {KeepGuildQuestion, WindowId::GuildFrontWin},
                                        {KeepLetters, WindowId::Letter}};

} // namespace

// Destroyed one by one, because a window that releases its holds accesses the others.
UIRenderManager::~UIRenderManager() {
    for (auto* list : {&m_popup, &m_main})
        while (!list->empty()) {
            // The window leaves the list before it is destroyed, so a search through the lists
            // from its destructor doesn't meet it.
            auto last = std::move(list->back());
            list->pop_back();
        }
}

void UIRenderManager::CreateWindows() {
    // The order of the catalogue is the first stacking order, as AddWindow puts new windows on
    // top. Windows made on demand are left out, and those that exist already stay as they are.
    for (const auto& entry : WindowCatalogue()) {
        const auto maker = m_makers.find(entry.id);
        if (maker != m_makers.end() && !entry.rules.onDemand && !GetWindow(entry.id))
            AddWindow(maker->second());
    }
    // Windows without an entry in the catalogue follow, so they begin above the others of their
    // list.
    for (const auto& [id, make] : m_makers)
        if (!FindInCatalogue(id) && !GetWindow(id)) AddWindow(make());
}

Hook UIRenderManager::Provide(int id, std::function<WindowRef()> make) {
    if (!m_makers.try_emplace(id, std::move(make)).second)
        throw std::logic_error{Sprintf("Two windows have the number %d", id)};
    // The hook owns no memory: its deleter withdraws the maker and removes the window when the
    // last copy goes. The manager therefore has to outlive it.
    return {this, [this, id](const void*) {
                m_makers.erase(id);
                RemoveWindow(id);
            }};
}

UIRenderManager::Windows& UIRenderManager::ListOf(const window& of) {
    return of.list() == WindowList::Main ? m_main : m_popup;
}

void UIRenderManager::AddWindow(WindowRef added) {
    // Rows may have been added before their window existed, or to the one that is replaced now.
    // They are filled in here, so the order of AddRows and AddWindow doesn't matter.
    for (auto& any : m_rows)
        if (auto rows = any.lock(); rows && rows->window == added->id())
            added->AddRows(rows, rows->name, rows->fill);
    auto& list = ListOf(*added);
    // A window with the same number takes the old one's place in the stack, so replacing it
    // doesn't raise it.
    auto same = std::ranges::find_if(list, WithId(added->id()));
    if (same == list.end())
        list.push_back(std::move(added));
    else
        std::swap(*same, added); // the old window is destroyed when nothing refers to it any more
}

Hook UIRenderManager::AddRows(int id, std::string name, std::function<void(Controls&)> fill) {
    auto rows = std::make_shared<const AddedRows>(AddedRows{id, std::move(name), std::move(fill)});
    // The manager refers to rows only weakly; they live as long as the caller keeps the hook.
    // Entries whose hook is gone are cleared out here.
    std::erase_if(m_rows, [](auto& old) { return old.expired(); });
    m_rows.push_back(rows);
    if (auto there = GetWindow(id)) there->AddRows(rows, rows->name, rows->fill);
    return rows;
}

void UIRenderManager::RemoveWindow(int id) {
    // The reference in leaving keeps the window alive until the list is in order again. Its
    // destructor runs after that.
    if (auto leaving = GetWindow(id)) std::erase(ListOf(*leaving), leaving);
    // A number without a window would go on blocking the others.
    if (m_modalId == id) m_modalId = 0;
}

// The removal waits for the next DrawWindows, so a window can ask for its own without being
// destroyed while its code still runs. If it is open by then, it stays and the request is dropped.
void UIRenderManager::QueueRemoveWindow(int id) { m_leaving.push_back(id); }

UIRenderManager::WindowRef UIRenderManager::GetWindow(int id) const {
    for (auto* list : {&m_main, &m_popup})
        if (auto found = std::ranges::find_if(*list, WithId(id)); found != list->end()) return *found;
    return nullptr;
}

std::vector<UIRenderManager::WindowRef> UIRenderManager::All() const {
    auto all = m_main;
    std::ranges::copy(m_popup, std::back_inserter(all));
    return all;
}

bool UIRenderManager::IsPopupActive() const {
    return std::ranges::any_of(m_popup, [](auto& w) { return w->IsOpenFlag(); });
}

bool UIRenderManager::AsksIn(int editBox) const {
    return std::ranges::any_of(m_popup,
                               [editBox](auto& w) { return w->IsOpenFlag() && w->HasEditBox(editBox); });
}

// While a modal window is set, only that window, those it owns directly and the popups react. 0
// means that nothing is blocked.
bool UIRenderManager::MayUse(const window& wanted) const {
    return m_modalId == 0 || wanted.id() == m_modalId || wanted.owner() == m_modalId ||
           wanted.list() == WindowList::Popup;
}

// Displays, like a countdown, lie beneath the modal window until it closes.
bool UIRenderManager::MayOpen(const window& wanted) const {
    return MayUse(wanted) || wanted.rules().buttonsOnly || wanted.rules().exempt;
}

// A lower layer has precedence. For a window of layer 3, an open one of layer 1 or 2 means
// refusal, while open ones of layers 3 to 5 are closed. As the layers are tried upwards, nothing
// has been closed when the answer is false. Closing, and windows without a layer, always pass.
bool UIRenderManager::PrepareWindowLayer(int id, int mode) {
    auto* entry = FindInCatalogue(id);
    if (mode == 0 || !entry || entry->rules.layer == 0) return true;
    int layer = entry->rules.layer;
    for (int i = 1; i <= Layers; ++i)
        for (auto& other : WindowCatalogue()) {
            if (other.rules.layer != i) continue;
            auto open = GetWindow(other.id);
            if (!open || !open->IsOpenFlag()) continue;
            if (i < layer) return false;
            open->Show(0);
        }
    return true;
}

bool UIRenderManager::ShowWindow(int mode, int id) {
    auto shown = GetWindow(id);
    if (!shown || (mode == 0 && !shown->IsOpenFlag())) return false;
    // MayOpen has to be asked first, because PrepareWindowLayer already closes other windows.
    // Hiding a window is never refused here, not even below a modal one.
    if (mode != 0 && (!MayOpen(*shown) || !PrepareWindowLayer(id, mode))) return false;
    shown->Show(mode);
    HideSharedButtons(m_ui);
    return true;
}

bool UIRenderManager::IsShown(int id) const {
    const auto shown = GetWindow(id);
    return shown && shown->IsOpenFlag();
}
void UIRenderManager::Toggle(int id) { ShowWindow(IsShown(id) ? 0 : 1, id); }

bool UIRenderManager::OpenWindow(int id) {
    auto opened = GetWindow(id);
    if (!opened || !MayOpen(*opened)) return false;
    // Sets the flag itself: neither the window's Show nor the check of the layers takes part here,
    // unlike in ShowWindow.
    opened->m_open = true;
    RaiseWindow(id);
    return true;
}

void UIRenderManager::RaiseWindow(int id) {
    auto raised = GetWindow(id);
    if (!raised || !MayOpen(*raised)) return;
    if (raised->rules().modal) m_modalId = id;
    // The end of a list is its top. The rotation moves one window there and leaves the order of
    // the others alone.
    auto toTop = [](Windows& list, const WindowRef& top) {
        auto at = std::ranges::find(list, top);
        if (at != list.end()) std::rotate(at, at + 1, list.end());
    };
    Windows& list = ListOf(*raised);
    toTop(list, raised);
    // A display, like a war's points or a countdown, can open at any time: it doesn't cover what the player works with.
    const auto isDisplay = [](const window& w) {
        const WindowRules& rules = w.rules();
        return rules.buttonsOnly || (rules.exempt && rules.onDemand);
    };
    // Two cases keep the raised window lower: a modal window that blocks it stays above it, and a
    // display stays below the open windows that aren't displays, apart from WellPaper.
    const auto staysAbove = [this, &raised, isDisplay](const WindowRef& other) {
        if (!MayUse(*raised) && other->id() == m_modalId) return true;
        return isDisplay(*raised) && other->IsOpenFlag() && !isDisplay(*other) &&
               other->id() != WindowId::WellPaper;
    };
    const auto lowest = std::ranges::find_if(list, staysAbove);
    // The raised window is last by now and goes directly below the lowest one that has to stay
    // above it. If A was raised in B C D A and C is the lowest, the result is B A C D.
    if (lowest != list.end()) std::rotate(lowest, list.end() - 1, list.end());
    // This has to come last, or the window just raised would cover the pinned one.
    if (auto pinned = GetWindow(AlwaysOnTop); pinned && pinned->IsOpenFlag()) toTop(m_main, pinned);
}

void UIRenderManager::CloseWindow(int id) {
    if (auto closed = GetWindow(id)) {
        // Only a window that was still open and has a shown button for dropped things ends the
        // pull. Closing another one leaves the hand as it is.
        if (closed->m_open && TakesThings(*closed)) EndPull(m_ui);
        closed->m_open = false;
        if (m_modalId == id) m_modalId = 0;
    }
    HideSharedButtons(m_ui);
}

void UIRenderManager::Ask(int dialog, Question question, int mode) {
    if (auto box = Find<Dialog>(dialog)) box->Ask(std::move(question), mode);
}
void UIRenderManager::ShowMessageBox(int kind, Question question) {
    Ask(GameMessageBox::Id, std::move(question), kind);
}

void UIRenderManager::close_window_kind(Panel kind) {
    for (auto& entry : WindowCatalogue()) {
        auto& rules = entry.rules;
        // Windows marked withPanels close whatever the kind is.
        if (rules.panel == kind || (kind == Panel::Any && rules.panel != Panel::None) || rules.withPanels)
            ShowWindow(0, entry.id);
    }
}

bool UIRenderManager::IsPanelOpen(Panel kind) const {
    return std::ranges::any_of(m_main, [kind](auto& w) {
        const Panel its = w->rules().panel;
        return w->IsOpenFlag() && (kind == Panel::Any ? its != Panel::None : its == kind);
    });
}

bool UIRenderManager::IsRightSideTaken() const { return m_modalId != 0 || IsPanelOpen(Panel::Any); }

void UIRenderManager::close_all_windows(int flags, int except) {
    auto kept = [=](int id) {
        // Owner 0 means none. Without the first test, an except of 0 would keep all windows that
        // have no owner.
        return id != 0 && (id == except || std::ranges::any_of(Kept, [=](auto& keeps) {
                               return (flags & keeps.first) != 0 && id == keeps.second;
                           }));
    };
    // Goes through copies, popups first and each list from the top, because a window's Show may
    // change the order of the real lists.
    for (auto list : {m_popup, m_main})
        for (auto& open : list | std::views::reverse)
            if (open->IsOpenFlag() && !StaysOpen(open->rules(), open->list()) && !kept(open->id()) &&
                !kept(open->owner()))
                ShowWindow(0, open->id());
}

// Questions close first. A step closes no window below a question that stays open.
void UIRenderManager::Close(ClosedBy cause) {
    for (const auto list : {WindowList::Popup, WindowList::Main}) {
        // This is asked in the second round, when the popups that yield to a step have already
        // closed.
        if (cause == ClosedByStep && list == WindowList::Main && IsPopupActive()) return;
        for (const auto& entry : WindowCatalogue())
            if (entry.list == list && (entry.rules.closedBy & cause) != 0) ShowWindow(0, entry.id);
    }
}

bool UIRenderManager::IsAnyOpen(ClosedBy cause) const {
    return std::ranges::any_of(WindowCatalogue(), [&](const auto& entry) {
        return (entry.rules.closedBy & cause) != 0 && IsShown(entry.id);
    });
}

void UIRenderManager::CloseAllWindows() {
    for (auto& open : Windows{m_main})
        if (open->IsOpenFlag()) open->Dismiss();
    for (auto& open : Windows{m_popup})
        if (open->IsOpenFlag()) open->Dismiss();
}

void UIRenderManager::CloseAllExceptExempt() {
    for (auto list : {m_main, m_popup})
        for (auto& open : list)
            if (open->IsOpenFlag() && !open->rules().exempt) open->Dismiss();
}

void UIRenderManager::CloseOnDemandWindows() {
    CTimerBox::CloseCountdown(m_ui);
    CHPBar::Close(m_ui);
    CTextListBox::Close(m_ui);
    ShowWindow(0, WindowId::CLegendOfDragon);
}

// Gives the open windows, topmost first. While a popup is open, the main windows are left out
// altogether, so no input gets through to them. A window held by m_ui.held counts as closed unless
// alsoHeld is set: if the only open popup is held, the main windows are reached again.
UIRenderManager::Windows UIRenderManager::Active(bool alsoHeld) const {
    for (auto list : {m_popup, m_main}) {
        std::erase_if(list, [&](auto& w) { return !w->IsOpenFlag() || (!alsoHeld && m_ui.held.Holds(*w)); });
        std::ranges::reverse(list);
        if (!list.empty()) return list;
    }
    return {};
}

void UIRenderManager::CloseTopWindow() {
    // Exempt windows are passed over, but the search stays in one list: an exempt popup still
    // shields the main windows.
    for (auto& top : Active(true))
        if (top->id() != 0 && !top->rules().exempt) {
            top->Show(0);
            return;
        }
}

// Tries each number from first to last, both included, in both lists. ShowWindow is true only for
// a window that was open, so the sum counts those that were closed.
int UIRenderManager::CloseAllOf(int first, int last) {
    int closed = 0;
    for (int id = first; id <= last; ++id) closed += ShowWindow(0, id);
    return closed;
}

// Unlike CloseAllOf, this reaches only what Active gives: while a popup is open, no main window
// closes.
int UIRenderManager::CloseWindowRange(int first, int last) {
    int closed = 0;
    for (auto& open : Active(true))
        if (open->id() != 0 && first <= open->id() && open->id() <= last) {
            open->Show(0);
            ++closed;
        }
    return closed;
}

UIRenderManager::Windows UIRenderManager::Under(Point at) const {
    auto list = Active();
    std::erase_if(list, [&](auto& w) { return !MayUse(*w); });
    auto lies = std::ranges::find_if(list, [at](auto& w) { return w->Covers(at); });
    // Windows above the covering one stay in the result, so they are asked first; those below it
    // are cut off. If B covers the point in A, B, C, the result is A, B. If none covers it, all
    // remain.
    if (lies != list.end()) list.erase(lies + 1, list.end());
    return list;
}

bool UIRenderManager::IsAnyOpen() const { return !Active().empty(); }

bool UIRenderManager::DispatchMouse(const MousePress& press) {
    return std::ranges::any_of(Under(press.at), [&](auto& asked) { return asked->OnMouse(press); });
}

UIRenderManager::WindowRef UIRenderManager::At(Point at) const {
    const auto under = Under(at);
    // If a window covers the point, it is the last one of Under. The test is still needed, because
    // without such a window Under returns the whole list.
    return !under.empty() && under.back()->Covers(at) ? under.back() : nullptr;
}

ButtonRef UIRenderManager::ButtonAt(Point at) const {
    for (auto& asked : Under(at))
        if (auto button = asked->ButtonAt(at)) return button;
    return nullptr;
}

ButtonRef UIRenderManager::ButtonOf(Key key) const {
    // A key has no place on the screen, so all active windows are asked, and the topmost one with
    // a button for the key wins.
    for (auto& asked : Active())
        if (auto button = MayUse(*asked) ? asked->ButtonOf(key) : nullptr) return button;
    return nullptr;
}

bool UIRenderManager::DispatchKey(Key key, bool pressed) {
    auto& routing = m_ui.routing;
    if (!pressed) {
        // Only the key that pressed the button can release it. Letting go of another one in the
        // meantime changes nothing.
        if (key != m_heldKey) return false;
        m_heldKey = Key::None;
        return routing.click_button(nullptr, false);
    }
    auto closes = [](auto& asked) { return asked->CloseHanging(); };
    // Escape first closes what hangs open in the topmost window that has such a thing, and is used
    // up by that. Only the next press reaches a button.
    if (key == Key::Escape && std::ranges::any_of(Active(), closes)) return true;
    auto button = ButtonOf(key);
    if (!button || !routing.click_button(button, true)) return false;
    m_heldKey = key;
    return true;
}

bool UIRenderManager::DispatchEditClick(Point at) {
    return std::ranges::any_of(Under(at), [at](auto& asked) { return asked->OnEditClick(at); });
}

void UIRenderManager::UpdateContextMenus(Point at, bool open) {
    // The menus of all windows are hidden first, so no more than one window has its menu open
    // afterwards.
    for (auto* list : {&m_main, &m_popup})
        for (auto& any : *list) any->HideMenus();
    if (!open) return;
    for (const auto& asked : Under(at))
        if (asked->OpenMenu(at)) return;
}

bool UIRenderManager::DispatchWheel(int steps, Point at) {
    return std::ranges::any_of(Under(at), [=](auto& asked) { return asked->OnWheel(steps, at); });
}

std::vector<ButtonRef> UIRenderManager::AllButtons() const {
    std::vector<ButtonRef> buttons;
    for (auto* list : {&m_main, &m_popup})
        for (auto& any : *list) std::ranges::move(any->AllButtons(), std::back_inserter(buttons));
    return buttons;
}

// Asks both lists, including windows that a popup or a modal window blocks. At, in contrast, finds
// only those that can be used.
bool UIRenderManager::IsOpenAt(Point at) const {
    auto lies = [at](auto& any) { return any->HitTestOpen(at); };
    return std::ranges::any_of(m_main, lies) || std::ranges::any_of(m_popup, lies);
}

bool UIRenderManager::IsCovered(Rect area) const {
    auto covers = [area](auto& any) { return any->IsOpenFlag() && !Intersection(any->area(), area).empty(); };
    return std::ranges::any_of(m_main, covers) || std::ranges::any_of(m_popup, covers);
}

void UIRenderManager::DrawWindows(const Canvas& screen) {
    // The queue is emptied before the removals, so a number that is added during them waits for
    // the next frame.
    for (int id : std::exchange(m_leaving, {}))
        if (!IsShown(id)) RemoveWindow(id); // it may have been opened again
    m_ui.held.Update();
    DrawList(m_main, screen);
}

void UIRenderManager::DrawPopupWindows(const Canvas& screen) { DrawList(m_popup, screen); }

// Only the topmost window under the pointer shows hover texts.
void UIRenderManager::DrawList(const Windows& list, const Canvas& screen) {
    auto pointed = Under(m_ui.pointer.at);
    for (auto& drawn : Windows{list}) {
        if (!drawn->IsOpenFlag()) continue;
        // A window may set the hover text while it is drawn. If it isn't among those under the
        // pointer, the text from before is put back.
        auto said = m_ui.tooltip;
        drawn->Draw(screen);
        if (std::ranges::find(pointed, drawn) == pointed.end()) m_ui.tooltip = said;
    }
}

void UIRenderManager::DrawHints(const Canvas& screen) {
    for (auto& pointed : Under(m_ui.pointer.at)) pointed->DrawHints(screen);

    // Taking the text also empties it, so it doesn't stay when no window sets it in the next
    // frame.
    auto text = std::exchange(m_ui.tooltip, {});
    if (text.empty()) return;
    int width = screen.Width(text);
    int height = screen.text().fonts().Height(FontSlot::Standard);
    auto [x, y] = m_ui.pointer.at - Point{width / 2, height + 1};
    // With a width of 200 and the pointer at 760, x would be 660 and becomes 595, so the box ends
    // at 800. The lower limit is applied last: a text that is too wide keeps its beginning visible
    // and runs out on the right.
    x = std::max(5, std::min(x, 795 - width));
    y = std::max(2, y);
    screen.Fill(Rect::at({x - 5, y - 2}, {width + 10, height + 4}), Argb(0x80004000));
    screen.Text({x, y}, text);
}

// ShowWindow calls this after the window's own Show, so whatever Show did to these three buttons
// is undone. To be seen, they have to be shown after that call.
void HideSharedButtons(Ui& ui) {
    for (int number : {728, 5, 6}) {
        ui.table.enable_button(number, false);
        ui.table.show_button(number, false);
    }
}
