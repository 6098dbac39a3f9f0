#pragma once
// What a union does together. Its leader plans events, exercises and what the training halls cost; its members read
// what comes, hear his words, and see how their guilds do while an event runs.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/NpcServices.h"
#include "Support/Awaited.h"

class UnionEvents {
public:
    static constexpr std::size_t MostAnnounced = 20;

    enum Page { Schedule = 1, Content, Funds, Exercise = 5, Halls = 7, Announced };

    // What the leader chooses, each from a few values.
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
    // Month, day, hour and minute, of the beginning and of the end.
    using Times = std::array<int, 8>;
    struct Info {
        int whose = 0;
        std::string name = {};
        std::uint32_t money = 0;
    };
    // Between guilds.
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
    const std::vector<std::string>& announced() const { return m_announced; }
    const Contest* contest() const { return m_contestRuns ? &m_contest : nullptr; }
    int secondsLeft() const; // of the contest
    std::uint32_t FeeOf(const Hall& hall) const;
    Times Suggested() const; // in a few hours

    // Each sends one page of the plan. What can't be is said, and nothing is sent.
    void SubmitUnionEventSchedule(const std::array<std::string, 7>& typed);
    void SubmitUnionEventContent();
    void SubmitUnionEventFunds(const std::array<std::string, 3>& typed);
    void SendCharUnionSub73(); // the exercise
    void SendCharUnionUnderSet();
    void Show(int page);

private:
    void Meet(const NpcCall& desk);
    PacketWriter Begin(int sub) const;
    bool Send(const PacketWriter& page);
    int NumberOf(int group, int text) const;
    bool IsValidMonthDay(int month, int day) const;
    void Finish(TextId told);
    void Forget();
    void RecvCharUnionEventTimeOk();
    void RecvCharUnionShowInfo(PacketReader in);
    void RecvCharUnionNotice(PacketReader in);
    void RecvCharUnionGuildevent(PacketReader in);

    const GameTools& m_game;
    int m_year = 2023; // the server's; until it tells it, no February has 29 days
    Times m_times{};   // as he has sent them,
    int m_kind = 0;    // for an event of this kind
    Awaited<> m_order; // the page that he has sent
    Info m_info;
    std::string m_content;
    std::vector<std::string> m_announced;
    Contest m_contest;
    bool m_contestRuns = false;

    CRecvRegistHandler<UnionEvents> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<UnionEvents> m_places;
};
