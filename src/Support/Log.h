#pragma once
// The client's log, with which its developers look for faults. Lines are UTF-8; a line in the game's code
// page is converted.
//
//     log.Print("Connect %s:%d", address, port);
//     log.PrintLevel(2, "...");        // 0 and 1 are kept, higher levels only when the threshold is raised
//
// The log of a normal player is off: the newest lines stay in memory, where a crash report finds them.

#include "Support/Format.h"

#include <string>
#include <string_view>

class XLog {
public:
    virtual ~XLog() = default;

    // Writes one line, given without a line end. False when the log is off and the line stays in memory.
    virtual bool WriteLevel(int level, std::string_view line) = 0;
    // The same, at most once for each id.
    virtual bool WriteOnceLevel(int level, int id, std::string_view line) = 0;

    bool Write(std::string_view line) { return WriteLevel(1, line); }
    bool WriteOnce(int id, std::string_view line) { return WriteOnceLevel(1, id, line); }

    template <typename... Values>
    requires(sizeof...(Values) > 0) bool WriteOnce(int id, std::string_view pattern,
                                                   const Values&... values) {
        return WriteOnceLevel(1, id, Sprintf(pattern, values...));
    }

    template <typename... Values>
    bool PrintLevel(int level, std::string_view pattern, const Values&... values) {
        return WriteLevel(level, Sprintf(pattern, values...));
    }
    template <typename... Values>
    bool Print(std::string_view pattern, const Values&... values) {
        return PrintLevel(1, pattern, values...);
    }
};
