/*
 * Opening asks the server for the members, and drawing fits the scroll range to those received.
 */
#pragma once
// The party's window: members, abilities, and leaving the party.

#include "Interface/Window.h"
#include "Party/Party.h"

class PartySystem final : public window {
public:
    static constexpr int Id = WindowId::PartySystem;

    PartySystem(Ui& ui, Party& party);

private:
    void OnOpen(int) override { m_party.Refresh(); }
    void DrawContent(const Canvas&) override {
        // Counted anew on each draw, because members arrive one by one.
        m_scroll.SetCount(static_cast<int>(m_party.members().size()));
    }

    Party& m_party;
    ScrollModel m_scroll{.visible = 8};
};
