#pragma once
// All guilds, who belongs to one of them, and whom the hero calls to his side.

#include "Guild/GuildPage.h"

#include <set>

class GuildMainOtherGuildListUI final : public GuildPage {
public:
    static constexpr int Id = WindowId::GuildMainOtherGuildListUI;

    GuildMainOtherGuildListUI(Ui& ui, Guild& guild);

private:
    void OnOpen(int mode) override;
    void DrawContent(const Canvas&) override { m_scroll.SetCount(static_cast<int>(m_guild.guilds().size())); }
    const GuildEntry& At(int row) const; // an empty one for a row that is gone

    ScrollModel m_scroll{.visible = 12};
    int m_chosen = 0;
};

class GuildMainOtherMemberListUI final : public MemberPage {
public:
    static constexpr int Id = WindowId::GuildMainOtherMemberListUI;

    GuildMainOtherMemberListUI(Ui& ui, Guild& guild);
};

// The chief isn't listed, and whoever is absent can't come.
class GuildMainSummonMemberListUI final : public MemberPage {
public:
    static constexpr int Id = WindowId::GuildMainSummonMemberListUI;

    GuildMainSummonMemberListUI(Ui& ui, Guild& guild);

private:
    void OnOpen(int mode) override;
    void DrawContent(const Canvas& canvas) override;
    int hidden() const override;
    const GuildMember* InLine(int line) const; // who can be called; null for a line without a box
    bool IsMarked(int line) const;
    bool AllMarked() const;
    void Mark(int line, bool comes);
    void Summon();

    std::set<std::string> m_marked; // their names: the list moves
};
