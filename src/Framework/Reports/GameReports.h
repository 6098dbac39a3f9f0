#pragma once
// Adds data of the running game to the reports, and the commands with which players and developers send them.

#include "Framework/Reports/LastMoves.h"
#include "Framework/Reports/Reports.h"
#include "Play/Chat/Chat.h"
#include "Scenes/LoginData.h"
#include "World/DrawObjects.h"

struct GameReportServices {
    Reports& reports;
    const Machine& machine;
    const Settings& settings;
    Logs& logs;
    Chat& chat;
    LoginData& login;
    const DrawObjectBuffer& drawn;
    const std::string& version;
};

class GameReports : GameReportServices {
public:
    explicit GameReports(const GameReportServices& services);
    ~GameReports() { reports.Know({}); }
    GameReports(const GameReports&) = delete;

private:
    using Words = CClientCommand::Words;

    std::string ServerAddress() const;
    std::string DrawListText() const;
    std::string CharacterListText() const;
    std::string DataBoxReport() const;

    void RecvFTPOnOff(PacketReader in);
    void Say(std::string_view text);
    void Tell(Reports::Answer answer, std::string_view command);
    void SetLogSize(const Words& typed);
    void WriteClientMemory();

    LastMoves m_moves{chat.places, chat.world};
    int m_lastZone = -1;
    std::uint64_t m_memoryBefore = 0; // address space in use when everything was loaded
    CRecvRegistHandler<GameReports> m_packets{chat.net.game(), *this};
    std::vector<Hook> m_hooks;
};
