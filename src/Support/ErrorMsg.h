#pragma once
// Errors of the installation, reported from any thread. If the game can't be played with them, the client
// closes normally and then shows the player one box that lists them all.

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

    // A file that can't be read. The caller returns as usual and has to cope until the client has closed.
    virtual void Report(std::string_view fileUtf8, Loss loss) = 0;
};

// How an error closes the client; start-up fills in both functions.
class ClientExit final : public FileErrors {
public:
    struct Effects {
        std::function<void()> stopLoading;
        std::function<void()> closeWindow; // the normal way: the client says goodbye to the server first
        std::function<void()> quit;        // leaves the main loop at once
    };

    ClientExit(XLog& log, Effects effects) : m_log{log}, m_effects{std::move(effects)} {}

    void Report(std::string_view fileUtf8, Loss loss) override;
    void ErrorMsg(std::string_view utf8); // any other error that ends the client

    // Errors that the player hasn't been told yet, each of them once, in UTF-8.
    struct Errors {
        std::vector<std::string> files; // without these the game can't be played
        std::vector<std::string> texts;
        std::vector<std::string> bearable; // the game runs without these, but a repair should include them
    };
    Errors TakeErrors();

    // The log says which line of which function closed the client.
    void PostCloseMessage(int line, std::string_view caller);
    void PostQuitRequest(int line, std::string_view caller);

private:
    void Keep(std::vector<std::string> Errors::*list, std::string error);
    void End(std::vector<std::string> Errors::*list, std::string error);

    XLog& m_log;
    const Effects m_effects;
    CLockDataLog<Errors> m_errors{"ClientExit::m_errors"};
};
