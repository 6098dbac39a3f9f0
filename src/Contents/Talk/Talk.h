#pragma once
// Conversations with people. A person who offers several things, or has a quest, shows a small menu; others
// start their service at once. When the hero walks away, the conversation ends and everything that it has
// opened closes.

#include "Network/CRecvRegistHandler.h"
#include "Places/Event.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Play/NpcServices.h"
#include "Support/Awaited.h"

class Talk {
public:
    explicit Talk(const GameTools& game);

    // Lets a feature keep a person from talking.
    Answer<bool(const char_type& npc)> isSilent;

    // Starts a conversation, which lasts until the hero leaves or one side ends it.
    void open_npc_dialog(const char_type& npc);
    void close_npc_dialog();
    void Leave();             // the player ends the conversation, and the server is told
    void SendCharQuestSub1(); // only tells the server
    bool runs() const { return m_state != State::Alone; }
    // The quest that the conversation is about: chosen by the player, or started by the server.
    std::uint32_t quest() const { return m_quest; }
    Event<void(std::uint32_t quest)> OnChosen; // the player has chosen a quest in the menu
    Event<void(bool heard)> OnEnd;             // `heard`: the server was told that the conversation has ended
    void AwaitAnswer(); // the player has chosen something, and the server decides what follows
    // The position of a quest in the open menu.
    std::optional<Point> FindRow(std::uint32_t quest) const;

private:
    enum class State { Alone, Waiting, Asked, Choosing, Served };
    struct MenuRow {
        std::optional<std::uint32_t> quest; // nothing for one of the person's own services
        std::string text;
    };

    void AskForMenu();
    void SendClick();
    bool IsAnswering() const; // the next answer is about the menu that the player waits for
    void TalkToObject(const char_type& object);
    bool is_npc_talk_blocked(const char_type& npc) const;
    bool HasQuestTalk(const char_type& npc) const;
    void play_npc_greeting(std::uint32_t picture);
    void Serve(int choice);
    void Travel();
    void Ask(const NpcCall& call);

    void RecvCharQuestQstList(PacketReader in);
    void RecvCharQuestQstListEnd();
    void RecvCharQuestQstTrigger(PacketReader in);
    void RecvCharQuestDlgclose() { End(false); }
    void RecvCharQuestAllwarp() {
        if (m_game.world.choice.Arrives()) Travel();
    }
    void RecvWindowNew(PacketReader in);
    void AddOwnServices();
    void OpenMenu();
    void Choose(int row);
    void End(bool heard);
    void CloseMenu();
    bool IsBusy() const; // the person or one of its windows needs the player's attention
    bool HoldsBag(const MouseInput& press) const;
    void Update();

    const NpcCall& partner() const { return m_game.services.partner; }

    const GameTools& m_game;
    State m_state = State::Alone;
    std::uint32_t m_id = NoCharacter; // the person
    std::uint32_t m_quest = 0;
    std::vector<MenuRow> m_rows;
    Awaited<std::uint32_t> m_menu{2000}; // the people who were asked what they have to offer
    std::optional<int> m_greeting;       // the last greeting, which is played to its end before another one
    Hook m_lock;                         // disables the button that opens the hero's information

    CRecvRegistHandler<Talk> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Talk> m_places;
};
