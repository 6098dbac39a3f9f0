/*
 * Both windows keep only a reference to Recruiting, which must outlive them, and count its rows at
 * each draw. Entries that come or go while a window is open therefore need no notification.
 */
#pragma once
// Windows for recruiting: the guild's text with its applicants, and the guilds that look for members.

#include "Guild/Recruiting.h"
#include "Interface/Window.h"

class GuildRecruit final : public window {
public:
    static constexpr int Id = WindowId::GuildRecruit;
    // Starts at 1, since ShowWindow hides a window with mode 0.
    enum Mode { Notice = 1, Applicants };

    GuildRecruit(Ui& ui, Recruiting& recruiting);

private:
    void OnOpen(int mode) override;
    void DrawContent(const Canvas&) override {
        m_scroll.SetCount(static_cast<int>(m_recruiting.applicants().size()));
    }

    Recruiting& m_recruiting;
    ScrollModel m_scroll{.visible = 7};
};

class GuildApply final : public window {
public:
    static constexpr int Id = WindowId::GuildApply;

    GuildApply(Ui& ui, Recruiting& recruiting);

private:
    void DrawContent(const Canvas&) override {
        m_scroll.SetCount(static_cast<int>(m_recruiting.offers().size()));
    }

    Recruiting& m_recruiting;
    ScrollModel m_scroll{.visible = 2};
};
