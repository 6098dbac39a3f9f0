#pragma once
// What is wrong with the installation. Whoever notices says so, on any thread. When nobody can play like that
// the client ends in its orderly way, and then the player reads one box about it all.

#include "Platform/Locks.h"
#include "Support/Log.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

enum class Loss { Bearable, Fatal };

class FileErrors {
public:
    virtual ~FileErrors() = default;

    // A file that can't be read. Callers return as usual, and cope until the client has ended.
    virtual void Report(std::string_view fileUtf8, Loss loss) = 0;
};

// What start-up hands in.
class ClientExit final : public FileErrors {
public:
    struct Effects {
        std::function<void()> stopLoading;
        std::function<void()> closeWindow; // the orderly way: the game says goodbye first
        std::function<void()> quit;        // leaves the main loop at once
    };

    ClientExit(XLog& log, Effects effects) : m_log{log}, m_effects{std::move(effects)} {}

    void Report(std::string_view fileUtf8, Loss loss) override;
    void ErrorMsg(std::string_view utf8); // anything else that ends the client

    // What the player hasn't been told yet, each once, in UTF-8.
    struct Errors {
        std::vector<std::string> files; // that nobody can play without
        std::vector<std::string> texts;
        std::vector<std::string> bearable; // files as well: whoever repairs the game wants to know them all
    };
    Errors TakeErrors();

    // The log tells which line of which routine wanted it.
    void PostCloseMessage(int line, std::string_view caller);
    void PostQuitRequest(int line, std::string_view caller);

private:
    void Keep(std::vector<std::string> Errors::*list, std::string error);
    void End(std::vector<std::string> Errors::*list, std::string error);

    XLog& m_log;
    const Effects m_effects;
    CLockDataLog<Errors> m_errors{"ClientExit::m_errors"};
};
