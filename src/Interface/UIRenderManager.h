#pragma once
// All windows, from the lowest to the one on top.
//
//     ui.windows.AddWindow(std::make_shared<Inventory>(ui));
//     ui.windows.ShowWindow(1, WindowId::Inventory); // opens it in mode 1
//     if (auto shop = ui.windows.Find<Shop>(WindowId::Shop)) ...
//
// Windows can be added, removed and closed at any time, even while they are drawn or
// clicked.

#include "Interface/Button.h"
#include "Interface/Pointer.h"
#include "Interface/Tables/Catalogue.h"
#include "Places/PlaceList.h"

#include <map>
#include <memory>
#include <vector>

struct Ui;
class Controls;
class window;

// Flags for close_all_windows; the values are the game's own. (1 once meant panels of another kind.)
enum KeepOpen { KeepInformation = 2, KeepShop = 4, KeepGuildQuestion = 8, KeepLetters = 16 };
struct Question;

class UIRenderManager {
public:
    using WindowRef = std::shared_ptr<window>;

    explicit UIRenderManager(Ui& ui) : m_ui{ui} {}
    ~UIRenderManager();

    // Creates the windows that features provide: first those of the catalogue in its order, then all others.
    void CreateWindows();

    // Provides a feature's window. It is created when its pictures are loaded, and removed with the
    // hook.
    [[nodiscard]] Hook Provide(int id, std::function<WindowRef()> make);
    template <typename T, typename... More>
    [[nodiscard]] Hook Provide(More&... more) {
        return Provide(T::Id, [this, &more...] { return std::make_shared<T>(m_ui, more...); });
    }

    // Puts a window on top, or replaces the one with the same number. Names of buttons must be unique, so
    // remove an old window before you create it anew.
    void AddWindow(WindowRef added);
    // Adds rows to another feature's window, as long as the hook is kept, even when that window is created
    // later or anew. `name` is the first part of the names of their buttons. With the window's own name,
    // Button() of the window finds them, too.
    [[nodiscard]] Hook AddRows(int id, std::string name, std::function<void(Controls& rows)> fill);
    void RemoveWindow(int id);
    void QueueRemoveWindow(int id);    // in the next frame
    WindowRef GetWindow(int id) const; // null when there is none
    std::vector<WindowRef> All() const;
    template <typename T>
    std::shared_ptr<T> Find(int id) const {
        return std::dynamic_pointer_cast<T>(GetWindow(id));
    }

    // Creates a window when it is first needed.
    template <typename T, typename... More>
    std::shared_ptr<T> Demand(const More&... more) {
        if (auto made = Find<T>(T::Id)) return made;
        auto made = std::make_shared<T>(m_ui, more...);
        AddWindow(made);
        return made;
    }

    // The normal way to open a window, or to close it with mode 0. False when there is nothing to close, or when a modal
    // window or one in a lower layer keeps this one from opening. No modal window stops a popup.
    bool ShowWindow(int mode, int id);
    void Toggle(int id); // opens in mode 1
    bool IsShown(int id) const;
    bool PrepareWindowLayer(int id, int mode);

    // For use by the windows themselves.
    bool OpenWindow(int id);  // opens it on top; false when a modal window prevents it
    void RaiseWindow(int id); // moves it to the top without opening it
    void CloseWindow(int id);

    // Asks the player a question in one of the dialogs.
    void Ask(int dialog, Question question, int mode = 1);
    // Shows a message or a question: see GameMessageBox.h.
    void ShowMessageBox(int kind, Question question);

    // Closes the windows of a panel. Only one panel is open at a time.
    void close_window_kind(Panel kind);
    bool IsPanelOpen(Panel kind) const;
    bool IsRightSideTaken() const; // by a panel, or by a window that fills the screen
    // Closes the windows that belong to no panel, when a new one needs their room or the player's attention.
    // Trades, the storage and questions of other players stay open.
    void close_all_windows(int flags = 0, int except = 0);

    // Closes all windows that have this cause in the catalogue.
    void Close(ClosedBy cause);
    bool IsAnyOpen(ClosedBy cause) const;

    void CloseAllWindows(); // even those that close_all_windows() leaves open: the hero leaves the world
    // Nothing in the game uses the next three.
    void CloseAllExceptExempt();
    void CloseTopWindow();
    void CloseOnDemandWindows(); // deletes them; they are created again when needed

    int CloseAllOf(int first, int last);       // closes a feature's windows; returns how many were open
    int CloseWindowRange(int first, int last); // the same, but while a popup is open, only popups

    bool IsPopupActive() const;     // while one is open, only popups get the mouse
    bool AsksIn(int editBox) const; // whether the box belongs to an open popup

    void DrawWindows(const Canvas& screen);
    void DrawPopupWindows(const Canvas& screen);
    void DrawHints(const Canvas& screen); // hover texts for what is under the pointer, over everything

    // True when a window has handled it.
    bool DispatchMouse(const MousePress& press);
    bool DispatchEditClick(Point at);
    // Every click and every turn of the wheel closes open menus. Releasing the right button opens one.
    void UpdateContextMenus(Point at, bool open);
    bool DispatchWheel(int steps, Point at);
    bool DispatchKey(Key key, bool pressed);
    bool IsAnyOpen() const;             // whether any window is open that gets the mouse
    WindowRef At(Point at) const;       // the window that a click here would hit; null when there is none
    ButtonRef ButtonAt(Point at) const; // the button that a click here would press
    ButtonRef ButtonOf(Key key) const;
    std::vector<ButtonRef> AllButtons() const;
    bool IsOpenAt(Point at) const;   // whether a window is here
    bool IsCovered(Rect area) const; // whether a window covers a part of the area

private:
    using Windows = std::vector<WindowRef>;
    struct AddedRows {
        int window;
        std::string name;
        std::function<void(Controls& rows)> fill;
    };

    Windows& ListOf(const window& of);
    bool MayUse(const window& wanted) const; // false while another window is modal
    bool MayOpen(const window& wanted) const;
    // The open windows that get the mouse, the top one first. Disabled windows don't.
    Windows Active(bool alsoHeld = false) const;
    Windows Under(Point at) const; // ends with the first window that contains the point

    void DrawList(const Windows& list, const Canvas& screen);

    Ui& m_ui;
    std::map<int, std::function<WindowRef()>> m_makers;
    Windows m_main; // the lowest first
    Windows m_popup;
    int m_modalId = 0;
    Key m_heldKey = Key::None; // the key that is pressing a button
    std::vector<int> m_leaving;
    std::vector<std::weak_ptr<const AddedRows>> m_rows;
};

// Hides three buttons that must not stay visible over a window that has just opened or closed. No window has them
// at present.
void HideSharedButtons(Ui& ui);
