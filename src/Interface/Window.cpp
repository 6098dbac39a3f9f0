/*
 * Runs a window from its description: it is set up once, Show() opens it, changes its mode or
 * closes it, and Draw() paints it in layers. Controls sit in the window itself, in its current
 * page and in rows that others have added. Parts() lists these from the top down; clicks, wheel
 * and keys go through them in that order, hanging parts and hints are drawn in reverse. The
 * manager may refuse an opening, so mode and pages change only after it has agreed.
 */
#include "Interface/Window.h"

#include "Interface/Ui.h"
#include "Support/At.h"
#include "Support/Collision.h"

#include <ranges>

namespace {

std::string NameOf(const WindowData& data) {
    if (data.name) return *data.name;
    auto* entry = FindInCatalogue(data.id);
    return entry ? std::string{entry->name} : "Window" + std::to_string(data.id);
}

// Used when a window's own background is missing, which is logged.
ImgRecord LargestCommonFrame(const Ui& ui) {
    ImgRecord largest;
    const auto area = [](const ImgRecord& picture) { return picture.size.width * picture.size.height; };
    if (const auto frames = ui.images.GetImage("CommonUIBack"); frames && frames->count() > 0)
        for (int i = 0; i < frames->Getimgdata(0).count(); ++i)
            if (const auto& frame = frames->GetImgRecord(0, i); area(frame) > area(largest)) largest = frame;
    return largest;
}

} // namespace

window::window(Ui& ui, const WindowData& data)
    : Controls{ui, NameOf(data)}, m_id{data.id}, m_list{data.list} {
    if (auto* entry = FindInCatalogue(m_id)) {
        m_list = entry->list;
        m_rules = entry->rules;
    }
    // The order matters: the pictures must be loaded before the background is looked up, a given
    // size replaces the background's, and the position needs the final size.
    for (auto& image : data.images) ui.images.Load(image.key, image.kind, image.file);
    if (!data.background.set.empty()) SetBackground(data.background);
    if (!data.size.empty()) SetSize(data.size);
    m_area = m_area + data.at.In(Screen, m_area.size());
    if (data.titleBar.height > 0) m_titleBar = std::make_unique<CAttachTitleBar>(ui, *this, data.titleBar);
}

window::~window() = default;

void window::SetBackground(const PictureId& picture) {
    m_background = m_ui.Picture(picture);
    if (m_background.empty()) m_background = LargestCommonFrame(m_ui);
    SetSize(m_background.size);
}

void window::SetSize(Size size) {
    m_area = Rect::at(m_area.origin(), size);
    if (m_titleBar) m_titleBar->Fit();
}

void window::SetPos(Point to) {
    MoveTo(to);
    if (m_titleBar) m_titleBar->Fit();
}

void window::MoveTo(Point to) {
    if (to == m_area.origin()) return;
    auto by = to - m_area.origin();
    MoveControls(by);
    // Pages that aren't showing must move too, so this can't use Parts(), which leaves them out.
    for (auto& page : m_pages)
        if (page.page) page.page->MoveControls(by);
    for (auto& added : m_added) added.rows->MoveControls(by);
}

bool window::HitTest(Point at) const {
    // Points on an edge are outside: with left 100 and right 200, x counts from 101 to 199.
    return m_area.left < at.x && at.x < m_area.right && m_area.top < at.y && at.y < m_area.bottom;
}
bool window::HitTestOpen(Point at) const {
    return m_open && CollisionRect::Around(m_area).HitTest(at) &&
           (!m_rules.buttonsOnly || Controls::ButtonAt(at));
}

// A refused opening returns early and leaves both hooks below as they were. Otherwise they are
// held while the window is open; setting them to null on closing lets them go.
bool window::SetOpen(bool open) {
    if (open != m_open) m_ui.presses.OnWindow();
    if (!open)
        m_ui.windows.CloseWindow(m_id);
    else if (!m_ui.windows.OpenWindow(m_id))
        return false;
    if (m_rules.allClicks) m_allClicks = open ? m_ui.held.World() : nullptr;
    if (m_list == WindowList::Popup)
        m_asks = open ? m_ui.presses.Question([this](Point at) { return HitTestOpen(at); }) : nullptr;
    return true;
}

