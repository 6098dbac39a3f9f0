#pragma once
// Letters that the hero has received, the hero's buddies, and blocked players. One window shows all three
// lists. It opens when the server has sent them.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"
#include "Support/Listing.h"

// A player on one of the hero's lists.
struct Acquaintance {
    bool blocked = false;
    std::string name = {};

    static Acquaintance Read(PacketReader in);
};

class Letters {
public:
    static constexpr std::size_t Most = 30, MostKnown = 100, LongestName = 12, LongestText = 97;

    struct Heading {
        int number = 0; // the server's number of the letter
        bool unread = false;
        std::string sender = {};
        std::optional<std::string> text = {}; // nothing until the letter was opened
        Awaited<> answer = {};                // the request for its text
    };

    explicit Letters(const GameTools& game);

    const std::vector<Heading>& letters() const { return m_letters.rows; }
    const std::vector<std::string>& buddies() const { return m_buddies.rows; }
    const std::vector<std::string>& blocked() const { return m_blocked.rows; }
    const Heading* open() const; // the letter that is being read; null when it no longer exists

    // What the player can do.
    void Toggle();
    void Read(std::size_t letter);
    void ReadNext(int direction);                              // 1 or -1; does nothing at the end of the list
    bool Send(const std::string& to, const std::string& text); // false when something is missing
    void GoBack();                                             // returns to the lists
    void DeleteOpen();
    void Forget(const std::string& name); // removes a buddy or a blocked player

private:
    enum Mode { Closed, Lists, Writing, Reading };
    Mode mode() const;
    void Show(Mode mode);
    void AskForLists();
    void ShowLists();
    void Reset();
    Heading* Find(int number);

    void RecvMsg(PacketReader in);
    void RecvEnd(PacketReader in);
    void RecvList(PacketReader in);
    void RecvListEnd();
    void RecvAlram();
    void RecvXmasCard();
    void RecvBuddyListBegin();
    void RecvBuddyList(PacketReader in);
    void RecvBuddyListEnd();
    void RecvBuddyReq(PacketReader in);

    friend class Letter; // reports when it closes
    void Leave() { m_lists.GiveUp(m_game.world.now()); }

    const GameTools& m_game;
    Invitation m_invitation; // somebody wants to be a buddy
    Listing<Heading, Most> m_letters;
    Listing<std::string, MostKnown> m_buddies, m_blocked;
    int m_open = -1;        // number of the open letter
    std::string m_arriving; // text that arrives in several packets
    bool m_alarm = false;   // a letter has arrived while the player is reading or writing
    Awaited<> m_lists;

    CRecvRegistHandler<Letters> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Letters> m_places;
};
