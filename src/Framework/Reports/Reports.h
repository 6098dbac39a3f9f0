#pragma once
// Reports to the developers: after a crash, or when a player or a developer sends one.
//
//     Reports reports{machine, settings, logs};        // from here on crashes are reported
//     reports.Know({.facts = ..., .state = {...}});     // the client adds its own data
//     reports.Send("SendLog");
//
// A report is a list of texts, which are only created when they are needed. They never contain secrets.

#include "Framework/Logs.h"
#include "Framework/Reports/Ftp.h"
#include "Platform/CrashWatch.h"
#include "Support/WorkerThread.h"

// Identifies a report.
struct ReportFacts {
    std::string server; // the server's address
    int serverIndex = 0;
    std::uint32_t character = 0, account = 0;
};

class Reports {
public:
    using Text = std::function<std::string()>;
    struct Knowledge {
        std::function<ReportFacts()> facts = [] { return ReportFacts{}; };
        std::vector<Text> state = {LockReport}; // the game's state, for its log
        Text packetRate = [] { return std::string{}; };
    };

    Reports(const Machine& machine, const Settings& settings, Logs& logs);
    Reports(const Reports&) = delete;

    void Know(Knowledge knowledge) { m_knowledge = std::move(knowledge); }

    // The server can switch reports off. Without a host in the settings none are sent.
    void SetReportUploader(bool enabled) { m_sends = enabled; }
    bool sends() const { return m_sends && !m_settings.ReportHost.empty(); }

    enum class Answer { Sent, NoHost, Busy }; // Sent: it is being sent while the game goes on
    Answer Send(std::string_view tag);
    Answer SendFile(std::string_view tag, std::string_view ending, std::string content);
    // Writes the same report as after a crash, while the game is running or ending.
    Answer WriteCrashDump(std::string message = "Exception arised !!\nCreate Full Memory Dump File ?");
    const std::filesystem::path& writtenDump() const { return m_written; } // by WriteCrashDump; or empty
    bool WriteHangDump(); // contains all memory, so it is never sent

    void WriteGameLogDump(std::string_view name, int error = 0); // writes to the game's folder

    std::string BuildReportName(std::string_view tag, std::uint32_t code) const;
    std::string MoveDataName() const;

private:
    // Creates a text, either directly or, after a crash, with protection.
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
    const std::filesystem::path m_dump; // a crash's dump, before it is renamed with the time
    std::filesystem::path m_written;
    std::optional<CrashWatch> m_watch;
    WorkerThread m_sending; // the last member, as the thread uses all others
};

// Describes a crash for people.
std::string DescribeCrash(const Crash& crash);
