#pragma once
// The end of the road: something is missing that the client can't go on without. Whoever notices says so, on
// any thread; the client ends in its orderly way, and then the player reads one box about it all.

#include "Platform/Locks.h"
#include "Support/Log.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

class FatalErrors {
public:
    virtual ~FatalErrors() = default;

    // A file that nobody can play without. Callers return as usual and cope until the client has ended.
    virtual void Report(std::string_view fileUtf8) = 0;
};

// What start-up hands in.
class ClientExit final : public FatalErrors {
public:
    struct Effects {
        std::function<void()> stopLoading;
        std::function<void()> closeWindow; // the orderly way: the game says goodbye first
        std::function<void()> quit;        // leaves the main loop at once
    };

    ClientExit(XLog& log, Effects effects) : m_log{log}, m_effects{std::move(effects)} {}

    void Report(std::string_view fileUtf8) override;
    void ErrorMsg(std::string_view text); // anything else

    // What the player hasn't been told yet, each once, in UTF-8.
    struct Errors {
        std::vector<std::string> files;
        std::vector<std::string> texts;
    };
    Errors TakeErrors();

    // The log tells which line of which routine wanted it.
    void PostCloseMessage(int line, std::string_view caller);
    void PostQuitRequest(int line, std::string_view caller);

private:
    void End(std::vector<std::string> Errors::*list, std::string error);

    XLog& m_log;
    const Effects m_effects;
    CLockDataLog<Errors> m_errors{"ClientExit::m_errors"};
};
