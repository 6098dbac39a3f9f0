#pragma once
// What the player is asked by others and by the game, and what his answers do.
//
//     requests.AskBuddy(character, "Li Wei"); // his answer goes to the server by itself

#include "Interface/Dialogs/AgreeDialog.h"
#include "Interface/Ui.h"
#include "Network/CFenNetMngr.h"
#include "World/World.h"

class Requests {
public:
    enum class AtNpc { Teleport = 1, Guild, JoinUnion, LeaveUnion };
    // Nine pairs of a count and an item, then how many of each the player has.
    using ItemsForQuest = std::array<std::uint32_t, 27>;

    Requests(Ui& ui, CFenNetMngr& net, World& world);
    Requests(const Requests&) = delete;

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
        const Requests& of;
        const char* feature;
        template <typename... Arguments>
        void operator()(const Arguments&...) const {
            of.m_ui.log.Print("%s isn't built yet", feature);
        }
    };
    Missing NotBuilt(const char* feature) { return {*this, feature}; }

    using Answer = std::function<void(bool yes)>;
    void Ask(int dialog, std::vector<std::string> lines, const Answer& answer, int mode = 1);
    std::string Text(int group, int index) const { return m_ui.texts.GetGameText(group, index); }
    std::vector<std::string> Texts(int group, int first, int count) const;
    void Tell(int group, int index, Colour colour);

    Ui& m_ui;
    CFenNetMngr& m_net;
    World& m_world;
    std::optional<Milliseconds> m_itemsSent;
    Hook m_introduced; // last: the first to go
};