void window::Show(int mode) {
    bool open = mode != 0;
    // Must be read before SetOpen(), so that the title bar can tell a new opening from a change of
    // mode.
    bool wasOpen = m_open;
    if (!SetOpen(open)) return;
    m_mode = mode;
    if (m_titleBar) {
        if (open)
            m_titleBar->Open(!wasOpen);
        else
            m_titleBar->Close();
    }
    ShowControls(mode);
    for (auto& added : m_added) added.rows->ShowControls(mode);
    // At first m_page is -1, so HidePage() finds nothing to hide. A window that showed page 2
    // hides it and goes to 0; one on page 0 just shows it again, in the new mode.
    if (!m_pages.empty()) {
        // A window always opens with its first page.
        if (!open || m_page != 0) HidePage();
        if (open) m_page = 0, ShowPage();
    }
    if (open)
        OnOpen(mode);
    else
        HideMenus(), OnClose();
}

void window::Hide() { m_ui.windows.ShowWindow(0, m_id); }

bool window::OnMouse(const MousePress& press) {
    auto at = press.at;
    if (press.button != MouseButton::Left) {
        const auto button = ButtonAt(at);
        const auto does = button && button->state != ButtonState::Disabled ? button->onRight : ButtonAction{};
        if (does) does(*button);
        return static_cast<bool>(does);
    }
    // When the press isn't begun, no control gets it, but a click on a button still counts as
    // handled.
    if (!m_ui.routing.input.BeginPress(press.twice)) return ButtonAt(at) != nullptr;
    return std::ranges::any_of(Parts(), [at](auto* part) { return part->PressControls(at); }) ||
           (m_titleBar && m_ui.routing.input.Press(m_titleBar->button(), at));
}

bool window::OnWheel(int steps, Point at) {
    return std::ranges::any_of(Parts(), [=](auto* part) { return part->WheelControls(steps, at); });
}

// Contains the buttons of hidden pages as well, once these have been made, unlike ButtonAt() and
// ButtonOf(), which search just the current page.
std::vector<ButtonRef> window::AllButtons() const {
    auto buttons = Controls::AllButtons();
    auto add = [&](const Controls& part) {
        std::ranges::copy(part.AllButtons(), std::back_inserter(buttons));
    };
    for (auto& page : m_pages)
        if (page.page) add(*page.page);
    for (auto& added : m_added) add(*added.rows);
    return buttons;
}
ButtonRef window::ButtonAt(Point at) {
    for (auto* part : Parts())
        if (auto button = part->ButtonAt(at)) return button;
    return nullptr;
}
ButtonRef window::ButtonOf(Key key) {
    for (auto* part : Parts())
        if (auto button = part->ButtonOf(key)) return button;
    return nullptr;
}
bool window::OnEditClick(Point at) {
    return std::ranges::any_of(Parts(), [at](auto* part) { return part->ClickEdits(at); });
}

bool window::HasEditBox(int slot) const {
    return HasEdit(slot) ||
           std::ranges::any_of(m_pages, [=](auto& page) { return page.page && page.page->HasEdit(slot); }) ||
           std::ranges::any_of(m_added, [=](auto& added) { return added.rows->HasEdit(slot); });
}

std::vector<Controls*> window::Parts() {
    std::vector<Controls*> parts;
    // The rows added last are on top. Rows whose hook is gone no longer take part, even before
    // Draw() deletes them.
    for (auto& added : m_added | std::views::reverse)
        if (!added.from.expired()) parts.push_back(added.rows.get());
    parts.push_back(this);
    if (auto* page = PageAt(m_page)) parts.push_back(page);
    return parts;
}

