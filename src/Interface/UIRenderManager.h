#pragma once
// All windows, in the order in which they lie on each other.
//
//     ui.windows.AddWindow(std::make_shared<Inventory>(ui));
//     ui.windows.ShowWindow(1, WindowId::Inventory); // in mode 1
//     if (auto shop = ui.windows.Find<Shop>(WindowId::Shop)) ...
//
// Windows may be added, removed and closed at any time, also by what windows do while they are drawn or
// clicked.

#include "Interface/Button.h"
#include "Interface/Pointer.h"
#include "Interface/Tables/Catalogue.h"
#include "Places/PlaceList.h"

#include <map>
#include <memory>
#include <set>
#include <vector>

struct Ui;
class Controls;
class window;

// What close_all_windows leaves open: the numbers are the game's own. (1 once meant panels of another kind.)
enum KeepOpen { KeepInformation = 2, KeepShop = 4, KeepGuildQuestion = 8, KeepLetters = 16 };
struct Question;

class UIRenderManager {
public:
    using WindowRef = std::shared_ptr<window>;

    explicit UIRenderManager(Ui& ui) : m_ui{ui} {}
    ~UIRenderManager();

    // Fills the catalogue's places with windows that say they aren't built yet.
    void CreateWindows();

    // A feature's window. It is made when its pictures are there, takes the catalogue's place, and goes with
    // the hook.
    [[nodiscard]] Hook Provide(int id, std::function<WindowRef()> make);
    template <typename T, typename... More>
    [[nodiscard]] Hook Provide(More&... more) {
        return Provide(T::Id, [this, &more...] { return std::make_shared<T>(m_ui, more...); });
    }

    // To the top of its list, or into the place of the one with its number. Buttons have their names to
    // themselves, so whoever builds a window anew removes the old one first.
    void AddWindow(WindowRef added);
    // Rows that a feature adds to another one's window, for as long as it holds the hook: also to one that is
    // built later, or anew. Their buttons' names begin with the given one.
    [[nodiscard]] Hook AddRows(int id, std::string name, std::function<void(Controls& rows)> fill);
    void RemoveWindow(int id);
    void QueueRemoveWindow(int id);    // with the next frame
    WindowRef GetWindow(int id) const; // nothing when there is none
    std::vector<WindowRef> All() const;
    template <typename T>
    std::shared_ptr<T> Find(int id) const {
        return std::dynamic_pointer_cast<T>(GetWindow(id));
    }

    // Those that are made when they are first needed.
    template <typename T, typename... More>
    std::shared_ptr<T> Demand(const More&... more) {
        if (auto made = Find<T>(T::Id)) return made;
        auto made = std::make_shared<T>(m_ui, more...);
        AddWindow(made);
        return made;
    }

    // The usual way to show a window, or to close it with mode 0. False when a layer or a modal window is in
    // the way. Popups are in nobody's way.
    bool ShowWindow(int mode, int id);
    void Toggle(int id); // in mode 1
    bool IsShown(int id) const;
    bool PrepareWindowLayer(int id, int mode);

    // For windows, which know how they open and close.
    bool OpenWindow(int id);  // and to the top; false when a modal window is in the way
    void RaiseWindow(int id); // only to the top
    void CloseWindow(int id);

    // Asks the player something in one of the dialogs.
    void Ask(int dialog, Question question, int mode = 1);
    // Asks or tells him something: see GameMessageBox.h.
    void ShowMessageBox(int kind, Question question);

    // A panel's windows; each panel takes the place of the one before.
    void close_window_kind(Panel kind);
    bool IsPanelOpen(Panel kind) const;
    // The windows of no panel, because another one needs their room or the player's attention. Trades, the
    // storage and what others ask him stay.
    void close_all_windows(int flags = 0, int except = 0);

    // All windows that the catalogue says are closed by it.
    void Close(ClosedBy cause);
    bool IsAnyOpen(ClosedBy cause) const;

    void CloseAllWindows();
    void CloseAllExceptExempt();
    void CloseTopWindow();
    void CloseOnDemandWindows();               // for good; they are made anew
    int CloseWindowRange(int first, int last); // how many were open

    bool IsPopupActive() const; // only popups get the mouse
    int modalId() const { return m_modalId; }

    void DrawWindows(const Canvas& screen);
    void DrawPopupWindows(const Canvas& screen);
    void DrawHints(const Canvas& screen); // of what lies under the pointer, over everything

    // True when a window took it.
    bool DispatchMouse(const MousePress& press);
    bool DispatchEditClick(Point at);
    // Menus close with every click and turn of the wheel; the right button, when it is released, opens them.
    void UpdateContextMenus(Point at, bool open);
    bool DispatchWheel(int steps, Point at);
    bool DispatchKey(Key key, bool pressed);
    bool HaveMouse() const;             // while any is open, no other button gets it
    ButtonRef ButtonAt(Point at) const; // that a press would go to
    ButtonRef ButtonOf(Key key) const;
    std::vector<ButtonRef> AllButtons() const;
    bool IsOpenAt(Point at) const;   // whether any window lies there
    bool IsCovered(Rect area) const; // by a part of one

    std::set<int> tracked; // what features want to know of each other's windows

private:
    using Windows = std::vector<WindowRef>;
    struct AddedRows {
        int window;
        std::string name;
        std::function<void(Controls& rows)> fill;
    };

    Windows& ListOf(const window& of);
    bool MayUse(const window& wanted) const; // while another one is modal
    // Those open windows that get the mouse, top first. What is held back gets none.
    Windows Active(bool alsoHeld = false) const;
    Windows Under(Point at) const; // and no further than the first one that lies there

    void DrawList(const Windows& list, const Canvas& screen);

    Ui& m_ui;
    std::map<int, std::function<WindowRef()>> m_makers;
    Windows m_main; // bottom first
    Windows m_popup;
    int m_modalId = 0;
    Key m_heldKey = Key::None; // presses a button
    std::vector<int> m_leaving;
    std::vector<std::weak_ptr<const AddedRows>> m_rows;
};

// Three buttons that never stay over a window that was just shown or closed.
void HideSharedButtons(Ui& ui);
