#pragma once
// What others have written to the hero, and whom he knows: his buddies, and those of whom he wants to hear
// nothing. One window has all three lists; it opens when the server has told them.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"

// Who is on the server's lists of a hero's acquaintances.
struct Acquaintance {
    bool blocked = false;
    std::string name = {};

    static Acquaintance Read(PacketReader in);
};

class Letters {
public:
    static constexpr std::size_t Most = 30, MostKnown = 100, LongestName = 12, LongestText = 97;

    struct Heading {
        int number = 0; // the server's
        bool unread = false;
        std::string sender = {};
        std::optional<std::string> text = {}; // once he has opened it
        Awaited<> answer = {};                // its text
    };

    explicit Letters(const GameTools& game);

    const std::vector<Heading>& letters() const { return m_letters; }
    const std::vector<std::string>& buddies() const { return m_buddies; }
    const std::vector<std::string>& blocked() const { return m_blocked; }
    const Heading* open() const; // the letter that he reads; null when it is gone

    // What the player does.
    void Toggle();
    void Read(std::size_t letter);
    void ReadNext(int direction);                              // 1 or -1; nothing at either end
    bool Send(const std::string& to, const std::string& text); // false when something is missing
    void GoBack();                                             // to the lists
    void DeleteOpen();
    void Forget(const std::string& name); // a buddy, or somebody blocked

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
    void RecvListBegin(PacketReader in);
    void RecvList(PacketReader in);
    void RecvAlram();
    void RecvXmasCard();
    void RecvBuddyListBegin();
    void RecvBuddyList(PacketReader in);
    void RecvBuddyReq(PacketReader in);

    friend class Letter; // which tells when it closes
    void Leave() { m_lists.GiveUp(m_game.world.now()); }

    const GameTools& m_game;
    Invitation m_invitation; // to be somebody's buddy
    std::vector<Heading> m_letters;
    std::vector<std::string> m_buddies, m_blocked;
    int m_open = -1;        // by its number
    std::string m_arriving; // a letter's text, in parts
    bool m_alarm = false;   // one has come while he reads or writes
    Awaited<> m_lists;

    CRecvRegistHandler<Letters> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Letters> m_places;
};
