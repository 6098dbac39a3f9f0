#pragma once
// Windows with all guilds, with the members of another guild, and for calling members to the hero.

#include "Guild/GuildPage.h"

#include <set>

class GuildMainOtherGuildListUI final : public GuildPage {
public:
    static constexpr int Id = WindowId::GuildMainOtherGuildListUI;

    GuildMainOtherGuildListUI(Ui& ui, Guild& guild);

private:
    void OnOpen(int mode) override;
    void OnClose() override;
    void DrawContent(const Canvas&) override { m_scroll.SetCount(static_cast<int>(m_guild.guilds().size())); }
    const GuildEntry& At(int row) const; // an empty entry when the row no longer exists
    // At first the first guild counts as chosen.
    const GuildEntry& chosen() const { return m_chosen.name.empty() ? At(0) : m_chosen; }

    ScrollModel m_scroll{.visible = 12};
    GuildEntry m_chosen; // not its row, since the list can change
};

class GuildMainOtherMemberListUI final : public MemberPage {
public:
    static constexpr int Id = WindowId::GuildMainOtherMemberListUI;

    GuildMainOtherMemberListUI(Ui& ui, Guild& guild);
};

// The leader isn't listed, and absent members can't be called.
class GuildMainSummonMemberListUI final : public MemberPage {
public:
    static constexpr int Id = WindowId::GuildMainSummonMemberListUI;

    GuildMainSummonMemberListUI(Ui& ui, Guild& guild);

private:
    void OnOpen(int mode) override;
    void DrawContent(const Canvas& canvas) override;
    int hidden() const override;
    const GuildMember* InLine(int line) const; // null when the member can't be called
    bool IsMarked(int line) const;
    bool AllMarked() const;
    void Mark(int line, bool comes);
    void Summon();

    std::set<std::string> m_marked; // names, since the list can change
};
