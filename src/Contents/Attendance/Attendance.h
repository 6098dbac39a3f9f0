#pragma once
// The attendance book: who plays on many days of an event gets prizes. Every day he puts his mark into it
// himself; the server counts them, and says which prizes are his.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"

class Attendance {
public:
    static constexpr int Rows = 3, MostDays = 30, RowPrizes = 3;
    struct Prize {
        std::uint32_t item = 0; // 0: there is none
        int amount = 0;
        bool earned = false;
    };

    explicit Attendance(const GameTools& game);

    int days(int row) const { return m_days[static_cast<std::size_t>(row)]; } // that are marked
    const Prize& prize(int number) const { return m_prizes[static_cast<std::size_t>(number)]; }
    const std::string& told() const { return m_told; } // of his prizes
    bool CanMark() const { return CanSend(m_mark); }   // today
    bool CanTake() const { return CanSend(m_take); }   // what he has earned
    void Mark() { Send(m_mark); }
    void Take() { Send(m_take); }

private:
    // The server says when it may be sent. It is sent once, until the answer is there.
    struct Request {
        int sub;
        bool open = false;
        Awaited<> answer{5000};
    };
    bool CanSend(const Request& request) const;
    void Send(Request& request);
    void Ask(); // the player has entered the world
    void LoadPrizes();
    void AddToMainBar(Controls& bar);

    void RecvAddedDaysAck(PacketReader in);
    void RecvRewardActiveInfo(PacketReader in);
    void RecvRewardInfo();
    void RecvGetDateAck(PacketReader in);
    void Clear();
    bool CloseBook();

    const GameTools& m_game;
    std::array<int, Rows> m_days{};
    std::array<Prize, Rows * RowPrizes> m_prizes{};
    std::string m_told;
    bool m_running = false; // the event, today
    Request m_mark{8}, m_take{4};

    CRecvRegistHandler<Attendance> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Attendance> m_places;
};
