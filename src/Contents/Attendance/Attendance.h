#pragma once
// The attendance book, with prizes for playing on many days of an event. The player marks each day, and
// the server counts the marks and decides about the prizes.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/At.h"
#include "Support/Awaited.h"

class Attendance {
public:
    static constexpr int Rows = 3, MostDays = 30, RowPrizes = 3;
    struct Prize {
        std::uint32_t item = 0; // 0: no prize
        int amount = 0;
        bool earned = false;
    };

    explicit Attendance(const GameTools& game);

    int days(int row) const { return At(m_days, row); } // how many days are marked
    const Prize& prize(int number) const { return At(m_prizes, number); }
    const std::string& told() const { return m_told; } // text about the prizes
    bool CanMark() const { return CanSend(m_mark); }   // whether today can be marked
    bool CanTake() const { return CanSend(m_take); }   // whether a prize can be taken
    void Mark() { Send(m_mark); }
    void Take() { Send(m_take); }

private:
    // A request that the server has allowed. It can be sent once, until the answer arrives.
    struct Request {
        int sub;
        bool open = false;
        Awaited<> answer{5000};
    };
    bool CanSend(const Request& request) const;
    void Send(Request& request);
    void Ask(); // when the player has entered the world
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
    bool m_running = false; // there is an event today
    Request m_mark{8}, m_take{4};

    CRecvRegistHandler<Attendance> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Attendance> m_places;
};
