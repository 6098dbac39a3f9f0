#pragma once
// The log's outputs: the console, a file in the folder "Log", and standard error. Any thread may use it.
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

// Where lines go while the log is on. Window means the standard error of the program that has started the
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

    // Starts a new file of that name and writes the lines from memory into it.
    void SetLogFile(std::string_view name);
    std::filesystem::path GetLogFileName() const;

    // Switches the output on and off.
    void ShowLogWindow(bool on) { m_on = on; }
    bool IsLogWindowVisible() const { return m_on; }

    int SetLevel(int threshold) { return m_threshold.exchange(threshold); } // returns the previous threshold
    int GetLevel() const { return m_threshold; }
    void SetRawMode(bool raw) { m_raw = raw; }          // lines without a time and without a line end
    void SetMaxLines(int lines) { m_maxLines = lines; } // how many lines stay in memory; 0: no limit

    std::optional<std::string> PopLine(); // takes the oldest line out of memory
    // The last line that was written to the outputs. Nothing in the game uses it.
    std::string GetLastLine() const;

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

    void Put(const std::string& line); // a file that grows too long begins anew

    const Clock& m_clock;
    const std::filesystem::path m_gameFolder;
    const LogTo m_outputs;
    std::atomic<bool> m_on = false;
    std::atomic<bool> m_raw = false;
    std::atomic<std::uint64_t> m_printed = 0; // bytes on standard error
    std::atomic<int> m_threshold = 1;
    std::atomic<int> m_maxLines = 500;
    CLockDataLog<Memory> m_memory;
    CLockDataLog<File> m_file;
};
