#pragma once
// A window: a description, its tables of controls (see Controls.h), and the code that only this window needs.
//
//     SongBook::SongBook(Ui& ui)
//         : window{ui, {.id = WindowId::SongBook, .background = {"CommonUIBack", 0, 1}}} {
//         Buttons({{"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}}});
//         Texts({{[this] { return m_name; }, {114, 20}, Align::Centre}});
//     }
//     void SongBook::OnOpen(int) { m_name = ...; }
//
// The catalogue knows list, layer and panel of a window. One that isn't in it has no such rules.

#include "Data/ImageBox.h"
#include "Interface/Pages.h"
#include "Interface/Pointer.h"
#include "Interface/Tables/Catalogue.h"
#include "Interface/TitleBar.h"
#include "Interface/UxContextMenu.h"
#include "Places/PlaceList.h"

struct ImageFileName {
    std::string key;
    std::string file;
    ImageFile kind = ImageFile::Grouped;
};

struct WindowData {
    int id = 0;
    std::optional<std::string> name = {};   // first part of its buttons' names; by default from the catalogue
    std::vector<ImageFileName> images = {}; // sets of pictures to load, if they aren't loaded yet
    PictureId background = {};              // also decides the window's size, unless one is given
    Position at = {0, 0};                   // on the screen
    Size size = {};
    TitleBarData titleBar = {};
    WindowList list = WindowList::Main; // only for windows that aren't in the catalogue
};

class window : public Controls {
public:
    static constexpr Size Screen{800, 600};
    static constexpr int Floor = 460; // top of the main bar

    window(Ui& ui, const WindowData& data);
    ~window() override;

    int id() const { return m_id; }
    int owner() const { return m_rules.owner; }
    WindowList list() const { return m_list; }
    const WindowRules& rules() const { return m_rules; }
    int mode() const { return m_mode; }
    bool IsOpenFlag() const { return m_open; }
    virtual bool IsOpen() const { return m_mode != 0; }
    std::uint32_t message = 0; // number of a message that the server wants confirmed; 0: none

    // Opens the window in a mode, or closes it with 0. Other code uses UIRenderManager::ShowWindow, which
    // checks whether that is allowed.
    virtual void Show(int mode);
    // Does the same as the close button.
    void Hide();
    // Called when all windows are closed. Some windows end more than themselves.
    virtual void Dismiss() { Show(0); }

    virtual void Draw(const Canvas& screen);
    void DrawHints(const Canvas& screen);
    virtual bool OnMouse(const MousePress& press);
    virtual bool OnWheel(int steps, Point at);
    bool OnEditClick(Point at);
    bool HasEditBox(int slot) const; // also searches its pages and the rows that others have added

    // With those of its pages and of the rows that others have added.
    std::vector<ButtonRef> AllButtons() const;
    ButtonRef ButtonAt(Point at);
    virtual ButtonRef ButtonOf(Key key);

    int page() const { return m_page; }
    Rect pageArea() const { return m_area + m_pageAt; }
    void SetPos(Point to); // moves the window with everything in it
    void SetSize(Size size);
    bool HitTest(Point at) const; // whether the point is within its edges
    bool HitTestOpen(Point at) const;
    // Whether the window keeps the mouse from what is below it at this point.
    virtual bool Covers(Point at) const { return HitTestOpen(at); }

protected:
    // For the code that only this window needs. When OnOpen is called, all controls are already set.
    virtual void OnOpen(int) {}
    virtual void OnClose() {}
    virtual void DrawContent(const Canvas&) {} // drawn below the controls
    virtual void DrawOver(const Canvas&) {}    // drawn over everything else

    void SetBackground(const PictureId& picture);
    void Unfold(int height); // makes room above the window; rows that others have added at its edge move up
    // Only sets whether the window is open, and moves it to the top. False when it can't be opened
    // now.
    bool SetOpen(bool open);

    using PageMaker = std::function<std::unique_ptr<CUIPage>()>;
    void Pages(Point at, std::vector<PageMaker> makers); // opening the window shows the first page
    void SetPage(int number);                            // limited to the existing pages
    CUIPage* PageAt(int number) const;                   // null until it has been shown

    UxContextMenu& Menu(const std::vector<MenuItem>& items, UxContextMenu::Opens opens);

    CAttachTitleBar* titleBar() const { return m_titleBar.get(); }

private:
    friend class UIRenderManager; // opens and closes windows
    friend class CAttachTitleBar; // moves the window

    void AddRows(const Hook& from, const std::string& name, const std::function<void(Controls&)>& fill);
    std::vector<Controls*> Parts(); // rows added by others, the window, its page: top first

    void MoveTo(Point to);
    void ShowPage();
    void HidePage();
    void HideMenus();
    bool CloseHanging();     // closes lists and menus; true when one was open
    bool OpenMenu(Point at); // opens the first menu that allows it

    int m_id;
    WindowList m_list;
    WindowRules m_rules;
    bool m_open = false;
    int m_mode = 0;
    Hook m_allClicks;
    Hook m_asks; // for a popup: what it asks is known to the rules for presses
    ImgRecord m_background;
    std::unique_ptr<CAttachTitleBar> m_titleBar;

    struct Page {
        PageMaker make;
        std::unique_ptr<CUIPage> page;
    };
    std::vector<Page> m_pages;
    struct Added {
        std::weak_ptr<const void> from;
        std::unique_ptr<Controls> rows;
    };
    std::vector<Added> m_added;
    int m_unfolded = 0;
    Point m_pageAt;
    int m_page = -1;
    std::vector<std::unique_ptr<UxContextMenu>> m_menus;
};
