#pragma once
// The frame of all windows about guilds. Those of the hero's own guild have tabs for its five pages.

#include "Guild/Guild.h"
#include "Interface/Window.h"

class GuildPage : public window {
protected:
    // `group` and `picture` name the background in the pages' set; `ok` is the right button's position.
    GuildPage(Ui& ui, Guild& guild, int id, int group, int picture, Point ok = {216, 417});

    void AddTabs();
    // A button at the lower edge, with its text.
    void LowerButton(const char* name, Point at, int text, ButtonAction action, RowOptions options = {});

    void OnClose() override { m_guild.Leave(id()); }

    Guild& m_guild;
};

// A list of members. The chosen one is remembered by name, since members arrive one by one and change their
// rows.
class MemberPage : public GuildPage {
protected:
    using GuildPage::GuildPage;

    struct Lines {
        Point at;
        Size row; // the clickable area of a row; empty: nobody can be chosen
        int text; // from the upper edge of a row to its text
    };
    static constexpr int Step = 23;

    // The centre of the column, and its text.
    using Column = std::pair<int, std::function<std::string(const GuildMember&)>>;
    void AddMembers(const Lines& lines, const std::vector<Column>& columns);
    // For the two windows that look alike: the guild's name, and the columns for grade, name and job.
    void AddTitle();
    std::vector<Column> Names() const;
    void OnOpen(int mode) override;
    void DrawContent(const Canvas& canvas) override;

    virtual int hidden() const { return 0; } // how many of the first members are hidden
    const GuildMember* MemberAt(int row) const;
    const GuildMember* MemberAt(Point at) const;
    bool IsChosen(int row) const;
    void Choose(const GuildMember& member) { m_chosen = member.name; }

    // Absent members are grey, and only their names are known.
    static std::string ColourOf(const GuildMember& member) {
        return member.grade == GuildGrade::Absent ? "$2" : "";
    }
    std::string GradeOf(const GuildMember& member) const;
    std::string NameOf(const GuildMember& member) const;
    std::string JobOf(const GuildMember& member) const;
    std::string LevelOf(const GuildMember& member, TextId unknown) const;

    ScrollModel m_scroll{.visible = 12};

private:
    Lines m_lines{};
    std::string m_chosen;
};
