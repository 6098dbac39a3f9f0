#include "Play/Invitations.h"

Invitations::Invitations(Ui& ui, Places& places, const ServerOptions& options)
    : m_ui{ui}, m_options{options}, m_transients{places.transients} {
    m_hooks = {
        places.reset.Add(ResetPlace::Invitations, [this] { cancel_pending_requests(); }),
        places.exitMenu.Add(ExitMenuPlace::Menu, // invitations can't be answered while this menu is open
                            [this](int) {
                                cancel_pending_requests();
                                return false;
                            }),
    };
}

Invitation Invitations::Add(InvitationRow row) {
    auto added = std::make_shared<const InvitationRow>(std::move(row));
    std::erase_if(m_rows, [](auto& old) { return old.expired(); });
    m_rows.push_back(added);
    return added;
}

bool Invitations::IsBusy(const InvitationRow& row) const {
    if (row.whileBusy) return false;
    return m_ui.ask.gameOnScreen() != 0 || (!row.whileSelling && isSelling()) || isBusyFor(row.box) ||
           std::ranges::any_of(row.windows, [this](int id) { return m_ui.windows.IsShown(id); }) ||
           m_ui.windows.IsPopupActive();
}

// Whether a player repeats an invitation right after it was refused, to annoy this one.
bool Invitations::Insists(const InvitationRow& row, const std::vector<std::string>& lines) {
    const auto now = m_ui.clock.GetElapsedMs();
    std::erase_if(m_refused, [now](const Refused& old) { return now > old.until; });
    const auto same = std::ranges::find_if(
        m_refused, [&](const Refused& old) { return old.box == row.box && old.lines == lines; });
    return same != m_refused.end() && !row.mayInsist;
}

bool Invitations::Receive(const Invitation& invitation, std::vector<std::string> lines, const Reply& reply) {
    constexpr Milliseconds pause = 3000;
    const auto& row = *invitation;
    if ((row.option && m_options.Refuses(*row.option)) || Insists(row, lines)) return reply(false), false;
    const auto inTheWay =
        std::ranges::find_if(row.withdraws, [this](int other) { return m_ui.windows.IsShown(other); });
    if (inTheWay != row.withdraws.end()) m_ui.windows.ShowWindow(0, *inTheWay);
    const auto box = m_ui.windows.Find<Dialog>(row.box);
    if (!box || m_ui.held.Holds(*box) || IsBusy(row)) return reply(false), false;
    if (row.closes != Closes::Nothing) OnReceived();
    if (row.closes == Closes::Windows) {
        m_ui.windows.close_all_windows();
        stopSelling();
    }
    m_transients.Run(TransientPlace::CharacterMenu); // it would lie over the question
    const auto answer = [reply, kept = std::weak_ptr{invitation}](bool yes) {
        if (!kept.expired()) reply(yes);
    };
    const auto refuse = [this, number = row.box, lines, answer](Milliseconds silent) {
        m_refused.push_back({number, lines, m_ui.clock.GetElapsedMs() + silent});
        answer(false);
    };
    auto question =
        Question::YesOrNo(std::move(lines), [=](bool yes) { yes ? answer(true) : refuse(pause); });
    // A shorter pause: perhaps the player has only taken a step.
    question.unanswered = [=] { refuse(pause / 3); };
    question.surprises = true;
    question.closeAfter = row.closeAfter;
    box->Ask(std::move(question));
    return true;
}

void Invitations::cancel_pending_requests() {
    const auto rows = m_rows; // a copy, as an answer may add rows
    for (const auto& any : rows)
        if (const auto row = any.lock()) m_ui.windows.ShowWindow(0, row->box);
    OnCancelled();
}
