#pragma once
// What other players ask of this one. A feature adds its row, which says what an invitation meets in the player's
// way, and then hands over what it is asked:
//
//     m_invitation = game.invitations.Add({.box = WindowId::PartyAgree, .option = RequestKind::Groups});
//     game.invitations.Receive(m_invitation, {"Li Wei", "wants you in his party"}, [this](bool yes) { Answer(yes); });
//
// Whoever has no time for another player says no at once. So does whoever leaves, or whom something else takes
// away from the question: the other one always gets an answer. Who asks again and again gets it unseen.
//
// What a feature asks the player by itself is no invitation: it uses a dialog (see UIRenderManager::Ask).

#include "Interface/Dialogs/AgreeDialog.h"
#include "Interface/Ui.h"
#include "Network/CFenNetMngr.h"
#include "Places/Answer.h"
#include "Places/Places.h"
#include "Play/ServerOptions.h"
#include "World/World.h"

struct InvitationRow {
    int box;                                // a dialog, which the feature brings with ProvideDialog
    std::optional<RequestKind> option = {}; // by which the player refuses all of its kind
    std::vector<int> withdraws = {};        // boxes of others: the first that is open gets a no
    std::vector<int> windows = {};          // that refuse it while they are open
    bool whileSelling = false;              // comes also to who sells on the market
    bool whileBusy = false;                 // comes whatever else the player does
    bool endsTalks = true;                  // the player turns to the other one
    bool mayInsist = false;                 // the player himself has caused it
    Milliseconds closeAfter = 0;            // with a no; 0: never
};

// A feature's row, for as long as the feature keeps it. Then nobody hears of its answers any more.
using Invitation = std::shared_ptr<const InvitationRow>;

class Invitations {
public:
    using Reply = std::function<void(bool yes)>;
    // Nine pairs of a count and an item, then how many of each the player has.
    using ItemsForQuest = std::array<std::uint32_t, 27>;

    Invitations(Ui& ui, CFenNetMngr& net, World& world, Places& places, const ServerOptions& options);
    Invitations(const Invitations&) = delete;

    [[nodiscard]] Invitation Add(InvitationRow row);
    // False: the answer was no, without a question.
    bool Receive(const Invitation& invitation, std::vector<std::string> lines, const Reply& reply);
    void cancel_pending_requests(); // no to everybody

    Answer<bool(int box)> isBusyFor; // a feature refuses others' invitations, known by their boxes
    Answer<bool()> isSelling;        // on the market, where nobody is disturbed
    Event<void()> stopSelling;       // somebody comes to the player, who is free for him
    Event<void()> OnReceived;        // a question is about to come: talks, help and the like make room
    Event<void()> OnCancelled;       // for who has asked somebody himself and still waits

    void AskMatch(std::uint32_t combat, const std::string& name);
    void OfferTutorial(int step = 1);
    void AskForQuestItems(const std::string& text, std::uint32_t dialogue, std::uint16_t answer);

    // What features do. Each puts its own function here; until then the log says that it isn't built.
    std::function<void(int mode, int step)> SetQuestDialogState = NotBuilt("The quest dialogue");
    std::function<void(const std::string& line)> SubmitChatLine = NotBuilt("The chat");
    std::function<void()> BeginMatch = NotBuilt("The match of beasts");
    std::function<ItemsForQuest()> GetItemsForQuest = [this] {
        NotBuilt("The inventory")();
        return ItemsForQuest{}; // as of somebody who has nothing
    };

private:
    struct Missing {
        const Invitations& of;
        const char* feature;
        template <typename... Arguments>
        void operator()(const Arguments&...) const {
            of.m_ui.log.Print("%s isn't built yet", feature);
        }
    };
    Missing NotBuilt(const char* feature) { return {*this, feature}; }

    struct Refused {
        int box;
        std::vector<std::string> lines;
        Milliseconds until;
    };
    bool IsBusy(const InvitationRow& row) const;
    bool Insists(const InvitationRow& row, const std::vector<std::string>& lines);
    std::string Text(int group, int index) const { return m_ui.texts.GetGameText(group, index); }
    void Tell(int group, int index);

    Ui& m_ui;
    CFenNetMngr& m_net;
    World& m_world;
    const ServerOptions& m_options;
    std::vector<std::weak_ptr<const InvitationRow>> m_rows;
    std::vector<Refused> m_refused; // a moment ago
    Invitation m_match;
    std::optional<Milliseconds> m_itemsSent;
    std::vector<Hook> m_hooks;
};
