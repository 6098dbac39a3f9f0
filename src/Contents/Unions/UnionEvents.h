#pragma once
// Events of a union. The leader plans events, exercises and the prices of the training halls. Members see the
// announcements, and during an event the scores of their guilds.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/NpcServices.h"
#include "Support/Awaited.h"
#include "Support/Listing.h"

class UnionEvents {
public:
    static constexpr std::size_t MostAnnounced = 20;

    enum Page { Schedule = 1, Content, Funds, Exercise = 5, Halls = 7, Announced };

    // The leader's choices. Each has a few possible values.
    struct Plan {
        int kind = 0;
        std::array<int, 3> content{};
        int exerciseKind = 0;
        std::array<int, 5> exercise{};
    };
    struct Hall {
        std::array<int, 3> abilities{};
        int grade = 0;
    };
    // Month, day, hour and minute of the beginning, then of the end.
    using Times = std::array<int, 8>;
    struct Info {
        int whose = 0;
        std::string name = {};
        std::uint32_t money = 0;
    };
    // A contest between guilds.
    struct Contest {
        struct Guild {
            std::string name = {};
            int count = 0;
        };
        std::array<Guild, 4> guilds{};
        Deadline ends;
    };

    explicit UnionEvents(const GameTools& game);

    Plan plan;
    std::array<Hall, 5> halls{};
    const Times& times() const { return m_times; }
    const Info& info() const { return m_info; }
    const std::string& content() const { return m_content; }
    const std::vector<std::string>& announced() const { return m_announced.rows; }
    const Contest* contest() const { return m_contestRuns ? &m_contest : nullptr; }
    int secondsLeft() const; // remaining time of the contest
    std::uint32_t FeeOf(const Hall& hall) const;
    Times Suggested() const; // a proposal that begins in a few hours

    // Each function sends one page of the plan. When something is invalid the player is told, and nothing is
    // sent.
    void SubmitUnionEventSchedule(const std::array<std::string, 7>& typed);
    void SubmitUnionEventContent();
    void SubmitUnionEventFunds(const std::array<std::string, 3>& typed);
    void SendCharUnionSub73(); // sends the exercise
    void SendCharUnionUnderSet();
    void Show(int page);

private:
    void Meet(const NpcCall& desk);
    PacketWriter Begin(int sub) const;
    bool Send(const PacketWriter& page);
    int NumberOf(int group, int text) const;
    bool IsValidMonthDay(int month, int day) const;
    void Open(int page); // with the server's answer
    void Finish(TextId told);
    void Forget();
    void RecvCharUnionEventTimeOk();
    void RecvCharUnionShowInfo(PacketReader in);
    void RecvCharUnionNotice(PacketReader in);
    void RecvCharUnionGuildevent(PacketReader in);

    const GameTools& m_game;
    int m_year = 2023;         // the year on the server; until it is known, February has 28 days
    Times m_times{};           // as sent to the server
    int m_kind = 0;            // the kind of event for which they were sent
    Awaited<> m_order{10'000}; // the page that was sent
    Info m_info;
    std::string m_content;
    Listing<std::string, MostAnnounced> m_announced;
    Contest m_contest;
    bool m_contestRuns = false;

    CRecvRegistHandler<UnionEvents> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<UnionEvents> m_places;
};
