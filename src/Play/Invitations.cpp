/*
 * Decides whether an invitation may interrupt the player, asks it in its dialog and remembers the
 * refusals. Features own their rows and Invitations holds them only weakly, so a reply is no
 * longer sent once its row is dropped. Receive either replies no at once or hands the question to
 * the dialog. A no from there goes into m_refused, where Insists looks when the same text comes
 * again.
 */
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
    // Skips all checks below, the one for an unfinished letter included.
    if (row.whileBusy) return false;
    // The question would close the window with an unfinished letter, and the chat would get the rest of it.
    const auto* box = m_ui.edits.focused();
    const bool writes = box && box->slot() != EditControlTable::Chat && box->IsBeingWritten();
    if (writes && row.closes == Closes::Windows) return true;
    return m_ui.ask.gameOnScreen() != 0 || (!row.whileSelling && isSelling()) || isBusyFor(row.box) ||
           std::ranges::any_of(row.windows, [this](int id) { return m_ui.windows.IsShown(id); }) ||
           m_ui.windows.IsPopupActive();
}

// Whether a player repeats an invitation right after it was refused, to annoy this one.
bool Invitations::Insists(const InvitationRow& row, const std::vector<std::string>& lines) const {
    const auto same = m_refused.find({row.box, lines});
    return same != m_refused.end() && m_ui.clock.GetElapsedMs() <= same->second.until && !row.mayInsist;
}

bool Invitations::Receive(const Invitation& invitation, std::vector<std::string> lines, const Reply& reply) {
    const auto& row = *invitation;
    // The comma sends the reply first and then returns false.
    if ((row.option && m_options.Refuses(*row.option)) || Insists(row, lines)) return reply(false), false;
    const auto inTheWay =
        std::ranges::find_if(row.withdraws, [this](int other) { return m_ui.windows.IsShown(other); });
    // Closed before IsBusy runs, or this very dialog could count as a popup and get the new
    // invitation refused.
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
    // Copies lines here, before the question below moves them away.
    const auto refuse = [this, same = std::pair{row.box, lines}, answer](int longer) {
        constexpr Milliseconds shortest = 1000, longest = 30'000;
        const auto now = m_ui.clock.GetElapsedMs();
        // An entry outlives its time by half a minute, so that a refusal soon afterwards still
        // doubles the old time.
        std::erase_if(m_refused, [now](const auto& old) { return now >= old.second.until + longest; });
        auto& [silent, until] = m_refused[same];
        // A new entry starts at 0, which the clamp raises to 1000. Further noes give 2000, 4000,
        // 8000, 16000 and then 30000 instead of 32000. With longer at 1, an unanswered question
        // renews the same time without doubling it.
        silent = std::clamp(longer * silent, shortest, longest);
        until = now + silent;
        answer(false);
    };
    auto question = Question::YesOrNo(std::move(lines), [=](bool yes) { yes ? answer(true) : refuse(2); });
    question.unanswered = [=] { refuse(1); }; // perhaps the player has only taken a step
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
