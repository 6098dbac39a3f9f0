#pragma once
// The board with the dragon's dungeons: the conditions of each, and whether it is open now.

#include "Network/CRecvRegistHandler.h"
#include "Play/Chat/ClientCommands.h"
#include "Play/GameTools.h"

class DragonBoard {
public:
    enum class Price { Points, Event, Items };
    enum class Entry { Closed, Open, Other }; // Other: shown as a number
    struct Row {
        int dungeon = 0;
        Price price{};
        int need = 0;
        std::string item = {};
        int items = 0;
        Entry entry{};
        int other = 0;
    };

    explicit DragonBoard(const GameTools& game);

    const std::vector<Row>& rows() const { return m_rows; }
    const std::string& points() const { return m_points; }
    void Enter(int row);
    void Close();

private:
    void Begin(PacketReader& in);
    void Add(PacketReader& in, bool withItem);
    void RecvStatusAns(PacketReader in);
    void RecvStatusAnsPoint(PacketReader in) { Begin(in); }
    void RecvStatusAnsEnterInfo(PacketReader in) { Add(in, true); }
    void Try(const CClientCommand::Words& typed);

    const GameTools& m_game;
    std::string m_points; // the hero's
    std::vector<Row> m_rows;

    CRecvRegistHandler<DragonBoard> m_packets;
    std::vector<Hook> m_hooks;
};
