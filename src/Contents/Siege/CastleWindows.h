#pragma once
// Windows about castles: applying for a siege, the owners, the castles' development, and the guilds that have
// applied.

#include "Interface/Window.h"
#include "Siege/Siege.h"

// The hero's guild applies for a siege here, or withdraws.
class BangpaSiege final : public window {
public:
    static constexpr int Id = WindowId::BangpaSiege;

    BangpaSiege(Ui& ui, Siege& siege);

private:
    void OnOpen(int) override;
    void DrawContent(const Canvas& canvas) override;
    void AddCastles(int headings, int y, int step, const std::vector<int>& castles);
    void Send(bool comes);

    Siege& m_siege;
    std::array<bool, Castles::Count> m_ticked{};
    int m_row = 0; // the row that was ticked last
};

// Lists the owner of each castle.
class BangpaSiegeListView final : public window {
public:
    static constexpr int Id = WindowId::BangpaSiegeListView;

    BangpaSiegeListView(Ui& ui, Siege& siege);

private:
    void OnOpen(int) override;
    void DrawContent(const Canvas& canvas) override;

    Siege& m_siege;
    int m_row = -1;
};

// The development of the guild's own castle.
class BangpaCastleDev final : public window {
public:
    static constexpr int Id = WindowId::BangpaCastleDev;

    BangpaCastleDev(Ui& ui, Siege& siege);

private:
    void OnOpen(int) override;
    void DrawContent(const Canvas& canvas) override;

    Siege& m_siege;
    int m_row = 0;
};

// The guilds that fight for a castle.
class BangpaSiegeView final : public window {
public:
    static constexpr int Id = WindowId::BangpaSiegeView;

    BangpaSiegeView(Ui& ui, Siege& siege);

private:
    void OnOpen(int) override;
    void DrawContent(const Canvas&) override { m_scroll.SetCount(static_cast<int>(m_siege.guilds().size())); }

    Siege& m_siege;
    ScrollModel m_scroll{.visible = 7};
};

// Information about a castle without a siege.
class OldCastleInfo final : public window {
public:
    static constexpr int Id = WindowId::GuildInfo;

    OldCastleInfo(Ui& ui, Siege& siege);
};
