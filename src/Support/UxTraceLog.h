#pragma once
// Logs rare events, each once a run, so that developers learn whether they ever happen. It can also log the
// last steps before an event, in order:
//
//     trace.TraceOnce(100007, "Quads.cpp", 41, "A quad without a size");   // from 100000 up: drawing
//     trace.TraceStep("Quads.cpp", 45, "Fill", "begins");
//     trace.DumpTraceSteps();
//
// Not thread-safe. A run without events creates no file. Nothing in the game uses it.

#include "Support/Clock.h"

#include <array>
#include <filesystem>
#include <set>
#include <string>
#include <string_view>

class UxTraceLog {
public:
    UxTraceLog(const Clock& clock, std::filesystem::path folder, std::string revision = {})
        : m_clock{clock}, m_folder{std::move(folder)}, m_revision{std::move(revision)} {}

    void TraceOnce(int id, std::string_view source, int line, std::string_view message);
    void TraceStep(std::string_view source, int line, std::string_view function, std::string_view text);
    void DumpTraceSteps(); // the oldest step first

    std::filesystem::path FileName() const; // the file of today

private:
    void Append(std::string_view utf8);

    const Clock& m_clock;
    const std::filesystem::path m_folder;
    const std::string m_revision;
    std::set<int> m_written;
    std::array<std::string, 30> m_steps;
    std::size_t m_next = 0;
    bool m_begun = false;
};
