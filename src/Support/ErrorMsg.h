#pragma once
// The end of the road: something is missing that the client can't go on without.

#include "Support/Log.h"

#include <functional>
#include <mutex>
#include <string>
#include <string_view>

class FatalErrors {
public:
    virtual ~FatalErrors() = default;

    // Returns when the player has read the text. The client ends soon after; callers return as usual and cope
    // until then.
    virtual void ErrorMsg(std::string_view text) = 0;
};

// What start-up hands in: logs, shows a box, stops the loading and closes the window. Any thread may use it.
class ClientExit final : public FatalErrors {
public:
    struct Effects {
        std::function<void(const std::string& caption, const std::string& text)> showError; // UTF-8
        std::function<void()> stopLoading;
        std::function<void()> closeWindow; // the orderly way: the game says goodbye first
        std::function<void()> quit;        // leaves the main loop at once
    };

    ClientExit(XLog& log, std::string applicationName, Effects effects)
        : m_log{log}, m_applicationName{std::move(applicationName)}, m_effects{std::move(effects)} {}

    void ErrorMsg(std::string_view text) override;

    // The log tells which line of which routine wanted it.
    void PostCloseMessage(int line, std::string_view caller);
    void PostQuitRequest(int line, std::string_view caller);

private:
    XLog& m_log;
    const std::string m_applicationName;
    const Effects m_effects;
    std::mutex m_oneBox; // the next error waits until the player has read this one
};
