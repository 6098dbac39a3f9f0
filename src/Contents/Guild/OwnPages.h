#pragma once
// The pages of the hero's own guild: how it does, who belongs to it, what it gets, and what has happened.

#include "Guild/GuildPage.h"

class GuildMainInfomationUI final : public GuildPage {
public:
    static constexpr int Id = WindowId::GuildMainInfomationUI;

    GuildMainInfomationUI(Ui& ui, Guild& guild);

private:
    void OnOpen(int mode) override;
    void DrawContent(const Canvas& canvas) override;
    void ShowNotice();
    void EditNotice();

    std::string m_notice; // that is shown
    bool m_edits = false;
};

class GuildMainMemberListUI final : public MemberPage {
public:
    static constexpr int Id = WindowId::GuildMainMemberListUI;

    GuildMainMemberListUI(Ui& ui, Guild& guild);

private:
    bool OffersActions(Point at);

    UxContextMenu* m_menu = nullptr;
};

// Two pages of merits, which differ in a few numbers.
class GuildMainCostListUI final : public GuildPage {
public:
    GuildMainCostListUI(Ui& ui, Guild& guild, MeritKind kind);

private:
    void OnOpen(int mode) override;
    void OnClose() override;
    void DrawContent(const Canvas&) override { m_scroll.SetCount(m_guild.merits(m_kind).count()); }

    const Merit& At(int row) const { return *m_guild.merits(m_kind).Find(row); }
    std::string Marked(int row, std::string text) const; // as it is written for a merit that the guild lacks

    const MeritKind m_kind;
    ScrollModel m_scroll{.visible = 5};
};

// One merit in full.
class GuildSubCostDetailUI final : public window {
public:
    static constexpr int Id = WindowId::GuildSubCostDetailUI;

    GuildSubCostDetailUI(Ui& ui, Guild& guild);

    void Choose(int merit) { m_merit = merit; }
    const Merit* merit() const; // null when it is gone

private:
    void DrawContent(const Canvas& canvas) override;
    void DrawOver(const Canvas& canvas) override;

    Guild& m_guild;
    int m_merit = 0;
};

class GuildMainChronicleUI final : public GuildPage {
public:
    static constexpr int Id = WindowId::GuildMainChronicleUI;

    GuildMainChronicleUI(Ui& ui, Guild& guild);

private:
    void OnOpen(int mode) override;
    void DrawContent(const Canvas& canvas) override;
    void AddDeeds(Chronicle kind, int y, const std::array<ButtonId, 3>& buttons);

    std::array<ScrollModel, 2> m_scrolls{ScrollModel{.visible = 5}, ScrollModel{.visible = 5}};
};
