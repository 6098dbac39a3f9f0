#pragma once
// Invitations from other players. A feature adds a row that says when the player can be asked, and then
// passes on each invitation:
//
//     m_invitation = game.invitations.Add({.box = WindowId::PartyAgree, .option = RequestKind::Groups});
//     game.invitations.Receive(m_invitation, {"Li Wei", "wants you in his party"}, [this](bool yes) { Answer(yes); });
//
// Every invitation is answered. The answer is no when the player is busy, leaves, or is interrupted by
// something else. After a no the same invitation is refused unseen for a second. Each further no of the player doubles
// that time, up to half a minute, so that nobody can keep him busy with questions.
//
// Questions that a feature asks on its own aren't invitations: use UIRenderManager::Ask for them.

#include "Interface/Dialogs/AgreeDialog.h"
#include "Interface/Ui.h"
#include "Places/Answer.h"
#include "Places/Places.h"
#include "Play/ServerOptions.h"

#include <map>

// A question makes room for itself: the hero's conversations and the help close, or all windows and the player's own
// stall as well.
enum class Closes { Nothing, Talks, Windows };

struct InvitationRow {
    int box;                                // the dialog, which the feature provides with ProvideDialog
    std::optional<RequestKind> option = {}; // the player's option to refuse all of this kind
    std::vector<int> withdraws = {};        // other dialogs: if one of them is open, it is closed with a no
    std::vector<int> windows = {};          // windows that refuse the invitation while they are open
    bool whileSelling = false;              // also allowed while the player sells things on the market
    bool whileBusy = false;                 // always allowed, even while the player is busy
    Closes closes = Closes::Talks;
    bool mayInsist = false;      // may be repeated: the player causes it, or its text names nobody
    Milliseconds closeAfter = 0; // closes with a no after this time; 0: never
};

// A feature's row. When the feature drops it, open answers are ignored.
using Invitation = std::shared_ptr<const InvitationRow>;

class Invitations {
public:
    using Reply = std::function<void(bool yes)>;

    Invitations(Ui& ui, Places& places, const ServerOptions& options);
    Invitations(const Invitations&) = delete;

    [[nodiscard]] Invitation Add(InvitationRow row);
    // False when it was refused without asking the player.
    bool Receive(const Invitation& invitation, std::vector<std::string> lines, const Reply& reply);
    // Refuses all open invitations, withdraws the hero's own, and closes some other questions.
    void cancel_pending_requests();

    Answer<bool(int box)> isBusyFor; // lets a feature refuse invitations, identified by their dialogs
    Answer<bool()> isSelling;        // the player sells things on the market and isn't disturbed
    Event<void()> stopSelling;
    // A question, a trade or the hero's own stall needs the room: conversations and the help close.
    Event<void()> OnReceived;
    Event<void()> OnCancelled; // for features that have asked something, too

private:
    struct Refused {
        Milliseconds silent = 0, until = 0;
    };
    bool IsBusy(const InvitationRow& row) const;
    bool Insists(const InvitationRow& row, const std::vector<std::string>& lines) const;

    Ui& m_ui;
    const ServerOptions& m_options;
    TransientPlaces& m_transients;
    std::vector<std::weak_ptr<const InvitationRow>> m_rows;
    std::map<std::pair<int, std::vector<std::string>>, Refused> m_refused; // by dialog and text
    std::vector<Hook> m_hooks;
};