void window::AddRows(const Hook& from, const std::string& name, const std::function<void(Controls&)>& fill) {
    auto rows = std::make_unique<Controls>(m_ui, name, m_area);
    fill(*rows);
    // `fill` may set onEdge, so it is checked afterwards. With the window unfolded by 40, new rows
    // start 40 higher, like those already there.
    if (rows->onEdge) rows->MoveControls({0, -m_unfolded});
    if (m_open) rows->ShowControls(m_mode);
    m_added.push_back({from, std::move(rows)});
}

void window::Unfold(int height) {
    // The difference to the old height: going from 30 to 50 gives -20, so the rows move up; back
    // to 0 then gives 50, down again.
    const Point by{0, std::exchange(m_unfolded, height) - height};
    for (auto& added : m_added)
        if (added.rows->onEdge) added.rows->MoveControls(by);
}

void window::Draw(const Canvas& screen) {
    if (m_titleBar) m_titleBar->Update();
    std::erase_if(m_added, [](auto& added) { return added.from.expired(); });
    for (auto* part : Parts()) part->UpdateControls();

    // What is placed relative to the window's corner gets this canvas; buttons and edit boxes get
    // the whole screen.
    auto canvas = screen.Moved(m_area.origin());
    canvas.Picture({}, m_background);
    DrawPictures(canvas);
    DrawContent(canvas);
    if (auto* page = PageAt(m_page)) page->Draw(screen);
    DrawButtonImages(screen);
    DrawEditControls(screen);
    DrawTexts(canvas);
    const auto drawAdded = [&](bool above) {
        for (auto& added : m_added) {
            if (added.rows->onTop != above) continue;
            const auto place = screen.Moved(added.rows->area().origin());
            added.rows->DrawPictures(place);
            added.rows->DrawButtonImages(screen);
            added.rows->DrawEditControls(screen);
            added.rows->DrawTexts(place);
        }
    };
    drawAdded(false);
    DrawOver(canvas);
    drawAdded(true);
    // Comes after all layers, so that what hangs out of one part isn't painted over by another.
    for (auto* part : Parts() | std::views::reverse) part->DrawHanging(screen);
}

void window::DrawHints(const Canvas& screen) {
    for (auto* part : Parts() | std::views::reverse) part->DrawHints(screen);
}

void window::Pages(Point at, std::vector<PageMaker> makers) {
    m_pageAt = at;
    for (auto& make : makers) m_pages.push_back({std::move(make), nullptr});
}

CUIPage* window::PageAt(int number) const {
    return number >= 0 && number < static_cast<int>(m_pages.size()) ? At(m_pages, number).page.get()
                                                                    : nullptr;
}

void window::SetPage(int number) {
    if (number == m_page) return;
    HidePage();
    m_page = std::clamp(number, 0, static_cast<int>(m_pages.size()) - 1);
    ShowPage();
}

// Makes a page the first time and keeps it from then on, so its state survives hiding. Relies on
// m_mode, which Show() therefore sets before it comes here.
void window::ShowPage() {
    auto& entry = At(m_pages, m_page);
    if (!entry.page) entry.page = entry.make();
    entry.page->ShowControls(m_mode);
    entry.page->Show();
}

void window::HidePage() {
    if (auto* page = PageAt(m_page)) {
        page->ShowControls(0);
        page->Hide();
    }
}

UxContextMenu& window::Menu(const std::vector<MenuItem>& items, UxContextMenu::Opens opens) {
    return *m_menus.emplace_back(std::make_unique<UxContextMenu>(*this, items, std::move(opens)));
}

void window::HideMenus() {
    for (auto& menu : m_menus) menu->Hide();
}

bool window::CloseHanging() {
    // Has to be asked before HideMenus() resets it. `open` stands last below, so that lists are
    // closed even when a menu was open.
    bool open = std::ranges::any_of(m_menus, [](auto& menu) { return menu->shown(); });
    HideMenus();
    return std::ranges::any_of(Parts(), [](auto* part) { return part->CloseLists(); }) || open;
}

bool window::OpenMenu(Point at) {
    if (!HitTest(at)) return false;
    // The menu created first wins; those after it aren't asked any more.
    for (auto& menu : m_menus)
        if (menu->WantsToOpen(at)) return menu->ShowAt(at), true;
    return false;
}
