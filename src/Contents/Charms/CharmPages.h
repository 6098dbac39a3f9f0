/*
 * Declares four windows that show charms and avatars, and the owner of the state behind them.
 * CharmWindows holds one Charms and one Avatars and bundles references to them in CharmTools, from
 * which the windows are constructed. Opening a page requests, resets or copies state, and drawing
 * reads the state again, so answers that arrive while a window is open still appear.
 */
#pragma once
// Three pages in the same place: the active charms, the charm that the player is configuring, and the
// avatars.

#include "Charms/Avatars.h"
#include "Charms/Charms.h"
#include "Interface/Window.h"

// Holds references only, so the objects behind them have to outlive whatever keeps using them.
struct CharmTools {
    const GameTools& game;
    Charms& charms;
    Avatars& avatars;
};

class CharmPage : public window {
protected:
    CharmPage(Ui& ui, const CharmTools& tools, int id);
    Point LabelAt(int left) const;

    const GameTools& m_game;
    Charms& m_charms;
    Avatars& m_avatars;
};

class CharmsEffectStateInfoUI final : public CharmPage {
public:
    static constexpr int Id = WindowId::CharmsEffectStateInfoUI;

    CharmsEffectStateInfoUI(Ui& ui, const CharmTools& tools);

private:
    std::vector<const Charm*> Working() const;
    void OnOpen(int) override { m_charms.Ask(); }
    // The row count is set at each drawing, not at opening, because the answers to Ask() come in
    // later and a charm can stop working while the page is open.
    void DrawContent(const Canvas&) override { m_rows.SetCount(static_cast<int>(Working().size())); }

    ScrollModel m_rows{.visible = 7};
};

class CharmsEffectManagementUI final : public CharmPage {
public:
    static constexpr int Id = WindowId::CharmsEffectManagementUI;

    CharmsEffectManagementUI(Ui& ui, const CharmTools& tools);

private:
    void AddTexts();
    void AddNumbers();
    // The member pointer selects which number of the wish is changed, so strength and hours can
    // share one function.
    void Change(int CharmWish::*value, int by, int least, int most);
    void OnOpen(int) override { m_charms.Begin(); }
    void DrawContent(const Canvas& canvas) override;
};

class cAvatarManagementUI final : public CharmPage {
public:
    static constexpr int Id = WindowId::cAvatarManagementUI;

    cAvatarManagementUI(Ui& ui, const CharmTools& tools);

private:
    void AddTexts();
    std::string GiftText(int number) const;
    std::string ChosenText() const;
    void OnOpen(int) override;
    void OnClose() override;
    void DrawContent(const Canvas&) override { m_rows.SetCount(static_cast<int>(m_avatars.gifts().size())); }

    ScrollModel m_rows{.visible = 8};
};

// The details of one avatar, and the list of all.
class cAvatarDetailUI final : public window {
public:
    static constexpr int Id = WindowId::cAvatarDetailUI;

    cAvatarDetailUI(Ui& ui, const CharmTools& tools);

private:
    const Avatar* shown() const;
    std::string NameAndPrice(const Avatar& avatar) const;
    // Copied once at opening, so a later change of m_avatars.chosen alone does not switch the
    // avatar shown here.
    void OnOpen(int) override { m_shown = m_avatars.chosen; }
    void DrawContent(const Canvas& canvas) override;

    const GameTools& m_game;
    Avatars& m_avatars;
    ScrollModel m_rows{.visible = 7};
    int m_shown = 0;
};

// Creates all these windows, and the button that opens them.
class CharmWindows {
public:
    explicit CharmWindows(const GameTools& game);

private:
    const GameTools& m_game;
    // Members are initialised in the order of declaration: m_game has to come before m_charms and
    // m_avatars, which are built from it.
    Charms m_charms{m_game};
    Avatars m_avatars{m_game};
    CharmTools m_tools{m_game, m_charms, m_avatars};
    std::vector<Hook> m_hooks;
};
