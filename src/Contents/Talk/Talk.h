#pragma once
// The hero talks to people. Whoever has several things to offer, or a quest, shows them in a small menu; the
// others do at once what they are there for. The talk is over when the hero sets out again, and with it
// everything that it has opened.

#include "Network/CRecvRegistHandler.h"
#include "Places/Event.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Play/NpcServices.h"

class Talk {
public:
    explicit Talk(const GameTools& game);

    // Some people say nothing now, for a reason that another feature knows.
    Answer<bool(const char_type& npc)> isSilent;

    // A talk lasts until the hero goes away or somebody ends it.
    void open_npc_dialog(const char_type& npc);
    void close_npc_dialog();
    void Leave(); // the player ends it, and the server hears of it
    bool runs() const { return m_state != State::Alone; }
    // Which quest it is about: the row that the player has chosen, or what the server has begun.
    std::uint32_t quest() const { return m_quest; }
    Event<void(std::uint32_t quest)> OnChosen; // of his partner's menu
    Event<void(bool heard)> OnEnd;             // whether the server has heard of it
    // Where a quest stands in the open menu.
    std::optional<Point> FindRow(std::uint32_t quest) const;

private:
    enum class State { Alone, Asked, Choosing, Served };
    struct MenuRow {
        std::optional<std::uint32_t> quest; // nothing for one of his own services
        std::string text;
    };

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
    void RecvCharQuestAllwarp() { Travel(); }
    void RecvWindowNew(PacketReader in);
    void AddOwnServices();
    void OpenMenu();
    void Choose(int row);
    void End(bool heard);
    void CloseMenu();
    bool IsBusy() const; // he or one of his windows has the player's attention
    bool HoldsBag(const MouseInput& press) const;
    void Update();

    const NpcCall& partner() const { return m_game.services.partner; }

    const GameTools& m_game;
    State m_state = State::Alone;
    std::uint32_t m_id = NoCharacter; // with whom
    std::uint32_t m_quest = 0;
    std::vector<MenuRow> m_rows;
    std::optional<int> m_greeting; // the last one: nobody talks while another one does
    Hook m_lock;                   // of the button that opens the hero's information

    CRecvRegistHandler<Talk> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Talk> m_places;
};
