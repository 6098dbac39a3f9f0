#pragma once
// The pages of the hero's own guild: condition, members, merits and history.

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

    std::string m_notice; // the visible notice
    bool m_edits = false;
};

class GuildMainMemberListUI final : public MemberPage {
public:
    static constexpr int Id = WindowId::GuildMainMemberListUI;

    GuildMainMemberListUI(Ui& ui, Guild& guild);

private:
    bool OfferActions(Point at);

    UxContextMenu* m_menu = nullptr;
};

// Two pages with merits, which differ only in a few numbers.
class GuildMainCostListUI final : public GuildPage {
public:
    GuildMainCostListUI(Ui& ui, Guild& guild, MeritKind kind);

private:
    void OnOpen(int mode) override;
    void OnClose() override;
    void DrawContent(const Canvas&) override { m_scroll.SetCount(m_guild.merits(m_kind).count()); }

    const Merit& At(int row) const { return *m_guild.merits(m_kind).Find(row); }
    std::string Marked(int row, std::string text) const; // marks a merit that the guild doesn't have yet

    const MeritKind m_kind;
    ScrollModel m_scroll{.visible = 5};
};

// The details of one merit.
class GuildSubCostDetailUI final : public window {
public:
    static constexpr int Id = WindowId::GuildSubCostDetailUI;

    GuildSubCostDetailUI(Ui& ui, Guild& guild);

    void Choose(int merit) { m_merit = merit; }
    const Merit* merit() const; // null when it no longer exists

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
    void AddDeeds(Chronicle kind, int y, int scrollBar, const std::array<ButtonId, 3>& buttons);

    std::array<ScrollModel, 2> m_scrolls{ScrollModel{.visible = 5}, ScrollModel{.visible = 5}};
};
