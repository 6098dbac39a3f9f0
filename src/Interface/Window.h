#pragma once
// A window: a description, its tables of controls (see Controls.h), and what makes it special.
//
//     GuildCheckUI::GuildCheckUI(Ui& ui)
//         : window{ui, {.id = WindowId::GuildCheckUI, .background = {"CommonUIBack", 0, 1}}} {
//         Buttons({{"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}}});
//         Texts({{[this] { return m_name; }, {114, 20}, Align::Centre}});
//     }
//     void GuildCheckUI::OnOpen(int) { m_name = ...; }
//
// The catalogue knows the list, the layer and the panel that belong to an id.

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
    std::optional<std::string> name = {};   // in front of its buttons' names; else the catalogue's
    std::vector<ImageFileName> images = {}; // read when nobody has read them before
    PictureId background = {};              // the window is as large as it, unless it says otherwise
    Position at = {0, 0};                   // on the screen
    Size size = {};
    TitleBarData titleBar = {};
    WindowList list = WindowList::Main; // of those that aren't in the catalogue
};

class window : public Controls {
public:
    static constexpr Size Screen{800, 600};
    static constexpr int Floor = 460; // where the main bar begins

    window(Ui& ui, const WindowData& data);
    ~window() override;

    int id() const { return m_id; }
    int owner() const { return m_rules.owner; }
    WindowList list() const { return m_list; }
    const WindowRules& rules() const { return m_rules; }
    int mode() const { return m_mode; }
    bool IsOpenFlag() const { return m_open; }
    virtual bool IsOpen() const { return m_mode != 0; }
    std::uint32_t message = 0; // which of its messages the server wants to be read; 0: none

    // Opens the window in one of its modes, or closes it with 0. Others call UIRenderManager::ShowWindow,
    // which knows whether it may.
    virtual void Show(int mode);
    // The same as the close button does.
    void Hide();
    // When all windows are closed. Some have more to end than themselves.
    virtual void Dismiss() { Show(0); }

    virtual void Draw(const Canvas& screen);
    void DrawHints(const Canvas& screen);
    virtual bool OnMouse(const MousePress& press);
    virtual bool OnWheel(int steps, Point at);
    bool OnEditClick(Point at);
    bool HasEditBox(int slot) const; // or one of its pages, or what others have added

    // With those of its pages and what others have added.
    std::vector<ButtonRef> AllButtons() const;
    ButtonRef ButtonAt(Point at);
    virtual ButtonRef ButtonOf(Key key);

    int page() const { return m_page; }
    Rect pageArea() const { return m_area + m_pageAt; }
    void SetPos(Point to); // with everything in it
    void SetSize(Size size);
    bool HitTest(Point at) const; // inside of its edges
    bool HitTestOpen(Point at) const;
    // Whether it hides from the mouse what lies under it.
    virtual bool Covers(Point at) const { return HitTestOpen(at); }

protected:
    // What makes a window special. Both are called when its controls are as they shall be.
    virtual void OnOpen(int) {}
    virtual void OnClose() {}
    virtual void DrawContent(const Canvas&) {} // below the controls
    virtual void DrawOver(const Canvas&) {}    // above everything

    void SetBackground(const PictureId& picture);
    void Unfold(int height); // above itself: what others have put on its edge goes up
    // Sets the window's flag and its place among the others, and nothing else. False when it may not open
    // now.
    bool SetOpen(bool open);

    using PageMaker = std::function<std::unique_ptr<CUIPage>()>;
    void Pages(Point at, std::vector<PageMaker> makers); // the first one is shown when the window opens
    void SetPage(int number);                            // the nearest that there is
    CUIPage* PageAt(int number) const;                   // null until it is first shown

    UxContextMenu& Menu(const std::vector<MenuItem>& items, UxContextMenu::Opens opens);

    CAttachTitleBar* titleBar() const { return m_titleBar.get(); }

private:
    friend class UIRenderManager; // which opens and closes it
    friend class CAttachTitleBar; // which it follows

    void AddRows(const Hook& from, const std::string& name, const std::function<void(Controls&)>& fill);
    std::vector<Controls*> Parts(); // what others have added, itself, its page: top first

    void MoveTo(Point to);
    void ShowPage();
    void HidePage();
    void HideMenus();
    bool CloseHanging();     // lists and menus; true when there was one
    bool OpenMenu(Point at); // the first that wants to

    int m_id;
    WindowList m_list;
    WindowRules m_rules;
    bool m_open = false;
    int m_mode = 0;
    Hook m_allClicks;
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
