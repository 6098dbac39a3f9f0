#pragma once
// The frame that all windows about guilds share. The hero's own guild has five pages with tabs between them.

#include "Guild/Guild.h"
#include "Interface/Window.h"

class GuildPage : public window {
protected:
    // The background, in the pages' set, and where its right button stands.
    GuildPage(Ui& ui, Guild& guild, int id, int group, int picture, Point ok = {216, 417});

    void AddTabs();
    // A button of the lower edge, with its words.
    void LowerButton(const char* name, Point at, int text, ButtonAction action, RowOptions options = {});

    void OnClose() override { m_guild.Leave(id()); }

    Guild& m_guild;
};

// Members in a list, of which one is chosen: by his name, because they come one by one and change places.
class MemberPage : public GuildPage {
protected:
    using GuildPage::GuildPage;

    struct Lines {
        Point at;
        Size row; // what can be chosen; empty: nobody
        int text; // from a line's upper edge to its words
    };
    static constexpr int Step = 23;

    using Column = std::pair<int, std::function<std::string(const GuildMember&)>>; // its middle in the window
    void AddMembers(const Lines& lines, const std::vector<Column>& columns);
    // Of the two windows that look alike: the guild's name above, and a member's grade, name and job.
    void AddTitle();
    std::vector<Column> Names() const;
    void OnOpen(int mode) override;
    void DrawContent(const Canvas& canvas) override;

    virtual int hidden() const { return 0; } // so many of the first aren't listed
    const GuildMember* MemberAt(int row) const;
    const GuildMember* MemberAt(Point at) const;
    bool IsChosen(int row) const;
    void Choose(const GuildMember& member) { m_chosen = member.name; }

    // Of absent members only the name is known.
    std::string GradeOf(const GuildMember& member) const;
    std::string NameOf(const GuildMember& member) const;
    std::string JobOf(const GuildMember& member) const;
    std::string LevelOf(const GuildMember& member, int unknown) const;

    ScrollModel m_scroll{.visible = 12};

private:
    Lines m_lines{};
    std::string m_chosen;
};
