#pragma once
// What the player is asked by others and by the game, and what his answers do.
//
//     invitations.Receive(InvitationFrom::Partner, {"Li Wei", "wants to trade"}, [this](bool yes) { SendReady(yes); });
//
// Whoever has no time for another player says no at once. So does whoever leaves, or whom something else takes
// away from the question: the other one always gets an answer. Who asks again and again gets it unseen.

#include "Interface/Dialogs/AgreeDialog.h"
#include "Interface/Ui.h"
#include "Network/CFenNetMngr.h"
#include "Places/Places.h"
#include "Play/ServerOptions.h"
#include "World/World.h"

// Other players who want something of this one, or the server, which repeats what he wants of his guild.
enum class InvitationFrom { Partner, Party, Ally, Opponent, Buddy, Club, Guild, Traveller, Himself, Count };

class Invitations {
public:
    using Answer = std::function<void(bool yes)>;
    enum class AtNpc { Teleport = 1, Guild, JoinUnion, LeaveUnion };
    // Nine pairs of a count and an item, then how many of each the player has.
    using ItemsForQuest = std::array<std::uint32_t, 27>;

    Invitations(Ui& ui, CFenNetMngr& net, World& world, Places& places, const ServerOptions& options);
    Invitations(const Invitations&) = delete;

    // False: the answer was no, without a question.
    bool Receive(InvitationFrom who, std::vector<std::string> lines, const Answer& answer);
    void cancel_pending_requests(); // no to everybody
    bool IsPending(InvitationFrom who) const;

    std::function<bool()> isSelling = [] { return false; }; // on the market, where nobody is disturbed
    std::function<void()> stopSelling = [] {};              // somebody comes to him, and he is free for him
    Event<void()> OnReceived;  // a question is about to come: talks, help and the like make room
    Event<void()> OnCancelled; // for who has asked somebody himself and still waits

    void AskBuddy(std::uint32_t character, const std::string& name);
    void AskMatch(std::uint32_t combat, const std::string& name);
    void AskAtNpc(AtNpc what, std::uint32_t npc);
    void AskAboutUnionHouse(int house, int auctionMode);
    void AskForSiegeSupport(int side); // 1 or 2
    void AskForName();
    void OfferTutorial(int step = 1);
    void AskForQuestItems(const std::string& text, std::uint32_t dialogue, std::uint16_t answer);

    // What features do. Each puts its own function here; until then the log says that it isn't built.
    std::function<void(int mode, int step)> SetQuestDialogState = NotBuilt("The quest dialogue");
    std::function<void(const std::string& line)> SubmitChatLine = NotBuilt("The chat");
    std::function<void()> ShowUnionHouseInfoPanel = NotBuilt("The union house");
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
        InvitationFrom who;
        std::vector<std::string> lines;
        Milliseconds until;
    };
    bool IsBusyFor(InvitationFrom who) const;
    bool Insists(InvitationFrom who, const std::vector<std::string>& lines);
    void Ask(int dialog, std::vector<std::string> lines, const Answer& answer, int mode = 1);
    std::string Text(int group, int index) const { return m_ui.texts.GetGameText(group, index); }
    std::vector<std::string> Texts(int group, int first, int count) const;
    void Tell(int group, int index, Colour colour);

    Ui& m_ui;
    CFenNetMngr& m_net;
    World& m_world;
    const ServerOptions& m_options;
    std::vector<Refused> m_refused; // a moment ago
    std::optional<Milliseconds> m_itemsSent;
    std::vector<Hook> m_hooks; // last: the first to go
};
