#pragma once
// What the game's makers are sent: when it has fallen over, and when a player or they themselves ask for it.
//
//     Reports reports{machine, settings, logs};        // from here on a fall is reported
//     reports.Know({.facts = ..., .state = {...}});     // the client adds what only it can tell
//     reports.Send("SendLog");
//
// A report is a list of texts, each made when it is wanted. None of them holds what is the player's secret.

#include "Framework/Logs.h"
#include "Framework/Reports/Ftp.h"
#include "Platform/CrashWatch.h"
#include "Support/WorkerThread.h"

// By which a report is found again among others.
struct ReportFacts {
    std::string server; // its address
    int serverIndex = 0;
    std::uint32_t character = 0, account = 0;
};

class Reports {
public:
    using Text = std::function<std::string()>;
    struct Knowledge {
        std::function<ReportFacts()> facts = [] { return ReportFacts{}; };
        std::vector<Text> state = {LockReport}; // of the game, for its log
        Text packetRate = [] { return std::string{}; };
    };

    Reports(const Machine& machine, const Settings& settings, Logs& logs);
    Reports(const Reports&) = delete;

    void Know(Knowledge knowledge) { m_knowledge = std::move(knowledge); }

    // The server may switch it off. It never goes anywhere without a host in the settings.
    void SetReportUploader(bool enabled) { m_sends = enabled; }
    bool sends() const { return m_sends && !m_settings.ReportHost.empty(); }

    enum class Answer { Sent, NoHost, Busy }; // sent: on its way, while the game goes on
    Answer Send(std::string_view tag);
    Answer SendFile(std::string_view tag, std::string_view ending, std::string content);
    // What a fall would leave, from a game that goes on or ends in order.
    Answer WriteCrashDump(std::string message = "Exception arised !!\nCreate Full Memory Dump File ?");
    bool WriteHangDump(); // all memory: it stays here

    void WriteGameLogDump(std::string_view name, int error = 0); // a file of the game's folder

    std::string BuildReportName(std::string_view tag, std::uint32_t code) const;
    std::string MoveDataName() const;

private:
    // Makes a text: as it is, or carefully while the client falls.
    using Make = std::function<std::string(const Text&)>;

    void Tell(const Crash& crash);
    std::vector<ReportFile> Files(const std::string& name, int error, const Make& make);
    std::string GameLog(int error, const Make& make) const;
    Answer Send(std::vector<ReportFile> files);
    std::filesystem::path DumpFile(std::string_view pattern) const;
    void KeepGameLog(const std::string& text) const;

    const Machine& m_machine;
    const Settings& m_settings;
    Logs& m_logs;
    const std::string m_version;
    Knowledge m_knowledge;
    std::atomic<bool> m_sends = true;
    const std::filesystem::path m_dump; // of a fall, until that has a time
    std::optional<CrashWatch> m_watch;
    WorkerThread m_sending; // last: it uses all of the above
};

// What a fall was, for people.
std::string DescribeCrash(const Crash& crash);
