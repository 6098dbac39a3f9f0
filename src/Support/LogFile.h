#pragma once
// The log that writes: to the console, to a file below "Log", to standard error. Any thread may use it.
//
//     CXLogImplement log{clock, gameFolder, LogTo::File | LogTo::Window};
//     log.SetLogFile(Sprintf("TestLog%d_%4d_%02d_%02d.txt", ...));
//     log.ShowLogWindow(true);        // until then lines only stay in memory

#include "Platform/Locks.h"
#include "Support/Clock.h"
#include "Support/Log.h"

#include <atomic>
#include <deque>
#include <filesystem>
#include <fstream>
#include <optional>
#include <set>

// Where a log's lines go while its output is on. The window is the standard error of whoever started the
// client.
enum class LogTo : unsigned { Memory = 0, Console = 1, File = 2, Window = 4 };
constexpr LogTo operator|(LogTo a, LogTo b) {
    return static_cast<LogTo>(static_cast<unsigned>(a) | static_cast<unsigned>(b));
}
constexpr bool operator&(LogTo a, LogTo b) { return static_cast<unsigned>(a) & static_cast<unsigned>(b); }

class CXLogImplement final : public XLog {
public:
    CXLogImplement(const Clock& clock, std::filesystem::path gameFolder, LogTo outputs);
    ~CXLogImplement() override;

    bool WriteLevel(int level, std::string_view line) override;
    bool WriteOnceLevel(int level, int id, std::string_view line) override;

    // Starts the file of that name anew, with the lines that memory holds.
    void SetLogFile(std::string_view name);
    std::filesystem::path GetLogFileName() const;

    // Switches the output on and off.
    void ShowLogWindow(bool on) { m_on = on; }
    bool IsLogWindowVisible() const { return m_on; }

    int SetLevel(int threshold) { return m_threshold.exchange(threshold); } // the previous one
    int GetLevel() const { return m_threshold; }
    void SetRawMode(bool raw) { m_raw = raw; }          // lines without their time and without a line end
    void SetMaxLines(int lines) { m_maxLines = lines; } // in memory; 0 is no limit

    std::optional<std::string> PopLine(); // takes the oldest line out of memory
    std::string GetLastLine() const;      // the last one that went to the outputs

private:
    struct Memory {
        std::deque<std::string> lines;
        std::set<int> once;
        std::string lastLine;
    };
    struct File {
        std::filesystem::path path;
        std::ofstream out; // opened by the first line
    };

    void Put(const std::string& line);

    const Clock& m_clock;
    const std::filesystem::path m_gameFolder;
    const LogTo m_outputs;
    std::atomic<bool> m_on = false;
    std::atomic<bool> m_raw = false;
    std::atomic<int> m_threshold = 1;
    std::atomic<int> m_maxLines = 500;
    CLockDataLog<Memory> m_memory;
    CLockDataLog<File> m_file;
};
